// The book of cards at the local server.
#include "game/card_handle/card_book.h"
#include "game/card_handle/commands.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/melt.h"
#include "realm/world.h"

namespace {

constexpr int kPools = 5;

struct Book {
  std::map<int, int> levels;  // by item
  List<int> pools = List<int>(kPools, 100);
  bool has_begun = false;
};

const CardBook& GetTable(Player& player) { return player.server->Get<CardBook>(); }

CardHandleCmd::Card Describe(const CardBook::Card& card, int level) {
  return {UChar(card.cls), UChar(card.suit), UChar(card.index), UChar(level)};
}

// The += yields the new balance, so the client is sent the total and not the difference. Negative
// points pay; PayPoints compares the balance before it takes them.
void AddToPool(Player& player, int pool, int points) {
  player.Send(CardHandleCmd::kPool, pool, player.Get<Book>().pools.At(pool) += points);
}

// Sums all gains anew from the stored levels, so it has to run after a level changes. Reading
// levels with [] adds a 0 for a card that is not owned, which is why TellAll skips zeros.
void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  std::map<int, int> lowest;  // of the last class, by suit
  for (const CardBook::Card* card : GetTable(player).GetAll()) {
    const int level = player.Get<Book>().levels[card->needItem];
    AddAttrs(attrs, card->levels[level]["props"]);
    if (card->cls == CardBook::Super) {
      // The first card of a suit sets its level and later ones can only lower it: levels 5, 3 and
      // 5 give 3. A card that is not owned counts as 0.
      const auto [suit, is_new] = lowest.try_emplace(card->suit, level);
      suit->second = std::min(suit->second, level);
    }
  }
  for (const auto& [suit, level] : lowest) AddAttrs(attrs, CardBook::GetSuitAttr(suit, level));
  SetLineAttrs(player, "CardBook", attrs);
}

// HasOpened must be asked first. The exchange sets has_begun at once, so in the other order a
// player whose window is still closed would never get the starting points.
void Begin(Player& player) {
  constexpr double kPoints = 300;
  if (!HasOpened(player, "CardHandlebook") || std::exchange(player.Get<Book>().has_begun, true)) return;
  for (int key : {OBJ_ATTR::ACTOR_CARD_BOSS_POINT, OBJ_ATTR::ACTOR_CARD_BEAUTY_POINT})
    player.SetAttr(key, kPoints);
}

void Enter(Player& player) {
  Book& book = player.Get<Book>();
  Begin(player);
  player.Send(CardHandleCmd::kPools, book.pools.First(kPools));
  TellGains(player);
}

// The keys of levels come from cards of the table, through TellGains or Raise, so the result of
// FindByItem can be dereferenced here.
void TellAll(Player& player) {
  List<CardHandleCmd::Card> all;
  for (const auto& [item, level] : player.Get<Book>().levels)
    if (level) all.Push(Describe(*GetTable(player).FindByItem(item), level));
  player.Send(CardHandleCmd::kAll, all);
}

// Takes the points for a level.
bool PayPoints(Player& player, const CardBook::Card& card, int level) {
  // The caller passes the level to be reached, so the price is read from that level's own row.
  const int64_t need = card.levels[level]["needValue"].Int();
  if (card.cls == CardBook::Super) {
    if (player.Get<Book>().pools[card.GetPool()] < need) return false;
    return AddToPool(player, card.GetPool(), -int(need)), true;
  }
  const int key =
      card.cls == CardBook::Beauty ? OBJ_ATTR::ACTOR_CARD_BEAUTY_POINT : OBJ_ATTR::ACTOR_CARD_BOSS_POINT;
  if (player.attrs[key] < double(need)) return false;
  player.SetAttr(key, player.attrs[key] - double(need));
  return true;
}

// The three numbers come from the client, so an unknown card or a closed suit ends the call before
// anything is paid or stored.
void Raise(Player& player, int cls, int suit, int index) {
  const CardBook::Card* card = GetTable(player).Find(cls, suit, index);
  const auto& days = player.Get<ServerCalendar>();
  if (!card || !CardBook::IsOpen(cls, suit, days.GetOpenDays(), days.merges, days.GetMergedDays())) return;
  int& level = player.Get<Book>().levels[card->needItem];
  if (level >= card->GetTop()) return;
  // Level 0 costs one of the card's item, and later levels cost points. A successful call has
  // already taken the payment, so no check that can fail may follow it.
  if (level ? !PayPoints(player, *card, level + 1)
            : !Pay(player, {{"type", 0}, {"id", card->needItem}, {"count", 1}}))
    return;
  player.Send(CardHandleCmd::kRaised, Describe(*card, ++level));
  TellGains(player);
}

const Answers answers = Answers()
                            .Enter(&Enter)
                            .On(CardHandleCmd::kAsk, &TellAll)
                            .On(CardHandleCmd::kRaise, &Raise)
                            .Sample("CardHandleDetail", "card", {{"item", 6436}});

// Spare cards that are melted give points for their class.
void AddPoints(Player& player, const ItemPtr& item) {
  constexpr int kPoints = 50;
  const CardBook::Card* card = GetTable(player).FindByItem(item->item_id);
  if (!card) return;
  // The whole stack counts: three spare cards give 150 points.
  const int points = kPoints * int(item->num);
  if (card->cls == CardBook::Super) return AddToPool(player, card->GetPool(), points);
  const int key =
      card->cls == CardBook::Beauty ? OBJ_ATTR::ACTOR_CARD_BEAUTY_POINT : OBJ_ATTR::ACTOR_CARD_BOSS_POINT;
  player.SetAttr(key, player.attrs[key] + points);
}
// The window may open at this level.
const WorldEvents news = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  // Begin gives its points once, so calling it at each new level is harmless.
  if (deed == "level") Begin(player);
});
const MeltGift spare_cards{CardBook::kItems, &AddPoints};

}  // namespace
