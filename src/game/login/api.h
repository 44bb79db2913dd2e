#pragma once
#include "core/port.h"

namespace LoginApi {
enum class ServerFlag { Normal, Defend };  // Defend: closed for maintenance

struct State {
  int now_serverID = 0, now_real_serverID = 0;  // the chosen server, and the one into which it was merged
  std::string now_server_name, now_ip;
  int now_port = 0;
  int64_t now_role_id = 0;
  std::string account_name;
  bool defendAutoKit = true;  // whether a server that closes sends its players back to the login
  struct {
    std::string openid, openkey;
  } qqClientInfo;  // only of players from that desktop client
};
inline Port<State()> GetState{"LoginCC.GetState"};

// Records of the server list: {id, name, ip, port, flag...}; nil if there is none.
inline Port<Value()> GetNewServer{"LoginCC.GetNewServer"};    // the youngest that is open
inline Port<Value()> GetLastServer{"LoginCC.GetLastServer"};  // where this player was last
inline Port<void(const std::string& ip, int port, const Value& server)> ConnectServer{
    "LoginCtrl.ConnectServer"};

// For the developers' list of roles that have played on this computer.
inline Port<void(const State& server, int sex, int prof, const std::string& name, int level)>
    SaveWinLoginedRole{"LoginCC.SaveWinLoginedRole"};
}  // namespace LoginApi
