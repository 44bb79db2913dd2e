#include "realm/dungeon.h"

#include "net/messages/system_0.h"

namespace {

constexpr Spot kGround{2, {98, 20}};  // a clearing in the valley

struct Visit {
  Spot before;
  double left = 0;  // seconds
};

struct SCEnterFuben : Sc<ProtocolIDConst::Fuben, 69> {
  Int id;
  UChar kind;
  Str name;
  UInt seconds;
  void Io(MsgIo& io) override { io(id, kind, name, seconds); }
};

void Count(Player& player, double elapsed) {
  double& left = player.Get<Visit>().left;
  if (player.Get<Spot>().fuben_id && (left -= elapsed) <= 0) Dungeon::Leave(player);
}

const Answers answers = Answers(ProtocolIDConst::Multi)
                            .On(10, [](Player& player, MsgReader&) { Dungeon::Leave(player); })
                            .Live(&Count);

}  // namespace

void Dungeon::Enter(Player& player, const Config& config) {
  const Spot here = player.Get<Spot>();
  if (here.fuben_id || player.attrs[OBJ_ATTR::CREATURE_HP_L] <= 0) return;
  player.Get<Visit>() = {here, double(config.seconds)};
  Spot ground = kGround;
  ground.fuben_id = config.id;
  Transfer(player, ground);
  Tile at{kGround.at.x, kGround.at.y + 6};
  for (int kind : config.monsters) {
    player.Get<World>().Add(player, MakeMonster(kind, at));
    at.x += 2;
  }
  SCEnterFuben enter;
  enter.id = config.id;
  enter.kind = 1;
  enter.name = config.name;
  enter.seconds = config.seconds;
  player.Send(enter);
}

void Dungeon::Leave(Player& player) {
  if (player.Get<Spot>().fuben_id) Transfer(player, player.Get<Visit>().before);
}
