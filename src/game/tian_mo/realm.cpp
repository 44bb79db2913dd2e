// Heavenly demons at the server.
#include "core/list.h"
#include "core/require.h"
#include "realm/worn_line.h"

namespace {

constexpr int kOrbs = 5, kPlaces = 6, kTop = 10;

struct Ladder {
  int layer = 1;
  List<int> levels;
  WornPieces<int> worn;
};

Value GetCfg() { return Cfg("TianMoSystemConfig"); }

void TellGains(Player& player) {
  const Ladder& ladder = player.Get<Ladder>();
  Value attrs = Value::NewTable();
  for (int orb = 1; orb <= kOrbs; ++orb)
    AddTimes(attrs, GetCfg()["slotAttrs"][orb], (ladder.layer - 1) * kTop + ladder.levels[orb]);
  int lowest = ladder.worn.size() == kPlaces ? 99 : 0;
  for (const auto& [place, item] : ladder.worn) {
    const Value row = ItemRow(item->item_id);
    AddTimes(attrs, row["staitcAttrs"],
             1 + GetCfg()["equipUpStar"][int(item->fuseLv)]["AttrInc"].Num() / 100);
    lowest = std::min(lowest, int(row["stype"].Int()));
  }
  if (lowest) AddAttrs(attrs, GetCfg()["suitAttrs"][lowest]["props"]);
  Gives(player, "TianMo", attrs);
  Passive skill{.rate = 0};
  for (const Value& row : GetCfg()["suitSkill"])
    if (row["nStage"].Int() <= ladder.layer)
      skill = {.rate = row["nRate"].Num(), .points = row["nValue"].Num(), .pause = row["nCd"].Num()};
  player.Get<Passives>().of_line["TianMo"] = {skill};
}

Body Describe(int place, const ItemPtr& item) {
  return Body(UChar(place), UShort(int(item->item_id)), UChar(int(item->fuseLv)));
}

void TellLayer(Player& player) {
  const Ladder& ladder = player.Get<Ladder>();
  Body body{UChar(ladder.layer), UChar(kOrbs)};
  for (int orb = 1; orb <= kOrbs; ++orb) body.Add(UChar(ladder.levels[orb]));
  player.Send(22, body);
}

void Tell(Player& player) {
  const Ladder& ladder = player.Get<Ladder>();
  TellLayer(player);
  Body body{UChar(int(ladder.worn.size()))};
  for (const auto& [place, item] : ladder.worn) body.Add(Describe(place, item));
  player.Send(21, body);
  TellGains(player);
}

void Wear(Player& player, MsgReader& in) {
  const int place = in.UChar();
  const ItemPtr item = FindItem(player, in.Read<Series>());
  if (!item || item->type != ItemKinds::itTianMo || ItemRow(item->item_id)["suitId"].Int() != place) return;
  player.Get<Ladder>().worn.Wear(player, place, item);
  player.Send(20, Describe(place, item));
  TellGains(player);
}

void AddStar(Player& player, MsgReader& in) {
  const int place = in.UChar();
  const ItemPtr item = player.Get<Ladder>().worn.At(place);
  if (!item) return;
  const Value next = GetCfg()["equipUpStar"][int(item->fuseLv) + 1];
  if (!next || !Pay(player, next["consume"])) return;
  item->fuseLv = item->fuseLv + 1;
  player.Send(20, Describe(place, item));
  player.Send(25);
  TellGains(player);
}

// The orbs rise in turns. When all are full the next layer begins, with empty ones.
void Climb(Player& player, MsgReader&) {
  Ladder& ladder = player.Get<Ladder>();
  int steps = 0;
  for (int orb = 1; orb <= kOrbs; ++orb) steps += ladder.levels[orb];
  if (steps == kOrbs * kTop || !Pay(player, GetCfg()["layerConsume"][ladder.layer])) return;
  const int orb = steps % kOrbs + 1;
  ladder.levels.Set(orb, ladder.levels[orb] + 1);
  if (steps + 1 == kOrbs * kTop && ladder.layer < GetCfg()["layers"].Int()) {
    ++ladder.layer;
    ladder.levels = {};
    TellLayer(player);
  }
  player.Send(23, UChar(orb), UChar(ladder.levels[orb]));
  TellGains(player);
}

const Answers answers = Answers(ProtocolIDConst::GodWeapon)
                            .Enter(&Tell)
                            .On(17, &Wear)
                            .On(18, &AddStar)
                            .On(19, &Climb)
                            .News("TianMoChoose", "param", {{"slot", 1}, {"page", "XinMo#TianMo"}});

}  // namespace
