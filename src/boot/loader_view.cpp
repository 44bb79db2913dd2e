#include "boot/loader_view.h"

#include "core/debug.h"
#include "core/platform_adapter.h"
#include "core/process.h"
#include "engine/app/app.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/input.h"

namespace {

constexpr double kTotal = 100;  // the weight of a full bar
constexpr float kBarWidth = 880, kBarHeight = 20, kNoteY = 40, kBarY = 80, kRepairY = 108, kDownloadY = 134,
                kRetryY = 210;
constexpr Color3B kLightYellow{237, 217, 178}, kGreen{72, 235, 0};

// Deletes the installed updates, as they may be broken. The next start fetches them again.
void Repair() {
  UtilEx::removeFile(UtilEx::getDataPath() + "main/");
  UtilEx::removeFile(UtilEx::getDataPath() + "temp/");
  ReStart();
}

}  // namespace

void LoaderView::Init() {
  Object::Init();
  Log("loader_view:Create");
  Build();
  ListenToBackKey();
}

void LoaderView::Delete() {
  Log("loader_view:Destroy");
  if (view_) view_->Stop();
  view_ = nullptr;
  lo_scene_->removeFromParent();
  Object::Delete();
}

void LoaderView::Build() {
  Size size = Engine::Get<App>().GetViewSize();
  lo_scene_ = XLayout::create(size.width, size.height);
  lo_scene_->setPosition(size.width / 2, size.height / 2);
  auto add = [this](Ref<XNode> node, Point at, Size node_size) {
    node->setPosition(at);
    node->setContentWH(node_size.width, node_size.height);
    lo_scene_->addChild(node);
  };
  Point bar{size.width / 2, kBarY};
  add(XImage::create("res/xui/login/login_bg.jpg", false), {size.width / 2, size.height / 2}, size);
  add(XImage::create9Sprite("res/xui/login/loading.png"), bar, {kBarWidth + 4, kBarHeight + 4});
  pg_loading_ = XLoadingBar::create("res/xui/login/loading_progress.png");
  pg_loading_->setScale9Enabled(true);
  add(pg_loading_, bar, {kBarWidth, kBarHeight});

  sp_tail_ = AnimateSprite::create("res/effect_ui/990.png", "effect_ui_990", AnimateSprite::kEndless, 0.17f);
  lo_scene_->addChild(sp_tail_);
  ShowPercent(0);

  lb_note_ = AddText("", kNoteY);
  lb_repair_ = AddText("多次启动失败后可点击尝试修复游戏(消耗流量)", kRepairY);
  lb_repair_->setColor(kGreen);
  lb_repair_->setUnderline(true);
  lb_repair_->setTouchEnabled(true);
  lb_repair_->addClickEventListener([](XWidget*) { Repair(); });
  lb_repair_->setVisible(false);
  btn_retry_ = XButton::create("res/xui/common_btn/ty_btn_1.png");
  btn_retry_->setTitleText("重试");
  btn_retry_->addClickEventListener([this](XWidget*) { retry_(); });
  btn_retry_->setVisible(false);
  add(btn_retry_, {size.width / 2, kRetryY}, {160, 50});
  BuildDownload();
  Engine::Get<GameScene>().addChildToRenderGroup(lo_scene_, GRQ_UI_UP);
}

Ref<XText> LoaderView::AddText(const std::string& words, float y) {
  Ref<XText> text = XText::create(words, "", 18);
  text->setColor(kLightYellow);
  text->enableOutline({0, 0, 0});
  text->setPosition(lo_scene_->getContentSize().width / 2, y);
  lo_scene_->addChild(text);
  return text;
}

void LoaderView::BuildDownload() {
  download_ = XLayout::create(kBarWidth, 24);
  download_->setPosition(lo_scene_->getContentSize().width / 2, kDownloadY);
  lo_scene_->addChild(download_);
  float x = kBarWidth / 6;
  for (const char* label : {"下载速度：", "当前更新：", "总进度："}) {
    for (bool is_label : {true, false}) {
      Ref<XText> text = AddText(is_label ? label : "", 12);
      text->removeFromParent(false);
      text->setAnchorPoint(is_label ? 1 : 0, 0.5f);
      text->setPositionX(x);
      download_->addChild(text);
      if (!is_label) download_values_.push_back(text);
    }
    x += kBarWidth / 3;
  }
  HideDownload();
}

void LoaderView::ShowRetry(Fn<void()> retry) {
  retry_ = std::move(retry);
  btn_retry_->setVisible(bool(retry_));
}

void LoaderView::ShowDownload(const std::string& speed, const std::string& sizes,
                              const std::string& percent) {
  download_values_[0]->setString(speed);
  download_values_[1]->setString(sizes);
  download_values_[2]->setString(percent);
  download_->setVisible(true);
}

void LoaderView::ListenToBackKey() {
  Ref<XLayer> layer = XLayer::create();
  layer->addKeyListener(Tie([](int code, KeyEventType kind) {
    if (code == kBackKey && kind == KeyEventType::Released) PlatformAdapter::OpenExitDialog();
  }));
  lo_scene_->addChild(layer);
}

// --- progress ---

void LoaderView::Update(double) {
  lo_scene_->setVisible(GetCache("QUICK_RECONNECT") != "true");  // the reconnect overlay replaces it
  if (view_) view_->Update();
  if (pg_loading_->getPercent() < target_) ShowPercent(float(target_));
}

void LoaderView::ShowPercent(float percent) {
  pg_loading_->setPercent(percent);
  float left = (lo_scene_->getContentSize().width - kBarWidth) / 2;
  sp_tail_->setPosition(left + kBarWidth * percent / 100, kBarY);
}

void LoaderView::StartTask(LoaderTask* task) {
  if (!view_) view_ = MakeTaskView(task, *this);
}

void LoaderView::StopTask(LoaderTask*) {
  if (view_) view_->Stop();
  view_ = nullptr;
}

void LoaderView::SetProgWeight(const std::string& segment, double weight) {
  if (weight <= 0)
    prog_list_.erase(segment);
  else
    prog_list_[segment].w = weight;
  UpdateProgress();
}

void LoaderView::SetProgPosition(const std::string& segment, double position) {
  auto found = prog_list_.find(segment);
  if (found != prog_list_.end()) found->second.p = position;
  UpdateProgress();
}

double LoaderView::GetProgressLeftW() const {
  double left = kTotal;
  for (auto& [name, segment] : prog_list_) left -= segment.w;
  return left;
}

void LoaderView::UpdateProgress() {
  double done = 0;
  for (auto& [name, segment] : prog_list_) done += segment.w * segment.p;
  target_ = std::max(target_, done / kTotal * 100);
}
