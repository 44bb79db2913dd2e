// The battle pet at the server, with what makes it stronger: cute pets, gifts and beast souls. While it is out it stands in the
// role's scene and fights there.
#include <ranges>

#include "core/require.h"
#include "game/beauty/types.h"
#include "game/pet/levels.h"
#include "game/pet/types.h"
#include "game/pet_illusion/types.h"
#include "game/shen_wei/api.h"
#include "realm/cart.h"
#include "realm/forge.h"
#include "realm/world.h"

namespace {

using enum OBJ_ATTR::Key;

enum Gift { Palsy = 1, Speed, Power };  // beast souls have the same numbers
enum Award { Not, Able, Got };

Value GetGifts(int kind) { return Cfg("BattlePetGift")[kind]["allGift"]; }
int CountCutes() { return int(Cfg("CutPetConsume")["allPet"].Count()); }
Value GetCute(int id) { return Cfg("CutPetConsume")["allPet"][id]; }

// --- in the scene ---

double AddedBy(const PetState& pets, Gift kind, double soul) {  // percent
  double sum = pets.skills[kind] ? soul : 0;
  int index = 0;
  for (const Value& gift : GetGifts(kind))
    if (pets.gifts[kind][++index]) sum += gift["addValue"].Num() / 100;
  return sum;
}

// That it has learnt and taken on; nothing: its own.
Value GetOtherLook(Player& player) { return LookState::GetCfg(LookState::Pet)[player.Get<LookState>().pet]; }

Serves GetServes(Player& player) {
  constexpr double kFirst = 30, kEach = 0.7;  // percent of the role's attack
  constexpr double kBeauty = 0.5;             // that a level of the beauty in use adds
  const PetState& pets = player.Get<PetState>();
  const BeautyState& beauties = player.Get<BeautyState>();
  double more = AddedBy(pets, Power, 100), skill = 0;
  if (pets.cute)
    for (const Value& row : GetCute(pets.cute)["skillList"])
      if (row["needPetLev"].Int() <= pets.cutes[pets.cute]) skill = row["addRate"].Num();
  Serves serves{.only_helps = pets.follows};
  if (beauties.used) skill += kBeauty * beauties.levels[beauties.used];
  skill += GetOtherLook(player)["power"].Num();
  serves.power = (kFirst + kEach * pets.level) * (1 + (more + skill) / 100);
  serves.pause /= 1 + AddedBy(pets, Speed, 100) / 100;
  serves.stuns = AddedBy(pets, Palsy, 25);
  return serves;
}

// How the pet looks, and how strong it is. A beauty in use fights in its place.
std::map<int, double> GetLook(Player& player) {
  constexpr int kStars = 10;
  const PetState& pets = player.Get<PetState>();
  std::map<int, double> look = {{ACTOR_WEAPON_APPEARANCE, 0},
                                {ACTOR_WING_APPEARANCE, 0},
                                {CREATURE_LEVEL, pets.level},
                                {CREATURE_MAX_MP, std::floor(GetServes(player).power)}};
  const int beauty = player.Get<BeautyState>().used;
  for (const Value& part : beauty ? Value::List({Cfg("BeautyCfg")["beauties"][beauty]})
                                  : Cfg("BattlePetCfg")["modelInfo"][(pets.level + kStars - 1) / kStars]) {
    if (part["nModleId"] && (!part["sex"] || part["sex"].Int() == player.attrs[ACTOR_SEX]))
      look[ENTITY_MODEL_ID] = part["nModleId"].Num();
    if (part["nWeaponId"]) look[ACTOR_WEAPON_APPEARANCE] = part["nWeaponId"].Num();
    if (part["nSwingId"]) look[ACTOR_WING_APPEARANCE] = part["nSwingId"].Num();
  }
  if (const Value other = GetOtherLook(player); other && !beauty) {
    look[ENTITY_MODEL_ID] = other["body"].Num();
    look[ACTOR_WING_APPEARANCE] = other["wings"].Num();
  }
  return look;
}

bool IsAllowed(int scene_id) {
  for (const Value& banned : Cfg("CLIENT_GAME_GLOBAL_CFG")["banPetScene"])
    if (banned.Int() == scene_id) return false;
  return true;
}

// In the scene, as it is now, or gone from there.
void Show(Player& player) {
  PetState& pets = player.Get<PetState>();
  World& world = player.Get<World>();
  const Spot& spot = player.Get<Spot>();
  if (!pets.plays || !IsAllowed(spot.scene_id)) return world.Remove(player, std::exchange(pets.hero, 0));
  const std::map<int, double> look = GetLook(player);
  if (Creature* hero = world.Find(pets.hero)) {
    const double next = hero->serves.next;
    hero->serves = GetServes(player);
    hero->serves.next = next;
    for (auto [key, value] : std::views::reverse(look))  // the body comes last: then the client draws all
      if (std::exchange(hero->attrs[key], value) != value) Change(player, *hero, key, value);
    return;
  }
  const Tile at = FindPlaceBeside(spot);
  pets.hero = world
                  .Add(player, {.type = EntityType::Hero,
                                .name = "战宠\\" + player.name,
                                .home = at,
                                .at = at,
                                .step = 250,
                                .hp = 10000,
                                .max_hp = 10000,
                                .serves = GetServes(player),
                                .attrs = look})
                  .id;
}

void OnChange(Player& player) {
  const PetState& pets = player.Get<PetState>();
  Value attrs = Value::NewTable();
  AddAttrs(attrs, GetPetLevel(pets.level)["actorProps"]);
  for (int id = 1; id <= CountCutes(); ++id)
    if (pets.cutes[id]) AddAttrs(attrs, GetCuteLevel(id, pets.cutes[id])["actorProps"]);
  Gives(player, "Pet", attrs);
  Show(player);
}

// --- the battle pet ---

void TellPet(Player& player) {
  const PetState& pets = player.Get<PetState>();
  Body skills;
  for (int skill = 1; skill <= PetState::kGifts; ++skill)
    skills.Add(Char(skill)), skills.Add(Char(pets.skills[skill]));
  player.Send(27, Short(pets.level), Char(pets.plays), Char(player.Get<BeautyState>().used), Char(pets.cute),
              Char(pets.follows), Char(PetState::kGifts), skills);
}

void SetPlays(Player& player, bool plays) {
  PetState& pets = player.Get<PetState>();
  pets.plays = plays && pets.level;
  player.Send(25, Char(pets.plays));
  Show(player);
}

// The first level brings it out at once.
void Raise(Player& player) {
  PetState& pets = player.Get<PetState>();
  const Value next = GetPetLevel(pets.level + 1);
  if (!next || !Pay(player, next["consume"])) return;
  player.Send(26, UChar(1), Short(++pets.level));
  WorldNews::TellDid(player, "pet", 0, pets.level);
  OnChange(player);
  if (pets.level == 1) SetPlays(player, true);
}

void Learn(Player& player, MsgReader& in) {
  const int skill = in.UChar();
  PetState& pets = player.Get<PetState>();
  const Value next = Cfg("BattlePetSkill")[skill]["allLev"][pets.skills[skill] + 1];
  if (!pets.level || !next || !Pay(player, next["consume"])) return;
  pets.skills.Set(skill, pets.skills[skill] + 1);
  player.Send(29, Char(skill), Char(pets.skills[skill]));
  Show(player);
}

// --- cute pets ---

void RaiseCute(Player& player, MsgReader& in) {
  const int id = in.UChar();
  if (id < 1 || id > CountCutes()) return;
  List<int>& cutes = player.Get<PetState>().cutes;
  const int level = cutes[id] + 1;
  const Value next = GetCuteLevel(id, level);
  if (!next || !Pay(player, next["consume"])) return;
  cutes.Set(id, level);
  player.Send(38, UChar(id), UChar(level));
  OnChange(player);
}

// A cute pet or a beauty goes with the battle pet.
void Use(Player& player, MsgReader& in) {
  constexpr int kCute = 1, kUse = 1;
  const int kind = in.Char(), id = in.Char(), operation = in.Char();
  PetState& pets = player.Get<PetState>();
  BeautyState& beauties = player.Get<BeautyState>();
  if (!(kind == kCute ? pets.cutes : beauties.levels)[id]) return;
  int& used = kind == kCute ? pets.cute : beauties.used;
  used = operation == kUse ? id : 0;
  player.Send(35, Char(kind), Char(used));
  Show(player);
}

// --- gifts ---

int GetAward(const PetState& pets) {
  if (pets.has_award) return Got;
  for (const Value& line : Cfg("QieGeRingGiftCfg")["require"]) {
    const List<int>& bought = pets.gifts[line["type"].Int()];
    if (std::count(bought.begin(), bought.end(), 1) < line["count"].Int()) return Not;
  }
  return Able;
}

void TellGifts(Player& player) {
  const PetState& pets = player.Get<PetState>();
  Body list;
  for (int kind = 1; kind <= PetState::kGifts; ++kind) {
    const int count = int(GetGifts(kind).Count());
    list.Add(UChar(count));
    for (int index = 1; index <= count; ++index) list.Add(UChar(pets.gifts[kind][index]));
  }
  player.Send(37, UChar(PetState::kGifts), list);
  player.Send(47, Char(GetAward(pets)));
}

// The first of a kind brings its beast soul.
void Buy(Player& player, MsgReader& in) {
  const int kind = in.UChar(), index = in.UChar();
  if (kind < 1 || kind > PetState::kGifts) return;
  PetState& pets = player.Get<PetState>();
  const Value gift = GetGifts(kind)[index];
  if (!gift || pets.gifts[kind][index] || player.attrs[ACTOR_NOBILITY_LEVEL] < gift["needVip"].Num()) return;
  const bool is_first = AddedBy(pets, Gift(kind), 0) == 0;
  if (!Pay(player, gift["consume"])) return;
  pets.gifts[kind].Set(index, 1);
  if (is_first) Give(player, {{"type", 0}, {"id", Cfg("BattlePetGift")[kind]["soul"]}, {"count", 1}});
  TellGifts(player);
  Show(player);
}

void TakeAward(Player& player) {
  PetState& pets = player.Get<PetState>();
  const Value awards = Cfg("QieGeRingGiftCfg")["awards"];
  if (GetAward(pets) != Able || !HasRoom(player, awards)) return;
  pets.has_award = true;
  Give(player, awards);
  player.Send(47, Char(Got));
}

const Answers answers = Answers(ProtocolIDConst::Hero)
                            .Enter([](Player& player) {
                              TellPet(player);
                              Body cutes;
                              for (int id = 1; id <= CountCutes(); ++id)
                                cutes.Add(UChar(player.Get<PetState>().cutes[id]));
                              player.Send(39, UChar(CountCutes()), cutes);
                              TellGifts(player);
                            })
                            .On(4, [](Player& player, MsgReader& in) { SetPlays(player, in.UChar()); })
                            .On(14, [](Player& player, MsgReader&) { Raise(player); })
                            .On(27, [](Player& player, MsgReader&) { TellPet(player); })
                            .On(28,
                                [](Player& player, MsgReader& in) {
                                  player.Get<PetState>().follows = in.UChar();
                                  player.Send(28, Char(player.Get<PetState>().follows));
                                  Show(player);
                                })
                            .On(29, &Learn)
                            .On(34, &Use)
                            .On(36, &Buy)
                            .On(37, &RaiseCute)
                            .On(44, [](Player& player, MsgReader&) { TakeAward(player); })
                            .News("PetSkillGift", "param", Value::List({1}))
                            .News("PetSkill", "param", Value::List({1}))
                            .News("CuteSkill", "param", {{"index", 1}})
                            .News("CuteTuPo", "param", Value::List({1}));

// Whoever stood in the last scene is gone.
const WorldNews news = WorldNews(ProtocolIDConst::Hero).Entered([](Player& player) {
  player.Get<PetState>().hero = 0;
  Show(player);
});

const ShenWeiMeasure progress{ShenWeiQuest::Pet,
                              [](Player& player, int64_t) { return player.Get<PetState>().level; }};

}  // namespace

void ShowPet(Player& player) { Show(player); }
