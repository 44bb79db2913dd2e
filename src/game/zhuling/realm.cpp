// Infusion at the local server.
#include "core/require.h"
#include "game/zhuling/commands.h"
#include "game/zhuling/types.h"
#include "realm/forge.h"
#include "realm/people.h"

namespace {

// Skills add up: each row whose needLev the level has reached puts its props into the same
// `attrs`.
const SlotLevels infusion{.name = "ZhuLing", .table = "EquipZhuLingCfg", .more = [](int level, Value& attrs) {
                            for (const Value& skill : Cfg("EquipZhuLingCfg")["ZhuLingSuitAttrs"])
                              if (skill["needLev"].Int() <= level) AddAttrs(attrs, skill["props"]);
                          }};

const Answers answers =
    Answers()
        .Enter([](Player& player) { player.Send(ZhuLingCmd::kAll, infusion.Get(player)); })
        .On(ZhuLingCmd::kRaise,
            [](Player& player, int slot, int) {
              // The client hears only of a rise that took place, and the level is read after
              // Raise, so it is the new one.
              if (infusion.Raise(player, slot))
                player.Send(ZhuLingCmd::kRaised, slot, infusion.Get(player)[size_t(slot)]);
            })
        .On(ZhuLingCmd::kBrowse,
            [](Player& player, Person& who) {
              // `lines` is a reference, so what is filled in for a townsman is kept as well as
              // sent. Level 15 is the third star of the second stage, 12 + 3.
              auto& lines = who.Get<SlotLevels::All>().of_line;
              if (who.is_townsman) lines["ZhuLing"].fill(15);
              player.Send(ZhuLingCmd::kBrowsed, who.id, lines["ZhuLing"]);
            })
        .Sample("ZhuLingSkill", "skill", {{"lv", 15}, {"index", 2}});

// A level only counts with a good enough piece, which may have changed.
const OnWear worn{[](Player& player) { infusion.TellGains(player); }};

}  // namespace
