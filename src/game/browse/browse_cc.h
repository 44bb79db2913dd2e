// Requests other players from the server, and keeps the one that the window shows. Requests of other features, for a menu or a ranking,
// don't change that one.
#pragma once
#include "feature.h"
#include "game/browse/api.h"
#include "game/browse/browse_info.h"
#include "ui/equip/equip_line.h"

struct BrowsedVo : RoleVo {
  int server_id = 0, mount_count = 0;
  std::map<int, ItemPtr> equip_list, ancient_list;  // by slot
  std::array<UShort, 5> special_rings;              // their levels
  std::vector<SCBrowse::Ring> rings;                // the normal ones
  std::vector<SCBrowse::Stones> stones;             // by slot
  std::map<int, std::vector<UShort>> rocks;         // in the equipment of gods, by slot
  std::map<int, std::vector<UChar>> dragon_levels;  // of casting, by part
};

class BrowseCC : public BaseProtocol {
  SINGLETON(BrowseCC)
  void Init() override;

  void Show(const std::string& name, int64_t role_id, int server_id);
  void BrowsePlayer(const std::string& name, int64_t role_id, int server_id,
                    Fn<void(const Value& player)> done);
  void BrowseOfficer(const std::string& name, int64_t role_id, Fn<void(const Value& player)> done);

  // --- the player shown in the window ---
  const BrowsedVo& GetRoleVo() const { return *vo_; }  // empty at first
  std::string GetName() const { return vo_->name; }
  std::string GetGuildName() const { return vo_->guild_name; }
  int64_t GetAttr(int key) const { return vo_->GetAttr(key); }
  int GetServerId() const { return vo_->server_id; }
  ItemPtr GetEquip(int slot) const { return Find(vo_->equip_list, slot); }
  ItemPtr GetSlotData(int slot) const { return Find(vo_->ancient_list, slot); }
  int GetStone(int slot, int place) const;
  int GetRock(int slot, int place) const { return GetFrom(vo_->rocks, slot, place); }
  int GetZhuLongLv(int part, int place) const { return GetFrom(vo_->dragon_levels, part, place); }
  int GetRing(int slot) const;
  int GetSpecialRing(int slot) const;

 private:
  using VoPtr = std::shared_ptr<BrowsedVo>;
  enum ShowType { Player, Siege };
  struct Question {
    std::string name;
    int64_t role_id;
    int server_id;
    std::function<void(const VoPtr& player)> done;
    ShowType type = Player;
  };
  void RegisterAllProtocols() override;
  void Ask(Question question);
  void OnInfo(const SCBrowse& info);
  static std::function<void(const VoPtr& player)> Tell(Fn<void(const Value& player)> done);
  static VoPtr Read(const SCBrowse& info);
  static ItemPtr Find(const std::map<int, ItemPtr>& items, int slot);
  template <class T>
  static int GetFrom(const std::map<int, std::vector<T>>& lists, int key, int place) {  // from 1
    const auto found = lists.find(key);
    const bool has = found != lists.end() && place >= 1 && size_t(place) <= found->second.size();
    return has ? int(found->second[size_t(place) - 1]) : 0;
  }
  bool HasSuit(const ItemPtr& item) const;

  VoPtr vo_ = std::make_shared<BrowsedVo>();
  std::vector<Question> questions_;
  Own<EquipLine> line_;
};
