// A mark on an arena's button of the main interface, while the player waits for a match. Two arenas may share a button, which keeps the
// mark until neither waits:
//
//   mark = New<MatchingMark>(std::vector<std::string>{"Cross5V5", "CrossMatch"});  // the first visible button
//   mark->Set(true);
#pragma once
#include "core/listed.h"
#include "ui/feature.h"

class MatchingMark : public Listed<MatchingMark, Feature> {
 public:
  explicit MatchingMark(std::vector<std::string> buttons) : buttons_(std::move(buttons)) {}
  void Set(bool waits);

 private:
  XNode* FindButton() const;
  const std::vector<std::string> buttons_;
  Node marked_;  // the button, which may be hidden when the player no longer waits
  bool waits_ = false;
};
