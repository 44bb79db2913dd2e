// The doctor, and the NPC who gives out invitation codes, at the local server.
#include "core/common_const.h"
#include "core/game_math.h"
#include "game/activity/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/talk.h"

namespace {

// Plays the server for the doctor and for the NPC who gives out codes. Talk gets an empty function
// when a dialog opens and a filled one when a button is pressed. Opening the inviter's dialog also
// sets the day's number of codes, on which MakeCode relies.
enum NpcId { Doctor = 711, Inviter };
constexpr int kCoins = 2000, kGold = 20;  // prices of a full recovery

void Treat(Player& player, const std::string& function) {
  using namespace tagAwardType;
  const bool by_gold = function == "gold";
  // Pay stands last because it takes the money: a healthy role isn't charged, and one who can't
  // pay isn't healed.
  if (player.attrs[OBJ_ATTR::CREATURE_HP_L] < player.attrs[OBJ_ATTR::CREATURE_MAX_HP_L] &&
      Pay(player, {{"type", by_gold ? qatBindGold : qatBindCoin}, {"count", by_gold ? kGold : kCoins}}))
    Heal(player, 100);
}

struct Invitations {
  // Starting from 0, the first talk counts as a new day.
  double day = 0;
  int left = 0;
  std::string code;
};

void TellCode(Player& player) {
  constexpr int kEachDay = 3;
  Invitations& all = player.Get<Invitations>();
  if (player.Get<ServerCalendar>().IsNewDay(all.day)) all.left = kEachDay;
  player.Send(ActivityCmd::kInvitation, all.code, all.left);
}

void MakeCode(Player& player) {
  constexpr std::string_view kLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";  // without I, O, 0 and 1
  Invitations& all = player.Get<Invitations>();
  if (all.left <= 0) return Notice(player, "今天的邀请码已领完");
  --all.left;
  // Without this the loop would find eight letters already there and give out the old code again.
  all.code.clear();
  while (all.code.size() < 8) all.code += kLetters[size_t(GameMath::Rand(0, int(kLetters.size()) - 1))];
}

bool Talk(Player& player, const Creature& npc, const std::string& function) {
  if (npc.kind == Doctor && function.empty())
    Say(player, npc, NPC_DIALOG_TYPE::DOCTOR, "coin;gold", {kCoins, kGold});
  else if (npc.kind == Doctor)
    Treat(player, function);
  else if (npc.kind == Inviter) {
    // The code is made before it is told, so that the message carries the new code and the lowered
    // count.
    if (!function.empty()) MakeCode(player);
    TellCode(player);
    if (function.empty()) Say(player, npc, NPC_DIALOG_TYPE::INVITATION, "code");
  }
  return npc.kind == Doctor || npc.kind == Inviter;
}

const WorldEvents news = WorldEvents().Talked(&Talk);

}  // namespace
