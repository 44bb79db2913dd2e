/*
 * Client side of the duels: turns the server's messages into the state that the page reads, and
 * passes those about the fight on to ArenaFight. State is stored first and the page flushed
 * afterwards, since the page reads it back from here. The waiting flag also drives the matching
 * mark, and falls when a fight gets ready or the server changes.
 */
#include "game/cross_match/one/one_cc.h"

#include "game/cross_match/api.h"
#include "game/cross_match/one/award_month.h"
#include "game/cross_server/api.h"
#include "game/dungeon/api.h"
#include "game/scene/scene.h"
#include "ui/handlers.h"

static const HandlerOf<class CrossMatchCtrl, CrossMatchCC> duels;
// ArenaFight opens its own panels.
static const FubenPanel none{[](int id) { return id == FubenID::CROSS_MATCH_1V1; }, ""};
static const SceneRules<BaseFbLogic> rules{{FubenID::CROSS_MATCH_1V1}};  // the role doesn't fight by itself

void CrossMatchCC::Init() {
  // The scene and the rules are given as functions, so the tables are read when they are needed
  // and not while this is set up.
  fight_ = New<ArenaFight>(
      ArenaFight::Config{.scene_id = [] { return int(Cfg("Cross1V1BattleCfg")["nSceneId"].Int()); },
                         .strip = "CrossMatch1V1Opt2",
                         .side = "CrossMatch1V1Opt1",
                         .result = "CrossMatch1V1Result",
                         .rules = [] { return Cfg("Cross1V1BattleCfg"); },
                         .ask_details = Tie(ON(SendQuery1v1Fight))});
  mark_ = New<MatchingMark>(std::vector<std::string>{"CrossMatch"});
  // The handlers below use fight_ and mark_, so both exist before the base class sets itself up.
  BaseProtocol::Init();
  Bind(CrossServer::EventUpdateState, [this] { SetMatchState(false); });
}

// Serves the list during the fight and the one at its end, which adds honour, the change of score
// and desertion. The plain if compiles for both, as Fighter declares all fields either way and
// only Io leaves some out.
template <bool kHasEnded>
static Value ListFighters(const List<DuelCmd::Fighter<kHasEnded>>& fighters) {
  Value rows = Value::NewTable();
  for (const auto& who : fighters) {
    Value row{{"isOur", who.is_own},          {"name", who.name},       {"job", who.prof},
              {"isKill", who.kills_most},     {"killCount", who.kills}, {"isCollect", who.gathers_most},
              {"collectCount", who.gathered}, {"point", who.points},    {"integral", who.score}};
    if (kHasEnded) {
      row.Set("honor", who.honor);
      row.Set("addIntegral", who.change);
      row.Set("isDeserter", who.has_left);
    }
    rows.Push(row);
  }
  return rows;
}

void CrossMatchCC::RegisterAllProtocols() {
  using namespace DuelCmd;
  // All three values are stored before the page and the conditions are told, because those ask for
  // them at once.
  RegisterProtocol(kOpen, [this](bool is_open, int64_t needs, int64_t since) {
    match_1v1_open_ = is_open;
    match_1v1_number = needs;
    match_1v1_open_time_ = double(since);
    FlushOpenByDef("CrossMatch#Match1V1", 0, "open");
    CheckCondType("CrossMatchIconOpen");
    CheckCondType("Cross1V1Open");
  });
  RegisterProtocol(kLeft, [this](int left) { remindCount = left; });
  RegisterProtocol(kWaits, ON(SetMatchState));
  RegisterProtocol(kRanking, ON(On1v1Info));
  // A match has been found, so the waiting ends before the countdown starts.
  RegisterProtocol(kReady, [this](int seconds) {
    SetMatchState(false);
    fight_->Ready(seconds);
  });
  RegisterProtocol(kFight, [this](int seconds) { fight_->Fight(seconds); });
  RegisterProtocol(kScore, [this](int mine, int other) { fight_->SetScore(mine, other); });
  RegisterProtocol(kFighters,
                   [this](const List<Fighter<false>>& all) { fight_->ShowDetails(ListFighters(all)); });
  RegisterProtocol(
      kEnd, [this](int result, const List<Fighter<true>>& all) { fight_->End(result, ListFighters(all)); });
}

void CrossMatchCC::SetMatchState(bool waits) {
  match_1v1_ing = waits;
  FlushOpenByDef("CrossMatch#Match1V1", 0, "match");
  mark_->Set(waits);
}

// The messages carry no rank: the order of the entries is the rank, counted from 1. Empty rows
// fill the list up to 128, so with 20 players the rows 21 to 128 are marked isEmpty.
void CrossMatchCC::On1v1Info(int my_rank, int64_t my_points, int my_rate, const DuelCmd::Ranks& ranks) {
  constexpr int kLeast = 128;  // rows
  Value list = Value::NewTable();
  for (const DuelCmd::Ranked& who : ranks.all)
    list.Push({{"rank", list.Count() + 1},
               {"name", who.name},
               {"point", who.points},
               {"job", who.prof},
               {"body", who.body},
               {"weapon", who.weapon}});
  while (list.Count() < kLeast) list.Push({{"rank", list.Count() + 1}, {"isEmpty", true}});
  match_1v1_info = {{"myRank", my_rank}, {"myPoint", my_points}, {"myRate", my_rate}, {"rankList", list}};
  FlushOpenByDef("CrossMatch#Match1V1", 0, "info");
}

// --- data for the page ---

TimeUtil::Calendar CrossMatchCC::Get1V1AwardYearMonth() const {
  // Months are counted through, so adding works across the end of a year. A server opened on 28
  // January 2024 has month 24288 and only three days left, so nothing is paid in February: 24288 +
  // 2 = 24290 gives year 2024 and 24290 % 12 + 1 = 3, March. In later months it's simply the next
  // one.
  const int now = AwardMonth::Count(TimeUtil::GetCalendar(GetServerTime()));
  const bool is_first = AwardMonth::Count(TimeUtil::GetCalendar(match_1v1_open_time_)) >= now;
  const int month = now + (is_first && AwardMonth::IsTooShort(match_1v1_open_time_) ? 2 : 1);
  return {.year = month / 12, .month = month % 12 + 1};
}

std::string CrossMatchCC::GetStageName() const {
  return Language("CrossMatch")["Tip7"][RoleData::Instance->GetAttr<int>(OBJ_ATTR::ACTOR_1V1_STAGE)].Str();
}

PROVIDE(CrossMatch::GetIsOpen1V1, CrossMatchCC::GetIsOpen1V1);
