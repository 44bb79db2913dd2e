#include "game/dream/dream_cc.h"

#include "core/bit.h"
#include "game/dream/api.h"
#include "ui/cost/cost.h"
#include "ui/rich_text/rich_text_util.h"

void DreamCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Dream;
  RegisterProtocol(1, [this](MsgReader& in) {
    dreamShowId = in.Char();
    act_end_ = Status::NowTime + in.Int();
    in.Char();  // the activity's number
    FlushOpenByDef("Dream#Main");
  });
  RegisterProtocol(2, [this](MsgReader&) { DoRemindDelayTime("DreamMain"); });
  RegisterProtocol(4, ON(OnStore));
  RegisterProtocol(6, ON(OnLog));
  RegisterProtocol(9, [this](MsgReader& in) {
    std::vector<Series> gone(size_t(in.UShort()));
    for (Series& series : gone) series = in.Read<Series>();
    if (in.UChar() == 1) store_->Remove(gone);
  });
  RegisterProtocol(14, [this](MsgReader& in) {
    const auto series = in.Read<Series>();
    store_->SetCount(series, in.UShort());
  });
  RegisterProtocol(27, rebate_, [this](MsgReader& in) { rebateMark = uint32_t(in.UInt()); });
  RegisterProtocol(28, ON(OnRebateRecord));
  RegisterProtocol(29, [this](MsgReader& in) {
    dreamRebateCount = in.UInt();
    rebate_->OnChange();
    Fire(Dream::EventDreamToday);
  });
  RegisterProtocol(30, [this](MsgReader& in) {
    luck = in.UInt();
    FlushOpenByDef("Dream#Main");
    CloseViewByDef("DreamLuck");
  });
  RegisterProtocol(32, [this](MsgReader& in) {
    zbCount = in.UChar();
    const int place = in.UChar();
    zbList.Set(place, true);
    FlushOpenByDef("Dream#ZB", 0, "result", {{"target", place}, {"flushTime", 0.01}});
    DoRemindDelayTime("DreamZB");
  });
  RegisterProtocol(33, ON(OnZBInfo));
  RegisterProtocol(34, [this](MsgReader& in) {
    zbDreamCount = in.UInt();
    zbCount = in.UChar();
    FlushOpenByDef("Dream#ZB");
    DoRemindDelayTime("DreamZB");
  });
  // Nobody shows what they say: a wheel's award was claimed, goods were sold, luck has helped.
  for (int cmd : {18, 22, 31}) RegisterProtocol(cmd, [](MsgReader&) {});
}

// Of two, by what their configurations say.
static bool ComesFirst(const ItemPtr& a, const ItemPtr& b) {
  const ItemCfgPtr x = ItemData::GetItemConfig(a->item_id), y = ItemData::GetItemConfig(b->item_id);
  return std::tuple(x->order, x->stype, x->id) > std::tuple(y->order, y->stype, y->id);
}

void DreamCC::Init() {
  BaseProtocol::Init();
  constexpr int kRoom = 780;
  store_ = New<HuntStore>(HuntStore::Config{.room = [] { return kRoom; },
                                            .comes_first = &ComesFirst,
                                            .take = [this](const Series& item) { SendProto(9, item); },
                                            .from = EquipTip::FROM_XUNBAO_BAG,
                                            .views = {"Dream#Store"},
                                            .remind = "DreamStore"});
  exchange_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = 4,
                          .next = ON(GetGoods),
                          .send = [this](const Upgrade& up, bool) { SendExchange(up.row, 1); },
                          .views = {"Dream#Exchange#Weapon", "Dream#Exchange#Clothes", "Dream#Exchange#Sex",
                                    "Dream#Exchange#Material"},
                          .bag_answers = true});
  rebate_ = New<Offer>(Offer::Config{
      .rows = &GetRebateCfg,
      .state =
          [this](int row) {
            const Value tier = GetRebateCfg()[row];
            if (HasBit(rebateMark, int(tier["index"].Int()) + 1)) return REWARD_STATE::GOT;
            return dreamRebateCount >= tier["times"].Int() ? REWARD_STATE::ABLE : REWARD_STATE::NOT;
          },
      .claim = [this](int row) { SendProto(20, UChar(GetRebateCfg()[row]["index"].Int())); },
      .title = [](int row) { return L("Dream.Times", {GetRebateCfg()[row]["times"]}); },
      .progress =
          [this](int row) {
            return Offer::Progress{dreamRebateCount, GetRebateCfg()[row]["times"].Int()};
          },
      .go = [](int) { OpenViewByDef("Dream#Main"); },
      .button =
          [this](int row) {
            const bool reached = dreamRebateCount >= GetRebateCfg()[row]["times"].Int();
            return reached ? "" : L("Dream.Tip25");
          },
      .views = {"Dream#Rebate"},
      .remind = "DreamRebate"});
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
    SendProto(3);
    SendQueryStore();
  });
}

// --- drawing ---

Value DreamCC::GetPrice(int kind) {
  const Value row = GetKinds()[kind];
  return {{"type", 0}, {"id", row["item"]["id"]}, {"count", row["count"]}};
}

bool DreamCC::Draw(int kind) {
  return store_->Draw(int(GetKinds()[kind]["count"].Int()), GetPrice(kind), [this, kind] {
    drawing_ = kind;
    SendProto(2, UChar(kind));
  });
}

Value DreamCC::GetShowCfg() const {
  const Value sets = Cfg("DreamConfig")["showItem"][dreamShowId];
  for (const Value& set : sets)
    if (set["combineDay"].Int() >= GetCombineDays()) return set;
  return sets[1];
}

void DreamCC::OnStore(MsgReader& in) {
  std::map<uint64_t, int64_t> had;
  for (const ItemPtr& item : store_->GetItems()) had[item->series.Number()] = item->num;
  std::vector<ItemPtr> items;
  Value more = Value::NewTable();
  for (int count = in.UShort(); count > 0; --count) {
    const auto series = in.Read<Series>();
    const ItemPtr item = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(in.UShort()));
    item->series = series;
    item->num = in.UShort();
    item->is_bind = in.UChar();
    item->destiny = uint8_t(in.Char());
    if (const int64_t gain = item->num - had[series.Number()]; gain > 0)
      more.Push({{"id", item->item_id}, {"count", gain}});
    items.push_back(item);
  }
  store_->SetList(std::move(items));
  if (!drawing_ || more.Empty()) return;
  drawn_ = more;
  OpenFlushByDef("DreamPreviewView", 0, "draw", {{"kind", std::exchange(drawing_, 0)}});
}

void DreamCC::OnLog(MsgReader& in) {
  const bool mine = in.UChar() == 1;
  const int mode = in.UChar();
  std::vector<Win> wins(size_t(in.UShort()));
  for (Win& win : wins) win.type = in.UChar(), win.id = in.UShort(), win.player = in.Str();
  if (mode) (mine ? logListMy : logList).Add(mode, wins);
  FlushOpenByDef("Dream#Main");
}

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
    ++index;
    const int64_t job = row["job"].Int();
    if (row["nIndex"].Int() != tab || (job && job != role.GetRoleBaseProf()) ||
        row["nOpenDay"].Int() > GetOpenServerDays() || row["combinTimes"].Int() > GetCombindCount() ||
        row["nCircle"].Int() > role.GetRoleCircle())
      continue;
    const ItemPtr item =
        ItemData::ToItem({{"id", row["nItemId"]}, {"count", row["count"]}, {"bind", row["bind"]}});
    list.push_back({.slot = tab, .to = item, .price = row["consume"], .row = index});
  }
  return list;
}

// --- rebate ---

Value DreamCC::GetRebateCfg() {
  const int merges = GetCombindCount();
  for (const Value& group : Cfg("DmkjRebateCfg")["combineBefore"]) {
    if (group["combinTimes"].Int() < merges) continue;
    for (const Value& day : group["dayLists"])
      if (merges ? GetCombineDays() <= day["nDay"].Int() : GetOpenServerDays() < day["nDay"].Int())
        return day["awardLists"];
  }
  return {};
}

int64_t DreamCC::GetRebateMaxCfg() {
  int64_t most = 0;
  for (const Value& tier : GetRebateCfg()) most = std::max(most, tier["times"].Int());
  return most;
}

void DreamCC::SendRebateRecord() {
  constexpr double kPause = 3;
  if (Status::NowTime < records_asked_ + kPause) return;
  records_asked_ = Status::NowTime;
  SendProto(21);
}

void DreamCC::OnRebateRecord(MsgReader& in) {
  constexpr size_t kMost = 100;
  if (in.UChar() == DrawLog::All) rebateRecord.clear();
  for (int count = in.UChar(); count > 0; --count) {
    std::string name = RichTextUtil::WithoutMarks(in.Str());
    rebateRecord.emplace_front(std::move(name), in.UShort());
  }
  if (rebateRecord.size() > kMost) rebateRecord.resize(kMost);
  FlushOpenByDef("Dream#Rebate");
}

// --- the ten greater treasures ---

void DreamCC::OnZBInfo(MsgReader& in) {
  zbIndex = in.UChar();
  zbCount = in.UChar();
  zbDreamCount = in.UInt();
  const int count = in.UChar();
  for (int place = 1; place <= count; ++place) zbList.Set(place, in.UChar() == 1);
  FlushOpenByDef("Dream#ZB");
  DoRemindDelayTime("DreamZB");
}

Value DreamCC::GetShowZBCfg() const {
  constexpr int64_t kAlways = 99999;
  const Value libs = Cfg("DmTreasureCfg")["treasureLibs"], list = libs[zbIndex] ? libs[zbIndex] : libs[1];
  const int merges = GetCombindCount();
  for (const Value& row : list) {
    const int64_t times = row["combinTimes"].Int();
    if (merges < times || (merges == times && GetCombineDays() <= row["combinDay"].Int(kAlways))) return row;
  }
  return list[1];
}

PROVIDE(Dream::GetDreamActTime, DreamCC::GetDreamActTime);
PROVIDE(Dream::SendExchange, DreamCC::SendExchange);
