/*
 * Creates the equipment data and the handed-down data, and routes the server's messages to them.
 * The worn list is requested once the main role's info has arrived, and its answer also starts the
 * automatic wearing.
 */
#include "game/equip/equip_ctrl.h"

MODULE(EquipCtrl);

void EquipCtrl::Init() {
  BaseController::Init();
  equip_data_ = New<EquipData>();
  chuan_shi_ = New<ChuanShi>();
  RegisterProtocol([this](SCOneEquip& msg) { equip_data_->PutOnEquip(msg.equip); });
  RegisterProtocol([this](SCTakeOffOneEquip& msg) { equip_data_->TakeOff(msg.series, EquipData::TAKE_OFF); });
  RegisterProtocol([this](SCDelOneEquip& msg) { equip_data_->TakeOff(msg.series, EquipData::DEL); });
  RegisterProtocol([this](SCEquipList& msg) {
    equip_data_->SetDataList(msg.equip_list);
    AutoReplaceEquip();
  });
  RegisterProtocol([this](SCChanShiInfo& msg) { chuan_shi_->SetLevels(msg); });
  RegisterProtocol([this](SCChuanShiUpResult& msg) { chuan_shi_->SetLevel(msg); });
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [] { CSGetOwnEquipInfo().EncodeAndSend(); });
}

void EquipCtrl::SendFitOutEquip(const Series& series, int hand) {
  CSFitOutEquip request;
  request.series = series;
  request.seat = hand;
  request.EncodeAndSend();
}

void EquipCtrl::SendTakeOffEquip(const Series& series) {
  CSTakeOffEquip request;
  request.series = series;
  request.EncodeAndSend();
}

void EquipCtrl::AutoReplaceEquip() {
  constexpr int kAutoWearBelow = 80;
  // Level 79 still gets the automatic change, level 80 no longer does.
  if (RoleData::Instance->GetRoleLevel() >= kAutoWearBelow) return;
  // The request carries a hand, not a slot: a ring for slot 7 goes out as RIGHT, one for slot 6 as
  // LEFT.
  for (const auto& [slot, item] : equip_data_->GetBestEquipList())
    SendFitOutEquip(item->series, EquipData::GetEquipHandPos(slot));
}
