// The prizes that players have won in a lottery. The handler keeps the log, and any list shows it:
//
//   DrawLog log{30};                                         // keeps the newest 30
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

  std::string GetLink() const;  // a link to the item's tip, with its name and the count
};

class DrawLog {
 public:
  enum Mode { New = 1, All = 2 };          // New is added in front, All replaces the log
  enum Order { NewestFirst, NewestLast };  // in a message with several
  explicit DrawLog(size_t most, Order order = NewestFirst) : most_(most), order_(order) {}

  void Add(int mode, const std::vector<Win>& wins);
  const std::deque<Win>& GetWins() const { return wins_; }  // the newest first

  // For a DrawLogRow each. The format gets the colour, the player and the item; without a colour only the
  // item.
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
