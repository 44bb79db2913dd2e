/*
 * Keeps the client's picture of the worn epic pieces and serves it to the shared equipment
 * windows. Messages from the server fill list_ through Put, then OnChange refreshes the equipment
 * and upgrade lines, which ask back through the callbacks given in Init. Presses go out as
 * messages, and list_ changes when the answer comes. The soul takes another path: its level and
 * points are role attributes, whose changes refresh soul_ directly.
 */
#include "game/epic/epic_cc.h"

#include "game/epic/api.h"
#include "game/epic/types.h"
#include "game/role/api.h"
#include "game/samsara/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/worn_list.h"

using enum OBJ_ATTR::Key;

namespace {

const char* const kEquipPage = "Active#Epic#Equip";
const char* const kSoulPage = "Active#Epic#Soul";

std::string PlaceName(int pos) { return Language("Epic")["EquipName"][pos].Str(); }

// At the top no price is set, so readers have to ask IsTop first, as EpicSoulPage does.
Upgrade GetSoulUp() {
  const Value cfg = Cfg("BloodSoulCfg");
  Upgrade up = Upgrade::OfLevel(cfg, EpicCC::GetSoulLevel());
  up.name = L("Epic.Points");
  up.way = 6;
  if (!up.IsTop())
    up.price = Value::List({{{"name", up.name},
                             {"have", RoleData::Instance->GetAttr<int64_t>(ACTOR_MAGIC_BLOOD_VALUE)},
                             {"count", cfg["allLev"][up.level]["needValue"]},
                             {"sold", true}}});
  return up;
}

// The first piece of a place is only put on from the bag.
struct EpicLine : EquipLine {
  using EquipLine::EquipLine;
  bool HasPlus() const override { return false; }
  void Press(int pos) override { GetWorn(pos) ? EquipLine::Press(pos) : ErrorRemind(L("Epic.Tip4")); }
};

}  // namespace

void EpicCC::RegisterAllProtocols() {
  RegisterProtocol(EpicCmd::kAll, [this](const List<EpicCmd::Piece>& all) {
    // The message may leave out empty places, so the old list is cleared first, or such a place
    // would keep its former piece.
    list_ = {};
    for (const EpicCmd::Piece& piece : all) Put(piece.pos, piece.item_id);
    OnChange();
  });
  RegisterProtocol(EpicCmd::kWorn, ON(OnDress));
  RegisterProtocol(EpicCmd::kRaised, [this](const EpicCmd::Piece& piece) {
    PlayEffectOnceNew(33);
    OnDress(piece);
  });
}

void EpicCC::Init() {
  BaseProtocol::Init();
  // An empty place refuses a piece through lack unless its stage is 5, so one of stage 6 needs
  // another worn before it. The melt callback sends the first item, as kTakeApart carries a single
  // Series.
  line_ = New<EpicLine>(EquipLine::Config{
      .kinds = ItemKinds::GetIsEpicEquip,
      .worn = ON(GetVo),
      .lack = [this](int pos,
                     const ItemCfg& cfg) { return GetVo(pos) || cfg.stype == SuitGap ? "" : L("Epic.Tip5"); },
      .shines = true,
      .wear = [this](int, const Series& item) { SendDress(item); },
      .name = &PlaceName,
      .suits = {GetSuit(Attack), GetSuit(Defense)},
      .page = kEquipPage,
      .choose = "EpicSelect",
      .suit = "EpicSuit",
      .resolve = "EpicResolve",
      .gains = ON(GetGains),
      .melt = [this](const std::vector<Series>& items) { SendDecompose(items[0]); },
      .remind = "EpicDress",
      .remind_resolve = "EpicResolve",
      .dots = [this](int pos) { return bool(GetVo(pos)); }});
  ups_ =
      New<UpgradeLine>(UpgradeLine::Config{.count = MaxCount,
                                           .next = ON(GetEquipUp),
                                           .send = [this](const Upgrade& up, bool) { SendUpEquip(up.slot); },
                                           .name = &PlaceName,
                                           .views = {"EpicEquipUp"},
                                           .remind = "EpicEquipUp",
                                           .raises = true});
  // There is one soul, so next ignores the place. Unlike for a piece, diamonds can replace what is
  // missing, so send passes that choice on.
  soul_ = New<UpgradeLine>(
      UpgradeLine::Config{.next = [](int) { return std::vector{GetSoulUp()}; },
                          .send = [this](const Upgrade&, bool diamonds) { SendUp(diamonds); },
                          .views = {kSoulPage},
                          .cond = "CondId174",
                          .raises = true});
  OnRoleAttr({ACTOR_MAGIC_BLOOD_LEVEL, ACTOR_MAGIC_BLOOD_VALUE}, [this] { soul_->OnChange(); });
}

// --- messages from the server ---

void EpicCC::Put(int pos, int item_id) {
  // Places count from 1 and list_[0] stays empty. A place of 0 or 11 is dropped.
  if (pos >= 1 && pos <= MaxCount) list_[size_t(pos)] = MakePiece(item_id);
}

void EpicCC::OnDress(const EpicCmd::Piece& piece) {
  Put(piece.pos, piece.item_id);
  OnChange();
}

void EpicCC::OnChange() {
  line_->OnChange();
  ups_->OnChange();
}

// --- pieces, suits and the soul ---

std::vector<Upgrade> EpicCC::GetEquipUp(int pos) const {
  // An empty place has nothing to raise. Without a row for the next piece, up.to stays the worn
  // one and no price is set. If needLev is 3 and the role's samsara stage is 2, up.lack holds the
  // reason.
  const ItemPtr worn = GetVo(pos);
  if (!worn) return {};
  const ItemCfgPtr cfg = ItemData::GetItemConfig(worn->item_id);
  Upgrade up{.slot = pos, .from = worn, .to = worn, .attrs = cfg->staitcAttrs};
  if (const Value row = FindEpicUpgrade(cfg->id)) {
    const ItemCfgPtr next = ItemData::GetItemConfig(int(row["nItemId"].Int()));
    up.level = next->stype;
    up.to = ItemData::CreateItemBaseVo(next);
    up.next_attrs = next->staitcAttrs;
    up.price = Cost::FirstOf(row["consumes"]);
    if (SamsaraApi::GetStage() < row["needLev"].Int()) up.lack = L("Epic.Tip13", {row["needLev"]});
  }
  return {up};
}

// Only pieces that are no better than the worn one can be taken apart.
Value EpicCC::GetGains(const ItemCfg& cfg) const {
  // For epic pieces suitId is the place. An empty result means that the piece can't be melted. The
  // local server compares the stages in TakeApart as well, so both must change together.
  if (cfg.stype > EquipLine::GetStage(GetVo(cfg.suitId))) return {};
  for (const Value& row : Cfg("UpBloodEquipCfg")["decomposes"])
    if (row["nItemId"].Int() == cfg.id) return row["awards"];
  return {};
}

Suit EpicCC::GetSuit(Side side) const {
  // Whole is 0, so a plain test of side tells the whole suit from the two halves. The lambdas keep
  // side by value because the Suit outlives this call.
  Suit suit{.rows = [] { return Cfg("BloodEquipCfg")["suitList"]; },
            .level = [this](int pos) { return EquipLine::GetStage(GetVo(pos)); },
            .name = [](int pos, int) { return PlaceName(pos); },
            .title =
                [side](int stage) {
                  return side ? L("Epic.SideStage", {stage, Language("Epic")["Side"][side]})
                              : L("Epic.Suit", {stage});
                },
            .attrs =
                [side](const Value& row) {
                  if (side) return row[side == Attack ? "attackProps" : "defenseProps"];
                  return CommonDataManagerApi::AddAttr(row["attackProps"], row["defenseProps"], 0);
                }};
  // Indexed by Side, so the order must follow the enum.
  constexpr const char* kPlaces[] = {"showSuitPos", "attackPos", "defensePos"};
  for (const Value& pos : Cfg("BloodEquipCfg")[kPlaces[side]]) suit.slots.push_back(int(pos.Int()));
  if (side == Whole)
    suit.skill = [](const Value& row, int stage) {
      // The skill's level counts the suits reached: stage 10 / 5 gives level 2.
      const Value cfg = Cfg("BloodEquipCfg");
      return SuitRow::Skill{cfg["skillName"].Str(),
                            Format(cfg["skillDesc"].Str(), {row["showRate"].Num(), row["nAddHp"], row["showCd"]}),
                            ResPath::GetCommon2("suit_skill_1"), stage / SuitGap};
    };
  return suit;
}

int EpicCC::GetSoulLevel() { return RoleData::Instance->GetAttr<int>(ACTOR_MAGIC_BLOOD_LEVEL); }

static int GetSoulStage() { return GlobalFunc::GetStageStar(EpicCC::GetSoulLevel(), true).stage; }
PROVIDE(Epic::GetSoulStage, GetSoulStage);
