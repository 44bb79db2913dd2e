// Sworn friendship: two players with a shared level, which rises with what both do for it. Each wears five pieces and a ring of that line.
// They fight one boss together, and others alone.
#pragma once
#include "feature.h"
#include "game/friendship/commands.h"
#include "net/game_net.h"
#include "ui/boss/boss_field.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"
#include "ui/people/person.h"
#include "ui/reward/offer.h"

class FriendshipCC : public BaseProtocol {
  SINGLETON(FriendshipCC)
  static constexpr int EquipCount = SwornCmd::kSlots;
  void Init() override;

  // --- the pair ---
  void SendInvite(int64_t role_id);
  void SendBreakOff() { SendProto(SwornCmd::kBreakOff); }
  void SendGetFriendEquip() { SendProto(SwornCmd::kAskPieces); }
  void SendGive(int flower) { SendProto(SwornCmd::kGive, flower); }
  const PersonPtr& GetFriend() const { return friendVo_; }  // null: not sworn
  bool HasShip() const { return friendVo_ != nullptr; }
  bool IsFreeBreak() const;                    // the friend has been offline for long
  double GetInviteGap(int64_t role_id) const;  // seconds until that player can be invited again
  void SendRandomCall();                       // a call to all players
  double GetRandomCallGap() const { return GetGap(callTime_); }

  int GetShipLv() const { return shipLv_; }
  int GetStage() const { return GlobalFunc::GetStageStar(shipLv_, true).stage; }
  int64_t GetShipValue() const { return shipValue_; }
  int64_t GetFriendValue() const { return friendValue_; }
  static Value GetFriendCfg(int level) { return Cfg("SwornConfig")["SwornLevels"][level]; }  // nil: too high

  // --- worn pieces; the ring is a line of its own with slot 1 ---
  EquipLine* GetLine(bool of_friend, bool ring) const { return lines_[of_friend][ring]; }
  int GetRingLv() const { return ringLv_; }
  int GetRingStage() const { return GlobalFunc::GetStageStar(ringLv_, true).stage; }

  // --- gifts for recharging, which both have ---
  Offer* GetGifts() const { return gifts_; }
  bool HasGiftAward() const { return gifts_->HasAward(); }

  // --- bosses: the one that both fight, and then those of SwornBossCfg.personBoss ---
  int GetBossTimes() const { return bossTimes_; }
  BossField* GetBosses() const { return bosses_; }
  bool IsListed(int boss) const;  // the page shows this personal boss
  void SendShareBoss() { SendProto(SwornCmd::kFightShared); }

  // --- the ranking of pairs ---
  struct Pair {
    int rank = 0;
    std::string names;  // rich text: each can be pressed
    int64_t value = 0;
  };
  void SendQuery() { SendProto(SwornCmd::kAskRanks); }
  const std::vector<Pair>& GetRank() const { return rankList_; }
  int GetMyRank() const { return myRank_; }  // 0: not in the list

  void FlyRose(int count);

 private:
  void RegisterAllProtocols() override;
  static double GetGap(std::optional<double> since);
  ItemPtr GetRing(int level) const;
  Own<EquipLine> MakeLine(bool of_friend);
  Own<EquipLine> MakeRingLine(bool of_friend);
  void MakeUpgrades();
  void MakeGifts();
  void MakeBosses();
  REWARD_STATE GetShareGiftState(int row) const;
  int CountCharged(int row) const;

  void OnInvite(int64_t role_id, const std::string& name);
  void CheckInviteTip();
  void AskFirst();
  void Answer(int64_t role_id, bool yes);
  void OnFriend(const SwornCmd::Friend& news);
  void OnShip(const SwornCmd::Bond& bond);
  void SetPieces(bool of_friend, const List<int>& items);
  void OnBreakOff();
  void OnTogether();
  void OnRank(const List<SwornCmd::Pair>& pairs);
  void OnChange();

  int shipLv_ = 0, ringLv_ = 0, friendRingLv_ = 0;
  GameNet::Request wearing_;  // the ring
  int64_t shipValue_ = 0, friendValue_ = 0, friendCharge_ = 0;
  PersonPtr friendVo_;
  double friendLeft_ = 0;            // server time at which the friend went offline; 0: online
  std::map<int, ItemPtr> equip_[2];  // by slot: of the role, of the friend
  std::vector<PersonPtr> inviteList_;
  std::map<int64_t, double> sendInviteTime_;
  std::optional<double> callTime_;
  List<int> shareGift_;
  int bossTimes_ = 0;
  std::vector<Pair> rankList_;
  int myRank_ = 0;
  double last_roses_ = -100;
  double next_call_ = 0;  // to the shared boss; those before that time are refused

  Own<EquipLine> lines_[2][2];
  Own<UpgradeLine> ship_up_, ring_up_;
  Own<Offer> gifts_;
  Own<BossField> bosses_;
  Own<Alert> invite_alert_, together_alert_;
};
