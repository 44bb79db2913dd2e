// Formations at the server.
#include "core/require.h"
#include "realm/forge.h"

namespace {

Value GetRow(int formation, int pos, int level) {
  return Require("scripts/config/server/config/SubSystem/ZhenFa/AllZhenFa/ZhenFa" +
                 std::to_string(formation))[1]["AllPos"][pos][level];
}

struct Shown {
  int formation = 0;
};

const LevelLine formations{.sys = ProtocolIDConst::Zodiac,
                           .name = "ZhenFa",
                           .lines = 4,
                           .slots = 6,
                           .up = 11,
                           .wear = 12,
                           .all = 11,
                           .one = 12,
                           .row = &GetRow,
                           .head = [](Player& player) { return Body(UChar(player.Get<Shown>().formation)); },
                           .done = [](Player& player, int, int) { player.Send(13); }};

const Answers answers = formations.Answer()
                            .On(13,
                                [](Player& player, MsgReader& in) {
                                  player.Get<Shown>().formation = in.Char();
                                  player.Send(15, UChar(player.Get<Shown>().formation));
                                })
                            .News("ZhenFaChoose", "param", {{"slot", 1}, {"page", "ZhenFa#Common#ZhuXian"}});

}  // namespace
