#include "game/golden_equip/golden_equip_cc.h"

#include "game/bag/api.h"
#include "game/browse/api.h"
#include "game/golden_equip/api.h"
#include "game/golden_equip/strength_cc.h"
#include "game/popup/api.h"
#include "game/samsara/api.h"

using enum ItemKinds::ItemType;

void GoldenEquipCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Samsara;
  RegisterProtocol(8, ON(OnDress));
  RegisterProtocol(9, ON(OnInfo));
  RegisterProtocol(10, exchanges, [this](MsgReader& in) {
    if (in.UChar() == 0) FloatingTopRightText(L("GoldenEquip.Exchanged"));
  });
  RegisterProtocol(11, ON(OnOther));
  RegisterProtocol(12, [](MsgReader&) { PopupApi::DelayShowSpecial("GoldenEquip"); });
  RegisterProtocol(14, [this](MsgReader& in) {
    ReadSouls(in, soulList);
    OnSoulsChange();
  });
  RegisterProtocol(15, ON(OnOtherSouls));
  RegisterProtocol(16, ON(OnDressSoul));
  for (int cmd : {17, 18})
    RegisterProtocol(cmd, [this](MsgReader&) {
      PlayEffectOnceNew(18);
      mixes->OnChange();
    });
}

int GoldenEquipCC::GetMinStype() const {
  int lowest = INT_MAX;
  for (int slot = 1; slot <= EquipCount; ++slot) lowest = std::min(lowest, EquipLine::GetStage(GetVo(slot)));
  return lowest;
}

static std::string SlotName(int slot) { return Language("GoldenEquip")["Name"][slot].Str(); }

void GoldenEquipCC::Init() {
  BaseProtocol::Init();
  Bind(EquipLine::WORN_CHANGE, ON(OnSoulsChange));  // pieces of reincarnation have holes, too
  auto slots = [](const ItemCfg& cfg) { return GetSlotByType(cfg.type); };
  line = New<EquipLine>(
      EquipLine::Config{.kinds = ItemKinds::GetIsGoldenEquip,
                        .slots = slots,
                        .worn = ON(GetVo),
                        .wear = [this](int slot, const Series& item) { SendProto(7, item, Char(slot)); },
                        .off = [this](int slot) { SendProto(8, Char(slot)); },
                        .name = &SlotName,
                        .suits = {GetSuit(Skill)},
                        .page = "Role#RoleInfoList#GoldenEquip",
                        .choose = "GoldenEquipChoose",
                        .suit = "GoldenEquipSkill",
                        .resolve = "GoldenEquipResolve",
                        .exchange = "GoldenEquipExchange",
                        .gains = ON(GetGains),
                        .melt =
                            [this](const std::vector<Series>& items) {
                              Body body{Char(int(items.size()))};
                              for (const Series& item : items) body.Add(item);
                              SendProto(15, body);
                            },
                        .remind = "GoldenEquipDress",
                        .cond = "CondId48",
                        .remind_resolve = "GoldenEquipResolve"});
  seen = New<EquipLine>(EquipLine::Config{.kinds = ItemKinds::GetIsGoldenEquip,
                                          .slots = slots,
                                          .worn = [this](int slot) { return otherList[slot]; },
                                          .name = &SlotName,
                                          .page = "Browse#Equip#GoldenEquip"});
  ups = New<UpgradeLine>(UpgradeLine::Config{
      .count = EquipCount,
      .next = ON(GetNext),
      .send = [this](const Upgrade& up, bool) { SendProto(9, Char(up.slot), Char(up.row)); },
      .name = &SlotName,
      .views = {"Samsara#GoldenMix"},
      .remind = "GoldenEquipMix",
      .cond = "CondId48"});
  mixes = New<UpgradeLine>(UpgradeLine::Config{
      .next = [](int) { return GetMixes(); },
      .send = [this](const Upgrade& up, bool) { SendProto(17, UInt(int(up.to->item_id))); },
      .views = {"GoldenEquipMix"},
      .remind = "GoldenEquipSoulMix",
      .cond = "CondId48"});
  exchanges = New<UpgradeLine>(
      UpgradeLine::Config{.next = [](int) { return GetExchangeList(); },
                          .send = [this](const Upgrade& up, bool) { SendProto(10, Char(1), Char(up.row)); },
                          .views = {"GoldenEquipExchange"}});
}

// --- what the server says ---

ItemPtr GoldenEquipCC::ReadPiece(MsgReader& in) {
  const int item_id = int(in.UInt());
  return item_id ? ItemData::CreateItemBaseVo(ItemData::GetItemConfig(item_id)) : nullptr;
}

void GoldenEquipCC::OnInfo(MsgReader& in) {
  list.Clear();
  for (int count = in.UChar(); count > 0; --count) {
    const int slot = in.UChar();
    list.Set(slot, ReadPiece(in));
  }
  OnChange();
}

void GoldenEquipCC::OnDress(MsgReader& in) {
  const int slot = in.UChar();
  list.Set(slot, ReadPiece(in));
  OnChange();
}

void GoldenEquipCC::OnChange() {
  line->OnChange();
  ups->OnChange();
  GoldenEquipStrengthCC::Instance->ups->OnChange();
}

void GoldenEquipCC::ReadSouls(MsgReader& in, Souls& souls) {
  for (int count = in.UChar(); count > 0; --count) {
    const int type = in.UChar(), slot = in.UChar();
    List<int>& holes = souls[{type, slot}];
    holes.Clear();
    for (int hole = in.UChar(); hole > 0; --hole) holes.Push(int(in.UInt()));
  }
}

void GoldenEquipCC::OnDressSoul(MsgReader& in) {
  const int type = in.UChar(), slot = in.UChar(), hole = in.UChar();
  soulList[{type, slot}].Set(hole, int(in.UInt()));
  OnSoulsChange();
}

void GoldenEquipCC::OnSoulsChange() {
  DoRemindDelayTime("GoldenEquipInlay");
  FlushOpenByDef("Samsara#GoldenInlay");
}

// --- another player ---

void GoldenEquipCC::BrowsePlayer(int64_t role_id, int server_id) {
  SendProto(11, otherList.Ask(role_id, server_id));
  BrowsePlayerSoul(role_id, server_id);
  GoldenEquipStrengthCC::Instance->BrowsePlayer(role_id, server_id);
}

void GoldenEquipCC::OnOtherSouls(MsgReader& in) {
  const int64_t role_id = in.UInt();
  Souls souls;
  ReadSouls(in, souls);
  otherSoulList.Answer(role_id, std::move(souls));
}

void GoldenEquipCC::OnOther(MsgReader& in) {
  const int64_t role_id = in.UInt();
  List<ItemPtr> pieces;
  for (int count = in.UChar(); count > 0; --count) {
    const int slot = in.UChar();
    pieces.Set(slot, ReadPiece(in));
  }
  if (otherList.Answer(role_id, std::move(pieces))) seen->OnChange();
}

// --- the pieces ---

std::vector<int> GoldenEquipCC::GetSlotByType(int item_type) {
  switch (item_type) {
    case itGoldenEquipWeapon: return {1};
    case itGoldenEquipDress: return {2};
    case itGoldenEquipBracelet: return {3, 8};
    case itGoldenEquipRing: return {4, 9};
    case itGoldenEquipGirdle: return {5};
    case itGoldenEquipHelmet: return {6};
    case itGoldenEquipNecklace: return {7};
    case itGoldenEquipShoes: return {10};
    default: return {};
  }
}

std::vector<Upgrade> GoldenEquipCC::GetNext(int slot) const {
  const Value cfg = GetCfg();
  const ItemPtr worn = GetVo(slot);
  Upgrade up{.slot = slot, .from = worn, .ways = {59}};
  if (!worn) {
    up.to = GetFirst(slot);
    up.attrs = ItemData::GetItemConfig(up.to->item_id)->staitcAttrs;
    up.price = {{"type", 0}, {"id", int(up.to->item_id)}, {"count", 1}};
    up.lack = L("GoldenEquip.Empty");
    return {up};
  }
  up.to = worn;
  up.attrs = ItemData::GetStaitcAttrs(ItemData::GetItemConfig(worn->item_id));
  for (const auto& [row, next] : cfg["upGrade"][slot].Pairs()) {
    if (next["needTakeOnItem"].Int() != worn->item_id) continue;
    const ItemCfgPtr target = ItemData::GetItemConfig(int(next["itemId"].Int()));
    const int level = target->GetLimit(ItemKinds::ucSamsaraLevel).value_or(0);
    up.row = int(row.Int());
    up.level = target->stype;
    up.to = ItemData::CreateItemBaseVo(target);
    up.next_attrs = ItemData::GetStaitcAttrs(target);
    up.price = next["consume"];
    if (SamsaraApi::GetLv() < level)
      up.lack = L("GoldenEquip.NeedStage", {GlobalFunc::GetStageStar(level).stage});
    break;
  }
  return {up};
}

// Only what is no better than the worn pieces may be melted, and the first stage isn't worth it.
Value GoldenEquipCC::GetGains(const ItemCfg& cfg) const {
  for (int slot : GetSlotByType(cfg.type))
    if (cfg.stype < 2 || cfg.stype > EquipLine::GetStage(GetVo(slot))) return {};
  for (const Value& row : GetCfg()["decEquip"])
    if (row["itemType"].Int() == cfg.type) return row["stage"][cfg.stype - 1];
  return {};
}

Suit GoldenEquipCC::GetSuit(SuitType type) const {
  static constexpr const char* kSuits[] = {"", "attackSuits", "defenseSuits"};
  Suit suit{.rows = [type] { return type ? GetCfg()[kSuits[type]]["suits"] : GetCfg()["skillSuits"]; },
            .level = [this](int slot) { return EquipLine::GetStage(GetVo(slot)); },
            .name = [](int slot, int) { return SlotName(slot); },
            .title =
                [type](int stage) {
                  return L("GoldenEquip.Suit", {stage, Language("GoldenEquip")["SuitName"][type + 1]});
                },
            .attrs = [](const Value& row) { return row["property"]; }};
  for (const Value& slot : type ? GetCfg()[kSuits[type]]["pos"] : GetCfg()["allPos"])
    suit.slots.push_back(int(slot.Int()));
  if (type == Skill)
    suit.skill = [](const Value&, int stage) {
      const Value cfg = GetCfg();
      return SuitRow::Skill{cfg["skillName"].Str(), cfg["skillDesc"].Str(),
                            ResPath::GetCommon2("golden_equip_skill"), stage};
    };
  return suit;
}

// --- soul stones ---

std::vector<GoldenEquipCC::Piece> GoldenEquipCC::GetShowList() const {
  std::vector<Piece> pieces;
  for (int slot : {1, 2, 6, 7, 3, 8, 4, 9, 5, 10})
    if (const ItemPtr item = GetVo(slot)) pieces.push_back({OfGolden, slot, item});
  for (int slot = 1; slot <= 6; ++slot)
    if (const ItemPtr item = SamsaraApi::GetWorn(slot)) pieces.push_back({OfSamsara, slot, item});
  return pieces;
}

std::vector<GoldenEquipCC::Soul> GoldenEquipCC::GetSouls(const Piece& piece, bool of_other) const {
  const Souls& souls = of_other ? otherSoulList : soulList;
  const auto found = souls.find({piece.type, piece.slot});
  const int stage = EquipLine::GetStage(piece.item);
  std::vector<Soul> holes;
  for (const Value& need : GetCfg()["inlayOpen"])
    holes.push_back({.item_id = found == souls.end() ? 0 : found->second[int64_t(holes.size()) + 1],
                     .need = int(need.Int()),
                     .is_open = stage >= need.Int()});
  return holes;
}

int GoldenEquipCC::GetBestInBag() {
  int best = 0;
  for (const ItemPtr& item : *BagApi::GetItemDataList())
    if (ItemKinds::GetIsHolySoul(item->type)) best = std::max(best, EquipLine::GetStage(item));
  return best;
}

bool GoldenEquipCC::IsWorse(const Soul& soul, int stage) {
  return soul.is_open && (soul.item_id ? ItemData::GetItemConfig(soul.item_id)->stype : 0) < stage;
}

bool GoldenEquipCC::HasWorse(const Piece& piece, int stage) const {
  return std::ranges::any_of(GetSouls(piece), [stage](const Soul& soul) { return IsWorse(soul, stage); });
}

Value GoldenEquipCC::GetMixCfg(int item_id) {
  for (const Value& row : GetCfg()["shengHunCom"])
    if (row["needItemId"].Int() == item_id) return row;
  return {};
}

std::vector<Upgrade> GoldenEquipCC::GetMixes() {
  std::vector<Upgrade> list;
  for (const Value& row : GetCfg()["shengHunCom"]) {
    Upgrade up{.slot = 1};
    up.to = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(row["nItemId"].Int())));
    up.price = {{"type", 0}, {"id", row["needItemId"]}, {"count", row["needCount"]}};
    list.push_back(std::move(up));
  }
  return list;
}

static int GetModelId(int item_type, int stage) {
  const std::vector<int> slots = GoldenEquipCC::GetSlotByType(item_type);
  if (slots.empty()) return 0;
  const Value models = GoldenEquipCC::GetCfg()["model"][slots[0]];  // higher stages look like the last one
  return int(models[std::min<int64_t>(stage, models.Count())]["id"].Int());
}
std::vector<Upgrade> GoldenEquipCC::GetExchangeList() {
  std::vector<Upgrade> list;
  for (const Value& row : GetCfg()["exchange"]) {
    Upgrade up{.slot = 1, .price = row["consume"], .row = int(list.size()) + 1, .quiet = true};
    up.to = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(row["itemId"].Int())));
    list.push_back(std::move(up));
  }
  return list;
}

PROVIDE(GoldenEquip::GetMinStype, GoldenEquipCC::GetMinStype);
PROVIDE(GoldenEquip::GetModelId, GetModelId);
PROVIDE(GoldenEquip::BrowsePlayerSoul, GoldenEquipCC::BrowsePlayerSoul);
