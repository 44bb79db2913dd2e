/*
 * Keeps the client's copy of the point race up to date from server messages, and stages the fight
 * of a challenge as a show. A result message builds both teams and marks a fight as due, and
 * StartWhatIsDue begins it at once or when the scene has loaded. StartPointRace then hides the
 * windows and the main role, EndPointRace opens the result, and LeavePointRace brings everything
 * back and leaves the arena. The private flags decide which of these steps may still act, so the
 * order in which they are set and cleared matters.
 */
#include "game/cross_match/race/race_cc.h"

#include "core/game_math.h"
#include "game/clientcmd/api.h"
#include "game/cross_match/api.h"
#include "game/cross_match/race/auto_pk_manager.h"
#include "game/dungeon/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/handlers.h"

static const HandlerOf<class CrossMatchCtrl, CrossMatch3V3CC> race;
// Fights have their own panels.
static const FubenPanel none{[](int id) { return id == RaceCmd::kFuben; }, ""};

void CrossMatch3V3CC::Init() {
  BaseProtocol::Init();
  RegistRemind("Match3V3", "CrossMatch3V3#PointRace", ON(HasRemind));
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(SendQueryChallenge));
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER,
       [this](int scene_id, SceneType, int) { OnScene(scene_id); });
  Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, [this] {
    // An end of loading without a beginning sets has_loaded_. OnScene uses it up when the
    // beginning follows, so that it doesn't wait for an end that has already come.
    has_loaded_ = !std::exchange(is_loading_, false);
    StartWhatIsDue();
  });
}

void CrossMatch3V3CC::RegisterAllProtocols() {
  using namespace RaceCmd;
  RegisterProtocol(kFight, ON(OnChallengeResult));
  RegisterProtocol(kNear, ON(OnChallengeInfo));
  RegisterProtocol(kCount, [this](int left, int bought) {
    challengeCount = left;
    challengeBuyCount = bought;
    Flush();
  });
  RegisterProtocol(kStanding, [this](const Standing& now) {
    myRank = now.rank;
    myPoint = now.points;
    challengeCount = now.left;
    myTopRank = now.top_rank;
    challengeBuyCount = now.bought;
    myRankChange = now.change;
    Flush();
  });
  RegisterProtocol(kOpen, [this](bool is_open) {
    isOpen = is_open;
    CheckCondType("CrossMatchIconOpen");
    CheckCondType("Cross3V3Open");
    if (!isOpen) CloseViewByDef("CrossMatch3V3");
  });
  RegisterProtocol(kAll, ON(OnChallengeRank));
}

void CrossMatch3V3CC::Flush() {
  FlushOpenByDef("CrossMatch3V3#PointRace");
  DoRemindDelayTime("Match3V3");
}

bool CrossMatch3V3CC::GetIsPointRaceScene() {
  return SceneApi::GetSceneId() == Cfg("Cross3V3BattleCfg")["nSceneId"].Int();
}

bool CrossMatch3V3CC::HasRemind() const { return challengeCount > 0 && !GetCurStageAndRound().stage; }

// --- the ranking ---

void CrossMatch3V3CC::OnChallengeInfo(int place, const RaceCmd::Team& own,
                                      const List<RaceCmd::Team>& others) {
  auto make = [](const RaceCmd::Team& team, bool is_own) {
    return PointRaceTeam{team.name, team.rank, team.points, int(team.body), int(team.weapon), is_own};
  };
  myTeamInfo = make(own, true);
  myRank = own.rank;
  myPoint = own.points;
  rankList.clear();
  for (const RaceCmd::Team& team : others)
    rankList.push_back(std::make_shared<PointRaceTeam>(make(team, false)));
  // The place counts from 1, so 1 puts the own team in front. A place beyond the list is cut: 6
  // with four other teams puts it at the end. With 0 it is left out.
  if (place > 0)
    rankList.insert(rankList.begin() + std::min(place - 1, int(rankList.size())),
                    std::make_shared<PointRaceTeam>(myTeamInfo));
  Flush();
  FlushOpenByDef("CrossMatch3V3#Team#MyTeam");
}

void CrossMatch3V3CC::OnChallengeRank(const List<RaceCmd::Entry>& all) {
  challengeRank = Value::NewTable();
  int rank = 0;
  for (const auto& [name, members, points] : all) {
    ++rank;
    // A place without a team still takes up its rank, but its row has no count and no points.
    challengeRank.Push(name.empty() ? Value{{"rank", rank}, {"name", L("CrossMatch3V3.Nobody")}}
                                    : Value{{"rank", rank},
                                            {"name", L("CrossMatch3V3.TeamOf", {name})},
                                            {"count", members},
                                            {"point", points}});
  }
  OpenViewByDef("Cross3V3PRRankView");
}

// --- a challenge ---

// The server tells the strength of own fighters, but the attack shown here depends on their health.
static PointRaceFighter GetStrength(const RaceCmd::Own& own) {
  const int64_t hp = own.hp;
  // Both limits are rounded up, so even 1 hp gives an attack of 1. With 1000 hp the attack is 125
  // to 167, so a fighter of equal health falls after six to eight blows without criticals.
  return {.hp = hp,
          .maxHp = hp,
          .atkMin = (hp + 7) / 8,
          .atkMax = (hp + 5) / 6,
          .baoRate = own.criticals,
          .baoValue = own.critical_attack};
}

// All fighters get the strength of the player's first one.
template <class Rival>
static std::vector<PointRaceFighter> MakeTeam(const List<Rival>& told, int camp,
                                              const PointRaceFighter& strength) {
  const Value places = Cfg("Cross3V3BattleCfg")["standPos"][camp];
  const int known = int(places.Count());
  std::vector<PointRaceFighter> team;
  for (const RaceCmd::Rival& who : told) {
    PointRaceFighter fighter = strength;
    fighter.name = who.name;
    fighter.body = int(who.look.body);
    fighter.weapon = int(who.look.weapon);
    fighter.sex = who.look.sex;
    fighter.job = who.look.prof;
    fighter.camp = camp;
    fighter.dir = camp == 1 ? GameMath::DirRight : GameMath::DirLeft;
    // Places are used in turn: with three of them, the fourth fighter gets place 1 again. The test
    // of `known` avoids a division by zero when the table has none for this camp.
    const Value place = places[known ? int(team.size()) % known + 1 : 0];
    fighter.x = int(place[1].Int());
    fighter.y = int(place[2].Int());
    team.push_back(fighter);
  }
  return team;
}

// Makes the last fighter immortal, and a random one stronger.
static void LetWin(std::vector<PointRaceFighter>& team) {
  if (team.empty()) return;
  constexpr int kTough = 8;
  PointRaceFighter& last = team.back();
  last.super = true;
  // The attack was derived from the health before, so it doesn't grow with it: 1000 hp becomes
  // 8000, and the blows stay the same.
  last.maxHp = last.hp *= kTough;
  // In a team of one, both advantages go to the same fighter.
  PointRaceFighter& strong = team[size_t(GameMath::Rand(1, int(team.size())) - 1)];
  strong.atkMin *= 2;
  strong.atkMax *= 2;
}

// The server decides only who wins. The course of the fight is made up here.
void CrossMatch3V3CC::OnChallengeResult(const RaceCmd::Fight& fight) {
  // The list counts from 1. Without own fighters there is no strength to copy, so the other side
  // gets 0 hp.
  const PointRaceFighter strength = fight.own.Count() ? GetStrength(fight.own[1]) : PointRaceFighter{.hp = 0};
  challengeResult = {fight.is_won, MakeTeam(fight.own, 1, strength), MakeTeam(fight.others, 2, strength)};
  LetWin(challengeResult.isWin ? challengeResult.myTeam : challengeResult.otherTeam);
  is_due_ = true;
  StartWhatIsDue();
}

// --- the fight shown by the client ---

static void ShowWindow(const ViewDef& def, bool shows) {
  // Hides only the root node. The window stays open, and can be shown again without being opened
  // anew.
  if (def.view_obj) Node(def.view_obj->GetRealRootNode()).SetVisible(shows);
}

void CrossMatch3V3CC::ShowCompanions(bool shows) {
  if (!Scene::Instance) return;
  for (Monster* monster : Scene::Instance->GetMonsterList())
    if (monster->IsPet() || monster->IsHero()) SceneApi::SetRoleVisibleForce(monster, shows);
}

static void ShowMainRole(bool shows) {
  if (MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr)
    SceneApi::SetRoleVisibleForce(role, shows);
}

void CrossMatch3V3CC::StartPointRace(int fake_count) {
  // Comes first, so that windows hidden by an earlier fight are shown again before the list of
  // them is replaced.
  StopPointRace();
  is_staged_ = true;
  challengeTempWin_ = ViewManager::GetCannotbecloseView();
  for (ViewDef* def : challengeTempWin_) ShowWindow(*def, false);
  ShowMainRole(false);
  AutoPKManager::Instance->Init(fake_count);
  CloseViewByDef("CrossMatch3V3");
  // The fighters only stand there until the countdown of this window calls AutoPKManager::Start.
  OpenFlushByDef("CrossMatch3V3PROpt", 0, "info");
}

void CrossMatch3V3CC::ClosePointRace() {
  if (!std::exchange(is_staged_, false)) return;
  // Must come before ShowCompanions(true): while this window is open, its timer hides pets and
  // heroes again every tenth of a second.
  CloseViewByDef("CrossMatch3V3PROpt");
  for (ViewDef* def : std::exchange(challengeTempWin_, {}))
    if (def->open) ShowWindow(*def, true);
  ShowMainRole(true);
  ShowCompanions(true);
  AutoPKManager::Instance->StopAndClean();
}

void CrossMatch3V3CC::EndPointRace() {
  has_ended_ = true;
  OpenViewByDef(challengeResult.isWin ? "Cross3V3PRWinView" : "Cross3V3PRFailView");
}

void CrossMatch3V3CC::LeavePointRace() {
  // Both buttons of the result window and its closing lead here, and only the first call after
  // EndPointRace goes on.
  if (!std::exchange(has_ended_, false)) return;
  ClosePointRace();
  // A sample fight may run outside the arena, and then there is nothing to leave.
  if (GetIsPointRaceScene()) FubenMulti::SendExitReq(0);
}

// A new scene removes the fighters; in the arena, the fight starts again. A scene that needs no loading reports the end of its loading
// before its beginning.
void CrossMatch3V3CC::OnScene(int scene_id) {
  is_loading_ = !std::exchange(has_loaded_, false);
  // Read before StopPointRace, which clears is_staged_. For the same reason is_due_ is set only
  // after it.
  const bool goes_on = is_staged_ && scene_id == Cfg("Cross3V3BattleCfg")["nSceneId"].Int();
  StopPointRace();
  is_due_ = goes_on;
  StartWhatIsDue();
}

void CrossMatch3V3CC::StopPointRace() {
  // Cleared before the result windows are closed, because their closing calls LeavePointRace,
  // which would otherwise ask the server for the exit.
  is_due_ = has_ended_ = false;
  ClosePointRace();
  for (const char* result : {"Cross3V3PRWinView", "Cross3V3PRFailView"}) CloseViewByDef(result);
}

void CrossMatch3V3CC::StartWhatIsDue() {
  // The test for loading comes first, so that is_due_ is kept until the scene is ready.
  if (!is_loading_ && std::exchange(is_due_, false)) StartPointRace();
}

PROVIDE(CrossMatch3V3::isOpen, CrossMatch3V3CC::isOpen);

static const DevWords words{
    DevWords::At,
    {{"@role1", "[TIMES] plays a sample fight, with this many times the usual fighters",
      [](const DevWords::Arguments& a) {
        constexpr double kMost = 20;
        ViewManager::Instance->CloseAllView();
        // Limited while still a double, so a huge number can't overflow the int.
        CrossMatch3V3CC::Instance->StartPointRace(int(std::clamp(a.Num(1, 1), 1., kMost)));
      }}}};
