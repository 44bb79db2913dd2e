// Popups for a new skill, which flies to its place on the skill bar, and for a new god weapon.
#include "engine/scene/on_screen.h"
#include "feature.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/popup/api.h"
#include "game/skill/api.h"
#include "ui/common/scene_func.h"
#include "ui/notice/announce_view.h"
#include "ui/widget/stage_place.h"

namespace {

// A combo is looked up by its own number, other skills by their icon id.
std::string IconOf(int skill) {
  return ResPath::GetSkillIcon(SkillApi::isConnectSkill(skill) ? skill : SkillApi::GetSkillIconId(skill));
}

// The first strike of a combo, else the skill itself.
int GetStrike(int skill) {
  return SkillApi::isConnectSkill(skill) ? SkillApi::GetConnectSkillSubSort().front() : skill;
}

// While the news is shown, the skill's icon on the bar is invisible. OnPutOff() brings it back at
// once, OnLeft() only when the flying icons have arrived. Any further way to end the popup has to
// restore it as well, or the skill stays unseen on the bar.
class NewSkillView : public AnnounceView {
  void InitSkin() override {
    config_tab = {{"popup_ui_cfg", 4}};
    is_modal = is_any_click_close = covers_screen = shows_queue = has_pause = true;
  }
  void LoadCallBack(int, int) override {
    Fire(OtherEventType::MAINUI_FUNCMENU_SWITCH, false);  // it covers the skill bar
    const Placeholder& at = Ph("phEffect");
    RenderUnit::CreateEffect(16, at.parent, 50, FrameTime::Effect, RenderUnit::kEndless, Point{at.x, at.y});
    N("imgIcon").SetLocalZOrder(51);
    StagePlace(N("imgIcon").As()).Light({0, -70, 0, 140});
    // The background and the panel confirm just as the button does.
    for (const Node& part : {Node(GetRealRootNode()), N("layout"), N("btnSure")})
      part.AddClickEventListener(Tie(ON(Do)));
  }
  bool IsSame(const Value& a, const Value& b) override { return a["id"] == b["id"]; }
  bool IsBusy() const override { return GlobalFunc::IsFighting(); }
  bool IsInTheWay() const override { return AnnounceView::IsInTheWay() || GlobalFunc::IsFighting(true); }
  double GetSeconds(const Value&) override { return 3; }
  void ShowSeconds(int left) override { N("btnSure").SetText(L("Common.AutoConfirm", {left})); }
  void ShowData(const Value& news) override {
    const int skill = int(news["id"].Int());
    N("imgIcon").SetImage(IconOf(skill));
    N("labName").SetText(SkillApi::GetSkillName(skill));
    N("richDesc").ParseRichText(SkillApi::FormatSkillDesc(GetStrike(skill), 1), 18, COLOR3B::WHITE_1);
    Node(Mainui::GetSkillIconById(skill)).SetOpacity(0);  // until the flying icon arrives
  }

  void OnPutOff(const Value& news) override {
    Node(Mainui::GetSkillIconById(int(news["id"].Int()))).SetOpacity(255);
  }
  // `next` is called on both paths: at once if the bar has no icon for the skill, else after the
  // flight.
  void OnLeft(const Value& news, Fn<void()> next) override {
    const int skill = int(news["id"].Int());
    if (skill == SkillApi::SKILL_ZHAOHUAN) Guaji::DoAtkOperate(ATK_SOURCE::PROF_AUTO, skill, 0, 0);
    const Node icon(Mainui::GetSkillIconById(skill));
    if (!icon) return next();
    std::vector<int> parts =
        SkillApi::isConnectSkill(skill) ? SkillApi::GetConnectSkillSub() : std::vector<int>();
    // The parts of a combo go first and the skill itself last. A usual skill gives one icon; a
    // combo with three parts gives four, which start after 0, 0.1, 0.2 and 0.3 seconds.
    parts.push_back(skill);
    std::vector<RenderUnit::FlyRecord> flying;
    for (size_t i = 0; i < parts.size(); ++i)
      flying.push_back({.x = GlobalData::screen_w / 2,
                        .y = GlobalData::screen_h / 2 + 45,
                        .time = 0.8f,
                        .delay = 0.1f * float(i),
                        .res = IconOf(parts[i])});
    // Taken once, so that the icons and the closing effect meet at the same point.
    const Point at = MiddleOnScreen(*icon.As());
    // The callback runs after this method has returned, so it holds its own copies of `icon`, `at`
    // and `next`.
    RenderUnit::flyToTarget(flying, RenderUnit::Fly_Target_Custome, Tie([=, this] {
                              icon.SetOpacity(255);
                              PlayEffectOnceNew(2, at);
                              next();
                            }),
                            at);
  }
};
VIEW("NewSkillView", NewSkillView);

// One sprite serves each weapon in turn: it is created on load, and ShowData() gives it the
// animation, position and name of the weapon. Leaving the popup leads on to the window of god
// weapons, which gets the id.
class NewGodWeaponView : public AnnounceView {
  void InitSkin() override {
    config_tab = {{"popup_ui_cfg", 5}};
    is_modal = covers_screen = true;
  }
  void LoadCallBack(int, int) override {
    const Placeholder& at = Ph("phWeapon");
    RenderUnit::CreateEffect(50, at.parent, 50, FrameTime::Effect, RenderUnit::kEndless,
                             Point{at.x, at.y - 85});
    // Order 51 keeps the weapon above the effect, which has 50.
    weapon_ = at.parent.Add(AnimateSprite::create(), 51);
    Click("btnSure", ON(Do));
  }
  bool IsSame(const Value& a, const Value& b) override { return a["id"] == b["id"]; }
  void ShowData(const Value& news) override {
    const int id = int(news["id"].Int());
    const Value offset = PopupApi::GetGodWeaponCfg(id)["offset"];
    const Placeholder& at = Ph("phWeapon");
    RenderUnit::UpdateAnimate(weapon_.As<AnimateSprite>(), ResPath::GetGodWeaponUiAnimPath(id));
    // The offset moves the weapon from its placeholder, and its list counts from 1. With the
    // placeholder at x 300 and an offset of -20 the weapon stands at 280.
    weapon_.SetPosition(at.x + float(offset[1].Num()), at.y + float(offset[2].Num()));
    constexpr float kSize = 160;
    StagePlace(weapon_.As()).Light({0, -kSize / 2, 0, kSize});
    N("labName").SetText(Language("Active")["Tip14"][id]);
  }
  void OnLeft(const Value& news, Fn<void()> next) override {
    // The id is passed on in a list, and `next` follows at once without waiting for that window to
    // close.
    OpenFlushByDef("Active#GodWeapon", 0, "toWake", Value::List({news["id"]}));
    next();
  }
  Node weapon_;
};
VIEW("NewGodWeapon", NewGodWeaponView);

void ShowNewSkill(int skill) { AnnounceView::Add("NewSkillView", {{"id", skill}}); }

}  // namespace

PROVIDE(PopupApi::ShowNewSkill, ShowNewSkill);
