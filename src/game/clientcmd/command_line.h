// The line for "@" commands above all windows. Keys write into it; text that they can't write goes into the box above it.
#pragma once
#include "feature.h"

class CommandLine : public Feature {
 public:
  void Delete() override;
  void Switch();  // shows or hides it, empty
  bool IsShown() const { return GMShow_; }
  void DoGmKey(int key);
  void Paste(const std::string& text);

 private:
  void Build();
  void Redraw();
  void SetLine(const std::u32string& line);
  void Submit();
  void TurnHistory(int by);
  static void RunLine(const std::string& line);

  bool GMShow_ = false;
  Node root_, box_, before_, mark_, after_;
  std::u32string line_ = U"@";
  size_t pointer_pos_ = 1;                           // the cursor; never before the "@"
  std::vector<std::u32string> cache_gm_text_str_t_;  // what was submitted, the newest first
  size_t cache_gm_str_index_ = 0;                    // 0: the line that is being typed
};
