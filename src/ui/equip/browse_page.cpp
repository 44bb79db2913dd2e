/*
 * Fills the look, name and guild of a page's wearer from BrowseApi, with BrowsedLook as the
 * adapter.
 */
#include "ui/equip/browse_page.h"

namespace {
struct BrowsedLook {
  template <class T>
  T GetAttr(int key) const {
    return T(BrowseApi::GetAttr(key));
  }
};
}  // namespace

RoleLook GetBrowsedLook() { return RoleLook::Of(BrowsedLook()); }

RolePage::Wearer BrowsePage::GetWearer() const {
  return {BrowseApi::GetName(), BrowseApi::GetGuildName(), GetBrowsedLook()};
}
