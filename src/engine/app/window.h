// A window with an OpenGL ES context, on the screen or off it.
#pragma once
#include <string>

#include "engine/base/geometry.h"

struct SDL_Window;

class Window {
 public:
  // Off-screen also where there is no display. `fits`: maximised if the screen is smaller. Throws when there is no OpenGL ES at all.
  Window(const std::string& title, Size pixels, bool visible, bool fits);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  Size GetPixels() const;
  void SetPixels(Size pixels);
  void Swap();
  bool IsVisible() const { return visible_; }
  bool IsMinimized() const;

 private:
  void Open(Size pixels);

  std::string title_;
  bool visible_;
  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
};
