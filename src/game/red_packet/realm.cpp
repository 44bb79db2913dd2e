// Red packets at the local server. Their value is paid in diamonds, and once more in bound diamonds.
#include <algorithm>

#include "core/game_math.h"
#include "core/require.h"
#include "game/red_packet/commands.h"
#include "realm/bag.h"

namespace {

constexpr int kLeast = 300;  // hundredths. The packet with the number n holds n to 3n times as much

// What the server remembers for each player. At most one packet waits to be collected, as opening
// another pays out the one before.
struct RedPackets {
  int64_t total = 0;  // opened, not collected yet
  int to_get = 0;
  // One entry for each number of packet, with the sum of all that was opened under it.
  std::vector<RedPacketCmd::Opened> opened;
};

void PayOut(Player& player, int64_t amount) {
  for (int type : {tagAwardType::qatZS, tagAwardType::qatBindZS})
    Give(player, {{"type", type}, {"count", amount}});
}

void Tell(Player& player) {
  const auto& packets = player.Get<RedPackets>();
  player.Send(RedPacketCmd::kAll, packets.total, packets.to_get, packets.opened);
}

void Collect(Player& player) {
  auto& packets = player.Get<RedPackets>();
  // The state is cleared before paying, so collecting again pays nothing.
  packets.to_get = 0;
  if (const int64_t amount = std::exchange(packets.total, 0)) PayOut(player, amount);
}

void Open(Player& player, int index) {
  const Value row = Cfg("Redpacket")["redList"][index];
  // An unknown number or a missing item ends here, before the waiting value is touched.
  if (!row || !Pay(player, {{"type", 0}, {"id", row["nItemId"]}, {"count", 1}})) return;
  // This must come before the new value is drawn, which would overwrite the old one.
  Collect(player);  // if it isn't collected yet
  auto& packets = player.Get<RedPackets>();
  // Packet 2 draws between 600 and 1800.
  packets.total = GameMath::Rand(kLeast * index, 3 * kLeast * index);
  packets.to_get = index;
  const auto had = std::ranges::find(packets.opened, index, &RedPacketCmd::Opened::index);
  // Opening number 2 for 700 and later for 900 leaves one entry with 1600, while total holds just
  // the last 900.
  had == packets.opened.end() ? packets.opened.push_back({UChar(index), UInt(packets.total)})
                              : void(had->value += packets.total);
  player.Send(RedPacketCmd::kOpened, index, packets.total);
}

const Answers answers = Answers()
                            .On(RedPacketCmd::kOpen, &Open)
                            .On(RedPacketCmd::kAsk, &Tell)
                            .On(RedPacketCmd::kCollect,
                                [](Player& player) {
                                  // Collecting comes first, so that the answer already shows
                                  // nothing left to collect.
                                  Collect(player);
                                  Tell(player);
                                })
                            .Sample("RedPacketNormal", "item", {{"item", 410}})
                            .Sample("RedPacketGain", "param", {{"count", 1234}});

// These items pay at once and leave the waiting packet alone. Three items with a score of 50 give
// 150 of each kind of diamonds; an item without a row pays nothing and returns false.
const ItemUse plain{{ItemKinds::itRedpacketNormal}, [](Player& player, const ItemPtr& item, int count, int) {
                      for (const Value& row : Cfg("RedEnvelopeItemCfg"))
                        if (row["itemId"].Int() == item->item_id)
                          return PayOut(player, count * row["addScore"].Int()), true;
                      return false;
                    }};

}  // namespace
