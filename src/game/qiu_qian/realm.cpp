// Lots at the server. What was drawn is paid when the client has shown it, or at the next start.
#include "core/game_math.h"
#include "core/require.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/people.h"

namespace {

struct Lots {
  double day = 0;
  int left = 0, finished = 0;
  int drawn = 0;  // and not paid yet
};

struct Log {
  std::vector<std::pair<std::string, int>> draws;
};

void Add(Body& body, const std::pair<std::string, int>& draw) {
  body.Add(Str(draw.first), UChar(draw.second));
}

void TellInfo(Player& player) {
  const Lots& lots = player.Get<Lots>();
  player.Send(221, UShort(lots.left), UShort(lots.finished));
}

void BeginDay(Player& player) {
  Lots& lots = player.Get<Lots>();
  if (player.Get<ServerCalendar>().IsNewDay(lots.day)) lots.left = 10, lots.finished = 0;
  TellInfo(player);
}

// Others read of it now, too: earlier, the log would tell the player what the sticks are still shaken for.
void Claim(Player& player) {
  const int stick = std::exchange(player.Get<Lots>().drawn, 0);
  if (!stick) return;
  Give(player,
       {{"type", tagAwardType::qatBindZS}, {"count", Cfg("QiuQianConfig")["reBindDiam"][stick].Int()}});
  auto& draws = player.server->Get<Log>().draws;
  draws.emplace_back(player.name, stick);
  Body news;
  Add(news, draws.back());
  player.Send(220, UChar(1), UChar(1), news);
  for (Player* other : People::Others(player)) other->Send(220, UChar(1), UChar(1), news);
}

void Draw(Player& player) {
  Lots& lots = player.Get<Lots>();
  if (lots.left <= 0 || lots.drawn) return;
  --lots.left;
  ++lots.finished;
  const int chance = GameMath::Rand(0, 9);
  lots.drawn = chance < 1 ? 1 : chance < 4 ? 2 : 3;
  player.Send(222, UChar(lots.drawn));
  TellInfo(player);
}

const Answers answers = Answers(ProtocolIDConst::Misc)
                            .Enter([](Player& player) {
                              Claim(player);
                              auto& draws = player.server->Get<Log>().draws;
                              if (draws.empty()) draws = {{"青衫客", 3}, {"听雨阁主", 1}, {"风清扬", 2}};
                              const size_t count = std::min<size_t>(draws.size(), 40);
                              Body log;
                              for (size_t i = draws.size() - count; i < draws.size(); ++i) Add(log, draws[i]);
                              player.Send(220, UChar(2), UChar(count), log);
                            })
                            .Day(&BeginDay)
                            .On(221, [](Player& player, MsgReader&) { Draw(player); })
                            .On(222, [](Player& player, MsgReader&) { Claim(player); })
                            .News("QiuQianResult", "result", {{"stick", 1}});

}  // namespace
