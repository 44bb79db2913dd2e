// Commands that several events have in common. Each event has a constant of such a struct in its commands.h, for the handler of the client
// and for the local server.
#pragma once
#include "net/command.h"

// Packs of an event: pack i is bit i.
struct PackMarks {
  UInt paid, claimed;
  void Io(MsgIo& io) { io(paid, claimed); }
};

// The wheel of a treasure hunt: ui/wheel/hunt_wheel.h, realm/hunt_wheel.h
struct WheelWin {
  Str player;
  UShort id, type, count;
  void Io(MsgIo& io) { io(player, id, type, count); }
};
struct HuntWheelCommands {
  FromServer<UChar, UInt, Maybe<UInt>>
      keys;                              // left; won, prize i is bit i - 1; hunts, if these bring the keys
  FromServer<UChar, Lot<WheelWin>> log;  // DrawLog::Mode
  FromClient<> draw;
  FromServer<UChar> drawn;  // prize
  FromClient<> claim;       // after the pointer has stopped
};

// The boss of an event: ui/boss/event_boss.h, realm/event_boss.h
struct EventBossCommands {
  FromServer<bool> is_there;
  FromServer<UInt> notice;  // seconds until it appears
  FromClient<> enter;
};

// Goods with a limit for each player: ExchangeMarks (ui/reward/event_pages.h), realm/exchange_line.h
template <class Left = Char>
struct ExchangeCommands {
  FromServer<UInt, Lot<Left, Char>> all;  // muted, row i is bit i; how many are left of each
  FromServer<Char, Left> one;             // row
  FromClient<UInt> mute;
  FromClient<Char> buy;  // row
};

// A GoodsShop (ui/reward/event_pages.h).
struct ShopGoods {
  Short place, item_id, count;
  Char is_bound, discount, money;  // percent of the old price; tagAwardType
  UInt price, was;
  bool is_bought = false;
  void Io(MsgIo& io) { io(place, item_id, count, is_bound, discount, money, price, was, is_bought); }
};
