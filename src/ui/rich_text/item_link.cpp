// Items in texts: {i;ff8a00;龙吟剑;205}. The link of a piece of equipment contains its data, so that others see
// its stages and stars: {i;ff8a00;ZZZZ205;205:4:12:...;}.
#include "core/util.h"
#include "game/bag/api.h"
#include "game/tip/api.h"
#include "net/common_reader.h"
#include "net/item_type.h"
#include "ui/rich_text/mark.h"

namespace {

// kBeforeStars is the number of fields that VisitFields visits before the stars and has to change
// with it. A full link has 20 + 2 * 6 = 32 fields.
constexpr size_t kStars = 6, kBeforeStars = 20;

// All fields of a link, in their order.
template <class Io>
void VisitFields(ItemDataWrapper& item, Io io) {
  // This order is the format of the links: CreateItemStr writes with it and ParseServerItemParam
  // reads with it. A field inserted or moved here shifts the meaning of all that follow, also in
  // links from clients that still use the former order.
  io(item.item_id), io(item.quality), io(item.strengthen_level), io(item.num), io(item.is_bind),
      io(item.hand_pos);
  io(item.use_time), io(item.type), io(item.destiny), io(item.destiny_att1), io(item.destiny_att2);
  io(item.createPlayerName), io(item.createTimeStamp), io(item.createSceneID), io(item.createMonsterID);
  io(item.fuseLv), io(item.killDragon), io(item.lucky_value), io(item.durability), io(item.dragonReborn);
  for (auto& attr : item.attr) io(attr.index), io(attr.star);
}

// Decides whether a link contains all fields or just the id. An item of another type counts as
// well once it has a fuseLv.
bool IsEquipment(const ItemDataWrapper& item, int type) {
  using K = ItemKinds;
  return K::IsBaseEquipType(type) || K::GetIsGodGrain(type) || K::GetIsAncientBaseType(type) ||
         K::GetIsAncientRareType(type) || K::GetIsAncientRareDragonType(type) || K::GetIsSamsara(type) ||
         item.fuseLv;
}

// Server and configuration write colours in several ways: 48eb00, ff48eb00, and 65280 as a number.
Color3B GetItemLinkColor(const Mark& m) {
  std::string color = m[2].Str();
  // Up to six characters without a letter are a number: 65280 is 0x00ff00, a green. All else goes
  // to ReadColor, which takes the last six digits, so ff48eb00 becomes 48eb00.
  bool is_number = !color.empty() && color.size() <= 6 && color.find_first_not_of("0123456789") == color.npos;
  return is_number && m.Int(2) > 0 ? UInt2C3b(uint32_t(m.Int(2))) : m.ReadColor(color, COLOR3B::WHITE);
}

}  // namespace

namespace RichTextUtil {

std::string CreateItemStr(const Value& data) {
  const ItemPtr item = ItemApi::ToItem(data);
  if (!item || !item->item_id) return "";
  ItemCfgPtr cfg = ItemApi::GetItemConfig(item->item_id);
  ItemDataWrapper sent = *item;
  sent.createPlayerName = WithoutMarks(item->createPlayerName);
  sent.attr.resize(kStars);
  // The format has no field for these two values, so they travel in fields of the copy, and `item`
  // itself stays as it is. ParseServerItemParam moves them back for the same types: change both
  // together.
  if (ItemKinds::GetIsSamsara(cfg->type)) sent.lucky_value = item->zhuLongLv;
  if (ItemKinds::GetIsHolyTurtle(cfg->type)) sent.killDragon = item->stage.value_or(1);
  std::vector<Value> fields;
  VisitFields(sent, [&](const auto& field) { fields.push_back(field); });
  // Only the id is left for other items. The reader sees from the single field that the link has
  // no data and leaves `linked` false.
  if (!IsEquipment(*item, cfg->type)) fields.resize(1);

  // A default name isn't sent, as all clients have it in their configuration.
  std::string name = ItemApi::GetItemShowName(item, cfg);
  // ParseItem recognises this form, such as ZZZZ205, and puts in the name from the reader's own
  // configuration.
  name = name == cfg->name ? ItemIdFormat + fields[0].Str() : WithoutMarks(name);
  return "{i;" + UInt2Str(cfg->color) + ";" + name + ";" + Join(fields, ":") + ";}";
}

ItemPtr ParseServerItemParam(std::string_view param) {
  auto item = std::make_shared<ItemDataWrapper>();
  const auto fields = Split(param, ":");
  item->linked = fields.size() > 1;
  // Every star takes two fields, and a half pair counts as one: 32 fields give (12 + 1) / 2 = 6
  // stars, 23 give (3 + 1) / 2 = 2, where the last has only its index.
  item->attr.resize(fields.size() > kBeforeStars ? std::min((fields.size() - kBeforeStars + 1) / 2, kStars)
                                                 : 0);
  // The lambda keeps its place in the fields between the calls. Once they run out, the rest of the
  // item keeps its defaults, so short links can be read, too.
  VisitFields(*item, [next = fields.begin(), end = fields.end()]<class T>(T& field) mutable {
    if (next == end) return;
    if constexpr (std::is_same_v<T, Str>)
      field = *next++;
    else if constexpr (requires { field.wire; })  // any player can write a link: too large values are cut off
      field.wire = decltype(field.wire)(Value(*next++).Int());
    else if constexpr (std::is_same_v<T, int>)  // levels
      field = uint16_t(Value(*next++).Int());
    else
      field = T(Value(*next++).Int());
  });

  int type = ItemApi::GetItemConfig(item->item_id)->type;
  // Moves the borrowed values back and empties the fields they came in, or they would also count
  // as luck or killDragon. A stage is at least 1, even if the link has none.
  if (ItemKinds::GetIsSamsara(type)) item->zhuLongLv = std::exchange(item->lucky_value, Char());
  if (ItemKinds::GetIsHolyTurtle(type)) item->stage = std::max(std::exchange(item->killDragon, 0), 1);
  if (ItemKinds::GetIsGoldenEquip(type) && item->fuseLv)
    item->strengthen_level = std::exchange(item->fuseLv, UShort());
  return item;
}

void ParseItem(const Mark& m) {
  std::string param = m[4].Str(), id = param.substr(0, param.find(':')), name = m[3].Str();
  int64_t item_id = Value(id).Int();
  // Only ids from 1 to 65535 are shown as a link. For others the mark adds nothing.
  if (item_id <= 0 || item_id > std::numeric_limits<uint16_t>::max()) return;
  if (name == ItemIdFormat + id) name = ItemApi::GetItemConfig(int(item_id))->name;
  // The data is parsed when the link is pressed, so a text with many items only keeps their
  // strings.
  m.AddLink(name, GetItemLinkColor(m),
            [param] { TipApi::OpenItem(ParseServerItemParam(param), EquipTip::FROM_NORMAL); });
}

void OpenItemTip(int item_id) { TipApi::OpenItem(ItemApi::ToItem(item_id), EquipTip::FROM_NORMAL); }

}  // namespace RichTextUtil
