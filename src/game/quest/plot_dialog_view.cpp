// A story dialog: one line after the other, with the speaker on the left or on the right.
#include "game/quest/quest_cc.h"

// OnFlush loads the lines of a plot and shows the first. Taps, the button and Tick call Next,
// until no line is left and End plays the exit and calls back.
class PlotDialogView : public BaseView {
  struct Side {
    const char *face, *name, *ground;
    float from;  // x offset from which the face slides in
  };
  static constexpr Side kLeft{"imgNpcLeft", "labName", "imgBg", -200},
      kRight{"imgNpcRight", "labNameRight", "imgBgRight", 200};
  static constexpr float kHeight = 218;

  void InitSkin() override {
    config_tab = {{"npc_dialog_ui_cfg", 2}};
    is_modal = needs_data = true;
    background_opacity = 0;
  }

  void LoadCallBack(int, int) override {
    SetRootNodeOffPos({0, kHeight / 2}, true, {0.5f, 0});
    // The places from the layout, noted before an animation moves these nodes.
    for (const char* node : {"layout", kLeft.face, kRight.face}) home_[node] = N(node).GetPosition();
    backdrop_ = Node(XUI::CreateImageView(0, 0, "res/xui/common/mask.png"));
    N("layer_root").Add(backdrop_.As(), -1);
    Click("layout", ON(Next), false);
    Click("btnNext", ON(Next));
  }

  // Undoes what End did to the backdrop and the layout, as the view may be shown again.
  void ShowIndexCallBack(int) override {
    const Point middle{GlobalData::screen_w / 2, GlobalData::screen_h / 2};
    backdrop_.StopAllActions()
        .SetPosition(N("layer_root").As()->convertToNodeSpace(middle))
        .SetScale(GetBaseScale())
        .SetOpacity(255);
    N("layout").StopAllActions().SetPosition(home_["layout"]);
    for (const char* ground : {kLeft.ground, kRight.ground})
      N(ground).SetContentWH(GlobalData::screen_w, kHeight);
    HideAll();
  }

  void OnFlush(const Value& t, int) override {
    const Value plot = t["show"];
    if (!plot) return;
    talk_ = Cfg("PlotCfg")[plot["id"]]["talk"];
    end_ = plot["callBack"].As<Fn<void()>>();
    step_ = 0;
    is_over_ = false;
    time_ = 0;
    CancelQuest(timer_);
    timer_ = AddRunQuest(ON(Tick), 1);
    // Counts as the first second: without taps the first line gives way after seven more ticks,
    // later ones after eight.
    Tick();
    Next();
  }

  void Tick() {
    constexpr int kLine = 8;  // seconds
    if (++time_ < kLine) return;
    time_ = 0;
    Next();
  }

  void HideAll() {
    for (const Side& side : {kLeft, kRight})
      for (const char* node : {side.face, side.name, side.ground}) N(node).SetVisible(false);
    for (const char* text : {kLeft.name, kRight.name, "labSay"}) N(text).SetText("");
  }

  void Next() {
    // Taps during the exit would otherwise start it again.
    if (is_over_) return;
    // Lines count from 1, as step_ is 0 before the first call. The empty value behind the last
    // line ends the dialog.
    const Value line = talk_[++step_];
    if (!line) return End();
    HideAll();
    const bool is_left = line["npc_pos"].Int() == 1;
    const Side& side = is_left ? kLeft : kRight;
    const Point at = home_[side.face];
    // An earlier slide has to stop first, or it would go on moving the face. With its home at x =
    // 300, the right face starts at 500 and arrives after half a second.
    N(side.face)
        .SetImage(ResPath::GetNpcPic(line["npc_img"]))
        .SetVisible(true)
        .StopAllActions()
        .SetPosition(at + Point{side.from, 0})
        .RunAction(MoveTo(0.5f, at));
    N(side.name).SetText(line["npc_name"]).SetVisible(true);
    N(side.ground).SetVisible(true);
    N("labSay").SetText(line["say"]).As<XText>()->setAlignment(is_left ? HA_LEFT : HA_RIGHT, VA_CENTER);
  }

  // Shrinks the picture for narrower screens but doesn't enlarge it: a width of 1280 gives 0.8,
  // 1920 gives 1.
  static float GetBaseScale() {
    constexpr float kWidth = 1600;  // of the backdrop's picture
    return std::min(GlobalData::screen_w / kWidth, 1.f);
  }

  // The backdrop grows beyond the screen while it fades.
  void End() {
    constexpr float kDown = 400, kDrop = 0.3f, kFade = 0.8f;
    is_over_ = true;
    CancelQuest(timer_);
    backdrop_.RunAction(Sequence({Wait(kDrop), ScaleTo(kFade, GetBaseScale() + 0.8f)}))
        .RunAction(Sequence({Wait(kDrop), FadeTo(kFade, 0)}));
    // The layout drops for 0.3 s and waits 0.8 s, so the call comes after 1.1 s, when the backdrop
    // has faded, too.
    N("layout").RunAction(
        Sequence({MoveTo(kDrop, home_["layout"] - Point{0, kDown}), Wait(kFade), Call([this] {
                    // Taken out first, so that it runs once at most. It runs after the closing, or
                    // a plot that it opens in this view would be closed at once.
                    const auto call = std::exchange(end_, nullptr);
                    CloseHelper();
                    if (call) (*call)();
                  })}));
  }
  void CloseCallBack() override { CancelQuest(timer_); }

  Value talk_;
  std::shared_ptr<Fn<void()>> end_;
  std::map<std::string, Point> home_;
  int step_ = 0, time_ = 0, timer_ = 0;
  bool is_over_ = false;
  Node backdrop_;
};
VIEW("PlotDialog", PlotDialogView);

static void ShowPlot(int plot, Fn<void()> end) {
  // A shared pointer carries the function through Value; OnFlush asks for the same type.
  Feature::OpenFlushByDef("PlotDialog", 0, "show",
                          {{"id", plot}, {"callBack", std::make_shared<Fn<void()>>(std::move(end))}});
}
PROVIDE(Quest::ShowPlot, ShowPlot);
