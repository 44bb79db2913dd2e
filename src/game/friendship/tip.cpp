// The gains of the ring's stages, and of both friends side by side.
#include "game/friendship/friendship_cc.h"
#include "ui/equip/tip_section.h"

// Colours go by the stage of the item shown, while hidden rows go by the stage of the role's own
// ring. For an item of stage 2, a row that needs 2 is green and one that needs 3 is red.
static const TipSection ring{54, ItemKinds::GetIsFriendshipRing, [](TipText& tip) {
                               const int level = int(tip.item->fuseLv),
                                         stage = GlobalFunc::GetStageStar(level, true).stage;
                               const Value cfg = Cfg("SwornRingCfg");
                               tip.Title(L("Friendship.TipSuper"));
                               for (const Value& row : cfg["superProps"]) {
                                 const int needed = int(row["needLev"].Int());
                                 // Rows meant for later stages stay out of the tip until the
                                 // role's ring gets there.
                                 if (row["showLev"].Int() > FriendshipCC::Instance->GetRingStage()) continue;
                                 tip.Attrs(row["props"], needed <= stage ? COLORSTR::GREEN : COLORSTR::RED);
                                 tip.More(L("Friendship.TipStage", {needed}));
                               }
                               // A ring of level 0 borrows the row of level 1, so its skill can be
                               // previewed; the last argument below is then false.
                               const Value row = cfg["allLev"][std::max(level, 1)];
                               tip.Title(L("Friendship.TipSkill"))
                                   .Skill({.name = cfg["skillName"].Str(),
                                           .desc = Format(cfg["skillDesc"].Str(), {row["addRate"]}),
                                           .icon = ResPath::GetCommon2("suit_skill_1"),
                                           .level = std::max(stage, 1)},
                                          level > 0);
                             }};
