// Who has won what in a lottery, as the server tells it. The handler keeps the log, and any list shows it:
//
//   DrawLog log{30};                                         // of so many
//   RegisterProtocol(kLog, [this](int mode, const List<WheelWin>& told) {
//     std::vector<Win> wins;
//     for (const auto& [player, id, type, count] : told) wins.push_back({player, id, type, count});
//     log.Add(mode, wins);
//   });
//   ...
//   list = CreateListView("phLog", "phLogCell", ClassOf<DrawLogRow>());    // phLogCell has a richLog
//   list->SetDataList(cc->log.GetTexts(L("Dream.LogTxt"), COLORSTR::BLUE));
#pragma once
#include <deque>
#include <string>
#include <vector>

#include "ui/list/base_render.h"

struct Win {
  std::string player;
  int id = 0, type = 0;  // a type above 0: money and the like, see tagAwardType
  int64_t count = 1;

  std::string GetLink() const;  // the item's name, which opens its tip, and how many there are of it
};

class DrawLog {
 public:
  enum Mode { New = 1, All = 2 };          // they are added in front, or take the place of what was there
  enum Order { NewestFirst, NewestLast };  // of those that come all at once
  explicit DrawLog(size_t most, Order order = NewestFirst) : most_(most), order_(order) {}

  void Add(int mode, const std::vector<Win>& wins);
  const std::deque<Win>& GetWins() const { return wins_; }  // the newest first

  // For a DrawLogRow each. The format gets the color, the player and the item; without a color only the item.
  Value GetTexts(const std::string& format, std::string_view color = {}) const;

 private:
  size_t most_;
  Order order_;
  std::deque<Win> wins_;
};

class DrawLogRow : public BaseRender {
  void OnFlush() override;
  bool CanSelect() const override { return false; }
};
