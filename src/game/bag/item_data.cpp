/*
 * Turns item ids and loosely shaped rows into configurations, records, names, scores and filtered
 * award lists. Nearly all of it rests on GetItemConfig, which loads a row on first use, keeps the
 * result by id and answers with an empty configuration rather than null. ToItem builds a record
 * from such a configuration and lays the fields of the row over it. Names and scores then read
 * both: the record for what differs from piece to piece, the configuration for the rest. The
 * singleton holds the shared state, namely the configurations, the plain scores and the uses left.
 */
#include "game/bag/item_data.h"

#include "core/config_manager.h"
#include "core/format.h"
#include "core/global_func.h"
#include "core/item_attrs.h"
#include "core/language.h"
#include "core/require.h"
#include "core/util.h"
#include "engine/art/art.h"
#include "engine/engine.h"
#include "feature.h"
#include "game/bag/api.h"
#include "game/destiny/api.h"
#include "game/dragon_equip/api.h"
#include "game/fly_up/api.h"
#include "game/glove_equip/api.h"
#include "game/holy_equip/api.h"
#include "game/ring_wraith/api.h"
#include "game/role/api.h"
#include "game/sword/api.h"
#include "game/zhenfa/api.h"
#include "game/zz_equip/api.h"
#include "ui/api.h"
#include "ui/node.h"

MODULE(ItemData);

using namespace COMMON_CONSTS;
using namespace CommonDataManagerApi;
using namespace tagAwardType;

// Only the last digit of a job counts, so 23 means profession 3. A job of 0 stands for the main
// role's own.
static int JobOr(int job) { return job ? job % 10 : RoleApi::GetRoleBaseProf(); }
// Here a negative value means "not given", because 0 is a sex of its own.
static int SexOr(int sex) { return sex >= 0 ? sex : RoleApi::GetRoleSex(); }
// The result may refer to `given` itself, so it must not outlive the caller's pointer. Without
// item and configuration it is the empty one, never null.
static const ItemCfgPtr& CfgOf(const ItemPtr& item, const ItemCfgPtr& given) {
  return given ? given : ItemData::GetItemConfig(item ? int(item->item_id) : 0);
}

// --- configuration ---

ItemCfg::ItemCfg(const Value& row) {
  // clang-format off
  static const std::pair<Name, int ItemCfg::*> numbers[] = {
      {"id", &ItemCfg::id}, {"type", &ItemCfg::type}, {"stype", &ItemCfg::stype},
      {"suitId", &ItemCfg::suitId}, {"fusionid", &ItemCfg::fusionid}, {"descType", &ItemCfg::descType},
      {"showQuality", &ItemCfg::showQuality}, {"quality", &ItemCfg::quality}, {"icon", &ItemCfg::icon},
      {"effectId", &ItemCfg::effectId}, {"tipEffectId", &ItemCfg::tipEffectId}, {"light", &ItemCfg::light},
      {"shape", &ItemCfg::shape}, {"order", &ItemCfg::order}, {"dup", &ItemCfg::dup},
      {"colGroup", &ItemCfg::colGroup}, {"cdTime", &ItemCfg::cdTime}, {"useType", &ItemCfg::useType},
      {"batchStatus", &ItemCfg::batchStatus}, {"isConsume", &ItemCfg::isConsume},
      {"choose_use", &ItemCfg::choose_use}, {"dura", &ItemCfg::dura}, {"time", &ItemCfg::time},
      {"RecyId", &ItemCfg::RecyId}, {"shopId", &ItemCfg::shopId}, {"basePlus", &ItemCfg::basePlus},
      {"SpePropId", &ItemCfg::SpePropId},
  };
  // clang-format on
  for (auto [field, number] : numbers) this->*number = int(row[field].Int(this->*number));
  item_id = id;
  // The two fallbacks need the loop above to have read id and quality, and the colour below needs
  // the final showQuality.
  if (!row["icon"]) icon = id;
  if (!row["showQuality"]) showQuality = quality;
  const Color3B& usual = ITEM_COLOR[showQuality];
  // Packs the usual colour as 0xRRGGBB, so that red 255, green 128, blue 0 becomes 0xFF8000. A
  // colour in the row goes before it.
  color = uint32_t(row["color"].Int(usual.r << 16 | usual.g << 8 | usual.b));
  name = row["name"].Str();
  desc = row["desc"].Str();
  descGet = row["descGet"].Str();
  openUi = row["openUi"].Str();
  // Parts of a dress open their own page unless the row names another window. CheckItemCanUse
  // counts such an item as usable because of it.
  if (openUi.empty() && ItemKinds::GetIsDressPart(type))
    openUi = stype == 2 ? "Dress#Fashion" : "Dress#Weapon";
  staitcAttrs = GetItemAttrs(row);
  extendAttrs = row["extendAttrs"];
  flags = row["flags"];
  for (const Value& cond : row["conds"]) conds.push_back({int(cond["cond"].Int()), int(cond["value"].Int())});
}

std::optional<int> ItemCfg::GetLimit(int cond) const {
  // The first entry of a kind wins. An empty result means no such condition, which differs from a
  // condition with the value 0.
  for (const Cond& one : conds)
    if (one.cond == cond) return one.value;
  return {};
}

// The reference points into the cache. Later insertions into an unordered_map don't move its
// elements, so it stays valid while the entry exists.
const ItemCfgPtr& ItemData::GetItemConfig(int item_id) {
  // Stands in for null, so callers may read type 0 or an empty name without a check.
  static const ItemCfgPtr none = std::make_shared<ItemCfg>();
  if (item_id <= 0) return none;
  auto& list = Instance->item_config_list_;
  auto found = list.find(item_id);
  // Load can call this function again for item kUnknown and insert into the same map. That is
  // harmless to `found`, which is set anew from the result of emplace. Failures are stored as
  // well, so each unknown id is looked up and logged once.
  if (found == list.end()) found = list.emplace(item_id, Load(item_id)).first;
  // The entry itself is null when even item kUnknown has no row.
  return found->second ? found->second : none;
}

// The server may have items that this client doesn't know: they show as item kUnknown.
ItemCfgPtr ItemData::Load(int item_id) {
  constexpr int kUnknown = 2;
  Value row;
  std::string why;
  // An exception from the lookup is treated like a missing row, with its text added to the log.
  try {
    row = ConfigManager::Instance->GetItemConfig(item_id);
  } catch (const ScriptError& error) {
    why = error.what();
  }
  if (!row) {
    Log("there is no item", item_id, why);
    // Returning null for kUnknown itself ends the recursion, which would otherwise go on forever
    // if that row were missing.
    return item_id == kUnknown ? nullptr : GetItemConfig(kUnknown);
  }
  auto cfg = std::make_shared<const ItemCfg>(row);
  Engine::Get<Art>().Describe(ResPath::GetItem(cfg->icon), row["look"].Str(cfg->name), cfg->showQuality);
  return cfg;
}

// --- records ---

// Money and the like as items, for cells and tips.
// clang-format off
static constexpr std::pair<int, int> tagAwardItemIdDef[] = {
    {qatExp, 10}, {qatCoin, VIRTUAL_ITEM_COIN}, {qatCircleSoul, VIRTUAL_ITEM_XIANHUN},
    {qatBindGold, VIRTUAL_ITEM_BINDGOL}, {qatHonor, VIRTUAL_ITEM_HORNOR}, {qatBindCoin, 16}, {qatGold, 17},
    {qatZS, 18}, {qatBindZS, 19}, {qatRedDiamond, 20}, {qatToken, 21}, {qatMountExp, 22},
    {qatHonorVaule, 23}, {qatDreamValue, 24}, {qatGodGrain, 25}, {qatZhanGong, 26}, {qatJunGong, 27},
    {qatRingCrystal, 28}, {qatSwornValue, 29}, {qatInnerValue, 30}, {qatWuDaoItem, 31}, {qatEquipBack, 32},
    {qatGFBookValue, 33}, {qatGFSwordValue, 34}, {qatGFBloodValue, 35},
};
// clang-format on

int ItemData::GetVirtualItemId(int award_type) {
  // The result 0 means that the type isn't in the table; FormatItemData and ToItem both rely on
  // this.
  for (auto [type, item_id] : tagAwardItemIdDef)
    if (type == award_type) return item_id;
  return 0;
}

ItemPtr ItemData::CreateItemBaseVo(const ItemCfgPtr& cfg) {
  if (!cfg) return nullptr;
  auto item = std::make_shared<ItemDataWrapper>();
  item->item_id = cfg->item_id;
  // For a larger type the record's field stays as it was, so code that needs the kind should read
  // it from the configuration.
  if (cfg->type <= 0xFF) item->type = cfg->type;  // in messages the type is one byte
  if (cfg->icon > 0) item->icon = cfg->icon;
  item->quality = cfg->quality;
  return item;
}

ItemPtr ItemData::FormatItemData(const Value& award) {
  // Here the type decides before the id: 50 of qatGold become {id: 17, count: 50}. Any other award
  // goes to ToItem unchanged.
  int money = GetVirtualItemId(int(award["type"].Int()));
  return money ? ToItem({{"id", money}, {"count", award["count"]}}) : ToItem(award);
}

ItemPtr ItemData::ToItem(const Value& data) {
  // A finished record is returned as it is; the fields below are read only for ids and rows.
  if (ItemPtr item = data.As<ItemDataWrapper>()) return item;
  if (auto cfg = data.As<ItemCfg>()) return CreateItemBaseVo(cfg);
  // The id 0 gives an item without a name: callers that can't do with null pass row["id"].Int().
  if (!data) return nullptr;
  int64_t id = data.Int();  // 0 for a row
  // item_id goes before id, and the type is asked only when both are missing or 0. A row with just
  // the type qatBindCoin therefore becomes item 16.
  for (const char* field : {"item_id", "id"})
    if (!id) id = data[field].Int();
  if (!id) id = GetVirtualItemId(int(data["type"].Int()));

  ItemPtr item = CreateItemBaseVo(GetItemConfig(int(id)));
  // Set again because the configuration may be that of the unknown item or the empty one. The
  // record must keep the id that was asked for.
  item->item_id = id;
  // num goes before count; a row with neither stands for one piece.
  item->num = data["num"].Int(data["count"].Int(1));
  item->is_bind = data["is_bind"].Int(data["bind"].Int());
  item->fuseLv = data["fuseLv"].Int();
  item->lucky_value = data["lucky_value"].Int();
  item->killDragon = int(data["killDragon"].Int());
  item->dragonReborn = int(data["dragonReborn"].Int());
  item->zhuLongLv = int(data["zhuLongLv"].Int());
  item->yuhua = int(data["yuhua"]["grade"].Int());
  item->effectId = int(data["effectId"].Int());
  // These three are set only if the row has them, as GetLineName treats an absent stage or sex
  // differently from a given one.
  for (auto [field, number] : {std::pair("stage", &item->stage), {"star", &item->star}, {"sex", &item->sex}})
    if (data[field]) *number = int(data[field].Int());
  return item;
}

// --- names ---

// The name that a line of equipment gives to its item; "": that of the configuration.
std::string ItemData::GetLineName(const ItemDataWrapper& item, const ItemCfgPtr& cfg) {
  static constexpr Set staged{itHolyTurtle, itAncientHoly, itQiTian, itAoBing, itDemon};
  // Names that depend on the level start from 1, so an item with fuseLv 0 is named like one of
  // level 1.
  int type = cfg->type, stage = item.stage.value_or(0), level = item.fuseLv ? item.fuseLv : 1;
  if (staged(type)) {
    if (!item.stage || stage == 1) return "";
    std::string name;
    // Puts the stage in place of every 1 in the name: "Blade 1" at stage 3 becomes "Blade 3", at
    // stage 12 "Blade 12". A staged item whose name has no 1 looks the same at all stages.
    for (char c : cfg->name) name += c == '1' ? std::to_string(stage) : std::string(1, c);
    return name;
  }
  // Stands before the tests by type, so these two levels shape the name of whatever piece has
  // them. If both are set, dragonReborn gives the prefix and killDragon still gives the ending.
  if (item.killDragon || item.dragonReborn) {
    std::string prefix = item.dragonReborn ? DragonEquip::GetPrefix(item.dragonReborn) : L("KillDragon.Tip1");
    return prefix + cfg->name + Language("Common")["NumOrder"][item.killDragon].Str();
  }
  if (GetIsZZDragon(type)) return ZZDragon::GetShowName(cfg->stype ? cfg->stype : 1, cfg->suitId, level);
  if (GetIsZhenFa(type)) return ZhenFa::GetShowName(ZhenFa::GetSlotByType(cfg), cfg->suitId, level);
  if (GetIsSword(type)) return Sword::GetShowName(cfg->stype, cfg->suitId, level);
  if (GetIsGlove(type) && stage) return GloveEquip::GetShowName(cfg->stype, stage);
  if (GetIsRingWraith(type))
    return RingWraith::GetStageName(cfg->suitId, GlobalFunc::GetStageStar(item.fuseLv).stage);
  if (GetIsFlyUp(type) && stage) {
    // The sex comes from the record, else from the condition of the item, else from the main role:
    // GetItemSex returns -1 for any, which SexOr replaces.
    int sex = item.sex ? *item.sex : GetItemSex(cfg->id);
    return FlyUp::GetStageName(FlyUp::GetSlotById(cfg->id), stage, SexOr(sex));
  }
  return "";
}

std::string ItemData::GetItemShowName(const ItemPtr& item, const ItemCfgPtr& given) {
  const ItemCfgPtr& cfg = CfgOf(item, given);
  std::string name = item ? GetLineName(*item, cfg) : "";
  // The name of the line goes first, then that of the configuration, and a dash if both are empty,
  // so a label never gets an empty text.
  if (name.empty()) name = cfg->name;
  return name.empty() ? "-" : name;
}

std::string ItemData::FormatItemNameByCfg(const ItemCfgPtr& cfg) {
  return Format("{color;%06x;%s}", {cfg->color, cfg->name});
}

std::string ItemData::GetItemDesc(int item_id) {
  const ItemCfgPtr& cfg = GetItemConfig(item_id);
  if (!GetIsMedicaments(cfg->type) && !GetIsPotion(cfg->type)) return cfg->desc;
  // Medicines and potions may hold one text for each profession, parted by @. List counts from 1:
  // of "A@B@C" profession 2 reads "B", while a text without @ is the same for all.
  List<std::string> of_professions(Split(cfg->desc, "@"));
  return of_professions[of_professions.Count() > 1 ? RoleApi::GetRoleBaseProf() : 1];
}

Color3B ItemData::GetItemColor(int item_id) {
  uint32_t color = GetItemConfig(item_id)->color;
  // A value above 0xFFFFFF doesn't fit three colour bytes and is converted by way of its text.
  return color > 0xFFFFFF ? Str2C3b(UInt2Str(color)) : UInt2C3b(color);
}

Color3B ItemData::FormatNameColor(uint32_t rgb) { return Str2C3b(UInt2Str(rgb).substr(0, 6)); }

void ItemData::SetItemColorName(int item_id, const Node& label) {
  label.SetColor(GetItemColor(item_id)).SetText(GetItemName(item_id));
}

void ItemData::SetItemColorNameByData(const Node& label, const ItemPtr& item, const ItemCfgPtr& cfg) {
  // Without a record or with the id 0 the label keeps its former text and colour.
  if (item && item->item_id) label.SetColor(GetItemColor(item->item_id)).SetText(GetItemShowName(item, cfg));
}

int ItemData::GetZhuLongEffect(int level) {
  static const List<int> effects{101, 102, 103, 104, 105, 50, 51, 52, 106};
  // List counts from 1: level 1 gives 101, level 6 gives 50, and levels above 9 stay at the last
  // entry, 106. The level must be at least 1.
  return effects[std::min(level, 9)];
}

// --- attributes ---

Value ItemData::GetStaitcAttrs(const ItemCfgPtr& cfg, int job) {
  // Items with a SpePropId keep their whole list, whatever the profession.
  return cfg->SpePropId ? cfg->staitcAttrs : AddAttr(cfg->staitcAttrs, Value(), JobOr(job));
}

// Cached by item and profession, as the bag compares all its items with the worn ones.
int64_t ItemData::GetPlainScore(const ItemCfgPtr& cfg, int job) {
  // The job must already be resolved by JobOr. A key with job 0 would keep the score of whichever
  // profession the role had at that time.
  auto& scores = Instance->score_list_;
  // The job fills the upper 32 bits and the id the lower ones: job 2 and id 5 give 0x200000005, so
  // no two pairs meet as long as ids are positive.
  int64_t key = int64_t(job) << 32 | cfg->id;
  if (auto found = scores.find(key); found != scores.end()) return found->second;
  return scores[key] = GetAttrSetScore(GetStaitcAttrs(cfg, job), job);
}

int64_t ItemData::GetItemScore(const ItemCfgPtr& cfg, const ItemPtr& item, bool no_extra, int job) {
  if (!cfg) return 0;
  job = JobOr(job);
  // Only pieces with attributes of their own take the long way below. Their scores differ from
  // piece to piece under the same id, so they must not enter the cache.
  if (!item || no_extra || (!item->destiny && item->holyTigerAttr.empty())) return GetPlainScore(cfg, job);

  Value attrs = GetStaitcAttrs(cfg, job);
  if (item->destiny)
    for (int attr_id : {item->destiny_att1, item->destiny_att2}) {
      Value attr = attr_id ? Destiny::GetEquipRandomAttr(item->destiny, attr_id) : Value();
      if (attr) attrs = AddAttr(attrs, Value::List({attr}), job);
    }
  if (!item->holyTigerAttr.empty()) attrs = AddAttr(attrs, HolyEquip::GetTigerAttr(item), job);
  return GetAttrSetScore(attrs, job);
}

int64_t ItemData::GetItemScoreByData(const ItemPtr& item, bool no_extra, int job) {
  return item ? GetItemScore(GetItemConfig(item->item_id), item, no_extra, job) : 0;
}

int64_t ItemData::GetItemScoreById(int item_id) { return item_id ? GetItemScore(GetItemConfig(item_id)) : 0; }

// --- conditions of use ---

ItemData::LevelLimit ItemData::GetItemLevel(int item_id) {
  LevelLimit limit;
  // Conditions that the item lacks stay 0. If one occurs twice the last counts here, while
  // GetLimit takes the first.
  for (auto [cond, value] : GetItemConfig(item_id)->conds) {
    if (cond == ucLevel) limit.level = value;
    if (cond == ucMinCircle) limit.circle = value;
  }
  return limit;
}

int ItemData::GetItemJob(int item_id, bool stuff_as_any) {
  const ItemCfgPtr& cfg = GetItemConfig(item_id);
  return stuff_as_any && GetIsStuff(cfg->type) ? 0 : cfg->GetLimit(ucJob).value_or(0);
}

int ItemData::GetItemSex(int item_id) { return GetItemLimit(item_id, ucGender).value_or(-1); }

bool ItemData::CheckItemIsLimitUseByIdAndPlayTip(int item_id) {
  // True means that the role may not use the item. The search ends at the first unmet condition,
  // so only one tip appears even if both level and circle are too low.
  for (auto [cond, value] : GetItemConfig(item_id)->conds) {
    bool level = cond == ucLevel && value > RoleApi::GetRoleLevel();
    if (!level && !(cond == ucMinCircle && value > RoleApi::GetRoleCircle())) continue;
    SysMsgApi::ErrorRemind(L(level ? "LimitTip.Tip1" : "LimitTip.Tip2", {value}));
    return true;
  }
  return false;
}

bool ItemData::CheckItemCanUse(const ItemPtr& item, const ItemCfgPtr& given) {
  const ItemCfgPtr& cfg = CfgOf(item, given);
  return CanUseItemType(cfg->type) || !cfg->openUi.empty();
}

bool ItemData::GetItemUseLimit(int item_id) {
  auto& limits = Instance->item_use_limit_t;
  auto found = limits.find(item_id);
  // An item without an entry has no limit. An entry of 2 still allows use, 0 doesn't.
  return found != limits.end() && found->second <= 0;
}

bool ItemData::GetIsEquip(int item_id) {
  int type = GetItemConfig(item_id)->type;
  // Type 0, which the empty configuration has, is ruled out before the kinds are asked.
  return type && GetIsEquipType(type);
}

bool ItemData::GetIsBossTicket(int item_id) {
  for (const Value& row : Cfg("CallBossItemCfg"))
    if (row["nItemId"] == item_id) return true;
  return false;
}

// --- awards ---

template <class F>
static Value Filter(const Value& awards, F keep) {
  // Collects into a new table in the old order, so the given list, which may belong to a
  // configuration, keeps its rows.
  Value kept = Value::NewTable();
  for (const Value& award : awards)
    if (keep(award)) kept.Push(award);
  return kept;
}

// Only these awards carry the id of an item whose conditions can be asked; the filters by
// condition let all others through.
static bool IsItem(const Value& award) { return award["type"].Int() == qatEquipment; }

Value ItemData::GetJobAwards(const Value& awards, int job) {
  // The profession is settled once, before the loop, and not for each award.
  return Filter(awards, [job = JobOr(job)](const Value& award) {
    int of_item = IsItem(award) ? GetItemJob(int(award["id"].Int())) : 0;
    return !of_item || of_item == job;
  });
}

Value ItemData::GetSexAwards(const Value& awards, int sex) {
  return Filter(awards, [sex = SexOr(sex)](const Value& award) {
    int of_item = IsItem(award) ? GetItemSex(int(award["id"].Int())) : -1;
    // Compares with 0 and not for truth, since -1 stands for any sex and 0 for a real one.
    return of_item < 0 || of_item == sex;
  });
}

Value ItemData::GetJobAwards2(const Value& awards, int job) {
  return Filter(awards, [job = JobOr(job)](const Value& award) {
    int64_t own = award["job"].Int();
    return !own || own == job;
  });
}

Value ItemData::GetSexAwards2(const Value& awards, int sex) {
  // A row without the field takes the wanted sex as its default and so always matches.
  return Filter(awards, [sex = SexOr(sex)](const Value& award) { return award["sex"].Int(sex) == sex; });
}

PROVIDE(ItemApi::GetItemConfig, ItemData::GetItemConfig);
PROVIDE(ItemApi::GetItemJob, ItemData::GetItemJob);
PROVIDE(ItemApi::GetItemShowName, ItemData::GetItemShowName);
PROVIDE(ItemApi::ToItem, ItemData::ToItem);
PROVIDE(ItemApi::GetItemScoreByData, ItemData::GetItemScoreByData);
PROVIDE(ItemApi::GetItemDesc, ItemData::GetItemDesc);
PROVIDE(ItemApi::GetVirtualItemId, ItemData::GetVirtualItemId);

// A single award stays, whatever its profession: each role gets it, and its row would be empty.
static Value GetMyAwards(const Value& awards) {
  // The fields of the rows are applied first. Only if several awards remain do the conditions of
  // their items decide: of three pieces for professions 1, 2 and 3, a role of profession 2 keeps
  // the second.
  const Value own = ItemData::GetJobAwards2(ItemData::GetSexAwards2(awards));
  return own.Count() == 1 ? own : ItemData::GetJobAwards(own);
}
PROVIDE(ItemApi::GetMyAwards, GetMyAwards);
PROVIDE(ItemApi::GetZhuLongEffect, ItemData::GetZhuLongEffect);
