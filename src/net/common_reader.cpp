/*
 * Reads and writes the fields and records that many messages share. Most types have one Io for
 * both directions, which asks MsgIo whether it is reading, so the order of fields is stated once.
 * In memory times are points on the clock and attributes are doubles; the conversion to the
 * message's own types happens here. Series read from messages are also remembered, because a key
 * in text can only be split with their help.
 */
#include "net/common_reader.h"

#include <unordered_set>

#include "core/error.h"
#include "core/status.h"
#include "game/role/api.h"
#include "net/item_type.h"

// --- times ---

void detail::IoServerTime(MsgIo& io, int64_t& time) {
  // A time up to the offset goes out as 0, and a 0 that is read becomes the offset itself.
  UInt raw(time > SERVER_TIME_OFFSET ? time - SERVER_TIME_OFFSET : 0);
  io(raw);
  if (io.IsReading()) time = (raw & 0x7FFFFFFF) + SERVER_TIME_OFFSET;  // the top bit means nothing
}

// The message has the time left, memory the moment when it ends. If NowTime is 100, IoMsCD reads
// 5000 as an end of 105. Zero and negative values pass unchanged in both directions, as they are
// no times.
static void IoEnd(MsgIo& io, double& end, double per_second) {
  Int left;
  if (!io.IsReading()) left = end > 0 ? std::round((end - Status::NowTime) * per_second) : end;
  io(left);
  if (io.IsReading()) end = left > 0 ? Status::NowTime + left / per_second : left;
}
void detail::IoCD(MsgIo& io, double& end) { IoEnd(io, end, 1); }
void detail::IoMsCD(MsgIo& io, double& end) { IoEnd(io, end, 1000); }

// --- item series ---

namespace {

// All series that the server has sent in this process. A key doesn't say where its first number ends, so
// every split is looked up here.
std::unordered_set<uint64_t>& KnownSeries() {
  static std::unordered_set<uint64_t> known;
  return known;
}

// Takes a number as it is printed: digits only, no leading zero, at most 32 bits, so 4294967295
// passes and 4294967296 doesn't. The limit of ten digits keeps `number` from overflowing.
std::optional<uint32_t> Half(std::string_view digits) {
  if (digits.size() > 10 || (digits.size() > 1 && digits[0] == '0')) return {};
  uint64_t number = 0;
  for (char digit : digits) {
    if (digit < '0' || digit > '9') return {};
    number = number * 10 + uint64_t(digit - '0');
  }
  return number <= UINT32_MAX ? std::optional(uint32_t(number)) : std::nullopt;
}

}  // namespace

// Tries every split of the key and keeps the one whose series is known. "123" may be 1 and 23 or
// 12 and 3; "105" can't be 1 and 05, as no number is printed so.
Series::Series(std::string_view key) {
  std::optional<Series> found;
  for (size_t i = 1; i < key.size(); ++i) {
    auto first = Half(key.substr(0, i)), second = Half(key.substr(i));
    if (!first || !second) continue;
    Series series(*first, *second);
    if (!KnownSeries().contains(series.Number())) continue;
    // The key is ambiguous: neither item may be sent in place of the other.
    if (found) throw ScriptError("two items have the series " + std::string(key));
    found = series;
  }
  if (found) {
    *this = *found;
  } else {  // the server never sent this series: the key is one number
    // The low 32 bits become the first number and the high ones the second: 4294967298 gives 2 and
    // 1. Keys of a single digit come here too, as they have no split.
    uint64_t number = std::strtoull(std::string(key).c_str(), nullptr, 10);
    *this = Series(uint32_t(number), uint32_t(number >> 32));
  }
}

void Series::Io(MsgIo& io) {
  io(series1, series2);
  // A series that is only written isn't entered: a key can be split once its item has been read.
  if (io.IsReading()) KnownSeries().insert(Number());
}

// --- attributes ---

READ_TYPE GetAttrReadType(int key) {
  if (key == OBJ_ATTR::ACTOR_HP_PER) return READ_TYPE::FLOAT;
  auto within = [key](int first, int last) { return key >= first && key <= last; };
  // The ranges rest on the order of the keys in OBJ_ATTR, and a key added within one becomes
  // signed. Read as unsigned, -1 would come in as 4294967295.
  bool below_zero = within(OBJ_ATTR::CREATURE_PHYSICAL_ATTACK_MIN, OBJ_ATTR::CREATURE_CURSE) ||
                    within(OBJ_ATTR::ACTOR_WARRIOR_SUPPRESS, OBJ_ATTR::ACTOR_WIZARD_RESIST);
  return below_zero ? READ_TYPE::INT : READ_TYPE::UINT;
}

template <class Field>
static void IoAs(MsgIo& io, double& value) {
  Field field;
  if (!io.IsReading()) field = Field(value);
  io(field);
  if (io.IsReading()) value = double(field);
}

void IoObjAttr(MsgIo& io, int key, double& value) {
  // Comes before the switch, because GetAttrReadType knows nothing of times.
  if (key == OBJ_ATTR::ACTOR_DIERRFRESHCD) return IoAs<ServerTime>(io, value);
  switch (GetAttrReadType(key)) {
    case READ_TYPE::INT: return IoAs<Int>(io, value);
    case READ_TYPE::FLOAT: return IoAs<Float>(io, value);
    case READ_TYPE::UINT: return IoAs<UInt>(io, value);
  }
}

void IoObjBuffAttr(MsgIo& io, int attr_type, double& value) {
  // Float attributes travel in ten-thousandths: 0.25 goes out as 2500. Rounding matters, as a
  // product just below a whole number would otherwise lose one.
  double scale = RoleApi::IsFloatAttr(attr_type) ? 10000 : 1;
  Int raw;
  if (!io.IsReading()) raw = std::round(value * scale);
  io(raw);
  if (io.IsReading()) value = raw / scale;
}

// An attribute that isn't in the table counts as 0.
double AttrTable::operator[](int key) const {
  for (const ObjAttr& attr : list_)
    if (attr.index == key) return attr.value;
  return 0;
}

void AttrTable::Set(int key, double value) {
  for (ObjAttr& attr : list_)
    if (attr.index == key) return void(attr.value = value);
  list_.push_back({UChar(key), value});
}

// Reading appends without a search, so it expects a table that lacks the key: operator[] gives the
// first match.
void AttrTable::IoByReadType(MsgIo& io, int key) {
  double value = io.IsReading() ? 0 : (*this)[key];
  IoObjAttr(io, key, value);
  if (io.IsReading()) list_.push_back({UChar(key), value});
}

void AttrTable::IoBaseAttr(MsgIo& io) {
  for (int key = OBJ_ATTR::CREATURE_PHYSICAL_ATTACK_MIN; key <= OBJ_ATTR::CREATURE_MAGIC_DEFENCE_MAX; ++key)
    Io<Int>(io, {OBJ_ATTR::Key(key)});
}

// --- records ---

void ItemDataWrapper::Io(MsgIo& io) {
  // The locals fix the width in the message: two bytes for the count, one for the level.
  UShort count(io.IsReading() ? 0 : num);
  UChar level(io.IsReading() ? 0 : strengthen_level);
  io(type, icon, series, item_id, quality, level, durability, durability_max, use_time, count);
  if (io.IsReading()) num = count, strengthen_level = level;
  io(is_bind, lucky_value, fuseLv, deport_id, hand_pos, destiny, destiny_att1, destiny_att2, createPlayerID,
     createPlayerName, createTimeStamp, createSceneID, createMonsterID);

  // The meaning of the other bytes depends on the item's type.
  std::vector<UChar> extra;
  if (!io.IsReading()) {
    // Reading fills one of these two lists, by the item's type, so for such an item one loop adds
    // nothing.
    for (const Star& star : attr) extra.insert(extra.end(), {UChar(star.index), UChar(star.star)});
    for (int star : holyTigerAttr) extra.push_back(UChar(star));
    return io.List<UChar>(extra);
  }
  client_time = Status::NowTime;
  io.List<UChar>(extra);
  if (extra.empty()) return;
  bool grain = ItemKinds::GetIsGodGrain(type);
  if (grain || ItemKinds::GetIsAncientType(type) || ItemKinds::GetIsSupreme(type)) {
    // Pairs of index and star. An index of 0 is an empty place, and a last byte without a partner
    // is dropped: 3, 5, 0, 0, 7 gives a single star, index 3 with 5.
    for (size_t i = 0; i + 1 < extra.size(); i += 2)
      if (extra[i]) attr.push_back({.layer = grain, .index = extra[i], .star = extra[i + 1]});
  } else {
    for (UChar star : extra)
      if (star) holyTigerAttr.push_back(star);
  }
}

void TaskInfo::Io(MsgIo& io) {
  io(task_id, task_type, title, day_count);
  // An id of 0 stands for no npc; its name and place are then left out of the message.
  Int npc_id(npc ? int(npc->id) : 0);
  io(npc_id);
  if (npc_id > 0) {
    if (!npc) npc = Npc{npc_id};
    io(npc->name, npc->scene_id, npc->x, npc->y);
  }
  io.List<UChar>(targets);
  SetPlaces(io, targets, &Target::target_index);
  io.List(reward_count, reward_list);
  UChar limited(time_limit.has_value());
  io(limited);
  // When writing, the byte is 1 just when there is a limit to send. When reading, emplace first
  // makes one for io to fill.
  if (limited) io(time_limit ? *time_limit : time_limit.emplace());
  io(can_accept_level);
}
