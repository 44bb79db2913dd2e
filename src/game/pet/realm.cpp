// The battle pet at the local server, with what makes it stronger: cute pets, gifts and beast souls. While it is out it stands in the
// role's scene and fights there.
#include <ranges>

#include "core/attribute_type.h"
#include "core/require.h"
#include "game/beauty/types.h"
#include "game/pet/commands.h"
#include "game/pet/levels.h"
#include "game/pet/types.h"
#include "game/pet_illusion/types.h"
#include "game/shen_wei/api.h"
#include "realm/cart.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/world.h"

namespace {

using enum OBJ_ATTR::Key;

// The numbers index the gifts, the skills and the table BattlePetGift alike, so they have to start
// at 1 and follow the order there.
enum Gift { Palsy = 1, Speed, Power };  // beast souls have the same numbers

Value GetGifts(int kind) { return Cfg("BattlePetGift")[kind]["allGift"]; }
int CountCutes() { return int(Cfg("CutPetConsume")["allPet"].Count()); }

// --- in the scene ---

double AddedBy(const PetState& pets, Gift kind, double soul) {  // percent
  // The learnt soul counts in full at any level. Each bought gift adds its addValue in hundredths
  // of a percent: a soul of 25 and a gift of 500 make 30.
  double sum = pets.skills[kind] ? soul : 0;
  // Bought gifts are kept by position from 1, so the index moves on at every row of the table,
  // bought or not.
  int index = 0;
  for (const Value& gift : GetGifts(kind))
    if (pets.gifts[kind][++index]) sum += gift["addValue"].Num() / 100;
  return sum;
}

// The learnt look in use, a row of IllusionCfg; nil: the pet's own.
Value GetOtherLook(Player& player) { return LookState::GetCfg(LookState::Pet)[player.Get<LookState>().pet]; }

// Works out how the pet fights from everything that strengthens it. At level 20 the base is 30 +
// 0.7 * 20 = 44 percent of the role's attack. A learnt Power soul gives 100 and a cute pet's skill
// of 50 makes it 150, so the power is 44 * 2.5 = 110 percent.
Serves GetServes(Player& player) {
  constexpr double kFirst = 30, kEach = 0.7;  // percent of the role's attack
  constexpr double kBeauty = 0.5;             // percent for each level of the beauty in use
  constexpr double kBeast = 0.05;             // percent for each level of an incarnation
  const PetState& pets = player.Get<PetState>();
  const BeautyState& beauties = player.Get<BeautyState>();
  double more = AddedBy(pets, Power, 100), skill = 0;
  // The last row within reach wins. It is the same row that CuteCC::GetSkill finds from the other
  // end, so the skill on the page is the one that works here.
  if (pets.cute)
    for (const Value& row : GetCuteCfg(pets.cute)["skillList"])
      if (row["needPetLev"].Int() <= pets.cutes[pets.cute]) skill = row["addRate"].Num();
  Serves serves{.only_helps = pets.follows};
  if (beauties.used) skill += kBeauty * beauties.levels[beauties.used];
  skill += GetOtherLook(player)["power"].Num() + kBeast * pets.beasts;
  serves.power = (kFirst + kEach * pets.level) * (1 + (more + skill) / 100);
  // Speed divides the pause and isn't taken off it, so the pause can't reach zero. The soul alone
  // adds 100 percent and halves it.
  serves.pause /= 1 + AddedBy(pets, Speed, 100) / 100;
  // The soul gives 25 percent, to which bought gifts are added. The pet's own attribute follows
  // below and is in hundredths of a percent, hence the division.
  serves.stuns = AddedBy(pets, Palsy, 25);
  for (const Value& attr : GetPetLevel(pets.level)["props"])
    if (attr["type"].Int() == GAME_ATTRIBUTE_TYPE::DIZZY_RATE_ADD) serves.stuns += attr["value"].Num() / 100;
  return serves;
}

// How the pet looks, and how strong it is. A beauty in use fights in its place.
std::map<int, double> GetLook(Player& player) {
  const PetState& pets = player.Get<PetState>();
  // Weapon and wings start at 0 and not absent, so that a new look without them overwrites those
  // of the look before when Show compares the values.
  std::map<int, double> look = {{ACTOR_WEAPON_APPEARANCE, 0},
                                {ACTOR_WING_APPEARANCE, 0},
                                {CREATURE_LEVEL, pets.level},
                                {CREATURE_MAX_MP, 100. * pets.level}};
  const int beauty = player.Get<BeautyState>().used;
  // A beauty has a single row, which is put into a list so that one loop serves both cases. Only
  // the model depends on the role's sex here.
  for (const Value& part : beauty ? Value::List({BeautyState::GetCfg(beauty)})
                                  : Cfg("BattlePetCfg")["modelInfo"][GetPetStage(pets.level)]) {
    if (part["nModleId"] && (!part["sex"] || part["sex"].Int() == player.attrs[ACTOR_SEX]))
      look[ENTITY_MODEL_ID] = part["nModleId"].Num();
    if (part["nWeaponId"]) look[ACTOR_WEAPON_APPEARANCE] = part["nWeaponId"].Num();
    if (part["nSwingId"]) look[ACTOR_WING_APPEARANCE] = part["nSwingId"].Num();
  }
  // A learnt look replaces the body and the wings but leaves the weapon of the stage. It gives way
  // to a beauty in use.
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

// Adds the pet to the scene, updates it there, or removes it.
void Show(Player& player) {
  PetState& pets = player.Get<PetState>();
  World& world = player.Get<World>();
  const Spot& spot = player.Get<Spot>();
  // The id is cleared together with the removal, so the next Show that allows the pet adds a new
  // creature.
  if (!pets.plays || !IsAllowed(spot.scene_id)) return world.Remove(player, std::exchange(pets.hero, 0));
  const std::map<int, double> look = GetLook(player);
  if (Creature* hero = world.Find(pets.hero)) {
    // GetServes starts from fresh values, so `next` is carried over; otherwise every update of the
    // pet would put it back to its initial value.
    const double next = hero->serves.next;
    hero->serves = GetServes(player);
    hero->serves.next = next;
    // Stores each value and reports only those that differ, so a call that changes nothing sends
    // no attributes.
    for (auto [key, value] : std::views::reverse(look))  // the body last: then the client redraws the pet
      if (std::exchange(hero->attrs[key], value) != value) Change(player, *hero, key, value);
    return;
  }
  const Tile at = FindPlaceBeside(spot);
  // The id is kept in the pet's state, which is how later calls find this creature and update it
  // instead of adding a second one.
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

// Has to follow each change of level. It renews what the battle pet and every activated cute pet
// give the role, each under a name of its own, and then the creature in the scene.
void OnChange(Player& player) {
  const PetState& pets = player.Get<PetState>();
  Value attrs = Value::NewTable();
  AddAttrs(attrs, GetPetLevel(pets.level)["actorProps"]);
  SetLineAttrs(player, "Pet", attrs);
  for (int id = 1; id <= CountCutes(); ++id)
    if (pets.cutes[id])
      SetLineAttrs(player, "Cute" + std::to_string(id), GetCuteLevel(id, pets.cutes[id])["actorProps"]);
  Show(player);
}

// --- the battle pet ---

void TellPet(Player& player) {
  const PetState& pets = player.Get<PetState>();
  PetCmd::All all{.level = Short(pets.level),
                  .state = Char(pets.plays),
                  .beauty = Char(player.Get<BeautyState>().used),
                  .cute = Char(pets.cute),
                  .fights = Char(pets.follows)};
  // Skills and kinds of gifts share their numbers, so kGifts is also the number of skills to send.
  for (int skill = 1; skill <= PetState::kGifts; ++skill)
    all.skills.Push({Char(skill), Char(pets.skills[skill])});
  player.Send(PetCmd::kAll, all);
}

void SetPlays(Player& player, bool plays) {
  PetState& pets = player.Get<PetState>();
  // Any call or dismissal ends the wait of a new pet, so it doesn't join a second time later.
  pets.seconds_to_join = 0;
  // A pet of level 0 can't be out. The answer carries the resulting state, not the one that was
  // asked for.
  pets.plays = plays && pets.level;
  player.Send(PetCmd::kState, pets.plays);
  Show(player);
}

// A new pet joins by itself after kJoinDelay seconds, unless the player calls it first.
void Raise(Player& player) {
  PetState& pets = player.Get<PetState>();
  const Value price = GetPetPrice(pets.level + 1);
  // The price is nil above the top level. It is tested first, so nothing is paid for a level that
  // doesn't exist.
  if (!price || !Pay(player, price)) return;
  // The level grows inside this call, after the payment. The lines below rely on the new value.
  player.Send(PetCmd::kRaised, true, ++pets.level);
  WorldEvents::TellDid(player, "pet", 0, pets.level);
  OnChange(player);
  constexpr double kJoinDelay = 6;
  // Only the very first level starts the wait, which Join counts down.
  if (pets.level == 1) pets.seconds_to_join = kJoinDelay;
}

void Play(Player& player, bool plays) {
  // While the guard runs, a request to rest is turned into one to play. A player who presses the
  // button just as the new pet joins by itself therefore doesn't send it away, and gets the notice
  // instead.
  const bool joins = player.Get<PetState>().press_guard > 0;
  SetPlays(player, plays || joins);
  if (joins) Notice(player, "战宠已出战，随你一同战斗");
}

void Join(Player& player, double elapsed) {
  constexpr double kReaction = 10;  // seconds in which a press doesn't send the new pet away
  PetState& pets = player.Get<PetState>();
  // Runs down at every update and may fall below zero, which does no harm because Play only asks
  // whether it is positive.
  pets.press_guard -= elapsed;
  // Zero means that no pet is waiting. Otherwise the time is taken off, and the pet joins at the
  // update that brings it to zero or below: from 6 seconds, with steps of 1, at the sixth.
  if (pets.seconds_to_join <= 0 || (pets.seconds_to_join -= elapsed) > 0) return;
  // Set before Play, which reads the guard to decide that the pet joins and that the player is
  // told.
  pets.press_guard = kReaction;
  Play(player, true);
}

void Learn(Player& player, int skill) {
  PetState& pets = player.Get<PetState>();
  const Value next = Cfg("BattlePetSkill")[skill]["allLev"][pets.skills[skill] + 1];
  // The payment comes last in the chain, so nothing is taken without a pet or above the skill's
  // top level.
  if (!pets.level || !next || !Pay(player, next["consume"][1])) return;
  pets.skills.Set(skill, pets.skills[skill] + 1);
  // Gives the role itself nothing, but tells the bosses that it needs no more of these souls.
  SetLineAttrs(player, "Soul" + std::to_string(skill), Value::List({{{"type", 0}, {"value", 0}}}));
  player.Send(PetCmd::kLearnt, PetCmd::Skill{Char(skill), Char(pets.skills[skill])});
  // The skill changes how the pet fights, so the creature in the scene is brought up to date.
  Show(player);
}

// --- cute pets ---

void RaiseCute(Player& player, int id) {
  // The id comes from the client and is checked before it is used as an index into the levels.
  if (id < 1 || id > CountCutes()) return;
  List<int>& cutes = player.Get<PetState>().cutes;
  const int level = cutes[id] + 1;
  // Nil above the top level, which ends the request before any payment.
  const Value price = GetCutePrice(id, level);
  if (!price || !Pay(player, price)) return;
  cutes.Set(id, level);
  player.Send(PetCmd::kCuteRaised, id, level);
  OnChange(player);
}

void Use(Player& player, int kind, int id, int operation) {
  PetState& pets = player.Get<PetState>();
  BeautyState& beauties = player.Get<BeautyState>();
  // Level 0 means that the role doesn't have this pet or beauty, so the request is dropped without
  // an answer.
  if (!(kind == PetCmd::Cute ? pets.cutes : beauties.levels)[id]) return;
  // A reference, so the lines below change the right field for either kind. Each kind has one in
  // use: a new one replaces the former, and resting stores 0, whichever id was sent.
  int& used = kind == PetCmd::Cute ? pets.cute : beauties.used;
  used = operation == PetCmd::Use ? id : 0;
  player.Send(PetCmd::kUsed, kind, used);
  if (kind == PetCmd::Beauty && used && !pets.plays) Notice(player, "红颜随战宠现身，请先让战宠出战");
  Show(player);
}

// --- gifts ---

int GetAward(const PetState& pets) {
  // An award already taken comes before the conditions, so it is never offered again.
  if (pets.has_award) return PetCmd::Got;
  for (const Value& line : Cfg("QieGeRingGiftCfg")["require"]) {
    const int64_t kind = line["type"].Int();
    if (kind > PetState::kGifts) return PetCmd::Not;
    const List<int>& bought = pets.gifts[kind];
    // Every line of the table has to be met. If one asks for 3 gifts of a kind and 2 are marked as
    // bought, the answer is Not, whatever the other kinds have.
    if (std::count(bought.begin(), bought.end(), 1) < line["count"].Int()) return PetCmd::Not;
  }
  return PetCmd::Able;
}

void TellGifts(Player& player) {
  const PetState& pets = player.Get<PetState>();
  Lot<Lot<UChar>> kinds;
  // Cuts each list to the number of gifts in the table, so the client gets one mark for each gift
  // on sale.
  for (int kind = 1; kind <= PetState::kGifts; ++kind)
    kinds.Push(Lot<UChar>(pets.gifts[kind].First(int(GetGifts(kind).Count()))));
  player.Send(PetCmd::kGifts, kinds);
  // Sent along with the gifts, because a purchase can be what makes the award available.
  player.Send(PetCmd::kGiftAward, GetAward(pets));
}

// The first gift of a kind brings its beast soul, unless the pet has learnt it or the role has one.
void Buy(Player& player, int kind, int index) {
  if (kind < 1 || kind > PetState::kGifts) return;
  PetState& pets = player.Get<PetState>();
  const Value gift = GetGifts(kind)[index];
  if (!gift || pets.gifts[kind][index] || player.attrs[ACTOR_NOBILITY_LEVEL] < gift["needVip"].Num()) return;
  const Value soul{{"type", 0}, {"id", Cfg("BattlePetGift")[kind]["soul"]}, {"count", 1}};
  // With 0 for the soul, AddedBy counts the gifts alone, and a sum of 0 means that none has been
  // bought. This has to be worked out before the new gift is marked, as that gift would then count
  // too.
  const bool needs_soul = AddedBy(pets, Gift(kind), 0) == 0 && !pets.skills[kind] && !Count(player, soul);
  if (!Pay(player, gift["consume"])) return;
  pets.gifts[kind].Set(index, 1);
  if (needs_soul) Give(player, soul);
  TellGifts(player);
  // A gift changes the pet's power, pause or stuns, so the creature is updated at once.
  Show(player);
}

void TakeAward(Player& player) {
  PetState& pets = player.Get<PetState>();
  const Value awards = Cfg("QieGeRingGiftCfg")["awards"];
  // Room is checked before the award is marked as taken. With a full bag it stays available for
  // another try.
  if (GetAward(pets) != PetCmd::Able || !HasRoom(player, awards)) return;
  pets.has_award = true;
  Give(player, awards);
  player.Send(PetCmd::kGiftAward, PetCmd::Got);
}

// Connects the messages to the functions above. On entering, the client is told about the battle
// pet, the cute pets and the gifts; Join then runs with the updates.
const Answers answers = Answers()
                            .Enter([](Player& player) {
                              TellPet(player);
                              player.Send(PetCmd::kCutes, player.Get<PetState>().cutes.First(CountCutes()));
                              TellGifts(player);
                            })
                            .Update(&Join)
                            .On(PetCmd::kPlay, [](Player& player, int plays) { Play(player, plays); })
                            .On(PetCmd::kRaise, &Raise)
                            .On(PetCmd::kAsk, &TellPet)
                            .On(PetCmd::kFight,
                                [](Player& player, int follows) {
                                  // The mode is stored, sent back as confirmation and passed to
                                  // the creature, in whose serves it becomes only_helps.
                                  player.Get<PetState>().follows = follows;
                                  player.Send(PetCmd::kFights, player.Get<PetState>().follows);
                                  Show(player);
                                })
                            .On(PetCmd::kLearn, &Learn)
                            .On(PetCmd::kUse, &Use)
                            .On(PetCmd::kBuyGift, &Buy)
                            .On(PetCmd::kRaiseCute, &RaiseCute)
                            .On(PetCmd::kClaimGiftAward, &TakeAward)
                            .Sample("PetSkillGift", "param", Value::List({1}))
                            .Sample("PetSkill", "param", Value::List({1}))
                            .Sample("CuteSkill", "param", {{"index", 1}})
                            .Sample("CuteTuPo", "param", Value::List({1}));

// The pet's creature stayed in the last scene.
const WorldEvents news = WorldEvents().Entered([](Player& player) {
  // Cleared without a removal, so that Show finds no creature under the old id and adds the pet
  // beside the role in the new scene.
  player.Get<PetState>().hero = 0;
  Show(player);
});

// The quest measures the pet's level itself, the same value that the client reports through
// GetPetLv.
const ShenWeiMeasure progress{ShenWeiQuest::Pet,
                              [](Player& player, int64_t) { return player.Get<PetState>().level; }};

}  // namespace

// Makes Show, which is local to this file, available to other code that changes what the pet
// depends on.
void ShowPet(Player& player) { Show(player); }
