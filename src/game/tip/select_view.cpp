// Boxes with a choice: the player takes one of several items, or something for a place.
#include "game/bag/bag_ctrl.h"
#include "game/tip/api.h"
#include "ui/api.h"
#include "ui/equip/tip_section.h"
#include "ui/window/list_window.h"
#include "ui/xui.h"

namespace {

constexpr float kLine = 124;  // height of a row of choices

// Around the picture in the middle.
Node AddFrame(const BaseRender& choice) {
  constexpr float kFrame = ItemCell::SIZE + 14;
  const Size size = choice.GetView()->getContentSize();
  return Node(choice.GetView())
      .Add(XUI::CreateImageViewScale9(size.width / 2, size.height / 2, kFrame, kFrame,
                                      choice.GetSelectImage()),
           1);
}

// A choice that is better than the worn piece has an arrow.
struct Choice : ItemCellWrap {
  void OnFlush() override {
    ItemCellWrap::OnFlush();
    if (!cell || !cell->GetItem()) return;
    cell->SetIsShowTips(false);
    cell->MarkIfBetter();
  }
  RenderClass GetCellRender() const override { return ClassOf<ItemCellName>(); }
  Node CreateSelectEffect() override { return AddFrame(*this); }
};

// All of it can be pressed, also its name.
struct PlaceChoice : BaseRender {
  void Init() override {
    BaseRender::Init();
    SetContentSize(kWidth, kLine);
  }
  void CreateChildCallBack() override {
    constexpr float kNameY = kMiddle.y - ItemCell::SIZE / 2 - 18;
    Node(view).Add(XUI::CreateImageView(kMiddle.x, kMiddle.y, ResPath::GetCommonLevel("cell_quality_0")));
    picture_ = Node(view).Add(XUI::CreateImageView(kMiddle.x, kMiddle.y, ""));
    name_ = Node(view).Add(XUI::CreateText(kMiddle.x, kNameY, 0, 0, HA_CENTER, "", 18));
  }
  void OnFlush() override {
    const int icon = int(data["icon"].Int()), item = int(data["id"].Int(icon));
    const ItemCfgPtr cfg = ItemData::GetItemConfig(item);  // also tells what its picture shows
    picture_.SetImage(item ? ResPath::GetItem(icon ? icon : cfg->icon) : "");
    name_.SetText(data["desc"]).SetColor(Str2C3b(data["color"].Str(COLORSTR::WHITE_1)));
  }
  Node CreateSelectEffect() override { return AddFrame(*this); }

 private:
  static constexpr float kWidth = 110;
  static constexpr Point kMiddle{kWidth / 2, kLine / 2};
  Node picture_, name_;
};

}  // namespace

// The first touch chooses, the next one on the same shows its tip.
class SelectItemTip : public ListWindow {
 protected:
  void InitSkin() override {
    config_tab = {{"tip_ui_cfg", 2}};
    needs_data = true;
  }
  void LoadCallBack(int, int) override {
    grid_ = CreateGridScroll("phGrid", {}, GetRender(), kColumns, kLine, ON(OnTouch));
    Click("btnCancel", ON(CloseHelper));
    Click("btnSure", ON(OnSure));
    OnBagChange(ON(OnBag));
  }
  void OnFlush(const Value& t, int) override {
    if (const ItemPtr opened = ItemData::ToItem(t["box"]["item"])) {
      box = opened;
      Unchoose();
    }
    FlushPanel();
  }
  void FlushPanel() override {
    if (!box) return;
    left_ = box->num;
    const Placeholder &head = Ph("phHead"), &place = Ph("phGrid");
    FitList("phGrid", place.h);  // the title is placed for the height in the layout
    CreateTopTitle(ResPath::GetTitleWord(ItemData::GetItemName(box->item_id)), Point{head.x, head.y},
                   head.parent);
    N("richDesc").ParseRichText(GetDesc(), 18);
    const Value choices = GetChoices();
    const int count = int(choices.Count());
    if (count == 1) FitList("phGrid", kLine + kTop);
    grid_->GetView()->setLines(std::clamp((count + 1) / 2, 1, kColumns), kLine);  // in two rows
    grid_->SetDataList(choices);
  }
  virtual std::string GetDesc() const { return L("Tip.ChooseHint"); }
  virtual RenderClass GetRender() const { return ClassOf<Choice>(); }

  // The choices for the role's profession and sex, with their numbers in the table.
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
        if ((job && job != role.GetRoleBaseProf()) || (sex >= 0 && sex != role.GetRoleSex()) ||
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
  static constexpr int kColumns = 5;
  static constexpr float kTop = 18;

  void OnTouch(int index, const Value& choice) {
    if (choice["id"] && std::exchange(chosen_, index) == index)
      TipApi::OpenItem(ItemData::ToItem(choice), EquipTip::FROM_NORMAL);
  }
  void OnSure() {
    if (due_.IsOpen()) return;  // else the next box would open, too
    const Value choice = grid_->GetSelectData();
    if (!choice) return FloatingTopRightText(L("Tip.ChooseOne"));
    due_.Watch([&] { Send(int(choice["number"].Int())); });
  }
  // Goes on with the next box of this kind. Other changes of the bag, such as loot, keep the choice, also if they bring more boxes.
  void OnBag(const std::shared_ptr<BagApi::BagChangeNotice>& notice) {
    if (!box) return CloseHelper();
    if (!notice->Concerns([this](const ItemCfg& cfg) { return cfg.id == box->item_id; })) return;
    const ItemPtr same = BagData::Instance->GetOneItemBySeries(box->series);
    const bool is_used = !same || same->num < left_;
    box = is_used ? BagData::Instance->GetItem(box->item_id) : same;
    if (!box) return CloseHelper();
    if (is_used) Unchoose();
    FlushPanel();
  }
  void Unchoose() {
    chosen_ = 0;
    grid_->CancelSelect();
  }

  Own<GridScroll> grid_;
  int chosen_ = 0;
  int64_t left_ = 0;  // in the stack of the box
  GameNet::Request due_;
};
VIEW("SelectItemView", SelectItemTip);

// The same, with the number of boxes left.
class SelectItemTip2 : public SelectItemTip {
  std::string GetDesc() const override {
    return L("Tip.ChooseDesc",
             {ItemData::GetItemName(box->item_id), BagData::Instance->GetItemNumInBagById(box->item_id)});
  }
};
VIEW("SelectItemView2", SelectItemTip2);

class SelectRandomItemTip : public SelectItemTip {
  std::string GetDesc() const override {
    for (const Value& row : Cfg("GetRandSpPosItemCfg"))
      if (row["ItemId"] == box->item_id && row["desc"]) return row["desc"].Str();
    return SelectItemTip::GetDesc();
  }
  RenderClass GetRender() const override { return ClassOf<PlaceChoice>(); }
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
  void Send(int number) override {
    BagCtrl::SendUseItem(box->series, 1, number);
    CloseHelper();
  }
};
VIEW("SelectRandomItemView", SelectRandomItemTip);

namespace {

TipUse::Call Opens(const char* window) {
  return [window](const ItemPtr& box) {
    if (!BagData::Instance->GetEmptyNum()) return SysMsgApi::FloatingTopRightText(L("Tip.BagFull"));
    Feature::OpenFlushByDef(window, 0, "box", {{"item", box}});
  };
}
const TipUse select_item{ItemKinds::GetIsSelectItem, [](const ItemPtr& box) {
                           bool has_many = false;
                           for (const Value& id : Cfg("CLIENT_GAME_GLOBAL_CFG")["select_item_tip2"])
                             has_many |= id == box->item_id;
                           Opens(has_many ? "SelectItemView2" : "SelectItemView")(box);
                         }};
const TipUse select_place{{ItemKinds::itSelectRandom}, Opens("SelectRandomItemView")};

}  // namespace
