// Titles at the local server: their attributes, prices and ends.
#include "core/require.h"
#include "game/title/commands.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/forge.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// The titles that a player owns, by id, with the time that each has left. kForever is a mark and
// not a duration: RunOut skips it. The countdown can't leave it behind by chance, because a time
// that falls to 0 or below is erased in the same pass.
struct Titles {
  static constexpr double kForever = -1;
  std::map<int, double> left{{100, kForever}};  // seconds
};

// kForever, -1, is raised to 0 here, which the message defines as a title that stays.
TitleCmd::Title Describe(int id, double left) { return {UChar(id), UInt(std::max(left, 0.))}; }

// The title that each role starts with is part of its attributes already.
void Count(Player& player) {
  // A fresh Titles holds just what a role starts with, so it serves as the list of ids to leave
  // out. The sum is rebuilt from all owned titles after each change, not adjusted by the
  // difference.
  const Titles first;
  Value attrs = Value::NewTable();
  for (auto [id, left] : player.Get<Titles>().left)
    if (!first.left.contains(id))
      for (const Value& attr : Cfg("HeadTitle")[id]["staitcAttrs"]) attrs.Push(attr);
  SetLineAttrs(player, "Title", attrs);
}

// Overwrites the time left. A caller that wants to extend a title has to add the rest itself, as
// Activate does.
void Own(Player& player, int id, double left) {
  player.Get<Titles>().left[id] = left;
  player.Send(TitleCmd::kGained, Describe(id, left));
  Count(player);
}

void TellAll(Player& player) {
  List<TitleCmd::Title> all;
  for (auto [id, left] : player.Get<Titles>().left) all.Push(Describe(id, left));
  player.Send(TitleCmd::kAll, all);
}

// Does nothing for a title that isn't owned. Each operation but 1 clears the worn title, whichever
// it is.
void Wear(Player& player, int operation, int id) {
  if (player.Get<Titles>().left.contains(id))
    player.SetAttr(ACTOR_CURRENT_HEAD_TITLE, operation == 1 ? id : 0);
}

// For its item, or else for diamonds. An owned title with a time limit lasts longer by that.
void Activate(Player& player, int id) {
  auto& titles = player.Get<Titles>().left;
  const Value title = Cfg("HeadTitle")[id];
  const double lasts = title["time"].Num();
  const auto owned = titles.find(id);
  // Refused are titles without an item, those whose counterpart in `mutex` is owned, and owned
  // ones that time can't extend.
  if (!title["nItemId"] || titles.contains(int(title["mutex"].Int())) ||
      (owned != titles.end() && lasts <= 0))
    return;
  // The order matters: `consume` is charged only if paying with the item has failed, and nothing
  // is granted unless one payment succeeded.
  if (!Pay(player, {{"type", 0}, {"id", title["nItemId"]}, {"count", 1}}) &&
      !(title["consume"] && Pay(player, title["consume"])))
    return;
  // For example, a title of 86400 seconds that is activated again with 3600 left gets 90000.
  Own(player, id, lasts <= 0 ? Titles::kForever : lasts + (owned == titles.end() ? 0 : owned->second));
}

void RunOut(Player& player, double elapsed) {
  auto& titles = player.Get<Titles>().left;
  const size_t before = titles.size();
  for (auto title = titles.begin(); title != titles.end();) {
    auto& [id, left] = *title;
    // The mark is tested first, so that a permanent title is never reduced. With 0.5 seconds left
    // and 1 elapsed, the rest is -0.5 and the title ends.
    if (left == Titles::kForever || (left -= elapsed) > 0) {
      ++title;
      continue;
    }
    // `id` refers into the map, so the message and the taking off must come before the erasure.
    player.Send(TitleCmd::kEnded, id);
    if (int(player.attrs[ACTOR_CURRENT_HEAD_TITLE]) == id) player.SetAttr(ACTOR_CURRENT_HEAD_TITLE, 0);
    title = titles.erase(title);
  }
  if (titles.size() != before) Count(player);
}

// --- daily titles, for deeds of the day before ---

struct Feat {
  int title;
  const char* deed;
  int64_t least;  // more than townsfolk do
  bool is_for_best;
};
// Titles 1 and 2 need the least count and the best result of the day; title 3 goes to each role
// with 200.
constexpr Feat kFeats[] = {{1, "melt", 50, true}, {2, Deed::Kill, 500, true}, {3, Deed::Hunt, 200, false}};

struct Feats : Claims {};
struct BestOfDays {
  struct Best {
    int64_t times = 0, role = 0;
  };
  // Kept at the server for all roles. The day is in the key because roles compare yesterday's
  // results when the next day may have begun for others.
  std::map<std::pair<double, int>, Best> all;  // by the day and the title
};

void Compare(Player& player, const std::string& deed) {
  const auto& feats = player.Get<Feats>();
  for (const Feat& feat : kFeats) {
    if (feat.deed != deed) continue;
    auto& best = player.server->Get<BestOfDays>().all[{feats.day, feat.title}];
    // Only a greater count replaces the best, so at a tie the role that was there first keeps it.
    if (const int64_t times = feats.Count(player, deed); times > best.times) best = {times, player.role_id};
  }
}

// Gives a title to roles that have played in the first days of the server.
void HonourFounder(Player& player) {
  constexpr int kFounder = 101;
  const auto& now = player.Get<ServerCalendar>();
  const auto& days = player.Get<Deeds>().days;
  const int first_day = int(Cfg("HeadTitle")[kFounder]["openDay"].Int());
  if (now.GetOpenDays() < first_day || player.Get<Titles>().left.contains(kFounder) || days.empty()) return;
  // With an openDay of 8, the first day played must begin less than 7 * 86400 seconds after the
  // opening.
  if (*days.begin() < now.opened + (first_day - 1) * 86400.) Own(player, kFounder, Titles::kForever);
}

void BeginDay(Player& player) {
  HonourFounder(player);
  // Copied before BeginDay changes the claims, since the awards need the day and counts that have
  // just ended. HonourFounder stands before the early return and so runs in either case.
  const Feats last = player.Get<Feats>();
  if (!player.Get<Feats>().BeginDay(player)) return;
  for (const Feat& feat : kFeats)
    if (last.Count(player, feat.deed) >= feat.least &&
        (!feat.is_for_best ||
         player.server->Get<BestOfDays>().all[{last.day, feat.title}].role == player.role_id))
      Own(player, feat.title, Cfg("HeadTitle")[feat.title]["time"].Num());
}

// Other features give and take titles by the deed "title".
void OnDid(Player& player, const std::string& deed, int id, int owns) {
  Compare(player, deed);
  auto& titles = player.Get<Titles>().left;
  // Each deed is compared above, but only "title" goes on. News that agrees with what the role
  // owns changes nothing, so it may be repeated.
  if (deed != "title" || titles.contains(id) == bool(owns)) return;
  owns ? Own(player, id, Titles::kForever) : void(titles[id] = 0);  // RunOut removes it
}

const WorldEvents news = WorldEvents().Did(&OnDid);
const Answers answers = Answers()
                            .Day(&BeginDay)
                            .On(TitleCmd::kAsk, &TellAll)
                            .On(TitleCmd::kWear, &Wear)
                            .On(TitleCmd::kActivate, &Activate)
                            .Update(&RunOut);

}  // namespace
