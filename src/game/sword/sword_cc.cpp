/*
 * Keeps which flying swords are active, their levels and their open places, while the shared
 * PieceLines handles the pieces worn in them. Server messages write this state, and OnChange then
 * refreshes the pieces, the level's upgrade line and the red dots of that sword. Init derives
 * pages and dots from the sword's name, so the order of the names decides which sword each belongs
 * to. On a cross server swords can't be activated, unlocked or raised, and each of these paths
 * tests that for itself.
 */
#include "game/sword/sword_cc.h"

#include "core/config_manager.h"
#include "game/popup/api.h"
#include "game/sword/api.h"
#include "ui/runtime/line_reminds.h"

namespace {

constexpr int kRaised = 5;  // an effect

int GetPosUnlockLimit(int pos) { return int(Cfg("FeiJianCfg")["posLimit"][pos].Int()); }

}  // namespace

// A name's position is the sword's number in all messages: QG stands third and is sword 3. Moving
// a name would give its page and dots to another sword.
SwordCC::SwordCC()
    : PieceLines({.names = {"MW", "YL", "QG", "JX", "SS", "TB", "RY"},
                  .places = SwordCmd::kPlaces,
                  .kinds = ItemKinds::GetIsSword,
                  .window = "Sword",
                  .remind = "Sword",
                  .choose = "SwordChoose",
                  .resolve = "SwordResolve",
                  .cmds = SwordCmd::kPieces,
                  .show = SwordCmd::kShow}) {}

void SwordCC::RegisterAllProtocols() {
  PieceLines::RegisterAllProtocols();
  RegisterProtocol(SwordCmd::kAll, ON(OnAll));
  RegisterProtocol(SwordCmd::kShown, ON(TakeAppear));
  RegisterProtocol(SwordCmd::kOpened, [] { PopupApi::DelayShowSpecial("Sword"); });
  RegisterProtocol(SwordCmd::kActivated, [this](int sword) {
    // Stored before the window opens, so that it already finds the sword active.
    swords_.At(sword).active = true;
    OpenFlushByDef("SwordActive", 0, "active", {{"slot", sword}, {"flushTime", 0.01}});
    OnChange(sword);
  });
  RegisterProtocol(SwordCmd::kUnlocked, [this](int sword, int pos) {
    swords_.At(sword).open.Set(pos, true);
    OnChange(sword);
  });
  RegisterProtocol(SwordCmd::kRaised, [this](int sword, int level) {
    swords_.At(sword).lv = level;
    PlayEffectOnceNew(kRaised);
    OnChange(sword);
    DoRemindDelayTime("GodEquipCross2");
  });
}

void SwordCC::Init() {
  PieceLines::Init();
  for (int sword = 1; sword <= CountLines(); ++sword) {
    const std::string& name = cfg_.names[size_t(sword) - 1];
    const std::string page = "Sword#Common#" + name, remind = "Sword" + name;
    // The dots share the opening condition of the page, so that none of them calls the player to a
    // page that is still closed.
    const std::string cond = GetDefByStr(page)->v_open_cond;
    // Lines are added in the order of the swords, because OnChange looks for them at the sword's
    // number less 1.
    levels_.push_back(New<UpgradeLine>(
        UpgradeLine::Config{.next = [this, sword](int) { return std::vector{GetNextLevel(sword)}; },
                            .send = [this, sword](const Upgrade&, bool diamonds) { SendUp(sword, diamonds); },
                            .views = {page},
                            .remind = remind + "Up",
                            .cond = cond,
                            .raises = true}));
    LineReminds::Add(this, remind + "Active", cond,
                     [this, sword] { return !IS_ON_CROSSSERVER && !GetIsActive(sword); });
    LineReminds::Add(this, remind + "Unlock", cond, [this, sword] { return HasPlaceToUnlock(sword); });
  }
}

void SwordCC::OnAll(int shown, const List<SwordCmd::Sword>& all) {
  TakeAppear(shown);
  for (const SwordCmd::Sword& told : all) {
    if (!IsLine(told.sword)) continue;
    // The sword is replaced as a whole, which empties its list of places. The pushes below
    // therefore start at place 1 again when the message comes a second time.
    Sword& mine = swords_.At(told.sword) = {.active = told.active, .lv = told.level};
    List<int> levels;
    for (const auto& [is_open, level] : told.places) {
      mine.open.Push(is_open);
      levels.Push(level);
    }
    // The levels of the pieces go to the base class, which keeps them; only the open places stay
    // here.
    TakeLevels(told.sword, levels);
  }
}

void SwordCC::OnChange(int sword) {
  // Numbers that belong to no sword must stop here, as the number less 1 is used as an index
  // below.
  if (!IsLine(sword)) return;
  PieceLines::OnChange(sword);
  levels_[size_t(sword) - 1]->OnChange();
  for (const char* kind : {"Active", "Unlock"})
    DoRemindDelayTime("Sword" + cfg_.names[size_t(sword) - 1] + kind);
  DoRemindDelayTime("SwordQuenchActivateRemind");  // its skills ask for the stage of the pieces
  DoRemindDelayTime("GodEquipCross2");
  CheckCondType("SwordActive");
}

// --- places ---

bool SwordCC::CanUnlock(int sword, int pos) const {
  // Says nothing about cross servers, so each caller adds that test: the dots stay dark there,
  // while Unlock gives a notice.
  return GetIsActive(sword) && !IsOpen(sword, pos) && GetLv(sword) >= GetPosUnlockLimit(pos);
}

bool SwordCC::HasPlaceToUnlock(int sword) const {
  for (int pos = 1; pos <= cfg_.places; ++pos)
    if (CanUnlock(sword, pos)) return !IS_ON_CROSSSERVER;
  return false;
}

void SwordCC::Unlock(int sword, int pos) {
  if (IS_ON_CROSSSERVER)
    ErrorRemind(L("Common.OnCrossServerTip"));
  else if (CanUnlock(sword, pos))
    SendUnlock(sword, pos);
}

EquipLine::Config SwordCC::Describe(int sword, const Levels& stages) {
  EquipLine::Config pieces = PieceLines::Describe(sword, stages);
  pieces.lock = [this, sword](int pos) -> std::optional<EquipLine::Lock> {
    // An empty result means that the place is open. The lock is worked out on each call, so it
    // follows the sword's level without being told.
    if (IsOpen(sword, pos)) return {};
    // An inactive sword is named as the reason first, since no level would open its places.
    const std::string lack = L(GetIsActive(sword) ? "Sword.UnlockFirst" : "Sword.NotActive");
    return EquipLine::Lock{L("Sword.Locked", {GetPosUnlockLimit(pos)}),
                           CanUnlock(sword, pos) && !IS_ON_CROSSSERVER, lack};
  };
  pieces.unlock = [this, sword](int pos) { Unlock(sword, pos); };
  pieces.suits[0].skill = nullptr;  // only the page has it
  pieces.shines = true;
  pieces.no_dots_abroad = true;
  return pieces;
}

std::vector<Upgrade> SwordCC::GetUpgrades(int sword, int pos) const {
  // A locked place offers no upgrades, so nothing can ask for one before it is opened.
  if (!IsOpen(sword, pos)) return {};
  std::vector<Upgrade> list = PieceLines::GetUpgrades(sword, pos);
  // The last number differs by sword: sword 3 gets 134, 135 and 140.
  for (Upgrade& up : list) up.way = Value::List({134, 135, 137 + sword});
  return list;
}

// --- levels ---

void SwordCC::Activate(int sword) {
  IS_ON_CROSSSERVER ? FloatingTopRightText(L("Common.OnCrossServerTip")) : SendActive(sword);
}

Upgrade SwordCC::GetNextLevel(int sword) const {
  Upgrade up = Upgrade::OfLevel(GetCfg(sword), GetLv(sword));
  up.diamonds = int(GetCfg(sword)["buyItem"]["count"].Int());
  up.way = Value::List({137 + sword, 137});
  // The cross server outranks an inactive sword as the reason, because the sword couldn't be
  // activated there either.
  if (IS_ON_CROSSSERVER)
    up.lack = L("Common.OnCrossServerTip");
  else if (!GetIsActive(sword))
    up.lack = L("Sword.NotActive");
  return up;
}

Value SwordCC::GetCfg(int sword) const {
  // The realm builds its path from the sword's number in the same way. Both sides have to read the
  // same table, or the price shown would differ from the one charged.
  return ConfigManager::Instance->GetServerConfig("SubSystem/FeiJian/AllFeiJian/FeiJian" +
                                                  std::to_string(sword))[1];
}

std::string SwordCC::GetPlaceName(int, int pos) const { return Language("Sword")["Name"][pos].Str(); }

std::string SwordCC::GetSkillIcon(int sword) const {
  return ResPath::GetSword("fj_skill_" + std::to_string(sword));
}

SuitRow::Skill SwordCC::GetSkill(int sword, int stage) const {
  SuitRow::Skill skill = PieceLines::GetSkill(sword, stage);
  // A stage without a skill is returned as it is, so that no empty name gets the wording of a
  // skill.
  if (skill) skill.name = L("Sword.Skill", {skill.name});
  return skill;
}

int SwordCC::GetTotalLv() const {
  int total = 0;
  for (const auto& sword : swords_) total += sword.lv;
  return total;
}

// Binds the ports of the feature's api, through which other features ask about swords without
// including this class.
PROVIDE(Sword::GetTotalLv, SwordCC::GetTotalLv);
PROVIDE(Sword::GetIsActive, SwordCC::GetIsActive);
PROVIDE(Sword::GetShowName, SwordCC::GetShowName);
