// Formations at the server.
#include "core/require.h"
#include "realm/forge.h"

namespace {

Value GetCfg(int formation) {
  return Require("scripts/config/server/config/SubSystem/ZhenFa/AllZhenFa/ZhenFa" +
                 std::to_string(formation))[1];
}

// The one that the role shows stands under its feet, for all to see.
Body TellShown(Player& player) { return Body(UChar(int(player.attrs[OBJ_ATTR::ACTOR_ZHENFA_APPEARANCE]))); }

const PieceLine formations{.sys = ProtocolIDConst::Zodiac,
                           .name = "ZhenFa",
                           .lines = 4,
                           .slots = 6,
                           .up = 11,
                           .wear = 12,
                           .all = 11,
                           .one = 12,
                           .done = 13,
                           .cfg = &GetCfg,
                           .head = &TellShown};

const Answers answers =
    formations.Answer()
        .On(13,
            [](Player& player, MsgReader& in) {
              const int formation = in.Char();
              if (formation && formations.GetStage(player, formation) < GetCfg(formation)["skillStart"].Int())
                return;
              player.SetAttr(OBJ_ATTR::ACTOR_ZHENFA_APPEARANCE, formation);
              player.Send(15, TellShown(player));
            })
        .News("ZhenFaChoose", "param", {{"slot", 1}, {"page", "ZhenFa#Common#ZhuXian"}});

}  // namespace
