#include "game/god_grain/hunt/hunt_cc.h"

#include "game/god_grain/god_grain_cc.h"

static ItemPtr ReadGrain(MsgReader& in) {
  const int item_id = in.UShort();
  const ItemPtr grain = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(item_id));
  grain->num = in.UShort();
  GodGrainCC::ReadStars(*grain, in);
  return grain;
}

void GodGrainHuntCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::GodGrain;
  RegisterProtocol(14, ON(OnExploreResult));
  RegisterProtocol(15, ON(OnStore));
  RegisterProtocol(16, awards_, [this](MsgReader& in) {
    awardFlag = {};
    const int count = in.UChar();
    for (int row = 1; row <= count; ++row) awardFlag.Set(row, in.UChar() == 1);
  });
  RegisterProtocol(17, awards_, [this](MsgReader& in) { exploreTimes = in.UInt(); });
  RegisterProtocol(18, [this](MsgReader& in) {
    std::vector<Series> taken;
    for (int count = in.UShort(); count > 0; --count) taken.push_back(in.Read<Series>());
    store_->Remove(taken);
  });
}

void GodGrainHuntCC::Init() {
  BaseProtocol::Init();
  store_ = New<HuntStore>(HuntStore::Config{.room = [] { return int(GetCfg()["magGird"].Int()); },
                                            .comes_first = &GodGrainCC::ItemCompare,
                                            .take = [this](const Series& item) { SendProto(15, item); },
                                            .from = EquipTip::FROM_GOD_GRAIN_STORE,
                                            .views = {"GodGrainStore", "GodGrain#Treasure"},
                                            .remind = "GodGrainStore"});
  awards_ = New<Offer>(Offer::Config{
      .rows = [] { return GetCfg()["dmTimsAward"]; },
      .state =
          [this](int row) {
            if (awardFlag[row]) return REWARD_STATE::GOT;
            const bool reached = exploreTimes >= GetCfg()["dmTimsAward"][row]["nTimes"].Int();
            return reached ? REWARD_STATE::ABLE : REWARD_STATE::LATER;
          },
      .claim = [this](int row) { SendProto(13, Char(row)); },
      .title = [](int row) { return L("GodGrain.Times", {GetCfg()["dmTimsAward"][row]["nTimes"]}); },
      .progress =
          [this](int row) {
            return Offer::Progress{exploreTimes, GetCfg()["dmTimsAward"][row]["nTimes"].Int()};
          },
      .views = {"GodGrain#Treasure"},
      .remind = "GodGrainAward"});
  exchange_ = New<UpgradeLine>(
      UpgradeLine::Config{.next =
                              [this](int) {
                                std::vector<Upgrade> list;
                                const int count = int(GetCfg()["ShenWenExchange"].Count());
                                for (int row = 1; row <= count; ++row) list.push_back(GetExchange(row));
                                return list;
                              },
                          .send = [this](const Upgrade& up, bool) { SendProto(14, Char(up.row)); },
                          .views = {"GodGrain#Treasure", "GodGrainExchange"},
                          .remind = "GodGrainExchange",
                          .bag_answers = true});
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendGetStore));
}

void GodGrainHuntCC::OnExploreResult(MsgReader& in) {
  result_.clear();
  for (int count = in.UChar(); count > 0; --count) result_.push_back(ReadGrain(in));
  FlushOpenByDef("GodGrainGain");
  SendGetStore();
}

void GodGrainHuntCC::OnStore(MsgReader& in) {
  std::vector<ItemPtr> items;
  for (int count = in.UShort(); count > 0; --count) {
    const auto series = in.Read<Series>();
    items.push_back(ReadGrain(in));
    items.back()->series = series;
  }
  store_->SetList(std::move(items));
  store_->Sort();
}

Upgrade GodGrainHuntCC::GetExchange(int row) const {
  const Value cfg = GetCfg()["ShenWenExchange"][row];
  const ItemCfgPtr item = ItemData::GetItemConfig(int(cfg["nItemId"].Int()));
  return {.slot = 1,
          .name = item->name,
          .to = ItemData::CreateItemBaseVo(item),
          .price = cfg["consume"],
          .row = row};
}

Value GodGrainHuntCC::GetPrice(int kind) {
  return {{"type", 0}, {"id", GetCfg()["nItemId"]}, {"count", GetCfg()["dmTimes"][kind]["needCount"]}};
}

bool GodGrainHuntCC::Explore(int kind) {
  return store_->Draw(int(GetCfg()["dmTimes"][kind]["nTimes"].Int()), GetPrice(kind), [this, kind] {
    result_.clear();
    SendProto(11, Char(kind));
    OpenFlushByDef("GodGrainGain", 0, "draw", {{"kind", kind}});
  });
}

void GodGrainHuntCC::SendAutoSmelt(const std::vector<Series>& items) {
  Body list;
  for (const Series& item : items) list.Add(item);
  SendProto(16, Short(items.size()), list);
}
