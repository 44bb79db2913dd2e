// VIP levels at the local server: payments raise them, and the role's deeds finish their quests.
#include "core/list.h"
#include "core/require.h"
#include "game/boss/wild/types.h"
#include "game/ring/types.h"
#include "game/shen_wei/api.h"
#include "game/vip/api.h"
#include "game/vip/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/forge.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// A player's VIP progress. Stages are completed by quests and are separate from the VIP level,
// which comes from payments alone. "awards" never passes "stage", and "told" is the last state
// sent, kept to avoid repeating it.
struct Vip {
  List<std::array<bool, 2>> gifts;  // taken: the exclusive one, today's
  double day = 0;                   // of today's gifts
  int stage = 0, awards = 0;        // completed, and claimed
  using Counts = std::array<int, VipQuest::CircleBoss + 1>;
  Counts counts{};  // deeds during the stage, by kind of quest
  std::tuple<int, uint32_t, Counts, int> told;
};

// Takes the last row whose need is met, so the rows must be in rising order. With needs of 10 and
// 100, a total of 50 gives level 1. A total below the first need gives 0.
int GetLevel(Player& player) {
  int level = 0;
  for (const Value& row : Cfg("VipConfig")["VipGrade"])
    if (row["needExp"].Int() <= player.Get<Charge>().total) level = int(row["vip"].Int());
  return level;
}

void TellLevel(Player& player) {
  const int level = GetLevel(player);
  // Set as a whole from the usual size and the level's extra cells, so calling this again does not
  // add them twice.
  player.Get<Bag>().cells =
      int(Cfg("BagConfig")["default"].Int() + Cfg("VipConfig")["VipGrade"][level]["bagAddGrid"].Int());
  player.SetAttr(ACTOR_VIP_POINT_L, double(player.Get<Charge>().total));
  if (player.attrs[ACTOR_VIP_GRADE] != level) player.SetAttr(ACTOR_VIP_GRADE, level);
}

void TellGifts(Player& player) {
  Lot<VipCmd::Taken, Char> gifts;
  for (int level = 1; level <= int(Cfg("VipConfig")["VipGrade"].Count()); ++level) {
    const auto [exclusive, today] = player.Get<Vip>().gifts[level];
    gifts.Push({Char(exclusive), Char(today)});
  }
  player.Send(VipCmd::kGifts, gifts, 0);
}

void BeginDay(Player& player) {
  Vip& vip = player.Get<Vip>();
  if (!player.Get<ServerCalendar>().IsNewDay(vip.day)) return;
  // Only today's gifts open again. The exclusive ones stay taken for good.
  for (size_t level = vip.gifts.Count(); level > 0; --level) vip.gifts.At(int64_t(level))[1] = false;
  TellGifts(player);
}

// Hands out a level's gift: kind 2 is today's, any other the exclusive one. All refusals come
// before the payment, and a refused request gets no answer.
void GiveGift(Player& player, int level, int kind) {
  const bool daily = kind == 2;
  Vip& vip = player.Get<Vip>();
  const Value row = Cfg("VipGiftConfig")["vipGift"][level], awards = row[daily ? "perDayAward" : "awards"];
  // "daily" also serves as the index: 0 for the exclusive gift, 1 for today's.
  if (!row || vip.gifts[level][daily] || !HasRoom(player, awards)) return;
  // Today's gift needs the VIP level, the exclusive one a completed stage. At level 5 with two
  // stages completed, the role can take daily gifts up to 5 but exclusive ones up to 2.
  if (daily ? level > GetLevel(player) : level > vip.stage) return;
  // Exclusive gifts go in order: that of level 3 needs those of 1 and 2 taken.
  for (int lower = 1; !daily && lower < level; ++lower)
    if (!vip.gifts[lower][0]) return;
  // Pay takes the diamonds, so it is the last condition. After it nothing may refuse the gift.
  if (!daily && !Pay(player, {{"type", 6}, {"count", row["needZs"]}})) return;
  vip.gifts.At(level)[daily] = true;
  Give(player, awards);
  player.Send(VipCmd::kTaken, level, kind);
}

// --- the quests ---

bool IsDone(Player& player, const Value& quest) {
  // What the numbers in "target" mean depends on the kind. For equipment, the first is the grade
  // and the second how many pieces need it, while a count of deeds may stand in either.
  const Value target = quest["target"];
  const int64_t first = target[1].Int(), second = target[2].Int();
  const Worn& worn = player.Get<Worn>();
  switch (quest["nType"].Int()) {
    case VipQuest::Level:
      // If the second number is set, the circle decides and the level in the first is not looked
      // at.
      return second ? player.attrs[ACTOR_CIRCLE] >= double(second)
                    : player.attrs[CREATURE_LEVEL] >= double(first);
    case VipQuest::Kill: return player.Get<Vip>().counts[VipQuest::Kill] >= second;
    case VipQuest::MaterialFB:
    case VipQuest::Pig: return player.Get<Vip>().counts[size_t(quest["nType"].Int())] >= first;
    case VipQuest::TrainingRoom: return ShenWeiMeasure::Get(player, ShenWeiQuest::Tower) >= first;
    case VipQuest::QiangHua:
      // At least ten slots must have reached this strength.
      return std::ranges::count_if(worn.strengths, [&](int level) { return level >= first; }) >= 10;
    case VipQuest::Equip:
      return std::ranges::count_if(worn.items, [&](const auto& item) {
               // An empty slot has no item to look up and does not count.
               return item.second && ItemRow(int(item.second->item_id))["stype"].Int() >= first;
             }) >= second;
    case VipQuest::GodEquip:
    case VipQuest::Seal: {
      constexpr int kSeals = 11, kLast = 16;  // slots; the first ten are those of equipment
      const bool seals = quest["nType"].Int() == VipQuest::Seal;
      // Both kinds of piece share one container. Slots below 10 count as equipment and 11 to 16 as
      // seals, while slot 10 counts for neither.
      return std::ranges::count_if(worn.gods, [&](const auto& item) {
               return (seals ? item.first >= kSeals && item.first <= kLast : item.first < 10) &&
                      StageOf(item.second) >= first;
             }) >= second;
    }
    case VipQuest::Ring:
    case VipQuest::Ring2: {
      Rings& rings = player.Get<Rings>();
      // Rings above kNormal are special ones. The first of them gives 0 and is read from the flame
      // ring's attribute, the next gives 1 and is found in rings.levels. For a normal ring the
      // difference would be negative, so it is held at 0 before it becomes unsigned.
      const size_t special = size_t(std::max<int64_t>(first - Rings::kNormal - 1, 0));
      if (first <= Rings::kNormal) return StageOf(rings.worn[int(first)]) >= second;
      return (special ? rings.levels.at(special) : player.attrs[ACTOR_FLAME_RING_LEVEL]) >= double(second);
    }
    // The remaining kinds are never done here, so a stage with such a quest is not completed.
    default: return false;
  }
}

// Works out the current stage's quests, moves on if all are done, and sends the state if it
// changed.
void TellStage(Player& player) {
  Vip& vip = player.Get<Vip>();
  const Value quests = Cfg("VipConfig")["VipTask"][vip.stage + 1]["taskLists"];
  uint32_t done = 0;
  int place = 0;
  // Each quest has the bit of its place in the list, and "place" ends as their number.
  for (const Value& quest : quests) done |= uint32_t(IsDone(player, quest)) << place++;
  // Three quests are done when the bits make 7. After the last stage there are no quests, and
  // without the check of "place" 0 would equal 0 and the stage would rise forever.
  if (place && done == (uint32_t(1) << place) - 1) {
    ++vip.stage;
    // Deeds count for one stage only. The next one is checked at once, since levels or equipment
    // may already fulfil it.
    vip.counts = {};
    return TellStage(player);
  }
  const std::tuple now(vip.stage, done, vip.counts, vip.awards);
  // This runs at each update, so an unchanged state must not be sent again.
  if (std::exchange(vip.told, now) == now) return;
  VipCmd::Stage stage{.completed = UChar(vip.stage),
                      .done = UInt(done),
                      .killed = UShort(std::min(vip.counts[VipQuest::Kill], 0xFFFF)),
                      .awards = UChar(vip.awards)};
  // Counts are cut to what a byte holds. Otherwise 300 would arrive as 44 and a finished quest
  // would look open.
  for (size_t i = 0; i < std::size(VipQuest::kCounted); ++i)
    stage.counts[i] = std::min(vip.counts[size_t(VipQuest::kCounted[i])], 0xFF);
  player.Send(VipCmd::kStage, stage);
}

// If the quest names a boss, only bosses in its scene count.
void CountKill(Player& player, Kill& kill) {
  // The stage has a single counter of kills. A kill that does not suit a quest with a named boss
  // therefore leaves it unchanged altogether, while without such a quest any kill counts.
  Vip& vip = player.Get<Vip>();
  for (const Value& quest : Cfg("VipConfig")["VipTask"][vip.stage + 1]["taskLists"]) {
    const Value target = quest["target"];
    if (quest["nType"].Int() != VipQuest::Kill || !target[3]) continue;
    const Value scene = WildBosses::GetScene(target[4], target[5]);
    if (!kill.is_boss || kill.at.scene_id != scene["nSceneId"].Int()) return;
  }
  ++vip.counts[VipQuest::Kill];
}

void GiveStageAward(Player& player) {
  Vip& vip = player.Get<Vip>();
  // Awards are claimed one at a time and in order, so the next is the one after those already
  // claimed.
  const Value row = Cfg("VipConfig")["VipTask"][vip.awards + 1];
  // If the award depends on the sex, sex 0 takes entry 1 and sex 1 entry 2. Otherwise entry 1 is
  // for both.
  const Value award = row["awards"][row["awardNeedSex"] ? int(player.attrs[ACTOR_SEX]) + 1 : 1];
  if (vip.awards >= vip.stage || !HasRoom(player, award)) return;
  ++vip.awards;
  Give(player, award);
  TellItems(player, award);
  // The number of claimed awards is part of the compared state, so this sends the new one.
  TellStage(player);
}

const Answers levels = Answers()
                           .Enter(&TellLevel)
                           .Day(&BeginDay)
                           .On(VipCmd::kAsk, &TellGifts)
                           .On(VipCmd::kTake, &GiveGift)
                           .Paid([](Player& player, int, int) { TellLevel(player); });
const Answers quests = Answers()
                           .Enter([](Player& player) {
                             // A client that has just entered does not know what was sent before.
                             // Forgetting it lets TellStage send the role's progress again.
                             player.Get<Vip>().told = {};
                             TellStage(player);
                           })
                           .Update([](Player& player, double) { TellStage(player); })
                           .On(VipCmd::kClaimStage, &GiveStageAward);
// The deeds are only counted here. The next update finds out whether they finish a quest.
const WorldEvents deeds =
    WorldEvents().Killed(&CountKill).Did([](Player& player, const std::string& deed, int, int) {
      if (deed == "dungeon") ++player.Get<Vip>().counts[VipQuest::MaterialFB];
      if (deed == "pig") ++player.Get<Vip>().counts[VipQuest::Pig];
    });

}  // namespace

// The first quest of this kind in the stage decides. The result is false both when it is done and
// when the stage has none.
bool HasOpenVipQuest(Player& player, int kind) {
  for (const Value& quest : Cfg("VipConfig")["VipTask"][player.Get<Vip>().stage + 1]["taskLists"])
    if (quest["nType"].Int() == kind) return !IsDone(player, quest);
  return false;
}
