// The player's settings on the local server, and the potions and scrolls that protect a role.
#include "core/game_math.h"
#include "game/setting/api.h"
#include "game/skill/api.h"
#include "net/messages/system_26.h"
#include "realm/bag.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/strength.h"
#include "realm/world.h"

namespace {

using namespace SkillApi;

struct State {
  std::map<int, GameOptions::Option> options;
};

// The default skill bar. Most roles here have learnt these skills, as they don't start at level 1.
void FillSkillBar(std::map<int, GameOptions::Option>& options, int prof) {
  constexpr int kSkills[][4] = {{SKILL_CHONGZHUANG, SKILL_LIEHUO, SKILL_CISHA, 0},
                                {SKILL_LEIDIAN, SKILL_KANGJU, SKILL_FIRE, SKILL_BING},
                                {SKILL_HUOFU, SKILL_DU, SKILL_QIGONG, SKILL_ZHILIAO}};
  const auto& skills = kSkills[prof - 1];
  auto put = [&](int place, int type, int id) {
    if (id) options[place - 1].value = type * 1000000 + id;
  };
  for (int i = 0; i < 3; ++i) put(1 + i, SKILL_BAR_TYPE::SKILL, skills[i]);
  put(4, SKILL_BAR_TYPE::SKILL, CONNECT_SKILL_LIST[prof - 1]);
  put(5, SKILL_BAR_TYPE::ITEM, 681);
  put(6, SKILL_BAR_TYPE::ITEM, 1173);
  put(7, SKILL_BAR_TYPE::SKILL, skills[3]);
  options[8].value = INT32_MAX;  // all skills are cast automatically
}

void Tell(Player& player) {
  State& state = player.Get<State>();
  const int prof = int(player.attrs[OBJ_ATTR::ACTOR_PROF]) % 10;
  if (state.options.empty() && prof) FillSkillBar(state.options, prof);
  SCGameSetData options;
  options.save_list = state.options;
  player.Send(options);
}

const Answers answers = Answers().Enter(&Tell).On(
    [](Player& player, CSGameOptionsSaveReq& request) { player.Get<State>().options = request.save_list; });

const ItemUse potions{ItemKinds::GetIsPotion, [](Player& player, const ItemPtr& item, int, int) {
                        using enum OBJ_ATTR::Key;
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
