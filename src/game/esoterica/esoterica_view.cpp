// The pages of secret books in the window of skills: the worn ones, and the recipes, which also have a window of their own.
#include "game/esoterica/esoterica_cc.h"
#include "ui/common/links.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/equip_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/cell_group.h"

class EsotericaCtrl : public HandlersCtrl<EsotericaCtrl, EsotericaCC> {
  SINGLETON(EsotericaCtrl)
};
MODULE(EsotericaCtrl);

VIEW("Skill#Esoterica", SubTabView);

// An empty place shows the first book that belongs there, in grey.
class EsotericaPage : public SubView {
  struct Cell : BaseRender {
    Own<ItemCell> cell;
    void CreateChildCallBack() override { cell = CreateItemPicture("phItem"); }
    void OnFlush() override {
      const ItemPtr worn = data.As<ItemDataWrapper>();
      // An empty place passes a bare item id instead of an item.
      cell->SetData(worn ? Value(worn) : Value(EsotericaCC::GetPrimary(index)));
      cell->MakeGray(!worn);
      N("labName")
          .SetText(Language("Esoterica")["Name2"][index])
          .SetColor(worn ? COLOR3B::WHITE_1 : COLOR3B::GRAY2);
      // This effect marks a worn book. The flag for a better one is separate and is set in
      // FlushPanel.
      Node(cell->GetView()).AddRemindEffect(bool(worn), {.id = 117});
    }
    bool CanSelect() const override { return true; }
  };

  void InitSkin() override { config_tab = {{"esoterica_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    cells_ = CreateCellGroup<Cell>(EsotericaCC::MaxCount, "phCell", ON(Choose));
    constexpr int kCircle = 116;  // behind all books
    RenderUnit::CreateEffectNew(kCircle, N("imgCircle"), -1);
    book_ = CreateItemCell("phEquip");
    attr_ = CreateAttrView("phAttr");
    Click("btnDo", [this] { line_->Choose(chosen_); });
    Click("btnMix", [] { OpenViewByDef("EsotericaMix"); });
    Click("richWay", [this] { GlobalFunc::HandleLink({{"way", 24}}, N("richWay")); });
    OnBagChange(ON(FlushPanel));
  }
  // Runs from the last place down, so the lowest one with a better book wins: with better books
  // for 2 and 5 it picks 2. Without any, place 1 is chosen.
  void ShowIndexCallBack(int) override {
    chosen_ = 1;
    for (int pos = EsotericaCC::MaxCount; pos >= 1; --pos)
      if (line_->HasBetter(pos)) chosen_ = pos;
    FlushPanel();
  }
  // A "fly" entry carries a book and its place, and starts the flight that ends in wearing it.
  // Without one the page is just drawn again.
  void OnFlush(const Value& t, int) override {
    if (const ItemPtr item = t["fly"]["vo"].As<ItemDataWrapper>()) Fly(item, int(t["fly"]["slot"].Int()));
    FlushPanel();
  }
  void Fly(const ItemPtr& item, int pos) {
    Choose(pos);
    // Places count from 1 and cells_ from 0. The callback captures the line, the book and the
    // place but not the page, so it uses no member of the page when the flight ends.
    FlyItem(item, cells_[size_t(pos) - 1], line_->Tie([line = line_, item, pos] {
      // Asked again on arrival, since the worn book may have changed during the flight. The book
      // is put on only if the line still finds it better for this same place.
      if (line->Better(item) == pos) line->Wear(pos, item->series);
    }));
  }
  void Choose(int pos) {
    chosen_ = pos;
    FlushPanel();
  }

  // Draws everything from the line and chosen_, so whatever changes either of them only has to
  // call this.
  void FlushPanel() override {
    for (auto& cell : cells_) {
      cell->SetData(line_->GetWorn(cell->GetIndex()));
      cell->SetSelect(cell->GetIndex() == chosen_);
      Node(cell->GetView()).SetRemindFlag(line_->HasBetter(cell->GetIndex()));
    }
    const ItemPtr worn = line_->GetWorn(chosen_);
    // An empty place still needs an item for the name, text and attributes below, and takes the
    // first book of that place. Whether it is really worn is read from worn, which decides the
    // grey.
    const ItemPtr shown = worn ? worn : ItemData::ToItem(EsotericaCC::GetPrimary(chosen_));
    const ItemCfgPtr cfg = ItemData::GetItemConfig(shown->item_id);
    const Value next = EsotericaCC::GetNextCfg(*cfg);
    book_->SetData(shown);
    book_->MakeGray(!worn);
    N("labEquip").SetText(cfg->name).SetColor(worn ? UInt2C3b(cfg->color) : COLOR3B::GRAY2);
    N("richDesc").ParseRichText(cfg->desc, 18);
    // At the highest grade next is nil: an empty value is passed for the next attributes, and the
    // label for the maximum shows instead.
    attr_->SetData(cfg->staitcAttrs,
                   next ? ItemData::GetItemConfig(int(next["nItemId"].Int()))->staitcAttrs : Value());
    N("lbl_max").SetVisible(!next);
    // This asks the line of recipes as a whole, so the flag does not depend on the chosen place.
    N("btnMix").SetRemindFlag(UpgradeLine::OfView("EsotericaMix")->CanDo());
    SetBtn("btnDo", L(worn ? "Esoterica.Tip4" : "Esoterica.Tip3"), true, line_->HasBetter(chosen_));
  }

  // Borrowed: EsotericaCC owns the line, which is found by the name of its page.
  EquipLine* line_ = EquipLine::OfView("Skill#Esoterica#DouJi");
  // A place from 1 to MaxCount, so cells_ is indexed with one less.
  int chosen_ = 1;
  std::vector<Own<Cell>> cells_;
  Own<ItemCell> book_;
  Own<AttrAlignView> attr_;
};
VIEW("Skill#Esoterica#DouJi", EsotericaPage);

VIEW("EsotericaChoose", ChooseEquipView);

// Each grade that books can be raised to has a banner.
static void ShowBanner(const Node& banner, const Upgrade& up) {
  // The slot of an upgrade is its recipe level, so the recipes of all places at one level share a
  // banner.
  banner.SetImage(ResPath::GetGongFa("mj_wz_" + std::to_string(up.slot)));
}

class EsotericaMixPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 9}, {"esoterica_ui_cfg", 3}}; }
  // Runs for the upgrade that is chosen, so the banner changes along with the level.
  void OnChoose(const Upgrade& up) override { ShowBanner(N("imgBanner"), up); }
};
VIEW("Skill#Esoterica#EsotericaMix", EsotericaMixPage);

class EsotericaMixView : public CommonUpView {
  void InitSkin() override { config_tab = {{"esoterica_ui_cfg", 2}}; }
  void OnChoose(const Upgrade& up) override { ShowBanner(N("imgBanner"), up); }
};
VIEW("EsotericaMix", EsotericaMixView);
