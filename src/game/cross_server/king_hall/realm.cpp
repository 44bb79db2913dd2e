// The king hall at the local server. Its boss comes every ten minutes. After his death guilds fight for the flag, also those of the
// townsfolk.
#include "core/require.h"
#include "game/cross_server/king_hall/commands.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/cross.h"
#include "realm/drops.h"
#include "realm/flags.h"
#include "realm/people.h"

using namespace KingHallCmd;

namespace {

// Seconds: from boss to boss, of the fight for the flag, until a rival guild takes it, and until a role that has left may enter again.
constexpr double kRound = 600, kCapture = 300, kRivals = 60, kRest = 30;

Value HallCfg() { return Cfg("CrossKingHallCfg"); }

Tile GetTile(const Value& at) { return {int(at[1].Int()), int(at[2].Int())}; }
Creature MakeKing() { return MakeBoss(int(HallCfg()["nBossId"].Int()), GetTile(HallCfg()["freshPos"])); }

// One per server, shared by its players. The state goes from Up to Capture to Waits and back: Stay
// ends Up when life runs out, UpdateAll ends the other two by the clock. life is what is left of
// the king for everybody, rivals the seconds since the flag last changed hands, and an empty
// holder means that nobody has it.
struct Hall {  // of the server
  State state = Up;
  double since = 0, ends = 0;  // seconds since the boss has come, and when this state is over
  double life = MakeKing().max_hp, rivals = 0;
  std::string holder;
  int turn = 0;
};

struct King : SharedFoe {};
// Only rest outlives a change of state or a walk out of the hall; the totals paid and the time
// towards the next award start anew.
struct Guest {
  double unpaid = 0, rest = 0;
  int64_t exp = 0, items = 0;
  FlagCopy flag;
};

Hall& GetHall(Server& server) { return server.Get<Hall>(); }
bool IsInside(Player& player) { return player.Get<Spot>().scene_id == HallCfg()["nSceneId"]; }

// A player without a guild fights under its own name and so can hold the flag alone.
std::string GetGuild(Player& player) {
  const std::string& guild = People::Me(player).guild;
  return guild.empty() ? player.name : guild;
}
int GetRate(Player& player) { return GetHall(player).holder == GetGuild(player) ? 2 : 1; }

// --- messages ---

template <class F>
void ForAll(Server& server, F call) {
  for (const Person* who : People::All(server))
    if (who->player) call(*who->player);
}

// While the king is up, ends is 0 and since grows, so without the max the time left would be
// negative.
double GetLeft(const Hall& hall) { return std::max(hall.ends - hall.since, 0.); }
void TellLeft(Player& player) { player.Send(kLeft, GetLeft(GetHall(player))); }
void Tell(Player& player) {  // the client announces the boss
  const Hall& hall = GetHall(player);
  player.Send(kState, hall.state, GetLeft(hall), GetRate(player), hall.holder);
}
// begins is true when a new pay period starts, after a change of state or an award. TakeFlag
// passes false, since unpaid runs on and only the rate may differ.
void TellPaid(Player& player, bool begins) {
  const Guest& guest = player.Get<Guest>();
  player.Send(kPaid, GetRate(player), guest.exp, guest.items, begins);
}

// --- the round ---

void MeetKing(Player& player) {
  const Hall& hall = GetHall(player);
  // Whoever comes late meets the king with the life the others have left him.
  if (IsInside(player) && hall.state == Up)
    player.Get<King>().Put(player, MakeKing(), MakeKing().max_hp, hall.life);
}

void Change(Server& server, State state) {
  Hall& hall = GetHall(server);
  constexpr double kBreak = 10;  // minimal seconds until the next boss
  hall.state = state;
  if (state == Up) hall = {};
  if (state == Capture) hall.ends = hall.since + kCapture;
  // A king killed at 100 seconds leaves the flag until 400, and the next comes at 600. If he dies
  // at 500, the flag stays until 800 and the next comes at 810.
  if (state == Waits) hall.ends = std::max(kRound, hall.since + kBreak);
  ForAll(server, [&](Player& player) {
    Guest& guest = player.Get<Guest>();
    // The flag has to go first, because the next line clears the id by which it is found.
    player.Get<World>().Remove(player, guest.flag.id);
    guest = {.rest = guest.rest};
    Tell(player);
    if (!IsInside(player)) return;
    player.Get<King>().Show(player, 0);
    MeetKing(player);
    TellPaid(player, true);
  });
}

void TakeFlag(Server& server, const std::string& guild) {
  Hall& hall = GetHall(server);
  // Taking one's own flag again changes nothing: rivals isn't set back, so it doesn't hold off the
  // next rival.
  if (std::exchange(hall.holder, guild) == guild) return;
  hall.rivals = 0;
  ForAll(server, [](Player& player) {
    Tell(player);
    if (IsInside(player)) TellPaid(player, false);
  });
}

// The guild of the townsfolk, by its current name, or one of two from other servers.
std::string GetRival(Server& server, int turn) {
  std::string guilds[] = {"", "凌云阁", "铁血盟"};
  for (const Person* who : People::All(server))
    if (who->is_townsman && !who->guild.empty()) guilds[0] = who->guild;
  // UpdateAll raises turn before the call, so a round begins with the two fixed names at 1 and 2,
  // and the townsfolk follow at 3.
  return guilds[size_t(turn) % std::size(guilds)];
}

void UpdateAll(Server& server, double elapsed) {
  Hall& hall = GetHall(server);
  hall.since += elapsed;
  // If the rival drawn holds the flag already, TakeFlag leaves rivals above the limit and the next
  // update tries the next guild.
  if (hall.state == Capture && (hall.rivals += elapsed) >= kRivals)
    TakeFlag(server, GetRival(server, ++hall.turn));
  // Up has no end by the clock; it lasts until the king is dead.
  if (hall.state != Up && hall.since >= hall.ends) Change(server, hall.state == Capture ? Waits : Up);
}

// --- roles in the hall ---

void Stay(Player& player, double elapsed) {
  const Value cfg = HallCfg(), awards = cfg["awards"];
  Hall& hall = GetHall(player);
  Guest& guest = player.Get<Guest>();
  if (hall.state == Up) {
    hall.life -= player.Get<King>().TakeDamageDealt(player);
    player.Get<King>().Show(player, hall.life);
    if (hall.life <= 0) Change(player, Capture);
  }
  // hall is a reference, so the player whose update has finished the king goes on to the flag at
  // once.
  if (hall.state != Capture) return;
  if (guest.flag.holder != hall.holder) Tell(player);  // also after the guild was renamed
  guest.flag.Show(player, int(cfg["nCaptureId"].Int()), GetTile(cfg["capturePos"]), hall.holder,
                  hall.holder == GetGuild(player));
  if ((guest.unpaid += elapsed) < cfg["nPerTime"].Num()) return;
  // Time beyond the period is dropped, not carried over.
  guest.unpaid = 0;
  const int rate = GetRate(player);
  guest.exp += awards[1]["count"].Int() * rate;
  guest.items += awards[2]["count"].Int() * rate;
  AddExp(player, awards[1]["count"].Int() * rate);
  for (int times = rate; times > 0; --times) Give(player, awards[2]);
  TellPaid(player, true);
}

void Update(Player& player, double elapsed) {
  Guest& guest = player.Get<Guest>();
  if (IsInside(player)) {
    // Kept at the full 30 seconds while inside, so that the wait runs from the moment of leaving.
    guest.rest = kRest;
    Stay(player, elapsed);
  } else {
    guest = {.rest = std::max(guest.rest - elapsed, 0.)};
  }
}

void OnKilled(Player& player, Kill& kill) {
  const Value cfg = HallCfg();
  if (!IsInside(player)) return;
  if (kill.monster_id == cfg["nCaptureId"]) TakeFlag(player, GetGuild(player));
  if (kill.monster_id == cfg["nBossId"])
    for (const Value& drop : cfg["showDrops"]) PutDown(player, kill.at, drop);
}

// Rounded up: with 0.2 seconds left the client still gets 1, and the NPC refuses until rest is 0.
int GetWait(Player& player) { return int(std::ceil(player.Get<Guest>().rest)); }

const CrossGuide guide{{.npc = 3403,
                        .dialog = NPC_DIALOG_TYPE::WANG_ZHE,
                        .enter =
                            [](Player& player, int) {
                              if (GetWait(player) > 0) return Notice(player, "刚离开殿堂，请稍候再来");
                              Transfer(player, GetEntry(int(HallCfg()["nSceneId"].Int())));
                            },
                        .extras = [](Player& player) { return std::vector<int64_t>{GetWait(player)}; }}};

const WorldEvents news =
    WorldEvents()
        .Killed(&OnKilled)
        .Entered([](Player& player) {
          if (!IsInside(player)) return;
          MeetKing(player);
          Tell(player);
        })
        .Renamed([](Player& player, const NewName& name) { name.Replace(GetHall(player).holder); });

const Answers answers = Answers()
                            .UpdateAll(&UpdateAll)
                            .Update(&Update)
                            .On(kAsk, &TellLeft)
                            .Sample("CrossServerWZOpt2", "award",
                                    {{"seconds", 20},
                                     {"desc", "下次奖励"},
                                     {"award", "经验 {wordcolor;ffdc3b;20万}（共{wordcolor;48eb00;40万}）"}});

}  // namespace
