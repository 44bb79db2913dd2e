/*
 * Keeps a copy of one monster and answers questions about its equipment from the MonsterEquip
 * config. Init creates BrowseCC, an equipment line for each monster page, and the condition
 * MonsterWears, which holds if the monster's config names a list for the given line. The lookups
 * start from monster_, so ShowMonster has to replace it before the condition is checked and the
 * window opens.
 */
#include "game/browse/browse_ctrl.h"

#include "game/equip/api.h"

MODULE(BrowseCtrl);

void BrowseCtrl::Init() {
  BaseController::Init();
  cc_ = New<BrowseCC>();
  AddMonsterLine("BrowseMonster#Equip#Base", "base", "Role.EquipName");
  AddMonsterLine("BrowseMonster#Equip#God", "god", "Browse.GodName");
  AddMonsterLine("BrowseMonster#Equip#TuLong", "tuLong", "TuLongEquip.SlotName");
  AddMonsterLine("BrowseMonster#Equip#YuanShen", "yuanShen", "GoldenEquip.Name");
  GameCondMgr::Instance->ResgisterCheckFunc(
      "MonsterWears", Tie([this](const Value& line) { return bool(GetMonsterCfg()[Name(line.View())]); }));
}

// --- monsters ---

void BrowseCtrl::AddMonsterLine(const char* page, const char* line, const char* names) {
  // Slots of a line count from 0, places in the config and names from 1: slot 0 is place 1 and,
  // for the base line, the name Role.EquipName.1.
  EquipLine::Config pieces{.worn = [=, this](int slot) { return GetMonsterEquip(line, slot + 1); },
                           .whose = EquipTip::FROM_BROWSE_MONSTER,
                           .name = [=](int slot) { return L(names + ("." + std::to_string(slot + 1))); },
                           .page = page};
  // Only the first line added gets this, and HasMonsterSuit searches "base", so that line must
  // stay first in Init.
  if (lines_.empty()) pieces.glows = ON(HasMonsterSuit);
  lines_.push_back(New<EquipLine>(std::move(pieces)));
}

bool BrowseCtrl::CheckIsBrowseMonster(int monster_id) {
  return bool(Cfg("MonsterEquip")["monsterList"][monster_id]);
}

void BrowseCtrl::ShowMonster(const CharacterVo& who) {
  const auto* vo = dynamic_cast<const MonsterVo*>(&who);
  // Does nothing for a character that isn't a monster or has no entry in the config.
  if (!vo || !CheckIsBrowseMonster(vo->monster_id)) return;
  // Closed first, so that the window always opens afresh and fills itself from the new monster.
  CloseViewByDef("BrowseMonster");
  monster_ = *vo;
  CheckCondType("MonsterWears", true);
  OpenViewByDef("BrowseMonster");
}

Value BrowseCtrl::GetMonsterCfg() const { return Cfg("MonsterEquip")["monsterList"][monster_.monster_id]; }
int BrowseCtrl::GetMonsterSex() const { return int(GetMonsterCfg()["sex"].Int()); }

bool BrowseCtrl::HasMonsterSuit(const ItemPtr& item) const {
  const int partner = EquipApi::GetSuitPartnerOf(item, GetMonsterSex(), BrowseApi::kMonsterProf);
  // Without a partner the loop doesn't start.
  for (int place = 1; partner && place <= 10; ++place)
    if (const ItemPtr worn = GetMonsterEquip("base", place); worn && worn->item_id == partner) return true;
  return false;
}

ItemPtr BrowseCtrl::GetMonsterEquip(const char* line, int place) const {
  // The monster's entry holds the number of a list: with base = 3, place 1 is read from
  // baseList[3][1]. Null if the monster lacks that line.
  const Value list = GetMonsterCfg()[line];
  return list ? ItemData::ToItem(Cfg("MonsterEquip")[Name(std::string(line) + "List")][list.Int()][place])
              : nullptr;
}

PROVIDE(BrowseApi::CheckIsBrowseMonster, BrowseCtrl::CheckIsBrowseMonster);
PROVIDE(BrowseApi::ShowMonster, BrowseCtrl::ShowMonster);
PROVIDE(BrowseApi::GetMonsterSex, BrowseCtrl::GetMonsterSex);
