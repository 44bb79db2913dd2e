// Messages of the martial peak.
#pragma once
#include "net/command.h"

namespace WuDaoCmd {
constexpr int kSys = ProtocolIDConst::Activity;
struct Info {  // the details in ActivityCmd::kInfo
  UInt left;   // seconds
  UInt points;
  UChar layer;
  void Io(MsgIo& io) { io(left, points, layer); }
};
// reached layer; the player's place in the order of arrival
inline constexpr FromServer<UChar, UShort> kReached{kSys, 83};
inline constexpr FromServer<Lot<Str>> kTop{kSys, 87};  // players at the top, in the order of arrival

struct Goods {
  Char type;
  Short id;
  Int count, full_price, price;
  Char tenths;  // of the full price
  bool is_bought = false;
  void Io(MsgIo& io) { io(type, id, count, full_price, price, tenths, is_bought); }
};
inline constexpr FromServer<UChar, Lot<Goods>> kShop{kSys, 84};  // refreshes that are left
inline constexpr FromClient<UChar> kBuy{kSys, 47};               // goods
inline constexpr FromServer<UChar> kBought{kSys, 85};            // goods
inline constexpr FromClient<> kRefresh{kSys, 48};
}  // namespace WuDaoCmd
