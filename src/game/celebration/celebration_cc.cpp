/*
 * Holds what the celebrations share: finding the controller of a view, and offers for the tiers of
 * the whole event and the awards of a day. Server messages fill the points and claims, and the
 * offers work out their states from these when asked. Subclasses supply quests, tables and day
 * awards through virtual methods.
 */
#include "game/celebration/celebration_cc.h"

#include "core/format.h"

using enum REWARD_STATE;

// The names of the windows begin alike, so the longest match counts.
CelebrationBaseCC* CelebrationBaseCC::OfView(const std::string& keys) {
  CelebrationBaseCC* best = nullptr;
  // The view CelebrationWing2#Main also begins with Celebration and CelebrationWing, and the
  // longest name wins. Without a match the result is null.
  for (CelebrationBaseCC* one : All())
    if (const std::string view = one->config_.view;
        keys.starts_with(view) && (!best || view.size() > std::string(best->config_.view).size()))
      best = one;
  return best;
}

void CelebrationBaseCC::Init() {
  Listed::Init();
  // The offers are made here and not in the constructor, because GetQuests is virtual and the
  // subclass has to exist by then.
  quests = New<Offer>(GetQuests());
  tiers = New<Offer>(OfTiers());
  today = New<Offer>(OfDay());
  // The reminder always counts 1; it ends when the window marks it as seen.
  RegistRemind(Named("NotOpenWin"), config_.view, [] { return 1; });
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { SendQuerySacrifice(); });
}

void CelebrationBaseCC::RegisterAllProtocols() {
  const auto& commands = config_.commands;
  RegisterProtocol(commands.tier_claimed, tiers, [this](int tier) { gifts_.insert(tier); });
  RegisterProtocol(commands.tiers, tiers,
                   [this](const List<int>& claimed) { gifts_.insert(claimed.begin(), claimed.end()); });
}

// All four values are stored before the offers are told, so that whoever reacts reads the new
// state.
void CelebrationBaseCC::SetPoints(int total, int of_today, bool is_mine_claimed, bool is_guilds_claimed) {
  mySacrificeTotal = total;
  mySacrificeToday = of_today;
  myGiftGet_ = is_mine_claimed;
  guildGiftGet_ = is_guilds_claimed;
  tiers->OnChange();
  today->OnChange();
}

Offer::Config CelebrationBaseCC::OfTiers() {
  // Copied into the lambdas below, since they outlive this call.
  const auto get_progress = [this](int tier) {
    return Offer::Progress{mySacrificeTotal, GetTiers()[tier]["needValue"].Int()};
  };
  return {.rows = [this] { return GetTiers(); },
          .state =
              [this, get_progress](int tier) {
                const Offer::Progress points = get_progress(tier);
                // A claimed tier stays GOT whatever the points are. With a need of 100, 100 points
                // are ABLE and 99 are NOT.
                return gifts_.contains(tier) ? GOT : points.have >= points.need ? ABLE : NOT;
              },
          .claim = [this](int tier) { SendProto(config_.commands.claim_tier, tier); },
          .awards = [this](int tier) { return GetTierAwards(tier); },
          .title = [this](int tier) { return GetTiers()[tier]["giftName"].Str(); },
          .progress = get_progress,
          .in_order = true,
          .views = {Named("#Main"), Named("GiftView")},
          .remind = Named("Gift")};
}

// The first of the views must belong to this celebration, since the cells of a page find their
// controller through it.
Offer::Config CelebrationBaseCC::OfDay() {
  return {.rows =
              [] {
                return Value::List({Mine, OfGuild});
              },
          .state =
              [this](int day) {
                if (day == Mine ? myGiftGet_ : guildGiftGet_) return GOT;
                const DayAward award = GetDay(day);
                return award.have >= award.need ? ABLE : NOT;
              },
          .claim =
              [this](int day) {
                SendProto(day == Mine ? config_.commands.claim_my_day : config_.commands.claim_guild_day);
              },
          .awards = [this](int day) { return GetDay(day).awards; },
          .title = [this](int day) { return GetDay(day).title; },
          .progress =
              [this](int day) {
                const DayAward award = GetDay(day);
                return Offer::Progress{award.have, award.need};
              },
          .in_order = true,
          .views = {Named("#Sacrifice"), Named("GiftView")},
          .remind = Named("TodayGift")};
}
