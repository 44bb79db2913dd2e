// The boss of an event. It appears at times that the server announces, and the player can go to its scene. The handler describes it once:
//
//   boss = New<EventBoss>(EventBoss::Config{
//       .boss = 443, .scene = 615,
//       .drops = [] { return CombineRow(Cfg("WingBossCfg")["allShowDrops"])["showDrops"]; },
//       .enter = [] { SendProto(kBoss.enter); },
//       .view = "WingAct#Boss", .panel = "WingActBossFB", .remind = "WingActBoss", .icon = "WingActBossIcon", .ad = Ad::WingActBoss});
//   RegisterProtocol(kBoss.is_there, [this](bool is_there) { boss->SetOpen(is_there); });    // kBoss: an EventBossCommands
//   RegisterProtocol(kBoss.notice, [this](int64_t seconds) { boss->Announce(double(seconds)); });
//
//   VIEW("WingAct#Boss", EventBossPage);     // the page from which the player goes there
//   VIEW("WingActBossFB", EventBossPanel);   // the panel in its scene
#pragma once
#include "core/listed.h"
#include "game/ad/api.h"
#include "ui/item/item_list_view.h"
#include "ui/reward/page_model.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/widget/model_animate.h"
#include "ui/window/scene_opt_view.h"
#include "ui/window/sub_act_view.h"

class EventBoss : public Listed<EventBoss, PageModel>, public CondObject {
 public:
  struct Config {
    int boss = 1, scene = 0;       // id of the monster, and its scene
    Point at{};                    // its tile there: the panel leads to it
    std::function<Value()> drops;  // awards; the page only shows those for the role's sex and profession
    std::function<void()> enter;
    std::string view, panel;  // records of its page, and of the panel in its scene
    Name remind, cond;        // a red dot while it is there
    Name icon;  // a row of GameCond that holds from the announcement on, for a button of the main interface
    std::optional<Ad::Type> ad;    // the bubble when it appears
    std::function<double()> ends;  // seconds left of the event; default: until midnight
  };
  explicit EventBoss(Config config)
      : Listed(Pages{{config.view, config.panel}, config.remind, config.cond, config.ends}),
        config_(std::move(config)) {}
  void Init() override;
  const Config& GetConfig() const { return config_; }

  void SetOpen(bool open);
  void Announce(double seconds);

  bool IsOpen() const { return is_open_; }
  bool WantsDot() const override { return IsOpen(); }
  double GetNoticeTime() const;  // seconds until it appears; below 0: late, or not announced
  bool IsShowBossIcon() override;
  void Enter();  // or tells the player why not

 private:
  Config config_;
  bool is_open_ = false;
  std::optional<double> comes_at_;
};

class EventBossPage : public SubActView {
 protected:
  void InitSkin() override;
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  double GetLastTime() const override { return boss->GetLeftTime(); }

  EventBoss* boss = nullptr;
  Own<ModelAnimate> model;
  Own<ItemListView> drops;
};

class EventBossPanel : public SceneOptBaseView {
  void InitSkin() override;
  Value GetBossList() override;
  void FlushPanel() override { FlushList(); }
  std::string GetExitDesc() override { return L("Boss.Tip24"); }
  bool NeedHide(int scene_id, SceneType type, int fuben_id) override;
};
