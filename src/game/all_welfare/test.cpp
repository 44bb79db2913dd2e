#include "game/all_welfare/api.h"
#include "tests/game.h"
#include "ui/equip/tip_section.h"

TEST(AllWelfare, TheTipOfASurpriseBoxTellsWhatItsLuckReaches) {
  Game g{{"BagCtrl"}};
  const Value stone = Value::List({{{"id", 276}, {"count", 2}}});
  g.Stub(AllWelfare::GetAllAwards, Value::List({{{"awards", stone}}, {{"awards", stone}}}));
  const ItemPtr box = ItemData::ToItem(561);
  box->lucky_value = 1;
  const std::string text = TipSection::Get({box, EquipTip::FROM_BAG}).GetText(),
                    name = ItemData::GetItemName(276);
  EXPECT_NE(text.find(WordColor(COLORSTR::GREEN, "幸运值1：" + name + "*2")), std::string::npos) << text;
  EXPECT_NE(text.find(WordColor(COLORSTR::GRAY, "幸运值2：" + name + "*2")), std::string::npos) << text;
}
