// A window that shows an offer (offer.h) one row at a time, with a tab for each: gifts for a first recharge, for seven days. It
// finds the offer by its own record, and closes once everything was claimed. Its layout has the places of a RewardBox, and
//
//   phTab      the strip of tabs, vertical if the place is higher than wide; not needed for a single one
//   phModel    a model of the gift, by the row's modelInfo: {{type, id}...}, the first for men, the second for women
//
//   class ChargeSevenView : public GiftView {
//     void InitSkin() override { config_tab = {{"charge_seven_skin", 1}}; }
//     std::string GetTab(int row) const override { ... }
//   };
#pragma once
#include "ui/list/tabbar.h"
#include "ui/reward/reward_row.h"
#include "ui/widget/model_animate.h"

class GiftView : public BaseView {
 protected:
  GiftView();
  virtual std::string GetTab(int row) const { return ""; }
  virtual std::string GetTabImage() const { return ""; }
  virtual void MarkTab(const Node& tab) const {}
  virtual int GetStart() const { return std::max(offer->GetFirstOpen(), 1); }  // the first tab shown
  virtual void ShowModel(const Value& cfg);

  void LoadCallBack(int index, int loaded_times) override;
  void Open(std::optional<int> index = {}) override;
  void OpenCallBack() override;
  void CloseCallBack() override;
  void ShowIndexCallBack(int index) override;
  void OnFlush(const Value& t, int index) override;  // {param = {row}} selects a tab
  void FlushPanel() override;
  void CloseHelper() override;  // it flies to its button on the main interface

  struct Model {
    int type = 0, id = 0;
  };
  static Model ReadModel(const Value& info, int place);  // default: the first
  virtual Model GetModel(const Value& info) const;       // for tables with another form of modelInfo
  void Display(const Model& model, ModelAnimate::PathFunc path);

  Offer* offer = nullptr;
  int row = 1;
  Own<Tabbar> tabs;
  Own<RewardBox> box;
  Own<ModelAnimate> model;

 private:
  void Choose(int number);
  void ShowTabs();
  void ComeBack();
  double flies_until_ = 0;
  Tabbar::Names names_;
};
