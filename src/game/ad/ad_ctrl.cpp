/*
 * Shows bubbles that point at buttons, and uses up items when the bag gets crowded. AdCtrl keeps
 * one bubble for a type in typeList_: ShowAdByType finds the button from the row of the table,
 * while PointAt is given its target. A bubble grows, then looks for a free place again and again,
 * hiding while its button moves or no place is free. Close shrinks it first and lets AdCtrl remove
 * it when that animation ends.
 */
#include "game/ad/ad_ctrl.h"

#include "core/config_manager.h"
#include "engine/engine.h"
#include "engine/scene/on_screen.h"
#include "engine/scene/touch.h"
#include "game/bag/bag_ctrl.h"
#include "game/cross_server/api.h"
#include "game/dig/api.h"
#include "game/exchange/api.h"
#include "game/first_charge_gift/api.h"
#include "game/guide/api.h"
#include "game/mainui/api.h"
#include "game/nobility/api.h"
#include "game/pet_gift/api.h"
#include "game/scene/scene.h"
#include "game/vip/api.h"
#include "ui/busy.h"
#include "ui/widget/common_action.h"

MODULE(AdCtrl);

namespace {

constexpr float kPop = 0.6f;  // seconds
constexpr float kBob = 10;    // a bubble moves up by that and down again
constexpr int kAbove = 1000;  // more than the order of any node in a layout

Node FindButton(const Value& row) {
  std::string view = row["view"].Str();
  if (view == "FirstChargeGift" && FirstChargeGift::IsSecondOpen()) view = "FirstChargeGift2";
  if (IS_ON_CROSSSERVER && row["across"]) view = row["across"].Str();
  // The name in "instead" gets its turn only after the first name has failed in all three places.
  for (const std::string& name : {view, row["instead"].Str()})
    for (auto* find : {&Mainui::GetPartIcon, &Mainui::GetVisibleIcon, &Mainui::GetMoreIcon})
      if (XNode* icon = (*find)(name)) return icon;
  return {};
}

// A skill goes before a gift. A row with neither gives an empty picture, for which PointAt takes
// the layout with text alone.
ResPath::Anim GetPicture(const Value& row) {
  if (row["skill"]) return ResPath::GetSkillShowAnimPath(int(row["skill"].Int()));
  if (!row["gift"]) return {};
  const Value model = Cfg("ActivityGiftConfig")["firstAwards"][row["gift"]]["modelInfo"][1];
  return ResPath::GetCommonAnimPath(int(model["type"].Int()), int(model["id"].Int()));
}

// Climbs to the node directly below the root of the interface, the level on which FindPlace
// compares the order of windows.
XNode& WindowOf(XNode& node) {
  XNode* parent = node.getParent();
  return parent && parent != RenderUnit::Instance->GetUiNode() ? WindowOf(*parent) : node;
}

void FindButtons(const XNode& node, const Rect& area, std::vector<Rect>& found) {
  // A hidden node rules out its whole branch. A node outside the area does so only if it clips
  // touches, as otherwise its children may still reach into the area.
  if (!node.isVisible()) return;
  const Rect place = OnScreen(node);
  if (node.ClipsTouches() && !place.Overlaps(area)) return;
  const auto* widget = dynamic_cast<const XWidget*>(&node);
  if (widget && widget->isTouchEnabled() && widget->isEnabled() && place.Overlaps(area))
    found.push_back(place);
  for (const Ref<XNode>& child : node.getChildren()) FindButtons(*child, area, found);
}

// Scales the model to its place: standing models on its bottom, floating ones in its middle.
void FitPicture(AnimateSprite& sprite, const Placeholder& room) {
  // Start may come more than once, so measuring begins at full size and not at the last result.
  sprite.setScale(1);
  const float height = std::max(sprite.getHeight(), 1.f), full = sprite.getContentSize().height;
  // With a content height of 200, a model 150 high stands, as it exceeds 124. In a room of 100 it
  // shrinks to 100 / 150 and goes to the bottom. One 100 high floats: it is scaled by 100 / 200
  // and stays in the middle. Small models aren't enlarged.
  const bool stands = height > 0.62f * full;
  sprite.setScale(std::min(1.f, room.h / (stands ? height : full)));
  sprite.setPositionY(room.y - (stands ? room.h / 2 : 0));
}

// Including the role's name.
bool HasRoleIn(const Rect& area) {
  constexpr float kAside = 50, kNames = 40;
  const MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr;
  if (!role) return false;
  const Point at = role->GetRealPos(), from = RenderUnit::Instance->WorldToScreen(at - Point{kAside, 0}),
              to = RenderUnit::Instance->WorldToScreen(at + Point{kAside, role->GetFixedHeight() + kNames});
  return Rect{from.x, from.y, to.x - from.x, to.y - from.y}.Overlaps(area);
}

constexpr float kNear = 14;  // gap that leaves the button's name visible

// Finds a place that covers no other bubble, hint or button, nor the role: the offset from `edge`. With `may_cover` it may cover buttons.
std::optional<Point> FindPlace(const AdBubble& bubble, const XNode& window, Point edge, Size size, bool hangs,
                               bool may_cover) {
  constexpr float kFar = 200, kStep = 8;
  // A bubble 200 wide may shift by 76 to either side, which keeps the middle of the button 24
  // inside its edge.
  const float aside = size.width / 2 - 24;  // its arrow still leads to the button
  const auto place = [&](Point at) {
    // `at.y` is the gap to the button, counted downwards for a hanging bubble. With the edge at
    // 500, a gap of 14 and a height of 60, the bottom lies at 426. The height includes the way the
    // bubble bobs.
    const float bottom = edge.y + (hangs ? -at.y - size.height : at.y);
    return Rect{edge.x + at.x - size.width / 2, bottom, size.width, size.height + kBob};
  };
  // Windows above the main interface are ignored, as they close before the bubble does; notices beside it
  // aren't.
  const Rect near = place({-aside, 0}), far = place({aside, kFar}),
             all{near.x, std::min(near.y, far.y), far.x + far.width - near.x, near.height + kFar};
  // The buttons are gathered once for `all`, the area that spans the tried places, instead of once
  // for each place.
  std::vector<Rect> buttons;
  for (const Ref<XNode>& other : window.getParent()->getChildren())
    if (!may_cover && other->getLocalZOrder() <= window.getLocalZOrder()) FindButtons(*other, all, buttons);
  const auto is_free = [&](Point at) {
    const Rect area = place(at);
    return !Dig::HasBoardIn(area) && !Guide::HasHintIn(area) && !HasRoleIn(area) &&
           !AdCtrl::Instance->HasBubbleIn(area, bubble) && !IsCovered(window, area) &&
           std::ranges::none_of(buttons, [&](const Rect& button) { return button.Overlaps(area); });
  };
  // Nearness goes before being centred: at each gap, from 14 up to 198, the middle is tried first,
  // then half the shift, then the full one.
  for (float gap = kNear; gap <= kFar; gap += kStep)
    for (float x : {0.f, -aside / 2, aside / 2, -aside, aside})
      if (is_free({x, gap})) return Point{x, gap};
  return {};
}

}  // namespace

// --- a bubble ---

void AdBubble::Delete() {
  // Takes back what PointAt added to the button's order, before the base class deletes the bubble.
  Raise(-kAbove);
  BaseRender::Delete();
}

// So that the button's neighbours don't cover the bubble. It may have several bubbles.
void AdBubble::Raise(int by) {
  // Adds to the order instead of setting it, so that of two bubbles at one button each takes back
  // just its own share.
  if (const XNode* button = target_.As()) target_.SetLocalZOrder(button->getLocalZOrder() + by);
}

// Has to run once, right after the bubble is made, as it loads the layout and sets the target that
// the other methods use. Bobbing, placing and following start only when the bubble has grown.
void AdBubble::PointAt(const Node& target) {
  const ResPath::Anim picture = GetPicture(GetRow());
  SetUiConfig(ConfigManager::Instance->GetUiConfig("ad_ui_cfg")[picture ? 2 : 1], true);
  if (picture) {
    model_ = CreateModel("phModel", [picture](int) { return picture; });
    model_->GetAnimNode()->addEventListener(
        [room = Ph("phModel")](AnimateSprite* sprite, AnimateEventType event, int) {
          if (event == AnimateEventType::Start) FitPicture(*sprite, room);
        });
    model_->Show(1);
  }
  target_ = target;
  Raise(kAbove);
  view->setName("guide");  // so that it may cover texts, see legible.cpp
  target.Add(view, 100);
  // Remembered so that the first call of Follow doesn't take the button for moving.
  button_at_ = target.As()->convertToWorldSpace({0, 0});
  // Write also places the bubble, so the target must be set and the view attached by now.
  Write();
  // A bubble with nothing to open and nowhere to go takes no presses.
  if (GetRow()["opens"] || with_["move"]) AddClickEventListener(ON(OnPress));
  view->setScale(0);
  view->runAction(Sequence({ScaleTo(kPop, 1, Ease::BackOut), Call([this, shown = Node(view)] {
                              CommonAction::ShowMoveAction(shown, {0, kBob}, 0.5f);
                              AddRunQuest(ON(Place), 1);  // as buttons come and go
                              AddRunQuest(ON(Follow), 0);
                            })}));
}

// Hides the bubble while its button moves, as it would slide over other bubbles.
void AdBubble::Follow() {
  if (HasGone()) return;
  const Point at = target_.As()->convertToWorldSpace({0, 0});
  // The new position is stored in either case, so a move ends at the first call that finds the
  // button where the last one did.
  if (!(std::exchange(button_at_, at) == at)) {
    moves_ = true;
    view->setVisible(false);
  } else if (std::exchange(moves_, false)) {
    Place();
  }
}

void AdBubble::Place() {
  if (HasGone() || moves_) return;
  constexpr float kEdge = 10;
  const Size room = target_.GetContentSize(), size = view->getContentSize();
  const Point at = MiddleOnScreen(*target_.As());
  // At a button in the upper half of the screen the bubble hangs below it, otherwise it stands
  // above.
  const bool hangs = at.y > GlobalData::screen_h / 2;
  // Keeps the bubble 10 away from the sides. On a screen 960 wide, a bubble of 200 has its middle
  // between 110 and 850, so for a button at 930 it goes to 850.
  const float most = std::max(GlobalData::screen_w - size.width / 2 - kEdge, 0.f),
              middle = std::clamp(at.x, size.width / 2 + kEdge, most);
  view->setTouchEnabled(false);  // so that FindPlace ignores the bubble itself
  const float edge = at.y + (hangs ? -room.height : room.height) / 2;
  const bool in_window = !GetRow()["view"];  // which takes all presses, so that no place would be free
  const auto free = FindPlace(*this, WindowOf(*target_.As()), {middle, edge}, size, hangs, in_window);
  view->setTouchEnabled(true);
  // Without a free place the bubble is hidden but not closed: the repeated call shows it as soon
  // as there is room.
  view->setVisible(bool(free));
  const Point place = free.value_or(Point{0, kNear});
  const float x = std::clamp(middle + place.x, size.width / 2 + kEdge, most);
  // Stays empty when no place was found, so that a hidden bubble doesn't keep others away.
  area_ = {};
  if (free)
    area_ = {x - size.width / 2, hangs ? edge - place.y - size.height : edge + place.y, size.width,
             size.height};
  const Node arrow = N("imgArrow");
  // The layout is drawn for a hanging bubble. The arrow is turned over on the first placing alone,
  // since mirroring its height again, say from 56 back to 4 at a height of 60, would undo it.
  if (!place_ && !hangs) arrow.SetPosition(0, size.height - arrow.GetPosition().y).SetRotation(180);
  // Makes up for the shift of the bubble: with the button at 930 and the bubble at 850, the arrow
  // goes to 100 + 80 = 180.
  arrow.SetPosition(size.width / 2 + at.x - x, arrow.GetPosition().y);
  // The gaps 14 to 38 keep the arrow; from 46 on it is hidden.
  arrow.SetVisible(place.y < 3 * kNear);  // farther away it would point at another button
  // Turns screen coordinates into those of the button, the bubble's parent. In the example above,
  // with a button 60 wide, x is 30 + 850 - 930 = -50.
  const Point now{room.width / 2 + x - at.x, hangs ? -place.y : room.height + place.y};
  // An unchanged place must not start the bobbing anew.
  if (place_ == now) return;
  view->setAnchorPoint(0.5f, hangs ? 1 : 0);
  CommonAction::SetHome(Node(view), now);
  // The first placing comes before the bubble has grown, and the end of that animation starts the
  // bobbing, so it is started here only for later ones.
  if (std::exchange(place_, now)) CommonAction::ShowMoveAction(Node(view), {0, kBob}, 0.5f);
}

// With 0 seconds or less the bubble stays without a time limit. Another call sets the number shown
// anew, but leaves timers that already run as they are.
void AdBubble::ShowFor(double seconds) {
  left_ = seconds;
  if (GetRow()["counts"] && !count_timer_)
    count_timer_ = AddRunQuest(
        [this] {
          --left_;
          Write();
        },
        1);
  if (seconds > 0 && !close_timer_) close_timer_ = AddDelayTimer(ON(Close), seconds);
  Write();
}

void AdBubble::Update(const Value& with) {
  with_ = with;
  Write();
}

void AdBubble::Write() {
  const Value row = GetRow();
  // A countdown goes before a name, and a name before the text of the row. Time that has run out
  // shows as 0.
  const std::string text = row["counts"]   ? L("Ad.Siege", {int(std::max(left_, 0.))})
                           : with_["name"] ? L("Ad.Boss", {with_["name"]})
                                           : row["text"].Str();
  const Node line = N("richDesc").ParseRichText(text, 18, COLOR3B::WHITE_1);
  auto& rich = *line.As<XRichText>();
  rich.setVerticalAlignment(VA_CENTER);
  if (!model_) {  // as wide as its text, which leaves room for other bubbles
    constexpr float kAround = 22, kStep = 12;  // few widths, as the background is painted for each
    rich.layoutNow();
    // A text 100 wide needs 122 and gets 132, the next multiple of 12; one 105 wide gets the same.
    const float width = std::ceil((rich.getLayoutSize().width + kAround) / kStep) * kStep,
                height = view->getContentSize().height;
    view->setContentWH(width, height);
    N("imgGround").SetContentWH(width, height).SetPosition(width / 2, height / 2);
    line.SetPosition((width - line.GetContentSize().width) / 2, line.GetPosition().y);
  }
  // The width may have changed, and with it the room the bubble needs.
  Place();
}

void AdBubble::OnPress() {
  // A destination given with the bubble goes before the window named in the row.
  const Value opens = GetRow()["opens"], move = with_["move"];
  Close();
  if (move)
    CrossServer::SendEnter(int(move.Int()));
  else
    OpenViewByDef(opens.Str());
}

void AdBubble::Close() {
  closes_ = true;  // the bubble keeps its place now, as moving would stop the animation
  // Otherwise the timer could call Close again while the bubble shrinks.
  CancelQuest(close_timer_);
  view->stopAllActions();
  // The callback holds just the type and is tied to AdCtrl, so nothing in it points at the bubble
  // it ends.
  view->runAction(Sequence({ScaleTo(kPop, 0, Ease::BackIn), Call(AdCtrl::Instance->Tie([type = type_] {
                              AdCtrl::Instance->CloseAdByType(Ad::Type(type));
                            }))}));
}

// --- all bubbles ---

bool AdCtrl::HasBubbleIn(const Rect& area, const AdBubble& except) const {
  return std::ranges::any_of(typeList_, [&](const auto& other) {
    // The map may hold empty entries, as looking up a type with [] creates one.
    const AdBubble* bubble = other.second.get();
    return bubble && bubble != &except && !bubble->HasGone() && bubble->GetArea().Overlaps(area);
  });
}

void AdCtrl::ShowAdByType(Ad::Type type, const Value& with) {
  const Value row = Cfg("AdCfg")[type];
  const RoleData& role = *RoleData::Instance;
  // If the row names another table in circle_of, that table's needCircle replaces the row's own
  // circle.
  const Value circle = row["circle_of"] ? Cfg(row["circle_of"].Str())["needCircle"] : row["circle"];
  if (!row || role.GetRoleLevel() < row["level"].Int() || role.GetRoleCircle() < circle.Int()) return;
  // Rows without a level are shown during that time as well.
  if (row["level"] && CommonCtrl::Instance && CommonCtrl::Instance->IsCrossTime()) return;
  Own<AdBubble>& bubble = typeList_[type];
  // A bubble that has gone can't be updated, so it is dropped and a new one made below.
  if (bubble && bubble->HasGone()) bubble = nullptr;
  if (bubble) {
    bubble->Update(with);
  } else {
    const Node button = FindButton(row);
    if (!button) return CloseAdByType(type);
    // The "more" button stands for many others: only the latest bubble stays.
    if (button.As() == Mainui::GetMoreIcon(row["view"].Str()))
      std::erase_if(typeList_, [&](const auto& other) {
        // The entry of `type` itself is empty here, so it isn't erased and the reference `bubble`
        // stays valid.
        return other.second && other.second->GetTarget().As() == button.As();
      });
    bubble = New<AdBubble>(type, with);
    bubble->PointAt(button);
  }
  // A duration given by the caller goes before the one in the row.
  bubble->ShowFor(with["seconds"].Num(row["seconds"].Num()));
}

// May be called again and again: a bubble that is still there stays as it is. Otherwise the old
// one is dropped at once, without shrinking. Level and circle aren't checked here.
void AdCtrl::PointAt(Ad::Type type, const Node& target, bool show) {
  Own<AdBubble>& bubble = typeList_[type];
  if (bubble && !bubble->HasGone() && show) return;
  bubble = nullptr;
  if (!show || !target) return CloseAdByType(type);
  bubble = New<AdBubble>(type, Value());
  bubble->PointAt(target);
}

void AdCtrl::ShowAdChargeFirst() {
  if (!FirstChargeGift::FinishCharge()) ShowAdByType(Ad::FirstCharge, {});
}

// --- the bag ---

void AdCtrl::ShowAdBagFull() {
  // Gathers the changes of three seconds into one check; CheckBag clears the timer, so that a
  // later change can start another.
  if (!bagTimer_) bagTimer_ = AddDelayTimer(ON(CheckBag), 3);
}

void AdCtrl::CheckBag() {
  bagTimer_ = 0;
  const BagData& bag = *BagData::Instance;
  const int count = bag.GetBagItemCount(), room = bag.GetBagGridNum();
  // Without any grids, a count of 0 would pass for a full bag.
  if (room <= 0) return;
  const Ad::Type is = count >= room ? Ad::BagFull : Ad::BagNearlyFull,
                 other = count >= room ? Ad::BagNearlyFull : Ad::BagFull;
  // Closed first, so that the two bubbles about the bag don't stand side by side.
  CloseAdByType(other);
  // With 100 grids the bubble comes from 91 items on, as 910 > 900, while items are used up from
  // 70 on. Multiplying keeps both limits in whole numbers.
  if (count * 10 > room * 9)
    ShowAdByType(is, {});
  else
    CloseAdByType(is);
  const Value lists = Cfg("CLIENT_GAME_GLOBAL_CFG")["bagFullUseItem"];
  if (count * 10 < room * 7) return;
  constexpr double kRetry = 60;  // seconds: the server may refuse a stack for a while
  if (Status::NowTime >= forget_at_) used_.clear(), forget_at_ = Status::NowTime + kRetry;
  if (VipApi::CanAutoUseExpAndYB())
    UseUp(lists[2]);
  else if (VipApi::CanAutoUseExpItem())
    UseUp(lists[1]);
}

void AdCtrl::UseUp(const Value& item_ids) {
  // Goes through a copy of the bag's list, as using an item may change the list itself. A stack is
  // noted in used_ with its count as the last step of the condition, so offered stacks aren't
  // noted, and one already sent is tried again only with another count or after the notes are
  // cleared.
  for (const Value& id : item_ids)
    for (const ItemPtr& item : std::vector(BagData::Instance->GetItemDataList()))
      if (item->item_id == id.Int() && !ExchangeApi::IsOffered(item->series) &&
          used_.insert({item->series.Key(), item->num}).second)
        BagCtrl::SendUseItem(item->series, int(item->num));
}

static void ShowAdPet() {
  if (!PetGift::CheckGiftDone()) Ad::Show(Ad::PetGift, {});
}
// The bubble is no longer asked for once the highest level is reached.
static void ShowAdNobility() {
  if (Nobility::GetLevel() < Nobility::GetMaxLevel()) Ad::Show(Ad::Type38, {});
}
PROVIDE(Ad::Show, AdCtrl::ShowAdByType);
PROVIDE(Ad::PointAt, AdCtrl::PointAt);
PROVIDE(Ad::CloseAdByType, AdCtrl::CloseAdByType);
PROVIDE(Ad::ShowAdBagFull, AdCtrl::ShowAdBagFull);
PROVIDE(Ad::ShowAdChargeFirst, AdCtrl::ShowAdChargeFirst);
PROVIDE(Ad::ShowAdPet, ShowAdPet);
PROVIDE(Ad::ShowAdNobility, ShowAdNobility);
