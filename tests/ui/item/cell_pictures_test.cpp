// Pictures of item cells, for people: run with --gtest_also_run_disabled_tests, then look into out/.
#include "core/color_def.h"
#include "core/config_manager.h"
#include "game/bag/item_data.h"
#include "tests/game.h"
#include "ui/grid/base_grid.h"
#include "ui/grid/grid_scroll.h"
#include "ui/item/item_cell_holders.h"
#include "ui/item/item_list_view.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

namespace {

// Lays labelled cells out on one page, 13 to a row and 6 rows, which makes 78. The fixture owns
// the cells, since the page itself holds just their views.
struct CellPictures : testing::Test {
  Game g{{}, true};
  std::vector<Own<ItemCell>> cells;
  Node ground;
  int place = 0;

  CellPictures() { Clear(); }
  // Starts an empty page, also for the constructor. The cells go before the ground that holds
  // their views, and place returns to 0 so that the next cell is at the top left again.
  void Clear() {
    cells.clear();
    ground.Remove();
    ground = RenderUnit::Instance->AddUi(XLayout::create(1382, 768));
    ground.SetPosition(691, 384);
    ground.As<XLayout>()->setBackGroundColor({30, 22, 18});
    place = 0;
  }
  ItemCell* Add(const Value& data, const std::string& label) {
    // Whole division picks the row: place 14 is column 1 of row 1, so x = 164 and y = 580. Place
    // 78 would give y = -20, below the page.
    const float x = 60 + place % 13 * 104, y = 700 - place / 13 * 120;
    ++place;
    auto cell = New<ItemCell>();
    // Taken before the move below empties cell. The pointer stays good while the vector grows,
    // because the vector moves the owners and not the cells, but it ends with Clear().
    ItemCell* made = cell;
    cell->SetPosition(x, y);
    ground.Add(cell->GetView());
    ground.Add(XUI::CreateText(x, y - 54, 104, 20, HA_CENTER, label, 14, COLOR3B::TU6));
    cell->SetData(data);
    cells.push_back(std::move(cell));
    return made;
  }
};

// Beside shared/style/widgets.png.
TEST_F(CellPictures, DISABLED_States) {
  // Makes a Value from braced fields, also for a table inside another field, as in the "yuhua"
  // sample.
  auto with = [](std::initializer_list<Value::Field> fields) { return Value(fields); };
  Add({}, "空格");
  for (int id : {1, 10, 104, 201, 202}) Add(with({{"item_id", id}, {"num", id}}), "品质");
  // Marks are set on the cell that Add() returns, after its data: setting data takes away a lock
  // or a plain red dot.
  Add(with({{"item_id", 104}}), "锁定")->SetIsLock(true);
  Add(with({{"item_id", 104}}), "锁")->SetIsLock(true, {}, ItemCell::LockImage);
  Add(with({{"item_id", 10}, {"num", 3}}), "绑定")->SetBindIconVisible(true);
  Add(with({{"item_id", 101}}), "更好")->SetUpFlagIconVisible(true);
  Add(with({{"item_id", 101}}), "红点")->SetRemind(true);
  Add({}, "空格红点")->SetRemind(true);
  Add(with({{"item_id", 201}, {"dragonReborn", 2}}), "转生");
  // The digits are grouped by 万, ten thousand: this is 1,284,000, enough to show the short form of
  // a count.
  Add(with({{"item_id", 10}, {"num", 128'4000}}), "万");
  Add(with({{"item_id", 101}, {"stage", 2}}), "灰")->MakeGray(true);
  Add(with({{"item_id", 101}, {"yuhua", with({{"grade", 3}})}}), "羽化");
  g.Advance(0.5);
  g.Shot("cell_states");
  g.Faults();
}

// Each look of the labels, and of the stars.
TEST_F(CellPictures, DISABLED_Badges) {
  using enum ItemKinds::ItemType;
  // Finds the lowest id of a type by trying them in turn. If no id below 600 has the type, it
  // returns 600, and the sample then shows that item under the wrong label.
  auto first_of = [](int type) {
    int id = 1;
    while (id < 600 && ItemData::GetItemConfig(id)->type != type) ++id;
    return id;
  };
  struct Sample {
    int id;
    const char* label;
    // Further fields for the item, copied over its id below; empty for samples that need just the
    // id.
    Value more = {};
  };
  for (const Sample& sample : std::initializer_list<Sample>{
           {first_of(itWeapon), "阶", {{"num", 3}}},
           {first_of(itWingVice), "阶"},
           {first_of(itGodWeapon), "神"},
           {first_of(itItemDiamond), "宝石", {{"num", 3}}},
           {first_of(itDragonMaterial), "屠龙", {{"num", 3}}},
           {first_of(itHolyBirdWeapon), "圣鸟"},
           {first_of(itMountEquip), "坐骑"},
           {first_of(itRealAncient), "太古"},
           {first_of(itAncientRock), "灵石"},
           {first_of(itTianMo), "天魔"},
           {first_of(itAthleticsEquip), "竞技"},
           {first_of(itSupreme), "至尊"},
           {first_of(itTotem), "图腾"},
           {first_of(itGloveEquip), "手套"},
           {first_of(itFlyUp), "飞升"},
           {first_of(itDressPart), "幻武"},
           {first_of(itDressPart) + 1, "时装"},
           {first_of(itMountIllusion), "坐骑幻化"},
           {first_of(itWingIllusion), "翅膀幻化"},
           {first_of(itYuanShenWeapon), "元神"},
           {first_of(itXinMo1), "心魔"},
           {first_of(itFaBao1), "法宝"},
           {first_of(itZZDragon), "至尊屠龙"},
           {7657, "周年"},
           {7781, "丹药"},
           {8456, "特殊"},
           {first_of(itWeapon), "上方七星", {{"fuseLv", 7}}},
           {first_of(itWeapon), "下方三星", {{"star", 3}}},
           {first_of(itSupreme), "左起八星", {{"fuseLv", 8}}},
           {first_of(itHolyTurtle), "五色十二星", {{"fuseLv", 12}, {"stage", 3}}},
       }) {
    Value item = {{"item_id", sample.id}};
    for (auto [field, value] : sample.more.Pairs()) item.Set(field, value);
    Add(item, sample.label);
  }
  g.Advance(0.5);
  g.Shot("cell_badges");
  g.Faults();
}

TEST_F(CellPictures, DISABLED_Grids) {
  // The grid makes its cells from this class, so that SelectCellByIndex() below has cells that
  // agree to be selected.
  struct Cell : GridCell {
    bool CanSelect() const override { return true; }
  };
  auto grid = New<BaseGrid>();
  // 50 cells at 5 by 5 make two pages.
  auto* view = grid->CreateCells(
      {.col = 5, .row = 5, .cell_count = 50, .itemRender = ClassOf<Cell>(), .w = 450, .h = 450});
  ground.Add(view);
  view->setPosition(300, 400);
  grid->SetCellSkinStyle({{.bg_ta = ResPath::GetCommon1("btn_jia")}, {.cell_desc = "武器"}});
  grid->SetDataList(std::vector<int>{0, 0, 101, 104, 201, 202, 301, 401});
  grid->OpenCellToIndex(19);
  grid->SelectCellByIndex(4);
  // The cast holds because the grid was given Cell, which derives from GridCell.
  static_cast<GridCell*>(grid->GetCell(6))->SetNewFlagIconVisible(true);

  auto row = New<ItemListView>();
  ground.Add(row->Create(900, 500, 500, 80, ClassOf<ItemCellName>()));
  // Cells are 80 wide, so a gap of 40 puts them 120 apart and leaves room for the names below,
  // which are at most 111 wide.
  row->SetCenter(true, 40);
  row->SetData(Value::List({101, 7667, 201}));
  auto scroll = New<GridScroll>();
  ground.Add(scroll->CreateView({.x = 900,
                                 .y = 200,
                                 .width = 500,
                                 .height = 300,
                                 .itemRender = ClassOf<ItemCell>(),
                                 .line_count = 5,
                                 .line_dis = 90}));
  Value items = Value::NewTable();
  // 35 items at 5 to a line make 7 lines. At 90 each that is 630, more than the view's height of
  // 300, so the list has something to scroll.
  for (int i = 1; i < 36; ++i) items.Push(i);
  scroll->SetDataList(items);
  g.Advance(0.5);
  g.Shot("grids");
  g.Faults();
}

TEST_F(CellPictures, DISABLED_EveryItem) {
  int page = 0;
  for (int id = 1; id < 9000; ++id) {
    if (id > 100 && !ConfigManager::Instance) break;
    Value row;
    try {
      row = ConfigManager::Instance->GetItemConfig(id);
    } catch (const std::exception&) {
      // A failed lookup skips the rest of its hundred: 345 becomes 399, and the loop goes on with
      // 400.
      id = id / 100 * 100 + 99;
      continue;
    }
    if (!row) continue;
    // Varies the marks over the items: fuseLv runs from 0 to 8, and each third id gets a large
    // count, such as 11,100 for id 300. The others get 1, which draws no number.
    Add({{"item_id", id}, {"fuseLv", id % 9}, {"num", id % 3 ? 1 : id * 37}}, row["name"].Str());
    // The page is full, so it is saved before the next cell would fall below its edge.
    if (place == 78) {
      g.Advance(0.5);
      g.Shot("cells_" + std::to_string(++page));
      Clear();
    }
  }
  // Saves the last page, which is seldom full.
  g.Advance(0.5);
  g.Shot("cells_" + std::to_string(++page));
  g.Faults();
}

}  // namespace
