// A price, and whether the role can pay it.
//
//   Cost price(row["consume"]);
//   N("labCost").ParseRichText(price.GetText());
//   Click("btnDo", [=, this] { Cost(row["consume"]).Send([this] { cc->SendMix(slot); }); });
//
// A CostView (cost_view.h) shows a price as a row of cells.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/value.h"

class Cost {
 public:
  struct Part {
    // {type, id, count}, or {name, have, count} for points without a type. `sold`: diamonds can buy missing
    // ones.
    Value item;
    int64_t need = 0, have = 0;
    bool IsEnough() const { return have >= need; }
    bool IsMaterial() const;                                      // an item of the bag
    bool IsSold() const { return IsMaterial() || item["sold"]; }  // diamonds can buy missing ones
    bool IsDiamonds() const;
    std::string GetName() const;
  };

  // A list of such items, or a single one. An empty price can't be paid: IsEnough is false.
  explicit Cost(const Value& price);
  static Cost OfDiamonds(const Value& count);  // bound diamonds pay, too
  static Value FirstOf(const Value& price);    // for lists of which only the first part counts

  bool IsEnough() const;                                   // of everything
  std::string GetMissing() const;                          // name of the first missing part; "": none
  bool LacksDiamonds() const;                              // the first missing part is diamonds
  std::optional<int64_t> GetDiamonds(int64_t each) const;  // for missing parts; none: not all are sold
  std::string GetText() const;                             // "强化石 3/10", with colours
  // With the currency's picture: "◆500", red if the role has too little.
  std::string GetPrice(bool colored = true) const;

  // Calls `send`, or tells the player what is missing, and offers to recharge if that is diamonds. Ignores presses for the same price until
  // the server has answered, and those that would pay money for what he can't have read yet, such as another price under a double tap. Only
  // the page knows when it shows another price: the button needs Node::SetMeaning then. Upgrades use UpgradeLine instead.
  // `goods`: the number of what is bought, where others beside it may cost the same. A press on these counts before the answer, too, and who
  // buys more of the same needn't pause.
  void Send(const std::function<void()>& send, int64_t goods = 0) const;
  // A request that brings other prices, or other goods to the places by which the server knows them: Send ignores presses until its answer.
  static void SendRefresh(const std::function<void()>& refresh);

  // Helps the player to get the first missing part: opens the recharge, a shop that sells it, or its other ways, or else only tells that it
  // is missing. Does nothing if nothing is missing.
  void OfferMissing() const;
  // Explains that only unbound diamonds pay, if these are missing and the role has bound ones; else "".
  std::string GetBoundNote() const;

  std::vector<Part> parts;

 private:
  const Part* FindMissing() const;
};
