// The beasts of destiny at the server.
#include "core/global_func.h"
#include "core/require.h"
#include "game/shen_wei/api.h"
#include "realm/people.h"
#include "realm/worn_pieces.h"

namespace {

constexpr int kBeasts = 4;
struct Beast {
  int level = 0;
  WornLines worn;
  bool has_failed = false;
};
struct Beasts {
  std::array<Beast, kBeasts + 1> all;
  Beasts() { all[1].level = 21, all[2].level = 11, all[3].level = 1; }
};

Value FateCfg(const std::string& name) {
  return Require("scripts/config/server/config/SubSystem/FateConfig/" + name)[1];
}
Value BeastCfg(int beast) { return FateCfg("Fate" + std::to_string(beast)); }

// Usual equipment may carry the mark of a beast, whose level raises what the piece gives.
void AddMarks(Player& player, Value& attrs) {
  for (const auto& [place, item] : player.Get<Worn>().items) {
    if (!item->destiny) continue;
    for (const Value& attr : Cfg("FateRandomPropCfg")["FateProps"][item->destiny]["propList"])
      if (attr["nId"].Int() == item->destiny_att1 || attr["nId"].Int() == item->destiny_att2)
        AddAttrs(attrs, Value::List({attr}));
    const int level = player.Get<Beasts>().all[size_t(item->destiny)].level;
    const double rate = BeastCfg(item->destiny)["allLev"][level]["addRate"].Num() / 100;
    const Value added = ItemRow(item->item_id)["staitcAttrs"].Copy();
    for (Value attr : added) attr.Set("value", std::ceil(attr["value"].Num() * rate));
    AddAttrs(attrs, added);
  }
}

// Whole sets of gods have a skill, by beast; their stage says how often it works.
void LearnSkills(Player& player) {
  constexpr Passive kSkills[] = {{},
                                 {.percent = 50},
                                 {.pierces = 100},
                                 {.on = Passive::Falls, .heals = 30, .pause = 60},
                                 {.on = Passive::Struck, .percent = 50}};
  std::vector<Passive>& skills = player.Get<Passives>().of_line["Destiny"];
  skills.clear();
  for (int b = 1; b <= kBeasts; ++b)
    if (const int stage = player.Get<Beasts>().all[size_t(b)].worn.GetStage(2)) {
      skills.push_back(kSkills[b]);
      skills.back().rate = GlobalFunc::GetSuitSkillCfgByType(b + 1)["levelList"][stage]["data"][1].Num();
    }
}

void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (int b = 1; b <= kBeasts; ++b) {
    const Beast& beast = player.Get<Beasts>().all[size_t(b)];
    if (beast.level) AddAttrs(attrs, BeastCfg(b)["allLev"][beast.level]["props"]);
    beast.worn.AddGains(attrs, BeastCfg(b));
  }
  AddMarks(player, attrs);
  Gives(player, "Destiny", attrs);
  LearnSkills(player);
}

void Describe(Body& body, const Beasts& beasts) {
  body.Add(Char(kBeasts));
  for (int b = 1; b <= kBeasts; ++b) {
    const Beast& beast = beasts.all[size_t(b)];
    body.Add(Short(beast.level));
    body.Add(Char(int(beast.worn.size())));
    for (const auto& [place, item] : beast.worn) {
      body.Add(Short(int(item->item_id)));
      body.Add(Char(int(item->is_bind)));
      body.Add(Char(place.first));
      body.Add(Char(place.second));
    }
  }
}

void Tell(Player& player) {
  Body body;
  Describe(body, player.Get<Beasts>());
  player.Send(1, body);
  TellGains(player);
}

const OnWear marks{&TellGains};

// The last star of a stage needs a second try, which costs nothing more.
void LevelUp(Player& player, MsgReader& in) {
  const int b = in.Char();
  const bool diamonds = in.Char();
  if (b < 1 || b > kBeasts) return;
  Beast& beast = player.Get<Beasts>().all[size_t(b)];
  const Value cfg = BeastCfg(b), next = cfg["allLev"][beast.level + 1];
  if (!next) return;
  if ((beast.level + 1) % 10 == 0 && !std::exchange(beast.has_failed, !beast.has_failed)) {
    player.Send(2, Char(0));
    return;
  }
  const Value price{{"type", 0}, {"id", cfg["nItemId"]}, {"count", next["needCount"]}};
  if (!Pay(player, price, diamonds ? cfg["needZs"].Int() : 0)) return;
  player.Send(2, Char(1), Char(b), Short(++beast.level));
  TellGains(player);
}

void TellPlace(Player& player, int b, int line, int pos) {
  const ItemPtr item = player.Get<Beasts>().all[size_t(b)].worn.At({line, pos});
  player.Send(6, Char(b), Char(line), Char(pos), Short(item ? int(item->item_id) : 0),
              Char(item ? int(item->is_bind) : 0));
  TellGains(player);
}

void Wear(Player& player, MsgReader& in) {
  const int b = in.UChar(), line = in.UChar();
  const ItemPtr item = FindItem(player, in.Read<Series>());
  if (!item || b < 1 || b > kBeasts || line < 1 || line > WornLines::kLines ||
      item->type != ItemKinds::itFateItem1 + (line - 1) * kBeasts + b - 1)
    return;
  Beast& beast = player.Get<Beasts>().all[size_t(b)];
  const Value row = ItemRow(item->item_id);
  if ((row["stype"].Int() - 1) * 10 >= beast.level) return;
  const int pos = int(row["suitId"].Int());
  beast.worn.Wear(player, {line, pos}, item);
  TellPlace(player, b, line, pos);
}

void TakeOff(Player& player, MsgReader& in) {
  const int b = in.UChar(), line = in.UChar(), pos = in.UChar();
  if (b < 1 || b > kBeasts) return;
  if (player.Get<Beasts>().all[size_t(b)].worn.TakeOff(player, {line, pos})) TellPlace(player, b, line, pos);
}

void Compound(Player& player, MsgReader& in) {
  const int b = in.UChar(), line = in.UChar(), pos = in.UChar(), stage = in.UChar();
  if (b < 1 || b > kBeasts || line < 1 || line > WornLines::kLines) return;
  const std::string table = "FateCombin/" + std::string(line == 1 ? "FateEquip" : "GodFateEquip");
  const Value cfg = FateCfg(table + std::to_string(b)), chains = (line == 1 ? cfg[1] : cfg)["allPos"];
  Beast& beast = player.Get<Beasts>().all[size_t(b)];
  for (const Value& recipe : chains[pos]) {
    if (ItemRow(int(recipe["nItemId"].Int()))["stype"].Int() != stage) continue;
    const bool can = beast.level >= recipe["needLev"].Int() && beast.worn.Make(player, line, pos, recipe);
    if (can && recipe["needTakeOnItem"].Int()) TellPlace(player, b, line, pos);
    player.Send(7, Char(can), Short(0), Short(0));
  }
}

void Browse(Player& player, Person& who) {
  Beasts& beasts = who.Get<Beasts>();
  if (who.is_townsman && beasts.all[1].worn.empty())
    for (int pos = 1; pos <= 4; ++pos)
      beasts.all[1].worn[{1, pos}] =
          MakeItem(player, int(FateCfg("FateCombin/FateEquip1")[1]["allPos"][pos][1]["nItemId"].Int()));
  Body body{UInt(who.id)};
  Describe(body, beasts);
  player.Send(8, body);
}

const Answers answers = Answers(ProtocolIDConst::Destiny)
                            .Enter(&Tell)
                            .On(2, &LevelUp)
                            .On(5, &Wear)
                            .On(6, &TakeOff)
                            .On(7, &Compound)
                            .On(8, &Browse)
                            .News("DestinyEquip", "param", {{"slot", 1}, {"page", "Destiny#Dragon"}})
                            .News("DestinySuit", "param", {{"page", "Destiny#Dragon"}});

[[maybe_unused]] const bool tells_progress = [] {
  for (int beast = 1; beast <= kBeasts; ++beast) {
    ShenWeiMeasure(ShenWeiQuest::Dragon + beast - 1, [beast](Player& player, int64_t) {
      return player.Get<Beasts>().all[size_t(beast)].level;
    });
    for (int line = 1; line <= WornLines::kLines; ++line)
      ShenWeiMeasure(ShenWeiQuest::DragonPieces + (line - 1) * kBeasts + beast - 1,
                     [=](Player& player, int64_t stage) {
                       return player.Get<Beasts>().all[size_t(beast)].worn.Count(line, stage);
                     });
  }
  return true;
}();

}  // namespace
