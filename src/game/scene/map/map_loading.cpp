/*
 * Counts the files and ground pieces of a scene in one pair of numbers, loaded and total, and ends
 * the load when they meet. StartLoad adds what is missing to the total; file callbacks and a timer
 * that asks the ground add to the loaded side through LoadResCallback. With files to fetch, the
 * end comes when the progress bar has run full; with ground alone, as soon as no piece is missing.
 * Finish resets the counters, runs the stored callback and closes the view.
 */
#include "game/scene/map/map_loading.h"

#include "boot/api.h"
#include "core/game_math.h"
#include "core/global_events.h"
#include "core/language.h"
#include "core/process.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "game/scene/api.h"
#include "game/scene/map/game_map_helper.h"
#include "ui/media/audio_manager.h"
#include "ui/media/res_manager.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

MODULE(MapLoading);

PROVIDE(MapLoadingApi::StartLoad, MapLoading::StartLoad);

MapLoading::MapLoading() : XuiBaseView("MapLoading") {
  zorder = COMMON_CONSTS::ZORDER_CHANGE_SCENE;
  is_modal = true;
  is_async_load = false;
  view_cache_time = 1e9;  // the next scene needs it at once
}

void MapLoading::Init() {
  XuiBaseView::Init();
  Engine::Get<Pictures>().Prepare(ResPath::GetLoadingBgPath(), {GlobalData::screen_w, GlobalData::screen_h});
}

void MapLoading::LoadCallBack(int, int) {
  const float w = GlobalData::screen_w, h = GlobalData::screen_h, middle = w / 2;
  Node root(root_node);
  root.SetContentWH(w, h);
  picture_ = root.Add(XUI::CreateImageViewScale9(middle, h / 2, w, h, ResPath::GetLoadingBgPath()));
  Node ground = root.Add(XUI::CreateImageView(middle, 116, ResPath::GetLogin("jz_progress_di")));
  Node bar = root.Add(XUI::CreateLoadingBar(middle, 116, ResPath::GetLogin("jz_progress_yellow")), 998, 998);
  // Hidden, not left out: the bar still has to run, as its completion leads to Finish.
  for (Node node : {ground, bar}) node.SetVisible(!IS_AUDIT_VERSION);
  loading_progress_bar_ = New<ProgressBar>();
  loading_progress_bar_->SetView(bar);
  loading_progress_bar_->SetTotalTime(1.5);
  loading_progress_bar_->SetTailEffect(990, 1.5f);
  loading_progress_bar_->SetEffectOffsetY(-1);
  loading_progress_bar_->SetCompleteCallback(ON(LoadingBarComplete));
  auto add_text = [&](float y, float size) {
    auto text = XUI::CreateText(middle, y, w, 30, HA_CENTER, "", size);
    text->enableOutline(COLOR4B::BLACK);
    return root.Add(text);
  };
  tip_txt_ = add_text(160, 20);
  progress_txt_ = add_text(70, 30);
}

void MapLoading::OnResize() {
  XuiBaseView::OnResize();
  RenderUnit::Cover(root_node);
}

int MapLoading::FetchScene(int scene_id, SceneType old_type) {
  return ResManager::Instance->ChangeScene(scene_id, Tie(ON(LoadResCallback)), int(old_type));
}

int MapLoading::LoadGround() { return HandleGameMapHandler ? HandleGameMapHandler->LoadGround() : 0; }

// The bar runs to where the text already is.
void MapLoading::ShowPercent(bool runs) {
  // Rounds down to two decimals, so 100 doesn't appear early: 2 of 3 gives 66.66, and 99999 of
  // 100000 gives 99.99. The total must be above zero here.
  const double percent = std::floor(10000. * double(res_loaded_size_) / double(res_tatol_size_)) / 100;
  progress_txt_.SetText(L("Common.ResLoading") + Value(percent).Str() + "%");
  loading_progress_bar_->SetPercent(float(percent), runs);
}

void MapLoading::StartLoad(int scene_id, SceneType old_type, Fn<void()> then) {
  load_complete_callback_ = std::move(then);
  // A repeated call for the scene that is already loading fetches no files again; it replaces the
  // callback and measures the ground anew.
  if (std::exchange(loading_scene_id_, scene_id) != scene_id) {
    const int files = FetchScene(scene_id, old_type);
    res_tatol_size_ += files;
    has_files_ |= files > 0;
  }
  const int ground = LoadGround();
  // The total already holds the pieces that were missing at the last count, so only the difference
  // is added: 4 before and 9 now raise it by 5.
  res_tatol_size_ += ground - std::exchange(missing_ground_, ground);
  // With nothing missing the callback runs before StartLoad returns, and the view isn't opened.
  if (res_loaded_size_ >= res_tatol_size_) return Finish();
  CancelQuest(ground_timer_);
  ground_timer_ = AddRunQuest(ON(FollowGround), 0);
  // Comes before the texts below, because LoadCallBack creates the nodes that they are written to.
  if (!IsOpen()) Open();
  const Value tips = Language("MapLoading")["Tips"];
  tip_txt_.SetText(tips[GameMath::Rand(1, int(tips.Count()))]);
  ShowPercent(false);
}

void MapLoading::FollowGround() {
  // Turns a drop in the missing count into single reports: from 5 to 3 makes two calls of size 1.
  // If the count has grown, for example after a move of the view, nothing is reported.
  for (const int missing = LoadGround(); missing_ground_ > missing; --missing_ground_) LoadResCallback("", 1);
  if (!has_files_ && !missing_ground_) Finish();  // without waiting for the bar
}

void MapLoading::LoadResCallback(const std::string&, int64_t size) {
  if (size <= 0 || !GetIsLoading()) return Fail(L("Common.ResLoadingFail"));
  res_loaded_size_ += size;
  ShowPercent(true);
}

void MapLoading::LoadingBarComplete() {
  // Finish leaves both counters at 0, and 0 >= 0 holds, so the loading test is what keeps a late
  // bar from finishing twice.
  if (GetIsLoading() && res_loaded_size_ >= res_tatol_size_) Finish();
}

void MapLoading::Finish() {
  CancelQuest(ground_timer_);
  // Cleared before the callback and the event, so that whoever asks GetIsLoading from there, as
  // GameMapHelper::OnLoadingSceneQuit does, finds the load over.
  loading_scene_id_ = 0;
  res_loaded_size_ = res_tatol_size_ = 0;
  has_files_ = false;
  // The member is emptied before the call, so a callback that starts another load can store its
  // own there.
  std::exchange(load_complete_callback_, nullptr)();
  Close();
  if (std::exchange(is_first_loading_, false)) return;  // the login fires it
  Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
  AudioManager::Instance->PlayEffectById(AudioEffect::Transmit);  // sounds are off until here
}

void MapLoading::Fail(const std::string& why) {
  struct FailAlert : Alert {
    void InitSkin() override {
      // The base goes first, so that it can't overwrite the two values below.
      Alert::InitSkin();
      zorder = COMMON_CONSTS::ZORDER_MAX;
      is_any_click_close = false;
    }
  };
  ResManager::Instance->CancelAll();
  // Several files can fail one after another; one alert is enough.
  if (fail_alert_ && fail_alert_->IsOpen()) return;
  fail_alert_ = New<FailAlert>();
  fail_alert_->SetLableString(why);
  fail_alert_->SetOkString(L("Login.ReLogin"));
  fail_alert_->SetCancelString(L("Login.EndGame"));
  fail_alert_->SetOkFunc([] { MainLoaderApi::LookForUpdate(); });
  fail_alert_->SetCancelFunc(EndGame);
  fail_alert_->Open();
}
