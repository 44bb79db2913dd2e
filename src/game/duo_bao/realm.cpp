// Treasure-seizing at the local server. All players share one boss and one box, of which each has a copy in his World. The townsfolk want
// the box, too.
#include "core/require.h"
#include "game/duo_bao/commands.h"
#include "game/duo_bao/types.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/drops.h"
#include "realm/people.h"

using namespace DuoBaoCmd;

namespace {

constexpr double kHeadStart = 20;  // seconds that the townsfolk leave to the players

Value ChestCfg() { return Cfg("DuoBaoQbCfg"); }

extern const TimedActivity seizing;

// Its times are seconds that the round still lasts.
struct Chest {  // of the server
  int round = 0;
  double life = 0;         // of the boss, which guards it
  std::string owner = "";  // "" once the boss is dead: the box lies on the ground
  Tile at = {};
  double opens = 0, since = 0;  // when it can be opened, when its owner changed
  std::string winner = "";
};

struct Guard : SharedFoe {};
struct Sight {  // what a player was last told
  int64_t box = 0;
  std::string owner;
  // These defaults match a fresh Chest, so TellNews sends nothing while the box is guarded, but a
  // latecomer is told in his first Update.
  int state = Guarded;
  double opens = 0, paid = 0;
  Value gained = Value::NewTable();
};

Tile GetLair() { return {int(ChestCfg()["freshPos"][1].Int()), int(ChestCfg()["freshPos"][2].Int())}; }
Value GetTier(Player& player) {
  return GetDuoBaoAwards(ChestCfg()["awardList"], player.Get<ServerCalendar>().GetOpenDays());
}

// Starts the shared chest anew on the first call in a new round. The assignment also resets owner,
// winner and both times, so nothing of the last round stays.
Chest& GetChest(Server& server) {
  Chest& chest = server.Get<Chest>();
  const int round = seizing.GetRanking(server).round;
  if (chest.round != round) chest = {.round = round, .life = ChestCfg()["hp"].Num(), .at = GetLair()};
  return chest;
}

// The answer depends on who asks: with opens at 540 and 530 seconds left, the owner gets CanOpen
// and others Owned. At 550 left he gets Owned, too.
BoxState GetState(Player& player, const Chest& chest) {
  if (chest.life > 0 || !chest.winner.empty()) return Guarded;  // also once the box was opened
  if (chest.owner.empty()) return OnGround;
  return chest.owner == player.name && seizing.GetLeft(player) <= chest.opens ? CanOpen : Owned;
}

// --- the box ---

void Open(Player& player, Chest& chest) {
  // Set before End, as TellResult reads the winner. The owner may be cleared when he leaves.
  chest.winner = chest.owner;
  seizing.End(player);
}

void GiveTo(Player& player, Chest& chest, const std::string& owner) {
  chest.owner = owner;
  chest.since = seizing.GetLeft(player);
}
// Another player may have taken the shared box while this World's copy still lies there, so the
// state is asked again and the first one gets it.
void Take(Player& player) {
  if (Chest& chest = GetChest(player); GetState(player, chest) == OnGround)
    GiveTo(player, chest, player.name);
}

// Merges the fights of separate Worlds: damage to this player's copy is taken from the shared
// life, which the copy then shows. If two players deal 100 each to a boss of 1000, it falls to 800
// for both.
void FightGuard(Player& player, Chest& chest) {
  Guard& guard = player.Get<Guard>();
  if (chest.life <= 0) return guard.Show(player, 0);
  if (!guard.IsThere(player))
    guard.Put(player, MakeBoss(int(ChestCfg()["nBossId"].Int()), GetLair()), ChestCfg()["hp"].Num(),
              chest.life);
  chest.life -= guard.TakeDamageDealt(player);
  guard.Show(player, chest.life);
  if (chest.life > 0) return;
  GiveTo(player, chest, "");
  // Counted from the boss's death, whoever takes the box later: killed at 600 seconds left with a
  // lock of 60, it opens at 540.
  chest.opens = chest.since - ChestCfg()["lock"].Num();
}

// Names may go on after a backslash, which is cut off before comparing. A named townsman is found
// even when dead, so FollowOwner notices his death.
Creature* FindTownsman(Player& player, const std::string& name) {  // "": any who is alive
  for (Creature& who : player.Get<World>().creatures)
    if (who.type == EntityType::Role &&
        (name.empty() ? who.hp > 0 : who.name.substr(0, who.name.find('\\')) == name))
      return &who;
  return nullptr;
}

// If the owner dies or leaves, the box lies where he was last.
void FollowOwner(Player& player, Chest& chest) {
  const Person* owner = People::Find(player, chest.owner);
  if (!owner || chest.owner.empty()) return;
  if (const Creature* who = owner->is_townsman ? FindTownsman(player, chest.owner) : nullptr) {
    chest.at = who->at;
    if (who->hp <= 0) GiveTo(player, chest, "");
  } else if (!owner->is_townsman) {
    // A player must be present, in the round and alive to keep the box. Otherwise chest.at stays
    // as last set.
    const bool holds =
        owner->player && seizing.Has(*owner->player) && owner->Attr(OBJ_ATTR::CREATURE_HP_L) > 0;
    holds ? void(chest.at = owner->player->Get<Spot>().at) : GiveTo(player, chest, "");
  }
}

void LetTownsfolkTry(Player& player, Chest& chest) {
  // Time runs down, so since - left tells how long ago the box changed hands: dropped at 500, a
  // townsman can take it from 480 on. If opens is 540, he can open it at 520 at the earliest, 20
  // seconds after a player could.
  const double left = seizing.GetLeft(player);
  if (chest.life > 0 || chest.since - left < kHeadStart) return;
  if (const Creature* who = chest.owner.empty() ? FindTownsman(player, "") : nullptr)
    return GiveTo(player, chest, who->name.substr(0, who->name.find('\\')));
  const Person* owner = People::Find(player, chest.owner);
  if (owner && owner->is_townsman && left <= chest.opens - kHeadStart) Open(player, chest);
}

// --- what a player sees of the box ---

void ShowBox(Player& player, const Chest& chest) {
  int64_t& box = player.Get<Sight>().box;
  const bool lies = GetState(player, chest) == OnGround;
  if (!lies && box) TakeAway(player, std::exchange(box, 0));
  if (lies && !LiesThere(player, box))
    box =
        PutDown(player, {player.Get<Spot>().scene_id, chest.at}, {{"type", 0}, {"id", kDuoBaoBox}}, 0, &Take);
}

void TellNews(Player& player, const Chest& chest) {
  Sight& sight = player.Get<Sight>();
  const BoxState state = GetState(player, chest);
  if (std::exchange(sight.opens, chest.opens) != chest.opens) seizing.TellInfo(player);
  // The exchange comes first, so the state is stored even if the owner differs. The owner is
  // compared too, as the box can pass between two others and read Owned both times.
  if (std::exchange(sight.state, state) == state && sight.owner == chest.owner) return;
  sight.owner = chest.owner;
  player.Send(kBox, chest.owner, state);
}

void PayAgain(Player& player, const Chest& chest, double elapsed) {
  Sight& sight = player.Get<Sight>();
  if ((sight.paid += elapsed) < ChestCfg()["pause"].Num()) return;
  sight.paid = 0;
  // The sums start as a copy because the loop writes into them. Counts are added by index, so both
  // award lists need the same items in the same order, as a player can change between them.
  const Value awards = GetTier(player)[chest.owner == player.name ? "masterAwards" : "commonAwards"];
  Give(player, awards);
  if (sight.gained.Empty())
    sight.gained = awards.Copy();
  else
    for (int i = 1; i <= int(awards.Count()); ++i)
      sight.gained[i].Set("count", sight.gained[i]["count"].Int() + awards[i]["count"].Int());
  player.Send(kGained, sight.gained);
}

void Update(Player& player, double elapsed) {
  Chest& chest = GetChest(player);
  FightGuard(player, chest);
  FollowOwner(player, chest);
  LetTownsfolkTry(player, chest);
  if (!seizing.Has(player)) return;  // the round ends when the box is opened
  ShowBox(player, chest);
  TellNews(player, chest);
  PayAgain(player, chest, elapsed);
}

// Without a winner the prizes are an empty table. The winner gets them here, and mine then lists
// them after what he gained during the round.
void TellResult(Player& player, const Ranking&) {
  const std::string winner = GetChest(player).winner;
  const Value prizes = winner.empty() ? Value::NewTable() : GetTier(player)["showAwards"];
  Value mine = player.Get<Sight>().gained.Copy();
  if (winner == player.name) {
    Give(player, prizes);
    for (const Value& prize : prizes) mine.Push(prize);
  }
  player.Send(kResult, winner, prizes, mine);
  TakeAway(player, player.Get<Sight>().box);
  player.Get<Guard>().Show(player, 0);
}

const TimedActivity seizing{
    {.type = DAILY_ACTIVITY_TYPE::DUO_BAO_QI_BING,
     .scene_id = 1321,
     .npc = 704,
     .dialog = NPC_DIALOG_TYPE::DUO_BAO,
     .is_duel = true,
     .info =
         [](Player& player, double left) {
           const Chest& chest = GetChest(player);
           // Seconds until the box can be opened: 560 left and 540 in opens give 20. While the
           // boss lives, 0 is sent.
           const double opens = chest.life > 0 ? 0 : std::max(seizing.GetLeft(player) - chest.opens, 0.);
           return Body(Info{UInt(left), Int(opens), chest.owner, Char(GetState(player, chest))});
         },
     .update = &Update,
     .ended = &TellResult,
     .left =
         [](Player& player) {
           if (Chest& chest = GetChest(player); chest.owner == player.name) GiveTo(player, chest, "");
           player.Get<Sight>() = {};
         }}};

const WorldEvents news = WorldEvents().Renamed([](Player& player, const NewName& name) {
  Chest& chest = GetChest(player);
  // Owner and winner are kept as names, so without this a renamed owner would no longer match
  // player.name in GetState.
  if (!name.is_guild) name.Replace(chest.owner), name.Replace(chest.winner);
});

const Answers answers =
    Answers()
        .On(kOpen,
            [](Player& player) {
              Chest& chest = GetChest(player);
              if (seizing.Has(player) && GetState(player, chest) == CanOpen) Open(player, chest);
            })
        .Sample("ActDuoBaoResult", "result",
                {{"lines", Value::List({"恭喜 {wordcolor;ffdc3b;青衫客} 夺得宝箱"})},
                 {"mine", "宝箱奖励：强化石×10"},
                 {"awards", Value::List({{{"type", 19}, {"count", 4000}}, {{"type", 18}, {"count", 400}}})}});

}  // namespace
