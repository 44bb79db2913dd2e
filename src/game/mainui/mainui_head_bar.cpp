/*
 * Shows the role's attributes and announces what it gains. Attribute events each lead to the Flush
 * method of their widget, which reads RoleData afresh, while OnFlush runs them all. Gains take
 * another path: the two event handlers add to `levels_` and `power_`, and a timer started by
 * TellGains shows and clears both sums. One buff tip serves the icon row as well as the event that
 * describes a particular buff.
 */
#include "game/mainui/mainui_head_bar.h"

#include "core/game_math.h"
#include "engine/widgets/hp_bar.h"
#include "game/mainui/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "ui/api.h"
#include "ui/media/avatar_manager.h"

namespace {

std::string WithCommas(int64_t number) { return GameMath::FormatNum(std::to_string(number)); }

// Numbers from a million on are shortened to fit the bar.
std::string Amount(int64_t number) {
  // 999,999 is still written in full with commas; 1,000,000 is the first number to be shortened.
  return number < 1'000'000 ? WithCommas(number) : GlobalFunc::FormatHpVal(double(number));
}

void FlushBar(const Node& bar, const Node& text, int64_t value, int64_t most) {
  // The division is done in floating point, as 50 / 200 in integers would be 0 instead of 25
  // percent. A maximum of zero, as before the attributes arrive, gives an empty bar.
  bar.SetPercent(most > 0 ? 100 * float(double(value) / double(most)) : 0);
  text.SetText(Amount(value) + " / " + Amount(most));
}

}  // namespace

void MainuiHeadBar::CreateChildCallBack() {
  using enum OBJ_ATTR::Key;
  KeepTaps();
  PutAt("progHp",
        XHpBar::create(ResPath::GetCommonBar("prog_red"), ResPath::GetCommonBar("prog_1"), {186, 20}).get());
  // The bar is put in from code, so the label is raised to stay above it.
  N("labHp").SetLocalZOrder(100);
  for (const char* text : {"labHp", "labMp"}) N(text).EnableOutline();
  N("labPowerName").EnableOutline();
  N("labPower").EnableOutline().SetFontName("bold");
  Bind(RoleApi::AttrEvent(RoleApi::NAME), ON(FlushName));
  OnRoleAttr({CREATURE_LEVEL, ACTOR_CIRCLE}, ON(FlushLevel));
  OnRoleAttr({CREATURE_HP_L, CREATURE_MAX_HP_L}, ON(FlushHp));
  OnRoleAttr({CREATURE_MP, CREATURE_MAX_MP}, ON(FlushMp));
  OnRoleAttr({ACTOR_BATTLE_POWER}, ON(FlushPower));
  OnRoleAttr({ACTOR_PK_MODE}, ON(FlushPkMode));
  Bind(ObjectEventType::OBJ_BUFF_CHANGE, ON(OnBuffChange));
  Bind(OtherEventType::MAINUI_SHOW_ADD_LEVEL, [this](int levels) {
    if (levels <= 0) return;           // a rebirth takes some
    constexpr int kBelowWindows = -1;  // auto-battle goes on behind open windows
    RenderUnit::PlayEffectOnceNew(ResPath::UpLevel, {}, {}, nullptr, kBelowWindows);
    // Must come before the addition: TellGains starts its timer only while both sums are still
    // zero. With the order reversed, no gain would ever be shown.
    TellGains();
    levels_ += levels;
  });
  Bind(OtherEventType::MAINUI_SHOW_ADD_POWER, [this](int64_t, int64_t gain) {
    // Before the addition here too, for the same reason.
    TellGains();
    power_ += gain;
  });
  Click("imgHead", [] { OpenViewByDef("Role"); });
  Click("btnPk", [] { OpenViewByDef("MainUiPk"); });
  buff_tip_ = New<MainuiBuffTip>(MainuiBuffTip::Own);
  // The empty value clears a buff that an earlier event left in the shared tip, so only the list
  // is shown.
  Click("layerBuff", [this] { buff_tip_->ShowBuff({}); });
  Bind(OtherEventType::SHOW_BUFF_LIST_AND_TIP, [this](const Value& buff) { buff_tip_->ShowBuff(buff); });
}

// Sums up the levels and the power gained within kTogether, as an award may bring several levels one by one. The sum floats up beside the
// bars, which must stay readable in a fight.
void MainuiHeadBar::TellGains() {
  constexpr double kTogether = 0.3;
  // A sum other than zero means that a timer is already running, and the new gain joins it. Two
  // single levels and 500 power within 0.3 seconds become one text for 2 levels and one for +500.
  if (levels_ || power_) return;
  auto tell = [this](const std::string& text) {
    SystemHintApi::FloatingLabelByNode(N("labPower"), text, 175, -52);
  };
  AddDelayTimer(
      [this, tell] {
        // Both sums are reset as they are read, so the next gain starts a new timer.
        const int64_t levels = std::exchange(levels_, 0), power = std::exchange(power_, 0);
        // While a big window is open, the level text is dropped, not postponed. The power text
        // appears regardless.
        if (levels && !ViewManager::BigWinOpenCount()) tell(L("Mainui.AddLevel", {levels}));
        if (power) tell("{color;48eb00;+" + WithCommas(power) + "}");
      },
      kTogether);
}

void MainuiHeadBar::OnFlush() {
  FlushName();
  FlushLevel();
  FlushHp();
  FlushMp();
  FlushPower();
  FlushPkMode();
  FlushBuffs();
}

void MainuiHeadBar::FlushName() {
  const RoleData& role = *RoleData::Instance;
  N("labName").SetText(RoleData::SubRoleName(role.GetRoleName()));
  AvatarManager::Instance->UpdateAvatarImg(N("imgHead"), role.GetRoleID(), role.GetRoleJob(), false, false,
                                           role.GetRoleSex());
}

void MainuiHeadBar::FlushLevel() {
  const RoleData& role = *RoleData::Instance;
  N("labLevel").SetText(GlobalFunc::GetCircleLvStr(role.GetRoleCircle(), role.GetRoleLevel()));
  constexpr float kAir = 12, kHeight = 24;
  // Measured after SetText, since the background follows the width of the new text.
  N("imgLevel").SetContentWH(N("labLevel").As<XText>()->getTextBox().width + kAir, kHeight);
}

void MainuiHeadBar::FlushHp() {
  FlushBar(N("progHp"), N("labHp"), RoleData::Instance->GetHp(), RoleData::Instance->GetMaxHp());
}

void MainuiHeadBar::FlushMp() {
  FlushBar(N("progMp"), N("labMp"), RoleData::Instance->GetMp(), RoleData::Instance->GetMaxMp());
}

void MainuiHeadBar::FlushPower() {
  N("labPower").SetText(WithCommas(RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_BATTLE_POWER)));
}

void MainuiHeadBar::FlushPkMode() {
  const auto mode = RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_PK_MODE);
  SetBtn("btnPk", Language("Mainui")["PkMode"][mode]["name"]);
}

void MainuiHeadBar::FlushBuffs() { MainuiBuffTip::ShowIcons(N("layerBuff"), RoleData::Instance->GetVo()); }

void MainuiHeadBar::OnBuffChange(Object* who) {
  // The event also reports the buffs of other objects, which must not redraw this row.
  if (who == SceneApi::GetRole(RoleData::Instance->GetRoleID())) FlushBuffs();
}
