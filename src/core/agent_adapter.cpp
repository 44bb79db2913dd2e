#include "core/agent_adapter.h"

#include "core/agent_helper.h"
#include "core/process.h"

std::string AgentAdapter::GetAgentId() const {
  return GLOBAL_CONFIG["package_info"]["config"]["agent_id"].Str();
}
std::string AgentAdapter::GetPlatName() const { return GetSpid() + GetCache("ACCOUNT_NAME"); }
bool AgentAdapter::IsWin() const { return SPID == "dev"; }
void AgentAdapter::OnClickBackLogin() { AgentHelper::Logout(); }
void AgentAdapter::OnClickRestartGame() { AgentHelper::Logout(); }
