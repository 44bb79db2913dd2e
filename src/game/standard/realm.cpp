// Growth standard at the local server. Some awards are limited for all players together.
#include "core/game_math.h"
#include "core/require.h"
#include "game/standard/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/people.h"

namespace {

using Place = std::pair<int, int>;  // line and rung
struct Ladders {
  std::set<Place> claimed;
};
struct Quotas {  // of the server
  // Counts the claims of players and the awards taken by townsfolk alike; a place without an entry
  // reads as 0.
  std::map<Place, int> used;
  double to_next = 90;  // seconds until one of the townsfolk takes another
};

Value GetLine(int line) { return Cfg("StandardActivity")["allActivity"][line]; }

// Never below 0. An unlimited rung, with a maxNum of 0, gives 0 too, so callers must look at
// maxNum before they take 0 for used up.
int GetQuota(Server& server, int line, int rung) {
  const int most = int(GetLine(line)["allLevel"][rung]["maxNum"].Int());
  return std::max(most - server.Get<Quotas>().used[{line, rung}], 0);
}

void TellAll(Player& player) {
  List<Lot<StandardCmd::Rung>> all;
  for (int line = 1; line <= int(Cfg("StandardActivity")["allActivity"].Count()); ++line) {
    all.Push({});
    for (int rung = 1; rung <= int(GetLine(line)["allLevel"].Count()); ++rung)
      all.At(line).Push(
          {UChar(player.Get<Ladders>().claimed.contains({line, rung})), Short(GetQuota(player, line, rung))});
  }
  player.Send(StandardCmd::kAll, all);
}

void TellQuotas(Player& player, int line) {
  List<int> quotas;
  for (int rung = 1; rung <= int(GetLine(line)["allLevel"].Count()); ++rung)
    quotas.Push(int(GetQuota(player, line, rung)));
  player.Send(StandardCmd::kQuotas, line, quotas);
}

// Leaves unlimited rungs uncounted. For a limited one, the players in the game get the line's new
// quotas at once.
void TakeOne(Server& server, int line, int rung) {
  if (!GetLine(line)["allLevel"][rung]["maxNum"].Int()) return;
  ++server.Get<Quotas>().used[{line, rung}];
  for (Player* other : People::InGame(server)) TellQuotas(*other, line);
}

bool Runs(Server& server) {
  return server.Get<ServerCalendar>().GetOpenDays() <= Cfg("StandardActivity")["nDay"].Int();
}

void Claim(Player& player, int line, int rung) {
  enum { Done, Refused };
  const Value kind = GetLine(line), row = kind["allLevel"][rung];
  auto& claimed = player.Get<Ladders>().claimed;
  auto refuse = [&] { player.Send(StandardCmd::kClaimed, Refused, line, rung, 0); };
  // The row check has to stay first: it keeps GetKind, which indexes a fixed array with the line
  // less one, from running for a line that the table lacks.
  if (!row || !Runs(player) || claimed.contains({line, rung}) || !HasRoom(player, row["awards"]) ||
      ShenWeiMeasure::Get(player, StandardCmd::GetKind(line)) < row["needValue"].Int())
    return refuse();
  if (row["maxNum"].Int() && !GetQuota(player, line, rung)) {
    Notice(player, "该奖励已被领完");
    return refuse();
  }
  claimed.insert({line, rung});
  // The award is taken before the reply is built, so the quota in the reply already leaves it out.
  TakeOne(player, line, rung);
  GiveReward(player, row["awards"]);
  player.Send(StandardCmd::kClaimed, Done, line, rung, GetQuota(player, line, rung));
}

// Every 90 seconds picks a random rung and takes one award from it, so that quotas shrink without
// other players. The pause starts anew even if nothing is taken. A rung with 2 left goes down to 1
// and then stays there; unlimited rungs report 0 and are passed over as well.
void LetOthersTake(Server& server, double elapsed) {
  constexpr double kPause = 90;
  if (!Runs(server)) return;
  double& to_next = server.Get<Quotas>().to_next;
  if ((to_next -= elapsed) > 0) return;
  to_next = kPause;
  const int line = GameMath::Rand(1, int(Cfg("StandardActivity")["allActivity"].Count()));
  const int rung = GameMath::Rand(1, int(GetLine(line)["allLevel"].Count()));
  if (GetQuota(server, line, rung) < 2) return;  // the last one is for a player
  TakeOne(server, line, rung);
}

const Answers answers = Answers()
                            .Enter(&TellAll)
                            .UpdateAll(&LetOthersTake)
                            .On(StandardCmd::kClaim, &Claim)
                            .On(StandardCmd::kAsk, &TellQuotas);

}  // namespace
