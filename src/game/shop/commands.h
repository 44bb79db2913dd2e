// Messages of the stores.
#pragma once
#include "net/command.h"

namespace ShopCmd {
constexpr int kSys = ProtocolIDConst::Shop;
using Counts = std::map<int64_t, int64_t>;  // by goods
// Counts as they are sent, with these types of numbers.
template <class Id, class Number, class Size = UChar>
struct Counted : Counts {
  Counted(const Counts& counts = {}) : Counts(counts) {}
  void Io(MsgIo& io) {
    Size number{int64_t(size())};
    io(number);
    if (!io.IsReading())
      for (auto [goods, count] : *this) io.Out().Add(Id(goods), Number(count));
    else
      for (int64_t left = number; left > 0; --left) {
        Id goods;
        Number count;
        io(goods, count);
        (*this)[goods] = count;
      }
  }
};
inline constexpr FromClient<Int, Int, UChar> kBuy{kSys, 1};  // goods, count, whether they are used at once
// 1: bought; the goods arrive in the bag
inline constexpr FromServer<Char> kBought{kSys, 1};
inline constexpr FromServer<Counted<Int, UShort, UShort>> kLimits{kSys, 8};  // left today, of limited goods
// by line: the goods bought last
inline constexpr FromServer<Counted<UChar, Int>> kOrders{kSys, 9};

inline constexpr FromClient<UChar, UInt> kBuyForHonour{kSys, 5};  // goods, count
inline constexpr FromServer<Counted<Char, Char, Char>> kHonourTotals{kSys, 13};
inline constexpr FromServer<Counted<Char, UShort, Char>> kHonourToday{kSys, 14};
inline constexpr FromClient<UChar, UInt> kBuyInCity{kSys, 6};  // goods, count
inline constexpr FromServer<Counted<Char, Int, Char>> kCity{kSys, 15};

// Goods of the mystical shop.
struct Mystical {
  UShort index;
  Short item_id, count;
  Char is_bind, tenths, money;  // tenths of the full price `was`; tagAwardType
  Int price, was;
  bool is_bought = false;
  void Io(MsgIo& io) { io(index, item_id, count, is_bind, tenths, money, price, was, is_bought); }
};
struct Record {
  Str buyer;
  UChar money;
  UInt price, item_id, count;
  void Io(MsgIo& io) { io(buyer, money, price, item_id, count); }
};
inline constexpr FromServer<UInt, Short, Lot<Mystical>> kMystical{kSys, 7};  // seconds left, refreshes left
inline constexpr FromServer<Short> kRefreshes{kSys, 12};
inline constexpr FromClient<UChar> kBuyMystical{kSys, 2};  // index
inline constexpr FromClient<> kRefresh{kSys, 3};
inline constexpr FromClient<> kAskRecords{kSys, 4};
inline constexpr FromServer<Record> kRecord{kSys, 10};
inline constexpr FromServer<Lot<Record>> kRecords{kSys, 11};
}  // namespace ShopCmd
