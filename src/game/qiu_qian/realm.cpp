// Lots at the local server. A draw is paid once the client has shown its result, or at the next login.
#include "core/game_math.h"
#include "core/require.h"
#include "game/qiu_qian/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/people.h"

namespace {

struct Lots {
  double day = 0;
  int left = 0, finished = 0;
  int drawn = 0;  // stick that isn't paid yet; 0: none
};

struct Log {
  std::vector<QiuQianCmd::Drawn> draws;
};

void TellInfo(Player& player) {
  const Lots& lots = player.Get<Lots>();
  player.Send(QiuQianCmd::kInfo, lots.left, lots.finished);
}

void BeginDay(Player& player) {
  Lots& lots = player.Get<Lots>();
  if (player.Get<ServerCalendar>().IsNewDay(lots.day)) lots.left = QiuQianCmd::kDraws, lots.finished = 0;
  TellInfo(player);
}

// The log is updated only now: earlier it would reveal the result while the sticks are still shaken.
void Claim(Player& player) {
  const int stick = std::exchange(player.Get<Lots>().drawn, 0);
  if (!stick) return;
  Give(player,
       {{"type", tagAwardType::qatBindZS}, {"count", Cfg("QiuQianConfig")["reBindDiam"][stick].Int()}});
  auto& draws = player.server->Get<Log>().draws;
  draws.push_back({player.name, UChar(stick)});
  for (Player* each : People::InGame(player))
    each->Send(QiuQianCmd::kLog, QiuQianCmd::Added, List{draws.back()});
}

void Draw(Player& player) {
  Lots& lots = player.Get<Lots>();
  if (lots.left <= 0 || lots.drawn) return;
  --lots.left;
  ++lots.finished;
  const int chance = GameMath::Rand(0, 9);
  lots.drawn = chance < 1 ? 1 : chance < 4 ? 2 : 3;
  player.Send(QiuQianCmd::kResult, lots.drawn);
  TellInfo(player);
}

const Answers answers = Answers()
                            .Enter([](Player& player) {
                              Claim(player);
                              auto& draws = player.server->Get<Log>().draws;
                              if (draws.empty())
                                draws = {{"青衫客", UChar(3)}, {"听雨阁主", UChar(1)}, {"风清扬", UChar(2)}};
                              const size_t count = std::min<size_t>(draws.size(), 40);
                              player.Send(QiuQianCmd::kLog, QiuQianCmd::Anew,
                                          std::vector(draws.end() - ptrdiff_t(count), draws.end()));
                            })
                            .Day(&BeginDay)
                            .On(QiuQianCmd::kDraw, &Draw)
                            .On(QiuQianCmd::kClaim, &Claim)
                            .Sample("QiuQianResult", "result", {{"stick", 1}});

}  // namespace
