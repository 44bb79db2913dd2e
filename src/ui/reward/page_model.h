// Base of models that a handler describes once and pages show: offers, lotteries, covered cells, the bosses of events. Updates the pages
// and the red dot after messages, changes of the role's money, and at midnight.
#pragma once
#include "ui/feature.h"

class PageModel : public Feature {
 public:
  struct Pages {
    std::vector<std::string> views;  // that show it, by their keys
    Name remind, cond;               // a red dot while WantsDot() is true and the condition holds
    std::function<double()> ends;    // seconds left, see event_time.h; else until midnight
  };
  explicit PageModel(Pages pages) : pages_(std::move(pages)) {}
  void Init() override;

  bool IsIn(const std::string& view) const;
  double GetLeftTime() const;
  virtual bool WantsDot() const = 0;    // there is something to do
  virtual void OnChange() { Flush(); }  // call it after each message

 protected:
  virtual void OnNewDay() { OnChange(); }
  void FollowMoney();  // updates after changes of the role's money and bag
  void Flush();        // updates its pages and its red dot

 private:
  const Pages pages_;
};
