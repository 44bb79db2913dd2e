/*
 * Holds the client's copy of both refining lines and sends the player's requests. OnInfo replaces
 * the whole copy, later messages change single positions, and Tell then renews the red dot and
 * redraws the window and page. Requests don't touch the copy: it changes only when the server
 * answers. The base class does all this for either line, while its two subclasses say which slots
 * are shown, what level each has and which events can change the red dot.
 */
#include "game/shen_lian/shen_lian_cc.h"

#include <numeric>

#include "game/browse/api.h"
#include "game/mount/api.h"
#include "game/popup/api.h"
#include "game/shen_lian/api.h"
#include "game/supreme/api.h"
#include "ui/cost/cost.h"

void ShenLianBaseCC::RegisterAllProtocols() {
  RegisterProtocol(line.cmd.all, ON(OnInfo));
  RegisterProtocol(line.cmd.opened, [](int, int) {});  // positions open with the slot's level
  RegisterProtocol(line.cmd.refined, [this](int slot, int place, int level, int exp) {
    Pos& pos = At(slot, place);
    // exchange stores the new level and returns the old one, so the effect plays only when the
    // level changes.
    if (std::exchange(pos.lv, level) != level) PlayEffectOnceNew(33);
    pos.exp = exp;
    Tell();
  });
  RegisterProtocol(line.cmd.found, [this](int slot, int place, const ShenLianCommands::Attr& attr, int luck) {
    // The server knows a found attribute by its index, which shifts on removal, so the client adds
    // an id of its own.
    At(slot, place).found.push_back({{attr.level, attr.index}, ++last_id_, luck, true});
    if (luck == 2) PlayEffectOnceNew(13);
    Tell();
  });
  RegisterProtocol(line.cmd.has_set, [this](int slot, int place, const ShenLianCommands::Attr& attr) {
    At(slot, place).attr = {attr.level, attr.index};
    Tell();
  });
  RegisterProtocol(line.cmd.removed, [this](int slot, int place, int index) {
    std::vector<Candidate>& found = At(slot, place).found;
    // Counts from 1, in the server's order. Both lists must remove the same entry, or later
    // requests would name the wrong attribute.
    if (index >= 1 && index <= int(found.size())) found.erase(found.begin() + index - 1);
    Tell();
  });
  RegisterProtocol(line.cmd.cleared, [this](int slot, int place) {
    At(slot, place).found.clear();
    FlushOpenByDef(line.window, 0, "cleared");
    Tell();
  });
  RegisterProtocol(line.cmd.browsed, ON(OnOther));
}

void ShenLianBaseCC::Init() {
  BaseProtocol::Init();
  RegistRemind(
      line.remind, line.page,
      [this] { return std::ranges::any_of(GetShowList(), [this](int slot) { return CanRefine(slot); }); },
      line.cond);
  Bind(BrowseApi::EventBrowse, [this](int64_t role_id, int server_id) {
    // Forgets the last browsed player at once, so his attributes don't show while the answer is on
    // its way.
    otherList_ = {};
    // The condition applies only to a line that is paid with items.
    if (!line.GetMoney() && !GameCondMgr::Instance->GetValue("CondId576")) return;
    SendProto(line.cmd.browse, RoleAt{RoleId(role_id), Short(server_id)});
  });
}

// --- messages ---

void ShenLianBaseCC::Tell() {
  Check();
  for (const char* view : {line.window, line.page}) FlushOpenByDef(view, 0, "result");
}

void ShenLianBaseCC::Check() { DoRemindDelayTime(line.remind); }

void ShenLianBaseCC::OnInfo(const List<Lot<ShenLianCommands::Pos>>& all) {
  list_ = {};
  for (int slot = 1; slot <= int(all.Count()); ++slot)
    for (const ShenLianCommands::Pos& told : all[slot]) {
      Pos pos{.lv = told.level, .exp = told.exp, .attr = {told.set.level, told.set.index}};
      // These count as seen, since add stays false. The ids continue from the last one, so none
      // from the old list returns.
      for (const auto& [level, index] : told.found) pos.found.push_back({{level, index}, ++last_id_});
      list_.At(slot).Push(pos);
    }
  Tell();
}

void ShenLianBaseCC::OnOther(int64_t role_id, const List<Lot<ShenLianCommands::Attr>>& all) {
  // Drops a late answer about a player who is no longer the one being browsed.
  if (role_id != BrowseApi::GetAttr(OBJ_ATTR::ENTITY_ID)) return;
  otherList_ = {};
  for (int slot = 1; slot <= int(all.Count()); ++slot)
    for (const auto& [level, index] : all[slot]) otherList_.At(slot).Push({level, index});
  FlushOpenByDef("Browse#Mount");
}

void ShenLianBaseCC::OnSeen(int slot, int pos) {
  for (Candidate& found : list_.At(slot).At(pos).found) found.add = false;
}

// --- slots and positions ---

int ShenLianBaseCC::CountSet(int slot) const {
  int count = 0;
  for (int pos = 1; pos <= ShenLianLine::kPositions; ++pos)
    count += IsOpen(slot, pos) && GetPosVo(slot, pos).attr;
  return count;
}

bool ShenLianBaseCC::CanRefine(int slot, int pos) const {
  const int level = GetPosVo(slot, pos).lv;
  // At the top level the needed experience is 0, so the red dot stays off, though the server still
  // accepts refining there.
  return IsOpen(slot, pos) && line.GetNeedExp(level) && Cost(line.GetConsume(level)).IsEnough();
}
bool ShenLianBaseCC::CanRefine(int slot) const {
  for (int pos = 1; pos <= ShenLianLine::kPositions; ++pos)
    if (CanRefine(slot, pos)) return true;
  return false;
}

void ShenLianBaseCC::SendShenLian(int slot, int pos) { Ask(line.cmd.refine, slot, pos); }

// --- supreme equipment ---

void ShenLianCC::RegisterAllProtocols() {
  ShenLianBaseCC::RegisterAllProtocols();
  // Registered here and not in the base class, as this message has one id and belongs to no
  // particular line.
  RegisterProtocol(kShowShenLian, [](const Unread&) { PopupApi::DelayShowSpecial("ShenLian"); });
}

void ShenLianCC::Init() {
  ShenLianBaseCC::Init();
  OnBagChange(ON(Check));
  Bind(SupremeApi::EventEquip, [this] {
    // The worn pieces decide whether any slot is shown, and with it whether refining is open at
    // all.
    CheckCondType("ShenLianOpen");
    Check();
  });
}

std::vector<int> ShenLianCC::GetShowList() const {
  std::vector<int> slots;
  for (int slot = 1; slot <= line.CountSlots(); ++slot)
    if (GetSlotLv(slot) >= std::max<int64_t>(line.GetCfg()["nStartLv"].Int(), 1)) slots.push_back(slot);
  return slots;
}

int ShenLianCC::GetSlotLv(int slot) const {
  // Until the port has an answer, each slot counts as empty.
  const ItemPtr piece = SupremeApi::GetSlotData.HasAnswer() ? SupremeApi::GetSlotData(slot) : nullptr;
  return piece ? ItemData::GetItemConfig(piece->item_id)->stype : 0;
}

PROVIDE(ShenLian::IsShenLianOpen, ShenLianCC::IsShenLianOpen);

// --- mounts ---

void MountShenLianCC::Init() {
  ShenLianBaseCC::Init();
  // The red dot depends on the attribute that pays and on the mounts' levels, which can follow the
  // role's level.
  OnRoleAttr({line.GetMoney(), OBJ_ATTR::CREATURE_LEVEL}, ON(Check));
}

std::vector<int> MountShenLianCC::GetShowList() const {
  // Lists each mount from 1 on, whatever its level; IsOpen still keeps its positions closed until
  // they are unlocked.
  std::vector<int> mounts(size_t(line.CountSlots()));
  std::iota(mounts.begin(), mounts.end(), 1);
  return mounts;
}

int MountShenLianCC::GetSlotLv(int slot) const { return Mount::GetLv(slot); }
