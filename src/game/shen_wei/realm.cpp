// Prestige at the local server, which measures the progress of quests itself.
#include "core/global_func.h"
#include "core/list.h"
#include "core/require.h"
#include "game/ring/types.h"
#include "game/shen_wei/api.h"
#include "game/shen_wei/commands.h"
#include "game/shen_wei/goal.h"
#include "realm/forge.h"
#include "realm/skills.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// Kept per player and fetched with `player.Get<Prestige>()`. Level and experience are not here:
// they are attributes of the player.
struct Prestige {
  List<int> claimed;  // claimed goals, by quest
  int bosses = 0;
  // TellSpecial stores here the value it sends, and the update handler compares it with the
  // attribute to learn when to send again.
  int nobility = 0;  // as the client knows it
};

}  // namespace

// Returns raw progress; Claim still converts it with InStages before comparing. Of the kinds in
// the switch only BaseEquip looks at `need`, which is otherwise passed on to registered measures.
int64_t ShenWeiMeasure::Get(Player& player, int kind, int64_t need) {
  const Worn& worn = player.Get<Worn>();
  switch (kind) {
    case ShenWeiQuest::Wing: return int64_t(player.attrs[ACTOR_SWING_LEVEL]);
    case ShenWeiQuest::Circle: return int64_t(player.attrs[ACTOR_CIRCLE]);
    case ShenWeiQuest::Level: return int64_t(player.attrs[CREATURE_LEVEL]);
    case ShenWeiQuest::FengShen: return int64_t(player.attrs[ACTOR_FENGSHEN_LEVEL]);
    case ShenWeiQuest::Office:
      // The part that counts sits above the low 16 bits of the attribute: 0x30005 >> 16 gives 3,
      // which is then turned into a stage.
      return GlobalFunc::GetStageStar(int(player.attrs[ACTOR_WARPATH_ID]) >> 16, true).stage;
    case ShenWeiQuest::Nobility:
    case ShenWeiQuest::Nobility + 1:  // the same for higher ranks
    case ShenWeiQuest::Nobility + 2: return int64_t(player.attrs[ACTOR_NOBILITY_LEVEL]);
    case ShenWeiQuest::Bosses: return player.Get<Prestige>().bosses;
    case ShenWeiQuest::PalsyRing:
    case ShenWeiQuest::ReviveRing:
      // PalsyRing reads worn[1], and a kind one higher reads worn[2].
      return StageOf(player.Get<Rings>().worn[kind - ShenWeiQuest::PalsyRing + 1]);
    case ShenWeiQuest::BaseEquip:
      // The result is a number of pieces and not a grade, which is why GetPrestigeGoal asks for
      // ten here instead of `need`.
      return std::ranges::count_if(worn.items,
                                   [need](const auto& item) { return StageOf(item.second) >= need; });
    case ShenWeiQuest::Strength: {
      // The weakest slot decides, so a single slot at 0 keeps the progress at 0. Slots count from
      // 1.
      int lowest = worn.strengths[1];
      for (int slot = 2; slot <= SlotLevels::kSlots; ++slot) lowest = std::min(lowest, worn.strengths[slot]);
      return lowest;
    }
    case ShenWeiQuest::Stones: {
      int64_t sum = 0;
      for (const auto& [place, gem] : worn.gems) sum += StageOf(gem);
      return sum;
    }
    default: {
      // Other kinds are looked up among the registered measures; one that nobody registered counts
      // as 0.
      const auto measure = All().find(kind);
      return measure == All().end() ? 0 : measure->second(player, need);
    }
  }
}

namespace {

// Reads the row of the current level, so it must run after ACTOR_SHENWEI_LV has been set, as
// LevelUp does.
void TellGains(Player& player) {
  SetLineAttrs(player, "ShenWei",
               Cfg("PrestigeSysConfig")["levelcfg"][int(player.attrs[ACTOR_SHENWEI_LV])]["attr"]);
}

void TellSpecial(Player& player) {
  // These numbers must equal ShenWeiCC::SpecialQuestType, because the client stores the values
  // under them.
  enum { Nobility = 1, Bosses };
  Prestige& prestige = player.Get<Prestige>();
  // Noted along with sending; otherwise the update handler would find a difference and send on
  // every update.
  prestige.nobility = int(player.attrs[ACTOR_NOBILITY_LEVEL]);
  player.Send(ShenWeiCmd::kMeasures, Lot<ShenWeiCmd::Measure>{{Char(Nobility), Int(prestige.nobility)},
                                                              {Char(Bosses), Int(prestige.bosses)}});
}

void Tell(Player& player) {
  const Prestige& prestige = player.Get<Prestige>();
  const int count = int(Cfg("PrestigeSysConfig")["prestigeQuest"].Count());
  Lot<ShenWeiCmd::Quest, Char> quests;
  for (int quest = 1; quest <= count; ++quest) quests.Push({Char(quest), Char(prestige.claimed[quest])});
  player.Send(ShenWeiCmd::kQuests, quests);
  TellSpecial(player);
  TellGains(player);
}

// Progress is measured here again, and only the quest's index comes from the client. The goal at
// stake is the one after those claimed: with 2 claimed it is goal 3.
void Claim(Player& player, int index) {
  Prestige& prestige = player.Get<Prestige>();
  const Value quest = Cfg("PrestigeSysConfig")["prestigeQuest"][index];
  const Value goal = quest["allLev"][prestige.claimed[index] + 1];
  const int kind = int(quest["nId"].Int());
  const int64_t need = goal["needValue"].Int();
  const int64_t has = ShenWeiQuest::InStages(kind, ShenWeiMeasure::Get(player, kind, need));
  // A quest whose goals are all claimed has no next goal. A refused claim changes nothing and gets
  // no answer.
  if (!goal || has < GetPrestigeGoal(kind, need)) return;
  prestige.claimed.Set(index, prestige.claimed[index] + 1);
  player.SetAttr(ACTOR_SHENWEI_EXP, player.attrs[ACTOR_SHENWEI_EXP] + goal["addValue"].Num());
  // Sends just this quest, since the client takes a list of exactly one as the sign of a claim.
  player.Send(ShenWeiCmd::kQuests,
              Lot<ShenWeiCmd::Quest, Char>{{Char(index), Char(prestige.claimed[index])}});
}

// Experience is compared with a running total and is not spent, so one large gain can pay for
// several levels, one request each. Past the last row there is no `next` and nothing happens.
void LevelUp(Player& player) {
  const double level = player.attrs[ACTOR_SHENWEI_LV] + 1;
  const Value next = Cfg("PrestigeSysConfig")["levelcfg"][int(level)];
  if (!next || player.attrs[ACTOR_SHENWEI_EXP] < next["NeedTotalValue"].Num()) return;
  player.SetAttr(ACTOR_SHENWEI_LV, level);
  TellGains(player);
}

const Answers answers = Answers()
                            .Enter(&Tell)
                            .On(ShenWeiCmd::kRaise, &LevelUp)
                            .On(ShenWeiCmd::kClaim, &Claim)
                            .Update([](Player& player, double) {
                              // Nobility is compared on each update, so a change reaches the
                              // client whichever code made it.
                              if (player.Get<Prestige>().nobility != int(player.attrs[ACTOR_NOBILITY_LEVEL]))
                                TellSpecial(player);
                            });

// A boss gives 10 experience and any other kill 1, but only bosses are counted for the quest and
// reported to the client.
const WorldEvents news = WorldEvents().Killed([](Player& player, Kill& kill) {
  player.SetAttr(ACTOR_SHENWEI_EXP, player.attrs[ACTOR_SHENWEI_EXP] + (kill.is_boss ? 10 : 1));
  if (!kill.is_boss) return;
  ++player.Get<Prestige>().bosses;
  TellSpecial(player);
});

}  // namespace
