// Other looks at the local server. Those of wings are put on in the wardrobe.
#include "game/beauty/types.h"
#include "game/pet/types.h"
#include "game/pet_illusion/commands.h"
#include "game/xin_mo/types.h"
#include "realm/forge.h"
#include "realm/people.h"

namespace {

// Sends the whole state and also sets the attributes of each learnt look. It runs on entering too,
// so both are restored then.
void Tell(Player& player) {
  const LookState& looks = player.Get<LookState>();
  LookCmd::Looks told;
  for (int line = LookState::Pet; line <= LookState::kLines; ++line) {
    told.learnt[line - 1] = looks.learnt[line];
    // Looks count from 1, as in Has: the first row is bit 1, and bit 0 stays unused.
    int look = 0;
    for (const Value& row : LookState::GetCfg(line))  // own names tell the wardrobe which are learnt
      if (looks.Has(line, ++look)) SetLineAttrs(player, row["gives"].Str(), row["props"]);
  }
  told.pet = looks.pet;
  player.Send(LookCmd::kAll, told);
}

void Learn(Player& player, int line, int look) {
  LookState& looks = player.Get<LookState>();
  // The range of line is checked first, because Has uses it as an index.
  if (line < LookState::Pet || line > LookState::kLines || looks.Has(line, look)) return;
  const Value row = LookState::GetCfg(line)[look];
  // Pay comes last, so an unknown look costs nothing.
  if (!row || !Pay(player, {{"type", 0}, {"id", row["item"]}, {"count", 1}})) return;
  looks.learnt[line] |= uint32_t(1) << look;
  Tell(player);
  // GetDemonRate reads only the looks of the pet.
  if (line == LookState::Pet) TellDemonGains(player);
}

void Use(Player& player, int look) {
  LookState& looks = player.Get<LookState>();
  if (look && !looks.Has(LookState::Pet, look)) return;
  looks.pet = look;
  Tell(player);
  // The choice is kept in either case; the notices tell why it can't be seen yet.
  if (look && !player.Get<PetState>().plays)
    Notice(player, "请先让战宠出战");
  else if (look && player.Get<BeautyState>().used)
    Notice(player, "红颜正代替战宠出战，她休息后可见幻化外观");
  ShowPet(player);
}

const Answers answers = Answers().Enter(&Tell).On(LookCmd::kLearn, &Learn).On(LookCmd::kUse, &Use);

}  // namespace
