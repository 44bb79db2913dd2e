/*
 * Checks how a picture follows from its path: which painter a name leads to, which shape and
 * colours a thing's words give, how large the result is and whether pictures that should differ
 * do. Most tests paint through Art and compare the box or the pixels. Descriptions and words.txt
 * files change what a path shows, so they are given before it is painted. Pixels need an engine
 * with a GPU, while sizes and letters can be had without one.
 */
#include "engine/art/art.h"

#include <gtest/gtest.h>

#include <future>
#include <map>

#include "engine/art/painters.h"
#include "engine/art/shapes.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/pictures.h"
#include "engine/text/fonts.h"

namespace {

using namespace Painters;

// GoogleTest builds a new fixture for each test, and with it a new engine. The engine is declared
// first because art is fetched from it.
struct ArtTest : testing::Test {
  Engine engine{{.gpu = true, .sound = false}};
  Art& art = Engine::Get<Art>();
};

TEST_F(ArtTest, NamesFindTheirPainter) {
  // The names are paths without "res/xui/" or "res/" and without the extension. A kind means
  // something only to its painter, so both are compared. The rule decides, not the apparent word:
  // "ty_btn_mid_red" is a Blue button.
  const struct {
    const char* name;
    Painter painter;
    int kind;
  } cases[] = {
      {"common_btn/ty_btn_yellow", PaintButton, Yellow},
      {"common_btn/ty_btn_mid_red", PaintButton, Blue},
      {"common_btn/btn_main", PaintButton, Main},
      {"common_btn/btn_close", PaintClose, 0},
      {"common_btn/toggle_2_normal", PaintTab, InsetTab},
      {"common_btn/ty_nav3_select", PaintTab, TabChosen},
      {"common_btn/ty_arrow_flip", PaintSign, Right},
      {"common_bar/zjm_progress_red", PaintBar, RedBar},
      {"common_bar/zjm_progress_hhdq", PaintBar, BarGround},
      {"common_level/cell_quality_5", PaintCell, CellByNumber},
      {"common1/ty_star_slot", PaintStar, NoStar},
      {"common1/ty_star_6", PaintStar, StarByNumber},
      {"common1/ty_mark_yilingqu", PaintStamp, 0},
      {"common1/ty_label_shen", PaintLabel, 3},
      {"common_num2/tf_num_7", PaintWords, GoldDigits},
      {"common_panel2/ty_xzhk", PaintSelection, 0},
      {"common_panel2/ty_di_txt", PaintGround, Strip},
      {"mainui/remind_flag", PaintDot, 0},
      {"mainui/a_skill_icon_8997", PaintRoundButton, SkillShape},
      {"item_pack3/1501", PaintIcon, 0},
      {"role/7/big_stand_4/role_7_big_stand_4_0", PaintHero, HeroBody},
      {"talent/tf_txt_3", PaintWords, Words},
      {"star_welfare/mxfl_mxrw_1", PaintWords, Words},  // not a star because of its folder
  };
  for (auto& [name, painter, kind] : cases) {
    const Rule& rule = FindRule(name);
    // The message names the rule that matched, which shows what to change when a new rule takes
    // names from an older one.
    EXPECT_EQ(rule.painter, painter) << name << " was taken for " << rule.names;
    EXPECT_EQ(rule.kind, kind) << name;
  }
}

TEST(Art, ThingsLookLikeTheLastKnownWordOfTheirNames) {
  const Shape* sword = FindShape(ItemShape, "剑");
  // Without a shape here the comparisons below would say nothing, since two unknown names are
  // equal too.
  ASSERT_TRUE(sword);
  EXPECT_EQ(FindShape(ItemShape, "青锋剑"), sword);
  EXPECT_EQ(FindShape(ItemShape, "诛仙阵剑·一阶"), sword);
  // The word for sword is in this name but is not its last known word, so it doesn't decide.
  EXPECT_NE(FindShape(ItemShape, "剑谱"), sword);
  EXPECT_NE(FindShape(ItemShape, "铜矿石"), FindShape(ItemShape, "红宝石"));  // longer words count first
  // Items and skills look up their shapes separately, so the same word gives different ones.
  EXPECT_NE(FindShape(SkillShape, "剑"), sword);
  EXPECT_FALSE(FindShape(ItemShape, "abc"));
}

TEST(Art, NamesVaryItemsOfOneShape) {
  // An empty Variety means that the name adds nothing to the shape. A grade such as 一阶 or 三阶 must
  // not count either, or one item would change its look as it rises.
  EXPECT_EQ(FindVariety("剑"), Variety{});
  EXPECT_EQ(FindVariety("二级红宝石"), Variety{});  // its grade has a colour already
  EXPECT_EQ(FindVariety("青龙印·一阶"), FindVariety("青龙印·三阶"));
  EXPECT_EQ(FindVariety("赤焰剑").body, "red");
  EXPECT_EQ(FindVariety("玄冰剑").sign, "玄冰");
  EXPECT_NE(FindVariety("疗伤药").body, FindVariety("神力药").body);
}

TEST_F(ArtTest, SizesComeFromTheCallerThenTheNameThenTheKind) {
  auto size = [&](const char* path, Size wanted) {
    const Rect box = art.Paint(path, wanted).box;
    return Size{box.width, box.height};
  };
  EXPECT_EQ(size("res/xui/common_btn/gold_88x38.png", {170, 50}), (Size{170, 50}));
  EXPECT_EQ(size("res/xui/common_btn/gold_88x38.png", {}), (Size{88, 38}));
  EXPECT_EQ(size("res/xui/common_btn/gold.png", {}), (Size{160, 50}));
  // A width that is not a number and a negative height count as not given, so the size of the kind
  // is used.
  EXPECT_EQ(size("res/xui/common_btn/gold.png", {std::nanf(""), -4}), (Size{160, 50}));
  // The name has two letters more than the other, so each has to add over 30 to the width.
  EXPECT_GT(size("res/xui/ui_title/无双阵法.png", {}).width,
            size("res/xui/ui_title/阵法.png", {}).width + 60);
}

TEST_F(ArtTest, RidersWearTheirClothes) {
  auto paint = [&](const std::string& body) {
    return art.Paint("res/role/" + body + "/stand_2/role_" + body + "_stand_2_0.png", {}).pixels;
  };
  const auto bare = paint("90040"), clothed = paint("390040");
  EXPECT_NE(clothed, bare);
  // Pixels are stored row by row from the top, so the last quarter of the bytes is the lowest
  // quarter of the picture. Clothes may change only what is above it.
  const auto legs = std::ptrdiff_t(bare.size() * 3 / 4);
  EXPECT_TRUE(std::equal(bare.begin() + legs, bare.end(), clothed.begin() + legs)) << "on the same horse";
}

TEST(Art, WithoutAGpuOnlySizesAreWorkedOut) {
  Engine engine{{.gpu = false, .sound = false}};
  const Image image = Engine::Get<Art>().Paint("res/xui/ui_title/阵法.png", {});
  EXPECT_GT(image.box.width, 60);
  EXPECT_TRUE(image.Empty());
}

// All painters at sizes that break careless drawing: a point, very wide, very high.
TEST_F(ArtTest, AnythingCanBePaintedAtAnySize) {
  for (const char* name : {"xui/login/login_bg",
                           "xui/login/loading",
                           "scene/3/small",
                           "role/1/x/role_1_dead_7_7",
                           "monster/1/x/monster_1_atk_3_4",
                           "wuqi/1/x/wuqi_1_atk3_2_4",
                           "chibang/1/x/chibang_1_run_0_3",
                           "horse/1/x/horse_1_2",
                           "other/shadow",
                           "effect_ui/990/effect_ui_990_1",
                           "effect/7/effect_7_3",
                           "xui/common_level/cell_quality_9",
                           "xui/item_pack0/7",
                           "xui/common1/ty_star_half",
                           "xui/common1/ty_label_jie",
                           "xui/common1/ty_mark_yilingqu",
                           "xui/mainui/remind_flag",
                           "xui/a/close",
                           "xui/a/lock",
                           "xui/ui_title/标题",
                           "xui/a/x_num_12",
                           "xui/face/07",
                           "xui/head/role_head/1",
                           "xui/boss_icon/4",
                           "xui/a/skill_1",
                           "xui/a/tab_select",
                           "xui/a/btn_gray",
                           "xui/a/prog",
                           "xui/a/ty_xzhk",
                           "xui/a/ty_fg2",
                           "xui/a/frame",
                           "xui/a/ty_di_tips",
                           "xui/a/re_connect_bg",
                           "xui/a/icon_mini_exp",
                           "xui/a/talk",
                           "",
                           "/",
                           "a..b",
                           "xui/a/_0x0",
                           "?"})
    for (Size size : {Size{1, 1}, Size{700, 2}, Size{3, 700}}) {
      const std::string path = std::string("res/") + name + ".png";
      const Image image = art.Paint(path, size);
      // Four bytes for each pixel, without padding between rows.
      EXPECT_EQ(image.pixels.size(), size_t(image.width) * size_t(image.height) * 4) << name;
      // The stretchable middle must end within the wanted width, even when that is 1.
      EXPECT_LE(image.cap.x + image.cap.width, size.width) << name;
      if (auto paint = art.Plan(path, size)) {
        // A plan may be run on another thread. What it throws there is kept in the future and
        // thrown again by get(), which is how the check sees it.
        EXPECT_NO_THROW(std::async(std::launch::async, paint).get()) << name << " is painted by a worker";
      }
    }
}

// Mean difference per pixel, summed over the four channels and rounded down: 100 pixels of which
// 10 differ by 50 in one channel give 500 / 100 = 5. Both images must have the same size and not
// be empty. Bytes are widened to int before subtracting, so nothing wraps around.
uint64_t Difference(const Image& a, const Image& b) {
  uint64_t sum = 0;
  for (size_t i = 0; i < a.pixels.size(); ++i) sum += uint64_t(std::abs(a.pixels[i] - b.pixels[i]));
  return sum / (a.pixels.size() / 4);
}

TEST_F(ArtTest, FiguresDifferByDirectionAndAction) {
  std::vector<Image> seen;
  for (const char* animation : {"stand_0", "stand_1", "stand_2", "stand_3", "stand_4", "stand_5", "stand_6",
                                "stand_7", "run_2", "atk1_2", "dead_2"})
    seen.push_back(art.Paint(std::string("res/role/1/stand/role_1_") + animation + "_4.png", {}));
  for (size_t i = 0; i < seen.size(); ++i)
    for (size_t j = 0; j < i; ++j) EXPECT_GT(Difference(seen[i], seen[j]), 3u) << i << " and " << j;
}

TEST_F(ArtTest, ModelsOfMonstersLookDifferent) {
  std::map<int, Image> seen;
  for (int model : {1, 2, 3, 4, 5, 6, 7, 8, 16, 448, 449, 450, 601, 602, 603, 604, 605, 606, 607, 608, 609}) {
    const std::string id = std::to_string(model);
    seen[model] = art.Paint("res/monster/" + id + "/stand_3/monster_" + id + "_stand_3_0.png", {});
    for (const auto& [other, image] : seen) {
      // The new picture is already in the map and would differ from itself by 0.
      if (other == model) continue;
      EXPECT_GT(Difference(seen[model], image), 3u) << model << " and " << other;
    }
  }
}

TEST_F(ArtTest, ThePlayersOwnRoleShowsASkill) {
  Art::Install();
  auto& pictures = Engine::Get<Pictures>();
  const std::string path = "res/effect_ui/skill/503/skill_503_0.png";
  Ref<Picture> before;
  for (const char* look : {"12 3", "13 3", "61 3", "61 27"}) {  // a man, a woman, her clothes, her weapon
    art.DescribeAnimation("res/effect_ui/skill/503.png", "skill_503", look);
    const Ref<Picture> picture = pictures.Get(path);
    // exchange stores the new picture and returns the one of the look before, which must be
    // another object. Holding it in a Ref until then keeps it from being freed and its address
    // from being used again.
    EXPECT_NE(std::exchange(before, picture), picture) << look;
    art.DescribeAnimation("res/effect_ui/skill/503.png", "skill_503", look);
    EXPECT_EQ(pictures.Get(path), picture) << "painted once";
  }
  auto paint = [&](const char* look) {
    art.Describe(path, look);
    return art.Paint(path, {});
  };
  const Image man = paint("12 3"), woman = paint("13 3"), dressed = paint("61 3");
  EXPECT_GT(Difference(man, woman), 1u);
  EXPECT_GT(Difference(woman, dressed), 1u);
  // Another weapon changes few pixels, so a mean of 1 is enough here.
  EXPECT_GT(Difference(dressed, paint("61 27")), 0u);
}

TEST(Art, ReadsTheTextsOfPictures) {
  Engine engine{{.gpu = false, .sound = false}};
  // Each line is a picture's name and its text, and the file lies in the folder of the pictures. A
  // name without a text and an empty line must not spoil the lines after them.
  UtilEx::writeText(UtilEx::getDataPath() + "res/xui/ui_title/words.txt",
                    "short 阵\nbroken\n\nlong 无双阵法大全\n");
  Engine::Get<FileUtils>().setSearchPaths({UtilEx::getDataPath()});
  Art& art = Engine::Get<Art>();
  auto width = [&](const char* name) {
    return art.Paint(std::string("res/xui/ui_title/") + name + ".png", {}).box.width;
  };
  EXPECT_GT(width("long"), width("short") * 4);
  // A description from the program wins over the file.
  art.Describe("res/xui/ui_title/short.png", "无双阵法大全");
  EXPECT_EQ(width("short"), width("long"));
}

// By its name "stick_1" would be a tick.
TEST(Art, FeaturesSayWhatTheirPicturesAre) {
  Engine engine{{.gpu = false, .sound = false}};
  // "#" stands for a number and "*" for any rest of the name. After "=" come the name to paint
  // like, then if wanted a size and a text. A line without "=" gives only a text, so stick_2 still
  // gets its 60x160 from the pattern.
  UtilEx::writeText(UtilEx::getDataPath() + "res/xui/draw/words.txt",
                    "stick_# = item 60x160 竹签\nground = panel\ngo = btn_main 开始\nstick_2 玉签\nbeast/7/* "
                    "= item 180x170 龙\n");
  Engine::Get<FileUtils>().setSearchPaths({UtilEx::getDataPath()});
  Art& art = Engine::Get<Art>();
  auto size = [&](const char* name) {
    const Rect box = art.Paint(std::string("res/xui/draw/") + name + ".png", {}).box;
    return Size{box.width, box.height};
  };
  EXPECT_EQ(size("stick_1"), (Size{60, 160}));
  EXPECT_EQ(size("stick_2"), (Size{60, 160}));
  EXPECT_EQ(size("beast/7/2"), (Size{180, 170}));  // of a folder above
  EXPECT_EQ(size("ground"), FindRule("panel").size);
  // Has no number, so the pattern doesn't apply and the name's own rule gives the size.
  EXPECT_EQ(size("stick"), FindRule("draw/stick").size);
  EXPECT_EQ(art.GetLetters("res/xui/draw/go.png"), art.GetLetters("res/xui/common_btn/btn_main.png"));
}

// On the script thread painters use the fonts of texts, where a letter and its outline are cut from the same shape.
TEST_F(ArtTest, PaintersDoNotChangeTheLettersOfTexts) {
  Font& font = Engine::Get<Fonts>().Get("");
  font.GetAdvance(U'明');
  const float height = font.GetGlyph(U'明', 40).picture->size.height;
  Brush({40, 40}).Letters("明", {0, 0, 40, 40}, 40);
  // An outline of 2 adds 2 above and 2 below, hence 4. Had the brush left its own outline or size
  // in the shared font, the height would be off.
  EXPECT_NEAR(font.GetGlyph(U'明', 40, 0, 2).picture->size.height, height + 4, 2);
}

}  // namespace
