// Refining at the server.
#include "core/list.h"
#include "game/mount/types.h"
#include "game/shen_lian/shen_lian_line.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

struct Attr {
  int level = 0, index = 0;
};
struct Pos {
  int level = 1, exp = 0;
  Attr set;
  std::vector<Attr> found;
};
struct Refined {
  std::map<std::pair<int, int>, Pos> lines[2];  // by slot and position
  bool has_begun[2] = {};
};

int LevelOf(Player& player, int kind, int slot) {
  if (kind == ShenLianLine::Mount) return GetMountLevel(slot, int(player.attrs[CREATURE_LEVEL]));
  auto& worn = player.Get<Worn>().supreme;
  const auto piece = worn.find(slot);
  return piece == worn.end() ? 0 : StageOf(piece->second);
}

void TellGains(Player& player, int kind) {
  const ShenLianLine& line = ShenLianLine::Of(kind);
  Value sum = Value::NewTable();
  for (const auto& [at, pos] : player.Get<Refined>().lines[kind])
    if (line.GetUnlockLv(at.second) <= LevelOf(player, kind, at.first))
      AddAttrs(sum, line.GetAttrCfg(at.second, pos.set.level, pos.set.index));
  Gives(player, line.table, sum);
}

const OnWear pieces{[](Player& player) { TellGains(player, ShenLianLine::Supreme); }};

void Tell(Player& player, int kind) {
  const ShenLianLine& line = ShenLianLine::Of(kind);
  Body body{UChar(line.slots)};
  for (int slot = 1; slot <= line.slots; ++slot) {
    body.Add(UChar(ShenLianLine::kPositions));
    for (int place = 1; place <= ShenLianLine::kPositions; ++place) {
      const Pos& pos = player.Get<Refined>().lines[kind][{slot, place}];
      body.Add(Char(pos.level), Short(pos.exp), Char(pos.set.level), Char(pos.set.index),
               Char(int(pos.found.size())));
      for (const Attr& attr : pos.found) body.Add(Char(attr.level), Char(attr.index));
    }
  }
  player.Send(32, body);
  TellGains(player, kind);
}

bool PayFor(Player& player, const ShenLianLine& line, int level) {
  const Value price = line.GetConsume(level);
  if (!line.money) return Pay(player, price);
  const double left = player.attrs[line.money] - price[1]["count"].Num();
  if (!price || left < 0) return false;
  player.SetAttr(line.money, left);
  return true;
}

// One in ten is a lucky find: two levels higher. One in a hundred is four.
void Refine(Player& player, int kind, int slot, int place, Pos& pos) {
  const ShenLianLine& line = ShenLianLine::Of(kind);
  if (int(pos.found.size()) >= line.GetMaxAttr() || !PayFor(player, line, pos.level)) return;
  constexpr int kExp = 10;
  const int chance = int(random() % 100), luck = chance == 0 ? 2 : chance <= 10 ? 1 : 0;
  pos.exp += kExp * (1 + luck);
  for (int need = line.GetNeedExp(pos.level); need && pos.exp >= need; need = line.GetNeedExp(pos.level))
    pos.exp -= need, ++pos.level;
  if (!line.GetNeedExp(pos.level)) pos.exp = 0;
  player.Send(34, Char(slot), Char(place), Char(pos.level), Short(pos.exp));

  const Value library = line.GetPreviewAttr(place);
  const int prof = int(player.attrs[ACTOR_PROF]) % 10, level = 1 + int(random() % pos.level) + 2 * luck;
  std::vector<int> may;
  for (int index = 1; index <= int(library.Count()); ++index) {
    const Value row = library[index];
    if ((!row["job"].Int() || row["job"].Int() == prof) && row["showLev"].Int() <= level)
      may.push_back(index);
  }
  const Attr attr{level, may[random() % may.size()]};
  pos.found.push_back(attr);
  player.Send(35, Char(slot), Char(place), Char(attr.level), Char(attr.index), Char(luck));
}

// What is set takes the place of the one before, and is no longer among the finds.
void Answer(Player& player, int kind, int request, MsgReader& in) {
  enum { Open, Roll, Set, Delete, Clear };
  const int slot = in.Char(), place = in.Char(), index = request == Set || request == Delete ? in.Char() : 0;
  const ShenLianLine& line = ShenLianLine::Of(kind);
  if (slot < 1 || slot > line.slots || line.GetUnlockLv(place) > LevelOf(player, kind, slot)) return;
  Pos& pos = player.Get<Refined>().lines[kind][{slot, place}];
  if (request == Roll) return Refine(player, kind, slot, place, pos);
  if (request == Clear) {
    pos.found.clear();
    return player.Send(38, Char(slot), Char(place));
  }
  if (index < 1 || index > int(pos.found.size())) return;
  const Attr attr = pos.found[size_t(index) - 1];
  pos.found.erase(pos.found.begin() + index - 1);
  if (request == Set) {
    pos.set = attr;
    player.Send(36, Char(slot), Char(place), Char(attr.level), Char(attr.index));
    TellGains(player, kind);
  }
  player.Send(37, Char(slot), Char(place), Char(index));
}

void TellOther(Player& player, int kind, Person& who) {
  const ShenLianLine& line = ShenLianLine::Of(kind);
  Refined& theirs = who.Get<Refined>();
  if (!std::exchange(theirs.has_begun[kind], true))  // they have played for some time
    for (int slot = 1; slot <= line.slots; ++slot)
      for (auto [place, attr] : {std::pair{1, Attr{6, 1}}, {2, Attr{4, 5}}, {3, Attr{4, 7}}})
        theirs.lines[kind][{slot, place}].set = attr;
  Body body(UInt(who.id), UChar(line.slots));
  for (int slot = 1; slot <= line.slots; ++slot) {
    body.Add(UChar(ShenLianLine::kPositions));
    for (int place = 1; place <= ShenLianLine::kPositions; ++place) {
      const Attr set = theirs.lines[kind][{slot, place}].set;
      body.Add(UChar(set.level), UChar(set.index));
    }
  }
  player.Send(40, body);
}

Answers AnswersOf(int kind) {
  const ShenLianLine& line = ShenLianLine::Of(kind);
  Answers answers = Answers(line.sys).Enter([kind](Player& player) {
    Refined& refined = player.Get<Refined>();
    if (!std::exchange(refined.has_begun[kind], true)) {  // with some finds, and what the first steps cost
      constexpr double kFirst = 600;
      constexpr int kBoots = 10;  // that a new role wears
      refined.lines[kind][{kind == ShenLianLine::Mount ? 1 : kBoots, 1}] = {.set = {1, 1},
                                                                            .found = {{1, 1}, {1, 5}}};
      if (kind == ShenLianLine::Mount) player.SetAttr(ACTOR_MOUNT_EXP, kFirst);
    }
    Tell(player, kind);
  });
  for (int request = 1; request <= 4; ++request)
    answers.On(line.requests + request,
               [kind, request](Player& player, MsgReader& in) { Answer(player, kind, request, in); });
  return answers.On(line.requests + 5, [kind](Player& player, Person& who) { TellOther(player, kind, who); })
      .News(line.window, "open", {{"slot", kind == ShenLianLine::Mount ? 1 : 10}, {"pos", 1}});
}
const Answers supreme = AnswersOf(ShenLianLine::Supreme);
const Answers mounts =
    AnswersOf(ShenLianLine::Mount).News("ShenLianLookWin", "open", {{"kind", 0}, {"pos", 1}, {"lv", 1}});

const WorldNews news = WorldNews(ProtocolIDConst::Mount).Killed([](Player& player, Kill& kill) {
  player.SetAttr(ACTOR_MOUNT_EXP, player.attrs[ACTOR_MOUNT_EXP] + (kill.is_boss ? 50 : 2));
});

}  // namespace
