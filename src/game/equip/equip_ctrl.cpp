#include "game/equip/equip_ctrl.h"

void EquipCtrl::Init() {
  BaseController::Init();
  equip_data = New<EquipData>();
  chuan_shi = New<ChuanShi>();
  RegisterProtocol([this](SCOneEquip& msg) { equip_data->PutOnEquip(msg.equip); });
  RegisterProtocol([this](SCTakeOffOneEquip& msg) { equip_data->TakeOff(msg.series, EquipData::TAKE_OFF); });
  RegisterProtocol([this](SCDelOneEquip& msg) { equip_data->TakeOff(msg.series, EquipData::DEL); });
  RegisterProtocol([this](SCEquipList& msg) {
    equip_data->SetDataList(msg.equip_list);
    AutoReplaceEquip();
  });
  RegisterProtocol([this](SCChanShiInfo& msg) { chuan_shi->SetLevels(msg); });
  RegisterProtocol([this](SCChuanShiUpResult& msg) { chuan_shi->SetLevel(msg); });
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
  constexpr int kYoung = 80;
  if (RoleData::Instance->GetRoleLevel() >= kYoung) return;
  for (const auto& [slot, item] : equip_data->GetBestEquipList())
    SendFitOutEquip(item->series, EquipData::GetEquipHandPos(slot));
}
