/*
 * Decides whether the player may use an entrance and words its conditions. GetCondStr builds the
 * line shown for each scene, and GetCondDone checks the same list when the player wants to go,
 * telling the first condition that fails. Both read a condition as a type with either a value or,
 * for Consume, a price; the type also picks the text.
 */
#include "game/npc_entrance/npc_entrance_ctrl.h"

#include "game/bag/api.h"
#include "game/chongzhi/api.h"
#include "game/office/api.h"

MODULE(NpcEntranceCtrl);

using enum OBJ_ATTR::Key;
using enum NpcEntranceCond;

static std::string GetText(const char* list, NpcEntranceCond kind, const Args& values = {}) {
  return L("NpcEntrance." + std::string(list) + "." + std::to_string(int(kind)), values);
}

static bool IsDone(const Value& cond) {
  const RoleData& role = *RoleData::Instance;
  const int64_t value = cond["value"].Int();
  // Only the first entry of a price is looked at, here as in the texts.
  const Value price = cond["consume"][1];
  switch (NpcEntranceCond(cond["type"].Int())) {
    case MinLv: return role.GetRoleLevel() >= value;
    case MaxLv: return role.GetRoleLevel() <= value;
    case MinCircle: return role.GetRoleCircle() >= value;
    case MaxCircle: return role.GetRoleCircle() <= value;
    case Official: return Office::GetLevel() >= value;
    case WingLv: return role.GetAttr(ACTOR_SWING_LEVEL) >= value;
    case Consume:
      // A Consume condition without a price asks for nothing and so holds.
      return !price || role.GetManMoneyByAwardType(int(price["type"].Int())) >= price["count"].Int();
    case Charge: return Chongzhi::GetTodayCharge() >= value;
    // Noble has no case of its own and ends up here, so it never stops the player on the client.
    default: return true;  // checked by the server
  }
}

std::string NpcEntranceCtrl::GetCondStr(const Value& conds) {
  std::string text;
  // Stays true only if there is no Consume condition at all. A lone MinLv of 5 gives "5级以上", two
  // spaces and "免费". An empty price adds no text, but still keeps the word for free away.
  bool is_free = true;
  for (const Value& cond : conds) {
    const auto kind = NpcEntranceCond(cond["type"].Int());
    const Value price = cond["consume"][1];
    if (kind == Consume) is_free = false;
    if (kind == Consume && !price) continue;
    if (!text.empty()) text += "  ";
    text += kind == Consume ? GetText("Desc", kind, {price["count"], BagApi::GetConsumeName(price)})
                            : GetText("Desc", kind, {cond["value"]});
  }
  return is_free ? text + "  " + L("NpcEntrance.Free") : text;
}

bool NpcEntranceCtrl::GetCondDone(const Value& conds) {
  for (const Value& cond : conds) {
    if (IsDone(cond)) continue;
    const auto kind = NpcEntranceCond(cond["type"].Int());
    FloatingTopRightText(kind == Consume ? L("NpcEntrance.Lack", {BagApi::GetConsumeName(cond["consume"][1])})
                                         : GetText("Tip", kind, {cond["value"]}));
    return false;
  }
  return true;
}
