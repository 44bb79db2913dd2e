// The rebirth of equipment at the server.
#include "core/require.h"
#include "realm/forge.h"

namespace {

const SlotLevels reborn{.name = "DragonReborn", .table = "NirvanaDragonEquip"};

const Answers answers = Answers(ProtocolIDConst::Rune)
                            .Enter([](Player& player) {
                              Body levels{UChar(SlotLevels::kSlots)};
                              for (int slot = 0; slot < SlotLevels::kSlots; ++slot) {
                                levels.Add(UChar(slot));
                                levels.Add(UChar(reborn.Get(player)[size_t(slot)]));
                              }
                              player.Send(12, levels);
                            })
                            .On(7, [](Player& player, MsgReader& in) {
                              const int slot = in.Char(), level = in.Char();
                              if (slot < 0 || slot >= SlotLevels::kSlots) return;
                              const int slain =
                                  player.Get<SlotLevels::All>().of_line["KillDragon"][size_t(slot)];
                              if (level != reborn.Get(player)[size_t(slot)] + 1 ||
                                  slain < Cfg("NirvanaDragonEquip")["limitLv"][level].Int())
                                return;
                              if (reborn.Raise(player, slot)) player.Send(11, UChar(slot), UChar(level));
                            });

const OnWear worn{[](Player& player) { reborn.TellGains(player); }};

}  // namespace
