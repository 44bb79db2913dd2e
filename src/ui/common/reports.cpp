/*
 * Exchanges small HTTP messages with the operator's servers: a report about a lost connection, a
 * check of the game server's state and a request for recharge data. Each address comes from the
 * settings, and an empty one turns its request off. The two queries return at once; their answers
 * arrive later in OnServerState and OnAppkeyInfo. The answer about the server can change the
 * download folder and make the client restart.
 */
#include "ui/common/reports.h"

#include "core/agent_adapter.h"
#include "core/debug.h"
#include "core/format.h"
#include "core/http_client.h"
#include "core/json.h"
#include "core/platform_adapter.h"
#include "core/process.h"
#include "core/util.h"
#include "engine/engine.h"
#include "engine/io/codec.h"
#include "engine/render/pictures.h"
#include "engine/render/resource_mgr.h"
#include "game/chongzhi/api.h"
#include "game/clientcmd/api.h"
#include "game/login/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "net/game_net.h"
#include "ui/api.h"
#include "ui/common/common_ctrl.h"

namespace {

double MiB(double bytes) { return bytes / (1024 * 1024); }
double TextureMiB() { return MiB(double(Engine::Get<Pictures>().GetBytes())); }
double DeviceMiB() { return MiB(double(PlatformAdapter::GetDeviceMemSize())); }

// The content and SPID are encoded because characters such as & or spaces would otherwise break up
// the query. No callback is passed, so a failed report goes unnoticed by the game.
void Report(const std::string& content) {
  std::string url = SETTINGS["ops_report_url"].Str();
  if (url.empty()) return;
  HttpClient::Request(
      url + Format("?dis=1&version=%d&content=%s&srv=%d&spid=%s",
                   {Version, UrlEncode(content), LoginApi::GetState().now_serverID, UrlEncode(SPID)}));
}

void OnServerState(const std::string& body, int64_t size) {
  Log("GlobalFunc.CheckServerIsOpen Back :    -------   " + std::to_string(size));
  // A size of 0 or less counts as a failed request and gives nil, which ends the function below.
  // The comparison of the ids drops an answer about a server other than the one now chosen, as the
  // player may have switched in the meantime.
  Value server = size > 0 ? ReadJson(body)["server"] : Value();
  const LoginApi::State login = LoginApi::GetState();
  if (!server || server["server_real"].Int() != login.now_real_serverID) return;

  Value params = GLOBAL_CONFIG["param_list"];
  // The folder takes effect even if no restart follows. A folder s12 makes the download address
  // update_url followed by s12/.
  if (std::string folder = server["folder"].Str(); !folder.empty()) {
    params.Set("folder_real", folder + "/");
    std::string url = params["update_url"].Str() + folder + "/";
    Engine::Get<ResourceMgr>().setDownloadUrl(url);
    Log("GlobalFunc.CheckServerIsOpen Set Folder : " + url);
  }

  // Version 5 against a required 6 is too old and leads to the restart whatever the flag says. A
  // current client goes on from here only if the server is under maintenance.
  bool is_old = Version < server["version"].Int();
  if (!is_old && LoginApi::ServerFlag(server["flag"].Int()) != LoginApi::ServerFlag::Defend) return;
  std::string real = server["server_real"].Str();
  for (const char* cache : {"IS_RECONNECT_ING", "QUICK_RECONNECT", "IS_RESELECTROLE"})
    SetCache(cache, "false");
  SetCache("NOW_PORT", "");
  // CheckServerIsOpen tests this value and sends no further request while it is "true".
  SetCache("CheckServerIsOpen", "true");
  Log("GlobalFunc.CheckServerIsOpen ReStart : " + real);
  AlertApi::ShowJustSure(
      is_old ? "当前版本过低，请重新登录"
             : "服务器仍在维护中，请稍后登录 " + std::to_string(login.now_serverID) + " " + real,
      CommonCtrl::Instance->Tie([] { ReStart(); }));
}

void OnAppkeyInfo(const std::string& body, int64_t size) {
  Log("GlobalFunc.GetChongZhiAppkeyInfo Back :     -------   " + body);
  // A failed request or the answer "0" leaves the earlier data in place. An answer with fewer than
  // two fields, in contrast, replaces it with nil.
  if (size <= 0 || body == "0") return;
  std::vector<std::string> fields = Split(body, ";");
  Chongzhi::SetAppkeyInfo(fields.size() < 2 ? Value() : Value::ListOf(fields));
}

}  // namespace

void GlobalFunc::ErrorDisConnect(const std::string& reason) {
  // Reports only this one reason, and only inside a scene: an id of 0 would leave the fields about
  // the scene without meaning.
  int scene_id = SceneApi::GetSceneId();
  if (reason != GameNet::DISCONNECT_REASON_NORMAL || scene_id == 0) return;
  // The three memory figures are in MiB: textures, the device's memory, and ClientCmdApi's
  // mem_clear_value.
  std::string text = Format(
      "平台:%s_服务器ID:%d_角色:%s_场景ID:%d_场景名:%s_同屏玩家数:%d_同屏怪物数:%d_内存占用:%d/%d/%d_FPS:%d",
      {SPID, LoginApi::GetState().now_serverID, RoleApi::GetRoleName(), scene_id, SceneApi::GetSceneName(),
       SceneApi::GetRoleCount(), SceneApi::GetMonsters().size(), TextureMiB(), DeviceMiB(),
       MiB(double(ClientCmdApi::mem_clear_value())), SceneApi::fps_now()});
  PLATFORM == Platform::Windows ? Log("断开链接时数据: " + text) : Report(text);
}

void GlobalFunc::CheckServerIsOpen() {
  const LoginApi::State login = LoginApi::GetState();
  std::string url = GLOBAL_CONFIG["param_list"]["server_one_url"].Str();
  bool is_developer = AgentAdapter::Instance && AgentAdapter::Instance->IsWin();
  // Any one of these is enough to skip the check: a Windows agent, the login state without
  // defendAutoKit, a check that has already led to a restart, or no address.
  if (is_developer || !login.defendAutoKit || GetCache("CheckServerIsOpen") == "true" || url.empty()) return;
  HttpClient::Request(
      url + "?num=" + std::to_string(login.now_real_serverID) + "&account=" + UrlEncode(login.account_name),
      "", CommonCtrl::Instance->Tie(&OnServerState));
  Log("GlobalFunc.CheckServerIsOpen : ");
}

void GlobalFunc::GetChongZhiAppkeyInfo() {
  std::string url = GLOBAL_CONFIG["param_list"]["appkey"].Str();
  if (url.empty()) return;
  // The role's id is part of the request, so the role has to be known by now; OnRecvMainRoleInfo
  // calls this once its data has arrived.
  url += "?actorid=" + std::to_string(LoginApi::GetState().now_role_id);
  HttpClient::Request(url, "", CommonCtrl::Instance->Tie(&OnAppkeyInfo));
  Log("GlobalFunc.GetChongZhiAppkeyInfo : " + url);
}
