// The boss of the anniversary, which appears at intervals in its own scene.
#include "feature.h"
#include "game/anniversary/commands.h"
#include "net/sys_activity_type.h"
#include "ui/boss/event_boss.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"

// Keeps no state of its own: EventBoss holds it, and the two messages feed it. The button to enter
// only sends a request.
class AnniversaryBossCC : public BaseProtocol {
  SINGLETON(AnniversaryBossCC)

  void Init() override {
    BaseProtocol::Init();
    // Boss, scene and position are read once, here. The position's two coordinates are at places 1
    // and 2, as tables count from 1. The drops are looked up at each call, and their lambda keeps
    // its own copy of cfg, which is local to Init.
    const Value cfg = Cfg("AnniversaryBossCfg"), at = cfg["freshPos"];
    boss_ = New<EventBoss>(
        EventBoss::Config{.boss = int(cfg["nBossId"].Int()),
                          .scene = int(cfg["nSceneId"].Int()),
                          .at = {float(at[1].Num()), float(at[2].Num())},
                          .drops = [cfg] { return CombineRow(cfg["allShowDrops"])["showDrops"]; },
                          .enter = [this] { SendProto(AnniversaryCmd::kBoss.enter); },
                          .view = "Anniversary#Boss",
                          .panel = "AnniversaryBossFB",
                          .remind = "AnniversaryBoss",
                          .ad = Ad::AnniversaryBoss,
                          .ends = [] { return EventTime::Of(SysActivityType::Anniversary); }});
  }

 private:
  void RegisterAllProtocols() override {
    // Sets whether the boss is there; the notice below is a separate message that brings a number
    // of seconds.
    RegisterProtocol(AnniversaryCmd::kBoss.is_there, [this](bool is_there) { boss_->SetOpen(is_there); });
    RegisterProtocol(AnniversaryCmd::kBoss.notice,
                     [this](int64_t seconds) { boss_->Announce(double(seconds)); });
  }

  Own<EventBoss> boss_;
};
static const HandlerOf<class AnniversaryCtrl, AnniversaryBossCC> boss_handler;
VIEW("Anniversary#Boss", EventBossPage);
VIEW("AnniversaryBossFB", EventBossPanel);
