/*
 * Keeps the role's ascension level and the pieces in its ten places as the server reports them,
 * and supplies the windows with them. A message handler first stores the new state in lv_ or list_
 * and then tells the lines, which call back into this class for attributes, prices and reasons.
 * Sending a raise or an exchange changes nothing here until the server answers. The pieces of a
 * browsed player take the same path through otherList_ and seen_. The handlers use the lines
 * without a check, so Init has to be finished before the first message.
 */
#include "game/fly_up/fly_up_cc.h"

#include "game/browse/api.h"
#include "game/fly_up/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "net/role_body.h"
#include "ui/cost/cost.h"
#include "ui/widget/role_display.h"

namespace {

constexpr const char* kCond = "CondId590";
constexpr int kRaised = 174;  // an effect

// Lists of two are by sex; one entry does for both.
Value BySex(const Value& list, int sex) { return list.Count() > 1 ? list[sex + 1] : list[1]; }

// An empty place has stage 0. An item that carries no stage, such as one GetExchange makes from
// its id, counts as stage 1.
int GetPieceStage(const ItemPtr& item) { return item ? item->stage.value_or(1) : 0; }

Value GetPieceAttrs(const ItemPtr& item) {
  return FlyUpCC::GetEquipUpCfg(FlyUpCC::GetSlotById(int(item->item_id)), GetPieceStage(item))["attr"];
}

}  // namespace

void FlyUpCC::RegisterAllProtocols() {
  RegisterProtocol(FlyUpCmd::kLevel, ON(OnUp));
  RegisterProtocol(FlyUpCmd::kPieces, [this](const List<int>& stages) {
    list_ = MakePieces(stages, RoleApi::GetRoleSex());
    OnEquipChange();
  });
  RegisterProtocol(FlyUpCmd::kOpened, [] { PopupApi::DelayShowSpecial("FlyUp"); });
  RegisterProtocol(FlyUpCmd::kPiece, [this](int pos, int stage) {
    list_.Set(pos, MakePiece(pos, stage, RoleApi::GetRoleSex()));
    // Stage 1 is a piece that has just filled an empty place; the effect is for raising one, from
    // stage 2 on.
    if (stage > 1) PlayEffectOnceNew(kRaised);
    OnEquipChange();
  });
  RegisterProtocol(FlyUpCmd::kBrowsed, [this](int64_t role_id, const List<int>& stages) {
    if (otherList_.Answer(role_id, MakePieces(stages, int(BrowseApi::GetAttr(OBJ_ATTR::ACTOR_SEX)))))
      seen_->OnChange();
  });
}

// The equipment lines of the role and of a browsed player.
void FlyUpCC::MakeLines() {
  EquipLine::Config pieces{.kinds = ItemKinds::GetIsFlyUp,
                           .slots =
                               [](const ItemCfg& cfg) {
                                 const int pos = GetSlotById(cfg.id);
                                 return pos ? std::vector{pos} : std::vector<int>();
                               },
                           .level = &GetPieceStage,
                           .attrs = &GetPieceAttrs,
                           .name = [](int pos) { return Language("FlyUp")["SlotName"][pos].Str(); }};
  // Copied before the role's own parts are set, so the line of the browsed player has no way to
  // put anything on and is not tied to FlyUpSkill.
  EquipLine::Config others = pieces;
  pieces.worn = ON(GetVo);
  pieces.lack = [this](int pos, const ItemCfg&) { return GetVo(pos) ? "" : GetEquipUp(pos).lack; };
  // Filling an empty place is the same step as raising a piece, from stage 0 to 1. Init makes
  // equips_ only after this, which works because it is read when the callback runs.
  pieces.wear = [this](int pos, const Series&) { equips_->PutOn(GetEquipUp(pos)); };
  pieces.page = "Role#RoleInfoList#FlyUp";
  pieces.suit = "FlyUpSkill";
  pieces.never_replaced = true;
  pieces.dots = [](int) { return false; };  // nothing can be put on there
  others.worn = [this](int pos) { return otherList_[pos]; };
  others.page = "Browse#Equip#FlyUp";
  // The suits keep references to list_ and otherList_, so these may get new contents but must stay
  // the same objects. The order matters as well: suit 1 is found at index 0.
  for (int suit : {1, 2}) {
    pieces.suits.push_back(GetSuit(list_, suit));
    others.suits.push_back(GetSuit(otherList_, suit));
  }
  line_ = New<EquipLine>(std::move(pieces));
  seen_ = New<EquipLine>(std::move(others));
}

void FlyUpCC::Init() {
  BaseProtocol::Init();
  MakeLines();
  ups_ = New<UpgradeLine>(UpgradeLine::Config{.next = [this](int) { return std::vector{GetUpgrade()}; },
                                              .send = [this](const Upgrade&, bool) { SendUp(); },
                                              .views = {"FlyUp#Common"},
                                              .remind = "FlyUpCommonRemind",
                                              .cond = kCond,
                                              .raises = true});
  equips_ =
      New<UpgradeLine>(UpgradeLine::Config{.count = kPlaces,
                                           .next = [this](int pos) { return std::vector{GetEquipUp(pos)}; },
                                           .send = [this](const Upgrade& up, bool) { SendEquipUp(up.slot); },
                                           .views = {"FlyUp#Equip"},
                                           .remind = "FlyUpEquipRemind",
                                           .cond = kCond,
                                           .raises = true,
                                           .opens_on = {&Upgrade::HasDot}});
  // The count covers the rows for both sexes, while offers are numbered among those for the role's
  // sex only. With 6 rows, 2 of them for the other sex, offers 5 and 6 yield nothing, which also
  // keeps GetExchange within its list.
  exchange_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = int(Cfg("ExchangeFeiShengEquipCfg").Count()),
                          .next =
                              [](int offer) {
                                const bool is_there = offer <= int(GetExchangeCfg().size());
                                return is_there ? std::vector{GetExchange(offer)} : std::vector<Upgrade>();
                              },
                          .send = [this](const Upgrade& up, bool) { SendExchange(int(up.to->item_id)); },
                          .views = {"FlyUp#Exchange"},
                          .remind = "FlyUpExchangeRemind",
                          .cond = kCond,
                          .opens_on = {}});
  GameCondMgr::Instance->ResgisterCheckFunc(
      "FlyUpEquipCount", Tie([this](const Value& least) { return GetEquipCount(1) >= least.Int(); }));
}

// --- the level ---

void FlyUpCC::OnUp(int level, bool has_risen) {
  lv_ = level;
  // Stages begin at levels 1, 11, 21 and so on; level 10 is still the last star of the first. The
  // places are refreshed only at such a level, which relies on needLev of the pieces lying on one.
  const bool begins_stage = lv_ % 10 == 1;
  if (has_risen && lv_ > 1 && begins_stage) PlayEffectOnceNew(kRaised);
  ups_->OnChange();
  if (begins_stage) equips_->OnChange();
}

Upgrade FlyUpCC::GetUpgrade() const {
  const Value cfg = Cfg("FeiShengCfg"), base = cfg["defaultProp"];
  Upgrade up = Upgrade::OfLevel({{"allLev", cfg["AllLevel"]}}, lv_);
  up.name = L("FlyUp.Tip1", {lv_});
  up.way = Value::List({175, 113, 176, 35});
  up.price = Cost::FirstOf(up.price);
  // The base goes into both sides, so the gain between them stays that of the level alone. A side
  // without attributes stays empty.
  for (Value* attrs : {&up.attrs, &up.next_attrs})
    if (*attrs) *attrs = CommonDataManagerApi::AddAttr(base, *attrs, 0);
  return up;
}

// --- the pieces ---

ItemPtr FlyUpCC::MakePiece(int pos, int stage, int sex) {
  const int item_id = GetPosEquip(pos, sex);
  return stage > 0 && item_id ? ItemData::ToItem({{"id", item_id}, {"stage", stage}, {"sex", sex}}) : nullptr;
}

FlyUpCC::Pieces FlyUpCC::MakePieces(const List<int>& stages, int sex) {
  Pieces pieces;
  // An empty place is pushed as null, so that the index remains the place: stages 2, 0, 1 give
  // place 1 at stage 2, place 2 empty and place 3 at stage 1.
  for (int stage : stages) pieces.Push(MakePiece(int(pieces.Count()) + 1, stage, sex));
  return pieces;
}

void FlyUpCC::OnEquipChange() {
  line_->OnChange();
  equips_->OnChange();
  CheckCondType("FlyUpEquipCount");
}

int FlyUpCC::GetEquipCount(int stage) const {
  // The stage asked for has to be at least 1, because with 0 the empty places would count too.
  return int(std::count_if(list_.begin(), list_.end(),
                           [stage](const ItemPtr& item) { return GetPieceStage(item) >= stage; }));
}

int FlyUpCC::GetPosEquip(int pos, int sex) {
  return int(BySex(Cfg("FeiShengEquipCfg")["firstEquip"][pos], sex).Int());
}

int FlyUpCC::GetSlotById(int item_id) {
  int pos = 0;
  // The position is raised before the test, so the first entry is place 1. An entry holds the
  // items of both sexes, and either one is found.
  for (const Value& items : Cfg("FeiShengEquipCfg")["firstEquip"])
    if (++pos; IsInTable(item_id, items)) return pos;
  return 0;
}

int FlyUpCC::GetModel(int pos, int sex, int stage) {
  if (pos != kSword && pos != kRobe) return 0;
  const Value look = FlyUpPiece::GetLook(GetPosEquip(pos, sex), stage);
  const int model = int(look["id"].Int());
  if (!look["eachClass"]) return model;
  // With eachClass the config names only the base model, and the role's plain weapon or body
  // supplies the offset. If the plain weapon is 3 above a multiple of kClassLooks, the sword is
  // model + 3.
  const RoleLook plain = RoleLook::OfClass(RoleApi::GetRoleJob(), std::max(sex, 0));
  return model + (pos == kSword ? plain.weapon : plain.body) % kClassLooks;
}

std::string FlyUpCC::GetStageName(int pos, int stage, int sex) {
  const Value stages = Cfg("FeiShengEquipCfg")["allPos"][pos];
  // An empty place, stage 0, is named after the first stage, and a stage above the top after the
  // last.
  const Value row = stages[std::clamp<int64_t>(stage, 1, int64_t(stages.Count()))];
  const bool has_own = sex == GameEnum::FEMALE && row["name1"];
  return row[has_own ? "name1" : "name"].Str();
}

Upgrade FlyUpCC::GetEquipUp(int pos) const {
  const ItemPtr worn = GetVo(pos);
  const int stage = GetPieceStage(worn), sex = RoleApi::GetRoleSex();
  const Value now = GetEquipUpCfg(pos, stage), next = GetEquipUpCfg(pos, stage + 1);
  Upgrade up{.slot = pos, .level = stage + 1, .from = worn, .next_attrs = next["attr"]};
  up.to = MakePiece(pos, next ? stage + 1 : stage, sex);
  // Without a row for the present stage, the next attributes times 0 are used, so that both sides
  // list the same attributes.
  up.attrs = now ? now["attr"] : CommonDataManagerApi::MulAtt(next["attr"], 0);
  // At the top stage there is no price, way or reason, and the piece to be reached is the present
  // one.
  if (!next) return up;
  up.way = pos == kSword || pos == kRobe ? Value::List({176, 38, 146, 177}) : Value::List({176, 38, 177});
  up.price = Value::List({BySex(next["consume"], sex)});
  if (lv_ < next["needLev"].Int()) up.lack = L("FlyUp.Tip5", {next["needLev"]});
  return up;
}

Suit FlyUpCC::GetSuit(const Pieces& pieces, int suit) {
  const bool attack = suit == 1;
  Suit set{.rows = [attack] { return Cfg("FeiShengEquipCfg")[attack ? "attackAttr" : "defenseSuitAttr"]; },
           .level = [&pieces](int pos) { return GetPieceStage(pieces[pos]); },
           .name =
               [&pieces](int pos, int stage) {
                 // The first worn piece tells the sex for the names, as all pieces of a list are
                 // made with the same one. If none is worn, the role's own sex is used.
                 const auto worn =
                     std::ranges::find_if(pieces, [](const ItemPtr& item) { return bool(item); });
                 const bool is_known = worn != pieces.end() && (*worn)->sex;  // empty places have none
                 return GetStageName(pos, stage, is_known ? *(*worn)->sex : RoleApi::GetRoleSex());
               },
           .title = [suit](int stage) { return Format(Language("FlyUp")["Tip2"][suit].Str(), {stage}); },
           .skill =
               [&pieces, attack, suit](const Value&, int stage) {
                 const Value cfg = Cfg("FeiShengEquipCfg"), text = cfg["skillInfo"][suit];
                 const Value row = cfg[attack ? "attackSkill" : "defenseSkill"][stage];
                 if (!row) return SuitRow::Skill();
                 // The skill counts as active only with all five places of the suit filled; for
                 // suit 2 these are 6 to 10. Otherwise the text is taken from desc1.
                 bool is_active = true;
                 for (int pos = 1; pos <= kOfSuit; ++pos)
                   is_active &= GetPieceStage(pieces[(suit - 1) * kOfSuit + pos]) >= 1;
                 return SuitRow::Skill{text["name"].Str(),
                                       Format(text[is_active ? "desc" : "desc1"].Str(),
                                              {row["rate"], row["critRate"].Num() * 0.01,
                                               row["critValue"].Num() * 0.01, row["time"], row["cd"]}),
                                       ResPath::GetCommon2("fly_up_skill_" + std::to_string(suit)), stage};
               }};
  for (int pos = 1; pos <= kOfSuit; ++pos) set.slots.push_back((suit - 1) * kOfSuit + pos);
  return set;
}

// --- exchange ---

std::vector<Value> FlyUpCC::GetExchangeCfg() {
  std::vector<Value> offers;
  for (const Value& row : Cfg("ExchangeFeiShengEquipCfg"))
    if (!row["sex"] || row["sex"].Int() == RoleApi::GetRoleSex()) offers.push_back(row);
  return offers;
}

Upgrade FlyUpCC::GetExchange(int offer) {
  const Value row = GetExchangeCfg()[size_t(offer) - 1];
  const int item_id = int(row["nItemId"].Int());
  Upgrade up{.slot = offer, .level = 1, .name = ItemData::GetItemName(item_id)};
  // An exchange raises nothing, so both sides show the same item.
  up.from = up.to = ItemData::ToItem(item_id);
  up.attrs = GetPieceAttrs(up.to);
  up.price = Cost::FirstOf(row["consume"]);
  return up;
}

PROVIDE(FlyUp::GetLv, FlyUpCC::GetLv);
PROVIDE(FlyUp::GetSlotById, FlyUpCC::GetSlotById);
PROVIDE(FlyUp::GetStageName, FlyUpCC::GetStageName);
