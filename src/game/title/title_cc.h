// Head titles: those that the player owns with their time left, and the conditions and prices of others.
#pragma once
#include "feature.h"
#include "game/title/commands.h"

class TitleCC : public BaseProtocol {
  SINGLETON(TitleCC)
  static inline const Event<> EventUpdate{"TitleCC.EventUpdate"};  // the owned titles have changed
  static constexpr int kTabs = 5;
  enum Opt { Wear = 1, Drop = 2 };

  // --- owned titles ---
  bool GetIsActive(int title_id) const { return titles_.contains(title_id); }
  int GetTitleTime(int title_id) const;  // seconds left, of a title with a time limit
  static int GetNowWear() { return RoleData::Instance->GetAttr<int>(OBJ_ATTR::ACTOR_CURRENT_HEAD_TITLE); }

  // --- rows of HeadTitle ---
  static Value GetCfgById(int title_id) { return Cfg("HeadTitle")[title_id]; }
  static Value GetCfgByItemId(int item_id);  // nil: it activates none
  static std::vector<Value> GetCfgListByType(int tab);
  std::vector<Value> GetShown(int tab) const;  // of each pair only the owned title, or else the usual one
  static int GetTab(const Value& title);       // 0: none shows it

  // --- activating ---
  bool IsHaveTitleByItemId(int item_id) const;     // or such an item is in the bag
  bool IsTitleItem(int item_id) const;             // activates or renews a special title, or one of events
  bool CanActivSpecial(const Value& title) const;  // the bag has its item, or that of its pair
  bool CheckTabRemind(int tab) const;
  struct Price {
    int title_id = 0;  // the title to activate, maybe the other one of its pair
    int item_id = 0;
    int64_t diamonds = 0;  // if the bag has no such item
    explicit operator bool() const { return item_id || diamonds; }
    bool operator==(const Price&) const = default;
  };
  Price GetPrice(const Value& title) const;

  void SendQuery() { SendProto(TitleCmd::kAsk); }
  void SendOpt(Opt operation, int title_id) { SendProto(TitleCmd::kWear, operation, title_id); }
  void SendActive(int title_id) { SendProto(TitleCmd::kActivate, title_id); }

 private:
  void RegisterAllProtocols() override;
  void Take(const TitleCmd::Title& title) { titles_[title.id] = {double(title.left), Status::NowTime}; }
  bool HasItemFor(const Value& title) const;

  struct Owned {
    double left, got;  // seconds, and when the server said so
  };
  std::map<int, Owned> titles_;
};
