// The secret places of the sword, dragon, tiger and bird. A kill may give a challenge back, which the panel announces.
#include <cmath>

#include "game/activity/api.h"
#include "game/combine_server/place/commands.h"
#include "game/combine_server/place/layers.h"
#include "game/combine_server/place/secret_place.h"
#include "game/dungeon/api.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/window/scene_opt_view.h"

// Client side of one of the four places. What differs between them, the event, the config table
// and the messages, comes in as data, so the subclasses are little more than constructor
// arguments. The server keeps the counts; this class holds the last ones received and refreshes
// the page and the panel from them.
class MiJingCC : public SecretPlace {
 public:
  struct Event {
    int id;  // SysActivityType
    const char* table;
    CombinePlaceCmd::PlaceCommands commands;
  };
  MiJingCC(Config place, const Event& event) : SecretPlace(std::move(place)), event(event) {}

  const List<int>& GetCounts() const { return counts_; }
  bool IsBossFb(int fuben_id) const { return GetCfg()["nFbId"] == fuben_id; }

  // The day of the event picks the bosses, so the answer can change at midnight while a fight goes
  // on. The boss of a running fight is therefore remembered apart, by SetBoss.
  Value GetLayers() const override {
    return GetPlaceLayers(GetCfg(), GetCombindCount(), Activity::GetSysActivityCurDay(event.id));
  }
  int GetCount(int layer) const override { return counts_[layer]; }
  // Refuses without asking the server when nothing is left. SetBoss comes before the request
  // because the panel in the dungeon takes the boss name from it.
  void Enter(int layer) override {
    if (GetCount(layer) <= 0) return FloatingTopRightText(L("CombineServer.Tip38"));
    SetBoss(layer);
    SendProto(event.commands.enter, layer);
  }
  std::string GetDesc() const override { return GetCfg()["desc"].Str(); }
  std::string GetCountText(int layer) const override {
    const std::string format = GetCfg()["countStr"][layer].Str();
    if (layer > 1) return Format(format, {GetCount(layer)});
    // The server goes on counting after the maximum is reached, so the difference can be negative:
    // with a maximum of 5 and 9 won back it is -4 and shows as 0.
    const int64_t more = std::max<int64_t>(GetCfg()["maxTimes"].Int() - added_, 0);
    return Format(format, {GetCount(layer), GlobalFunc::GetColorStr(more > 0), more});
  }
  double GetLastTime() const override { return EventTime::Of(event.id); }

 protected:
  Value GetCfg() const { return Cfg(event.table); }
  void RegisterAllProtocols() override {
    RegisterProtocol(event.commands.left, [this](int first, int second, int third, int brought) {
      // Lists count from 1 here, so the first value lands at index 1 and a layer number can be
      // used as the index.
      counts_ = {first, second, third};
      added_ = brought;
      OnChange();
      FlushOpenByDef(place.panel, 0, "info", {{"flushTime", 0.6}});
    });
    // Passes only the layer to the panel, under the key that makes OnFlush play the effect. The
    // number itself changes with the message above, which the server sends right after this one.
    RegisterProtocol(event.commands.brought, [this](int layer) {
      FlushOpenByDef(place.panel, 0, "count", {{"flushTime", 0.01}, {"index", layer}});
    });
  }
  const Event event;

 private:
  List<int> counts_;  // challenges left by layer
  int added_ = 0;     // challenges won back for the first layer
};

// Its countdown wraps at a week: ten days left are 864000 seconds, and the remainder by 604800 is
// 259200, which shows as three days.
class CSSwordCC : public MiJingCC {
  SINGLETON(CSSwordCC)
  CSSwordCC()
      : MiJingCC({"CombineServer#Sword", "CSSwordFB", "CombineServerSword", "hf_sword_"},
                 {SysActivityType::CSSword, "CombineFeiJianSecretPlaceCfg", CombinePlaceCmd::kSword}) {}
  std::string GetDesc() const override { return L("CombineServer.Tip139"); }
  // The event may last for weeks. Shows the time left of the current week.
  double GetLastTime() const override { return std::fmod(MiJingCC::GetLastTime(), 7 * 86400); }
};
static const HandlerOf<class CombineServerCtrl, CSSwordCC> sword_handler;
class CSDragonCC : public MiJingCC {
  SINGLETON(CSDragonCC)
  CSDragonCC()
      : MiJingCC({"CombineServer#Dragon", "CSDragonFB", "CombineServerDragon", "hf_sword_"},
                 {SysActivityType::CSDragon, "DragonSecretPlaceCfg", CombinePlaceCmd::kDragon}) {}
};
static const HandlerOf<class CombineServerCtrl, CSDragonCC> dragon_handler;
class CSTigerCC : public MiJingCC {
  SINGLETON(CSTigerCC)
  CSTigerCC()
      : MiJingCC({"CombineServer#Tiger", "CSTigerFB", "CombineServerTiger", "hf_sword_"},
                 {SysActivityType::CSTiger, "WhiteTigerSecretPlaceCfg", CombinePlaceCmd::kTiger}) {}
};
static const HandlerOf<class CombineServerCtrl, CSTigerCC> tiger_handler;
class CSBirdCC : public MiJingCC {
  SINGLETON(CSBirdCC)
  CSBirdCC()
      : MiJingCC({"CombineServer#Bird", "CSBirdFB", "CombineServerBird", "hf_sword_"},
                 {SysActivityType::CSBird, "ZhuQueSecretPlaceCfg", CombinePlaceCmd::kBird}) {}
};
static const HandlerOf<class CombineServerCtrl, CSBirdCC> bird_handler;

// Makes one plain function per class, as the table below needs. Testing Instance first gives false
// as long as the singleton does not exist.
template <class CC>
static bool IsFbOf(int fuben_id) {
  return CC::Instance && CC::Instance->IsBossFb(fuben_id);
}
static const FubenPanel panels[] = {{&IsFbOf<CSSwordCC>, "CSSwordFB"},
                                    {&IsFbOf<CSDragonCC>, "CSDragonFB"},
                                    {&IsFbOf<CSTigerCC>, "CSTigerFB"},
                                    {&IsFbOf<CSBirdCC>, "CSBirdFB"}};

class MiJingFb : public SceneOptBaseView {
  void InitSkin() override {
    config_tab = {{"combine_server_place_ui_cfg", 4}};
    view_pos = {135, 390};
  }
  bool NeedHide(int, SceneType, int fuben_id) override { return !cc_->IsBossFb(fuben_id); }
  bool GetExitNeedAlert() override { return GlobalFunc::HasMonsterNow(); }
  void LoadCallBack(int, int) override {
    N("labMore").SetText(L("CombineServer.OneMore")).SetOpacity(0);
    // Remembered before the first effect, since OnFlyEnd moves the label and computes each start
    // from this point.
    lab_at_ = N("labMore").GetPosition();
  }
  void FlushPanel() override {
    N("labDesc").SetText(cc_->GetBossName());
    int layer = 0;
    for (const Value& format : Language("CombineServer")["Tip138"]) {
      const int count = cc_->GetCounts()[++layer];
      N({"richCount", layer})
          .ParseRichText(Format(format.Str(), {GlobalFunc::GetColorStr(count > 0), count}), 18);
    }
  }
  void OnFlush(const Value& t, int index) override {
    SceneOptBaseView::OnFlush(t, index);
    if (const Value count = t["count"]) OnFlyEnd(int(count["index"].Int()));
  }
  // Lines are 28 apart and higher layers lie lower, so layer 3 starts 56 below the first line.
  // Running actions are stopped first, or an earlier fade would go on hiding the label shown anew.
  void OnFlyEnd(int line) {
    constexpr float kLine = 28;
    const Point at = lab_at_ - Point{0, float(line - 1) * kLine};
    PlayEffectOnceNew(195, at, N("labMore").GetParent().As());
    N("labMore").StopAllActions().SetPosition(at).SetOpacity(255).RunAction(
        Parallel({MoveBy(1, {0, 60}), FadeTo(1, 0)}));
  }

  // OfView returns the base class. The cast succeeds because the panels named in VIEW below all
  // belong to subclasses of MiJingCC.
  MiJingCC* cc_ = dynamic_cast<MiJingCC*>(SecretPlace::OfView(view_def->GetKeys()));
  Point lab_at_;  // beside the first line
};
VIEW("CSSwordFB CSDragonFB CSTigerFB CSBirdFB", MiJingFb);
