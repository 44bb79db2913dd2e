#include "game/yuanshen/yuanshen_cc.h"

#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/yuanshen/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/worn_list.h"

using enum ItemKinds::ItemType;
using namespace CommonDataManagerApi;
using YuanShen::GetCfg;
using YuanShenCmd::kTypes;

namespace {

enum Slot {
  Weapon,
  Dress,
  BraceletLeft,
  RingLeft,
  Girdle,
  Helmet,
  Necklace,
  BraceletRight,
  RingRight,
  Shoes
};

std::vector<int> GetSlotsFor(const ItemCfg& cfg) {
  std::vector<int> slots;
  for (int slot = Weapon; slot <= Shoes; ++slot)
    if (kTypes[slot] == cfg.type) slots.push_back(slot);
  return slots;
}

std::string SlotName(int slot) { return Language("GoldenEquip")["Name"][slot + 1].Str(); }

}  // namespace

void YuanShenCC::RegisterAllProtocols() {
  RegisterProtocol(YuanShenCmd::kSpirit, ON(OnSpirit));
  RegisterProtocol(YuanShenCmd::kExp, [this](int64_t now) {
    const int64_t before = std::exchange(exp_, now);
    OnChange();
    if (exp_ > before) FlushOpenByDef("YuanShen#Common", 0, "exchange");
  });
  RegisterProtocol(YuanShenCmd::kRaised, [this](int position, int level) {
    if (position < 1 || position > SlotCount) return;
    levels_.Set(position, level);
    OnChange();
    FlushOpenByDef("YuanShen#Common", 0, "up", {{"position", position}, {"flushTime", 0.01}});
  });
  RegisterProtocol(YuanShenCmd::kBroken, [this] {
    FlushOpenByDef("YuanShen#Common", 0, "break", {{"flushTime", 0.01}});
  });
  RegisterProtocol(YuanShenCmd::kAll, [this](const List<YuanShenCmd::Piece>& worn) {
    equip_ = {};
    for (const auto& piece : worn) Put(piece, equip_);
    OnChange();
  });
  RegisterProtocol(YuanShenCmd::kOne, [this](const YuanShenCmd::Piece& piece) {
    Put(piece, equip_);
    OnChange();
  });
  RegisterProtocol(YuanShenCmd::kBrowsed, [this](int64_t role_id, const List<int>& items) {
    Pieces pieces;
    for (int slot = 0; slot < EquipCount; ++slot) pieces[size_t(slot)] = MakePiece(items[slot + 1]);
    if (otherEquip_.Answer(role_id, std::move(pieces))) seen_->OnChange();
  });
  RegisterProtocol(YuanShenCmd::kOpened, [] { PopupApi::DelayShowSpecial("YuanShen"); });
  RegisterProtocol(YuanShenCmd::kMixed, [this](bool done, int item_id) {
    mix_->OnChange();
    if (!done) return;
    PlayEffectOnceNew(23);
    PopupApi::ShowMade(item_id);
  });
}

void YuanShenCC::Init() {
  BaseProtocol::Init();
  EquipLine::Config pieces{.kinds = ItemKinds::GetIsYuanShen, .slots = &GetSlotsFor, .name = &SlotName};
  EquipLine::Config theirs = pieces;
  pieces.worn = ON(GetEquipVo);
  pieces.wear = [this](int slot, const Series& item) { SendDress(item, slot); };
  pieces.off = ON(SendOff);
  pieces.suits = {GetSuit(equip_, true), GetSuit(equip_, false)};
  pieces.page = "Role#RoleInfoList#YuanShen";
  pieces.choose = "YuanShenChoose";
  pieces.suit = "YuanShenSuit";
  pieces.remind = "YuanShenDress";
  pieces.cond = "CondId328";
  line_ = New<EquipLine>(std::move(pieces));
  theirs.worn = [this](int slot) { return otherEquip_[size_t(slot)]; };
  theirs.suits = {GetSuit(otherEquip_, true), GetSuit(otherEquip_, false)};
  theirs.page = "Browse#Equip#YuanShen";
  seen_ = New<EquipLine>(std::move(theirs));

  ups_ = New<UpgradeLine>(
      UpgradeLine::Config{.next = [this](int) { return std::vector{GetUpgrade()}; },
                          .send = [this](const Upgrade& up, bool) { up.row ? SendUp(up.row) : SendBreak(); },
                          .views = {"YuanShen#Common"},
                          .remind = "YuanShenUp",
                          .cond = "CondId328",
                          .raises = true});
  mix_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = EquipCount,
                          .next = [this](int place) { return GetMix(place - 1); },
                          .send = [this](const Upgrade& up, bool) { SendMix(up.slot - 1, up.row); },
                          .name = [](int place) { return SlotName(place - 1); },
                          .views = {"YuanShen#Mix"},
                          .remind = "YuanShenMix",
                          .cond = "CondId328"});
  RegisterCheckRemind(
      [this] {
        const Exchange exchange = GetExchange();
        return exchange.lack.empty() && Cost(exchange.cfg["consume"]).IsEnough();
      },
      "YuanShenExchange");
  using enum OBJ_ATTR::Key;
  OnRoleAttr({CREATURE_LEVEL, ACTOR_CIRCLE, ACTOR_COIN_L, ACTOR_BIND_COIN_L},
             [this] { DoRemindDelayTime("YuanShenExchange"); });
}

// --- messages of the server ---

void YuanShenCC::OnSpirit(int stage, const List<int>& now) {
  currStage_ = stage;
  levels_ = now;
  const bool is_first = !std::exchange(has_begun_, levels_.Count() > 0) && levels_[1] == 1;
  OnChange();
  if (is_first) FlushOpenByDef("YuanShen#Common", 0, "up", {{"position", 1}, {"flushTime", 0.01}});
  DoRemindDelayTime("SkillGod");
}

void YuanShenCC::Put(const YuanShenCmd::Piece& piece, Pieces& pieces) {
  if (piece.slot < EquipCount) pieces[size_t(piece.slot)] = MakePiece(piece.item_id);
}

void YuanShenCC::OnChange() {
  line_->OnChange();
  ups_->OnChange();
  mix_->OnChange();
  DoRemindDelayTime("YuanShenExchange");
}

// --- the spirit ---

// The levels of all stages add up.
Value YuanShenCC::GetLvAttr(int stage, int level, int position) {
  const int levels = YuanShen::CountLevels(stage, level);
  return levels > 0 && stage <= int(GetCfg()["needExp"].Count())
             ? MulAtt(GetCfg()["posAttrs"][position], levels)
             : Value();
}

std::string YuanShenCC::GetStageName(int stage) { return GetCfg()["stageName"][stage]["name"].Str(); }
std::string YuanShenCC::GetColorName(int stage) {
  return WordColor(GetCfg()["stageName"][stage]["color"].Str(), GetStageName(stage));
}

int YuanShenCC::GetNextPosition() const {
  for (int position = 1; position <= SlotCount; ++position)
    if (levels_[position] < kTop) return position;
  return 0;
}

YuanShenCC::UpState YuanShenCC::GetUpState() const {
  if (GetNextPosition()) return UpState::Level;
  return GetCfg()["needExp"][GetStage() + 1] ? UpState::Break : UpState::Top;
}

Value YuanShenCC::GetTotalAttr() const {
  Value sum = GetCfg()["defaultProp"];
  for (int position = 1; position <= SlotCount; ++position)
    sum = AddAttr(sum, GetLvAttr(GetStage(), levels_[position], position), RoleApi::GetRoleJob());
  return sum;
}

// A level costs experience, a new stage is free.
Upgrade YuanShenCC::GetUpgrade() const {
  const int position = GetNextPosition();
  Upgrade up{.slot = 1, .level = GetStage(), .attrs = GetTotalAttr(), .row = position};
  if (GetUpState() == UpState::Top) return up;
  const Value need = position ? GetCfg()["needExp"][GetStage()] : Value(0);
  up.price = Value::List({{{"name", L("YuanShen.Exp")}, {"have", exp_}, {"count", need}}});
  if (position) up.next_attrs = AddAttr(up.attrs, GetCfg()["posAttrs"][position], RoleApi::GetRoleJob());
  return up;
}

Value YuanShenCC::GetTip(int position) const {
  const int stage = GetStage(), level = levels_[position];
  return {{"name", L("YuanShen.Tip8", {GetPositionName(position), GetStageName(stage), level})},
          {"attrs", GetLvAttr(stage, level, position)},
          {"next", level < kTop ? GetLvAttr(stage, level + 1, position) : GetLvAttr(stage + 1, 1, position)}};
}

// The highest row whose circle the role has reached.
YuanShenCC::Exchange YuanShenCC::GetExchange() const {
  const Value reached = YuanShen::GetExchange(RoleApi::GetRoleCircle()),
              row = reached ? reached : GetCfg()["expExchange"][1];
  Exchange exchange{row, ""};
  if (GetUpState() == UpState::Top)
    exchange.lack = L("Common.AlreadyTopLv");
  else if (!reached)
    exchange.lack = L("YuanShen.Tip2", {row["zsLv"].Str() + L("Common.Zhuan")});
  else if (!YuanShen::HasLevelsFor(row, RoleApi::GetRoleLevel()))
    exchange.lack = L("YuanShen.Tip2", {row["minLevel"].Str() + L("Common.Ji")});
  return exchange;
}

// --- equipment ---

// Pieces of a type have consecutive ids, by grade. An empty slot shows its first piece.
std::vector<Upgrade> YuanShenCC::GetMix(int slot) const {
  const ItemPtr worn = GetEquipVo(slot);
  const int first = int(GetCfg()["firstEquip"][kTypes[slot] - itYuanShenWeapon + 1].Int());
  Upgrade up{.slot = slot + 1, .name = SlotName(slot), .from = worn, .ways = {111}, .no_dot = !worn};
  if (!worn) {
    up.to = MakePiece(first);
    up.next_attrs = ItemData::GetItemConfig(first)->staitcAttrs;
    up.attrs = MulAtt(up.next_attrs, 0);
    up.price = {{"type", 0}, {"id", first}, {"count", 1}};
    up.lack = L("YuanShen.WearFirst", {ItemData::GetItemName(first)});
    return {up};
  }
  const int grade = EquipLine::GetStage(worn);
  up.to = worn;
  up.attrs = ItemData::GetItemConfig(worn->item_id)->staitcAttrs;
  const Value price = GetCfg()["mixConsume"][grade];
  if (!price) return {up};
  const ItemCfgPtr next = ItemData::GetItemConfig(first + grade);
  up.level = next->stype;
  up.row = grade;
  up.to = MakePiece(next->id);
  up.next_attrs = next->staitcAttrs;
  up.price = price;
  if (const int need = next->GetLimit(ItemKinds::ucYuanShen).value_or(0); GetSlotLv(next->suitId) < need) {
    const auto [stage, star] = GlobalFunc::GetStageStar(need);
    up.lack = L("YuanShen.Tip7", {GetPositionName(next->suitId), GetStageName(stage), star});
  }
  return {up};
}

Suit YuanShenCC::GetSuit(const Pieces& pieces, bool attacks) {
  Suit suit{.rows = [] { return GetCfg()["suitList"]; },
            .level = [&pieces](int slot) { return EquipLine::GetStage(pieces[size_t(slot)]); },
            .name = [](int slot, int) { return SlotName(slot); },
            .title =
                [attacks](int stage) {
                  return GetStageName(stage) + "·" + Language("YuanShen")["SuitName"][attacks ? 1 : 2].Str();
                },
            .attrs = [attacks](const Value& row) { return row[attacks ? "props" : "defenProps"]; }};
  for (const Value& slot : GetCfg()[attacks ? "attackPos" : "defensePos"])
    suit.slots.push_back(int(slot.Int()));
  return suit;
}

static YuanShen::Model GetModelInfo(int item_type, int grade) {
  return {.id = grade * 100 + item_type - itYuanShenWeapon + 1};
}
PROVIDE(YuanShen::GetModelInfo, GetModelInfo);
PROVIDE(YuanShen::GetSlotLv, YuanShenCC::GetSlotLv);
PROVIDE(YuanShen::GetShowStage, YuanShenCC::GetShowStage);
PROVIDE(YuanShen::GetStageName, YuanShenCC::GetStageName);
