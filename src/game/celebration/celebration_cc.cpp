#include "game/celebration/celebration_cc.h"

#include "core/format.h"

using enum REWARD_STATE;

// Names of windows begin alike: the longest one is meant.
CelebrationBaseCC* CelebrationBaseCC::OfView(const std::string& keys) {
  CelebrationBaseCC* best = nullptr;
  for (CelebrationBaseCC* one : All())
    if (const std::string view = one->config_.view;
        keys.starts_with(view) && (!best || view.size() > std::string(best->config_.view).size()))
      best = one;
  return best;
}

void CelebrationBaseCC::Init() {
  Listed::Init();
  quests = New<Offer>(GetQuests());
  tiers = New<Offer>(OfTiers());
  today = New<Offer>(OfDay());
  RegistRemind(Named("NotOpenWin"), config_.view, [] { return 1; });
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { SendQuerySacrifice(); });
}

void CelebrationBaseCC::RegisterAllProtocols() {
  sys_id = config_.sys_id;
  const auto on = [this](Received what, std::function<void(MsgReader & in)> read) {
    RegisterProtocol(config_.first_recv + what, std::move(read));
  };
  on(Result, [this](MsgReader& in) {
    ReadResult(in);
    quests->OnChange();
  });
  on(Info, [this](MsgReader& in) {
    ReadInfo(in);
    tiers->OnChange();
    today->OnChange();
  });
  on(Counts, [this](MsgReader& in) {
    ReadCounts(in);
    quests->OnChange();
  });
  on(Gift, [this](MsgReader& in) {
    gifts_.insert(in.UChar());
    tiers->OnChange();
  });
  on(Gifts, [this](MsgReader& in) {
    for (int count = in.UChar(); count > 0; --count) gifts_.insert(in.UChar());
    tiers->OnChange();
  });
  on(More, [this](MsgReader& in) { ReadMore(in); });
}

void CelebrationBaseCC::ReadGot(MsgReader& in) {
  myGiftGet = in.UChar() == 1;
  guildGiftGet = in.UChar() == 1;
}

Offer::Config CelebrationBaseCC::OfTiers() {
  const auto get_progress = [this](int tier) {
    return Offer::Progress{mySacrificeTotal, GetTiers()[tier]["needValue"].Int()};
  };
  return {.rows = [this] { return GetTiers(); },
          .state =
              [this, get_progress](int tier) {
                const Offer::Progress points = get_progress(tier);
                return gifts_.contains(tier) ? GOT : points.have >= points.need ? ABLE : NOT;
              },
          .claim = [this](int tier) { Send(GetGift, UChar(tier)); },
          .awards = [this](int tier) { return GetTierAwards(tier); },
          .title = [this](int tier) { return GetTiers()[tier]["giftName"].Str(); },
          .progress = get_progress,
          .in_order = true,
          .views = {Named("#Main"), Named("GiftView")},
          .remind = Named("Gift")};
}

Offer::Config CelebrationBaseCC::OfDay() {
  return {.rows =
              [] {
                return Value::List({Mine, OfGuild});
              },
          .state =
              [this](int day) {
                if (day == Mine ? myGiftGet : guildGiftGet) return GOT;
                const DayAward award = GetDay(day);
                return award.have >= award.need ? ABLE : NOT;
              },
          .claim = [this](int day) { Send(day == Mine ? GetMyToday : GetGuildToday); },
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
