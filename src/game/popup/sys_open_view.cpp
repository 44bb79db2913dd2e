// A function has opened: its picture flies to its button.
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "feature.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "ui/api.h"
#include "ui/boss/boss_field.h"
#include "ui/common/main_btn.h"
#include "ui/notice/announce_view.h"
#include "ui/widget/stage_place.h"

class SysOpenView : public AnnounceView {
  void Init() override {
    AnnounceView::Init();
    constexpr double kSceneDelay = 5;  // in a new scene the player usually presses something first
    Bind(SceneEventType::SCENE_CHANGE_COMPLETE, [this] { comes_until_ = NOW_TIME + kSceneDelay; });
  }
  void InitSkin() override {
    config_tab = {{"popup_ui_cfg", 3}};
    is_modal = is_any_click_close = covers_screen = true;
    close_delay = 0.2;  // time for the new button to appear
  }
  void LoadCallBack(int, int) override {
    RenderUnit::CreateEffect(52, Ph("phEffect").parent, 50, FrameTime::Effect, RenderUnit::kEndless,
                             Point{Ph("phEffect").x, Ph("phEffect").y});
    N("imgIcon").SetLocalZOrder(51);
    StagePlace(N("imgIcon").As()).Light({0, -70, 0, 140});
    Click("btnSure", ON(Do));
  }
  // The popup stops the role, so it waits until the loot is collected.
  bool IsBusy() const override { return Guaji::IsCollecting(); }
  // Not in dungeons, where time counts, nor in fights and boss fields.
  bool IsInTheWay() const override {
    return AnnounceView::IsInTheWay() || IS_ON_CROSSSERVER || !GlobalFunc::CheckInNormalPlay() ||
           IsOpenByDef("PetOpen") || IsOpenByDef("PetOpen2") || SceneApi::GetFubenId() > 0 ||
           BossField::IsForBosses(SceneApi::GetSceneId()) || GlobalFunc::IsFighting() || LooksForFoes();
  }
  // Waits while the role goes where the player has sent it, while tips would cover the text, and for a pause after the last function, so
  // that the player can try that.
  bool IsTooEarly() const override {
    return AnnounceView::IsTooEarly() || SystemHintApi::HasTips() || NOW_TIME < next_ ||
           NOW_TIME < comes_until_ || Guaji::IsSent();
  }
  // In auto-battle the role also fights between two monsters.
  static bool LooksForFoes() {
    return Guaji::GetGuajiType() != GuajiType::None && !Guaji::IsOnWay() && GlobalFunc::HasMonsterNow();
  }
  double GetSeconds(const Value&) override { return 8; }
  void ShowSeconds(int left) override { N("btnSure").SetText(L("Common.AutoConfirm", {left})); }

  // Null: the button is unknown, and nothing flies there.
  static ViewDef* GetWindow(const Value& news) {
    ViewDef* window = GetDefByStr(news["viewNode"].Str());
    return window ? window->GetRoot() : nullptr;
  }
  static std::string GetPicture(const Value& news) {
    ViewDef* window = GetWindow(news);
    const std::string own = window ? GlobalFunc::GetMainBtnPath(window) : "";
    return news["icon"] ? ResPath::GetMainBtn(news["icon"]) : own;
  }

  void ShowData(const Value& news) override {
    SceneApi::StopMove();
    Guaji::SetGuajiType(GuajiType::None);
    N("imgIcon").SetImage(GetPicture(news));
    N("labDesc").SetText(news["desc"]);
  }
  void OnDo(const Value& news) override {
    enum { TopBar = 1, FunctionMenu };
    if (news["type"].Int() == TopBar) Fire(OtherEventType::CHANGE_TOP_ICON_STATE, true);
    // Opens the function menu, unless it is open after a first press, or monsters are near: it would cover the skills. Then the picture
    // flies to the button of the menu.
    opens_menu_ |=
        news["type"].Int() == FunctionMenu && !IsOpenByDef("MainUiBottom") && !GlobalFunc::HasMonsterNow();
    if (opens_menu_) Fire(OtherEventType::MAINUI_FUNCMENU_SWITCH, true);
  }
  void OnLeft(const Value& news, Fn<void()> next) override {
    constexpr double kPause = 120;
    next_ = NOW_TIME + kPause;
    ViewDef* window = GetWindow(news);
    const auto button = GlobalFunc::GetMainBtnPos(window);
    if (!button) return Leave(next);
    RenderUnit::flyToTarget({{.x = GlobalData::screen_w / 2,
                              .y = GlobalData::screen_h / 2 + 80,
                              .time = 0.5f,
                              .res = GetPicture(news)}},
                            RenderUnit::Fly_Target_Custome, Tie([this, window, at = *button, next] {
                              PlayEffectOnceNew(2, at);
                              Leave(next, Mainui::GetBottomIcon(window->GetKeys()));
                            }),
                            *button);
  }
  void OnPutOff(const Value&) override {
    Leave(Tie([] {}));
  }
  // The function menu covers the skills, so it closes again unless the player uses it. The new icon in it is marked.
  void Leave(const Fn<void()>& next, const Node& button = {}) {
    constexpr double kMenuTime = 3;
    if (std::exchange(opens_menu_, false)) {
      button.AddRemindEffect(true);
      FoldMenu(button, kMenuTime);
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
  double next_ = 0;  // earliest time of the next popup
  double comes_until_ = 0;
};
VIEW("SysOpen", SysOpenView);
