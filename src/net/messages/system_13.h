// Trade between two players.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"

// The order in Io is the order in the message. Three messages inherit this body, the request and
// both money results, so a change here changes them all.
struct ExchangeMoney {
  UInt money_number;
  UChar money_type;
  void Io(MsgIo& io) { io(money_number, money_type); }
};

// --- from the client ---

struct CSExchangeReq : Cs<13, 1> {
  Str role_name;
  void Io(MsgIo& io) override { io(role_name); }
};

// The answer repeats the role_entity_id that SCSendExchangereq brought, which ties it to one
// request.
struct CSRespondExchangeReq : Cs<13, 2> {
  LL role_id;  // role_entity_id of the request
  Char bool_accept;
  void Io(MsgIo& io) override { io(role_id, bool_accept); }
};

struct CSAddExchangeItemReq : Cs<13, 3> {
  Series serial;
  void Io(MsgIo& io) override { io(serial); }
};

struct CSChangeExchangeMoneyNumberReq : Cs<13, 4, ExchangeMoney> {};
// Without a body, the message number alone carries the meaning. Numbers are separate for each
// direction: Cs<13, 5> is this request, while Sc<13, 5> brings an item.
struct CSLockingExchangeReq : Cs<13, 5> {};

struct CSCancleExchangeReq : Cs<13, 6> {
  Char bool_exchange;
  void Io(MsgIo& io) override { io(bool_exchange); }
};

struct CSSureExchangeReq : Cs<13, 7> {};

// --- from the server ---

struct SCSendExchangereq : Sc<13, 1> {
  LL role_entity_id;
  Str my_name;  // name of the other player
  void Io(MsgIo& io) override { io(role_entity_id, my_name); }
};

struct SCExchangeRefuse : Sc<13, 2> {
  Str opposite_side_name;
  void Io(MsgIo& io) override { io(opposite_side_name); }
};

struct SCBeginExchange : Sc<13, 3> {
  LL opposite_role_id;
  Str opposite_name;
  UShort opposite_lev;
  void Io(MsgIo& io) override { io(opposite_role_id, opposite_name, opposite_lev); }
};

// Names the item by its serial, as the request did, whereas SCOppositeInputItem has to carry the
// whole item.
struct SCSelfInputItemResult : Sc<13, 4> {
  Series serial;
  Char is_add_succe;
  void Io(MsgIo& io) override { io(serial, is_add_succe); }
};

struct SCOppositeInputItem : Sc<13, 5> {
  ItemPtr item;
  void Io(MsgIo& io) override { io(item); }
};

// This Io overrides the inherited one, so it must call ExchangeMoney::Io itself or the amount and
// type would be missing. The success flag goes first.
struct SCMyChangeExchangeMoneyResult : Sc<13, 6, ExchangeMoney> {
  Char bool_success;
  void Io(MsgIo& io) override {
    io(bool_success);
    ExchangeMoney::Io(io);
  }
};

struct SCOppositeChangeExchangeMoneyResult : Sc<13, 7, ExchangeMoney> {};

// Carries the state of both sides each time, so the receiver can replace what it knows instead of
// toggling it.
struct SCExchanLockStateChangeResult : Sc<13, 8> {
  Char myself_locking, opposite_locking;
  void Io(MsgIo& io) override { io(myself_locking, opposite_locking); }
};

struct SCCancleExchange : Sc<13, 9> {};

struct SCExchangeNotLock : Sc<13, 10> {
  UChar locking_state;
  void Io(MsgIo& io) override { io(locking_state); }
};

struct SCExchangeComplete : Sc<13, 11> {};
