/*
 * Keeps the client's copy of the characters on totems and works out words, locks and reminders
 * from it. The copy changes only when the server sends all totems, one totem or one slot; the
 * requests in the header leave it alone. Each such change ends in OnChange, which renews the
 * reminder and the open page. What a browsed player has is stored apart, so it never touches one's
 * own reminders.
 */
#include "game/greek/greek_cc.h"

#include "core/set_first.h"
#include "game/bag/bag_data.h"
#include "game/browse/api.h"
#include "game/popup/api.h"
#include "game/totem/api.h"

void GreekCC::RegisterAllProtocols() {
  RegisterProtocol(GreekCmd::kAll, [this](const GreekCmd::All& all) {
    inlayList_ = GetTotems(all);
    OnChange();
  });
  RegisterProtocol(GreekCmd::kOne, [this](int kind, int pos, int slot, int item_id) {
    // The list holds totems only, so the same place of another kind would overwrite the wrong one.
    if (kind != kTotem) return;
    inlayList_.At(pos).Set(slot, item_id);
    OnChange();
  });
  RegisterProtocol(GreekCmd::kPlace, [this](int kind, int pos, const List<int>& chars) {
    if (kind != kTotem) return;
    // Overwrites just as many slots as the message has: {14001, 14002} followed by {0} leaves {0,
    // 14002}.
    SetFirst(inlayList_.At(pos), chars);
    OnChange();
  });
  RegisterProtocol(GreekCmd::kMixed, [](bool has_worked, int item_id) {
    // GreekMixPage reads this "result" to clear its choice and play the effect; a failed mix sends
    // the page nothing.
    if (has_worked) FlushOpenByDef("Greek#Mix", 0, "result", {{"item", item_id}});
  });
  RegisterProtocol(GreekCmd::kBrowsed, [this](int64_t role_id, const GreekCmd::All& all) {
    inlayListOther_.Answer(role_id, GetTotems(all));
  });
  RegisterProtocol(GreekCmd::kOpened, [] { PopupApi::DelayShowSpecial("Greek"); });
}

List<GreekCC::Chars> GreekCC::GetTotems(const GreekCmd::All& all) {
  List<Chars> totems;
  for (const GreekCmd::Chars& chars : all[kTotem]) totems.Push(chars);
  return totems;
}

void GreekCC::Init() {
  BaseProtocol::Init();
  RegistRemind("GreekInfoRemind", "Greek#Info#Totem", [this] {
    for (int pos = 1; pos <= kTotems; ++pos)
      if (GetPosRemind(pos)) return true;
    return false;
  });
  RegistRemind("GreekMixRemind", "Greek#Mix", [] {
    // A grade with canCompound set is passed over here, however many of its characters are in the
    // bag.
    for (const Value& grade : Cfg("TianShuCfg")["allGrade"])
      if (!grade["canCompound"] && GetQualityRemind(int(grade["index"].Int()))) return true;
    return false;
  });
  Bind(Totem::EventChange, ON(OnChange));  // its grade opens places
  Bind(BrowseApi::EventBrowse, ON(BrowsePlayer));
}

void GreekCC::OnChange() {
  DoRemindDelayTime("GreekInfoRemind");
  FlushOpenByDef("Greek#Info#Totem");
}

const GreekCC::Chars& GreekCC::GetChars(int pos, bool other) const {
  return (other ? inlayListOther_ : inlayList_)[pos];
}

// On a totem of grade 2, a slot that opens at grade 3 is locked, as 2 < 3.
bool GreekCC::GetIsLock(int pos, int slot) { return Totem::GetLevelByPos(pos, false) < GetOpenGrade(slot); }

// --- words ---

SuitRow GreekCC::MakeWord(const Value& grade, const Value& word, const Value& chars) {
  // Members are marked by whether they occur in chars, wherever they stand; an empty chars leaves
  // all unmarked.
  SuitRow row{.attrs_title = grade["attrTitle"].Str(), .attrs = word["props"]};
  for (const Value& item : word["itemList"]) {
    row.members.push_back({ItemData::GetItemName(int(item.Int())), IsInTable(item, chars)});
    row.title += row.members.back().name;
  }
  row.title += grade["suitTitle"].Str();
  return row;
}

std::vector<SuitRow> GreekCC::GetSuitByCharList(const Chars& chars) {
  std::vector<SuitRow> rows;
  for (const Value& grade : Cfg("TianShuCfg")["allGrade"])
    for (const Value& word : grade["wordList"])
      if (SuitRow row = MakeWord(grade, word, Value::ListOf(chars)); row.CountReached())
        rows.push_back(std::move(row));
  return rows;
}

// The first word in config order that has the item wins; nothing comes back if there is none.
std::optional<SuitRow> GreekCC::GetSuitCfgByID(int item_id) {
  for (const Value& grade : Cfg("TianShuCfg")["allGrade"])
    for (const Value& word : grade["wordList"])
      for (const Value& item : word["itemList"])
        if (item.Int() == item_id) return MakeWord(grade, word, {});
  return {};
}

// --- characters in the bag ---

std::vector<ItemPtr> GreekCC::GetBagItemsByQuality(int grade) {
  auto grade_of = [](const ItemPtr& item) { return ItemData::GetItemConfig(int(item->item_id))->stype; };
  std::vector<ItemPtr> items;
  for (const ItemPtr& item : BagData::Instance->GetBagItemDataListByType(ItemKinds::itGreek))
    if (!grade || grade_of(item) == grade) items.push_back(item);
  // The highest grade goes first, and stacks of one grade keep their order from the bag.
  std::ranges::stable_sort(items, std::greater(), grade_of);
  return items;
}

bool GreekCC::GetPosRemind(int pos) const {
  if (!Totem::GetLevelByPos(pos, false) || GetBagItemsByQuality().empty()) return false;
  // Stays within the slots that the server has told, even if those are fewer than six.
  const int places = std::min(int(GetChars(pos).Count()), SlotCount);
  for (int slot = 1; slot <= places; ++slot)
    if (!GetChars(pos)[slot] && !GetIsLock(pos, slot)) return true;
  return false;
}

// Counts characters, not stacks: one stack of 3 is enough, and so are stacks of 2 and 1.
bool GreekCC::GetQualityRemind(int grade) {
  int64_t count = 0;
  for (const ItemPtr& item : GetBagItemsByQuality(grade)) count += item->num;
  return count >= kMixed;
}
