// Of some things a role buys no more than it can use. Whoever knows says it in its own folder:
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
    std::function<int64_t()> most = nullptr;  // that are of use now; the dialog begins with them
    std::function<std::string(int64_t count)> refusal = nullptr;  // why not so many; "": they may be bought
  };
  explicit BuyLimit(Config config) { All().push_back(std::move(config)); }

  static std::optional<int64_t> GetMost(int item_id);
  static std::string GetRefusal(int item_id, int64_t count);

 private:
  static std::vector<Config>& All() {
    static std::vector<Config> all;
    return all;
  }
};
