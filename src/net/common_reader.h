// Fields and records that many messages share. Messages declare them like any other field, ServerTime
// end_time, and handlers read them by name: vo->end_time = ReadServerUnixTime(in).
#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "core/common_const.h"
#include "net/msg_io.h"
#include "net/obj_attr.h"

// A field that is stored in another form than in the message.
template <class T, void (*Convert)(MsgIo& io, T& value)>
class Converted {
 public:
  Converted() = default;
  explicit Converted(T value) : value_(value) {}
  Converted& operator=(T value) {
    value_ = value;
    return *this;
  }
  operator T() const { return value_; }
  T ToValue() const { return value_; }
  void Io(MsgIo& io) { Convert(io, value_); }

 private:
  T value_{};
};

namespace detail {
void IoServerTime(MsgIo& io, int64_t& time);
void IoCD(MsgIo& io, double& end);
void IoMsCD(MsgIo& io, double& end);
}  // namespace detail

// Seconds since 1970. Times up to SERVER_TIME_OFFSET mean: not set.
using COMMON_CONSTS::SERVER_TIME_OFFSET;
using ServerTime = Converted<int64_t, detail::IoServerTime>;

// The time on the game clock at which a cool-down ends; 0 or less: there is none. Messages have the
// seconds or milliseconds until then.
using CD = Converted<double, detail::IoCD>;
using MsCD = Converted<double, detail::IoMsCD>;

// The unique id of an item, which requests send back to the server. Its key is the text of both numbers side
// by side.
class Series {
 public:
  Series() = default;
  Series(uint32_t first, uint32_t second) : series1(first), series2(second) {}
  explicit Series(std::string_view key);  // of an item that came from the server

  std::string Key() const { return std::to_string(series1.wire) + std::to_string(series2.wire); }
  std::string ToValue() const { return Key(); }
  uint64_t Number() const { return uint64_t(series1.wire) << 32 | series2.wire; }
  bool operator==(const Series& other) const { return Number() == other.Number(); }
  explicit operator bool() const { return Number() != 0; }
  void Io(MsgIo& io);

  UInt series1, series2;
};

template <>
struct std::hash<Series> {
  size_t operator()(const Series& series) const { return std::hash<uint64_t>()(series.Number()); }
};

// Attribute values in messages. Those of objects have a field type for each key (GetAttrReadType); those of
// buffs and items are scaled by their type.
void IoObjAttr(MsgIo& io, int key, double& value);
void IoObjBuffAttr(MsgIo& io, int attr_type, double& value);

struct ObjAttr {
  UChar index;  // OBJ_ATTR
  double value = 0;
  void Io(MsgIo& io) {
    io(index);
    IoObjAttr(io, index, value);
  }
};

// An attribute that a buff or an item gives.
struct BuffAttr {
  UChar type;
  double value = 0;
  void Io(MsgIo& io) {
    io(type);
    IoObjBuffAttr(io, type, value);
  }
};

// The attributes that a message carries.
class AttrTable {
 public:
  double operator[](int key) const;  // 0 when the message doesn't carry it
  void Set(int key, double value);
  const std::vector<ObjAttr>& List() const { return list_; }

  // Io of a message lists the keys in order: attr.Io<UShort>(io, {OBJ_ATTR::ENTITY_X, OBJ_ATTR::ENTITY_Y});
  template <class Kind>
  void Io(MsgIo& io, std::initializer_list<OBJ_ATTR::Key> keys) {
    for (int key : keys) {
      Kind value;
      if (!io.IsReading()) value = (*this)[key];
      io(value);
      if (io.IsReading()) list_.push_back({UChar(key), double(value)});
    }
  }
  void IoByReadType(MsgIo& io, int key);
  void IoBaseAttr(MsgIo& io);  // the ten attacks and defences

 private:
  std::vector<ObjAttr> list_;
};

// One item. Lists, cells and windows share the record; those of awards and costs are made by ItemData.
struct ItemDataWrapper {
  UChar type;  // see ItemKinds
  UShort icon;
  Series series;
  UShort item_id;
  UChar quality;
  UInt durability, durability_max;
  ServerTime use_time;  // when it expires, if set
  int64_t num = 0;      // a UShort in the message
  UChar is_bind;
  Char lucky_value;
  UShort fuseLv;
  UChar deport_id, hand_pos, destiny;
  UShort destiny_att1, destiny_att2;
  UInt createPlayerID;
  Str createPlayerName;
  ServerTime createTimeStamp;
  UShort createSceneID, createMonsterID;
  int strengthen_level = 0;  // a UChar in the message; that of its slot can be higher

  struct Star {
    int layer = 0, index = 0, star = 0;
  };
  std::vector<Star> attr;          // of god grain, god equipment and supreme items
  std::vector<int> holyTigerAttr;  // of all others
  double client_time = 0;          // game clock when it was received
  int index = 0;                   // in the list that it came with, from 0
  int storage_id = 0;              // the page of the storage that holds it

  // Set by features, not by the message.
  std::optional<int> stage, star, sex;
  int killDragon = 0, dragonReborn = 0, zhuLongLv = 0;  // levels of the slot that it is worn in
  int yuhua = 0;                                        // the grade of its feathers
  int effectId = 0;
  bool linked = false;  // a piece of some player, whose data came with a link in a text

  bool Exists() const { return series || linked; }  // false: an example, such as an award
  void Io(MsgIo& io);
};
using ItemPtr = std::shared_ptr<ItemDataWrapper>;

inline List<Series> ListSeries(const std::vector<ItemPtr>& items) {
  List<Series> list;
  for (const ItemPtr& item : items) list.Push(item->series);
  return list;
}

// Records of messages that contain only an item, or only an object of the scene.
struct ItemSeries {
  Series series;
  void Io(MsgIo& io) { io(series); }
};
struct EquipItem {
  ItemPtr equip;
  void Io(MsgIo& io) { io(equip); }
};
struct ObjId {
  LL obj_id;
  void Io(MsgIo& io) { io(obj_id); }
};

// The id of a role, in messages with 32 bits of it. Made-up fighters have ids from 2^31 on.
using RoleId = UInt;

// A role and the server on which it plays, for requests about other players.
struct RoleAt {
  RoleId role_id;
  Short server_id;
  void Io(MsgIo& io) { io(role_id, server_id); }
};

enum class QuestState { Accept, NotComplete, Complete, Unacceptable };

struct TaskInfo {
  struct Npc {
    Int id;
    Str name;
    Int scene_id;
    UShort x, y;
  };
  struct Target {
    int target_index = 0;  // from 0
    UChar target_type;
    Int id, cur_value, target_value, scene_id;
    UShort x, y;
    Str name;
    void Io(MsgIo& io) { io(target_type, id, cur_value, target_value, scene_id, x, y, name); }
  };
  struct Reward {
    UChar type;
    UShort id;
    Int count;
    void Io(MsgIo& io) { io(type, id, count); }
  };
  UShort task_id;
  UChar task_type;
  Str title;
  UChar day_count;
  std::optional<Npc> npc;
  std::vector<Target> targets;
  UChar reward_count;
  std::vector<Reward> reward_list;
  std::optional<Int> time_limit;
  Int can_accept_level;
  int show_order = 1;
  QuestState task_state = QuestState::Accept;

  void Io(MsgIo& io);
};

// A player who applies to a team or is invited.
struct MemberBrief {
  RoleId role_id;
  Str name;
  Short level;
  UChar prof;
  Short avatar_id;
  UChar sex;
  Str guild_name;
  UChar is_online;
  UInt capacity, circle;
  void Io(MsgIo& io) {
    io(role_id, name, level, prof, avatar_id, sex, guild_name, is_online, capacity, circle);
  }
};

// A member of the own team.
struct MemberInfo : MemberBrief {
  UInt maxHP, curHP, maxNG, curNG;
  void Io(MsgIo& io) {
    MemberBrief::Io(io);
    io(maxHP, curHP, maxNG, curNG);
  }
};

// A member of a team nearby.
struct TeamInfo {
  UChar isCaptain;
  Str name;
  Short level;
  UChar prof;
  Short avatar_id;
  UChar sex, is_online;
  RoleId role_id;
  void Io(MsgIo& io) { io(isCaptain, name, level, prof, avatar_id, sex, is_online, role_id); }
};

struct AchieveBabge {
  UShort babge_id;
  Int count;
  void Io(MsgIo& io) { io(babge_id, count); }
};

// For handlers that read field by field. Each call makes a new record.
namespace CommonReader {

inline int64_t ReadServerUnixTime(MsgReader& in) { return in.Read<ServerTime>(); }
inline double ReadCD(MsgReader& in) { return in.Read<CD>(); }
inline double ReadMsCD(MsgReader& in) { return in.Read<MsCD>(); }
inline Series ReadSeries(MsgReader& in) { return in.Read<Series>(); }
inline ObjAttr ReadObjAttrTable(MsgReader& in) { return in.Read<ObjAttr>(); }

template <class T>
std::shared_ptr<T> ReadNew(MsgReader& in) {
  return in.Read<std::shared_ptr<T>>();
}
inline auto ReadItemData(MsgReader& in) { return ReadNew<ItemDataWrapper>(in); }
inline auto ReadTaskInfo(MsgReader& in) { return ReadNew<TaskInfo>(in); }

}  // namespace CommonReader
