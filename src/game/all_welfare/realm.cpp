// Surprise boxes at the local server. Their luck grows each day until they are opened.
#include "game/all_welfare/types.h"
#include "net/messages/system_8.h"
#include "realm/calendar.h"
#include "realm/item_made.h"

namespace {

// Start of the last day counted for this role, in seconds; 0 until a first day has begun.
struct SurpriseBoxes {
  double day = 0;
};

Value GetTiers(const ItemPtr& box) { return GetSurprises(GetSurpriseBox(int(box->item_id))); }

const ItemMade made{ItemKinds::GetIsSurpriseBox, [](const ItemPtr& box) { box->lucky_value = 1; }};

// Luck adds up tiers: a box with luck 2 gives the awards of rows 1 and 2. Room is checked for all
// of them together before anything is given, so a bag that is too full gets no part of them.
const ItemUse opened{ItemKinds::GetIsSurpriseBox, [](Player& player, const ItemPtr& box, int, int) {
                       Value awards = Value::NewTable();
                       int tier = 0;
                       for (const Value& row : GetTiers(box))
                         if (++tier <= int(box->lucky_value))
                           for (const Value& award : row["awards"]) awards.Push(award);
                       if (!HasRoom(player, awards)) return false;
                       Give(player, awards);
                       return true;
                     }};

void BeginDay(Player& player) {
  double& day = player.Get<SurpriseBoxes>().day;
  // Kept because IsNewDay moves `day` forward. With 0 there is nothing to count from, so the first
  // call just records the day.
  const double before = day;
  if (!player.Get<ServerCalendar>().IsNewDay(day) || !before) return;
  const int days = int(std::lround((day - before) / 86400));  // the role may have been away
  for (const ItemPtr& box : player.Get<Bag>().items) {
    const int most = int(GetTiers(box).Count());
    if (!ItemKinds::GetIsSurpriseBox(box->type) || int(box->lucky_value) >= most) continue;
    // Stops at the last tier: with 7 tiers, luck 5 and 4 days away give 7, not 9.
    box->lucky_value = std::min(int(box->lucky_value) + days, most);
    SCOneItemInfoChange change;
    change.equip = box;
    player.Send(change);
  }
}

const Answers answers = Answers().Day(&BeginDay);

}  // namespace
