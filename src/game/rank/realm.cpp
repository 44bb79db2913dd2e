// Rankings at the local server: all players and townsfolk with their real values, and some rivals. The last rival has played for an hour,
// the first for days, so that a growing role gains places.
#include <algorithm>

#include "core/attribute_type.h"
#include "core/require.h"
#include "game/pet/types.h"
#include "game/rank/commands.h"
#include "net/messages/system_26.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

using enum RankCmd::Ranking;

struct Entry {
  int64_t id;
  std::string name, guild;
  int prof, sex, level, circle;
  int64_t value;
  bool is_me = false;
};

// The number by which a person is ranked, higher being better. The level rankings join circle and
// level: circle 7 at level 112 gives 7112, so one more circle outweighs the level as long as that
// stays below 1000.
int64_t ValueOf(const Person& who, int type) {
  switch (type) {
    case Wing: return int64_t(who.Attr(ACTOR_SWING_LEVEL));
    case ShenWei: return int64_t(who.Attr(ACTOR_SHENWEI_LV));
    case QiangHua: {  // of the strongest slot
      const List<int>& levels = who.memory->Get<Worn>().strengths;
      // An empty list has no greatest element to read, so it counts as 0, and GetList then leaves
      // the person out.
      return levels.Count() ? *std::max_element(levels.begin(), levels.end()) : 0;
    }
    // The office stands in the bits above the lowest 16.
    case Office: return int64_t(who.Attr(ACTOR_WARPATH_ID)) >> 16;
    case Pet: return who.memory->Get<PetState>().level;
    default: return int64_t(who.Attr(ACTOR_CIRCLE) * 1000 + who.Attr(CREATURE_LEVEL));
  }
}

// Builds the whole ranking afresh for each call, best first. The own place and the sent list both
// come from here, so they agree as long as nobody's values change in between.
std::vector<Entry> GetList(Player& player, int type) {
  std::vector<Entry> list;
  for (const Person* who : People::All(player)) {
    const int prof = int(who->Attr(ACTOR_PROF));
    const int64_t value = ValueOf(*who, type);
    // The types ZS, FS and DS (1 to 3) are also the profession numbers, so they can be compared
    // directly. A value of 0 means not ranked.
    if ((type >= ZS && type <= DS && prof != type) || value <= 0) continue;
    list.push_back({who->id, who->name, who->guild, prof, int(who->Attr(ACTOR_SEX)),
                    int(who->Attr(CREATURE_LEVEL)), int(who->Attr(ACTOR_CIRCLE)), value,
                    who->player == &player});
  }
  const char* const rivals[] = {"剑无痕", "云中鹤", "慕容雪", "叶知秋", "沈孤鸿",
                                "苏月白", "陆青崖", "燕归尘", "江照晚"};
  const bool is_level = type <= DS, is_class = is_level && type >= ZS;
  const int top = type == QiangHua ? 36 : 100;  // of slots; of wings, prestige and pets
  for (int i = 0; i < int(std::size(rivals)); ++i) {
    // The first rival has level 112 and circle 7, the ninth level 176 and circle 13. Professions
    // go round 1, 2, 3, so each class ranking gets three rivals.
    const int prof = 1 + i % 3, level = 112 + 8 * i, circle = level / 10 - 4;  // the highest at this level
    if (is_class && prof != type) continue;
    // Outside the level rankings a rival has 48 to 88 percent of the top: 48 to 88 of 100, or 17
    // to 31 of 36 for slots, rounded down.
    list.push_back({900001 + i, rivals[i], i % 2 ? "" : "凌云阁", prof, i % 2, level, circle,
                    is_level ? 1000 * circle + level : top * (48 + 5 * i) / 100});
  }
  // Stable, so equal values keep their order and people stand before rivals, who were added after
  // them.
  std::ranges::stable_sort(list, std::greater(), &Entry::value);
  return list;
}

// Searches the uncut list, so a role can learn that it is 60th although TellList sends 50 rows.
int GetPlace(Player& player, int type) {  // 0: not ranked
  const auto list = GetList(player, type);
  const auto me = std::ranges::find(list, true, &Entry::is_me);
  return me == list.end() ? 0 : int(me - list.begin()) + 1;
}

void TellMine(Player& player, CSMyselfRankingListDataReq& request) {
  const int type = request.rankinglist_type;
  player.Send(RankCmd::kMine, type, GetPlace(player, type));
}

void TellList(Player& player, int type, int) {
  constexpr size_t kMost = 50;
  auto list = GetList(player, type);
  // The minimum keeps resize from filling a short list up with blank entries.
  list.resize(std::min(list.size(), kMost));
  Lot<RankCmd::Entry> rows;
  for (const Entry& who : list)
    rows.Push({RoleId(who.id),
               Str(who.name),
               UChar(who.prof),
               UChar(who.sex),
               UInt(who.value),
               Short(who.level),
               Short(who.circle),
               Str(who.guild),
               {},
               {}});
  player.Send(RankCmd::kList, type, rows);
}

// Gives the title of a ranking to its first place, and more damage to the first places in prestige.
struct Honours {
  double rest = 0;  // seconds until the next check
  int prestige = 0;
};
void Honour(Player& player, double elapsed) {
  constexpr double kEach = 10;
  Honours& honours = player.Get<Honours>();
  // Starts at 0, so the first update checks at once; after that, about every ten seconds.
  if ((honours.rest -= elapsed) > 0) return;
  honours.rest = kEach;
  // The title is reported with true or false, so that losing the first place is told as well as
  // gaining it.
  for (const Value& row : Cfg("RankTitleConfig"))
    if (const int type = int(row["rankType"].Int()); row["fisrtTitleId"].Int() && type <= QiangHua)
      WorldEvents::TellDid(player, "title", int(row["fisrtTitleId"].Int()), GetPlace(player, type) == 1);

  const int place = GetPlace(player, ShenWei);
  // Stores the new place and compares the old one, so the attributes are set again only when the
  // place has changed.
  if (std::exchange(honours.prestige, place) == place) return;
  Value attrs = Value::NewTable();
  // A rate of 10 becomes a value of 1000. If no row covers the place, the table stays empty and is
  // still set below.
  for (const Value& row : Cfg("PrestigeSysConfig")["attackAddRate"])
    if (row["minLev"].Int() <= place && place <= row["maxLev"].Int())
      attrs.Push(
          {{"type", GAME_ATTRIBUTE_TYPE::DAMAGE_POWER}, {"value", 100 * std::stoi(row["addRate"].Str())}});
  SetLineAttrs(player, "Rank", attrs);
}

const Answers answers = Answers().On(&TellMine).On(RankCmd::kAsk, &TellList).Update(&Honour);

}  // namespace
