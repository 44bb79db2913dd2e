#include "ui/equip/strength_page.h"

#include "core/format.h"
#include "core/global_func.h"
#include "core/language.h"
#include "game/equipment/api.h"
#include "ui/api.h"

void StrengthPage::LoadCallBack(int index, int loaded_times) {
  CompoundSubPage::LoadCallBack(index, loaded_times);
  Click("btnSuit", [this] { OpenViewByDef(config_.suit); });
  Click("btnHelp", [] { RuleDescTipApi::Show(L("Equipment.Rules")); });
}

void StrengthPage::OnChoose(const Upgrade& up) {
  const int level = up.level - 1;
  const auto [stage, star] = GlobalFunc::GetStageStar(level, false, config_.stars);
  N("labLevel").SetText(Qianghua::FormatLevStr(level));
  N("richStar").ParseRichText(Format("{star;%d;%d;%d}", {star, config_.stars, stage}));
  const Value rate = config_.cost(up.slot, up.level)["showRate"];
  N("richRate").ParseRichText(rate ? L("Equipment.StrengthRate", {COLORSTR::GREEN, rate}) : "", 18);
}
