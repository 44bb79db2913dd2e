// Animations of gained items, which fly to the bag or another button.
#include "core/status.h"
#include "game/bag/api.h"
#include "game/bag/bag_ctrl.h"
#include "game/scene/api.h"

namespace {

// These windows show new items themselves while they are open.
constexpr const char* FlyItemBanWin[] = {"Wing#Method#Compound", "Mount#Method#Compound",
                                         "CombineServer#Card", "Guild#TreeMain#Tree", "Greek#Mix"};
// Seconds between the starts of two icons of a heap. With the limit of 3 seconds in
// PlayAnimationOnGetItem, about thirty items of one heap fly.
constexpr double kFlyGap = 0.1;

Point Middle() { return {GlobalData::screen_w / 2, GlobalData::screen_h / 2}; }

// Pictures that fly one after the other, in curves.
std::vector<RenderUnit::FlyRecord> Swarm(const std::string& picture, int count, float step, Point from) {
  std::vector<RenderUnit::FlyRecord> list;
  // Counting from 1 makes the first picture wait one step too. Thirty pictures with a step of 0.01
  // start after 0.01 to 0.3 seconds.
  for (int i = 1; i <= count; ++i)
    list.push_back(
        {.x = from.x, .y = from.y, .time = 1, .delay = float(i) * step, .res = picture, .isBezier = true});
  return list;
}

// One open window of the list is enough to refuse. Without a scene id in the configuration only
// the windows count.
bool CanFly() {
  const Value battle = Cfg("Cross3V3BattleCfg")["nSceneId"];
  if (battle && battle.Int() == SceneApi::GetSceneId()) return false;
  return std::ranges::none_of(FlyItemBanWin, [](const char* window) { return Feature::IsOpenByDef(window); });
}

}  // namespace

// lastFlyItemTime_ is the start of the icon queued last and may lie in the future; this queue is
// what spreads a heap over time.
void BagCtrl::PlayAnimationOnGetItem(int item_id) {
  constexpr double kLongest = 3;  // seconds of animation; later items of a heap don't fly
  if (lastFlyItemTime_ > Status::NowTime + kLongest || noFlyTime_ == Status::NowTime) return;
  if (!CanFly()) {
    noFlyTime_ = Status::NowTime;  // not again in this frame
    return;
  }
  // At time 100 the first item starts at once, the second at 100.1, the third at 100.2. A start in
  // the past is moved up to now, so the delay below can't be negative.
  lastFlyItemTime_ = lastFlyItemTime_ < Status::NowTime ? Status::NowTime : lastFlyItemTime_ + kFlyGap;
  StartFlyItem(item_id, float(lastFlyItemTime_ - Status::NowTime));
}

void BagCtrl::StartFlyItem(int item_id, float delay) {
  const std::string icon = ResPath::GetItem(ItemData::GetItemConfig(item_id)->icon);
  RenderUnit::flyToTarget({{.x = Middle().x, .y = Middle().y, .time = 0.8f, .delay = delay, .res = icon}},
                          RenderUnit::Fly_Target_Bag);
}

void BagCtrl::FlyToVipBtn() {
  RenderUnit::flyToTarget(Swarm(ResPath::GetCommon1("zjm_icon2"), 30, 0.01f, Middle()),
                          RenderUnit::Fly_Target_VIP);
}

// Works in two steps: one icon flies from the given point to the centre, and the handler given
// with it sends twenty coins on to the bag.
void BagCtrl::QuestCoinFlyTopBagBtn(float x, float y) {
  const std::string icon = BagData::GetConsumeIcon({{"type", int(tagAwardType::qatCoin)}});
  auto scatter = Instance->Tie([] {
    RenderUnit::PlayEffectOnceNew(12);
    RenderUnit::flyToTarget(Swarm(ResPath::GetCommon1("zjm_icon2_jb"), 20, 0.015f, Middle()),
                            RenderUnit::Fly_Target_Bag);
  });
  RenderUnit::flyToTarget({{.x = x, .y = y, .time = 0.5f, .res = icon}}, RenderUnit::Fly_Target_Center,
                          scatter);
}

PROVIDE(BagApi::TrainingRoomFlyExp, BagCtrl::TrainingRoomFlyExp);

void BagCtrl::ZSFlyTopBagBtn() {
  RenderUnit::flyToTarget(Swarm(ResPath::GetCommon1("zjm_icon2_zsh"), 20, 0.015f, Middle() - Point{0, 70}),
                          RenderUnit::Fly_Target_Bag);
}

// Ten effects leave the same point 0.05 seconds apart, the last after 0.5 seconds, for the middle
// of the screen's edge at y = 0.
void BagCtrl::TrainingRoomFlyExp(float x, float y) {
  std::vector<RenderUnit::FlyRecord> list;
  const Point end{GlobalData::screen_w / 2, 0};
  for (int i = 1; i <= 10; ++i) {
    list.push_back({.x = x,
                    .y = y,
                    .time = 1,
                    .delay = float(i) * 0.05f,
                    .eff = ResPath::GetEffectUiNew(54),
                    .isBezier = true,
                    .bezierNoRandom = true});
    // Only the even ones carry a handler, so ten flights play effect 55 five times.
    if (i % 2 == 0)
      list.back().callBack = Instance->Tie([end] { RenderUnit::PlayEffectOnceNew(55, Point{end.x, 5}); });
  }
  RenderUnit::flyToTarget(list, RenderUnit::Fly_Target_Custome, nullptr, end);
}
