#include "realm/dungeon.h"

#include "core/require.h"
#include "core/scene_table.h"
#include "net/messages/system_0.h"
#include "realm/boss.h"

namespace {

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

int FindScene(int fuben_id) {
  for (const auto& [id, row] : GlobalTable("Config_scenelist").Pairs())
    if (row["fuben"].Int() == fuben_id) return int(id.Int());
  throw std::runtime_error("no scene for dungeon " + std::to_string(fuben_id));
}

// Also to a client that has been away, or has seen its role stand up there.
void TellDungeon(Player& player) {
  const Spot& spot = player.Get<Spot>();
  if (!spot.fuben_id) return;
  SCEnterFuben enter;
  enter.id = spot.fuben_id;
  enter.kind = 1;
  enter.name = ReadScene(spot.scene_id)["name"].Str();
  enter.seconds = player.Get<Visit>().left;
  player.Send(enter);
}

void CountTime(Player& player, double elapsed) {
  double& left = player.Get<Visit>().left;
  if (player.Get<Spot>().fuben_id && (left -= elapsed) <= 0) LeaveDungeon(player);
}

const Answers dungeons = Answers(ProtocolIDConst::Multi)
                             .On(10,
                                [](Player& player, MsgReader&) {
                                  if (!BossLine::Leave(player)) LeaveDungeon(player);
                                })
                             .Live(&CountTime);
const WorldNews visits = WorldNews(ProtocolIDConst::Fuben).Entered(&TellDungeon);

}  // namespace

bool EnterDungeon(Player& player, const DungeonConfig& config) {
  const Spot here = player.Get<Spot>();
  if (here.fuben_id || player.attrs[OBJ_ATTR::CREATURE_HP_L] <= 0) return false;
  Spot entry = GetEntry(config.scene_id ? config.scene_id : FindScene(config.id));
  entry.fuben_id = config.id;
  player.Get<Visit>() = {here, double(config.seconds)};
  Transfer(player, entry);
  Tile at{entry.at.x, entry.at.y + 6};
  for (int kind : config.monsters) {
    player.Get<World>().Add(player, MakeMonster(kind, at));
    at.x += 2;
  }
  return true;
}

void LeaveDungeon(Player& player) {
  if (player.Get<Spot>().fuben_id) Transfer(player, player.Get<Visit>().before);
}
