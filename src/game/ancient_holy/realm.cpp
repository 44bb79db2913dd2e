// Holy equipment at the local server.
#include "core/global_func.h"
#include "game/ancient_holy/holy_line.h"
#include "realm/forge.h"
#include "realm/skills.h"

namespace {

struct HolyPiece {
  int stage = 0, level = 0;  // 0: the slot is empty
};
struct HolyPieces {
  // Keyed by HolyLine::name, then by slot. Lookups with [] create missing slots as empty pieces,
  // so an entry by itself does not mean that something is worn; its stage does.
  std::map<std::string, std::map<int, HolyPiece>> of_line;
};

// The skill of a suit, with the numbers that its text shows.
Passive MakeSkill(const HolyLine& line, HolyLine::SuitType type, int stage) {
  const Value row = line.GetSkillCfg(type, stage);
  const auto& numbers = type == HolyLine::Attack ? line.attack : line.defence;
  // The order of the line's numbers matters: index 1 sizes the main effect, and index 2 is read
  // only for a row with value2.
  const auto& number = numbers[1];
  const Value buff = number.buff ? GlobalFunc::GetBuffCfg(int(row["value"].Int())) : Value();
  Passive skill =
      Passive::Of(line.GetCfg()["skillInfo"][int(type)]["does"], line.GetSkillNumber(row, number));
  if (row["value2"]) {  // the first value changes the attack, the second one the defence
    skill.other_percent = skill.percent;
    skill.percent = line.GetSkillNumber(row, numbers[2]);
  }
  // The table holds percent: a bounce of 30 becomes 0.3.
  skill.returns = row["bounce"].Num() / 100;
  skill.rate = row["rate"].Num();
  skill.lasts = buff["times"].Num();
  skill.pause = row["cd"].Num();
  return skill;
}

HolyCommands::Piece Describe(int slot, const HolyPiece& piece) {
  return {UChar(slot), UChar(piece.stage), UChar(piece.level)};
}

// Stores one piece, tells the client, then rebuilds the attributes and skills of the whole line
// from its pieces. The sum starts from an empty table each time, so a raised piece does not count
// twice. Checks and payment belong to the handlers below and must come before this call.
void Set(Player& player, const HolyLine& line, int slot, HolyPiece piece) {
  auto& pieces = player.Get<HolyPieces>().of_line[line.name];
  pieces[slot] = piece;
  player.Send(line.cmds.one, Describe(slot, piece));

  Value sum = Value::NewTable();
  for (auto [place, worn] : pieces) {
    AddAttrs(sum, line.GetUpCfg(place, worn.stage)["attr"]);
    AddAttrs(sum, line.GetGodCfg(place, worn.level)["attr"]);
  }
  // One empty slot brings the result down to 0: stages 5, 5 and 0 give 0. The first slot only
  // seeds the search, and an empty list gives 0.
  auto lowest = [&](const std::vector<int>& slots, int HolyPiece::*of) {
    int least = slots.empty() ? 0 : pieces[slots[0]].*of;
    for (int place : slots) least = std::min(least, pieces[place].*of);
    return least;
  };
  for (HolyLine::SuitType type : line.GetSuitTypes())
    AddAttrs(sum, line.GetSuitCfg(type, lowest(line.GetSuitPos(type), &HolyPiece::stage)));
  // Deifying is judged over the All slots together, even when the stage suits above are split into
  // halves.
  AddAttrs(sum, line.GetGodSuitCfg(lowest(line.GetSuitPos(HolyLine::All), &HolyPiece::level)));
  SetLineAttrs(player, line.name, sum);
  MarkLine(player, line.name + std::to_string(slot), true);  // no second piece for this slot

  std::vector<Passive>& skills = player.Get<Passives>().of_line[line.name];
  skills.clear();
  for (HolyLine::SuitType type : {HolyLine::Attack, HolyLine::Defence})
    skills.push_back(MakeSkill(line, type, lowest(line.GetSuitPos(type), &HolyPiece::stage)));
}

Answers MakeAnswers() {
  Answers answers;
  for (const HolyLine& line : HolyLine::GetAll()) {
    answers.Enter([&line](Player& player) {
      List<HolyCommands::Piece> pieces;
      for (const auto& [slot, piece] : player.Get<HolyPieces>().of_line[line.name])
        if (piece.stage) pieces.Push(Describe(slot, piece));
      player.Send(line.cmds.all, pieces);
    });
    answers.On(line.cmds.wear, [&line](Player& player, int slot, const Series& series) {
      const ItemPtr item = FindItem(player, series);
      // Tested before the item is spent, so a refused piece costs nothing.
      if (!item || player.Get<HolyPieces>().of_line[line.name][slot].stage) return;
      const Value row = ItemRow(int(item->item_id));
      if (!line.Has(int(row["type"].Int()), int(row["stype"].Int())) || row["suitId"].Int() != slot) return;
      ChangeCount(player, item, item->num - 1);
      Set(player, line, slot, {.stage = 1});
    });
    answers.On(line.cmds.raise, [&line](Player& player, int slot) {
      HolyPiece piece = player.Get<HolyPieces>().of_line[line.name][slot];
      // The local copy is raised, not the stored piece. An empty slot goes from 0 to 1 and fails
      // the test for more than 1; past the last stage next is nil. Pay stands last in the
      // condition, so a refusal takes no materials.
      const Value next = line.GetUpCfg(slot, ++piece.stage);
      if (piece.stage > 1 && next && Pay(player, next["consume"])) Set(player, line, slot, piece);
    });
    answers.On(line.cmds.deify, [&line](Player& player, int slot) {
      HolyPiece piece = player.Get<HolyPieces>().of_line[line.name][slot];
      const Value next = line.GetGodCfg(slot, ++piece.level);
      // Level 0 is a valid start here, so the stage has to show that the slot is filled.
      if (piece.stage && next && Pay(player, next["consume"])) Set(player, line, slot, piece);
    });
    answers.Sample(line.name + "Choose", "param", {{"slot", 2}, {"page", line.page}});
  }
  return answers;
}
const Answers answers = MakeAnswers();

}  // namespace
