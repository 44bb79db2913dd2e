// The refined attributes in the tip of a worn supreme piece.
#include "game/role/api.h"
#include "game/shen_lian/shen_lian_cc.h"
#include "ui/equip/tip_section.h"

// Registered when the program starts, for supreme kinds only. The section can thus be asked before
// the handler exists, hence the test of Instance.
static const TipSection refined{62, ItemKinds::GetIsSupreme, [](TipText& tip) {
                                  const auto slot = tip.GetSlot();
                                  if (!slot || !ShenLianCC::Instance) return;
                                  const ShenLianCC& cc = *ShenLianCC::Instance;
                                  std::vector<Value> shown;  // apart, as ranges would mix their numbers
                                  for (int pos = 1; pos <= ShenLianLine::kPositions; ++pos) {
                                    // For another player's piece the attributes come from the
                                    // browsed data, not from the role's own.
                                    const auto attr = tip.IsOther() ? cc.GetOther(*slot, pos)
                                                                    : cc.GetPosVo(*slot, pos).attr;
                                    // A position that this piece's stage doesn't open is left out,
                                    // even if the slot has an attribute set there: one that
                                    // unlocks at 3 is missing on a piece of stage 2.
                                    if (cc.line.GetUnlockLv(pos) > tip.cfg->stype) continue;
                                    if (const Value set = cc.line.GetAttrCfg(pos, attr.lv, attr.index))
                                      shown.push_back(set);
                                  }
                                  // No title without attributes below it.
                                  if (!shown.empty()) tip.Title(L("ShenLian.TipTitle"));
                                  for (const Value& set : shown) tip.Attrs(set, COLORSTR::RED);
                                }};
