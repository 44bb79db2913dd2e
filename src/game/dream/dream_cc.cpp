/*
 * Keeps the client's state of the treasure hunt in step with the server. Requests go out without
 * changing the store, luck or chances; those change when an answer arrives, and the handler then
 * refreshes the page concerned. A draw is the one flow in two parts: Draw notes its kind, and the
 * next list of the store that holds more than before shows the result. Init must run first, as it
 * creates the store, the exchange and the rebate that the handlers use.
 */
#include "game/dream/dream_cc.h"

#include "core/bit.h"
#include "core/set_first.h"
#include "game/bag/api.h"
#include "game/dream/api.h"
#include "ui/equip/equip_line.h"
#include "ui/rich_text/rich_text_util.h"

void DreamCC::RegisterAllProtocols() {
  RegisterProtocol(DreamCmd::kMain, [this](int shown, int left, int) {
    dreamShowId_ = shown;
    // Kept as an end time, so the countdown needs no more messages: 60 s left at time 1000 gives
    // 1060, and at 1010 GetDreamActTime returns 50.
    act_end_ = Status::NowTime + left;
    FlushOpenByDef("Dream#Main");
  });
  // The message has no content; the treasures themselves come with the list of the store.
  RegisterProtocol(DreamCmd::kDrawn, [this] { DoRemindDelayTime("DreamMain"); });
  RegisterProtocol(DreamCmd::kStore, ON(OnStore));
  RegisterProtocol(DreamCmd::kLog, ON(OnLog));
  RegisterProtocol(DreamCmd::kGone, [this](const List<Series>& gone, bool has_worked) {
    // A refusal leaves the store as it is.
    if (has_worked) store_->Remove({gone.begin(), gone.end()});
  });
  RegisterProtocol(DreamCmd::kCount,
                   [this](const Series& series, int count) { store_->SetCount(series, count); });
  RegisterProtocol(DreamCmd::kRebates, rebate_, [this](int64_t claimed) { rebateMark_ = uint32_t(claimed); });
  RegisterProtocol(DreamCmd::kRebateLog, ON(OnRebateRecord));
  RegisterProtocol(DreamCmd::kToday, [this](int64_t draws) {
    // The count is stored before anyone is told, as the states of the tiers and the listeners to
    // the event may read it at once.
    dreamRebateCount_ = draws;
    rebate_->OnChange();
    Fire(Dream::EventDreamToday);
  });
  RegisterProtocol(DreamCmd::kLuck, [this](int64_t now) {
    luck_ = now;
    FlushOpenByDef("Dream#Main");
    CloseViewByDef("DreamLuck");  // it covers the page, which shows the new luck
  });
  RegisterProtocol(DreamCmd::kTreasure, [this](int draws, int place) {
    // The chances and the mark are set before the page is flushed with the place to stop at.
    zbCount_ = draws;
    zbList_.Set(place, true);
    FlushOpenByDef("Dream#ZB", 0, "result", {{"target", place}, {"flushTime", 0.01}});
    DoRemindDelayTime("DreamZB");
  });
  RegisterProtocol(DreamCmd::kTreasures, ON(OnZBInfo));
  RegisterProtocol(DreamCmd::kChances, [this](int64_t hunts, int draws) {
    zbDreamCount_ = hunts;
    zbCount_ = draws;
    FlushOpenByDef("Dream#ZB");
    DoRemindDelayTime("DreamZB");
  });
  // Answers that no window shows.
  for (const auto& cmd : {DreamCmd::kPrizeTaken, DreamCmd::kExchanged, DreamCmd::kLuckHelped})
    RegisterProtocol(cmd, [](Unread) {});
}

// The order of the store.
static bool ComesFirst(const ItemPtr& a, const ItemPtr& b) {
  // Higher order comes first, then higher stype, then higher id. The comparison is strict, as
  // sorting requires: two items that are equal in all three don't precede each other.
  const ItemCfgPtr x = ItemData::GetItemConfig(a->item_id), y = ItemData::GetItemConfig(b->item_id);
  return std::tuple(x->order, x->stype, x->id) > std::tuple(y->order, y->stype, y->id);
}

void DreamCC::Init() {
  BaseProtocol::Init();
  store_ =
      New<HuntStore>(HuntStore::Config{.room = [] { return DreamCmd::kRoom; },
                                       .comes_first = &ComesFirst,
                                       .take = [](const Series& item) { SendProto(DreamCmd::kTake, item); },
                                       .from = EquipTip::FROM_XUNBAO_BAG,
                                       .views = {"Dream#Store"},
                                       .remind = "DreamStore"});
  // Each of the four tabs has its own page. An exchange from here buys the row once; other callers
  // can give SendExchange a count.
  exchange_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = 4,
                          .next = ON(GetGoods),
                          .send = [this](const Upgrade& up, bool) { SendExchange(up.row, 1); },
                          .views = {"Dream#Exchange#Weapon", "Dream#Exchange#Clothes", "Dream#Exchange#Sex",
                                    "Dream#Exchange#Material"}});
  rebate_ = New<Offer>(Offer::Config{
      .rows = &GetRebateCfg,
      .state =
          [this](int row) {
            const Value tier = GetRebateCfg()[row];
            // Claimed is tested first, since the day's draws still reach the tier afterwards. The
            // mark for index 0 is looked up as number 1, while a claim sends the index unchanged.
            if (HasBit(rebateMark_, int(tier["index"].Int()) + 1)) return REWARD_STATE::GOT;
            return dreamRebateCount_ >= tier["times"].Int() ? REWARD_STATE::ABLE : REWARD_STATE::NOT;
          },
      .claim = [](int row) { SendProto(DreamCmd::kClaimRebate, GetRebateCfg()[row]["index"].Int()); },
      .title = [](int row) { return L("Dream.Times", {GetRebateCfg()[row]["times"]}); },
      .progress =
          [this](int row) {
            return Offer::Progress{dreamRebateCount_, GetRebateCfg()[row]["times"].Int()};
          },
      .go = [](int) { OpenViewByDef("Dream#Main"); },
      .button =
          [this](int row) {
            const bool reached = dreamRebateCount_ >= GetRebateCfg()[row]["times"].Int();
            return reached ? "" : L("Dream.Tip25");
          },
      .views = {"Dream#Rebate"},
      .remind = "DreamRebate"});
  // The store and logs are asked for once the role's data has arrived.
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
    SendProto(DreamCmd::kAskLogs);
    SendQueryStore();
  });
}

// --- drawing ---

Value DreamCC::GetPrice(int kind) {
  // All kinds are paid with the item of the first row; only the count comes from the kind's own
  // row.
  const Value kinds = GetKinds();
  return {{"type", 0}, {"id", kinds[1]["item"]["id"]}, {"count", kinds[kind]["count"]}};
}

// The request goes through the store, which runs the callback. The kind is noted right before the
// message leaves, so that OnStore can tell a draw's gains from other changes. Kinds count from 1,
// which leaves 0 for no draw.
void DreamCC::Draw(int kind) {
  store_->Send([this, kind] {
    drawing_ = kind;
    SendProto(DreamCmd::kDraw, kind);
  });
}

Value DreamCC::GetShowCfg() const { return GetTables().GetShown(dreamShowId_); }

void DreamCC::OnStore(const List<DreamCmd::Stored>& stored) {
  // The old counts have to be taken before SetList replaces the items, or there would be nothing
  // to compare with.
  std::map<uint64_t, int64_t> had;
  for (const ItemPtr& item : store_->GetItems()) had[item->series.Number()] = item->num;
  std::vector<ItemPtr> items;
  Value more = Value::NewTable();
  for (const DreamCmd::Stored& told : stored) {
    const ItemPtr item = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(told.item_id));
    item->series = told.series;
    item->num = told.count;
    item->is_bind = told.is_bind;
    item->destiny = uint8_t(told.destiny);
    // A stack that grew from 3 to 5 adds 2; a series not seen before counts from 0, so all of it
    // is a gain. Stacks that shrank or stayed add nothing.
    if (const int64_t gain = item->num - had[told.series.Number()]; gain > 0)
      more.Push({{"id", item->item_id}, {"count", gain}});
    items.push_back(item);
  }
  store_->SetList(std::move(items));
  // A list without gains leaves drawing_ set, so the draw's result can still come with a later
  // one. Without a draw, as at login, no window opens.
  if (!drawing_ || more.Empty()) return;
  drawn_ = more;
  // Reading the kind also clears it, so one draw opens the window once.
  OpenFlushByDef("DreamPreviewView", 0, "draw", {{"kind", std::exchange(drawing_, 0)}});
}

void DreamCC::OnLog(bool mine, int mode, const List<DreamCmd::Found>& found) {
  std::vector<Win> wins;
  for (const auto& [type, id, player] : found) wins.push_back({.player = player, .id = id, .type = type});
  if (mode) (mine ? logListMy_ : logList_).Add(mode, wins);  // 0: not for the log
  FlushOpenByDef("Dream#Main");
}

// Both bounds count: 3 to 5 takes grades 3, 4 and 5. Items that aren't base equipment are left out
// whatever their stype.
int DreamCC::CountEquip(int low, int high) const {
  return int(std::ranges::count_if(store_->GetItems(), [&](const ItemPtr& item) {
    const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
    return ItemData::IsBaseEquipType(cfg->type) && cfg->stype >= low && cfg->stype <= high;
  }));
}

// --- exchange ---

std::vector<Upgrade> DreamCC::GetGoods(int tab) {
  const RoleData& role = *RoleData::Instance;
  std::vector<Upgrade> list;
  int index = 0;
  for (const Value& row : Cfg("DmStoreConfig")) {
    // Counted before the filters, so it remains the row's number in DmStoreConfig, which the
    // server is sent: if rows 1 and 2 are skipped, the third is still 3.
    ++index;
    // A job of 0 suits every profession. The days, merges and circle of a row are minimums, so a
    // role that just meets them sees it.
    const int64_t job = row["job"].Int();
    if (row["nIndex"].Int() != tab || (job && job != role.GetRoleBaseProf()) ||
        row["nOpenDay"].Int() > GetOpenServerDays() || row["combinTimes"].Int() > GetCombindCount() ||
        row["nCircle"].Int() > role.GetRoleCircle())
      continue;
    const ItemPtr item =
        ItemData::ToItem({{"id", row["nItemId"]}, {"count", row["count"]}, {"bind", row["bind"]}});
    list.push_back({.slot = tab, .to = item, .price = row["consume"], .row = index});
    const ItemCfgPtr cfg = ItemData::GetItemConfig(int(item->item_id));
    const bool has_use = cfg->RecyId || cfg->dup > 1;  // it can be melted, or raises the worn one
    // Such a piece stays in the list but carries the reason why it isn't worth buying.
    if (!has_use && HasAsGood(item)) list.back().lack = L("Dream.HasPiece");
  }
  return list;
}

// A piece that belongs to no line of equipment yields false. The lambda uses line unchecked, so
// the test of line must stay in front of the searches; the bag may be null as well and is then
// passed over.
bool DreamCC::HasAsGood(const ItemPtr& piece) const {
  const EquipLine* line = EquipLine::Of(piece);
  const auto* bag = BagApi::GetItemDataList();
  const auto is_as_good = [&](const ItemPtr& own) { return line->IsAtLeastAsGood(own, piece); };
  return line && (line->IsSpare(piece) || (bag && std::ranges::any_of(*bag, is_as_good)) ||
                  std::ranges::any_of(store_->GetItems(), is_as_good));
}

// --- rebate ---

DreamTables DreamCC::GetTables() { return {GetOpenServerDays(), GetCombindCount(), GetCombineDays()}; }
Value DreamCC::GetRebateCfg() { return GetTables().GetRebates(); }

// Looks at each tier, so their order doesn't matter; without tiers the result is 0.
int64_t DreamCC::GetRebateMaxCfg() {
  int64_t most = 0;
  for (const Value& tier : GetRebateCfg()) most = std::max(most, tier["times"].Int());
  return most;
}

void DreamCC::SendRebateRecord() {
  constexpr double kPause = 3;
  // A call that comes too early is dropped, not put off. records_asked_ starts at -3, so even a
  // first call at time 0 gets through.
  if (Status::NowTime < records_asked_ + kPause) return;
  records_asked_ = Status::NowTime;
  SendProto(DreamCmd::kAskRebateLog);
}

void DreamCC::OnRebateRecord(int mode, const List<DreamCmd::Rebate>& rebates) {
  constexpr size_t kMost = 100;
  // A full list replaces the record, while other modes add to it; otherwise asking again would
  // double the entries.
  if (mode == DrawLog::All) rebateRecord_.clear();
  // Each entry goes to the front, so the last one of a message ends up as the newest. Marks are
  // taken out of the names before they are kept.
  for (const auto& [player, times] : rebates)
    rebateRecord_.emplace_front(RichTextUtil::WithoutMarks(player), times);
  // Cutting at the back drops the oldest: 98 entries and 5 new ones make 103, and the last three
  // go.
  if (rebateRecord_.size() > kMost) rebateRecord_.resize(kMost);
  FlushOpenByDef("Dream#Rebate");
}

// --- the ten greater treasures ---

void DreamCC::OnZBInfo(int row, int draws, int64_t hunts, const List<bool>& won) {
  // All four values are stored before the flush, so the page doesn't mix the new library with old
  // chances or wins.
  zbIndex_ = row;
  zbCount_ = draws;
  zbDreamCount_ = hunts;
  SetFirst(zbList_, won);
  FlushOpenByDef("Dream#ZB");
  DoRemindDelayTime("DreamZB");
}

// The row comes from the server, but the tables also depend on the days since opening and on
// merges, so the result is looked up at each call.
Value DreamCC::GetShowZBCfg() const { return GetTables().GetTreasures(zbIndex_); }

PROVIDE(Dream::GetDreamActTime, DreamCC::GetDreamActTime);
PROVIDE(Dream::SendExchange, DreamCC::SendExchange);
