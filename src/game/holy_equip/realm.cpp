// Holy equipment at the server.
#include <random>

#include "core/require.h"
#include "game/shen_wei/api.h"
#include "net/messages/general_cmd.h"
#include "realm/forge.h"
#include "realm/item_made.h"
#include "realm/people.h"
#include "realm/worn_pieces.h"

namespace {

constexpr int kLines = 4, kPlaces = 8, kTiger = 2, kBird = 3;
struct HolyPieces {
  WornPieces<std::pair<int, int>> worn;  // by line and place
};

int LineOf(int type) {
  return ItemKinds::GetIsHolyEquip(type)    ? 1
         : ItemKinds::GetIsHolyTiger(type)  ? 2
         : ItemKinds::GetIsHolyBird(type)   ? 3
         : ItemKinds::GetIsHolyTurtle(type) ? 4
                                            : 0;
}

void Tell(Player& player, int64_t role_id, const HolyPieces& pieces) {
  Body body{LL(role_id)};
  for (int line = 1; line <= kLines; ++line)
    for (int pos = 1; pos <= kPlaces; ++pos) {
      const ItemPtr worn = pieces.worn.At({line, pos});
      body.Add(UShort(worn ? int(worn->item_id) : 0));
      if (line != kTiger) continue;
      body.Add(UChar(worn ? int(worn->holyTigerAttr.size()) : 0));
      if (worn)
        for (int id : worn->holyTigerAttr) body.Add(UChar(id));
    }
  player.Send(GeneralCmd::HolyEquipList, body);
}

void TellMine(Player& player) {
  const HolyPieces& mine = player.Get<HolyPieces>();
  Tell(player, player.role_id, mine);
  Value attrs = Value::NewTable();
  int& suit = player.Get<AllLevels>().of_line["HolyEquip"][{}];
  for (int line = 1; line <= kLines; ++line) {
    int count = 0, lowest = 99;
    for (const auto& [place, item] : mine.worn) {
      if (place.first != line) continue;
      const Value row = ItemRow(int(item->item_id));
      AddAttrs(attrs, row["staitcAttrs"]);
      for (int id : item->holyTigerAttr)
        AddAttrs(attrs, Value::List({Cfg("HolyEquipCfg")["tiger"]["attrs"][id]}));
      lowest = std::min(lowest, int(row["stype"].Int()));
      ++count;
    }
    if (count == kPlaces) AddAttrs(attrs, Cfg("HolyEquipCfg")["suits"][line][lowest]["props"]);
    if (line == 1) suit = count == kPlaces ? lowest : 0;
  }
  Gives(player, "HolyEquip", attrs);
  int& bird = player.Get<AllLevels>().of_line["HolyBird"][{}];
  bird = 0;
  for (const auto& [place, item] : mine.worn)
    if (place.first == kBird) bird += int(ItemRow(int(item->item_id))["stype"].Int());
}

// Better pieces of the tiger have learnt some attributes of their own, each by its luck.
void Roll(const ItemPtr& item) {
  constexpr size_t kMost = 5;
  const Value cfg = Cfg("HolyEquipCfg")["tiger"];
  if (StageOf(item) < cfg["minStage"].Int()) return;
  std::minstd_rand random(uint32_t(item->series.Number()) + 1);
  random();
  const size_t count = 1 + random() % kMost;
  while (item->holyTigerAttr.size() < count)
    item->holyTigerAttr.push_back(int(random() % cfg["attrs"].Count()) + 1);
}
const ItemMade tigers{ItemKinds::GetIsHolyTiger, &Roll};

void Wear(Player& player, MsgReader& in) {
  const int line = in.UChar();
  const Series series = in.Read<Series>();
  const ItemPtr item = FindItem(player, series);
  if (!item || !line || LineOf(item->type) != line) return;
  const int pos = int(ItemRow(int(item->item_id))["suitId"].Int());
  player.Get<HolyPieces>().worn.Wear(player, {line, pos}, item);
  TellMine(player);
}

void Browse(Player& player, MsgReader& in) {
  const int64_t role_id = in.LL();
  Person* who = People::Find(player, role_id);
  if (!who) return;
  HolyPieces& pieces = who->Get<HolyPieces>();
  if (who->is_townsman && pieces.worn.empty())
    for (int line = 1; line <= kLines; ++line)
      for (int pos = 1; pos <= kPlaces; ++pos)
        pieces.worn[{line, pos}] =
            MakeItem(player, int(Cfg("HolyEquipCfg")["first"][line].Int()) + kPlaces * (pos % 2) + pos - 1);
  Tell(player, role_id, pieces);
}

const Answers answers =
    Answers(ProtocolIDConst::General)
        .Enter(&TellMine)
        .On(GeneralCmd::HolyEquipWear, &Wear)
        .On(GeneralCmd::HolyEquipOff,
            [](Player& player, MsgReader& in) {
              const int line = in.UChar(), pos = in.UChar();
              if (player.Get<HolyPieces>().worn.TakeOff(player, {line, pos})) TellMine(player);
            })
        .On(GeneralCmd::HolyEquipBrowse, &Browse)
        .News("HolyBirdChoose", "param", {{"slot", 1}, {"page", "Role#HoleEquip#Dragon"}});

const ShenWeiMeasure stars{ShenWeiQuest::HolyStars, [](Player& player, int64_t) {
                             int64_t sum = 0;
                             for (const auto& [place, piece] : player.Get<HolyPieces>().worn)
                               sum += StageOf(piece);
                             return sum;
                           }};

}  // namespace
