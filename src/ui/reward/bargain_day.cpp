/*
 * Turns the two gift lists of a day into the Config of one Offer. Each closure from Describe()
 * that needs the day holds its own copy of the BargainDay and looks its row up again through
 * Find(), so it follows what cfg() returns at that moment.
 */
#include "ui/reward/bargain_day.h"

#include "core/language.h"

using enum REWARD_STATE;

// Rows are the gifts for sale, and then the free ones.
BargainDay::Gift BargainDay::Find(int row) const {
  const Value day = cfg();
  // With three gifts for sale, row 3 is place 3 of giftList and row 4 is place 1 of freeGift.
  const int sold = int(day["giftList"].Count()), place = row <= sold ? row : row - sold;
  const Value gift = day[row <= sold ? "giftList" : "freeGift"][place];
  return {row <= sold ? Bought : Free, gift, int(gift["shopId"].Int(place))};
}

REWARD_STATE BargainDay::GetState(int row) const {
  const Gift gift = Find(row);
  // Tested first, so a gift already taken stays GOT even while later() holds.
  if (has(gift.kind, gift.id)) return GOT;
  if (later && later()) return LATER;
  if (gift.kind == Bought) return NOT;
  for (const Value& needed : gift.cfg["needBuy"])
    if (!has(Bought, int(needed.Int()))) return LATER;
  return ABLE;
}

static std::string GetDiscount(const Value& gift) {
  // 30 instead of 40 gives 75, shown as 7.5. The lower bound of 1 avoids dividing by a price of 0.
  const int64_t tenths = gift["curPrice"].Int() * 100 / std::max<int64_t>(gift["Price"].Int(), 1);
  return L("Common.Discount", {Value(double(tenths) / 10).Str()});
}

Offer::Config BargainDay::Describe() const {
  const auto price = [day = *this](const char* field) {
    return [day, field](int row) -> Value {
      const Gift gift = day.Find(row);
      if (gift.kind == Free) return {};
      return {{"type", tagAwardType::qatBindZS}, {"count", gift.cfg[field]}};
    };
  };
  return {.rows =
              [day = *this] {
                Value gifts = Value::NewTable();
                // Stops at the first row without a gift, the one after the last free gift.
                for (int row = 1; const Value gift = day.Find(row).cfg; ++row) gifts.Push(gift);
                return gifts;
              },
          .state = [day = *this](int row) { return day.GetState(row); },
          .claim =
              [day = *this](int row) {
                const Gift gift = day.Find(row);
                day.get(gift.kind, gift.id);
              },
          .cost = price("curPrice"),
          .was = price("Price"),
          .discount =
              [day = *this](int row) {
                const Gift gift = day.Find(row);
                return gift.kind == Free ? L("OpenServer.Free") : GetDiscount(gift.cfg);
              },
          .awards = [day = *this](int row) { return Value::List({day.Find(row).cfg}); },
          .refusal = [](int) { return L("OpenServer.Tip3"); },
          .desc = [] { return L("OpenServer.Preferential"); },
          .ends = ends,
          .in_order = true,
          .once = true};
}
