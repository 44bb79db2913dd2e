// Small commands of the server that belong to no feature.
#include "feature.h"
#include "game/dig/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/misc/api.h"
#include "game/setting/api.h"
#include "net/misc_commands.h"

// Sends the small requests and keeps two flags: whether an award waits, which the server tells,
// and whether the last search was for a boss, which the answer doesn't tell.
class MiscCC : public BaseProtocol {
  SINGLETON(MiscCC)
  void RegisterAllProtocols() override {
    RegisterProtocol(MiscCmd::kCheatGuide, [this](bool waits) {
      can_claim_ = waits;
      FlushOpenByDef("AvoidCheat");
      DoRemindDelayTime("AvoidCheat");
    });
    // The answer to SendFindMonster. Taking the flag resets it, so one request for a boss moves
    // the role once, and a later answer falls under the rules of auto-battle.
    RegisterProtocol(MiscCmd::kMonster, [this](int kind, int x, int y) {
      if (std::exchange(wants_boss_, false)) return Guaji::MoveToSceneMonster(0, x, y, kind);
      // Auto-battle continues there, unless the player has steered the role since the request.
      GuajiCtrl& guaji = *GuajiCtrl::Instance;
      // The errand lasts while the role is on its way to within 3 of the monster. The lambda
      // refers to the GuajiCtrl itself, not to the local name, so it may be called after this
      // handler has returned.
      if (guaji.IsInAuto() && !guaji.IsSteered())
        guaji.First({.lasts = [&guaji] { return guaji.IsOnWay(); },
                     .way = Errand::Way{.to = {x, y}, .reach = 3},
                     .fights = GuajiType::Auto});
    });
  }

  bool CanRecAvoidCheatReward() const { return can_claim_; }
  void SendQuestAvoidCheatReward() { SendProto(MiscCmd::kClaimCheatGuide); }

  void SendFuhuo(REALIVE_TYPE kind) { SendProto(MiscCmd::kRevive, kind); }
  void SendQuicklyTransmit(int point) { SendProto(MiscCmd::kFly, point); }
  void SendSceneTransfer(int scene_id, int x, int y) { SendProto(MiscCmd::kTransfer, scene_id, x, y); }
  void SendQuestTransfer(int quest) { SendProto(MiscCmd::kFlyToQuest, quest); }
  // The flag is set before sending, so it is ready for the answer. Each request overwrites it: a
  // search for a boss that found nothing doesn't affect the next ordinary one.
  void SendFindMonster(bool boss) {
    wants_boss_ = boss;
    SendProto(MiscCmd::kFindMonster, boss);
  }
  // The local server reads the first three fields as scene, x and y, and ignores the fourth.
  void SendHelpTransfer(const Value& call) {  // the fields of the call, unchanged
    SendProto(MiscCmd::kFollowCall, call[1].Str(), call[2].Str(), call[3].Str(), call[4].Str());
  }

 private:
  bool can_claim_ = false;   // the award for reading about fraud
  bool wants_boss_ = false;  // the player asked for a boss: go there even without auto-battle
};
MODULE(MiscCC);

// Holds the client's copy of the bar of medicines. Changes by the player go to the server through
// SaveMedicines; a bar from the server is stored without being sent back.
class Misc2CC : public BaseProtocol {
  SINGLETON(Misc2CC)
  void RegisterAllProtocols() override {
    RegisterProtocol(MiscCmd::kDug, [](int result) { Dig::DoDigResult(result); });
    RegisterProtocol(MiscCmd::kMedicines, [this](const MiscCmd::Medicines& bar) {
      std::ranges::copy(bar.items, medicines_.begin());
      Fire(SettingEventType::MEDICINE_BAR_CHANGE);
    });
    // Asks for the prices as soon as the main role's data has come.
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendRechargeType));
  }

  // --- the bar of medicines, each at most once ---
  int GetMedicineByIndex(int place) const {
    // Places 1 to 6 are indices 0 to 5. Any other place gives 0, the same as an empty one.
    return place >= 1 && place <= Misc2::MEDICINE_BAR_COUNT ? medicines_[size_t(place - 1)] : 0;
  }
  void SetOneShowMedicine(int place, int item_id) {
    if (place < 1 || place > Misc2::MEDICINE_BAR_COUNT) return;
    // Clears the item's old place before the new one is written; the other way round, the new
    // entry would be wiped, too. With 270 at place 1, setting it at 3 leaves 0 at 1 and 270 at 3.
    // Item 0 just empties the place.
    std::ranges::replace(medicines_, item_id, 0);
    medicines_[size_t(place - 1)] = item_id;
    SaveMedicines();
  }
  void ResetShowMedicine() {
    // Emptied first, since the defaults may be fewer than the places.
    medicines_ = {};
    size_t place = 0;
    // An entry may be a table with `item_id` or the bare number, which then serves as the
    // fallback. Entries beyond the sixth are dropped.
    for (const Value& item : Cfg("CLIENT_GAME_GLOBAL_CFG")["skill_bar_item_2"])
      if (place < medicines_.size()) medicines_[place++] = int(item["item_id"].Int(item.Int()));
    SaveMedicines();
  }

  void SendDigBoss(int64_t corpse) { SendProto(MiscCmd::kDig, corpse); }
  void SendRechargeType() { SendProto(MiscCmd::kPrices, CHARGE_SHOW_TYPE); }
  void SendTokenBuyRecharge(int amount, int type) { SendProto(MiscCmd::kPayWithTokens, amount, type); }
  void SendSetRoleDir(int dir) { SendProto(MiscCmd::kTurn, dir); }

 private:
  // Sends the whole bar, not just the change, and fires the event at once without waiting for an
  // answer. The local server sends the bar back when the role enters.
  void SaveMedicines() {
    MiscCmd::Medicines bar;
    std::ranges::copy(medicines_, bar.items);
    SendProto(MiscCmd::kSetMedicines, bar);
    Fire(SettingEventType::MEDICINE_BAR_CHANGE);
  }
  std::array<int, Misc2::MEDICINE_BAR_COUNT> medicines_{};  // by place; 0: none
};
MODULE(Misc2CC);

// Other features reach these methods through the ports of game/misc/api.h.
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
