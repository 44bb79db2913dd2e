/*
 * Records the player's voice and uploads it under a name that carries server time, role id and
 * length. RecordComp goes from Free to Recording in Start and back in Finish, which may hand the
 * file to Upload; the state is then Uploading until the transfer ends. Start works only in Free
 * and Finish only in Recording, so repeated calls do no harm. The ChatRecord functions take
 * length, URL and cache path from the name alone.
 */
#include "ui/chat/record_comp.h"

#include <algorithm>
#include <cmath>

#include "core/format.h"
#include "core/http_client.h"
#include "core/language.h"
#include "core/platform_adapter.h"
#include "core/process.h"
#include "core/time_util.h"
#include "core/util.h"
#include "game/role/api.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

namespace ChatRecord {

// Accepts names such as "sound_1700000000_42_35.amr", with exactly three groups of digits. The
// name can come from a message and becomes part of a path, so a slash or any other character in a
// group rules it out.
bool IsSoundName(const std::string& file) {
  constexpr std::string_view kStart = "sound_", kEnd = ".amr";
  if (!file.starts_with(kStart) || !file.ends_with(kEnd) || file.size() > 60) return false;
  const auto parts = Split(file.substr(kStart.size(), file.size() - kStart.size() - kEnd.size()), "_");
  return parts.size() == 3 && std::all_of(parts.begin(), parts.end(), [](const std::string& part) {
           return !part.empty() && part.find_first_not_of("0123456789") == part.npos;
         });
}

int GetDuration(const std::string& file) {
  // The last group is the length in tenths of a second: 35 means 3.5 seconds. Other names give 0.
  return IsSoundName(file)
             ? int(Value(file.substr(file.rfind('_') + 1, file.rfind('.') - file.rfind('_') - 1)).Int())
             : 0;
}

std::string GetUrlSoundPath(const std::string& file) {
  const std::string url = GLOBAL_CONFIG["param_list"]["voice_url"].Str();
  return url.empty() || !IsSoundName(file) ? "" : url + (url.ends_with('/') ? "sound/" : "/sound/") + file;
}

std::string GetCacheSoundPath(const std::string& file) {
  return IsSoundName(file) ? PlatformAdapter::GetCachePath() + "sound/" + file : "";
}

}  // namespace ChatRecord

void RecordComp::Delete() {
  Finish(false);
  state_view_.Remove();
  Feature::Delete();
}

void RecordComp::Start() {
  constexpr double kMost = 8, kStep = 0.05;
  // Also refuses a new recording while the last one is being uploaded.
  if (record_state_ != RecordState::Free) return;
  if (!AudioManager::Instance->StartMediaRecord()) {
    const bool is_apple = PLATFORM == Platform::IPhone || PLATFORM == Platform::IPad;
    return ErrorRemind(L(is_apple ? "Chat.NotRecordPermissionIOS" : "Chat.NotRecordPermissionAndroid"));
  }
  record_state_ = RecordState::Recording;
  start_time_ = NOW_TIME;
  ShowState();
  // The ring shrinks from 100 percent, with 75 left after 2 of the 8 seconds. At the end the
  // recording is sent by itself, and the later release of the button finds nothing to finish.
  count_down_ = AddCountDown(kMost, kStep, [this](double elapsed, double total) {
    if (auto* ring = state_view_["ring"].As<XRadialProgress>())
      ring->setPercent(float(100 * (1 - elapsed / total)));
    if (elapsed >= total) Finish(true);
  });
}

void RecordComp::ShowState() {
  constexpr float kSide = 200, kMiddle = kSide / 2;
  // Built once and then only hidden and shown. The countdown in Start finds the ring by its name.
  if (!state_view_) {
    state_view_ = RenderUnit::Instance->AddUi(
        XUI::CreateLayout(GlobalData::screen_w / 2, GlobalData::screen_h / 2, kSide, kSide),
        COMMON_CONSTS::PANEL_MAX_ZORDER);
    state_view_.Add(
        XUI::CreateImageViewScale9(kMiddle, kMiddle, kSide, kSide, ResPath::GetChat("lt_yuyin_bg")));
    state_view_.Add(XUI::CreateImageView(kMiddle, kMiddle + 15, ResPath::GetChat("lt_yuyin_btn2")));
    auto ring = XRadialProgress::create(ResPath::GetChat("lt_yuyin_quan"));
    ring->setName("ring");
    ring->setPosition(kMiddle, kMiddle + 15);
    state_view_.Add(ring);
    state_view_.Add(XUI::CreateText(kMiddle, 22, 0, 0, HA_CENTER, L("Chat.RecordTips"), 18, COLOR3B::GREEN));
  }
  state_view_.SetVisible(true);
}

void RecordComp::Finish(bool send) {
  if (record_state_ != RecordState::Recording) return;
  state_view_.SetVisible(false);
  RemoveCountDown(count_down_);
  // Set before Upload, which may change it to Uploading. The recorder is stopped even if the
  // recording is discarded.
  record_state_ = RecordState::Free;
  const std::string path = AudioManager::Instance->StopMediaRecord();
  if (send) Upload(path);
}

void RecordComp::Upload(const std::string& path) {
  constexpr int kShortest = 10;
  if (path.empty()) return ErrorRemind(L("Chat.RecordFail"));
  // The small addition keeps rounding errors from costing a tenth: 1.2 seconds may come out as
  // 11.9999999 tenths and still count as 12.
  const int tenths = int(std::floor((NOW_TIME - start_time_) * 10 + 0.001));
  if (tenths < kShortest) return ErrorRemind(L("Chat.RecordToShort"));
  const std::string file =
      Format("sound_%d_%d_%d.amr", {int64_t(GetServerTime()), RoleApi::GetRoleID(), tenths});
  const std::string url = ChatRecord::GetUrlSoundPath(file);
  // Keeps its own copy of the callback, since the next press of the button replaces send_ even
  // while this upload is running.
  auto done = [this, file, send = send_](const std::string&, const std::string& local, int64_t size) {
    // Freed before the check of the size, so that a failed upload doesn't block the next
    // recording.
    record_state_ = RecordState::Free;
    if (size <= 0) return;
    if (send) send(file);
    PlatformAdapter::MoveFile(local, ChatRecord::GetCacheSoundPath(file));
  };
  if (!url.empty() && HttpClient::Upload(url, path, Tie(done))) record_state_ = RecordState::Uploading;
}
