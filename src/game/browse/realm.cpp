// Describes players to others at the local server. Townsfolk and made-up fighters get equipment for their profession.
#include "game/ancient_rock/types.h"
#include "game/browse/browse_info.h"
#include "game/mount/types.h"
#include "game/ring/types.h"
#include "game/zhu_long/types.h"
#include "realm/forge.h"
#include "realm/outfit.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;

namespace {

// This kPlaces counts the places of all groups together, so one running number from 1 to kPlaces
// covers a whole part in the loops below.
constexpr int kParts = DragonCasting::kParts, kPlaces = DragonCasting::kGroups * DragonCasting::kPlaces;

// Filled worn.items mark a person as dressed, so later requests return early and keep the same
// outfit, rings and levels.
void Dress(Player& player, Person& townsman) {
  Worn& worn = townsman.Get<Worn>();
  if (!worn.items.empty()) return;
  worn.items = MakeOutfit(player, townsman, GetGrade(int(townsman.Attr(CREATURE_LEVEL))));
  auto& levels = townsman.Get<SlotLevels::All>().of_line;
  for (const char* line : {"KillDragon", "DragonReborn"}) levels[line].fill(2);
  Rings& rings = townsman.Get<Rings>();
  rings.worn = {{1, MakeItem(player, 341)}, {2, MakeItem(player, 343)}};
  rings.levels = {0, 12, 5, 0, 0, 0};
  worn.gods = {{0, MakeItem(player, 183)}, {1, MakeItem(player, 185)}, {11, MakeItem(player, 201)}};
  townsman.Get<Rocks>().worn = {{1, 499}, {2, 1811}};  // both in the weapon
  auto& cast = townsman.Get<AllLevels>().of_line["ZhuLong"];
  for (int part = 1; part <= kParts; ++part)
    for (int place = 1; place <= kPlaces; ++place) cast[{part, place}] = 2;
}

// Slots without an item are left out of the list, so god.slot and not the position tells where an
// item belongs.
void AddGodEquips(SCBrowse& info, Person& who) {
  for (const auto& [slot, item] : who.Get<Worn>().gods) {
    if (!item) continue;
    SCBrowse::GodEquip& god = info.god_equips.emplace_back();
    god.slot = slot;
    god.item_id = item->item_id;
    god.fuse_level = item->fuseLv;
    // Rocks are stored by a slot number that RockHole splits into piece and hole. The config maps
    // the piece to the god slot that shows it, and rocks of other pieces are skipped.
    for (auto [number, rock] : who.Get<Rocks>().worn) {
      const RockHole hole = RockHole::OfSlot(number);
      if (Cfg("GodEquipStoneCfg")["showPos"][hole.piece].Int() != slot) continue;
      // The list gets its full length with the first rock, so empty holes keep their place.
      // hole.pos counts from 1: a rock in hole 2 goes to index 1.
      god.rocks.resize(RockHole::kHoles);
      god.rocks[size_t(hole.pos) - 1] = rock;
    }
  }
}

// An empty normal slot is sent as item 0, which keeps the position in info.rings equal to slot -
// 1. Levels start at ring 1, so the levels {0, 12, 5, ...} from Dress arrive as 12, 5 and so on.
void AddRings(SCBrowse& info, Rings& rings) {
  for (int slot = 1; slot <= Rings::kNormal; ++slot)
    info.rings.emplace_back().item_id = rings.worn[slot] ? int(rings.worn[slot]->item_id) : 0;
  for (size_t ring = 1; ring < Rings::kLevelled; ++ring) info.special_rings[ring - 1] = rings.levels[ring];
}

void AddLevels(SCBrowse& info, Person& who) {
  auto& cast = who.Get<AllLevels>().of_line["ZhuLong"];
  for (int part = 1; part <= kParts; ++part) {
    SCBrowse::Levels& of = info.dragon_levels.emplace_back();
    of.type = part;
    for (int place = 1; place <= kPlaces; ++place) of.list.emplace_back(cast[{part, place}]);
  }
  auto& levels = who.Get<SlotLevels::All>().of_line;
  for (auto [line, list] :
       {std::pair{"KillDragon", &info.kill_dragon}, {"DragonReborn", &info.dragon_reborn}})
    list->assign(levels[line].begin(), levels[line].end());
  const auto& strengths = who.Get<Worn>().strengths;
  info.strengthen_levels.assign(strengths.begin(), strengths.end());
}

void AddStones(SCBrowse& info, const Worn& worn) {
  // Slots and places count from 1 and gems come in the order of the map, so both lists grow on
  // demand. A first gem at slot 3, place 2 makes three lists, the third with two entries, of which
  // the first stays at its defaults.
  for (const auto& [place, gem] : worn.gems) {
    const auto [slot, at] = place;
    if (info.stones.size() < size_t(slot)) info.stones.resize(size_t(slot));
    auto& stones = info.stones[size_t(slot) - 1].list;
    if (stones.size() < size_t(at)) stones.resize(size_t(at));
    stones[size_t(at) - 1].item_id = gem->item_id;
  }
}

void Describe(Player& player, CSBrowse& request) {
  // A role_id of 0 means that the request names the player instead.
  Person* who = request.role_id ? People::Find(player, int64_t(request.role_id))
                                : People::Find(player, request.role_name);
  // An unknown player gets no answer at all, not an empty one.
  if (!who) return;
  // This has to come before the message is filled, since everything below reads what Dress puts
  // on.
  if (who->is_townsman || who->is_made_up) Dress(player, *who);
  SCBrowse info;
  info.name = who->name;
  info.role_id = who->id;
  info.guild_name = who->guild;
  info.show_type = request.show_type;
  info.mount_count = CountMounts(int(who->Attr(CREATURE_LEVEL)));
  // Someone with a Player behind them shows the attributes of that Player, others the ones kept in
  // Person.
  for (auto [key, value] : who->player ? who->player->attrs : who->attrs) info.attr.Set(key, value);
  for (const auto& [place, item] : who->Get<Worn>().items) info.equip_list.push_back(item);
  AddGodEquips(info, *who);
  AddLevels(info, *who);
  AddRings(info, who->Get<Rings>());
  AddStones(info, who->Get<Worn>());
  player.Send(info);
}

const Answers answers = Answers().On(&Describe).Sample("Browse", "player", {{"name", "紫烟"}});

}  // namespace
