// Upgrades to choose from: the player selects one, sees the piece before and after, and pays. It uses the nodes of any page, which only
// needs btnDo:
//
//   ups = New<UpgradePanel>(this, line, [this](const Upgrade& up) { N("labLevel").SetText(up.level - 1); });
//
//   selection       phUp1, phUp2... with phUpCell, a list phList with phUpCell, or a menu phAccordion
//   an entry        phItem or imgIcon, labName, and labMost, how many can be made
//   the selected    phEquip phTarget, their names labEquip labTarget, phAttr, phCost; imgArrow from one to the other
//   payment         btnDo, checkDiamond with richDiamond to buy missing materials, richWay with ways to get them
//   several at once labCount, with btnAdd and btnSub; a press on it opens the keypad
//   panelOpt        visible below the top level; panelMax: at the top level
//   labLack         the missing condition; or richLack, with a link to it
//   labTop          the text at the top level, or why there is no next one yet
//   labNone         visible instead of panelUp if there is nothing to select, or an empty slot is selected
//
// CompoundSubPage is a page with nothing else, CommonUpView such a window.
#pragma once
#include "ui/cost/cost_view.h"
#include "ui/equip/upgrade_line.h"
#include "ui/input/num_keypad.h"
#include "ui/item/base_cell.h"
#include "ui/list/accordion.h"
#include "ui/list/list_view.h"
#include "ui/notice/alert.h"
#include "ui/sub_view.h"
#include "ui/widget/attr_view.h"

class UpgradePanel : public Feature {
 public:
  using OnChoose = std::function<void(const Upgrade& up)>;
  UpgradePanel(Panel* page, UpgradeLine* line, OnChoose on_choose = nullptr)
      : page_(page), line_(line), on_choose_(std::move(on_choose)) {}
  void Init() override;

  // Updates everything, and keeps the selection. If the page has just opened, UpgradeLine::Config::opens_on selects one.
  void Flush();
  void SetLine(UpgradeLine* line);       // with as many slots
  void Choose(int slot, int place = 0);  // `place`: number of the upgrade in that slot; 0: the best one
  void ChooseFor(int item_id);           // selects an upgrade that needs this material
  const Upgrade* GetChosen() const { return chosen_.get(); }
  int GetCount() const { return count_; }
  void SetCount(int count) { count_ = count; }                                    // from the next Flush on
  const BaseRender* GetCell(int slot) const { return cells_[size_t(slot) - 1]; }  // of phUp1, phUp2...
  BaseCell& GetPiece() const { return *equip_; }                                  // in phEquip

 private:
  using Entry = std::shared_ptr<Upgrade>;
  void Begin();
  Own<BaseCell> MakeCell(const char* place);
  std::string GetName(const Upgrade& up) const;  // of its entry
  Value RowOf(const Entry& up) const;
  void MakeMenu();
  void ShowMenu();
  void ShowTree();
  void Show();
  void ShowPieces();
  void ShowPair(bool leads);
  void ShowPrice();
  void Pick(const Entry& entry);
  void PickEmpty(int slot);
  void FlyToMiddle() const;
  void Redraw();
  int FindBest(int slot) const;
  std::pair<int, int> FindFirst() const;
  void TypeCount();
  int GetRaised() const;  // id of the selected upgrade, see Node::ClickWhileHeld
  void OnClickDo();
  void OnClickWay();

  Panel* page_;
  UpgradeLine* line_;
  OnChoose on_choose_;
  std::vector<std::vector<Entry>> next_;  // by slot, from 1
  int slot_ = 0, place_ = 0;
  int empty_ = 0;  // the slot without an entry that the player has pressed
  bool begins_ = true;
  Entry chosen_;
  bool buys_ = false;
  int count_ = 1;  // at once
  Own<NumKeypad> keypad_;
  Own<Alert> alert_;

  std::vector<Own<BaseRender>> cells_;
  Own<ListView> list_;
  Own<Accordion> menu_;
  Own<BaseCell> equip_, target_;
  Own<AttrAlignView> attr_;
  Own<CostView> cost_;
};

// Both find their line by their own record: UpgradeLine::Config::views. If a material's `openUi` is such a page, using the material selects
// an upgrade that needs it. A window that several lines share is opened with the `page` of its line.
class CompoundSubPage : public SubView {
 protected:
  void Init() override;
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 9}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void OnFlush(const Value& t, int index) override;
  void FlushPanel() override { ups->Flush(); }
  virtual void OnChoose(const Upgrade& up) {}

  UpgradeLine* line = nullptr;
  Own<UpgradePanel> ups;
};

class CommonUpView : public PopupView {
 protected:
  void InitSkin() override { config_tab = {{"equip_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void OnFlush(const Value& t, int index) override;
  void FlushPanel() override { ups->Flush(); }
  virtual void OnChoose(const Upgrade& up) {}

  UpgradeLine* line = nullptr;
  Own<UpgradePanel> ups;
};
