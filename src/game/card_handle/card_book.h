// The cards of the book, for client and local server. PokedexConfig has the classes and their suits, and each card has a table of its own.
#pragma once
#include <string>
#include <unordered_map>

#include "core/list.h"
#include "core/require.h"
#include "net/item_type.h"

class CardBook {
 public:
  enum Class { World = 1, God, Beauty, Super };
  static constexpr ItemKinds::Set kItems{{ItemKinds::itCardBoss1, ItemKinds::itCardBeauty},
                                         ItemKinds::itShenZhuangCard,
                                         {ItemKinds::itChuanShiCard, ItemKinds::itTuLongCard}};
  struct Card {
    int cls = 0, suit = 0, index = 0;
    int needItem = 0;  // item that activates it
    int icon = 0;
    bool isShow = true;  // the book lists it
    std::string name;
    Value levels;  // {needValue: points that lead to it, props: all attributes of the card}

    int GetTop() const { return int(levels.Count()); }
    // Of the points that raise it; only for Super. The first cards of the first suit have a pool of their own.
    int GetPool() const { return suit == 1 && index <= 4 ? 5 : suit; }
  };

  CardBook();
  CardBook(const CardBook&) = delete;
  const std::vector<Card>& GetSuit(int cls, int suit) const { return cards_[cls][suit]; }
  const Card* Find(int cls, int suit, int index) const;
  const Card* FindByItem(int item_id) const;  // null: it activates no card
  std::vector<const Card*> GetAll() const;

  static Value GetClassCfg(int cls) { return Cfg("PokedexConfig")["PokedexData"][cls]; }
  static int GetSuitCount(int cls) { return int(GetClassCfg(cls)["count"].Count()); }
  static Value GetSuitCfg(int cls, int suit) { return GetClassCfg(cls)["openCond"][suit]; }
  // Suits open with the days of the server; those of the last class with its merges.
  static bool IsOpen(int cls, int suit, int open_day, int merges, int merged_day);
  // Bonus of a suit of Super whose cards all have this level; nil: none.
  static Value GetSuitAttr(int suit, int level);

 private:
  List<List<std::vector<Card>>> cards_;
  std::unordered_map<int, const Card*> by_item_;
};
