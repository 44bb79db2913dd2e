/*
 * Keeps the worn grains, one place for each position of each layer, and answers what can be worn,
 * raised, mixed or exchanged. Messages go through Put into worn_, and OnChange then notifies the
 * lines and the exchange page. The lines made in Init hold callbacks that read worn_ when called,
 * so they keep no state of the grains themselves. The static functions below work on any grain,
 * whether worn, in the bag or named by a link.
 */
#include "game/god_grain/god_grain_cc.h"

#include "core/config_manager.h"
#include "game/bag/api.h"
#include "game/god_grain/types.h"
#include "game/popup/api.h"
#include "game/recycle/api.h"
#include "game/role/api.h"

static Value GrainCfg() { return Cfg("ShenWenConfig"); }
static ItemCfgPtr CfgOf(const ItemPtr& grain) { return ItemData::GetItemConfig(grain->item_id); }

void GodGrainCC::RegisterAllProtocols() {
  RegisterProtocol(GodGrainCmd::kOne, [this](int layer, const GodGrainCmd::Grain& grain) {
    Put(layer, grain);
    OnChange();
  });
  RegisterProtocol(GodGrainCmd::kAll, [this](const List<GodGrainCmd::Layer>& layers) {
    // Only layers named in the message are emptied, each before its grains are put in. A place the
    // message leaves out thus ends up empty, and layers it doesn't name stay as they are.
    for (const auto& [layer, grains] : layers) {
      if (layer >= 1 && layer <= kLayers)
        for (int pos = 1; pos <= SlotCount; ++pos) worn_.Set(GetSlot(layer, pos), nullptr);
      for (const auto& grain : grains) Put(layer, grain);
    }
    OnChange();
  });
  RegisterProtocol(GodGrainCmd::kOpened, [] { PopupApi::DelayShowSpecial("GodGrain"); });
  RegisterProtocol(GodGrainCmd::kMixed, [this] {
    FlushOpenByDef("GodGrain#Mix", 0, "mixed");
    mixes_->OnChange();
  });
}

void GodGrainCC::Init() {
  BaseProtocol::Init();
  // The rank puts stype before stars as long as a grain has fewer than 1000 of them: stype 3 with
  // 12 stars ranks 3012, above stype 2 with 40 stars at 2040.
  EquipLine::Config grains{
      .kinds = ItemKinds::GetIsGodGrain,
      .slots = [](const ItemCfg& cfg) { return std::vector{GetSlot(GetLayerByType(cfg.type), cfg.suitId)}; },
      .worn = ON(GetVo),
      .lack = [this](int slot, const ItemCfg&) { return GetLack(GetLayer(slot)); },
      .attrs = [](const ItemPtr& grain) { return GetAttrs(grain, grain->fuseLv); },
      .rank = [](const ItemPtr& grain) { return CfgOf(grain)->stype * 1000 + GetAttrTotalStar(grain); },
      .bonus =
          [](const ItemPtr& grain) {
            // Scores the extra attributes alone. A star for which the config has no value adds
            // nothing.
            Value attrs = Value::NewTable();
            for (const Star& star : grain->attr)
              if (const Value attr = GetExtraAttr(GetLayerByType(grain->type), star)) attrs.Push(attr);
            return CommonDataManagerApi::GetAttrSetScore(attrs, 0);
          },
      .wear = [this](int slot, const Series& item) { SendDress(GetLayer(slot), item); },
      .name = [](int slot) { return Language("GodGrain")["Name"][GetPos(slot)].Str(); },
      .page = "GodGrain#Common",
      .choose = "GodGrainChoose",
      .suit = "GodGrainSuit",
      .resolve = "GodGrain#Resolve",
      .gains = [](const ItemCfg& cfg) { return RecycleApi::GetAwards(cfg.id); },
      .remind = "GodGrainDress"};
  // The suits have to be complete before the config is moved into the line below.
  for (int layer = 1; layer <= kLayers; ++layer) grains.suits.push_back(GetSuit(layer));
  line_ = New<EquipLine>(std::move(grains));
  // Made after line_, because GetUpgrade asks that line for better grains. It covers 3 layers of 6
  // places, so 18 slots.
  ups_ = New<UpgradeLine>(UpgradeLine::Config{
      .count = kLayers * SlotCount,
      .next = [this](int slot) { return std::vector{GetUpgrade(slot)}; },
      .send = [this](const Upgrade& up, bool) { SendUp(GetLayer(up.slot), GetPos(up.slot)); },
      .views = {"GodGrain#Common"},
      .remind = "GodGrainUp",
      .raises = true,
      .opens_on = {}});
  // Here a slot of the line is a whole layer, not a place, and sending goes through MakeGrains,
  // which checks the bag first.
  mixes_ =
      New<UpgradeLine>(UpgradeLine::Config{.count = kLayers,
                                           .next = [this](int layer) { return std::vector{GetMix(layer)}; },
                                           .send = [this](const Upgrade& up, bool) { MakeGrains(up); },
                                           .views = {"GodGrain#Mix"},
                                           .remind = "GodGrainMix",
                                           .opens_on = {}});
}

// --- messages from the server ---

ItemPtr GodGrainCC::MakeGrain(int item_id, const List<AttrRow>& stars) {
  // Builds a fresh item from its config at each call. The layer of every star comes from the
  // item's type, as the message gives only index and star.
  const ItemPtr grain = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(item_id));
  const int layer = GetLayerByType(grain->type);
  for (const auto& [index, star] : stars)
    grain->attr.push_back({.layer = layer, .index = index, .star = star});
  return grain;
}

// A layer or position out of range is ignored. A grain whose item id is 0 empties its place, which
// is how a single-grain message can clear one.
void GodGrainCC::Put(int layer, const GodGrainCmd::Grain& told) {
  const ItemPtr grain = MakeGrain(int(told.item_id), told.stars);
  grain->fuseLv = told.level;
  if (layer >= 1 && layer <= kLayers && told.pos >= 1 && told.pos <= SlotCount)
    worn_.Set(GetSlot(layer, told.pos), grain->item_id ? grain : nullptr);
}

// The exchange page is flushed too, since it holds a pointer to a worn grain that may just have
// been replaced.
void GodGrainCC::OnChange() {
  line_->OnChange();
  ups_->OnChange();
  DoRemindDelayTime("GodGrainMix");  // a layer may have opened
  FlushOpenByDef("GodGrain#Exchange");
}

// Rows are named by the index of their attribute and not by their position in the list, so the
// order of display doesn't matter.
void GodGrainCC::SendExchange(int slot, const Star& mine, const ItemPtr& donor, const Star& star) {
  SendProto(GodGrainCmd::kExchange, GetLayer(slot), GetPos(slot), mine.index, donor->series, star.index);
}

// --- layers ---

int GodGrainCC::GetLayerStar(int layer) const {
  int sum = 0;
  for (int pos = 1; pos <= SlotCount; ++pos)
    if (const ItemPtr grain = GetVo(GetSlot(layer, pos))) sum += GetAttrTotalStar(grain);
  return sum;
}

int GodGrainCC::GetTotalStar() const {
  int sum = 0;
  for (int layer = 1; layer <= kLayers; ++layer) sum += GetLayerStar(layer);
  return sum;
}

// An empty text means that the layer is open, and callers test just that. Otherwise it names the
// layer that lacks stars and the number needed. The stars are counted from the worn grains at each
// call.
std::string GodGrainCC::GetLack(int layer) const {
  const Value missing = FindMissingGrainStars(layer, [this](int other) { return GetLayerStar(other); });
  if (!missing) return "";
  return L("GodGrain.Closed",
           {GetLayerName(int(missing["needLayer"].Int())), missing["needStarNum"], GetLayerName(layer)});
}

Suit GodGrainCC::GetSuit(int layer) const {
  Suit suit{
      .rows =
          [layer] {
            // Renames the config's columns to those a suit expects: quality takes the part of the
            // level, so a row asks for a number of grains of at least some quality.
            Value rows = Value::NewTable();
            for (const Value& row : GrainCfg()["suitAttrs"][layer])
              rows.Push(
                  {{"needLev", row["quality"]}, {"needPieces", row["needNum"]}, {"props", row["props"]}});
            return rows;
          },
      .level = [this](int slot) { return EquipLine::GetStage(GetVo(slot)); },
      .name = [](int slot, int) { return Language("GodGrain")["Name"][GetPos(slot)].Str(); },
      .title =
          [layer](int quality) {
            return L("GodGrain.Suit", {GetLayerName(layer), Language("GodGrain")["QualityName"][quality]});
          }};
  for (int pos = 1; pos <= SlotCount; ++pos) suit.slots.push_back(GetSlot(layer, pos));
  return suit;
}

// --- levels, and making grains ---

Value GodGrainCC::GetLvCfg(int layer, int pos, int level) {
  // Each layer has a config of its own: layer 2 reads ShenWenUpCfg2. A level without a row gives
  // an empty value, by which GetUpgrade notices the end.
  return ConfigManager::Instance->GetServerConfig("SubSystem/ShenWen/ShenWenUpCfg" +
                                                  std::to_string(layer))[1][pos][level];
}

Value GodGrainCC::GetAttrs(const ItemPtr& grain, int level) {
  const ItemCfgPtr cfg = CfgOf(grain);
  // The config of the level holds only what it adds to the item's own attributes. Without such a
  // row the item's own attributes are returned alone.
  const Value more = GetLvCfg(GetLayerByType(cfg->type), cfg->suitId, level)["props"];
  return more ? CommonDataManagerApi::AddAttr(cfg->staitcAttrs, more, 0) : cfg->staitcAttrs;
}

// An empty place shows its default attributes.
Upgrade GodGrainCC::GetUpgrade(int slot) const {
  const int layer = GetLayer(slot), pos = GetPos(slot);
  const ItemPtr grain = GetVo(slot);
  // In a closed layer the dot is held back. A better grain for the place asks for a dot whatever
  // the price of the next level.
  Upgrade up{
      .slot = slot, .way = 40, .no_dot = !GetLack(layer).empty(), .always_dot = line_->HasBetter(slot)};
  // There is nothing to raise in an empty place, so lack is always set here: either the layer is
  // closed or a grain is missing. The present attributes are the default ones times 0.
  if (!grain) {
    up.name = line_->GetConfig().name(slot);
    up.next_attrs = GrainCfg()["defaultProp"][pos];
    up.attrs = CommonDataManagerApi::MulAtt(up.next_attrs, 0);
    up.lack = GetLack(layer);
    if (up.lack.empty()) up.lack = L("GodGrain.Empty");
    return up;
  }
  up.level = grain->fuseLv + 1;
  up.name = L("GodGrain.Level", {grain->fuseLv});
  up.from = grain;
  up.attrs = GetAttrs(grain, grain->fuseLv);
  const Value next = GetLvCfg(layer, pos, up.level);
  // Returns without price and next attributes when the config ends or the quality allows no more.
  // With a limit of 10, a grain at level 10 gets here with 11 and stops. A quality without a limit
  // falls back to up.level itself, which never exceeds itself.
  if (!next || up.level > GrainCfg()["shenWenLvLimit"][CfgOf(grain)->stype].Int(up.level)) return up;
  up.next_attrs = GetAttrs(grain, up.level);
  up.price = next["consume"];
  return up;
}

Upgrade GodGrainCC::GetMix(int layer) const {
  return {.slot = layer,
          .name = L("GodGrain.GodGrainName", {GetLayerName(layer)}),
          .price = GrainCfg()["compositeCfg"]["layerCon"][layer],
          .lack = GetLack(layer)};
}

void GodGrainCC::MakeGrains(const Upgrade& up) {
  // The bag must have a free place for each grain to be made, so the request isn't sent when even
  // one would not fit.
  if (BagApi::GetEmptyNum() >= up.count) return SendMix(up.slot, up.count, use_luck);
  ErrorRemind(L("Hunt.BagFull"));
  mixes_->OnChange();  // no request was sent
}

Value GodGrainCC::GetRecycleAward(const ItemPtr& grain) {
  const ItemCfgPtr cfg = CfgOf(grain);
  Value awards = Value::NewTable();
  // Collects the reward of every level reached, not of the last one only: a grain at level 3 gives
  // back those of levels 1, 2 and 3. At level 0 the list stays empty.
  for (int level = 1; level <= grain->fuseLv; ++level)
    if (const Value award = GetLvCfg(GetLayerByType(cfg->type), cfg->suitId, level)["recycleReward"])
      awards.Push(award);
  return awards;
}

// --- stars ---

int GodGrainCC::GetAttrMaxStar(const ItemPtr& grain) {
  int most = 0;
  for (const Star& star : grain->attr) most = std::max(most, star.star);
  return most;
}

int GodGrainCC::GetAttrTotalStar(const ItemPtr& grain) {
  int sum = 0;
  for (const Star& star : grain->attr) sum += star.star;
  return sum;
}

// The negated parts sort downwards: higher stype first, then type and suitId upwards, then more
// attributes, then more stars. Two equal grains compare false both ways, as sorting requires.
bool GodGrainCC::ItemCompare(const ItemPtr& a, const ItemPtr& b) {
  auto rank = [](const ItemPtr& grain) {
    const ItemCfgPtr cfg = CfgOf(grain);
    return std::tuple(-cfg->stype, cfg->type, cfg->suitId, -int(grain->attr.size()),
                      -GetAttrTotalStar(grain));
  };
  return rank(a) < rank(b);
}

Value GodGrainCC::GetExtraAttr(int layer, const Star& star) {
  // The value depends on attribute, layer and star together. If the config has none, the result is
  // empty, and callers test for that before they use it.
  const Value kind = GrainCfg()["zhiZunAttrPool"][star.index], value = kind["values"][layer][star.star];
  return value ? Value{{"type", kind["type"]}, {"value", value}} : Value();
}

std::string GodGrainCC::GetExtraText(int layer, const Star& star) {
  const Value attr = GetExtraAttr(layer, star);
  if (!attr) return "";
  // The formatter takes a list, so the single attribute is wrapped in one and the first text is
  // taken out again.
  const Value text = RoleApi::FormatRoleAttrStr(Value::List({attr}), false)[1];
  return text["type_str"].Str() + "：" + text["value_str"].Str() + L("GodGrain.Star", {star.star});
}

std::string GodGrainCC::GetExtraLines(const ItemPtr& grain) {
  std::string lines;
  for (const Star& star : grain->attr) {
    const std::string text = GetExtraText(GetLayerByType(grain->type), star);
    if (text.empty()) continue;  // links always name six
    lines += (lines.empty() ? "" : "\n") + WordColor(C3b2Str(GetColorC3b(star.star)), text);
  }
  return lines;
}

// --- exchanging attributes ---

bool GodGrainCC::CompareTwo(const ItemPtr& donor, const ItemPtr& worn) {
  // Tells whether the donor can improve the worn grain by one exchange. Either it has the same
  // attribute with more stars, or one the worn grain lacks with more stars than some attribute
  // there. If the worn grain has attribute 1 with 2 stars, a donor's attribute 7 with 4 stars is
  // better, but with 2 stars it isn't. Attributes not allowed at the place never count.
  const int pos = CfgOf(worn)->suitId;
  std::map<int, int> mine;  // attributes of the worn grain, with their stars
  for (const Star& star : worn->attr) mine[star.index] = star.star;
  // The most stars among allowed attributes that the worn grain lacks. It stays 0 when there are
  // none, and then nothing can be below it.
  int most = 0;
  for (const Star& star : donor->attr) {
    const auto same = mine.find(star.index);
    const bool fits = !HasGrainLimit(star.index, pos);
    if (same == mine.end()) {
      if (fits) most = std::max(most, star.star);
      continue;
    }
    if (fits && same->second < star.star) return true;
    mine.erase(same);
  }
  return std::ranges::any_of(mine, [most](const auto& star) { return star.second < most; });
}

Value GodGrainCC::GetExchangeCfg(const ItemPtr& worn) {
  // The price depends on the quality of the worn grain alone, not on the donor. An empty result
  // means that this quality has no exchange, and the page then refuses to send.
  for (const Value& row : GrainCfg()["attrExchange"])
    if (row["quality"].Int() == CfgOf(worn)->stype) return row["consume"];
  return {};
}
