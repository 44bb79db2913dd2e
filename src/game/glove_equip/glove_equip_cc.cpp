/*
 * Keeps the client's list of worn gloves, from which suits, upgrades and the equipment line take
 * their stages. Putting on a glove and raising one are the same request, which carries just a
 * place. The answer brings the worn gloves anew, replaces list_ and refreshes line_. The callbacks
 * read list_ when they are called, so they need no update of their own.
 */
#include "game/glove_equip/glove_equip_cc.h"

#include "game/glove_equip/api.h"
#include "game/glove_equip/commands.h"
#include "ui/equip/worn_list.h"

namespace {

// How many attributes at the end of a stage's list are the supreme ones.
constexpr size_t kSupreme = 2;

std::string PlaceName(int place) { return Language("GloveEquip")["Name"][place].Str(); }

// Gloves in the bag are of the first stage.
int StageOf(const ItemPtr& glove) { return glove ? glove->stage.value_or(1) : 0; }

// The item comes from the row of stage 1 whatever the stage, since a raised glove remains the same
// item and differs in its stage field.
ItemPtr MakeGlove(int place, int stage) {
  const ItemPtr glove = ItemData::ToItem(GloveEquipCmd::GetLevel(place, 1)["item"].Int());
  glove->stage = stage;
  return glove;
}

Value AllAttrs(int place, int stage) { return GloveEquipCmd::GetLevel(place, stage)["props"]; }
// Splits by position and keeps the order: of 5 attributes, 4 and 5 are supreme and 1 to 3 plain.
// With two or fewer, all are supreme. Adding kSupreme on the left avoids an unsigned subtraction
// that would wrap on short lists.
Value Part(const Value& attrs, bool supreme) {
  Value part = Value::NewTable();
  for (size_t i = 1; i <= attrs.Count(); ++i)
    if ((i + kSupreme > attrs.Count()) == supreme) part.Push(attrs[int(i)]);
  return part;
}

}  // namespace

void GloveEquipCC::RegisterAllProtocols() {
  RegisterProtocol(GloveEquipCmd::kAll, ups_, [this](const List<WornPiece>& worn) {
    // The list must be replaced before OnChange, as line_ reads the worn gloves back through its
    // callbacks.
    list_ = ToWorn(worn);
    line_->OnChange();
  });
}

void GloveEquipCC::SendRaise(int place) { SendProto(GloveEquipCmd::kRaise, place); }

void GloveEquipCC::Init() {
  BaseProtocol::Init();
  // The wear callback ignores which glove was chosen, because the server takes the cost of the
  // next stage by itself. It uses ups_, which is created just after line_, so nothing may be worn
  // before Init ends.
  line_ = New<EquipLine>(
      EquipLine::Config{.kinds = ItemKinds::GetIsGlove,
                        .slots = [](const ItemCfg& cfg) { return std::vector{cfg.stype}; },
                        .worn = [this](int place) { return list_[place]; },
                        .level = &StageOf,
                        .attrs =
                            [](const ItemPtr& glove) {
                              const int place = ItemData::GetItemConfig(int(glove->item_id))->stype;
                              return GetEquipAttrCfg1(place, StageOf(glove));
                            },
                        .wear = [this](int place, const Series&) { ups_->PutOn(GetNext(place)); },
                        .name = &PlaceName,
                        .suits = {GetSuit(1), GetSuit(2)},
                        .page = "Active#GloveEquip",
                        .flies = true,
                        .never_replaced = true});
  ups_ =
      New<UpgradeLine>(UpgradeLine::Config{.count = PosCount,
                                           .next = [this](int place) { return std::vector{GetNext(place)}; },
                                           .send = [this](const Upgrade& up, bool) { SendRaise(up.slot); },
                                           .name = &PlaceName,
                                           .views = {"Active#GloveEquip"},
                                           .remind = "GloveEquipUp",
                                           .raises = true});
}

// Group 1 covers places 1 to 3 and group 2 places 4 to 6. The group is captured by value because
// the callbacks outlive this call.
Suit GloveEquipCC::GetSuit(int group) const {
  const int first = (group - 1) * OfSuit + 1;
  return {.rows = [group] { return Cfg("GloveEquipCfg")["suits"][group]; },
          .slots = {first, first + 1, first + 2},
          .level = [this](int place) { return StageOf(list_[place]); },
          .name = [](int place, int) { return PlaceName(place); },
          .title =
              [group](int stage) {
                return Format(Language("GloveEquip")["Suit"][group].Str(), {GlobalFunc::GetChinese(stage)});
              }};
}

// An empty place has stage 0, so its next step is stage 1 with no glove in from, and that is how
// putting on becomes an upgrade. At the top there is no further row, so to is the worn glove
// itself.
Upgrade GloveEquipCC::GetNext(int place) const {
  const int stage = StageOf(list_[place]);
  Upgrade up = Upgrade::OfLevel({{"allLev", Cfg("GloveEquipCfg")["allLev"][place]}}, stage);
  up.slot = place;
  up.from = list_[place];
  up.to = up.IsTop() ? up.from : MakeGlove(place, stage + 1);
  return up;
}

Value GloveEquipCC::GetEquipAttrCfg1(int place, int stage) { return Part(AllAttrs(place, stage), false); }
Value GloveEquipCC::GetSupremeAttrCfg(int place, int stage) { return Part(AllAttrs(place, stage), true); }

std::string GloveEquipCC::GetShowName(int place, int stage) {
  return L("GloveEquip.ShowName", {PlaceName(place), GlobalFunc::GetChinese(stage)});
}

PROVIDE(GloveEquip::GetShowName, GloveEquipCC::GetShowName);
