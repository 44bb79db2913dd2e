/*
 * Keeps the titles that the server reports and judges the rows of HeadTitle by them, by the bag
 * and by the age of the server. Messages change titles_ first and then fire EventUpdate, because
 * listeners read the map at once. Two rows that name each other in `mutex` form a pair, and
 * listing, reminders and prices each treat it in their own way. Ownership and items are looked up
 * at every call, so answers follow the current state.
 */
#include "game/title/title_cc.h"

#include "engine/engine.h"
#include "game/bag/api.h"
#include "game/title/api.h"

namespace {

constexpr int kKinds[] = {4, 1, 2, 3, 5};  // `type` of the titles on each tab

// A job of 0 suits every role, and a row without a channel list suits every channel.
bool IsListed(const Value& title) {
  const int64_t job = title["job"].Int(), merges = title["combineCount"].Int();
  const OtherData& days = *OtherData::Instance;
  const int count = days.GetCombindCount();
  if (job && job != RoleData::Instance->GetRoleBaseProf()) return false;
  if (const Value channels = title["spidlist"]) {
    bool is_ours = false;
    for (const Value& id : channels) is_ours |= id.Str() == SPID;
    if (!is_ours) return false;
  }
  // With combineCount 1 and combineDay 3, a title appears on the third day of the first merge, or
  // at once if there have been two.
  return title["openDay"].Int() <= days.GetOpenServerDays() &&
         (count > merges || (count == merges && title["combineDay"].Int() <= days.GetCombineDays()));
}

// The titles that the item activates. The bag asks for each of its items after each change.
const std::vector<Value>& GetTitlesOf(int item_id) {
  // Indexes the table by item once, so that the bag's many questions don't walk through all rows.
  struct ByItem {
    std::unordered_map<int64_t, std::vector<Value>> titles;
    ByItem() {
      for (const auto& [id, title] : Cfg("HeadTitle").Pairs())
        if (const int64_t item = title["nItemId"].Int()) titles[item].push_back(title);
    }
  };
  // Static because the function returns a reference, which must outlive the call.
  static const std::vector<Value> none;
  const auto& titles = Engine::Get<ByItem>().titles;
  const auto found = titles.find(item_id);
  return found == titles.end() ? none : found->second;
}

}  // namespace

void TitleCC::RegisterAllProtocols() {
  RegisterProtocol(TitleCmd::kAll, [this](const List<TitleCmd::Title>& all) {
    for (const TitleCmd::Title& title : all) Take(title);
    DispatchEvent(EventUpdate);
    DoRemindDelayTime("DressTitle");
  });
  RegisterProtocol(TitleCmd::kWorn, [](Unread) {});
  RegisterProtocol(TitleCmd::kGained, [this](const TitleCmd::Title& title) {
    Take(title);
    DispatchEvent(EventUpdate);
    // An open page moves its selection to the new title if its current tab lists it.
    FlushOpenByDef("Dress#Title", 0, "selectId", {{"id", title.id}});
    DoRemindDelayTime("DressTitle");
  });
  RegisterProtocol(TitleCmd::kEnded, [this](int title_id) {
    titles_.erase(title_id);
    DispatchEvent(EventUpdate);
    DoRemindDelayTime("DressTitle");
  });
}

// Counts down from the last report: 100 seconds received 30.5 seconds ago give 69. A permanent
// title arrives with 0 and so turns negative here; callers must look at the row's `time` first.
int TitleCC::GetTitleTime(int title_id) const {
  const auto found = titles_.find(title_id);
  if (found == titles_.end()) return 0;
  return int(std::floor(found->second.left - (Status::NowTime - found->second.got)));
}

// --- rows ---

Value TitleCC::GetCfgByItemId(int item_id) {
  const std::vector<Value>& titles = GetTitlesOf(item_id);
  return titles.empty() ? Value() : titles.front();
}

// The place in kKinds gives the tab: type 4 is on tab 1, type 1 on tab 2.
int TitleCC::GetTab(const Value& title) {
  for (int tab = 1; tab <= kTabs; ++tab)
    if (kKinds[tab - 1] == title["type"].Int()) return tab;
  return 0;
}

std::vector<Value> TitleCC::GetCfgListByType(int tab) {
  std::vector<Value> list;
  for (auto [id, title] : Cfg("HeadTitle").Pairs())
    if (GetTab(title) == tab && IsListed(title)) list.push_back(title);
  return list;
}

std::vector<Value> TitleCC::GetShown(int tab) const {
  std::vector<Value> list = GetCfgListByType(tab);
  // Drops a row of a pair if it isn't owned and is either not the default or has an owned
  // counterpart. With neither owned the default stays; once the other is owned, that one replaces
  // it.
  std::erase_if(list, [this](const Value& title) {
    const int id = int(title["titleId"].Int()), other = int(title["mutex"].Int());
    return other && !GetIsActive(id) && (!title["mutexDefault"] || GetIsActive(other));
  });
  return list;
}

// --- activating ---

bool TitleCC::HasItemFor(const Value& title) const {
  const int item = int(title["nItemId"].Int());
  return item && BagApi::GetItemNumInBagById(item) > 0;
}

bool TitleCC::IsHaveTitleByItemId(int item_id) const {
  const Value title = GetCfgByItemId(item_id);
  return title && (HasItemFor(title) || GetIsActive(int(title["titleId"].Int())));
}

// Not if the title, or the other one of its pair, is owned for good.
bool TitleCC::IsTitleItem(int item_id) const {
  for (int tab : {1, 4})
    for (const Value& title : GetTitlesOf(item_id)) {
      if (GetTab(title) != tab || !IsListed(title)) continue;
      const int id = int(title["titleId"].Int()), other = int(title["mutex"].Int());
      // The first listed row decides. An owned title still wants the item only if it has a time
      // limit.
      return GetIsActive(id) ? title["time"].Int() > 0 : !(other && GetIsActive(other));
    }
  return false;
}

bool TitleCC::CanActivSpecial(const Value& title) const {
  const int other = int(title["mutex"].Int());
  if (!title["nItemId"] || GetIsActive(int(title["titleId"].Int()))) return false;
  // The counterpart's item counts too, because GetPrice then turns the activation to that title.
  return HasItemFor(title) || (other && !GetIsActive(other) && HasItemFor(GetCfgById(other)));
}

bool TitleCC::CheckTabRemind(int tab) const {
  // Goes through the unfiltered rows, so the hidden title of a pair is checked for its own item.
  return std::ranges::any_of(GetCfgListByType(tab), [this](const Value& title) {
    const int other = int(title["mutex"].Int());
    return !GetIsActive(int(title["titleId"].Int())) && !(other && GetIsActive(other)) && HasItemFor(title);
  });
}

// Tries the title's own item, then its counterpart's, then diamonds. The second is skipped for an
// owned title, which can only be renewed itself. Without item or diamonds the price is false.
TitleCC::Price TitleCC::GetPrice(const Value& title) const {
  const int id = int(title["titleId"].Int());
  const Value other = GetCfgById(int(title["mutex"].Int()));
  if (HasItemFor(title)) return {id, int(title["nItemId"].Int())};
  if (other && !GetIsActive(id) && HasItemFor(other))
    return {int(other["titleId"].Int()), int(other["nItemId"].Int())};
  return {id, 0, title["consume"][1]["count"].Int()};
}

PROVIDE(TitleApi::GetCfgById, TitleCC::GetCfgById);
PROVIDE(TitleApi::IsHaveTitleByItemId, TitleCC::IsHaveTitleByItemId);
