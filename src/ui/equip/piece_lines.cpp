/*
 * Keeps the level of each place by line, and derives pieces, upgrades, suit and skill from these
 * levels and the configuration. Init makes two objects for each line, an EquipLine for wearing and
 * an UpgradeLine for making pieces, whose callbacks read the levels when they are called. Messages
 * from the server store new levels first and then call OnChange, so whatever is redrawn sees the
 * new state. Lines count from 1, while the vectors that hold their objects count from 0.
 */
#include "ui/equip/piece_lines.h"

#include "core/growth.h"
#include "core/language.h"
#include "game/bag/api.h"
#include "game/popup/api.h"
#include "game/recycle/api.h"
#include "game/role/api.h"

namespace {

constexpr int kDone = 18;  // an effect

int LineOf(const ItemCfg& cfg) { return std::max(cfg.stype, 1); }

// Attributes with sProp 1 belong to the skill.
Value PickAttrs(const Value& props, bool of_skill) {
  // Splits the attributes of a stage in two: each is either in the list for the skill or in the
  // one for the suit, never in both.
  Value list = Value::NewTable();
  for (const Value& attr : props)
    if ((attr["sProp"].Int() == 1) == of_skill) list.Push(attr);
  return list;
}

struct PlacesLine : EquipLine {
  using EquipLine::EquipLine;
  // An empty place has a red dot even if the role's level is too low for the piece.
  bool HasDot(int pos) const override {
    // Before there is a bag no place has a dot.
    const auto* bag = BagApi::GetItemDataList();
    return bag &&
           std::ranges::any_of(*bag, [this, pos](const ItemPtr& item) { return Better(item, true) == pos; });
  }
};

}  // namespace

void PieceLines::RegisterAllProtocols() {
  RegisterProtocol(cfg_.cmds.one, ON(OnResult));
  RegisterProtocol(cfg_.cmds.done, ON(OnDone));
}

void PieceLines::Init() {
  BaseProtocol::Init();
  for (int line = 1; line <= CountLines(); ++line) {
    const std::string& name = cfg_.names[size_t(line) - 1];
    const std::string page = cfg_.window + "#Common#" + name, remind = cfg_.remind + name;
    // Each name needs a page with this key, registered before Init runs, as both objects take
    // their condition from it.
    const std::string cond = GetDefByStr(page)->v_open_cond;
    EquipLine::Config pieces = Describe(line, levels_);
    pieces.page = page;
    pieces.remind = remind + "Dress";
    pieces.cond = cond;
    lines_.push_back(MakeLine(std::move(pieces)));
    const std::vector<int> places = GetMixPlaces(line);
    ups_.push_back(New<UpgradeLine>(UpgradeLine::Config{
        .count = int(places.size()),
        .next =
            [=, this](int index) {
              std::vector<Upgrade> list = GetUpgrades(line, places[size_t(index) - 1]);
              // The page counts its slots without gaps, but the server wants the place. With
              // places {3, 5}, index 2 asks for the upgrades of place 5; their slot becomes 2, and
              // `row` keeps the 5 that `send` passes on.
              for (Upgrade& up : list) up.row = std::exchange(up.slot, index);
              return list;
            },
        .send = [this, line](const Upgrade& up, bool) { SendCompound(line, up.row, up.level); },
        .name = [=, this](int index) { return GetPlaceName(line, places[size_t(index) - 1]); },
        .views = {cfg_.window + "#Mix#" + name},
        .remind = remind + "Mix",
        .cond = cond,
        .raises = true,
        .opens_on = {&Upgrade::HasDot}}));
  }
}

std::vector<int> PieceLines::GetAllPlaces() const {
  std::vector<int> places;
  for (int pos = 1; pos <= cfg_.places; ++pos) places.push_back(pos);
  return places;
}

Own<EquipLine> PieceLines::MakeLine(EquipLine::Config pieces) { return New<PlacesLine>(std::move(pieces)); }

// The callbacks refer to `levels` instead of copying it. It must outlive the line made from this,
// and a changed level shows without a new config.
EquipLine::Config PieceLines::Describe(int line, const Levels& levels) {
  return {.kinds = cfg_.kinds,
          .has = [line](const ItemCfg& cfg) { return LineOf(cfg) == line; },
          .worn = [this, line, &levels](int pos) { return MakePiece(line, pos, levels[line][pos]); },
          .level = [](const ItemPtr& item) { return int(item->fuseLv); },
          .attrs =
              [this, line](const ItemPtr& item) {
                const int pos = ItemApi::GetItemConfig(item->item_id)->suitId;
                return GetAttrCfg(line, pos, std::max(int(item->fuseLv), 1));
              },
          .wear = [this, line](int pos, const Series& item) { SendDress(line, pos, item); },
          .name = [this, line](int pos) { return GetPlaceName(line, pos); },
          .suits = {GetSuit(line, levels)},
          .choose = cfg_.choose,
          .suit = cfg_.suit,
          .resolve = cfg_.resolve,
          .gains =
              [this, line](const ItemCfg& cfg) {  // none while its place is empty
                return GetLevel(line, cfg.suitId) ? RecycleApi::GetAwards(cfg.id) : Value();
              },
          .never_replaced = true,
          .has_early_dot = true};
}

// --- what the server says; other features also count the pieces of lines that have no page here ---

void PieceLines::TakeLevels(int line, const List<int>& levels) {
  if (line < 1) return;
  levels_.Set(line, levels);
  // Lines beyond the configured names have their levels stored, but no objects in lines_ and ups_
  // that OnChange could reach.
  if (IsLine(line)) OnChange(line);
}

void PieceLines::TakeAppear(int line) {
  appear_ = line;
  // All lines are told, as the one shown before changes along with the new one.
  for (const auto& each : lines_) each->OnChange();
}

void PieceLines::OnResult(int line, int pos, int level) {
  if (line < 1) return;
  // Stored before the check below, so that GetSuitStage already counts this piece.
  levels_.At(line).Set(pos, level);
  if (!IsLine(line)) return;
  // True for the piece that completes the first stage with a skill. If the skill starts at 3 and
  // the levels are 3, 3, 2, raising the last to 3 shows the line; a later rise to 4 doesn't ask
  // again.
  if (cfg_.shows_new && level && level == GetSkillStart(line) && GetSuitStage(line) >= level)
    SendAppear(line);
  OnChange(line);
}

// The only message after a spare piece was made.
void PieceLines::OnDone() {
  PlayEffectOnceNew(kDone);
  // The message doesn't say which line it was for, so all of them are told.
  for (const auto& ups : ups_) ups->OnChange();
}

void PieceLines::OnChange(int line) {
  lines_[size_t(line) - 1]->OnChange();
  ups_[size_t(line) - 1]->OnChange();
}

// --- pieces ---

ItemPtr PieceLines::MakePiece(int line, int pos, int level) const {
  // The item id is that of the first piece at every level, and fuseLv alone tells the levels
  // apart. Level 0 gives null, which stands for an empty place.
  return level ? ItemApi::ToItem({{"id", GetCfg(line)["firstEquip"][pos]}, {"fuseLv", level}}) : nullptr;
}

// A further first piece, which can be resolved, and then the next level of the worn one.
std::vector<Upgrade> PieceLines::GetUpgrades(int line, int pos) const {
  if (!GetPieces(line)[pos]) return {};
  const int now = GetLevel(line, pos);
  std::vector<Upgrade> list;
  auto add = [&](int from) {
    // At the top level there is no next entry: `to` stays at `from`, and the price and next
    // attributes are nil.
    const Value next = GetUpCfg(line, pos, from + 1);
    const int to = next ? from + 1 : from;
    Upgrade up{.slot = pos, .level = to, .name = GetShowName(line, pos, to)};
    up.from = MakePiece(line, pos, from);
    up.to = MakePiece(line, pos, to);
    up.attrs = GetAttrCfg(line, pos, std::max(from, 1));
    up.next_attrs = next["attr"];
    up.price = next["consume"];
    up.way = GetCfg(line)["getWay"][pos];
    list.push_back(std::move(up));
  };
  // With a piece of level 3 and a level 4 to reach, the list is 0 to 1, the spare, and then 3 to
  // 4. An empty place gives just 0 to 1, and a piece at the top just itself, without a spare.
  if (now && GetUpCfg(line, pos, now + 1)) {
    add(0);
    list.back().question = L("Equip.AskSpare");
  }
  add(now);
  return list;
}

// --- suits ---

Suit PieceLines::GetSuit(int line, const Levels& levels) const {
  return Suit{.rows = [this, line] { return GetSuitRows(line); },
              .slots = GetSuitPlaces(),
              .level = [line, &levels](int pos) { return levels[line][pos]; },
              .name = [this, line](int pos, int stage) { return GetMemberName(line, pos, stage); },
              .title =
                  [this, line](int stage) {
                    return L("Equip.StageOf", {stage, GetLineName(line)});
                  },
              .attrs = [](const Value& row) { return PickAttrs(row["props"], false); },
              .skill = [this, line](const Value&, int stage) { return GetSkill(line, stage); }};
}

SuitRow::Skill PieceLines::GetSkill(int line, int stage) const {
  const Value cfg = GetCfg(line), attrs = PickAttrs(GetReached(GetSuitRows(line), stage)["props"], true);
  const int start = GetSkillStart(line);
  // Below the first stage, or without attributes of its own, there is no skill. Otherwise its
  // level counts from that stage: with start 3, stage 5 gives level 3.
  if (stage < start || attrs.Empty()) return {};
  std::string text;
  for (const Value& attr : RoleApi::FormatRoleAttrStr(attrs, false))
    text += (text.empty() ? "" : "\n") + attr["type_str"].Str() + "：" + attr["value_str"].Str();
  return {cfg["name"].Str(), text, GetSkillIcon(line), stage - start + 1};
}
