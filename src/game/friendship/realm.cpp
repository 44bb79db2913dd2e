// Sworn friendship at the local server. The townsfolk accept any role of a high enough circle, and do their
// part.
#include "core/attribute_type.h"
#include "core/global_func.h"
#include "core/require.h"
#include "game/friendship/api.h"
#include "game/friendship/commands.h"
#include "game/friendship/types.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/dungeon.h"
#include "realm/forge.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;

namespace {

using SwornCmd::kSlots;

// Plays the server's side of the friendship: it keeps a record for each person, checks what the
// client asks for and sends back the new state. Commands come in through the answers at the end of
// the file, kills, new names and deletions through the news. SwornTo links the two, and Pair and
// Free change both ends together. The record itself outlives a break: value, ring and pieces
// belong to each person, while Pair and Raise keep the level equal. Changes that affect strength
// end in TellShip, which adds the attributes up again.
struct Sworn {
  int level = 0, ring = 0;
  int64_t value = 60;
  std::map<int, int> worn;  // items by slot
  std::set<int64_t> invited_by;
  std::set<int> gifts;  // taken today
  int times = 2;        // of the shared boss, today
  double left = 0;      // when the role went offline; 0: online
  double day = 0;
  struct Boss {
    double rest = 0;  // seconds
    bool remind = false;
  };
  // Bosses 2 and 3 start with a rest. Any other boss gets its entry when it is first looked up,
  // with a rest of 0, and so is ready at once.
  std::map<int, Boss> bosses{{2, {.rest = 30}}, {3, {.rest = 600}}};
  int fights = 0;           // the personal boss that the role fights
  bool has_fought = false;  // the client must still be told
};

Value BossCfg() { return Cfg("SwornBossCfg"); }
int StageOf(int level) { return GlobalFunc::GetStageStar(level, true).stage; }
Person* PartnerOf(Player& player) {  // null: the role isn't sworn
  const int64_t id = player.Get<SwornTo>().role;
  return id ? People::Find(player, id) : nullptr;
}

// --- messages ---

SwornCmd::Pieces PieceList(const Sworn& sworn) {
  SwornCmd::Pieces list;
  // One entry for each slot, with 0 for an empty one, so that the place in the list tells the
  // slot.
  for (int slot = 1; slot <= kSlots; ++slot) {
    const auto worn = sworn.worn.find(slot);
    list.Push(UShort(worn == sworn.worn.end() ? 0 : worn->second));
  }
  return list;
}

struct SwornPair {
  std::string one, other;
  int64_t id = 0, other_id = 0, value = 0;
};
// Sorted by value: some rivals, and the pairs of all players.
std::vector<SwornPair> GetPairs(Server& server) {
  std::vector<SwornPair> pairs = {
      {"剑无痕", "慕容雪", 1, 2, 5200}, {"云中鹤", "叶知秋", 3, 4, 1500}, {"沈孤鸿", "柳如烟", 5, 6, 150}};
  for (Person* who : People::All(server)) {
    Person* with = People::Find(server, who->Get<SwornTo>().role);
    // Two players must name each other. A townsman counts without that test.
    const bool are_bound = with && (with->is_townsman || with->Get<SwornTo>().role == who->id);
    // Of two players the one with the lower id brings the pair in: for 12 and 30 it is added at 12
    // and passed over at 30. A pair with a townsman is added on the player's side.
    if (!are_bound || who->is_townsman || (!with->is_townsman && with->id < who->id)) continue;  // once each
    pairs.push_back(
        {who->name, with->name, who->id, with->id, who->Get<Sworn>().value + with->Get<Sworn>().value});
  }
  std::ranges::sort(pairs, std::greater(), &SwornPair::value);
  return pairs;
}

// The first pair bears its title.
void Honour(Server& server) {
  // The list is never empty, as the rivals are in it even when no player is sworn.
  const SwornPair first = GetPairs(server)[0];
  // Tells each player in the game whether he has the title, not just the first pair, because a
  // pair that has been overtaken must lose it.
  for (Player* one : People::InGame(server))
    WorldEvents::TellDid(*one, "title", int(GetBestPairTitle()["fisrtTitleId"].Int()),
                         one->role_id == first.id || one->role_id == first.other_id);
}

void TellShip(Player& player) {
  const Sworn& mine = player.Get<Sworn>();
  Person* partner = PartnerOf(player);
  player.Send(SwornCmd::kBond,
              SwornCmd::Bond{UInt(mine.level), UInt(mine.value),
                             UInt(partner ? partner->Get<Sworn>().value : 0), UShort(mine.ring)});
  // From here the attributes are summed from nothing: level, ring, the ring's extras for its
  // stage, pieces and suit. Nobody who changes one of them has to know what the others gave.
  const Value shared = Cfg("SwornConfig")["SwornLevels"][mine.level];
  Value sum = Value::NewTable();
  AddAttrs(sum, shared["props"]);
  sum.Push({{"type", GAME_ATTRIBUTE_TYPE::EXP_POWER}, {"value", shared["addRate"]}});
  const Value ring = Cfg("SwornRingCfg");
  AddAttrs(sum, ring["allLev"][mine.ring]["props"]);
  for (const Value& row : ring["superProps"])
    if (row["needLev"].Int() <= StageOf(mine.ring)) AddAttrs(sum, row["props"]);
  // The suit follows the weakest part, the stage of the level included. With a level of stage 4
  // and pieces of 3, 3, 2, 3 and 3 it is suit 2. An empty slot has no row and brings the lowest to
  // 0, which means no suit.
  int lowest = StageOf(mine.level);
  for (int slot = 1; slot <= kSlots; ++slot) {
    const auto worn = mine.worn.find(slot);
    const Value row = worn == mine.worn.end() ? Value() : ItemRow(worn->second);
    lowest = std::min(lowest, int(row["stype"].Int()));
    if (row) AddAttrs(sum, GetItemAttrs(row));
  }
  if (lowest > 0) AddAttrs(sum, Cfg("SwornConfig")["EquilSuit"][lowest]["props"]);
  SetLineAttrs(player, "Friendship", sum);
  // Either value may have changed, and with it the order of the pairs.
  Honour(player);
}

void TellFriend(Player& player) {
  // Goes out even without a partner, then with the defaults of the message, as Enter calls this
  // for sworn and unsworn roles alike.
  SwornCmd::Friend news;
  if (Person* who = PartnerOf(player)) {
    news.role_id = who->id;
    news.name = who->name;
    news.prof = who->Attr(ACTOR_PROF);
    news.sex = who->Attr(ACTOR_SEX);
    news.value = who->Get<Sworn>().value;
    news.left = int64_t(who->Get<Sworn>().left);
  }
  player.Send(SwornCmd::kFriend, news);
}

int64_t ChargedToday(Player& player, Person& who) {
  // Only a friend who is online has a charge of his own here; one who is offline counts as 0.
  if (who.player) return who.Get<Charge>().Today(*who.player);
  return who.is_townsman ? player.Get<Charge>().Today(player) : 0;  // townsfolk do as the player does
}

void TellGifts(Player& player) {
  const Sworn& mine = player.Get<Sworn>();
  Person* who = PartnerOf(player);
  player.Send(SwornCmd::kFriendCharged, who ? ChargedToday(player, *who) : 0);
  // One flag for each row of SharedGift, in the order of the table, so that the place tells the
  // row.
  Lot<UChar> taken;
  for (int row = 1; row <= int(BossCfg()["SharedGift"].Count()); ++row)
    taken.Push(UChar(mine.gifts.contains(row)));
  player.Send(SwornCmd::kGifts, taken);
}

BossTime Describe(int boss, const Sworn::Boss& state) {
  // Update takes off the whole elapsed time, so a rest can end below 0: 0.3 less 1 is -0.7 and
  // goes out as 0.
  return {.boss = boss, .left = std::max(state.rest, 0.), .flag = state.remind};
}

// Calls `tell` for the player, and for the friend if he is online.
template <class F>
void ToBoth(Player& player, F tell) {
  tell(player);
  // A friend who is offline is passed over; Enter sends him the bond when he comes back.
  if (Person* who = PartnerOf(player); who && who->player) tell(*who->player);
}

// --- the pair ---

bool IsTaken(Player& player, Person& who) {  // and tells the player
  const bool is_taken = who.Get<SwornTo>().role;
  if (is_taken) Notice(player, who.name + "已与他人结义");
  return is_taken;
}

void Pair(Player& player, Person& who) {
  Sworn &mine = player.Get<Sworn>(), &theirs = who.Get<Sworn>();
  // References, so that the assignments below write into both records.
  int64_t &with = player.Get<SwornTo>().role, &back = who.Get<SwornTo>().role;
  // Tested again although Invite has done so, because time passes before an answer and either may
  // have been sworn since. Nobody can be paired with himself. IsTaken comes last, as it sends a
  // notice.
  if (with || &who == &People::Me(player) || IsTaken(player, who)) return;
  with = who.id;
  back = player.role_id;
  // Both go on from the higher level: 4 and 7 become 7 and 7, so a level reached with an earlier
  // friend isn't lost.
  theirs.level = mine.level = std::max(mine.level, theirs.level);
  if (who.is_townsman) theirs.worn = {{1, 483}, {2, 5301}, {4, 5303}}, theirs.ring = 3;
  // Invitations to either of the two are void now. Those they sent stay with the receivers, and
  // IsTaken refuses them when they are accepted.
  mine.invited_by.clear();
  theirs.invited_by.clear();
  ToBoth(player, [](Player& one) {
    TellFriend(one);
    TellShip(one);
    TellGifts(one);
  });
}

void Invite(Player& player, Person& who) {
  // The lower of the two circles must be high enough, so one strong player can't bring in a weak
  // one.
  if (std::min(who.Attr(ACTOR_CIRCLE), player.attrs[ACTOR_CIRCLE]) < Friendship::kCircle) return;
  if (player.Get<SwornTo>().role) return;
  if (IsTaken(player, who)) return;
  // A townsman has no client to ask, so he is paired at once.
  if (who.is_townsman) return Pair(player, who);
  if (!who.player) return;
  // Answer accepts only ids from this set, and Enter sends them again after a lost link. A second
  // invitation from the same player adds nothing to the set.
  who.Get<Sworn>().invited_by.insert(player.role_id);
  who.player->Send(SwornCmd::kInvited, player.role_id, player.name);
}

void Answer(Player& player, int64_t id, int answer) {
  Person* who = People::Find(player, id);
  // The erase runs first, so an invitation can be answered once, and it is gone even if its sender
  // no longer exists. An answer without an invitation does nothing.
  if (!player.Get<Sworn>().invited_by.erase(id) || !who) return;
  if (answer == SwornCmd::Yes) return Pair(player, *who);
  if (who->player) Notice(*who->player, player.name + "拒绝了你的结义邀请");
}

void Free(Person& who) {
  // The link must go before TellShip runs, which then finds no partner and sends 0 as his value.
  // Level, value, ring and pieces stay as they are.
  who.Get<SwornTo>().role = 0;
  if (who.player) who.player->Send(SwornCmd::kBrokenOff), TellShip(*who.player);
}

void BreakOff(Player& player) {
  Sworn& mine = player.Get<Sworn>();
  Person* who = PartnerOf(player);
  if (!who) return;
  const double left = who->Get<Sworn>().left;
  // Only the one who breaks off pays, and nothing if the friend has been offline for longer than
  // kAway. The loss is rounded down: at a rate of 15, a value of 50 loses 50 * 15 / 100 = 7.
  if (!left || player.Get<ServerCalendar>().Now() - left <= Friendship::kAway)
    mine.value -= mine.value * Cfg("SwornConfig")["descRate"].Int() / 100;
  // Comes after the loss, as Free sends the value to the client.
  Free(People::Me(player));
  Free(*who);
}

void Raise(Player& player) {
  Sworn& mine = player.Get<Sworn>();
  Person* who = PartnerOf(player);
  const Value next = Cfg("SwornConfig")["SwornLevels"][mine.level + 1];
  // The highest level has no next row. A refusal still answers with the unchanged state.
  if (!next || mine.value + (who ? who->Get<Sworn>().value : 0) < next["needValue"].Int())
    return TellShip(player);
  // The value is a threshold and not a price, so nothing is taken off. Shares of 70 and 60 meet a
  // need of 130, and each command raises the level by one.
  ++mine.level;
  // Written for an absent friend too, or the two levels would drift apart.
  if (who) who->Get<Sworn>().level = mine.level;
  ToBoth(player, &TellShip);
}

void GiveFlower(Player& player, int row) {
  const Value flower = BossCfg()["Flowers"][row];
  // Pay must stay last in the test: an unknown row has to fail before anything is paid.
  if (!flower || !::Pay(player, {{"type", 6}, {"count", flower["needZs"]}})) return;
  // Only the giver's value rises, but both are told, since each client shows both shares.
  player.Get<Sworn>().value += flower["addValue"].Int();
  ToBoth(player, [row](Player& one) {
    TellShip(one);
    one.Send(SwornCmd::kGiven, row);
  });
}

// --- worn pieces ---

void TellPieces(Player& player) {
  player.Send(SwornCmd::kPieces, PieceList(player.Get<Sworn>()));
  if (Person* who = PartnerOf(player))
    player.Send(SwornCmd::kFriendsPieces, who->Get<Sworn>().ring, PieceList(who->Get<Sworn>()));
}

void Wear(Player& player, int slot, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  Sworn& mine = player.Get<Sworn>();
  // Tested before worn[slot] is touched, which would otherwise create an entry for a slot that
  // doesn't exist.
  if (!item || slot < 1 || slot > kSlots) return;
  // suitId must be the slot asked for, and stype may not be above the stage of the shared level.
  const Value row = ItemRow(int(item->item_id));
  if (row["type"].Int() != ItemKinds::itFriendship || row["suitId"].Int() != slot ||
      row["stype"].Int() > StageOf(mine.level))
    return;
  // An empty slot gives 0 here, and then there is no old piece to return.
  const int before = std::exchange(mine.worn[slot], int(item->item_id));
  // The new piece leaves the bag before the old one enters, so the place it frees can be used even
  // if the bag was full.
  TakeOut(player, item->series);
  if (before) PutIn(player, MakeItem(player, before));
  player.Send(SwornCmd::kWorn, slot, mine.worn[slot]);
  TellShip(player);
}

void RaiseRing(Player& player) {
  Sworn& mine = player.Get<Sworn>();
  // The price stands in the row of the level to be reached. The first level is the exception: it
  // costs a ring from the bag instead. Without a further row there is no price, and the highest
  // ring stays as it is.
  const Value price = Cfg("SwornRingCfg")["allLev"][mine.ring + 1]["consume"];
  if (mine.ring && (!price || !::Pay(player, price))) return;
  if (!mine.ring) {
    const auto& items = player.Get<Bag>().items;
    const auto ring = std::ranges::find(items, int(ItemKinds::itFriendshipRing),
                                        [](const ItemPtr& item) { return int(item->type); });
    if (ring == items.end()) return;
    // The series is copied, because the item it comes from may go when TakeOut changes the bag.
    TakeOut(player, Series((*ring)->series));
  }
  // The level rises inside the call, so it has to stand before TellShip, which reads it.
  player.Send(SwornCmd::kRing, ++mine.ring);
  TellShip(player);
}

void GiveGift(Player& player, int row) {
  const Value gift = BossCfg()["SharedGift"][row];
  Sworn& mine = player.Get<Sworn>();
  Person* who = PartnerOf(player);
  const int64_t need = gift["needZs"].Int();
  // Counts how many of the two have charged enough. With needZs 100 and charges of 100 and 80 it
  // is 1, too few for a gift with needNum 2.
  const int done = (player.Get<Charge>().Today(player) >= need) + (who && ChargedToday(player, *who) >= need);
  // The insert comes last because it marks the gift as taken: with a full bag the role can try
  // again later. It fails if the gift was already taken today.
  if (!gift || done < gift["needNum"].Int() || !HasRoom(player, gift["awards"]) ||
      !mine.gifts.insert(row).second)
    return;
  Give(player, gift["awards"]);
  TellGifts(player);
}

// --- bosses ---

bool IsAtShared(Player& player) { return player.Get<Spot>().fuben_id == BossCfg()["nFbId"].Int(); }

void FightShared(Player& player) {
  Sworn& mine = player.Get<Sworn>();
  // A role already inside is refused, or a second press would cost him another fight.
  if (!player.Get<SwornTo>().role || mine.times <= 0 || IsAtShared(player) || !CanEnterDungeon(player))
    return;
  // The fight is used up on entering, whether or not the boss dies.
  player.Send(SwornCmd::kSharedLeft, --mine.times);
  EnterDungeon(player,
               {.id = int(BossCfg()["nFbId"].Int()), .bosses = {int(BossCfg()["nShareBossId"].Int())}});
}

// The ring raises the damage while both are in the same scene.
void LendStrength(Player& player) {
  const Person* who = PartnerOf(player);
  // With a townsman the shared dungeon is the place that counts, as he has no scene of his own.
  const bool is_beside = who && (who->is_townsman ? IsAtShared(player)
                                                  : who->player && who->player->Get<Spot>().scene_id ==
                                                                       player.Get<Spot>().scene_id);
  const Value ring = Cfg("SwornRingCfg")["allLev"][player.Get<Sworn>().ring];
  // Set anew at each update, to 0 when the two are apart, so the bonus doesn't add up and ends
  // when one leaves.
  player.Get<Passives>().of_line["Friendship"] = {{.percent = is_beside ? ring["addRate"].Num() : 0}};
}

// The first of the two in the dungeon invites the friend.
void CallToShared(Player& player) {
  // FightShared doesn't report a refusal, so the test below looks at where the player is now. A
  // friend without fights left isn't called.
  FightShared(player);
  const Person* who = PartnerOf(player);
  if (who && who->player && IsAtShared(player) && !IsAtShared(*who->player) &&
      who->player->Get<Sworn>().times > 0)
    who->player->Send(SwornCmd::kCalled);
}

void Follow(Player& player, int answer) {
  const Person* who = PartnerOf(player);
  if (answer != SwornCmd::Yes || !who) return;
  if (!who->player || !IsAtShared(*who->player)) return Notice(player, who->name + "已经离开了");
  // Costs the follower a fight of his own. It calls FightShared directly, so the friend who is
  // already inside isn't called back.
  FightShared(player);
}

void FightAlone(Player& player, int boss) {
  Sworn& mine = player.Get<Sworn>();
  const Value row = BossCfg()["personBoss"][boss];
  // The tests run from left to right: an unknown boss creates no entry in the map, and Pay comes
  // last so that a refusal costs nothing.
  if (!row || row["needLevel"].Int() > StageOf(mine.level) || mine.bosses[boss].rest > 0 ||
      !CanEnterDungeon(player) || !::Pay(player, row["consume"][1]))
    return;
  // Personal bosses share one dungeon, so OnKill can learn only from this which of them has died.
  mine.fights = boss;
  EnterDungeon(player, {.id = int(BossCfg()["personFbId"].Int()), .bosses = {int(row["nBossId"].Int())}});
}

void OnKill(Player& player, Kill&) {
  constexpr double kRest = 300;
  constexpr int kValueOfSharedFight = 50;
  const int fuben = player.Get<Spot>().fuben_id;
  Sworn& mine = player.Get<Sworn>();
  if (fuben == BossCfg()["nFbId"].Int()) {
    Give(player, BossCfg()["showDrops"]);
    mine.value += kValueOfSharedFight;
  } else if (fuben == BossCfg()["personFbId"].Int()) {
    Give(player, BossCfg()["personBoss"][mine.fights]["showDrops"]);
    // The rest begins with the kill and not with the entry: a role who leaves early has paid, but
    // finds the boss ready.
    mine.bosses[mine.fights].rest = kRest;
  } else {
    return;
  }
  // The messages wait for the next Update, which sends the new value and the boss's rest together.
  mine.has_fought = true;
}

void TellRanks(Player& player) {
  Lot<SwornCmd::Pair> list;
  for (const SwornPair& pair : GetPairs(player))
    list.Push({Str(pair.one), RoleId(pair.id), Str(pair.other), RoleId(pair.other_id), UInt(pair.value)});
  player.Send(SwornCmd::kRanks, list);
}

void ComeOrGo(Player& player, double left) {
  // Set before the friend is told, as the message carries this time.
  player.Get<Sworn>().left = left;
  if (const Person* who = PartnerOf(player); who && who->player) TellFriend(*who->player);
}

void Enter(Player& player) {
  const Value bosses = BossCfg()["personBoss"];
  Sworn& mine = player.Get<Sworn>();
  ComeOrGo(player, 0);
  TellFriend(player);
  TellShip(player);
  TellPieces(player);
  // An inviter who is offline is passed over, but his invitation stays for the next time.
  for (const int64_t id : mine.invited_by)  // after a lost link the client has no invitations left
    if (const Person* who = People::Find(player, id); who && who->player)
      player.Send(SwornCmd::kInvited, id, who->name);
  BossTimes times;
  // The lookup creates missing entries, so each boss of the config is in the message, with a rest
  // of 0 if it was never fought.
  for (int boss = 1; boss <= int(bosses.Count()); ++boss)
    times.bosses.push_back(Describe(boss, mine.bosses[boss]));
  player.Send(SwornCmd::kBosses, times);
}

void BeginDay(Player& player) {
  Sworn& mine = player.Get<Sworn>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) {
    // Fights that were not used are lost and don't add to the new ones. The 2 must agree with the
    // start value in Sworn.
    mine.gifts.clear();
    mine.times = 2;
  }
  // Sent on an old day too, so the client learns the present state either way.
  player.Send(SwornCmd::kSharedLeft, mine.times);
  TellGifts(player);
}

// Joins commands and events to the functions above. The button for the shared boss leads to
// CallToShared, which also calls the friend, while kFollow answers that call.
const Answers answers =
    Answers()
        .Enter(&Enter)
        .Leave([](Player& player) { ComeOrGo(player, player.Get<ServerCalendar>().Now()); })
        .Day(&BeginDay)
        .Paid([](Player& player, int, int) { ToBoth(player, &TellGifts); })
        .Update([](Player& player, double elapsed) {
          Sworn& mine = player.Get<Sworn>();
          LendStrength(player);
          // Reads the flag and clears it in one step, so a kill is told once.
          const bool has_fought = std::exchange(mine.has_fought, false);
          if (has_fought) TellShip(player);
          // The subtraction is part of the test and runs only while a rest is left. A boss is told
          // at the update in which its rest runs out, and after that no more, since its rest is no
          // longer above 0. The boss just fought is told as well, so that the client learns of the
          // new rest.
          for (auto& [boss, state] : mine.bosses)
            if ((state.rest > 0 && (state.rest -= elapsed) <= 0) || (has_fought && boss == mine.fights))
              player.Send(SwornCmd::kBoss, BossTimes{{Describe(boss, state)}});
        })
        .On(SwornCmd::kInvite, &Invite)
        .On(SwornCmd::kAnswer, &Answer)
        .On(SwornCmd::kBreakOff, &BreakOff)
        .On(SwornCmd::kWear, &Wear)
        .On(SwornCmd::kAskPieces, &TellPieces)
        .On(SwornCmd::kRaiseRing, &RaiseRing)
        .On(SwornCmd::kGive, &GiveFlower)
        .On(SwornCmd::kClaimGift, &GiveGift)
        .On(SwornCmd::kFightShared, &CallToShared)
        .On(SwornCmd::kRaise, &Raise)
        .On(SwornCmd::kFollow, &Follow)
        .On(SwornCmd::kSetFlag,
            [](Player& player, int boss, bool on) { player.Get<Sworn>().bosses[boss].remind = on; })
        .On(SwornCmd::kFight, &FightAlone)
        .On(SwornCmd::kAskRanks, &TellRanks)
        .Sample("FriendshipChoose", "param", {{"slot", 1}, {"page", "Friendship#Common"}})
        .Sample("FriendshipRingChoose", "param", {{"slot", 1}, {"page", "Friendship"}})
        .Sample("FriendshipSuit", "param", {{"page", "Friendship#Common"}});
const WorldEvents news = WorldEvents()
                             .Killed(&OnKill)
                             .Renamed([](Player& player, const NewName&) {
                               // The friend's client shows the name, so it gets the whole friend
                               // message again.
                               if (const Person* who = PartnerOf(player); who && who->player)
                                 TellFriend(*who->player);
                             })
                             .Deleted([](Player& player, Person& who) {
                               // The one who remains must not keep the id of someone who is gone.
                               // He is freed without the loss of value that BreakOff takes.
                               if (Person* partner = People::Find(player, who.Get<SwornTo>().role))
                                 Free(*partner);
                             });

}  // namespace
