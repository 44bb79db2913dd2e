/*
 * Shows a role's own picture on a widget, or a default head while there is none. The key stored
 * for the role decides: UpdateAvatarBtn compares it with that of the cached file, shows the file
 * if they match, and otherwise downloads it and swaps the image on arrival. quest_list_ ties each
 * download to its widget, with at most one for a widget.
 */
#include "ui/media/avatar_manager.h"

#include "core/http_client.h"
#include "core/platform_adapter.h"
#include "core/process.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/pictures.h"
#include "ui/res_path.h"

MODULE(AvatarManager);

namespace {

uint32_t FileKey(const std::string& path) { return UtilEx::getFileKey(path, 2048); }

std::string FileName(int64_t role_id, bool big) {
  return std::to_string(role_id) + (big ? "_big.jpg" : "_small.jpg");
}

std::string AvatarUrl() {
  std::string host = GLOBAL_CONFIG["param_list"]["voice_url"].Str();
  // This address is used as it stands and needs its own slash at the end, since GetFileUrl appends
  // the server id directly.
  if (host.empty()) return SETTINGS["avatar_url"].Str();
  return host + (host.ends_with('/') ? "avatar/" : "/avatar/");
}

}  // namespace

void AvatarManager::Delete() {
  for (Quest& quest : quest_list_) HttpClient::CancelDownload(quest.download);
  Feature::Delete();
}

// --- keys ---

void AvatarManager::SetAvatarKey(int64_t role_id, uint32_t big_key, uint32_t small_key) {
  if (big_key || small_key)
    avatar_key_list_[role_id] = {big_key, small_key};
  else
    avatar_key_list_.erase(role_id);
}

void AvatarManager::ChangeAvatarKey(int64_t role_id, uint32_t key, bool big) {
  auto keys = avatar_key_list_.find(role_id);
  // A role whose keys were removed during the download stays without them.
  if (keys != avatar_key_list_.end()) (big ? keys->second.big : keys->second.small) = key;
}

uint32_t AvatarManager::GetAvatarKey(int64_t role_id, bool big) const {
  auto keys = avatar_key_list_.find(role_id);
  if (keys == avatar_key_list_.end()) return 0;
  return big ? keys->second.big : keys->second.small;
}

// --- paths ---

std::string AvatarManager::GetDefAvatar(int prof, bool big, std::optional<int> sex) {
  if (prof <= 0) return "";
  // Only the last digit of prof counts: 13, small, with sex 1 gives small_3_1.
  std::string name = (big ? "big_" : "small_") + std::to_string(prof % 10);
  return ResPath::GetRoleHead(sex ? name + "_" + std::to_string(*sex) : name);
}

std::string AvatarManager::GetFilePath(int64_t role_id, bool big) {
  return PlatformAdapter::GetCachePath() + "avatar/" + FileName(role_id, big);
}

std::string AvatarManager::GetFileUrl(int64_t role_id, bool big) {
  return AvatarUrl() + std::to_string(UserVo::GetServerId(role_id)) + "/" + FileName(role_id, big);
}

// --- heads ---

void AvatarManager::UpdateAvatarImg(const Node& image, int64_t role_id, int prof, bool big, bool grey,
                                    std::optional<int> sex) {
  image.SetGrey(grey);
  UpdateAvatarBtn(image, role_id, prof, big, sex);
}

void AvatarManager::UpdateAvatarBtn(const Node& button, int64_t role_id, int prof, bool big,
                                    std::optional<int> sex) {
  const std::string url = GetFileUrl(role_id, big), path = GetFilePath(role_id, big);
  // The same picture is already on its way to this widget, so a repeated call doesn't start it
  // over.
  for (const Quest& quest : quest_list_)
    if (quest.widget == button && quest.url == url) return;
  // Otherwise a slower download for the previous role could still land on this widget.
  CancelUpdateAvatar(button);

  auto& pictures = Engine::Get<Pictures>();
  const uint32_t key = GetAvatarKey(role_id, big);
  const bool kept = key && FileKey(path) == key;
  std::string head = kept && pictures.Has(path) ? path : GetDefAvatar(prof, big, sex);
  if (!head.empty()) button.SetImage(head);
  if (!key || kept) return;

  auto done = [=, this, &pictures](const std::string&, const std::string& file, int64_t size) {
    if (size < 0) return;
    // Takes the key of the file that came, so the next call finds it kept and doesn't download
    // again.
    ChangeAvatarKey(role_id, FileKey(file), big);
    // A role's new picture has the same path as its old one, so the one in memory must be
    // replaced.
    pictures.Reload(file);
    if (pictures.Has(file)) button.SetImage(file);
    CancelUpdateAvatar(button);
  };
  quest_list_.push_back({button, url, HttpClient::Download(url, path, Tie(done))});
}

void AvatarManager::CancelUpdateAvatar(const Node& widget) {
  std::erase_if(quest_list_, [&](Quest quest) {
    // Quests whose widgets are gone are dropped along the way.
    if (quest.widget && !(quest.widget == widget)) return false;
    HttpClient::CancelDownload(quest.download);
    return true;
  });
}
