#include "core/common_const.h"
#include "core/require.h"
#include "realm/bag.h"

static const ItemUse potions{
    ItemKinds::GetIsFunction, [](Player& player, const ItemPtr& item, int count, int) {
      using enum OBJ_ATTR::Key;
      const Value potion = Cfg("PkConfig")["redItem"][1];
      if (!(potion["nItemId"] == int(item->item_id)) || player.attrs[ACTOR_PK_VALUE] <= 0) return false;
      player.SetAttr(ACTOR_PK_VALUE,
                     std::max(0., player.attrs[ACTOR_PK_VALUE] - potion["nValue"].Num() * count));
      return true;
    }};

static const Answers answers = Answers(ProtocolIDConst::PK).On(3, [](Player& player, MsgReader& in) {
  const int mode = in.UChar();
  if (mode > GameEnum::ATTACK_MODE_CAMP) return;
  player.SetAttr(OBJ_ATTR::ACTOR_PK_MODE, mode);
  player.Send(3, UChar(mode));
});
