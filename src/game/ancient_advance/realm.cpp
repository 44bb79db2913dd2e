// Refining at the local server.
#include "core/game_math.h"
#include "core/require.h"
#include "game/ancient_advance/refine_line.h"
#include "realm/forge.h"

namespace {

using Row = RefineLine::Row;

// A line may hold pieces of both kinds, so each slot is asked for its own store. Null if nothing
// is worn there.
ItemPtr GetPiece(Player& player, const RefineLine& line, int slot) {
  const Worn& worn = player.Get<Worn>();
  const auto& pieces = line.IsSupreme(slot) ? worn.supreme : worn.gods;
  const auto found = pieces.find(slot);
  return found == pieces.end() ? nullptr : found->second;
}

// Adds up all refined pieces from nothing each time, because a row can depend on a piece in
// another slot.
void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (const RefineLine& line : RefineLine::GetAll())
    for (const Value& slot : line.GetCfg()["psychicSlot"]) {
      const ItemPtr piece = GetPiece(player, line, int(slot.Int()));
      // Rows of a piece count only from level 1 on.
      if (!piece || !piece->fuseLv) continue;
      AddAttrs(attrs, line.GetLevelCfg(int(slot.Int()), int(piece->fuseLv))["props"]);
      for (const Row& row : piece->attr) {
        const Value entry = line.GetEntry(row);
        // An entry without npos is a plain attribute. One with npos gives a share of the piece in
        // that slot, in ten-thousandths: 500 of an attribute of 2000 adds 100. If that slot is
        // empty, the row adds nothing.
        if (!entry["npos"]) {
          AddAttrs(attrs, Value::List({entry}));
        } else if (const ItemPtr other = GetPiece(player, line, int(entry["npos"].Int()))) {
          // Copied, because the loop below overwrites the values, which belong to the item's
          // table.
          Value share = GetItemAttrs(ItemRow(int(other->item_id))).Copy();
          for (Value attr : share) attr.Set("value", attr["value"].Num() * entry["value"].Num() / 10000);
          AddAttrs(attrs, share);
        }
      }
    }
  SetLineAttrs(player, "Refine", attrs);
}

const OnWear refined{&TellGains};

struct Announced {
  bool begins = false;  // pieces worn at the login aren't announced
  // Numbers of the messages that are settled, so that each group is announced at most once.
  std::set<int> answers;
};

// Announces a group with its first piece that can be refined.
void TellOpened(Player& player) {
  Announced& announced = player.Get<Announced>();
  // The order of the conditions matters: insert runs before `begins` is asked, so a group already
  // reached at the login is settled without a message.
  for (const RefineLine& line : RefineLine::GetAll())
    for (const RefineLine::Group& group : line.groups)
      for (int slot : line.GetSlots(group))
        if (StageOf(GetPiece(player, line, slot)) >= line.GetNeed(slot) &&
            announced.answers.insert(group.opened.cmd_id).second && announced.begins &&
            HasOpened(player, line.name))
          player.Send(group.opened);
}

const OnWear opened{&TellOpened};

// High ratings are rare.
Row MakeRow(const RefineLine& line) {
  const Value libs = line.GetCfg()["propLibs"];
  // The lower of two draws is the rating. With ten ratings, 10 needs both draws to be 10, one case
  // in 100, while 1 comes up in 19 of 100.
  const int index = GameMath::Rand(1, int(libs.Count())), most = int(libs[index]["propList"].Count());
  return {.index = index, .star = std::min(GameMath::Rand(1, most), GameMath::Rand(1, most))};
}

// Follows each raise and remake, so the client's rows and the role's attributes change together.
void Tell(Player& player, const RefineLine& line, int slot, const ItemPtr& piece) {
  player.Send(line.cmds.state, slot, piece->fuseLv, piece->attr);
  TellGains(player);
}

void Raise(Player& player, const RefineLine& line, int slot, const ItemPtr& piece) {
  const int level = int(piece->fuseLv) + 1;
  const Value price = line.GetLevelCost(slot, level, int(player.attrs[OBJ_ATTR::ACTOR_SEX]));
  // Pay comes last, as it takes the price: a piece without a further level or of too low a stage
  // costs nothing.
  if (!price || StageOf(piece) < line.GetNeed(slot) || !Pay(player, price)) return;
  // Rows are only added, up to the number for the new level; those already there keep their
  // ratings.
  piece->fuseLv = level;
  while (int(piece->attr.size()) < line.CountRows(level)) piece->attr.push_back(MakeRow(line));
  Tell(player, line, slot, piece);
}

void Remake(Player& player, const RefineLine& line, int slot, const ItemPtr& piece) {
  const int locks = int(std::ranges::count_if(piece->attr, &RefinedPiece::IsLocked)),
            rows = int(piece->attr.size());
  const Value price = line.GetQuenchCost(slot, rows, locks);
  // At least one row must be free: three locks on three rows are refused, and so is a piece
  // without rows.
  if (!price || locks >= rows || !Pay(player, price)) return;
  for (Row& row : piece->attr)
    if (!RefinedPiece::IsLocked(row)) row = MakeRow(line);
  Tell(player, line, slot, piece);
}

Answers MakeAnswers() {
  Answers answers;
  answers.Day([](Player& player) { player.Get<Announced>().begins = true; });
  for (const RefineLine& line : RefineLine::GetAll()) {
    // Calls `act` with the slot of a request and the piece in it, if there is one.
    auto with = [&line](Player& player, int index, auto act) {
      // Turns the number in the request into a place from 1 on: if `first` is 5, then 5 is place
      // 1. Numbers outside the line are dropped.
      const int place = index - line.first + 1;
      if (place < 1 || place > int(line.GetCfg()["psychicSlot"].Count())) return;
      const int slot = line.GetSlot(place);
      if (const ItemPtr piece = GetPiece(player, line, slot)) act(slot, piece);
    };
    // `with` is copied into the answers, as it ends with this pass of the loop. `line` is held by
    // reference, so the list of lines must outlive them.
    answers
        .On(line.cmds.raise,
            [&line, with](Player& player, int index) {
              with(player, index, [&](int slot, const ItemPtr& piece) { Raise(player, line, slot, piece); });
            })
        .On(line.cmds.remake,
            [&line, with](Player& player, int index, const List<int>&) {
              // The locked rows in the request aren't read; Remake goes by the locks stored on the
              // piece.
              with(player, index, [&](int slot, const ItemPtr& piece) { Remake(player, line, slot, piece); });
            })
        .On(line.cmds.lock, [with](Player& player, int index, int row, bool lock) {
          with(player, index, [&](int, const ItemPtr& piece) {
            // Rows count from 1 in the message and from 0 in the piece.
            if (row >= 1 && row <= int(piece->attr.size()))
              RefinedPiece::Lock(piece->attr[size_t(row) - 1], lock);
          });
        });
  }
  return answers;
}
const Answers answers = MakeAnswers();

}  // namespace
