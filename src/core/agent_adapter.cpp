/*
 * Answers for the test channel from the global config and process values, and sends both ways out
 * of the game to AgentHelper::Logout.
 */
#include "core/agent_adapter.h"

#include "core/agent_helper.h"
#include "core/http_client.h"
#include "core/json.h"
#include "core/process.h"

std::string AgentAdapter::GetAgentId() const {
  return GLOBAL_CONFIG["package_info"]["config"]["agent_id"].Str();
}
std::string AgentAdapter::GetPlatName() const { return GetSpid() + GetCache("ACCOUNT_NAME"); }
bool AgentAdapter::IsWin() const { return SPID == "dev"; }
void AgentAdapter::OnClickBackLogin() { AgentHelper::Logout(); }
void AgentAdapter::OnClickRestartGame() { AgentHelper::Logout(); }

// Only test servers have a `pay_url`, for play money.
void AgentAdapter::Pay(int64_t role_id, int amount, int, int type, int, int) {
  // Without the setting the call ends silently. The unnamed parameters are those the request does
  // not carry.
  std::string url = GLOBAL_CONFIG["param_list"]["pay_url"].Str();
  if (!url.empty())
    HttpClient::Request(url, WriteJson({{"role_id", role_id}, {"amount", amount}, {"type", type}}));
}
