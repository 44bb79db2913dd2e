// Base of controllers and protocol handlers: a Feature that receives the server's messages.
#pragma once
#include "net/command.h"
#include "net/game_net.h"
#include "ui/feature.h"

class Listener : public Feature {
 protected:
  // RegisterProtocol(NobilityCmd::kTrial, [this](int64_t seconds) { ... });
  template <class... F, class Call>
  void RegisterProtocol(const FromServer<F...>& cmd, Call method) {
    RegisterMsg(cmd.sys_id, cmd.cmd_id,
                [method = std::move(method)](MsgReader& in) { FromServer<F...>::Read(in, method); });
  }
  // Also calls OnChange of `shown`, a member such as an Offer or an UpgradeLine:
  template <class... F, class T, class Call>
  void RegisterProtocol(const FromServer<F...>& cmd, const Own<T>& shown, Call method) {
    RegisterMsg(cmd.sys_id, cmd.cmd_id, [&shown, method = std::move(method)](MsgReader& in) {
      FromServer<F...>::Read(in, method);
      shown->OnChange();
    });
  }
  // For messages that are structs (net/protocol.h). The method's parameter tells which:
  // RegisterProtocol(ON(OnSkills)) for void OnSkills(SCSkillListInfoAck& msg).
  template <class Call>
  void RegisterProtocol(Call method) {
    RegisterStruct(std::move(method), static_cast<typename detail::SignatureOf<Call>::Type*>(nullptr));
  }

 private:
  // `style`: begins the error in the log if the message has a listener already.
  void RegisterMsg(int sys_id, int cmd_id, std::function<void(MsgReader& in)> method,
                   const char* style = "RegisterMsg");
  template <class Call, class Msg>
  void RegisterStruct(Call method, void (*)(Msg&)) {
    using New = std::remove_const_t<Msg>;
    const auto read = [method = std::move(method)](MsgReader& in) {
      New msg;
      msg.Decode(in);
      method(msg);
    };
    RegisterMsg(New().sys_id, New().cmd_id, read, "Register");
  }
};
