// The account: the servers that it can go to, and its roles on the chosen one.
#pragma once
#include "feature.h"
#include "game/login/api.h"
#include "game/login/commands.h"

class LoginCC : public BaseProtocol, public LoginApi::State {
  SINGLETON(LoginCC)
  std::vector<RoleInfo> role_list;  // the one that played last comes first
  std::string invite_code;

  // --- servers: areas of {areaName, list}, in GLOBAL_CONFIG.server_info.server_list ---
  void UpdateServerList(Fn<void()> done);  // `done` is also called if that fails
  static Value GetServerList() { return GLOBAL_CONFIG["server_info"]["server_list"]; }
  static Value GetServer(int id);
  static Value GetNewServer();
  static Value GetLastServer();
  static std::string WhyClosed(const Value& server);  // for the player; "": it is open
  void SetServer(const std::string& ip, int port, const Value& server);
  void FollowServer();  // to the address that the list has for it now, as after a merge

  // --- roles ---
  int GetMostRoles() const;
  std::string WhyNoNewRole() const;  // text for the player; "": a role can be made
  bool NeedsCode() const;
  void SendLogin();
  void SendCreateRole(const std::string& name, int sex, int prof);
  void SendDeleteRole(int64_t role_id);
  void SendEnterGame(int64_t role_id);
  void Forget(int64_t role_id);  // after the role was deleted
  static std::string RandomName(int sex);

  State GetState() const { return *this; }
  static void SaveWinLoginedRole(const State& server, int sex, int prof, const std::string& name, int level);

 private:
  void RegisterAllProtocols() override;
  void OnLogin(const LoginCmd::Roles& told);
  void OnCreateRole(const LoginCmd::Created& created);
  void OnDeleteRole(int result, int64_t role_id);
  UInt account_id_;
};
