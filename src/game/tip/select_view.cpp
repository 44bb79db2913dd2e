// Boxes of which the player takes what he likes: one of several items, or something for a place of his choice.
#include "game/bag/bag_ctrl.h"
#include "game/tip/api.h"
#include "ui/equip/tip_section.h"

namespace {

struct Choice : ItemCellWrap {
  struct Cell : ItemCellName {
    void OnFlush() override {
      ItemCellName::OnFlush();
      if (const Value place = GetData()["desc"]) labName.SetText(place);
    }
  };
  void OnFlush() override {
    ItemCellWrap::OnFlush();
    if (cell) cell->SetIsShowTips(false);
  }
  RenderClass GetCellRender() const override { return ClassOf<Cell>(); }
};

}  // namespace

// The first touch chooses, the next one on the same shows its tip.
class SelectItemTip : public BaseView {
 protected:
  void InitSkin() override {
    config_tab = {{"tip_ui_cfg", 2}};
    is_modal = is_any_click_close = true;
  }
  void LoadCallBack(int, int) override {
    grid = CreateGridScroll("phGrid", {}, ClassOf<Choice>(), 5, 124, ON(OnTouch));
    Click("btnCancel", ON(CloseHelper));
    Click("btnSure", ON(OnSure));
    OnBagChange(ON(OnBag));
  }
  void OnFlush(const Value& t, int) override {
    if (const ItemPtr opened = ItemData::ToItem(t["box"]["item"])) box = opened, chosen = 0;
    FlushPanel();
  }
  void FlushPanel() override {
    if (!box) return;
    N("labTitle").SetText(ItemData::GetItemName(box->item_id));
    grid->SetDataList(GetChoices());
  }

  // Those of the role's kind, with their numbers in the table.
  virtual Value GetChoices() const {
    Value list = Value::NewTable();
    for (const Value& row : Cfg("UseItemChooseItem")) {
      if (!(row["nItemId"] == box->item_id)) continue;
      int number = 0;
      for (const Value& choice : row["itemList"]) {
        ++number;
        const int id = int(choice["id"].Int()), job = int(choice["job"].Int(ItemData::GetItemJob(id))),
                  sex = int(choice["sex"].Int(ItemData::GetItemSex(id)));
        const RoleData& role = *RoleData::Instance;
        if ((job && job != role.GetRoleJob()) || (sex >= 0 && sex != role.GetRoleSex()) ||
            choice["combineTimes"].Int() > GetCombindCount())
          continue;
        Value shown = choice.Copy();
        shown.Set("number", number);
        list.Push(shown);
      }
    }
    return list;
  }
  virtual void Send(int number) { BagCtrl::SendSelectItemReq(box->series, number); }

  ItemPtr box;

 private:
  void OnTouch(int index, const Value& choice) {
    if (std::exchange(chosen, index) == index)
      TipApi::OpenItem(ItemData::ToItem(choice), EquipTip::FROM_NORMAL);
  }
  void OnSure() {
    const Value choice = grid->GetSelectData();
    if (!choice) return FloatingTopRightText(L("Tip.ChooseOne"));
    Send(int(choice["number"].Int()));
  }
  // The next of these boxes follows.
  void OnBag() {
    box = box ? BagData::Instance->GetItem(box->item_id) : nullptr;
    if (!box) return CloseHelper();
    chosen = 0;
    grid->CancelSelect();
    FlushPanel();
  }

  Own<GridScroll> grid;
  int chosen = 0;
};
VIEW("scripts/game/tip/select_item_tip", SelectItemTip);

class SelectRandomItemTip : public SelectItemTip {
  Value GetChoices() const override {
    Value list = Value::NewTable();
    for (const Value& row : Cfg("GetRandSpPosItemCfg"))
      if (row["ItemId"] == box->item_id)
        for (const Value& place : row["Pos"]) {
          Value shown = place.Copy();
          shown.Set("number", list.Count() + 1);
          list.Push(shown);
        }
    return list;
  }
  void Send(int number) override { BagCtrl::SendUseItem(box->series, 1, number); }
};
VIEW("scripts/game/tip/select_random_item_tip", SelectRandomItemTip);

namespace {

TipUse::Call Opens(const char* window) {
  return [window](const ItemPtr& box) {
    if (!BagData::Instance->GetEmptyNum()) return SysMsgApi::FloatingTopRightText(L("Tip.BagFull"));
    Feature::OpenFlushByDef(window, 0, "box", {{"item", box}});
  };
}
const TipUse select_item{ItemKinds::GetIsSelectItem, Opens("SelectItemView")};
const TipUse select_place{{ItemKinds::itSelectRandom}, Opens("SelectRandomItemView")};

}  // namespace
