// The panels for a boss that an item has summoned, and for the money tree, which drops coins each time that it is shaken.
#include "game/activity/api.h"
#include "game/boss/alone_panel.h"
#include "game/boss/boss_cc.h"
#include "game/boss/call/commands.h"
#include "game/scene/scene.h"
#include "ui/busy.h"

class BossCallFBCom : public BossAlonePanel {
 public:
  BossCallFBCom() : BossAlonePanel(FubenID::CALL_BOSS, "Boss.Tip34", "Boss.Tip35") {}

 private:
  void LoadCallBack(int, int) override { Bind(BossCC::EventCallBoss, ON(UpdateTime)); }
  int GetMonster() const override { return BossCC::Instance->GetCallBossId(); }
};
VIEW("BossCallFB", BossCallFBCom);
static const FubenPanel called{[](int id) { return id == FubenID::CALL_BOSS; }, "BossCallFB"};

class BossMoneyTreeFBCom : public BossAlonePanel {
 public:
  BossMoneyTreeFBCom() : BossAlonePanel(FubenID::CALL_MONEY_TREE, "Boss.Tip94", "Boss.Tip35") {}

 private:
  // Also when another ticket leads to a new tree while the panel is open.
  void ShowIndexCallBack(int index) override {
    sawBoss_ = hasAsked_ = false;
    waitSecond_ = 0;
    Activity::ResetMoneyTree();
    BossAlonePanel::ShowIndexCallBack(index);
  }

  std::string GetDesc() override {
    const int shaken = Activity::moneyTreeBo();
    return BossAlonePanel::GetDesc() + "\n" + L("Boss.Tip95", {shaken, CallBossCmd::kShakes - shaken});
  }

  // Asks whether to leave some time after the tree's death, and not while the player collects coins, digs or uses a window.
  void UpdateTime() override {
    constexpr int kAskDelay = 3;
    BossAlonePanel::UpdateTime();
    const bool is_there = GlobalFunc::HasMonsterNow();
    if (is_there || !sawBoss_) return void(sawBoss_ |= is_there);
    if (IsBusy() || waitSecond_++ <= kAskDelay || std::exchange(hasAsked_, true)) return;
    ShowCommon(alert_, L("Boss.Tip32"), [this] { FubenMulti::SendExitReq(fbId); });
  }

  bool sawBoss_ = false, hasAsked_ = false;
  int waitSecond_ = 0;
  Own<Alert> alert_;
};
VIEW("BossMoneyTreeFB", BossMoneyTreeFBCom);
static const FubenPanel tree{[](int id) { return id == FubenID::CALL_MONEY_TREE; }, "BossMoneyTreeFB"};
static const SceneRules<AutoPickupSceneLogic> rules{{FubenID::CALL_MONEY_TREE}};
