/*
 * Decides which cross-server boss layers a role sees, which bosses it may enter and what it is
 * told when refused. Get picks one of two singletons by the number of server merges; both fill a
 * BossField from the shared Describe and add their own commands and visible layers. The field's
 * callbacks lead back to GetCondition, HasStamina and the layer methods, so answers follow the
 * role's present state. Each derived Init runs the base Init first and has to create the field
 * before a condition is asked for, because GetCondition reads its rows from there.
 */
#include "game/god_equip_coming/cross/cross_cc.h"

#include "game/ad/api.h"
#include "game/ancient/api.h"
#include "game/cross_server/api.h"
#include "game/destiny/api.h"
#include "game/fa_bao/api.h"
#include "game/god_equip_coming/commands.h"
#include "game/login/api.h"
#include "game/sword/api.h"
#include "game/wing/api.h"
#include "game/yuhua/api.h"

using OBJ_ATTR::ACTOR_DOMINION_POWER;

// A merge count equal to CombintTimes still yields the first: with 2 in the table, 2 merges give
// the first and 3 the second.
CrossDomainCC* CrossDomainCC::Get() {
  CrossDomainCC* first = GodEquipDominionCrossCC::Instance.get();
  return GetCombindCount() <= first->GetTrueCfg()["CombintTimes"].Int()
             ? first
             : GodEquipDominionCross2CC::Instance.get();
}

// All that the bosses require also raises the role's power.
void CrossDomainCC::Init() {
  BaseProtocol::Init();
  // The derived Init assigns field only after this call, so the callback reads the member when it
  // fires.
  OnRoleAttr({OBJ_ATTR::ACTOR_BATTLE_POWER}, [this] { field->OnChange(); });
}

bool CrossDomainCC::HasStamina() const {
  return RoleData::Instance->GetAttr<int64_t>(ACTOR_DOMINION_POWER) >= GetTrueCfg()["enterNeedTiLi"].Int();
}

// Each line is coloured by its own test, so the player can tell lacking stamina from an unmet
// requirement.
std::string CrossDomainCC::GetCondStr(int layer, int boss) const {
  const Cond cond = GetCondition(layer, boss);
  return Format("{wordcolor;%s;%s}\n{wordcolor;%s;神域体力值≥%d点}",
                {GlobalFunc::GetColorStr(cond.met), cond.text, GlobalFunc::GetColorStr(HasStamina()),
                 GetTrueCfg()["enterNeedTiLi"]});
}

// The lambdas reach the tables and conditions through virtual calls, so one description serves
// both classes. When entry is refused, missing stamina is named first; GetEnterTip speaks only if
// there is enough of it.
BossField::Config CrossDomainCC::Describe() {
  return {.layers = [this] { return GetTrueCfg()["allGrade"]; },
          .name = [](int layer) { return GlobalFunc::GetChinese(layer) + L("GodEquipComing.Tip15"); },
          .missing = BossField::Missing::AliveInLayer,
          .can_enter = [this](int layer, int boss) { return HasStamina() && GetCondition(layer, boss).met; },
          .only_alive = false,
          .lack = [this](int layer,
                         int) { return HasStamina() ? GetEnterTip(layer) : L("GodEquipComing.Tip22"); },
          .cond = ON(GetCondStr),
          .points = ACTOR_DOMINION_POWER,
          .notice =
              [this](int layer, int boss) {
                // Asking for the notice has a side effect: the ad is shown before the text is
                // built.
                Ad::Show(Ad::DominionCross, {});
                return L("GodEquipComing.Comes",
                         {field->GetSceneName(layer, boss), field->GetMonsterName(layer, boss),
                          field->GetLink(layer, boss)});
              },
          .scenes = [this] { return GetTrueCfg()["sceneList"]; }};
}

static BossField::Layers UpTo(int top) {
  BossField::Layers layers;
  // Layers count from 1 and top is included: 3 gives 1, 2, 3, while 0 gives an empty list.
  for (int layer = 1; layer <= top; ++layer) layers.push_back(layer);
  return layers;
}

// --- by worn pieces ---

void GodEquipDominionCrossCC::Init() {
  CrossDomainCC::Init();
  BossField::Config config = Describe();
  config.shown = [this](const BossField&) { return UpTo(GetTopLayer()); };
  config.list = GodDomainCmd::kFirstBosses;
  config.update = GodDomainCmd::kFirstBoss;
  config.enter = GodDomainCmd::kEnterFirst;
  // Notices and red dots share one predicate, so they cannot disagree about a boss.
  config.notifies = config.dots = ON(IsCalledFor);
  config.about = [this](int layer, int boss) {
    return L("GodEquipComing.Kills", {field->GetBoss(layer, boss)["needCount"]});
  };
  config.page = "GodEquipComing#Cross";
  config.panel = "DominionCrossFB";
  config.remind = "GodEquipCross";
  field = New<BossField>(std::move(config));
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { SendProto(GodDomainCmd::kAskFirst); });
}

static int CountPieces(int64_t kind, int grade) {
  constexpr int kGods = 2;  // line of the wings
  enum Kind { Ancient = 1, Wing, Dragon, Turtle = 6 };
  if (kind == Ancient) return ::Ancient::GetCountByLevel(grade);
  if (kind == Wing) return WingApi::GetCountByLevel(grade, kGods);
  return kind >= Dragon && kind <= Turtle ? Destiny::GetCountByLevel(int(kind) - Wing, grade) : 0;
}

CrossDomainCC::Cond GodEquipDominionCrossCC::GetCondition(int layer, int boss) const {
  const Value cond = field->GetBoss(layer, boss)["conditions"];
  // A row without conditions counts as unmet, with an empty text; it does not open the boss to
  // everyone.
  if (!cond) return {};
  const int64_t mine = CountPieces(cond["type"].Int(), int(cond["value"].Int())), count = cond["count"].Int();
  return {mine >= count,
          Format(GetTrueCfg()["condDesc"][cond["type"]].View(), {count, cond["value"], mine, count})};
}

int GodEquipDominionCrossCC::GetTopLayer() const {
  constexpr int kLong = 999;
  // From the second merge on, the days are replaced by 999, so a layer's combineDay up to that
  // number no longer delays it.
  const int days = GetCombindCount() > 1 ? kLong : GetCombineDays();
  int top = 1, layer = 0;
  // The counter advances for each row, passed or not, and the last passing row wins: if rows 1 and
  // 3 pass and row 2 fails, the result is 3. If none passes it stays 1.
  for (const Value& row : GetTrueCfg()["openLayerCond"])
    if (++layer; Ancient::GetCountByLevel(int(row["vlaue"].Int())) >= row["count"].Int() &&
                 row["combineDay"].Int() <= days)
      top = layer;
  return top;
}

// Not if the role can fight the same boss in a higher layer.
bool GodEquipDominionCrossCC::IsCalledFor(int layer, int boss) const {
  // With a top of 3 and layer 1, layers 3 and 2 are tried. The role's fitness for the given layer
  // itself is not tested here; can_enter does that. The comparison with Get keeps the field quiet
  // while the other class is in charge.
  for (int above = GetTopLayer(); above > layer; --above)
    if (GetCondition(above, boss).met) return false;
  return Get() == this && layer <= GetTopLayer();
}

// --- by the total level of a line ---

void GodEquipDominionCross2CC::RegisterAllProtocols() {
  RegisterProtocol(GodDomainCmd::kSecondEntered, [] {});  // the scene tells that, too
}

void GodEquipDominionCross2CC::Init() {
  CrossDomainCC::Init();
  BossField::Config config = Describe();
  // Layers are shown by merges, days and circle alone, so a player also sees those whose total
  // level is still out of reach.
  config.shown = [this](const BossField&) { return UpTo(GetShowTopLayer()); };
  config.list = GodDomainCmd::kSecondBosses;
  config.update = GodDomainCmd::kSecondBoss;
  config.enter = ON(SendEnter);
  config.notifies =
      config.dots = [this](int layer, int) { return Get() == this && layer <= GetShowTopLayer(); };
  config.page = "GodEquipComing2#Cross";
  config.panel = "DominionCrossFB2";
  config.remind = "GodEquipCross2";
  config.shows_time = false;
  field = New<BossField>(std::move(config));
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { SendProto(GodDomainCmd::kAskSecond); });
}

// In the scene the role walks on to the chosen boss.
void GodEquipDominionCross2CC::SendEnter(int layer, int boss) {
  // The command carries only the layer. The chosen boss stays on the client, as coordinates and
  // monster id for the walk after entering; without a row the request still goes out, but no
  // target is set.
  SendProto(GodDomainCmd::kEnterSecond, layer);
  const Value row = field->GetBoss(layer, boss), at = BossLayers::GetPlace(row);
  if (row)
    CrossServer::SetEnterSceneOpt(int(at[1].Int()), int(at[2].Int()), CrossServer::Monster,
                                  BossLayers::GetMonster(row));
}

// An unknown kind totals 0, which satisfies only a requirement of 0 or less.
static int64_t GetTotal(int64_t kind) {
  enum Kind { Treasures = 1, Swords, Feathers };
  return kind == Treasures  ? FaBao::GetTotalLevel()
         : kind == Swords   ? Sword::GetTotalLv()
         : kind == Feathers ? YuHua::GetTotalStar()
                            : 0;
}

// The boss number is ignored, since the requirement stands in the layer's row and holds for all
// its bosses.
CrossDomainCC::Cond GodEquipDominionCross2CC::GetCondition(int layer, int) const {
  const Value row = field->GetLayer(layer);
  if (!row) return {};
  const int64_t mine = GetTotal(row["needType"].Int()), need = row["needStar"].Int();
  return {mine >= need, Format(GetTrueCfg()["condDesc"][row["needType"]].View(), {mine, need})};
}

std::string GodEquipDominionCross2CC::GetEnterTip(int layer) const {
  return GetTrueCfg()["enterTip"][field->GetLayer(layer)["needType"]].Str();
}

int GodEquipDominionCross2CC::GetShowTopLayer() const {
  const int64_t merges = GetCombindCount();
  int top = 1, layer = 0;
  for (const Value& row : GetTrueCfg()["openLayerCond"]) {
    ++layer;
    const int64_t from = row["combineTime"].Int();
    // Days matter only while the merge count equals the row's combineTime. With combineTime 3 and
    // combineDay 5, a server with 3 merges waits on day 4, but one with 4 merges does not wait
    // even on day 1.
    const bool waits = merges == from && GetCombineDays() < row["combineDay"].Int();
    if (merges >= from && !waits && RoleData::Instance->GetRoleCircle() >= row["circle"].Int()) top = layer;
  }
  return top;
}

// Steps down from the highest visible layer to the first whose requirement is met: with 4 visible
// and only 1 and 2 met, it gives 2. Layer 1 is returned untested, and the boss passed along is
// arbitrary because GetCondition ignores it.
int GodEquipDominionCross2CC::GetTopLayer() const {
  int layer = GetShowTopLayer();
  while (layer > 1 && !GetCondition(layer, 1).met) --layer;
  return layer;
}
