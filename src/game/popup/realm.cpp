// News for pictures of the popups.
#include "core/require.h"
#include "realm/bag.h"

namespace {

const Answers answers = Answers()
                            .News("NewItemView", "param", {{"id", 567}, {"count", 3}})
                            .News("NewEquipView", "param", {{"item_id", 104}})
                            .News("SysOpen", "param", {{"key", "ZhenFa1"}})
                            .News("NewSkillView", "param", {{"id", 4}})
                            .News("AduitTip", "param", {{"item_id", 8295}})
                            .News("NewGodWeapon", "param", {{"id", 1}});

}  // namespace
