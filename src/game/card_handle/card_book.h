// The cards of the book, for client and local server. PokedexConfig lists them, and their items give their names.
#pragma once
#include <map>
#include <memory>

#include "core/list.h"
#include "core/require.h"

class CardBook {
 public:
  enum Class { World = 1, God, Beauty, Super };
  struct Attr {
    int type, job;  // job 0: for all
    double value;   // at level 1
  };
  struct Card {
    int cls = 0, suit = 0, index = 0;
    int needItem = 0;  // item that activates it
    int icon = 0;
    bool isShow = true;       // the book lists it
    std::string mark, frame;  // of its name: see GetName
    int pool = 0;             // pool of the points that raise it; only for Super
    std::shared_ptr<const std::vector<Attr>> props;
  };
  using Sum = std::map<int, int64_t>;  // by type of attribute

  CardBook();
  CardBook(const CardBook&) = delete;
  const std::vector<Card>& GetSuit(int cls, int suit) const { return cards_[cls][suit]; }
  const Card* Find(int cls, int suit, int index) const;
  const Card* FindByItem(int item_id) const;  // null: it activates no card
  std::vector<const Card*> GetAll() const;

  static Value GetClassCfg(int cls) { return Cfg("PokedexConfig")["PokedexData"][cls]; }
  static int GetSuitCount(int cls) { return int(GetClassCfg(cls)["suits"].Count()); }
  static Value GetSuitCfg(int cls, int suit) { return GetClassCfg(cls)["suits"][suit]; }
  static int GetTop(const Card& card) { return int(GetClassCfg(card.cls)["levels"].Int()); }
  static int64_t GetNeedValue(int level) { return level <= 1 ? 0 : 50 * level; }  // points that lead to it
  // Suits open with the days of the server; those of the last class with its merges.
  static bool IsOpen(int cls, int suit, int open_day, int merges, int merged_day);

  // Adds the attributes of a card at that level for a profession; none at level 0.
  static void Add(Sum& sum, const Card& card, int level, int job);
  static Value ToAttrs(const Sum& sum);

 private:
  List<List<std::vector<Card>>> cards_;
  std::map<int, const Card*> by_item_;
};
