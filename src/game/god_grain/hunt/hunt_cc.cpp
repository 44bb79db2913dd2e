/*
 * Keeps what the server tells about the hunt: the last draw, the store, the week's draws and the
 * awards already taken. Explore hands price and room to the store, which sends the draw through a
 * callback; the answer fills result_, refreshes the window and asks for the store again. Awards
 * and exchange are built from rows of ShenwenDmConfig, and their callbacks send back the row
 * number.
 */
#include "game/god_grain/hunt/hunt_cc.h"

#include "game/god_grain/god_grain_cc.h"
#include "ui/cost/cost.h"

static ItemPtr MakeGrain(const GodGrainHuntCmd::Grain& drawn) {
  const ItemPtr grain = GodGrainCC::MakeGrain(drawn.item_id, drawn.stars);
  grain->num = drawn.count;
  return grain;
}

void GodGrainHuntCC::RegisterAllProtocols() {
  RegisterProtocol(GodGrainHuntCmd::kDrawn, [this](const List<GodGrainHuntCmd::Grain>& drawn) {
    result_.clear();
    for (const auto& grain : drawn) result_.push_back(MakeGrain(grain));
    FlushOpenByDef("GodGrainGain");
    // Drawn grains arrive without a series, which taking and melting need, so the store is fetched
    // anew instead of being extended from them.
    SendGetStore();
  });
  RegisterProtocol(GodGrainHuntCmd::kStore, [this](const List<GodGrainHuntCmd::Stored>& stored) {
    std::vector<ItemPtr> items;
    for (const auto& [series, grain] : stored) {
      items.push_back(MakeGrain(grain));
      items.back()->series = series;
    }
    store_->SetList(std::move(items));
    store_->Sort();
  });
  RegisterProtocol(GodGrainHuntCmd::kClaimed, awards_, [this](const List<bool>& rows) { awardFlag_ = rows; });
  RegisterProtocol(GodGrainHuntCmd::kTimes, awards_, [this](int64_t times) { exploreTimes_ = times; });
  RegisterProtocol(GodGrainHuntCmd::kGone, [this](const List<Series>& items) {
    store_->Remove(std::vector<Series>(items.begin(), items.end()));
  });
}

void GodGrainHuntCC::Init() {
  BaseProtocol::Init();
  store_ = New<HuntStore>(
      HuntStore::Config{.room = [] { return int(GetCfg()["magGird"].Int()); },
                        .comes_first = &GodGrainCC::ItemCompare,
                        .take = [](const Series& item) { SendProto(GodGrainHuntCmd::kTake, item); },
                        .from = EquipTip::FROM_GOD_GRAIN_STORE,
                        .views = {"GodGrainStore", "GodGrain#Treasure"},
                        .remind = "GodGrainStore"});
  awards_ = New<Offer>(Offer::Config{
      .rows = [] { return GetCfg()["dmTimsAward"]; },
      .state =
          [this](int row) {
            // Taken comes before reached, as a claimed row still has enough draws. For a goal of
            // 10, 9 draws give LATER and 10 give ABLE.
            if (awardFlag_[row]) return REWARD_STATE::GOT;
            const bool reached = exploreTimes_ >= GetCfg()["dmTimsAward"][row]["nTimes"].Int();
            return reached ? REWARD_STATE::ABLE : REWARD_STATE::LATER;
          },
      .claim = [](int row) { SendProto(GodGrainHuntCmd::kClaim, row); },
      .title = [](int row) { return L("GodGrain.Times", {GetCfg()["dmTimsAward"][row]["nTimes"]}); },
      .progress =
          [this](int row) {
            return Offer::Progress{exploreTimes_, GetCfg()["dmTimsAward"][row]["nTimes"].Int()};
          },
      .in_order = true,
      .views = {"GodGrain#Treasure"},
      .remind = "GodGrainAward"});
  exchange_ = New<UpgradeLine>(UpgradeLine::Config{
      .next =
          [this](int) {
            std::vector<Upgrade> list;
            const int count = int(GetCfg()["ShenWenExchange"].Count());
            for (int row = 1; row <= count; ++row) list.push_back(GetExchange(row));
            return list;
          },
      .send = [](const Upgrade& up, bool) { SendProto(GodGrainHuntCmd::kExchange, up.row); },
      .views = {"GodGrain#Treasure", "GodGrainExchange"},
      .remind = "GodGrainExchange"});
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendGetStore));
}

Upgrade GodGrainHuntCC::GetExchange(int row) const {
  const Value cfg = GetCfg()["ShenWenExchange"][row];
  const ItemCfgPtr item = ItemData::GetItemConfig(int(cfg["nItemId"].Int()));
  return {.slot = 1,
          .name = item->name,
          .to = ItemData::CreateItemBaseVo(item),
          .price = Cost::FirstOf(cfg["consume"]),
          .row = row};
}

// HasKeys and Explore both use this price, so the reminder and the draw go by the same number of
// keys.
Value GodGrainHuntCC::GetPrice(int kind) {
  return {{"type", 0},
          {"id", GetCfg()["nItemId"]},
          {"count", GetCfg()["dmTimes"][kind]["needCount"]},
          {"currency", tagAwardType::qatBindZS}};
}

bool GodGrainHuntCC::HasKeys() const {
  // Stops at the first missing row, so the kinds must be numbered from 1 without a gap.
  for (int kind = 1; GetCfg()["dmTimes"][kind]; ++kind)
    if (Cost(GetPrice(kind)).IsEnough()) return true;
  return false;
}

int64_t GodGrainHuntCC::GetExploreTimes() const {
  const Value awards = GetCfg()["dmTimsAward"];
  // Takes the last row as the highest goal: if that is 100, 130 draws are returned as 100.
  return std::min(exploreTimes_, awards[awards.Count()]["nTimes"].Int());
}

bool GodGrainHuntCC::Explore(int kind) {
  return store_->Draw(int(GetCfg()["dmTimes"][kind]["nTimes"].Int()), GetPrice(kind), [this, kind] {
    // Emptied before the window opens, so that it doesn't show the previous draw while the answer
    // is on its way.
    result_.clear();
    SendProto(GodGrainHuntCmd::kDraw, kind);
    OpenFlushByDef("GodGrainGain", 0, "draw", {{"kind", kind}});
  });
}
