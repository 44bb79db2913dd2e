/*
 * Runs the frame loop and owns the window, the GPU and the renderer. Run waits for the next
 * frame's time and calls RunFrame until Restart or End has set `next_`. A frame passes from posted
 * calls and events through the updates to Draw, which fills the renderer and hands it to the GPU.
 * `viewport_` links the parts: window and design size set it, event handling and drawing read it.
 * Without a window the same steps run, but there are no events to poll and nothing is submitted or
 * swapped.
 */
#include "engine/app/app.h"

#include <SDL.h>

#include <thread>

#include "engine/app/window.h"
#include "engine/app/window_events.h"
#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/render/animate_sprite.h"
#include "engine/render/gpu.h"
#include "engine/render/image_file.h"
#include "engine/render/pictures.h"
#include "engine/render/renderer.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/scheduler.h"
#include "engine/scene/touch.h"
#include "engine/text/text.h"

namespace {

template <class F, class... A>
void Call(const F& handler, A... arguments) {
  if (handler) Guard(handler, arguments...);
}

}  // namespace

App::App() : events_(std::make_unique<WindowEvents>()), renderer_(std::make_unique<Renderer>()) {}
// Defined here because unique_ptr needs the complete classes to delete them, and app.h only
// declares them.
App::~App() = default;

void App::MakeWindow(const std::string& title, float width, float height) {
  const auto& options = Engine::Instance->GetOptions();
  Size frame{std::floor(width), std::floor(height)};
  const bool is_asked = options.frame_width > 0;
  if (is_asked) frame = {float(options.frame_width), float(options.frame_height)};
  gpu_.reset();  // while its context is the current one
  window_.reset();
  if (options.gpu) return UseWindow(std::make_shared<Window>(title, frame, options.visible, !is_asked));
  // Without a window the viewport still gets the size, so HasWindow and the layout work.
  viewport_ = Viewport(frame, frame);
}

// Sets the visible area back to the window's pixels, so SetDesignSize has to be called after it.
void App::UseWindow(std::shared_ptr<Window> window) {
  if (!window) return;
  window_ = std::move(window);
  gpu_ = std::make_unique<Gpu>();
  constexpr int kForSoftware = 3;  // fewer would take more memory for draw calls
  renderer_->most_pages = Gpu::IsSoftware() ? kForSoftware : Batch::kPages;
  viewport_ = Viewport(window_->GetPixels(), window_->GetPixels());
}

bool App::IsMinimized() const { return window_ && window_->IsMinimized(); }

void App::SetFrameSize(float width, float height) {
  viewport_.frame = {width, height};
  if (window_) window_->SetPixels(viewport_.frame);
  // Fits the design into the new frame; a width of 0 means that none was set yet.
  if (design_.width > 0) SetDesignSize(design_.width, design_.height, policy_);
  Call(resized_);
}

void App::SetDesignSize(float width, float height, ResolutionPolicy policy) {
  const Size frame = viewport_.frame;
  // Keeps the size as asked for, before FixedHeight changes the width, so that SetFrameSize can
  // fit it again. A design of 960 x 640 in a frame of 1600 x 800 shows 1280 x 640.
  design_ = {width, height};
  policy_ = policy;
  if (policy == ResolutionPolicy::FixedHeight) width = height * frame.width / frame.height;
  viewport_ = Viewport(frame, {width, height});
}

App::Next App::Run() {
  double last = XCommon::getHighPrecisionTime();
  while (next_ == Next::Frame) {
    WaitForFrame();
    if (!animates_) {
      PollEvents();
      continue;  // the next frame's `elapsed` includes this time
    }
    const double now = XCommon::getHighPrecisionTime();
    RunFrame(now - last);
    // If the events stopped the animation, RunFrame returned before the update. `last` then stays,
    // so that the next update gets this time too.
    if (animates_) last = now;
  }
  Call(handlers_.stop);
  return next_;
}

App::Next App::RunFrame(double elapsed) {
  Engine::Instance->RunPosted();  // before input, as buttons ignore presses while they wait for an answer
  PollEvents();
  if (!animates_) return next_;  // the app has just gone to the background
  Call(handlers_.update, elapsed);
  Engine::Get<Scheduler>().Update(float(elapsed));
  Engine::Get<Animations>().Update(elapsed);
  Draw(true);
  if (window_ && !IsMinimized()) window_->Swap();  // can take a second while nobody sees the window
  return next_;
}

// Frames keep to their interval on average, so that one that took long doesn't delay those after it.
void App::WaitForFrame() {
  constexpr double kClose = 0.002;  // seconds; vsync does the rest
  constexpr double kUnseen = 1 / 20.0;
  const double now = XCommon::getHighPrecisionTime(), interval = IsMinimized() ? kUnseen : interval_;
  if (frame_due_ - now > kClose) std::this_thread::sleep_for(std::chrono::duration<double>(frame_due_ - now));
  // With an interval of 10 ms and a frame due at 100, a start at 104 still makes the next one due
  // at 110. A start at 150 makes it 150: a delay of more than one interval is dropped instead of
  // being made up with a burst of frames.
  frame_due_ = std::max(frame_due_, now - interval) + interval;
}

void App::PollEvents() {
  if (!window_) return;
  events_->Update(viewport_);
  for (SDL_Event event; SDL_PollEvent(&event);) {
    switch (event.type) {
      case SDL_QUIT: End(); break;
      case SDL_APP_DIDENTERBACKGROUND:
        Engine::Get<TouchRouter>().CancelAll();
        return Call(handlers_.enter_background);  // the next event may be the return, after a long pause
      case SDL_APP_WILLENTERFOREGROUND: Call(handlers_.enter_foreground); break;
      case SDL_APP_LOWMEMORY: Call(handlers_.memory_warning); break;
      case SDL_RENDER_DEVICE_RESET:  // phones may take all textures away in the background
        // Until UseWindow makes a new one, Draw only fills the renderer and ReadFrame gives an
        // empty image.
        gpu_ = nullptr;
        Call(handlers_.graphics_lost);
        break;
      case SDL_WINDOWEVENT:
        // A width of 0 is ignored, so the viewport keeps its last usable size.
        if (event.window.event != SDL_WINDOWEVENT_SIZE_CHANGED || event.window.data1 <= 0) break;
        // Only the frame changes; the visible area stays until the handler sets the design size
        // again.
        viewport_ = Viewport(window_->GetPixels(), viewport_.view);
        Call(resized_);
        break;
      default: events_->Handle(event, viewport_);
    }
  }
}

// `in_time` is true for frames of the loop and false for ReadFrame, which therefore gets a full
// picture even while the window is minimized.
void App::Draw(bool in_time) {
  renderer_->Begin(viewport_.view, viewport_.pixels, in_time);
  Engine::Get<GameScene>().Visit(*renderer_, {}, {}, DrawMode::Normal);
  if (statistics_) UpdateStatistics();
  if (in_time && IsMinimized()) renderer_->Begin(viewport_.view, viewport_.pixels);  // empties it
  if (gpu_) gpu_->Submit(*renderer_, Engine::Get<Pictures>().GetPages(), viewport_);
}

void App::ShowStatistics(bool show) {
  statistics_ = show ? XText::create("", "", 16) : nullptr;
  if (!show) return;
  statistics_->setAnchorPoint(0, 0);
  statistics_->setPosition(8, 8);
  statistics_->enableOutline({0, 0, 0});
}

void App::UpdateStatistics() {
  const double now = XCommon::getHighPrecisionTime();
  ++frames_;
  // Averages over at least half a second: 30 frames in 0.5 s show as 60 fps.
  if (now - counted_ >= 0.5) {
    // Read before the text itself is visited, so the counts leave it out. A quad has 4 vertices.
    statistics_->setString(std::to_string(std::lround(frames_ / (now - counted_))) + " fps  " +
                           std::to_string(renderer_->GetBatches().size()) + " draw calls  " +
                           std::to_string(renderer_->GetVertices().size() / 4) + " quads");
    frames_ = 0;
    counted_ = now;
  }
  statistics_->Visit(*renderer_, {}, {}, DrawMode::Normal);
}

Image App::ReadFrame() {
  if (!gpu_) return {};
  Draw(false);  // the frame can't be read once it was swapped
  return gpu_->Read(viewport_);
}

// Without a picture it returns false and writes no file.
bool App::SaveFrame(const std::string& path) {
  Image frame = ReadFrame();
  return !frame.Empty() && WritePng(path, frame);
}
