// The server's clock and calendar, stored options, and names.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"

// The player's settings: 18 numbers, by slot from 0.
struct GameOptions {
  struct Option {
    UChar index;
    Int value;
    // Not part of Io, so it isn't sent, and reading leaves it at its default.
    int type = 1;
    void Io(MsgIo& io) { io(index, value); }
  };
  Int count;
  std::map<int, Option> save_list;
  void Io(MsgIo& io) {
    // The map's key decides the slot. An option stored under key 5 goes out with index 5, even if
    // its own index was never set, so this must run before List.
    for (auto& [slot, option] : save_list) option.index = slot;
    // The member pointer tells List which field of an entry is its key in the map.
    io.List(count, save_list, &Option::index);
  }
};
struct CSGameOptionsSaveReq : Cs<26, 30, GameOptions> {};
struct SCGameSetData : Sc<26, 31, GameOptions> {};

// --- from the client ---

struct CSRenameReq : Cs<26, 40> {
  Series item_series;
  Str rename_name;
  void Io(MsgIo& io) override { io(item_series, rename_name); }
};

struct CSMyselfRankingListDataReq : Cs<26, 71> {
  UChar rankinglist_type;
  void Io(MsgIo& io) override { io(rankinglist_type); }
};

struct CSServerStartPlay : Cs<26, 75> {};

// --- from the server ---

struct SCServerTime : Sc<26, 8> {
  ServerTime server_time;
  int64_t open_server_time = SERVER_TIME_OFFSET;  // uses all 32 bits, unlike a ServerTime
  UChar gm_level;
  UInt combined_day;
  void Io(MsgIo& io) override {
    // The message holds the distance from SERVER_TIME_OFFSET: a time of offset + 100 goes out as
    // 100. The default gives 0.
    UInt opened(open_server_time - SERVER_TIME_OFFSET);
    io(server_time, opened, gm_level, combined_day);
    // Runs in both directions. After reading it adds the offset back, so 100 becomes offset + 100;
    // after writing it restores the same time, provided that the distance fitted a UInt.
    open_server_time = opened + SERVER_TIME_OFFSET;
  }
};

struct SCOpenServerDays : Sc<26, 28> {
  Int open_server_day, combined_server_day;
  ServerTime combined_server_time, open_server_time;
  void Io(MsgIo& io) override {
    io(open_server_day, combined_server_day, combined_server_time, open_server_time);
  }
};
