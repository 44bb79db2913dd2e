/*
 * Keeps the levels of supreme pieces for the player and for someone else being browsed, and turns
 * both into lines that windows can draw. Server messages bring levels in: kAll passes them to
 * TakeLevels of the base class, kBrowsed fills other_levels_ and redraws seen_lines_. Init builds
 * the role's and the browsed lines from one description, differing in page and in what a press may
 * do. A change in the player's own line runs through OnChange, which also refreshes the
 * inscriptions, because piece levels limit them.
 */
#include "game/zz_equip/zz_dragon_cc.h"

#include "game/popup/api.h"
#include "game/zz_equip/api.h"
#include "game/zz_equip/zz_inscriptions_cc.h"

ZZDragonCC::ZZDragonCC()
    : PieceLines({.names = {"Dragon", "Tiger", "Bird"},
                  .places = ZZEquipCmd::kPlaces,
                  .kinds = ItemKinds::GetIsZZDragon,
                  .window = "ZZEquip",
                  .remind = "ZZ",
                  .choose = "ZZEquipChoose",
                  .suit = "ZZDragonSkill",
                  .cmds = ZZEquipCmd::kPieces}) {}

void ZZDragonCC::RegisterAllProtocols() {
  PieceLines::RegisterAllProtocols();
  RegisterProtocol(ZZEquipCmd::kAll, [this](const List<ZZEquipCmd::Line>& lines) {
    for (const auto& told : lines) TakeLevels(told.line, GetLevels(told));
  });
  RegisterProtocol(ZZEquipCmd::kOpened,
                   [](int line) { PopupApi::DelayShowSpecial("ZZEquip" + std::to_string(line)); });
  RegisterProtocol(ZZEquipCmd::kBrowsed, [this](int64_t, const List<ZZEquipCmd::Line>& lines) {
    Levels levels;
    // Lines outside the known range are dropped, since the levels are later looked up by line.
    for (const auto& told : lines)
      if (IsLine(told.line)) levels.Set(told.line, GetLevels(told));
    other_levels_.Answer(std::move(levels));
    for (const auto& line : seen_lines_) line->OnChange();
  });
}

void ZZDragonCC::Init() {
  PieceLines::Init();
  for (int line = 1; line <= CountLines(); ++line) {
    const std::string key = "ZZ" + cfg_.names[size_t(line) - 1];
    EquipLine::Config mine = Describe(line, levels_), seen = Describe(line, other_levels_);
    mine.page = "Role#RoleInfoList#" + key;
    seen.page = "Browse#Equip#" + key;
    // Another player's pieces are for viewing, so this copy loses the action that wears one.
    seen.wear = nullptr;
    seen.first = nullptr;  // a press on an empty place does nothing there
    role_lines_.push_back(MakeLine(std::move(mine)));
    seen_lines_.push_back(New<EquipLine>(std::move(seen)));
  }
}

EquipLine::Config ZZDragonCC::Describe(int line, const Levels& levels) {
  EquipLine::Config pieces = PieceLines::Describe(line, levels);
  pieces.first = [this, line](int pos) { return MakePiece(line, pos, 1); };
  return pieces;
}

List<int> ZZDragonCC::GetLevels(const ZZEquipCmd::Line& told) {
  List<int> levels;
  for (const auto& [pos, level] : told.pieces) levels.Set(pos, level);
  return levels;
}

// An inscription can't be higher than the piece that bears it.
void ZZDragonCC::OnChange(int line) {
  PieceLines::OnChange(line);
  // Init pushes the role lines in order of line, which makes line - 1 the right index here.
  role_lines_[size_t(line) - 1]->OnChange();
  if (ZZInscriptionsCC::Instance) ZZInscriptionsCC::Instance->OnChange(line);
}

int ZZDragonCC::GetEquipCountByslot(int line) const {
  int count = 0;
  for (int pos = 1; pos <= cfg_.places; ++pos) count += GetLevel(line, pos) > 0;
  return count;
}

// --- the lines ---

std::string ZZDragonCC::GetNameOf(const Value& texts, int line, int pos) {
  const Value names = texts["Name" + std::to_string(line)];
  return (names ? names : texts["Name1"])[pos].Str();
}

std::string ZZDragonCC::GetPlaceName(int line, int pos) const {
  return GetNameOf(Language("ZZDragon"), line, pos);
}

std::string ZZDragonCC::GetLineName(int line) const {
  const Value names = Language("ZZDragon")["SlotName"];
  return (names[line] ? names[line] : names[1]).Str();
}

std::string ZZDragonCC::GetSkillIcon(int line) const {
  return ResPath::GetCommon2("zz_equip_skill_" + std::to_string(line));
}

SuitRow::Skill ZZDragonCC::GetSkill(int line, int stage) const {
  const Value cfg = GetCfg(line), row = cfg["suitSkill"][stage];
  const Value buff = GlobalFunc::GetBuffCfg(int(row["nBuffId"].Int()));
  // A stage without a row or a buff gives an empty skill, before any text is formatted.
  if (!row || !buff) return {};
  const Args shield = {row["rate"], buff["value"], buff["times"]},
             others = {row["rate"], buff["value"].Num() * 0.01, buff["times"], row["value"]};
  return {cfg["skillName"].Str(), Format(cfg["skillDesc"].View(), line == 1 ? shield : others),
          GetSkillIcon(line), stage};
}

PROVIDE(ZZDragon::GetShowName, ZZDragonCC::GetShowName);
PROVIDE(ZZDragon::GetSuitStage, ZZDragonCC::GetSuitStage);
PROVIDE(ZZDragon::GetEquipCountByslot, ZZDragonCC::GetEquipCountByslot);
