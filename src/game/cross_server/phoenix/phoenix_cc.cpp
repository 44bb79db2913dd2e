// The phoenix slope: bosses for whoever brings what they want. Some times a day they can be called back from their tombs.
#include "game/cross_server/api.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"

static Value GetCfg() { return Cfg("LuoFengPoCfg"); }

class CrossServerPhoenixCC : public BaseProtocol {
  SINGLETON(CrossServerPhoenixCC)
  void Init() override {
    BaseProtocol::Init();
    field = New<BossField>(
        BossField::Config{.layers = [] { return Value::List({GetCfg()}); },
                          .ask = [this](int) { SendBaseProto(90); },
                          .only_up = false,
                          .enter = [this](int, int) { SendBaseProto(91); },
                          .takes = [](int, int boss) { return GetCfg()["allBoss"][boss]["consumes"][1]; },
                          .page = "CrossServer#Three#Phoenix",
                          .panel = "CrossServerPhoenixOpt",
                          .remind = "CrossServerPhoenix",
                          .about =
                              [this](int, int) {
                                return L("CrossServer.PhoenixTimes", {GetReviveTimes(), GetAwardTimes()});
                              },
                          .rules = [] { return Join(GetCfg()["desc"], "\n"); },
                          .counts = false,
                          .revive = {.price = [] { return GetCfg()["reliveConsumes"][1]; },
                                     .times = ON(GetReviveTimes),
                                     .send = [this](int monster) { SendProto(92, UShort(monster)); }}});
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { SendBaseProto(90); });
  }

 public:
  int GetReviveTimes() const { return GetLeft("reliveTimes", reviveTimes); }
  int GetAwardTimes() const { return GetLeft("joinAwardTimes", awardsTimes); }

 private:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::CrossServer;
    RegisterProtocol(134, [this](MsgReader& in) { field->ReadList(in, "*t_"); });
    RegisterProtocol(135, [this](MsgReader& in) { field->ReadUpdate(in, "pt_"); });
    RegisterProtocol(136, [this](MsgReader& in) {
      reviveTimes = in.Char();
      awardsTimes = in.Char();
      FlushOpenByDef("CrossServerPhoenixOpt");
    });
  }

  static int GetLeft(const char* most, int used) { return std::max(int(GetCfg()[most].Int()) - used, 0); }

  int reviveTimes = 0, awardsTimes = 0;  // of today, that are used up
  Own<BossField> field;
};
static const HandlerOf<class CrossServerCtrl, CrossServerPhoenixCC> phoenix;

VIEW("CrossServer#Three#Phoenix", BossFieldListPage);
VIEW("CrossServerPhoenixOpt", BossFieldPanel);
