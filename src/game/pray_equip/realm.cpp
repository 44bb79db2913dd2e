// Blessed equipment at the server.
#include "core/require.h"
#include "realm/worn_pieces.h"

namespace {

constexpr int kPlaces = 5;
struct Blessed {
  WornPieces<int> worn;
};

void TellGains(Player& player) {
  const auto& worn = player.Get<Blessed>().worn;
  Value attrs = Value::NewTable();
  for (const auto& [place, item] : worn) AddAttrs(attrs, ItemRow(item->item_id)["staitcAttrs"]);
  if (worn.size() == kPlaces) AddAttrs(attrs, Cfg("PrayerSuitConfig")["props"]);
  Gives(player, "PrayEquip", attrs);
  const bool is_whole = worn.size() == kPlaces;
  player.Get<Passives>().of_line["PrayEquip"] = {
      {.on = Passive::Struck, .rate = is_whole ? 100. : 0, .heals = 20, .pause = 60, .below = 30}};
}

void Wear(Player& player, MsgReader& in) {
  const ItemPtr item = FindItem(player, in.Read<Series>());
  if (!item || item->type != ItemKinds::itPrayEquip) return;
  const int place = int(ItemRow(item->item_id)["suitId"].Int());
  if (!player.Get<Blessed>().worn.try_emplace(place, item).second) return;
  TakeOut(player, item->series);
  player.Send(8, UChar(place), UInt(int(item->item_id)));
  TellGains(player);
}

void TakeOff(Player& player, MsgReader& in) {
  const int place = in.Char();
  if (!player.Get<Blessed>().worn.TakeOff(player, place)) return;
  player.Send(8, UChar(place), UInt(0));
  TellGains(player);
}

const Answers answers = Answers(ProtocolIDConst::GodWeapon)
                            .Enter([](Player& player) {
                              const auto& worn = player.Get<Blessed>().worn;
                              Body body{UChar(int(worn.size()))};
                              for (const auto& [place, item] : worn)
                                body.Add(Body(UChar(place), UInt(int(item->item_id))));
                              player.Send(7, body);
                              TellGains(player);
                            })
                            .On(8, &Wear)
                            .On(9, &TakeOff)
                            .News("PrayEquipChoose", "param", {{"slot", 1}, {"page", "Active#PrayEquip"}});

}  // namespace
