#include "boot/connection_view.h"

#include "core/color_def.h"
#include "engine/app/app.h"
#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "engine/widgets/image.h"
#include "game/role/api.h"
#include "net/game_net.h"

namespace {
constexpr Color3B kTitle{255, 220, 59}, kText{237, 217, 178};
constexpr float kWidth = 480, kHeight = 216;
}  // namespace

void ConnectionView::Init() {
  Object::Init();
  Size view = Engine::Get<App>().GetViewSize();
  layout_ = XLayout::create(kWidth, kHeight);
  const Point centre{view.width / 2, view.height * 0.44f};  // below the moon
  layout_->setPosition(centre);
  Engine::Get<GameScene>().addChildToRenderGroup(layout_, GRQ_UI);
  auto ground = XImage::create("res/xui/login/login_bg.jpg", false);
  ground->setContentWH(view.width, view.height);
  ground->setPosition(kWidth / 2, kHeight / 2 + view.height / 2 - centre.y);
  layout_->addChild(ground);
  auto frame = XImage::create9Sprite("res/xui/common/frame.png");
  frame->setContentWH(kWidth, kHeight);
  frame->setPosition(kWidth / 2, kHeight / 2);
  layout_->addChild(frame);
  Ref<XText> title = AddText("游戏服务器", 30, kTitle, 160);
  title->setFontName("res/fonts/title.ttf");
  title->setLetterSpace(8);
  address_ = AddText("", 22, kText, 100);
  state_ = AddText("", 18, kText, 56);
  layout_->schedule(Tie([this] { Flush(); }), 0.1f);
  Flush();
}

void ConnectionView::Delete() {
  layout_->removeFromParent();
  Object::Delete();
}

Ref<XText> ConnectionView::AddText(const std::string& words, float size, Color3B color, float y) {
  Ref<XText> text = XText::create(words, "", size);
  text->setColor(color);
  text->setPosition(kWidth / 2, y);
  layout_->addChild(text);
  return text;
}

void ConnectionView::Flush() {
  layout_->setVisible(RoleApi::GetRoleLevel() == 0);  // then there is a scene to see
  const GameNet& net = *GameNet::Instance;
  address_->setString(net.GetGameServerAddress());
  const bool up = net.IsGameServerConnected(), connecting = net.IsGameServerInAsyncConnect();
  state_->setString(up ? "已连接" : connecting ? "正在连接 ..." : "未连接");
  state_->setColor(up ? COLOR3B::GREEN : connecting ? kText : COLOR3B::RED);
}
