// Infusion at the server.
#include "core/require.h"
#include "net/read_list.h"
#include "realm/forge.h"
#include "realm/people.h"

namespace {

const SlotLevels infusion{.name = "ZhuLing", .table = "EquipZhuLingCfg", .more = [](int level, Value& attrs) {
                            for (const Value& skill : Cfg("EquipZhuLingCfg")["ZhuLingSuitAttrs"])
                              if (skill["needLev"].Int() <= level) AddAttrs(attrs, skill["props"]);
                          }};

const Answers answers =
    Answers(ProtocolIDConst::Equip)
        .Enter([](Player& player) { player.Send(54, WriteList<UShort>(infusion.Get(player))); })
        .On(54,
            [](Player& player, MsgReader& in) {
              const int slot = in.UChar();
              if (infusion.Raise(player, slot))
                player.Send(53, UChar(slot), UShort(infusion.Get(player)[size_t(slot)]));
            })
        .On(55,
            [](Player& player, Person& who) {
              auto& lines = who.Get<SlotLevels::All>().of_line;
              if (who.is_townsman) lines["ZhuLing"].fill(15);
              player.Send(55, UInt(who.id), WriteList<UShort>(lines["ZhuLing"]));
            })
        .News("ZhuLingSkill", "skill", {{"lv", 15}, {"index", 2}});

// What is worn now may be better, or worse.
const OnWear worn{[](Player& player) { infusion.TellGains(player); }};

}  // namespace
