// A game in a test: headless, on a clock that only Advance moves, and the test plays the server. The main
// role is in the game already. A logged error fails the test, unless the test has read it with Faults().
//
//   Game g({"NobilityCtrl"});                                // beside the foundation
//   g.Role(OBJ_ATTR::ACTOR_DIAMOND, 5000);
//   g.Recv(NobilityCmd::kInfo, List<int>{1, 0});
//   g.Open("Nobility#Baron");
//   EXPECT_EQ(g.Text("labBar"), "5000/3000");
//   g.Click("btnCharge");
//   EXPECT_EQ(g.Sent(NobilityCmd::kGetOrBuy), NobilityCmd::kGetOrBuy.Write(NobilityCmd::Buy, 2));
#pragma once
#include <gtest/gtest.h>

#include <future>

#include "core/port.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "net/protocol.h"
#include "net/protocol_id.h"
#include "realm/answers.h"
#include "tests/engine/fake_http.h"
#include "tests/net/fake_net.h"
#include "ui/panel.h"

class Game {
 public:
  // `frame`: of the window, in pixels, where it isn't the usual one.
  explicit Game(const std::vector<std::string>& modules = {}, bool draws = false, Size frame = {});
  ~Game();

  // --- the server ---
  template <class... F>
  void Recv(int sys_id, int cmd_id, const F&... fields) {
    net.Recv(sys_id, cmd_id, Body(fields...));
  }
  void Recv(const BaseProtocolStruct& msg) { net.Recv(msg); }
  template <class... F, class... A>
  void Recv(const FromServer<F...>& cmd, const A&... fields) {
    net.Recv(cmd.sys_id, cmd.cmd_id, cmd.Write(fields...));
  }
  template <class... F>
  int SentCount(const FromClient<F...>& cmd) const {
    return SentCount(cmd.sys_id, cmd.cmd_id);
  }
  template <class... F>
  Body Sent(const FromClient<F...>& cmd) const {
    return Sent(cmd.sys_id, cmd.cmd_id);
  }
  void Role(int key, double value);                    // an attribute of the main role, through its message
  void Time(double server_time);                       // seconds since 1970
  void Day(int open, int merged = 0, int merges = 0);  // of the server: days since it opened and was merged
  Body Sent(int sys_id, int cmd_id) const;             // the last of them
  int SentCount(int sys_id, int cmd_id) const;

  // From now on the local server answers, while time passes (realm/answers.h). Its role is in the game, and
  // all features have sent their state.
  Player& UseRealm(int level = 100, int prof = 1);
  bool is_slow = false;  // the server doesn't handle requests while this is set

  void Advance(double seconds);  // in frames
  // The same, while the world of the local server goes on. Ends early once `until` returns true.
  void Pass(double seconds, const std::function<bool()>& until = nullptr);
  bool Until(const std::function<bool()>& done);  // waits for workers; false: it takes too long
  // Saves a picture of the screen, in a game that draws; the file exists once the game has ended.
  void Shot(const std::string& name) { Shot(SOURCE_FOLDER "/out", name); }
  void Shot(const std::string& folder, const std::string& name);

  // --- the player; names are those of nodes in the topmost open window, with its visible pages ---
  void Open(const std::string& view);    // "Nobility#Baron"; its nodes are there then
  void Browse(const std::string& view);  // the same for another player
  // Like a finger: fails if the node is hidden, disabled or covered. If the node takes no touches, the one
  // around it does, such as the row of a list. Waits first, so that the press isn't ignored as a double one,
  // or as one on a widget that has just appeared.
  void Click(const Node& node);
  void Click(const NodeName& node) { Click(N(node)); }
  // The same without waiting or checks: the press may be ignored.
  void Tap(const Node& node);
  // Clicks, and waits until the server has answered and windows show it.
  void Press(const Node& node) { Click(node), Advance(0.5); }
  void Press(const NodeName& node) { Press(N(node)); }
  void PressBoth(const NodeName& first, const Node& second) {  // before the server has handled the first
    is_slow = true;
    Click(first), Click(second);
    is_slow = false;
    Advance(0.5);
  }
  // An entry of a list, a grid or a menu, by the number that it has there; it is scrolled into view:
  // g.Row("phList", 3)["labName"].GetText(). Those of a group in a menu: g.Row(g.Row("phMenu", 2), 1).
  Node Row(const Node& list, int index);
  Node Row(const NodeName& list, int index) { return Row(N(list), index); }
  // The text that a player reads in it; for lists and the like all visible texts, with "|" between them.
  static std::string Text(const Node& node);
  std::string Text(const NodeName& node) { return Text(N(node)); }
  int Item(const Node& slot);  // the id of the item that the first cell in it shows; 0: it is empty
  int Item(const NodeName& slot) { return Item(N(slot)); }
  bool Visible(const NodeName& node);
  bool Enabled(const NodeName& node) { return N(node).IsEnabled(); }
  static bool RedDot(const Node& node);
  bool RedDot(const NodeName& node) { return RedDot(N(node)); }
  Node N(const NodeName& node);  // waits for windows that are opening
  std::string Notices() const;   // visible ones, oldest first, with "|" between them
  // The question that the player is asked: g.Dialog().Ok(). Fails when there is none.
  struct AlertDialog {
    Game& g;
    Node root;
    std::string Text() const { return root["rich_dialog"].GetText(); }
    void Tick() { g.Click(root["btn_nohint_checkbox"]); }
    void Ok() { g.Click(root["btn_OK"]); }
    void Cancel() { g.Click(root["btn_cancel"]); }
  };
  AlertDialog Dialog();
  bool HasDialog() const { return bool(FindDialog()); }

  int64_t Count(int item_id) const;  // in the bag
  void Wear(int item_id);            // from the bag, in the line of equipment that it belongs to
  void ExpectStronger(const std::function<void()>& act);  // the role of UseRealm has more power then

  void Cond(Name id, bool value);  // replaces the result of a game condition
  int Remind(Name id) const;       // the value of a reminder, as of its last check

  // Replaces the provider of a port for this test.
  template <class R, class... A, class F>
  void Stub(Port<R(A...)>& port, F answer) {
    if constexpr (std::is_invocable_v<F, A...>)
      port.Stub(std::move(answer));
    else
      port.Stub([answer = std::move(answer)](A...) -> R { return answer; });
    unstub_.push_back([&port] { port.Stub(nullptr); });
  }

  std::string Faults() { return std::exchange(faults_, ""); }
  std::string Logged() { return std::exchange(logged_, ""); }

 private:
  Node FindDialog() const;
  void LookAtTexts();  // illegible texts are faults

  struct FreeAtEnd {
    ~FreeAtEnd();
  };
  std::string faults_, logged_;
  LogSink old_sink_;
  FreeAtEnd last_;
  Engine engine_;

 public:
  FakeNet& net = FakeNet::Provide();
  FakeHttp& http = FakeHttp::Provide();

 private:
  std::vector<Own<Object>> modules_;
  std::optional<Player> server_;
  size_t answered_ = 0;  // requests
  double behind_ = 0;    // seconds that its world is behind
  ViewDef* opened_ = nullptr;
  std::vector<std::function<void()>> unstub_;
  std::vector<std::future<bool>> shots_;  // that other threads write
};
