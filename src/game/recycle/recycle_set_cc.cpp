/*
 * Decides which items of the bag can be melted, and which of these are ticked. A table ties
 * classes of items to a setting and to a rule for when a piece is spare; CheckOneBagItem applies
 * both, and GetSelectList then leaves out what is unticked. Settings are held by class in
 * set_data_, come from the server, change through Edit and go back when SendSetting is called.
 * Ticks are kept apart from them: the unticked pieces are stored on the device.
 */
#include "game/recycle/recycle_set_cc.h"

#include "engine/engine.h"
#include "engine/io/user_defaults.h"
#include "game/active/api.h"
#include "game/ancient_advance/api.h"
#include "game/bag/api.h"
#include "game/card_handle/api.h"
#include "game/exchange/api.h"
#include "game/fuse/api.h"
#include "game/recycle/api.h"
#include "game/recycle/commands.h"
#include "game/ring/api.h"
#include "ui/equip/equip_line.h"

namespace {

using Type = RecycleSetType;

// When the role no longer needs a piece. Worn: once the worn one is as good. Plain: the same, unless the
// piece was raised. WeaponActive, CardActive: once it is activated. RingWorn: like Worn, SpecialRing: once
// the role has one; both only for rings of the first stage.
enum Need { Worn, Plain, NotNeeded, WeaponActive, CardActive, RingWorn, SpecialRing };

// `kinds` tests the type of an item. With by_job, each profession has a choice of its own;
// otherwise the class uses that of profession 1 for everyone.
struct Kind {
  ItemKinds::Set kinds;
  Type type;  // None: without a setting
  Need need = Worn;
  bool by_job = false;
};
// The first row that fits an item is used, so the order matters where classes overlap. Rows can
// share a setting, as boss cards and god cards do.
constexpr Kind kKinds[] = {{ItemKinds::IsBaseEquipType, Type::Equip, Worn, true},
                           {ItemKinds::GetIsWingEquipTypeF, Type::WingVice, Worn, true},
                           {ItemKinds::GetIsWingEquipTypeG, Type::WingGod},
                           {ItemKinds::GetIsDestinyEquipTypeF, Type::DestinyVice, Worn, true},
                           {ItemKinds::GetIsDestinyEquipTypeG, Type::DestinyGod},
                           {ItemKinds::GetIsAncientSealType, Type::Seal, Worn, true},
                           {ItemKinds::GetIsAncientBaseType, Type::Ancient, Plain},
                           {ItemKinds::GetIsAncientMedalType, Type::None},
                           {ItemKinds::GetIsAncientChopType, Type::OfficeChop, NotNeeded},
                           {ItemKinds::GetIsMagical, Type::Magical, WeaponActive},
                           {ItemKinds::GetIsCardBossType, Type::BossCard, CardActive},
                           {ItemKinds::GetIsCardGodType, Type::BossCard, CardActive},
                           {ItemKinds::GetIsCardBeautyType, Type::BeautyCard, CardActive},
                           {ItemKinds::GetIsGodCardType, Type::BeautyCard, CardActive},
                           {ItemKinds::GetIsHolyTiger, Type::HolyTiger},
                           {ItemKinds::GetIsRingType, Type::None, RingWorn},
                           {ItemKinds::GetIsSpecialRing, Type::None, SpecialRing},
                           {ItemKinds::GetIsSamsara, Type::Samsara},
                           {ItemKinds::GetIsFriendship, Type::Sworn},
                           {ItemKinds::GetIsFaBaoEquip, Type::FaBao},
                           {ItemKinds::GetIsXinMo, Type::XinMo, Plain},
                           {ItemKinds::GetIsTianMo, Type::TianMo, Plain}};

bool IsSpare(const ItemPtr& item, const ItemCfg& cfg, Need need) {
  switch (need) {
    case NotNeeded: return true;
    case WeaponActive: return Active::GetActive(cfg.suitId);
    case CardActive: return CardHandle::CheckIsActiveByItem(cfg.id);
    case SpecialRing: return cfg.stype == 1 && Ring::GetSpecialStage(cfg.type) > 0;
    case Plain:  // melting would lose its levels
      if (item->fuseLv) return false;
      return IsSpare(item, cfg, Worn);
    case RingWorn:
      if (cfg.stype != 1) return false;
      [[fallthrough]];
    case Worn: {
      const EquipLine* line = EquipLine::Of(item);
      // A piece that belongs to no line can't be compared with a worn one, and is kept.
      return line && line->IsSpare(item);
    }
  }
  return false;
}

bool HoldsNow(const Value& entry) {
  const OtherData& days = *OtherData::Instance;
  // Both ends belong to the range: {5, 9} holds from 5 to 9.
  auto within = [](const Value& range, int value) {
    return value >= range[1].Int() && value <= range[2].Int();
  };
  // The first field found decides alone: an entry with `day` is not tested for `combineDay` as
  // well.
  if (entry["day"]) return within(entry["day"], days.GetOpenServerDays());
  if (entry["combineDay"]) return within(entry["combineDay"], days.GetCombineDays());
  if (entry["combineCount"]) return within(entry["combineCount"], days.GetCombindCount());
  if (entry["combine"])
    return days.CheckCombineDay(int(entry["combine"][1].Int()), int(entry["combine"][2].Int()));
  // An entry with none of these fields doesn't hold.
  return entry["aAdvanceOpen"] && (AncientAdvance::IsAdvanceGodOpen() || AncientAdvance::IsAdvanceTLOpen());
}

}  // namespace

void RecycleSetCC::RegisterAllProtocols() {
  RegisterProtocol(MeltCmd::kSettings, [this](const List<MeltSet>& sets) {
    // Replaces class by class, so a class that the message leaves out keeps its present setting.
    for (const MeltSet& set : sets) set_data_[RecycleSetType(int(set.type))] = set;
    Know();
  });
}

void RecycleSetCC::Init() {
  BaseProtocol::Init();
  constexpr double kWait = 10;
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
    // The event can come again; the old timer is dropped, so that one at most is waiting.
    CancelQuest(know_timer_);
    // If no settings have arrived after ten seconds, Know goes on with the defaults, as otherwise
    // auto-recycling would wait forever.
    if (!is_known_) know_timer_ = AddDelayTimer(ON(Know), kWait);
  });
}

// --- the settings ---

void RecycleSetCC::Know() {
  // Set before the events, as their listeners may ask IsKnown.
  is_known_ = true;
  OnChange();
  DispatchEvent(KNOWN);
}

void RecycleSetCC::OnChange() {
  FlushOpenByDef("Bag#Recycle");
  FlushOpenByDef("RecycleSet");
  DoRemindDelayTime("Recycle");
}

Value RecycleSetCC::GetSingleCfg(RecycleSetType type) {
  // The order in the table matters, as the first entry that holds now wins. If there is none,
  // CheckOneBagItem melts nothing of this class.
  for (const Value& entry : GetOneCfg(type)["defaultSet"])
    if (HoldsNow(entry)) return entry;
  return {};
}

RecycleSetCC::JobSet RecycleSetCC::GetJobSet(RecycleSetType type, int job) const {
  const auto found = set_data_.find(type);
  const MeltSet set = found == set_data_.end() ? MeltSet() : found->second;
  const Value usual = Cfg("BaseEquipMeltingConfig")["defaultNum"][type];
  // The default comes from the first source that has one: defaultNum for this profession,
  // defaultNum as a single number, the entry that holds now, and at last 1.
  const int num = int((usual[job] ? usual[job] : usual).Int(GetSingleCfg(type)["num"][job].Int(1)));
  // A flag of 0 means that the player hasn't touched the class. Its numbers are then ignored as
  // well, and so they are for a profession outside 1 to 3.
  if (!set.flag || job < 1 || size_t(job) > std::size(set.num))
    return {bool(GetOneCfg(type)["defaultChoose"]), num};
  // A stored number of 0 stands for the default, so a player can choose a profession without
  // fixing its stage.
  return {HasBit(uint32_t(set.flag), job + 1), set.num[job - 1] ? set.num[job - 1] : num};
}

std::vector<int> RecycleSetCC::GetChangeCfg(RecycleSetType type, int job) {
  const Value steps = GetOneCfg(type)["changeList"];
  const int64_t most = GetSingleCfg(type)["num"][job].Int(), gap = steps["gap"].Int();
  std::vector<int> nums;
  // Without a positive gap the loop wouldn't end. Start 2, gap 2 and a highest stage of 7 give 2,
  // 4 and 6.
  if (gap > 0)
    for (int64_t num = steps["start"].Int(); num <= most; num += gap) nums.push_back(int(num));
  return nums;
}

std::string RecycleSetCC::GetLabelStr(RecycleSetType type, int num) {
  const Value labels = Cfg("BaseEquipMeltingConfig")["labelStrEx"][type];
  return labels ? labels[num].Str() : std::to_string(num) + GetOneCfg(type)["tail"].Str();
}

// The first change to a class keeps the defaults of the other professions.
MeltSet& RecycleSetCC::Edit(RecycleSetType type) {
  // 15 is bit 0 with the three professions in bits 1 to 3. 1 is bit 0 alone: touched, but nothing
  // chosen.
  constexpr int kTouched = 1, kAllJobs = 15;
  MeltSet& set = set_data_[type];
  set.type = int(type);
  // Done at the first change only, so later edits keep what the player has chosen.
  if (!set.flag) set.flag = GetOneCfg(type)["defaultChoose"] ? kAllJobs : kTouched;
  changed_ = true;
  return set;
}

void RecycleSetCC::HandleToggle(RecycleSetType type, int job) {
  MeltSet& set = Edit(type);
  // Flips the profession's bit: from 15, profession 2 gives 15 ^ 4 = 11. Bit 0 is left alone, so
  // the flag can't fall back to 0, which would bring back the defaults.
  set.flag = int(set.flag) ^ 1 << job;
  OnChange();
}

void RecycleSetCC::HandleChange(RecycleSetType type, int job, int num) {
  Edit(type).num[job - 1] = num;
  OnChange();
}

int RecycleSetCC::GetGodGrainSet(int index) const {
  const auto found = set_data_.find(Type::GodGrain);
  // For god grains the three numbers are the choices of their page and not stages by profession. 0
  // is also the answer for an unknown index or before there is a setting.
  return found == set_data_.end() || index < 1 || index > 3 ? 0 : found->second.num[index - 1];
}

void RecycleSetCC::SetGodGrainSet(int index, int value) {
  // Unlike the other changes, this one refreshes no window; it marks the settings as changed for
  // the next SendSetting.
  if (index >= 1 && index <= 3) Edit(Type::GodGrain).num[index - 1] = value;
}

// Not before the server has sent its settings, as these would be overwritten.
void RecycleSetCC::SendSetting() {
  if (!changed_ || !is_known_) return;
  // Cleared here, so that closing a page again without a change sends nothing.
  changed_ = false;
  List<MeltSet> sets;
  // Unchanged classes are sent too, because the local server replaces its whole list with this
  // one.
  for (const auto& [type, set] : set_data_) sets.Push(set);
  SendProto(MeltCmd::kSave, sets);
}

// --- the items ---

bool RecycleSetCC::CheckOneBagItem(const ItemPtr& item) const {
  const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
  // Without a RecyId there are no awards. What is on offer in the exchange stays in the bag.
  if (!cfg->RecyId || ExchangeApi::IsOffered(item->series)) return false;
  // Common equipment that was raised or has luck is kept, whatever the settings say.
  if (ItemKinds::IsBaseEquipType(cfg->type) && (item->fuseLv > 0 || item->lucky_value > 0)) return false;
  const auto kind = std::ranges::find_if(kKinds, [&](const Kind& kind) { return kind.kinds(cfg->type); });
  if (kind == std::end(kKinds)) return false;
  // This one item goes by its need alone, even though its class has a setting.
  if (cfg->id == Cfg("CLIENT_GAME_GLOBAL_CFG")["charge_god"].Int(-1)) return IsSpare(item, *cfg, kind->need);
  if (kind->type == Type::None) return IsSpare(item, *cfg, kind->need);

  // Profession 0 means that the piece fits everyone.
  const int job = ItemData::GetItemJob(cfg->id), my_job = RoleData::Instance->GetRoleBaseProf();
  const int sex = ItemData::GetItemSex(cfg->id);
  if (!GetSingleCfg(kind->type)) return false;
  // A by_job piece goes by the setting of its own profession, or of the player's if it fits
  // everyone.
  const JobSet set = GetJobSet(kind->type, !kind->by_job ? 1 : job ? job : my_job);
  // The number is a highest stage only for these two needs. With 5, stages 1 to 5 can be melted;
  // for the other needs it is ignored.
  const bool has_stage = kind->need == Worn || kind->need == Plain;
  if (!set.chosen || (has_stage && cfg->stype > set.num)) return false;
  const bool is_mine = (!job || job == my_job) && (sex < 0 || sex == RoleData::Instance->GetRoleSex());
  // Compares by the order of RecycleSetType, so moving a class before or after DestinyGod changes
  // what is melted.
  const bool may_be_others = kind->type <= Type::DestinyGod || kind->type == Type::Ancient;
  // A piece for another profession or sex can go without a comparison, as the role can't wear it;
  // in the remaining classes it must be spare as well.
  return (may_be_others && !is_mine) || IsSpare(item, *cfg, kind->need);
}

std::vector<ItemPtr> RecycleSetCC::GetRecyclableList() const {
  std::vector<ItemPtr> list;
  const auto* bag = BagApi::GetItemDataList();
  // The bag can still be null, and the list is then empty.
  if (bag) std::ranges::copy_if(*bag, std::back_inserter(list), ON(CheckOneBagItem));
  return list;
}

// The device stores which pieces the player has unticked, as auto-recycling goes on with the next start.
static std::string UntickedKey() { return "unticked_" + std::to_string(RoleData::Instance->GetRoleID()); }
// With the id, as the local server counts its items anew with each start.
static std::string Mark(const ItemPtr& item) {
  // The commas at both ends keep a mark from being found inside a longer one: 12/5 is part of
  // 112/57, but ,12/5, is not part of ,112/57, at all.
  return "," + std::to_string(int(item->item_id)) + "/" + item->series.Key() + ",";
}
static bool IsUnticked(const ItemPtr& item) {
  return Engine::Get<UserDefaults>().getText(UntickedKey()).find(Mark(item)) != std::string::npos;
}

void RecycleSetCC::UpdateSelectList(const ItemPtr& item) {
  // The new state, opposite to the present one.
  const bool ticked = !GetIsSelect(item);
  // Needed for fusing material, which is unticked without any mark. Unticking leaves the entry in
  // place, since GetIsSelect looks at the mark first.
  if (ticked) ticked_.insert(item->series.Number());
  std::string unticked;  // only what is still in the bag
  // Writes the text anew from the bag: this item gets its new state, and the others keep theirs.
  // Marks of items that are gone drop out, so the text doesn't grow without end.
  for (const ItemPtr& one : *BagApi::GetItemDataList())
    if (one->series == item->series ? !ticked : IsUnticked(one)) unticked += Mark(one);
  Engine::Get<UserDefaults>().setText(UntickedKey(), unticked);
  FlushOpenByDef("Bag#Recycle");
}

// All items are ticked at first, except material for fusing.
bool RecycleSetCC::GetIsSelect(const ItemPtr& item) const {
  return !IsUnticked(item) && (ticked_.contains(item->series.Number()) || !Fuse::IsMaterial(item));
}

std::vector<ItemPtr> RecycleSetCC::GetSelectList() const {
  std::vector<ItemPtr> list = GetRecyclableList();
  // Asked anew on each call, so a tick or a setting changed meanwhile counts at once for the
  // reminder and for auto-recycling.
  std::erase_if(list, [this](const ItemPtr& item) { return !GetIsSelect(item); });
  return list;
}

PROVIDE(RecycleApi::GetGodGrainSet, RecycleSetCC::GetGodGrainSet);
PROVIDE(RecycleApi::SetGodGrainSet, RecycleSetCC::SetGodGrainSet);
PROVIDE(RecycleApi::SendSetting, RecycleSetCC::SendSetting);
