// Dragon slaying at the server.
#include "net/read_list.h"
#include "realm/forge.h"

namespace {

const SlotLevels slain{.name = "KillDragon", .table = "KillDragonCfg"};

const Answers answers =
    Answers(ProtocolIDConst::Rune)
        .Enter([](Player& player) { player.Send(5, WriteList<UChar>(slain.Get(player))); })
        .On(4, [](Player& player, MsgReader& in) {
          const int slot = in.Char(), level = in.Char();
          if (slot < 0 || slot >= SlotLevels::kSlots) return;
          if (level == slain.Get(player)[size_t(slot)] + 1 && slain.Raise(player, slot))
            player.Send(4, UChar(slot), UChar(level));
        });

const OnWear worn{[](Player& player) { slain.TellGains(player); }};

}  // namespace
