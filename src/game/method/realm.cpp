// Methods at the local server. Sets of wings add to the attributes of the wings, those of mounts to the mount's equipment.
#include "game/method/commands.h"
#include "game/method/types.h"
#include "game/mount_equip/types.h"
#include "game/wing/types.h"
#include "realm/worn_line.h"

using namespace Method;

namespace {

// The server counts raises in fuseLv, on top of the grade from StageOf.
int GetStage(const ItemPtr& piece) { return StageOf(piece) + int(piece->fuseLv); }

WornLine Describe(Line line, const char* name, const WornNews& told) {
  return {.name = name,
          .told = told,
          .places = kPlaces,
          .stage = &GetStage,
          .attrs =
              [line](const ItemPtr& piece) {
                // AddAttrs writes into its first argument, so it gets a copy and not the item's
                // own table.
                Value attrs = GetItemAttrs(ItemRow(int(piece->item_id))).Copy();
                AddAttrs(attrs, GetRaised(line, piece->fuseLv)["props"]);
                return attrs;
              },
          .more = nullptr};
}
const WornLine lines[] = {Describe(Wing, "WingMethod", MethodCmd::kWings),
                          Describe(Mount, "MountMethod", MethodCmd::kMounts)};
// Line must be Wing or Mount, as nothing is checked here. Raise tests the number from the client
// before it comes this far.
const WornLine& Of(int line) { return lines[line - Wing]; }

Value GetSuit(Player& player, int line) {
  return GetCfg(line)["suits"][Of(line).GetStage(player, 1, kPlaces)];
}

// To be called after every change of worn pieces. The set's attributes are kept under a name of
// their own, such as "WingMethodSuit", and the wings or mount equipment follow because the set's
// rate bears on them.
void Tell(Player& player, int line) {
  Of(line).Tell(player);
  SetLineAttrs(player, Of(line).name + "Suit", GetSuit(player, line)["props"]);
  line == Wing ? TellWingGains(player) : TellSaddleGains(player);
}

void Wear(Player& player, const Series& series, int line, int item_type) {
  const ItemPtr item = FindItem(player, series);
  if (!item || item->type != item_type) return;
  // The item's suitId is the place it would take.
  const ItemPtr worn = Of(line).Get(player).At(int(ItemRow(int(item->item_id))["suitId"].Int()));
  // StageOf leaves out raises here, so the test holds for raised pieces as well.
  if (worn && StageOf(worn) == kGrades) return;  // the last grade stays
  Of(line).Wear(player, item);
  Tell(player, line);
}

void Raise(Player& player, int line, int place) {
  if (line < Wing || line > kLines) return;
  const ItemPtr worn = Of(line).Get(player).At(place);
  if (!worn) return;
  // The step is worked out from what is worn at the server; the client only chose line and place.
  const Step next = GetNext(line, {int(worn->item_id), int(worn->fuseLv)}, place, StageOf(worn));
  // Nothing is changed unless the price was paid.
  if (!Pay(player, next.consume)) return;
  ItemPtr& piece = Of(line).Get(player)[place];
  // Combining leads to another item, so a new piece takes the place. If the id stays the same, the
  // piece is kept and only its raises change.
  if (next.to.item_id != int(piece->item_id)) piece = MakeItem(player, next.to.item_id);
  piece->fuseLv = next.to.raised;
  Tell(player, line);
}

const Answers answers =
    Answers()
        .Enter([](Player& player) {
          for (int line : {Wing, Mount}) Tell(player, line);
        })
        .On(MethodCmd::kWearAtWings,
            [](Player& player, const Series& item) { Wear(player, item, Wing, ItemKinds::itMethod); })
        .On(MethodCmd::kWearAtMounts,
            [](Player& player, const Series& item) { Wear(player, item, Mount, ItemKinds::itMethodMount); })
        .On(MethodCmd::kRaise, &Raise)
        .Sample("MethodChoose", "param", {{"slot", 1}, {"page", "Wing#Method#Wing"}});

}  // namespace

// The config holds percent: 4 becomes 0.04.
double GetMethodRate(Player& player, int line) { return GetSuit(player, line)["addRate"].Num() / 100; }
