// Growth standard at the server, which has only so many of some awards for all of its players.
#include "core/game_math.h"
#include "core/require.h"
#include "game/shen_wei/api.h"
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
  std::map<Place, int> used;
  double to_next = 90;  // seconds until one of the townsfolk takes another
};

Value GetLine(int line) { return Cfg("StandardActivity")["allActivity"][line]; }

int GetQuota(Player& player, int line, int rung) {
  const int most = int(GetLine(line)["allLevel"][rung]["maxNum"].Int());
  return std::max(most - player.server->Get<Quotas>().used[{line, rung}], 0);
}

void TellAll(Player& player) {
  const int lines = int(Cfg("StandardActivity")["allActivity"].Count());
  Body body{UChar(lines)};
  for (int line = 1; line <= lines; ++line) {
    const int rungs = int(GetLine(line)["allLevel"].Count());
    body.Add(UChar(rungs));
    for (int rung = 1; rung <= rungs; ++rung)
      body.Add(UChar(player.Get<Ladders>().claimed.contains({line, rung})),
               Short(GetQuota(player, line, rung)));
  }
  player.Send(81, body);
}

void TellQuotas(Player& player, int line) {
  const int rungs = int(GetLine(line)["allLevel"].Count());
  Body body{UChar(line), UChar(rungs)};
  for (int rung = 1; rung <= rungs; ++rung) body.Add(UShort(GetQuota(player, line, rung)));
  player.Send(80, body);
}

void TakeOne(Player& player, int line, int rung) {
  if (!GetLine(line)["allLevel"][rung]["maxNum"].Int()) return;
  ++player.server->Get<Quotas>().used[{line, rung}];
  for (Player* other : People::Others(player)) TellQuotas(*other, line);
}

bool Runs(Player& player) {
  return player.Get<ServerCalendar>().GetOpenDays() <= Cfg("StandardActivity")["nDay"].Int();
}

void Claim(Player& player, MsgReader& in) {
  enum { Done, Refused };
  const int line = in.UChar(), rung = in.UChar();
  const Value kind = GetLine(line), row = kind["allLevel"][rung];
  auto& claimed = player.Get<Ladders>().claimed;
  auto refuse = [&] { player.Send(79, UChar(Refused), UChar(line), UChar(rung), Short(0)); };
  if (!row || !Runs(player) || claimed.contains({line, rung}) || !HasRoom(player, row["awards"]) ||
      ShenWeiMeasure::Get(player, int(kind["nId"].Int())) < row["needValue"].Int())
    return refuse();
  if (row["maxNum"].Int() && !GetQuota(player, line, rung)) {
    Notice(player, "该奖励已被领完");
    return refuse();
  }
  claimed.insert({line, rung});
  TakeOne(player, line, rung);
  GiveReward(player, row["awards"]);
  player.Send(79, UChar(Done), UChar(line), UChar(rung), Short(GetQuota(player, line, rung)));
}

void LetOthersTake(Player& player, double elapsed) {
  constexpr double kPause = 90;
  if (!People::IsFirst(player) || !Runs(player)) return;
  double& to_next = player.server->Get<Quotas>().to_next;
  if ((to_next -= elapsed) > 0) return;
  to_next = kPause;
  const int line = GameMath::Rand(1, int(Cfg("StandardActivity")["allActivity"].Count()));
  const int rung = GameMath::Rand(1, int(GetLine(line)["allLevel"].Count()));
  if (!GetQuota(player, line, rung)) return;
  TakeOne(player, line, rung);
  TellQuotas(player, line);
}

const Answers answers = Answers(ProtocolIDConst::Misc2)
                            .Enter(&TellAll)
                            .Live(&LetOthersTake)
                            .On(75, &Claim)
                            .On(76, [](Player& player, MsgReader& in) { TellQuotas(player, in.UChar()); });

}  // namespace
