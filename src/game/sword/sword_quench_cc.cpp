/*
 * Keeps the quenching level and the activated skills of each sword as the server reports them.
 * Requests change nothing here: the handlers write list_ and then call OnChange, which refreshes
 * the upgrade line and the reminder for skills. Names, icons and the stage of the pieces come from
 * SwordCC, which Init already needs to count the swords.
 */
#include "game/sword/sword_quench_cc.h"

#include "core/config_manager.h"
#include "game/popup/api.h"
#include "game/sword/sword_cc.h"
#include "ui/runtime/line_reminds.h"

namespace {
constexpr int kActivated = 20;  // an effect
}

void SwordQuenchCC::RegisterAllProtocols() {
  RegisterProtocol(SwordQuenchCmd::kQuenched, [this](int sword, int level) {
    list_.At(sword).lv = level;
    OnChange();
  });
  RegisterProtocol(SwordQuenchCmd::kSkillActivated, [this](int sword, int skill) {
    list_.At(sword).flags.Set(skill, true);
    PlayEffectOnceNew(kActivated);
    // The window takes a sword and a skill only from "info", so "result" redraws the skill it
    // already shows. The flag must be set before this.
    FlushOpenByDef("SwordQuenchSkill", 0, "result");
    OnChange();
  });
  RegisterProtocol(SwordQuenchCmd::kAll, [this](const List<SwordQuenchCmd::Sword>& all) {
    int sword = 0;
    // The entries carry no sword number: the first is sword 1, the second sword 2. Swords beyond
    // the end of the list keep what they had.
    for (const auto& [level, skills] : all) list_.Set(++sword, {level, skills});
    OnChange();
  });
  RegisterProtocol(SwordQuenchCmd::kOpened, [] { PopupApi::DelayShowSpecial("SwordQuench"); });
}

void SwordQuenchCC::Init() {
  BaseProtocol::Init();
  ups_ =
      New<UpgradeLine>(UpgradeLine::Config{.count = SwordCC::Instance->CountLines(),
                                           .next = [this](int sword) { return std::vector{GetNext(sword)}; },
                                           .send = [this](const Upgrade& up, bool) { SendQuench(up.slot); },
                                           .views = {"Sword#Quench"},
                                           .remind = "SwordQuenchUpRemind",
                                           .cond = "CondId569",
                                           .raises = true});
  LineReminds::Add(this, "SwordQuenchActivateRemind", "CondId569", [this] {
    for (int sword = 1; sword <= SwordCC::Instance->CountLines(); ++sword)
      if (HasSkillToActivate(sword)) return true;
    return false;
  });
}

void SwordQuenchCC::OnChange() {
  ups_->OnChange();
  DoRemindDelayTime("SwordQuenchActivateRemind");
}

Upgrade SwordQuenchCC::GetNext(int sword) const {
  Upgrade up = Upgrade::OfLevel(GetCfg(sword), GetLv(sword));
  up.slot = sword;
  up.name = L("SwordQuench.Level", {SwordCC::Instance->GetSwordName(sword), GetLv(sword)});
  up.icon = SwordCC::Instance->GetSkillIcon(sword);
  up.way = Value::List({163, 35, 114});
  up.always_dot = HasSkillToActivate(sword);
  return up;
}

bool SwordQuenchCC::CanActivate(int sword, int skill) const {
  // A skill without a row can't be activated. Both limits are inclusive: with needLev 3 and
  // limitEquiplv 1, level 3 is refused at stage 0 and accepted at stage 1.
  const Value row = GetSkillCfg(sword)[skill];
  return row && !IsDone(sword, skill) && GetLv(sword) >= row["needLev"].Int() &&
         SwordCC::Instance->GetSuitStage(sword) >= row["limitEquiplv"].Int();
}

bool SwordQuenchCC::HasSkillToActivate(int sword) const {
  // Skills are numbered from 1 without gaps, as the first missing row ends the search.
  for (int skill = 1; GetSkillCfg(sword)[skill]; ++skill)
    if (CanActivate(sword, skill)) return true;
  return false;
}

Value SwordQuenchCC::GetCfg(int sword) {
  return ConfigManager::Instance->GetServerConfig("SubSystem/FeiJian/FeiJianCuiLian/FeiJianCuiLian" +
                                                  std::to_string(sword))[1];
}
