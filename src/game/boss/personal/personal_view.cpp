/*
 * Shows the personal bosses as a tree, with the costs and the buttons for the selected one, and
 * sends fights, sweeps and purchases through BossPersonalCC. A layer carries only its trueIndex,
 * drops and one child, so prices and conditions are looked up in the table by that index. The
 * checks before sending give the player a message; the server's answer then changes the counts and
 * flushes the page. A second small view is the panel inside the dungeon.
 */
#include "game/bag/api.h"
#include "game/boss/alone_panel.h"
#include "game/boss/personal/personal_cc.h"
#include "ui/boss/boss_page.h"
#include "ui/cost/cost.h"

// Each boss is a layer of its own: trueIndex is its row in the table.
class BossPersonalPage : public BossBasePage {
  void InitSkin() override { config_tab = {{"boss_alone_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    BossBasePage::LoadCallBack(index, loaded_times);
    Click("btnBuy", ON(OnClickBuy));
    // The colour of the ticket's count depends on the bag, so the panel is drawn again when the
    // bag changes.
    OnBagChange(ON(FlushPanel));
  }

  // Links name the place in the list.
  void Select(int place, int) override { Choose(GetShowList()[place]["trueIndex"].Int(), 1); }
  void OnFlush(const Value& t, int index) override {
    BossBasePage::OnFlush(t, index);
    const Value level = t["boss"]["level"];  // quests name the boss by it
    if (!level) return;
    // Only rows that the role is shown can be chosen; for a level without such a row the selection
    // stays as it was.
    for (const Value& row : BossPersonalCC::GetShowList())
      if (row["needLev"].Int() == level.Int()) Choose(row["trueIndex"].Int(), 1);
  }

  static int RowOf(const Value& boss) { return int(boss["trueIndex"].Int()); }
  static Value CfgOf(const Value& boss) { return BossPersonalCC::GetCfg()["fubenList"][RowOf(boss)]; }
  static Value GetTicket(const Value& boss) {
    return {{"type", tagAwardType::qatEquipment},
            {"id", BossPersonalCC::GetCfg()["needItemId"]},
            {"count", CfgOf(boss)["needCount"]}};
  }

  // Turns each row into a layer with a single child of index 1, which is why the calls of Choose
  // pass 1 as the second place.
  Value GetShowList() const override {
    Value layers = Value::NewTable();
    for (const Value& row : BossPersonalCC::GetShowList())
      layers.Push({{"trueIndex", row["trueIndex"]},
                   {"showDrop", row["drops"]},
                   {"child", Value::List({{{"index", 1}, {"bossId", row["bossId"]}}})}});
    return layers;
  }
  // The first available layer wins, and as the list runs from high to low, that is the highest
  // boss with an entry left. If none is available, the top layer is taken.
  Value GetTreeChild() const override {
    const Value layers = GetShowList();
    for (const Value& layer : layers)
      if (IsAvailable(layer)) return {{"trueIndex", layer["trueIndex"]}, {"index", 1}};
    return {{"trueIndex", layers[1]["trueIndex"]}, {"index", 1}};
  }
  bool IsAvailable(const Value& boss) const override {
    return BossPersonalCC::CanEnter(CfgOf(boss)) && cc_->GetEnterCount(RowOf(boss)) > 0;
  }
  bool HasDot(const Value& boss) const override { return IsAvailable(boss); }

  void UpdateCondCost() override {
    const Value row = CfgOf(select_data), ticket = GetTicket(select_data);
    const int place = RowOf(select_data), entries = cc_->GetEnterCount(place),
              circle = int(row["needCircle"].Int());
    N("richCond")
        .ParseRichText(L("Boss.Tip17",
                         {GlobalFunc::GetColorStr(BossPersonalCC::CanEnter(row)),
                          circle ? GlobalFunc::GetCircleLvStr(circle, 0)
                                 : GlobalFunc::GetLevelRangStr(int(row["needLev"].Int())),
                          ticket["id"], GlobalFunc::GetColorStr(Cost(ticket).IsEnough()), ticket["count"]}),
                       18);
    N("richBuyItem").ParseRichText(L("Boss.BuyTicket", {ticket["id"], int(tagAwardType::qatBindZS)}), 18);
    N("richCounts")
        .ParseRichText(
            L("Boss.Entries", {GlobalFunc::GetColorStr(entries > 0), entries, cc_->GetBuyCount(place)}), 18);
    SetBtn("btnBuy", L("Boss.Tip23"), cc_->GetBuyCount(place) > 0);
    // The second text of Tip86 is for a sweep, the first one for a fight.
    N("btnEnter").SetText(Language("Boss")["Tip86"][cc_->HasChallenged(place) ? 2 : 1]);
  }

  // Level and ticket are checked before the question, so the player confirms only a sweep that can
  // be paid. A fight is sent without a question.
  void OnEnter() override {
    if (!BossPersonalCC::CanEnter(CfgOf(select_data))) return FloatingTopRightText(L("Boss.Tip18"));
    const Cost ticket(GetTicket(select_data));
    if (!ticket.IsEnough()) return FloatingTopRightText(L("Boss.Tip7"));
    // Copied before the dialog opens: the answer then sweeps this row even if another boss is
    // selected meanwhile.
    const int row = RowOf(select_data);
    if (!cc_->HasChallenged(row)) return cc_->SendEnter(row);
    ShowCommon(sweep_alert_, L("Boss.Tip87", {CfgOf(select_data)["needCount"]}),
               [this, row] { cc_->SendEnter(row); });
  }

  // Buys for the boss that was chosen when the dialog opened.
  void OnClickBuy() {
    if (!select_data) return;
    const int64_t price = CfgOf(select_data)["needZs"].Int();
    ShowCommon(buy_alert_, L("Boss.Tip19", {price}), [this, price, row = RowOf(select_data)] {
      // Diamonds are counted when the player confirms, as they may have changed since the dialog
      // opened.
      if (RoleData::Instance->GetAllDiamond() < price)
        ShowCharge(charge_alert_);
      else
        cc_->SendBuy(row);
    });
  }

  // "BossPersonal#60" is the boss for level 60.
  Node OnGetUiNode(const std::string& name) override {
    // The number after the mark is compared with needLev: "BossPersonal#60" gives 60. Names
    // without a mark belong to the base page, and a level without a shown row gives an empty node.
    const size_t mark = name.find('#');
    if (mark == name.npos) return BossBasePage::OnGetUiNode(name);
    const int64_t level = Value(name.substr(mark + 1)).Int();
    for (const Value& row : BossPersonalCC::GetShowList())
      if (row["needLev"] == level) return GetRowOf(row["trueIndex"].Int());
    return {};
  }

  BossPersonalCC* cc_ = BossPersonalCC::Instance;
  Own<Alert> sweep_alert_, buy_alert_, charge_alert_;
};
VIEW("Boss#WildBoss#Personal", BossPersonalPage);

struct BossPersonalFBCom : BossAlonePanel {
  BossPersonalFBCom() : BossAlonePanel(FubenID::PERSONAL_BOSS, "Boss.Tip21", "Boss.Tip22") {}
};
VIEW("BossPersonalFB", BossPersonalFBCom);
// Ties the dungeon's id to the view's name, so the panel belongs to this dungeon alone.
static const FubenPanel panel{[](int id) { return id == FubenID::PERSONAL_BOSS; }, "BossPersonalFB"};
