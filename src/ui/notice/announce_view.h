// Shows announcements one after the other, each with an action, which runs when the player presses the button or the time is up.
//
//   class NewItemView : public AnnounceView {
//     void LoadCallBack(int, int) override { Click("btn_do", ON(Do)); }
//     void ShowData(const Value& news) override { cell->SetData(news); }
//     void OnDo(const Value& news) override { BagCtrl::SendUseItem(ItemData::ToItem(news)->series); }
//   };
//   AnnounceView::Add("NewItemView", item);     // opens it, or queues the item
//   AnnounceView::Remove("NewItemView", item);  // the announcement is out of date
//
// The window shows its whole queue, and closes. A window that `covers_screen` closes after each announcement, unless it
// `shows_queue`; the next one waits for the animation in OnLeft. It also closes when the player starts something else, and the
// announcement is shown later.
#pragma once
#include <deque>

#include "core/common_const.h"
#include "ui/base_view.h"

class AnnounceView : public BaseView {
 public:
  static void Add(ViewKey view, const Value& news);
  static void Remove(ViewKey view, const Value& news);
  // The open one that covers the whole screen; null: none. Behind it the role walks on.
  static const BaseView* GetShown();
  static double GetAnsweredAt();  // the last press on the button of any, on the game clock

 protected:
  AnnounceView() {
    zorder = COMMON_CONSTS::ZORDER_BETTER_EQUIP;
    needs_data = true;
  }

  virtual void ShowData(const Value& news) = 0;
  virtual void OnDo(const Value& news) {}
  virtual bool IsValid(const Value& news) { return true; }    // checked before it is shown and before OnDo
  virtual double GetSeconds(const Value& news) { return 0; }  // until OnDo runs without a press; 0: never
  virtual void ShowSeconds(int left) {}                       // each second
  // Delays the announcement while the role finishes something, 8 s at most.
  virtual bool IsBusy() const { return false; }
  // It would disturb the player: delays it without a limit, and closes it if it is open.
  virtual bool IsInTheWay() const;
  virtual bool IsTooEarly() const;                // delays it without a limit, too, but doesn't close it
  virtual bool IsTimely() const { return true; }  // false: opens when all windows are closed
  virtual bool IsSame(const Value& a, const Value& b) { return a == b; }  // the later one replaces the other
  virtual bool Supersedes(const Value& a, const Value& b) { return false; }  // `b` isn't shown after `a`
  virtual void OnLeft(const Value& news, Fn<void()> next) { next(); }
  // It is shown later, as it was in the way, or the player has pressed something behind it.
  virtual void OnPutOff(const Value& news) {}

  void Do();                                    // for the button
  bool IsTimeUp() const { return left_ <= 0; }  // in OnDo: without a press
  void Recheck();                               // the result of IsValid may have changed

  bool covers_screen = false, shows_queue = false;
  bool has_pause = false;  // waits for 25 s after the last one on the whole screen
  double close_delay = 0;  // seconds from OnDo to the closing of a window that covers the screen

  bool HasData() const override { return shown_ || !queue_.empty() || BaseView::HasData(); }
  // Overrides must call these.
  void ShowIndexCallBack(int index) override;
  void OnFlush(const Value& t, int index) override;  // "param" is an announcement
  void CloseCallBack() override;
  void ReleaseCallBack() override { is_leaving_ = false; }

 private:
  void Push(const Value& news);
  void Drop(const Value& news);
  void Start();
  void Next();
  void PutOff();
  void GiveWay();
  void Tick();
  void Finish();

  std::deque<Value> queue_;
  double waited_ = 0;        // seconds, for IsBusy
  Value shown_;              // nil: none yet
  std::vector<Value> told_;  // shown before that, since it opened
  double left_ = 0;
  int timer_ = 0, way_timer_ = 0;
  bool is_leaving_ = false, waits_ = false;
};
