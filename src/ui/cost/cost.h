// A price, compared with what the role has.
//
//   Cost price(row["consume"]);
//   N("labCost").ParseRichText(price.GetText());
//   Click("btnDo", [=, this] { Cost(row["consume"]).Send([this] { cc->SendMix(slot); }); });
//
// The row of cells that shows one is a CostView (cost_view.h).
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/value.h"

class Cost {
 public:
  struct Part {
    Value
        item;  // {type, id, count}, or {name, have, count} for points that are no award; sold: diamonds buy those
    int64_t need = 0, have = 0;
    bool IsEnough() const { return have >= need; }
    bool IsMaterial() const;                                      // an item of the bag
    bool IsSold() const { return IsMaterial() || item["sold"]; }  // diamonds may make up for it
    bool IsDiamonds() const;
    std::string GetName() const;
  };

  // A list of such parts, or one. Without any it can't be had at all, and is never enough.
  explicit Cost(const Value& price);
  static Cost OfDiamonds(const Value& count);  // bound ones pay, too

  bool IsEnough() const;           // of everything
  std::string GetMissing() const;  // the first thing that there is too little of; "": nothing
  bool LacksDiamonds() const;      // that is diamonds
  std::optional<int64_t> GetDiamonds(
      int64_t each) const;      // for the missing materials; none: something else is missing
  std::string GetText() const;  // "强化石 3/10", with colours
  // With a picture of what is paid: "◆500", red when there is too little of it.
  std::string GetPrice(bool colored = true) const;

  // For requests that no UpgradeLine makes: tells what is missing, asks to recharge when that is diamonds, or sends. Nobody pays the
  // same price again before the server has dealt with the last one, nor another one in diamonds by a double tap.
  void Send(const std::function<void()>& send) const;

  // Leads to where the first missing thing can be had: to recharging, to a store that sells it, to its other ways. The player is
  // only told about what can't be had that way. Nothing happens when all is there.
  void Get() const;
  // Why diamonds are missing to whoever sees enough of them: only unbound ones pay. Else nothing.
  std::string GetBoundNote() const;

  std::vector<Part> parts;

 private:
  const Part* FindMissing() const;
};
