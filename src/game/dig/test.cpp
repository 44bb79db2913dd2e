/*
 * Tests a dig from the press on a corpse's board, or from auto-battle's own choice, through the
 * question, the walk and the payment to the last find. Most tests run a few modules with the
 * sending of digs stubbed, so that they count the digs and feed in the answers themselves. Others
 * let the local server answer, and the last group plays the whole game against it. Steps depend on
 * game time, so the seconds that a test lets pass between an order and a check are part of what it
 * checks.
 */
#include "boot/modules.h"
#include "engine/scene/on_screen.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/dig/api.h"
#include "game/dig/types.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/misc/api.h"
#include "game/popup/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "game/skill/api.h"
#include "net/misc_commands.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/scene_game.h"
#include "ui/boss/boss_field.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

// A missing spade costs ten diamonds. The corpses here take two spades a dig, so a dig without
// spades costs 20. Both numbers must agree with the game's tables.
constexpr int kSpade = 8902, kDiamondsForOne = 10;

// Returns the first corpse in the scene's list, so it is unambiguous only with a single one. Tests
// look it up anew once a corpse may be gone, instead of keeping the pointer.
Monster* FindCorpse() {  // null: there is none to dig at
  for (Monster* monster : Scene::Instance->GetMonsterList())
    if (monster->GetDigPanel()) return monster;
  return nullptr;
}

// Works in two ways: after StubDigs, `digs` and `dug` record what the role has sent and the test
// must call Answer; after UseRealm the local server answers, and the two fields stay 0.
struct DigTest : SceneGame {
  int digs = 0;
  int64_t dug = 0;

  DigTest() : SceneGame({"MiscCC", "Misc2CC", "BagCtrl", "DigCtrl", "GodEquipComingCtrl", "PopupCtrl"}) {}
  // Sets up a role that could dig at once: ten empty cells are more than the five needed. The
  // short reach of its skills makes it walk to a distant monster, so its position tells whether it
  // fights.
  void StubDigs() {
    g.Stub(Misc2::SendDigBoss, [this](int64_t corpse) { ++digs, dug = corpse; });
    g.Stub(BagApi::GetEmptyNum, 10);
    g.Stub(SkillApi::GetSkillDisConds, [](int) { return SkillApi::Reach{.isNone = false, .rect_range = 1}; });
    g.Role(CREATURE_ATTACK_SPEED, 800);
  }
  // A corpse is a monster without health whose ACTOR_EQUIP_WEIGHT is its row in `digLists`; row 1
  // has four finds. It has 30 seconds left, which limits how long a test can use it.
  Monster& AddCorpse(int64_t id, Tile at) {
    return AddMonster(id, at, {{CREATURE_HP_L, 0}, {ACTOR_EQUIP_WEIGHT, 1}},
                      [](SCVisibleObjEnter& msg) { msg.disAppearTime = 30; });
  }
  // 2 reports a find, 0 a refusal. The message doesn't name a corpse, so the receiver has to work
  // out which dig it belongs to.
  void Answer(int code) { g.Recv(MiscCmd::kDug, code); }

  static int64_t CountSpades(Player& player) {
    return Count(player, {{"type", 0}, {"id", kSpade}, {"count", 1}});
  }
  // Takes the role to a boss that it has just killed, with so many spades in its bag.
  Monster* BringToCorpse(Player& player, int spades) {
    // The transfer comes first, since the server drops corpses of another scene when the role
    // enters. The boss then lies three tiles away, one more than the server allows for a dig, so
    // the role has to walk.
    Transfer(player, {2, {100, 10}});
    g.Advance(1);
    player.Get<Bag>().items.clear();
    Give(player, {{"type", 0}, {"id", kSpade}, {"count", spades}});
    // The client's count is read from the server's bag at each call, so it can't lag behind a
    // payment here. DigsLeft tests that delay.
    g.Stub(BagApi::GetItemNumInBagById, [&player](int) { return int(CountSpades(player)); });
    Kill boss{.monster_id = 8, .level = 150, .is_boss = true, .at = {2, {103, 10}}};
    WorldEvents::TellKilled(player, boss);
    g.Advance(0.5);
    return FindCorpse();
  }
};

TEST_F(DigTest, PlayerDigsFromTheBoardUntilNothingIsLeft) {
  Player& player = g.UseRealm();
  const double diamonds = player.attrs[ACTOR_DIAMOND];
  Monster* corpse = BringToCorpse(player, 6);
  ASSERT_TRUE(corpse);
  EXPECT_TRUE(corpse->IsRealDead());
  const Value corpse_cfg = Boss::GetMosterDigCfg(corpse->GetAttr<int>(ACTOR_EQUIP_WEIGHT));
  corpse->GetDigPanel()->OnClick();
  g.Advance(0.5);
  // Four digs need eight spades. Six are there, and the two missing ones cost 10 diamonds each,
  // hence 20. The server charges dig by dig: three digs use up the spades, the fourth is paid in
  // diamonds.
  EXPECT_NE(g.Dialog().Text().find("6 个洛阳铲和 20 钻石"), std::string::npos) << g.Dialog().Text();
  g.Dialog().Ok();
  g.Advance(3);
  EXPECT_TRUE(RoleData::Instance->IsEntityState(EntityState::StateDig));
  corpse->GetDigPanel()->OnClick();
  g.Advance(0.1);
  EXPECT_FALSE(g.HasDialog()) << "it is at it";
  g.Advance(3);
  EXPECT_EQ(CountSpades(player), 0) << "four digs for two each";
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], diamonds - 20);
  for (const Value& treasure : corpse_cfg["showDrop"])
    EXPECT_GE(Count(player, treasure), treasure["count"].Int());
  EXPECT_FALSE(FindCorpse());
  // The stay near the corpse outlasts the corpse itself, and ends by time within the next five
  // seconds.
  EXPECT_TRUE(Dig::GetOffered()) << "the player reads what that has brought";
  g.Advance(5);
  EXPECT_FALSE(Dig::GetOffered());
  EXPECT_FALSE(RoleData::Instance->IsEntityState(EntityState::StateDig));
}

// Auto-battle takes all but the last find.
TEST_F(DigTest, TheLastFindIsNoRefusal) {
  Player& player = g.UseRealm();
  // Three digs of auto-battle use six of the eight spades. The player's order then pays the last
  // two for the fourth find, after which the server removes the corpse. That removal must be
  // reported as done, not as too late.
  g.Stub(SettingApi::GetDigCount, 3);
  g.Stub(SettingApi::GetOneGuajiSetting, true);
  Monster* corpse = BringToCorpse(player, 8);
  g.Open("DigOpt");
  ASSERT_TRUE(corpse && Dig::DigNext());
  g.Advance(6);
  ASSERT_EQ(CountSpades(player), 2);
  Dig::GoAndDig(corpse->GetObjId(), Boss::GetMosterDigCfg(corpse->GetAttr<int>(ACTOR_EQUIP_WEIGHT)));
  g.Advance(2);
  EXPECT_FALSE(FindCorpse());
  EXPECT_EQ(g.Notices(), L("Dig.Done"));
}

TEST_F(DigTest, ARefusalIsNoticedAfterFindsInAnotherCorpse) {
  StubDigs();
  g.Stub(BagApi::GetItemNumInBagById, 99);
  AddCorpse(5, {101, 80});
  AddCorpse(6, {101, 81});
  for (const auto& [corpse, answer] : {std::pair(5, 2), {6, 0}}) {
    Dig::GoAndDig(corpse, {{"needZs", 20}});
    g.Advance(0.5);
    ASSERT_EQ(dug, corpse);
    // The corpse goes before the refusal arrives, as when someone else was faster. The find in
    // corpse 5 must not make this look like a corpse that the role has dug up.
    if (!answer) scene.DeleteObj(corpse);
    Answer(answer);
    g.Advance(0.6);
  }
  EXPECT_EQ(g.Notices(), L("Dig.TooLate"));
}

TEST_F(DigTest, TheBoardStaysBetweenTasksAndButtons) {
  // Widths taken up at the right and left edges of the screen. Corpses on both sides are tried, as
  // a board that simply followed its corpse could slip under either.
  constexpr float kMenus = 325, kQuests = 300;
  for (int x : {95, 105}) {
    Monster& corpse = AddCorpse(x, {x, 80});
    g.Advance(0.1);
    const XLayout& board = *corpse.GetDigPanel()->GetView();
    const Point place = board.getPosition();
    EXPECT_GE(board.convertToWorldSpace({}).x, kQuests);
    EXPECT_LE(board.convertToWorldSpace({board.getContentSize().width, 0}).x, GlobalData::screen_w - kMenus);
    // Selecting a living monster starts a fight, which fades the board. Neither that nor the panel
    // opened next may move or hide it.
    Object::Fire(ObjectEventType::BE_SELECT, &AddMonster(6, {101, 80}), "select");
    g.Open("DominionFB");
    g.Advance(1);
    EXPECT_EQ(board.getPosition(), place);
    EXPECT_TRUE(board.isShown());
    EXPECT_LT(board.getOpacity(), 200) << "the player sees the fight";
    Object::Fire(SettingEventType::SYSTEM_SETTING_CHANGE, SETTING_TYPE::SHIELD_MONSTER, true);
    EXPECT_TRUE(board.isShown()) << "whoever hides monsters digs, too";
    scene.DeleteObj(x);
    scene.DeleteObj(6);
    Feature::CloseViewByDef("DominionFB");
  }
}

TEST_F(DigTest, TheBoardHangsOverItsCorpse) {
  Monster& corpse = AddCorpse(5, {102, 80});
  g.Advance(0.2);
  const XLayout& board = *corpse.GetDigPanel()->GetView();
  // The offset from corpse to board in the world's coordinates. It stays the same while the scene
  // scrolls, whereas the board's position on the screen changes.
  const auto way = [&] {
    return RenderUnit::Instance->ScreenToWorld(board.getPosition()) - corpse.GetRealPos();
  };
  const Point before = way();
  EXPECT_LT(before.Length(), 200);
  g.Open("DigOpt");
  g.Advance(0.1);
  EXPECT_EQ(RenderUnit::Instance->GetUiNode()->getChildren().back(), &board) << "a panel covers it";
  constexpr float kButtons = 190;
  Own().DoMoveByPos({102, 75});
  g.Advance(2);
  // Here the board has to keep clear of the buttons at the bottom, which may shift it from its
  // corpse. The offset is therefore compared only after the role has walked back up.
  EXPECT_LT(OnScreen(board).y + OnScreen(board).height, GlobalData::screen_h - kButtons);
  Own().DoMoveByPos({97, 83});
  g.Advance(2);
  EXPECT_EQ(Own().GetLogicPos(), (Tile{97, 83}));
  EXPECT_LT((way() - before).Length(), 1);
  EXPECT_TRUE(board.isShown());
}

TEST_F(DigTest, APressCountsWhereTheWalkHasTakenTheButton) {
  StubDigs();
  for (Tile to : {Tile{115, 80}, {100, 95}}) {
    PutBack({100, 80});
    const Node button = AddCorpse(5, {102, 80}).GetDigPanel()->N("imgClick");
    Own().DoMoveByPos(to);
    g.Advance(0.3);
    g.Tap(button);
    g.Advance(0.1);
    // A board ignores presses at first, so that a tap meant for something else doesn't hit it. The
    // tap after 0.3 s is dropped, the one after about a second opens the question, although the
    // button has moved on with the scene.
    EXPECT_FALSE(g.HasDialog()) << "it has only just appeared";
    g.Advance(0.6);
    ASSERT_TRUE(Own().IsMove());
    g.Tap(button);
    g.Advance(0.3);
    g.Dialog().Cancel();
    scene.DeleteObj(5);
  }
}

// The board moves with the scene, the card doesn't.
TEST_F(DigTest, NoItemIsOfferedOverTheBoard) {
  Player& player = g.UseRealm();
  ASSERT_TRUE(BringToCorpse(player, 2));
  Give(player, {{"id", 567}, {"count", 1}});
  g.Advance(1);
  const BaseView* offer = ViewManager::GetView("NewItemView");
  ASSERT_TRUE(offer);
  const XNode& card = *offer->GetRootNode();
  EXPECT_TRUE(card.isShown());
  Own().DoMoveByPos({97, 12});
  g.Advance(3);
  // Makes sure that the board really lies over the card; otherwise the next check would prove
  // nothing about the overlap.
  ASSERT_TRUE(Dig::HasBoardIn(OnScreen(card)));
  EXPECT_FALSE(card.isShown());
  Own().DoMoveByPos({102, 12});
  g.Advance(3);
  EXPECT_TRUE(card.isShown());
}

// The nearest corpse, at 101, is added second, so a choice by order of appearance would fail.
TEST_F(DigTest, OnlyTheNearestOfOverlappingBoardsShows) {
  std::vector<Monster*> corpses{&AddCorpse(5, {103, 80}), &AddCorpse(6, {101, 80}), &AddCorpse(7, {106, 80})};
  g.Advance(1);
  std::vector<bool> shown;
  for (Monster* corpse : corpses) shown.push_back(corpse->GetDigPanel()->GetView()->isVisible());
  EXPECT_EQ(shown, (std::vector<bool>{false, true, false}));
}

TEST_F(DigTest, TheRoleReachesTheCorpseDespiteInterruptions) {
  StubDigs();
  AddCorpse(5, {106, 80});
  Own().DoAttack(0, 0);
  g.Advance(0.1);
  ASSERT_TRUE(Own().IsAtk());
  Dig::GoAndDig(5, {{"needZs", 20}});
  g.Advance(1.2);
  EXPECT_TRUE(Own().IsMove());
  // The server puts the role back in the middle of its walk. The order must survive this as well
  // as the attack before it, and end in exactly one dig.
  PutBack({99, 79});
  g.Advance(0.3);
  EXPECT_EQ(digs, 0);
  g.Advance(3);
  EXPECT_EQ(std::pair(digs, dug), std::pair(1, int64_t(5)));

  PutBack({95, 80});
  Dig::GoAndDig(5, {{"needZs", 20}});
  g.Advance(0.3);
  // Unlike the interruptions above, a stop by the player cancels the order: `digs` keeps the 1
  // from the first part.
  Own().SetMoveReady(true);  // the player stops the role
  g.Advance(3);
  EXPECT_EQ(digs, 1);
}

TEST_F(DigTest, AutoBattleLeavesTimeToPressTheBoard) {
  StubDigs();
  AddCorpse(5, {101, 80});
  AddMonster(7, {112, 80});
  const Tile stands = Own().GetLogicPos();
  Guaji::SetGuajiType(GuajiType::Auto);
  // The monster at 112 would draw the role away at once. It has to stay for at least 11 seconds,
  // and to leave before 13 have passed.
  g.Advance(11);
  EXPECT_EQ(Own().GetLogicPos(), stands);
  g.Advance(2);
  EXPECT_NE(Own().GetLogicPos(), stands);
}

TEST_F(DigTest, TheRoleWaitsForThePlayersAnswerWhichMayComeTooLate) {
  StubDigs();
  g.Stub(BagApi::GetItemNumInBagById, 99);
  // Waits up to 20 seconds for auto-battle to set off, then presses the board in mid-walk. The
  // role must stand still for as long as the question is open.
  auto ask = [&] {
    AddMonster(7, {112, 80});
    Guaji::SetGuajiType(GuajiType::Auto);
    for (int i = 0; i < 200 && !Own().IsMove(); ++i) g.Advance(0.1);
    ASSERT_TRUE(Own().IsMove());
    scene.GetObj<Monster>(5)->GetDigPanel()->OnClick();
    g.Advance(0.5);
    const Tile at = Own().GetLogicPos();
    g.Advance(3);
    EXPECT_EQ(Own().GetLogicPos(), at);
  };
  AddCorpse(5, {104, 80});
  ask();
  g.Dialog().Cancel();
  g.Advance(0.5);
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::Auto) << "it fights on";
  EXPECT_EQ(Dig::GetOffered(), 0);
  ask();
  // The corpse disappears under the open question. The question has to close by itself, with a
  // notice and without a dig, and auto-battle goes on.
  scene.DeleteObj(5);
  g.Advance(0.5);
  EXPECT_FALSE(g.HasDialog());
  EXPECT_EQ(g.Notices(), L("Dig.TooLate"));
  EXPECT_EQ(digs, 0);
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::Auto);
}

// The first one may cost spades, and the next one diamonds.
TEST_F(DigTest, ThePlayerIsAskedForEachCorpse) {
  StubDigs();
  g.Stub(BagApi::GetItemNumInBagById, 99);
  for (int64_t corpse : {5, 6}) {
    AddCorpse(corpse, {101, 80}).GetDigPanel()->OnClick();
    g.Advance(0.5);
    // This part of the dialog stays hidden, because an answer for one corpse can't stand for the
    // price of another.
    EXPECT_FALSE(g.Dialog().root["layout_nolonger_tips"].IsVisible());
    g.Dialog().Ok();
    g.Advance(0.5);
    scene.DeleteObj(corpse);
  }
}

TEST_F(DigTest, RefusesAfterThePlayerHasAgreed) {
  StubDigs();
  g.Stub(BagApi::GetItemNumInBagById, 99);
  // One cell fewer than the five needed. The question still opens; room is checked when the player
  // has agreed, before anything is sent.
  g.Stub(BagApi::GetEmptyNum, 4);
  AddCorpse(5, {101, 80}).GetDigPanel()->OnClick();
  g.Advance(0.5);
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(g.Notices(), L("Dig.BagFull", {5}));
  EXPECT_EQ(digs, 0);
}

TEST_F(DigTest, ADigThatFillsTheBagCanBeContinued) {
  StubDigs();
  g.Stub(BagApi::GetItemNumInBagById, 99);
  int cells = 5;
  g.Stub(BagApi::GetEmptyNum, [&] { return cells; });
  MonsterDigBoard& board = *AddCorpse(5, {101, 80}).GetDigPanel();
  Dig::GoAndDig(5, Boss::GetMosterDigCfg(1));
  g.Advance(0.5);
  // The first find takes the fifth cell, so the next dig is held back. The corpse must not count
  // as finished: it stays on offer, and the new question names the three finds left of four.
  cells = 4;
  Answer(2);
  g.Advance(2);
  EXPECT_EQ(g.Notices(), L("Dig.BagFull", {5})) << "it isn't dug up yet";
  g.Advance(5);
  EXPECT_TRUE(Dig::GetOffered()) << "the player makes room";
  board.OnClick();
  g.Advance(0.5);
  EXPECT_NE(g.Dialog().Text().find("剩余 3 件宝物"), std::string::npos) << g.Dialog().Text();
  g.Recv(ScenePeople::ChangeScene(2, kField.x, kField.y));
  g.Advance(0.5);
  EXPECT_FALSE(g.HasDialog()) << "the corpse is elsewhere";
}

TEST_F(DigTest, OneKindOfPaymentMustBeEnoughForThePlayersDig) {
  StubDigs();
  int spades = 1;
  g.Stub(BagApi::GetItemNumInBagById, [&](int) { return spades; });
  // One spade and 19 diamonds: a dig takes two spades or 20 diamonds. Together they would do, but
  // a player's order isn't paid from a mixture that neither kind could cover alone. Auto-battle
  // does mix them, as a later test shows.
  g.Role(ACTOR_DIAMOND, 2 * kDiamondsForOne - 1);
  AddCorpse(5, {101, 80});
  auto digs_after = [&] {
    scene.GetObj<Monster>(5)->GetDigPanel()->OnClick();
    g.Advance(0.5);
    g.Dialog().Ok();
    g.Advance(0.5);
    return digs;
  };
  EXPECT_EQ(digs_after(), 0);
  EXPECT_EQ(g.Dialog().Text(), L("Dig.NeedDiamonds"));
  g.Dialog().Cancel();
  spades = 2;
  EXPECT_EQ(digs_after(), 1);
}

// During a fight the board is transparent.
TEST_F(DigTest, AFaintBoardTakesThePressThatNearlyMissesItsButton) {
  Monster& corpse = AddCorpse(5, {100, 79});
  Object::Fire(ObjectEventType::BE_SELECT, &AddMonster(6, {103, 80}), "select");
  g.Advance(2);
  ASSERT_LT(corpse.GetDigPanel()->GetView()->getOpacity(), 200);
  // Ten units left of the button's edge. The press goes through the touch router, so that whatever
  // would take a real touch there gets its chance.
  const Point beside = corpse.GetDigPanel()->N("imgClick").As()->convertToWorldSpace({-10, 25});
  for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
    Engine::Get<TouchRouter>().Handle(kind, 0, beside);
  g.Advance(0.5);
  EXPECT_TRUE(g.HasDialog());
}

TEST_F(DigTest, AnItemMayBeWorthMoreThanADig) {
  // An item is now worth 20 diamonds and a dig costs 10. Of three digs the first takes the only
  // item whole, and the other two cost 10 each, so 20 in diamonds. The item's surplus isn't
  // carried over to the second dig, which would have given 10.
  Cfg("DigDeadMonsterCfg").Set("nZuanShi", 20);
  const DigPrice price = GetDigPrice({{"needZs", 10}}, 3, 1);
  EXPECT_EQ(price.items, 1);
  EXPECT_EQ(price.diamonds, 20);
}

TEST_F(DigTest, ThePriceIsForTheRemainingDigs) {
  StubDigs();
  g.Stub(BagApi::GetItemNumInBagById, 0);
  g.Role(ACTOR_DIAMOND, 1000);
  MonsterDigBoard& board = *AddCorpse(5, {101, 80}).GetDigPanel();
  Dig::GoAndDig(5, {{"needZs", 20}});
  g.Advance(0.2);
  // Two finds are gone, so two of four remain, at 20 diamonds each: 40. The count is kept per
  // corpse and outlives the order that made it.
  for (int i = 0; i < 2; ++i) Answer(2);
  g.Advance(2);  // the role doesn't hold its tool any more
  board.OnClick();
  g.Advance(0.5);
  EXPECT_NE(g.Dialog().Text().find("剩余 2 件宝物共需 40 钻石"), std::string::npos) << g.Dialog().Text();
}

// Other servers may let the role dig on after the last find of the table.
TEST_F(DigTest, ThePlayerPaysNoMoreThanTheQuestionHasNamed) {
  StubDigs();
  g.Stub(BagApi::GetItemNumInBagById, 99);
  AddCorpse(5, {101, 80});
  const auto digs_after = [&] {
    scene.GetObj<Monster>(5)->GetDigPanel()->OnClick();
    g.Advance(0.5);
    g.Dialog().Ok();
    g.Advance(0.5);
    // No server sets the digging state here, so the test does; the role digs on only while it is
    // in that state. Six finds are reported, but after the first dig just three more may follow,
    // as the question was about four. With the table used up, the second question covers a single
    // dig, hence 5.
    g.Role(CREATURE_STATE, 1 << int(EntityState::StateDig));
    for (int i = 0; i < 6; ++i) {
      Answer(2);
      g.Advance(1.2);
    }
    return digs;
  };
  EXPECT_EQ(digs_after(), 4);
  EXPECT_EQ(digs_after(), 5);
}

// Dungeons start auto-battle only when IsInProgress returns false.
TEST_F(DigTest, AMissingAnswerDoesNotKeepTheRoleFromFighting) {
  StubDigs();
  AddCorpse(5, {101, 80});
  const auto dig = [&] {
    Dig::GoAndDig(5, {{"needZs", 20}});
    g.Advance(3);
    EXPECT_TRUE(Dig::IsInProgress());
  };
  dig();
  // After three seconds the role still waits for the answer; after seven it must have given up.
  // Loading another scene ends the wait at once.
  g.Advance(4);
  EXPECT_FALSE(Dig::IsInProgress());
  dig();
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 2, SceneType::Common, 0);
  EXPECT_FALSE(Dig::IsInProgress());
}

TEST_F(DigTest, AutoBattleLeavesACorpseIfTheServerDoesNotAnswer) {
  StubDigs();
  g.Open("DigOpt");
  AddCorpse(5, {101, 80});
  g.Stub(SettingApi::GetDigCount, 2);
  g.Stub(SettingApi::GetOneGuajiSetting, true);
  g.Stub(BagApi::GetItemNumInBagById, 99);
  EXPECT_TRUE(Dig::DigNext());
  // The setting allows two digs, but the unanswered first one makes auto-battle give the corpse
  // up, so it neither repeats the dig nor returns.
  g.Advance(6);
  EXPECT_FALSE(Dig::DigNext());
  EXPECT_EQ(digs, 1);
}

TEST_F(DigTest, ALateAnswerDoesNotEndTheNextDig) {
  StubDigs();
  g.Stub(BagApi::GetItemNumInBagById, 99);
  AddCorpse(5, {101, 80});
  AddCorpse(6, {106, 80});
  Dig::GoAndDig(5, {{"needZs", 20}});
  g.Advance(1.1);
  ASSERT_EQ(dug, 5);
  Dig::GoAndDig(6, {{"needZs", 20}});
  g.Advance(0.1);
  // This refusal belongs to corpse 5, whose dig was still unanswered when the new order came.
  // Corpse 6 is some tiles away, so the answer arrives during the walk, and must not cancel it.
  Answer(0);
  g.Advance(3);
  EXPECT_EQ(dug, 6);
}

TEST_F(DigTest, AutoBattleDigsAsThePlayerAllows) {
  StubDigs();
  g.Open("DigOpt");
  AddCorpse(5, {101, 80});
  bool may_dig = true, may_pay = false;
  g.Stub(SettingApi::GetDigCount, 2);
  g.Stub(SettingApi::GetOneGuajiSetting,
         [&](GUAJI_SETTING_TYPE type) { return type == GUAJI_SETTING_TYPE::AUTO_DIG ? may_dig : may_pay; });
  int spades = 2;
  g.Stub(BagApi::GetItemNumInBagById, [&](int) { return spades; });
  may_dig = false;
  EXPECT_FALSE(Dig::DigNext());
  may_dig = true;
  Feature::CloseViewByDef("DigOpt");
  EXPECT_FALSE(Dig::DigNext()) << "only where the note says so";
  g.Open("DigOpt");
  // One spade and ten diamonds are just enough for a dig of two spades. That is refused until the
  // setting allows diamonds.
  spades = 1;
  g.Role(ACTOR_DIAMOND, kDiamondsForOne);
  EXPECT_FALSE(Dig::DigNext());
  may_pay = true;
  Guaji::SetGuajiType(GuajiType::Auto);
  EXPECT_TRUE(Dig::DigNext()) << "diamonds make up for the other spade";
  EXPECT_EQ(digs, 1);
  g.Role(CREATURE_STATE, 1 << int(EntityState::StateDig));
  Answer(2);
  g.Advance(1.2);
  EXPECT_EQ(digs, 2);
  Answer(2);
  g.Advance(1.2);
  EXPECT_EQ(digs, 2) << "that was as often as the player wants";
  EXPECT_FALSE(Dig::DigNext());
  // The number of digs per corpse holds for one run of auto-battle. The second in between lets the
  // end of the old run be noticed before the new one starts.
  Guaji::SetGuajiType(GuajiType::None);
  g.Advance(1);
  Guaji::SetGuajiType(GuajiType::Auto);
  EXPECT_TRUE(Dig::DigNext()) << "a new auto-battle counts anew";
}

TEST_F(DigTest, AutoBattleLeavesTheCorpseSilentlyWithoutSpades) {
  StubDigs();
  g.Open("DigOpt");
  AddCorpse(5, {101, 80});
  g.Stub(SettingApi::GetDigCount, 9);
  g.Stub(SettingApi::GetOneGuajiSetting,
         [](GUAJI_SETTING_TYPE type) { return type != GUAJI_SETTING_TYPE::DIG_BY_ZS; });
  int spades = 2;
  g.Stub(BagApi::GetItemNumInBagById, [&](int) { return spades; });
  ASSERT_TRUE(Dig::DigNext());
  // The spades run out between two digs. A player's order would bring a notice here, but
  // auto-battle drops the corpse without one and doesn't wait beside it.
  spades = 0;
  Answer(2);
  g.Advance(1.2);
  EXPECT_EQ(g.Notices(), "");
  EXPECT_EQ(Dig::GetOffered(), 0);
}

// Dungeons keep ordering the role to fight, and to collect the boss's loot.
TEST_F(DigTest, NothingLeadsTheRoleAwayWhileItDigsForThePlayer) {
  StubDigs();
  g.Stub(BagApi::GetItemNumInBagById, 99);
  g.Stub(SettingApi::GetOneGuajiSetting, true);
  g.Stub(SettingApi::GetDigCount, 1);
  AddCorpse(5, {101, 80});
  AddMonster(7, {106, 80});
  Dig::GoAndDig(5, Boss::GetMosterDigCfg(1));
  g.Advance(0.3);
  g.Role(CREATURE_STATE, 1 << int(EntityState::StateDig));
  const Tile stands = Own().GetServerPos();
  // Auto-battle is ordered again before each answer, and must neither move the role nor send a dig
  // of its own. Its limit of one dig per corpse doesn't apply to the player's order either, so
  // `digs` rises to 2 and 3.
  for (int dug = 1; dug < 4; ++dug) {
    Guaji::SetGuajiType(GuajiType::Auto);
    EXPECT_EQ(digs, dug);
    Answer(2);
    g.Advance(1.2);
    EXPECT_EQ(Own().GetServerPos(), stands);
  }
  Answer(0);
  g.Advance(6);
  EXPECT_FALSE(Own().GetServerPos() == stands) << "it fights on";
}

// The player has sent the role somewhere, and sees the board on the way.
TEST_F(DigTest, TheRoleResumesItsWayAfterADig) {
  StubDigs();
  g.Stub(BagApi::GetItemNumInBagById, 99);
  AddCorpse(5, {104, 80});
  GuajiCtrl::Instance->MoveToPos(0, 118, 80);
  g.Advance(0.5);
  scene.GetObj<Monster>(5)->GetDigPanel()->OnClick();
  g.Advance(0.5);
  g.Dialog().Ok();
  g.Advance(2);
  EXPECT_EQ(digs, 1);
  // The refusal ends the dig, and the walk to 118 that it interrupted has to be taken up again
  // without a new order.
  Answer(0);
  g.Advance(10);
  EXPECT_EQ(Own().GetLogicPos(), (Tile{118, 80}));
}

// --- against the local server, with all that is in the game ---

struct DigPlay : testing::Test {
  // `player` is a reference taken from `g`, so `g` must be declared first.
  Game g{AllModules().game};
  Player& player = g.UseRealm();

  // In auto-battle.
  void KillBoss() {
    // With one point of health left, the boss falls to the first hit, and the corpse comes from a
    // real kill. A failed assertion leaves only this function, so callers wrap it in
    // ASSERT_NO_FATAL_FAILURE.
    for (Creature& who : player.Get<World>().creatures)
      if (who.is_boss) who.hp = 1;
    Guaji::SetGuajiType(GuajiType::Auto);
    g.Pass(30, &FindCorpse);
    ASSERT_TRUE(FindCorpse());
  }
};

// Beside monsters that auto-battle would attack next.
TEST_F(DigPlay, ABossIsDugUpInTheMiddleOfAutoBattle) {
  constexpr int kValley = 2;
  Transfer(player, {kValley, {30, 66}});
  g.Pass(3);
  for (int i = 0; i < 3; ++i) player.Get<World>().Add(player, MakeMonster(3, {34 + i, 64}));
  const int64_t spades = g.Count(kSpade);
  ASSERT_NO_FATAL_FAILURE(KillBoss());
  g.Pass(2);
  g.Press(FindCorpse()->GetDigPanel()->N("imgClick"));
  const Tile stands = player.Get<Spot>().at;
  g.Pass(4);
  EXPECT_EQ(player.Get<Spot>().at, stands) << "the role waits for the answer";
  PopupApi::ShowNewSkill(SkillApi::SKILL_MOFADUN);
  const auto tells = [] { return Feature::IsOpenByDef("NewSkillView"); };
  g.Pass(1);
  g.Dialog().Ok();
  // Stops at whichever comes first, the news or the end of the corpse. The check after it then
  // shows that the corpse was finished while the news was still held back.
  g.Pass(12, [=] { return tells() || !FindCorpse(); });
  EXPECT_FALSE(tells() || FindCorpse());
  g.Pass(15, tells);
  EXPECT_TRUE(tells()) << "news wait until the player has dug";
  EXPECT_EQ(g.Count(kSpade), spades - 8);
  g.Pass(1);
  EXPECT_EQ(Guaji::GetGuajiType(), GuajiType::None) << "the player has ended auto-battle";
}

// The role dies during the dig, and revives on the spot. The rest is dug up just before the corpse disappears.
TEST_F(DigPlay, ADeadRoleCanDigOnAfterItsRevival) {
  Transfer(player, {2, {30, 66}});
  g.Pass(3);
  const int64_t spades = g.Count(kSpade);
  ASSERT_NO_FATAL_FAILURE(KillBoss());
  g.Pass(2);
  const auto ask = [&](int left) {
    g.Press(FindCorpse()->GetDigPanel()->N("imgClick"));
    EXPECT_NE(g.Dialog().Text().find("剩余 " + std::to_string(left) + " 件"), std::string::npos);
  };
  ask(4);
  g.Dialog().Ok();
  g.Pass(5, [&] { return g.Count(kSpade) < spades; });
  // Death comes after the first dig, which has cost two spades. No more may be spent until the
  // role is revived; the server then shows the same corpse again with its finds counted on.
  player.SetAttr(CREATURE_HP_L, 0);
  g.Pass(3);
  EXPECT_EQ(g.Count(kSpade), spades - 2);
  Revive(player, player.Get<Spot>());
  g.Pass(2);
  ASSERT_TRUE(FindCorpse());
  ask(3);
  // The question stays open until two seconds are left. Each dig sets the corpse's time back to at
  // least three seconds, from an age of 43 to 42 of 45, so the three remaining digs still fit in.
  g.Pass(60,
         [] { return FindCorpse()->GetDigPanel()->N("labTime").GetText() == L("Scene.CorpseGoes", {2}); });
  g.Dialog().Ok();
  g.Pass(8);
  EXPECT_EQ(g.Count(kSpade), spades - 8);
  EXPECT_FALSE(FindCorpse());
}

// Seconds of latency, and digs that the spades are enough for. Answers may come before the bag knows what a dig has cost.
struct DigsLeft : DigPlay, testing::WithParamInterface<std::pair<double, int>> {};
TEST_P(DigsLeft, AutoBattleSpendsNoDiamondsUnasked) {
  const auto [late, digs] = GetParam();
  g.Stub(SettingApi::GetOneGuajiSetting,
         [](GUAJI_SETTING_TYPE type) { return type != GUAJI_SETTING_TYPE::DIG_BY_ZS; });
  Transfer(player, {2, {30, 66}});
  g.Pass(3);
  // Enough diamonds for the server to accept a dig without spades. A dig too many would thus be
  // paid for rather than refused, and shows up in the count.
  player.SetAttr(ACTOR_DIAMOND, 1000);
  const Value spade{{"type", 0}, {"id", kSpade}, {"count", 1}};
  while (Count(player, spade) > 2 * digs) Pay(player, spade, 0);
  g.Pass(1);
  Feature::OpenViewByDef("DigOpt");
  ASSERT_NO_FATAL_FAILURE(KillBoss());
  const int before = g.SentCount(MiscCmd::kDig);
  // Messages are held for `late` seconds, then let through for 0.05. With two spades and a delay,
  // the answer may arrive while the client still counts both; a second dig sent on that count
  // would cost 20 diamonds.
  for (double t = 0; t < 15; t += late + 0.05) {
    g.is_slow = true;
    g.Pass(late);
    g.is_slow = false;
    g.Pass(0.05);
  }
  EXPECT_EQ(g.SentCount(MiscCmd::kDig) - before, digs) << "two spades each";
}
INSTANTIATE_TEST_SUITE_P(Links, DigsLeft, testing::Values(std::pair(0., 2), std::pair(0.2, 1)));

TEST_F(DigPlay, AutoBattleDigsInThreeFieldsOfBosses) {
  const std::set<std::string> fields{"GoldTempleFB", "AncientZXFB", "WoLongFB"};
  g.Stub(SettingApi::GetOneGuajiSetting, true);
  for (BossField* field : BossField::All()) {
    if (!fields.contains(field->GetConfig().panel)) continue;
    const Value layer = field->GetLayer(1);
    // Enters the first scene of the field's first layer, so that the note and the field's own
    // panel are tested together as they open there.
    Transfer(player, GetEntry(BossLayers::GetScenes(layer, field->GetBoss(1, 1)).front()));
    g.Pass(3);
    EXPECT_TRUE(Feature::IsOpenByDef("DigOpt") && Feature::IsOpenByDef(field->GetConfig().panel));
    ASSERT_NO_FATAL_FAILURE(KillBoss());
    g.Pass(40, [] { return !FindCorpse(); });
    EXPECT_FALSE(FindCorpse()) << field->GetConfig().panel;
  }
  Transfer(player, GetEntry(2101));  // another one
  g.Pass(3);
  // Both are checked: the view must count as closed, and its regular update must not show the node
  // again.
  EXPECT_FALSE(Feature::IsOpenByDef("DigOpt"));
  EXPECT_FALSE(ViewManager::GetView("DigOpt")->GetRootNode()->isShown());
}

}  // namespace
