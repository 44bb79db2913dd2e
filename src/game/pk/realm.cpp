#include "core/common_const.h"
#include "realm/answers.h"

static const Answers answers = Answers(ProtocolIDConst::PK).On(3, [](Player& player, MsgReader& in) {
  const int mode = in.UChar();
  if (mode > GameEnum::ATTACK_MODE_CAMP) return;
  player.SetAttr(OBJ_ATTR::ACTOR_PK_MODE, mode);
  player.Send(3, UChar(mode));
});
