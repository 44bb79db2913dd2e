/*
 * Keeps the client's copy of the spirit and feeds it to the pages, reminders and other features.
 * Server messages write the stage, levels, experience and pieces, and OnChange then refreshes the
 * lines that Init has built. Those lines ask back through callbacks for the next upgrade, recipe
 * or suit, and send the player's choice to the server. Nothing is changed locally on sending: the
 * state moves only when the answer arrives. Slots count from 0 in messages and arrays, but from 1
 * in tables, lists and upgrade places.
 */
#include "game/yuanshen/yuanshen_cc.h"

#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/yuanshen/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/recipe_chain.h"
#include "ui/equip/worn_list.h"

using enum ItemKinds::ItemType;
using namespace CommonDataManagerApi;
using YuanShen::GetAttrs, YuanShen::GetCfg;
using YuanShenCmd::kTypes;

namespace {

// The values index kTypes and travel in messages, so the order must stay that of kTypes.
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

// A ring gives 3 and 8, a weapon just 0, and a type that isn't in kTypes gives an empty list.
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
    // Raising a level lowers the experience, and only a gain may play the exchange on the page, so
    // the old value is kept for comparison.
    const int64_t before = std::exchange(exp_, now);
    OnChange();
    if (exp_ > before) FlushOpenByDef("YuanShen#Common", 0, "exchange");
  });
  RegisterProtocol(YuanShenCmd::kRaised, [this](int position, int level) {
    // Positions outside 1 to 8 are dropped before they reach levels_.
    if (position < 1 || position > SlotCount) return;
    levels_.Set(position, level);
    OnChange();
    FlushOpenByDef("YuanShen#Common", 0, "up", {{"position", position}, {"flushTime", 0.01}});
  });
  RegisterProtocol(YuanShenCmd::kBroken, [this] {
    FlushOpenByDef("YuanShen#Common", 0, "break", {{"flushTime", 0.01}});
  });
  RegisterProtocol(YuanShenCmd::kAll, [this](const List<YuanShenCmd::Piece>& worn) {
    // Cleared first, so that a slot the message leaves out ends up empty.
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
    // Comes before the check, since the page must refresh after a failed attempt too.
    mix_->OnChange();
    if (!done) return;
    PlayEffectOnceNew(23);
    PopupApi::ShowMade(item_id);
  });
}

void YuanShenCC::Init() {
  BaseProtocol::Init();
  EquipLine::Config pieces{.kinds = ItemKinds::GetIsYuanShen, .slots = &GetSlotsFor, .name = &SlotName};
  // Copied before the handlers for wearing and taking off are set, so the line of another player's
  // pieces can't change anything.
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

  // GetUpgrade puts the position into row. A row of 0 means that no position can rise, and the
  // same button then asks for the break.
  ups_ = New<UpgradeLine>(
      UpgradeLine::Config{.next = [this](int) { return std::vector{GetUpgrade()}; },
                          .send = [this](const Upgrade& up, bool) { up.row ? SendUp(up.row) : SendBreak(); },
                          .views = {"YuanShen#Common"},
                          .remind = "YuanShenUp",
                          .cond = "CondId328",
                          .raises = true});
  // Places count from 1 here: place 1 is slot 0, and GetMix returns slot + 1, which the send
  // callback turns back.
  mix_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = EquipCount,
                          .next = [this](int place) { return GetMix(place - 1); },
                          .send = [this](const Upgrade& up, bool) { SendMix(up.slot - 1, up.row); },
                          .name = [](int place) { return SlotName(place - 1); },
                          .views = {"YuanShen#Mix"},
                          .remind = "YuanShenMix",
                          .cond = "CondId328",
                          .opens_on = {}});
  RegisterCheckRemind(
      [this] {
        const Exchange exchange = GetExchange();
        return exchange.lack.empty() && Cost(exchange.cfg["consume"]).IsEnough();
      },
      "YuanShenExchange");
  using enum OBJ_ATTR::Key;
  // The offer and its cost hang on these attributes, which change without a message of the spirit;
  // OnChange covers the spirit's own changes.
  OnRoleAttr({CREATURE_LEVEL, ACTOR_CIRCLE, ACTOR_COIN_L, ACTOR_BIND_COIN_L},
             [this] { DoRemindDelayTime("YuanShenExchange"); });
}

// --- messages of the server ---

void YuanShenCC::OnSpirit(int stage, const List<int>& now) {
  // Before the first level the server sends an empty list, so going from none to 1 is the first
  // raise. This must be worked out before levels_ is overwritten.
  const bool is_first = !levels_.Count() && now[1] == 1;
  currStage_ = stage;
  levels_ = now;
  OnChange();
  if (is_first) FlushOpenByDef("YuanShen#Common", 0, "up", {{"position", 1}, {"flushTime", 0.01}});
  DoRemindDelayTime("SkillGod");
}

void YuanShenCC::Put(const YuanShenCmd::Piece& piece, Pieces& pieces) {
  if (piece.slot < EquipCount) pieces[size_t(piece.slot)] = MakePiece(piece.item_id);
}

// One change can touch several lines, as a new level may also meet the need of a recipe. seen_ is
// left out because it shows another player's pieces.
void YuanShenCC::OnChange() {
  line_->OnChange();
  ups_->OnChange();
  mix_->OnChange();
  DoRemindDelayTime("YuanShenExchange");
}

// --- the spirit ---

std::string YuanShenCC::GetStageName(int stage) { return GetCfg()["stageName"][stage]["name"].Str(); }
std::string YuanShenCC::GetColorName(int stage) {
  return WordColor(GetCfg()["stageName"][stage]["color"].Str(), GetStageName(stage));
}

// Must pick the same position as the server's FindNext, which refuses a request for another one.
int YuanShenCC::GetNextPosition() const {
  for (int position = 1; position <= SlotCount; ++position)
    if (YuanShen::GetLevel(position, GetStage(), levels_[position] + 1)) return position;
  return 0;
}

int64_t YuanShenCC::GetNeedExp() const {
  const int position = GetNextPosition();
  return YuanShen::GetLevel(position, GetStage(), levels_[position] + 1)["needExp"].Int();
}

// With all positions at 10 in stage 1, the first row of stage 2 decides between Break and Top.
YuanShenCC::UpState YuanShenCC::GetUpState() const {
  if (GetNextPosition()) return UpState::Level;
  return YuanShen::GetLevel(1, GetStage() + 1, 1) ? UpState::Break : UpState::Top;
}

// The comparison adds 1 to the level of the raised position. Positions start at 1, so the default
// 0 raises none.
Value YuanShenCC::GetTotalAttr(int raised) const {
  Value sum = GetCfg()["defaultProp"];
  for (int position = 1; position <= SlotCount; ++position)
    sum = AddAttr(sum, GetAttrs(position, GetStage(), levels_[position] + (position == raised)),
                  RoleApi::GetRoleJob());
  return sum;
}

// A level costs experience, a new stage is free.
Upgrade YuanShenCC::GetUpgrade() const {
  const int position = GetNextPosition();
  Upgrade up{.slot = 1, .level = GetStage(), .attrs = GetTotalAttr(), .row = position};
  if (GetUpState() == UpState::Top) return up;
  // For a break GetNeedExp gives 0, so the price is met with no experience at all.
  up.price = Value::List({{{"name", L("YuanShen.Exp")}, {"have", exp_}, {"count", GetNeedExp()}}});
  // A break gets no next attributes, because entering a stage leaves the sum unchanged until a
  // level is raised.
  if (position) up.next_attrs = GetTotalAttr(position);
  return up;
}

Value YuanShenCC::GetTip(int position) const {
  const int stage = GetStage(), level = levels_[position];
  // At level 10 the next step is level 1 of the following stage, since level 0 there gives the
  // same attributes as now.
  return {{"name", L("YuanShen.Tip8", {GetPositionName(position), GetStageName(stage), level})},
          {"attrs", GetAttrs(position, stage, level)},
          {"next", level < kTop ? GetAttrs(position, stage, level + 1) : GetAttrs(position, stage + 1, 1)}};
}

// The highest row whose circle the role has reached.
YuanShenCC::Exchange YuanShenCC::GetExchange() const {
  // Below the first circle the first row stands in, so the page can still show an offer and name
  // the circle it needs.
  const Value reached = YuanShen::GetExchange(RoleApi::GetRoleCircle()),
              row = reached ? reached : GetCfg()["expExchange"][1];
  Exchange exchange{.cfg = row};
  exchange.need = reached ? L("YuanShen.Tip2", {row["minLevel"].Str() + L("Common.Ji")})
                          : L("YuanShen.Tip3", {row["zsLv"].Str() + L("Common.Zhuan")});
  // Tested first, so a full spirit says so whatever the role's level or circle.
  if (GetUpState() == UpState::Top)
    exchange.lack = L("Common.AlreadyTopLv");
  else if (!reached || !YuanShen::HasLevelsFor(row, RoleApi::GetRoleLevel()))
    exchange.lack = exchange.need;
  return exchange;
}

// --- equipment ---

// An empty slot shows its first piece.
std::vector<Upgrade> YuanShenCC::GetMix(int slot) const {
  const RecipeChain chain{.recipes = YuanShen::GetRecipes(slot),
                          .slot = slot + 1,
                          .worn = GetEquipVo(slot),
                          .lack = [this, slot](const Value& recipe) -> std::string {
                            const int need = int(recipe["yuanshenLv"].Int());
                            const int position = ItemData::GetItemConfig(GetEquipVo(slot)->item_id)->suitId;
                            // Both numbers run through all stages: a need of 10 is met by 10
                            // levels in stage 1 and still met in stage 2 with none.
                            if (GetSlotLv(position) >= need) return "";
                            const auto [stage, star] = GlobalFunc::GetStageStar(need);
                            return L("YuanShen.Tip7", {GetPositionName(position), GetStageName(stage), star});
                          }};
  std::vector<Upgrade> list = chain.GetNext();
  if (!chain.worn) {
    // The piece that the first recipe starts from is the lowest one of the slot.
    const int first = int(chain.recipes[1]["needTakeOnItem"].Int());
    Upgrade up{.slot = slot + 1};
    up.to = MakePiece(first);
    up.next_attrs = ItemData::GetItemConfig(first)->staitcAttrs;
    // Multiplying by 0 keeps the same attributes at zero, so the page compares the piece with
    // nothing worn.
    up.attrs = MulAtt(up.next_attrs, 0);
    up.price = Value::NewTable();  // the button leads to the piece
    list = {up};
  }
  for (Upgrade& up : list) up.name = SlotName(slot), up.way = Value::List({111});
  return list;
}

// The level callback holds a reference to pieces, so the array must outlive the suit and be
// updated in place; both callers pass members of the class.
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
    if (slot.Int() < EquipCount) suit.slots.push_back(int(slot.Int()));
  // Takes its own copy of the slots, because the local suit is gone when the callback runs.
  suit.item = [attacks, slots = suit.slots](const Value& row, int slot) {
    // The item list follows the order of the suit's slots, from 1: with slots 0, 2 and 3, slot 3
    // is at place 3.
    const auto place = std::ranges::find(slots, slot) - slots.begin() + 1;
    return int(row["itemList"][attacks ? 1 : 2][place].Int());
  };
  return suit;
}

static YuanShen::Model GetModelInfo(int item_type, int grade) {
  const Value model = GetCfg()["model"][item_type],
              ids = model["ids"];  // higher grades look like the last one
  // With five ids, grade 7 takes the fifth.
  return {.id = int(ids[std::min<int64_t>(grade, ids.Count())].Int()),
          .x = int(model["offset"]["x"].Int()),
          .y = int(model["offset"]["y"].Int())};
}
// Fills the ports declared in api.h, through which other features can ask without including this
// class.
PROVIDE(YuanShen::GetModelInfo, GetModelInfo);
PROVIDE(YuanShen::GetSlotLv, YuanShenCC::GetSlotLv);
PROVIDE(YuanShen::GetShowStage, YuanShenCC::GetShowStage);
PROVIDE(YuanShen::GetStageName, YuanShenCC::GetStageName);
