/*
 * Draws short notices over the UI, in three sorts. Rising notices join a HintColumn, from which
 * the oldest node is taken before a new one is added, and then end by a timed action of their own.
 * Banners wait in queues ordered by priority, and Queue, ShowNext and Roll or Slide form a loop:
 * the action that moves one banner ends by asking ShowNext for the next. Bars share bars_: AddBar
 * enters them there, FindRoom moves a newcomer above those it would overlap, and GetTipsY keeps
 * the tips below them. No banner starts before the first loading event bound in Init.
 */
#include "ui/notice/system_hint.h"

#include "core/game_math.h"
#include "core/global_events.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "ui/api.h"
#include "ui/render_unit.h"
#include "ui/widget/common_action.h"

namespace {

constexpr int kHintZ = COMMON_CONSTS::ZORDER_SYSTEM_HINT;
constexpr RichTextUtil::Style kLabelStyle{.size = 20, .outline_size = 1},
    kBannerStyle{.size = 25, .color = COLOR3B::YELLOW, .outline_size = 1, .links = false};
constexpr Size kBar{826, 42}, kTip{400, 40};
// The room that GetTipsY reserves, in tips. It equals the capacity of top_center_list_, so change
// both together.
constexpr int kTips = 3;
constexpr float kTipRise = 40;

Node AddUi(const Ref<XNode>& node, int z = kHintZ) { return RenderUnit::Instance->AddUi(node, z, z); }

Ref<XRichText> CreateLabel(const std::string& text, const RichTextUtil::Style& style, float most_width = 300,
                           size_t most_lines = 3) {
  auto label = XUI::CreateRichText(0, 0);
  RichTextUtil::ParseRichText(*label, text, style);
  FitText(*label, most_width, most_lines);
  return label;
}

// A line that moves across the screen. Its length is limited, as others wait for its end.
Ref<XRichText> CreateLine(std::string text, const RichTextUtil::Style& style) {
  // At the speed used by Roll, such a line takes (548 + 3000) / 100, about 35 seconds, to pass.
  constexpr float kLongest = 3000;
  std::replace(text.begin(), text.end(), '\n', ' ');
  return CreateLabel(text, style, kLongest, 1);
}

// Fades out after some seconds. Then it is removed, or hidden to be reused.
void FadeLater(const Node& notice, float seconds, bool removes) {
  // Only FloatingLayoutText passes false: its strips have to stay in the tree, because the column
  // hands them out again.
  auto end = removes ? Call([notice] { notice.Remove(); }) : Hide();
  notice.RunAction(Sequence({Wait(seconds), FadeTo(0.5f, 0), end}));
}

}  // namespace

void SystemHint::Init() {
  Object::Init();
  Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, ON(IsLodingFinish));
  Bind(SceneEventType::SCENE_CHANGE_COMPLETE, ON(OnSceneChangeComplete));
}

// --- rising notices ---

void SystemHint::FloatingText(const Node& parent, const std::string& text, float x, float y) {
  if (!parent || text.empty()) return;
  constexpr float DELAYTIME = 2, SIZE = 24, kHeight = 30;
  constexpr size_t QUENESIZE = 3;
  // The column is kept in a field of the parent, so texts push up only others on the same parent.
  // It is optional because its capacity is given when it is first needed.
  auto& text_quene = parent.As()->Field<std::optional<HintColumn>>("text_quene");
  if (!text_quene) text_quene.emplace(QUENESIZE);
  text_quene->TakeOldest().Remove();
  auto label = XUI::CreateText(0, 0, 0, 0, HA_LEFT, text, SIZE, COLOR3B::YELLOW);
  label->enableOutline(COLOR4B::BLACK);
  Node floating = parent.Add(label, 999, 999);
  text_quene->Add(floating, {x, y}, 50, kHeight);
  floating.RunAction(Sequence({Wait(DELAYTIME + 0.5f), Call([floating] { floating.Remove(); })}));
}

void SystemHint::FloatingLabelByNode(const Node& node, const std::string& text, float dx, float dy) {
  if (!node || text.empty()) return;
  auto label = CreateLabel(text, kLabelStyle);
  label->setHorizontalAlignment(HA_CENTER);
  label->setAnchorPoint(0.5f, 0);
  Node floating = AddUi(label);
  constexpr float kRise = 25;
  const Size size = node.GetContentSize(), words = floating.GetContentSize();
  Point from = node.As()->convertToWorldSpace({size.width / 2 + dx, size.height + dy});
  // Keeps the whole label on the screen. std::clamp needs a lower bound that is not above the
  // upper one, so the label must not be wider than the screen.
  from.x = std::clamp(from.x, words.width / 2, GlobalData::screen_w - words.width / 2);
  // Leaves room for the rise as well: on a screen 640 high, a label of 24 starts at 591 at most,
  // and its top ends at 591 + 25 + 24 = 640.
  from.y = std::min(from.y, GlobalData::screen_h - kRise - words.height);
  node.As()->Field<HintColumn>("floating_labels").Add(floating, from, kRise, words.height);
  FadeLater(floating, 2.5f, true);
}

void SystemHint::FloatingLabel(const std::string& text) {
  if (text.empty()) return;
  constexpr float kLine = 30;
  // In effect no limit. The column gets the measured height instead of a fixed one, so a long text
  // pushes older labels up by its full size.
  constexpr size_t kAllLines = 1000;
  bottom_right_list_.TakeOldest().Remove();
  auto label = CreateLabel(text, kLabelStyle, 300, kAllLines);
  label->setAnchorPoint(0, 0);
  Node floating = AddUi(label, -1);
  bottom_right_list_.Add(floating, {50, 20}, kLine, floating.GetContentSize().height + 5);
  FadeLater(floating, 2.5f, true);
}

void SystemHint::FloatingLayoutText(const std::string& text, std::optional<Point> at, Color3B color) {
  Ref<XNode> strip = top_center_list_.TakeOldest().As();
  if (!strip) {
    strip = HintStrip::create(ResPath::GetCommonPanel2("ty_di_tips2"), {140, 8, 49, 15});
    strip->setAnchorPoint(0.5f, 0);
    AddUi(strip);
  }
  // A reused strip may still have its last fade running, which would hide the new text halfway. It
  // may also be hidden and transparent, hence the next two lines.
  strip->stopAllActions();
  strip->setVisible(true);
  strip->setOpacity(255);
  static_cast<HintStrip&>(*strip).SetText(text, {.size = 20, .color = color, .outline_size = 1}, kTip);
  const float height = strip->getContentSize().height;
  // The height must be read after SetText, as it depends on the new text.
  const Point middle = at.value_or(Point{GlobalData::screen_w / 2, GetTipsY(height)});
  // `middle` is the centre of a tip of normal height, but the strip is anchored at its bottom
  // edge, so it starts 20 lower.
  top_center_list_.Add(strip, middle - Point{0, kTip.height / 2}, kTipRise, height);
  FadeLater(strip, 2.5f, false);
}

// The column of tips must not cover the bars above it.
float SystemHint::GetTipsY(float new_tip) const {
  // How far the column reaches above y: the newest tip rises from y - 20 to y + 20, and at least 3
  // * 40 of tips stand on that, which makes 140. Taller tips count with their real height.
  const float column =
      kTipRise - kTip.height / 2 + std::max(kTips * kTip.height, top_center_list_.GetHeight() + new_tip);
  float y = GlobalData::screen_h - 260;
  // Example: a bar 42 high at screen_h - 110 has its lower edge at screen_h - 131, so y drops from
  // screen_h - 260 to screen_h - 271. Bars whose middle is at or below y are ignored, as the
  // column grows upwards.
  for (const Node& bar : bars_)
    if (bar.IsVisible() && bar.GetPosition().y > y)
      y = std::min(y, bar.GetPosition().y - bar.GetContentSize().height / 2 - column);
  return y;
}

void SystemHint::FloatingRichText(int64_t number, const std::string& label, const std::string& number_folder,
                                  const std::string& label_folder) {
  auto rich = XUI::CreateRichText(0, 0);
  auto add = [&](const std::string& folder, const std::string& name) {
    rich->pushBackImage("res/xui/" + folder + "/" + name + ".png");
  };
  add(label_folder, label);
  if (number < 0) add(number_folder, "r_minus");
  // The number is a single picture, not one for each digit: -120 adds r_minus.png and r_120.png,
  // so the folder needs a picture for the value.
  add(number_folder, "r_" + std::to_string(std::abs(number)));
  rich->layoutNow();
  layout_rich_quene_.TakeOldest().Remove();
  constexpr float kRise = 96, kHeight = 32;
  Node floating = AddUi(rich);
  // Room is sought where the rise ends, at 326, and the start lies 96 below that. With a 42 high
  // bar at 326 the end moves to 368 and the start to 272.
  const float y = FindRoom(230 + kRise, kHeight) - kRise;
  layout_rich_quene_.Add(floating, {GlobalData::screen_w / 2, y}, kRise, kHeight);
  FadeLater(floating, 2, true);
}

// --- queued notices ---

void SystemHint::RollingEffect(const std::string& text, int priority, int kind) {
  Queue(layout_str_, {text, priority, kind}, GUNDONGYOUXIAN::TRUNCATION);
}
void SystemHint::AboveChatWindowRollingEffect(const std::string& text, int priority, int kind) {
  Queue(aboveChat_layout_str_, {text, priority, kind}, GUNDONGYOUXIAN::TRUNCATION);
}
void SystemHint::ExploreAllServerBroadcast(const std::string& text, int priority, int kind) {
  Queue(xb_layout_str_, {text, priority, kind}, GUNDONGYOUXIAN::EXPLORE_CATION);
}

void SystemHint::Queue(BannerQueue& queue, BannerQueue::Banner banner, size_t most) {
  auto& banners = queue.banners;
  if (!banner.text.empty()) {
    // Inserting before the first larger number keeps the queue sorted and equal priorities in
    // order of arrival: 1000 added to 0, 1000, 2000 becomes the third.
    auto later = [&](const auto& other) { return other.priority > banner.priority; };
    banners.insert(std::find_if(banners.begin(), banners.end(), later), banner);
    // Drops the last banner, which may be the one just added. The banner on screen has left the
    // list already and doesn't count.
    if (banners.size() > most) banners.pop_back();
  }
  ShowNext(queue);
}

void SystemHint::IsLodingFinish() {
  // Only the first loading event has an effect; later ones find the flag cleared.
  if (!std::exchange(is_loading_, false)) return;
  ShowNext(layout_str_);
  ShowNext(aboveChat_layout_str_);
}

void SystemHint::OnSceneChangeComplete() {
  // Affects waiting banners only. One that is already rolling has left the list and runs to its
  // end.
  std::erase_if(layout_str_.banners, [](const auto& banner) {
    return banner.kind == SYS_MSG_TYPE::SYS_MSG_SPECIAL_SCENE_CENTER_AND_ROLL;
  });
}

void SystemHint::ShowNext(BannerQueue& queue) {
  if (is_loading_ || queue.is_rolling) return;
  // Roll and Slide create a new strip when they find none, so it can go as soon as nothing waits.
  if (queue.banners.empty()) return queue.strip.Remove();
  const std::string text = std::move(queue.banners.front().text);
  queue.banners.erase(queue.banners.begin());
  queue.is_rolling = true;
  // The action keeps a reference to the queue, so `queue` has to be a member of this object and
  // never a local one.
  auto next = Call(Tie([this, &queue] {
    queue.is_rolling = false;
    ShowNext(queue);
  }));
  if (&queue == &xb_layout_str_)
    Slide(queue, text, next);
  else
    Roll(queue, text, next);
}

void SystemHint::Roll(BannerQueue& queue, const std::string& text, Ref<XAction> then) {
  constexpr float kWindow = 548, kSpeed = 100;
  if (!queue.strip) {
    auto strip = XLayout::create(kBar.width, kBar.height);
    const Point middle{kBar.width / 2, kBar.height / 2};
    strip->addChild(XUI::CreateImageViewScale9(middle.x, middle.y, kBar.width, kBar.height,
                                               ResPath::GetCommonPanel2("bg_112")));
    auto window = XUI::CreateLayout(middle.x, middle.y, kWindow, kBar.height);
    window->setClippingEnabled(true);
    window->setName("window");
    strip->addChild(window);
    // The place is chosen only when the strip is created. It stays there while one banner follows
    // another.
    AddBar(strip, &queue == &layout_str_ ? GlobalData::screen_h - 110 : 250);
    queue.strip = strip;
  }
  auto label = CreateLine(text, kBannerStyle);
  label->setAnchorPoint(0, 0.5f);
  label->setPosition(kWindow, kBar.height / 2);
  // The text starts with its left edge at the right border of the window and stops once its right
  // edge has reached the left one. A text 252 wide moves 800, in 8 seconds.
  const float way = kWindow + label->getContentSize().width;
  queue.strip["window"].RemoveAllChildren().Add(label);
  // `then` runs as the last step of the label's own action, and the next Roll removes that label
  // from the window.
  label->runAction(Sequence({MoveBy(way / kSpeed, {-way, 0}), std::move(then)}));
}

void SystemHint::Slide(BannerQueue& queue, const std::string& text, Ref<XAction> then) {
  Ref<HintStrip> strip = queue.strip.As<HintStrip>();
  if (!strip) strip = HintStrip::create(ResPath::GetCommonPanel2("bg_112"));
  strip->setClippingEnabled(true);
  strip->SetText(text, {.size = 25, .color = COLOR3B::YELLOW, .outline_size = 1}, kBar);
  // Called for each banner, since both the height of the chat and that of the strip may have
  // changed.
  AddBar(strip, Mainui::GetChatHeight() + 120);
  queue.strip = strip;
  const float height = strip->getContentSize().height;
  Node label = strip->GetText();
  // SetText has to leave the words at their resting place. They start one strip height below it,
  // where clipping hides them, rise into it, stay 4 seconds and leave at the top: 5 seconds in
  // all.
  label.SetPosition(label.GetPosition() - Point{0, height});
  label.RunAction(Sequence({MoveBy(0.5f, {0, height}), Wait(4), MoveBy(0.5f, {0, height}), std::move(then)}));
}

// Puts the bar at `y`, or higher if others are there.
void SystemHint::AddBar(const Ref<XNode>& bar, float y) {
  // The bar itself is taken out as well, or FindRoom would count its old place as taken and it
  // would climb with every call.
  std::erase_if(bars_, [&](const Node& other) { return !other.GetParent() || other == bar; });
  bar->setPosition(GlobalData::screen_w / 2, FindRoom(y, bar->getContentSize().height));
  if (!bar->getParent()) AddUi(bar);
  bars_.push_back(bar);
}

float SystemHint::FindRoom(float y, float height) const {
  // Positions are middles, so two bars overlap if these are closer than half the sum of the
  // heights. Two bars of 42 at the same y: the second moves up by 42, where they only touch.
  auto is_taken = [&](const Node& bar) {
    return bar.IsVisible() && std::abs(bar.GetPosition().y - y) < (height + bar.GetContentSize().height) / 2;
  };
  while (std::any_of(bars_.begin(), bars_.end(), is_taken)) y += kBar.height;
  return y;
}

// --- single notices ---

void SystemHint::CenterNoticeEffect(const std::string& text) {
  if (text.empty()) return void(center_notice_.StopAllActions().SetVisible(false));
  constexpr Size kNotice{900, 40};
  Ref<HintStrip> strip = center_notice_.As<HintStrip>();
  if (!strip) strip = HintStrip::create(ResPath::GetCommonPanel2("bg_112"));
  strip->SetText(text, {.size = 20, .color = COLOR3B::YELLOW, .outline_size = 1, .links = false}, kNotice);
  AddBar(strip, GlobalData::screen_h - 110);
  center_notice_ = strip;
  // The strip is reused, so the Hide of an earlier notice must be stopped before it cuts this one
  // short.
  center_notice_.StopAllActions().SetVisible(true).SetScale(1.3f).SetOpacity(0).RunAction(
      Sequence({Parallel({FadeTo(0.5f, 255), ScaleTo(0.5f, 1)}), Wait(3), Hide()}));
}

// Uses the lane with the fewest lines, and none behind a banner if possible. The line begins behind the last
// one there, at the same speed, so that they never overlap.
void SystemHint::BarrageEffect(const std::string& text) {
  if (text.empty()) return;
  constexpr int kLanes = 13, kLeast = 100, kMostScreens = 10;
  constexpr float kDistance = 30;
  if (lanes_.empty())
    for (int i = 0; i < kLanes; ++i)
      lanes_.push_back({kDistance * float(i - kLanes / 2), 0, GameMath::Rand(1, 3)});
  auto cost = [&](const Lane& lane) {
    const float y = GlobalData::screen_h / 2 + lane.offset;
    // Pairs compare the flag first and false is less than true, so a lane behind a bar is used
    // only if all are.
    return std::pair(FindRoom(y, kDistance) != y, lane.weight);
  };
  Lane& lane = *std::min_element(lanes_.begin(), lanes_.end(),
                                 [&](const Lane& a, const Lane& b) { return cost(a) < cost(b); });
  // The weight only grows, by a random step, so lines spread over the lanes without a fixed order.
  lane.weight += GameMath::Rand(1, 3);
  const float end = lane.last.GetPosition().x + lane.last.GetContentSize().width;
  // A new speed is drawn only for an empty lane. With a line still under way, another speed could
  // let the new one catch up with it.
  if (!lane.last) lane.speed = float(kLeast + GameMath::Rand(0, 99));
  // Example: on a screen 1000 wide, a last line that ends at 1200 puts the new one at 1201 to
  // 1300.
  const float x = std::max(GlobalData::screen_w, end) + float(GameMath::Rand(1, 100));
  if (x > GlobalData::screen_w * kMostScreens) return;  // it would come much too late
  auto label = CreateLine(text, {.size = 24, .color = COLOR3B::WHITE_1, .outline_size = 1, .links = false});
  label->setAnchorPoint(0, 0.5f);
  label->setPosition(x, GlobalData::screen_h / 2 + lane.offset);
  lane.last = AddUi(label, kHintZ - 1);  // below other notices
  const float way = x + label->getContentSize().width;
  lane.last.RunAction(
      Sequence({MoveBy(way / lane.speed, {-way, 0}), Call([line = lane.last] { line.Remove(); })}));
}

void SystemHint::textEffect(const std::string& image) {
  if (image.empty()) return;
  title_image_.Remove();
  auto title = XUI::CreateImageView(0, 0, ResPath::GetMainui(image));
  // Added before AddBar, which would otherwise add it at the height of the hints instead of 0.
  title_image_ = AddUi(title, 0);
  AddBar(title, 216);
  // Lands after 0.7 seconds, shakes, begins to fade at 5.0 and is removed at 5.8. The calls hold
  // their own handle, as title_image_ may be another picture by then.
  title_image_.SetScale(4).SetOpacity(0).RunAction(
      Sequence({Parallel({ScaleTo(0.7f, 1, Ease::ExponentialIn), FadeTo(0.35f, 255)}),
                Call([title = title_image_] { CommonAction::ShowShakeAction(title); }), Wait(4.3f),
                FadeTo(0.8f, 0), Call([title = title_image_] { title.Remove(); })}));
}

void SystemHint::ShowNetUnstableTips() {
  constexpr int kDots = 4;
  if (!net_mask_) {
    const float w = GlobalData::screen_w, h = GlobalData::screen_h;
    auto mask = XUI::CreateLayout(w / 2, h / 2, w, h);
    mask->setBackGroundColor(COLOR3B::BLACK);
    mask->setBackGroundColorOpacity(128);
    mask->setTouchEnabled(true);
    net_mask_ = AddUi(mask);
    Node words = net_mask_.Add(XUI::CreateImageView(w / 2, h / 2, ResPath::GetOtherPng5("re_connect_bg")));
    net_dots_.clear();
    for (int i = 1; i <= kDots; ++i)
      net_dots_.push_back(
          words.Add(XUI::CreateImageView(312 + 17 * float(i), 145, "res/xui/login/orn_103.png")));
    net_step_ = 0;
  }
  // Each call restarts the countdown. At one call a second the mask never reaches 1.1 seconds, and
  // soon after the last call it goes by itself.
  net_mask_.StopAllActions().RunAction(Sequence({Wait(1.1f), Call([mask = net_mask_] { mask.Remove(); })}));
  // Steps through 1, 2, 3, 4 and 0 visible dots, one step for each call.
  net_step_ = (net_step_ + 1) % (kDots + 1);
  for (size_t i = 0; i < net_dots_.size(); ++i) net_dots_[i].SetVisible(i < net_step_);
}

// These can also be called as functions of SystemHintApi, without SysMsgCtrl.
PROVIDE(SystemHintApi::ShowNetUnstableTips, SystemHint::ShowNetUnstableTips);
PROVIDE(SystemHintApi::HasTips, SystemHint::HasTips);
PROVIDE(SystemHintApi::FloatingLabelByNode, SystemHint::FloatingLabelByNode);
