/*
 * Joins the boss pages to a BossField. BossFieldPage answers what its base class asks about a row,
 * turning the row's trueIndex and index into the layer and boss numbers that the field takes.
 * BossMapPage keeps its own state: layer_ is the chosen layer and shown_ holds the layer numbers
 * in list order. A selection there runs from the list through Choose, which passes a new layer to
 * the config's ask, and on to FlushPanel, which refills the list, heads and drops from the field.
 */
#include "ui/boss/boss_field_page.h"

#include "core/language.h"
#include "core/time_util.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/widget/cell_group.h"

using enum OBJ_ATTR::Key;

// --- with a menu, or a plain list ---

void BossFieldPage::LoadCallBack(int index, int loaded_times) {
  BossBasePage::LoadCallBack(index, loaded_times);
  OnBagChange(ON(FlushPanel));
  if (const OBJ_ATTR::Key points = field->GetConfig().points) OnRoleAttr({points}, ON(FlushPanel));
  if (field->GetConfig().dot_once) SetHasReminded(field->GetConfig().remind);
  if (!Has("btnHelp")) return;
  N("btnHelp").SetVisible(bool(field->GetConfig().rules));
  Click("btnHelp", [this] { RuleDescTipApi::Show(field->GetConfig().rules()); });
}

void BossFieldPage::ShowIndexCallBack(int index) {
  // The base call comes first because it renews select_data, from which the layer to ask for is
  // read.
  BossBasePage::ShowIndexCallBack(index);
  if (const auto& ask = field->GetConfig().ask) ask(LayerOf(select_data));
}

Value BossFieldPage::GetTreeChild() const {
  const auto [layer, boss] = field->GetFirst();
  return {{"trueIndex", layer}, {"index", boss}};
}

// With config.lack the button also works if the role can't enter, as a press tells the player why.
bool BossFieldPage::CanPress(const Value& boss) const {
  const BossField::Config& config = field->GetConfig();
  return config.lack || !config.npc.empty() || field->CanEnter(LayerOf(boss), BossOf(boss));
}

void BossFieldPage::UpdateCondCost() {
  const BossField::Config& config = field->GetConfig();
  const int layer = LayerOf(select_data), boss = BossOf(select_data);
  if (config.cond || config.item_cost) N("richCond").ParseRichText(field->GetCond(layer, boss), 18);
  if (!Has("richPoints")) return;
  const char* text = config.points == ACTOR_TAO_FA_POINT ? "SceneOpt.TaoFa" : "SceneOpt.Power";
  N("richPoints").ParseRichText(config.points ? L(text, {RoleApi::GetAttr(config.points)}) : "", 18);
}

// --- with a map ---

void BossMapPage::Head::OnFlush() {
  SetVisible(bool(data));
  if (!data) return;
  const Value monster = Boss::GetMosterCfg(int(data["bossId"].Int()));
  N("imgHead").SetImage(ResPath::GetBossIcon(int(monster["modelid"].Int())));
  N("labName").SetText(data["cfg"]["name"] ? data["cfg"]["name"] : monster["name"]);
  if (const Value at = data["cfg"]["viewPos"]) SetPosition(float(at[1].Num()), float(at[2].Num()));
}

void BossMapPage::Head::FlushTime(const BossField& field, int layer) {
  if (!data || !IsUiCreated()) return;
  const double left = field.GetLeft(layer, index);
  // Rounded up, so 0.4 seconds left still counts as one second, and the alive text appears only
  // when nothing is left.
  N("labTime")
      .SetText(left > 0 ? TimeUtil::FormatSecond2HMS(std::ceil(left)) : L("SceneOpt.Alive"))
      .SetColor(left > 0 ? COLOR3B::RED : COLOR3B::GREEN);
}

void BossMapPage::LoadCallBack(int, int) {
  layers_ = CreateListView("phList", "phCell", ClassOf<BossTab>(),
                           [this](int, const Value& layer) { Choose(int(layer["trueIndex"].Int())); });
  // Counts up to the first gap, so the layout decides how many heads there are: phPos1 to phPos4
  // make four, and a phPos6 without a phPos5 isn't counted.
  int places = 0;
  while (HasPh({"phPos", places + 1})) ++places;
  heads_ = CreateCellGroup<Head>(places, "phBoss");
  drops_ = CreateItemListView("phDrop");
  Click("btnEnter", [this] { OnEnter(); });
  AddRunQuest(
      [this] {
        for (auto& head : heads_) head->FlushTime(*field, layer_);
      },
      1);
}

void BossMapPage::ShowIndexCallBack(int) {
  // As long as no layer has the number 0, this sends FlushPanel to the field's first layer, and
  // Choose then sees that layer as new and asks for its bosses again.
  layer_ = 0;
  FlushPanel();
}

void BossMapPage::OnFlush(const Value& t, int) {
  FlushPanel();
  // Searched after the flush, as shown_ must match the list by then. With shown_ {3, 5, 8} and a
  // wanted 5, the offset is 1 and place 2 is selected; a layer that isn't shown changes nothing.
  const auto wanted = std::ranges::find(shown_, int(t["select"][1].Int()));
  if (wanted != shown_.end()) layers_->SelectIndex(int(wanted - shown_.begin()) + 1);
}

void BossMapPage::OnLayer(int layer) {
  if (const auto& ask = field->GetConfig().ask) ask(layer);
}

void BossMapPage::Choose(int layer) {
  // layer_ is replaced before anything else runs, so OnLayer and FlushPanel see the new layer.
  // Choosing the same layer again only refreshes.
  const bool is_new = std::exchange(layer_, layer) != layer;
  if (is_new) OnLayer(layer);
  FlushPanel();
}

void BossMapPage::FlushPanel() {
  Value rows = field->GetLayers();
  for (Value layer : rows)
    layer.Set("dot", field->GetConfig().remind && field->HasDotIn(int(layer["trueIndex"].Int())));
  layers_->SetDataList(rows);
  shown_ = field->GetShown();
  const auto chosen = std::ranges::find(shown_, layer_);
  // A layer that is no longer shown gives way to the field's first. This run ends there, as the
  // selection comes back through Choose with a valid layer_ and fills the rest.
  if (chosen == shown_.end()) {
    const int first = field->GetFirst().first;
    const auto place = std::ranges::find(shown_, first);
    if (place != shown_.end()) layers_->SelectIndex(int(place - shown_.begin()) + 1);
    return;
  }
  // Places count from 1, offsets in shown_ from 0. Using the place in rows relies on GetLayers and
  // GetShown having the same order.
  const int place = int(chosen - shown_.begin()) + 1;
  layers_->ChangeToIndex(place);  // its place may have changed with the layers shown
  const Value bosses = rows[place]["child"];
  for (auto& head : heads_) {
    // A head beyond the layer's last boss gets nil, which hides it in OnFlush and stops FlushTime.
    head->SetData(bosses[head->GetIndex()]);
    head->FlushTime(*field, layer_);
  }
  drops_->SetData(ItemApi::GetMyAwards(bosses[1]["showDrop"]));
  if (const auto& config = field->GetConfig(); config.cond || config.item_cost)
    N("richCond").ParseRichText(field->GetCond(layer_, 1), 18);
  N("btnEnter").SetEnabled(field->GetConfig().lack || field->CanEnter(layer_));
}
