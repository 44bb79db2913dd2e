// The heads of players: their own portraits, or a default head. Portraits are kept in the cache folder; a key
// from the server tells whether the file is still valid.
#pragma once
#include <unordered_map>
#include <vector>

#include "ui/feature.h"
#include "ui/node.h"

namespace UserVo {
// Roles are numbered by the server that they were made on: the upper bits are its id.
constexpr int64_t GetServerId(int64_t role_id) { return role_id >> 20; }
}  // namespace UserVo

class AvatarManager : public Feature {
  SINGLETON(AvatarManager)
  void Delete() override;

  void SetAvatarKey(int64_t role_id, uint32_t big_key, uint32_t small_key);  // 0: no such portrait
  void ChangeAvatarKey(int64_t role_id, uint32_t key, bool big);             // only for a role with portraits
  uint32_t GetAvatarKey(int64_t role_id, bool big) const;

  // Shows the default head at once, and the portrait as soon as it has arrived.
  void UpdateAvatarImg(const Node& image, int64_t role_id, int prof, bool big = false, bool grey = false,
                       std::optional<int> sex = {});
  void UpdateAvatarBtn(const Node& button, int64_t role_id, int prof, bool big = false,
                       std::optional<int> sex = {});
  void CancelUpdateAvatar(const Node& widget);  // its portrait isn't shown any more

  static std::string GetDefAvatar(int prof, bool big = false, std::optional<int> sex = {});
  static std::string GetFilePath(int64_t role_id, bool big);
  static std::string GetFileUrl(int64_t role_id, bool big);

 private:
  struct Keys {
    uint32_t big = 0, small = 0;
  };
  struct Quest {
    Node widget;
    std::string url;
    int download;
  };
  std::unordered_map<int64_t, Keys> avatar_key_list_;
  std::vector<Quest> quest_list_;  // failed ones stay, or each refresh of a list would try them again
};
