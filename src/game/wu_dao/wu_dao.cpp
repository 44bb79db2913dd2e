// The martial peak: ten layers, which open with points for fights, and a merchant in each of them.
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "game/shop/api.h"
#include "game/wu_dao/commands.h"
#include "ui/buy/discount_render.h"
#include "ui/window/activity_handler.h"
#include "ui/window/activity_panel.h"
#include "ui/window/scene_npc_view.h"

// The numeral of the layer: 2 gives 二, as in 二层奖励.
static std::string GetLayerName(int layer) { return Language("Common")["ChineseNum"][layer].Str(); }

// Keeps what the server last told about the peak and opens or refreshes the windows, which read it
// from here. Points, places and prices are all decided at the server; from here only the wishes to
// buy and to refresh go back.
class ActivityWuDaoCC : public ActivityHandler {
  SINGLETON(ActivityWuDaoCC)
  int pointNow = 0, layerNow = 0;
  int layer = 0, rank = 0;  // the one just reached, and the player's place in the order of arrival
  List<std::string> atTop;  // players, in the order of arrival

  static Value GetCfg() { return Cfg("PeakActivityCfg"); }
  // The rows of a layer and of the next one; nil: none.
  static std::pair<Value, Value> GetLayerCfg(int of) {
    // In the tenth layer the second value is nil, by which the panel knows that the role is at the
    // top.
    const Value grades = GetCfg()["allGrade"];
    return {grades[of], grades[of + 1]};
  }
  // Called through `peak` below. It stores the values and refreshes no window itself.
  void OnInfo(const WuDaoCmd::Info& info) {
    SetLastTime(info.left);
    pointNow = int(info.points);
    layerNow = info.layer;
  }
  // `index` counts from 1, as the server expects it.
  void SendBuy(int index) { SendProto(WuDaoCmd::kBuy, index); }
  void SendRefresh() { SendProto(WuDaoCmd::kRefresh); }

 private:
  void RegisterAllProtocols() override {
    using namespace WuDaoCmd;
    // Both values are stored before the window opens, since it takes them from here and not from
    // the message.
    RegisterProtocol(kReached, [this](int reached, int place) {
      layer = reached;
      rank = place;
      OpenFlushByDef("ActWuDaoNext");
    });
    RegisterProtocol(kShop, ON(OnShopInfo));
    RegisterProtocol(kBought, [this](int index) {
      // The window holds the same table, so marking the row here marks it there too, and the flush
      // only has to draw it again. An index without a row gives nil and is passed over.
      if (Value one = shopList_[index]) one.Set("isBuy", true);
      FlushOpenByDef("ActWuDaoShop");
    });
    RegisterProtocol(kTop, [this](const List<std::string>& names) {
      atTop = names;
      FlushOpenByDef("ActWuDaoOpt");
    });
  }

  // The first two goods are for diamonds, the others for badges.
  void OnShopInfo(int refreshes, const List<WuDaoCmd::Goods>& all) {
    // The server sends the same type for all goods, so the position decides the currency. This has
    // to agree with the number of goods for diamonds that the server deals first.
    constexpr int kForDiamonds = 2;
    shopList_ = Value::NewTable();
    int index = 0;
    for (const WuDaoCmd::Goods& one : all) {
      // Counts from 1, because this number goes back to the server with a purchase.
      ++index;
      shopList_.Push({{"id", one.id},
                      {"index", index},
                      {"type", index <= kForDiamonds ? tagAwardType::qatBindZS : tagAwardType::qatWuDaoItem},
                      {"count", one.count},
                      {"oriPrice", one.full_price},
                      {"price", one.price},
                      {"isBuy", one.is_bought}});
    }
    // The answer to a refresh comes this way, too, and then replaces the goods in the open window.
    OpenFlushByDef("ActWuDaoShop", 0, "shop", {{"goods", shopList_}, {"refreshes", refreshes}});
  }

  Value shopList_;  // the merchant's goods, which his window shows
};
MODULE(ActivityWuDaoCC);

// Hands the details of this activity to the handler; they come in the message that all activities
// share.
static const DailyActivity peak{DAILY_ACTIVITY_TYPE::WU_DAO,
                                [](const WuDaoCmd::Info& info) { ActivityWuDaoCC::Instance->OnInfo(info); },
                                {"ActWuDaoOpt"}};

VIEW("ActWuDaoNpc", ActivityNpcView<NPC_DIALOG_TYPE::WU_DAO>);

// Shows one of two layouts: below the top the points and awards for the next layer, at the top the
// players who have arrived.
class ActivityWuDaoOptView : public ActivityPanel {
  struct NameCell : BaseRender {
    void OnFlush() override { N("labName").SetText(data); }
    // An empty node, so a selected name is not highlighted.
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"wu_dao_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    at_top_ = CreateListView("phTop", "phName", ClassOf<NameCell>());
    awards_ = CreateItemRow("phAward");
    N("richLink").ParseRichText(L("Common.UnderLine", {"点击前往"}), 20, COLOR3B::GREEN);
    Click("richLink", [] { GlobalFunc::GoToFirstNpc(); });  // the guide to the next layer
    Click("btnAward", [] {
      Activity::ShowRankAwards("排行奖励", ActivityWuDaoCC::GetCfg()["peakRank"],
                               "{color;f8f1df;名次按到达十层先后顺序排列,活动结束后邮件发放奖励}");
    });
  }

  void FlushPanel() override {
    const ActivityWuDaoCC& cc = *ActivityWuDaoCC::Instance;
    const auto [now, next] = ActivityWuDaoCC::GetLayerCfg(cc.layerNow);
    N("layoutCommon").SetVisible(bool(next));
    N("layoutTop").SetVisible(!next);
    // Done before the return below, because this list is what the layout at the top shows.
    at_top_->SetDataList(Value::ListOf(cc.atTop));
    // At the top there is no next row to read the points and awards from.
    if (!next) return;
    const int need = int(next["needPoint"].Int());
    N("labNext").SetText(GetLayerName(cc.layerNow + 1) + "层奖励");
    N("richPoint")
        .ParseRichText(Format("积分达到：{color;%s;%d/%d}",
                              {GlobalFunc::GetColorStr(cc.pointNow >= need), cc.pointNow, need}),
                       20);
    // The awards for a climb are in the row of the layer that is left: in layer 1 the title says
    // 二层奖励 and the items are those of row 1.
    awards_->SetData(now["awards"]);
  }
  double GetLastTime() override { return ActivityWuDaoCC::Instance->GetLastTime(); }
  std::string GetExitDesc() override { return L("GodEquipComing.Tip19"); }

  Own<ItemListView> awards_;
  Own<ListView> at_top_;
};
VIEW("ActWuDaoOpt", ActivityWuDaoOptView);

// Congratulates the player on a new layer.
class ActivityWuDaoNextView : public BigWindow {
  void InitSkin() override {
    config_tab = {{"wu_dao_ui_cfg", 2}};
    root_node_off_pos = {};
  }
  void LoadCallBack(int, int) override {
    awards_ = CreateItemRow("phList");
    Click("btnSure", [this] { CloseHelper(); });
  }
  // Uses `layer` and `rank` from the message about the arrival, not `layerNow`, which comes with
  // the info.
  void FlushPanel() override {
    const ActivityWuDaoCC& cc = *ActivityWuDaoCC::Instance;
    const std::string name = GetLayerName(cc.layer);
    N("labLayer").SetText(name + "层奖励");
    N("richRank").ParseRichText(Format("恭喜，第{color;48eb00;%d}个进入第%s层", {cc.rank, name}));
    // One row back, just as the server pays: whoever reaches layer 3 gets the awards of row 2.
    awards_->SetData(ActivityWuDaoCC::GetLayerCfg(cc.layer - 1).first["awards"]);
  }
  Own<ItemListView> awards_;
};
VIEW("ActWuDaoNext", ActivityWuDaoNextView);

class ActivityWuDaoShopView : public BigWindow {
  struct Cell : DiscountRender {
    void DoSend() override { ActivityWuDaoCC::Instance->SendBuy(GetGoods()); }
    // Badges are an item in the bag, so their price is given as a number of that item. Diamonds
    // are left to the base class.
    Cost GetCost() const override {
      return data["type"] == tagAwardType::qatWuDaoItem
                 ? Cost({{"type", 0}, {"id", ActivityWuDaoCC::GetCfg()["nItemId"]}, {"count", data["price"]}})
                 : DiscountRender::GetCost();
    }
  };

  void InitSkin() override {
    config_tab = {{"wu_dao_ui_cfg", 3}};
    root_node_off_pos = {};
    needs_data = true;
  }
  void LoadCallBack(int, int) override {
    grid_ = CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 3, 194);
    // The maximum keeps the text at zero when the time has run out.
    TimerTxt("labTime", [] {
      return TimeUtil::FormatSecond2HMS(std::max(ActivityWuDaoCC::Instance->GetLastTime(), 0.)) + "后关闭";
    });
    Click("btnRefresh", ON(OnRefresh), {}, kRefreshInterval);
    // What the player can afford depends on diamonds and on the badges in the bag, so a change of
    // either draws the window again.
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND}, ON(FlushPanel));
    OnBagChange(ON(FlushPanel));
    // Each layer is a scene of its own, so climbing or leaving closes the window, too.
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { CloseHelper(); });
  }

  // Only the message with the goods brings `shop`. After a purchase the flush comes without it:
  // goods and refreshes stay, and the window is just drawn again with the row now marked as
  // bought.
  void OnFlush(const Value& t, int) override {
    if (const Value shop = t["shop"]) {
      shopList_ = shop["goods"];
      refreshTime_ = int(shop["refreshes"].Int());
    }
    FlushPanel();
  }
  void FlushPanel() override {
    const Value cfg = ActivityWuDaoCC::GetCfg();
    const bool can = refreshTime_ > 0;
    grid_->SetDataList(shopList_);
    N("labZS").SetText(RoleData::Instance->GetAllDiamond());
    N("labWu").SetText(BagApi::GetItemNumInBagById(int(cfg["nItemId"].Int())));
    N("richTimes")
        .ParseRichText(Format("剩余刷新次数：{color;%s;%d}", {GlobalFunc::GetColorStr(can), refreshTime_}),
                       18);
    N("richDo").ParseRichText(
        L("Shop.Tip8", {cfg["freshNeedZs"], ShopApi::GetMoneyTypeIcon(MoneyType::Diamond, false)}), 18);
    // The server refuses a refresh at zero as well; this only shows it in advance.
    N("btnRefresh").SetEnabled(can);
  }
  void OnRefresh() {
    // The request is sent from the inner callback, so both steps have to let it through first. The
    // diamonds are taken at the server, not here.
    Cost::OfDiamonds(ActivityWuDaoCC::GetCfg()["freshNeedZs"]).Send([] {
      Cost::SendRefresh([] { ActivityWuDaoCC::Instance->SendRefresh(); });
    });
  }

  // An empty table instead of nil, so the list can be drawn before any goods have come.
  Value shopList_ = Value::NewTable();
  int refreshTime_ = 0;  // refreshes left
  Own<GridScroll> grid_;
};
VIEW("ActWuDaoShop", ActivityWuDaoShopView);
