#include "game/card_handle/card_book.h"

#include <cmath>

#include "core/format.h"

CardBook::CardBook() {
  std::map<std::string, std::shared_ptr<const std::vector<Attr>>> groups;
  for (const auto& [name, list] : Cfg("PokedexConfig")["props"].Pairs()) {
    std::vector<Attr> attrs;
    for (const Value& attr : list)
      attrs.push_back({int(attr["type"].Int()), int(attr["job"].Int()), attr["value"].Num()});
    groups[name.Str()] = std::make_shared<const std::vector<Attr>>(std::move(attrs));
  }
  for (int cls = World; cls <= Super; ++cls)
    for (int suit = 1; suit <= GetSuitCount(cls); ++suit) {
      const Value cfg = GetSuitCfg(cls, suit);
      std::vector<Card>& cards = cards_.At(cls).At(suit);
      for (const Value& run : cfg["runs"]) {
        const auto step = int(run["step"].Int(1));
        for (int i = 0; i < run["count"].Int(); ++i) {
          const std::string frame = run["frame"].Str(cfg["frame"].Str("%s"));
          const Value tag = run["tags"][i + 1];
          cards.push_back({.cls = cls,
                           .suit = suit,
                           .index = int(run["card"].Int()) + i * step,
                           .needItem = int(run["item"].Int()) + i,
                           .icon = int(run["icon"].Int()) + i * step,
                           .mark = run["mark"].Str(cfg["mark"].Str()),
                           .frame = tag ? Format(frame, {tag, "%s"}) : frame,
                           .pool = int(run["pool"].Int()),
                           .props = groups.at(run["props"].Str(cfg["props"].Str("Common")))});
        }
      }
      std::ranges::sort(cards, {}, &Card::index);
      for (const Value& index : cfg["hidden"]) cards[size_t(index.Int()) - 1].isShow = false;
    }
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
  return index >= 1 && size_t(index) <= cards.size() ? &cards[size_t(index) - 1] : nullptr;
}

const CardBook::Card* CardBook::FindByItem(int item_id) const {
  const auto found = by_item_.find(item_id);
  return found == by_item_.end() ? nullptr : found->second;
}

bool CardBook::IsOpen(int cls, int suit, int open_day, int merges, int merged_day) {
  const Value cfg = GetSuitCfg(cls, suit);
  const int64_t day = cfg["openDay"].Int();
  return cls == Super ? merges >= cfg["combCount"].Int() && merged_day >= day : open_day >= day;
}

void CardBook::Add(Sum& sum, const Card& card, int level, int job) {
  if (level <= 0) return;
  const double grown = card.cls == Super ? level * (level + 9) / 10. : level * (level + 1) / 2.;
  for (const Attr& attr : *card.props) {
    if (attr.job && attr.job != job) continue;
    const bool grows_evenly = card.cls != Super && &attr == &card.props->back();
    sum[attr.type] += int64_t(std::floor(attr.value * (grows_evenly ? level : grown) + 0.5));
  }
}

Value CardBook::ToAttrs(const Sum& sum) {
  Value attrs = Value::NewTable();
  for (const auto& [type, value] : sum) attrs.Push({{"type", type}, {"value", value}});
  return attrs;
}
