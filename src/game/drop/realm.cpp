// Drops of the local server's monsters: coins, potions, stones, and equipment that the role can wear.
#include <algorithm>
#include <random>
#include <ranges>

#include "core/color_def.h"
#include "core/game_math.h"
#include "core/monster_table.h"
#include "core/require.h"
#include "core/status.h"
#include "core/util.h"
#include "game/bag/api.h"
#include "game/destiny/types.h"
#include "game/drop/commands.h"
#include "net/entity.h"
#include "net/item_type.h"
#include "net/messages/system_0.h"
#include "net/messages/system_15.h"
#include "net/messages/system_9.h"
#include "realm/bag.h"
#include "realm/boss_owner.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/drops.h"
#include "realm/forge.h"
#include "realm/outfit.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// Seconds. Loot lies as long as a corpse (see dig), as the player may dig first.
constexpr double kLies = 45, kLocked = 3;

struct Drop {
  Value award;  // {type, id, count}
  Tile at;
  double lock = 0;
  std::function<void(Player&)> taken = {};
  double age = 0;
};
struct Ground {
  std::map<int64_t, Drop> drops;
  int scene_id = 0;  // where the drops lie
  int fallen = 0;
  std::mt19937 random{uint32_t(GameMath::Rand(0, 1 << 30))};
  // `rate`: per hundred kills.
  int Draw(int64_t rate) { return int(rate / 100) + (int(random() % 100) < rate % 100); }
};

// The nearest free tile. Labels are larger than tiles, so every other tile stays free while there is room. Never far away, as drops only
// fly into the bag from nearby.
Tile FindRoom(Player& player, Spot spot) {
  constexpr int kNear = 6;
  const auto& drops = player.Get<Ground>().drops;
  auto is_taken = [&](Tile at) {
    return std::ranges::any_of(drops, [&](const auto& drop) { return drop.second.at == at; });
  };
  for (int step : {2, 1})
    for (int far = 0; far <= 4; ++far)
      for (int dx = -far * 2; dx <= far * 2; dx += 2)
        for (int dy = -far * step; dy <= far * step; dy += step) {
          const Tile at{spot.at.x + dx, spot.at.y + dy};
          if (dx * dx + dy * dy <= kNear * kNear && std::max(std::abs(dx / 2), std::abs(dy / step)) == far &&
              IsFree({spot.scene_id, at}) && !is_taken(at))
            return at;
        }
  return spot.at;
}

int KindOf(int money) {
  using namespace tagAwardType;
  if (money == qatCoin || money == qatBindCoin) return DropKind::Coin;
  return money == qatZS || money == qatBindZS ? DropKind::Diamond : DropKind::Gold;
}

void Show(Player& player, int64_t id, const Drop& lies) {
  const Value& award = lies.award;
  const int money = int(award["type"].Int());
  const int item_id = money ? ItemApi::GetVirtualItemId(money) : int(award["id"].Int());
  const Value row = ItemRow(item_id);
  const Color3B color = ITEM_COLOR[int(row["quality"].Int(1))];
  const int64_t count = award["count"].Int(1);
  SCCreateDrop drop;
  drop.obj_id = id;
  drop.name = row["name"].Str() + (count > 1 ? " x" + std::to_string(count) : "");
  drop.item_id = money ? KindOf(money) : item_id;
  drop.item_num = std::min<int64_t>(count, 65535);
  drop.item_type = row["type"].Int();
  for (const Value& cond : row["conds"])
    if (cond["cond"].Int() == ItemKinds::ucLevel) drop.level = cond["value"].Int();
  if (ItemKinds::IsBaseEquipType(drop.item_type)) drop.level = row["stype"].Int();  // the grade
  drop.effectID = row["quality"].Int() >= 3 ? 1 : 0;
  drop.pos_x = lies.at.x;
  drop.pos_y = lies.at.y;
  drop.icon_id = row["icon"].Int(item_id);
  drop.color = 0xff000000 | color.r << 16 | color.g << 8 | color.b;
  drop.lock_time = Status::NowTime + std::max(lies.lock - lies.age, 0.0);
  player.Send(drop);
}

// The drops are still there after a lost link. A change of the scene removes them.
void ShowAgain(Player& player) {
  Ground& ground = player.Get<Ground>();
  const int scene_id = player.Get<Spot>().scene_id;
  if (std::exchange(ground.scene_id, scene_id) != scene_id) ground.drops.clear();
  for (const auto& [id, drop] : ground.drops) Show(player, id, drop);
}

}  // namespace

int64_t PutDown(Player& player, Spot spot, const Value& award, double lock,
                std::function<void(Player&)> taken) {
  Ground& ground = player.Get<Ground>();
  const Tile at = FindRoom(player, spot);
  const int64_t id = int64_t(EntityType::FallItem) << 32 | ++ground.fallen;
  Show(player, id, ground.drops[id] = {award, at, lock, std::move(taken)});
  return id;
}

bool LiesThere(Player& player, int64_t id) { return player.Get<Ground>().drops.contains(id); }

void TakeAway(Player& player, int64_t id) {
  if (player.Get<Ground>().drops.erase(id)) TellGone(player, id);
}

namespace {

// Tells all players about a great find.
void Announce(Player& player, const Kill& kill, int item_id) {
  constexpr int kGreat = 5;
  const Value row = ItemRow(item_id);
  if (row["quality"].Int() < kGreat) return;
  const std::string id = std::to_string(item_id);
  SCSystemMsg news;
  news.tips_type = tagTipmsgType::ttChatWindow;
  news.content = player.name + "击败了" + FindMonster(kill.monster_id)["name"].Str() +
                 "，发现了{i;ff8a00;ZZZZ" + id + ";" + id + ";}！";
  player.Send(news);
  for (Player* other : People::Others(player)) other->Send(news);
}

// What an event takes is worth nothing while it rests.
bool Rests(Player& player, const std::string& window) {
  const std::vector<std::string> keys = Split(window, "#");
  Value record = Require("scripts/game/common/view_def/" + keys[0]);
  for (const std::string& key : keys | std::views::drop(1)) record = record[key];
  const Value name = record["v_open_cond"], cond = Cfg("GameCond")[name.Str()];
  if (const int event = cond["SysActivityOpen"].Int()) return !TimedEvent::GetDay(player, event);
  return (cond["CombineDayRange"] || cond["OpenServerRange"]) && !IsOpenDay(player, Name(name.View()));
}

// The role needs only one of a piece with `once`, which names the line of attributes that a worn one gives.
bool HasPiece(Player& player, const Value& id, const std::string& line) {
  return HasLineAttrs(player, line) || Count(player, {{"type", 0}, {"id", id}, {"count", 1}}) ||
         std::ranges::count(player.Get<Outfit>().pieces, id.Int()) ||
         std::ranges::any_of(player.Get<Ground>().drops | std::views::values,
                             [&](const Drop& drop) { return drop.award["id"] == id; });
}

// A random choice from the rows of all features. Half of what bosses leave is what the role lacks most.
void Leave(Player& player, const Kill& kill) {
  if (!OwnsBoss(player, kill.obj_id)) return;
  constexpr int kCoins = 120, kEquip = 15, kBossEquip = 400;  // coins: for each level
  const int most_kinds = kill.is_boss ? 8 : 1;
  Ground& ground = player.Get<Ground>();
  PutDown(player, kill.at, {{"type", tagAwardType::qatCoin}, {"count", kCoins * kill.level}});
  const int64_t rate = FindMonster(kill.monster_id)["fireRate"].Int(100);  // some pages promise more than 100
  const int64_t percent = (100 + player.Get<MoreDrops>().percent) * rate / 100;
  const auto& later = player.Get<Outfit>().later;
  struct Find {
    Value item;
    double stock;  // how many such finds the role has
  };
  std::vector<Find> items;
  auto draw = [&](const Value& id, const Value& rates) {
    if (rates["once"] && HasPiece(player, id, rates["once"].Str())) return;
    const int drawn = ground.Draw(rates[kill.is_boss ? "boss" : "common"].Int() * percent / 100);
    if (!drawn) return;
    // `reincarnation`: the level for it. Before, it could neither be worn nor melted.
    if (player.Get<AllLevels>().of_line["Samsara"][{}] < rates["reincarnation"].Int()) return;
    const int most = rates["once"] ? 1 : ItemRow(int(id.Int()))["dup"].Int(1);  // no second copy of a piece
    const int count = std::min(drawn, most);
    const Value item{{"type", 0}, {"id", id}, {"count", count}};
    // Copies of a piece that can't be worn yet can't be melted either, and would fill the bag.
    constexpr int kCopies = 2;  // no recipe needs more
    if (most == 1 && Count(player, item) >= kCopies) return;
    items.push_back({item, double(Count(player, item) + 1) / count});
  };
  for (const auto& [key, row] : Cfg("RealmDrops").Pairs())
    if (key.IsNumber())
      draw(key, row);
    else if (HasOpened(player, key.Str()) && !Rests(player, key.Str()) &&
             !std::ranges::count(later, key.Str()))
      for (const auto& [id, rates] : row.Pairs()) draw(id, rates);
  std::ranges::shuffle(items, ground.random);
  const auto lacking = items.begin() + std::min<ptrdiff_t>(std::ssize(items), most_kinds / 2);
  std::ranges::partial_sort(items, lacking, {}, &Find::stock);
  for (const Find& find : items | std::views::take(most_kinds)) PutDown(player, kill.at, find.item);
  // Equipment for the level of the monster, at most for that of the role. One piece of a boss is of the best grade for it.
  const int level = std::min(kill.level, int(player.attrs[CREATURE_LEVEL]));
  const int pieces = ground.Draw(kill.is_boss ? kBossEquip : kEquip);
  for (int i = 0; i < pieces; ++i) {
    const int grade = kill.is_boss && !i ? GetGrade(level) : GetUsualGrade(level);
    const int id = GetPiece(People::Me(player), grade, int(ground.random() % SlotLevels::kSlots));
    const bool has_mark = kill.is_boss && HasOpened(player, "Destiny");
    PutDown(player, kill.at, {{"type", 0}, {"id", id}, {"count", 1}, {"has_mark", int(has_mark)}},
            kill.is_boss ? kLocked : 0);
    if (kill.is_boss) Announce(player, kill, id);
  }
}

// Equipment from bosses carries the mark of a beast of destiny, with two of its attributes.
void GiveMarked(Player& player, int item_id) {
  constexpr int kAttrs = 4;
  std::mt19937& random = player.Get<Ground>().random;
  const ItemPtr piece = MakeItem(player, item_id);
  piece->destiny = int(random() % Destiny::kBeasts) + 1;
  piece->destiny_att1 = int(random() % kAttrs) + 1;
  piece->destiny_att2 = piece->destiny_att1 % kAttrs + 1;
  PutIn(player, piece);
}

void PickUp(Player& player, int64_t id, bool flies) {
  auto& drops = player.Get<Ground>().drops;
  const auto found = drops.find(id);
  if (found == drops.end()) return;
  const Drop drop = found->second;
  const Tile role = player.Get<Spot>().at;
  const int reach = flies ? 9 : 1;  // the role may have moved on
  const bool is_near = std::max(std::abs(role.x - drop.at.x), std::abs(role.y - drop.at.y)) <= reach;
  if (!is_near || drop.age < drop.lock || (!drop.taken && !HasRoom(player, drop.award))) return;
  TakeAway(player, id);
  if (drop.taken) return drop.taken(player);
  drop.award["has_mark"].Int() ? GiveMarked(player, int(drop.award["id"].Int())) : Give(player, drop.award);
}

void RemoveOldDrops(Player& player, double elapsed) {
  std::vector<int64_t> old;
  for (auto& [id, drop] : player.Get<Ground>().drops)
    if ((drop.age += elapsed) > kLies && !drop.taken) old.push_back(id);
  for (int64_t id : old) TakeAway(player, id);
}

const Answers answers =
    Answers()
        .Enter([](Player& player) { player.Send(DropCmd::kFly, 1); })  // drops fly into the bag
        .On(DropCmd::kPickUp, &PickUp)
        .Update(&RemoveOldDrops);
const WorldEvents news =
    WorldEvents().Entered(&ShowAgain).Killed([](Player& player, Kill& kill) { Leave(player, kill); });

}  // namespace
