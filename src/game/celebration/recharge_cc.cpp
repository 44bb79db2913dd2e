// The later celebrations: deeds all over the game count, and daily recharging gives awards, too.
#include "core/bit.h"
#include "core/format.h"
#include "core/global_events.h"
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/celebration/celebration_cc.h"
#include "game/chongzhi/api.h"
#include "net/sys_activity_type.h"
#include "ui/reward/event_time.h"

using enum REWARD_STATE;

// For other quests the server counts deeds.
static bool TakesItem(const Value& quest) {
  // The server decides this by whether the quest has a deed in the table, so the types named here
  // must be those without one.
  const int64_t type = quest["type"].Int();
  return type == RechargeCelebrationCC::Recharging || type == RechargeCelebrationCC::Bosses;
}

CelebrationWingCC::CelebrationWingCC()
    : RechargeCelebrationCC(
          "CelebrationWing", "活动期间，献祭值达指定数额，即可领取神翼",
          {SysActivityType::CelebrationWing, "GodWingCeleCfg", true, CelebrationCmd::kWing}) {}
CelebrationWing2CC::CelebrationWing2CC()
    : RechargeCelebrationCC(
          "CelebrationWing2", "活动期间，献祭值达指定数额，即可领取神翼",
          {SysActivityType::CelebrationWing2, "GoldWheelCeleCfg", true, CelebrationCmd::kWing2}) {}
// The third value ends up in GetPrize and says whether the prize is a wing; here it is a mount.
CelebrationMount2CC::CelebrationMount2CC()
    : RechargeCelebrationCC(
          "CelebrationMount2", "活动期间，献祭值达指定数额，即可领取龙象",
          {SysActivityType::CelebrationMount2, "RyuzoCeleCfg", false, CelebrationCmd::kMount2}) {}

void RechargeCelebrationCC::Init() {
  // Made before the base class is set up, because the dots of the quests and the handlers of the
  // messages use it.
  recharge_ = New<Offer>(GetRecharge());
  CelebrationBaseCC::Init();
  for (const Value& item : GetCfg()["remindItems"])
    CommonCtrl::Instance->AddRelatedId({int(item.Int())}, Named("Sacrifice"));
  // Quests that take items count what is in the bag, so their rows go stale when it changes.
  OnBagChange([this] { FlushOpenByDef(Named("#Sacrifice")); });
  // The recharge awards depend on today's sum, and the dot of the recharging quest depends on
  // those awards, so both offers are refreshed, in this order.
  Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, [this] {
    recharge_->OnChange();
    quests->OnChange();
  });
}

RechargeCelebrationCC::Prize RechargeCelebrationCC::GetPrize() const {
  const Value cfg = GetCfg();
  // The tables name the prize by different keys: the general one is tried first, and the one for
  // wings is the fallback.
  return {.is_wing = event_.is_wing,
          .model = int(cfg["modelResID"].Int(cfg["wingResID"].Int())),
          .item = int(cfg["modelItemID"].Int(cfg["wingItemID"].Int()))};
}

double RechargeCelebrationCC::GetLeftTime() const { return EventTime::Of(event_.id); }

void RechargeCelebrationCC::RegisterAllProtocols() {
  CelebrationBaseCC::RegisterAllProtocols();
  const auto& commands = event_.commands;
  RegisterProtocol(commands.done, quests, [this](int type, const CelebrationCmd::Done& now) {
    // The effect is for a claim just made, so the old count must be known and the claimed number
    // must rise: from 1 to 2 it plays. A change in deeds alone or a fall back to 0 on a new day
    // doesn't play it. The comparison has to come before the new count is stored.
    const bool is_known = size_t(type) <= counts_.Count();
    if (is_known && now.claimed > counts_[type].got) PlayEffectOnceNew(95);
    counts_.Set(type, {now.done, now.claimed});
  });
  RegisterProtocol(commands.all_done, quests, [this](const List<CelebrationCmd::Done>& all) {
    // Types start at 1 and follow from the place in the list.
    int type = 0;
    for (const auto& [done, claimed] : all) counts_.Set(++type, {done, claimed});
  });
  RegisterProtocol(commands.points, ON(SetPoints));
  RegisterProtocol(commands.recharge, quests, [this](int64_t claimed) {
    // Stored before the offer is told, since its states are worked out from this flag.
    rechargeFlag_ = uint32_t(claimed);
    recharge_->OnChange();
  });
}

// --- quests ---

RechargeCelebrationCC::Count RechargeCelebrationCC::GetCountInfo(const Value& quest) const {
  Count count = counts_[quest["type"].Int()];
  if (!TakesItem(quest)) return count;
  // The server sends no count for these quests, so it is worked out as the server does when
  // claiming: with 2 handed in, 10 in the bag and a limit of 5, 12 are done, cut to 5 below.
  count.done = count.got + BagApi::GetItemNumInBagById(int(quest["value"].Int()));
  if (const int64_t most = quest["maxTimes"].Int(); most > 0) count.done = std::min(count.done, most);
  return count;
}

REWARD_STATE RechargeCelebrationCC::GetState(const Value& quest) const {
  const Count count = GetCountInfo(quest);
  const int64_t most = quest["maxTimes"].Int();
  // Several times can be claimed one after another, so a quest is finished only at its limit. With
  // a limit of 5, 2 claimed and 3 done it can be claimed; with 3 and 3 there is more to do.
  // Without a limit it is never finished.
  return most > 0 && count.got >= most ? GOT : count.done > count.got ? ABLE : NOT;
}

std::string RechargeCelebrationCC::GetCountText(int row) const {
  const Value quest = GetCfg()["sacrificeQuest"][row];
  const int64_t most = quest["maxTimes"].Int(), done = GetCountInfo(quest).done;
  // A quest without a limit has no text. The colour depends on whether more can still be done.
  return most > 0 ? Format("{color;%s;(%d/%d)}", {GlobalFunc::GetColorStr(most > done), done, most}) : "";
}

// Leads to the place where the quest is done; an unknown type does nothing.
void RechargeCelebrationCC::Go(const Value& quest) {
  switch (quest["type"].Int()) {
    case Recharging: OpenViewByDef(Named("RechargeView")); break;
    case Spending: OpenViewByDef("Shop#Mystical"); break;
    case Hunting: OpenViewByDef("Dream#Main"); break;
    case Bosses: OpenViewByDef("Boss"); break;
    case Mining: OpenViewByDef("Mining"); break;
    case Activities: OpenViewByDef("Activity"); break;
    default: break;
  }
}

Offer::Config RechargeCelebrationCC::GetQuests() {
  // Reads the table by row at each call. The claim below sends the type found there, since the
  // server looks quests up by type.
  const auto get = [this](int row) { return GetCfg()["sacrificeQuest"][row]; };
  return {.rows = [this] { return GetCfg()["sacrificeQuest"]; },
          .state = [this, get](int row) { return GetState(get(row)); },
          .claim = [this, get](int row) { SendProto(event_.commands.claim, get(row)["type"].Int()); },
          .title = [get](int row) { return get(row)["desc"].Str(); },
          .go = [this, get](int row) { Go(get(row)); },
          .button = [this, get](int row) { return GetState(get(row)) == ABLE ? "领 取" : "前往获取"; },
          .dot =
              [this, get](int row) {
                // The recharging quest leads to the window of the recharge awards, so it also
                // shows a dot while one of those waits, even if the quest itself has nothing to
                // claim.
                const REWARD_STATE state = GetState(get(row));
                return state == ABLE ||
                       (state == NOT && get(row)["type"].Int() == Recharging && recharge_->HasAward());
              },
          .in_order = true,
          .views = {Named("#Sacrifice")},
          .remind = Named("Sacrifice")};
}

// --- awards ---

// By merges; the last row also holds for more of them.
static Value GetAwardByCombine(const Value& rows) {
  // Must pick the same row as the server does, or the window shows other awards than those given.
  // The count of the rows is the number of the last one, as they start at 1.
  const Value row = CombineRow(rows);
  return (row ? row : rows[int64_t(rows.Count())])["awards"];
}

Value RechargeCelebrationCC::GetTierAwards(int tier) const {
  return GetAwardByCombine(GetTiers()[tier]["awardLists"]);
}

CelebrationBaseCC::DayAward RechargeCelebrationCC::GetDay(int day) const {
  const Value cfg = GetCfg();
  // Both awards compare the player's own points with different goals; mySacrificeToday is used for
  // the guild's, too, as at the server. The key "peyDayValue" is spelled so in the table.
  const int64_t need = cfg[day == Mine ? "peyDayValue" : "guildPerDayValue"].Int();
  return {Format("%d献祭礼包", {need}), "当日已获献祭值", mySacrificeToday, need,
          GetAwardByCombine(cfg[day == Mine ? "perDayAwardLists" : "guildPerDayAwardLists"])};
}

Offer::Config RechargeCelebrationCC::GetRecharge() {
  const auto get_need = [this](int row) { return GetCfg()["rechargeAward"][row]["needZs"].Int(); };
  return {.rows = [this] { return GetCfg()["rechargeAward"]; },
          .state =
              [this, get_need](int row) {
                // Outside the event no row can be claimed, whatever was recharged or claimed.
                if (!Activity::GetSysActivityIsOpen(event_.id)) return NOT;
                // Asked before the sum, which stays high enough after the claim and would make the
                // row look claimable again.
                if (HasBit(rechargeFlag_, row)) return GOT;
                return Chongzhi::GetTodayCharge() >= get_need(row) ? ABLE : NOT;
              },
          .claim = [this](int row) { SendProto(event_.commands.claim_recharge, row); },
          .title =
              [get_need](int row) {
                // The goal is kept in diamonds but shown in yuan, hence the division.
                return Format("完成当日充值{color;48eb00;%d元}",
                              {get_need(row) / COMMON_CONSTS::RMB_DIAMOND});
              },
          .go =
              [this](int) {
                // This window can be the one from which the player goes on, so it is closed before
                // the recharge page opens.
                CloseViewByDef(Named("RechargeView"));
                Chongzhi::GoToRechargeView(false, "", true);
              },
          .in_order = true,
          .views = {Named("#Sacrifice"), Named("RechargeView")},
          .remind = Named("TodayRecharge")};
}
