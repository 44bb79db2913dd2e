// A feature's protocol handler: reads the messages of its system field by field, writes requests the same
// way, and keeps what they say.
//
//   class NobilityCC : public BaseProtocol {
//     SINGLETON(NobilityCC)
//     int level = 0;
//     void RegisterAllProtocols() override {
//       sys_id = ProtocolIDConst::VIP;
//       RegisterProtocol(6, ON(OnInfo));
//     }
//     void OnInfo(MsgReader& in) { level = in.UChar(); }
//     void SendGetOrBuy(int kind, int tier) { SendProto(5, Char(kind), Char(tier)); }
//   };
#pragma once
#include "net/command.h"
#include "net/game_net.h"
#include "net/protocol_id.h"
#include "ui/feature.h"

class BaseProtocol : public Feature {
 public:
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;

 protected:
  // Sets sys_id and registers what is received. Runs before the subclass's own Init.
  virtual void RegisterAllProtocols() = 0;
  void RegisterProtocol(int cmd_id, std::function<void(MsgReader& in)> method);
  // What the message changes is shown by a member, such as an Offer or an UpgradeLine, which is told then:
  // RegisterProtocol(kTiers, tiers, [this](const List<int>& claimed) { flags = claimed; });
  template <class T>
  void RegisterProtocol(int cmd_id, const Own<T>& shown, std::function<void(MsgReader& in)> method) {
    RegisterProtocol(cmd_id, [&shown, method = std::move(method)](MsgReader& in) {
      method(in);
      shown->OnChange();
    });
  }

  // A command with its fields (net/command.h): RegisterProtocol(kTrial, [this](int64_t seconds) { ... });
  template <class... F, class Call>
  void RegisterProtocol(const FromServer<F...>& cmd, Call method) {
    const int others = std::exchange(sys_id, cmd.sys_id);
    RegisterProtocol(cmd.cmd_id,
                     [method = std::move(method)](MsgReader& in) { FromServer<F...>::Read(in, method); });
    sys_id = others;
  }
  template <class... F, class T, class Call>
  void RegisterProtocol(const FromServer<F...>& cmd, const Own<T>& shown, Call method) {
    const int others = std::exchange(sys_id, cmd.sys_id);
    RegisterProtocol(cmd.cmd_id, shown,
                     [method = std::move(method)](MsgReader& in) { FromServer<F...>::Read(in, method); });
    sys_id = others;
  }
  template <class... F, class... A>
  static void SendProto(const FromClient<F...>& cmd, const A&... fields) {
    GameNet::Instance->Send(MsgType(cmd.sys_id, cmd.cmd_id), cmd.Write(fields...));
  }

  // Each field by its kind, records and whole bodies too: SendProto(5, Char(kind), Str(name)).
  template <class... F>
  void SendProto(int cmd_id, const F&... fields) {
    Send(cmd_id, Body(fields...));
  }
  void SendBaseProto(int cmd_id) { SendProto(cmd_id); }

  int sys_id = 0;

 private:
  void Send(int cmd_id, const Body& body);
};
