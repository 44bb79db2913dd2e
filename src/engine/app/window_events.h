// What happens in the window, in the words of those who wait for it: touches, keys, the mouse, typed text.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/render/viewport.h"

struct SDL_KeyboardEvent;
struct SDL_TouchFingerEvent;
union SDL_Event;

class WindowEvents {
 public:
  void Handle(const SDL_Event& event, const Viewport& viewport);
  // Starts and stops the input method with the box that is edited, and keeps its list of candidates beside
  // it.
  void FollowTextInput(const Viewport& viewport);

 private:
  void Key(const SDL_KeyboardEvent& event);
  void Finger(const SDL_TouchFingerEvent& event, const Viewport& viewport);

  std::vector<int> keys_;         // whose press was told
  std::vector<int64_t> fingers_;  // their touch ids count from 1; the mouse is 0
  Rect caret_;
};
