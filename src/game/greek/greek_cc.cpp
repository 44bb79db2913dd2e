#include "game/greek/greek_cc.h"

#include "game/bag/bag_data.h"
#include "game/browse/api.h"
#include "game/popup/api.h"
#include "game/totem/api.h"
#include "net/read_list.h"

void GreekCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Zodiac;
  RegisterProtocol(25, [this](MsgReader& in) {
    inlayList = ReadAll(in);
    OnChange();
  });
  RegisterProtocol(26, [this](MsgReader& in) {
    const int type = in.UChar(), pos = in.UChar(), slot = in.UChar(), item_id = in.UShort();
    if (type != kTotem) return;
    inlayList.At(pos).Set(slot, item_id);
    OnChange();
  });
  RegisterProtocol(27, [this](MsgReader& in) {
    const int type = in.UChar(), pos = in.UChar(), count = in.UChar();
    if (type != kTotem) return;
    for (int slot = 1; slot <= count; ++slot) inlayList.At(pos).Set(slot, in.UShort());
    OnChange();
  });
  RegisterProtocol(28, [](MsgReader& in) {
    if (in.UChar() == 1) FlushOpenByDef("Greek#Mix", 0, "result", {{"item", in.UShort()}});
  });
  RegisterProtocol(29, [this](MsgReader& in) {
    const int64_t role_id = in.UInt();
    inlayListOther.Answer(role_id, ReadAll(in));
  });
  RegisterProtocol(30, [](MsgReader&) { PopupApi::DelayShowSpecial("Greek"); });
}

List<GreekCC::Chars> GreekCC::ReadAll(MsgReader& in) {
  List<Chars> totems;
  const int types = in.UChar();
  for (int type = 1; type <= types; ++type) {
    const int places = in.UChar();
    for (int pos = 1; pos <= places; ++pos) {
      const Chars chars = ReadList<UShort>(in);
      if (type == kTotem) totems.Set(pos, chars);
    }
  }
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
  return (other ? inlayListOther : inlayList)[pos];
}

bool GreekCC::GetIsLock(int pos, int slot) { return Totem::GetLevelByPos(pos, false) < GetOpenGrade(slot); }

// --- words ---

static SuitRow MakeWord(const Value& grade, const Value& word, const GreekCC::Chars& chars) {
  SuitRow row{.title = L("Greek.Word", {grade["name"], word["name"]}), .attrs = word["props"]};
  for (const Value& item : word["itemList"])
    row.members.push_back(
        {ItemData::GetItemName(int(item.Int())), std::ranges::count(chars, int(item.Int())) > 0});
  return row;
}

std::vector<SuitRow> GreekCC::GetSuitByCharList(const Chars& chars) {
  std::vector<SuitRow> rows;
  for (const Value& grade : Cfg("TianShuCfg")["allGrade"])
    for (const Value& word : grade["wordList"])
      if (SuitRow row = MakeWord(grade, word, chars); row.CountReached()) rows.push_back(std::move(row));
  return rows;
}

std::optional<SuitRow> GreekCC::GetSuitCfgByID(int item_id) {
  for (const Value& grade : Cfg("TianShuCfg")["allGrade"])
    for (const Value& word : grade["wordList"])
      for (const Value& item : word["itemList"])
        if (item.Int() == item_id) return MakeWord(grade, word, {});
  return {};
}

// --- what there is in the bag ---

std::vector<ItemPtr> GreekCC::GetBagItemsByQuality(int grade) {
  auto grade_of = [](const ItemPtr& item) { return ItemData::GetItemConfig(int(item->item_id))->stype; };
  std::vector<ItemPtr> items;
  for (const ItemPtr& item : BagData::Instance->GetItemDataList())
    if (ItemKinds::GetIsGreek(item->type) && (!grade || grade_of(item) == grade)) items.push_back(item);
  std::ranges::stable_sort(items, std::greater(), grade_of);
  return items;
}

bool GreekCC::GetPosRemind(int pos) const {
  if (GetBagItemsByQuality().empty()) return false;
  for (int slot = 1; slot <= SlotCount; ++slot)
    if (!GetChars(pos)[slot] && !GetIsLock(pos, slot)) return true;
  return false;
}

bool GreekCC::GetQualityRemind(int grade) {
  int64_t count = 0;
  for (const ItemPtr& item : GetBagItemsByQuality(grade)) count += item->num;
  return count >= kMixed;
}
