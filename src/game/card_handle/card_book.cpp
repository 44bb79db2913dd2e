/*
 * Loads the card tables once and answers lookups by position or by item. The constructor walks
 * classes, suits and indexes, then builds the item index from the finished lists. Opening rules
 * and suit bonuses are static and read straight from the config, so they need no book.
 */
#include "game/card_handle/card_book.h"

CardBook::CardBook() {
  const std::string records = "scripts/config/server/config/SubSystem/Pokedx/Pokedex/Pokedex";
  for (int cls = World; cls <= Super; ++cls)
    for (int suit = 1; suit <= GetSuitCount(cls); ++suit) {
      std::vector<Card>& cards = cards_.At(cls).At(suit);
      for (int index = 1; index <= GetClassCfg(cls)["count"][suit].Int(); ++index) {
        // Each card has its own table, named by class, suit and index: card 3 of suit 1 in class 2
        // ends in 2_1_3. The data is in its first row.
        const Value cfg = Require(records + std::to_string(cls) + "_" + std::to_string(suit) + "_" +
                                  std::to_string(index))[1];
        cards.push_back({.cls = cls,
                         .suit = suit,
                         .index = index,
                         .needItem = int(cfg["needItem"].Int()),
                         .icon = int(cfg["icon"].Int()),
                         .isShow = cfg["isShow"].Int() == 1,
                         .name = cfg["name"].Str(),
                         .levels = cfg["AllLev"]});
      }
    }
  // The index points into the vectors of cards_, so it is built after the last push_back, and no
  // card may be added later.
  for (const Card* card : GetAll()) by_item_[card->needItem] = card;
}

std::vector<const CardBook::Card*> CardBook::GetAll() const {
  std::vector<const Card*> all;
  for (const auto& suits : cards_)
    for (const auto& suit : suits)
      for (const Card& card : suit) all.push_back(&card);
  return all;
}

const CardBook::Card* CardBook::Find(int cls, int suit, int index) const {
  const std::vector<Card>& cards = GetSuit(cls, suit);
  // index counts from 1; values outside the suit give null.
  return index >= 1 && size_t(index) <= cards.size() ? &cards[size_t(index) - 1] : nullptr;
}

const CardBook::Card* CardBook::FindByItem(int item_id) const {
  const auto found = by_item_.find(item_id);
  return found == by_item_.end() ? nullptr : found->second;
}

bool CardBook::IsOpen(int cls, int suit, int open_day, int merges, int merged_day) {
  const Value cfg = GetSuitCfg(cls, suit);
  const int64_t day = cfg["openDay"].Int();
  if (cls != Super) return open_day >= day;
  // Pairs compare the merges first and the day only when these are equal. With combCount 2 and
  // openDay 3, two merges open the suit on day 3, and three merges open it at once.
  return std::pair<int64_t, int64_t>(merges, merged_day) >= std::pair(cfg["combCount"].Int(), day);
}

// Rows are numbered one below the card level: level 3 finds the row with level 2.
Value CardBook::GetSuitAttr(int suit, int level) {
  for (const Value& row : Cfg("PokedexConfig")["suitAttr"][Super][suit])
    if (row["level"].Int() == level - 1) return row["attrs"];
  return {};
}
