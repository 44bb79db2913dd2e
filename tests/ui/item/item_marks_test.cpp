// Pictures and positions of a cell's tag and stars.
#include "engine/render/pictures.h"
#include "tests/engine/counting_canvas.h"
#include "tests/game.h"
#include "ui/item/item_cell_star.h"
#include "ui/item/item_cell_tag.h"
#include "ui/res_path.h"

namespace {

// Compares what a cell draws with a short text: one entry for a picture, in drawing order, as its
// known name, "@" and its left edge.
struct ItemMarksTest : testing::Test {
  Game g;
  // Names of the drawn pictures, with their left edges.
  struct Recorder : CountingCanvas {
    // Keyed by the picture's address, so this relies on Pictures giving the same object for a path
    // here and when the cell draws. A picture that was not made known shows up with an empty name,
    // as "@5".
    std::map<const Picture*, std::string> names;
    std::string seen;
    void Know(const std::string& name, const std::string& path) {
      names[Engine::Get<Pictures>().Get(path)] = name;
    }
    // The corner goes through the world transform first, so the recorded edge includes the offsets
    // of the parent nodes. Rounding keeps float noise out of the comparison.
    void Draw(const Picture& picture, const Rect& to, Color4B, bool, bool) override {
      seen += names[&picture] + "@" + std::to_string(std::lround(world.Apply({to.x, to.y}).x)) + " ";
    }
  } canvas;
  std::string Draw(XNode& node) {
    node.Visit(canvas, {}, {}, DrawMode::Normal);
    // Hands over the record and empties it, so the next drawing starts afresh.
    return std::exchange(canvas.seen, "");
  }
};

TEST_F(ItemMarksTest, StarsRiseByFives) {
  for (int tier : {1, 2, 3, 5, 6})
    canvas.Know(std::to_string(tier), ResPath::GetCommon1("ty_star_" + std::to_string(tier)));
  struct Case {
    ItemStars stars;
    std::string seen;
  };
  // There are five places, 14 apart, from 5 to 61. With 6 stars the first one has risen to picture
  // 6 and the other four stay at 5. With 11 in BottomLeft1, two full rounds give picture 2, and
  // the one star left over gives 3. A count of 99 still draws five.
  for (const Case& c :
       std::initializer_list<Case>{{{0}, ""},
                                   {{2}, "5@61 5@47 "},
                                   {{6}, "6@61 5@47 5@33 5@19 5@5 "},
                                   {{99, ItemStars::Top}, "6@5 6@19 6@33 6@47 6@61 "},
                                   {{11, ItemStars::BottomLeft1}, "3@5 2@19 2@33 2@47 2@61 "}}) {
    auto stars = Make<ItemCellStar>();
    // Puts the origin at the cell's lower left corner, from which the expected edges are counted.
    stars->setAnchorPoint(0, 0);
    stars->SetData(c.stars);
    EXPECT_EQ(Draw(*stars), c.seen) << c.stars.count;
  }
}

TEST_F(ItemMarksTest, TagsStandInTheirCorner) {
  for (const char* digit : {"1", "2"})
    canvas.Know(digit, ResPath::GetCommonNum2(std::string("ty_txt_jie_") + digit));
  // Gives the second set of digits the same names, so the expected text doesn't depend on which
  // set is drawn.
  for (const char* digit : {"1", "2"})
    canvas.Know(digit, ResPath::GetCommonNum2(std::string("ty_label_jie_") + digit));
  canvas.Know("stage", ResPath::GetCommon1("ty_djk_wz"));
  canvas.Know("bird", ResPath::GetCommon1("sz_zhq_label1"));
  canvas.Know("year", ResPath::GetCommonLevel("znq_label_4"));
  canvas.Know("dragon", ResPath::GetCommon1("sz_label_dragon"));
  struct Case {
    ItemTag tag;
    std::string seen;
  };
  // One tag serves all cases in turn, so SetData also has to take away what the kind before it
  // drew.
  auto tag = Make<ItemCellTag>();
  // Digits are set side by side from 8: "1" takes 7 and "2" takes 13, so the stage picture begins
  // at 8 + 7 + 13 = 28 for 12 and at 8 + 13 = 21 for 2.
  for (const Case& c : std::initializer_list<Case>{{{ItemTag::JieBottom, 12}, "1@8 2@15 stage@28 "},
                                                   {{ItemTag::JieBottom, 2}, "2@8 stage@21 "},
                                                   {{ItemTag::Bird, 1}, "bird@56 1@61 "},
                                                   {{ItemTag::Bird, 0}, ""},
                                                   {{ItemTag::DragonMat}, "dragon@0 "},
                                                   {{ItemTag::Common, 1, 7660}, "year@56 "}}) {
    tag->SetData(c.tag);
    EXPECT_EQ(Draw(*tag), c.seen) << c.tag.kind;
  }
}

}  // namespace
