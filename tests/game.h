// A game in a test: headless, on a clock that only Advance moves, and the test plays the server. The main
// role is in the game already. What was logged as an error fails the test, unless the test has read it with
// Faults().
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

  // The local server plays the server from now on: a role of its own is in the game, every feature has told
  // what it knows at the start, and requests are answered while time passes. See realm/answers.h.
  Player& UseRealm(int level = 100);
  bool is_slow = false;  // the server deals with nothing that it is asked, until this ends

  void Advance(double seconds);  // in frames
  // The same, and the world of the local server lives on; until the call answers true, if it ever does.
  void Pass(double seconds, const std::function<bool()>& until = nullptr);
  bool Until(const std::function<bool()>& done);  // for what workers do; false: it takes too long
  // A picture of all that shows, in a game that draws; the file is there when the game ends.
  void Shot(const std::string& name) { Shot(SOURCE_FOLDER "/out", name); }
  void Shot(const std::string& folder, const std::string& name);

  // --- the player; names are those of nodes in the windows that are open, also of such as opened by themselves:
  // the one on top counts, with the pages that show in it ---
  void Open(const std::string& view);    // "Nobility#Baron"; its nodes are there then
  void Browse(const std::string& view);  // the same of another player's: "Browse#Equip#FlyUp"
  // As a finger: fails when it is hidden, disabled or covered. A node that can't be pressed itself passes the
  // touch on to what it stands in, as the rows of a list do. What drops a second press within a moment is
  // pressed once that has passed, and what has just come there too.
  void Click(const Node& node);
  void Click(const NodeName& node) { Click(N(node)); }
  // The same by somebody who doesn't look first: it may not count.
  void Tap(const Node& node);
  // As Click, and what follows: the server has answered, and windows show it.
  void Press(const Node& node) { Click(node), Advance(0.5); }
  void Press(const NodeName& node) { Press(N(node)); }
  // An entry of a list, a grid or a menu, by the number that it has there; it is scrolled into view:
  // g.Row("phList", 3)["labName"].GetText(). Those of a group in a menu: g.Row(g.Row("phMenu", 2), 1).
  Node Row(const Node& list, int index);
  Node Row(const NodeName& list, int index) { return Row(N(list), index); }
  // What a player reads in it; of lists and the like each text that shows, with "|" between them.
  static std::string Text(const Node& node);
  std::string Text(const NodeName& node) { return Text(N(node)); }
  int Item(const Node& slot);  // the id of the item that the first cell in it shows; 0: it is empty
  int Item(const NodeName& slot) { return Item(N(slot)); }
  bool Visible(const NodeName& node);
  bool Enabled(const NodeName& node) { return N(node).IsEnabled(); }
  static bool RedDot(const Node& node);
  bool RedDot(const NodeName& node) { return RedDot(N(node)); }
  Node N(const NodeName& node);  // a window that has begun to open is waited for
  std::string Notices() const;   // those that show, the oldest first, with "|" between them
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

  int64_t Count(int item_id) const;  // how many of it are in the bag
  void Wear(int item_id);            // from the bag, in the line of equipment that it belongs to
  void ExpectStronger(const std::function<void()>& act);  // the role that UseRealm brings has more power then

  void Cond(Name id, bool value);  // a game condition, whatever its terms say
  int Remind(Name id) const;       // the value of a reminder, as of its last check

  // Answers in place of a feature, for this test.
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
  void LookAtTexts();  // what players can't read is a fault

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
  double unlived_ = 0;   // seconds that its world is behind
  ViewDef* opened_ = nullptr;
  std::vector<std::function<void()>> unstub_;
  std::vector<std::future<bool>> shots_;  // that other threads write
};
