// Small commands of the server that no feature owns: open this window, an NPC speaks, a role's new name.
#pragma once
#include "net/common_reader.h"
#include "ui/base_controller.h"
#include "ui/runtime/other_data.h"

struct SCNpcTalkAck;
struct SCOpenView;

class OtherCtrl : public BaseController {
  SINGLETON(OtherCtrl)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;

  int64_t npc_obj_id = 0;  // the NPC that speaks in the dialog; 0: it is closed

  void Init() override;

  void OpenChangeRoleName(const ItemDataWrapper& item);  // with the item that pays for it
  static void RenameReq(const Series& item_series, const std::string& rename_name);

 private:
  void OnOpenView(SCOpenView& msg);
  void OnNpcTalkAck(SCNpcTalkAck& msg);

  Own<OtherData> data_;
};
