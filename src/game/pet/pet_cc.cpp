/*
 * Keeps the client's copy of the battle pet: its level, whether it is out, its attack mode and its
 * skills. Requests change nothing here. The handlers store what the server answers and then
 * refresh the page and whatever else depends on it. The full state is asked for when the role's
 * info has arrived, and OnInfo also hands on the beauty and the cute pet in use. Upgrade offers,
 * attributes and looks are computed from this state and the tables at each call. The last lines
 * offer some methods to other modules through ports.
 */
#include "game/pet/pet_cc.h"

#include "core/attribute_type.h"
#include "core/game_math.h"
#include "game/beast/api.h"
#include "game/beauty/api.h"
#include "game/mainui/api.h"
#include "game/nobility/api.h"
#include "game/pet/api.h"
#include "game/pet/cute_cc.h"
#include "game/pet/levels.h"
#include "game/pet_gift/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/shen_wei/api.h"
#include "ui/cost/cost.h"

void PetCC::RegisterAllProtocols() {
  RegisterProtocol(PetCmd::kState, ON(OnState));
  RegisterProtocol(PetCmd::kRaised, ON(OnUpgrade));
  RegisterProtocol(PetCmd::kAll, ON(OnInfo));
  RegisterProtocol(PetCmd::kFights, [this](int state) {
    attack_state_ = state;
    FlushOpenByDef("Pet#Pet", 0, "state");
  });
  RegisterProtocol(PetCmd::kLearnt, [this](const PetCmd::Skill& skill) {
    pet_skill_.Set(skill.id, skill.level);
    FlushOpenByDef("Pet#Pet", 0, "skill");
  });
}

void PetCC::Init() {
  BaseProtocol::Init();
  // There is one battle pet, so `next` ignores the slot and gives a single offer.
  ups_ = New<UpgradeLine>(UpgradeLine::Config{.next = [this](int) { return std::vector{GetUpgrade()}; },
                                              .send = [this](const Upgrade&, bool) { SendUpgradeReq(); },
                                              .views = {"Pet#Pet"},
                                              .remind = "PetUpgrade",
                                              .raises = true});
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { SendGetInfoReq(); });
}

// --- messages ---

void PetCC::OnState(int state) {
  pet_state_ = state;
  FlushOpenByDef("Pet#Pet", 0, "state");
  CheckTipIcon();
  CheckNeedShowTalk();
}

// The level is taken from the answer even if the raise failed; only the text and the effect depend
// on `worked`.
void PetCC::OnUpgrade(bool worked, int level) {
  pet_level_ = level;
  if (worked) {
    FloatingTopRightText(L("Pet.Upgraded"));
    if (IsOpenByDef("Pet#Pet")) PlayEffectOnceNew(33);
  }
  OnLevel();
}

void PetCC::OnInfo(const PetCmd::All& all) {
  pet_level_ = all.level;
  pet_state_ = all.state;
  Beauty::SetUse(all.beauty);
  CuteCC::Instance->SetUse(all.cute);
  attack_state_ = all.fights;
  // Levels are stored by skill id, so a skill that the message leaves out keeps the level it had.
  for (const PetCmd::Skill& skill : all.skills) pet_skill_.Set(skill.id, skill.level);
  OnLevel();
}

// Common end of OnInfo and OnUpgrade. It must run after pet_level_ is set, because the offer and
// the quest progress read it.
void PetCC::OnLevel() {
  ups_->OnChange();
  Fire(ShenWei::EventQuest);  // after the login no attribute tells the level
  CheckTipIcon();
  CheckCondType("PetReachLv");
}

void PetCC::SendChangeStateReq() {
  // Only calling the pet out needs a level. Sending it back isn't held up here.
  if (!pet_level_ && pet_state_ == Rest) return FloatingTopRightText(L("Pet.ActivateFirst"));
  SendProto(PetCmd::kPlay, pet_state_ == Played ? Rest : Played);
}

// --- the pet's state ---

Upgrade PetCC::GetUpgrade() const {
  const Value now = GetPetLevel(pet_level_), next = GetPetLevel(pet_level_ + 1);
  Upgrade up{.slot = 1, .level = pet_level_ + 1};
  // Level 0 has no row, so the attributes of level 1 times 0 stand for the present ones.
  up.attrs = now ? now["actorProps"] : CommonDataManagerApi::MulAtt(next["actorProps"], 0);
  up.next_attrs = next["actorProps"];
  up.price = GetPetPrice(pet_level_ + 1);
  if (IS_ON_CROSSSERVER) up.lack = L("Common.OnCrossServerTip");
  return up;
}

// An empty list gives true, so a skill that names no others can be learnt at once.
bool PetCC::GetCanActivate(const Value& skills) const {
  for (const Value& skill : skills)
    if (!pet_skill_[int(skill.Int())]) return false;
  return true;
}

Upgrade PetCC::GetSkillUpgrade(int skill) const {
  const Value cfg = Cfg("BattlePetSkill")[skill];
  const int level = GetPetSkillLv(skill);
  Upgrade up{.slot = skill, .level = level + 1, .name = cfg["name"].Str()};
  up.price = Cost::FirstOf(cfg["allLev"][level + 1]["consume"]);
  if (!pet_level_) up.lack = L("Pet.ActivateFirst");
  // Other skills matter only for the first level; once learnt, a skill can be raised without them.
  // This check comes last, so its text replaces the one about activating the pet.
  if (!level && !GetCanActivate(cfg["needActive"])) up.lack = L("Pet.NeedSkill");
  return up;
}

int PetCC::GetPetSkillDefault() const {
  const int count = int(Cfg("BattlePetSkill").Count());
  for (int skill = 1; skill <= count; ++skill)
    if (GetSkillUpgrade(skill).CanDo()) return skill;
  return 1;
}

Value PetCC::GetAttrs() const {
  // Copied because the loop below sets values in place, and the row of the table has to stay as it
  // is. At level 0 the row of level 1 is used and then multiplied by 0.
  Value attrs = GetPetLevel(std::max(pet_level_, 1))["props"].Copy();
  if (!pet_level_) attrs = CommonDataManagerApi::MulAtt(attrs, 0);
  constexpr int kPalsy = 1;
  // The attribute counts hundredths of a percent, so a gift of 5 percent adds 500. This comes
  // after the multiplication by 0, so gifts count even before the pet has a level.
  for (Value attr : attrs)
    if (attr["type"].Int() == GAME_ATTRIBUTE_TYPE::DIZZY_RATE_ADD)
      attr.Set("value", attr["value"].Num() + PetGift::GetAddPercent(kPalsy) * 100);
  for (const Value& more : {CuteCC::Instance->GetAllProp(), Beauty::GetBaseProp(), Beast::GetBaseProp()})
    attrs = CommonDataManagerApi::AddAttr(attrs, more, 0);
  return attrs;
}

Value PetCC::GetLookByStage(int stage) {
  const Value parts = Cfg("BattlePetCfg")["modelInfo"][stage];
  if (!parts) return {};
  Value look{{"body", 0}, {"weapon", 0}, {"wings", 0}};
  // Parts are laid over each other in the table's order. A part without `sex` fits everyone, and a
  // part sets only the fields it has. One with just nWeaponId changes the weapon and leaves the
  // body found before.
  for (const Value& part : parts) {
    const bool fits = !part["sex"] || part["sex"].Int() == RoleData::Instance->GetRoleSex();
    for (auto [field, key] : {std::pair{"nModleId", "body"}, {"nWeaponId", "weapon"}, {"nSwingId", "wings"}})
      if (fits && part[field]) look.Set(key, part[field]);
  }
  return look;
}

RoleLook PetCC::ToLook(const Value& look) {
  return {.wings = int(look["wings"].Int()),
          .body = int(look["body"].Int()),
          .weapon = int(look["weapon"].Int())};
}

// --- invitation and speech bubbles ---

void PetCC::CheckTipIcon() {
  if (!GameCondMgr::Instance->GetValue("CondId122")) return;
  // The invitation is due while the pet rests, which includes level 0, except in the scenes listed
  // as closed to pets.
  bool waits = pet_state_ == Rest;
  for (const Value& scene : Cfg("CLIENT_GAME_GLOBAL_CFG")["banPetScene"])
    if (scene.Int() == SceneApi::GetSceneId()) waits = false;
  Mainui::InvateTip(MAINUI_TIP_TYPE::PET_FIGHT, waits, Tie([] { OpenViewByDef("Pet#Pet"); }));
}

void PetCC::CheckNeedShowTalk() {
  constexpr double kSeconds = 3;
  if (RoleData::Instance->GetRoleLevel() < Cfg("BattlePetCfg")["showTalkLev"].Int()) return;
  // A nonzero talkTimer_ means that a bubble is already on its way, so several state messages
  // within the delay lead to one bubble.
  if (IS_ON_CROSSSERVER || IS_AUDIT_VERSION || pet_state_ != Played || talkTimer_) return;
  talkTimer_ = AddDelayTimer(ON(Talk), kSeconds);
}

// The pet names an offer that would make it stronger. A tap on the bubble opens the offer.
void PetCC::Talk() {
  // Cleared before any return. Otherwise a call that finds no offer or no pet in the scene would
  // keep CheckNeedShowTalk from ever starting a new delay.
  talkTimer_ = 0;
  constexpr int kPalsy = 1, kAttack = 3, kNobility = 4;
  std::vector<int> offers;
  // Without a nobility level that is the only offer. Otherwise the choice is among the gifts that
  // aren't all bought yet, and the list may stay empty.
  if (Nobility::GetLevelCheckTemp() < 1) {
    offers = {kNobility};
  } else {
    for (int gift : {kPalsy, kAttack})
      if (!PetGift::HasBoughtAll(gift)) offers.push_back(gift);
  }
  Monster* hero = Scene::Instance ? Scene::Instance->GetMainHero() : nullptr;
  if (offers.empty() || !hero) return;
  const int offer = offers[size_t(GameMath::Rand(0, int(offers.size()) - 1))];
  // click_type carries the number of the offer, the same number that picks the text.
  hero->CreateTalkData({.content = Language("Pet")["GiftTalk"][offer].Str(),
                        .time = 12,
                        .showBtn1 = true,
                        .click_type = offer});
}

PROVIDE(Pet::pet_level, PetCC::GetPetLv);
PROVIDE(Pet::SendUpgradeReq, PetCC::SendUpgradeReq);
PROVIDE(Pet::GetLookByStage, PetCC::GetLookByStage);
PROVIDE(Pet::CheckTipIcon, PetCC::CheckTipIcon);
static const ShenWeiQuest progress{ShenWeiQuest::Pet, [](int64_t) { return PetCC::Instance->GetPetLv(); }};
