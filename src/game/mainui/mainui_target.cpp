/*
 * Shows the life, level and buffs of the boss and of the selected target, and claims the top of
 * the screen while a fight goes on. Events of objects change the two weak references boss_ and
 * target_ or just ask for a flush. OnFlush then draws in a fixed order: the boss, the target, and
 * last the buffs, whose place depends on which panels are visible. Objects are held weakly and
 * their data is looked up again at each use, so an object that is gone simply hides its panel.
 */
#include "game/mainui/mainui_target.h"

#include "core/bit.h"
#include "game/browse/api.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "ui/media/avatar_manager.h"
#include "ui/people/person_menu.h"

namespace {

using enum OBJ_ATTR::Key;

// Null for no object as well as for one without data, so callers check only the result.
const CharacterVo* VoOf(Object* who) { return who ? SceneApi::GetOtherVo(who) : nullptr; }

// Life is a 64-bit number kept in two neighbouring attributes of 32 bits. The casts to unsigned
// keep a half with its top bit set from turning negative. A maximum of 0 gives 0, and life above
// the maximum counts as full.
float ShareOf(const CharacterVo& vo) {
  auto whole = [&](int low) {
    return double(bit::merge64(uint32_t(vo.GetAttr(low)), uint32_t(vo.GetAttr(low + 1))));
  };
  const double most = whole(CREATURE_MAX_HP_L);
  return most > 0 ? std::min(float(whole(CREATURE_HP_L) / most), 1.f) : 0;
}

std::string LevelOf(const CharacterVo& vo) {
  return GlobalFunc::GetCircleLvStr(vo.GetAttr<int>(ACTOR_CIRCLE), vo.GetAttr<int>(CREATURE_LEVEL));
}

// Anchored at the middle of the left edge, so a bar that gets another width in OnResize keeps its
// left end.
Ref<XHpBar> Placed(Ref<XHpBar> bar, float x, float y) {
  bar->setAnchorPoint(0, 0.5f);
  bar->setPosition(x, y);
  return bar;
}

}  // namespace

// Expects a share above 0, as FlushBoss ensures: with 0 no layer would be left, yet the bar would
// be drawn full. A share of 0.73 is 7.3 bars: 8 are left, the front one is violet (8 % 3 = 2) at
// 30 percent, and the red one (7 % 3 = 1) shows behind it.
void BossBar::SetShare(float share) {
  constexpr int kBars = 10;
  // The first and the last bar are red.
  constexpr const char* kColors[] = {"prog_blue", "prog_red", "prog_violet"};
  auto color = [&](int bar) { return ResPath::GetCommonBar(kColors[bar % 3]); };
  const float bars = share * kBars;
  const int left = int(std::ceil(bars));
  if (left != std::exchange(left_, left)) {
    loadTexture(color(left));
    // Behind the last layer there is nothing more to show.
    loadBgTexture(left > 1 ? color(left - 1) : "");
    // A new layer starts full, so that the loss drawn by the bar is measured within this layer and
    // not from the rest of the previous one.
    setPercent(100);
  }
  setPercent(100 * (bars - float(left - 1)));
}

// Drawn after the bar itself, so the four marks that split it into fifths lie on top.
void BossBar::Draw(Canvas& canvas) {
  constexpr int kMarks = 5;
  XHpBar::Draw(canvas);
  const Size size = getContentSize();
  for (int i = 1; i < kMarks; ++i)
    canvas.Fill({size.width * float(i) / kMarks, 3, 1.5f, size.height - 6}, {0, 0, 0, 90});
}

void MainuiTarget::CreateChildCallBack() {
  constexpr int kBar = 99;
  constexpr float kHead = 0.7f;
  boss_bar_ = Make<BossBar>();
  boss_bar_->setScale9Enabled(true);
  N("layerBoss").Add(Placed(boss_bar_, 70, 24), kBar);
  hp_ = XHpBar::create(ResPath::GetCommonBar("prog_red"), ResPath::GetCommonBar("prog_1"), {244, 18});
  N("layerTarget").Add(Placed(hp_, 64, 18), kBar);
  for (const char* text : {"labBossName", "labBars", "labTargetHp"}) N(text).SetFontName("bold");
  for (const char* text : {"labBossName", "labBars"}) N(text).EnableOutline();
  N("labTargetHp").EnableOutline(COLOR4B::BLACK, 2);  // life that was just lost is nearly white
  // The bars were added at kBar, so these need a higher order to stay in front of them.
  for (const char* above : {"imgBossHead", "imgTargetHead", "labTargetHp"}) N(above).SetLocalZOrder(kBar + 1);

  Bind(ObjectEventType::BE_SELECT, ON(OnSelect));
  Bind(ObjectEventType::OBJ_ATTR_CHANGE, [this](Object* who) {
    // Attributes of all objects arrive here; only the two shown ones are worth a flush.
    if (who && (who == target_.get() || who == boss_.get())) Flush();
  });
  Bind(ObjectEventType::OBJ_DELETE, [this](Object* who) {
    if (who != boss_.get()) return;
    boss_ = nullptr;
    Flush();
  });
  Bind(ObjectEventType::MAIN_ROLE_POS_CHANGE, ON(ForgetWhoIsFar));
  Bind(ObjectEventType::OBJ_BUFF_CHANGE, [this](Object* who) {
    if (who == GetFoe()) Flush();
  });
  Bind(OtherEventType::GUAJI_TYPE_CHANGE, ON(Flush));
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] {
    // Otherwise auto-battle would keep the top of the screen claimed in the new scene without a
    // foe.
    fights_ = false;
    Flush();
  });
  buff_tip_ = New<MainuiBuffTip>(MainuiBuffTip::Target);
  Click("layerFoeBuff", [this] { buff_tip_->ShowTarget(GetFoe()); });
  Click("imgBoss", [this] { OnTouch(boss_.get()); });
  Click("imgTarget", [this] { OnTouch(target_.get()); });
  N("imgTargetHead").SetScale(kHead);
  OnResize();
}

// Between the panel of the player's role and the folded top bar.
void MainuiTarget::OnResize() {
  // kMiddle is the middle of the free room at the design width of 1382. At a width of 1200 the
  // room is 567 and x becomes 421; the parent, centred on the screen, is shifted by -91, so the
  // panel begins at 330 as wanted.
  constexpr float kLeft = 330, kRight = 303, kMiddle = 704.5f, kMost = 656;
  if (!IsUiCreated()) return;
  const float room = GlobalData::screen_w - kLeft - kRight, width = std::min(room, kMost);
  view->setPosition(kMiddle - width / 2, view->getPosition().y);
  N("imgBoss").SetContentWH(width, N("imgBoss").GetContentSize().height).SetPosition(width / 2, 33);
  boss_bar_->setContentWH(width - 154, 22);
  N("imgBossBar").SetContentWH(width - 150, 26).SetPosition(68 + (width - 150) / 2, 24);
  N("labBars").SetPosition(width - 76, 39);
  N("labOwner").SetPosition(width - 286, 58);
  N("layerTarget").SetPosition(width / 2, N("layerTarget").GetPosition().y);
}

// Moves only when the first panel arrives or the last one leaves: the first gives 92 down, a
// second 0, and the last to go -92. The names are kept in a set, so repeated reports of one panel
// don't add up. The panel's own name is ignored, as it would push itself down.
void MainuiTarget::MoveBelow(const std::string& panel, bool on) {
  constexpr float kAbove = 92;
  if (panel == kPanel) return;
  const bool was_below = !above_.empty();
  on ? void(above_.insert(panel)) : void(above_.erase(panel));
  const float down = kAbove * float(!above_.empty() - was_below);
  view->setPosition(view->getPosition().x, view->getPosition().y - down);
}

// The boss keeps its panel while another target is selected.
void MainuiTarget::OnSelect(Object* who) {
  // Null clears the target, but not the boss.
  target_ = who;
  const auto* monster = dynamic_cast<const MonsterVo*>(VoOf(who));
  if (monster && monster->monster_type == MONSTER_TYPE::BOSS) boss_ = who;
  Flush();
}

void MainuiTarget::ForgetWhoIsFar(int x, int y) {
  constexpr int kFar = 20;  // tiles from the place where the monster appeared
  bool forgets = false;
  for (Weak<Object>* foe : {&boss_, &target_}) {
    const auto* monster = dynamic_cast<const MonsterVo*>(VoOf(foe->get()));
    // The larger of the two distances counts: 20 by 3 tiles is still near, 21 by 3 is too far.
    // Players are skipped. If both references mean the same monster, both are cleared in this
    // pass.
    if (!monster || std::max(std::abs(monster->pos_x - x), std::abs(monster->pos_y - y)) <= kFar) continue;
    *foe = nullptr;
    forgets = true;
  }
  if (forgets) Flush();
}

void MainuiTarget::OnFlush() {
  constexpr float kTop = 116, kBelow = 40;
  FlushBoss();
  FlushTarget();
  // Read after FlushBoss and FlushTarget, which set the visibility.
  const bool has_boss = N("layerBoss").IsVisible();
  N("layerTarget").SetPosition(N("layerTarget").GetPosition().x, has_boss ? kBelow : kTop);
  const bool has_foe = has_boss || N("layerTarget").IsVisible();
  // Becomes true with a foe in auto-battle and then holds between two foes, so the top bar doesn't
  // unfold for a moment after each kill. Without auto-battle the claim ends with the foe.
  fights_ = (has_foe || fights_) && Guaji::GetGuajiType() == GuajiType::Auto;
  Mainui::UseTop(kPanel, has_foe || fights_);
  FlushBuffs();
}

// Below the panel of the current target.
void MainuiTarget::FlushBuffs() {
  constexpr float kGap = 4, kBesideHead = 70;
  const Node row = N("layerFoeBuff");
  const Node panel = N(N("layerTarget").IsVisible() ? "layerTarget" : "layerBoss");
  const CharacterVo* vo = VoOf(GetFoe());
  row.SetVisible(vo && panel.IsVisible());
  if (!row.IsVisible()) return;
  MainuiBuffTip::ShowIcons(row, *vo);
  const Size size = row.GetContentSize(), room = panel.GetContentSize();
  // With positions taken at the middles, the row's left edge lies 70 right of the panel's and its
  // top 4 below the panel. For a panel 300 wide at x 0 and a row 100 wide, x is 70 - 100 = -30, so
  // the row starts at -80.
  row.SetPosition(panel.GetPosition().x + kBesideHead - (room.width - size.width) / 2,
                  panel.GetPosition().y - (room.height + size.height) / 2 - kGap);
}

void MainuiTarget::FlushBoss() {
  const auto* boss = dynamic_cast<const MonsterVo*>(VoOf(boss_.get()));
  const float share = boss ? ShareOf(*boss) : 0;
  // A boss without life or data is hidden, though boss_ may still refer to it.
  N("layerBoss").SetVisible(share > 0);
  if (share <= 0) return;
  boss_bar_->SetShare(share);
  // For another boss the difference to the life of the previous one is no loss and must not be
  // drawn as such.
  if (std::exchange(shown_boss_, boss->obj_id) != boss->obj_id) boss_bar_->forgetLoss();
  N("imgBossHead").SetImage(ResPath::GetBossIcon(boss->GetAttr<int>(ENTITY_MODEL_ID)));
  N("labBossName").SetText(RoleData::SubRoleName(boss->name));
  // Measured after the new text is set, as the level stands right behind the name.
  const Node name = N("labBossName");
  N("labBossLevel")
      .SetText(LevelOf(*boss))
      .SetPosition(name.GetPosition().x + name.GetContentSize().width + 14, name.GetPosition().y - 2);
  N("labOwner").SetText(boss->ascription.empty() ? "" : L("Mainui.Owner", {boss->ascription}));
  // SetShare above has just counted the layers.
  N("labBars").SetText("×" + std::to_string(boss_bar_->GetLeft()));
}

void MainuiTarget::FlushTarget() {
  // The boss has its own panel, so it isn't shown a second time as the target.
  const CharacterVo* vo = target_.get() == boss_.get() ? nullptr : VoOf(target_.get());
  const auto* role = dynamic_cast<const RoleVo*>(vo);
  const auto* monster = dynamic_cast<const MonsterVo*>(vo);
  // Objects that are neither players nor monsters get no panel.
  N("layerTarget").SetVisible(role || monster);
  if (!role && !monster) return;
  const float share = ShareOf(*vo);
  hp_->setPercent(100 * share);
  if (std::exchange(shown_target_, vo->obj_id) != vo->obj_id) hp_->forgetLoss();
  // At least 1: a target with 0.2 percent left would otherwise seem dead.
  N("labTargetHp").SetText(std::to_string(std::max(std::lround(100 * share), 1l)) + "%");
  N("labTarget").SetText(RoleData::SubRoleName(vo->name));
  N("labTargetLevel").SetText(LevelOf(*vo));
  if (role)
    AvatarManager::Instance->UpdateAvatarImg(N("imgTargetHead"), role->role_id,
                                             role->GetAttr<int>(ACTOR_PROF), false, false,
                                             role->GetAttr<int>(ACTOR_SEX));
  else
    N("imgTargetHead").SetImage(ResPath::GetBossIcon(vo->GetAttr<int>(ENTITY_MODEL_ID)));
  // Without a role there must be a monster, as the early return above has dealt with the rest.
  N("imgMore").SetVisible(role || BrowseApi::CheckIsBrowseMonster(monster->monster_id));
}

void MainuiTarget::OnTouch(Object* who) {
  const CharacterVo* vo = VoOf(who);
  if (const auto* role = dynamic_cast<const RoleVo*>(vo))
    PersonMenu::OpenBeside(N("imgMore"), PersonMenu::Usual(), PersonVo::Of(*role));
  else if (vo)
    BrowseApi::ShowMonster(*vo);
}
