// Mixins for windows that need no class of their own: VIEW("XinMo", ClosesWithScene<BigWindow>).
#pragma once
#include "game/scene/api.h"
#include "ui/base_view.h"

// Opens on the first tab with a red dot.
template <class Window>
class StartsAtRedDot : public Window {
 protected:
  int GetDefaultSelect() override { return this->GetFirstToDo(); }
};

// Closes when the scene changes.
template <class Window>
class ClosesWithScene : public Window {
 public:
  void Init() override {
    Window::Init();
    this->Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { this->BaseView::CloseHelper(); });
  }
};
