// Sheets of everything that is painted, for the eye: out/*.png. Run with --gtest_also_run_disabled_tests.
#include <cairo.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/app/app.h"
#include "engine/art/art.h"
#include "engine/art/brush.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/scene/game_scene.h"
#include "engine/widgets/bars.h"
#include "engine/widgets/button.h"

namespace {

using Painters::Brush;
using Painters::Ink;

// Lays painted pictures on one sheet, as widgets would show them.
struct Sheet {
  // Members are built in this order: the engine comes first because art is fetched from it, and
  // the surface comes before the cairo context that draws on it.
  Engine engine{{.package_path = SOURCE_FOLDER "/data", .gpu = true, .sound = false}};
  Art& art = Engine::Get<Art>();
  cairo_surface_t* surface;
  cairo_t* cairo;

  // A new ARGB32 surface is transparent, so the whole sheet is painted with an opaque dark ground
  // first. Half-transparent edges and shadows of the pictures then blend with something.
  Sheet(int width, int height)
      : surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)),
        cairo(cairo_create(surface)) {
    cairo_set_source_rgb(cairo, 0.13, 0.1, 0.08);
    cairo_paint(cairo);
  }
  ~Sheet() {
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
  }
  // Turns the image's RGBA bytes into what cairo blends, then lays them over the sheet. ARGB32 is
  // a 32-bit word, which lies in memory as blue, green, red, alpha on a little-endian machine, and
  // its colours must already be multiplied by alpha. The RGBA pixel 255, 128, 0, 128 becomes the
  // bytes 0, 64, 128, 128.
  void Put(const Image& image, float x, float y) {
    cairo_surface_t* drawn = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, image.width, image.height);
    uint8_t* to = cairo_image_surface_get_data(drawn);
    // The same offset serves both buffers because a row of ARGB32 is exactly width * 4 bytes,
    // without padding. An image without pixels skips the loop.
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
      const uint8_t* p = &image.pixels[i];
      const uint8_t a = p[3],
                    bytes[] = {uint8_t(p[2] * a / 255), uint8_t(p[1] * a / 255), uint8_t(p[0] * a / 255), a};
      std::memcpy(to + i, bytes, 4);
    }
    // Cairo must be told that the pixels were written behind its back, or it may go on using what
    // it had cached.
    cairo_surface_mark_dirty(drawn);
    // x and y are the place of the image's box, not of its first pixel. With box.x = 4 and x = 30
    // the bitmap starts at 26, so whatever is painted left of the box or above it spills outwards
    // and the boxes still line up.
    cairo_set_source_surface(cairo, drawn, x - image.box.x, y - image.box.y);
    cairo_paint(cairo);
    // The context holds its own reference to its source until another one is set, so this only
    // gives up ours.
    cairo_surface_destroy(drawn);
  }
  // Takes the path without "res/" and ".png". An empty size leaves the choice to the name and the
  // kind of the picture.
  void Put(const std::string& path, float x, float y, Size size = {}) {
    Put(art.Paint("res/" + path + ".png", size), x, y);
  }
  // Paints one line of words with its top at y. Without a width x is the left edge; with one the
  // words are centred in it: 46 wide words in a width of 170 start at x + 62. Words wider than
  // that stick out equally on both sides.
  void Text(const std::string& words, float x, float y, float size, Ink ink, float width = 0,
            const char* font = "") {
    const float all = Brush::Measure(words, size, {font}) + 2;
    Brush brush({all, size * 1.45f});
    brush.Letters(words, brush.All(), size, {font}).Fill(ink);
    Put(brush.Take(), x + (width > 0 ? (width - all) / 2 : 0), y);
  }
  // Nothing reaches the disk before this call. The folder is made first because cairo only creates
  // the file, and an existing folder is left as it is.
  void Save(const std::string& name) {
    std::filesystem::create_directories(SOURCE_FOLDER "/out");
    cairo_surface_write_to_png(surface, (SOURCE_FOLDER "/out/" + name).c_str());
  }
};

constexpr Ink kGold = 0xe5c685, kText = 0xedd9b2, kDim = 0xa78b6f;

// Controls side by side in their states. Nothing is expected here or in the other sheets; the
// result is the picture that Save writes.
TEST(ArtSheets, DISABLED_Widgets) {
  Sheet sheet(1382, 768);
  auto heading = [&](const char* words, float x, float y) {
    sheet.Text(words, x, y, 20, kGold);
    sheet.Put("xui/common_panel2/ty_fg2", x, y + 31, {300, 3});
  };
  // The label's image is 22 * 1.45, about 32 high, so taking 16 from half the button's height
  // centres it: in a button 50 high it starts 9 below the top.
  auto button = [&](const char* name, const char* words, float x, float y, Size size) {
    sheet.Put(std::string("xui/common_btn/") + name, x, y, size);
    sheet.Text(words, x, y + size.height / 2 - 16, 22, 0xf4f3f1, size.width);
  };
  heading("按钮", 30, 20);
  button("ty_btn_yellow", "确定", 30, 66, {170, 50});
  button("ty_btn_red", "取消", 214, 66, {170, 50});
  button("btn_down", "按下", 30, 132, {170, 50});
  button("btn_off", "未达标", 214, 132, {170, 50});
  // Put after the first button, whose right edge is at 200, so the flag lies over its upper right
  // corner. On a sheet later pictures cover earlier ones.
  sheet.Put("xui/mainui/remind_flag", 190, 60);
  heading("页签", 430, 20);
  button("toggle_6_normal", "普通", 430, 66, {132, 62});
  button("ty_nav2_select", "选中", 570, 66, {132, 62});
  button("ty_nav2_normal", "提醒", 710, 66, {132, 62});
  heading("进度与数值", 900, 20);
  int row = 0;
  for (auto [name, width] :
       {std::pair{"prog_104_progress", 106.f}, {"zjm_progress_red", 240.f}, {"zjm_progress_blue", 180.f}}) {
    // The ground is 300 wide and the filled part is laid over it at its own width. The row moves
    // on only in the second call, so both land on the same line.
    sheet.Put("xui/common_bar/prog_104", 900, 70 + 34 * float(row), {300, 20});
    sheet.Put(std::string("xui/common_bar/") + name, 900, 70 + 34 * float(row++), {width, 20});
  }
  for (int i = 0; i < 5; ++i)
    sheet.Put(i < 3 ? "xui/common1/ty_star" : "xui/common1/ty_star_slot", 1230 + 26 * float(i), 72, {26, 26});
  int coin = 0;
  for (const char* name : {"yb", "byb", "lz", "slz", "exp"}) {
    // Three to a row: the fourth, with coin = 3, goes to 1230, 144 and the fifth to 1280, 144.
    // That leaves 1330, 144 for the single icon put after the loop.
    const float x = 1230 + 50 * float(coin % 3), y = 106 + 38 * float(coin / 3);
    sheet.Put("xui/common1/ty_icon_mini_" + std::string(name), x, y);
    ++coin;
  }
  sheet.Put("xui/common1/hzgj_tb_hz", 1330, 144);
  heading("物品格", 30, 210);
  const char* words[] = {"布", "药", "符", "石", "剑", "冠"};
  for (int i = 0; i < 9; ++i) {
    const float x = 30 + 96 * float(i);
    // Cells 0 to 5 show qualities 1 to 6 and hold an item, 6 stays empty, 7 gets a lock, and 8 is
    // a chosen item of quality 5.
    const int quality = i < 6 ? i + 1 : i == 8 ? 5 : 0;
    sheet.Put("xui/common_level/cell_quality_" + std::to_string(quality), x, 258);
    // Must be spelled exactly as Put will build it, because the description is given for a path.
    const std::string icon = "res/xui/item_pack0/" + std::to_string(i) + ".png";
    // The file name is only a number, so the item's word and quality have to be told before Put
    // paints it.
    if (i < 6) sheet.art.Describe(icon, words[i], quality);
    if (i == 8) sheet.art.Describe(icon, "甲", 5);
    if (i < 6 || i == 8) sheet.Put("xui/item_pack0/" + std::to_string(i), x + 10, 268);
    if (i == 7) sheet.Put("xui/common1/ty_lock", x + 27, 285);
    // Starts 7 to the left of the cell and 7 above it, so the mark surrounds the cell instead of
    // covering its edge.
    if (i == 8) sheet.Put("xui/common_panel2/ty_xzhk", x - 7, 251, {94, 94});
  }
  heading("列表行", 930, 210);
  for (int i = 0; i < 3; ++i) {
    const float y = 256 + 62 * float(i);
    sheet.Put("xui/common_panel2/row", 930, y, {420, 56});
    // The chosen look is an overlay: the middle row gets the ordinary picture first and this one
    // on top.
    if (i == 1) sheet.Put("xui/common_panel2/row_chosen", 930, y, {420, 56});
    sheet.Text("听雨阁主", 946, y + 14, 20, kText);
    button("ty_btn_red", "查看", 1250, y + 8, {88, 38});
  }
  heading("对话框", 30, 370);
  sheet.Put("xui/common_panel2/frame", 30, 418, {460, 250});
  sheet.art.Describe("res/xui/ui_title/ts.png", "提示");
  sheet.Put("xui/ui_title/ts", 214, 432);
  sheet.Text("钻石不足，是否前往充值？", 30, 500, 20, kText, 460);
  button("ty_btn_yellow", "确定", 70, 594, {160, 50});
  button("ty_btn_red", "取消", 290, 594, {160, 50});
  heading("物品提示", 530, 370);
  sheet.Put("xui/common_panel2/frame", 530, 418, {360, 330});
  // Inset by 16 on either side of the 360 wide frame: 546 = 530 + 16 and 328 = 360 - 32.
  sheet.Put("xui/common_panel2/panel", 546, 440, {328, 120});
  sheet.Put("xui/common_btn/btn_close", 868, 396);
  heading("文字", 930, 460);
  sheet.Put("xui/ui_title/标题", 930, 500);
  for (int i = 0; i < 10; ++i)
    sheet.Put("xui/common_num2/tf_num_" + std::to_string(i), 1080 + 26 * float(i), 500);
  for (int i = 0; i < 6; ++i) sheet.Put("xui/fight/zjm_shz1_" + std::to_string(i), 1080 + 26 * float(i), 540);
  for (int i = 0; i < 6; ++i)
    sheet.Put("xui/fight/zjm_hxzhz_" + std::to_string(i), 1230 + 24 * float(i), 540);
  sheet.Put("xui/word/获得奖励", 930, 550);
  heading("输入与选择", 930, 660);
  sheet.Put("xui/common_panel2/hy_frame_input", 930, 706, {260, 42});
  sheet.Put("xui/common1/ty_xuank1_2", 1220, 714);
  // At the same place as the picture before it, to see the two laid over each other.
  sheet.Put("xui/common1/ty_xuank1_3", 1220, 714);
  float x = 930;
  for (const char* name :
       {"common_btn/ty_btn_jia", "common_btn/ty_btn_j", "common_btn/btn_left", "common_btn/ty_arrow_flip",
        "common1/ty_arrow_up", "common_btn/ty_arrow_pulldown_2", "common1/ty_djk_jt1", "common1/ty_djk_suo",
        "common_btn/btn_help", "common_btn/search"}) {
    sheet.Put(std::string("xui/") + name, x, 606);
    x += 42;
  }
  sheet.Save("widgets.png");
}

// Figures, heads and effects, mostly in columns 84 apart where the column number becomes the
// number, direction or frame in the name.
TEST(ArtSheets, DISABLED_Scene) {
  Sheet sheet(1382, 1100);
  for (int i = 0; i < 8; ++i) {
    const float x = 40 + 84 * float(i);
    sheet.Put("xui/mainui/a_mainbtn_" + std::to_string(i), x, 14);
    sheet.Put("xui/mainui/a_skill_icon_" + std::to_string(i), x, 84);
    sheet.Put("xui/head/role_head/small_" + std::to_string(i), x, 160, {74, 74});
    sheet.Put("xui/boss_icon/" + std::to_string(i), x, 244, {74, 74});
    sheet.Put("xui/face/0" + std::to_string(i), x, 330);
  }
  const char* kinds[] = {"role/0/", "monster/1/", "npc/2/", "horse/0/", "effect_ui/pet/3/"};
  const char* actions[] = {"stand", "run", "atk", "wait", "dead"};
  for (int kind = 0; kind < 3; ++kind)
    for (int i = 0; i < 8; ++i) {
      // Cuts the folder's first part and adds the loop's index, so "monster/1/" gives "monster_1".
      // This works only while the number in each of the first three entries equals its index.
      const std::string name =
          std::string(kinds[kind]).substr(0, std::string(kinds[kind]).find('/')) + "_" + std::to_string(kind);
      const std::string direction = std::to_string(i);
      const std::string end = "_stand_" + direction + "_0";
      sheet.Put(std::string(kinds[kind]) + "x/" + name + end, 40 + 84 * float(i), 440 + 150 * float(kind));
      // Only the role gets a weapon, drawn after the body at the same place so that it lies over
      // it.
      if (kind == 0) sheet.Put("wuqi/1/x/wuqi_1" + end, 40 + 84 * float(i), 440);
    }
  for (int action = 0; action < 5; ++action)
    for (int i = 0; i < 8; ++i) {
      // Here the column is the frame, not the direction: "_run_2_5" is frame 5 of running in
      // direction 2. The other actions are shown in direction 3.
      const std::string end =
          std::string("_") + actions[action] + "_" + (action == 1 ? "2_" : "3_") + std::to_string(i);
      sheet.Put("role/1/x/role_1" + end, 730 + 80 * float(i), 440 + 130 * float(action));
      sheet.Put("wuqi/1/x/wuqi_1" + end, 730 + 80 * float(i), 440 + 130 * float(action));
    }
  sheet.Put("role/2/x/big_stand_4/role_2_big_stand_4_0", 740, 150);
  sheet.Put("chibang/1/x/big_stand_4/chibang_1_big_stand_4_0", 980, 150);
  sheet.Put("horse/0/x/horse_0_stand_2_0", 1180, 150);
  sheet.Put("horse/1/x/horse_1_stand_3_0", 1280, 150);
  for (int i = 0; i < 8; ++i) {
    // Eight frames of each effect as strips. The lower one starts at 960, just where the 60 high
    // upper one ends.
    sheet.Put("effect/5/effect_5_" + std::to_string(i), 40 + 84 * float(i), 960, {80, 80});
    sheet.Put("effect_ui/othereff/40/othereff_40_" + std::to_string(i), 40 + 84 * float(i), 900, {70, 60});
  }
  sheet.Save("scene.png");
}

TEST(ArtSheets, DISABLED_Login) {
  Sheet sheet(1382, 768);
  // As large as the sheet, so nothing of the dark ground is left around it.
  sheet.Put("xui/login/login_bg", 0, 0, {1382, 768});
  sheet.Save("login.png");
}

// Everything the other sheets leave out, flowing from left to right with its name below, so that a
// wrong picture can be traced to its path.
TEST(ArtSheets, DISABLED_Rest) {
  Sheet sheet(1382, 1000);
  for (int i = 0; i < 4; ++i)
    sheet.Put("xui/painting/hf_bg_" + std::to_string(i), 20 + 340 * float(i), 20, {320, 180});
  float x = 20, y = 220;
  for (const char* name : {"common_panel2/bg_112",
                           "common_panel2/ty_di_txt",
                           "common_panel2/zjm_talk_zc2",
                           "common_panel2/ty_di_tips_220x150",
                           "common1/ty_label_jie",
                           "common1/sz_label_blue",
                           "common_level/sy_label_hw",
                           "common1/ty_mark_yilingqu",
                           "common1/ty_mark_yihuod",
                           "equipbg/img_1",
                           "equipbg/img_999",
                           "common1/ty_frame_icon",
                           "common1/ty_zl",
                           "common1/ty_djk_wz",
                           "talent/tf_txt_3",
                           "talent/tf_btn_di_2",
                           "talent/tf_btn_1",
                           "vip/vip_7z",
                           "common2/suit_skill_3",
                           "common2/sb_frame_skill",
                           "cross_match/ry_dw_txt_2",
                           "cross_match/ry_dw_hj",
                           "chat/chat_title_3",
                           "mainui/btn_12",
                           "card_img2/kf_tj_jb1_2",
                           "artifact/artifact_3",
                           "beauty/mr_image_3",
                           "wing/sq_title1",
                           "buff/12",
                           "common1/ty_hw3",
                           "common1/gz_spot",
                           "mining/mine_6",
                           "team/zd_icon_hh",
                           "xunbao/xb_btn",
                           "friend/hy_btn_lt",
                           "common2/unknown",
                           "common1/ty_circle_icon",
                           "common_bar/slider_bar",
                           "mainui/joystick_di",
                           "mainui/joystick",
                           "fight/fight_txt_bg2",
                           "scene/biaoche_area_green",
                           "common2/c_sheng_2",
                           "ui_title/unknown",
                           "skillname/skill_name_3",
                           "common_level/item_level_3",
                           "common_level/reborn_tag_2",
                           "common_level/yuhua_tag3",
                           "common_level/mh_lv_3"}) {
    // Painted before it is placed, because only the finished box tells whether it still fits in
    // the row.
    const Image image = sheet.art.Paint(std::string("res/xui/") + name + ".png", {});
    // The comma makes both assignments depend on the condition: a picture that would pass 1370
    // starts the next row at 20, 130 lower.
    if (x + image.box.width > 1370) x = 20, y += 130;
    sheet.Put(image, x, y);
    sheet.Text(std::string(name).substr(std::string(name).find('/') + 1), x, y + 105, 11, kDim);
    // Narrow pictures still take 90 to leave room for their names: one 60 wide moves x by 104, one
    // 200 wide by 214.
    x += std::max(image.box.width, 90.f) + 14;
  }
  sheet.Save("rest.png");
}

// The same through real widgets and the real renderer, in windows of two sizes.
TEST(ArtSheets, DISABLED_Window) {
  for (float zoom : {1.f, 1.5f}) {
    // Made anew for each zoom and gone at the end of the round, so the second window starts
    // without the first one's widgets.
    Engine engine{{.package_path = SOURCE_FOLDER "/data", .sound = false, .visible = false}};
    // Widgets load their pictures by path instead of calling Paint, so Art is installed before the
    // first of them is made.
    Art::Install();
    App& app = Engine::Get<App>();
    app.MakeWindow("", 1382 * zoom, 768 * zoom);
    // Both windows have the proportions of the design, so the coordinates below hold for both and
    // the larger one shows everything 1.5 times as big.
    app.SetDesignSize(1382, 768, ResolutionPolicy::FixedHeight);
    // Takes y from the top, as the sheets do, and turns it over for the scene, where y grows
    // upwards: 74 becomes 694. Unlike on the sheets, x and y are the middle of the node: the
    // full-size background goes to 691, 384. Without a size the node keeps its own.
    auto add = [](Ref<XNode> node, float x, float y, Size size = {}) {
      node->setPosition(x, 768 - y);
      if (size.width > 0) node->setContentWH(size.width, size.height);
      Engine::Get<GameScene>().addChildToRenderGroup(node, GRQ_UI);
    };
    add(XImage::create("res/xui/login/login_bg.jpg"), 691, 384, {1382, 768});
    add(XImage::create9Sprite("res/xui/common_panel2/frame.png"), 636, 384, {1040, 700});
    add(XImage::create("res/xui/ui_title/贵族.png"), 636, 74);
    add(XImage::create9Sprite("res/xui/common_panel2/ty_panel.png"), 513, 328, {330, 420});
    add(XImage::create("res/role/0/big_stand_4/role_0_big_stand_4_0.png"), 513, 480);
    auto bar = XLoadingBar::create("res/xui/common_bar/prog_104_progress.png");
    bar->loadBgTexture("res/xui/common_bar/prog_104.png");
    bar->setScale9Enabled(true);
    bar->setCapInsets({90, 3, 60, 3});  // of a sheet that isn't there
    bar->setPercent(30);
    add(bar, 622, 626, {500, 20});
    int i = 0;
    for (const char* name : {"ty_btn_yellow", "ty_btn_red"}) {
      auto button = XButton::create9Sprite("res/xui/common_btn/" + std::string(name) + ".png");
      button->setTitleFontSize(22);
      button->setTitleText(i ? "取消" : "晋升贵宾");
      // i moves on only here, after it has chosen the title, so the first button is at 601 and the
      // second at 661.
      add(button, 1011, 601 + 60 * float(i++), {190, 50});
    }
    for (int quality = 0; quality < 5; ++quality)
      add(XImage::create("res/xui/common_level/cell_quality_" + std::to_string(quality) + ".png"),
          752 + 90 * float(quality), 478);
    add(XButton::create("res/xui/common_btn/btn_close.png"), 1145, 45);
    // A frame has to be drawn before there is anything to save. The zoom times ten keeps the file
    // names apart: window_10.png and window_15.png.
    app.RunFrame(0);
    app.SaveFrame(SOURCE_FOLDER "/out/window_" + std::to_string(int(zoom * 10)) + ".png");
  }
}

}  // namespace
