/*
 * Creates shared widgets when they are first asked for and keeps them for later calls. It also
 * holds helpers for check boxes, attribute texts and edit boxes, and the geometry of cells on a
 * circle and of lines between stars.
 */
#include "ui/widget/ui_instance_mgr.h"

#include <numbers>

#include "core/language.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/widget/cell_group.h"
#include "ui/xui.h"

MODULE(UiInstanceMgr);

MoneyBar& UiInstanceMgr::GetMoneyBar() {
  if (!money_bar_) money_bar_ = New<MoneyBar>();
  return *money_bar_;
}

void UiInstanceMgr::ShowRules(const RuleDescTipApi::Rules& rules) {
  if (!rules_) rules_ = New<RuleDescTip>();
  rules_->Show(rules);
}

PersonMenu& UiInstanceMgr::GetPersonMenu(PersonMenu::Kind kind) {
  // The kind is the index into an array of three, so a new kind needs a larger array.
  Own<PersonMenu>& menu = person_menus_[kind];
  if (!menu) menu = New<PersonMenu>(kind);
  return *menu;
}

void UiInstanceMgr::SetCheckBoxState(const Node& box, bool on, std::optional<Point> tick) {
  if (!box) return;
  // The tick is kept in a field of the box, so each box has its own. It is created when the box is
  // first switched on, and `tick` counts only then.
  Node& hook = box.As()->Field<Node>("hook");
  if (on && !hook) {
    const Size size = box.GetContentSize();
    const Point at = tick.value_or(Point{size.width / 2, size.height / 2});
    hook = box.Add(XUI::CreateImageView(at.x, at.y, ResPath::GetCommon1("ty_xuank1_3")), 9);
  }
  hook.SetVisible(on);
}

void UiInstanceMgr::FlushAttr(const Node& rich, const Value& attrs) {
  std::string text = attrs ? attrs.Str() : L("Common.AlreadyTopLv");
  if (attrs.IsTable())
    for (const Value& row : RoleApi::FormatRoleAttrStr(attrs, false))
      text += (text.empty() ? "" : "\n") + row["type_str"].Str() + "：" + row["value_str"].Str();
  rich.ParseRichText(text, 18, COLOR3B::OLIVE);
}

Point CellGroup::OnCircle(Point centre, float radius, float degrees) {
  // 0 degrees is to the right and 90 towards greater y: radius 50 around (100, 100) gives (100,
  // 150) for 90.
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  return centre + Point{std::cos(angle), std::sin(angle)} * radius;
}

float CellGroup::AdjustLineRotation(XNode* line, Point from, Point to) {
  const Point way = to - from;
  // With its anchor at the left end, the line turns around `from`. For a way of (30, 40) the
  // rotation is about -53 degrees and the returned length 50.
  line->setAnchorPoint(0, 0.5f);
  line->setPosition(from);
  line->setRotation(-std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
  return way.Length();
}

void StarLine::SetDistance(float length) {
  const Node image = N("imgLine");
  // The image is moved by half its length so that it still begins at the line's start: length 50
  // puts it at 25.
  image.SetContentWH(length, image.GetContentSize().height).SetPosition(length / 2, image.GetPosition().y);
}

Node Panel::CreateEdit(const NodeName& place) {
  const Placeholder& at = Ph(place);
  // The box is created at 0, 0 because PutAt gives it its position.
  auto box = XUI::CreateEditBox(0, 0, at.w, at.h, ResPath::GetCommonPanel2("hy_frame_input"), {6, 8, 29, 22});
  PutAt(place, box);
  return box;
}

PROVIDE(RuleDescTipApi::Show, UiInstanceMgr::ShowRules);
PROVIDE(UiInstanceMgrApi::ShowMoneyBar, UiInstanceMgr::ShowMoneyBar);
