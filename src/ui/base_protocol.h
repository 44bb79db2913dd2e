// A feature's protocol handler: sends and receives the messages in its commands.h.
//
//   void NobilityCC::RegisterAllProtocols() {
//     RegisterProtocol(NobilityCmd::kTrial, [this](int64_t seconds) { ... });
//   }
//   void SendGet(int tier) { SendProto(NobilityCmd::kGetOrBuy, Get, tier); }
#pragma once
#include "ui/listener.h"

class BaseProtocol : public Listener {
 public:
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override {
    Feature::Init();
    RegisterAllProtocols();
  }

 protected:
  virtual void RegisterAllProtocols() {}  // runs before the subclass's own Init

  // Requests that lead the role away may first ask the player, who may refuse (net/leads_away.h): what depends on them, such as closing the
  // window, belongs with them into one Activity::GoElsewhere.
  template <class... F, class... A>
  static void SendProto(const FromClient<F...>& cmd, const A&... fields) {
    GameNet::Instance->Send(MsgType(cmd.sys_id, cmd.cmd_id), cmd.Write(fields...));
  }
};
