/*
 * Holds the pieces of the role and of a browsed player by place, and describes them to the shared
 * lines that wear, make and raise things. Init builds these lines from callbacks that read the
 * state when asked, so nothing is copied into them. Messages of the server write the state and
 * then call OnChange, which has the lines look again; a request by itself changes nothing here.
 * The level of the wings is an attribute of the role, and a change of it takes the same path.
 */
#include "game/wing/wing_cc.h"

#include "game/browse/api.h"
#include "game/method/api.h"
#include "game/role/api.h"
#include "game/shen_wei/api.h"
#include "game/wing/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/recipe_chain.h"

namespace {

// 0: there is no such place.
int PlaceOf(int line, int pos) {
  const bool is_there = line >= 1 && line <= WingCC::kLines && pos >= 1 && pos <= WingCC::EquipCount;
  return is_there ? (line - 1) * WingCC::EquipCount + pos : 0;
}
int LineOf(int place) { return (place - 1) / WingCC::EquipCount + 1; }
int PosOf(int place) { return (place - 1) % WingCC::EquipCount + 1; }
std::string PlaceName(int place) {
  return WingCC::GetCompoundCfg(LineOf(place))["allName"][PosOf(place)].Str();
}

// Methods that the wings were taught make them stronger.
Value WithMethods(const Value& attrs) {
  // The rate is a fraction: 0.1 multiplies the attributes by 1.1.
  const double rate = Method::GetWingAddRate();
  return rate > 0 ? CommonDataManagerApi::MulAtt(attrs, 1 + rate) : attrs;
}

}  // namespace

void WingCC::RegisterAllProtocols() {
  // Stores the whole list before the one OnChange, so the lines never look at a half-filled state.
  RegisterProtocol(WingCmd::kAll, [this](const List<WingCmd::Piece>& told) {
    Take(told, equipList_);
    OnChange();
  });
  RegisterProtocol(WingCmd::kPiece, ON(OnPiece));
  // The message names no piece that is stored here. The lines are told after a failure too, but
  // the effect is for success.
  RegisterProtocol(WingCmd::kMixed, [this](bool has_worked, int, int) {
    if (has_worked) PlayEffectOnceNew(18);
    OnChange();
  });
  RegisterProtocol(WingCmd::kBrowsed, [this](int64_t role_id, const List<WingCmd::Piece>& told) {
    // Filled apart from the shown list and handed over only with the id of its role; if Answer
    // turns it down, the page isn't refreshed.
    Pieces pieces;
    Take(told, pieces);
    if (otherList_.Answer(role_id, std::move(pieces))) seen_->OnChange();
  });
}

void WingCC::Init() {
  BaseProtocol::Init();
  EquipLine::Config pieces{
      .kinds = ItemKinds::GetIsWingEquipType,
      .slots =
          [](const ItemCfg& cfg) {
            // For these items `suitId` is the position within the line, and the type decides
            // between the lines.
            return std::vector{PlaceOf(ItemKinds::GetIsWingEquipTypeG(cfg.type) ? God : Vice, cfg.suitId)};
          },
      .name = &PlaceName};
  // Copied before the callbacks of the role's own pieces are added, so the browsed line can't
  // wear, take off or remind. Whatever both lines need has to be set above.
  EquipLine::Config others = pieces;
  pieces.worn = [this](int place) { return equipList_[place]; };
  // An empty text means that nothing is lacking. Without wings the stage is 0, so even a piece of
  // stage 1 is refused.
  pieces.lack = [](int, const ItemCfg& cfg) {
    return cfg.stype > GetStage() ? L("Wing.FloatRequire", {cfg.stype}) : "";
  };
  pieces.wear = [this](int place, const Series& item) { SendEquipReq(item, LineOf(place)); };
  pieces.off = [this](int place) { SendOffWingEquipReq(LineOf(place), PosOf(place)); };
  pieces.page = "Wing#Nature";
  pieces.choose = "WingSoulStone";
  pieces.remind = "WingEquip";
  others.worn = [this](int place) { return otherList_[place]; };
  others.page = "Browse#Advance#Wing";
  // This order fixes the indexes of the suits: 0 for the lesser pieces, 1 for those of gods. The
  // callbacks copy `line`, since they outlive the loop.
  for (int line : {Vice, God}) {
    pieces.suits.push_back(GetSuit(equipList_, line));
    others.suits.push_back(GetSuit(otherList_, line));
    compounds_[line] = New<UpgradeLine>(UpgradeLine::Config{
        .count = EquipCount,
        .next = [this, line](int pos) { return GetCompound(line, pos); },
        .send = [this, line](const Upgrade& up, bool) { SendWingCompoundReq(line, up.slot, up.row); },
        .name = [line](int pos) { return PlaceName(PlaceOf(line, pos)); },
        .views = {line == Vice ? "Wing#Compound#ViceCompound" : "Wing#Compound#GodCompound"},
        .remind = line == Vice ? "WingViceCompound" : "WingGodCompound",
        .opens_on = {&Upgrade::HasDot}});
  }
  // The configs are moved away here, so they have to be complete by now.
  equip_ = New<EquipLine>(std::move(pieces));
  seen_ = New<EquipLine>(std::move(others));
  ups_ = New<UpgradeLine>(
      UpgradeLine::Config{.next = [this](int) { return std::vector{GetUpgrade()}; },
                          .send = [this](const Upgrade&, bool diamonds) { SendUpgradeReq(diamonds); },
                          .views = {"Wing#Nature"},
                          .remind = "WingUpgrade",
                          .raises = true});
  // Stages decide which pieces can be worn and made, so a new level concerns all the lines and not
  // just the upgrade.
  OnRoleAttr({OBJ_ATTR::ACTOR_SWING_LEVEL}, [this] {
    if (IsOpenByDef("Wing#Nature")) PlayEffectOnceNew(33);
    OnChange();
  });
}

// --- messages of the server ---

void WingCC::Take(const List<WingCmd::Piece>& told, Pieces& pieces) {
  // Entries with an unknown line or position are skipped. Item 0 empties a place, and places that
  // aren't in the list keep what they had.
  for (const auto& [pos, item_id, line] : told)
    if (const int place = PlaceOf(line, pos))
      pieces.Set(place, item_id ? ItemData::ToItem(item_id) : nullptr);
}

void WingCC::OnPiece(int item_id, int pos, int line) {
  const int place = PlaceOf(line, pos);
  if (!place) return;
  equipList_.Set(place, item_id ? ItemData::ToItem(item_id) : nullptr);
  OnChange();
  DoRemindDelayTime("GodEquipCross");
}

void WingCC::OnChange() {
  equip_->OnChange();
  ups_->OnChange();
  // Names both lines because slot 0 of the array is never filled; lines count from 1.
  for (int line : {Vice, God}) compounds_[line]->OnChange();
}

// --- the role's wings ---

int WingCC::GetEquipId(int line, int pos) const {
  const ItemPtr worn = equipList_[PlaceOf(line, pos)];
  return worn ? int(worn->item_id) : 0;
}

int WingCC::GetCountByLevel(int grade, int line) const {
  int count = 0;
  // The comparison adds 1 or 0. Grades 4, 4 and 2 count as two pieces of grade 3.
  for (int pos = 1; pos <= EquipCount; ++pos)
    count += EquipLine::GetStage(equipList_[PlaceOf(line, pos)]) >= grade;
  return count;
}

// --- levels and recipes ---

Value WingCC::GetLevelCfg(int level) { return WingTables::GetLevel(RoleApi::GetRoleBaseProf(), level); }
Value WingCC::GetAttrs(int level) { return WithMethods(GetLevelCfg(level)["attr"]); }
int WingCC::GetMaxStage() {
  // The number of rows is the top level, and its stage is the last one: 100 rows would give stage
  // 10.
  return GlobalFunc::GetStageStar(int(WingTables::GetLevels(RoleApi::GetRoleBaseProf()).Count())).stage;
}
Value WingCC::GetCompoundCfg(int line) { return WingTables::GetRecipes(RoleApi::GetRoleBaseProf(), line); }

Upgrade WingCC::GetUpgrade() const {
  const int level = GetLevel();
  Upgrade up{.slot = 1, .level = level + 1};
  // Above the top level there is no row, so the price is nil and the next attributes stay empty.
  up.price = WingTables::GetPrice(RoleApi::GetRoleBaseProf(), level + 1);
  up.diamonds = int(Cfg("SwingLevelConfig")["money"]["price"].Int());
  if (up.price) up.next_attrs = GetAttrs(level + 1);
  // Level 0 has no attributes of its own. The next ones times 0 give the same names with zeros, so
  // both sides can be compared.
  up.attrs = level ? GetAttrs(level) : CommonDataManagerApi::MulAtt(up.next_attrs, 0);
  return up;
}

std::vector<Upgrade> WingCC::GetCompound(int line, int pos) const {
  const RecipeChain chain{
      .recipes = GetCompoundCfg(line)["allPos"][pos],
      .slot = pos,
      .worn = equipList_[PlaceOf(line, pos)],
      .lack =
          [](const Value& recipe) {
            // The recipe asks for a level, but the message names its stage: level 11 is shown as
            // 2.
            const int level = int(recipe["wingLv"].Int());
            return GetLevel() < level ? L("Wing.FloatRequire", {GlobalFunc::GetStageStar(level).stage}) : "";
          },
      .has_spare = line == God};
  std::vector<Upgrade> list = chain.GetNext();
  for (Upgrade& up : list) up.price = Cost::FirstOf(up.price);
  return list;
}

// The callbacks keep a reference to `pieces`, so it has to be a list that lives as long as the
// suit, such as a member, and no temporary.
Suit WingCC::GetSuit(const Pieces& pieces, int line) {
  Suit suit{.rows = [line] { return Cfg("SwingLevelConfig")[line == Vice ? "equipSuit" : "GodEquipSuit"]; },
            .level = [&pieces](int place) { return EquipLine::GetStage(pieces[place]); },
            .name = [](int place, int) { return PlaceName(place); },
            .title =
                [line](int stage) {
                  return L("Wing.Suit", {Language("Wing")["Line"][line], stage});
                }};
  suit.counted_in_tips = Suit::Itself;
  // The slots are places, not positions: 1 to 6 or 7 to 12.
  for (int pos = 1; pos <= EquipCount; ++pos) suit.slots.push_back(PlaceOf(line, pos));
  if (line == God) {
    // The suit of gods gives a skill by its stage, whereas the lesser suit lists items by
    // profession.
    suit.skill = [](const Value&, int stage) { return SuitRow::Skill::Of(1, stage); };
  } else {
    suit.item = [&pieces](const Value& row, int place) {  // these are listed by profession
      // The address tells whose pieces these are. The own list goes with the role's job, the other
      // with the profession of the browsed player.
      const bool is_mine = &pieces == &Instance->equipList_;
      const int job = is_mine ? RoleApi::GetRoleJob() : int(BrowseApi::GetAttr(OBJ_ATTR::ACTOR_PROF));
      return int(row["itemList"][RoleData::GetRoleBaseProf(job)][PosOf(place)].Int());
    };
  }
  return suit;
}

PROVIDE(WingApi::GetCountByLevel, WingCC::GetCountByLevel);
// Built at program start, before the instance is needed; the callback fetches it when the quest
// counts.
static const ShenWeiQuest pieces{ShenWeiQuest::WingPieces, [](int64_t stage) {
                                   return WingCC::Instance->GetCountByLevel(int(stage), WingCC::Vice);
                                 }};
