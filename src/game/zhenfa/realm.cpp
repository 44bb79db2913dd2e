// Formations at the local server.
#include "core/require.h"
#include "game/zhenfa/commands.h"
#include "realm/forge.h"

namespace {

// A formation without a config module gives nil instead of an error, so callers can look up any
// number.
Value GetCfg(int formation) {
  const std::string path =
      "scripts/config/server/config/SubSystem/ZhenFa/AllZhenFa/ZhenFa" + std::to_string(formation);
  return HasModule(path) ? Require(path)[1] : Value();
}

// The displayed formation, which other players see under the role's feet.
int GetShown(Player& player) { return int(player.attrs[OBJ_ATTR::ACTOR_ZHENFA_APPEARANCE]); }

// Declared ahead because the two need each other: formations holds the address of Tell, and Tell
// reads formations.
void Tell(Player& player);
const PieceLine formations{.name = "ZhenFa",
                           .lines = 4,
                           .slots = ZhenFaCmd::kPlaces,
                           .cmds = ZhenFaCmd::kPieces,
                           .cfg = &GetCfg,
                           .tell = &Tell};

// Sends every place of every formation, with 0 for the empty ones, so the client can replace its
// whole list. Lines are pushed in order from 1, which is why At(line) finds the one just added.
void Tell(Player& player) {
  List<ZhenFaCmd::Line> lines;
  for (int line = 1; line <= formations.lines; ++line) {
    lines.Push({.line = UChar(line)});
    for (int slot = 1; slot <= formations.slots; ++slot)
      lines.At(line).levels.Push(UChar(formations.GetLevels(player)[{line, slot}]));
  }
  player.Send(ZhenFaCmd::kAll, GetShown(player), lines);
}

const Answers answers =
    formations.Answer()
        .On(ZhenFaCmd::kShow,
            [](Player& player, int formation) {
              // Formation 0 skips the check and takes the circle away. With a skillStart of 3, a
              // request at stage 2 is dropped without an answer.
              if (formation && formations.GetStage(player, formation) < GetCfg(formation)["skillStart"].Int())
                return;
              // Set before the answer, which reads the attribute back.
              player.SetAttr(OBJ_ATTR::ACTOR_ZHENFA_APPEARANCE, formation);
              player.Send(ZhenFaCmd::kShown, GetShown(player));
            })
        .Sample("ZhenFaChoose", "param", {{"slot", 1}, {"page", "ZhenFa#Common#ZhuXian"}});

}  // namespace
