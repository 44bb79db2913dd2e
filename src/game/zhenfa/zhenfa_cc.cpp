#include "game/zhenfa/zhenfa_cc.h"

#include "core/config_manager.h"
#include "game/zhenfa/api.h"

ZhenFaCC::ZhenFaCC()
    : PieceLines({.sys = ProtocolIDConst::Zodiac,
                  .names = {"ZhuXian", "JiMie", "ChaNa", "LuoWang"},
                  .places = 6,
                  .kinds = ItemKinds::GetIsZhenFa,
                  .window = "ZhenFa",
                  .remind = "ZF",
                  .choose = "ZhenFaChoose",
                  .suit = "ZhenFaSkill",
                  .resolve = "ZhenFaResolve",
                  .compound = 11,
                  .wear = 12,
                  .show = 13,
                  .result = 12,
                  .info = 11,
                  .done = 13,
                  .opened = 14,
                  .shown = 15,
                  .shows_new = true}) {}

Value ZhenFaCC::GetCfg(int formation) const {
  return ConfigManager::Instance->GetServerConfig("SubSystem/ZhenFa/AllZhenFa/ZhenFa" +
                                                  std::to_string(formation))[1];
}

std::string ZhenFaCC::GetPlaceName(int, int pos) const { return Language("ZhenFa")["Name"][pos].Str(); }

std::string ZhenFaCC::GetSkillIcon(int formation) const {
  return ResPath::GetCommon2("zf_skill_" + std::to_string(formation));
}

static int GetSlotByType(const ItemCfgPtr& cfg) { return std::max(cfg->stype, 1); }
PROVIDE(ZhenFa::GetSlotByType, GetSlotByType);
PROVIDE(ZhenFa::GetShowName, ZhenFaCC::GetShowName);
PROVIDE(ZhenFa::GetSuitStage, ZhenFaCC::GetSuitStage);
PROVIDE(ZhenFa::GetAppear, ZhenFaCC::GetAppear);
PROVIDE(ZhenFa::SendAppear, ZhenFaCC::SendAppear);
