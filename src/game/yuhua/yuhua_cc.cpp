/*
 * Keeps the stars and nodes of the role and of a browsed player, and turns them into upgrades,
 * reminds and the grades of worn pieces. Server messages fill the lists; OnChange then tells the
 * upgrade lines and windows, and MarkSoon collects the changes until Mark writes the grades into
 * the pieces. Sending a request changes nothing here: the counts move when the answer comes.
 * Slots, nodes and places count from 1.
 */
#include "game/yuhua/yuhua_cc.h"

#include "core/config_manager.h"
#include "core/set_first.h"
#include "game/browse/api.h"
#include "game/popup/api.h"
#include "game/yuhua/api.h"
#include "ui/runtime/line_reminds.h"

using Kinds = ItemKinds;

namespace {

// The pages with the worn pieces of a slot (the role's, another player's), the one that makes them, and the offset of their places.
struct Kind {
  const char *key, *page, *other_page, *recipes;
  int before = 0;
};
// The index is the Slot, so the order has to follow that enum, and the empty first entry takes up
// index 0. Seals are worn from 11 on: place 1 is 10 + 1.
constexpr Kind kKinds[] = {
    {},
    {"Seal", "Role#RoleInfoList", "Browse#Equip", "AncientUp#Seal", 10},
    {"Wing", "Wing#Nature", "Browse#Advance#Wing", "Wing#Compound#ViceCompound"},
    {"Dragon", "Destiny#Dragon", "Browse#Advance#Dragon", "Destiny#ViceCompound#Dragon"},
    {"Tiger", "Destiny#Tiger", "Browse#Advance#Tiger", "Destiny#ViceCompound#Tiger"},
    {"Bird", "Destiny#Bird", "Browse#Advance#Bird", "Destiny#ViceCompound#Bird"},
    {"Turtle", "Destiny#Turtle", "Browse#Advance#Turtle", "Destiny#ViceCompound#Turtle"}};

bool IsSlot(int slot) { return slot >= YuHuaCC::Seal && slot <= YuHuaCC::kSlots; }
std::string PageOf(int slot) { return std::string("GodFurnace#YuHua#") + kKinds[slot].key; }
std::string ActiveRemind(int slot) { return std::string("YuHua") + kKinds[slot].key + "Active"; }

}  // namespace

void YuHuaCC::RegisterAllProtocols() {
  RegisterProtocol(YuHuaCmd::kAll, [this](const List<YuHuaCmd::Slot>& slots) {
    // SetFirst replaces only as many slots as the message holds; the others keep their counts.
    // OnChange runs after that, when the whole list is in place.
    SetFirst(list_, MakeAll(slots));
    for (int slot = 1; slot <= kSlots; ++slot) OnChange(slot);
  });
  RegisterProtocol(YuHuaCmd::kStars, [this](int slot, int star) {
    list_.At(slot).star = star;
    OnChange(slot);
    PlayEffectOnceNew(220);
  });
  RegisterProtocol(YuHuaCmd::kNodes, [this](int slot, int nodes) {
    list_.At(slot).activeNum = nodes;
    OnChange(slot);
  });
  RegisterProtocol(YuHuaCmd::kMixed, [this] {
    PlayEffectOnceNew(18);
    mix_->OnChange();
  });
  RegisterProtocol(YuHuaCmd::kBrowsed, [this](int64_t role_id, const List<YuHuaCmd::Slot>& slots) {
    if (otherList_.Answer(role_id, MakeAll(slots))) MarkSoon();
  });
  RegisterProtocol(YuHuaCmd::kOpened, [] { PopupApi::DelayShowSpecial("YuHua"); });
}

void YuHuaCC::Init() {
  BaseProtocol::Init();
  for (int slot = 1; slot <= kSlots; ++slot) {
    ups_[slot] = New<UpgradeLine>(
        UpgradeLine::Config{.next = [this, slot](int) { return std::vector{GetUpgrade(slot)}; },
                            .send = [this, slot](const Upgrade&, bool) { SendUp(slot); },
                            .views = {PageOf(slot)},
                            .remind = std::string("YuHua") + kKinds[slot].key + "Up",
                            .raises = true});
    LineReminds::Add(
        this, ActiveRemind(slot), {}, [this, slot] { return GetActivatePage(slot) > 0; }, PageOf(slot));
  }
  mix_ = New<UpgradeLine>(UpgradeLine::Config{
      .count = int(Cfg("YuHuaCfg")["combinLists"].Count()),
      .next = ON(GetCompounds),
      .send = [this](const Upgrade& up, bool) { SendCompound(up.slot, up.row, up.count); },
      .name = [](int group) { return Cfg("YuHuaCfg")["combinLists"][group]["name"].Str(); },
      .views = {"GodFurnace#YuHua#Mix"},
      .remind = "YuHuaMix"});
  // A newly worn piece may not carry the grade of its place yet, so the places are marked again.
  Bind(EquipLine::WORN_CHANGE, ON(MarkSoon));
  Bind(BrowseApi::EventBrowse, ON(BrowsePlayer));
}

List<YuHuaCC::Vo> YuHuaCC::MakeAll(const List<YuHuaCmd::Slot>& slots) {
  List<Vo> all;
  for (const auto& [stars, nodes] : slots) all.Push({stars, nodes});
  return all;
}

void YuHuaCC::OnChange(int slot) {
  if (!IsSlot(slot)) return;
  ups_[slot]->OnChange();
  mix_->OnChange();
  DoRemindDelayTime(ActiveRemind(slot));
  DoRemindDelayTime("GodEquipCross2");
  for (const char* window : {"YuHuaActive", "YuHuaActive2"}) FlushOpenByDef(window);
  MarkSoon();
}

void YuHuaCC::BrowsePlayer(int64_t role_id, int server_id) {
  if (!GameCondMgr::Instance->GetValue("CondId557")) return;
  SendProto(YuHuaCmd::kBrowse, otherList_.Ask(role_id, server_id));
}

int YuHuaCC::GetTotalStar() const {
  int sum = 0;
  for (const Vo& vo : list_) sum += vo.star;
  return sum;
}

Value YuHuaCC::GetCfg(int slot) {
  return ConfigManager::Instance->GetServerConfig("SubSystem/YuHuaConfig/AllYuHua/YuHua" +
                                                  std::to_string(slot))[1];
}

// --- stars and recipes ---

Upgrade YuHuaCC::GetUpgrade(int slot) const {
  Upgrade up = Upgrade::OfLevel({{"allLev", GetCfg(slot)["AllLevel"]}}, GetVo(slot).star);
  up.name = L("YuHua.Tip1", {GetSlotName(slot), GetVo(slot).star});
  up.way = Value::List({157, 158});
  return up;
}

std::vector<Upgrade> YuHuaCC::GetCompounds(int group) const {
  const Value cfg = Cfg("YuHuaCfg")["combinLists"][group];
  const int64_t level = cfg["needLevel"].Int();
  std::vector<Upgrade> entries;
  for (const Value& row : cfg["lists"]) {
    const int slot = int(row["slot"].Int());
    // The row is the entry's number from 1, as size is still the count before this entry.
    // SendCompound passes it to the server as the entry.
    Upgrade up{.slot = group, .level = 1, .row = int(entries.size()) + 1};
    // An entry without nItemId shows its needItemId instead.
    const Value made = row["nItemId"] ? row["nItemId"] : row["needItemId"];
    up.to = ItemData::ToItem(made);
    up.name = ItemData::GetItemName(int(made.Int()));
    up.price = Value::List({{{"type", 0}, {"id", row["signItemId"]}, {"count", row["needSignCount"]}},
                            {{"type", 0}, {"id", row["needItemId"]}, {"count", row["needCount"]}}});
    if (GetVo(slot).star < level) up.lack = L("YuHua.Tip8", {GetSlotName(slot), level});
    entries.push_back(std::move(up));
  }
  return entries;
}

// --- nodes ---

YuHuaCC::State YuHuaCC::GetActiveState(int slot, int node) const {
  const Vo vo = GetVo(slot);
  // The order of the checks decides the answer. With 5 done, node 5 is Done, 7 needs others, and 6
  // goes on to the piece and then the stars. A missing piece is thus reported even when stars are
  // lacking too. A node with an nPos of 0 needs no piece.
  if (node <= vo.activeNum) return State::Done;
  const Value row = GetActiveCfg(slot, node);
  if (!row || node != vo.activeNum + 1) return State::NeedsOthers;
  const int pos = int(row["nPos"].Int());
  if (pos && !GetRelatedEquip(slot, pos)) return State::NeedsPiece;
  return vo.star >= row["needLev"].Int() ? State::Can : State::NeedsStar;
}

int YuHuaCC::GetActivatePage(int slot) const {
  const auto [stars, done] = GetVo(slot);
  return stars && GetActiveState(slot, done + 1) == State::Can ? GetGrade(done + 1) : 0;
}

int YuHuaCC::GetShowPage(int slot) const {
  const int done = GetVo(slot).activeNum;
  // With 12 done, node 13 gives grade 2. After the last node no row follows, so the page stays at
  // the grade of that one.
  return GetGrade(GetActiveCfg(slot, done + 1) ? done + 1 : done);
}

// --- pieces ---

int YuHuaCC::GetActivatedGrade(int slot, int pos, const Vo& vo) {
  // Searches the last twelve nodes for the one of this place. With 15 done it starts at 4; with 5
  // done max keeps the start at 1. No match gives 0, a place without a grade.
  for (int node = std::max(vo.activeNum - OneGradeCount + 1, 1); node <= vo.activeNum; ++node)
    if (GetActiveCfg(slot, node)["nPos"].Int() == pos) return GetGrade(node);
  return 0;
}

std::pair<int, int> YuHuaCC::GetPlace(const ItemCfg& cfg) {
  // Seals take the place from the type, itGossip + 2 being place 3. Destiny pieces work the other
  // way round: the type picks the slot, itFateItem1 + 1 being Tiger, and suitId the place. Other
  // items get {0, 0}.
  if (Kinds::GetIsAncientSealType(cfg.type)) return {Seal, cfg.type - Kinds::itGossip + 1};
  if (Kinds::GetIsWingEquipTypeF(cfg.type)) return {Wing, cfg.suitId};
  if (Kinds::GetIsDestinyEquipTypeF(cfg.type)) return {Dragon + cfg.type - Kinds::itFateItem1, cfg.suitId};
  return {};
}

EquipLine* YuHuaCC::GetLine(int slot) { return EquipLine::Find(kKinds[slot].page); }

ItemPtr YuHuaCC::GetRelatedEquip(int slot, int pos) {
  const EquipLine* line = GetLine(slot);
  return line ? line->GetWorn(kKinds[slot].before + pos) : nullptr;
}

ItemPtr YuHuaCC::GetFirstEquip(int slot, int pos) {
  const UpgradeLine* recipes = UpgradeLine::Find(kKinds[slot].recipes);
  const std::vector<Upgrade> next = recipes ? recipes->GetNext(pos) : std::vector<Upgrade>();
  return next.empty() ? nullptr : next[0].to;
}

Value YuHuaCC::GetDressingAttr(int slot, int pos, int grade) {
  return GetCfg(slot)["addEquipProp"][pos][grade]["props"];
}

// Waits, as all lines change at once at the login.
void YuHuaCC::MarkSoon() {
  // The first call starts the timer; later ones within the 0.1 seconds just join it.
  if (std::exchange(is_marking_, true)) return;
  AddDelayTimer(
      [this] {
        // Cleared before Mark, so a change during the marking starts a new round.
        is_marking_ = false;
        Mark();
      },
      0.1);
}

void YuHuaCC::Mark() {
  for (int slot = 1; slot <= kSlots; ++slot) {
    const Kind& kind = kKinds[slot];
    for (const auto& [page, vo] : {std::pair{kind.page, list_[slot]}, {kind.other_page, otherList_[slot]}}) {
      const EquipLine* line = EquipLine::Find(page);
      bool has_changed = false;
      for (int pos = 1; line && pos <= kPlaces; ++pos)
        if (const ItemPtr worn = line->GetWorn(kind.before + pos)) {
          const auto grade = GetActivatedGrade(slot, pos, vo);
          // Only a changed grade leads to a flush of the page, so marking again without news
          // causes no redraw.
          has_changed |= std::exchange(worn->yuhua, grade) != grade;
        }
      if (has_changed) FlushOpenByDef(page, 0, "update");
    }
    // Whether a node is possible also depends on the worn piece, see GetActiveState, so the remind
    // is checked even if no count has changed.
    DoRemindDelayTime(ActiveRemind(slot));
  }
}

PROVIDE(YuHua::GetTotalStar, YuHuaCC::GetTotalStar);
