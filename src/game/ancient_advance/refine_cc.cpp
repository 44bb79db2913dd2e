/*
 * Runs refining on the client for one line of equipment: raising a piece's level and drawing its
 * rows again. Both are upgrade lines that list the worn pieces through GetNext and send the chosen
 * one back by its slot. The server answers with a piece's level and rows, which OnState writes
 * into the piece before both lines refresh. Locks live in the rows on the client, and they set the
 * price of a remake as well as the rows it spares.
 */
#include "game/ancient_advance/refine_cc.h"

#include "game/ancient/api.h"
#include "game/ancient_advance/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/supreme/api.h"
#include "ui/equip/equip_line.h"

void RefineCC::RegisterAllProtocols() {
  RegisterProtocol(cfg.cmds.state, ON(OnState));
  for (const RefineLine::Group& group : cfg.groups)
    if (group.news) RegisterProtocol(group.opened, [&group] { PopupApi::DelayShowSpecial(group.news); });
}

void RefineCC::Init() {
  Listed::Init();
  // Gives names such as AncientPsychic and SupremePsychicRemind.
  const std::string remind = cfg.is_supreme ? "Supreme" : "Ancient", end = cfg.is_supreme ? "Remind" : "";
  // The two lines differ only in page and `raises`, which chooses the list and the message. Groups
  // count from 1 here.
  auto make = [&](const std::string& page, bool raises) {
    return New<UpgradeLine>(UpgradeLine::Config{
        .count = int(cfg.groups.size()),
        .next = [this, raises](int group) { return GetNext(group, raises); },
        .send = [this, raises](const Upgrade& up,
                               bool) { raises ? SendPsychic(up.row) : SendQuench(up.row); },
        .name = [this](int group) { return cfg.groups[size_t(group) - 1].name; },
        .views = {cfg.name + "#" + page},
        .remind = remind + page + end,
        .raises = raises});
  };
  ups_ = make("Psychic", true);
  quenches_ = make("Quench", false);
  Bind(Ancient::EventEquip, ON(OnPieces));
  // The supreme line can have slots of both kinds, so it listens to both stores.
  if (cfg.is_supreme) Bind(SupremeApi::EventEquip, ON(OnPieces));
  OnRoleAttr({OBJ_ATTR::ACTOR_COIN_L, OBJ_ATTR::ACTOR_BIND_COIN_L},
             [this] { DoRemindDelayTime(quenches_->GetConfig().remind); });  // may cost coins
}

// Each row keeps the lock of its place.
void RefineCC::OnState(int slot, int level, const List<AttrRow>& now) {
  // If the piece was taken off meanwhile, its new state is dropped, but the lines still refresh.
  if (const ItemPtr piece = GetPiece(slot)) {
    std::vector<RefineLine::Row> rows(now.begin(), now.end());
    // A raise can add rows, so only the places that both lists have are carried over.
    for (size_t i = 0; i < std::min(rows.size(), piece->attr.size()); ++i)
      RefinedPiece::Lock(rows[i], RefinedPiece::IsLocked(piece->attr[i]));
    piece->fuseLv = level;
    piece->attr = std::move(rows);
  }
  ups_->OnChange();
  quenches_->OnChange();
}

void RefineCC::OnPieces() {
  ups_->OnChange();
  quenches_->OnChange();
  // Another piece can open or close refining itself, which these conditions ask through the ports
  // below.
  for (const char* cond : {"AncientAdvanceGodOpen", "AncientAdvanceTLOpen", "SupremeAdvanceOpen"})
    CheckCondType(cond);
}

// --- queries ---

ItemPtr RefineCC::GetPiece(int slot) const {
  return cfg.IsSupreme(slot) ? SupremeApi::GetSlotData(slot) : Ancient::GetSlotData(slot);
}

// One piece of sufficient stage opens the whole group.
bool RefineCC::IsOpen(const RefineLine::Group& group) const {
  for (const Value& slot : cfg.GetCfg()[group.slots])
    if (EquipLine::GetStage(GetPiece(int(slot.Int()))) >= cfg.GetNeed(int(slot.Int()))) return true;
  return false;
}

std::string RefineCC::GetBigImage(int slot) const {
  return cfg.IsSupreme(slot) ? ResPath::GetAncientIcon("supreme" + std::to_string(slot))
                             : Ancient::GetBigImage(slot);
}

// The piece must not be null.
int RefineCC::CountLocks(const ItemPtr& piece) {
  return int(std::ranges::count_if(piece->attr, &RefinedPiece::IsLocked));
}

std::optional<RefineCC::RowText> RefineCC::GetJPInfo(const RefineLine& line, const RefineLine::Row& row,
                                                     int level) {
  constexpr const char* kColors[] = {"01f93b", "00b4ff", "f000ff", "ff8a00", "ff1e00"};  // two ratings each
  const Value entry = line.GetEntry(row);
  if (!entry) return {};
  RowText text{.rating = line.GetRating(row, level)};
  // Ratings 1 and 2 take the first colour, 7 and 8 the fourth; from 9 on the last one is kept.
  text.color = kColors[std::clamp((text.rating - 1) / 2, 0, 4)];
  if (entry["npos"]) {
    // The value is in hundredths of a percent: 500 becomes +5% and 550 becomes +5.50%.
    const double percent = entry["value"].Num() / 100;
    text.name = line.GetRowName(entry);
    text.value = "+" +
                 (percent == std::floor(percent) ? std::to_string(int(percent)) : Format("%.2f", {percent})) +
                 "%";
  } else {
    const Value shown = RoleApi::FormatRoleAttrStr(Value::List({entry}), false)[1];
    text.name = shown["type_str"].Str();
    text.value = shown["value_str"].Str();
  }
  return text;
}

// --- upgrades ---

std::vector<Upgrade> RefineCC::GetNext(int group, bool raises) const {
  std::vector<Upgrade> list;
  for (int slot : cfg.GetSlots(cfg.groups[size_t(group) - 1])) {
    const ItemPtr piece = GetPiece(slot);
    // Where the table asks for no stage, at least 1 is still needed.
    if (!cfg.GetPlace(slot) || EquipLine::GetStage(piece) < std::max(cfg.GetNeed(slot), 1)) continue;
    list.push_back(raises ? GetLevelUp(slot, piece) : GetQuench(slot, piece));
    // `slot` holds the group and `row` the equipment slot, which is what the send function reads.
    list.back().slot = group;
    list.back().row = slot;
    list.back().name = ItemData::GetItemName(int(piece->item_id));
    if (piece->fuseLv) list.back().name += " +" + std::to_string(int(piece->fuseLv));
  }
  return list;
}

Upgrade RefineCC::GetLevelUp(int slot, const ItemPtr& piece) const {
  const int level = int(piece->fuseLv);
  const Value now = cfg.GetLevelCfg(slot, level), next = cfg.GetLevelCfg(slot, level + 1);
  Upgrade up{.level = level + 1, .from = piece, .to = piece, .next_attrs = next["props"]};
  // Before the first level there are no attributes, so those of the next one are shown with the
  // value 0.
  up.attrs = now ? now["props"] : CommonDataManagerApi::MulAtt(next["props"], 0);
  up.price = cfg.GetLevelCost(slot, level + 1, RoleApi::GetRoleSex());
  return up;
}

Upgrade RefineCC::GetQuench(int slot, const ItemPtr& piece) const {
  Upgrade up{.level = int(piece->fuseLv), .from = piece, .to = piece};
  up.price = cfg.GetQuenchCost(slot, int(piece->attr.size()), CountLocks(piece));
  // Without a price for this number of rows and locks, the reason takes its place.
  if (!up.price) up.lack = L("Refine.NoRows");
  up.way = cfg.GetCfg()["slotInfo"][slot]["way"];
  return up;
}

void RefineCC::SendQuench(int slot) {
  const ItemPtr piece = GetPiece(slot);
  if (!piece) return;
  List<int> locked;
  // Rows are sent counting from 1: locks on the first and third give {1, 3}.
  for (size_t i = 0; i < piece->attr.size(); ++i)
    if (RefinedPiece::IsLocked(piece->attr[i])) locked.Push(int(i) + 1);
  SendProto(cfg.cmds.remake, GetIndex(slot), locked);
}

void RefineCC::SendLockAttr(int slot, int row, bool lock) {
  const ItemPtr piece = GetPiece(slot);
  if (!piece || row < 1 || row > int(piece->attr.size())) return;
  SendProto(cfg.cmds.lock, GetIndex(slot), row, lock);
  // Changed here at once, because the server sends no state after a lock.
  RefinedPiece::Lock(piece->attr[size_t(row) - 1], lock);
  // Another lock changes the price, and with it whether a remake can be paid.
  DoRemindDelayTime(quenches_->GetConfig().remind);
}

// --- ports ---

static bool HasOpen(size_t line, size_t group) {
  // Finds the line by its address, so `cfg` must refer to the entry in GetAll and not to a copy.
  // False if no object has this line.
  for (const RefineCC* cc : RefineCC::All())
    if (&cc->cfg == &RefineLine::GetAll()[line]) return cc->IsOpen(cc->cfg.groups[group]);
  return false;
}
// The numbers are positions in GetAll and in the line's groups; another order there would make the
// ports answer for other equipment.
static bool IsAdvanceGodOpen() { return HasOpen(0, 0); }
static bool IsAdvanceTLOpen() { return HasOpen(0, 1); }
static bool IsAdvanceOpen() { return HasOpen(1, 0) || HasOpen(1, 1); }
PROVIDE(AncientAdvance::IsAdvanceGodOpen, IsAdvanceGodOpen);
PROVIDE(AncientAdvance::IsAdvanceTLOpen, IsAdvanceTLOpen);
PROVIDE(SupremeAdvance::IsAdvanceOpen, IsAdvanceOpen);
