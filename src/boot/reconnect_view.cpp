/*
 * Lays a dark, touch-catching layer over the view, with a text and moving dots, and counts the
 * seconds it stays. Open builds the layer and schedules Step on it, so the counting belongs to the
 * layer. A set layout_net_unstable_ is what marks the overlay as open: a second Open or Close
 * changes nothing.
 */
#include "boot/reconnect_view.h"

#include "boot/main_loader.h"
#include "core/global_events.h"
#include "core/process.h"
#include "engine/app/app.h"
#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "engine/text/text.h"
#include "engine/widgets/layout.h"
#include "net/game_net.h"

namespace {
constexpr int kGiveUpAfter = 30, kDots = 4;
}

void ReconnectView::Delete() {
  Close();
  Object::Delete();
}

void ReconnectView::Open() {
  if (layout_net_unstable_) return;
  Size view = Engine::Get<App>().GetViewSize();
  layout_net_unstable_ = XLayout::create(view.width, view.height);
  layout_net_unstable_->setPosition(view.width / 2, view.height / 2);
  layout_net_unstable_->setBackGroundColor({0, 0, 0});
  layout_net_unstable_->setBackGroundColorOpacity(160);
  layout_net_unstable_->setTouchEnabled(true);
  auto add = [&](const char* words, float x) {
    Ref<XText> text = XText::create(words, "", 26);
    text->enableOutline({0, 0, 0});
    text->setPosition(view.width / 2 + x, view.height / 2);
    layout_net_unstable_->addChild(text);
    return text;
  };
  Ref<XText> words = add("自动连接中", 0);
  dots_.clear();
  for (int i = 0; i < kDots; ++i)
    dots_.push_back(add(".", words->getContentSize().width / 2 + 8 + 12 * float(i)));
  for (const Ref<XText>& dot : dots_) dot->setVisible(false);
  seconds_ = 0;
  layout_net_unstable_->schedule(Tie([this] { Step(); }), 1);
  Engine::Get<GameScene>().addChildToRenderGroup(layout_net_unstable_, GRQ_UI_UP);
}

// If the client still loads, as during an update, the loader replaces the overlay, and the role enters by itself all the same.
void ReconnectView::Step() {
  // Gives up on step 31, as 30 still passes. With the loader screen up no disconnect is fired,
  // because the start-up is still under way.
  if (++seconds_ > kGiveUpAfter) {
    SetCache("QUICK_RECONNECT", "false");
    if (!MainLoader::Instance->GetView()) {
      SetCache("IS_RECONNECT_ING", "false");
      Fire(LoginEventType::GAME_SERVER_DISCONNECTED, GameNet::DISCONNECT_REASON_NORMAL, true);
    }
    return Close();
  }
  // Cycles through 0 to 4 visible dots: after 4, (4 + 1) % 5 gives 0.
  shown_ = (shown_ + 1) % (kDots + 1);
  for (int i = 0; i < kDots; ++i) dots_[i]->setVisible(i < shown_);
}

void ReconnectView::Close() {
  if (!layout_net_unstable_) return;
  layout_net_unstable_->removeFromParent();
  layout_net_unstable_ = nullptr;
}
