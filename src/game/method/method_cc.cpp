/*
 * Keeps the worn methods of wings and mounts at the client and describes them to the shared
 * equipment and upgrade lines. A message from the server fills the list of its line, and the
 * callbacks given to those lines read that list whenever they are asked. Stages run on past the
 * last grade: a raise adds one, so sets, names and ranks can compare combined and raised pieces by
 * one number. Requests to wear or raise go to the server, and its next message brings the result.
 */
#include "game/method/method_cc.h"

#include "game/method/api.h"
#include "game/method/commands.h"
#include "game/role/api.h"
#include "ui/equip/worn_list.h"

using namespace Method;

namespace {

// What differs between the two lines: accepted kinds, messages, views and reminder.
struct Record {
  ItemKinds::Set kinds;
  WornNews told;
  FromClient<Series> wear;
  const char *page, *mix, *remind;
};
// The empty first record lets a line number serve as the index. The order must follow
// Method::Line, wings before mounts.
constexpr Record kRecords[] = {{},
                               {ItemKinds::GetIsMethod, MethodCmd::kWings, MethodCmd::kWearAtWings,
                                "Wing#Method#Wing", "Wing#Method#Compound", "WingMethod"},
                               {ItemKinds::GetIsMethodMount, MethodCmd::kMounts, MethodCmd::kWearAtMounts,
                                "Mount#Method#Info", "Mount#Method#Compound", "MountMethod"}};

std::string PlaceName(int place) { return Language("Method")["Name"][place].Str(); }

// The grade, plus how often a method of the last grade was raised; 0: none.
int StageOf(const ItemPtr& piece) {
  return piece ? EquipLine::GetStage(piece) + piece->stage.value_or(0) : 0;
}

// Names exist up to kGrades, so the index is capped there. One raise gives stage kGrades + 1 and
// is shown as 2, the same number that GetMyLevelByPos returns.
std::string StageName(int stage) {
  const std::string grade = Language("Method")["QuailtyName"][std::min(stage, kGrades)].Str();
  return stage > kGrades ? L("Method.Raised", {grade, stage - kGrades + 1}) : grade;
}

// Needs a piece that isn't null. Without raises the item's own attributes are returned unchanged;
// otherwise those of the row for that many raises are added.
Value AttrsOf(int line, const ItemPtr& piece) {
  const Value plain = ItemData::GetItemConfig(int(piece->item_id))->staitcAttrs;
  const int raised = piece->stage.value_or(0);
  return raised ? CommonDataManagerApi::AddAttr(plain, GetRaised(line, raised)["props"], 0) : plain;
}

Step NextOf(int line, const ItemPtr& piece) {
  // The suitId of a method is its place and the stype its grade, which is how they are passed on
  // here.
  const ItemCfgPtr cfg = ItemData::GetItemConfig(int(piece->item_id));
  return Method::GetNext(line, {cfg->id, piece->stage.value_or(0)}, cfg->suitId, cfg->stype);
}
ItemPtr MakePiece(const Piece& piece) {
  const ItemPtr item = ItemData::ToItem(piece.item_id);
  // The stage stays unset for a piece never raised, and readers take that as 0.
  if (piece.raised) item->stage = piece.raised;
  return item;
}

}  // namespace

void MethodCC::RegisterAllProtocols() {
  for (int line = Wing; line <= kLines; ++line)
    RegisterProtocol(kRecords[line].told, [this, line](const List<WornPiece>& worn) {
      // The list must be replaced before both OnChange calls, because the callbacks of the two
      // lines read it.
      list_[line] = ToWorn(worn);
      lines_[line]->OnChange();
      ups_[line]->OnChange();
    });
}

void MethodCC::Init() {
  BaseProtocol::Init();
  for (int line = Wing; line <= kLines; ++line) Describe(line);
}

void MethodCC::Describe(int line) {
  const Record& record = kRecords[line];
  lines_[line] = New<EquipLine>(
      EquipLine::Config{.kinds = record.kinds,
                        .worn = [this, line](int place) { return list_[line][place]; },
                        .lack =
                            [this, line](int place, const ItemCfg&) {
                              // Looks at the grade alone and not at StageOf, which exceeds kGrades
                              // after the first raise and would let a raised piece be replaced.
                              const bool is_best = EquipLine::GetStage(list_[line][place]) == kGrades;
                              return is_best ? L("Method.Tip8") : "";
                            },
                        .level = &StageOf,
                        .attrs = [line](const ItemPtr& piece) { return AttrsOf(line, piece); },
                        .rank = [](const ItemPtr& piece) { return int64_t(StageOf(piece)); },
                        .wear = [wear = record.wear](int, const Series& item) { SendProto(wear, item); },
                        .name = &PlaceName,
                        .suits = {GetSuit(line)},
                        .page = record.page,
                        .choose = "MethodChoose",
                        .remind = record.remind});
  // One line serves combining and raising alike; the request holds only line and place, and the
  // server works out the step itself.
  ups_[line] = New<UpgradeLine>(UpgradeLine::Config{
      .count = kPlaces,
      .next = [this, line](int place) { return std::vector{GetNext(line, place)}; },
      .send = [line](const Upgrade& up, bool) { SendProto(MethodCmd::kRaise, line, up.slot); },
      .name = &PlaceName,
      .views = {record.mix},
      .remind = std::string(record.remind) + "Mix",
      .raises = true});
}

// Levels come from StageOf, so raises count for the set and can lift it above kGrades.
Suit MethodCC::GetSuit(int line) const {
  return {.rows = [line] { return GetCfg(line)["suits"]; },
          .slots = {1, 2, 3, 4, 5, 6},
          .level = [this, line](int place) { return StageOf(list_[line][place]); },
          .name = [](int place, int) { return PlaceName(place); },
          .title = [](int stage) { return L("Method.Suit", {StageName(stage)}); }};
}

double MethodCC::GetRate(int line, int stage) { return GetCfg(line)["suits"][stage]["addRate"].Num(); }

Upgrade MethodCC::GetNext(int line, int place) const {
  const ItemPtr& worn = list_[line][place];
  // An empty place is shown with the unraised item from row 1 of the config, so that the page has
  // something to preview. The lack text below tells the player to wear one first.
  const ItemPtr piece = worn ? worn : MakePiece({int(GetCfg(line)["items"][1][place].Int()), 0});
  const Step next = NextOf(line, piece);
  Upgrade up{.slot = place, .level = StageOf(piece) + 1};
  up.name = L("Method.Entry", {PlaceName(place), StageName(StageOf(piece))});
  up.from = worn;
  // Without a price no step follows, so the piece itself stands as the result and next_attrs is
  // nil.
  up.to = next.consume ? MakePiece(next.to) : piece;
  up.attrs = AttrsOf(line, piece);
  up.next_attrs = GetNextAttrs(piece);
  up.price = next.consume;
  if (!worn) up.lack = L("Method.WearFirst");
  return up;
}

Value MethodCC::GetNextAttrs(const ItemPtr& piece) {
  // The line is found from the item's type, so this works for pieces that aren't worn, as in tips.
  const int line = LineOf(ItemData::GetItemConfig(int(piece->item_id))->type);
  const Step next = NextOf(line, piece);
  return next.consume ? AttrsOf(line, MakePiece(next.to)) : Value();
}

int MethodCC::GetMyLevelByPos(int item_type, int place) const {
  // An unraised piece of the last grade gives 1 and one raise gives 2. Lower grades and empty
  // places fall to 0 or below and are cut off at 0.
  return std::max(StageOf(list_[LineOf(item_type)][place]) - kGrades + 1, 0);
}

PROVIDE(Method::GetIsZZ, MethodCC::GetIsZZ);
PROVIDE(Method::GetMyLevelByPos, MethodCC::GetMyLevelByPos);
PROVIDE(Method::GetWingAddRate, MethodCC::GetWingAddRate);
