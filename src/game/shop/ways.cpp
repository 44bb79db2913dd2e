/*
 * Shows where an item can be had and leads there. GetWayTip is a small list beside a button that
 * follows the link chosen in it, while ItemWayTip is a window with the ways of one item, which
 * GetItemWays gathers from the shop and the tables. The two objects at the end bring the same ways
 * into item tips: as links where the tables have some, or else as a button that opens the window.
 */
#include "game/shop/ways.h"

#include "game/friendship/api.h"
#include "game/shop/shop_cc.h"
#include "game/tip/api.h"
#include "ui/equip/tip_section.h"
#include "ui/window/list_window.h"

// --- beside a button ---

struct GetWayTip::Cell : BaseRender {
  void OnFlush() override {
    N("lab").SetText(data["label"]);
    // The red dot is kept for the way of the shared gift, and only while there is an award to
    // take.
    N("lab").SetRemindFlag(data["isShareGift"] && Friendship::HasGiftAward());
  }
  Node CreateSelectEffect() override { return {}; }
};

// The data is stored before the tip opens, because FlushPanel reads it. A tip that is already open
// is filled anew and moved, and an empty list leaves everything as it was.
void GetWayTip::Show(const Value& ways, const Value& parameters, Point at) {
  if (ways.Empty()) return;
  ways_ = ways;
  parameters_ = parameters;
  at_ = at;
  IsOpen() ? FlushPanel() : Open();
}

void GetWayTip::InitSkin() {
  config_tab = {{"shop_1_ui_cfg", 22}};
  zorder = COMMON_CONSTS::PANEL_MAX_ZORDER;
  is_any_click_close = true;
  is_async_load = false;
}

void GetWayTip::LoadCallBack(int, int) {
  list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(OnClickWay));
}

void GetWayTip::FlushPanel() {
  constexpr float kWidth = 183, kRow = 45, kEdges = 74, kTitle = 28;
  // With minCount the tip keeps its height for fewer ways. Two ways give 2 * 45 + 74 = 164, and
  // with a minCount of 4 it is 254.
  const int64_t rows = std::max<int64_t>(ways_.Count(), parameters_["minCount"].Int());
  const float height = kRow * float(rows) + kEdges;
  list_->SetDataList(ways_);
  Node(list_->GetView())
      .SetContentWH(kWidth - 12, kRow * float(rows))
      .SetPosition(kWidth / 2, 20 + kRow * float(rows) / 2);
  N("labTitle")
      .SetText(parameters_["title"].Str(L("Common.GetWay")))
      .SetPosition(N("labTitle").GetPosition().x, height - kTitle);
  N("img_bg").SetContentWH(kWidth, height).SetPosition(kWidth / 2, height / 2);
  Node(root_node).SetContentWH(kWidth, height);
  auto within = [](float middle, float length, float screen) {
    // Keeps the whole tip on the screen: a width of 183 on a screen of 960 allows middles from
    // 91.5 to 868.5. The inner max matters when the tip is longer than the screen, as std::clamp
    // needs an upper bound not below the lower one.
    return std::clamp(middle, length / 2, std::max(screen - length / 2, length / 2));
  };
  // The point given is the upper left corner of the tip, so its middle lies half a width to the
  // right and half a height below.
  SetRootNodeOffPos({within(at_.x + kWidth / 2, kWidth, GlobalData::screen_w),
                     within(at_.y - height / 2, height, GlobalData::screen_h)},
                    true, {0, 0});
}

void GetWayTip::OnClickWay(int, const Value& way) {
  if (!way) return;
  const Value link = way, parameters = parameters_;  // copies, as closing empties the list
  Close();
  // A way that only moves the player is refused outside normal play. One that also opens a view
  // goes on.
  if (link["moveto"] && !link["viewLink"] && !GlobalFunc::CheckInNormalPlay())
    return FloatingTopRightText(L("Common.CanNotFly"));
  GlobalFunc::HandleLink(link, {}, parameters);
}

// --- of an item ---

Value GetItemWays(int item_id, bool buys) {
  Value ways = Value::NewTable();
  auto add = [&](const Value& way) { ways.Push({{"way", way}, {"item", item_id}}); };
  // The shop comes first, before the ways from the tables.
  if (buys && ShopApi::GetGoodsByItem(item_id, 0))
    add({{"type", 1}, {"info", "Shop"}, {"desc", L("Shop.Way")}, {"limitBuy", true}});
  for (const Value& way : GlobalFunc::GetItemWayByID(item_id)) add(way);
  return ways;
}

void ItemWayCell::CreateChildCallBack() {
  Click("btnGo", [this] {
    const Value link = data["way"], item = data["item"];  // copies, as closing empties the list
    for (const char* view : {"ItemWayTip", "GetItem"}) CloseViewByDef(view);
    // The shop's entry needs the item to know what to sell, so it is passed along. Other ways are
    // followed as they are.
    link["limitBuy"] ? GlobalFunc::HandleLink(link, {}, {{"item_id", item}}) : GlobalFunc::FollowWay(link);
  });
}

void ItemWayCell::OnFlush() {
  N("labName").SetText(data["way"]["desc"]);
  N("imgIcon").SetImage(GlobalFunc::GetWayIcon(data["way"]));
}

class ItemWayTip : public ListWindow {
  void InitSkin() override {
    config_tab = {{"shop_1_ui_cfg", 9}};
    needs_data = true;
  }
  void LoadCallBack(int, int) override {
    cell_ = CreateItemCell("ph_cell");
    ways_ = CreateListView("ph_way", "phWay", ClassOf<ItemWayCell>());
  }
  void OnFlush(const Value& t, int) override {
    // The item is kept in the definition of the view, so FlushPanel can read it again without new
    // data.
    view_def->view_data = t["item"]["id"];
    FlushPanel();
  }
  void FlushPanel() override {
    const int item_id = int(view_def->view_data.Int());
    if (!item_id) return;
    cell_->SetData({{"id", item_id}});
    ItemData::SetItemColorName(item_id, N("lbl_item_name"));
    const Value list = GetItemWays(item_id);
    FitRows(list.Count(), 0, "ph_way", "phWay");
    ways_->SetDataList(list);
    ways_->JumpToTop();
  }

  Own<ItemCell> cell_;
  Own<ListView> ways_;
};
VIEW("ItemWayTip", ItemWayTip);

// Item tips list the ways as links.
static const TipSection ways{
    202, {{0, 447}}, [](TipText& tip) {
      // Asks the tables only. An item that just the shop sells gets no links here, but the button
      // below.
      if (!GlobalFunc::GetItemWayByID(tip.cfg->id).Empty())
        tip.Title(L("Common.GetWay")).Line("{ways;" + std::to_string(tip.cfg->id) + "}");
    }};

// In tips of items that are only displayed, such as a missing material. The other ways are links above.
static const TipAct get{{.place = 60,
                         .name = "Shop.BtnWay",
                         .from = EquipTip::FROM_NORMAL,
                         .shows =
                             [](const TipItem& tip) {
                               const int item = tip.cfg->id;
                               // The instance is checked first, as GetItemWays asks the shop. With
                               // no ways in the tables, what remains is the shop's own entry.
                               return ShopCC::Instance && GlobalFunc::GetItemWayByID(item).Empty() &&
                                      !GetItemWays(item).Empty();
                             },
                         .run = [](const TipItem& tip) { TipApi::OpenWayTipById(tip.cfg->id); }}};
