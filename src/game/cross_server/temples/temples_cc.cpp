// The three temples, with bosses in layers. A layer requires heart demons, circles or whole sets of supreme equipment.
#include "game/activity/api.h"
#include "game/boss/api.h"
#include "game/cross_server/api.h"
#include "game/cross_server/temples/commands.h"
#include "game/xin_mo/api.h"
#include "game/zz_equip/api.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"
#include "ui/window/layer_npc_view.h"

namespace {

using namespace TempleCmd;
// Takes the same kinds as the realm, but reads the client's own numbers, so that the client can
// judge a layer itself. An unknown kind gives -1.
int64_t GetReached(int kind) {
  switch (kind) {
    case Demons: return XinMo::GetTotalLv();
    case Tiger: return ZZDragon::GetSuitStage(BH);
    case Circle: return RoleData::Instance->GetRoleCircle();
    case Bird: return ZZDragon::GetSuitStage(ZQ);
    default: return -1;
  }
}

// What differs between the temples beyond their config. `level` decides which layers are shown,
// and needn't be the kind that a layer requires.
struct TempleInfo {
  Cond level;
  const char* range;  // field with the range of that level for which a layer is shown
  const char *page, *panel, *npc, *remind;
};
// Indexed by temple, so the empty first entry stands for 0, which is no temple. The names of views
// must match the VIEW lines below.
constexpr TempleInfo kInfo[] = {
    {},
    {Demons, "showDemonsTotalLevel", "CrossServer#ZZ#QL", "CrossZZQLOpt", "CrossZZQLNpc", "CrossZZQL"},
    {Tiger, "showBHLevel", "CrossServer#ZZ#BH", "CrossZZBHOpt", "CrossZZBHNpc", "CrossZZBH"},
    {Bird, "showBHLevel", "CrossServer#ZZ#ZQ", "CrossZZZQOpt", "CrossZZZQNpc", "CrossZZZQ"}};

Value GetRootCfg(int temple) { return Cfg("SupremeTempleConfig")[temple]; }

}  // namespace

class CrossServerZZCC : public BaseProtocol {
  SINGLETON(CrossServerZZCC)
  void Init() override {
    BaseProtocol::Init();
    // Describe gets its differences from kInfo, so a new temple needs a row there too.
    for (int temple = QL; temple <= kTemples; ++temple) fields_[temple] = New<BossField>(Describe(temple));
    // The bosses are asked for whenever the role's data arrives, with one request per temple.
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
      for (int temple = QL; temple <= kTemples; ++temple) SendProto(TempleCmd::kAskBosses, temple);
    });
  }

  void CheckOpenBHNpc() { OpenNpc(BH, "CondId371"); }
  void CheckOpenZQNpc() { OpenNpc(ZQ, "CondId387"); }

 private:
  // While the condition doesn't hold, the player is told the `combineTimes` and `openDay` of the
  // temple's config instead of seeing the window.
  void OpenNpc(int temple, const char* cond) {
    if (GameCondMgr::Instance->GetValue(cond)) return void(OpenViewByDef(kInfo[temple].npc));
    const Value cfg = GetRootCfg(temple);
    ErrorRemind(L("CrossServer.ZZOpens", {cfg["combineTimes"], cfg["openDay"]}));
  }

  BossField::Config Describe(int temple) {
    const TempleInfo& info = kInfo[temple];
    // {kind, value}; in the first temple the kind is always the same.
    auto need = [temple](int layer) -> Value {
      const Value cond = GetRootCfg(temple)["allGrade"][layer]["needLevel"];
      // The kind in the row is overridden for the first temple. A missing requirement stays empty,
      // so that is_met can tell it from a real one.
      return temple == QL && cond ? Value::List({int(Demons), cond[2]}) : cond;
    };
    // A layer without a requirement counts as not met, rather than as free to all.
    auto is_met = [](const Value& cond) { return cond && GetReached(int(cond[1].Int())) >= cond[2].Int(); };
    // The field is looked up only when a notice is wanted: while Describe runs, its slot is still
    // empty.
    auto notice = [=, this](int layer, int boss) { return fields_[temple]->GetNotice(layer, boss, true); };
    return {.list = TempleCmd::kBosses,
            .update = TempleCmd::kBoss,
            .zone = temple,
            .layers = [temple] { return GetRootCfg(temple)["allGrade"]; },
            .shown = BossField::InRange,
            .level = [temple] { return GetReached(kInfo[temple].level); },
            .range =
                [temple](const Value& layer) {
                  // A layer without the field still yields a pair, {0, 0}.
                  const Value range = layer[kInfo[temple].range];
                  return range ? range : Value::List({0, 0});
                },
            .can_enter = [=](int layer, int) { return is_met(need(layer)); },
            .lack = [=](int layer,
                        int) { return L("CrossServer.CondTip" + need(layer)[1].Str(), {need(layer)[2]}); },
            .enter = [temple](int, int) { CrossServer::SendEnterZZ(CrossServer::ZZ_QL + temple - QL); },
            .cond =
                [=](int layer, int) {
                  const Value cond = need(layer);
                  // A required value of 0 reads as open, without any progress.
                  if (!cond[2].Int()) return L("CrossServer.Open");
                  // For {3, 1} this is the text "CrossServer.zzbh3" with the colour, 1, the
                  // circles reached, and 1 again.
                  return L("CrossServer.zzbh" + cond[1].Str(),
                           {GlobalFunc::GetColorStr(is_met(cond)), cond[2], GetReached(int(cond[1].Int())),
                            cond[2]});
                },
            .item_cost = [temple](int layer, int boss) -> Value {
              // The same item and count that the realm takes, read from the same config.
              const Value cfg = GetRootCfg(temple);
              return {{"type", tagAwardType::qatEquipment},
                      {"id", cfg["needItem"]},
                      {"count", cfg["allGrade"][layer]["bossLists"][boss]["needCount"]}};
            },
            .kind = Boss::ZZQL + temple - QL,
            .flags_at_login = true,
            .notice = notice,
            .page = info.page,
            .panel = info.panel,
            .scenes = [temple] { return GetRootCfg(temple)["showFbScene"]; },
            .npc = info.npc,
            .remind = info.remind,
            .rules = [temple] { return Join(GetRootCfg(temple)["rule"], "\n"); },
            .shows_time = false,
            .leave = [] { CrossServer::SendEnterZZ(0); }};
  }

  // Indexed by temple like kInfo, so slot 0 stays empty.
  Own<BossField> fields_[kTemples + 1];
};
static const HandlerOf<class CrossServerCtrl, CrossServerZZCC> temples;
PROVIDE(CrossServer::CheckOpenBHNpc, CrossServerZZCC::CheckOpenBHNpc);
PROVIDE(CrossServer::CheckOpenZQNpc, CrossServerZZCC::CheckOpenZQNpc);

// The pages, panels and NPC windows share their classes. The name, or the dialog type for an NPC,
// ties each view to its temple.
VIEW("CrossServer#ZZ", SubTabView);
VIEW("CrossServer#ZZ#QL", BossFieldPage);
VIEW("CrossServer#ZZ#BH", BossFieldPage);
VIEW("CrossServer#ZZ#ZQ", BossFieldPage);
VIEW("CrossZZQLOpt", BossFieldPanel);
VIEW("CrossZZBHOpt", BossFieldPanel);
VIEW("CrossZZZQOpt", BossFieldPanel);
VIEW("CrossZZQLNpc", LayerNpcOf<NPC_DIALOG_TYPE::ZZ_QL>);
VIEW("CrossZZBHNpc", LayerNpcOf<NPC_DIALOG_TYPE::ZZ_BH>);
VIEW("CrossZZZQNpc", LayerNpcOf<NPC_DIALOG_TYPE::ZZ_ZQ>);

// The NPC at both ends of the way between the city and the temple hall.
class CrossZZEnterNpcView : public SceneNpcBaseView {
 public:
  CrossZZEnterNpcView() : SceneNpcBaseView(NPC_DIALOG_TYPE::ZZ_ENTER) {}

 private:
  enum Way { In = 1, Out };
  void InitSkin() override { config_tab = {{"cross_server_opt_ui_cfg", 3}}; }
  void OnFlush(const Value& t, int) override {
    // A flush without "open" keeps the way that was set before.
    if (t["open"]) way_ = t["open"]["index"].Int(In);
    FlushPanel();
  }
  void FlushPanel() override {
    N("labTitle").SetText(L(way_ == In ? "CrossServer.zzql8" : "CrossServer.zzql7"));
    N("richDesc").ParseRichText(L(way_ == In ? "CrossServer.zzql9" : "CrossServer.zzql10"));
  }
  void OnDo() override {
    // The way is copied, so the callback doesn't read the view when it runs.
    Activity::GoElsewhere([way = way_] {
      // Zero means no particular temple or guide: the first call leads to the hall, the second to
      // the city.
      way == In ? CrossServer::SendEnterZZ(0) : CrossServer::SendEnter(0);
      CloseViewByDef("CrossZZEnterNpc");
    });
  }
  // Without an index the window leads into the hall.
  int64_t way_ = In;
};
VIEW("CrossZZEnterNpc", CrossZZEnterNpcView);
