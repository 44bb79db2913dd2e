// Flying swords at the local server.
#include "core/global_func.h"
#include "core/require.h"
#include "game/sword/commands.h"
#include "realm/forge.h"

namespace {

using SwordCmd::kPlaces;
constexpr int kSwords = 7;

// What the server keeps of a player's swords; the levels of worn pieces are kept by the piece line
// instead. Swords, places and skills count from 1, and shown is 0 while none is displayed. Nothing
// fills the list in advance, so a sword without an entry reads as inactive and at level 0.
struct Swords {
  struct Sword {
    bool active = false;
    int lv = 0, quenched = 0;
    List<bool> open, skills;
  };
  List<Sword> list;
  int shown = 0, formation = 0;
};

// Reads the first entry of a table whose file name ends in the sword's number, such as FeiJian3
// for sword 3. A number without a module gives an empty value, which callers meet as a missing
// next level or row.
Value CfgOf(int sword, const char* table) {
  const std::string path =
      "scripts/config/server/config/SubSystem/FeiJian/" + std::string(table) + std::to_string(sword);
  return HasModule(path) ? Require(path)[1] : Value();
}
Value GetCfg(int sword) { return CfgOf(sword, "AllFeiJian/FeiJian"); }
Value GetQuenching(int sword) { return CfgOf(sword, "FeiJianCuiLian/FeiJianCuiLian"); }

bool IsOpen(Player& player, int sword, int pos) { return player.Get<Swords>().list[sword].open[pos]; }

// Declared ahead because pieces takes its address while its body reads pieces.
void Tell(Player& player);
const PieceLine pieces{.name = "Sword",
                       .lines = kSwords,
                       .slots = kPlaces,
                       .cmds = SwordCmd::kPieces,
                       .cfg = &GetCfg,
                       .tell = &Tell,
                       .is_open = &IsOpen};

void Tell(Player& player) {
  const Swords& mine = player.Get<Swords>();
  List<SwordCmd::Sword> all;
  for (int sword = 1; sword <= kSwords; ++sword) {
    // Swords are pushed in order from 1, so the entry just added has the sword's own number, and
    // At finds it below.
    all.Push({.sword = UChar(sword), .active = mine.list[sword].active, .level = UChar(mine.list[sword].lv)});
    for (int pos = 1; pos <= kPlaces; ++pos)
      all.At(sword).places.Push({IsOpen(player, sword, pos), UChar(pieces.GetLevels(player)[{sword, pos}])});
  }
  player.Send(SwordCmd::kAll, mine.shown, all);
}

// Updates the attributes from the swords without their pieces. The formation and quenching add a percentage to those of each sword's level.
void TellGains(Player& player) {
  const Swords& mine = player.Get<Swords>();
  const Value formation = Cfg("SupremeJianZhenCfg")["allLev"][mine.formation];
  Value attrs = Value::NewTable();
  AddAttrs(attrs, formation["props"]);
  // A reference to the stored total, set to 0 first: the sum is built anew on each call and
  // doesn't grow when nothing has changed.
  int& total = player.Get<AllLevels>().of_line["Swords"][{}] = 0;
  for (int sword = 1; sword <= kSwords; ++sword) {
    const Swords::Sword& each = mine.list[sword];
    total += each.lv;
    const Value quenching = GetQuenching(sword), level = quenching["allLev"][each.quenched];
    // Both rates are in ten-thousandths and are added, not multiplied. With 300 from the formation
    // and 200 from quenching the rate is 1.05, and a value of 250 becomes 262 after rounding down.
    const double rate = 1 + (formation["addRate"].Num() + level["addrate"].Num()) / 10000;
    for (const Value& attr : GetCfg(sword)["allLev"][each.lv]["props"]) {
      // Works on a copy, so that the configured value stays the base for the next call.
      Value more = attr.Copy();
      more.Set("value", std::floor(attr["value"].Num() * rate));
      attrs.Push(more);
    }
    // What quenching and its skills give by themselves is added as it stands, outside the rate.
    AddAttrs(attrs, level["props"]);
    for (int skill = 1; skill <= int(each.skills.Count()); ++skill)
      if (each.skills[skill]) AddAttrs(attrs, quenching["skillProp"][skill]["props"]);
  }
  SetLineAttrs(player, "SwordLevels", attrs);
  for (const Value& skill : Cfg("SupremeJianZhenCfg")["skillCfg"]) {
    // Rows must be sorted by needLev, as the first one out of reach ends the loop. Each row within
    // reach replaces the passive of the one before: with needs of 10, 20 and 30 and a formation at
    // 25, the second one stays.
    if (skill["needLev"].Int() > mine.formation) break;
    const Value buff = GlobalFunc::GetBuffCfg(int(skill["nBuffId"].Int()));
    player.Get<Passives>().of_line["SwordFormation"] = {{.rate = skill["rate"].Num(),
                                                         .percent = buff["value"].Num() / 100,
                                                         .lasts = buff["times"].Num(),
                                                         .pause = skill["cd"].Num()}};
  }
}

void TellQuenching(Player& player) {
  List<SwordQuenchCmd::Sword> all;
  for (int sword = 1; sword <= kSwords; ++sword) {
    const Swords::Sword& mine = player.Get<Swords>().list[sword];
    all.Push({Int(mine.quenched), Lot<bool, Char>(mine.skills)});
  }
  player.Send(SwordQuenchCmd::kAll, all);
}

// Costs nothing and works once for each sword. The gains needn't be told, since a sword can't have
// been raised before it is active and its level is still 0.
void Activate(Player& player, int sword) {
  if (sword < 1 || sword > kSwords || player.Get<Swords>().list[sword].active) return;
  player.Get<Swords>().list.At(sword).active = true;
  player.Send(SwordCmd::kActivated, sword);
}

void Raise(Player& player, int sword, int diamonds) {
  if (!player.Get<Swords>().list[sword].active) return;
  Swords::Sword& mine = player.Get<Swords>().list.At(sword);
  const Value cfg = GetCfg(sword), next = cfg["allLev"][mine.lv + 1];
  // Pay stands last so that nothing is taken when there is no next level. The price in diamonds is
  // passed on only if the client agreed to it; otherwise it is 0.
  if (!next || !Pay(player, next["consume"], diamonds ? cfg["buyItem"]["count"].Int() : 0)) return;
  player.Send(SwordCmd::kRaised, sword, ++mine.lv);
  TellGains(player);
}

void Unlock(Player& player, int sword, int pos) {
  const Swords::Sword& mine = player.Get<Swords>().list[sword];
  // The place is checked against its range before it is used to look up the level that it asks
  // for.
  if (!mine.active || pos < 1 || pos > kPlaces || mine.lv < Cfg("FeiJianCfg")["posLimit"][pos].Int()) return;
  player.Get<Swords>().list.At(sword).open.Set(pos, true);
  player.Send(SwordCmd::kUnlocked, sword, pos);
}

void Show(Player& player, int sword) {
  // 0 skips this test and takes the displayed sword away. Otherwise the worn pieces must have
  // reached the stage in skillStart, or stage 1 if the table names none.
  if (sword && pieces.GetStage(player, sword) < GetCfg(sword)["skillStart"].Int(1)) return;
  player.Get<Swords>().shown = sword;
  player.SetAttr(OBJ_ATTR::ACTOR_MOUNT_APPEARANCE, sword ? GetCfg(sword)["appearId"].Num() : 0);
  player.Send(SwordCmd::kShown, sword);
}

void Quench(Player& player, int sword) {
  if (sword < 1 || sword > kSwords) return;
  Swords::Sword& mine = player.Get<Swords>().list.At(sword);
  const Value next = GetQuenching(sword)["allLev"][mine.quenched + 1];
  // The level grows only after payment, and before TellGains, which reads it from the stored
  // swords.
  if (!next || !Pay(player, next["consume"])) return;
  player.Send(SwordQuenchCmd::kQuenched, sword, ++mine.quenched);
  TellGains(player);
}

void ActivateSkill(Player& player, int sword, int skill) {
  if (sword < 1 || sword > kSwords) return;
  Swords::Sword& mine = player.Get<Swords>().list.At(sword);
  const Value row = GetQuenching(sword)["skillProp"][skill];
  // A skill number outside the table finds no row, so only the sword needs a range test. The skill
  // itself is free, but it asks for both a quenching level and a stage of the worn pieces, and can
  // be activated once.
  if (!row || mine.skills[skill] || mine.quenched < row["needLev"].Int() ||
      pieces.GetStage(player, sword) < row["limitEquiplv"].Int())
    return;
  mine.skills.Set(skill, true);
  player.Send(SwordQuenchCmd::kSkillActivated, sword, skill);
  TellGains(player);
}

void RaiseFormation(Player& player) {
  // Has to be a reference: the raise below must reach the stored formation, from which TellGains
  // takes the rate for all swords.
  int& level = player.Get<Swords>().formation;
  const Value next = Cfg("SupremeJianZhenCfg")["allLev"][level + 1];
  if (!next || !Pay(player, next["consume"])) return;
  player.Send(SwordFormationCmd::kRaised, ++level);
  TellGains(player);
}

// Joins the handlers of swords, quenching and the formation to those of the shared piece line. The
// state of the swords themselves isn't sent on entering here, because Tell was handed to that
// line.
const Answers answers = pieces.Answer()
                            .Enter([](Player& player) {
                              player.Send(SwordFormationCmd::kLevel, player.Get<Swords>().formation);
                              TellQuenching(player);
                            })
                            .On(SwordCmd::kShow, &Show)
                            .On(SwordCmd::kRaise, &Raise)
                            .On(SwordCmd::kActivate, &Activate)
                            .On(SwordCmd::kUnlock, &Unlock)
                            .On(SwordQuenchCmd::kQuench, &Quench)
                            .On(SwordQuenchCmd::kActivateSkill, &ActivateSkill)
                            .On(SwordFormationCmd::kRaise, &RaiseFormation)
                            .Sample("SwordChoose", "param", {{"slot", 1}, {"page", "Sword#Common#MW"}})
                            .Sample("SwordActive", "active", {{"slot", 1}})
                            .Sample("SwordQuenchSkill", "info", {{"slot", 1}, {"index", 1}});

}  // namespace
