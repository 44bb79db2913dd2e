/*
 * Keeps the client's picture of the worn totems, the player's own and those of a browsed role, and
 * describes them to the shared equipment, suit and upgrade lines. Messages of the server turn item
 * ids into items and store them by place; then the lines are told to refresh and an event goes
 * out. The lines read the stored lists through references, so a change needs no new description.
 * Actions go the other way: the lines call back here to send requests, and the lists change only
 * when the server answers.
 */
#include "game/totem/totem_cc.h"

#include "core/set_first.h"
#include "game/popup/api.h"
#include "game/totem/api.h"
#include "game/totem/types.h"
#include "ui/cost/cost.h"
#include "ui/equip/recipe_chain.h"

namespace {

constexpr size_t kSupreme = 3;  // the last attributes of each totem

// Copies the entries from `from` up to but without `to`, counted from 0. Values count from 1,
// hence the added one: 0 to 5 copies entries 1 to 5.
Value Part(const Value& attrs, size_t from, size_t to) {
  Value part = Value::NewTable();
  for (size_t i = from; i < to; ++i) part.Push(attrs[int(i) + 1]);
  return part;
}
// The smaller number is subtracted because size_t would wrap below zero: 8 attributes leave 5
// plain ones, 2 leave none.
size_t CountPlain(const Value& attrs) { return attrs.Count() - std::min(attrs.Count(), kSupreme); }

int GradeOf(const ItemPtr& item) { return item ? ItemData::GetItemConfig(int(item->item_id))->suitId : 0; }

// A totem that isn't better only opens the page.
struct TotemLine : EquipLine {
  using EquipLine::EquipLine;
  void PutOn(int pos, const ItemPtr& totem) override {
    IsBetter(totem, pos) ? EquipLine::PutOn(pos, totem) : void(OpenViewByDef(GetConfig().page));
  }
};

}  // namespace

void TotemCC::RegisterAllProtocols() {
  RegisterProtocol(TotemCmd::kAll, [this](const List<int>& items) {
    // Overwrites only as many places as the message has; the others keep their totems.
    SetFirst(list_, ToPieces(items));
    OnChange();
  });
  RegisterProtocol(TotemCmd::kOne, [this](int pos, int item_id) {
    // The conversion works on lists, so a single id goes in as a list of one and comes out at
    // index 1.
    list_.Set(pos, ToPieces({item_id})[1]);
    OnChange();
  });
  RegisterProtocol(TotemCmd::kOpened, [] { PopupApi::DelayShowSpecial("Totem"); });
  RegisterProtocol(TotemCmd::kBrowsed, [this](int64_t role_id, const List<int>& items) {
    if (otherList_.Answer(role_id, ToPieces(items))) seen_->OnChange();
  });
}

TotemCC::Places TotemCC::ToPieces(const List<int>& items) {
  Places places;
  // An empty place needs its null entry; without it all later totems would move to a lower place.
  for (int item_id : items) places.Push(item_id ? ItemData::ToItem(item_id) : nullptr);
  return places;
}

// Creates three lines: one to wear and melt the player's own totems, one to look at another
// player's, and one for upgrades. The browsed one gets no callbacks to wear or melt, so it only
// shows.
void TotemCC::Init() {
  BaseProtocol::Init();
  EquipLine::Config own = DescribeLine(list_);
  // The line passes the place first, SendDress takes it second.
  own.wear = [this](int pos, const Series& item) { SendDress(item, pos); };
  own.page = "Totem#Totem";
  own.flies = true;
  own.resolve = "TotemResolve";
  own.gains = &GetResolveCfg;
  own.melt = [](const std::vector<Series>& items) { SendProto(TotemCmd::kMelt, items); };
  own.remind_resolve = "TotemRemind";
  own.cond = "CondId397";
  line_ = New<TotemLine>(std::move(own));
  EquipLine::Config others = DescribeLine(otherList_);
  others.page = "Browse#Totem";
  seen_ = New<EquipLine>(std::move(others));
  ups_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = PosCount,
                          .next = ON(GetNext),
                          .send = [this](const Upgrade& up, bool) { SendUpOrExchange(up.slot, up.row); },
                          .name = [](int pos) { return Language("Totem")["Name1"][pos].Str(); },
                          .views = {"Totem#Totem"},
                          .remind = "TotemRemind",
                          .cond = "CondId397",
                          .raises = true});
}

// The description holds references to `places`, not a copy. Both callers pass a member of this
// object, which therefore has to outlive the lines made from it.
EquipLine::Config TotemCC::DescribeLine(const Places& places) const {
  EquipLine::Config cfg{.kinds = ItemKinds::GetIsTotem,
                        .slots = [](const ItemCfg& item) { return std::vector{item.stype}; },
                        .worn = [&places](int pos) { return places[pos]; },
                        .level = &GradeOf,
                        .rank = &GradeOf,
                        .name = [](int pos) { return Language("Totem")["Name1"][pos].Str(); }};
  // Type, row name and first place are captured by value, as the callbacks run long after this
  // loop. A first place of 5 gives the slots 5 to 8.
  for (auto [type, rows, first] : {std::tuple{Fierce, "fierceSuitAttr", 1}, {God, "godSuitAttr", 5}})
    cfg.suits.push_back({.rows = [rows] { return Cfg("TuTengCfg")[rows]; },
                         .slots = {first, first + 1, first + 2, first + 3},
                         .level = [&places](int pos) { return GradeOf(places[pos]); },
                         .name = [](int pos, int) { return Language("Totem")["Name1"][pos].Str(); },
                         .title =
                             [type](int grade) {
                               return Format(Language("Totem")["Suit"][type].Str(),
                                             {GlobalFunc::GetChinese(grade)});
                             }});
  return cfg;
}

// Needs the lines that Init creates. They are told before the event is fired.
void TotemCC::OnChange() {
  line_->OnChange();
  ups_->OnChange();
  Fire(Totem::EventChange);
}

int TotemCC::GetListData(int pos, bool other) const {
  const ItemPtr item = (other ? otherList_ : list_)[pos];
  return item ? int(item->item_id) : 0;
}

int TotemCC::GetLevelByPos(int pos, bool other) const { return GradeOf((other ? otherList_ : list_)[pos]); }

// An empty place shows its first totem.
std::vector<Upgrade> TotemCC::GetNext(int pos) const {
  std::vector<Upgrade> next = RecipeChain{.recipes = Cfg("TuTengCfg")["upGrade"][pos],
                                          .slot = pos,
                                          .worn = list_[pos],
                                          .made_field = "itemId"}
                                  .GetNext();
  // The local server charges only the first entry of a recipe's cost, so only that one is shown.
  for (Upgrade& up : next) up.price = Cost::FirstOf(up.price);
  // This entry leaves `from` unset, by which the page tells finding a first totem from an upgrade.
  // Its price is the totem itself, and no_dot keeps a totem in the bag from raising a red dot
  // here.
  if (next.empty()) {
    const Value id = Cfg("TuTengCfg")["firstEquip"][pos];
    next.push_back({.slot = pos,
                    .to = ItemData::ToItem(id),
                    .next_attrs = ItemData::GetItemConfig(int(id.Int()))->staitcAttrs,
                    .price = {{"type", 0}, {"id", id}, {"count", 1}},
                    .no_dot = true});
  }
  // There is a first entry by now, because an empty list was filled above.
  next[0].way = Value::List({7, 29});
  next[0].name = "";  // the name of the place will do, as the cell shows the grade
  if (IS_ON_CROSSSERVER) next[0].lack = L("Common.OnCrossServerTip");
  return next;
}

// The local server melts by the same function, so the yield shown for one piece is the one it
// pays.
Value TotemCC::GetResolveCfg(const ItemCfg& cfg) { return GetTotemYield(cfg.stype, cfg.suitId); }

// Splits at the same point as GetEquipAttrCfg1, so together they give each attribute once.
Value TotemCC::GetSupremeAttrCfg(const ItemCfgPtr& cfg, int job) {
  const Value attrs = ItemData::GetStaitcAttrs(cfg, job);
  return Part(attrs, CountPlain(attrs), attrs.Count());
}
Value TotemCC::GetEquipAttrCfg1(const ItemCfgPtr& cfg, int job) {
  const Value attrs = ItemData::GetStaitcAttrs(cfg, job);
  return Part(attrs, 0, CountPlain(attrs));
}

PROVIDE(Totem::GetListData, TotemCC::GetListData);
PROVIDE(Totem::GetLevelByPos, TotemCC::GetLevelByPos);
