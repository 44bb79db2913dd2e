// What can be raised: the player chooses it, sees what it is and what it will be, and pays. It stands on the nodes of any
// page, of which it needs only btnDo:
//
//   ups = New<UpgradePanel>(this, line, [this](const Upgrade& up) { N("labLevel").SetText(up.level - 1); });
//
//   chosen from     phUp1, phUp2... with phUpCell, a list phList with phUpCell, or a menu phAccordion
//   an entry        phItem or imgIcon, labName, and how many of it can be made, labMost
//   the chosen one  phEquip phTarget, their names labEquip labTarget, phAttr, phCost; imgArrow, which leads to the next one
//   paying          btnDo, checkDiamond with richDiamond to buy what is missing, richWay to where it comes from
//   several at once labCount, with btnAdd and btnSub; a press on it opens the keypad
//   panelOpt        holds what only shows below the top level, panelMax what shows there
//   labLack         what else is missing; or richLack, with a link to it
//   labTop          that nothing comes after this, or why it doesn't yet
//   labNone         shows while nothing can be chosen, or an empty slot is, and panelUp doesn't
//
// A page that is nothing else is a CompoundSubPage, a window a CommonUpView.
#pragma once
#include "ui/cost/cost_view.h"
#include "ui/equip/upgrade_line.h"
#include "ui/input/num_keypad.h"
#include "ui/item/base_cell.h"
#include "ui/list/accordion.h"
#include "ui/list/list_view.h"
#include "ui/sub_view.h"
#include "ui/widget/attr_view.h"

class UpgradePanel : public Feature {
 public:
  using OnChoose = std::function<void(const Upgrade& up)>;
  UpgradePanel(Panel* page, UpgradeLine* line, OnChoose on_choose = nullptr)
      : page_(page), line_(line), on_choose_(std::move(on_choose)) {}
  void Init() override;

  // Draws all anew. What was chosen stays so; when the page has just shown, that is what can be done now.
  void Flush();
  void SetLine(UpgradeLine* line);       // another one, of as many slots
  void Choose(int slot, int place = 0);  // its entry of so many; 0: the one that matters most
  void ChooseFor(int item_id);           // what takes this material
  const Upgrade* GetChosen() const { return chosen_.get(); }
  int GetCount() const { return count_; }
  void SetCount(int count) { count_ = count; }                                    // from the next Flush on
  const BaseRender* GetCell(int slot) const { return cells_[size_t(slot) - 1]; }  // of phUp1, phUp2...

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
  int FindBest(int slot, bool begins = false) const;
  void TypeCount();
  void TellToHold();
  int GetRaised() const;  // by its button, see Node::ClickWhileHeld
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
  int presses_ = 0;  // quick ones, one after the other
  double pressed_at_ = 0;
  bool told_to_hold_ = false;
  int count_ = 1;  // at once
  Own<NumKeypad> keypad_;

  std::vector<Own<BaseRender>> cells_;
  Own<ListView> list_;
  Own<Accordion> menu_;
  Own<BaseCell> equip_, target_;
  Own<AttrAlignView> attr_;
  Own<CostView> cost_;
};

// They find their line by their own record: UpgradeLine::Config::views. A material whose `openUi` is such a page chooses what
// takes it. A window that several lines share is opened with the
// `page` of the one that it shows.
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
