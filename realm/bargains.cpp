#include "realm/bargains.h"

#include "core/common_const.h"
#include "realm/bag.h"

bool Bargains::Get(Player& player, const Value& day, int kind, int gift) {
  if (kind != Sold && kind != Free) return false;
  const Value row = day[kind == Sold ? "giftList" : "freeGift"][gift];
  if (!row || bought[kind][gift]) return false;
  for (const Value& needed : row["needBuy"])
    if (!bought[Sold][needed.Int()]) return false;
  const Value award{{"type", row["type"]}, {"id", row["id"]}, {"count", row["count"]}};
  const Value price{{"type", tagAwardType::qatBindZS}, {"count", row["curPrice"]}};
  if (!HasRoom(player, award) || (kind == Sold && !Pay(player, price))) return false;
  bought[kind].Set(gift, 1);
  Give(player, award);
  return true;
}
