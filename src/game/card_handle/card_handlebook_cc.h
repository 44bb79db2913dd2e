// The book of cards: an item activates a card, points raise it. Each class of cards is a line of upgrades, a suit a slot of it.
#pragma once
#include "feature.h"
#include "game/card_handle/card_book.h"
#include "game/card_handle/commands.h"
#include "ui/equip/upgrade_line.h"

class CardHandlebookCC : public BaseProtocol {
  SINGLETON(CardHandlebookCC)
  using Card = CardBook::Card;
  static constexpr int kClasses = CardBook::Super, kTopOfSuper = 11;  // level

  void Init() override;
  const CardBook& GetBook() const { return book_; }
  UpgradeLine& GetLine(int cls) const { return *lines_[size_t(cls) - 1]; }
  static const char* GetPage(int cls);

  int GetLevel(const Card& card) const;  // 0: it isn't active
  int64_t GetMyCardPoint(const Card& card) const;
  Upgrade GetUpgrade(const Card& card) const;  // the next step, without attributes
  static bool CheckSuitOpen(int cls, int suit, bool show_tip = false);
  bool CheckIsActiveByItem(int item_id) const;

  static Value GetCardProp(const Card& card, int level);  // level 0: each attribute with value 0
  static Value GetCardGain(const Card& card, int level);  // difference to the level before
  Value GetAllCardProp() const;
  Value GetClassSuitCardProp(int cls, int suit) const;

  // For suits of Super: the lowest level of their cards, the number of cards with at least a level, and the attributes of a complete suit.
  int GetCardSuitLv(int suit) const;
  int GetLevelCardNumBigger(int suit, int level) const;
  static Value GetClassSuitAttr(int suit, int level);  // zeros if there is no bonus

 private:
  void RegisterAllProtocols() override;
  void OnList(const List<CardHandleCmd::Card>& cards);
  void OnCard(const CardHandleCmd::Card& told);
  const Card* TakeCard(const CardHandleCmd::Card& told);  // stores its level; null: unknown card
  std::vector<Upgrade> GetNext(int cls, int suit) const;
  // Adds those of the cards to `attrs`.
  Value SumUp(const std::vector<const Card*>& cards, const Value& attrs = {}) const;

  CardBook book_;
  std::unordered_map<int, int> levels_;  // by item
  List<int64_t> superCardPoint_;         // by pool
  std::vector<Own<UpgradeLine>> lines_;
};
