// What the local server answers to messages. Each feature defines that in its own realm.cpp:
//
//   struct State { int level = 1; };  // what the server knows of a player
//
//   const Answers nobility = Answers()
//       .Enter([](Player& player) { player.Send(NobilityCmd::kLevel, player.Get<State>().level); })
//       .On(NobilityCmd::kGetOrBuy, [](Player& player, int kind, int tier) { ... })
//       .On([](Player& player, CSSkillInfoReq& request) { player.Send(SCSkillListInfoAck()); })
//       .Paid([](Player& player, int money, int type) { ... })
//       .Day(&TellOffers)  // when the role enters, and whenever a new day begins
//       .Update([](Player& player, double elapsed) { ... });  // many times a second, while the role is in the game
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <random>
#include <typeindex>
#include <unordered_map>

#include "core/game_math.h"
#include "net/command.h"
#include "net/obj_attr.h"
#include "net/protocol.h"
#include "net/protocol_id.h"

// Keeps one object of each type, created by the first Get.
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

// What all players share: player.server->Get<Bracket>(). Functions that concern no single role take it, and a Player converts to it.
struct Server : Memory {
  std::mt19937& GetRandom() { return Get<Chance>().random; }

 private:
  struct Chance {
    std::mt19937 random{uint32_t(GameMath::Rand(0, 1 << 30))};
  };
};

// One client, as seen by the server.
class Player {
 public:
  using Deliver = std::function<void(int msg_type, const Body& body)>;
  explicit Player(Deliver deliver, std::shared_ptr<Server> shared = std::make_shared<Server>())
      : server(std::move(shared)), deliver_(std::move(deliver)) {}
  ~Player() { Leave(); }

  template <class... F, class... A>  // net/command.h
  void Send(const FromServer<F...>& cmd, const A&... fields) {
    deliver_(MsgType(cmd.sys_id, cmd.cmd_id), cmd.Write(fields...));
  }
  void Send(const BaseProtocolStruct& msg) { deliver_(msg.msg_type, msg.Encode()); }

  // A feature's data about this role, kept while it is offline: player.Get<Purse>().
  template <class T>
  T& Get() {
    return role->Get<T>();
  }

  void Recv(int msg_type, std::string_view body);  // from the client
  void Enter();                                    // calls all Answers::Enter
  // The same, but `first` is called last, when the strength of the role is known, and its messages are sent before all others.
  void Enter(const std::function<void()>& first);
  void Update(double elapsed);  // seconds
  void BeginDay();              // also called by Enter
  void Leave();                 // the role leaves the game; the link may stay
  // In units of money, see realm/charge.h. Type 0 buys diamonds, any other what a feature sells (realm/sale.h).
  void Pay(int money, int type);

  // Data that all players share: player.server->Get<ServerCalendar>().
  const std::shared_ptr<Server> server;
  operator Server&() const { return *server; }
  std::shared_ptr<Memory> role = std::make_shared<Memory>();
  std::string name;          // of the role
  int64_t role_id = 0;       // while it is in the game
  bool closes_link = false;  // after sending everything

  // Attributes of the role, by OBJ_ATTR. By default it is alive.
  std::map<int, double> attrs{{OBJ_ATTR::CREATURE_HP_L, 10000}, {OBJ_ATTR::CREATURE_MAX_HP_L, 10000}};
  void SetAttr(int key, double value);  // and tells the client
  bool Spend(int64_t diamonds);         // false: it hasn't enough

 private:
  void TellPaid(int money, int type);
  template <class Calls, class... A>
  void Call(const Calls& calls, A... values);
  Deliver deliver_;
};

struct Person;  // people.h

class Answers {
 public:
  // An `answer` that takes a Person gets the role whose id is sent; it isn't called if there is none.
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
  Answers& Update(std::function<void(Player& player, double elapsed)> call);
  Answers& Day(std::function<void(Player& player)> call);
  // Once for all players, while any role is in the game.
  Answers& UpdateAll(std::function<void(Server& server, double elapsed)> call);
  // Data that a window needs before it can show anything, for pictures of the window: .Sample("Nobility#Baron",
  // "select", {{"index", 2}}). Most windows need none.
  Answers& Sample(std::string view, Name key, Value values = {});

  // The window stays empty until other features are built: the tour accepts its bare frames.
  Answers& AllowEmpty(std::string view);
  static bool IsEmptyAllowed(const std::string& view);

  struct WindowSample {
    Name key;
    Value values;
  };
  static const std::vector<WindowSample>& GetSamples(const std::string& view);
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
