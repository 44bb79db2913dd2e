#include "core/object.h"

#include <gtest/gtest.h>

#include "core/count_down.h"
#include "core/event_system.h"
#include "core/port.h"
#include "core/runner.h"
#include "core/timer_quest.h"

namespace {

std::string trace;

struct Leaf : Object {
  explicit Leaf(const char* n) : name(n) {}
  void Delete() override {
    trace += name;
    Object::Delete();
  }
  const char* name;
};

class Tree : public Object {
  SINGLETON(Tree)
  Own<Leaf> first, second;
  int level = 3;
  void Init() override {
    Object::Init();
    first = New<Leaf>("1");
    second = New<Leaf>("2");
  }
  void Delete() override {
    trace += "tree";
    Object::Delete();
  }
  int GetLevel(int more) const { return level + more; }
};

namespace TreeApi {
inline Port<int(int more)> GetLevel{"Tree.GetLevel"};
inline Port<std::string(int)> Nobody{"Tree.Nobody"};
}  // namespace TreeApi
PROVIDE(TreeApi::GetLevel, Tree::GetLevel);

struct FreeAtEnd {
  ~FreeAtEnd() { Object::FreeDeleted(); }
};

struct ObjectTest : testing::Test {
  FreeAtEnd last;
  Own<Runner> runner = New<Runner>();
  Own<EventSystem> events = New<EventSystem>();
  Own<TimerQuest> timers = New<TimerQuest>();
  Own<CountDown> count_downs = New<CountDown>();
  double now = 0;
  void SetUp() override { trace.clear(); }
  void Pass(double elapsed) { runner->Update(now += elapsed, elapsed); }
};

TEST_F(ObjectTest, EndsWhatItOwnsNewestFirstInTheSameCall) {
  Own<Tree> tree = New<Tree>();
  Weak<Leaf> leaf = tree->first.get();
  tree->DeleteMe();
  EXPECT_EQ(trace, "tree21");
  EXPECT_FALSE(tree);
  EXPECT_FALSE(leaf);
  EXPECT_FALSE(Tree::Instance);
  EXPECT_THROW(Tree::Instance->GetLevel(0), ScriptError);
}

TEST_F(ObjectTest, CallbacksEndWithTheirOwner) {
  int calls = 0;
  Own<Leaf> owner = New<Leaf>("a");
  owner->AddRunQuest([&] { ++calls; }, 1);
  owner->BindGlobalEvent("test", [&](int by) { calls += by; });
  Fn<void()> kept = owner->On([&](Leaf& leaf) { calls += leaf.name[0] == 'a'; });
  Pass(1);
  Object::Fire("test", 10);
  kept();
  EXPECT_EQ(calls, 12);
  owner = nullptr;
  Pass(1);
  Object::Fire("test", 10);
  kept();
  EXPECT_EQ(calls, 12);
}

TEST_F(ObjectTest, AnObjectMayDeleteItselfInItsOwnCallback) {
  Own<Leaf> owner = New<Leaf>("a");
  std::string after;
  owner->AddDelayTimer([&, text = std::string("still here")] {
    owner->DeleteMe();
    after = text;
  }, 0);
  Pass(1);
  EXPECT_EQ(after, "still here");
}

TEST_F(ObjectTest, PortsReachTheSingletonOrAnswerTheDefault) {
  PortBase::ForgetAsked();
  EXPECT_EQ(TreeApi::GetLevel(4), 0);
  Own<Tree> tree = New<Tree>();
  EXPECT_EQ(TreeApi::GetLevel(4), 7);
  EXPECT_EQ(TreeApi::Nobody(1), "");
  EXPECT_EQ(PortBase::Asked(), std::vector<std::string>{"Tree.Nobody"});
}

TEST_F(ObjectTest, HandlersTakeTheValuesTheyAskFor) {
  Own<Leaf> owner = New<Leaf>("a");
  std::string seen;
  owner->Bind("mixed", [&](const std::string& text, int number, bool flag, const Value& rest) {
    seen = text + std::to_string(number) + (flag ? "y" : "n") + rest.Str("-");
  });
  Object::Fire("mixed", "a", 2.0, true);
  EXPECT_EQ(seen, "a2y-");
}

}  // namespace
