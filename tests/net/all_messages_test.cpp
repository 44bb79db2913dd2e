/*
 * Decodes random bodies into every known message, encodes the result, and expects the same bytes
 * after another round. It also checks that no two messages of one direction share a number.
 */
#include "generated/all_messages.h"

#include <gtest/gtest.h>
#include <malloc.h>

#include <random>

#include "core/error.h"
#include "engine/base/log.h"
#include "game/role/api.h"

namespace {

// Random bodies with small numbers, so that lists have some entries and texts some letters.
std::vector<std::string> SomeBodies() {
  // The seed is fixed, so each run reads the same bodies.
  std::mt19937 random(1);
  std::vector<std::string> bodies(50, std::string(20000, '\0'));
  // Three of four bytes are 0, the others 0 to 9.
  for (std::string& body : bodies)
    for (char& byte : body) byte = random() % 4 ? 0 : char(random() % 10);
  return bodies;
}

// Takes the whole block on the heap, because the base type doesn't know the size of the derived
// message. The message must therefore come from the heap.
std::string BytesOf(const BaseProtocolStruct& msg) {
  return {reinterpret_cast<const char*>(&msg), malloc_usable_size(const_cast<BaseProtocolStruct*>(&msg))};
}

TEST(AllMessages, ComeBackAsTheyWereSent) {
  LogSink old_sink = SetLogSink([](const std::string&, bool) {});
  // Odd keys are floats, so both encodings occur.
  RoleApi::IsFloatAttr.Stub([](int type) { return type % 2 == 1; });
  for (const std::string& some : SomeBodies())
    for (auto [name, make] : kAllMessages) {
      auto msg = make(), copy = make();
      MsgReader in(some);
      try {
        msg->Decode(in);
      } catch (const ScriptError&) {
        continue;  // the message is longer
      }
      const std::string before = BytesOf(*msg);
      Body sent = msg->Encode();
      EXPECT_TRUE(BytesOf(*msg) == before) << name << " is changed when it is sent";
      MsgReader again(sent.Bytes());
      copy->Decode(again);
      EXPECT_EQ(again.Left(), 0u) << name;
      EXPECT_EQ(copy->Encode(), sent) << name;
    }
  RoleApi::IsFloatAttr.Stub(nullptr);
  SetLogSink(old_sink);
}

// Except SCVipRemind, which can't be received.
TEST(AllMessages, HaveACommandOfTheirOwn) {
  std::map<std::string, std::string> taken;
  for (auto [name, make] : kAllMessages) {
    if (name == std::string("SCVipRemind")) continue;
    // The first two letters are part of the key, so CS and SC may use the same number.
    std::string type = std::string(name, 2) + std::to_string(make()->msg_type);
    EXPECT_EQ(taken.try_emplace(type, name).first->second, name);
  }
}

}  // namespace
