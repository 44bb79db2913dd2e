// The windows of the camps' escort: its rules, the countdown before it begins, and the panel at the left.
#include "game/escort/types.h"
#include "game/escort_camp/escort_camp_cc.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/npc/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/common/scene_func.h"
#include "ui/item/item_list_view.h"
#include "ui/rich_text/scroll_text.h"
#include "ui/widget/number_bar.h"
#include "ui/window/habits.h"
#include "ui/window/scene_opt_view.h"

class EscortCampOpt1View : public SceneOptBaseView {
  void InitSkin() override {
    config_tab = {{"escort_camp_skin", 1}};
    confirmsExits = true;
    view_pos = {160, 390};
  }
  void LoadCallBack(int, int) override {
    const Value camps = Language("EscortCamp")["Tip1"];
    for (int camp = 1; camp <= 3; ++camp) N({"rich", camp}).ParseRichText(camps[camp]);
    N("richDesc").ParseRichText(Join(EscortCampCC::GetCfg()["optDesc"], "\n"));
    Click("btnDo", ON(Go));
    Click("btnDo1", ON(Go));
    // Ends fighting first, then turns leading on. With the cart in the scene the scene's logic
    // does the rest; otherwise the role has to be brought to it by Go.
    Click("btnAuto", [this] {
      Guaji::SetGuajiType(GuajiType::None);
      cc_->SetAutoEscorting(true);
      if (!Scene::Instance->GetObjectByObjId(cc_->carHandler)) Go();
    });
    Bind(LayerEventType::TOUCH_BEGAN, [this] {
      // IsSecond also stores the time of the touch, so it has to run for every one. Touches at 1.0
      // and 1.15 seconds are a pair, those at 1.0 and 1.3 are not.
      if (touches_.IsSecond()) cc_->SetAutoEscorting(false);
    });
  }
  void FlushPanel() override {
    // The local server sends the state before the cart's id, so for a moment a cart is accepted
    // while its id is still 0.
    const bool has_cart = cc_->IsAccept() && cc_->carHandler > 0;
    N("grpCart").SetVisible(has_cart);
    N("btnDo").SetVisible(!has_cart).SetText(L(cc_->IsAccept() ? "EscortCamp.Tip3" : "EscortCamp.Tip2"));
    for (int camp = 1; camp <= 3; ++camp)
      N({"labCount", camp})
          .SetText(std::to_string(cc_->balls[camp]) + "/" + EscortCampCC::GetCfg()["maxRate"].Str());
  }
  std::string GetTimeStr() override {
    // Rounded up, so 0.4 seconds still show as 1 and the text goes only when the time is really
    // over.
    const double left = std::ceil(cc_->GetLastTime());
    return left > 0 ? L("EscortCamp.Tip4", {TimeUtil::FormatSecond2HMS(left)}) : "";
  }
  std::string GetExitDesc() override { return L("EscortCamp.Tip8"); }
  bool NeedHide(int scene_id, SceneType, int) override { return !EscortCampCC::IsOwnScene(scene_id); }

  // With a cart, asks the server for its place; the answer arrives as kCartAt and starts the walk,
  // which also turns automatic leading on. Without one, the role goes to the NPC.
  void Go() {
    cc_->IsAccept() ? cc_->SendQueryCar(RoleData::Instance->GetAttr<int>(OBJ_ATTR::ACTOR_CAMP))
                    : GlobalFunc::GoToFirstNpc();
  }

  EscortCampCC* cc_ = EscortCampCC::Instance;
  DoubleTouch touches_;
};
VIEW("EscortCampOpt1", EscortCampOpt1View);

class EscortCampOpt2View : public BaseView {
  void InitSkin() override {
    constexpr float kDown = 70;
    config_tab = {{"escort_camp_skin", 2}};
    can_penetrate = needs_data = true;
    SetRootNodeOffPos({0, -kDown}, false, {0.5f, 1});
  }
  void LoadCallBack(int, int) override {
    number_ = CreateNumText("phNum", ResPath::GetEscortCamp("zyyb_num_"));
    number_->SetGravity(NumberBarGravity::Center);
    number_->SetScale(2);
    Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int scene_id, SceneType, int) {
      if (!EscortCampCC::IsOwnScene(scene_id)) CloseHelper();
    });
  }
  void OnFlush(const Value& t, int) override {
    if (!t["time"]) return;
    left_ = int(t["time"]["seconds"].Int());
    // A second message restarts the countdown. If the old timer stayed, both would count and the
    // digits would run twice as fast.
    CancelQuest(timer_);
    timer_ = AddRunQuest(ON(OnSecond), 1);
    // The timer fires only after a second, so the first number is shown by hand.
    OnSecond();
  }
  // Shows the number, then lowers it. From 5 the calls show 5, 4, 3, 2, 1 and 0; the main
  // interface is told at 3, and the call that shows 0 closes the window.
  void OnSecond() {
    constexpr int kLast = 3;  // the main interface counts these, too
    number_->SetNumber(left_);
    if (left_ == kLast) Fire(OtherEventType::MAINUI_SHOW_COUNTDOWN, kLast);
    if (left_-- <= 0) CloseHelper();
  }
  void OpenCallBack() override { Mainui::UseTop(view_def->GetKeys(), true); }
  void CloseCallBack() override {
    // Otherwise the timer would go on counting for a closed window. UseTop is given back here with
    // the same keys that opening took it with.
    CancelQuest(timer_);
    Mainui::UseTop(view_def->GetKeys(), false);
  }

  Own<NumberBar> number_;
  int left_ = 0, timer_ = 0;
};
VIEW("EscortCampOpt2", EscortCampOpt2View);

class EscortCampAcceptView : public ClosesWithScene<PopupView> {
  void InitSkin() override { config_tab = {{"escort_camp_skin", 3}}; }
  void LoadCallBack(int, int) override {
    const Placeholder& place = Ph("phDesc");
    ScrollText rules{place.x, place.y, place.w, place.h, 6};
    PutAt("phDesc", rules.GetView());
    rules.SetData(Join(EscortCampCC::GetCfg()["ruleDesc"], "\n"));
    for (int tier = 1; tier <= 3; ++tier) {
      awards_.push_back(CreateItemListView({"phAward", tier}));
      // Here the index is the place of the player's camp: the local server pays from the same list
      // when a cart is handed in.
      awards_.back()->SetData(EscortCampCC::GetCfg()["awardLists"][tier]["awards"]);
    }
    Click("btnDo", [this] {
      NpcTalk::Answer(NPC_DIALOG_TYPE::ESCORT_CAMP_START, 0);
      CloseHelper();
    });
  }
  // Takes away the tip of an earlier opening; OnFlush puts one up only if the data asks for it.
  void ShowIndexCallBack(int) override { ShowTip(""); }
  void OnFlush(const Value& t, int) override {
    if (t["tip"]) ShowTip(L("EscortCamp.Tip9"));
  }
  // Button and tip exclude each other: whoever is shown a tip can't accept a cart here.
  void ShowTip(const std::string& tip) {
    N("btnDo").SetVisible(tip.empty());
    N("labTip").SetText(tip);
  }
  std::vector<Own<ItemListView>> awards_;
};
VIEW("EscortCampAccept", EscortCampAcceptView);
