// Packets, and news for pictures of the popups.
#include "core/require.h"
#include "realm/bag.h"

namespace {

const ItemUse packets{ItemKinds::GetIsPacket, [](Player& player, const ItemPtr& packet, int count, int) {
                        const Value found = Cfg("RealmPackets")[packet->item_id];
                        if (!found || !HasRoom(player, found)) return false;
                        for (; count > 0; --count) Give(player, found);
                        return true;
                      }};

const Answers answers = Answers()
                            .News("NewItemView", "param", {{"id", 567}, {"count", 3}})
                            .News("NewEquipView", "param", {{"item_id", 104}})
                            .News("SysOpen", "param", {{"key", "ZhenFa1"}})
                            .News("NewSkillView", "param", {{"id", 4}})
                            .News("AduitTip", "param", {{"item_id", 8295}})
                            .News("NewGodWeapon", "param", {{"id", 1}});

}  // namespace
