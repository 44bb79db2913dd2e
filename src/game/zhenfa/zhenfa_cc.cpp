/*
 * Sets up the shared PieceLines for formations. The constructor describes the lines, windows and
 * messages, and the base does the work of wearing and upgrading. What the server sends goes into
 * the base through TakeAppear and TakeLevels, and the ports at the end open a few methods to other
 * features.
 */
#include "game/zhenfa/zhenfa_cc.h"

#include "core/config_manager.h"
#include "game/popup/api.h"
#include "game/zhenfa/api.h"
#include "game/zhenfa/commands.h"

// The order of the names gives the formation numbers, so ZhuXian is formation 1, as in its page
// and reminder names.
ZhenFaCC::ZhenFaCC()
    : PieceLines({.names = {"ZhuXian", "JiMie", "ChaNa", "LuoWang"},
                  .places = ZhenFaCmd::kPlaces,
                  .kinds = ItemKinds::GetIsZhenFa,
                  .window = "ZhenFa",
                  .remind = "ZF",
                  .choose = "ZhenFaChoose",
                  .suit = "ZhenFaSkill",
                  .resolve = "ZhenFaResolve",
                  .cmds = ZhenFaCmd::kPieces,
                  .show = ZhenFaCmd::kShow,
                  .shows_new = true}) {}

void ZhenFaCC::RegisterAllProtocols() {
  PieceLines::RegisterAllProtocols();
  // Replaces the levels of the formations in the list only; one that is left out keeps what it
  // had.
  RegisterProtocol(ZhenFaCmd::kAll, [this](int shown, const List<ZhenFaCmd::Line>& lines) {
    TakeAppear(shown);
    for (const auto& [line, levels] : lines) TakeLevels(line, levels);
  });
  RegisterProtocol(ZhenFaCmd::kShown, ON(TakeAppear));
  RegisterProtocol(ZhenFaCmd::kOpened,
                   [](int line) { PopupApi::DelayShowSpecial("ZhenFa" + std::to_string(line)); });
}

Value ZhenFaCC::GetCfg(int formation) const {
  return ConfigManager::Instance->GetServerConfig("SubSystem/ZhenFa/AllZhenFa/ZhenFa" +
                                                  std::to_string(formation))[1];
}

// The formation is ignored, because all of them share the same place names.
std::string ZhenFaCC::GetPlaceName(int, int pos) const { return Language("ZhenFa")["Name"][pos].Str(); }

std::string ZhenFaCC::GetSkillIcon(int formation) const {
  return ResPath::GetCommon2("zf_skill_" + std::to_string(formation));
}

std::vector<Upgrade> ZhenFaCC::GetUpgrades(int formation, int pos) const {
  std::vector<Upgrade> list = PieceLines::GetUpgrades(formation, pos);
  // The way to get materials depends on the formation alone, so each upgrade of the base's list
  // gets the same link.
  for (Upgrade& up : list) up.way = Cfg("ZhenFaCfg")["mixLink"][formation];
  return list;
}

// Slots count from 1, so a piece with stype 0 goes to slot 1, while 4 stays 4.
static int GetSlotByType(const ItemCfgPtr& cfg) { return std::max(cfg->stype, 1); }
PROVIDE(ZhenFa::GetSlotByType, GetSlotByType);
PROVIDE(ZhenFa::GetShowName, ZhenFaCC::GetShowName);
PROVIDE(ZhenFa::GetSuitStage, ZhenFaCC::GetSuitStage);
PROVIDE(ZhenFa::GetAppear, ZhenFaCC::GetAppear);
PROVIDE(ZhenFa::SendAppear, ZhenFaCC::SendAppear);
