// Flying swords at the server.
#include "core/global_func.h"
#include "core/list.h"
#include "core/require.h"
#include "net/read_list.h"
#include "realm/forge.h"

namespace {

constexpr int kSwords = 7, kPlaces = 6;

struct Swords {
  struct Sword {
    bool active = false;
    int lv = 0, quenched = 0;
    List<bool> open, skills;
  };
  List<Sword> list;
  int shown = 0, formation = 0;
};

Value CfgOf(int sword, const char* table) {
  return Require("scripts/config/server/config/SubSystem/FeiJian/" + std::string(table) +
                 std::to_string(sword))[1];
}
Value GetCfg(int sword) { return CfgOf(sword, "AllFeiJian/FeiJian"); }
Value GetQuenching(int sword) { return CfgOf(sword, "FeiJianCuiLian/FeiJianCuiLian"); }

bool IsOpen(Player& player, int sword, int pos) { return player.Get<Swords>().list[sword].open[pos]; }

const PieceLine pieces{.sys = ProtocolIDConst::Mount,
                       .name = "Sword",
                       .lines = kSwords,
                       .slots = kPlaces,
                       .up = 14,
                       .wear = 15,
                       .all = 18,
                       .one = 17,
                       .done = 19,
                       .cfg = &GetCfg,
                       .head = [](Player& player) { return Body(UChar(player.Get<Swords>().shown)); },
                       .about =
                           [](Player& player, int sword) {
                             const Swords::Sword& mine = player.Get<Swords>().list[sword];
                             return Body(UChar(mine.active), UChar(mine.lv));
                           },
                       .of_slot = &IsOpen,
                       .is_open = &IsOpen};

// What the swords give beside their pieces. The levels of the formation and of quenching make their own attributes count for more.
void TellGains(Player& player) {
  const Swords& mine = player.Get<Swords>();
  const Value formation = Cfg("SupremeJianZhenCfg")["allLev"][mine.formation];
  Value attrs = Value::NewTable();
  AddAttrs(attrs, formation["props"]);
  int& total = player.Get<AllLevels>().of_line["Swords"][{}] = 0;
  for (int sword = 1; sword <= kSwords; ++sword) {
    const Swords::Sword& each = mine.list[sword];
    total += each.lv;
    const Value quenching = GetQuenching(sword), level = quenching["allLev"][each.quenched];
    const double rate = 1 + (formation["addRate"].Num() + level["addrate"].Num()) / 10000;
    for (const Value& attr : GetCfg(sword)["allLev"][each.lv]["props"]) {
      Value more = attr.Copy();
      more.Set("value", std::floor(attr["value"].Num() * rate));
      attrs.Push(more);
    }
    AddAttrs(attrs, level["props"]);
    for (int skill = 1; skill <= int(each.skills.Count()); ++skill)
      if (each.skills[skill]) AddAttrs(attrs, quenching["skillProp"][skill]["props"]);
  }
  Gives(player, "SwordLevels", attrs);
  for (const Value& skill : Cfg("SupremeJianZhenCfg")["skillCfg"]) {
    if (skill["needLev"].Int() > mine.formation) break;
    const Value buff = GlobalFunc::GetBuffCfg(int(skill["nBuffId"].Int()));
    player.Get<Passives>().of_line["SwordFormation"] = {{.rate = skill["rate"].Num(),
                                                         .percent = buff["value"].Num() / 100,
                                                         .lasts = buff["times"].Num(),
                                                         .pause = skill["cd"].Num()}};
  }
}

void TellQuenching(Player& player) {
  Body body{Char(kSwords)};
  for (int sword = 1; sword <= kSwords; ++sword) {
    const Swords::Sword& mine = player.Get<Swords>().list[sword];
    body.Add(Int(mine.quenched), WriteList<Char>(mine.skills));
  }
  player.Send(27, body);
}

void Activate(Player& player, MsgReader& in) {
  const int sword = in.Char();
  if (sword < 1 || sword > kSwords || player.Get<Swords>().list[sword].active) return;
  player.Get<Swords>().list.At(sword).active = true;
  player.Send(22, UChar(sword));
}

void Raise(Player& player, MsgReader& in) {
  const int sword = in.Char();
  const bool diamonds = in.Char();
  if (!player.Get<Swords>().list[sword].active) return;
  Swords::Sword& mine = player.Get<Swords>().list.At(sword);
  const Value cfg = GetCfg(sword), next = cfg["allLev"][mine.lv + 1];
  if (!next || !Pay(player, next["consume"], diamonds ? cfg["buyItem"]["count"].Int() : 0)) return;
  player.Send(24, UChar(sword), UChar(++mine.lv));
  TellGains(player);
}

void Unlock(Player& player, MsgReader& in) {
  const int sword = in.Char(), pos = in.Char();
  const Swords::Sword& mine = player.Get<Swords>().list[sword];
  if (!mine.active || pos < 1 || pos > kPlaces || mine.lv < Cfg("FeiJianCfg")["posLimit"][pos].Int()) return;
  player.Get<Swords>().list.At(sword).open.Set(pos, true);
  player.Send(23, UChar(sword), UChar(pos));
}

void Show(Player& player, MsgReader& in) {
  const int sword = in.Char();
  if (sword && pieces.GetStage(player, sword) < GetCfg(sword)["skillStart"].Int(1)) return;
  player.Get<Swords>().shown = sword;
  player.SetAttr(OBJ_ATTR::ACTOR_MOUNT_APPEARANCE, sword ? GetCfg(sword)["appearId"].Num() : 0);
  player.Send(21, UChar(sword));
}

void Quench(Player& player, MsgReader& in) {
  const int sword = in.Char();
  if (sword < 1 || sword > kSwords) return;
  Swords::Sword& mine = player.Get<Swords>().list.At(sword);
  const Value next = GetQuenching(sword)["allLev"][mine.quenched + 1];
  if (!next || !Pay(player, next["consume"])) return;
  player.Send(25, Char(sword), Int(++mine.quenched));
  TellGains(player);
}

void ActivateSkill(Player& player, MsgReader& in) {
  const int sword = in.Char(), skill = in.Char();
  if (sword < 1 || sword > kSwords) return;
  Swords::Sword& mine = player.Get<Swords>().list.At(sword);
  const Value row = GetQuenching(sword)["skillProp"][skill];
  if (!row || mine.skills[skill] || mine.quenched < row["needLev"].Int() ||
      pieces.GetStage(player, sword) < row["limitEquiplv"].Int())
    return;
  mine.skills.Set(skill, true);
  player.Send(26, Char(sword), Char(skill));
  TellGains(player);
}

void RaiseFormation(Player& player, MsgReader&) {
  int& level = player.Get<Swords>().formation;
  const Value next = Cfg("SupremeJianZhenCfg")["allLev"][level + 1];
  if (!next || !Pay(player, next["consume"])) return;
  player.Send(30, UShort(++level));
  TellGains(player);
}

const Answers answers = pieces.Answer()
                            .Enter([](Player& player) {
                              player.Send(29, UShort(player.Get<Swords>().formation));
                              TellQuenching(player);
                            })
                            .On(16, &Show)
                            .On(17, &Raise)
                            .On(18, &Activate)
                            .On(19, &Unlock)
                            .On(20, &Quench)
                            .On(21, &ActivateSkill)
                            .On(22, &RaiseFormation)
                            .News("SwordChoose", "param", {{"slot", 1}, {"page", "Sword#Common#MW"}})
                            .News("SwordActive", "active", {{"slot", 1}})
                            .News("SwordQuenchSkill", "info", {{"slot", 1}, {"index", 1}});

}  // namespace
