/*
 * Draws measuring marks over the running client and lets its widgets be picked, dragged and
 * hidden, without writing a layout back. A touch on the design layer searches the open windows and
 * keeps the widget found with its starting position; drags and SetNodeVisible then work on that
 * selection. Points and rectangles are separate nodes under RenderUnit, kept in two lists, and a
 * rectangle needs two points first. SetViewMarkData and OpenQuickView share nothing with these but
 * the class: they pass the set of open windows through a file in the data folder.
 */
#include "game/clientcmd/layout_design.h"

#include "core/table_reader.h"
#include "engine/io/files.h"
#include "game/clientcmd/reload_script_manager.h"
#include "ui/notice/sys_msg_ctrl.h"

namespace {

constexpr Color3B kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255};
// Names of the nodes that this tool adds to widgets.
constexpr const char *kName = "client_name", *kFrame = "wh_frame_node", *kPlace = "xywh_text";

// Callers pass the middle of the box as `at`, not a corner.
Ref<XLayout> MakeBox(Point at, Size size, Color3B color, int opacity) {
  auto box = XUI::CreateLayout(at.x, at.y, size.width, size.height);
  box->setBackGroundColor(color);
  box->setBackGroundColorOpacity(opacity);
  return box;
}

// The label starts empty and is returned as a node, so that the caller sets its text and, if it
// must be found again, its name.
Node AddLabel(const Node& to, Point at, Color3B color, float size) {
  auto text = XText::create("", "", size);
  text->setPosition(at);
  text->enableOutline({0, 0, 0});
  return to.Add(text, 1000).SetColor(color);
}

Point GetMiddle() { return {GlobalData::screen_w / 2, GlobalData::screen_h / 2}; }

// Needs the child "text", so AddRect names its label before the first call. On a screen of 1280 by
// 720, a rectangle at (700, 400) shows x=60, y=40.
void TellRect(const Node& rect) {
  const Point at = rect.GetPosition() - GetMiddle();
  const Size size = rect.GetContentSize();
  rect["text"].SetText(Format("(x=%d , y=%d, w=%d, h=%d)", {at.x, at.y, size.width, size.height}));
}

// Compares the exact kind, not base classes, so a derived kind has to be listed by itself.
bool IsKind(const XNode& node, std::initializer_list<std::string_view> kinds) {
  return std::ranges::count(kinds, std::string_view(node.getKind())) > 0;
}
bool IsContainer(const XNode& node) {
  return IsKind(node, {"XLayout", "XListView", "XPageView", "XScrollView"});
}
bool IsText(const XNode& node) { return IsKind(node, {"XText", "XRichText"}); }
// The tool adds its labels and frames to the widgets themselves. This test keeps them from being
// labelled or selected in turn.
bool IsMark(const XNode& node) {
  return node.getName() == kName || node.getName() == kFrame || node.getName() == kPlace;
}

// Shows the names of widgets at their upper edges.
void LabelAll(XNode& among) {
  for (const auto& child : std::vector(among.getChildren())) {
    if (IsMark(*child)) continue;
    LabelAll(*child);
    const bool is_labelled = IsKind(*child, {"XButton", "XLayout", "XRichText", "XText"});
    // LabelAll runs at each touch in design mode, and the flag on the widget keeps it from getting
    // a second label. Widgets that have appeared since the last touch still get theirs.
    if (!is_labelled || child->getName().empty() || child->Field<bool>("is_labelled")) continue;
    child->Field<bool>("is_labelled") = true;
    const Size size = child->getContentSize();
    const Node label = AddLabel(child, {size.width / 2, size.height}, kGreen, 19).SetText(child->getName());
    label.As()->setName(kName);
  }
}

// MainUi is left out, so its widgets can't be selected and it isn't saved with the open windows.
std::vector<ViewDef*> GetOpenRoots() {
  std::vector<ViewDef*> open;
  for (ViewDef* def : GetUsedRoots())
    if (def->open && def->view_obj && def->def_str != "MainUi") open.push_back(def);
  return open;
}

std::string GetQuickFile() { return UtilEx::getDataPath() + "temp/quick_open_view.tbl"; }

}  // namespace

// The marks and the layer hang from RenderUnit and not from this feature, so they are removed by
// hand.
void LayoutDesign::Delete() {
  ClearAllPoint();
  ClearAllRect();
  design_layout_.Remove();
  Feature::Delete();
}

// --- points and rectangles ---

void LayoutDesign::PointMark::MoveTo(Point at) const {
  move_mark.SetPosition(at);
  // Each line spans the screen, so it follows the point in one direction and stays in the middle
  // in the other. The two cross at the point.
  row_line.SetPosition(GetMiddle().x, at.y);
  column_line.SetPosition(at.x, GetMiddle().y);
  const Point from_middle = at - GetMiddle();
  mark_pos_text.SetPosition(at + Point{0, 22}).SetText(Format("(%d , %d)", {from_middle.x, from_middle.y}));
}

void LayoutDesign::AddPoint() {
  const Size screen{GlobalData::screen_w, GlobalData::screen_h};
  const Point middle = GetMiddle();
  PointMark mark;
  // The root covers the whole screen, so positions inside it equal positions on the screen and
  // `touch.location` can be used directly.
  mark.point_root = RenderUnit::Instance->AddUi(
      XUI::CreateLayout(middle.x, middle.y, screen.width, screen.height), COMMON_CONSTS::ZORDER_MAX);
  mark.row_line = mark.point_root.Add(MakeBox(middle, {screen.width, 3}, kGreen, 150));
  mark.column_line = mark.point_root.Add(MakeBox(middle, {3, screen.height}, kGreen, 150));
  auto box = MakeBox(middle, {12, 12}, kRed, 200);
  box->setTouchEnabled(true);
  // The listener is made before the mark is complete, so it keeps just the root and finds the
  // finished mark in `point_list_` by it.
  box->addTouchEventListener(
      Tie([mark = mark.point_root, this](XWidget*, XuiTouchEventType kind, const Touch& touch) {
        if (kind != XuiTouchEventType::Moved) return;
        for (const PointMark& point : point_list_)
          if (point.point_root == mark) point.MoveTo(touch.location);
      }));
  mark.move_mark = mark.point_root.Add(box);
  mark.mark_pos_text = AddLabel(mark.point_root, middle, kRed, 20);
  mark.MoveTo(middle);
  point_list_.push_back(mark);
}

void LayoutDesign::ClearAllPoint() {
  // The list is emptied first, and the loop runs over its former content.
  for (const PointMark& mark : std::exchange(point_list_, {})) mark.point_root.Remove();
}

// Takes the two oldest points; later ones have no effect. With (100, 200) and (300, 260) the box
// has its middle at (200, 230) and a size of 200 by 60. Fewer than two points, or two at the same
// place, give nothing.
void LayoutDesign::AddRect() {
  if (point_list_.size() < 2) return;
  const Point a = point_list_[0].move_mark.GetPosition(), b = point_list_[1].move_mark.GetPosition();
  if (a == b) return;
  auto box =
      MakeBox({(a.x + b.x) / 2, (a.y + b.y) / 2}, {std::abs(a.x - b.x), std::abs(a.y - b.y)}, kBlue, 100);
  box->setTouchEnabled(true);
  box->addTouchEventListener([](XWidget* sender, XuiTouchEventType kind, const Touch& touch) {
    if (kind != XuiTouchEventType::Moved) return;
    sender->setPosition(touch.location);
    TellRect(sender);
  });
  const Node rect = RenderUnit::Instance->AddUi(box, COMMON_CONSTS::ZORDER_MAX);
  const Size size = rect.GetContentSize();
  AddLabel(rect, {size.width / 2, size.height / 2}, kRed, 20).As()->setName("text");
  TellRect(rect);
  rect_list_.push_back(rect);
}

void LayoutDesign::ClearAllRect() {
  for (const Node& rect : std::exchange(rect_list_, {})) rect.Remove();
}

// --- widgets ---

void LayoutDesign::ChangeDesignState() {
  if (!design_layout_) {
    auto layer = MakeBox(GetMiddle(), {GlobalData::screen_w, GlobalData::screen_h}, kBlue, 10);
    layer->setTouchEnabled(true);
    layer->addTouchEventListener(Tie([this](XWidget*, XuiTouchEventType kind, const Touch& touch) {
      if (kind == XuiTouchEventType::Began) DesignTouchBegan(touch.location);
      if (kind == XuiTouchEventType::Moved) DesignTouchMoved(touch.location);
    }));
    design_layout_ = RenderUnit::Instance->AddUi(layer, COMMON_CONSTS::ZORDER_ERROR).SetVisible(false);
  }
  // A new layer starts hidden, so this line also turns it on at the first call.
  design_layout_.SetVisible(!design_layout_.IsVisible());
}

void LayoutDesign::DesignTouchBegan(Point at) {
  began_point_ = at;
  // A touch that hits nothing leaves nothing selected.
  select_node_ = {};
  for (ViewDef* def : GetOpenRoots()) {
    XNode* root = def->view_obj->GetRootNode();
    if (!root || def->def_str == "ActOpenRemind") continue;
    LabelAll(*root);
    Search(*root, at);
  }
  // Drags are measured from this position, not from the previous event.
  node_began_ = select_node_.GetPosition();
}

// Containers count only while Alt is held, as they lie behind all else. The last one found is the topmost.
void LayoutDesign::Search(const XNode& among, Point at) {
  const bool with_alt = ReloadScriptManager::Instance->IsHodeOnKey(DevKey::Alt);
  for (const auto& child : std::vector(among.getChildren())) {
    // A hidden widget is passed over with all its children, so touches can't find it again. It
    // stays selected until the next touch, though, and SetNodeVisible can bring it back.
    if (IsMark(*child) || !child->isVisible()) continue;
    const bool is_wanted = with_alt ? IsContainer(*child)
                                    : IsText(*child) || IsKind(*child, {"XButton", "XImage", "XLoadingBar",
                                                                        "XScale9Sprite", "XWidget"});
    // Here the widget's own corner is (0, 0), wherever its parents lie, so its size alone gives
    // the area to test.
    const Point inside = child->convertToNodeSpace(at);
    const Size size = child->getContentSize();
    if (is_wanted && Rect{0, 0, size.width, size.height}.Contains(inside)) {
      select_node_ = child;
      // The frame shows how far a text reaches. The flag keeps later touches from adding another.
      if (IsText(*child) && !child->Field<bool>("is_framed")) {
        child->Field<bool>("is_framed") = true;
        auto frame = MakeBox({size.width / 2, size.height / 2}, size, kGreen, 30);
        frame->setName(kFrame);
        child->addChild(frame);
      }
    }
    // Containers are searched even if the touch lies outside them or they aren't wanted
    // themselves. Children of other kinds of widgets, such as the text on a button, are not
    // reached.
    if (IsContainer(*child)) Search(*child, at);
  }
}

void LayoutDesign::DesignTouchMoved(Point at) {
  if (!select_node_) return;
  // A widget that began at (50, 80) and a touch that went from (400, 300) to (430, 290) give (80,
  // 70).
  select_node_.SetPosition(node_began_ + (at - began_point_));
  const Size size = select_node_.GetContentSize();
  // The first drag makes the label, and later ones find it by its name.
  Node label = select_node_[kPlace];
  if (!label) {
    label = AddLabel(select_node_, {size.width / 2, size.height / 2}, kRed, 19);
    label.As()->setName(kPlace);
  }
  const Point place = select_node_.GetPosition();
  label.SetText(Format("x:%d y:%d w:%d h:%d", {place.x, place.y, size.width, size.height}));
}

void LayoutDesign::SetNodeVisible() {
  if (select_node_) select_node_.SetVisible(!select_node_.IsVisible());
}

// --- saved windows ---

// Saves the last open page of each window.
void LayoutDesign::SetViewMarkData() {
  std::string text = "return {";
  for (ViewDef* root : GetOpenRoots()) {
    const ViewDef* last = root;
    // Goes depth first through the open pages, and each one visited replaces the one before. A
    // closed page ends its branch.
    std::function<void(const ViewDef&)> walk = [&](const ViewDef& def) {
      if (!def.open || !def.view_obj) return;
      last = &def;
      for (const auto& child : def.child_group) walk(*child);
    };
    walk(*root);
    text += root->def_str + " = {\"" + Join(last->view_key_t, "\",\"") + "\"},";
  }
  text += "}";
  // Braces enclose marks in rich text, so the notice shows round brackets instead. The file keeps
  // the braces, as it is read back as a table.
  SysMsgCtrl::Instance->ErrorRemind(
      "设置快速打开界面为:\n" + ReplaceAll(ReplaceAll(text, "{", "("), "}", ")"), true);
  UtilEx::writeText(GetQuickFile(), text);
}

void LayoutDesign::OpenQuickView() {
  const std::string text = UtilEx::readText(GetQuickFile());
  if (text.empty()) return;
  // The saved keys are joined to a name like "Setting#Assist". A name that no longer leads to a
  // window is skipped.
  for (const auto& [window, keys] : ReadTables(text, GetQuickFile()).Pairs())
    if (ViewDef* def = GetDefByStr(Join(keys, "#"))) OpenViewByDef(def);
}
