// The window and the frame loop. Reached with Engine::Get<App>().
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/render/picture.h"
#include "engine/render/viewport.h"

class Gpu;
class Renderer;
class Window;
class WindowEvents;
class XText;

// How the design is fitted into a frame of another shape.
enum class ResolutionPolicy {
  ShowAll,      // all of it shows, with black at two sides
  FixedHeight,  // its height holds; the width follows the frame
};

class App {
 public:
  App();
  ~App();

  // Without Options::gpu there is no window, but these functions work all the same.
  void MakeWindow(const std::string& title, float width, float height);  // the options may give another size
  bool HasWindow() const { return viewport_.frame.width > 0; }
  // A restart passes the window of the old engine on to the new one. UseWindow ignores null.
  std::shared_ptr<Window> GetWindow() const { return window_; }
  void UseWindow(std::shared_ptr<Window> window);
  bool IsMinimized() const;                              // then frames are rare, and empty
  Size GetFrameSize() const { return viewport_.frame; }  // in pixels
  void SetFrameSize(float width, float height);
  // Called when the frame size has changed: the player has resized the window, folded the phone or split its
  // screen. The picture is only scaled until SetDesignSize is called again.
  void SetResizeHandler(std::function<void()> handler) { resized_ = std::move(handler); }
  void SetDesignSize(float width, float height, ResolutionPolicy policy);
  Size GetViewSize() const { return viewport_.view; }  // visible area, in screen points

  struct Handlers {
    std::function<void(double elapsed)> update;
    std::function<void()> stop, enter_background, enter_foreground, memory_warning, graphics_lost;
  };
  void SetHandlers(Handlers handlers) { handlers_ = std::move(handlers); }
  void SetFrameInterval(double seconds) { interval_ = seconds; }
  void StartAnimation() { animates_ = true; }
  void StopAnimation() { animates_ = false; }  // no more frames, only events
  void ShowStatistics(bool show);              // frame rate, draw calls and quads, in a corner
  // Can be called anywhere. They take effect after the frame and the `stop` handler.
  void Restart() { next_ = Next::Restart; }
  void End() { next_ = Next::End; }

  enum class Next { Frame, Restart, End };
  Next GetNext() const { return next_; }
  Next Run();                               // runs frames until Restart or End was called
  Next RunFrame(double elapsed);            // posted calls, events, update, actions, picture
  Image ReadFrame();                        // the current picture; empty without a GPU
  bool SaveFrame(const std::string& path);  // as PNG
  const Renderer& GetRenderer() const { return *renderer_; }

 private:
  void PollEvents();
  void WaitForFrame();
  void Draw(bool in_time);
  void UpdateStatistics();

  Viewport viewport_;
  Size design_;
  ResolutionPolicy policy_ = ResolutionPolicy::ShowAll;
  Handlers handlers_;
  std::function<void()> resized_;
  Next next_ = Next::Frame;
  bool animates_ = true;
  double interval_ = 1 / 60.0, frame_due_ = 0;
  std::shared_ptr<Window> window_;
  std::unique_ptr<WindowEvents> events_;
  std::unique_ptr<Gpu> gpu_;
  std::unique_ptr<Renderer> renderer_;
  Ref<XText> statistics_;  // null: not shown
  int frames_ = 0;         // since `counted_`
  double counted_ = 0;
};
