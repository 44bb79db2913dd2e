// Golden equipment at the server: the pieces, the soul stones in them, and the levels of the slots.
#include "core/format.h"
#include "core/growth.h"
#include "core/require.h"
#include "net/read_list.h"
#include "realm/forge.h"
#include "realm/people.h"

using enum ItemKinds::ItemType;

namespace {

constexpr int kSlots = 10, kHoles = 4;

struct Golden {
  std::map<int, int> worn = {{1, 6501}};                  // items, by slot; everybody has the first one
  std::map<std::pair<int, int>, std::vector<int>> souls;  // items, by the kind of piece and its slot
  List<int> levels = List<int>(kSlots);
  uint32_t luck = 1;
};

Value Levels(const char* name, int slot) {
  return Require("scripts/config/server/config/equipSynthesis/" + Format(name, {slot - 1}))[1];
}
int StageOf(int item_id) { return int(ItemRow(item_id)["stype"].Int()); }

void TellGains(Player& player) {
  const Golden& golden = player.Get<Golden>();
  const Value cfg = Cfg("GoldenEquipSystemCfg");
  Value attrs = Value::NewTable();
  for (const auto& [slot, item_id] : golden.worn) {
    AddAttrs(attrs, ItemRow(item_id)["staitcAttrs"]);
    AddAttrs(attrs, Levels("GoldEquipStrongAttrs/EquipSlot%dStrongAttrsCfg", slot)[golden.levels[slot]]);
  }
  for (const auto& [piece, stones] : golden.souls)
    for (int item_id : stones) AddAttrs(attrs, ItemRow(item_id)["staitcAttrs"]);
  auto add_suit = [&](const Value& slots, const Value& rows) {
    int lowest = 99;
    for (const Value& slot : slots) {
      const auto found = golden.worn.find(int(slot.Int()));
      lowest = std::min(lowest, found == golden.worn.end() ? 0 : StageOf(found->second));
    }
    AddAttrs(attrs, rows[lowest]["property"]);
    return lowest;
  };
  player.Get<AllLevels>().of_line["GoldenEquip"][{}] = add_suit(cfg["allPos"], cfg["skillSuits"]);
  for (const char* half : {"attackSuits", "defenseSuits"}) add_suit(cfg[half]["pos"], cfg[half]["suits"]);
  int weakest = 99;
  for (int level : golden.levels) weakest = std::min(weakest, level);
  AddAttrs(attrs, GetReached(Cfg("GoldEquipStronogCfg")["strongSuitAttrs"], weakest)["props"]);
  Gives(player, "GoldenEquip", attrs);
}

// --- the pieces ---

bool Takes(int slot, int type) {
  constexpr int kTypes[] = {itGoldenEquipWeapon,   itGoldenEquipDress,    itGoldenEquipBracelet,
                            itGoldenEquipRing,     itGoldenEquipGirdle,   itGoldenEquipHelmet,
                            itGoldenEquipNecklace, itGoldenEquipBracelet, itGoldenEquipRing,
                            itGoldenEquipShoes};
  return slot >= 1 && slot <= kSlots && kTypes[slot - 1] == type;
}

void Put(Player& player, int slot, int item_id) {
  auto& worn = player.Get<Golden>().worn;
  if (item_id)
    worn[slot] = item_id;
  else
    worn.erase(slot);
  player.Send(8, UChar(slot), UInt(item_id));
  TellGains(player);
}

void Wear(Player& player, MsgReader& in) {
  const Series series = in.Read<Series>();
  const int slot = in.Char();
  const ItemPtr item = FindItem(player, series);
  if (!item || !Takes(slot, item->type)) return;
  TakeOut(player, series);
  const auto& worn = player.Get<Golden>().worn;
  if (const auto before = worn.find(slot); before != worn.end())
    PutIn(player, MakeItem(player, before->second), 1);
  Put(player, slot, int(item->item_id));
}

void TakeOff(Player& player, MsgReader& in) {
  const int slot = in.Char();
  const auto& worn = player.Get<Golden>().worn;
  const auto found = worn.find(slot);
  if (found == worn.end() || !HasRoom(player, {{"count", 1}})) return;
  PutIn(player, MakeItem(player, found->second), 1);
  Put(player, slot, 0);
}

void Raise(Player& player, MsgReader& in) {
  const int slot = in.Char(), place = in.Char();
  const auto& worn = player.Get<Golden>().worn;
  const auto found = worn.find(slot);
  const Value row = Cfg("GoldenEquipSystemCfg")["upGrade"][slot][place];
  if (found == worn.end() || row["needTakeOnItem"].Int() != found->second || !Pay(player, row["consume"]))
    return;
  Put(player, slot, int(row["itemId"].Int()));
}

void Melt(Player& player, MsgReader& in) {
  for (int count = in.Char(); count > 0; --count) {
    const ItemPtr item = FindItem(player, in.Read<Series>());
    if (!item) continue;
    for (const Value& row : Cfg("GoldenEquipSystemCfg")["decEquip"]) {
      const Value gains =
          row["itemType"].Int() == item->type ? row["stage"][StageOf(int(item->item_id)) - 1] : Value();
      if (!gains) continue;
      TakeOut(player, item->series);
      Give(player, gains);
    }
  }
}

void Exchange(Player& player, MsgReader& in) {
  in.Char();  // there is one kind
  const Value row = Cfg("GoldenEquipSystemCfg")["exchange"][in.Char()],
              piece{{"id", row["itemId"]}, {"count", 1}};
  if (!row || !HasRoom(player, piece) || !Pay(player, row["consume"])) return;
  Give(player, piece);
  player.Send(10, UChar(0));
}

// --- soul stones ---

void Inlay(Player& player, MsgReader& in) {
  const int type = in.Char(), slot = in.Char(), hole = in.Char();
  const ItemPtr stone = FindItem(player, in.Read<Series>());
  if (type < 1 || type > 2 || hole < 1 || hole > kHoles || (stone && stone->type != itHolySoul)) return;
  std::vector<int>& stones = player.Get<Golden>().souls[{type, slot}];
  stones.resize(kHoles);
  int& there = stones[size_t(hole) - 1];
  if (!stone && (!there || !HasRoom(player, {{"count", 1}}))) return;
  if (stone) ChangeCount(player, stone, stone->num - 1);
  if (const int before = std::exchange(there, stone ? int(stone->item_id) : 0))
    Give(player, {{"type", 0}, {"id", before}, {"count", 1}}, 1);
  player.Send(16, UChar(type), UChar(slot), UChar(hole), UInt(there));
  TellGains(player);
}

void Mix(Player& player, Name key, int item_id) {
  for (const Value& row : Cfg("GoldenEquipSystemCfg")["shengHunCom"]) {
    if (row[key].Int() != item_id) continue;
    if (!Pay(player, {{"type", 0}, {"id", row["needItemId"]}, {"count", row["needCount"]}})) return;
    Give(player, {{"type", 0}, {"id", row["nItemId"]}, {"count", 1}});
    return player.Send(17);
  }
}

// --- for whoever looks at it ---

Golden& GetGolden(Person& who) {
  Golden& golden = who.Get<Golden>();
  if (who.is_townsman && golden.worn.size() == 1) {
    const Value first = Cfg("GoldenEquipSystemCfg")["firstItem"];
    for (int slot = 1; slot <= kSlots; ++slot) golden.worn[slot] = int(first[slot].Int()) + 2;
    golden.souls[{2, 1}] = {6602, 6601, 0, 0};
    for (int slot = 1; slot <= kSlots; ++slot) golden.levels.Set(slot, 5);
  }
  return golden;
}

Body Pieces(const Golden& golden) {
  Body body{UChar(int(golden.worn.size()))};
  for (const auto& [slot, item_id] : golden.worn) body.Add(Body(UChar(slot), UInt(item_id)));
  return body;
}
Body Souls(const Golden& golden) {
  Body body{UChar(int(golden.souls.size()))};
  for (const auto& [piece, stones] : golden.souls)
    body.Add(UChar(piece.first), UChar(piece.second), WriteList<UInt>(stones));
  return body;
}
Body Strengths(const Golden& golden) { return WriteList<UShort>(golden.levels); }

template <class F>
auto Describe(int answer, F write) {
  return [=](Player& player, Person& who) { player.Send(answer, UInt(who.id), write(GetGolden(who))); };
}

const Answers answers =
    Answers(ProtocolIDConst::Samsara)
        .Enter([](Player& player) {
          player.Send(9, Pieces(player.Get<Golden>()));
          player.Send(14, Souls(player.Get<Golden>()));
          TellGains(player);
        })
        .On(7, &Wear)
        .On(8, &TakeOff)
        .On(9, &Raise)
        .On(10, &Exchange)
        .On(11, Describe(11, &Pieces))
        .On(13,
            [](Player& player, MsgReader& in) {
              if (const ItemPtr stone = FindItem(player, in.Read<Series>()))
                Mix(player, "needItemId", int(stone->item_id));
            })
        .On(14, &Inlay)
        .On(15, &Melt)
        .On(16, Describe(15, &Souls))
        .On(17, [](Player& player, MsgReader& in) { Mix(player, "nItemId", int(in.UInt())); })
        .News("GoldenEquipChoose", "param", {{"slot", 1}, {"page", "Role#RoleInfoList#GoldenEquip"}})
        .News("GoldenEquipChooseSoul", "param", {{"type", 2}, {"slot", 1}, {"hole", 1}});

// --- strengthening ---

void Strengthen(Player& player, MsgReader& in) {
  Golden& golden = player.Get<Golden>();
  const int slot = in.UChar(), level = golden.levels[slot] + 1;
  const bool buys = in.UChar();
  if (!golden.worn.contains(slot)) return;
  const Value row = Levels("GoldEquipStrongConsume/StrongConsume%d", slot)[level];
  const int64_t diamonds = buys ? Cfg("GoldEquipStronogCfg")["buyItem"]["count"].Int() : 0;
  if (!row || !Pay(player, row["consume"], diamonds)) return;
  golden.luck = golden.luck * 1103515245 + 12345;
  const bool done = int(golden.luck >> 16) % 100 < row["showRate"].Int();
  if (done) golden.levels.Set(slot, level);
  player.Send(51, UChar(slot), UShort(golden.levels[slot]), UChar(int(done)));
  TellGains(player);
}

const Answers strengthening =
    Answers(ProtocolIDConst::Equip)
        .Enter([](Player& player) { player.Send(50, Strengths(player.Get<Golden>())); })
        .On(52, &Strengthen)
        .On(53, Describe(52, &Strengths));

}  // namespace
