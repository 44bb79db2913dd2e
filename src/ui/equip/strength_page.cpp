/*
 * Handles the page where the selected slot is strengthened: choosing one redraws its level, stars
 * and chance, and btnDo requests the next level. The request normally goes through the line's own
 * checks, except when the player agrees to pay diamonds for missing stones.
 */
#include "ui/equip/strength_page.h"

#include "core/format.h"
#include "core/global_func.h"
#include "core/language.h"
#include "engine/widgets/check_box.h"
#include "game/equipment/api.h"
#include "ui/api.h"
#include "ui/media/audio_manager.h"

void StrengthPage::LoadCallBack(int index, int loaded_times) {
  CompoundSubPage::LoadCallBack(index, loaded_times);
  Click("btnSuit", [this] { OpenViewByDef(config_.suit); });
  // The server decides whether the diamonds are enough for missing stones.
  Click("btnDo", [this] {
    AudioManager::Instance->PlayEffectById(AudioEffect::QiangHua);
    const Upgrade* up = ups->GetChosen();
    // Nothing may be chosen; the sound has played by then.
    if (!up) return;
    const bool buys = N("checkDiamond").As<XCheckBox>()->isSelected();
    // True only if the price is the sole obstacle. With another condition unmet, Do handles the
    // press even if the box is ticked.
    const bool lacks = up->price && up->lack.empty() && !Cost(up->price).IsEnough();
    if (!buys || !lacks) return line->Do(*up, buys);
    // Skips Do and sends directly, but still only if IsRead agrees.
    if (line->IsRead(*up, true)) line->GetConfig().send(*up, true);
  });
  Click("btnHelp", [] { RuleDescTipApi::Show({L("Equipment.Rules"), "", 520, 15}); });
}

void StrengthPage::OnChoose(const Upgrade& up) {
  // The upgrade carries the level to reach, so an upgrade to 13 shows 12. The chance below is for
  // 13.
  const int level = up.level - 1;
  const auto [stage, star] = GlobalFunc::GetStageStar(level, false, config_.stars);
  N("labLevel").SetText(Qianghua::FormatLevStr(level));
  N("richStar").ParseRichText(Format("{star;%d;%d;%d}", {star, config_.stars, stage}));
  // Without a showRate the text is emptied, which also clears that of the slot chosen before.
  const Value rate = config_.cost(up.row, up.level)["showRate"];
  N("richRate").ParseRichText(rate ? L("Equipment.StrengthRate", {COLORSTR::GREEN, rate}) : "", 18);
}
