/*
 * Tests how objects live and end, and how the run loop, timers, events and ports behave around
 * them. The fixture ObjectTest owns the singletons that such objects need and moves time by hand:
 * Pass raises Status::NowTime and updates the runner, which in turn calls timers, count downs and
 * deferred events. Callbacks and Delete methods append letters to a string, so a single comparison
 * shows what was called, how often and in which order. Nothing happens between two passes, except
 * what a test calls directly.
 */
#include "core/object.h"

#include <gtest/gtest.h>

#include "core/count_down.h"
#include "core/event_system.h"
#include "core/node_cleaner.h"
#include "core/port.h"
#include "core/runner.h"
#include "core/status.h"
#include "core/timer_quest.h"
#include "engine/base/log.h"
#include "engine/scene/node.h"

namespace {

// Shared by Leaf, Tree and Runs. SetUp clears it, so a test of this fixture starts with an empty
// text whatever ran before it.
std::string trace;

// Writes its name when it ends, which makes the order of deletions readable. The name is a bare
// pointer, so it has to outlive the leaf; literals do.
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
  // A plain field that is also offered through a port. With 3 in it, GetLevel(4) gives 3 + 4 = 7.
  int level = 3;
  void Init() override {
    Object::Init();
    // The children are made here in Init, which has run by the time New returns: the tests read
    // `first` right after New<Tree>(). The order matters, as the one made last is the first to
    // end.
    first = New<Leaf>("1");
    second = New<Leaf>("2");
  }
  void Delete() override {
    // Written before the base call, so that "tree" stands ahead of the names of its children.
    trace += "tree";
    Object::Delete();
  }
  int GetLevel(int more) const { return level + more; }
};

namespace TreeApi {
inline Port<int(int more)> GetLevel{"Tree.GetLevel"};
inline Port<int()> level{"Tree.level"};
// Has no PROVIDE line below, on purpose: it stands for a port that nobody answers.
inline Port<std::string(int)> Nobody{"Tree.Nobody"};
}  // namespace TreeApi
PROVIDE(TreeApi::GetLevel, Tree::GetLevel);
// A field can answer a port just as a method can; the port is then called without arguments.
PROVIDE(TreeApi::level, Tree::level);

struct FreeAtEnd {
  ~FreeAtEnd() { Object::FreeDeleted(); }
};

struct ObjectTest : testing::Test {
  // Members are destroyed in reverse order, so this first one goes last, and FreeDeleted runs
  // after the singletons below have been given up. Placed lower, it would run while some of them
  // are still there.
  FreeAtEnd last;
  Own<Runner> runner = New<Runner>();
  Own<EventSystem> events = New<EventSystem>();
  Own<TimerQuest> timers = New<TimerQuest>();
  Own<CountDown> count_downs = New<CountDown>();
  // A reference to the global clock, not a copy. What a test or Pass assigns here is the time that
  // the tested code reads.
  double& now = Status::NowTime;
  void SetUp() override {
    trace.clear();
    now = 0;
  }
  // The sum is assigned and passed on in one step, so clock and argument agree: from 0, Pass(1)
  // sets the clock to 1 and calls Update(1, 1).
  void Pass(double elapsed) { runner->Update(now += elapsed, elapsed); }
};

TEST_F(ObjectTest, EndsItsChildrenNewestFirstInTheSameCall) {
  Own<Tree> tree = New<Tree>();
  Weak<Leaf> leaf = tree->first.get();
  tree->DeleteMe();
  // The tree writes its own text, then the second child ends, then the first.
  EXPECT_EQ(trace, "tree21");
  // The owning pointer was never reset here, yet it reads as empty once its object has ended, just
  // as the weak one does.
  EXPECT_FALSE(tree);
  EXPECT_FALSE(leaf);
  EXPECT_FALSE(Tree::Instance);
  // An access through the empty Instance throws instead of reading freed memory, so a test or
  // callback can catch it.
  EXPECT_THROW(Tree::Instance->GetLevel(0), ScriptError);
}

const Event<void(int value)> kTold{"test"};

TEST_F(ObjectTest, CallbacksEndWithTheirOwner) {
  int calls = 0;
  Own<Leaf> owner = New<Leaf>("a");
  // Three ways to tie a callback to an object: a repeated quest, an event, and a function that is
  // kept elsewhere.
  owner->AddRunQuest([&] { ++calls; }, 1);
  owner->Bind(kTold, [&](int by) { calls += by; });
  Fn<void()> kept = owner->On([&](Leaf& leaf) { calls += leaf.name[0] == 'a'; });
  Pass(1);
  Object::Fire(kTold, 10);
  kept();
  // 1 from the quest, 10 from the event and 1 from `kept`, as the name of the leaf begins with
  // 'a'.
  EXPECT_EQ(calls, 12);
  // Ends the owner. The same three calls follow, and the sum stays at 12: `kept` can still be
  // called, but does nothing.
  owner = nullptr;
  Pass(1);
  Object::Fire(kTold, 10);
  kept();
  EXPECT_EQ(calls, 12);
}

TEST_F(ObjectTest, AnObjectMayDeleteItselfInItsOwnCallback) {
  Own<Leaf> owner = New<Leaf>("a");
  std::string after;
  // The text lives inside the callback itself. It is read after DeleteMe has ended the owner, so
  // the callback must not be destroyed while it runs, though its owner is gone.
  owner->AddDelayTimer(
      [&, text = std::string("still here")] {
        owner->DeleteMe();
        after = text;
      },
      0);
  Pass(1);
  EXPECT_EQ(after, "still here");
}

TEST_F(ObjectTest, UsingAnEndedObjectEndsOneCallback) {
  Own<Leaf> owner = New<Leaf>("a");
  // The owning pointer is a temporary that dies at the end of this line. The leaf has therefore
  // ended before the timers start, and its "b" is already in the trace.
  Weak<Leaf> ended = New<Leaf>("b").get();
  owner->AddDelayTimer([&] { trace += ended->name; }, 0);
  owner->AddDelayTimer([&] { trace += "next"; }, 0);
  std::string error;
  // The hook refers to the local `error`, so the old one is put back before the test ends.
  ErrorHook old = SetErrorHook([&](const std::string& message) { error = message; });
  Pass(1);
  SetErrorHook(old);
  // The first timer adds nothing, since it fails on `ended->name`; the second still runs and adds
  // "next".
  EXPECT_EQ(trace + "|" + error, "bnext|an object is used that has ended");
}

// With two ports of one name, or two providers of one port, a feature would silently call the wrong one.
TEST(Ports, HaveANameAndAProviderOfTheirOwn) {
  std::set<std::string> names;
  // Walks through the ports of the whole test program, not just those above. A port without a
  // provider is fine here, as Nobody has none; two are not.
  for (const PortBase* port : PortBase::All()) {
    EXPECT_TRUE(names.insert(port->GetName()).second) << "there are two ports " << port->GetName();
    EXPECT_LE(port->CountProviders(), 1) << "several provide " << port->GetName();
  }
}

TEST_F(ObjectTest, PortsReachTheSingletonOrAnswerTheDefault) {
  // The list of unanswered ports is static, so entries of earlier calls would otherwise show up in
  // the last comparison.
  PortBase::ForgetUnanswered();
  // GetLevel has a provider but no Tree exists yet, so it answers 0. That doesn't count as
  // unanswered: the list at the end holds Nobody alone.
  EXPECT_EQ(TreeApi::GetLevel(4), 0);
  EXPECT_FALSE(TreeApi::GetLevel.HasAnswer());
  Own<Tree> tree = New<Tree>();
  EXPECT_EQ(TreeApi::GetLevel(4), 7);
  EXPECT_EQ(TreeApi::level(), 3);
  EXPECT_EQ(TreeApi::Nobody(1), "");
  EXPECT_EQ(PortBase::GetUnanswered(), std::vector<std::string>{"Tree.Nobody"});
}

TEST_F(ObjectTest, HandlersTakeTheValuesTheyAskFor) {
  Own<Leaf> owner = New<Leaf>("a");
  std::string seen;
  const Event<void(Name text, double number, bool flag, Object* source)> mixed{"mixed"};
  // The handler asks for an int and a Leaf* where the event carries a double and an Object*. The
  // values are converted on the way, so 2 arrives as an int and is written as "2", not "2.000000".
  owner->Bind(mixed, [&](Name text, int number, bool flag, Leaf* source) {
    seen = text.Str() + std::to_string(number) + (flag ? "y" : "n") + (source ? source->name : "-");
  });
  Object::Fire(mixed, "a", 2, true, owner);
  EXPECT_EQ(seen, "a2ya");
  // The source is an object of another class, so the handler gets null and writes "-" instead of a
  // name.
  Object::Fire(mixed, "b", 3, false, events);  // no Leaf
  EXPECT_EQ(seen, "b3n-");
}

// Adds its name to `trace` in each pass, and calls `act` once.
struct Runs : Object {
  explicit Runs(const char* n) : name(n) {}
  void Update(double now, double elapsed) {
    trace += name;
    // Empties `act` before the call, so it runs once even if it throws. The callback itself is
    // held by `once` until it is through.
    if (auto once = std::exchange(act, nullptr)) once();
  }
  const char* name;
  std::function<void()> act;
};

TEST_F(ObjectTest, RunsByPriorityAndMindsChangesDuringThePass) {
  Own<Runs> a = New<Runs>("a"), b = New<Runs>("b"), c = New<Runs>("c"), late = New<Runs>("l"),
            same = New<Runs>("s");
  // Added in the order c, b, a, but run from the lowest priority up: a at 3, b at 5, c at 16.
  runner->AddRunObj(c.get(), 16);
  runner->AddRunObj(b.get(), 5);
  runner->AddRunObj(a.get(), 3);
  // An object that is already there is refused and keeps its priority. With 7, it would run after
  // `same` in the second pass, and the trace would be "alsal".
  EXPECT_FALSE(runner->AddRunObj(a.get(), 7));
  // 16 was taken above, and 17 is refused with an error.
  EXPECT_THROW(runner->AddRunObj(late.get(), 17), ScriptError);
  // Runs in the turn of a, at priority 3. b and c end before their turn and never write. `late` at
  // 10 is still ahead, so it runs in this pass; `same` at 3 is not, and waits for the next. The
  // error stops just the call of a.
  a->act = [&] {
    b->DeleteMe();
    runner->AddRunObj(late.get(), 10);
    runner->AddRunObj(same.get(), 3);
    c->DeleteMe();
    throw ScriptError("only this call ends");
  };
  std::string error;
  auto old = SetErrorHook([&](const std::string& message) { error = message; });
  Pass(1);
  SetErrorHook(old);
  EXPECT_EQ(trace + "|" + error, "al|only this call ends");
  Pass(1);
  EXPECT_EQ(trace, "alasl");
}

TEST_F(ObjectTest, TimersCatchUpOnceAPassAndCountDownsDont) {
  Own<Leaf> owner = New<Leaf>("a");
  std::string calls;
  auto pass_to = [&](double time) {
    Pass(time - now);
    calls += " ";
  };
  owner->AddRunQuest([&] { calls += "r"; }, 1);
  owner->AddTimesTimer([&] { calls += "t"; }, 1, 2);
  int once = owner->AddDelayTimer([&] { calls += "d"; }, 1);
  owner->AddCountDown(4.25, 2,
                      [&](double elapsed, double total) { calls += "(" + Value(elapsed).Str() + ")"; });
  pass_to(0.5);
  pass_to(3.2);
  owner->EndQuest(once);  // it was called, but is erased only in the next pass
  pass_to(3.25);
  pass_to(3.5);
  pass_to(3.75);
  pass_to(4.5);
  EXPECT_EQ(calls, " (3.2)rtd drt r  (4.25)r ");
  // The quest without an end is left; the timer with two calls and the delayed one are gone.
  EXPECT_EQ(timers->Count(), 1u);
}

TEST_F(ObjectTest, EventsMayChangeWhileTheyFire) {
  Own<Leaf> source = New<Leaf>("s"), a = New<Leaf>("a"), b = New<Leaf>("b"), c = New<Leaf>("c");
  std::string calls;
  // The first handler changes the list that is being walked. b ends before its turn, so "gone" is
  // not written, and the handler that is added here isn't called for the event under way.
  a->Bind(source, kTold, [&](int value) {
    calls += "a" + std::to_string(value);
    b = nullptr;
    c->Bind(source, kTold, [&] { calls += "new"; });
  });
  b->Bind(source, kTold, [&] { calls += "gone"; });
  c->Bind(source, kTold, [&] {
    calls += "c";
    // Once the source has ended, the rest of its handlers are skipped, so "too late" is not
    // written although c still lives.
    source->DeleteMe();
  });
  c->Bind(source, kTold, [&] { calls += "too late"; });
  source->DispatchEvent(kTold, 7);
  EXPECT_EQ(calls, "a7c");
}

TEST_F(ObjectTest, DeferredEventsFireInTheNextPass) {
  Own<Leaf> owner = New<Leaf>("a");
  std::string calls;
  Object::FireNextFrame(kTold, 0);  // dropped, as it was never bound
  owner->Bind(kTold, [&](int value) {
    calls += std::to_string(value);
    // Deferred while deferred events are being fired. It waits for another pass, so such a chain
    // can't keep one pass going forever.
    if (value == 1) Object::FireNextFrame(kTold, 3);
  });
  Object::FireNextFrame(kTold, 1);
  Object::FireNextFrame(kTold, 2);
  EXPECT_EQ(calls, "");
  Pass(1);
  EXPECT_EQ(calls, "12");
  Pass(1);
  EXPECT_EQ(calls, "123");
  // An event that was made without a name throws instead of reaching nobody in silence.
  EXPECT_THROW(Object::Fire(Event<>()), ScriptError);
}

TEST_F(ObjectTest, NodesAreDetachedAtTheEndOfThePass) {
  Own<NodeCleaner> cleaner = New<NodeCleaner>();
  Ref<XNode> parent = Make<XNode>(), kept = Make<XNode>();
  parent->addChild(kept);
  parent->addChild(Make<XNode>());
  cleaner->AddNode(kept);
  // The children count from 0 here, so this is the second one.
  cleaner->AddNode(parent->getChildren()[1]);
  parent->removeChild(parent->getChildren()[1]);  // removed before the cleaner's turn
  // AddNode only notes the node. It stays in its parent until the pass, and a node that was taken
  // out before then does no harm.
  EXPECT_EQ(kept->getParent(), parent);
  Pass(1);
  EXPECT_EQ(kept->getParent(), nullptr);
}

TEST_F(ObjectTest, ASecondSingletonIsReported) {
  std::string logged;
  // The sink keeps the last line alone, and refers to a local, so the old one is set again at the
  // end.
  LogSink old = SetLogSink([&](const std::string& line, bool) { logged = line; });
  Own<Tree> first = New<Tree>(), second = New<Tree>();
  EXPECT_EQ(logged, "[Error] [Tree]:Attempt to create singleton twice!");
  EXPECT_EQ(Tree::Instance, second.get());
  // The older tree is no longer the Instance, so its end must not clear the pointer to the newer
  // one.
  first = nullptr;
  EXPECT_EQ(Tree::Instance, second.get());
  // A second Runner is an error, not just a line in the log, and the first one stays in place.
  EXPECT_THROW(New<Runner>(), ScriptError);
  EXPECT_EQ(Runner::Instance, runner.get());
  SetLogSink(old);
}

}  // namespace
