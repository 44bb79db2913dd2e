// The first celebration, whose prize is a mount: the player offers items for points.
#include "core/global_events.h"
#include "core/set_first.h"
#include "game/bag/api.h"
#include "game/celebration/api.h"
#include "game/celebration/celebration_cc.h"
#include "game/celebration/offerings.h"
#include "game/guild/api.h"
#include "game/role/role_data.h"
#include "game/tip/api.h"
#include "ui/notice/sys_msg_ctrl.h"
#include "ui/reward/event_time.h"

using enum REWARD_STATE;

static Value GetCfg() { return Cfg("SacrificeConfig"); }

// Whether the player chooses items of a kind; else one certain item is offered.
static bool IsChosen(const Value& quest) { return quest["type"].Int() >= Offerings::BeautyPapers; }

CelebrationCC::CelebrationCC()
    : CelebrationBaseCC({.view = "Celebration",
                         .commands = CelebrationCmd::kFirst,
                         .desc = "活动期间，献祭值达指定数额，即可领取坐骑麒麟"}) {}

void CelebrationCC::Init() {
  CelebrationBaseCC::Init();
  // States, dots and button texts of the quests depend on which items are in the bag.
  OnBagChange([this] { quests->OnChange(); });
}

void CelebrationCC::RegisterAllProtocols() {
  CelebrationBaseCC::RegisterAllProtocols();
  RegisterProtocol(CelebrationCmd::kOpen, [this](bool is_open) {
    // Set first, because the condition and the reminders below may ask for it.
    isOpen = is_open;
    CheckCondType("CelebrationOpen");
    for (const char* remind : {"Gift", "Sacrifice", "NotOpenWin"}) DoRemindDelayTime(Named(remind));
  });
  // Kept by type, like the counts at the server, not by row.
  RegisterProtocol(CelebrationCmd::kLeft, quests, [this](int type, int left) { left_.Set(type, left); });
  RegisterProtocol(CelebrationCmd::kAllLeft, quests,
                   [this](const List<int>& left) { SetFirst(left_, left); });
  RegisterProtocol(CelebrationCmd::kPoints, [this](const CelebrationCmd::Points& points) {
    // Stored before SetPoints, so that GetDay already gives the new sum of the guild if the awards
    // are redrawn. The guild's total in the message isn't kept.
    guildSacrificeToday_ = points.guild_today;
    SetPoints(points.total, points.today, points.is_claimed, points.is_guild_claimed);
  });
  RegisterProtocol(CelebrationCmd::kRanking, [this](const List<CelebrationCmd::Ranked>& all) {
    // The answer replaces the whole ranking in the server's order, best first. The window opens
    // here and not at the click, so it has its rows from the start.
    rankList.clear();
    for (const auto& [name, position, points] : all) rankList.push_back({name, position, points});
    OpenFlushByDef("CelebrationRankView");
  });
}

// --- offerings ---

Value CelebrationCC::GetQuest(int row) { return GetCfg()["SacrificeQuest"][row]; }

// Finds the items in the bag that the quest takes, by the same rule as the server. Without a bag
// list the result is empty.
std::vector<ItemPtr> CelebrationCC::GetOfferings(const Value& quest) {
  const auto fits = [&](const ItemPtr& item) {
    const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
    return Offerings::Fits(quest, item->item_id, cfg->type, cfg->stype);
  };
  std::vector<ItemPtr> items;
  if (const auto* bag = BagApi::GetItemDataList())
    std::ranges::copy_if(*bag, std::back_inserter(items), fits);
  // Sorts ordinary equipment by rising score, so the weakest pieces come first in the window and
  // are used up first. Equal scores keep the order of the bag.
  if (quest["type"].Int() == Offerings::UsualPieces)
    std::ranges::stable_sort(items, {}, [](const ItemPtr& item) {
      return ItemData::GetItemScoreByData(item, false, RoleData::Instance->GetRoleJob());
    });
  return items;
}

static std::string GetName(const Value& quest) {
  // A quest for one certain item bears that item's name. For the others the value is a grade,
  // which is put into a text for the type.
  if (!IsChosen(quest)) return ItemData::GetItemConfig(int(quest["value"].Int()))->name;
  return Format(Language("Celebration")["Names"][quest["type"]].Str(), {quest["value"]});
}

int64_t CelebrationCC::GetSacrificeCount(const Value& quest) const {
  const int left = left_[quest["type"].Int()];
  // A count below zero is no number of offers, so the full limit from the table is used instead.
  return left < 0 ? quest["maxTimes"].Int() : left;
}

static bool HasLimit(const Value& quest) { return quest["maxTimes"].Int() > 0; }

std::string CelebrationCC::GetCountText(int row) const {
  const Value quest = GetQuest(row);
  // Without a limit the number from GetSacrificeCount means nothing, so this has to be asked
  // first.
  if (!HasLimit(quest)) return "{color;48eb00;不限次数}";
  const int64_t left = GetSacrificeCount(quest);
  return Format("{color;%s;剩余%d次}", {GlobalFunc::GetColorStr(left > 0), left});
}

void CelebrationCC::SendSacrifice(int type, const std::vector<ItemPtr>& items) {
  constexpr size_t kMostAtOnce = 255;
  List<Series> all;
  // Items past the 255th are left out without a notice: of 300 chosen, the first 255 are sent.
  for (const ItemPtr& item : items)
    if (all.Count() < kMostAtOnce) all.Push(item->series);
  SendProto(CelebrationCmd::kOffer, type, all);
}

void CelebrationCC::OfferUp(int row) {
  const Value quest = GetQuest(row);
  // Kinds of items need a choice by the player, so nothing is sent until the other window does it.
  if (IsChosen(quest)) return OpenFlushByDef("CelebrationChooseView", 0, "type", {{"row", row}});
  const auto items = GetOfferings(quest);
  // Sends only the first stack found. The server takes as much of it as there are offers left: of
  // 10 items with 4 left, 4 go. With no item nothing is sent.
  if (!items.empty()) SendSacrifice(int(quest["type"].Int()), {items[0]});
}

// To the item that the quest takes. Nil after a notice.
static Value GetLink(const Value& quest) {
  constexpr int kFirst = 40;  // of other_way
  const int type = int(quest["type"].Int());
  // The way is worked out from the type, so Timber, type 2, leads to 42. Timber is bought in the
  // guild's shop, so a player without a guild gets a notice instead of a link.
  if (type != Offerings::Timber || Guild::HaveGuild()) return {{"way", kFirst + type}};
  SysMsgCtrl::Instance->FloatingTopRightText("公会商城购买，请先加入行会");
  return {};
}

Offer::Config CelebrationCC::GetQuests() {
  return {.rows = [] { return GetCfg()["SacrificeQuest"]; },
          .state =
              [this](int row) {
                const Value quest = GetQuest(row);
                // Comes first, so that a used-up quest is put off even when the bag still holds
                // fitting items.
                if (HasLimit(quest) && GetSacrificeCount(quest) <= 0) return LATER;
                // A quest with a choice can be opened even when nothing fits, and the window then
                // shows an empty grid. One for a certain item needs that item.
                return IsChosen(quest) || !GetOfferings(quest).empty() ? ABLE : NOT;
              },
          .claim = [this](int row) { OfferUp(row); },
          .title = [](int row) { return GetName(GetQuest(row)); },
          .link = [](int row) { return GetLink(GetQuest(row)); },
          .button =
              [](int row) {
                const Value quest = GetQuest(row);
                // Goes with the state: choose, go and get the item, or offer it.
                return IsChosen(quest) ? "选 择" : GetOfferings(quest).empty() ? "前往获取" : "献 祭";
              },
          .refusal = [](int) { return L("Celebration.NoneLeft"); },
          .dot =
              [this](int row) {
                const Value quest = GetQuest(row);
                // Stricter than the state: a quest with a choice gets a dot only when some piece
                // in the bag really fits.
                return (!HasLimit(quest) || GetSacrificeCount(quest) > 0) && !GetOfferings(quest).empty();
              },
          .in_order = true,
          .views = {"Celebration#Sacrifice"},
          .remind = "CelebrationSacrifice"};
}

// --- awards ---

CelebrationCC::Prize CelebrationCC::GetPrize() const {
  constexpr int kUsual = 3;  // a mount
  // The fallback is used when the table names no model.
  return {.is_wing = false, .model = int(GetCfg()["modelResID"].Int(kUsual))};
}

Value CelebrationCC::GetTiers() const { return GetCfg()["allAwards"]; }
Value CelebrationCC::GetTierAwards(int tier) const { return GetTiers()[tier]["awards"]; }

CelebrationBaseCC::DayAward CelebrationCC::GetDay(int day) const {
  const Value cfg = GetCfg();
  // Each award has its own goal and its own points here: the player's are compared with
  // perDayValue, the sum of the guild with guildPerDayValue. The server checks the same pairs.
  const int64_t mine = cfg["perDayValue"].Int(), guild = cfg["guildPerDayValue"].Int();
  if (day == Mine)
    return {Format("个人%d献祭奖", {mine}), "个人当天献祭", mySacrificeToday, mine, cfg["perDayAwards"]};
  return {Format("行会%d献祭奖", {guild}), "行会当天献祭", guildSacrificeToday_, guild,
          cfg["guildPerAwards"]};
}

void CelebrationCC::OnClickRank() {
  // Without a guild the server would answer with an empty ranking, so the player is told at once
  // and nothing is asked.
  if (!Guild::HaveGuild()) return FloatingTopRightText("请先加入行会");
  SendProto(CelebrationCmd::kAskRanking);
}

double CelebrationCC::GetLeftTime() const {
  const int end = int(GetCfg()["endDay"].Int());
  // The end day itself is no longer part of the event, as at the server. With an endDay of 8, the
  // time runs to the end given for day 7, and from day 8 on it is 0.
  return GetOpenServerDays() < end ? EventTime::OpenDay(end - 1) : 0;
}

PROVIDE(Celebration::isOpen, CelebrationCC::isOpen);
