// Limits how many of an item the role can buy in the dialog for a single item (game/shop/quick_buy.cpp), as more would be of no use. Pages
// of shops don't ask it. The limit is set in the folder of the item's feature:
//
//   static const BuyLimit tokens{{.is_for = [](int item_id) { return item_id == kToken; },
//                                 .refusal = [](int64_t count) { return Points() + 10 * count > 100 ? L("Boss.Tip45") : ""; }}};
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

class BuyLimit {
 public:
  struct Config {
    std::function<bool(int item_id)> is_for;
    std::function<int64_t()> most = nullptr;  // the useful number, with which the dialog begins
    std::function<std::string(int64_t count)> refusal = nullptr;  // the reason against so many; "": allowed
    bool by_one = false;  // the dialog has no buttons that change the number by ten
  };
  explicit BuyLimit(Config config) { All().push_back(std::move(config)); }

  static std::optional<int64_t> GetMost(int item_id);
  static std::string GetRefusal(int item_id, int64_t count);
  static bool IsByOne(int item_id);

 private:
  static std::vector<Config>& All() {
    static std::vector<Config> all;
    return all;
  }
};
