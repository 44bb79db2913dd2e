// News that are told one after the other, each with something to do about it: a button does it, or some seconds do.
//
//   class NewItemView : public AnnounceView {
//     void LoadCallBack(int, int) override { Click("btn_do", ON(Do)); }
//     void ShowData(const Value& news) override { cell->SetData(news); }
//     void OnDo(const Value& news) override { BagCtrl::SendUseItem(ItemData::ToItem(news)->series); }
//   };
//   AnnounceView::Add("NewItemView", item);     // opens it, or lets it wait for its turn
//   AnnounceView::Remove("NewItemView", item);  // it isn't news any more
//
// One window tells all that waits, and closes. With `is_opened_anew` it takes the whole screen, and closes after each, unless it
// `tells_on`; what OnLeft lets fly away arrives before the next. It gives way to whatever the player is at, and is told later then.
#pragma once
#include <deque>

#include "core/common_const.h"
#include "ui/base_view.h"

class AnnounceView : public BaseView {
 public:
  static void Add(ViewKey view, const Value& news);
  static void Remove(ViewKey view, const Value& news);
  // What takes the whole screen now, and has come by itself: ways go on behind it. Null: none.
  static const BaseView* GetShown();
  static double GetAnsweredAt();  // when the player has pressed the button of any, on the game clock

 protected:
  AnnounceView() {
    zorder = COMMON_CONSTS::ZORDER_BETTER_EQUIP;
    needs_news = true;
  }

  virtual void ShowData(const Value& news) = 0;
  virtual void OnDo(const Value& news) {}
  virtual bool IsValid(const Value& news) { return true; }    // asked when its turn comes and before OnDo
  virtual double GetSeconds(const Value& news) { return 0; }  // until it is done by itself; 0: it waits
  virtual void ShowSeconds(int left) {}                       // each second
  // It waits some seconds for the role, which ends something first.
  virtual bool IsBusy() const { return false; }
  // Of what the player is at, however long that lasts. Asked while it shows, too.
  virtual bool IsInTheWay() const;
  virtual bool IsTooEarly() const;                // it waits as long, too, but once it shows it stays
  virtual bool IsTimely() const { return true; }  // else it opens when all windows close
  virtual bool IsSame(const Value& a, const Value& b) { return a == b; }  // the later takes the other's place
  virtual bool Outdoes(const Value& a, const Value& b) { return false; }  // nobody needs `b` beside it
  virtual void OnLeft(const Value& news, Fn<void()> next) { next(); }
  // It gives way, or the player was about to press something behind it: he hears of it later.
  virtual void OnPutOff(const Value& news) {}

  void Do();                                     // for the button
  bool IsUnasked() const { return left_ <= 0; }  // in OnDo: the time was up, nobody has pressed
  void Recheck();                                // something has changed that IsValid asks

  bool is_opened_anew = false, tells_on = false;
  bool can_wait = false;   // the player isn't called away again so soon after such news
  double close_delay = 0;  // seconds between the button and the closing, for windows that open anew

  bool HasNews() const override { return shown_ || !queue_.empty() || BaseView::HasNews(); }
  // Those of a subclass call the base's.
  void ShowIndexCallBack(int index) override;
  void OnFlush(const Value& t, int index) override;  // "param" is a piece of news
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
  double waited_ = 0;        // for the role
  Value shown_;              // nothing: none yet
  std::vector<Value> told_;  // before that, since it has opened
  double left_ = 0;
  int timer_ = 0, way_timer_ = 0;
  bool is_leaving_ = false, waits_ = false;
};
