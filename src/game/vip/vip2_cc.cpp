/*
 * Keeps the client's picture of the VIP quest stages and turns it into texts, red dots and ways to
 * go. OnState replaces the state with each server message, then refreshes the window, the reminder
 * and the quest panel. Everything else joins that state with the rows of VipConfig, where a quest
 * is a kind and a target whose numbers mean something different for each kind. The offer at the
 * end puts the same answers into the quest panel and claims an award or opens the window.
 */
#include "game/boss/api.h"
#include "game/boss/wild/types.h"
#include "game/quest/api.h"
#include "game/vip/vip_cc.h"

void Vip2CC::RegisterAllProtocols() { RegisterProtocol(VipCmd::kStage, ON(OnState)); }

// The fields are stored before the three notifications, since the listeners read them back through
// the getters.
void Vip2CC::OnState(const VipCmd::Stage& stage) {
  stages_done_ = stage.completed;
  questFlag_ = stage.done;
  awardGotCount_ = stage.awards;
  counts_[VipQuest::Kill] = stage.killed;
  // The message carries bare numbers; their place in kCounted tells the kind. A changed order
  // there would credit counts to the wrong quests.
  for (size_t i = 0; i < std::size(VipQuest::kCounted); ++i) counts_[VipQuest::kCounted[i]] = stage.counts[i];
  // The page has no special case for "select", so it redraws without leaving the tab the player is
  // on.
  FlushOpenByDef("Vip#Vip", 0, "select");
  DoRemind("VipFreeGift");
  Fire(Quest::EventUpdate);
}

// Finds the stage by its `vip` field, not by its position. The result is nil past the last stage.
Value Vip2CC::GetQuestCfgByLevel(int stage) {
  for (const Value& row : Cfg("VipConfig")["VipTask"])
    if (row["vip"].Int() == stage) return row["taskLists"];
  return {};
}

Value Vip2CC::GetQuestAward(int stage) {
  const Value row = Cfg("VipConfig")["VipTask"][stage];
  // Awards count from 1 and sexes from 0: sex 1 takes the second award. Without awardNeedSex
  // everyone gets the first.
  return row["awards"][row["awardNeedSex"] ? RoleData::Instance->GetRoleSex() + 1 : 1];
}

// The first quest of that kind decides. If the stage has none, the answer is false for both values
// of `finished`, so "not finished" does not mean "open".
bool Vip2CC::HasQuest(int kind, bool finished) const {
  int index = 0;
  for (const Value& quest : GetQuestCfgByLevel(GetStage()))
    if (++index; quest["nType"].Int() == kind) return GetQuestFinishByIndex(index) == finished;
  return false;
}

// Counts the stage whose award comes next, which lags behind GetStage while an award waits. With
// one stage completed and no award taken it reports stage 1 as full, though the flags already
// describe stage 2. After the claim it counts stage 2 by its flags.
Vip2CC::Count Vip2CC::GetQuestCount() const {
  const Value quests = GetQuestCfgByLevel(awardGotCount_ + 1);
  // No stage is left, so the defaults stand: 0 of 4.
  if (!quests) return {};
  Count count{.all = int(quests.Count())};
  if (CheckCanGetAward()) count.done = count.all;  // the flags belong to the next stage already
  for (int index = 1; index <= count.all && !CheckCanGetAward(); ++index)
    count.done += GetQuestFinishByIndex(index);
  return count;
}

// Takes the quests in the order of the config. Empty when all are finished or the stage has no
// row.
std::string Vip2CC::GetNextQuestTxt() const {
  int index = 0;
  for (const Value& quest : GetQuestCfgByLevel(GetStage()))
    if (!GetQuestFinishByIndex(++index)) return GetQuestTxt(quest);
  return "";
}

bool Vip2CC::CanShowQuest() const {
  const Value cfg = Cfg("VipConfig");
  // Compares awards, not completed stages, so the panel keeps the offer until the last award has
  // been claimed.
  return RoleData::Instance->GetRoleLevel() >= cfg["openLev"].Int() &&
         awardGotCount_ < int(cfg["VipTask"].Count());
}

// --- one quest: {nType, target} ---

int64_t Vip2CC::GetProgress(const Value& quest) const {
  // Progress has three sources, tried in this order: the role's own attributes, the counts from
  // the server, and the functions in VipQuest::All. A kind found in none of them has 0.
  const int kind = int(quest["nType"].Int());
  const Value target = quest["target"];
  const RoleData& role = *RoleData::Instance;
  switch (kind) {
    // The second number wins: {0, 4} measures circles, {80, 0} measures the level.
    case VipQuest::Level: return target[2].Int() ? role.GetRoleCircle() : role.GetRoleLevel();
    case VipQuest::Wing: return role.GetAttr(OBJ_ATTR::ACTOR_SWING_LEVEL);
    // Gives 0 or 1, to match the need of 1 in GetQuestTxt.
    case VipQuest::Guild: return role.GetAttr(OBJ_ATTR::ACTOR_GUILD_ID) > 0;
    default: break;
  }
  if (const auto count = counts_.find(kind); count != counts_.end()) return count->second;
  const auto known = VipQuest::All().find(kind);
  return known == VipQuest::All().end() ? 0 : known->second(target);
}

std::string Vip2CC::GetQuestTxt(const Value& quest) const {
  const int kind = int(quest["nType"].Int());
  const Value t = quest["target"], words = Language("Vip");
  const int64_t have = GetProgress(quest);
  // Appends colour, progress and need behind the leading values. The QuestTip texts take their
  // values by this order, so a new value belongs in front.
  auto text = [have](int tip, Args values, int64_t need) {
    values.insert(values.end(), {GlobalFunc::GetColorStr(need <= have), have, need});
    return L("Vip.QuestTip" + std::to_string(tip), values);
  };
  // Levels, of which ten are a stage. `values` are before them, `more` behind the needed one.
  auto in_stages = [have](int tip, Args values, int64_t need, const Args& more = {}) {
    // Only the display is split into stage and star; the colour still compares the plain levels.
    const auto wanted = GlobalFunc::GetStageStar(int(need)), now = GlobalFunc::GetStageStar(int(have));
    values.insert(values.end(), {wanted.stage, wanted.star});
    values.insert(values.end(), more.begin(), more.end());
    values.insert(values.end(), {GlobalFunc::GetColorStr(need <= have), now.stage, now.star});
    return L("Vip.QuestTip" + std::to_string(tip), values);
  };
  constexpr int kAllSlots = 10;
  const int64_t first = t[1].Int(), second = t[2].Int();
  switch (kind) {
    case VipQuest::Level: return second ? text(2, {second}, second) : text(1, {first}, first);
    // The order is swapped for the text: {1, 6, 71} passes 6, then 1, and needs 6. The 71 is only
    // used by GoToQuestByType.
    case VipQuest::Equip: return text(3, {second, first}, second);
    // Both tips get the name, even when it is missing, so that the other values keep their places.
    case VipQuest::Kill: return text(t[3] ? 4 : 8, {t[3].Str(), second}, second);
    case VipQuest::Wing: return in_stages(5, {}, first);
    case VipQuest::Seal: return text(6, {first, second}, second);
    case VipQuest::GodEquip: return text(7, {first, second}, second);
    case VipQuest::Guild: return text(9, {}, 1);
    case VipQuest::MaterialFB: return text(10, {first}, first);
    case VipQuest::InnerQuest: return text(12, {first}, first);
    // The target's number is only shown. The need is the count of slots, not part of the target.
    case VipQuest::QiangHua: return text(13, {first}, kAllSlots);
    case VipQuest::Mining: return text(14, {first}, first);
    case VipQuest::Destiny: return in_stages(15, {words["QuestSub2"][first]}, second);
    case VipQuest::Ring: return text(16, {second, words["QuestSub3"][first]}, second);
    case VipQuest::DragonEquip: return text(17, {first, second}, second);
    case VipQuest::ChuanShiEquip: return text(18, {first, second}, second);
    case VipQuest::Pig: return text(19, {first}, first);
    case VipQuest::TrainingRoom: return text(20, {first}, first);
    // The ring's name stands behind the wanted level here, which is what `more` is for.
    case VipQuest::Ring2: return in_stages(21, {}, second, {words["QuestSub4"][first]});
    case VipQuest::VipBoss:
    case VipQuest::DominionBoss:
    case VipQuest::PrivilegeBoss:
    // These four share a tip and differ by a word looked up by kind, not by target.
    case VipQuest::CircleBoss: return text(11, {words["QuestSub1"][kind], first}, first);
    default: return "";
  }
}

// The position is the ring's number in the target, from 1. It must stay above kWindows, which
// copies it during start-up.
static const std::vector<const char*> kRings{"Ring#Palsy",  "Ring#Revive", "Ring#Flame", "Ring#Cut",
                                             "Ring#Defend", "Ring#Avoid",  "Ring#Power", "Ring#Dominate"};
// The windows in which quests are done. Of several windows the target's first number selects one.
static const std::map<int, std::vector<const char*>> kWindows{
    {VipQuest::Wing, {"Wing"}},
    {VipQuest::Seal, {"AncientUp#Seal"}},
    {VipQuest::GodEquip, {"AncientUp#Mix"}},
    {VipQuest::Guild, {"Guild"}},
    {VipQuest::VipBoss, {"Boss#VIPBoss"}},
    {VipQuest::QiangHua, {"Equipment#Strength"}},
    {VipQuest::Mining, {"Mining"}},
    {VipQuest::Destiny, {"Destiny#Dragon", "Destiny#Tiger", "Destiny#Bird", "Destiny#Turtle"}},
    {VipQuest::Ring, kRings},
    {VipQuest::Ring2, kRings},
    {VipQuest::DragonEquip, {"KillDragon#Mix"}},
    {VipQuest::ChuanShiEquip, {"AncientUp#Ancient"}},
    {VipQuest::TrainingRoom, {"TrainingRoom#Room"}},
    {VipQuest::DominionBoss, {"GodEquipComing#Dominion"}},
    {VipQuest::PrivilegeBoss, {"GodEquipComing#Privilege"}},
    {VipQuest::CircleBoss, {"Boss#CircleBoss"}}};
// The transfer points to other quests, by their names in CLIENT_GAME_GLOBAL_CFG.
static const std::map<int, const char*> kPoints{{VipQuest::MaterialFB, "dungeonPointIndex"},
                                                {VipQuest::InnerQuest, "innerQuestIndex"},
                                                {VipQuest::Pig, "pigPointIndex"}};

static void GoToKill(const Value& target) {
  // For a target like {0, 1, name, 2, 1} the last two numbers give the scene to select. Without a
  // name the window just opens.
  if (target[3])  // a certain boss, in a scene of the wilds
    Boss::WildBossSelect(WildBosses::GetNumber(target[4], target[5]));
  Feature::OpenViewByDef("Boss#WildBoss#Wild");
}

// Kinds with rules of their own are handled first, then transfer points, then windows. A kind
// found nowhere does nothing.
void Vip2CC::GoToQuestByType(const Value& quest, const Node& anchor) {
  const int kind = int(quest["nType"].Int());
  const Value t = quest["target"];
  const auto show_ways = [&](int usual) {
    // A third number in the target overrides the usual way: {1, 6, 71} leads to 71, {1, 6} to 73.
    GlobalFunc::HandleLink({{"way", t[3].Int(usual)}}, anchor, {}, 360, 65);
  };
  if (kind == VipQuest::Level) return t[1].Int() ? show_ways(83) : void(OpenViewByDef("Role#ZhuanSheng"));
  if (kind == VipQuest::Equip) return show_ways(73);
  if (kind == VipQuest::Kill) return GoToKill(t);
  if (const auto point = kPoints.find(kind); point != kPoints.end())
    return GlobalFunc::TransferTo(int(Cfg("CLIENT_GAME_GLOBAL_CFG")[point->second].Int()));
  const auto windows = kWindows.find(kind);
  if (windows == kWindows.end()) return;
  // With a single window the target's number means something else and is ignored. With several,
  // {3, 10} opens the third.
  const size_t count = windows->second.size(), chosen = count > 1 ? size_t(t[1].Int()) : 1;
  // Rejects 0 and numbers past the list; a negative one has become huge by the conversion and
  // fails as well.
  if (chosen >= 1 && chosen <= count) OpenViewByDef(windows->second[chosen - 1]);
}

// Binds the functions of the public header to the members here, so that other modules, such as the
// scene of the god domain, can ask without knowing Vip2CC.
PROVIDE(VipApi::HasFinishedQuest, Vip2CC::HasFinishedQuest);
PROVIDE(VipApi::HasOpenQuest, Vip2CC::HasOpenQuest);
PROVIDE(VipApi::CanAutoUseExpItem, Vip2CC::CanAutoUseExpItem);
PROVIDE(VipApi::CanAutoUseExpAndYB, Vip2CC::CanAutoUseExpAndYB);

// In the quest panel: the current stage, or its award to claim.
static const QuestOffer stage{
    {.type = QuestType::Vip,
     .can_show = [] { return Vip2CC::Instance && Vip2CC::Instance->CanShowQuest(); },
     .title =
         [] {
           // This and the two functions below use Instance unchecked; can_show is the one that
           // tests it.
           const Vip2CC::Count count = Vip2CC::Instance->GetQuestCount();
           return L("Vip.QuestTitle", {count.done, count.all});
         },
     .target =
         [] {
           const Vip2CC& cc = *Vip2CC::Instance;
           return cc.CheckCanGetAward() ? L("Vip.QuestAward") : cc.GetNextQuestTxt();
         },
     .go =
         [] {
           Vip2CC& cc = *Vip2CC::Instance;
           // Each call claims one award. "stage" makes the window jump to the tab of the current
           // stage.
           cc.CheckCanGetAward() ? cc.SendGetAward() : Feature::OpenFlushByDef("Vip#Vip", 0, "stage");
         }}};
