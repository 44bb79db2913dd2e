// Head titles: which ones the player owns and for how long, what stands in the way of another one, and what it costs.
#pragma once
#include "feature.h"
#include "game/title/commands.h"

class TitleCC : public BaseProtocol {
  SINGLETON(TitleCC)
  static inline const Event<> EventUpdate{"TitleCC.EventUpdate"};  // owns others
  static constexpr int kTabs = 5;
  enum Opt { Wear = 1, Drop = 2 };

  // --- what the player has ---
  bool GetIsActive(int title_id) const { return titles_.contains(title_id); }
  int GetTitleTime(int title_id) const;  // seconds left; below 0: the server is about to take it
  static int GetNowWear() { return RoleData::Instance->GetAttr<int>(OBJ_ATTR::ACTOR_CURRENT_HEAD_TITLE); }

  // --- rows of HeadTitle ---
  static Value GetCfgById(int title_id) { return Cfg("HeadTitle")[title_id]; }
  static Value GetCfgByItemId(int item_id);  // nothing: it activates none
  static std::vector<Value> GetCfgListByType(int tab);
  std::vector<Value> GetShown(
      int tab) const;                     // of a pair only one: that which is owned, or else the usual one
  static int GetTab(const Value& title);  // 0: none shows it

  // --- activating ---
  bool IsHaveTitleByItemId(int item_id) const;     // or such an item is in the bag
  bool CanActivSpecial(const Value& title) const;  // with an item from the bag, be it that of its pair
  bool CheckTabRemind(int tab) const;
  struct Price {
    int title_id = 0;  // which is activated: perhaps the other one of the pair
    int item_id = 0;
    int64_t diamonds = 0;  // when there is no such item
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
