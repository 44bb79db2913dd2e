#include "realm/forge.h"

#include "core/attribute_type.h"

namespace {

using enum OBJ_ATTR::Key;
using namespace GAME_ATTRIBUTE_TYPE;

struct Given {
  std::map<std::string, Value> lines;
  std::map<int, double> base;  // what the role has without them
};

// Which attribute of the role an addition raises, and how much power one of it is worth.
struct Raise {
  int type, key;
  double power;
};
constexpr Raise kRaises[] = {{MAX_HP_ADD, CREATURE_MAX_HP_L, 0.1},
                             {PHYSICAL_ATTACK_MIN_ADD, CREATURE_PHYSICAL_ATTACK_MIN, 0.9},
                             {PHYSICAL_ATTACK_MAX_ADD, CREATURE_PHYSICAL_ATTACK_MAX, 0.9},
                             {MAGIC_ATTACK_MIN_ADD, CREATURE_MAGIC_ATTACK_MIN, 0.9},
                             {MAGIC_ATTACK_MAX_ADD, CREATURE_MAGIC_ATTACK_MAX, 0.9},
                             {WIZARD_ATTACK_MIN_ADD, CREATURE_WIZARD_ATTACK_MIN, 0.9},
                             {WIZARD_ATTACK_MAX_ADD, CREATURE_WIZARD_ATTACK_MAX, 0.9},
                             {PHYSICAL_DEFENCE_MIN_ADD, CREATURE_PHYSICAL_DEFENCE_MIN, 0.6},
                             {PHYSICAL_DEFENCE_MAX_ADD, CREATURE_PHYSICAL_DEFENCE_MAX, 0.6},
                             {MAGIC_DEFENCE_MIN_ADD, CREATURE_MAGIC_DEFENCE_MIN, 0.6},
                             {MAGIC_DEFENCE_MAX_ADD, CREATURE_MAGIC_DEFENCE_MAX, 0.6}};

struct AllLevels {
  std::map<std::string, LevelLine::Levels> of_line;
};

}  // namespace

double GetGiven(Player& player, int type) {
  const int prof = int(player.attrs[ACTOR_PROF]) % 10;
  double sum = 0;
  for (const auto& [name, list] : player.Get<Given>().lines)
    for (const Value& attr : list)
      if (attr["type"].Int() == type && (!attr["job"].Int() || attr["job"].Int() == prof))
        sum += attr["value"].Num();
  return sum;
}

void AddAttrs(Value& sum, const Value& attrs) {
  for (const Value& attr : attrs) sum.Push(attr);
}

void Gives(Player& player, const std::string& line, const Value& attrs) {
  Given& given = player.Get<Given>();
  given.lines[line] = attrs;
  double power = given.base.emplace(ACTOR_BATTLE_POWER, player.attrs[ACTOR_BATTLE_POWER]).first->second;
  for (const Raise& raise : kRaises) {
    const double sum = GetGiven(player, raise.type);
    const auto base = given.base.emplace(raise.key, player.attrs[raise.key]).first;
    if (player.attrs[raise.key] != base->second + sum) player.SetAttr(raise.key, base->second + sum);
    power += sum * raise.power;
  }
  player.SetAttr(ACTOR_BATTLE_POWER, std::floor(power));
}

LevelLine::Levels& LevelLine::GetLevels(Memory& role) const { return role.Get<AllLevels>().of_line[name]; }

int LevelLine::GetStage(Player& player, int line) const {
  int lowest = GetLevels(player)[{line, 1}];
  for (int slot = 2; slot <= slots; ++slot) lowest = std::min(lowest, GetLevels(player)[{line, slot}]);
  return lowest;
}

void LevelLine::Tell(Player& player) const {
  Body body = head ? head(player) : Body();
  body.Add(UChar(lines));
  for (int line = 1; line <= lines; ++line) {
    body.Add(UChar(line));
    if (about) body.Add(about(player, line));
    body.Add(UChar(slots));
    for (int slot = 1; slot <= slots; ++slot) {
      if (of_slot) body.Add(UChar(of_slot(player, line, slot)));
      body.Add(UChar(GetLevels(player)[{line, slot}]));
    }
  }
  player.Send(all, body);
}

void LevelLine::Set(Player& player, int line, int slot, int level) const {
  GetLevels(player)[{line, slot}] = level;
  Value attrs = Value::NewTable();
  for (auto [place, has] : GetLevels(player))
    AddAttrs(attrs, cfg(place.first)["AllPos"][place.second][has]["attr"]);
  for (int each = 1; each <= lines; ++each)
    AddAttrs(attrs, cfg(each)["SuitProp"][GetStage(player, each)]["props"]);
  Gives(player, name, attrs);
  player.Send(one, UChar(line), UChar(slot), UChar(level));
}

void LevelLine::Raise(Player& player, int line, int slot, int level) const {
  const int now = GetLevels(player)[{line, slot}];
  const Value price = cfg(line)["AllPos"][slot][level]["consume"];
  const Value spare = Value::List({{{"type", 0}, {"id", cfg(line)["firstEquip"][slot]}, {"count", 1}}});
  const bool is_spare = now && level == 1;
  if (!price || (!is_spare && level != now + 1) || (is_spare && !HasRoom(player, spare))) return;
  if (!Pay(player, price)) return;
  is_spare ? Give(player, spare) : Set(player, line, slot, level);
  player.Send(done);
}

void LevelLine::Wear(Player& player, int line, int slot, const Series& series) const {
  const ItemPtr item = FindItem(player, series);
  if (!item || GetLevels(player)[{line, slot}] || item->item_id != cfg(line)["firstEquip"][slot].Int())
    return;
  ChangeCount(player, item, item->num - 1);
  Set(player, line, slot, 1);
}

Answers LevelLine::Answer() const {
  const LevelLine self = *this;
  auto has = [self](Player& player, int line, int slot) {
    return line >= 1 && line <= self.lines && slot >= 1 && slot <= self.slots &&
           (!self.is_open || self.is_open(player, line, slot));
  };
  return Answers(sys)
      .Enter([self](Player& player) { self.Tell(player); })
      .On(up,
          [self, has](Player& player, MsgReader& in) {
            const int line = in.UChar(), slot = in.UChar(), level = in.UChar();
            if (has(player, line, slot)) self.Raise(player, line, slot, level);
          })
      .On(wear, [self, has](Player& player, MsgReader& in) {
        const int line = in.UChar(), slot = in.UChar();
        const Series series = in.Read<Series>();
        if (has(player, line, slot)) self.Wear(player, line, slot, series);
      });
}
