// Rankings at the local server: everybody with what they really have, and some rivals just above the player, so that whoever grows
// gains a place.
#include <algorithm>

#include "game/pet/types.h"
#include "realm/bag.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;

namespace {

enum Type { Level, ZS, FS, DS, Wing, ShenWei, Office, Pet, QiangHua };

struct Entry {
  int64_t id;
  std::string name, guild;
  int prof, sex, level, circle;
  int64_t value;
  bool is_me = false;
};

int64_t ValueOf(const Person& who, int type) {
  switch (type) {
    case Wing: return int64_t(who.Attr(ACTOR_SWING_LEVEL));
    case ShenWei: return int64_t(who.Attr(ACTOR_SHENWEI_LV));
    case QiangHua: {  // of the strongest slot
      const List<int>& levels = who.memory->Get<Worn>().strengths;
      return levels.Count() ? *std::max_element(levels.begin(), levels.end()) : 0;
    }
    case Office: return int64_t(who.Attr(ACTOR_WARPATH_ID)) >> 16;
    case Pet: return who.memory->Get<PetState>().level;
    default: return int64_t(who.Attr(ACTOR_CIRCLE) * 1000 + who.Attr(CREATURE_LEVEL));
  }
}

std::vector<Entry> GetList(Player& player, int type) {
  std::vector<Entry> list;
  for (const Person* who : People::All(player)) {
    const int prof = int(who->Attr(ACTOR_PROF));
    const int64_t value = ValueOf(*who, type);
    if ((type >= ZS && type <= DS && prof != type) || value <= 0) continue;
    list.push_back({who->id, who->name, who->guild, prof, int(who->Attr(ACTOR_SEX)),
                    int(who->Attr(CREATURE_LEVEL)), int(who->Attr(ACTOR_CIRCLE)), value,
                    who->player == &player});
  }
  const char* const rivals[] = {"剑无痕", "云中鹤", "慕容雪", "叶知秋", "沈孤鸿"};
  const bool is_level = type <= DS;
  for (int i = 0; i < 5; ++i) {
    const int prof = type >= ZS && type <= DS ? type : 1 + i % 3, level = 102 + 3 * i;
    list.push_back({900001 + i, rivals[i], i % 2 ? "" : "凌云阁", prof, i % 2, level, 3,
                    is_level ? 3000 + level : 8 + 9 * i});
  }
  std::ranges::stable_sort(list, std::greater(), &Entry::value);
  return list;
}

void TellMine(Player& player, MsgReader& in) {
  const int type = in.UChar();
  const auto list = GetList(player, type);
  const auto me = std::ranges::find(list, true, &Entry::is_me);
  player.Send(81, UChar(type), Int(me == list.end() ? 0 : me - list.begin() + 1));
}

void TellList(Player& player, MsgReader& in) {
  constexpr size_t kMost = 50;
  const int type = in.UChar();
  auto list = GetList(player, type);
  list.resize(std::min(list.size(), kMost));
  Body rows;
  for (const Entry& who : list)
    rows.Add(Body(UInt(who.id), Str(who.name), UChar(who.prof), UChar(who.sex), UInt(who.value),
                  Short(who.level), Short(who.circle), Str(who.guild), UChar(0), UInt(0)));
  player.Send(82, UChar(type), UChar(list.size()), rows);
}

const Answers answers = Answers(ProtocolIDConst::Fuben).On(71, &TellMine).On(72, &TellList);

}  // namespace
