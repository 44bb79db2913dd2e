// Refining at the local server.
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
  // Reading with [] creates a missing position at level 1 with nothing set, so no separate setup
  // is needed.
  std::map<std::pair<int, int>, Pos> lines[2];  // by slot and position
  // By kind. Set when a line's starting state has been given, so that it is given only once.
  bool has_begun[2] = {};
};

// The level that unlock levels are compared with: a mount's own level, or the stage of the supreme
// piece worn in the slot, 0 without one.
int LevelOf(Player& player, int kind, int slot) {
  if (kind == ShenLianLine::Mount) return GetMountLevel(slot, int(player.attrs[CREATURE_LEVEL]));
  auto& worn = player.Get<Worn>().supreme;
  const auto piece = worn.find(slot);
  return piece == worn.end() ? 0 : StageOf(piece->second);
}

// Sums the set attributes anew instead of adding differences. A position that closes because its
// slot's level fell keeps its attribute but adds nothing until it opens again.
void TellGains(Player& player, int kind) {
  const ShenLianLine& line = ShenLianLine::Of(kind);
  Value sum = Value::NewTable();
  for (const auto& [at, pos] : player.Get<Refined>().lines[kind])
    if (line.GetUnlockLv(at.second) <= LevelOf(player, kind, at.first))
      AddAttrs(sum, line.GetAttrCfg(at.second, pos.set.level, pos.set.index));
  SetLineAttrs(player, line.table, sum);
}

// Another piece can open or close positions without any refining, so the sum must follow.
const OnWear pieces{[](Player& player) { TellGains(player, ShenLianLine::Supreme); }};

ShenLianCommands::Attr ToWire(const Attr& attr) { return {UChar(attr.level), UChar(attr.index)}; }

// Sends a line's whole state. Closed positions are included, as the client finds each one by its
// place in the list.
void Tell(Player& player, int kind) {
  const ShenLianLine& line = ShenLianLine::Of(kind);
  Lot<Lot<ShenLianCommands::Pos>> all;
  for (int slot = 1; slot <= line.CountSlots(); ++slot)
    for (int place = 1; place <= ShenLianLine::kPositions; ++place) {
      const Pos& pos = player.Get<Refined>().lines[kind][{slot, place}];
      all.At(slot).Push({Char(pos.level), Short(pos.exp), ToWire(pos.set), {}});
      // The position was pushed with an empty list just before, so At(place) is that same one.
      for (const Attr& attr : pos.found) all.At(slot).At(place).found.Push(ToWire(attr));
    }
  player.Send(line.cmd.all, all);
  TellGains(player, kind);
}

// One found attribute in ten is two levels higher, one in a hundred four.
void Refine(Player& player, const ShenLianLine& line, int slot, int place, Pos& pos) {
  // The order matters: a full position is turned down before Pay is called.
  if (int(pos.found.size()) >= line.GetMaxAttr() || !Pay(player, line.GetConsume(pos.level))) return;
  constexpr int kExp = 10;
  // Of the values 0 to 99, 0 gives luck 2, 1 to 10 give luck 1, and the rest 0. Luck also
  // multiplies the experience: 10, 20 or 30.
  const int chance = int(random() % 100), luck = chance == 0 ? 2 : chance <= 10 ? 1 : 0;
  pos.exp += kExp * (1 + luck);
  // One refining can pass several levels. With 15 experience, a gain of 30 and a need of 20 at
  // both levels, 45 becomes 25, then 5, two levels higher. A need of 0 marks the top and ends the
  // loop.
  for (int need = line.GetNeedExp(pos.level); need && pos.exp >= need; need = line.GetNeedExp(pos.level))
    pos.exp -= need, ++pos.level;
  if (!line.GetNeedExp(pos.level)) pos.exp = 0;
  player.Send(line.cmd.refined, slot, place, pos.level, pos.exp);

  const Value library = line.GetPreviewAttr(place);  // in the order of the attributes of each level
  // Uses the level just reached, which is at least 1, so the remainder is defined. At position
  // level 3 with luck 1, the attribute gets level 3 to 5.
  const int prof = int(player.attrs[ACTOR_PROF]) % 10, level = 1 + int(random() % pos.level) + 2 * luck;
  std::vector<int> may;
  for (int index = 1; index <= int(library.Count()); ++index) {
    const Value row = library[index];
    // A row without a job suits every profession. showLev is the lowest attribute level at which
    // the row can be found.
    if ((!row["job"].Int() || row["job"].Int() == prof) && row["showLev"].Int() <= level)
      may.push_back(index);
  }
  // When no row fits, the refining has given experience only.
  if (may.empty()) return;
  const Attr attr{level, may[random() % may.size()]};
  pos.found.push_back(attr);
  player.Send(line.cmd.found, slot, place, ToWire(attr), luck);
}

// The check that each request passes before it touches a position. It returns null for a slot out
// of range or a closed position, so numbers sent by the client can't create such entries in the
// map. A place missing from the table has unlock level 999.
Pos* FindOpen(Player& player, int kind, int slot, int place) {
  const ShenLianLine& line = ShenLianLine::Of(kind);
  const bool is_open =
      slot >= 1 && slot <= line.CountSlots() && line.GetUnlockLv(place) <= LevelOf(player, kind, slot);
  return is_open ? &player.Get<Refined>().lines[kind][{slot, place}] : nullptr;
}

// Removes a found attribute; nullopt: there is none at `index`.
std::optional<Attr> Take(Player& player, int kind, int slot, int place, int index) {
  Pos* pos = FindOpen(player, kind, slot, place);
  if (!pos || index < 1 || index > int(pos->found.size())) return {};
  // Indexes count from 1 and shift after a removal: taking 2 from A, B, C returns B and makes C
  // the new 2.
  const Attr attr = pos->found[size_t(index) - 1];
  pos->found.erase(pos->found.begin() + index - 1);
  return attr;
}

void TellOther(Player& player, int kind, Person& who) {
  const ShenLianLine& line = ShenLianLine::Of(kind);
  Refined& theirs = who.Get<Refined>();
  // Only the first look at a person fills in the first three positions of each slot; positions 4
  // and 5 are left as they are.
  if (!std::exchange(theirs.has_begun[kind], true))  // townsfolk have refined before
    for (int slot = 1; slot <= line.CountSlots(); ++slot)
      for (auto [place, attr] : {std::pair{1, Attr{6, 1}}, {2, Attr{4, 5}}, {3, Attr{4, 7}}})
        theirs.lines[kind][{slot, place}].set = attr;
  Lot<Lot<ShenLianCommands::Attr>> all;
  for (int slot = 1; slot <= line.CountSlots(); ++slot)
    for (int place = 1; place <= ShenLianLine::kPositions; ++place)
      all.At(slot).Push(ToWire(theirs.lines[kind][{slot, place}].set));
  player.Send(line.cmd.browsed, who.id, all);
}

// Builds the handlers of one line. They outlive this call, so kind is captured by value, while
// line refers to a static table.
Answers AnswersOf(int kind) {
  const ShenLianLine& line = ShenLianLine::Of(kind);
  return Answers()
      .Enter([kind](Player& player) {
        Refined& refined = player.Get<Refined>();
        // A new role has found some attributes already, and can pay for the first steps.
        if (!std::exchange(refined.has_begun[kind], true)) {
          constexpr double kFirst = 600;
          constexpr int kBoots = 10;  // slot of the boots that a new role wears
          // Must come before Tell, which sends this state to the client.
          refined.lines[kind][{kind == ShenLianLine::Mount ? 1 : kBoots, 1}] = {.set = {1, 1},
                                                                                .found = {{1, 1}, {1, 5}}};
          if (kind == ShenLianLine::Mount) player.SetAttr(ACTOR_MOUNT_EXP, kFirst);
        }
        Tell(player, kind);
      })
      .On(line.cmd.refine,
          [kind, &line](Player& player, int slot, int place) {
            if (Pos* pos = FindOpen(player, kind, slot, place)) Refine(player, line, slot, place, *pos);
          })
      .On(line.cmd.clear,
          [kind, &line](Player& player, int slot, int place) {
            Pos* pos = FindOpen(player, kind, slot, place);
            if (!pos) return;
            pos->found.clear();
            // Sent even if nothing was found, so the request still gets its answer.
            player.Send(line.cmd.cleared, slot, place);
          })
      .On(line.cmd.set,  // replaces the last one
          [kind, &line](Player& player, int slot, int place, int index) {
            // Take also checks that the position is open, so the map access below needs no check
            // of its own.
            const auto attr = Take(player, kind, slot, place, index);
            if (!attr) return;
            player.Get<Refined>().lines[kind][{slot, place}].set = *attr;
            player.Send(line.cmd.has_set, slot, place, ToWire(*attr));
            // The index is that of the list before the removal, which the client still has when
            // this arrives.
            player.Send(line.cmd.removed, slot, place, index);
            // Only a set attribute adds to the role's attributes, so removing or clearing found
            // ones needs no new sum.
            TellGains(player, kind);
          })
      .On(line.cmd.remove,
          [kind, &line](Player& player, int slot, int place, int index) {
            if (Take(player, kind, slot, place, index)) player.Send(line.cmd.removed, slot, place, index);
          })
      .On(line.cmd.browse, [kind](Player& player, Person& who) { TellOther(player, kind, who); })
      .Sample(line.window, "open", {{"slot", kind == ShenLianLine::Mount ? 1 : 10}, {"pos", 1}});
}
const Answers supreme = AnswersOf(ShenLianLine::Supreme);
const Answers mounts =
    AnswersOf(ShenLianLine::Mount).Sample("ShenLianLookWin", "open", {{"kind", 0}, {"pos", 1}, {"lv", 1}});

// Kills add to the same attribute that a new role's first 600 go into. SetAttr takes the new
// total, not the gain.
const WorldEvents news = WorldEvents().Killed([](Player& player, Kill& kill) {
  player.SetAttr(ACTOR_MOUNT_EXP, player.attrs[ACTOR_MOUNT_EXP] + (kill.is_boss ? 50 : 2));
});

}  // namespace
