/*
 * Receives small server messages and either passes their numbers to OtherData, which it owns, or
 * opens and closes windows. In the other direction it opens the renaming window and sends the
 * rename request.
 */
#include "ui/runtime/other_ctrl.h"

#include "core/debug.h"
#include "core/language.h"
#include "core/process.h"
#include "core/util.h"
#include "game/role/api.h"
#include "net/messages/system_0.h"
#include "net/messages/system_26.h"
#include "net/messages/total_charge.h"
#include "net/misc_commands.h"
#include "ui/api.h"
#include "ui/view_def.h"

MODULE(OtherCtrl);

void OtherCtrl::Init() {
  BaseController::Init();
  // Created before the handlers are registered, as they write to it.
  data_ = New<OtherData>();
  RegisterProtocol(ON(OnOpenView));
  RegisterProtocol(ON(OnNpcTalkAck));
  RegisterProtocol([this](SCOpenServerDays& msg) { data_->SetOpenServerDays(msg); });
  RegisterProtocol([this](SCTotalCharge& msg) { data_->SetTotalChargedDiamond(msg.diamonds); });
  RegisterProtocol([this](SCSpentToday& msg) { data_->SetDayConsumeGoldNum(msg.diamonds); });
  RegisterProtocol(MiscCmd::kMerges, [this](int merges, int cross_day, int cross_count, int64_t cross_time) {
    data_->SetCombindCount(merges);
    data_->SetCrossDay(cross_day);
    data_->SetCrossCount(cross_count);
    data_->SetCrossTime(cross_time);
  });
}

void OtherCtrl::OnOpenView(SCOpenView& msg) {
  DebugLog("OnOpenView", msg.view_type);
  const std::string view = RichTextUtilApi::GetOpenLinkCfg(msg.view_type);
  // A view type without a configured link is ignored.
  if (view.empty()) return;
  if (msg.is_close) return CloseViewByDef(view);
  OpenViewByDef(view);
  // The parameters go to the window after it was opened: "3,5" arrives as a list of the strings
  // "3" and "5".
  const auto params = Split(msg.param_str, ",");
  if (!params.empty()) FlushViewByDef(view, 0, "OnOpenView", Value::ListOf(params));
}

void OtherCtrl::OnNpcTalkAck(SCNpcTalkAck& msg) {
  // Set before the window opens or closes, so that code running then already finds the current
  // NPC.
  npc_obj_id = msg.is_open ? int64_t(msg.obj_id) : 0;
  if (!msg.is_open) return CloseViewByDef("NpcDialog");
  // The data must be in place before the opening below, so that the window can read it from the
  // start.
  if (ViewKey view("NpcDialog"); view)
    view->view_data = {{"obj_id", msg.obj_id}, {"dialog_type", msg.dialog_type}, {"talk_str", msg.talk_str}};
  OpenViewByDef("NpcDialog");
}

void OtherCtrl::OpenChangeRoleName(const ItemDataWrapper& item) {
  // Refused before the window opens, so the player doesn't type a name in vain.
  if (IS_ON_CROSSSERVER) return SysMsgApi::ErrorRemind(L("Common.OnCrossServerTip"));
  RoleRenameApi::Open(item.series.Key());
}

void OtherCtrl::RenameReq(const Series& item_series, const std::string& rename_name) {
  CSRenameReq request;
  request.item_series = item_series;
  request.rename_name = rename_name;
  request.EncodeAndSend();
}
