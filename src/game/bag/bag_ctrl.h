// The bag's controller: handles the messages of bag and storage, sends the player's requests, and offers new items.
#pragma once
#include "feature.h"
#include "game/bag/bag_data.h"
#include "net/messages/system_23.h"
#include "net/messages/system_8.h"

class BagCtrl : public BaseController {
  SINGLETON(BagCtrl)
  void Init() override;

  // --- requests ---
  static void SendGetBagListReq();
  static void SendStorageListReq(int storage_id);
  static void SendDeleteItem(const Series& series);
  static void SendSplitItem(const Series& series, int count);
  // `param` is the chosen entry, where using the item offers some.
  static void SendUseItem(const Series& series, int num = 1, int param = 0, const std::string& target = "");
  static void SendSelectItemReq(const Series& series, int index);
  static void SendMoveItemToStorageFromBag(int storage_id, const Series& series);
  static void SendMoveItemToBagFromStorage(int storage_id, const Series& series);
  static void SendBagSortReq();
  static void UseItem(int item_id);  // one that isn't offered in a trade
  // Stores an item of the bag, and merges it with a stack in the storage that has room.
  static void Store(const ItemPtr& item);
  static void TakeOut(const ItemPtr& item);           // from the storage
  double GetCoolDown(const ItemCfg& cfg) const;       // seconds until one of its group can be used again
  double GetWholeCoolDown(const ItemCfg& cfg) const;  // of the item of its group that was used last

  // --- value of an item ---
  void RegistCheckNewEquipFunc(BagApi::ItemTest test) {
    check_new_equip_func_list_.push_back(std::move(test));
  }
  void RegistCheckBagRemindFunc(BagApi::ItemTest test) {
    check_bag_remind_func_list_.push_back(std::move(test));
  }
  // Better than the worn one; `skip` ignores whether the role can wear it.
  bool GetIsBetter(const ItemPtr& item, const ItemCfgPtr& cfg, bool skip = false) const;
  bool GetNeedRemindInBag(const ItemPtr& item, ItemCfgPtr cfg = nullptr) const;
  bool GetBagRemind() const;

  // Whether these pages may open where the role stands; `open` opens them. If not, offers to teleport the
  // role there.
  bool GotoStorage(bool open);
  bool GotoRecycle(bool open);

  // --- animations of gained items ---
  void PlayAnimationOnGetItem(int item_id);
  static void StartFlyItem(int item_id, float delay = 0);
  static void FlyToVipBtn();
  static void QuestCoinFlyTopBagBtn(float x, float y);
  static void ZSFlyTopBagBtn();
  static void TrainingRoomFlyExp(float x, float y);

 private:
  void OnRoleBagItemList(SCRoleBagItemList& msg);
  void OnDeleteOneItem(SCDeleteOneItem& msg);
  void OnAddOneItemToBag(SCAddOneItemToBag& msg);
  void OnItemChangeNum(SCItemChangeNum& msg);
  void OnUseItemResult(SCUseItemResult& msg);
  void OnOneItemInfoChange(SCOneItemInfoChange& msg);
  void RegisterStorage();

  void CheckBagItemToPop(const ItemPtr& item, BagApi::ITEM_CHANGE_TYPE change, int reason = 0);
  bool MayGo(const char* place, bool open);

  Own<BagData> bag_data_;
  std::vector<BagApi::ItemTest> check_new_equip_func_list_, check_bag_remind_func_list_;
  struct CoolDown {
    double end = 0, seconds = 0;
  };
  std::map<int, CoolDown> cool_downs_;  // by group
  double lastFlyItemTime_ = 0;
  // Thousands of items may come in one frame: these checks are made once in it.
  double noFlyTime_ = 0;                   // the last frame in which no item could fly
  std::pair<Series, double> last_change_;  // the last stack that changed, and when
  Own<Alert> alert_;
};
