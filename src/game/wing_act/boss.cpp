// The boss of the event, which spawns now and then in a scene of its own.
#include "game/wing_act/commands.h"
#include "game/wing_act/wing_act.h"
#include "ui/boss/event_boss.h"
#include "ui/handlers.h"

// Joins the shared EventBoss to this event: the config gives boss, scene and drops, the server's
// messages open and announce it, and the condition "WingAct_Boss" lets other parts of the
// interface follow its icon.
class WingActBossCC : public BaseProtocol {
  SINGLETON(WingActBossCC)
  void Init() override {
    BaseProtocol::Init();
    // The position is a pair that counts from 1: x, then y.
    const Value cfg = WingCfg("ShenYiActBossCfg"), at = cfg["freshPos"];
    boss_ = New<EventBoss>(EventBoss::Config{.boss = int(cfg["nBossId"].Int()),
                                             .scene = int(cfg["nSceneId"].Int()),
                                             .at = {float(at[1].Num()), float(at[2].Num())},
                                             .drops = &GetShowCfg,
                                             .enter = [] { SendProto(WingActCmd::kBoss.enter); },
                                             .view = "WingAct#Boss",
                                             .panel = "WingActBoss",
                                             .remind = "WingActBossRemind",
                                             .ad = Ad::WingActBoss,
                                             .ends = &WingAct::GetLeftTime});
    // Compares with the wanted value instead of returning the state, so a condition can ask for
    // the icon to be there or to be gone.
    GameCondMgr::Instance->ResgisterCheckFunc(
        "WingAct_Boss", Tie([this](const Value& wanted) { return boss_->IsShowBossIcon() == bool(wanted); }));
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WingActCmd::kBoss.is_there, [this](bool is_there) {
      // The boss has to be updated first, since the check reads its icon.
      boss_->SetOpen(is_there);
      CheckCondType("WingAct_Boss", true);
    });
    RegisterProtocol(WingActCmd::kBoss.notice, [this](int64_t seconds) {
      boss_->Announce(double(seconds));
      CheckCondType("WingAct_Boss");
    });
  }

  // A row is valid for fewer merges than its combinTimes, and with exactly that many up to its openDay.
  static Value GetShowCfg() {
    // The first valid row wins, so the order of rows matters. A row with combinTimes 2 and openDay
    // 5 is valid on any day after one merge, up to day 5 after two, and not after three.
    const int merges = GetCombindCount();
    for (const Value& row : WingCfg("ShenYiActBossCfg")["allShowDrops"]) {
      const int64_t until = row["combinTimes"].Int();
      if (merges < until || (merges == until && WingAct::GetServerDay() <= row["openDay"].Int()))
        return row["showDrops"];
    }
    // An empty table, not nil, so the caller gets a list without drops.
    return Value::NewTable();
  }

  Own<EventBoss> boss_;
};
// Writing `class` here declares the controller, so its definition isn't needed in this place.
static const HandlerOf<class WingActCtrl, WingActBossCC> boss_handler;
VIEW("WingAct#Boss", EventBossPage);
VIEW("WingActBoss", EventBossPanel);
