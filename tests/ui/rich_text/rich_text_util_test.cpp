// Marks are compared by what they draw and by what they ask of features when they are pressed.
#include "ui/rich_text/rich_text_util.h"

#include "core/global_events.h"
#include "core/util.h"
#include "engine/io/files.h"
#include "engine/scene/presses.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/cross_server/api.h"
#include "game/escort/api.h"
#include "game/friend/api.h"
#include "game/guaji/api.h"
#include "game/guild/api.h"
#include "game/moyu/api.h"
#include "game/open_server/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "game/sky_dungeon/api.h"
#include "game/tip/api.h"
#include "game/title/api.h"
#include "net/common_reader.h"
#include "net/entity.h"
#include "net/item_type.h"
#include "tests/game.h"
#include "tests/ui/rich_text/drawing.h"
#include "ui/api.h"
#include "ui/base_view.h"
#include "ui/boss/boss_field.h"
#include "ui/render_unit.h"
#include "ui/rich_text/attr_line.h"

using namespace RichTextUtil;

namespace {

// Writes a value so that expected calls can be plain strings. Tables become their fields in
// brackets without the keys, nested ones likewise. An empty string leaves just its space, and none
// at all if it comes first: the fields \"\" and 1 read [1].
std::string Show(const Value& value) {
  if (auto item = value.As<ItemDataWrapper>()) return "item " + std::to_string(item->item_id);
  if (!value.IsTable()) return value.Str("nil");
  std::string fields;
  for (auto [key, field] : value.Pairs()) fields += (fields.empty() ? "" : " ") + Show(field);
  return "[" + fields + "]";
}

// Parses markup into one rich text, presses the links in it and collects the resulting calls as a
// string.
struct RichTextUtilTest : testing::Test {
  Game g;
  // Shared by all parses of a test, which relies on ParseRichText replacing the old content.
  Ref<XRichText> rich = XUI::CreateRichText(0, 0);
  std::string asked;

  // From now on, calls of the port are noted in `asked`.
  template <class R, class... A>
  void Note(Port<R(A...)>& port, R answer = R()) {
    // Calls are parted by a comma and arguments by a space, as in GuajiCtrl.FlyBySceneId 3 10 20.
    // The answer is fixed when Note is called.
    g.Stub(port, [this, &port, answer](A... arguments) {
      asked += std::string(asked.empty() ? "" : ", ") + port.GetName();
      ((asked += " " + Show(arguments)), ...);
      return answer;
    });
  }
  template <class... A>
  void Note(Port<void(A...)>& port) {
    // Ports without a result need this second version, since the first has a parameter of the
    // result type and void cannot be one.
    g.Stub(port, [this, &port](A... arguments) {
      asked += std::string(asked.empty() ? "" : ", ") + port.GetName();
      ((asked += " " + Show(arguments)), ...);
    });
  }

  static std::string TextOf(Node node) {
    return node.As<XTextWidget>() || node.As<XButton>() ? node.GetText() : "";
  }
  // Returns the first direct child with this text, or an empty Node. Text nested in a box is not
  // found.
  Node Find(const std::string& text) {
    for (auto& child : rich->getChildren())
      if (TextOf(child) == text) return child;
    return {};
  }
  // Hands the touch straight to the widget and so bypasses the TouchRouter; whatever lies above
  // the link plays no part. LinksArePressedWhereTheyStand takes the way through the router.
  static void Tap(Node node) {
    auto* widget = node.As<XWidget>();
    if (!widget) return;
    const Size size = node.GetContentSize();
    Touch touch;
    // Touches are given in world space, so the middle of the node has to be converted.
    touch.location = widget->convertToWorldSpace({size.width / 2, size.height / 2});
    widget->OnTouch(touch, XuiTouchEventType::Began);
    widget->OnTouch(touch, XuiTouchEventType::Ended);
  }
  // Presses a link; returns the calls, or "".
  std::string Press(const std::string& markup, const std::string& text, const Style& style = {}) {
    // Drops the calls of earlier presses, so the returned string belongs to this press alone.
    asked.clear();
    ParseRichText(*rich, markup, style);
    rich->setAnchorPoint(0, 0);
    // Tap reads the size and place of the link, which must be laid out by then.
    rich->layoutNow();
    Node link = Find(text);
    // An ASSERT cannot stand in a function that returns a value, so a missing link is reported and
    // the press then does nothing.
    EXPECT_TRUE(link) << markup << " has no " << text;
    Tap(link);
    return asked;
  }
};

using Elements = std::function<void(XRichText& rich)>;
// The helpers from here on return recipes that add elements to a text when called. The defaults
// are the colour and size the parser uses for unmarked text.
Elements Text(const std::string& text, Color3B color = COLOR3B::TU1, float size = 18) {
  return [=](XRichText& rich) { XUI::RichTextAddText(rich, text, size, color); };
}
Elements Image(const std::string& path) {
  return [=](XRichText& rich) { XUI::RichTextAddImage(rich, path); };
}
// A picture in the middle of a box of fixed size: the box takes up room in the line, whatever the
// size of the picture.
Elements InBox(float width, float height, const std::string& path, float scale = 1) {
  return [=](XRichText& rich) {
    auto box = XLayout::create(width, height);
    auto image = XUI::CreateImageView(width / 2, height / 2, path);
    image->setScale(scale);
    box->addChild(image);
    XUI::RichTextAddElement(rich, box);
  };
}
// Uses CreateLinkText as the parser's side does, so a comparison checks text, colour and underline
// but not how a link is drawn.
Elements Link(const std::string& text, Color3B color, bool underline = true) {
  return [=](XRichText& rich) { XUI::RichTextAddElement(rich, CreateLinkText(text, 18, color, underline)); };
}
// Runs a and then b on the same text. Both are captured by value, so chained temporaries live on
// in the result.
Elements operator+(Elements a, Elements b) {
  return [=](XRichText& rich) { a(rich), b(rich); };
}
const Elements kNothing = [](XRichText&) {};

TEST_F(RichTextUtilTest, MarksShow) {
  // Title 7 is known and any other is nil, which is why {title;8} draws nothing.
  g.Stub(TitleApi::GetCfgById, [](int id) { return id == 7 ? Value{{"name", "剑圣"}} : Value(); });
  const Color3B red{255, 0, 0};
  struct Case {
    const char* markup;
    Elements shown;
  };
  // Marks that lack fields or hold bad ones mostly vanish: of the four faces only 7 appears. Some
  // fall back instead: the size abc becomes 20, and of the eight digits FFFF0000 the first two are
  // dropped, which leaves red. A brace without its partner stays as text.
  for (const auto& [markup, shown] : std::initializer_list<Case>{
           {"没有标记", Text("没有标记")},
           {"", kNothing},
           {"甲{}乙", Text("甲") + Text("乙")},
           {"甲{newline}乙", Text("甲") + Text("\n") + Text("乙")},
           {"{color;ff0000;红}黑", Text("红", red) + Text("黑")},
           {"{color;ff0000;a;b}{wordcolor;FFFF0000;c}", Text("b", red) + Text("c", red)},
           {"{color;ff0000}{money;5}{monster}{btn;1;确定;DoIt}{checkbox;1;记住}", kNothing},
           {"{colorandsize;ff0000;30;大}{colorandsize;ff0000;abc;中}",
            Text("大", red, 30) + Text("中", red, 20)},
           {"{r;;青衫客}{prof;2}{prof;9}{prof}",
            Text("青衫客", COLOR3B::YELLOW) + Text("法师", COLOR3B::YELLOW)},
           {"{camp;2}{camp}{camp;8}", Text("蜀国", COLOR3B::GREEN)},
           {"{title;7}{title;8}", Text("剑圣", COLOR3B::YELLOW)},
           {"{underline;字}{underline;字;ff0000}", Link("字", COLOR3B::GREEN) + Link("字", red)},
           {"{wordwrap;;字}{wordwrap;ff0000;字}", Link("字", COLOR3B::TU1, false) + Link("字", red, false)},
           {"{face;7}{face;0}{face;65}{face;x}", Image("res/xui/face/07.png")},
           {"{channelmark;3}{channelmark;1}", Image("res/xui/chat/1_mark.png")},
           {"{chat;104;71}{chat}", InBox(71, 20, "res/xui/chat/chat_title_104.png")},
           {"{flag}", InBox(18, 18, "res/xui/common1/gz_spot.png")},
           {"{image;res/a.png}{image}", Image("res/a.png")},
           {"{image;res/a.png;45,16}", InBox(45, 16, "res/a.png")},
           {"{image;res/a.png;45;0.5}", InBox(45, 10, "res/a.png", 0.5f)},
           {"a{x", Text("a{x")},
           {"a}x", Text("a}x")},
       }) {
    auto expected = XUI::CreateRichText(0, 0);
    shown(*expected);
    ParseRichText(*rich, markup);
    EXPECT_EQ(Draw(*rich), Draw(*expected)) << markup;
  }
}

TEST_F(RichTextUtilTest, AttributesStandInLines) {
  const Value attrs = Value::List({{{"type_str", "攻击"}, {"value_str", "12-18"}}});
  // The offset 10, 12.5 is half of the box 20 by 25 expected below, so the picture stands in its
  // middle.
  CreateAttrRichCell({.img = {{.path = "a.png", .x = 10, .y = 12.5f}}, .title = "套装", .br = true}, rich);
  ParseCommonAttr(attrs, rich);
  // With a colour given, name, sign and value form a single red run behind the indent; without
  // one, the name and the value have colours of their own.
  ParseCommonAttr(attrs, rich, COLOR3B::RED, "+", "　");
  // An empty list adds nothing, not even a line break.
  ParseCommonAttr({}, rich);

  // All four calls above append to the same text, so the expected one is a single chain in the
  // same order.
  auto expected = XUI::CreateRichText(0, 0);
  (InBox(20, 25, "a.png") +
   [](XRichText& text) {
     auto bullet = XLayout::create(22, 22);
     bullet->addChild(XUI::CreateImageView(8, 10, ResPath::GetCommon1("ty_hw3")));
     XUI::RichTextAddElement(text, bullet);
   } +
   Text("套装", COLOR3B::GOLD1, 20) + Text("\n") + Text("攻击: ", COLOR3B::TU1, 20) +
   Text("12-18", COLOR3B::WHITE_1, 20) + Text("\n") + Text("　", COLOR3B::GRAY2, 20) +
   Text("攻击+12-18", COLOR3B::RED, 20) + Text("\n"))(*expected);
  EXPECT_EQ(Draw(*rich), Draw(*expected));
}

TEST_F(RichTextUtilTest, LinksAct) {
  // Every port that the cases below expect is replaced, so a press leaves a note instead of
  // starting a walk or sending a request.
  Note(Guaji::MoveToPos), Note(Guaji::MoveToSceneNPC), Note(Guaji::MoveToSceneMonster),
      Note(Guaji::FlyByIndex);
  Note(Guaji::FlyBySceneId), Note(Guaji::FlyByRobEscort), Note(SceneApi::StopAll),
      Note(CrossServer::SendEnter);
  Note(CrossServer::SetEnterSceneOpt), Note(Chat::ClickHelpTran), Note(SkyDungeon::GoHelp);
  Note(Guild::SendExploreAssist), Note(Guild::HandleRemind), Note(MoYu::SendHelpOther);
  Note(FriendApi::AskAddOrDeleteSomeBody), Note(TipApi::OpenItem), Note(TipApi::OpenWayTipById);
  Note(UiInstanceMgrApi::OpenCustomMenu3);
  // This port takes a whole table, of which just the item and the currency matter here.
  g.Stub(TipApi::OpenQuickBuyItem, [this](const Value& what) {
    asked += "buys " + what["item"].Str() + " for " + what["currency"].Str();
  });
  // The id is made from both layers, so layers 1 and 2 give 12 and swapped arguments would show as
  // 21.
  g.Stub(MoYu::GetBossByLayer, [](int a, int b) {
    return Value{{"nBossId", a * 10 + b}, {"nFreshPos", Value::List({30, 40})}};
  });
  Note(BagApi::GotoRecycle);
  // Links without a name of their own show the name of the item, so the expected text is read from
  // the config.
  const std::string sword = ItemApi::GetItemConfig(1)->name;
  struct Case {
    std::string markup, text, asked;
  };
  // The last two numbers of a move mark are the target and its kind: 1 walks to an NPC, 2 to a
  // monster, and the unknown 7 stops the role without a new walk. An empty scene is passed as 0.
  // Fields that a rolename lacks become 0, or an empty guild name, which shows as two spaces in a
  // row.
  const std::vector<Case> cases = {
      {"{point;落霞村;120;88;101}", "[落霞村(120,88)]", "GuajiCtrl.MoveToPos 101 120 88"},
      {"{pointto;3;10;20;飞}", "飞", "GuajiCtrl.FlyBySceneId 3 10 20"},
      {"{moveto;5;去}", "去", "GuajiCtrl.FlyByIndex 5"},
      {"{moveto;5;去;1;2;3;44}", "去", "GuajiCtrl.FlyByIndex 5, CrossServerCC.SetEnterSceneOpt 1 2 3 44"},
      {"{move;a;3;10;20}", "a", "MainRole.StopAll, GuajiCtrl.MoveToPos 3 10 20"},
      {"{move;a;;10;20;5;1}", "a", "MainRole.StopAll, GuajiCtrl.MoveToSceneNPC 0 10 20 5"},
      {"{move;a;;10;20;5;2}", "a", "MainRole.StopAll, GuajiCtrl.MoveToSceneMonster 0 10 20 5"},
      {"{move;a;3;10;20;0;7}", "a", "MainRole.StopAll"},
      {"{enterDartsScene;1;2;3;劫镖}", "劫镖", "GuajiCtrl.FlyByRobEscort 1 2 3"},
      {"{crossmove;15;去;1}", "去", "CrossServerCC.SendEnter 15"},
      {"{teleport;救;1;b;3;4}", "救", "ChatCtrl.ClickHelpTran [1 b 3 4]"},
      {"{skyHelp;帮;4}", "帮", "SkyDungeonCC.GoHelp 4"},
      {"{guildHelp;帮;4}", "帮", "GuildCC.SendExploreAssist 4"},
      {"{moyuHelp;帮;1;2;9}", "帮", "MoYuCC.SendHelpOther 1 2 9"},
      {"{guildremind;看;6}", "看", "GuildCC.HandleRemind 6"},
      {"{addFriend;加;77;青衫客}", "加", "FriendCC.AskAddOrDeleteSomeBody 0 0 77 青衫客 1"},
      {"{i;ff9900;剑;1}", "剑", "TipCtrl.OpenItem item 1 0"},
      {"{costlink;1}", sword, "TipCtrl.OpenWayTipById 1"},
      {"{costlink;1;剑;1}", "剑", "TipCtrl.OpenItem item 1 0"},
      {"{buylink;1;;3}", sword, "buys 1 for 3"},
      {"{rolename;FF1EFFF3;青衫客;2;77;0;1;3;80;听雨阁;5}", "青衫客",
       "UiInstanceMgr.OpenCustomMenu3 [0 1 2 3 4 5 6 9] [77 青衫客 2 0 1 3 80 听雨阁 5] 0 0"},
      {"{rolename;ffffff;剑客;2;77}", "剑客",
       "UiInstanceMgr.OpenCustomMenu3 [0 1 2 3 4 5 6 9] [77 剑客 2 0 0 0 0  0] 0 0"},
  };
  for (const auto& [markup, text, expected] : cases) EXPECT_EQ(Press(markup, text), expected) << markup;

  // While escorting, links that would carry the player off to help give a message and make none of
  // their usual calls.
  g.Stub(Escort::GetIsEscorting, true);
  Note(SysMsgApi::FloatingTopRightText);
  for (const char* markup : {"{skyHelp;帮;4}", "{guildHelp;帮;4}"})
    EXPECT_EQ(Press(markup, "帮"), "SysMsgCtrl.FloatingTopRightText 护送中，无法前往支援");

  // The player now stands in scene 9. A call for help from there walks to the boss directly,
  // number 12 at 30, 40, while one from scene 8 still sends the request.
  g.Stub(SceneApi::GetSceneId, 9);
  g.Stub(SceneApi::GetSceneType, SceneType::MoyuPersonal);
  EXPECT_EQ(Press("{moyuHelp;帮;1;2;9}", "帮"), "GuajiCtrl.MoveToSceneMonster 0 30 40 12");
  EXPECT_EQ(Press("{moyuHelp;帮;1;2;8}", "帮"), "MoYuCC.SendHelpOther 1 2 8");
}

// Keeps the data of its last flush.
struct LinkedView : BaseView {
  // Static because the view is created through its registered name and the test holds no pointer
  // to it.
  static inline std::string news;
  void OnFlush(const Value& t, int) override { news = Show(t); }
};
VIEW("scripts/game/sample/linked_view", LinkedView);

TEST_F(RichTextUtilTest, LinksOpenWindows) {
  // Puts the sample view behind the name Shop, so links to Shop open it.
  Feature::AddRequire("scripts/game/sample/linked_view", "Shop");
  Note(SysMsgApi::FloatingTopRightText);
  // Returns what the view was told, or the word closed if it was not flushed. The time has to pass
  // before the check, and the view is closed again so that the next link opens it anew.
  auto open = [&](const std::string& markup, const std::string& text) {
    LinkedView::news = "closed";
    Press(markup, text);
    g.Advance(0.5);
    if (Feature::IsOpenByDef("Shop")) Feature::CloseViewByDef("Shop");
    return LinkedView::news;
  };
  // The part after # is not shown as text, and the 3 behind the label reaches the view as an
  // argument.
  EXPECT_EQ(open("{viewLink;Shop;去购买#ff0000;3}", "去购买"), "[[3]]");
  EXPECT_EQ(open("{viewLink;Shop}", "unknown link view"), "[]");
  EXPECT_EQ(open("{viewLinkFilter;Shop;去;1001}", "去"), "closed");  // the player's own id
  EXPECT_EQ(open("{viewLinkFilter;Shop;去;1002}", "去"), "[]");
  EXPECT_EQ(open("{bossListViewHelp;Shop;去;4;1;2}", "去"), "[[4 1 2]]");
  // The link finds this object by its page, so it has to stay alive during the press. It lets
  // nobody enter, which turns the link into a message.
  auto field = New<BossField>(BossField::Config{.layers = [] { return Value::NewTable(); },
                                                .can_enter = [](int, int) { return false; },
                                                .page = "Boss#VIPBoss"});
  EXPECT_EQ(Press("{bossListViewHelp;Boss#VIPBoss;去;4;1;2}", "去"),
            "SysMsgCtrl.FloatingTopRightText 条件不足，无法进入该层");
  EXPECT_EQ(Press("{viewLink;OpenServer#GiftBox;去}", "去"),
            "SysMsgCtrl.FloatingTopRightText 宝箱已全部开启");

  // Number 5 has no target configured, so the press ends in the log.
  Press("{openLink;5;去}", "去");
  EXPECT_NE(g.Logged().find("请先配置\t5"), std::string::npos);
  EXPECT_EQ(GetOpenLinkCfg(62), "Guild");
}

TEST_F(RichTextUtilTest, TextsThatTakeNoTouchesDropActions) {
  Note(Guaji::MoveToPos), Note(Guaji::FlyByIndex), Note(TipApi::OpenItem), Note(SceneApi::StopAll);
  const Style off{.links = false};
  // The text of the mark stays and its action goes.
  EXPECT_EQ(Press("{point;落霞村;120;88;101}", "[落霞村(120,88)]", off), "");
  EXPECT_EQ(Press("{i;ff9900;剑;1}", "剑", off), "");
  // The moveto mark keeps its action even without links.
  EXPECT_EQ(Press("{moveto;5;去}", "去", off), "GuajiCtrl.FlyByIndex 5");
  ParseRichText(
      *rich, "{viewLink;Shop;去}{openLink;62;去}{guildremind;去;1}{rolename;ffffff;青衫客;2;77}{team;组队;1}",
      off);
  // Of these five marks the player's name alone is left, and it is a button that takes no touches.
  EXPECT_EQ(rich->getString(), "青衫客");
  auto* button = Node(rich->getChildren().front()).As<XButton>();
  EXPECT_TRUE(button && !button->isTouchEnabled());
}

TEST_F(RichTextUtilTest, LinksArePressedWhereTheyStand) {
  Note(Guaji::FlyByIndex);
  // A fixed width makes the text wrap, so the links are tested at the places they get after line
  // breaking.
  rich->setContentWH(200, 0);
  rich->setIgnoreSize(false);
  ParseRichText(
      *rich, "从这里出发，前往{image9;res/a.png;80;24;0;0;0;0}{moveto;5;龙吟山庄}，或是{moveto;6;落霞村}。");
  // The text has to be part of the UI for the router to find its links.
  RenderUnit::Instance->AddUi(rich).SetPosition(300, 300);
  rich->layoutNow();
  for (const char* text : {"龙吟山庄", "落霞村"}) {
    Node link = Find(text);
    const Size size = link.GetContentSize();
    const Point middle = link.As()->convertToWorldSpace({size.width / 2, size.height / 2});
    auto& router = Engine::Get<TouchRouter>();
    // Presses in quick succession are dropped, as the second pair below shows. Without this wait
    // the press on the second link could be dropped as well.
    Engine::Get<Presses>().Wait();
    router.Handle(XuiTouchEventType::Began, 0, middle);
    router.Handle(XuiTouchEventType::Ended, 0, middle);
    router.Handle(XuiTouchEventType::Began, 0, middle);  // too soon
    router.Handle(XuiTouchEventType::Ended, 0, middle);
  }
  // One call for each link: the repeated touches added none, and the picture in front of the first
  // link did not take its touch.
  EXPECT_EQ(asked, "GuajiCtrl.FlyByIndex 5, GuajiCtrl.FlyByIndex 6");
}

TEST_F(RichTextUtilTest, ItemsTravelInTexts) {
  using enum ItemKinds::ItemType;
  // Finds the first item of a type among the ids 1 to 599, so the test depends on no particular
  // id. The search reads the config of each id on its way without a null check.
  auto item_of = [](int type) {
    for (int id = 1; id < 600; ++id)
      if (ItemApi::GetItemConfig(id)->type == type) return ItemApi::ToItem(id);
    throw ScriptError("no item of type " + std::to_string(type));
  };
  auto potion = item_of(itPotion);
  std::string id = std::to_string(potion->item_id);
  // A plain item carries its id alone. The name is ZZZZ and the id, which is replaced by the
  // item's name when the text is parsed.
  EXPECT_EQ(CreateItemStr(potion), "{i;" + UInt2Str(ItemApi::GetItemConfig(potion->item_id)->color) +
                                       ";ZZZZ" + id + ";" + id + ";}");
  EXPECT_EQ(CreateItemStr(nullptr), "");

  // Writes an item into markup, parses it, clicks the link and returns the item that the tip gets.
  // The link must be the first child.
  auto send = [this](const std::shared_ptr<ItemDataWrapper>& item) {
    std::shared_ptr<ItemDataWrapper> got;
    // The stub refers to a local variable, so after send has returned no item link may be pressed
    // until the port is stubbed again.
    g.Stub(TipApi::OpenItem, [&got](const auto& opened, auto) { got = opened; });
    ParseRichText(*rich, CreateItemStr(item));
    Node(rich->getChildren().front()).Click();
    return got ? got : throw ScriptError("no tip");
  };
  EXPECT_EQ(CreateItemStr(potion->item_id), CreateItemStr(potion));

  auto sword = item_of(itWeapon);
  sword->strengthen_level = 12;
  sword->createTimeStamp = 1700000000;
  // The name holds the signs of the markup. They are taken out on the way, or the name could end
  // its mark and begin a link of its own.
  sword->createPlayerName = "青衫客;}{viewLink;Shop}";
  sword->attr = {{0, 3, 5}, {0, 4, 1}};
  auto got = send(sword);
  EXPECT_EQ(got->item_id, sword->item_id);
  EXPECT_EQ(got->strengthen_level, 12);
  EXPECT_EQ(got->createTimeStamp, 1700000000);
  EXPECT_EQ(got->createPlayerName, "青衫客viewLinkShop");
  // Two attributes were sent and six slots come back, with the second one in its old place: index
  // 4 and star 1 read 41.
  ASSERT_EQ(got->attr.size(), 6u);
  EXPECT_EQ(got->attr[1].index * 10 + got->attr[1].star, 41);

  // Which values travel depends on the type of the item. The samsara item keeps zhuLongLv 5 and
  // loses lucky_value 9, which reads 50; the turtle brings back stage 3; the fuseLv 2 of the
  // golden weapon arrives as strengthen_level 2.
  auto samsara = item_of(itSamsara), turtle = item_of(itHolyTurtle), golden = item_of(itGoldenEquipWeapon);
  samsara->zhuLongLv = 5;
  samsara->lucky_value = 9;
  turtle->fuseLv = golden->fuseLv = 2;
  turtle->stage = 3;
  got = send(samsara);
  EXPECT_EQ(got->zhuLongLv * 10 + got->lucky_value, 50);
  got = send(turtle);
  EXPECT_EQ(got->stage.value() * 10 + got->killDragon, 30);
  got = send(golden);
  EXPECT_EQ(got->strengthen_level * 10 + got->fuseLv, 20);
}

TEST_F(RichTextUtilTest, ItemLinksHaveNamesAndColours) {
  const std::string name = ItemApi::GetItemConfig(1)->name;
  // A colour made of decimal digits alone is read as a decimal number: 65280 is 00ff00, and 990000
  // is 0f1b30 rather than a dark red. With letters in it, it is read as hex, and the first two of
  // eight digits are dropped.
  for (const auto& [markup, text, color] :
       std::initializer_list<std::tuple<std::string, std::string, const char*>>{
           {"{i;ff9900;ZZZZ1;1}", name, "ff9900"},
           {"{eq;FF1EFFF3;剑;1}", "剑", "1efff3"},
           {"{i;65280;剑;1:2}", "剑", "00ff00"},
           {"{i;990000;剑;1}", "剑", "0f1b30"}}) {
    ParseRichText(*rich, markup);
    Node link = Find(text);
    EXPECT_TRUE(link && C3b2Str(link.As()->getColor()) == color) << markup;
  }
  // Item numbers that are zero, negative, too large, missing or no numbers at all draw nothing,
  // not even the given name.
  ParseRichText(*rich, "{i;ff9900;x;0}{i;ff9900;x;abc}{i;ff9900;x;-1}{i;ff9900;x;70000}{i;ff9900;x}");
  EXPECT_EQ(rich->getString(), "");
}

// Plain text becomes strings and each mark a table of its fields. The empty field after 1 is kept,
// but no further one for the last semicolon.
TEST_F(RichTextUtilTest, TextsReadAsData) { EXPECT_EQ(Show(Parse2Table("a{x;1;;}b{}")), "[a [x 1 ] b []]"); }

TEST_F(RichTextUtilTest, BadTextsStayCheap) {
  auto repeat = [](const std::string& part, int times) {
    std::string text;
    while (times-- > 0) text += part;
    return text;
  };
  ParseRichText(*rich, repeat("{r;;a}", 300) + "b");
  // Reading stops after 256 marks, so the b behind them is lost too.
  EXPECT_EQ(rich->getString(), repeat("a", 256));
  // Data has a lower limit of 100 entries.
  EXPECT_EQ(Parse2Table(repeat("{}", 300)).Count(), 100u);

  ParseRichText(*rich, "{a{b}c}{no;such}{color;abc;x}");
  // A mark ends at the first closing brace, so a{b is taken as its name and c} remains as text.
  // The bad colour abc does not stop x from being shown.
  EXPECT_EQ(rich->getString(), "c}x");
  EXPECT_EQ(g.Faults(), "[Error] unknown mark:a{b!\n");  // one line for a text
  ParseRichText(*rich, "{" + repeat("x", 1000) + "}{color;" + repeat("x", 3) + ";白}");
  // The name of an unknown mark is cut before it is logged, so 1000 letters do not fill the log.
  EXPECT_LT(g.Faults().size(), 100u);

  // Other players can write any number into a link.
  Note(TipApi::OpenItem);
  // The numbers behind the item are negative, too large or unreadable, yet the link still opens
  // item 101.
  EXPECT_EQ(Press("{i;ff9900;剑;101:99999:-1:99999999999999999999:x:70000:1e9:300}", "剑"),
            "TipCtrl.OpenItem item 101 0");

  Press("{viewLink;" + repeat("x", 1000) + ";去}", "去");
  EXPECT_LT(g.Faults().size(), 200u);

  // Texts of other players must not read files outside of the resources, nor cover the screen.
  ParseRichText(*rich,
                "{image;/etc/x.png;40,40}{image;../../x.png;40,40}{image9;../x.png;9;9}{star;3;1000000000}");
  // The three pictures with paths outside are left out and the stars remain as the one child, with
  // a width that stays below 1000 despite the number asked for.
  EXPECT_EQ(rich->getChildren().size(), 1u);
  EXPECT_LT(rich->getChildren().front()->getContentSize().width, 1000);
  const std::string deep = "res" + repeat("/a", 50000);  // a recursion would overflow the stack
  // A path that is too deep counts as not found, so the marks below draw nothing and the text
  // after them still appears.
  EXPECT_EQ(Engine::Get<FileUtils>().getFullPath(deep), "");
  ParseRichText(*rich, "{image;" + deep + "}{image9;" + deep + "}a");
  EXPECT_EQ(rich->getString(), "a");
  ParseRichText(*rich, "{image9;res/a.png;1e9;inf;nan;-1e9}");
  // A width of 1e9 and an endless height give a picture of 1 by 1.
  EXPECT_EQ(rich->getChildren().front()->getContentSize(), (Size{1, 1}));
}

}  // namespace
