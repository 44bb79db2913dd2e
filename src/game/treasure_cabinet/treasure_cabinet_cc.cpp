/*
 * Keeps the state of a token shop in four tiers and describes each tier to an Offer, which asks
 * back for rows, prices, stock and dots. Server messages fill in goods, sales, token counts and
 * quest progress, and then notify the offers or fire the quest event. The handlers use the offers
 * without a check, so Init must have made them before a message is handled. The token sources for
 * the page and the quest offer read the same configuration and state.
 */
#include "game/treasure_cabinet/treasure_cabinet_cc.h"

#include "game/ad/api.h"
#include "game/bag/api.h"
#include "game/bag/item_data.h"
#include "game/boss/api.h"
#include "game/boss/wild/api.h"
#include "game/equip/api.h"
#include "game/holy_equip/api.h"
#include "game/quest/api.h"
#include "ui/common/role_func.h"
#include "ui/cost/goods_change.h"
#include "ui/runtime/other_data.h"
#include "ui/view_manager.h"

// Tiers count from 1, so an empty entry at 0 lets a tier index both tables directly.
static constexpr const char *kPages[] = {"", "TreasureCabinet#Hundred", "TreasureCabinet#Thousand",
                                         "TreasureCabinet#TenThousand", "TreasureCabinet#Ancient"},
                            *kReminds[] = {"", "TreasureCabinet100", "TreasureCabinet1000",
                                           "TreasureCabinet10000", "TreasureCabinetTabAncient"};

void TreasureCabinetCC::Init() {
  BaseProtocol::Init();
  for (int tier = 1; tier <= kTiers; ++tier) {
    offers_[tier] = New<Offer>(Describe(tier));
    CommonCtrl::Instance->AddRelatedId({GetItemId(tier)}, kReminds[tier]);
  }
  // IsWanted compares goods with the worn piece, so a change of dress can turn the dot of every
  // tier. The empty entry at 0 is passed over.
  Bind(HolyEquip::EventDress, [this] {
    for (const char* remind : kReminds)
      if (*remind) DoRemindDelayTime(remind);
  });
}

void TreasureCabinetCC::RegisterAllProtocols() {
  RegisterProtocol(CabinetCmd::kGoods, ON(OnList));
  RegisterProtocol(CabinetCmd::kSold, [this](int tier, int row) {
    // A sale for an unknown tier or a row beyond the current list is dropped. Row is tested
    // against 1 before the cast, since a negative number would become a huge size_t.
    if (tier < 1 || tier > kTiers || row < 1 || size_t(row) > list_[tier].Count()) return;
    list_[tier].At(row).is_sold = true;
    offers_[tier]->OnChange();
  });
  RegisterProtocol(CabinetCmd::kTokens, [this](const CabinetCmd::Tokens& tokens) {
    // The message counts tiers from 0 and the list from 1: tier 1 takes of_tier[0].
    for (int tier = 1; tier <= kTiers; ++tier) {
      listCount_.Set(tier, tokens.of_tier[tier - 1]);
      offers_[tier]->OnChange();
    }
  });
  RegisterProtocol(CabinetCmd::kQuest, [this](int quest, int kills) {
    // Quest 0 stands for none. Both values are set before the event, so listeners see a matching
    // pair.
    questIng_ = quest;
    questValue_ = kills;
    Fire(Quest::EventUpdate);
  });
}

void TreasureCabinetCC::OnList(int seconds, int tier, const List<Goods>& goods) {
  if (tier < 1 || tier > kTiers) return;
  // The remaining seconds become a moment on the server's clock. All tiers share it, so the latest
  // list of any tier sets the end for all.
  endTime_ = GetServerTime() + seconds;
  list_[tier] = goods;
  offers_[tier]->OnChange();
  if (!IsOpenByDef("TreasureCabinet")) Ad::Show(Ad::Treasure, {});
}

Offer::Config TreasureCabinetCC::Describe(int tier) {
  return {
      .rows =
          [this, tier] {
            // Each row has a single award, which readers find at index 1.
            Value rows = Value::NewTable();
            for (const Goods& goods : list_[tier])
              rows.Push({{"awards",
                          Value::List({Value{{"type", 0}, {"id", goods.item_id}, {"count", goods.count}}})}});
            return rows;
          },
      .claim =
          [this, tier](int row) {
            // A purchase names only tier and row. While the goods are changing, the same row could
            // already hold something else, so nothing is sent.
            if (!AreGoodsChanging(endTime_ - GetServerTime())) SendProto(CabinetCmd::kBuy, tier, row);
          },
      .cost =
          [this, tier](int row) {
            return Value{{"type", 0}, {"id", GetItemId(tier)}, {"count", list_[tier][row].cost}};
          },
      .left =
          [this, tier](int row) {
            // Each row sells once: 1 of 1 is left before the sale, 0 of 1 after it.
            return Offer::Left{!list_[tier][row].is_sold, 1};
          },
      .button = [](int) { return std::string("兑 换"); },
      .dot = [this, tier](int row) { return IsWanted(tier, row); },
      .ends = [this] { return GetLeftTime(); },
      .in_order = true,
      .views = {kPages[tier]},
      .remind = kReminds[tier]};
}

// True if the role can pay and wear the item, and it is better than the worn piece.
bool TreasureCabinetCC::IsWanted(int tier, int row) const {
  const Goods goods = list_[tier][row];
  const ItemPtr item = ItemData::ToItem(goods.item_id);
  // With 10 tokens, goods for 50 are not wanted, however good they are.
  if (goods.is_sold || BagApi::GetItemNumInBagById(GetItemId(tier)) < goods.cost || !EquipApi::CanEquip(item))
    return false;
  const ItemCfgPtr cfg = ItemData::GetItemConfig(goods.item_id);
  const ItemPtr worn = HolyEquip::GetVo(cfg->type, cfg->suitId);
  // An empty place makes any wearable piece an improvement. Otherwise the stage must be higher:
  // against a worn 3, another 3 gives no dot and a 4 does.
  return !worn || ItemData::GetItemConfig(int(worn->item_id))->stype < cfg->stype;
}

// --- where tokens come from ---

static Value GetAncientWay() {
  constexpr int kMergeDays = 7;
  // Day 7 still shows the boss of the merger, day 8 the other one. The name and the link below
  // follow the same switch.
  const bool is_late = OtherData::Instance->GetCombineDays() > kMergeDays;
  const Value boss =
      is_late ? Cfg("ReinBossCfg")["allGrade"][1]["bossLists"][1]["bossId"]
              : CombineRow(Cfg("CombinBossList")["comLists"])["allGrade"][1]["bossList"][1]["nBossId"];
  return {{"name", L(is_late ? "TreasureCabinet.Samsara" : "TreasureCabinet.Merged")},
          {"nBossId", boss},
          {"count", CabinetCmd::kAncientTokens},
          {"link", {{"viewLink", is_late ? "CrossServer#Boss#LunHui" : "Boss#CombineBoss"}}}};
}

Value TreasureCabinetCC::GetWayCfg(int tier) {
  // The last tier has one source, built in code, and does not read the kill table.
  if (tier == kTiers) return Value::List({GetAncientWay()});
  Value ways = Value::NewTable();
  for (const Value& row : Cfg("TreasureCfg")["killAddItem"]) {
    if (row["nIndex"].Int() != tier) continue;
    // For a boss outside the wilds the link leads to the first of them.
    const Value own = BossWild::GetPlace(int(row["iconUrl"].Int())),
                place = own ? own : BossWild::GetPlace(1);
    // Level and circle belong to the place that was found, so a boss outside the wilds is judged
    // by the first wild place.
    const int level = int(place["showLv"][1].Int()), circle = int(place["needCircle"].Int());
    const bool can_go = GlobalFunc::CheckRoleLevelCond(level, circle);
    // A wild boss goes by the name of its place, another by its monster name. An empty lack means
    // that the role may go.
    ways.Push({{"name", own ? own["tabName"] : Boss::GetMosterCfg(int(row["nBossId"].Int()))["name"]},
               {"nBossId", row["nBossId"]},
               {"count", row["count"]},
               {"link", {{"viewLink", "Boss#WildBoss#Wild"}, {"wildLv", row["iconUrl"]}}},
               {"lack",
                can_go ? "" : L("TreasureCabinet.NeedLevel", {GlobalFunc::GetCircleLvStr(circle, level)})}});
  }
  return ways;
}

static bool IsQuestDone() {
  // Makes sense only while there is a quest, which can_show checks. With a need of 2, a count of 2
  // or 3 is enough.
  return TreasureCabinetCC::Instance->GetQuestValue() >=
         TreasureCabinetCC::Instance->GetQuest()["need"].Int();
}
// A static object, made at program start, so its functions look up the singleton only when called.
// can_show also allows for there being none yet.
static const QuestOffer bounty{
    {.type = QuestType::Cabinet,
     .can_show = [] { return TreasureCabinetCC::Instance && TreasureCabinetCC::Instance->GetQuest(); },
     .title =
         [] {
           const Value quest = TreasureCabinetCC::Instance->GetQuest();
           return L("TreasureCabinet.Quest",
                    {quest["name"], TreasureCabinetCC::Instance->GetQuestValue(), quest["need"]});
         },
     .target = [] { return L(IsQuestDone() ? "TreasureCabinet.QuestDone" : "TreasureCabinet.QuestGo"); },
     .go =
         [] {
           // A finished quest asks the server for its reward; an unfinished one leads to the
           // bosses.
           if (IsQuestDone()) return TreasureCabinetCC::Instance->SendGetQuest();
           Feature::OpenViewByDef("Boss#WildBoss#Wild");
         }}};
