/*
 * Holds the single level of the formation and derives its skill from the config. Only a message
 * from the server changes the level, through OnChange, which then refreshes the upgrade line;
 * SendUp just asks. The skill level isn't stored, so it can't disagree with the level.
 */
#include "game/sword/sword_zhen_cc.h"

#include "game/popup/api.h"

void SwordZhenCC::RegisterAllProtocols() {
  RegisterProtocol(SwordFormationCmd::kLevel, ON(OnChange));
  RegisterProtocol(SwordFormationCmd::kRaised, ON(OnChange));
  RegisterProtocol(SwordFormationCmd::kOpened, [] { PopupApi::DelayShowSpecial("SwordZhen"); });
}

void SwordZhenCC::Init() {
  BaseProtocol::Init();
  ups_ = New<UpgradeLine>(UpgradeLine::Config{.next = [this](int) { return std::vector{GetNext()}; },
                                              .send = [this](const Upgrade&, bool) { SendUp(); },
                                              .views = {"Sword#Zhen"},
                                              .remind = "SwordZhenRemind",
                                              .cond = "CondId568",
                                              .raises = true});
}

void SwordZhenCC::OnChange(int level) {
  lv_ = level;
  ups_->OnChange();
}

Upgrade SwordZhenCC::GetNext() const {
  Upgrade up = Upgrade::OfLevel(Cfg("SupremeJianZhenCfg"), lv_);
  up.way = Value::List({163, 35});
  return up;
}

int SwordZhenCC::GetSkillLv() const {
  int stage = 0;
  for (const Value& row : Cfg("SupremeJianZhenCfg")["skillCfg"]) {
    // Rows must be sorted by needLev, as the first one out of reach ends the search. If they need
    // 5 and 11, level 10 gives the stage of the first row and level 11 that of the second.
    if (row["needLev"].Int() > lv_) break;
    stage = int(row["stage"].Int());
  }
  return stage;
}

int SwordZhenCC::GetSkillStage(int skill) {
  return GlobalFunc::GetStageStar(int(Cfg("SupremeJianZhenCfg")["skillCfg"][skill]["needLev"].Int())).stage;
}

SuitRow SwordZhenCC::GetSkill(int skill) const {
  const Value cfg = Cfg("SupremeJianZhenCfg"), row = cfg["skillCfg"][skill];
  const Value buff = GlobalFunc::GetBuffCfg(int(row["nBuffId"].Int()));
  SuitRow shown{.stage = skill};
  // Callers recognise a missing level by the empty skill.
  if (!row || !buff) return shown;
  const int stage = GetSkillStage(skill);
  shown.title = L("SwordZhen.Tip2", {stage});
  shown.members = {{L("SwordZhen.Tip1", {stage}), GetSkillLv() >= skill}};
  shown.skill = {cfg["skillName"].Str(),
                 Format(cfg["skillDesc"].View(), {row["rate"], buff["value"].Num() * 0.01, row["cd"]}),
                 ResPath::GetSword("zhen_skill"), skill};
  return shown;
}
