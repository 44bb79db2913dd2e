// The phoenix slope: a kill costs material, and a few times a day bosses can be revived from their tombs.
#include "game/cross_server/api.h"
#include "game/cross_server/phoenix/commands.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"

static Value GetCfg() { return Cfg("LuoFengPoCfg"); }

// The server sends how many revivals and awards were used today; this class keeps both numbers and
// turns them into what is left, for the panel's text and for reviving. The limits come from the
// config that the server also checks before it grants a revival.
class CrossServerPhoenixCC : public BaseProtocol {
  SINGLETON(CrossServerPhoenixCC)
  void Init() override {
    BaseProtocol::Init();
    // Item cost and revive price each take entry 1 of a config list, which is the first, as lists
    // count from 1. The lambdas read the config when they are called, not when the field is built.
    field_ = New<BossField>(BossField::Config{
        .list = PhoenixCmd::kBosses,
        .update = PhoenixCmd::kBoss,
        .layers = [] { return Value::List({GetCfg()}); },
        .ask = PhoenixCmd::kAskBosses,
        .only_alive = false,
        .enter = PhoenixCmd::kEnter,
        .item_cost = [](int, int boss) { return GetCfg()["allBoss"][boss]["consumes"][1]; },
        .page = "CrossServer#Three#Phoenix",
        .panel = "CrossServerPhoenixOpt",
        .remind = "CrossServerPhoenix",
        .about =
            [this](int, int) {
              return L("CrossServer.PhoenixTimes", {GetReviveTimes(), GetAwardTimes()});
            },
        .rules = [] { return Join(GetCfg()["desc"], "\n"); },
        .shows_time = false,
        .revive = {.price = [] { return GetCfg()["reliveConsumes"][1]; },
                   .times = ON(GetReviveTimes),
                   .send = [](int monster) { SendProto(PhoenixCmd::kCallBack, monster); }}});
    // The bosses are asked for once the main role's data has come, without waiting for the page to
    // open.
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [] { SendProto(PhoenixCmd::kAskBosses); });
  }

 public:
  int GetReviveTimes() const { return GetLeft("reliveTimes", reviveTimes_); }
  int GetAwardTimes() const { return GetLeft("joinAwardTimes", awardsTimes_); }

 private:
  void RegisterAllProtocols() override {
    // These are counts used, not left, so they overwrite the old ones. The open panel is flushed
    // because its text is reckoned from them.
    RegisterProtocol(PhoenixCmd::kUsed, [this](int revives, int awards) {
      reviveTimes_ = revives;
      awardsTimes_ = awards;
      FlushOpenByDef("CrossServerPhoenixOpt");
    });
  }

  // With a limit of 3 and 1 used, 2 are left; with 4 used the floor gives 0, not -1.
  static int GetLeft(const char* most, int used) { return std::max(int(GetCfg()[most].Int()) - used, 0); }

  int reviveTimes_ = 0, awardsTimes_ = 0;  // used today
  Own<BossField> field_;
};
static const HandlerOf<class CrossServerCtrl, CrossServerPhoenixCC> phoenix;

class PhoenixPage : public BossFieldListPage {
  std::string GetAliveText() const override { return L("CrossServer.BossThere"); }
};
VIEW("CrossServer#Three#Phoenix", PhoenixPage);
VIEW("CrossServerPhoenixOpt", BossFieldPanel);
