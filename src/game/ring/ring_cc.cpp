/*
 * Keeps the client's picture of the role's rings and of those of a player being looked at, and
 * shows, makes and raises them. Rings sit by place in two arrays of the same layout, first the
 * normal ones, then the flame ring and the special ones, so the place of a levelled ring is its
 * number plus MaxPos + 1. Server messages and role attributes change the stored rings first; then
 * OnRings or OnLevels refreshes the lines, the window, the condition and the reminders. Init must
 * build the lines before either of them runs, as both call into them.
 */
#include "game/ring/ring_cc.h"

#include "game/browse/api.h"
#include "game/clientcmd/api.h"
#include "game/combine_server/api.h"
#include "game/popup/api.h"
#include "game/ring/api.h"
#include "game/ring/types.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/shen_wei/api.h"
#include "game/skill/api.h"
#include "game/vip/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/worn_list.h"
#include "ui/reward/offer.h"

using enum OBJ_ATTR::Key;

namespace {
// The pages of the window, in their order.
constexpr const char* kPages[] = {"",       "Palsy", "Revive", "Flame",   "Cut",
                                  "Defend", "Avoid", "Power",  "Dominate"};
constexpr const char* kReminds[] = {"", "PalsyCompound", "ReviveCompound", "FlameRingUp"};
constexpr const char* kSpecialRemind = "SpecialRingUp";
constexpr int kLevelsOfStage = 10;

// An empty slot only reacts while the bag has a ring for it.
struct RingLine : EquipLine {
  using EquipLine::EquipLine;
  void Press(int place) override {
    if (GetWorn(place) || !GetFitting(place).empty()) EquipLine::Press(place);
  }
  bool HasPlus() const override { return false; }
};

}  // namespace

void RingCC::RegisterAllProtocols() {
  RegisterProtocol(RingCmd::kAll, [this](const List<RingCmd::Ring>& rings) {
    // Slots count from 1, and OnRings runs once after the whole list rather than for each ring.
    for (int slot = 1; slot <= int(rings.Count()); ++slot) TakeRing(slot, rings[slot]);
    OnRings();
  });
  RegisterProtocol(RingCmd::kOne, [this](int slot, const RingCmd::Ring& ring) {
    TakeRing(slot, ring);
    OnRings();
  });
  RegisterProtocol(RingCmd::kMixed, [](bool has_worked, int, int made) {
    if (has_worked) PopupApi::ShowMade(made);
  });
  RegisterProtocol(RingCmd::kThrown, [this](int64_t sender, int64_t target) {
    if (SceneApi::IsPingbiRingAtk() || !Scene::Instance) return;
    PlayAtk(Scene::Instance->GetObjectByObjId(sender), Scene::Instance->GetObjectByObjId(target));
  });
  RegisterProtocol(RingCmd::kLevels, [this](const RingCmd::Levels& levels) {
    for (int slot = CutPos; slot <= DominatePos; ++slot) {
      // The server's array starts at the first special ring. The level is stored before OnLevels
      // is called, because that reads it back through GetSpecialLv.
      const int level = levels.of_ring[slot - CutPos], before = specials_[slot];
      specials_.Set(slot, level);
      if (level != before) OnLevels(slot);
    }
    Fire(EventSpecial);
  });
}

void RingCC::Init() {
  BaseProtocol::Init();
  // Only normal rings can be put on; those with levels are shown beside them.
  const auto name = [](int place) { return Language("Ring")["Name"][place].Str() + "戒"; };
  rings_ = New<RingLine>(
      EquipLine::Config{.kinds = ItemKinds::GetIsRingType,
                        .slots = [](const ItemCfg& cfg) { return std::vector{GetItemSlot(cfg.type)}; },
                        .worn = [this](int place) { return worn_[size_t(place)]; },
                        .wear = ON(SendDress),
                        .name = name,
                        .suits = {GetSuit(NormalSuit)},
                        .page = "Role",
                        .choose = "RoleEquipChange",
                        .remind = "RingCanEquip",
                        .has_early_dot = true,
                        .no_dots_abroad = true});
  seen_ = New<EquipLine>(EquipLine::Config{.worn = [this](int place) { return others_[size_t(place)]; },
                                           .name = name,
                                           .suits = {GetSuit(NormalSuit, true)},
                                           .page = "Browse"});
  Bind(BrowseApi::EventBrowse, ON(OnBrowse));
  for (int place = 1; place <= kRings; ++place) {
    const int ring = place - MaxPos - 1;  // below 0: a normal one
    // The special rings share one reminder, as kReminds ends with the flame ring.
    UpgradeLine::Config config{.views = {std::string("Ring#") + kPages[place]},
                               .remind = ring > Flame ? kSpecialRemind : kReminds[place],
                               .raises = ring >= 0};
    if (ring < 0) {
      config.next = [this, place](int) { return std::vector{GetCompound(place)}; };
      config.send = [this, place](const Upgrade& up, bool buys) { SendCompoundReq(place, up.row, buys); };
    } else {
      config.next = [this, ring](int) { return std::vector{GetUpgrade(ring)}; };
      config.send = [this, ring](const Upgrade&, bool) {
        ring == Flame ? SendUpFlame() : SendUpgradeSpecial(ring);
      };
    }
    ups_[place] = New<UpgradeLine>(std::move(config));
  }
  // The flame ring's level is a role attribute and is not in kLevels, so its changes have to be
  // caught here.
  OnRoleAttr({ACTOR_FLAME_RING_LEVEL}, [this] { OnLevels(Flame); });
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { OnLevels(Flame); });
  // Comes last, since OnLevels uses rings_ and ups_.
  OnLevels(Flame);
}

void RingCC::TakeRing(int slot, const RingCmd::Ring& told) {
  // A slot beyond the normal ones would overwrite a levelled ring, which shares the array.
  if (slot < 1 || slot > MaxPos) return;
  ItemPtr& ring = worn_[size_t(slot)];
  ring = MakePiece(told.item_id);
  if (ring) ring->is_bind = told.is_bind;
}

// The item is built from the table by stage, and the exact level is kept in strengthen_level,
// where OnLevels, GetState and GetSuit read it back. Level 0 gives null, which means that the ring
// is not owned.
ItemPtr RingCC::MakeSpecial(int ring, int level) {
  const ItemPtr item = level ? ItemData::ToItem(GetSpecialItem(ring, GetStage(level))) : nullptr;
  if (item) item->strengthen_level = level;
  return item;
}

std::vector<ItemPtr> RingCC::GetChatShowEquip() const {
  std::vector<ItemPtr> all;
  std::ranges::copy_if(worn_, std::back_inserter(all), [](const ItemPtr& ring) { return ring != nullptr; });
  return all;
}

void RingCC::OnBrowse() {
  for (int slot : {PalsyPos, RevivePos}) {
    const int item_id = BrowseApi::GetRing(slot);
    others_[size_t(slot)] = item_id ? ItemData::ToItem(item_id) : nullptr;
  }
  // Filled in the layout of worn_, so that GetState and GetSuit work for either player by choosing
  // the array.
  for (int ring = Flame; ring < kLevelled; ++ring) {
    const int level =
        ring == Flame ? int(BrowseApi::GetAttr(ACTOR_FLAME_RING_LEVEL)) : BrowseApi::GetSpecialRing(ring);
    others_[size_t(MaxPos + 1 + ring)] = MakeSpecial(ring, level);
  }
}

void RingCC::OnRings() {
  rings_->OnChange();
  for (int slot : {PalsyPos, RevivePos}) ups_[slot]->OnChange();
  FlushOpenByDef("Ring");
  CheckCondType("RingMaxLevel");
  for (const char* remind : {"RingWraithEvilActive", "RingWraithHolyActive"}) DoRemindDelayTime(remind);
}

void RingCC::OnLevels(int ring) {
  ItemPtr& worn = worn_[size_t(MaxPos + 1 + ring)];
  // The old level must be read before the item is replaced. The effect plays on a rise alone, and
  // with that ring's page open.
  const int before = worn ? worn->strengthen_level : 0, level = GetSpecialLv(ring);
  worn = MakeSpecial(ring, level);
  if (level > before && IsOpenByDef(std::string("Ring#") + kPages[MaxPos + 1 + ring])) PlayEffectOnceNew(33);
  rings_->OnChange();
  ups_[MaxPos + 1 + ring]->OnChange();
  FlushOpenByDef("Ring");
  CheckCondType("RingMaxLevel");
  for (const char* remind : {"RingWraithEvilActive", "RingWraithHolyActive"}) DoRemindDelayTime(remind, 3);
}

// --- the role's rings ---

int RingCC::GetSpecialLv(int ring) const {
  return ring == Flame ? RoleData::Instance->GetAttr<int>(ACTOR_FLAME_RING_LEVEL) : specials_[ring];
}

int RingCC::GetMaxLevel() const {
  int most = 0;
  for (int slot : {PalsyPos, RevivePos}) most = std::max(most, EquipLine::GetStage(GetSlotEquip(slot)));
  for (int ring = Flame; ring < kLevelled; ++ring) most = std::max(most, GetStage(GetSpecialLv(ring)));
  return most;
}

RingCC::State RingCC::GetState(int place, bool other) const {
  const int ring = place - MaxPos - 1;  // below 0: a normal one
  // An owned ring gives its own item and level, with level 0 for a normal one. Otherwise the
  // result starts with false and names the ring's first item from the table, so that there is
  // still an item to show.
  if (const ItemPtr item = (other ? others_ : worn_)[size_t(place)])
    return {true, int(item->item_id), ring < 0 ? 0 : int(item->strengthen_level)};
  const Value first = Cfg("RingOffsetCfg")["AllRingFirst"];  // normal ones, the flame ring, special ones
  const Value item = ring < 0 ? first[1][place] : ring == Flame ? first[2][1] : first[3][ring];
  return {false, int(item.Int()), 0};
}

// --- making and raising ---

Upgrade RingCC::GetCompound(int slot) const {
  const Value cfg = GetCompoundCfg(slot);
  const ItemPtr worn = GetSlotEquip(slot);
  // Starts as if nothing could be made: when no step begins with the worn ring, `to` stays the
  // worn one and no price is set.
  Upgrade up{.slot = 1, .name = cfg["name"].Str(), .from = worn, .to = worn};
  if (worn) up.attrs = ItemData::GetStaitcAttrs(ItemData::GetItemConfig(worn->item_id));
  for (const Value& step : cfg["allLev"]) {
    // Counted before the test, so rows start at 1 and the count stops at the matching step: with a
    // match on the third, row is 3, and this number is what SendCompoundReq gets.
    ++up.row;
    if (step["needTakeOnItem"].Int() != (worn ? int(worn->item_id) : 0)) continue;
    up.to = ItemData::ToItem(step["nItemId"].Int());
    up.next_attrs = ItemData::GetStaitcAttrs(ItemData::GetItemConfig(up.to->item_id));
    // With no ring to compare to, the new attributes times 0 give the same lines starting from
    // nothing.
    if (!worn) up.attrs = CommonDataManagerApi::MulAtt(up.next_attrs, 0);
    up.price = Value::List({{{"type", 0}, {"id", cfg["needItemId"]}, {"count", step["needCount"]}}});
    up.diamonds = int(cfg["buyPrice"]["count"].Int());
    if (RoleData::Instance->GetRoleLevel() < cfg["openLev"].Int())
      up.lack = L("Ring.Level", {cfg["openLev"]});
    break;
  }
  return up;
}

Upgrade RingCC::GetUpgrade(int ring) const {
  const Value cfg = Rings::GetCfg(ring);
  const int level = GetSpecialLv(ring);
  Upgrade up = Upgrade::OfLevel(cfg, level);
  up.price = Cost::FirstOf(up.price);
  up.name = GetName(MaxPos + 1 + ring);
  up.from = GetSpecialEquip(ring);
  const int last = kLevelsOfStage * int(cfg["item"].Count());
  // Shows the ring at the end of its next stage, not at the next level: level 15 is of stage 2 and
  // leads to 30. With 3 items the last level is 30, so level 25 also leads to 30. A ring not owned
  // leads to level 1.
  up.to = MakeSpecial(ring, level ? std::min(kLevelsOfStage * (GetStage(level) + 1), last) : 1);
  up.way = ring == Flame ? 15 : ring == PowerPos ? 54 : 31;
  if (GetCombindCount() < cfg["combineCount"].Int()) up.lack = L("Ring.Merges", {cfg["combineCount"]});
  // Set after the merges, so when both are lacking the role level is the one named.
  if (RoleData::Instance->GetRoleLevel() < cfg["openLev"].Int()) up.lack = L("Ring.Level", {cfg["openLev"]});
  return up;
}

// --- tables ---

int RingCC::GetSpecialSlot(int item_type) {
  // The position found is returned as the ring's number, so the order must be that of the numbers:
  // the flame ring is 0 and the cut ring 1. Other types give -1, which GetSpecialStage turns into
  // stage 0.
  constexpr int kTypes[] = {ItemKinds::itFlameRing, ItemKinds::itCutRing,   ItemKinds::itDefendRing,
                            ItemKinds::itAvoidRing, ItemKinds::itPowerRing, ItemKinds::itDominateRing};
  const auto* found = std::find(std::begin(kTypes), std::end(kTypes), item_type);
  return found == std::end(kTypes) ? -1 : int(found - kTypes);
}

std::string RingCC::GetName(int place) { return Language("Ring")["Name"][place].Str() + "之戒"; }

int RingCC::GetSpecialItem(int ring, int stage) {
  const Value items = Rings::GetCfg(ring)["item"];
  // Stages outside the table take the nearest item: with 3 items, stage 0 gives the first and
  // stage 5 the third.
  return int(items[std::max(std::min(stage, int(items.Count())), 1)].Int());
}

std::string RingCC::GetSpecialSkill(int ring, int stage) {
  stage = std::max(stage, 1);
  const Value cfg = Rings::GetCfg(ring), row = cfg["skillList"][stage];
  if (ring == Flame) return SkillApi::FormatSkillDesc(int(cfg["nSkillId"].Int()), stage);
  // The dominating ring may lack a row, because its number comes from the attributes of a level
  // instead.
  if (!row && ring != DominatePos) return "";
  const std::string text = Language("Ring")["Tip8"][ring].Str();
  switch (ring) {
    case CutPos: return Format(text, {row["nRate"], row["nValueRate"], row["nValue"]});
    case DefendPos: {
      const Value buff = GlobalFunc::GetBuffCfg(int(row["nBuffId"].Int()));
      return Format(text, {row["nRate"], 100 * buff["value"].Num(), buff["interval"]});
    }
    case AvoidPos: return Format(text, {row["nDropHp"], row["nValueRate"]});
    case PowerPos: return Format(text, {row["nRate"], row["nValueRate"]});
    default: {
      // The first level of the stage: stage 3 starts at (3 - 1) * 10 + 1 = 21.
      const Value level = cfg["allLev"][(stage - 1) * kLevelsOfStage + 1];
      return level ? Format(text, {Rings::GetAddRate(level["props"])}) : "";
    }
  }
}

ResPath::Anim RingCC::GetRingAnim(int ring, int stage) {
  constexpr int kMostStage = 10;
  stage = std::clamp(stage, 1, kMostStage);
  // The special rings look up the number of their model by stage; the flame ring uses the stage
  // itself.
  if (ring > Flame) stage = int(Rings::GetCfg(ring)["model"][stage]["id"].Int());
  switch (ring) {
    case CutPos: return ResPath::GetCutRingAnimPath(stage);
    case DefendPos: return ResPath::GetDefendRingAnimPath(stage);
    case AvoidPos: return ResPath::GetAvoidRingAnimPath(stage);
    case PowerPos: return ResPath::GetPowerRingAnimPath(stage);
    case DominatePos: return ResPath::GetDominateRingAnimPath(stage);
    default: return ResPath::GetFlameRingAnimPath(stage);
  }
}

Suit RingCC::GetSuit(int type, bool other) const {
  const bool normal = type == NormalSuit;
  // Slots are places for the normal suit but ring numbers for the others, so these need MaxPos + 1
  // added before they can index the arrays or the names: the cut ring, number 1, lies at place 4.
  const int first = normal ? int(PalsyPos) : type == CutDefend ? int(CutPos) : int(AvoidPos);
  return {.rows = [type] { return Rings::GetSuits(type); },
          .slots = {first, first + 1},
          .level =
              [this, normal, other](int slot) {
                const ItemPtr ring = (other ? others_ : worn_)[size_t(normal ? slot : MaxPos + 1 + slot)];
                return normal ? EquipLine::GetStage(ring) : GetStage(ring ? int(ring->strengthen_level) : 0);
              },
          .name = [normal](int slot,
                           int) { return Language("Ring")["Name"][normal ? slot : MaxPos + 1 + slot].Str(); },
          .title = [](int stage) { return L("Ring.Suit", {GlobalFunc::GetChinese(stage)}); },
          .hides_early = true};
}

bool RingCC::GetBuyState(int ring) const {
  if (ring < CutPos || !GameCondMgr::Instance->GetValue("CondId34")) return false;
  // Special rings go in pairs: 1 and 2 share row 1 of the offers, 3 and 4 share row 2. Within a
  // pair the odd ring asks for state 1 and the even one for state 2, so ring 3 uses state 1 and
  // row 2.
  const int place = ring % 2 ? 1 : 2;
  if (REWARD_STATE(CombineServer::GetRingState(place)) == REWARD_STATE::GOT) return false;
  const Value sold = Cfg("CombineSpecialRingDirPurCfg")["buySpeRinCfg"][(ring + 1) / 2];
  // The number of merges must be equal, so an offer ends with the next merge.
  return sold && sold["combineTimes"].Int() == GetCombindCount();
}

// A ball is reused once it is free, so the pool grows just to the largest number in flight at one
// time.
void RingCC::PlayAtk(SceneObj* sender, SceneObj* target) {
  for (auto& ball : atk_pool_)
    if (ball->IsFree()) return ball->DoAtk(sender, target);
  atk_pool_.push_back(New<RingSceneObj>());
  atk_pool_.back()->DoAtk(sender, target);
}

int RingCC::GetSpecialStage(int item_type) const {
  const int ring = GetSpecialSlot(item_type);
  return ring < 0 ? 0 : GetStage(GetSpecialLv(ring));
}

// The slot is ignored for the flame ring; for a special one it is the ring's number, not its
// place.
int RingCC::GetRingStage(int kind, int slot) const {
  enum Kind { Normal = 1, OfFlames };
  if (kind == Normal) return EquipLine::GetStage(GetSlotEquip(slot));
  return GetStage(GetSpecialLv(kind == OfFlames ? int(Flame) : slot));
}

static Value GetSpecialSkill(int ring, int level) {
  return {{"name", RingCC::GetName(RingCC::MaxPos + 1 + ring)},
          {"desc", RingCC::GetSpecialSkill(ring, RingCC::GetStage(level))}};
}
PROVIDE(Ring::GetSpecialSkill, GetSpecialSkill);
PROVIDE(Ring::GetChatShowEquip, RingCC::GetChatShowEquip);
PROVIDE(Ring::GetMaxLevel, RingCC::GetMaxLevel);
PROVIDE(Ring::GetRingStage, RingCC::GetRingStage);
PROVIDE(Ring::GetSpecialStage, RingCC::GetSpecialStage);
static const ShenWeiQuest prestige[] = {
    {ShenWeiQuest::PalsyRing, [](int64_t) { return RingCC::Instance->GetRingStage(1, RingCC::PalsyPos); }},
    {ShenWeiQuest::ReviveRing, [](int64_t) { return RingCC::Instance->GetRingStage(1, RingCC::RevivePos); }}};

// Normal rings count by their stage, the others by their level.
static int64_t GetLevelByVipTask(const Value& target) {
  const int ring = int(target[1].Int());
  // The target is a place: 4 becomes 4 - 2 - 1 = 1, the cut ring.
  return ring <= RingCC::MaxPos ? RingCC::Instance->GetRingStage(1, ring)
                                : RingCC::Instance->GetSpecialLv(ring - RingCC::MaxPos - 1);
}
static const VipQuest vip_quests[] = {{VipQuest::Ring, &GetLevelByVipTask},
                                      {VipQuest::Ring2, &GetLevelByVipTask}};

static const DevWords words{DevWords::At, {{"@ring", "the flame ring strikes the target", [] {
                                              if (SceneObj* target = GuajiCtrl::Instance->GetTargetObj())
                                                RingCC::Instance->PlayAtk(Scene::Instance->GetMainRole(),
                                                                          target);
                                            }}}};
