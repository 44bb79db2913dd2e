// Gloves at the local server: the first one of a name is put on, and others raise it.
#include "core/require.h"
#include "game/glove_equip/commands.h"
#include "realm/worn_line.h"

namespace {

using GloveEquipCmd::kOfSuit, GloveEquipCmd::kPlaces, GloveEquipCmd::GetLevel;
// Declared ahead because gloves takes its address while its body reads gloves.
void AddSuits(Player& player, Value& sum);

// At the realm a glove's stage is kept in fuseLv, and both the stage and the attributes are taken
// from there.
const WornLine gloves{.name = "GloveEquip",
                      .told = GloveEquipCmd::kAll,
                      .places = kPlaces,
                      .stage = [](const ItemPtr& glove) { return int(glove->fuseLv); },
                      .attrs =
                          [](const ItemPtr& glove) {
                            const int place = int(ItemRow(int(glove->item_id))["stype"].Int());
                            return GetLevel(place, int(glove->fuseLv))["props"];
                          },
                      .more = &AddSuits};

// Runs with first at 1 and 4, so groups 1 and 2 cover places 1 to 3 and 4 to 6. A suit's props
// follow the lowest stage among its three gloves.
void AddSuits(Player& player, Value& sum) {
  int group = 0;
  for (int first = 1; first <= kPlaces; first += kOfSuit) {
    const Value rows = Cfg("GloveEquipCfg")["suits"][++group];
    AddAttrs(sum, rows[gloves.GetStage(player, first, first + kOfSuit - 1)]["props"]);
  }
}

// An empty place aims at stage 1 and a worn glove at one above its own. The cost is paid before
// anything changes, so a failed payment leaves the glove as it was and sends nothing.
void Raise(Player& player, int place) {
  const ItemPtr worn = gloves.Get(player).At(place);
  const int stage = worn ? int(worn->fuseLv) + 1 : 1;
  if (!Pay(player, GetLevel(place, stage)["consume"])) return;
  ItemPtr& glove = gloves.Get(player)[place];
  if (!glove) glove = MakeItem(player, int(GetLevel(place, 1)["item"].Int()));
  glove->fuseLv = stage;
  gloves.Tell(player);
}

const Answers answers =
    Answers().Enter([](Player& player) { gloves.Tell(player); }).On(GloveEquipCmd::kRaise, &Raise);

}  // namespace
