/*
 * Composes one text from the active buffs of the role or the target, and can also draw buffs as a
 * row of icons in another view. ShowBuff and ShowTarget store their subject and open the tip. Once
 * it is loaded, the timer text asks GetText for the whole text anew, so the remaining times stay
 * current, and FitGround resizes the background before the text is returned.
 */
#include "game/mainui/mainui_buff_tip.h"

#include "core/attribute_type.h"
#include "game/role/api.h"
#include "game/scene/api.h"

void MainuiBuffTip::InitSkin() {
  is_any_click_close = is_menu = true;
  config_tab = {{"mainui_ui_cfg", 8}};
}

void MainuiBuffTip::LoadCallBack(int, int) {
  constexpr Point kBelowHead{200, -290}, kBelowTarget{0, -290};
  SetRootNodeOffPos(whose_ == Own ? kBelowHead : kBelowTarget, true, {whose_ == Own ? 0 : 0.5f, 1});
  TimerTxt("richBuffs", [this] {
    const std::string text = GetText();
    FitGround(text);
    return text;
  });
}

// Fits the background to the text, whose length changes while the tip is open.
void MainuiBuffTip::FitGround(const std::string& text) {
  constexpr float kLine = 27, kEdges = 32;
  const Size size = root_node->getContentSize();
  // GetText ends each entry with a line break, so the breaks count the lines. The text for no
  // buffs may have none and still gets one line. Four breaks give 32 + 4 * 27 = 140.
  const float height =
      kEdges + kLine * float(std::max<ptrdiff_t>(std::count(text.begin(), text.end(), '\n'), 1));
  // The upper edge stays at the top of the root node, so the background grows downwards.
  N("imgBg").SetContentWH(size.width, height).SetPosition(size.width / 2, size.height - height / 2);
}

void MainuiBuffTip::ShowBuff(const Value& buff) {
  buff_ = buff;
  Open();
}

void MainuiBuffTip::ShowTarget(Object* who) {
  target_ = who;
  Open();
}

void MainuiBuffTip::ShowIcons(const Node& row, const CharacterVo& who) {
  constexpr float kSize = 28, kStep = 32;
  constexpr int kUsual = 99;
  row.RemoveAllChildren();
  float x = 0;
  for (const BuffVo& buff : who.buff_list) {
    if (buff.buff_name.empty()) continue;
    // In a row 100 wide, icons start at 0, 32 and 64. A fourth would end at 96 + 28 = 124, so the
    // loop stops.
    if (x + kSize > row.GetContentSize().width) break;
    const int icon = buff.buff_icon ? buff.buff_icon : kUsual;
    row.Add(XUI::CreateImageView(x + kSize / 2, kSize / 2, ResPath::GetBuff(icon)))
        .SetContentWH(kSize, kSize);
    x += kStep;
  }
  row.SetTouchEnabled(x > 0);
}

std::string MainuiBuffTip::GetText() const {
  std::string text;
  if (buff_) text = L("Mainui.BuffName", {buff_["name"].Str()}) + "\n" + buff_["desc"].Str() + "\n";
  const CharacterVo* who = &RoleData::Instance->GetVo();
  // Without a living target the list is empty, and the text for no buffs appears.
  if (whose_ == Target) who = target_ ? SceneApi::GetOtherVo(target_.get()) : nullptr;
  for (const BuffVo& buff : who ? who->buff_list : std::vector<BuffVo>()) {
    constexpr int kLotus = 139;  // its `buff_time` is a number in its description
    constexpr double kDay = 86400;
    const double left = buff.buff_time - Status::NowTime;
    // A `buff_time` of zero or less means no end, so such a buff is neither dropped as expired nor
    // given a countdown.
    const bool ends = buff.buff_time > 0 && buff.buff_type != kLotus;
    if (buff.buff_name.empty() || (ends && left < 0)) continue;
    text += L("Mainui.BuffName", {buff.buff_name});
    if (ends)
      text += "  剩余时间: " +
              (left < kDay ? TimeUtil::FormatSecond2HMS(left) : TimeUtil::FormatSecond2Str(left));
    else if (buff.buff_type == GAME_ATTRIBUTE_TYPE::REDUCE_DAMAGE_POWER)
      text += "  剩余时间: 永久";
    const std::string desc = RoleApi::GetBuffDesc(buff);
    text += (desc.empty() ? "\n" : "\n" + desc + "\n");
  }
  return text.empty() ? L("Mainui.NoBuff") : text;
}
