#include "ui/equip/browse_page.h"

#include "game/browse/api.h"

namespace {
struct BrowsedLook {
  template <class T>
  T GetAttr(int key) const {
    return T(BrowseApi::GetAttr(key));
  }
};
}  // namespace

void BrowsePage::ShowIndexCallBack(int) {
  if (const int64_t role_id = BrowseApi::GetAttr(OBJ_ATTR::ENTITY_ID)) Ask(role_id, BrowseApi::GetServerId());
  FlushPanel();
}

void BrowsePage::OnFlush(const Value& t, int index) {
  if (t["player"]) return ShowIndexCallBack(index);  // another one
  RolePage::OnFlush(t, index);
}

RolePage::Wearer BrowsePage::GetWearer() const {
  return {BrowseApi::GetName(), BrowseApi::GetGuildName(), RoleLook::Of(BrowsedLook())};
}
