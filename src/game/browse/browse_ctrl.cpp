#include "game/browse/browse_ctrl.h"

void BrowseCtrl::Init() {
  BaseController::Init();
  cc = New<BrowseCC>();
  AddMonsterLine("BrowseMonster#Equip#Base", "base", 0, "Role.EquipName");
  AddMonsterLine("BrowseMonster#Equip#God", "god", 1, "Ancient.SlotName");
  AddMonsterLine("BrowseMonster#Equip#TuLong", "tuLong", 0, "TuLongEquip.SlotName");
  AddMonsterLine("BrowseMonster#Equip#YuanShen", "yuanShen", 0, "GoldenEquip.Name");
}

// --- monsters ---

// Its slots count from `first`.
void BrowseCtrl::AddMonsterLine(const char* page, const char* line, int first, const char* names) {
  lines.push_back(New<EquipLine>(
      EquipLine::Config{.worn = [=, this](int slot) { return GetMonsterEquip(line, slot - first + 1); },
                        .name = [=](int slot) { return L(names + ("." + std::to_string(slot + 1))); },
                        .page = page}));
}

bool BrowseCtrl::CheckIsBrowseMonster(int monster_id) {
  return bool(Cfg("MonsterEquip")["monsterList"][monster_id]);
}

void BrowseCtrl::ShowMonster(const CharacterVo& who) {
  const auto* vo = dynamic_cast<const MonsterVo*>(&who);
  if (!vo || !CheckIsBrowseMonster(vo->monster_id)) return;
  CloseViewByDef("BrowseMonster");
  monster = *vo;
  OpenViewByDef("BrowseMonster");
}

ItemPtr BrowseCtrl::GetMonsterEquip(const char* line, int place) const {
  const Value all = Cfg("MonsterEquip"), list = all["monsterList"][monster.monster_id][line];
  if (!list) return nullptr;
  return ItemData::ToItem(all[Name(std::string(line) + "List")][list.Int()][place]);
}

PROVIDE(BrowseApi::CheckIsBrowseMonster, BrowseCtrl::CheckIsBrowseMonster);
PROVIDE(BrowseApi::ShowMonster, BrowseCtrl::ShowMonster);
