/*
 * Pays the gift code and the suggestion award once each per player, guarded by two flags in State,
 * and tells the client of the second at login and after each claim.
 */
#include "core/require.h"
#include "game/ptzs/commands.h"
#include "realm/bag.h"
#include "realm/charge.h"
#include "realm/people.h"

namespace {

struct State {
  bool has_gift = false, has_suggested = false;
};

void Tell(Player& player) { player.Send(PTZSCmd::kSuggested, player.Get<State>().has_suggested); }

void TakeCode(Player& player, std::string code) {
  // Letters are capitalised first, so "kefu2026" is treated like "KEFU2026".
  for (char& letter : code) letter = char(std::toupper(uint8_t(letter)));
  const Value cfg = Cfg("PTZSCfg");
  bool& has_gift = player.Get<State>().has_gift;
  if (code != cfg["code"].Str()) return Notice(player, "兑换码不存在");
  if (has_gift) return Notice(player, "该兑换码已经使用过");
  // Checked before the flag is set, so a full bag doesn't use up the code.
  if (!HasRoom(player, cfg["gift"])) return;
  has_gift = true;
  GiveReward(player, cfg["gift"]);
  Notice(player, "兑换成功，礼包已放入背包");
}

void ThankOnce(Player& player) {
  if (!std::exchange(player.Get<State>().has_suggested, true)) GiveReward(player, Cfg("PTZSCfg")["suggest"]);
  Tell(player);
}

const Answers answers = Answers().Enter(&Tell).On(PTZSCmd::kClaim, &ThankOnce).On(PTZSCmd::kCode, &TakeCode);

}  // namespace
