// A sheet of texts for the eye: out/text.png and, at the pixels of a larger window, out/text_1080.png. Run
// with
// --gtest_also_run_disabled_tests.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/app/app.h"
#include "engine/art/art.h"
#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "engine/text/edit_box.h"
#include "engine/text/rich_text.h"
#include "engine/widgets/layout.h"

namespace {

// Rows below are filled by position, so the order of the fields matters. Font, outline and letter
// space may be left out.
struct Line {
  const char* text;
  float x, y, size;
  Color3B color;
  const char* font = "";
  float outline = 0, space = 0;
};

const Color3B kTitle{255, 220, 59}, kGold{229, 198, 133}, kText{237, 217, 178}, kDim{167, 139, 111},
    kGreen{72, 235, 0}, kRed{238, 18, 18}, kBlue{83, 168, 255}, kOrange{255, 138, 0}, kWhite;

// Places everything in design units of 700 by 400, whatever the scale. Only the pixels per unit
// change: at 1.40625, text of size 18 is about 25 pixels high. The engine is local, so each call
// starts anew.
void Draw(float scale, const std::string& path) {
  Engine engine{{.package_path = SOURCE_FOLDER "/data", .sound = false, .visible = false}};
  Art::Install();
  auto& app = Engine::Get<App>();
  app.MakeWindow("", 700 * scale, 400 * scale);
  app.SetDesignSize(700, 400, ResolutionPolicy::ShowAll);
  XNode* ui = Engine::Get<GameScene>().getRenderGroup(GRQ_UI);
  auto add = [&](Ref<XNode> node, float x, float y, Point anchor = {}) {
    node->setAnchorPoint(anchor);
    node->setPosition(x, y);
    ui->addChild(node);
  };
  // Makes the node but leaves the position to the caller, as x and y are not read here.
  auto text = [](const Line& line) {
    auto made = XText::create(line.text, line.font, line.size);
    made->setColor(line.color);
    made->setLetterSpace(line.space);
    if (line.outline > 0) made->enableOutline({0, 0, 0}, line.outline);
    return made;
  };
  auto ground = [&](Color3B color, Rect at) {
    auto made = XLayout::create(at.width, at.height);
    made->setBackGroundColor(color);
    add(made, at.x, at.y);
  };
  ground({36, 27, 21}, {0, 0, 700, 400});
  // Reaches from y 76 to 214 and so lies behind the four outlined lines, at y 190 to 88. The
  // grounds are added before the texts to stay beneath them.
  ground({92, 118, 84}, {0, 76, 380, 138});  // outlines are for the scene
  // In the title's row the closing 0, 6 mean no outline and a letter space of 6.
  for (const Line& line :
       std::initializer_list<Line>{{"标题 30", 20, 340, 30, kTitle, "res/fonts/title.ttf", 0, 6},
                                   {"小标题 22", 20, 305, 22, kGold},
                                   {"正文 18　强调", 20, 275, 18, kText},
                                   {"说明 16：次要的话放在这里。", 20, 248, 16, kDim},
                                   {"18,420 / 20,000  1,240 - 1,860  Iron Sword", 20, 220, 18, kWhite},
                                   {"听雨阁主 青衫客 128.4万", 20, 190, 18, kWhite, "", 1},
                                   {"龙吟剑 战力 18,400", 20, 155, 22, kOrange, "", 2},
                                   {"暴击 18,420", 20, 115, 30, kGreen, "res/fonts/bold.ttf", 1},
                                   {"足够、不足、描边 16", 20, 88, 16, kTitle, "", 1}})
    add(text(line), line.x, line.y);

  auto rich = XRichText::create();
  rich->setContentWH(260, 0);
  rich->setVerticalSpace(5);
  auto push = [&](const char* words, float size, Color3B color) {
    rich->pushBackElement(XRichElementText::create(words, "", size, color));
  };
  push("剑出龙吟，山河皆动。获得", 18, kText);
  // Built as a node of its own because it is underlined, then set into the flow between the pushed
  // words. Its position of 0, 0 has no effect.
  auto link = text({"【龙吟剑】", 0, 0, 18, kBlue});
  link->setUnderline(true);
  rich->pushBackElement(XRichElementCustom::create(link));
  push("，强化等级", 18, kText);
  push("+12", 24, kGreen);
  push("，消耗银两 18,400 两（含税）。\n", 18, kText);
  push("不足", 18, kRed);
  add(rich, 420, 380);

  const char* const kFrame = "res/xui/common_panel2/hy_frame_input.png";
  auto empty = XEditBox::create({260, 42}, kFrame), edited = XEditBox::create({260, 42}, kFrame);
  empty->setPlaceHolder("输入名字…");
  edited->setText("听雨阁主");
  add(empty, 420, 150);
  add(edited, 420, 90);
  auto& input = Engine::Get<TextInput>();
  input.Open(edited);
  // With shift, each Left moves one end of the selection by a character, so the sheet also shows a
  // selection in an open box.
  input.Key(EditKey::Left, true);
  input.Key(EditKey::Left, true);
  app.RunFrame(0.02);
  // A line can wait for letters that one frame had no time to draw, so a second frame runs before
  // the picture is saved.
  app.RunFrame(0.02);
  EXPECT_TRUE(app.SaveFrame(path));
}

TEST(TextSheet, DISABLED_Draw) {
  // Does nothing if the folder is already there.
  std::filesystem::create_directories(SOURCE_FOLDER "/out");
  Draw(1, SOURCE_FOLDER "/out/text.png");
  Draw(1.40625f, SOURCE_FOLDER "/out/text_1080.png");
}

}  // namespace
