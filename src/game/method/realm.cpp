// Methods at the server. Those of wings make the wings' own attributes more, and those of mounts what these wear.
#include "game/method/types.h"
#include "game/mount_equip/types.h"
#include "game/wing/types.h"
#include "realm/worn_line.h"

using namespace Method;

namespace {

int GetStage(const ItemPtr& piece) { return StageOf(piece) + int(piece->fuseLv); }

WornLine Describe(Line line, const char* name, int told) {
  return {.name = name,
          .told = told,
          .places = kPlaces,
          .stage = &GetStage,
          .attrs =
              [line](const ItemPtr& piece) {
                Value attrs = ItemRow(int(piece->item_id))["staitcAttrs"].Copy();
                AddAttrs(attrs, GetRaised(line, piece->fuseLv)["props"]);
                return attrs;
              },
          .more = nullptr};
}
const WornLine lines[] = {Describe(Wing, "WingMethod", GeneralCmd::WingMethods),
                          Describe(Mount, "MountMethod", GeneralCmd::MountMethods)};
const WornLine& Of(int line) { return lines[line - Wing]; }

Value GetSuit(Player& player, int line) {
  return GetCfg(line)["suits"][Of(line).GetStage(player, 1, kPlaces)];
}

void Tell(Player& player, int line) {
  Of(line).Tell(player);
  Gives(player, Of(line).name + "Suit", GetSuit(player, line)["props"]);
  line == Wing ? TellWingGains(player) : TellSaddleGains(player);
}

Answers& Wear(Answers&& answers, int line, int item_type) {
  return answers.On(Of(line).told, [line, item_type](Player& player, MsgReader& in) {
    const ItemPtr item = FindItem(player, in.Read<Series>());
    if (!item || item->type != item_type) return;
    const ItemPtr worn = Of(line).Get(player).At(int(ItemRow(int(item->item_id))["suitId"].Int()));
    if (worn && StageOf(worn) == kGrades) return;  // it has levels
    Of(line).Wear(player, item);
    Tell(player, line);
  });
}

void Raise(Player& player, MsgReader& in) {
  const int line = in.UChar(), place = in.UChar();
  if (line < Wing || line > kLines) return;
  const ItemPtr worn = Of(line).Get(player).At(place);
  if (!worn) return;
  const Step next = GetNext(line, {int(worn->item_id), int(worn->fuseLv)}, place, StageOf(worn));
  if (!Pay(player, next.consume)) return;
  ItemPtr& piece = Of(line).Get(player)[place];
  if (next.to.item_id != int(piece->item_id)) piece = MakeItem(player, next.to.item_id);
  piece->fuseLv = next.to.raised;
  Tell(player, line);
}

const Answers of_wings = Wear(Answers(ProtocolIDConst::General), Wing, ItemKinds::itMethod);
const Answers of_mounts = Wear(Answers(ProtocolIDConst::General), Mount, ItemKinds::itMethodMount);
const Answers answers = Answers(ProtocolIDConst::General)
                            .Enter([](Player& player) {
                              for (int line : {Wing, Mount}) Tell(player, line);
                            })
                            .On(GeneralCmd::MethodRaise, &Raise)
                            .News("MethodChoose", "param", {{"slot", 1}, {"page", "Wing#Method#Wing"}});

}  // namespace

double GetMethodRate(Player& player, int line) { return GetSuit(player, line)["addRate"].Num() / 100; }
