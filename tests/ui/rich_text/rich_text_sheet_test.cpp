// Every mark for the eye: out/rich_text.png. Run with --gtest_also_run_disabled_tests.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/app/app.h"
#include "engine/art/art.h"
#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "game/role/api.h"
#include "game/title/api.h"
#include "ui/rich_text/html_text_util.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/rich_text/scroll_num_view.h"
#include "ui/rich_text/scroll_text.h"

namespace {

// The one check is that the picture could be saved. Texts run down two columns, with a scrolling
// description and two number views beside them, and gtest skips the test by its DISABLED_ prefix.
TEST(RichTextSheet, DISABLED_Draw) {
  Engine engine{{.package_path = MERGED_DATA, .sound = false, .visible = false}};
  Art::Install();
  // Kept in the order of creation, because they are taken down from the back at the end.
  std::vector<Own<Object>> modules;
  for (const char* name : {"Runner", "TimerQuest", "ConfigManager", "ItemData"})
    modules.push_back(Module::Find(name)());
  // The title and the game name come from features that are not started here, so fixed answers
  // feed {title;1} and {gamename}.
  TitleApi::GetCfgById.Stub([](int) { return Value{{"name", "剑圣"}}; });
  CommonDataManagerApi::GetGameName.Stub([] { return "山河龙吟"; });
  auto& app = Engine::Get<App>();
  app.MakeWindow("", 1382, 768);
  // The design size equals the window size, so one unit of layout is one pixel of the picture.
  app.SetDesignSize(1382, 768, ResolutionPolicy::ShowAll);
  XNode* ui = Engine::Get<GameScene>().getRenderGroup(GRQ_UI);
  auto ground = XLayout::create(1382, 768);
  ground->setBackGroundColor({36, 27, 21});
  ground->setAnchorPoint(0, 0);
  ui->addChild(ground);

  // The upper left corner of the next text. Up is positive, so y starts near the top and falls.
  float x = 30, y = 740;
  // Places one text below the last one. The text is 640 wide, so the first column ends at 670 and
  // leaves a gap before the second at 710.
  auto add = [&](const std::string& text, const RichTextUtil::Style& style = {}) {
    auto rich = XUI::CreateRichText(0, 0, 640, 0);
    RichTextUtil::ParseRichText(*rich, text, style);
    // The height is needed before any frame has run, so the layout is forced here.
    rich->layoutNow();
    // A text that would reach below 20 starts the second column: at y 75 with a height of 60 its
    // lower edge would be at 15. There is no third column, so more texts would be drawn over the
    // second.
    if (y - rich->getLayoutSize().height < 20) x = 710, y = 740;
    rich->setAnchorPoint(0, 1);
    rich->setPosition(x, y);
    ui->addChild(rich);
    y -= rich->getLayoutSize().height + 12;
  };
  // Neighbouring marks in one string show whether pictures, links and words of different sizes
  // share a line properly.
  for (const char* text : {
           "{image;res/xui/chat/ll_channel_sj.png;40,20}{chat;104;71}{chat;3}{chat;99;50}"
           "{rolename;d7af25;青衫客;2;77;0;1;3;80;听雨阁;5}：谁要{i;ff8a00;龙吟剑;1}？"
           "{point;落霞村;120;88;101}，{face;7}{face;12}快来{face;40}",
           "恭喜{r;;青衫客}加入{gamename}，获得称号{title;1}，职业{prof;2}，阵营{camp;1}{camp;2}{camp;3}",
           "{color;ff0000;红色}、{wordcolor;48eb00;绿色}、{colorandsize;ffcb3a;30;大字}"
           "与普通文字站在同一条线上"
           "{newline}换行之后，{underline;下划线}、{underline;蓝色;53a8ff}、{wordwrap;;不会断开的词}、"
           "{wordwrap;ff8a00;橙;00b4ff;蓝;f000ff;紫}。",
           "{flag}进度　{star;3;5}　{star;5;5}",
           "消耗{costimage;res/xui/common1/icon_mini_lz.png;30,20;1;18}{color;ee1212;1500/"
           "2000}，不足可{buylink;18}或{costlink;18}，"
           "查看{costlink;1;;1}",
           "{image;res/xui/common1/ty_star.png}图片本身　{image;res/xui/common1/"
           "ty_star.png;30,30;0.5}一半大小　"
           "{channelmark;1}{channelmark;10}",
           "{image9;res/xui/common_panel2/img9_bg_1.png;200;30;-4;-4;0;0}底图在文字后面{newline}{newline}"
           "{image9;res/xui/common_panel2/img9_bg_1.png;120;30}独占一格",
           "{team;加入队伍;1}　{guildinfo;1;听雨阁}　{guildjoin;1;听雨阁}　{teleport;传送支援;1;2;3;4}",
           "{viewLink;Shop;去购买}　{viewLink;Shop;红色链接#ff5050}　{viewLink;Shop}　{viewLinkFilter;Shop;"
           "查看;5}　"
           "{openLink;62}　{openLink;62;帮会}　{bossListViewHelp;Boss#VIPBoss;前往VIP首领;4;1;2}",
           "{moveto;5;龙吟山庄}　{pointto;3;10;20;飞往}　{move;黑风寨主;;10;20;5;2}　{crossmove;15;前往跨服;"
           "1}　"
           "{enterDartsScene;1;2;3;前去劫镖}　{commonlink;通用链接;1}",
           "{skyHelp;天空之城求助;4}　{moyuHelp;魔域求助;1;2;9}　{guildHelp;探险求助;4}　{guildremind;"
           "帮会提醒;1}　"
           "{crossteam;3v3组队;1}　{cross5v5team;5v5组队;1}　{addFriend;加为好友;77;青衫客}",
           "没有配对的{括号}与}单独的括号{都能显示",
       })
    add(text);
  // The same kinds of marks once more in another style: larger, white, outlined and without links.
  add("滚动公告：{rolename;d7af25;青衫客}击败了{color;ff8a00;黑风寨主}。{point;落霞村;120;88;101}",
      {.size = 22, .color = COLOR3B::WHITE, .outline_size = 1, .links = false});

  // Font tags have a parser of their own, so this text cannot go through add and is placed by hand
  // at the next free corner.
  auto html = XUI::CreateRichText(0, 0, 640, 0);
  HtmlTextUtil::SetString(
      *html,
      "图标说明<font color='#ffcb3a' size='26' outline_size='1'>限时<font color='#ee1212'>！"
      "</font></font>结束");
  html->setAnchorPoint(0, 1);
  html->setPosition(x, y);
  ui->addChild(html);

  ScrollText desc(900, 640, 340, 150);
  desc.SetData(
      "{colorandsize;ffdc3b;22;龙吟九霄}\n以内力引动剑鸣，对前方{color;48eb00;3x5}范围内的敌人造成"
      "{color;ffcb3a;240%}攻击的伤害，并使其{underline;破甲}，持续{color;48eb00;6}秒。\n"
      "{flag}每升一级，伤害提高{color;48eb00;12%}\n{flag}十级时额外{wordwrap;;击退两格}\n{flag}对首领无效");
  ui->addChild(desc.GetView());
  // The two views differ in the last argument, and the second is set with true, so both ways to
  // show a number end up on the sheet.
  auto number = New<ScrollNumView>(900, 480, 40, 46, 5, ResPath::GetCommonNum2("cz_num_"));
  auto rolling = New<ScrollNumView>(1150, 480, 40, 46, 5, ResPath::GetCommonNum2("cz_num_"), 3);
  ui->addChild(number->GetView());
  ui->addChild(rolling->GetView());
  number->SetNum(1280);
  rolling->SetNum(98765, true);

  std::filesystem::create_directories(SOURCE_FOLDER "/out");
  // Twenty steps of 0.1 put two seconds between setting up the nodes and saving the frame.
  for (int i = 0; i < 20; ++i) app.RunFrame(0.1);
  EXPECT_TRUE(app.SaveFrame(SOURCE_FOLDER "/out/rich_text.png"));
  // There is no Game to clean up here, so the order is kept by hand: stubs, number views, modules,
  // and last the objects waiting to be freed. The engine was declared first and therefore outlives
  // all of these steps.
  PortBase::ForgetStubs();
  number = nullptr;
  rolling = nullptr;
  while (!modules.empty()) modules.pop_back();
  Object::FreeDeleted();
}

}  // namespace
