// The boss of a merged server, which appears from time to time in its own scene, and the page about bosses that respawn in half the time
// after a merge.
#include "feature.h"
#include "game/ad/api.h"
#include "game/boss/api.h"
#include "game/combine_server/place/commands.h"
#include "game/guaji/api.h"
#include "net/entity.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/widget/model_animate.h"
#include "ui/window/scene_opt_view.h"
#include "ui/window/sub_act_view.h"

// Holds the boss's state for the page, the view inside the scene and the game condition. It
// changes when the server reports it; until then the condition is judged by the clock.
class CSBossCC : public BaseProtocol {
  SINGLETON(CSBossCC)
  using enum CombinePlaceCmd::BossState;
  void Init() override {
    BaseProtocol::Init();
    // Compares with the wanted value, so a condition may ask for the boss being closed as well as
    // open.
    GameCondMgr::Instance->ResgisterCheckFunc(
        "CombineServer_Boss", Tie([this](const Value& wanted) { return IsBossOpen() == bool(wanted); }));
    RegistRemind("CombineServerBoss", "CombineServer#Boss", [this] { return bossState_ == There; });
    CommonCtrl::Instance->RegistViewDefBySceneType(SceneType::CSBoss, "CSBossFB");
    // Without a message from the server, nothing but the passing time opens or closes the event,
    // so it is checked once a second.
    AddRunQuest(ON(OnSecond), 1);
  }

  static Value GetCfg() { return Cfg("CombineServerBossCfg"); }
  static Value GetMonster() { return Boss::GetMosterCfg(int(GetCfg()["bossId"].Int())); }
  static Value GetBossShowAward() { return CombineRow(GetCfg()["showAward"])["awards"]; }
  bool IsThere() const { return bossState_ == There; }
  // A boss that has fallen still lets players in, but it raises no reminder.
  bool CanChallenge() const { return bossState_ == There || bossState_ == Fallen; }
  std::string GetButton() const {
    return L(bossState_ == There    ? "CombineServer.Tip8"
             : bossState_ == Fallen ? "CombineServer.Tip31"
                                    : "CombineServer.Tip9");
  }
  void Enter() {
    // Tells the player why and sends nothing if the scene can't be entered.
    if (!CanChallenge()) return ErrorRemind(L("CombineServer.Tip7"));
    SendProto(CombinePlaceCmd::kEnterBoss);
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombinePlaceCmd::kBoss, [this](int state) {
      // Has to be stored before the steps below, since the condition, the reminder and the views
      // all read it.
      bossState_ = state;
      CheckCondType("CombineServer_Boss", true);
      DoRemind("CombineServerBoss");
      for (const char* view : {"CombineServer#Boss", "CSBossFB"}) FlushOpenByDef(view, 0, "state");
      // The advert would be pointless for a player who already has the page open.
      if (IsThere() && !IsOpenByDef("CombineServer#Boss")) Ad::Show(Ad::CombineBoss, {});
    });
  }

  // Until the server tells the state, the hours in the table decide.
  bool IsBossOpen() const {
    if (bossState_ != Unknown) return CanChallenge();
    // Turns a time of day into minutes since midnight, such as 20:30 into 1230.
    const auto minutes = [](const Value& time) { return time["hour"].Int() * 60 + time["min"].Int(); };
    const auto now = int64_t(GetServerTime() - TimeUtil::NowDayTimeStart(GetServerTime())) / 60;
    // Both ends belong to the span. Seconds are cut off, so the whole closing minute counts:
    // 20:30:45 is still 1230.
    return minutes(GetCfg()["showIcon"]) <= now && now <= minutes(GetCfg()["actStart"]);
  }
  void OnSecond() {
    const bool is_open = IsBossOpen();
    // Stores the new value and compares it with the old one in a single step, so the condition is
    // announced on a change and not every second.
    if (std::exchange(was_open_, is_open) != is_open) CheckCondType("CombineServer_Boss");
  }

  int bossState_ = Unknown;
  bool was_open_ = false;
};
static const HandlerOf<class CombineServerCtrl, CSBossCC> boss_handler;

// The model, name and drops are set once on loading, as they come from tables. The button depends
// on the state and is set again at each flush.
class CSBossPage : public SubActView {
  void InitSkin() override { config_tab = {{"event_boss_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    model_ = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
    model_->Show(int(CSBossCC::GetMonster()["modelid"].Int()));
    N("labName").SetText(CSBossCC::GetMonster()["name"]);
    drops_ = CreateItemRow("phDrop");
    // The drops are narrowed down by `GetJobAwards` before they are shown.
    drops_->SetData(ItemData::GetJobAwards(CSBossCC::GetBossShowAward()));
    Click("btnDo", [] { CSBossCC::Instance->Enter(); });
  }
  void FlushPanel() override {
    N("btnDo").SetText(CSBossCC::Instance->GetButton()).SetRemindFlag(CSBossCC::Instance->IsThere());
  }
  double GetLastTime() const override { return EventTime::Persists("CombineServerBigGiftCfg"); }

  Own<ModelAnimate> model_;
  Own<ItemListView> drops_;
};
VIEW("CombineServer#Boss", CSBossPage);

// The panel inside the boss's scene. It keeps no state of its own and is flushed when the server
// reports a new one.
class CSBossFb : public SceneOptBaseView {
  void InitSkin() override {
    config_tab = {{"combine_server_place_ui_cfg", 5}};
    view_pos = {135, 390};
  }
  void LoadCallBack(int, int) override {
    N("labDesc").SetText(L("CombineServer.Tip10") + CSBossCC::GetMonster()["name"].Str());
    Click("grpBoss", [] {
      const Value cfg = CSBossCC::GetCfg(), at = cfg["freshPos"];
      // Walks to the place where the boss appears and names the boss as the target; the position
      // holds its two coordinates at 1 and 2.
      Guaji::MoveToSceneMonster(0, int(at[1].Int()), int(at[2].Int()), int(cfg["bossId"].Int()));
    });
  }
  void FlushPanel() override {
    const bool is_there = CSBossCC::Instance->IsThere();
    N("labState")
        .SetText(L(is_there ? "CombineServer.Tip29" : "CombineServer.Tip30"))
        .SetColor(GlobalFunc::GetColor3B(is_there));
  }
  std::string GetExitDesc() override { return L("Boss.Tip24"); }
  // Hides the panel in every scene but the boss's own.
  bool NeedHide(int, SceneType type, int) override { return type != SceneType::CSBoss; }
};
VIEW("CSBossFB", CSBossFb);

// --- faster respawn ---

class CSBossRefreshPage : public SubActView {
  void InitSkin() override { config_tab = {{"combine_server_place_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    SetDesc("活动说明：{color;f8f1df;合服前3天，连击BOSS，稀有BOSS，合服BOSS，神域BOSS复活刷新时间减半}");
    Click("btnDo", [this] {
      // Read at the press rather than on loading, so the link follows the condition as it is then.
      // Just the last of the four numbers depends on it.
      const int last = GameCondMgr::Instance->GetValue("CondId308") ? 5 : 87;
      GlobalFunc::HandleLinkByList(Value::List({10, 29, 79, last}), N("btnDo"), {{"title", "前往挑战"}});
    });
  }
  double GetLastTime() const override { return EventTime::OpenDays("CondId408"); }
};
VIEW("CombineServer#BossRefresh", CSBossRefreshPage);
