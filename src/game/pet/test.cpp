/*
 * Plays the pet features against a local realm: tests press buttons, send requests or feed in raw
 * messages, let game time pass, and then compare the client's state, the pages and the realm's
 * creatures. PetTest covers the pages and the data behind them. PetInTheScene also loads the scene
 * controllers, moves the role to a map with monsters and calls the pet, so its tests start with
 * the pet out. Both fixtures give the role plenty of coins; a test that needs other funds sets
 * them itself.
 */
#include <algorithm>

#include "core/attribute_type.h"
#include "game/bag/bag_data.h"
#include "game/beauty/types.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/nobility/api.h"
#include "game/pet/cute_cc.h"
#include "game/pet/pet_cc.h"
#include "game/pet_gift/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/shen_wei/api.h"
#include "net/messages/system_26.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/event_pages.h"
#include "tests/game.h"
#include "tests/second_client.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kHero = ProtocolIDConst::Hero;

struct PetTest : testing::Test {
  // Members are built in this order: the game with its controllers comes first, as the player and
  // the PetCC instance below are taken from it.
  Game g{{"BagCtrl", "PetGiftCtrl", "PetCtrl"}};
  Player& player = g.UseRealm();
  PetCC& cc = *PetCC::Instance;
  PetTest() {
    player.SetAttr(ACTOR_COIN_L, 1e9);
    g.Advance(1);
  }
};

// Follows the pet from activation into its second stage, then checks paging, an empty purse and
// sending the pet away.
TEST_F(PetTest, CoinsRaiseItToTheNextStage) {
  EXPECT_EQ(g.Remind("PetUpgrade"), 1);
  g.Open("Pet#Pet");
  EXPECT_EQ(g.Text("btnDo"), L("Pet.Activate"));
  g.Click("btnState");
  EXPECT_EQ(g.Notices(), L("Pet.ActivateFirst"));
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  // The first press activates the pet at level 1 and the other ten raise it to 11, which belongs
  // to stage 2.
  for (int level = 1; level <= 11; ++level) g.Press("btnDo");
  g.Pass(8, [&] { return cc.GetPetIsPlay(); });
  // The pet has joined by itself by now. The same button would send it away, so a press this soon
  // must be ignored, and it still plays two seconds later.
  g.Tap(ViewManager::GetView("Pet#Pet")->N("btnState"));  // a press that was meant to call the pet
  g.Pass(2);
  EXPECT_EQ(std::tuple(cc.GetPetLv(), cc.GetCurStage(), cc.GetPetIsPlay()), std::tuple(11, 2, true));
  EXPECT_EQ(ShenWeiQuest::Get(ShenWeiQuest::Pet), 11);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_NE(PetCC::GetLookByStage(1)["body"].Int(), PetCC::GetLookByStage(2)["body"].Int());

  // The page shows earlier stages and the next one.
  g.Click("btnRight");
  EXPECT_FALSE(g.Visible("btnRight"));
  // From stage 2 one click right reached stage 3, the end of the range. Two clicks left pass stage
  // 2 and stop at stage 1, where the other arrow disappears.
  g.Click("btnLeft");
  g.Click("btnLeft");
  EXPECT_FALSE(g.Visible("btnLeft"));

  player.SetAttr(ACTOR_COIN_L, 0);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetPetLv(), 11);
  g.Press("btnState");
  EXPECT_TRUE(cc.GetPetIsPlay()) << "it has just come by itself, and was to be called";
  // Ten seconds outlast the time in which a press is ignored, so the same button now does send the
  // pet away.
  g.Advance(10);
  g.Press("btnState");
  EXPECT_FALSE(cc.GetPetIsPlay());
}

TEST_F(PetTest, OnlyTheFirstPageOpensOnCrossServers) {
  IS_ON_CROSSSERVER = true;
  Feature::OpenViewByDef("Pet");
  g.Advance(1);
  EXPECT_TRUE(Feature::IsOpenByDef("Pet#Pet"));
  g.Press(GetTab("Pet#Rune"));
  EXPECT_EQ(g.Notices(), L("Common.OnCrossServerTip"));
  EXPECT_TRUE(Feature::IsOpenByDef("Pet#Pet"));
  // The flag is global and would leak into later tests. A failed EXPECT doesn't end the test, so
  // this line still runs after one.
  IS_ON_CROSSSERVER = false;
}

TEST_F(PetTest, KeepsSkillsThatAMessageOmits) {
  // This message ends with a list of one skill, number 3 at level 1. The next message has an empty
  // list, which must not erase what was learned.
  g.Recv(kHero, 27, Short(5), Char(1), Char(0), Char(2), Char(1), Char(1), Char(3), Char(1));
  g.Recv(kHero, 27, Short(5), Char(0), Char(0), Char(0), Char(0), Char(0));
  EXPECT_EQ(cc.GetPetSkillLv(3), 1);
  EXPECT_TRUE(cc.GetCanActivate(Value::NewTable()) && cc.GetCanActivate(Value::List({3})));
  // An empty requirement passes and so does skill 3 alone, but a list needs each of its skills,
  // and skill 1 was not learned.
  EXPECT_FALSE(cc.GetCanActivate(Value::List({3, 1})));
}

// Takes cute pet 1 from the egg to level 3, where its skill starts to work, and then to its top
// level.
TEST_F(PetTest, CutePetsHatchGrowAndLendTheirSkill) {
  CuteCC& cute = *CuteCC::Instance;
  const int eggs = g.Count(9061);
  g.Open("Pet#Cute");
  g.Advance(0.5);
  EXPECT_FALSE(g.Visible("btnUse"));
  g.Press("btnDo");
  EXPECT_EQ(cute.GetLevelById(1), 1);
  EXPECT_EQ(g.Count(9061), eggs - 1);
  EXPECT_FALSE(cute.GetAllProp().Empty());
  g.Press("btnUse");
  EXPECT_EQ(cute.GetUse(), 1);
  g.Press("btnDo");
  // Now at level 2, the pet must break through before it can grow further, and its skill doesn't
  // work yet.
  EXPECT_FALSE(cute.GetSkill(1).works);
  EXPECT_TRUE(cute.IsBreak(1));
  g.Press("btnBreak");
  g.Press("btnDo");
  EXPECT_EQ(std::tuple(cute.GetLevelById(1), cute.GetSkill(1).works), std::tuple(3, true));
  // The button is a toggle: the first press put the pet in use, and this one takes it out, which
  // leaves 0.
  g.Press("btnUse");
  EXPECT_EQ(cute.GetUse(), 0);

  // The table has one row per level, so its size is the top level. The message sets that level
  // directly instead of paying for each step.
  const int top = int(GetCuteCfg(1)["allLev"].Count());
  g.Recv(kHero, 38, UChar(1), UChar(top));
  EXPECT_TRUE(cute.GetUpgrade(1).IsTop());
  EXPECT_FALSE(cute.GetSkill(1).next);
}

// On a slow link the page's own button may have paid for it already.
TEST_F(PetTest, ABreakThroughIsPaidOnce) {
  const CuteCC& cute = *CuteCC::Instance;
  g.Open("Pet#Cute");
  // In the first round the second btnDo press also goes out before the reply to the first. In the
  // second round there is just one payment, and its reply alone must close the offer. Either way
  // the level rises by one.
  for (bool is_answered : {false, true}) {
    while (!cute.IsBreak(1)) g.Press("btnDo");
    const int level = cute.GetLevelById(1);
    g.is_slow = true;
    g.Press("btnDo");
    g.Press("btnBreak");
    if (!is_answered) g.Press("btnDo");
    g.is_slow = false;
    g.Advance(1);
    EXPECT_EQ(cute.GetLevelById(1), level + 1);
    EXPECT_FALSE(Feature::IsOpenByDef("CuteTuPo")) << "it would offer the next level";
  }
}

TEST_F(PetTest, GiftsNeedNobilityAndLeadToAnAward) {
  g.Stub(Nobility::GetLevel, 0);
  // With no plain diamonds left, the purchases below have to be paid from bound ones.
  player.SetAttr(ACTOR_DIAMOND, 0), player.SetAttr(ACTOR_BIND_DIAMOND, 1e5);
  g.Open("PetGift#Speed");
  g.Advance(0.5);
  EXPECT_FALSE(PetGift::HasActive(2));
  g.Press(g.Row("phList", 1)["btnBuy"]);
  EXPECT_TRUE(PetGift::HasActive(2));
  EXPECT_EQ(PetGift::GetAddPercent(2), 5);
  EXPECT_TRUE(BagData::Instance->GetHasItemInBag(1524)) << "the soul comes with the first";
  g.Press(g.Row("phList", 2)["btnBuy"]);
  // The first gift gave 5 percent. The second needs a higher tier, so the press must change
  // nothing.
  EXPECT_EQ(PetGift::GetAddPercent(2), 5) << "the role is no baron";

  // The tier is raised twice: the stub answers PetGiftCC::IsNoble, and the attribute changes the
  // role itself.
  g.Stub(Nobility::GetLevel, 3);
  player.SetAttr(ACTOR_NOBILITY_LEVEL, 3);
  for (const char* page : {"PetGift#Speed", "PetGift#Attack"}) {
    g.Open(page);
    // The wait lets the list refresh after a purchase. The first speed gift is bought already, so
    // GiftOffer::Show has disabled its button and the loop skips it.
    for (int gift = 1; gift <= 3; ++gift)
      if (g.Advance(0.5); g.Row("phList", gift)["btnBuy"].IsEnabled())
        g.Press(g.Row("phList", gift)["btnBuy"]);
  }
  g.Advance(1);
  EXPECT_EQ(g.Remind("PetCutGift"), 1);
  g.Open("PetGift#Cut");
  g.Press("btnDo");
  EXPECT_TRUE(BagData::Instance->GetHasItemInBag(5401));
  // The award is taken, but the palsy gift was not bought, and CheckGiftDone asks for the gifts of
  // that kind too.
  EXPECT_FALSE(g.Enabled("btnDo") || PetGift::CheckGiftDone());
}

TEST_F(PetTest, GiftsAddTheirBonusOnlyOnce) {
  cc.SendUpgradeReq();
  g.Advance(0.5);
  g.Stub(PetGift::GetAddPercent, 5.);
  auto get_rate = [&] {
    for (const Value& attr : cc.GetAttrs())
      if (attr["type"].Int() == GAME_ATTRIBUTE_TYPE::DIZZY_RATE_ADD) return attr["value"].Num();
    return 0.;
  };
  const double rate = get_rate();
  // Table values are hundredths of a percent, so the stubbed 5 percent adds 500; a rate above that
  // also contains the pet's own value.
  EXPECT_GT(rate, 500);
  // If the bonus were written into the shared table row, the second reading would be higher by
  // another 500.
  EXPECT_EQ(get_rate(), rate) << "the table's row has changed";
}

// In a scene with monsters.
struct PetInTheScene : testing::Test {
  Game g{{"GameMapHelper", "MapLoading", "FightCtrl", "GuajiCtrl", "Scene", "SkillCtrl", "BagCtrl",
          "PetGiftCtrl", "PetCtrl"}};
  Scene& scene = *Scene::Instance;
  Player& player = g.UseRealm();
  PetInTheScene() {
    player.SetAttr(ACTOR_COIN_L, 1e9);
    Transfer(player, {2, {98, 24}});
    // The first request activates the pet and the second calls it, so tests needn't wait until it
    // joins by itself.
    PetCC::Instance->SendUpgradeReq();
    g.Advance(0.1);
    PetCC::Instance->SendChangeStateReq();
    g.Pass(1);
  }
};

TEST_F(PetInTheScene, NamesOffersThatMakeItStronger) {
  // Joins the words of the text widgets in the fight text layer, going down the node tree. A
  // hidden node ends its branch, so words under it don't count.
  auto said = [] {
    std::string text;
    std::function<void(XNode&)> read = [&](XNode& node) {
      if (!node.isShown()) return;
      if (auto* words = dynamic_cast<XTextWidget*>(&node)) text += words->getString();
      for (auto& child : node.getChildren()) read(*child);
    };
    for (auto& node : Engine::Get<GameScene>().getRenderGroup(GRQ_SCENE_OBJ_FIGHT_TEXT)->getChildren())
      read(*node);
    return text;
  };
  auto listen = [&](double seconds) {
    SceneApi::SetRoleVisibleForce(scene.GetMainHero(), true);  // the test's low frame rate hides it
    g.Advance(seconds);
    return said();
  };
  g.Advance(1);
  EXPECT_EQ(said(), "");
  EXPECT_NE(listen(1.3).find("贵族"), std::string::npos);
  g.Advance(13);
  g.Stub(Nobility::GetLevelCheckTemp, 1);
  g.Stub(PetGift::HasBoughtAll, true);
  // Two changes send the pet away and call it again. It comes anew with nobility and the gifts
  // already in place, and so has nothing to offer.
  for (int change = 0; change < 2; ++change) {
    PetCC::Instance->SendChangeStateReq();
    g.Advance(0.5);
  }
  EXPECT_EQ(listen(3), "") << "it has all there is";
}

TEST_F(PetInTheScene, FollowsTheRoleAndFightsBesideIt) {
  // A weak pointer turns empty when its object goes, so a later check through it shows that the
  // pet was updated and not replaced.
  Weak<Monster> pet = scene.GetMainHero();
  ASSERT_TRUE(pet);
  auto has_look_of = [&](int stage) {
    const Value look = PetCC::GetLookByStage(stage);
    return pet->GetAttr(ENTITY_MODEL_ID) == look["body"].Int() &&
           pet->GetAttr(ACTOR_WING_APPEARANCE) == look["wings"].Int();
  };
  EXPECT_TRUE(has_look_of(1));
  // Twenty requests lead from level 1 to 21, which is in stage 3.
  for (int level = 2; level <= 21; ++level) PetCC::Instance->SendUpgradeReq();
  g.Pass(0.5);
  EXPECT_TRUE(pet && has_look_of(3)) << "it is the same one";
  player.Get<Spot>().at = {98, 34};
  g.Pass(4);
  EXPECT_LE(Distance(pet->GetLogicPos(), {98, 34}), 3);

  auto& creatures = player.Get<World>().creatures;
  Creature& foe = *std::ranges::find(creatures, EntityType::Monster, &Creature::type);
  player.Get<Spot>().at = {foe.at.x, foe.at.y + 1};
  // So much health keeps the monster alive for the whole fight.
  foe.hp = foe.max_hp = 1e6;
  player.Recv(MsgType(5, 6), Body(LL(foe.id)).Bytes());
  // Read after the role's single strike, so that a further loss comes from the pet.
  const double hp = foe.hp;
  g.Pass(5);
  EXPECT_LT(foe.hp, hp) << "the role has struck once, and the pet goes on";

  PetCC::Instance->SendChangeStateReq();
  g.Pass(0.5);
  EXPECT_FALSE(scene.GetMainHero());
}

TEST_F(PetInTheScene, ABeautyInUseFightsInItsPlace) {
  const Monster& pet = *scene.GetMainHero();
  const Creature& at_server = *player.Get<World>().Find(pet.GetObjId());
  const double body = pet.GetAttr(ENTITY_MODEL_ID), power = at_server.serves.power;
  player.Get<BeautyState>().levels = {20};
  // Sends the request for beauty 1: operation 1 puts it in use, 2 takes it out again.
  auto use = [&](int operation) {
    player.Recv(MsgType(ProtocolIDConst::Hero, 34), Body(Char(2), Char(1), Char(operation)).Bytes());
    g.Pass(0.5);
  };
  use(1);
  EXPECT_EQ(pet.GetAttr(ENTITY_MODEL_ID), BeautyState::GetCfg(1)["nModleId"].Int());
  EXPECT_GT(at_server.serves.power, power);
  use(2);
  EXPECT_EQ(pet.GetAttr(ENTITY_MODEL_ID), body);
}

TEST_F(PetInTheScene, BearsTheNewNameOfARenamedRole) {
  constexpr int kCard = 241;
  Give(player, {{"type", 0}, {"id", kCard}, {"count", 1}});
  // The card has to reach the client's bag first, since the request below names it by the series
  // found there.
  g.Pass(0.5);
  CSRenameReq request;
  request.rename_name = "听雨";
  request.item_series = BagData::Instance->GetItem(kCard)->series;
  request.EncodeAndSend();
  g.Pass(0.5);
  EXPECT_EQ(scene.GetMainHero()->GetVo().owner_name, "听雨");
}

TEST_F(PetInTheScene, IsVisibleToOtherPlayers) {
  const int64_t pet = scene.GetMainHero()->GetObjId();
  SecondClient other{player.server, "故人"};
  // Counts the messages of one type that contain the pet's id as eight bytes, so those about other
  // objects don't match.
  auto count = [&](const BaseProtocolStruct& about) {
    return std::ranges::count_if(other.got, [&](const auto& msg) {
      return msg.first == about.msg_type && msg.second.find(Body(LL(pet)).Bytes()) != std::string::npos;
    });
  };
  Transfer(other.player, {2, {98, 30}});
  EXPECT_EQ(count(SCVisibleObjEnter()), 1);
  player.Get<Spot>().at = {98, 34};
  g.Pass(2);
  // Several moves are expected, as the pet follows the role step by step.
  EXPECT_GT(count(SCObjMove()), 2);
  Transfer(player, kTown);
  EXPECT_EQ(count(SCVisibleObjLeave()), 1);
}

}  // namespace
