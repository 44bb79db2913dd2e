/*
 * Builds the table of terms that conditions are made of: each pairs a key with a test that gets
 * the argument written in the condition and tells whether it holds. The helpers make such tests
 * from plain functions, and the constructors of CondType make them from ports and flags. Tests
 * keep pointers and references instead of values, so the state of the game is asked anew at each
 * test. Two terms, Include and CombineServerActivity, ask GameCondMgr for other conditions in
 * turn.
 */
#include "ui/runtime/cond_types.h"

#include "core/process.h"
#include "core/require.h"
#include "core/util.h"
#include "game/activity/api.h"
#include "game/ancient_act/api.h"
#include "game/ancient_advance/api.h"
#include "game/ancient_rock/api.h"
#include "game/back/api.h"
#include "game/back2/api.h"
#include "game/boss/api.h"
#include "game/celebration/api.h"
#include "game/charge/api.h"
#include "game/charge_seven/api.h"
#include "game/city/api.h"
#include "game/combine_server/api.h"
#include "game/cross_match/api.h"
#include "game/cross_server/api.h"
#include "game/cross_top/api.h"
#include "game/direct_purchase/api.h"
#include "game/dream/api.h"
#include "game/dream_purchase/api.h"
#include "game/exp_bottle/api.h"
#include "game/first_charge_gift/api.h"
#include "game/glove_equip/api.h"
#include "game/god_furnace/api.h"
#include "game/guild_war/api.h"
#include "game/honor_war/api.h"
#include "game/infinity_stone/api.h"
#include "game/invest/api.h"
#include "game/invest_turntable/api.h"
#include "game/limit_award/api.h"
#include "game/limit_invest/api.h"
#include "game/mainui/api.h"
#include "game/mount_purchase/api.h"
#include "game/mystical_purchase/api.h"
#include "game/open_server/api.h"
#include "game/pet/api.h"
#include "game/pet_gift/api.h"
#include "game/pray/api.h"
#include "game/privilege/api.h"
#include "game/qiu_qian/api.h"
#include "game/quest/api.h"
#include "game/ring/api.h"
#include "game/role/api.h"
#include "game/rune/api.h"
#include "game/samsara/api.h"
#include "game/scene/api.h"
#include "game/shen_lian/api.h"
#include "game/skill/api.h"
#include "game/sword/api.h"
#include "game/value_gift/api.h"
#include "game/wczs/api.h"
#include "game/welfare/api.h"
#include "game/zz_invest/api.h"
#include "net/obj_attr.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/other_data.h"
#include "ui/view_def.h"

namespace {

// Arguments of terms: a flag that must equal the answer, the least amount, the first and last value of a
// range, or a list of which one must fit.
auto Is(bool (*answer)()) {
  // Compares instead of just returning the answer, so a false flag makes the term hold while the
  // answer is false. Lambdas passed here can't capture anything, as they must convert to a
  // function pointer.
  return [answer](const Value& flag) { return answer() == bool(flag); };
}
auto AtLeast(int (*amount)()) {
  // The bound itself counts: with an argument of 3 the term holds from stage 3 on.
  return [amount](const Value& least) { return least.Int() <= amount(); };
}
auto Within(Port<int()>& amount) {
  // The capture refers to the port itself and not to the parameter, so it stays valid after the
  // return as long as the port exists. The amount is read when the term is tested, not when the
  // table is built.
  return [&amount](const Value& range) { return IsWithin(amount(), range); };
}
auto AnyIn(bool (*fits)(const Value&)) {
  // Stops at the first item that fits; an empty list never holds.
  return [fits](const Value& list) {
    for (const Value& item : list)
      if (fits(item)) return true;
    return false;
  };
}
auto AsksObject(bool (CondObject::*is)()) {
  // The argument is an object here, not a flag, so the opposite can't be asked for. `is` selects
  // which question is put to it.
  return [is](const Value& argument) {
    // The cast gives null for an object that isn't a CondObject, and the term then fails instead
    // of calling a method on it.
    auto* object = dynamic_cast<CondObject*>(detail::UnboxObject(argument));
    return object && (object->*is)();
  };
}

bool IsSceneIn(const Value& list) { return IsInTable(SceneApi::GetSceneId(), list); }
// One scene list that contains the current scene is enough. SceneBanCrossList negates this, so
// that term holds only when the scene is in none of the three.
bool IsCrossIconBanned() {
  return IsSceneIn(Cfg("CLIENT_GAME_GLOBAL_CFG")["banCrossIconScene"]) ||
         IsSceneIn(Cfg("CrossDomainBossCfg")["sceneList"]) ||
         IsSceneIn(Cfg("ThirdCrossDomainCfg")["sceneList"]);
}

bool IsExpBottleFinished(const Value& flag) {
  const int left = ExpBottle::remindTime();
  return flag ? left <= 0 : left > 0 && ExpBottle::isOpen();
}

bool IsSuperVipShown() {
  // OR_SPID goes before SPID whenever it is set, and there is no second try with SPID if it has no
  // row.
  Value row = Cfg("SuperVipCfg")[OR_SPID.empty() ? SPID : OR_SPID];
  // The row is tested first, so without one the answer is false and no threshold is read. Reaching
  // the threshold exactly is enough.
  return row && OtherData::Instance->GetTotalChargedDiamond() >= row["super_vip_value"].Int();
}

// {1, 3}: only the third kind of match is open; {2, 0}: at least two kinds are.
bool IsCrossMatchIconOpen(const Value& argument) {
  // The order is part of the argument's meaning, as its second value picks an entry counted from
  // 1: 1 is 1V1, 2 is 3V3, 3 the guild war and 4 is 5V5. A further kind belongs at the end,
  // together with a higher bound in the last line.
  const bool open[] = {CrossMatch::GetIsOpen1V1(), CrossMatch3V3::isOpen(), GuildWar::isOpen(),
                       Cross5V5::GetIsOpen()};
  const int64_t least = argument[1].Int(), which = argument[2].Int();
  const auto count = std::count(std::begin(open), std::end(open), true);
  // Any first value but 1 is a plain minimum and ignores the second one; 0 holds even when nothing
  // is open.
  if (least != 1) return count >= least;
  // The range is checked before the index is used. {1, 0} never holds, as 0 names no kind. With
  // 1V1 and 3V3 both open, {1, 2} fails too, because the count is 2.
  return count == 1 && which >= 1 && which <= 4 && open[which - 1];
}

// True if any page of the window can be opened.
bool HasCombineServerPage() {
  ViewDef* window = GetDefByStr("CombineServer");
  // A window that isn't found counts as one without pages.
  if (!window) return false;
  for (const auto& page : window->child_group)
    if (page->v_open_cond.empty() || GameCondMgr::Instance->GetValue(page->v_open_cond)) return true;
  return false;
}

}  // namespace

// A port that has no answer fails for true and for false alike. Without HasAnswer, a condition
// that wants false could hold merely because nobody has answered yet.
CondType::CondType(Name k, Port<bool()>& is)
    : key(k), holds([&is](const Value& flag) { return is() == bool(flag) && is.HasAnswer(); }) {}
// Keeps the address and reads the flag at each test, so later changes count; the flag must exist
// as long as the term.
CondType::CondType(Name k, const bool* flag)
    : key(k), holds([flag](const Value& wanted) { return *flag == bool(wanted); }) {}
// The same rule as AtLeast, for a port: with RoleLevel and 80, a role of level 80 passes and one
// of 79 doesn't. HasAnswer isn't consulted here.
CondType::CondType(Name k, Port<int()>& amount)
    : key(k), holds([&amount](const Value& least) { return least.Int() <= amount(); }) {}
// The argument says what to ask about and not which answer is wanted, so the port's answer is the
// result and can't be inverted by the argument.
CondType::CondType(Name k, Port<bool(int)>& holds_for)
    : key(k), holds([&holds_for](const Value& argument) { return holds_for(int(argument.Int())); }) {}

const std::vector<CondType>& CondTypes() {
  // Built on the first call and then kept. What stands beside a key decides how its argument is
  // read: a port or the address of a flag picks one of the constructors above, while helpers and
  // lambdas bring their own test. SceneBanCrossList, LearnConnectSkill and ShowSuperVip ignore
  // their argument, so giving them false doesn't ask for the opposite. SceneBanList holds outside
  // the scenes of its list. WeChatAward counts 0 as a yes, while HaveGuild and DreamTreasure2Open
  // need more than 0.
  static const std::vector<CondType> types = {
      {"RoleLevel", RoleApi::GetRoleLevel},
      {"RoleCircle", RoleApi::GetRoleCircle},
      {"VipLevel", RoleApi::GetVipLevel},
      {"HaveGuild", Is([] { return RoleApi::GetAttr(OBJ_ATTR::ACTOR_GUILD_ID) > 0; })},
      {"RoleLevelRange", Within(RoleApi::GetRoleLevel)},
      {"RoleCircleRange", Within(RoleApi::GetRoleCircle)},
      {"IsOnCrossserver", &IS_ON_CROSSSERVER},
      {"OpenCrossserver", CrossServer::isOpenCross},
      {"IsAuditBan", &IS_AUDIT_VERSION},
      {"OpenToken", &ChongzhiUseToken},
      {"UIPKMode", Is([] { return Mainui::GetUiMode() == Mainui::UIMode::PK; })},
      {"SPIDList", AnyIn([](const Value& id) { return id.Str() == SPID; })},
      {"OtherPlatformBugLink", WelfareCombine::IsShowBugLink},
      {"SceneBanList", [](const Value& list) { return !IsSceneIn(list); }},
      {"SceneBanCrossList", [](const Value&) { return !IsCrossIconBanned(); }},
      {"ActBossIsOpen", AsksObject(&CondObject::IsShowBossIcon)},
      {"ActRedPacket", AsksObject(&CondObject::HasPacket)},
      {"HasAwardToGet", AsksObject(&CondObject::CheckAwardToGet)},
      {"QuestCount", Quest::finishCount},
      {"ShowNotice", WelfareNotice::IsShowNotice},
      {"SysActivityOpen", Activity::GetSysActivityIsOpen},
      {"SysActivityOpenMult",
       AnyIn([](const Value& id) { return Activity::GetSysActivityIsOpen(int(id.Int())); })},
      {"PrivilegeQuest", Is([] { return PrivilegeQuest::privilegeQuestGetIndex() < 5; })},
      {"DoFirstChargeGift", FirstChargeGift::FinishCharge},
      {"InvestDone", Invest::IsInvestDone},
      {"InvestAgainOpen", InvestAgain::IsAgainOpen},
      {"ZZInvestOpen", ZZInvest::IsIng},
      {"LimitInvestOpen", LimitInvest::IsIng},
      {"ExpBottleFinish", IsExpBottleFinished},
      {"GodFurnace_Hallow", AtLeast([] { return GodFurnace::GetStageBySlot(1); })},
      {"GodFurnace_Sword", AtLeast([] { return GodFurnace::GetStageBySlot(2); })},
      {"SuccessionDone", Charge::CheckSuccessionDone},
      {"PetGiftDone", PetGift::CheckGiftDone},
      {"OpenServer_Gift", OpenServer::BuyAllGift},
      {"OpenServer_Wanted", OSWanted::HasGetAll},
      {"OpenServer_Fashion", OpenServer::BuyAllFashion},
      {"OpenServer_RingGift", OpenServer::BuyAllRingGift},
      {"OpenServer_Discount", OpenServer::IsDiscountDone},
      {"OpenServer_SC", OpenServer::IsOpenSC},
      {"CombineServer_BigGift", CombineServer::IsBigGiftDone},
      {"CombineServer_Ring", CombineServer::IsRingDone},
      {"CombineServer_Gift", CombineServer::IsGiftDone},
      {"CombineServer_Full", CombineServer::isOpenFull},
      {"ValueGiftDone", ValueGift::BuyAllGift},
      {"PetReachLv", Pet::pet_level},
      {"LearnConnectSkill", [](const Value&) { return SkillApi::GetIsLearnConnectSkill(); }},
      {"LimitAward", LimitAward::IsOpen},
      {"LimitAwardJoined", LimitAward::HasJoined},
      {"PrayDone", Pray::PrayDone},
      {"FindBackDone", FindBack::FindBackDone},
      {"LoginAwardDone", LoginAward::HasGotAll},
      {"SevenChargeDone", ChargeSeven::IsGotAll},
      {"ArtifactDone", Artifact::IsDone},
      {"AncientActDone", AncientAct::IsDone},
      {"GodEquipActDone", GodEquipAct::IsDone},
      {"ShowSuperVip", [](const Value&) { return IsSuperVipShown(); }},
      {"HonorWarOpen", HonorWar::IsHonorOpen},
      {"DirectPurchaseDone", DirectPurchase::IsDone},
      {"MountPurchaseDone", MountPurchase::IsDone},
      {"DreamPurchaseDone", DreamPurchase::IsDone},
      {"QiuQianFinish", QiuQian::IsDone},
      {"InvestTurntableFinish", InvestTurntable::IsDone},
      {"MysticalPurchase", MysticalPurchase::isAllReceive},
      {"DreamTreasure2Open", Is([] { return Dream::wheel2ShowID() > 0; })},
      {"CombinePreview", WelfareCombine::IsShowCombinePreview},
      {"CombineNotice", WelfareCombine::IsShowCombineNotice},
      {"CombineNoticeBtn", WelfareCombine::HasRemindCombineNotice},
      {"WeChatAward", Is([] { return Quest::weChatAwardFlag() >= 0; })},
      {"WeChatPublicOpen", WelfareCombine::IsShowWeChatBtn},
      {"WeChatPublicOpenPage", WelfareCombine::IsShowWeChat},
      {"CityHegemonyOver", CityHegemony::IsCityHegemonyOver},
      {"OSWhite", OpenServer::IsCloseWhite},
      {"Cross3V3Open", CrossMatch3V3::isOpen},
      {"Cross5V5Open", Cross5V5::GetIsOpen},
      {"OSSuccessionOpen", OSSuccession::IsOpen},
      {"Cross1V1Open", CrossMatch::GetIsOpen1V1},
      {"GuildWarOpen", GuildWar::isOpen},
      {"Glove_Open", GloveEquip::IsOpenAcvicity},
      {"WCZS", WCZS::IsOpen},
      {"LevelInvestOpen", LevelInvest::IsShow},
      {"ServerWelfareOpen", NewServerWelfare::IsShow},
      {"CrossMatchIconOpen", IsCrossMatchIconOpen},
      {"PhonePublicOpenPage", WelfareCombine::IsShowPhone},
      {"OSConsumeOpen", OpenServer::IsOpenConsume},
      {"CelebrationOpen", Celebration::isOpen},
      {"BossGuaJiOpen", BossGuaJi::isOpen},
      {"CombineServerActivity", Is(HasCombineServerPage)},
      {"CSBalloonOpen", CSOther::IsBalloonOpen},
      {"CSLotteryClose", CombineServer::lotteryClose},
      {"CombinePreferential", CombineServer::IsPreferentialDone},
      {"SamsaraLevel", SamsaraApi::GetLv},
      {"AncientAdvanceGodOpen", AncientAdvance::IsAdvanceGodOpen},
      {"AncientAdvanceTLOpen", AncientAdvance::IsAdvanceTLOpen},
      {"SupremeAdvanceOpen", SupremeAdvance::IsAdvanceOpen},
      {"ShenLianOpen", ShenLian::IsShenLianOpen},
      {"AncientRockOpen", AncientRock::IsRockOpen},
      {"OldPlayerBack", BackAnswerCall::IsOldPlayer},
      {"OldPlayerBack_2", Back2Level::IsOldPlayer},
      {"OldPlayer2_BigGift", Back2BigGift::IsDone},
      {"OldPlayer2_Duration", Back2BigGift::IsDuration},
      {"OldPlayer2_Level", Back2Level::IsDone},
      {"OldPlayer2_Vip", Back2Vip::IsDone},
      {"OldPlayer2_Charge", Back2Charge::IsDone},
      {"Include", AnyIn([](const Value& id) { return GameCondMgr::Instance->GetValue(id.Str()); })},
      {"RingMaxLevel", Ring::GetMaxLevel},
      {"SwordActive", Sword::GetIsActive},
      {"InfinityStoneOpen", InfinityStone::IsOpen},
      {"CrossTopOpen", CrossTop::isOpen},
      {"RuneBuy", RuneBuy::IsOpen},
  };
  // The vector is constant and lives until the program ends, so references to its terms stay
  // valid.
  return types;
}
