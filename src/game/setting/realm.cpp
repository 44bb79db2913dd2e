// The player's settings on the local server, and the potions and scrolls that protect a role.
#include "core/game_math.h"
#include "game/setting/api.h"
#include "game/setting/skill_bar.h"
#include "net/messages/system_26.h"
#include "realm/bag.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/strength.h"
#include "realm/world.h"

namespace {

using namespace SkillApi;
using enum OBJ_ATTR::Key;

struct State {
  std::map<int, GameOptions::Option> options;
};

// The first skill bar, as the client would have filled it: roles may start above level 1, and know some skills already.
void FillSkillBar(std::map<int, GameOptions::Option>& options, int prof, double level) {
  auto put = [&](int place, int type, int id) { options[place - 1].value = type * 1000000 + id; };
  auto put_skill = [&](int place, int skill) {
    const Value cfg = GetSkillCfg(skill);
    if (!cfg || level < cfg["openLev"].Num()) return;
    put(place, SKILL_BAR_TYPE::SKILL, isConnectSkillSub(skill) ? CONNECT_SKILL_LIST[prof - 1] : skill);
  };
  put(5, SKILL_BAR_TYPE::ITEM, 681);
  put(6, SKILL_BAR_TYPE::ITEM, 1173);
  for (int i = 0; i < 4; ++i) put_skill(1 + i, DefalutSkillBarSet[prof - 1][i]);
  // Skills without a default place. The Taoist's combo replaces a potion, which the bar of medicines has, too.
  constexpr int kPlaces[] = {5, 7, 8},
                kOthers[][3] = {{0, 0, 48}, {0, 49, SKILL_MOFADUN}, {50, SKILL_ZHAOHUAN, SKILL_DU}};
  for (int i = 0; i < 3; ++i) put_skill(kPlaces[i], kOthers[prof - 1][i]);
  options[8].value = INT32_MAX;  // all skills are cast automatically
}

void Tell(Player& player) {
  State& state = player.Get<State>();
  const int prof = int(player.attrs[ACTOR_PROF]) % 10;
  if (state.options.empty() && prof) FillSkillBar(state.options, prof, player.attrs[CREATURE_LEVEL]);
  SCGameSetData options;
  options.save_list = state.options;
  player.Send(options);
}

const Answers answers = Answers().Enter(&Tell).On(
    [](Player& player, CSGameOptionsSaveReq& request) { player.Get<State>().options = request.save_list; });

const ItemUse potions{ItemKinds::GetIsPotion, [](Player& player, const ItemPtr& item, int, int) {
                        const double most = player.attrs[CREATURE_MAX_HP_L], hp = player.attrs[CREATURE_HP_L];
                        if (hp >= most) return Notice(player, "生命已满，不必服用"), false;
                        if (hp <= 0) return false;
                        Heal(player, item->item_id == 682 ? kHeals.good_potion : kHeals.potion);
                        return true;
                      }};

const ItemUse scrolls{ItemKinds::GetIsFunction, [](Player& player, const ItemPtr& item, int, int) {
                        if (item->item_id == SettingApi::DELIVERY_T[0]) return Transfer(player, kTown), true;
                        if (item->item_id != SettingApi::DELIVERY_T[1]) return false;
                        Spot to = player.Get<Spot>();
                        do to.at = {GameMath::Rand(0, 199), GameMath::Rand(0, 199)};
                        while (!IsFree(to));
                        return Transfer(player, to), true;
                      }};

}  // namespace
