// Other looks at the server. Those of wings are put on in the wardrobe.
#include "game/pet/types.h"
#include "game/pet_illusion/types.h"
#include "game/xin_mo/types.h"
#include "net/messages/general_cmd.h"
#include "realm/forge.h"

namespace {

void Tell(Player& player) {
  const LookState& looks = player.Get<LookState>();
  Body body;
  for (int line = LookState::Pet; line <= LookState::kLines; ++line) {
    body.Add(UInt(looks.learnt[line]));
    int look = 0;
    for (const Value& row : LookState::GetCfg(line))  // by itself, so that the wardrobe knows which there are
      if (looks.Has(line, ++look)) Gives(player, row["gives"].Str(), row["props"]);
  }
  player.Send(GeneralCmd::Looks, body, UChar(looks.pet));
}

void Learn(Player& player, MsgReader& in) {
  const int line = in.UChar(), look = in.UChar();
  LookState& looks = player.Get<LookState>();
  if (line < LookState::Pet || line > LookState::kLines || looks.Has(line, look)) return;
  const Value row = LookState::GetCfg(line)[look];
  if (!row || !Pay(player, {{"type", 0}, {"id", row["item"]}, {"count", 1}})) return;
  looks.learnt[line] |= uint32_t(1) << look;
  Tell(player);
  if (line == LookState::Pet) TellDemonGains(player);
}

void Use(Player& player, MsgReader& in) {
  const int look = in.UChar();
  LookState& looks = player.Get<LookState>();
  if (look && !looks.Has(LookState::Pet, look)) return;
  looks.pet = look;
  Tell(player);
  ShowPet(player);
}

const Answers answers = Answers(ProtocolIDConst::General)
                            .Enter(&Tell)
                            .On(GeneralCmd::Looks, &Learn)
                            .On(GeneralCmd::PetLook, &Use);

}  // namespace
