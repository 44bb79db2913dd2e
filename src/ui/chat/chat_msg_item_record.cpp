/*
 * Shows a recording in a cell and fetches its file only when it is touched. OnTouch leads to Play
 * directly if the file is there, otherwise through Load. Cells share the state in Sounds by file
 * name, so a recording fetched or heard in one cell counts as such for the others. SetMsg and
 * Forget keep the number of cells balanced, and at zero the cached file goes.
 */
#include "ui/chat/chat_msg_item_record.h"

#include <map>

#include "core/http_client.h"
#include "core/platform_adapter.h"
#include "engine/engine.h"
#include "engine/io/platform_binder.h"
#include "ui/chat/record_comp.h"
#include "ui/xui.h"

// State of the recordings, by file name.
struct ChatMsgItemRecord::Sounds {
  struct Sound {
    int shown = 0;  // number of cells that show it
    // Forget resets is_there along with the file but keeps was_heard, so the dot doesn't return
    // when the message is shown again.
    bool is_there = false, was_heard = false;
  };
  std::map<std::string, Sound> all;
  Weak<ChatMsgItemRecord> playing;
};

void ChatMsgItemRecord::Init() {
  BaseRender::Init();
  SetContentSize(kWidth, kHeight);
  const auto picture = [](const char* name) { return ResPath::GetMainui(name); };
  const Node root = view;
  root.Add(XUI::CreateImageViewScale9(kWidth / 2, kHeight / 2, kWidth, kHeight, picture("chat_record_bg3")));
  icon_ = root.Add(XUI::CreateImageView(16, kHeight / 2, picture("chat_record_icon2")));
  length_ = root.Add(XUI::CreateText(kWidth / 2 + 6, kHeight / 2, 0, 0, HA_CENTER, "", 18));
  dot_ = root.Add(XUI::CreateImageView(kWidth - 4, kHeight - 4, picture("chat_record_icon1")));
  BaseRender::AddClickEventListener([this] { OnTouch(); });
}

void ChatMsgItemRecord::Delete() {
  Forget();
  BaseRender::Delete();
}

void ChatMsgItemRecord::SetMsg(const ChatMsgPtr& msg) {
  Forget();
  SetVisible(bool(msg));
  if (!msg) return;
  file_ = msg->content;
  auto& sound = Engine::Get<Sounds>().all[file_];
  ++sound.shown;
  dot_.SetVisible(!sound.was_heard);
  // Durations are in tenths of a second: 35 is shown as 3.
  length_.SetText(std::to_string(ChatRecord::GetDuration(file_) / 10) + "〃");
  if (auto* icon = icon_.As()) icon->setScale(msg->isMine ? -1 : 1, 1);
}

// Deletes the file when no cell shows the recording any more.
void ChatMsgItemRecord::Forget() {
  // Comes first, so that this cell no longer loads or plays the file that may be removed below.
  StopRecord();
  if (file_.empty()) return;
  auto& sound = Engine::Get<Sounds>().all[file_];
  if (--sound.shown == 0 && std::exchange(sound.is_there, false))
    PlatformAdapter::RemoveFile(ChatRecord::GetCacheSoundPath(file_));
  file_.clear();
}

void ChatMsgItemRecord::OnTouch() {
  auto& sounds = Engine::Get<Sounds>();
  // A touch on a cell that is loading or playing only stops it. Otherwise the cell that was
  // started last is stopped before this one takes its place.
  if (download_ || is_play_) return StopRecord();
  if (sounds.playing) sounds.playing->StopRecord();
  sounds.playing = this;
  sounds.all[file_].is_there ? Play() : Load();
}

void ChatMsgItemRecord::Load() {
  constexpr int64_t kMost = 2 << 20;  // bytes: any player can upload a file of any size
  const std::string url = ChatRecord::GetUrlSoundPath(file_);
  if (url.empty()) return;
  auto done = [this](const std::string&, const std::string& path, int64_t size) {
    download_ = 0;
    // After a failed download is_there stays false, so the next touch tries again.
    if (size <= 0) return;
    Engine::Get<PlatformBinder>().JsonCall("call_amr_to_wave", path);
    Engine::Get<Sounds>().all[file_].is_there = true;
    Play();
  };
  download_ = HttpClient::Download(url, ChatRecord::GetCacheSoundPath(file_), Tie(done), kMost);
}

void ChatMsgItemRecord::Play() {
  is_play_ = true;
  Engine::Get<Sounds>().all[file_].was_heard = true;
  dot_.SetVisible(false);
  AudioManager::Instance->PlayChatRecord(ChatRecord::GetCacheSoundPath(file_),
                                         ChatRecord::GetDuration(file_) / 10.0,
                                         Tie([this] { is_play_ = false; }));
}

void ChatMsgItemRecord::StopRecord() {
  HttpClient::CancelDownload(download_);
  // Cells that aren't playing pass here too, through Forget. Without the test they would silence
  // another cell's recording.
  if (std::exchange(is_play_, false)) AudioManager::Instance->StopChatRecord();
}
