// Habits of windows, for such as have nothing else of their own: VIEW("XinMo", OfScene<BigWindow>).
#pragma once
#include "game/scene/api.h"
#include "ui/base_view.h"

// The first tab that calls for the player opens.
template <class Window>
class CallsFirst : public Window {
 protected:
  int GetDefaultSelect() override { return this->GetFirstToDo(); }
};

// It closes on the way to another scene.
template <class Window>
class OfScene : public Window {
 public:
  void Init() override {
    Window::Init();
    this->Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { this->BaseView::CloseHelper(); });
  }
};
