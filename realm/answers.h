// What the local server answers. Every feature says it in its own realm.cpp, for trying it out, for tests and
// pictures:
//
//   struct State { int level = 1; };  // what the server knows of a player
//
//   const Answers nobility = Answers()
//       .Enter([](Player& player) { player.Send(NobilityCmd::kLevel, player.Get<State>().level); })
//       .On(NobilityCmd::kGetOrBuy, [](Player& player, int kind, int tier) { ... })
//       .On([](Player& player, CSSkillInfoReq& request) { player.Send(SCSkillListInfoAck()); })
//       .Paid([](Player& player, int money, int type) { ... })
//       .Day(&TellOffers)  // the role is in the game, and again whenever a new day has begun
//       .Live([](Player& player, double elapsed) { ... });  // again and again, while the role is in the game
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <typeindex>
#include <unordered_map>

#include "net/command.h"
#include "net/obj_attr.h"
#include "net/protocol.h"
#include "net/protocol_id.h"

// What is kept, one of each type; made when first asked for.
class Memory {
 public:
  template <class T>
  T& Get() {
    auto& state = states_[typeid(T)];
    if (!state) state = std::make_shared<T>();
    return *static_cast<T*>(state.get());
  }

 private:
  std::unordered_map<std::type_index, std::shared_ptr<void>> states_;
};

// One client, as the server sees it.
class Player {
 public:
  using Deliver = std::function<void(int msg_type, const Body& body)>;
  explicit Player(Deliver deliver, std::shared_ptr<Memory> shared = std::make_shared<Memory>())
      : server(std::move(shared)), deliver_(std::move(deliver)) {}
  ~Player() { Leave(); }

  template <class... F, class... A>  // net/command.h
  void Send(const FromServer<F...>& cmd, const A&... fields) {
    deliver_(MsgType(cmd.sys_id, cmd.cmd_id), cmd.Write(fields...));
  }
  void Send(const BaseProtocolStruct& msg) { deliver_(msg.msg_type, msg.Encode()); }

  // What a feature keeps for this player's role, also while it is away: player.Get<Purse>().
  template <class T>
  T& Get() {
    return role->Get<T>();
  }

  void Recv(int msg_type, std::string_view body);  // from the client
  void Enter();  // the role is in the game: every feature tells it its state
  // The same, after `first`, which tells already how strong the role is: what it owns is counted as it comes in.
  void Enter(const std::function<void()>& first);
  void Live(double elapsed);  // seconds
  void BeginDay();            // the first one with entering
  void Leave();               // it was in the game; the link may stay
  // In units of money. It counts once (realm/charge.h); type 0 buys diamonds, each other what a feature sells by it.
  void Pay(int money, int type);

  // What all players share: player.server->Get<World>().
  const std::shared_ptr<Memory> server;
  std::shared_ptr<Memory> role = std::make_shared<Memory>();
  std::string name;      // of the role
  int64_t role_id = 0;   // while it is in the game
  bool is_over = false;  // the link ends once everything is sent

  // The role's, by OBJ_ATTR. It is alive.
  std::map<int, double> attrs{{OBJ_ATTR::CREATURE_HP_L, 10000}, {OBJ_ATTR::CREATURE_MAX_HP_L, 10000}};
  void SetAttr(int key, double value);  // and tells the client
  bool Spend(int64_t diamonds);         // false: the role hasn't as many

 private:
  void TellPaid(int money, int type);
  template <class Calls, class... A>
  void Call(const Calls& calls, A... values);
  Deliver deliver_;
};

struct Person;  // people.h

class Answers {
 public:
  // An answer that takes a Person is about whom the role names by the id; nobody has it: then there is none.
  template <class... F, class Call>
  Answers& On(const FromClient<F...>& cmd, Call answer) {
    return Put(MsgType(cmd.sys_id, cmd.cmd_id), [answer = std::move(answer)](Player& player, MsgReader& in) {
      if constexpr (std::is_invocable_v<Call, Player&, Person&>) {
        if (Person* who = FindPerson(player, int64_t(in.UInt()))) answer(player, *who);
      } else {
        FromClient<F...>::Read(in, answer, player);
      }
    });
  }
  Answers& Enter(std::function<void(Player& player)> call);
  Answers& Leave(std::function<void(Player& player)> call);
  Answers& Paid(std::function<void(Player& player, int money, int type)> call);
  Answers& Live(std::function<void(Player& player, double elapsed)> call);
  Answers& Day(std::function<void(Player& player)> call);
  // News that a window must have before it has anything to show, for pictures of it: .News("Nobility#Baron",
  // "select", {{"index", 2}}). Most windows need none.
  Answers& News(std::string view, Name key, Value values = {});

  // What would fill the window belongs to features that nobody has built yet, so the tour puts up with empty
  // lists and bare frames, until there is something in it.
  Answers& Empty(std::string view);
  static bool IsEmpty(const std::string& view);

  struct WindowNews {
    Name key;
    Value values;
  };
  static const std::vector<WindowNews>& GetNews(const std::string& view);
  template <class F>
  Answers& On(F answer) {
    return OnMessage(std::move(answer), static_cast<typename detail::SignatureOf<F>::Type*>(nullptr));
  }

 private:
  template <class F, class Msg>
  Answers& OnMessage(F answer, void (*)(Player&, Msg&)) {
    return Put(Msg().msg_type, [answer](Player& player, MsgReader& in) {
      Msg msg;
      msg.Decode(in);
      answer(player, msg);
    });
  }
  Answers& Put(int msg_type, std::function<void(Player& player, MsgReader& in)> answer);
  static Person* FindPerson(Player& player, int64_t role_id);
};
