// Item cells: their pictures, marks and presses.
#include "core/table_reader.h"
#include "core/util.h"
#include "engine/engine.h"
#include "engine/render/animate_sprite.h"
#include "engine/scene/touch.h"
#include "engine/widgets/image.h"
#include "game/bag/api.h"
#include "game/bag/item_data.h"
#include "game/tip/api.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/item/item_cell_holders.h"
#include "ui/item/item_list_view.h"
#include "ui/layout.h"
#include "ui/render_unit.h"

namespace {

// Both placeholders are 80 high like a cell. The tests reach them by name, and one presses phItem
// at its place, 200,200.
const Value kLayout = ReadTables(R"({t = "layout", n = "layTop", x = 0, y = 0, w = 900, h = 600,
  {t = "ph", n = "phItem", x = 200, y = 200, w = 80, h = 80},
  {t = "ph", n = "phAward", x = 500, y = 300, w = 400, h = 80}})",
                                 "layout");

struct ItemCellTest : testing::Test {
  Game g;
  // Builds the layout with itself as the owner, which lets the tests find the placeholders through
  // the page.
  struct Page : Panel {
    void Init() override {
      Panel::Init();
      XUI::GeneratorUI(kLayout, RenderUnit::Instance->GetUiNode(), 0, this);
    }
  };
  Own<Page> page = New<Page>();
  std::string told;

  // Tips and error messages become text in told, in the order they come, so a test can check both
  // what a press opens and what it opens first.
  ItemCellTest() {
    g.Stub(TipApi::OpenItem, [this](const ItemPtr& item, EquipTip::FromView) {
      told += "tip" + std::to_string(item->item_id) + " ";
    });
    g.Stub(SysMsgApi::ErrorRemind, [this](const std::string& text) { told += text + " "; });
  }
  std::string Told() { return std::exchange(told, ""); }

  // The visible parts of a cell, back to front: names of pictures, texts.
  static std::string Seen(ItemCell* cell) {
    std::string seen;
    for (auto& node : cell->GetView()->getChildren()) {
      // A cell may keep parts that it has hidden, so being a child doesn't mean being seen.
      if (!node->isVisible()) continue;
      if (auto* image = dynamic_cast<XImage*>(node.get())) {
        const std::string path = image->getPath();
        // Cuts off the folders and a four-character ending: "res/xui/common1/frame.png" gives
        // "frame". The 5 is the slash and ".png".
        seen += path.substr(path.rfind('/') + 1, path.size() - path.rfind('/') - 5) + " ";
      } else {
        // Comparing with a std::string compares the letters even if the kind is a plain C string.
        // Nodes that are neither pictures nor texts show up as their kind, such as XMosaic.
        seen += node->getKind() == std::string("XText") ? Node(node).GetText() + " "
                                                        : node->getKind() + std::string(" ");
      }
    }
    return seen;
  }
};

TEST_F(ItemCellTest, TakesItemsInAllForms) {
  auto cell = page->CreateItemCell("phItem");
  const std::string coin = "cell_quality_0 cell_quality_2 11 ";
  auto vo = std::make_shared<ItemDataWrapper>();
  vo->item_id = 11;
  vo->num = 20000;
  Value award = {{"type", tagAwardType::qatCoin}, {"id", 0}, {"count", 3}};
  // One cell takes all the forms in turn, so each must also clear what the last one left, such as
  // "2万". The field item_id wins over id, and num wins over count. Counts of 0 and 1 draw no
  // number, and 20000 is shortened to 2万.
  for (auto [data, seen] : std::initializer_list<std::pair<Value, std::string>>{
           {11, coin},
           {ItemData::GetItemConfig(11), coin},
           {award, coin + "3 "},
           {vo, coin + "2万 "},
           {{{"item_id", 11}, {"id", 101}, {"num", 1}}, coin},
           {{{"id", 11}, {"num", 0}, {"count", 5}}, coin},
           {{}, "cell_quality_0 "}}) {
    cell->SetData(data);
    EXPECT_EQ(Seen(cell), seen);
  }
  // SetData() also writes the id it found into the award's own table.
  EXPECT_EQ(award["item_id"].Int(), 11);
  // The last data was empty, yet the cell still has the config of the item before. Ask GetItem()
  // to learn whether a cell is empty.
  EXPECT_EQ(cell->GetItemCfg()->id, 11);
}

TEST_F(ItemCellTest, MarksTheItem) {
  g.Stub(BagApi::GetIsBetter, true);
  struct Case {
    Value data;
    std::string seen;
    // Runs before SetData(), because the name and the origin of the tip decide which marks it
    // draws.
    std::function<void(ItemCell&)> set;
  };
  const Value knife = {{"item_id", 101}, {"fuseLv", 7}};  // for warriors, of the first stage
  const std::string rest = "cell_quality_1 101 ", badges = "XMosaic ";
  // The arrow ty_djk_jt1 needs the name of the bag, though the stub calls every item better.
  // Another role's items lose the job mark, and dragonReborn puts its own mark in that place. The
  // second XMosaic comes with fuseLv 7.
  for (const Case& c : std::initializer_list<Case>{
           {knife, "cell_quality_0 cell_quality_1 101 XMosaic item_job_1 XMosaic "},
           {knife, "cell_quality_0 cell_quality_1 101 XMosaic item_job_1 ty_djk_jt1 XMosaic ",
            [](ItemCell& cell) { cell.SetName(GRID_TYPE_BAG); }},
           {knife, "cell_quality_0 cell_quality_1 101 XMosaic XMosaic ",
            [](ItemCell& cell) { cell.SetItemTipFrom(EquipTip::FROM_BROWSE_ROLE); }},
           {{{"item_id", 101}, {"dragonReborn", 2}},
            "cell_quality_0 cell_quality_1 101 XMosaic reborn_tag_2 "},
           {{{"item_id", 101}, {"killDragon", 3}},
            "cell_quality_0 cell_quality_1 425 XMosaic item_job_1 AnimateSprite "},  // its drawing's picture
           {{{"item_id", 415}, {"num", 3}},
            "cell_quality_0 cell_quality_4 415 3 XMosaic "},  // its tag is on top
       }) {
    auto cell = New<ItemCell>();
    if (c.set) c.set(*cell);
    cell->SetData(c.data);
    EXPECT_EQ(Seen(cell), c.seen);
  }
}

TEST_F(ItemCellTest, PressesOpenTheTipUnlessItIsLocked) {
  auto cell = page->CreateItemCell("phItem");
  cell->SetClickCallBack([this](int, const Value& data) { told += "click" + data["item_id"].Str() + " "; });
  auto press = [&] {
    g.Click(page->N("phItem"));
    return Told();
  };
  // An empty cell still tells its callback, with no id, but opens no tip.
  EXPECT_EQ(press(), "click ");
  cell->SetData(11);
  // The tip opens before the callback runs.
  EXPECT_EQ(press(), "tip11 click11 ");
  cell->SetIsLock(true);
  EXPECT_TRUE(cell->IsGrayByCell());
  // A lock swallows the whole press: neither tip nor callback, just the message, which is a
  // standard one unless the lock brings its own.
  EXPECT_EQ(press(), "该物品已锁定 ");
  cell->SetIsLock(true, "还差一级", ItemCell::LockImage);
  EXPECT_EQ(Seen(cell), "cell_quality_0 cell_quality_2 11 ty_lock ");
  EXPECT_EQ(press(), "还差一级 ");
  // New data lifts the lock, so this press gets through and the cell is no longer gray.
  cell->SetData(10);
  cell->SetIsShowTips(false);
  EXPECT_EQ(press(), "click10 ");
  EXPECT_FALSE(cell->IsGrayByCell());
}

// Loot moves the items of the bag: the press could use another item.
TEST_F(ItemCellTest, AnItemThatHasJustMovedThereTakesNoPress) {
  auto cell = page->CreateItemCell("phItem");
  cell->SetName(GRID_TYPE_BAG);
  auto put = [&](int item_id) {
    const ItemPtr item = ItemData::ToItem(item_id);
    // The series tells items apart. It is made from the id, so putting 10 twice means the same
    // item, while 11 and then 10 is a change.
    item->series = Series(1, uint32_t(item_id));
    cell->SetData(item);
  };
  auto press = [&] {
    for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
      Engine::Get<TouchRouter>().Handle(kind, 0, {200, 200});
    return Told();
  };
  put(11);
  // The press comes with no time passed since 11 gave way to 10, so it is dropped.
  put(10);
  EXPECT_EQ(press(), "");
  g.Advance(0.6);
  // The same series must not start the wait again, or a bag that refreshes often would take no
  // presses.
  put(10);  // the bag sets its cells again after each change
  EXPECT_EQ(press(), "tip10 ");
}

TEST_F(ItemCellTest, KeepsADotOnlyWhenToldTo) {
  auto cell = page->CreateItemCell("phItem");
  cell->SetRemind(true);
  EXPECT_EQ(Seen(cell), "cell_quality_0 remind_flag ");
  // Setting data, even empty data on an empty cell, removes a plain dot. The second argument of
  // SetRemind() makes it stay.
  cell->SetData({});
  EXPECT_EQ(Seen(cell), "cell_quality_0 ");
  cell->SetRemind(true, true);
  cell->SetData({});
  EXPECT_EQ(Seen(cell), "cell_quality_0 remind_flag ");
}

// Refreshing a page that shows the same items must not make their animations begin again.
TEST_F(ItemCellTest, GoesOnWithTheSameAnimation) {
  auto cell = page->CreateItemCell("phItem");
  cell->SetData(202);
  XNode* effect = nullptr;
  for (auto& node : cell->GetView()->getChildren())
    if (node->getKind() == std::string("AnimateSprite")) effect = node;
  ASSERT_TRUE(effect);
  int starts = 0;
  static_cast<AnimateSprite*>(effect)->addEventListener(
      [&](auto*, AnimateEventType event, int) { starts += event == AnimateEventType::Start; });
  // Each refresh sets the same item while its animation plays. A restart would count a second
  // Start.
  for (int i = 0; i < 3; ++i) {
    g.Advance(0.2);
    cell->SetData(202);
  }
  EXPECT_EQ(starts, 1);
}

// Counts double clicks in place of what BaseCell would do with them.
struct TwiceCell : BaseCell {
  int twice = 0;
  void DoDoubleClick() override { ++twice; }
};

TEST_F(ItemCellTest, TellsDoubleClicksFromSingleOnes) {
  auto cell = page->CreateItemCell<TwiceCell>("phItem");
  cell->SetDoubleClick(true);
  cell->SetData(11);
  auto press = [&](double wait) {
    g.Click(page->N("phItem"));
    g.Advance(wait);
  };
  press(0.1);
  // With double clicks on, a single press has to wait, as a second one may follow. Here it does,
  // so the tip for the first is dropped.
  EXPECT_EQ(Told(), "");
  press(0.5);
  EXPECT_EQ(cell->twice, 1);
  EXPECT_EQ(Told(), "");
  press(0.5);
  EXPECT_EQ(Told(), "tip11 ");
  press(0.1);
  // Another item within the wait cancels the press, which was meant for the item before.
  cell->SetData(10);
  g.Advance(0.5);
  EXPECT_EQ(Told(), "");

  press(0.1);
  // The same item keeps the press waiting and doesn't begin the wait anew. The tip is there after
  // 0.3 s in all, though just 0.1 s after the last refresh, a time that was too short above.
  cell->SetData(10);  // the bag sets its cells again after each change
  g.Advance(0.1);
  cell->SetData(10);
  g.Advance(0.1);
  EXPECT_EQ(Told(), "tip10 ");
}

TEST_F(ItemCellTest, ShowsHintsWhileItIsEmpty) {
  auto cell = page->CreateItemCell<BaseCell>("phItem");
  cell->SetData(11);
  // Hints can be set while the cell holds an item, but they stay hidden until it is empty.
  cell->SetBgTa("res/xui/equipbg/img_999.png");
  cell->SetSlot("", "武器");
  EXPECT_EQ(Seen(cell), "cell_quality_0 cell_quality_2 11 ");
  cell->SetData({});
  EXPECT_EQ(Seen(cell), "cell_quality_0 img_999 武器 ");
  // The first argument is a picture, which takes the place of the usual ground. The text from
  // before goes, and the picture from SetBgTa() stays.
  cell->SetSlot("头盔");
  EXPECT_EQ(Seen(cell), "头盔 img_999 ");
}

TEST_F(ItemCellTest, WritesTheNameBelowInOneLine) {
  auto cell = page->CreateItemCell<ItemCellName>("phItem");
  // Counts on the label being the last child, so a part added on top of it would break this.
  auto label = [&] { return Node(cell->GetView()->getChildren().back()); };
  cell->SetData(18);
  EXPECT_EQ(label().GetText(), "钻石");
  // A name too long for its place must still fit the width, without a second line: the height
  // stays below 24.
  cell->SetData(7667);
  const Rect bounds = label().As()->getBounds();
  EXPECT_LE(bounds.width, 111);
  EXPECT_LT(bounds.height, 24);
  cell->ClearData();
  EXPECT_EQ(label().GetText(), "");
}

TEST_F(ItemCellTest, RowsOfItemsStandAsAsked) {
  struct Case {
    int items;
    std::vector<float> xs;
    bool center = false;
    float gap = 0;
  };
  // The row is 400 wide and its cells 80. Uncentred cells stand 90 apart. Centred with a gap of
  // 10, three take 260 and begin at (400 - 260) / 2 = 70. With no gap given, the free 160 is
  // shared out between three cells, 80 each. Six cells are too wide for that, so they touch and
  // stick out evenly, from (400 - 480) / 2 = -40. A single one with no gap stays at 0.
  for (const Case& c : std::initializer_list<Case>{{3, {0, 90, 180}},
                                                   {3, {0, 160, 320}, true},
                                                   {3, {70, 160, 250}, true, 10},
                                                   {1, {0}, true},
                                                   {6, {-40, 40, 120, 200, 280, 360}, true},
                                                   {6, {-65, 25, 115, 205, 295, 385}, true, 10}}) {
    auto row = page->CreateItemListView("phAward");
    row->SetCenter(c.center, c.gap);
    Value items = Value::NewTable();
    for (int i = 0; i < c.items; ++i) items.Push(11);
    row->SetData(items);
    std::vector<float> xs;
    for (auto& cell : row->GetAllItems()) xs.push_back(cell->GetView()->getPosition().x);
    EXPECT_EQ(xs, c.xs);
  }
}

TEST_F(ItemCellTest, RowsReuseTheirCells) {
  auto row = page->CreateItemListView("phAward", ClassOf<ItemCellName>());
  row->SetData(Value::List({11, 12, 13}));
  // Fewer items leave the number of cells as it was: the spare ones are hidden and also emptied,
  // so they hold no old item.
  row->SetData(Value::List({18}));
  ASSERT_EQ(row->GetAllItems().size(), 3u);
  EXPECT_EQ(Seen(row->GetAllItems()[0]), "cell_quality_0 cell_quality_4 18 钻石 ");
  EXPECT_FALSE(row->GetAllItems()[1]->GetView()->isVisible());
  EXPECT_FALSE(row->GetAllItems()[1]->GetItem());
  row->SetData({});
  EXPECT_FALSE(row->GetAllItems()[0]->GetView()->isVisible());
  // This handle outlives the row, to show that the row takes its view off the page when it goes.
  Node view = row->GetView();
  row = nullptr;
  EXPECT_FALSE(view.GetParent());
}

TEST_F(ItemCellTest, WrapsMakeTheirCellForTheFirstItem) {
  auto wrap = New<ItemCellWrap>();
  // A table with empty_data stands for no item. It makes no cell at first, and later it empties
  // the cell that is there without removing it.
  wrap->SetData({{"empty_data", true}});
  EXPECT_FALSE(wrap->cell);
  wrap->SetData(11);
  EXPECT_EQ(wrap->cell->GetItem()->item_id, 11);
  wrap->SetData({{"empty_data", true}});
  EXPECT_FALSE(wrap->cell->GetItem());
}

}  // namespace
