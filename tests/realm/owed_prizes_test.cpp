// A drawn prize belongs to the player, even if the link is lost before the client claims it. Most lotteries are tested by
// tests/lotteries.h; those here begin with an item, or run on days of their own.
#include "realm/bag.h"
#include "tests/game.h"
#include "tests/second_client.h"

namespace {

using Preparation = std::function<void(SecondClient& client)>;

// Sends a command with an item of the bag.
Preparation UsesItem(int sys_id, int cmd_id, int item_id) {
  return [=](SecondClient& client) {
    for (const ItemPtr& item : client.player.Get<Bag>().items)
      if (item->item_id == item_id) return client.Send(sys_id, cmd_id, item->series);
    ADD_FAILURE() << "a new role has no item " << item_id;
  };
}

struct LotteryRow {
  const char* name;
  int sys_id, draw, claim;
  Preparation before = nullptr;  // gets what a draw needs
};
const LotteryRow kLotteries[] = {
    {"sticks", ProtocolIDConst::Misc, 221, 222},
    {"the wheel of tasks", ProtocolIDConst::Misc, 217, 218},
    {"treasure boxes", ProtocolIDConst::Misc, 227, 225, UsesItem(ProtocolIDConst::Misc, 226, 407)},
    {"boxes with a wheel", ProtocolIDConst::Misc2, 69, 70,
     [](SecondClient& client) {
       client.player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 1000);
       UsesItem(ProtocolIDConst::Misc2, 67, 243)(client);
       client.Send(ProtocolIDConst::Misc2, 68);
     }},
};

int64_t CountGoods(Player& player) {
  int64_t sum = 0;
  for (int money : {tagAwardType::qatZS, tagAwardType::qatBindZS, tagAwardType::qatGold})
    sum += CountMoney(player, money);
  for (const ItemPtr& item : player.Get<Bag>().items) sum += item->num;
  return sum;
}

TEST(OwedPrizes, ArePaidOnceWhenTheLinkIsCutBeforeTheClaim) {
  Game g{{"BagCtrl"}};
  for (const LotteryRow& lottery : kLotteries) {
    SCOPED_TRACE(lottery.name);
    SecondClient client(std::make_shared<Server>(), "故人");
    if (lottery.before) lottery.before(client);
    client.Send(lottery.sys_id, lottery.draw);
    const int64_t had = CountGoods(client.player);
    client.player.Leave();
    client.player.Enter();
    const int64_t paid = CountGoods(client.player);
    EXPECT_GT(paid, had);
    client.Send(lottery.sys_id, lottery.claim);
    client.player.Leave();
    client.player.Enter();
    EXPECT_EQ(CountGoods(client.player), paid);
  }
}

}  // namespace
