/*
 * Holds the client's copy of the beast layers and derives prices, attributes and open layers from
 * it. Server messages pass through Take into layers_. The upgrade line ups_ asks GetUpgrade for a
 * layer's next step and sends a press through SendLevelup, so a level changes when the server
 * answers and not on the press.
 */
#include "game/beast/beast_cc.h"

#include "game/beast/api.h"
#include "game/role/api.h"

void BeastCC::RegisterAllProtocols() {
  RegisterProtocol(BeastCmd::kRaised, [this](const BeastCmd::Layer& news) {
    const int place = Take(news);
    ups_->OnChange();
    FlushOpenByDef("Pet#Beast", 0, "update", {{"pos", place}});
  });
  RegisterProtocol(BeastCmd::kAll, ups_, [this](const List<BeastCmd::Layer>& all) {
    // A full list replaces what was known: layers are emptied first, so no old level outlives a
    // message that leaves it out.
    for (int layer = 1; layer <= BeastLayer::GetCount(); ++layer) layers_.Set(layer, {layer, {}});
    for (const BeastCmd::Layer& layer : all) Take(layer);
  });
}

void BeastCC::Init() {
  BaseProtocol::Init();
  for (int layer = 1; layer <= BeastLayer::GetCount(); ++layer) layers_.Push({layer, {}});
  ups_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = BeastLayer::GetCount(),
                          .next = [this](int layer) { return std::vector{GetUpgrade(layer)}; },
                          .send = [this](const Upgrade& up, bool) { SendLevelup(up.slot); },
                          .views = {"Pet#Beast"},
                          .remind = "BeastUpgrade",
                          .raises = true});
}

int BeastCC::Take(const BeastCmd::Layer& news) {
  const int layer = news.number;
  int changed = 0;
  // Entries outside the configured layers or places are skipped. A level that is already known
  // returns 0, and the page then flies no picture.
  for (const auto& [place, level] : news.places) {
    if (layer > BeastLayer::GetCount() || place > BeastLayer::kPlaces) continue;
    if (layers_[layer].levels[place] != level) changed = place;
    layers_.At(layer).levels.Set(place, level);
  }
  return changed;
}

int BeastCC::GetCurLayer() const {
  for (const BeastLayer& layer : layers_)
    if (layer.GetPrice()) return layer.number;
  return BeastLayer::GetCount();
}

int BeastCC::GetMaxShowLayer() const {
  // Searched from the end: if layer 1 has reached the limit and layer 2 hasn't, the result is 2.
  // The min holds for a last layer that has reached it too.
  for (int layer = BeastLayer::GetCount(); layer > 0; --layer)
    if (layers_[layer].OpensNext()) return std::min(layer + 1, BeastLayer::GetCount());
  return 1;
}

// Only shows the current attributes, as the server chooses the beast at random.
Upgrade BeastCC::GetUpgrade(int layer) const {
  Upgrade up{.slot = layer, .price = layers_[layer].GetPrice(), .way = 46};
  up.attrs = up.next_attrs = GetTotalAttr(layer).role;
  if (layer > GetMaxShowLayer()) up.lack = L("Beast.Locked", {Cfg("ShouYuanHuaShenCfg")["nextOpenLimit"]});
  return up;
}

BeastCC::Attrs BeastCC::GetTotalAttr(int layer) const {
  const Value cfg = Cfg("ShouYuanHuaShenCfg");
  Attrs sum{cfg["zeroPropsPet"], cfg["zeroPropsActor"]};
  for (int place = 1; place <= BeastLayer::kPlaces; ++place) {
    const Value row = layers_[layer].GetLevel(place, layers_[layer].levels[place]);
    sum.pet = CommonDataManagerApi::AddAttr(sum.pet, row["props"], 0);
    sum.role = CommonDataManagerApi::AddAttr(sum.role, row["actorProps"], 0);
  }
  return sum;
}

BeastCC::Attrs BeastCC::GetAttrByPos(int layer, int place, bool next) const {
  // next counts as 0 or 1. Level 0 gives row 1 either way; level 3 gives row 3 or 4.
  const Value row = layers_[layer].GetLevel(place, std::max(layers_[layer].levels[place] + next, 1));
  return {row["props"], row["actorProps"]};
}

Value BeastCC::GetBaseProp() const {
  Value sum = Value::NewTable();
  for (const BeastLayer& layer : layers_)
    if (layer.GetTotal()) sum = CommonDataManagerApi::AddAttr(sum, GetTotalAttr(layer.number).pet, 0);
  return sum;
}

PROVIDE(Beast::GetBaseProp, BeastCC::GetBaseProp);
