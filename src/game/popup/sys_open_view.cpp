// A function has opened: its picture flies to its button.
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "feature.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/popup/popup_ctrl.h"
#include "game/scene/api.h"
#include "ui/api.h"
#include "ui/boss/boss_field.h"
#include "ui/common/main_btn.h"
#include "ui/notice/announce_view.h"
#include "ui/widget/stage_place.h"

class SysOpenView : public AnnounceView {
  void Init() override {
    AnnounceView::Init();
    constexpr double kLook = 5;  // whoever has come to a place presses something there
    Bind(SceneEventType::SCENE_CHANGE_COMPLETE, [this] { comes_until_ = NOW_TIME + kLook; });
  }
  void InitSkin() override {
    config_tab = {{"popup_ui_cfg", 3}};
    is_modal = is_any_click_close = is_opened_anew = true;
    close_delay = 0.2;  // its button comes out meanwhile
  }
  void LoadCallBack(int, int) override {
    RenderUnit::CreateEffect(52, Ph("phEffect").parent, 50, FrameTime::Effect, RenderUnit::kEndless,
                             Point{Ph("phEffect").x, Ph("phEffect").y});
    N("imgIcon").SetLocalZOrder(51);
    StagePlace(N("imgIcon").As()).Light({0, -70, 0, 140});
    Click("btnSure", ON(Do));
  }
  bool IsSame(const Value& a, const Value& b) override { return a["key"] == b["key"]; }
  // It stops the role, which would leave behind what it has fought for.
  bool IsBusy() const override { return Guaji::IsCollecting(); }
  // In a dungeon time counts. Whoever fights, or is among bosses, wants nothing else. It would lie over the ways among which he chooses.
  bool IsInTheWay() const override {
    return AnnounceView::IsInTheWay() || IS_ON_CROSSSERVER || !GlobalFunc::CheckInNormalPlay() ||
           IsOpenByDef("PetOpen") || IsOpenByDef("PetOpen2") || IsOpenByDef("QuestWay") ||
           SceneApi::GetFubenId() > 0 || BossField::IsForBosses(SceneApi::GetSceneId()) ||
           GlobalFunc::IsFighting() || LooksForFoes();
  }
  // Nor does he who has sent the role somewhere, and who has just heard of one function tries it out. Tips would lie over its words.
  bool IsTooEarly() const override {
    return AnnounceView::IsTooEarly() || SystemHintApi::HasTips() || NOW_TIME < next_ ||
           NOW_TIME < comes_until_ || Guaji::IsSent();
  }
  // Between two of them it fights, too.
  static bool LooksForFoes() {
    return Guaji::GetGuajiType() != GuajiType::None && !Guaji::IsOnWay() && GlobalFunc::HasMonsterNow();
  }
  // Nobody needs to hear of a window that he has used, unless it is there for several functions.
  bool IsValid(const Value& news) override {
    const ViewDef* window = GetWindow(news);
    int functions = 0;
    for (const auto& [key, row] : Cfg("SysOpenCfg").Pairs()) functions += GetWindow({{"key", key}}) == window;
    return functions > 1 || !PopupCtrl::Instance->HasUsed(window);
  }
  double GetSeconds(const Value&) override { return 8; }
  void ShowSeconds(int left) override { N("btnSure").SetText(L("Common.AutoConfirm", {left})); }

  static Value GetRow(const Value& news) { return Cfg("SysOpenCfg")[news["key"].Str()]; }
  static ViewKey GetWindow(const Value& news) { return GetRow(news)["view"].Str(news["key"].Str()); }

  void ShowData(const Value& news) override {
    if (!Guaji::IsOnWay())
      Guaji::Pause([] { return IsOpenByDef("SysOpen"); });  // else it gets there meanwhile
    const ViewKey window = GetWindow(news);
    N("imgIcon").SetImage(GlobalFunc::GetMainBtnPath(window->GetRoot()));
    N("labName").SetText(GetRow(news)["name"].Str(window->name));
    N("labDesc").SetText(GetRow(news)["desc"]);
  }
  void OnDo(const Value& news) override {
    const std::string area = Cfg("MainuiIcons")[GetWindow(news)->GetRoot()->def_str]["area"].Str();
    if (area == "top_right") Fire(OtherEventType::CHANGE_TOP_ICON_STATE, true);
    // A second press finds it open. In a fight it would lie over the skills, and the picture flies to its button.
    opens_menu_ |= area == "bottom_right" && !IsOpenByDef("MainUiBottom") && !GlobalFunc::HasMonsterNow();
    if (opens_menu_) Fire(OtherEventType::MAINUI_FUNCMENU_SWITCH, true);
  }
  void OnLeft(const Value& news, Fn<void()> next) override {
    constexpr double kPause = 120;
    next_ = NOW_TIME + kPause;
    ViewDef* window = GetWindow(news)->GetRoot();
    const auto button = GlobalFunc::GetMainBtnPos(window);
    if (!button) return Leave(next);
    RenderUnit::flyToTarget({{.x = GlobalData::screen_w / 2,
                              .y = GlobalData::screen_h / 2 + 80,
                              .time = 0.5f,
                              .res = GlobalFunc::GetMainBtnPath(window)}},
                            RenderUnit::Fly_Target_Custome, Tie([this, window, at = *button, next] {
                              PlayEffectOnceNew(2, at);
                              Leave(next, Mainui::GetBottomIcon(window->GetKeys()));
                            }),
                            *button);
  }
  void OnPutOff(const Value&) override {
    Leave(Tie([] {}));
  }
  // The menu lies over the skills: it goes again, unless the player uses it. Among its many buttons the new one shines.
  void Leave(const Fn<void()>& next, const Node& button = {}) {
    constexpr double kLook = 3;
    if (std::exchange(opens_menu_, false)) {
      button.AddRemindEffect(true);
      FoldMenu(button, kLook);
    }
    next();
  }
  static void FoldMenu(const Node& button, double after) {
    ViewManager::Instance->AddDelayTimer(
        [button] {
          if (!Engine::Get<Presses>().IsIdle()) return FoldMenu(button, 0.5);
          button.AddRemindEffect(false);
          Fire(OtherEventType::MAINUI_FUNCMENU_SWITCH, false);
        },
        after);
  }
  bool opens_menu_ = false;
  double next_ = 0;  // not before
  double comes_until_ = 0;
};
VIEW("SysOpen", SysOpenView);
