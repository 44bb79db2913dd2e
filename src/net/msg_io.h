// Writes and reads message bodies, by one description of each message or record:
//
//   struct SCChangeName : Sc<0, 40> {
//     LL obj_id;
//     Str name;
//     void Io(MsgIo& io) override { io(obj_id, name); }
//   };
//
// A record within a message is a plain struct with the same Io, without override. Optional fields stand
// behind an `if`. A field that is stored in another form than in the message is converted in Io, by
// io.IsReading(). Writing changes nothing in a message.
#pragma once
#include <map>
#include <memory>
#include <type_traits>
#include <vector>

#include "core/list.h"
#include "net/msg_reader.h"

class MsgIo;
struct BaseProtocolStruct;

template <class T>
concept HasIo = requires(T& record, MsgIo& io) {
  record.Io(io);
};

// The bytes of a message body. Requests, the local server and tests write bodies as lists of fields and
// records: Body(UChar(2), Str(name)).
class Body {
 public:
  Body() = default;
  template <class... F>
  explicit Body(const F&... fields) {
    (Add(fields), ...);
  }

  template <class T>
  Body& Add(const Num<T>& field) {
    bytes_.append(reinterpret_cast<const char*>(&field.wire), sizeof(T));
    return *this;
  }
  Body& Add(std::string_view text);
  template <std::same_as<bool> B>
  Body& Add(B flag) {
    return Add(UChar(flag));
  }
  template <class A, class B, class... More>
  Body& Add(const A& first, const B& second, const More&... more) {
    Add(first);
    return Add(second, more...);
  }
  Body& Add(const Body& more) {
    bytes_ += more.bytes_;
    return *this;
  }
  template <HasIo T>
  Body& Add(const T& record);
  Body& Add(const BaseProtocolStruct& message);
  template <HasIo T>
  Body& Add(const std::shared_ptr<T>& record) {
    return Add(record ? *record : T());
  }

  const std::string& Bytes() const { return bytes_; }
  bool operator==(const Body&) const = default;
  friend std::ostream& operator<<(std::ostream& out, const Body& body);  // in hex, for tests that fail

 private:
  std::string bytes_;
};

class MsgIo {
 public:
  explicit MsgIo(MsgReader& in) : in_(&in) {}
  explicit MsgIo(Body& out) : out_(&out) {}
  bool IsReading() const { return in_; }
  // For fields that one description can't express. Only one of the two exists: see IsReading.
  MsgReader& In() { return *in_; }
  Body& Out() { return *out_; }

  // Numbers, texts, bool (a byte that is 1 or not), records, and shared records, which are new each time.
  template <class... F>
  void operator()(F&... fields) {
    if (in_)
      (Read(fields), ...);
    else
      (out_->Add(fields), ...);
  }

  // A count and as many entries: io.List(skill_count, skill_list), or io.List<UChar>(skill_list) without a
  // field for the count.
  template <class C, class E>
  void List(C& count, std::vector<E>& list) {
    if (in_)
      Read(count);
    else
      out_->Add(C(list.size()));
    Entries(count, list);
  }
  // Lists that count from 1.
  template <class C, class E>
  void List(C& count, ::List<E>& list) {
    if (in_) {
      Read(count);
      list = ::List<E>(ReadEntries<E>(count));
    } else {
      out_->Add(C(list.Count()));
      for (const E& entry : list) out_->Add(entry);
    }
  }
  template <class C, class L>
  void List(L& list) {
    C count;
    List(count, list);
  }
  // A map by a field of its entries: io.List(count, scenes, &Scene::scene_id).
  template <class C, class E, class K>
  void List(C& count, std::map<int, E>& list, K E::*key) {
    std::vector<E> entries;
    for (const auto& [kept_by, entry] : list) entries.push_back(entry);
    List(count, entries);
    if (!in_) return;
    list.clear();
    for (E& entry : entries) list[int(entry.*key)] = std::move(entry);
  }
  // Entries up to the end of the message.
  template <class E>
  void Rest(std::vector<E>& list) {
    Entries(in_ ? int64_t(in_->Left()) : 0, list);
  }
  // Entries whose count was an earlier field.
  template <class E>
  void Entries(int64_t count, std::vector<E>& list) {
    if (in_) return void(list = ReadEntries<E>(count));
    for (const E& entry : list) out_->Add(entry);
  }

 private:
  friend class MsgReader;
  template <class E>
  std::vector<E> ReadEntries(int64_t count) {
    if (count > int64_t(in_->Left())) in_->PastEnd();  // before memory is allocated
    std::vector<E> list;
    for (; count > 0; --count) {
      E entry{};
      Read(entry);
      list.push_back(std::move(entry));
    }
    return list;
  }
  template <class T>
  void Read(Num<T>& field) {
    field.wire = in_->Take<T>();
  }
  void Read(std::string& text) { in_->Str(text); }
  void Read(StrLines& text) { in_->Str(text, true); }
  void Read(bool& flag) { flag = in_->UChar() == 1; }
  template <HasIo T>
  void Read(T& record) {
    record.Io(*this);
  }
  template <HasIo T>
  void Read(std::shared_ptr<T>& record) {
    record = std::make_shared<T>();
    record->Io(*this);
  }

  MsgReader* in_ = nullptr;
  Body* out_ = nullptr;
};

// Sets the number of each entry in its list, which isn't part of the message.
template <class E, class Place>
void SetPlaces(const MsgIo& io, std::vector<E>& list, Place E::*place) {
  if (!io.IsReading()) return;
  for (size_t i = 0; i < list.size(); ++i) list[i].*place = int(i);
}

// Io reads and writes, so it can't be const, and gets a copy.
template <HasIo T>
Body& Body::Add(const T& record) {
  if constexpr (std::is_base_of_v<BaseProtocolStruct, T>) {
    return Add(static_cast<const BaseProtocolStruct&>(record));
  } else {
    MsgIo io(*this);
    T(record).Io(io);
    return *this;
  }
}

template <class T>
T MsgReader::Read() {
  T value{};
  MsgIo(*this).Read(value);
  return value;
}
