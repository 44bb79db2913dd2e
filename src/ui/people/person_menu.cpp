/*
 * Shows a menu of actions on a player, as a plain list or as a panel with the player's data and
 * four or six buttons. Features register actions in one shared map, and opening a menu filters the
 * requested entries by that map, stores the player and draws one view per kind, which is reused. A
 * press looks its action up in the same map, runs it, then the callbacks, and closes the menu. If
 * the player's prof isn't known, the data is requested after drawing and filled in when it
 * arrives.
 */
#include "ui/people/person_menu.h"

#include "core/language.h"
#include "core/process.h"
#include "engine/scene/on_screen.h"
#include "game/browse/api.h"
#include "ui/api.h"
#include "ui/media/audio_manager.h"
#include "ui/render_unit.h"
#include "ui/widget/ui_instance_mgr.h"
#include "ui/xui.h"

using namespace ROLE_ENUM_TYPE;

namespace {

constexpr float kRow = 55, kWidth = 200, kEdge = 25;

// Registers itself during static initialisation, like the entries that features define.
const MenuEntry equip{Equip,
                      [](const PersonVo& who) { BrowseApi::Show(who.name, who.role_id, who.server_id); }};

}  // namespace

// The map is a local static, so it exists as soon as the first entry registers, whatever the order
// in which source files are initialised.
std::map<int, MenuEntry::Record>& MenuEntry::All() {
  static std::map<int, Record> all;
  return all;
}

std::vector<int> PersonMenu::Usual() {
  return {Equip, Change, Private, AddFriend, DelFriend, AddBlack, DelBlack, InviteTeam};
}

void PersonMenu::Open(Kind kind, const std::vector<Item>& items, const PersonVo& who, Point at,
                      Fn<void()> done) {
  if (IS_ON_CROSSSERVER && kind == Four) return;
  PersonMenu& menu = UiInstanceMgr::Instance->GetPersonMenu(kind);
  // On a cross server a List has these three entries, whatever the caller asked for. Six keeps its
  // entries, but FlushPanel disables all except Equip.
  menu.items_ = IS_ON_CROSSSERVER && kind == List ? std::vector<Item>{Equip, AddBlack, DelBlack} : items;
  // Entries without a registered action go for every kind, which lets Press rely on finding one.
  // The condition `shows` isn't applied to a List.
  std::erase_if(menu.items_, [&](const Item& item) {
    const auto entry = MenuEntry::All().find(item.entry);
    if (entry == MenuEntry::All().end()) return true;
    return kind != List && entry->second.shows && !entry->second.shows(who);
  });
  if (menu.items_.empty()) return;
  menu.who_ = who;
  menu.at_ = at;
  // Drops the row of the previous opening, so that a menu opened at a point doesn't close with a
  // row it has nothing to do with.
  menu.row_.reset();
  menu.done_ = std::move(done);
  // Marks answers to earlier requests as outdated, even if the menu stays open and just changes to
  // another player.
  ++menu.opened_;
  menu.IsOpen() ? menu.FlushPanel() : menu.XuiBaseView::Open();
}

void PersonMenu::OpenBeside(const Node& node, const std::vector<int>& entries, const PersonVo& who, Kind kind,
                            std::optional<Node> row) {
  if (!node) return;
  Open(kind, {entries.begin(), entries.end()}, who, MiddleOnScreen(*node.As()));
  // Must come after Open, which resets row_.
  UiInstanceMgr::Instance->GetPersonMenu(kind).row_ = row;
}

void PersonMenu::InitSkin() {
  // The kinds count from 0 and the configurations from 1: List uses 1, Four 2 and Six 3.
  config_tab = {{"people_ui_cfg", kind_ + 1}};
  zorder = COMMON_CONSTS::PANEL_MAX_ZORDER;
  is_any_click_close = true;
  is_async_load = false;
}

void PersonMenu::LoadCallBack(int, int) {
  AddRunQuest(
      [this] {
        // Without a row there is nothing to watch. Otherwise the menu closes once the row's node
        // is gone or no longer shown.
        if (IsOpen() && row_ && !(*row_ && row_->As()->isShown())) Close();
      },
      0.2);
  // The buttons of a List are created with their listeners in PlaceList.
  if (kind_ == List) return;
  for (size_t place = 0; place < Places(); ++place)
    Click({"btn", int(place) + 1}, [=, this] { Press(place); });
}

void PersonMenu::FlushPanel() {
  if (kind_ == List) return PlaceList();
  who_.Show(*this);
  for (size_t place = 0; place < Places(); ++place) {
    const Node button = N({"btn", int(place) + 1});
    // With three items in a Six, btn1 to btn3 are shown and btn4 to btn6 hidden. Items beyond the
    // last place get no button.
    button.SetVisible(place < items_.size());
    if (place >= items_.size()) continue;
    const int entry = items_[place].entry;
    button.SetText(L("Common.CustomMenuList2." + std::to_string(entry)));
    button.SetEnabled(!IS_ON_CROSSSERVER || entry == Equip);
  }
  Place(root_node->getContentSize());
  if (who_.prof <= 0) Ask();
}

// Requests the player's data, as names in chats and lists come without it.
void PersonMenu::Ask() {
  BrowseApi::BrowsePlayer(who_.name, who_.role_id, who_.server_id,
                          Tie([this, asked = opened_](const Value& player) {
                            if (!IsOpen() || asked != opened_) return;
                            const PersonVo known(player);
                            // Copies just what the caller may have lacked. The name and the ids
                            // stay as they were, and an empty guild name doesn't erase a known
                            // one.
                            who_.prof = known.prof;
                            who_.sex = known.sex;
                            who_.level = known.level;
                            who_.circle = known.circle;
                            if (!known.guild_name.empty()) who_.guild_name = known.guild_name;
                            // Not FlushPanel, which would ask again if the answer had no prof
                            // either.
                            who_.Show(*this);
                          }));
}

void PersonMenu::PlaceList() {
  // Three items give a height of 55 * 3 + 25 = 190.
  const float height = kRow * float(items_.size()) + kEdge, width = kWidth + 30;
  const Node root(root_node);
  // The same root serves each opening, so the previous background and buttons must go first.
  root.RemoveAllChildren().SetContentWH(width, height);
  root.Add(
      XUI::CreateImageViewScale9(width / 2, height / 2, width, height, ResPath::GetCommonPanel2("img9_121")));
  for (size_t place = 0; place < items_.size(); ++place) {
    const Item& item = items_[place];
    // Counts down from the upper edge: with three items the buttons are centred at 150, 95 and 40,
    // which leaves half of kEdge above and below the rows.
    const float y = height - kEdge / 2 - kRow * (float(place) + 0.5f);
    root.Add(XUI::CreateButton(width / 2, y, kWidth, 47, ResPath::GetCommonBtn("btn_107")))
        .SetText(item.text.empty() ? L("Common.CustomMenuList2." + std::to_string(item.entry)) : item.text)
        .SetFontSize(18)
        .AddClickEventListener(Tie([=, this] { Press(place); }));
  }
  Place({width, height});
}

// Below the point and within the screen.
void PersonMenu::Place(Size size) {
  auto within = [](float middle, float length, float screen) {
    // The upper bound is never less than the lower one, as std::clamp requires, even if the menu
    // is longer than the screen. For a width of 230 on a screen of 960, a middle at 900 moves to
    // 845.
    return std::clamp(middle, length / 2, std::max(screen - length / 2, length / 2));
  };
  SetRootNodeOffPos({within(at_.x, size.width, GlobalData::screen_w),
                     within(at_.y - size.height / 2, size.height, GlobalData::screen_h)},
                    true, {0, 0});
}

void PersonMenu::Press(size_t place) {
  if (place >= items_.size()) return;
  // Copies, because the action or a callback may open or close this menu, which replaces items_ or
  // clears done_.
  const Item item = items_[place];
  const auto done = done_;
  // A refused action calls neither callback and leaves the menu open.
  if (!MenuEntry::All()[item.entry].act(who_)) return;
  if (item.done) item.done();
  done();
  Close();
}

void PersonMenu::OpenCallBack() { AudioManager::Instance->PlayOpenCloseUiEffect(); }
void PersonMenu::CloseCallBack() {
  AudioManager::Instance->PlayOpenCloseUiEffect();
  // Releases whatever the callback captured, and keeps it from being called for a later opening.
  done_ = nullptr;
}

static void OpenCustomMenu3(const Value& entries, const Value& player, float x, float y) {
  std::vector<PersonMenu::Item> items;
  for (const Value& entry : entries) items.emplace_back(int(entry.Int()));
  PersonMenu::Open(PersonMenu::Six, items, PersonVo(player), {x, y});
}
PROVIDE(UiInstanceMgrApi::OpenCustomMenu3, OpenCustomMenu3);
