/*
 * Plays the game against a local realm and checks the popups that offer pieces and items and
 * announce skills and functions. Tests give items, levels or kills on the realm's side, move the
 * clock by hand, and then read open views, the item in the cell, bag counts or battle power. Tests
 * of offers share a fixture with a few controllers. Those that need scenes, fights or levels load
 * all modules and first wait for a scene id. Many waits are chosen around the five seconds after
 * which an offered piece is put on without a press.
 */
#include "boot/modules.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/bag/bag_data.h"
#include "game/equip/api.h"
#include "game/exchange/api.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/popup/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "game/skill/api.h"
#include "net/messages/system_7.h"
#include "net/messages/system_8.h"
#include "realm/bag.h"
#include "realm/fights.h"
#include "realm/outfit.h"
#include "realm/world.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/equip/equip_line.h"
#include "ui/notice/announce_view.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

bool IsOpen(const std::string& view) { return ViewManager::IsOpen(view); }

struct PopupTest : testing::Test {
  Game g{{"BagCtrl", "DefaultCC", "EquipCtrl", "PopupCtrl", "TipCtrl"}};
  // Refers to the player of g's realm, so g must stay declared before it: members are initialized
  // in the order of their declaration.
  Player& player = g.UseRealm();
  PopupTest() { g.Advance(1); }
  // Gives the item at the realm and lets half a second pass, so that the offer can come up before
  // the test looks. Tests that give several at once, or look sooner, call Give themselves.
  void Gain(int item_id, int count = 1) {
    Give(player, {{"id", item_id}, {"count", count}});
    g.Advance(0.5);
  }
  // Read anew at each call. Tests compare it before and after, as a piece that is put on raises
  // it.
  double Power() { return player.attrs[ACTOR_BATTLE_POWER]; }
};

TEST_F(PopupTest, OffersTheBestPieceAndWearsItByItself) {
  const double power = Power();
  Gain(111);
  EXPECT_EQ(g.Text("btn_do"), "穿 戴（5）");
  Gain(112);  // a better helmet replaces the offer
  EXPECT_EQ(g.Item("ph_cell"), 112);
  Gain(111);
  g.Advance(3);
  // Since 112 arrived, 0.5 + 0.5 + 3 = 4 seconds have passed, fewer than the five on the button.
  // The two seconds that follow make it six, and the piece is worn.
  EXPECT_EQ(Power(), power);
  g.Advance(2);
  EXPECT_GT(Power(), power);
  EXPECT_FALSE(IsOpen("NewEquipView")) << "nothing else is better now";
}

// Even without a red dot in the bag.
TEST_F(PopupTest, OffersTheItemsOfOpenUseItem) {
  constexpr int kWayHome = 1172;
  // The id goes into the list before the item is given, so that it is there when the popup decides
  // about the new item.
  Cfg("CLIENT_GAME_GLOBAL_CFG")["openUseItem"].Push(kWayHome);
  Gain(kWayHome);
  EXPECT_TRUE(IsOpen("NewItemView"));
}

TEST(Popup, OffersPiecesOfOtherLines) {
  // Each id gets a game of its own, so nothing worn or offered for one piece can influence the
  // next.
  for (int item_id : {5693, 5586, 7969, 7993, 6991}) {
    Game g{{"BagCtrl", "EquipCtrl", "PopupCtrl", "ActiveCtrl", "MemoryEquipCtrl", "GloveEquipCtrl",
            "MethodCtrl", "WingCtrl", "HolyEquipCtrl", "MountCtrl"}};
    Player& player = g.UseRealm();
    g.Advance(1);
    Give(player, {{"id", item_id}, {"count", 1}});
    g.Advance(0.5);
    ASSERT_TRUE(IsOpen("NewEquipView")) << item_id;
    const ItemPtr item = BagData::Instance->GetItem(item_id);
    EquipLine* line = EquipLine::Of(item);
    const int slot = line->GetSlots(*ItemData::GetItemConfig(item_id))[0];
    // Another piece may be offered first. Waits up to ten seconds for this one and stops as soon
    // as the cell shows it.
    for (int i = 0; i < 10 && g.Item("ph_cell") != item_id; ++i) g.Advance(1);
    EXPECT_EQ(g.Item("ph_cell"), item_id);
    g.Press("btn_do");
    g.Advance(3);
    // Must be an ASSERT, as the next line dereferences the worn piece.
    ASSERT_TRUE(line->GetWorn(slot)) << item_id;
    EXPECT_EQ(line->GetWorn(slot)->item_id, item_id);
  }
}

TEST_F(PopupTest, OnePressAfterAnotherPutsOnSeveralPieces) {
  // Both are given before any time passes, so the second offer is already waiting when the first
  // is pressed.
  for (int item : {111, 118}) Give(player, {{"id", item}, {"count", 1}});
  g.Advance(2);
  for (int i = 0; i < 2; ++i) {
    const double power = Power();
    ASSERT_TRUE(IsOpen("NewEquipView"));
    g.Tap(ViewManager::GetView("NewEquipView")->N("btn_do"));
    // The next tap follows 0.4 seconds after this one, so the second offer has to take a press
    // that soon. At most 2 + 0.4 + 0.4 = 2.8 seconds have passed by the end, too few for a piece
    // to be put on by itself.
    g.Advance(0.4);
    EXPECT_GT(Power(), power) << i;
  }
}

TEST_F(PopupTest, DoesNotOfferAPieceThatThePlayerHasTakenOff) {
  Gain(111);
  g.Press("btn_do");
  g.Advance(2);
  // Measured with the helmet on, so the later check for less power proves that it is off and has
  // stayed off.
  const double power = Power();
  const ItemPtr helmet =
      EquipApi::GetEquipDataBySolt(EquipApi::GetEquipSlotByType(ItemData::GetItemConfig(111)->type, 0));
  ASSERT_TRUE(helmet);
  EquipLine* line = EquipLine::Of(helmet);
  line->Do(EquipLine::Act::Off, helmet, line->GetSlots(*ItemData::GetItemConfig(111))[0]);
  // Longer than the five seconds of an offer: if the helmet were offered again, it would be back
  // on by now.
  g.Advance(8);
  EXPECT_LT(Power(), power);
  EXPECT_TRUE(BagData::Instance->GetItem(111));
  Gain(112);
  EXPECT_EQ(g.Item("ph_cell"), 112) << "what is new is offered as ever";
}

// Servers may take the worn piece off before they put the better one on.
TEST_F(PopupTest, DoesNotOfferThePieceThatABetterOneReplaces) {
  Gain(111);
  g.Press("btn_do");
  g.Advance(1);
  const ItemPtr old =
      EquipApi::GetEquipDataBySolt(EquipApi::GetEquipSlotByType(ItemData::GetItemConfig(111)->type, 0));
  ASSERT_TRUE(old);
  Gain(112);
  g.is_slow = true;
  g.Press("btn_do");
  // The messages are handed over one by one in the order in question: the old piece leaves its
  // slot, then returns to the bag, and neither says that 112 is worn. The old piece must not be
  // taken for a new one in between.
  SCTakeOffOneEquip off;
  off.series = old->series;
  g.Recv(off);
  SCAddOneItemToBag back;
  // A copy with the same series, so the bag gets an object of its own and not the one that the
  // test still holds.
  back.equip = std::make_shared<ItemDataWrapper>(*old);
  g.Recv(back);
  g.Advance(0.5);
  // Either is fine: the card is closed, or it is open but hidden.
  EXPECT_FALSE(IsOpen("NewEquipView") && ViewManager::GetView("NewEquipView")->GetRootNode()->isShown());
}

TEST_F(PopupTest, OffersNothingOverAWindow) {
  // Asks whether the card is shown, not whether it is open, as an offer may wait hidden behind a
  // window. It needs an existing view with a root node, so it is called only after the item has
  // been given.
  auto shows = [] { return ViewManager::GetView("NewItemView")->GetRootNode()->isShown(); };
  Feature::OpenViewByDef("Bag");
  g.Advance(1);
  Gain(567);
  EXPECT_FALSE(shows());
  Feature::CloseViewByDef("Bag");
  g.Advance(0.5);
  EXPECT_TRUE(shows());
  AlertApi::ShowCommon("读一读", {});
  g.Advance(0.5);
  EXPECT_FALSE(shows());
  const double power = Power();
  Gain(111);
  // Eight seconds would be enough for the piece to put itself on if the countdown ran behind the
  // message.
  g.Advance(8);
  EXPECT_EQ(Power(), power) << "nor is anything put on that the player may be looking at";
}

// Such as for the window of the next quest.
TEST_F(PopupTest, KeepsItsOffersWhenAllWindowsClose) {
  Gain(111);
  const double power = Power();
  ViewManager::Instance->CloseAllView();
  // Closes the card of the offer too. The power can still rise within the next six seconds only if
  // the offer outlives its view.
  g.Advance(6);
  EXPECT_GT(Power(), power);
}

TEST_F(PopupTest, DropsTheOfferOfAnItemThatHasLeftTheBag) {
  Gain(111);
  // The helmet goes while its offer is open. The ring that comes next must then be in the cell,
  // not a piece that can no longer be worn.
  TakeOut(player, BagData::Instance->GetItem(111)->series);
  Gain(118);  // a ring
  EXPECT_EQ(g.Item("ph_cell"), 118);
}

TEST_F(PopupTest, OffersAPieceOnlyWhenItArrives) {
  SetLevel(player, 49);
  Gain(112);
  EXPECT_FALSE(IsOpen("NewEquipView"));
  // The piece was refused at level 49. Reaching 50 with it in the bag brings no offer, since the
  // arrival is what counts.
  SetLevel(player, 50);
  g.Advance(0.5);
  EXPECT_FALSE(IsOpen("NewEquipView"));
}

TEST_F(PopupTest, DoesNotWearAPieceThatIsOfferedInATrade) {
  const double power = Power();
  Gain(111);
  // Set when the offer is already open, so a check at the arrival alone would not do. Six seconds
  // then go past the end of the countdown.
  g.Stub(ExchangeApi::IsOffered, true);
  g.Advance(6);
  EXPECT_EQ(Power(), power);
  EXPECT_FALSE(IsOpen("NewEquipView"));
}

TEST_F(PopupTest, UsesWholeStacks) {
  Gain(567);
  // Joins the first one: 1 + 2 = 3. One press uses all three, and at 20 stones each that gives the
  // 60 checked below. No second offer may be left for the later two.
  Gain(567, 2);
  EXPECT_EQ(g.Count(567), 3);
  const int stones = g.Count(276);
  g.Press("btn_do");
  EXPECT_EQ(g.Count(567), 0);
  EXPECT_EQ(g.Count(276), stones + 60);
  EXPECT_FALSE(IsOpen("NewItemView"));
}

// Their buttons are in the same place.
TEST_F(PopupTest, ItemsWaitUntilTheFingerHasLeftTheOfferOfAPiece) {
  // Copes with a card that has not been created or has no root yet, as the card for pieces is
  // asked about as well.
  auto shows = [](const char* card) {
    const BaseView* view = ViewManager::GetView(card);
    return view && view->GetRootNode() && view->GetRootNode()->isShown();
  };
  Gain(567);
  EXPECT_TRUE(shows("NewItemView"));
  Gain(111);
  EXPECT_TRUE(shows("NewEquipView"));
  EXPECT_FALSE(shows("NewItemView"));
  g.Press("btn_do");
  EXPECT_FALSE(shows("NewEquipView"));
  // The item is still hidden 0.3 seconds after the press and is back at 0.3 + 0.5 = 0.8. A finger
  // that presses twice therefore does not use it by mistake.
  g.Advance(0.3);
  EXPECT_FALSE(shows("NewItemView"));
  g.Advance(0.5);
  EXPECT_TRUE(shows("NewItemView"));
}

TEST_F(PopupTest, APressForAnItemWearsNoPieceThatHasJustBeenOffered) {
  Gain(567);
  g.Advance(1);
  const double power = Power();
  // Fetched while the item's card is in front. Tapping it later stands for a finger that still
  // aims at the old button.
  const Node use = ViewManager::GetView("NewItemView")->N("btn_do");
  Give(player, {{"id", 111}, {"count", 1}});
  g.Advance(0.3);
  EXPECT_TRUE(IsOpen("NewEquipView"));
  g.Tap(use);  // the other card has its button at this place
  g.Advance(0.4);
  EXPECT_EQ(Power(), power);
  // The second tap comes 0.3 + 0.4 + 0.6 = 1.3 seconds after the piece was given. By then the
  // press counts, and it is still well before five seconds, so the rise in power comes from the
  // tap.
  g.Advance(0.6);
  g.Tap(use);
  g.Advance(0.4);
  EXPECT_GT(Power(), power);
}

TEST_F(PopupTest, APressForAnItemThatHasGoneDoesNotUseTheNextOne) {
  Gain(567);
  Gain(568);
  g.Advance(1);
  // The card passes from 567 to 568 under the finger. A tap 0.2 seconds later must use nothing,
  // while one at 0.2 + 0.3 + 0.3 = 0.8 seconds uses the second item.
  TakeOut(player, BagData::Instance->GetItem(567)->series);
  g.Advance(0.2);
  const Node use = ViewManager::GetView("NewItemView")->N("btn_do");
  g.Tap(use);
  g.Advance(0.3);
  EXPECT_EQ(g.Count(568), 1);
  g.Advance(0.3);
  g.Tap(use);
  g.Advance(0.2);
  EXPECT_EQ(g.Count(568), 0);
}

TEST_F(PopupTest, OffersAnItemUntilThePlayerUsesIt) {
  Gain(567);
  // A piece would have been put on after five seconds. An item has no such countdown, so a full
  // minute must change neither the card nor the count.
  g.Advance(60);
  EXPECT_TRUE(IsOpen("NewItemView"));
  EXPECT_EQ(g.Count(567), 1) << "only a press uses it";
}

TEST_F(PopupTest, AnnouncesFunctionsWithPauses) {
  // Starts as Auto, so that None further down can only come from the popup, which stops
  // auto-battle when it shows its text.
  GuajiType type = GuajiType::Auto;
  g.Stub(Guaji::SetGuajiType, [&](GuajiType now) { type = now; });
  PopupApi::DelayShowSpecial("ZhenFa1");
  // A name given twice is announced once: the next popup has to be that of FaBao. A name that is
  // unknown adds nothing.
  PopupApi::DelayShowSpecial("ZhenFa1");
  PopupApi::DelayShowSpecial("FaBao");
  PopupApi::DelayShowSpecial("Nonsense");
  g.Advance(2);
  EXPECT_TRUE(g.Text("labDesc").starts_with("诛仙阵"));
  EXPECT_EQ(type, GuajiType::None);
  // The popup confirms itself after 8 seconds. When it leaves, a pause of 120 seconds begins,
  // which is why the waits for the next one allow 130.
  g.Advance(12);  // closes without a press
  EXPECT_FALSE(IsOpen("SysOpen")) << "there is time to look at the first";
  g.Pass(130, [] { return IsOpen("SysOpen"); });
  g.Advance(0.5);
  EXPECT_TRUE(g.Text("labDesc").starts_with("法宝"));
  g.Click("btnSure");
  g.Advance(1);
  EXPECT_FALSE(IsOpen("SysOpen"));

  SysOpenApi::SetStart(59, 0);
  SysOpenApi::Show(59);
  EXPECT_FALSE(IsOpen("SysOpen"));
  SysOpenApi::Show(61);
  // The press above has started a new pause, so this one needs the long wait as well.
  g.Pass(130, [] { return IsOpen("SysOpen"); });
  g.Advance(0.5);
  EXPECT_TRUE(g.Text("labDesc").starts_with("贵族"));
}

// A popup ignores presses at first, as they were meant for something else. Once its button looks ready, the
// first press counts.
TEST_F(PopupTest, PopupsTakePressesOnceTheirButtonsLookReady) {
  const Presses& presses = Engine::Get<Presses>();
  PopupApi::DelayShowSpecial("FaBao");
  PopupApi::ShowNewSkill(4);
  AnnounceView::Add("NewGodWeapon", {{"id", 1}});
  // The three may come in any order. Each round takes whichever is there and removes its name, and
  // the loop ends when none is left.
  std::set<std::string> cards{"NewSkillView", "SysOpen", "NewGodWeapon"};
  auto is_there = [](const std::string& card) {
    // An open view may not have its nodes yet, and the button is needed at once.
    return IsOpen(card) && ViewManager::GetView(card)->IsLoadedIndex(0);
  };
  while (!cards.empty()) {
    g.Pass(10, [&] { return std::ranges::any_of(cards, is_there); });
    const auto found = std::ranges::find_if(cards, is_there);
    ASSERT_NE(found, cards.end());
    const std::string card = cards.extract(found).value();
    const Node sure = ViewManager::GetView(card)->N("btnSure");
    int presses_too_early = 0;
    // Taps every 0.1 seconds for as long as the button is not ready. The popup must survive each
    // of these taps.
    for (; !presses.IsReady(*sure.As()); ++presses_too_early) {
      g.Tap(sure);
      g.Advance(0.1);
      ASSERT_TRUE(IsOpen(card)) << card;
    }
    // Without at least one early tap the loop would have shown nothing about ignored presses.
    EXPECT_GT(presses_too_early, 0) << card;
    g.Tap(sure);
    g.Advance(0.6);
    EXPECT_FALSE(IsOpen(card)) << card;
    Feature::CloseViewByDef("Active");  // a weapon's own window
  }
}

// After several levels at once the popup shows all new skills without closing between them.
TEST_F(PopupTest, SkillsFollowOneAnother) {
  for (int skill : {4, 5, 6}) PopupApi::ShowNewSkill(skill);
  g.Pass(10, [] { return IsOpen("NewSkillView"); });
  g.Advance(1);
  // Two presses lead from the first skill to the second and on to the third, so the view must
  // still be open. The third press closes it.
  for (int i = 0; i < 2; ++i) g.Press("btnSure");
  EXPECT_TRUE(IsOpen("NewSkillView"));
  g.Click("btnSure");
  g.Advance(3);
  EXPECT_FALSE(IsOpen("NewSkillView"));
}

TEST_F(PopupTest, AUsedSkillIsAnnounced) {
  // The use is reported before the announcement is asked for. It must not count as a sign that the
  // player knows the skill already.
  Object::Fire(ObjectEventType::MAIN_ROLE_USE_SKILL, 4);
  PopupApi::ShowNewSkill(4);
  g.Pass(10, [] { return IsOpen("NewSkillView"); });
  EXPECT_TRUE(IsOpen("NewSkillView"));
}

TEST(Popup, AUsedComboIsAnnounced) {
  Game g(AllModules().game);
  g.UseRealm();
  g.Until([] { return SceneApi::GetSceneId() != 0; });
  constexpr int kCombo = SkillApi::CONNECT_SKILL_LIST[0];
  ASSERT_TRUE(SkillApi::isConnectSkill(kCombo));
  // Reports the use of the first skill of the combo's list, not of the combo's own id.
  Object::Fire(ObjectEventType::MAIN_ROLE_USE_SKILL, SkillApi::GetConnectSkillSubSort().front());
  PopupApi::ShowNewSkill(kCombo);
  g.Pass(10, [] { return IsOpen("NewSkillView"); });
  EXPECT_TRUE(IsOpen("NewSkillView"));
}

TEST(Popup, PopupsCloseForFightsAndWindowsAndReturn) {
  Game g(AllModules().game);
  Player& player = g.UseRealm();
  g.Until([] { return SceneApi::GetSceneId() != 0; });
  g.Pass(2);
  // Outlives both functions of the fight: the first stores the id here and the second needs it to
  // remove the boss.
  int64_t boss = 0;
  const struct {
    const char* what;
    std::function<void()> begin, end;
  } cases[] = {{"window", [] { Feature::OpenViewByDef("Bag"); }, [] { Feature::CloseViewByDef("Bag"); }},
               {"fight",
                [&] {
                  Creature king = MakeBoss(21010, player.Get<Spot>().at);
                  // With so much health and no attack, neither side can end the fight before the
                  // test does.
                  king.max_hp = 1e9, king.hp = 5e8, king.attack = 0;
                  boss = player.Get<World>().Add(player, king).id;
                },
                [&] { player.Get<World>().Remove(player, boss); }}};
  // Asked for just once. Each later appearance is the same announcement, put off by a window or a
  // fight and shown again afterwards.
  PopupApi::ShowNewSkill(4);
  const auto is_told = [] { return IsOpen("NewSkillView"); };
  for (const auto& one : cases) {
    g.Pass(60, is_told);
    ASSERT_TRUE(is_told()) << one.what;
    one.begin();
    g.Advance(1);
    EXPECT_FALSE(is_told()) << one.what;
    one.end();
  }
  g.Pass(60, is_told);
  EXPECT_TRUE(is_told());
}

TEST(Popup, AUsedFunctionIsAnnounced) {
  Game g{{"BagCtrl", "PopupCtrl", "FaBaoCtrl"}};
  g.UseRealm();
  // Lets the window open whatever level or quest it would otherwise require.
  GameCondMgr::Instance->IgnoreCond = true;
  PopupApi::DelayShowSpecial("FaBao");
  g.Advance(0.5);
  // The window is opened while the announcement is still waiting. Having seen it does not cancel
  // the popup, which follows once the window has closed.
  g.Open("FaBao");
  g.Advance(2);
  Feature::CloseViewByDef("FaBao");
  g.Pass(10, [] { return IsOpen("SysOpen"); });
  EXPECT_TRUE(IsOpen("SysOpen"));
}

TEST_F(PopupTest, OpensTheWindowForAPieceThatCompletesAPair) {
  for (int item : {111, 113}) {
    const double power = Power();
    Gain(item);
    g.Press("btn_do");
    g.Advance(0.5);
    // The first piece goes on without a window. The second one opens it, as it completes the pair.
    EXPECT_EQ(IsOpen("Role"), item == 113);
    g.Advance(2);
    EXPECT_GT(Power(), power) << item;
  }
}

TEST(Popup, OpensTheWindowForSealsButNotForOtherPiecesOfGods) {
  Game g{{"BagCtrl", "DefaultCC", "EquipCtrl", "PopupCtrl", "AncientCC"}};
  Player& player = g.UseRealm();
  g.Advance(1);
  // Both pieces are put on by a press. They differ in whether the role's window opens with it.
  for (auto [item_id, opens] : {std::pair{183, false}, {201, true}}) {
    Give(player, {{"id", item_id}, {"count", 1}});
    g.Advance(0.5);
    ASSERT_EQ(g.Item("ph_cell"), item_id);
    g.Press("btn_do");
    g.Advance(0.5);
    EXPECT_EQ(IsOpen("Role"), opens) << item_id;
    g.Advance(2);
    const EquipLine* line = EquipLine::Of(ItemData::ToItem(item_id));
    const ItemPtr worn = line->GetWorn(line->GetSlots(*ItemData::GetItemConfig(item_id))[0]);
    EXPECT_TRUE(worn && worn->item_id == item_id) << item_id;
  }
}

TEST(Popup, ANewLevelAnnouncesItsFunctionAndBringsItsItem) {
  Game g(AllModules().game);
  Player& player = g.UseRealm(39);
  g.Until([] { return SceneApi::GetSceneId() != 0; });
  g.Pass(2);
  const int pearl = 6101;  // of magic treasures
  EXPECT_FALSE(Feature::OpenViewByDef("FaBao"));
  EXPECT_NE(g.Notices().find("40级开启"), std::string::npos) << g.Notices();
  EXPECT_EQ(g.Count(pearl), 0);
  // The level is set before the event is told, so that whatever answers the event already finds
  // 40.
  player.SetAttr(CREATURE_LEVEL, 40);
  WorldEvents::TellDid(player, "level", 0, 40);
  g.Pass(20, [] { return IsOpen("SysOpen"); });  // after the popup of a new skill
  g.Advance(0.5);
  EXPECT_TRUE(g.Text("labDesc").starts_with("法宝"));
  EXPECT_EQ(g.Count(pearl), 1);
  // The popup confirms itself after 8 seconds, and this opens the function menu while the popup is
  // still there.
  g.Pass(9, [] { return IsOpen("MainUiBottom"); });  // without a press
  g.Click("btnSure");
  // The picture flies for 0.5 seconds, and the menu folds 3 seconds after that. So it is open at
  // 0.8 seconds and gone by 0.8 + 7 = 7.8.
  g.Pass(0.8);
  EXPECT_TRUE(IsOpen("MainUiBottom"));
  g.Pass(7);
  EXPECT_FALSE(IsOpen("MainUiBottom")) << "the menu lies over the skills";
  EXPECT_TRUE(Feature::OpenViewByDef("FaBao"));
}

TEST(Popup, ATapBesideAnItemTipOnlyClosesTheTip) {
  Game g(AllModules().game);
  g.UseRealm(39);
  g.Until([] { return SceneApi::GetSceneId() != 0; });
  g.Pass(2);
  g.Open("Bag");
  g.Press(g.Row("phBagGrid", 1));
  g.Advance(1);
  const Node cross = ViewManager::GetView("Bag")->N("btn_close_window");
  const Size size = cross.GetContentSize();
  // The touches go to a point on the screen and not to the button, so whatever lies on top there
  // receives them.
  const Point at = cross.As()->convertToWorldSpace({size.width / 2, size.height / 2});
  // Doubles as the expected result: the first touch closes the tip and leaves the bag open, the
  // second, at the same point, closes the bag.
  for (bool has_tip : {true, false}) {
    for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
      Engine::Get<TouchRouter>().Handle(kind, 0, at);
    g.Advance(1);
    EXPECT_EQ(IsOpen("Bag"), has_tip);
  }
}

TEST(Popup, ATapRightAfterAPopupReachesTheIconBehindIt) {
  Game g(AllModules().game);
  g.UseRealm(40);
  g.Until([] { return SceneApi::GetSceneId() != 0; });
  g.Pass(15);  // the talk of the first quest is over
  PopupApi::DelayShowSpecial("FaBao");
  const auto is_told = [] { return IsOpen("SysOpen") && ViewManager::GetView("SysOpen")->Has("labDesc"); };
  // Small steps, up to 600 × 0.05 = 30 seconds in all, so that the tap below comes right after the
  // popup has appeared.
  for (int i = 0; i < 600 && !is_told(); ++i) g.Advance(0.05);
  ASSERT_TRUE(is_told());
  g.Advance(0.1);
  const Node icon = Mainui::GetVisibleIcon("Welfare");
  const Point at = icon.As()->convertToWorldSpace({40, 40});
  for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
    Engine::Get<TouchRouter>().Handle(kind, 0, at);
  EXPECT_TRUE(IsOpen("Welfare"));
  g.Advance(0.5);
  EXPECT_FALSE(IsOpen("SysOpen"));
  Feature::CloseViewByDef("Welfare");
  // Being put off starts no pause of 120 seconds, unlike leaving after a confirmation, so 20
  // seconds are enough.
  g.Pass(20, is_told);
  EXPECT_TRUE(is_told());
}

// Many functions may open within minutes. None is announced during a fight.
TEST(Popup, FunctionsAreAnnouncedWithPausesAndNotInFights) {
  Game g(AllModules().game);
  Player& player = g.UseRealm(39);
  g.Until([] { return SceneApi::GetSceneId() != 0; });
  g.Pass(2);
  auto rise = [&](int level) {
    player.SetAttr(CREATURE_LEVEL, level);
    WorldEvents::TellDid(player, "level", 0, level);
  };
  // Makes a condition for Pass that also compares the text, since every function is announced in
  // the same view.
  auto is_told = [](const char* name) {
    return [name] {
      return IsOpen("SysOpen") && ViewManager::GetView("SysOpen")->N("labDesc").GetText().starts_with(name);
    };
  };
  rise(40);
  g.Pass(20, is_told("法宝"));
  EXPECT_TRUE(IsOpen("SysOpen"));
  g.Pass(12);  // it closes by itself
  rise(45);
  // Runs the full 20 seconds if all is well: the pause after the first function is not over.
  g.Pass(20, [] { return IsOpen("SysOpen"); });
  EXPECT_FALSE(IsOpen("SysOpen"));
  World& world = player.Get<World>();
  Creature boss = MakeBoss(21010, player.Get<Spot>().at);
  boss.max_hp = 1e9;  // the role strikes it, too
  boss.hp = 5e8;
  boss.attack = 0;
  boss.id = world.Add(player, boss).id;
  g.Pass(60);
  EXPECT_FALSE(IsOpen("SysOpen")) << "it strikes whoever stands still";
  world.Remove(player, boss.id);
  // Counted from the first popup's end, 20 + 60 + 90 = 170 seconds go past the pause of 120. The
  // condition also clears the way at each step, and closes windows only while the popup is not
  // open, or it would close what it waits for.
  g.Pass(90, [&] {
    if (!IsOpen("SysOpen")) ViewManager::Instance->CloseAllView();  // auto-quest has opened the bag
    for (Creature& who : world.creatures)
      if (who.is_fighting) KillAtOnce(player, who);  // and left a monster that goes on biting
    return is_told("诛仙阵")();
  });
  EXPECT_TRUE(IsOpen("SysOpen"));
}

// Monsters drop the items for a new level, as offers for all of them at once would take minutes.
TEST(Popup, ItemsForANewLevelDropInFights) {
  Game g(AllModules().game);
  Player& player = g.UseRealm(39);
  // With this set, the pearl does not come with the level itself, as it does in
  // ANewLevelAnnouncesItsFunctionAndBringsItsItem, but from kills.
  player.server->Get<Outfit>().is_worn = true;
  g.Until([] { return SceneApi::GetSceneId() != 0; });
  g.Pass(2);
  const int pearl = 6101;
  player.SetAttr(CREATURE_LEVEL, 40);
  WorldEvents::TellDid(player, "level", 0, 40);
  g.Pass(2);
  EXPECT_EQ(g.Count(pearl), 0);
  // Drops depend on luck, so up to 60 kills are allowed. The loop ends with the first pearl, and
  // the count must then be exactly one.
  for (int kills = 0; kills < 60 && !g.Count(pearl); ++kills) {
    Kill kill{.level = 1, .at = player.Get<Spot>()};
    WorldEvents::TellKilled(player, kill);
    g.Pass(3);
  }
  EXPECT_EQ(g.Count(pearl), 1);
}

// Items for every window would light all red dots at once.
TEST(Popup, ARoleThatStartsAtAHighLevelFindsItemsLittleByLittle) {
  Game g(AllModules().game);
  Player& player = g.UseRealm();
  g.Until([] { return SceneApi::GetSceneId() != 0; });
  player.server->Get<Outfit>().is_worn = true;
  // Empties the bag and keeps the number of items that it held as the measure of a full set.
  const size_t all = std::exchange(player.Get<Bag>(), {}).items.size();
  WorldEvents::TellDid(player, "level", 0, 100);
  const size_t few = player.Get<Bag>().items.size();
  // Less than a fifth, in whole numbers: with 100 items before, at most 19 may come at once.
  EXPECT_LT(few, all / 5);
  for (int kills = 0; kills < 20; ++kills) {
    Kill kill{.level = 1, .at = player.Get<Spot>()};
    WorldEvents::TellKilled(player, kill);
  }
  EXPECT_GT(player.Get<Bag>().items.size(), few);
}

TEST(Popup, LootFromBossesMakesTheRoleStronger) {
  Game g(AllModules().game);
  Player& player = g.UseRealm();
  g.Until([] { return SceneApi::GetSceneId() != 0; });
  g.Pass(2);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  constexpr int kMostBosses = 10;  // not every boss drops a better piece
  for (int boss = 0; boss < kMostBosses && player.attrs[ACTOR_BATTLE_POWER] <= power; ++boss) {
    Kill kill{.level = 60, .is_boss = true, .at = player.Get<Spot>()};
    WorldEvents::TellKilled(player, kill);
    g.Pass(30, [&] { return IsOpen("NewEquipView"); });
    // Longer than the five seconds of an offer, so the piece is put on without a press before the
    // power is compared again.
    g.Pass(7);
  }
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
}

}  // namespace
