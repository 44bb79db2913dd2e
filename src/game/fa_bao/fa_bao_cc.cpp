/*
 * Keeps the level and the worn pieces of each type of treasure and connects them to the shared
 * lines for equipment and upgrades. Init builds one of each line per type, and their callbacks
 * read the state back through this class. Messages from the server change the state and then call
 * OnChange, which makes both lines look again. The lines therefore have to exist before the first
 * message is handled.
 */
#include "game/fa_bao/fa_bao_cc.h"

#include "core/config_manager.h"
#include "core/growth.h"
#include "game/fa_bao/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"

// An empty place shows only the piece that belongs there.
struct FaBaoLine : EquipLine {
  using EquipLine::EquipLine;
  bool HasPlus() const override { return false; }
};

void FaBaoCC::RegisterAllProtocols() {
  // A type that Find doesn't know is ignored. The new value is stored before OnChange, since the
  // lines read it from there.
  RegisterProtocol(FaBaoCmd::kLevel, [this](int type, int level) {
    if (Treasure* treasure = Find(type)) treasure->level = level, OnChange(type);
  });
  RegisterProtocol(FaBaoCmd::kWorn, [this](int type, int pos, int item_id) {
    if (Treasure* treasure = Find(type)) treasure->equips.Set(pos, item_id), OnChange(type);
  });
  RegisterProtocol(FaBaoCmd::kAll, ON(OnAll));
  RegisterProtocol(FaBaoCmd::kOpened, [] { PopupApi::DelayShowSpecial("FaBao"); });
}

void FaBaoCC::Init() {
  BaseProtocol::Init();
  // The callbacks outlive the loop, so they capture the type by value; a reference would leave
  // them with a variable that is gone.
  for (int t = 1; t <= kTypes; ++t) {
    const std::string name = "FaBao" + std::to_string(t), page = "FaBao#" + name;
    lines_[t] = New<FaBaoLine>(
        EquipLine::Config{.kinds = ItemKinds::GetIsFaBaoEquip,
                          .has = [t](const ItemCfg& cfg) { return GetTypeByItemType(cfg.type) == t; },
                          .worn = [this, t](int pos) { return GetFabaoEquip(t, pos); },
                          .wear = [this, t](int pos, const Series& item) { SendWearEquip(t, pos, item); },
                          .name = [](int pos) { return Language("FaBao")["EquipName"][pos].Str(); },
                          .suits = {GetSuit(t)},
                          .page = page,
                          .choose = "FaBaoChoose",
                          .suit = "FaBaoSuit",
                          .remind = name,
                          .flies = true});
    // A treasure has one upgrade at a time, so the list holds a single entry, and the line's
    // argument isn't needed.
    ups_[t] = New<UpgradeLine>(
        UpgradeLine::Config{.next = [this, t](int) { return std::vector{GetUpgrade(t)}; },
                            .send = [this, t](const Upgrade&, bool diamonds) { SendLevelup(t, diamonds); },
                            .views = {page},
                            .remind = name,
                            .raises = true});
  }
}

void FaBaoCC::OnAll(const List<FaBaoCmd::Treasure>& all) {
  // The shorter of both counts limits the loop, so further types from the server are left out and
  // types it doesn't send keep their state.
  for (int type = 1; type <= std::min(kTypes, int(all.Count())); ++type) {
    treasures_[type].level = all[type].level;
    for (const FaBaoCmd::Piece& piece : all[type].worn) treasures_[type].equips.Set(piece.pos, piece.item_id);
    // Called once a type is complete, so that the lines don't see a new level with the old pieces.
    OnChange(type);
  }
}

// Both lines depend on the level or the pieces: the suit's stage also enters the attributes that
// GetUpgrade returns.
void FaBaoCC::OnChange(int type) {
  lines_[type]->OnChange();
  ups_[type]->OnChange();
  DoRemindDelayTime("GodEquipCross2");
}

Value FaBaoCC::GetCfgByType(int type) {
  return ConfigManager::Instance->GetServerConfig("SubSystem/MagicEquip/magic" + std::to_string(type))[1];
}

// The item types of the treasures follow each other, so the third one, itFaBao1 + 2, gives 3.
// Other items give 0, which is no type.
int FaBaoCC::GetTypeByItemType(int item_type) {
  return ItemKinds::GetIsFaBaoEquip(item_type) ? item_type - ItemKinds::itFaBao1 + 1 : 0;
}

int FaBaoCC::GetTotalLevel() const {
  int sum = 0;
  for (const Treasure& treasure : treasures_) sum += treasure.level;
  return sum;
}

// Only the item's id is stored, so the item is built from its config at each call. An empty place
// gives null.
ItemPtr FaBaoCC::GetFabaoEquip(int type, int pos) const {
  const int item_id = treasures_[type].equips[pos];
  return item_id > 0 ? ItemData::CreateItemBaseVo(ItemData::GetItemConfig(item_id)) : nullptr;
}

// Returns the stage of the suit row that was reached, not the stage of the pieces themselves,
// which may lie between two rows.
int FaBaoCC::GetSuitStage(int type) const {
  return int(GetReached(GetCfgByType(type)["skillLists"], GetSuit(type).GetStage())["needLev"].Int());
}

// The attributes of the level, with those of the equipment's suit.
Upgrade FaBaoCC::GetUpgrade(int type) const {
  const Value cfg = GetCfgByType(type);
  const Value suit = GetReached(cfg["skillLists"], GetSuit(type).GetStage())["props"];
  Upgrade up = Upgrade::OfLevel(cfg, GetLevel(type));
  up.way = 47 + type;
  up.merges = 3;
  // The suit is added to both sides, so the difference shows the level alone: 100 and 120 with a
  // suit of 30 become 130 and 150, still 20 apart. A missing side stays missing instead of showing
  // the suit as its only attributes.
  for (Value* attrs : {&up.attrs, &up.next_attrs})
    if (*attrs) *attrs = CommonDataManagerApi::AddAttr(*attrs, suit, 0);
  return up;
}

// Describes the suit of one type by callbacks, which look up the config and the worn pieces when
// they are called. A copy that a line keeps thus follows later changes of equipment.
Suit FaBaoCC::GetSuit(int t) const {
  Suit suit{.rows = [t] { return GetCfgByType(t)["skillLists"]; },
            .slots = {1, 2, 3, 4, 5, 6},
            .level = [this, t](int pos) { return EquipLine::GetStage(GetFabaoEquip(t, pos)); },
            .name = [](int pos, int) { return Language("FaBao")["EquipName"][pos].Str(); },
            .item = [](const Value& row, int pos) { return int(row["items"][pos].Int()); },
            .title = [](int stage) { return L("FaBao.Suit", {stage}); }};
  suit.skill = [t](const Value& row, int stage) {
    // Lower stages have no skill and return an empty one, before its description is read.
    if (stage < SkillMinLevel) return SuitRow::Skill();
    const Value desc = GetCfgByType(t)["skillDesc"];
    return SuitRow::Skill{desc["name"].Str(), Format(desc["descTemp"].Str(), {row["showRate"]}),
                          ResPath::GetCommon2("suit_skill_" + desc["icon"].Str()), GetShowSkilllevel(stage)};
  };
  return suit;
}

// These fill the ports of api.h, through which other code reads the levels.
PROVIDE(FaBao::GetTotalLevel, FaBaoCC::GetTotalLevel);
PROVIDE(FaBao::GetLevel, FaBaoCC::GetLevel);
