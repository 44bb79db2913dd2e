/*
 * Checks the item helpers against the sample configuration, then the bag as the client sees it.
 * The item tests call ItemData directly and put stubs in place of other features, so that expected
 * names and scores can be worked out by hand. The bag tests either feed single server messages to
 * the client through Recv, or start a local realm with UseRealm, where requests pass through the
 * server's own handlers and their answers come back as messages. Advance lets game time pass,
 * which requests to the realm and collected notices need before their results are checked.
 */
#include <gtest/gtest.h>

#include <random>
#include <ranges>

#include "core/color_def.h"
#include "core/config_manager.h"
#include "core/require.h"
#include "core/util.h"
#include "engine/text/text.h"
#include "engine/text/utf8.h"
#include "feature.h"
#include "game/bag/api.h"
#include "game/bag/bag_ctrl.h"
#include "game/destiny/api.h"
#include "game/fly_up/api.h"
#include "game/holy_equip/api.h"
#include "game/role/api.h"
#include "game/sword/api.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/node.h"

using enum ItemKinds::ItemType;

namespace {

// The first sample item of a type.
int ItemOf(int type, int stype = 0) {
  // Ids are tried in rising order, so the lowest one wins and the tests keep getting the same
  // sample. An `stype` of 0 accepts any.
  for (int id = 1; id < 600; ++id) {
    Value row = ConfigManager::Instance->GetItemConfig(id);
    if (row && row["type"].Int() == type && (!stype || row["stype"].Int() == stype)) return id;
  }
  // Stops the test with the missing type in the message, where an id of 0 would only fail later
  // and less clearly.
  throw ScriptError("no item of type " + std::to_string(type));
}

ItemPtr NewItem(int type) { return ItemData::CreateItemBaseVo(ItemData::GetItemConfig(ItemOf(type))); }

TEST(ItemKinds, KnowTheirLimits) {
  // `with` holds types that must pass and `without` those that must not, mostly picked right at
  // the edges of a range: 45 and 46 are ancient, 44 and 47 aren't.
  struct Case {
    const char* name;
    ItemData::Set kinds;
    std::set<int> without, with;
  };
  for (const Case& c :
       {Case{"base", ItemData::IsBaseEquipType, {-1, 0, 9}, {1, 8}},
        {"ancient", ItemData::GetIsAncientType, {0, 44, 47, 57, 80, 179, 188}, {45, 46, 58, 79, 180, 185}},
        {"ancient base", ItemData::GetIsAncientBaseType, {59, 68, 185}, {60, 67}},
        {"dragon", ItemData::GetIsAncientRareDragonBanType, {180, 181, 188}, {182, 187}},
        {"heart demon", ItemData::GetIsXinMo, {176, 180, 236, 240}, {177, 179, 237, 239}},
        {"wing", ItemData::GetIsIllusionWing, {144, 399, 401, 4000}, {400}},
        {"usable", ItemData::CanUseItemType, {0, 105, 88, 255}, {89, 91, 172, 254}}}) {
    for (int type : c.with) EXPECT_TRUE(c.kinds(type)) << c.name << " " << type;
    for (int type : c.without) EXPECT_FALSE(c.kinds(type)) << c.name << " " << type;
  }
  // The second argument tells apart two kinds that share the type itDemon: 1 or nothing means
  // demon, 2 means angel.
  EXPECT_TRUE(ItemData::GetIsDemon(itDemon) && ItemData::GetIsDemon(itDemon, 1) &&
              ItemData::GetIsAngel(itDemon, 2));
  EXPECT_FALSE(ItemData::GetIsDemon(itDemon, 2) || ItemData::GetIsAngel(itDemon, 1));
}

TEST(ItemData, SamplesAreComplete) {
  Game g;
  std::map<int, int> of_type;
  for (int id = 1; id <= 576; ++id) {
    // Ids may have gaps, and a missing row is no error here. The counts by type further down
    // notice if too many are gone.
    if (!ConfigManager::Instance->GetItemConfig(id)) continue;
    const ItemCfg& cfg = *ItemData::GetItemConfig(id);
    ++of_type[cfg.type];
    EXPECT_EQ(cfg.id, id);
    EXPECT_TRUE(!cfg.name.empty() && !cfg.desc.empty() && cfg.icon > 0) << id;
    EXPECT_LE(utf8CharCount(cfg.name), 12) << cfg.name << " is wider than the label below a cell";
    EXPECT_EQ(C3b2Str(ItemData::GetItemColor(id)), C3b2Str(ITEM_COLOR[cfg.showQuality])) << cfg.name;
  }
  // A tag must point to an item that answers with the same id. An id that is resolved to another
  // item, as 20000 is to 2, would fail.
  for (auto [id, tag] : Cfg("ItemTagCfg").Pairs())
    EXPECT_EQ(ItemData::GetItemConfig(int(id.Int()))->id, id.Int());
  for (int type = itWeapon; type < itPacket; ++type) {  // packets come with events
    // Lists the types that need at least two samples. The comparison works both ways: type 88 is
    // left out, so a second sample of it fails the test until this list is changed.
    bool named = type <= 16 || (type >= 30 && type <= 41) ||
                 (type >= 45 && type != 47 && type != 48 && type != 49 && type != 53 && type != 54 &&
                  type != 88 && type != itRune && type != itTreasureMap && !(type >= 188 && type <= 190) &&
                  !(type >= itYuanShenWeapon && type <= itYuanShenShoes));
    EXPECT_EQ(of_type[type] >= 2, named) << type;
  }
}

TEST(ItemData, AlwaysAnswersWithAnItem) {
  Game g;
  for (int id : {0, -5}) EXPECT_EQ(ItemData::GetItemConfig(id)->id, 0);
  EXPECT_EQ(ItemData::GetItemShowName(nullptr), "-");
  EXPECT_EQ(ItemData::GetItemConfig(150)->item_id, 150);
  EXPECT_EQ(ItemData::GetItemConfig(20000)->item_id, 2);
  // Takes what was logged so far, so that the count below covers just the unknown ids.
  g.Logged();
  // Both unknown ids are asked for twice, yet two lines are expected in the log: an id is reported
  // the first time and then kept quiet.
  for (int id : {99, 9999, 99, 9999}) EXPECT_EQ(ItemData::GetItemName(id), "未知物品");  // no row, no pack
  std::string logged = g.Logged();
  EXPECT_EQ(std::count(logged.begin(), logged.end(), '\n'), 2) << logged;
}

TEST(ItemData, AcceptsAllDescriptionsOfAnItem) {
  Game g;
  // Puts id, count and stage into one text, with -1 for an item that has no stage, so that a stage
  // of 0 can be told from none.
  auto read = [](const Value& data) {
    ItemPtr item = ItemData::ToItem(data);
    return std::to_string(item->item_id) + " x" + std::to_string(item->num) + " s" +
           std::to_string(item->stage.value_or(-1));
  };
  EXPECT_EQ(read(150), "150 x1 s-1");
  // `item_id` wins over `id`, and `num` over `count`, even when it is 0. The next line shows that
  // the second names are used when the first are absent.
  EXPECT_EQ(read({{"item_id", 150}, {"id", 151}, {"num", 0}, {"count", 5}}), "150 x0 s-1");
  EXPECT_EQ(read({{"id", 151}, {"count", 70000}, {"stage", 0}}), "151 x70000 s0");
  // A currency has no item id of its own in an award, so its award type leads to the item that
  // stands for it, here 18.
  EXPECT_EQ(read({{"id", 0}, {"type", tagAwardType::qatZS}}), "18 x1 s-1");
  ItemPtr item = NewItem(itWeapon);
  // Something that already is an item comes back as the same object, not as a copy.
  EXPECT_EQ(ItemData::ToItem(item), item);
  EXPECT_EQ(ItemData::ToItem({}), nullptr);
  EXPECT_EQ(ItemData::ToItem(ItemOf(itIllusionWing))->type, 0);  // doesn't fit into one byte
}

TEST(ItemData, NamesItemsByTheirStageAndLevel) {
  Game g;
  // Knows a name for slot 1 and suit 1 only. The empty answer for everything else lets the test
  // see the fallback to the configured name.
  g.Stub(Sword::GetShowName, [](int slot, int suit, int level) {
    return slot == 1 && suit == 1 ? "sword " + std::to_string(level) : "";
  });
  // Packs stage and sex into one number: 31 is stage 3 for sex 1, and 30 is stage 3 for sex 0.
  g.Stub(FlyUp::GetStageName, [](int, int stage, int sex) { return std::to_string(stage * 10 + sex); });
  auto turtle = NewItem(itHolyTurtle), weapon = NewItem(itWeapon), sword = NewItem(itSword),
       robe = NewItem(itFlyUp);
  auto name = [](const ItemPtr& item) { return ItemData::GetItemShowName(item); };

  // This field changes the name of a weapon but must leave that of a turtle alone, whose stage
  // counts as 1 while it is unset.
  turtle->killDragon = 2;
  EXPECT_EQ(name(turtle), "1阶玄武盾");
  turtle->stage = 13;
  EXPECT_EQ(name(turtle), "13阶玄武盾");
  EXPECT_EQ(name(weapon), "青铜战刀");
  weapon->killDragon = 2;
  EXPECT_EQ(name(weapon), "屠龙·青铜战刀二阶");
  EXPECT_EQ(name(sword), "sword 1");
  sword->fuseLv = 7;
  EXPECT_EQ(name(sword), "sword 7");
  // The next id is no longer slot 1 and suit 1, so the stub returns nothing and the configured
  // name appears despite the level of 7.
  sword->item_id = sword->item_id + 1;  // unknown to the feature
  EXPECT_EQ(name(sword), "青霜剑刃");

  EXPECT_EQ(name(robe), "飞升战剑");
  robe->stage = 3;
  // An item without a sex takes that of the role. Once it has one, that counts, even if it is 0,
  // as the last name shows.
  g.Role(OBJ_ATTR::ACTOR_SEX, 1);
  EXPECT_EQ(name(robe), "31");
  robe->sex = 0;
  EXPECT_EQ(name(robe), "30");

  // From the id alone the name can't include what this one weapon has gained, so the prefix and
  // rank appear only in the call that gets the item itself.
  EXPECT_EQ(ItemData::GetItemNameRich(weapon->item_id), "{color;01f93b;青铜战刀}");
  auto text = XText::create("", "", 18);
  ItemData::SetItemColorNameByData(Node(text), weapon);
  EXPECT_EQ(Node(text).GetText(), "屠龙·青铜战刀二阶");
}

TEST(ItemData, DescribesPotionsToEachProfession) {
  Game g;
  int potion = ItemOf(itPotion), gem = ItemOf(itItemDiamond);
  // 13 is the third profession at a higher rank, so this also fails if the rank isn't removed
  // before the text is chosen.
  for (auto [prof, told] : std::map<int, std::string>{{1, "物理"}, {2, "魔法"}, {13, "道术"}}) {
    g.Role(OBJ_ATTR::ACTOR_PROF, prof);
    EXPECT_NE(ItemData::GetItemDesc(potion).find(told), std::string::npos) << prof;
  }
  EXPECT_EQ(ItemData::GetItemDesc(potion).find('@'), std::string::npos);
  EXPECT_EQ(ItemData::GetItemDesc(gem), ItemData::GetItemConfig(gem)->desc);
}

// ACTOR_PROF also holds the rank: 2, 12 and 22 are one profession.
TEST(ItemData, AwardsFollowTheProfessionWhateverItsRank) {
  Game g;
  // One award for profession 1, one for 2 and one for everybody. Profession 2 keeps the last two,
  // and as lists count from 1, the first one kept has id 2.
  const Value awards =
      Value::List({Value{{"id", 1}, {"job", 1}}, Value{{"id", 2}, {"job", 2}}, Value{{"id", 3}}});
  for (int prof : {2, 12, 22}) {
    g.Role(OBJ_ATTR::ACTOR_PROF, prof);
    EXPECT_EQ(ItemData::GetJobAwards2(awards).Count(), 2u) << prof;
    EXPECT_EQ(ItemData::GetJobAwards2(awards)[1]["id"].Int(), 2) << prof;
  }
}

// Stubs, by which the score of attributes is their sum.
struct Attributes {
  // The second stub holds on to this object to count its calls, so it has to live as long as
  // scores are being asked for.
  explicit Attributes(Game& g) {
    using namespace CommonDataManagerApi;
    g.Stub(AddAttr, [](const Value& a, const Value& b, int job) {
      Value sum = Value::NewTable();
      // Joins both lists and keeps what suits the profession. An attribute without `job` reads as
      // the one asked for and therefore stays.
      for (const Value& list : {a, b})
        for (const Value& attr : list)
          if (attr["job"].Int(job) == job) sum.Push(attr);
      return sum;
    });
    g.Stub(GetAttrSetScore, [this](const Value& attrs, int) {
      ++counted;
      int64_t sum = 0;
      for (const Value& attr : attrs) sum += attr["value"].Int();
      return sum;
    });
  }
  int counted = 0;
};

TEST(ItemData, ScoresTheAttributesOfAnItem) {
  Game g;
  Attributes attributes(g);
  // Id 8 stands for an attribute that doesn't exist. Others give slot * 100 + id, so slot 2 with
  // id 7 adds 207 to the score.
  g.Stub(Destiny::GetEquipRandomAttr, [](int slot, int id) {
    return id == 8 ? Value() : Value{{"type", 5}, {"value", slot * 100 + id}};
  });
  g.Stub(HolyEquip::GetTigerAttr, [](const ItemPtr& item) {
    return Value::List({Value{{"value", int(item->holyTigerAttr.size())}}});
  });
  int necklace = ItemOf(itNecklace), gem = ItemOf(itItemDiamond), inscription = ItemOf(itInscriptions);
  EXPECT_EQ(ItemData::GetItemScoreById(necklace), 20);  // only the attack of the role's profession
  EXPECT_EQ(ItemData::GetItemScoreById(gem), 60);       // from its special attributes
  EXPECT_EQ(ItemData::GetItemScoreById(inscription), 2 * (400 + 40));  // basePlus doubles them
  EXPECT_EQ(ItemData::GetItemScoreById(0) + ItemData::GetItemScoreByData(nullptr), 0);

  // The necklace was scored by its id above. Three more questions about a plain one must be
  // answered from memory, without a call to the stub.
  attributes.counted = 0;
  auto item = NewItem(itNecklace);
  for (int i = 0; i < 3; ++i) EXPECT_EQ(ItemData::GetItemScoreByData(item), 20);
  EXPECT_EQ(attributes.counted, 0);
  // From here the item differs from its configuration: 207 comes from the first attribute, nothing
  // from the second, and later 3 from the three tiger attributes. With `true` as second argument
  // these extras are left out again.
  item->destiny = 2;
  item->destiny_att1 = 7;
  item->destiny_att2 = 8;
  EXPECT_EQ(ItemData::GetItemScoreByData(item), 20 + 207);
  item->holyTigerAttr = {1, 2, 3};
  EXPECT_EQ(ItemData::GetItemScoreByData(item), 20 + 207 + 3);
  EXPECT_EQ(ItemData::GetItemScoreByData(item, true), 20);
}

TEST(ItemData, ChecksConditionsOfUse) {
  Game g;
  std::vector<std::string> notices;
  // Collects the notices in order, so that the test can also see that a permitted use causes none.
  g.Stub(SysMsgApi::ErrorRemind, [&](const std::string& text) { notices.push_back(text); });
  int blade = ItemOf(itWeapon, 6), robe = ItemOf(itDress), gold = ItemOf(itGoldenEquipWeapon),
      book = ItemOf(itItemSkillMiji);
  EXPECT_EQ(ItemData::GetItemJob(blade), 1);
  // Two checks in one number: the robe is for sex 0 and the blade has no such condition, which
  // gives -1, so 0 * 10 - 1.
  EXPECT_EQ(ItemData::GetItemSex(robe) * 10 + ItemData::GetItemSex(blade), -1);
  EXPECT_EQ(ItemData::GetItemLevel(blade).level, 50);
  EXPECT_EQ(ItemData::GetItemLevel(gold).circle, 3);
  EXPECT_FALSE(ItemData::GetItemLimit(blade, ItemData::ucMarried));

  // `stuff_as_any` ignores the profession of materials.
  ConfigManager::Instance->GetItemConfig(ItemOf(itFunctionItem))
      .Set("conds", Value::List({Value{{"cond", ItemData::ucJob}, {"value", 2}}}));
  EXPECT_EQ(ItemData::GetItemJob(ItemOf(itFunctionItem)), 2);
  EXPECT_EQ(ItemData::GetItemJob(ItemOf(itFunctionItem), true), 0);

  EXPECT_FALSE(ItemData::CheckItemIsLimitUseByIdAndPlayTip(blade));
  EXPECT_TRUE(ItemData::CheckItemIsLimitUseByIdAndPlayTip(gold));
  // One level below the 50 that the blade asks for, so the same call that passed above is now
  // refused.
  g.Role(OBJ_ATTR::CREATURE_LEVEL, 49);
  EXPECT_TRUE(ItemData::CheckItemIsLimitUseByIdAndPlayTip(blade));
  EXPECT_EQ(notices, (std::vector<std::string>{"需要达到3转才能使用", "需要达到50级才能使用"}));

  EXPECT_TRUE(ItemData::CheckItemCanUse(NewItem(itPotion)));
  EXPECT_FALSE(ItemData::CheckItemCanUse(NewItem(itWeapon)));
  // The shared configuration is constant, so a copy gets the window. With it even a weapon can be
  // used, and no item is needed for the answer.
  auto opens = std::make_shared<ItemCfg>(*ItemData::GetItemConfig(blade));
  opens->openUi = "Dress#Title";
  EXPECT_TRUE(ItemData::CheckItemCanUse(nullptr, opens));
  EXPECT_TRUE(ItemData::GetIsEquip(blade));
  EXPECT_FALSE(ItemData::GetIsEquip(book) || ItemData::GetIsEquip(1));  // item 1 has no type
  EXPECT_TRUE(ItemData::GetIsBossTicket(575));
  EXPECT_FALSE(ItemData::GetIsBossTicket(book));
}

TEST(ItemData, FiltersAwardsByProfessionAndSex) {
  Game g;
  int blade = ItemOf(itWeapon), robe = ItemOf(itDress);
  // Entries in `more` are set last and can replace the defaults. The count of 70000 doesn't fit
  // into 16 bits, which the diamonds below check.
  auto award = [](int type, int id, Value more = {}) {
    Value row{{"type", type}, {"id", id}, {"count", 70000}};
    for (auto [key, value] : more.Pairs()) row.Set(key, value);
    return row;
  };
  Value awards =
      Value::List({award(0, blade), award(0, blade + 1), award(tagAwardType::qatZS, blade + 1),
                   award(0, robe), award(0, robe + 1), award(0, 0, {{"job", 2}}), award(0, 0, {{"job", 0}}),
                   award(0, 0, {{"sex", 0}}), award(0, 0, {{"sex", 1}})});
  // Turns the awards that were kept into their places in the list, so that a missing digit shows
  // which one was dropped.
  auto places = [&](const Value& kept) {
    std::string text;
    for (const Value& one : kept)
      for (int i = 1; awards[i]; ++i)
        if (awards[i] == one) text += std::to_string(i);
    return text;
  };
  // Judges by the item, not by `job`: place 2 goes because it belongs to another profession, while
  // place 6 stays. Place 3 has the same id but is a currency, where the id means nothing.
  EXPECT_EQ(places(ItemData::GetJobAwards(awards)), "13456789");
  EXPECT_EQ(places(ItemData::GetJobAwards(awards, 2)), "23456789");
  // This variant looks at the field `job` instead and drops place 6. A `job` of 0 is for
  // everybody, so place 7 stays.
  EXPECT_EQ(places(ItemData::GetJobAwards2(awards)), "12345789");
  // The same pair exists for sex: the first goes by the item and drops place 5, the second by the
  // field `sex` and drops place 9.
  EXPECT_EQ(places(ItemData::GetSexAwards(awards)), "12346789");
  EXPECT_EQ(places(ItemData::GetSexAwards2(awards)), "12345678");
  EXPECT_EQ(places(ItemData::FilterSex(awards, 1)), "12345679");
  EXPECT_TRUE(ItemData::GetJobAwards({}).IsTable());

  ItemPtr diamonds = ItemData::FormatItemData(awards[3]), blades = ItemData::FormatItemData(awards[1]);
  EXPECT_EQ(ItemData::GetItemName(diamonds->item_id), "钻石");
  EXPECT_EQ(diamonds->num, 70000);
  EXPECT_EQ(blades->item_id, blade);
  // Both results in one number: 106 for 12 and 50 for 6.
  EXPECT_EQ(ItemData::GetZhuLongEffect(12) * 1000 + ItemData::GetZhuLongEffect(6), 106050);
}

// --- the bag ---

struct BagTest : testing::Test {
  // Stands before `bag`, since members are built in this order and the game has to run before the
  // bag's data is fetched.
  Game g{{"BagCtrl", "TipCtrl"}};
  BagData& bag = *BagData::Instance;
  static ItemPtr Item(uint32_t series, int id, int num) {
    auto item = std::make_shared<ItemDataWrapper>();
    item->series = Series(1, series);
    item->item_id = id;
    item->num = num;
    return item;
  }
  void Add(const ItemPtr& item) {
    SCAddOneItemToBag add;
    add.equip = item;
    g.Recv(add);
  }
  void Delete(uint32_t series) {
    SCDeleteOneItem gone;
    gone.series = Series(1, series);
    g.Recv(gone);
  }
  void SetNum(uint32_t series, int num) {
    SCItemChangeNum change;
    change.series = Series(1, series);
    change.num = num;
    g.Recv(change);
  }
};

// Random messages in random order, also within one frame: no item is lost or doubled.
TEST_F(BagTest, HoldsWhatTheServerHas) {
  // The fixed seed repeats the same sequence in each run, so the step named in a failure can be
  // reached again.
  std::mt19937 random(7);
  std::map<uint64_t, std::pair<int, int64_t>> model;
  for (int step = 0; step < 3000; ++step) {
    if (random() % 200 == 0) Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO), model.clear();
    // With just 12 numbers, messages often concern an item that is held, and often one that is
    // gone. Both cases need to be frequent.
    const uint32_t series = 1 + random() % 12;
    const uint64_t key = Series(1, series).Number();
    const int num = 1 + int(random() % 50);
    const bool held = model.contains(key);
    switch (random() % 6) {
      case 0:
      case 1:
        if (!held) Add(Item(series, 270, num)), model[key] = {270, num};
        break;
      case 2: Delete(series), model.erase(key); break;
      case 3:
        // A new count for an item that isn't held must be ignored, not create it. The same goes
        // for the changed item in the next case.
        SetNum(series, num);
        if (held) model[key].second = num;
        break;
      case 4: {
        SCOneItemInfoChange change;
        // Changes the id as well, from 270 to 276, so the count kept for each id has to move along
        // with the item.
        change.equip = Item(series, 276, num);
        g.Recv(change);
        if (held) model[key] = {276, num};
        break;
      }
      case 5: {
        SCRoleBagItemList list;
        // A list adds what is missing. It neither removes items that it doesn't mention nor
        // overwrites one that is held, so the model changes only in the first case.
        list.item_list = {Item(series, 270, num)};
        g.Recv(list);
        if (!held) model[key] = {270, num};
        break;
      }
    }
    // About three of four steps go on without a frame in between, so that several changes of one
    // item pile up before the bag is compared.
    if (random() % 4) continue;
    g.Advance(0.1);
    std::map<uint64_t, std::pair<int, int64_t>> found;
    for (const ItemPtr& item : bag.GetItemDataList())
      EXPECT_TRUE(found.emplace(item->series.Number(), std::pair(int(item->item_id), item->num)).second);
    ASSERT_EQ(found, model) << "after step " << step;
    int64_t potions = 0;
    for (auto [id, count] : model | std::views::values) potions += id == 270 ? count : 0;
    ASSERT_EQ(bag.GetItemNumInBagById(270), potions);
  }
}

TEST_F(BagTest, AnnouncesTheChangesOfAFrameTogether) {
  std::vector<std::string> told;
  auto listener = New<Feature>();
  listener->Bind(BagApi::BAG_ITEM_CHANGE, [&](std::shared_ptr<BagApi::BagChangeNotice> notice) {
    // One digit for each entry of a notice: 1 for an added item and 3 for a changed one, so "111"
    // is a single notice about three items.
    std::string text;
    for (const auto& entry : notice->list) text += std::to_string(int(entry.change_type));
    told.push_back(text);
  });
  for (uint32_t series : {1, 2, 3}) Add(Item(series, 270, 5));
  EXPECT_EQ(told, std::vector<std::string>());
  g.Advance(0.1);
  EXPECT_EQ(told, std::vector<std::string>{"111"});
  SetNum(2, 9);
  EXPECT_EQ(told.back(), "3");
  EXPECT_EQ(bag.GetItemNumInBagById(270), 19);
}

TEST_F(BagTest, SplitsStoresSortsAndPays) {
  Player& player = g.UseRealm();
  g.Advance(1);
  const ItemPtr potions = bag.GetItem(270);
  ASSERT_TRUE(potions);
  // Kept to compare totals: splitting changes the stack but not the sum, and storing leaves just
  // the 5 that were split off.
  const int64_t all = potions->num;
  BagCtrl::SendSplitItem(potions->series, 5);
  g.Advance(0.5);
  EXPECT_EQ(potions->num, all - 5);
  EXPECT_EQ(bag.GetItemNumInBagById(270), all);
  BagCtrl::SendMoveItemToStorageFromBag(1, potions->series);
  g.Advance(0.5);
  EXPECT_EQ(bag.GetItemNumInBagById(270), 5);
  ASSERT_EQ(bag.GetStorageList().size(), 1u);
  BagCtrl::SendMoveItemToBagFromStorage(1, bag.GetStorageList()[0]->series);
  BagCtrl::SendBagSortReq();
  g.Advance(0.5);
  EXPECT_EQ(bag.GetItemNumInBagById(270), all);
  EXPECT_EQ(bag.GetStorageList().size(), 0u);

  // The price has two parts, and the first attempt lacks one diamond. The potions end at 3 less,
  // not 6, which shows that the refused payment took nothing.
  const Value price = Value::List({{{"type", 0}, {"id", 270}, {"count", 3}}, {{"type", 6}, {"count", 10}}});
  player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 9);
  EXPECT_FALSE(Pay(player, price));
  player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 10);
  EXPECT_TRUE(Pay(player, price));
  g.Advance(0.5);
  EXPECT_EQ(bag.GetItemNumInBagById(270), all - 3);
  EXPECT_EQ(RoleData::Instance->GetDiamond(), 0);
}

TEST_F(BagTest, ConsumablesLightNoRedDot) {
  constexpr int kPacket = 623, kStone = 276;
  // Claims both items for the red dot, so a dark one for the packet can't come from a missing
  // check.
  BagApi::RegistCheckBagRemindFunc(
      [](const ItemPtr&, const ItemCfgPtr& cfg) { return cfg->id == kPacket || cfg->id == kStone; });
  Player& player = g.UseRealm();
  g.Advance(1);
  // Goes through a copy, because TakeOut changes the list that would otherwise be walked.
  for (const ItemPtr& item : std::vector(player.Get<::Bag>().items)) TakeOut(player, item->series);
  const auto calls = [&](int item_id) {
    Give(player, {{"id", item_id}, {"count", 1}});
    g.Advance(3);
    return g.Remind("Bag") > 0;
  };
  // The packet has to come first: once the stone has lit the dot, it would hide whether the packet
  // does.
  EXPECT_FALSE(calls(kPacket));
  EXPECT_TRUE(calls(kStone));
}

TEST_F(BagTest, StoresItems) {
  g.UseRealm();
  g.Advance(1);
  g.Open("Bag#Storage");
  g.Advance(0.5);
  auto twice = [&](const char* grid) {
    // The cell is looked up once, so that both clicks meet the same one and count as a double
    // click.
    const Node cell = g.Row(grid, 1);
    g.Click(cell);
    g.Click(cell);
    g.Advance(0.5);
  };
  const int id = g.Item(g.Row("phBagGrid", 1));
  const int64_t count = bag.GetItemNumInBagById(id);
  twice("phBagGrid");
  EXPECT_EQ(g.Item(g.Row("phStorageGrid", 1)), id);
  EXPECT_EQ(g.Text("richStorage"), "仓库：1/90");
  g.Press(g.Row("phStorageGrid", 1));
  EXPECT_EQ(g.Text("btnDo"), "取 出");
  g.Press("btnDo");
  EXPECT_EQ(bag.GetItemNumInBagById(id), count);
  EXPECT_EQ(g.Item(g.Row("phStorageGrid", 1)), 0);
}

TEST(Storage, TellsWhyNothingWasMoved) {
  Game g{{"BagCtrl", "ChatCtrl"}};
  Bag& held = g.UseRealm().Get<Bag>();
  g.Advance(1);
  const BagData& bag = *BagData::Instance;
  BagCtrl::Store(bag.GetItem(270));
  g.Advance(0.5);
  ASSERT_EQ(bag.GetStorageList().size(), 1u);
  // Leaves no free cell. As the stored potions were taken out of the bag before, they find no
  // place and the first notice is due.
  held.cells = int(held.items.size());
  BagCtrl::TakeOut(bag.GetStorageList()[0]);
  g.Advance(0.5);
  // The same item 90 times is enough, since Store on the server looks at the number of entries and
  // not at what they are.
  held.storage.resize(90, held.storage[0]);
  BagCtrl::Store(bag.GetItem(276));
  g.Advance(0.5);
  EXPECT_EQ(g.Notices(), "背包空间不足|仓库已满");
}

TEST_F(BagTest, HasMoreCellsWithAHigherVipLevel) {
  g.Open("Bag#Bag");
  const std::string before = g.Text("richCount");
  g.Role(OBJ_ATTR::ACTOR_VIP_GRADE, 3);
  g.Advance(0.5);
  EXPECT_NE(g.Text("richCount"), before);
  EXPECT_TRUE(g.Text("richCount").ends_with(std::to_string(bag.GetBagGridNum())));
}

TEST_F(BagTest, StaysSortedWhileItIsOpen) {
  Player& player = g.UseRealm();
  g.Open("Bag#Bag");
  // Compares what the first nine rows show with a freshly sorted list, so a row that kept its old
  // item after a change is found.
  const auto is_sorted = [&] {
    const auto sorted = bag.CopyBagListByType(0);
    int place = 0;
    return std::ranges::all_of(sorted | std::views::take(9), [&](const ItemPtr& item) {
      return g.Item(g.Row("phBagGrid", ++place)) == item->item_id;
    });
  };
  TakeOut(player, bag.CopyBagListByType(0)[2]->series);
  g.Advance(0.5);
  EXPECT_TRUE(is_sorted());
  Give(player, {{"id", 111}, {"count", 1}});
  g.Advance(0.5);
  EXPECT_TRUE(is_sorted());
}

// Two stacks become one, though the client can only move whole ones.
TEST_F(BagTest, StoredStacksJoin) {
  g.UseRealm();
  g.Advance(1);
  const ItemPtr all = bag.GetItem(270);
  const int64_t count = all->num;
  BagCtrl::SendSplitItem(all->series, 5);
  g.Advance(0.5);
  BagCtrl::Store(all);
  g.Advance(0.5);
  // The server's Store doesn't join stacks. The client therefore takes the stored one back first,
  // where it merges with these 5, and then stores the whole.
  BagCtrl::Store(bag.GetItem(270));
  g.Advance(0.5);
  ASSERT_EQ(bag.GetStorageList().size(), 1u);
  EXPECT_EQ(bag.GetStorageList()[0]->num, count);
  EXPECT_FALSE(bag.GetHasItemInBag(270));
}

// Items of a group share their cooldown, which a refused use doesn't start.
TEST_F(BagTest, PotionsCoolDown) {
  g.UseRealm();
  g.Advance(1);
  // Made by hand with `result` left as it is, which the client must read as a refusal.
  SCUseItemResult refused;
  refused.item_id = 268;
  g.Recv(refused);
  EXPECT_EQ(BagCtrl::Instance->GetCoolDown(*ItemData::GetItemConfig(268)), 0);
  BagCtrl::UseItem(268);
  g.Advance(0.3);
  // Potion 268 was used but 269 is asked about, as both belong to one group. Item 276 below
  // doesn't and stays ready.
  const double left = BagCtrl::Instance->GetCoolDown(*ItemData::GetItemConfig(269));
  EXPECT_TRUE(left > 0 && left < 1) << left;
  EXPECT_EQ(BagCtrl::Instance->GetCoolDown(*ItemData::GetItemConfig(276)), 0);
  g.Advance(1);
  EXPECT_EQ(BagCtrl::Instance->GetCoolDown(*ItemData::GetItemConfig(269)), 0);
}

}  // namespace
