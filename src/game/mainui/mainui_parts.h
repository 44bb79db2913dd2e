// The smaller parts of the main interface.
#pragma once
#include <set>

#include "game/mainui/mainui_part.h"

// The map around the role.
class MainuiMap : public MainuiPart {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;

 private:
  void LoadMap(int scene_id);
  void ShowMap();
  void OnMove(int x, int y);
  void ShowPlace(const std::string& place);
  Ref<XImage> map_, role_;
};

// The quest panel. A tap on a quest continues it.
class MainuiTaskPanel : public MainuiPart {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;

 private:
  class Cell;
  Own<ListView> list_;
  int main_quest_ = 0;
};

// The latest lines of the chat. A tap opens it.
class MainuiChat : public MainuiPart {
 public:
  static constexpr float height = 106;
  static float GetHeight() { return height; }
  void CreateChildCallBack() override;
  void OnFlush() override;
  void OnResize() override;

 private:
  static constexpr int kLines = 3;
  void FlushSoon();
  Rect place_;  // on wide screens
  int flush_timer_ = 0;
  std::set<int> unread_;  // channels
};

class MainuiExpBar : public MainuiPart {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;
  void OnResize() override;

 private:
  Own<ProgressBar> bar_;
};

// Fills while the role collects, digs or opens something.
class MainuiTimeBar : public MainuiPart {
 public:
  void CreateChildCallBack() override;
  using Done = std::shared_ptr<Fn<void()>>;
  void ShowTime(double seconds, Done done);  // 0: interrupted

 private:
  Own<ProgressBar> bar_;
};
