/*
 * Keeps the client's state of the mine and draws the windows that show it. One server message
 * carries the pick, visits, ore and veins together; OnState stores them, refreshes the window of
 * the mine and fires the events that send the role on. The windows read MiningCC::Instance
 * whenever they are flushed and hold no copy. `inMiningFB` isn't part of that message: it is set
 * through a port, and without it OnState fires no event of the mine.
 */
#include "game/activity/api.h"
#include "game/bag/item_data.h"
#include "game/dungeon/api.h"
#include "game/mining/api.h"
#include "game/mining/mining_cc.h"
#include "game/quest/api.h"
#include "game/role/api.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/window/scene_npc_view.h"
#include "ui/window/scene_opt_view.h"

void MiningCC::RegisterAllProtocols() { RegisterProtocol(MiningCmd::kState, ON(OnState)); }

void MiningCC::Init() {
  BaseProtocol::Init();
  picks_ = New<UpgradeLine>(
      UpgradeLine::Config{.next = [this](int) { return std::vector{GetNextPick()}; },
                          .send = [](const Upgrade&, bool) { SendProto(MiningCmd::kBetterPick); },
                          .views = {"MiningUpView"}});
}

// The role mines vein after vein. After the last one a better pick is offered, if the player can pay for it.
void MiningCC::OnState(int new_pick, int used, int ore, int veins) {
  // Kept before the overwrite, because a rise of `won` is the sign that a vein has just been dug.
  // From 12 to 15 the role goes on; a message after a change of the pick leaves 15 at 15, and one
  // after entering has 0, so both end at the return below.
  const int before = won;
  pick = new_pick;
  visits = used;
  won = ore;
  left = veins;
  // GetNextPick reads `pick`, so the new state must be stored before this call.
  picks_->OnChange();
  FlushOpenByDef("MiningFBView");
  Fire(Quest::EventUpdate);
  if (!inMiningFB || won <= before) return;
  Fire(Mining::EventCollectEnd);
  if (left || picks_->CanDo()) Fire(left ? Mining::EventGotoMining : Mining::EventClickFBMine);
}

// Beyond the last pick the row is nil, so `to` and `price` stay unset. With pick 1, `from` is the
// item of row 1, `to` that of row 2, and `level` is 2.
Upgrade MiningCC::GetNextPick() const {
  const Value next = GetPick(pick + 1);
  Upgrade up{.slot = 1, .level = pick + 1, .from = ItemData::ToItem(GetPick(pick)["item"])};
  if (next) up.to = ItemData::ToItem(next["item"]), up.price = next["consume"];
  return up;
}

// The level is checked first, so a role that lacks both is told of the level. The text goes to the
// player as it is, and CanShowQuest takes an empty one as a yes.
std::string MiningCC::GetLack() const {
  const Value level = GetCfg()["openLev"];
  if (RoleApi::GetRoleLevel() < level.Int()) return "达到" + level.Str() + "级才能进入矿洞";
  return GetVisitsLeft() > 0 ? "" : "今日的挖矿次数已用完";
}
bool MiningCC::CanShowQuest() const { return GetLack().empty(); }

PROVIDE(Mining::inMiningFB, MiningCC::inMiningFB);
// A function of its own, not just the field, because leaving must also close the window of picks.
static void SetInMiningFB(bool in) {
  MiningCC::Instance->inMiningFB = in;
  if (!in) Feature::CloseViewByDef("MiningUpView");
}
PROVIDE(Mining::SetInMiningFB, SetInMiningFB);

class MiningCtrl : public HandlersCtrl<MiningCtrl, MiningCC> {
  SINGLETON(MiningCtrl)
};
MODULE(MiningCtrl);

// Offered under the same conditions as entering, by way of GetLack. The target counts down: with 3
// visits a day and 1 used it shows 2.
static const QuestOffer mine{
    {.type = QuestType::Mining,
     .can_show = [] { return MiningCC::Instance && MiningCC::Instance->CanShowQuest(); },
     .title = [] { return L("Task.Offer", {"挖矿"}); },
     .target = [] { return Format("今日还可进入%d次", {MiningCC::Instance->GetVisitsLeft()}); },
     .go = [] { Feature::OpenViewByDef("Mining"); }}};

// No panel: MiningFBLogic opens MiningFBView.
static const FubenPanel panel{[](int id) { return id == FubenID::MINING; }, ""};

// Links open it, too, so there may be no NPC.
class MiningView : public SceneNpcBaseView {
 public:
  MiningView() : SceneNpcBaseView(NPC_DIALOG_TYPE::MINING) {}

 private:
  std::string GetTitleStr() override { return "落霞矿洞"; }
  std::string GetSub1Str() override { return "可能采得"; }
  std::string GetSub2Str() override { return "进入条件"; }
  // The count of 1 just shows the kinds of ore; how much a vein gives depends on the pick.
  Value GetShowAward() override {
    const Value cfg = MiningCC::GetCfg();
    return Value::List({{{"id", cfg["common"]}, {"count", 1}}, {{"id", cfg["rare"]}, {"count", 1}}});
  }
  std::string GetCond() override {
    const Value level = MiningCC::GetCfg()["openLev"];
    return Format("等级：{wordcolor;%s;%d级}",
                  {GlobalFunc::GetColorStr(RoleApi::GetRoleLevel() >= level.Int()), level});
  }
  std::string GetCost() override {
    const int left = MiningCC::Instance->GetVisitsLeft();
    return Format("今日剩余：{wordcolor;%s;%d次}", {GlobalFunc::GetColorStr(left > 0), left});
  }
  std::string GetDesc() override { return "矿镐越好，每处矿脉采得的矿石越多。攒够矿石，就能换更好的矿镐。"; }
  // GetLack is asked again at the press, since level and visits may have changed while the window
  // was open. The request and the closing both sit in the callback, so the window stays until
  // GoElsewhere runs it.
  void OnDo() override {
    if (const std::string lack = MiningCC::Instance->GetLack(); !lack.empty()) return ErrorRemind(lack);
    Activity::GoElsewhere([] {
      MiningCC::Instance->SendEnter();
      CloseViewByDef("Mining");
    });
  }
};
VIEW("Mining", MiningView);

class MiningFBView : public SceneOptBaseView {
  void Init() override {
    view_pos = {160, 350};
    SceneOptBaseView::Init();
  }
  void InitSkin() override { config_tab = {{"mining_ui_cfg", 1}}; }
  void OpenCallBack() override { fbId = FubenID::MINING; }
  // Asks before leaving just while there are veins to lose.
  bool GetExitNeedAlert() override { return MiningCC::Instance->left > 0; }
  void LoadCallBack(int, int) override {
    Click("btnDo", [] { Fire(Mining::EventClickFBMine); });
    Click("btnPick", [] { OpenViewByDef("MiningUpView"); });
  }
  void FlushPanel() override {
    const MiningCC& cc = *MiningCC::Instance;
    N("labWon").SetText(cc.won);
    N("labLeft").SetText(cc.left);
    SetBtn("btnDo", "挖 矿", cc.left > 0);
    N("labPick").SetText(ItemData::GetItemName(int(MiningCC::GetPick(cc.pick)["item"].Int())));
  }
};
VIEW("MiningFBView", MiningFBView);

class MiningUpView : public CommonUpView {
  void InitSkin() override { config_tab = {{"mining_ui_cfg", 2}}; }
  void FlushPanel() override {
    CommonUpView::FlushPanel();
    // Describes the yield of a pick: `count` pieces for each vein, and the chance of rare ore in
    // percent, so a `rate` of 5 reads "5%". Past the last pick there is no row and the text is
    // empty, which blanks `richNext`.
    auto describe = [](int pick) {
      const Value row = MiningCC::GetPick(pick);
      return row ? Format("每次{wordcolor;48eb00;%d}块，秘银{wordcolor;48eb00;%d%%}",
                          {row["count"], row["rate"]})
                 : "";
    };
    N("richNow").ParseRichText(describe(MiningCC::Instance->pick), 18);
    N("richNext").ParseRichText(describe(MiningCC::Instance->pick + 1), 18);
  }
};
VIEW("MiningUpView", MiningUpView);
