// A menu on two levels, pressed by touches.
#include "ui/list/accordion.h"

#include "core/table_reader.h"
#include "core/util.h"
#include "tests/game.h"
#include "ui/layout.h"
#include "ui/render_unit.h"

namespace {

// A page with one accordion that writes down what it is told: "+2 " when group 2 unfolds, "2.3g "
// when its third entry, named g, is chosen.
struct Menu : Panel {
  struct Cell : AccordionTxtRender {
    int GetRemind() override { return int(data["remind"].Int()); }
    std::string GetText() const { return lab_name.GetText(); }
  };
  Own<Accordion> tree;
  std::string told;
  void Init() override {
    Panel::Init();
    XUI::GeneratorUI(ReadTables(R"({t = "layout", x = 0, y = 0, w = 400, h = 500,
                                    {t = "ph", n = "phMenu", x = 200, y = 250, w = 300, h = 400}})",
                                "layout"),
                     RenderUnit::Instance->GetUiNode(), 0, this);
    // Needs the placeholder that GeneratorUI has just entered in the panel, so the layout comes
    // first.
    tree = CreateAccordion("phMenu", ClassOf<Cell>(), ON(OnChoose));
    tree->SetExpandCallBack([this](int index) { told += "+" + std::to_string(index) + " "; });
  }
  void OnChoose(int index, const Value& entry) {
    told += std::to_string(tree->GetExpandIndex()) + "." + std::to_string(index) + entry["name"].Str() + " ";
  }
};

struct AccordionTest : testing::Test {
  Game g;
  Own<Menu> menu = New<Menu>();
  // Refers to the menu's own member, so it also sees an accordion that a test puts there later.
  Own<Accordion>& tree = menu->tree;

  // "ab,c,": three groups, the last without entries; a capital letter has a red dot.
  void Show(const std::string& groups) {
    Value data = Value::NewTable();
    for (const std::string& entries : Split(groups, ",")) {
      Value children = Value::NewTable();
      for (char name : entries)
        children.Push({{"name", std::string(1, name)}, {"remind", std::isupper(name) ? 1 : 0}});
      data.Push({{"name", "group"}, {"child", children}});
    }
    tree->SetData(data);
    // Gives the rows time to reach their places before a test measures or presses them.
    g.Advance(0.3);
  }
  Node Group(int index) { return tree->GetItem(index)->GetView(); }
  Node Entry(int group, int index) { return tree->GetItem(group, index)->GetView(); }
  void Press(Node node) {
    g.Click(node);
    g.Advance(0.3);
  }
  std::string Told() { return std::exchange(menu->told, ""); }
  // The placeholder is centred at 250 and 400 high, so its upper end is at 250 + 200 = 450.
  float Top(Node node) {  // from the upper end of the visible part
    return 450 - node.As()->convertToWorldSpace({0, node.GetContentSize().height}).y;
  }
};

TEST_F(AccordionTest, UnfoldsOneGroupAtATime) {
  Show("abcd,efgh,i");
  Press(Group(2));
  EXPECT_EQ(Top(Group(2)), 59);
  EXPECT_EQ(Top(Entry(2, 1)), 2 * 59);
  // Rows are 59 high. Above group 3 stand two groups and the four entries of group 2, six rows in
  // all.
  EXPECT_EQ(Top(Group(3)), 6 * 59);
  EXPECT_FALSE(Entry(1, 1).As()->isShown());
  Press(Entry(2, 3));
  Press(Group(1));
  EXPECT_EQ(Top(Group(2)), 5 * 59);
  // Pressing the unfolded group folds it. That isn't told, so the record ends with "+1 ".
  Press(Group(1));
  EXPECT_EQ(Top(Group(2)), 59);
  EXPECT_EQ(Told(), "+2 2.3g +1 ");
  EXPECT_EQ(tree->GetExpandIndex() + tree->GetSelectChildIndex(), 0);
}

TEST_F(AccordionTest, ChoosesAnEntryOfTheGroupThatIsPressed) {
  Show("abC,de,fg");
  // Without a select type, unfolding chooses the entry with the red dot. If no entry has one, as
  // in the test before, none is chosen.
  Press(Group(1));  // the one with the red dot
  tree->SetSelectType(AccordionSelect::Last);
  Press(Group(2));
  tree->SetSelectType(AccordionSelect::First);
  Press(Group(3));
  EXPECT_EQ(Told(), "+1 1.3C +2 2.2e +3 3.1f ");
  // Returning false refuses the entry, so the press on g below tells nothing.
  tree->SetClickCallBack([](int, const Value& record) { return record["name"].Str() != "g"; });
  Press(Entry(3, 2));
  EXPECT_EQ(Told(), "");
}

TEST_F(AccordionTest, KeepsItsRendersForNewData) {
  tree->def_tree_index = 2;
  // Group 2 has three entries, so 9 is out of range and the first entry is chosen instead.
  tree->def_child_index = 9;
  Show("ab,cde,f");
  EXPECT_EQ(Told(), "+2 2.1c ");
  XNode* old = Entry(2, 1).As();
  Show("ab,xy");
  EXPECT_EQ(Told(), "+2 2.1x ");
  // The second data reuse the render of the first: same node, new text. Code that holds on to a
  // render will find other data in it.
  EXPECT_EQ(Entry(2, 1).As(), old);
  EXPECT_EQ(static_cast<Menu::Cell*>(tree->GetCurChildNode())->GetText(), "x");
  Show(",,");
  EXPECT_EQ(Told(), "+2 ");
  // A default Value is no new data: the groups stay, and group 2 is still the current one.
  tree->SetData(Value());
  EXPECT_EQ(tree->GetCurTreeNode()->GetIndex(), 2);
  tree->RemoveAll();
  EXPECT_EQ(tree->GetCurTreeNode(), nullptr);
}

TEST_F(AccordionTest, TakesEntriesWithNodesOfTheirOwn) {
  struct Bare : Menu::Cell {
    // Leaves out what the base class would create, so pressing and choosing must not depend on
    // those nodes.
    void CreateChildCallBack() override {}
  };
  tree = menu->CreateAccordion("phMenu", ClassOf<Bare>());
  Show("ab,c");
  Press(Group(1));
  Press(Entry(1, 2));
  EXPECT_EQ(tree->GetSelectChildIndex(), 2);
}

TEST_F(AccordionTest, ScrollsUnfoldedGroupsIntoView) {
  Show("abc,abc,abc,abc,abc,abc,abcdefghi");
  tree->SetIsTween(false);
  Press(Group(5));
  // Seven rows stand above this entry, so it would end at 8 * 59 = 472, below the view's 400. The
  // list scrolls just far enough to put it at the lower end.
  EXPECT_EQ(Top(Entry(5, 3)), 400 - 59);
  // A group and nine entries take 590, more than the 400 in view, so the group itself goes to the
  // top.
  tree->SetExpandByIndex(7);  // longer than the view
  EXPECT_EQ(Top(Group(7)), 0);
  tree->SetSelectItemToTop(2, 2);
  EXPECT_EQ(Top(Entry(2, 2)), 0);
}

}  // namespace
