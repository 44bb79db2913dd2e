// Translates SDL events for the engine: touches, keys, mouse, typed text and tilt.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/render/viewport.h"

struct SDL_KeyboardEvent;
struct SDL_TouchFingerEvent;
struct _SDL_Sensor;
typedef _SDL_Sensor SDL_Sensor;
union SDL_Event;

class WindowEvents {
 public:
  ~WindowEvents();
  void Handle(const SDL_Event& event, const Viewport& viewport);
  void Update(const Viewport& viewport);  // once a frame: starts text input and the tilt sensor if needed

 private:
  void Key(const SDL_KeyboardEvent& event);
  void Finger(const SDL_TouchFingerEvent& event, const Viewport& viewport);
  void UpdateTextInput(const Viewport& viewport);
  static void PlaceInputMethod(const Rect& caret, const Viewport& viewport);
  void OpenTilt();

  std::vector<int> keys_;         // pressed keys, without those typed into a text box
  std::vector<int64_t> fingers_;  // their touch ids count from 1; the mouse is 0
  Rect caret_;
  bool types_ = false;        // the input method was started for a box
  bool closes_ = false;       // the next frame ends the editing
  bool is_shortcut_ = false;  // the next text belongs to it: other alphabets are typed with Ctrl, too
  SDL_Sensor* tilt_ = nullptr;
  double tilted_ = 0;  // time of the last tilt event
};
