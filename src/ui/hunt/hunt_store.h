// The store of a lottery: items stay on the server until the player takes them, and there is little room. The handler of the lottery owns
// it, and sends all draws through it:
//
//   store = New<HuntStore>(HuntStore::Config{
//       .room = [] { return int(Cfg("ShenwenDmConfig")["magGird"].Int()); },
//       .comes_first = &ComesFirst,
//       .take = [this](const Series& item) { SendGetStoreItem(item); },
//       .from = EquipTip::FROM_GOD_GRAIN_STORE,
//       .views = {"GodGrainStore"}, .remind = "GodGrainStore"});
//   store->SetList(items);  // and Remove, SetCount, as the server tells
//
// A HuntStoreView on the nodes of any page or window shows it:
//
//   phGrid             its items, on pages; a press opens the tip, which offers to take the item
//   btnPage1...        one for each page, with btnPrev and btnNext
//   labRoom            "35/200"
//   btnSort btnTake    puts them in order; takes them all
#pragma once
#include "core/listed.h"
#include "game/tip/types.h"
#include "net/common_reader.h"
#include "net/game_net.h"
#include "ui/grid/base_grid.h"

class HuntStore : public Listed<HuntStore, Feature> {
 public:
  struct Config {
    std::function<int()> room;  // for so many items; a stack counts as one
    std::function<bool(const ItemPtr& a, const ItemPtr& b)> comes_first;  // a before b, when they are sorted
    std::function<void(const Series& item)> take;                         // Series(): all
    EquipTip::FromView from;                                              // of its tips
    std::vector<std::string> views;                                       // that show it, by their keys
    Name remind, cond;                                                    // red dot while it isn't empty
  };
  explicit HuntStore(Config config) : config_(std::move(config)) {}
  void Init() override;
  const Config& GetConfig() const { return config_; }
  static HuntStore* OfTip(EquipTip::FromView from);

  const std::vector<ItemPtr>& GetItems() const { return items_; }
  bool HasRoom(int draws) const { return draws <= config_.room() - int(items_.size()); }
  // Sends a draw. Ignores presses until the server has answered.
  void Send(const std::function<void()>& send) { due_.Watch(send); }
  // The same, if the keys and the room are enough. False: nothing was sent.
  bool Draw(int draws, const Value& price, const std::function<void()>& send);

  // --- what the server says ---
  void SetList(std::vector<ItemPtr> items);
  void Remove(const std::vector<Series>& items);
  void SetCount(const Series& item, int64_t count);

  void Sort();

 private:
  void OnChange();

  Config config_;
  std::vector<ItemPtr> items_;
  GameNet::Request due_;
};

class HuntStoreView : public Feature {
 public:
  // `columns` and `rows` on a page of the grid.
  HuntStoreView(Panel* page, HuntStore* store, int columns, int rows)
      : page_(page), store_(store), columns_(columns), rows_(rows) {}
  void Init() override;
  void Flush();

 private:
  void ShowPage();
  void Turn(int by);

  Panel* page_;
  HuntStore* store_;
  const int columns_, rows_;
  Own<BaseGrid> grid_;
};
