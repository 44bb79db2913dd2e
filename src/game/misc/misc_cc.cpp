// Small commands of the server that belong to no feature.
#include "feature.h"
#include "game/activity/api.h"
#include "game/dig/api.h"
#include "game/guaji/api.h"
#include "game/misc/api.h"
#include "game/setting/api.h"
#include "net/messages/general_cmd.h"

class MiscCC : public BaseProtocol {
  SINGLETON(MiscCC)
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::General;
    RegisterProtocol(GeneralCmd::AvoidCheat, [this](MsgReader& in) {
      can_claim = in.UChar() == 1;
      FlushOpenByDef("AvoidCheat");
      DoRemindDelayTime("AvoidCheat");
    });
    RegisterProtocol(GeneralCmd::FindMonster, [](MsgReader& in) {
      const int kind = in.Int(), x = in.UShort(), y = in.UShort();
      if (!Guaji::IsSteered())
        Guaji::MoveToSceneMonster(0, x, y, kind);  // the player may have another idea by now
    });
  }

  bool CanRecAvoidCheatReward() const { return can_claim; }
  void SendQuestAvoidCheatReward() { SendBaseProto(GeneralCmd::AvoidCheat); }

  void SendFuhuo(REALIVE_TYPE kind) { SendProto(GeneralCmd::Revive, Char(kind)); }
  void SendQuicklyTransmit(int point) {
    Activity::GoElsewhere([=, this] { SendProto(GeneralCmd::QuicklyTransmit, UShort(point)); });
  }
  void SendSceneTransfer(int scene_id, int x, int y) {
    Activity::GoElsewhere(
        [=, this] { SendProto(GeneralCmd::SceneTransfer, UShort(scene_id), UShort(x), UShort(y)); });
  }
  void SendQuestTransfer(int quest) {
    Activity::GoElsewhere([=, this] { SendProto(GeneralCmd::QuestTransfer, Int(quest)); });
  }
  void SendFindMonster(bool boss) { SendProto(GeneralCmd::FindMonster, UChar(boss)); }
  void SendHelpTransfer(const Value& call) {  // as the call said it
    Activity::GoElsewhere([=, this] {
      SendProto(GeneralCmd::HelpTransfer, call[1].Str(), call[2].Str(), call[3].Str(), call[4].Str());
    });
  }

 private:
  bool can_claim = false;  // the award for reading about fraud
};

class Misc2CC : public BaseProtocol {
  SINGLETON(Misc2CC)
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::General;
    RegisterProtocol(GeneralCmd::DigResult, [](MsgReader& in) { Dig::DoDigResult(in.UChar()); });
    RegisterProtocol(GeneralCmd::MedicineBar, [this](MsgReader& in) {
      for (int& item_id : medicines) item_id = in.UShort();
      Fire(SettingEventType::MEDICINE_BAR_CHANGE);
    });
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendRechargeType));
  }

  // --- the bar of medicines: each is there once ---
  int GetMedicineByIndex(int place) const {
    return place >= 1 && place <= Misc2::MEDICINE_BAR_COUNT ? medicines[size_t(place - 1)] : 0;
  }
  void SetOneShowMedicine(int place, int item_id) {
    if (place < 1 || place > Misc2::MEDICINE_BAR_COUNT) return;
    std::ranges::replace(medicines, item_id, 0);
    medicines[size_t(place - 1)] = item_id;
    SaveMedicines();
  }
  void ResetShowMedicine() {
    medicines = {};
    size_t place = 0;
    for (const Value& item_id : Cfg("CLIENT_GAME_GLOBAL_CFG")["skill_bar_item_2"])
      if (place < medicines.size()) medicines[place++] = int(item_id.Int());
    SaveMedicines();
  }

  void SendDigBoss(int64_t corpse) { SendProto(GeneralCmd::DigBoss, LL(corpse)); }
  void SendRechargeType() { SendProto(GeneralCmd::RechargeType, UChar(CHARGE_SHOW_TYPE)); }
  void SendTokenBuyRecharge(int amount, int type) {
    SendProto(GeneralCmd::TokenRecharge, Int(amount), Int(type));
  }
  void SendSetRoleDir(int dir) { SendProto(GeneralCmd::SetRoleDir, UChar(dir)); }

 private:
  void SaveMedicines() {
    Body items;
    for (int item_id : medicines) items.Add(UShort(item_id));
    SendProto(GeneralCmd::MedicineBar, items);
    Fire(SettingEventType::MEDICINE_BAR_CHANGE);
  }
  std::array<int, Misc2::MEDICINE_BAR_COUNT> medicines{};  // by place; 0: none
};

PROVIDE(Misc::CanRecAvoidCheatReward, MiscCC::CanRecAvoidCheatReward);
PROVIDE(Misc::SendQuestAvoidCheatReward, MiscCC::SendQuestAvoidCheatReward);
PROVIDE(Misc::SendFuhuo, MiscCC::SendFuhuo);
PROVIDE(Misc::SendQuicklyTransmit, MiscCC::SendQuicklyTransmit);
PROVIDE(Misc::SendSceneTransfer, MiscCC::SendSceneTransfer);
PROVIDE(Misc::SendQuestTransfer, MiscCC::SendQuestTransfer);
PROVIDE(Misc::SendFindMonster, MiscCC::SendFindMonster);
PROVIDE(Misc::SendHelpTransfer, MiscCC::SendHelpTransfer);
PROVIDE(Misc2::GetMedicineByIndex, Misc2CC::GetMedicineByIndex);
PROVIDE(Misc2::SetOneShowMedicine, Misc2CC::SetOneShowMedicine);
PROVIDE(Misc2::ResetShowMedicine, Misc2CC::ResetShowMedicine);
PROVIDE(Misc2::SendDigBoss, Misc2CC::SendDigBoss);
PROVIDE(Misc2::SendSetRoleDir, Misc2CC::SendSetRoleDir);
PROVIDE(Misc2::SendRechargeType, Misc2CC::SendRechargeType);
PROVIDE(Misc2::SendTokenBuyRecharge, Misc2CC::SendTokenBuyRecharge);
