#include "game/cross_match/one/one_cc.h"

#include "game/cross_match/api.h"
#include "game/cross_match/one/award_month.h"
#include "game/cross_server/api.h"
#include "game/dungeon/api.h"
#include "game/scene/scene.h"
#include "ui/handlers.h"

static const HandlerOf<class CrossMatchCtrl, CrossMatchCC> duels;
static const FubenPanel none{[](int id) { return id == FubenID::CROSS_MATCH_1V1; },
                             ""};  // ArenaFight opens its own
static const SceneRules<BaseFbLogic> rules{{FubenID::CROSS_MATCH_1V1}};  // nor does the role fight by itself

void CrossMatchCC::Init() {
  fight_ = New<ArenaFight>(
      ArenaFight::Config{.scene_id = [] { return int(Cfg("Cross1V1BattleCfg")["nSceneId"].Int()); },
                         .strip = "CrossMatch1V1Opt2",
                         .side = "CrossMatch1V1Opt1",
                         .result = "CrossMatch1V1Result",
                         .rules = [] { return Cfg("Cross1V1BattleCfg"); },
                         .ask_details = Tie(ON(SendQuery1v1Fight))});
  mark_ = New<MatchingMark>(std::vector<std::string>{"CrossMatch"});
  BaseProtocol::Init();
  Bind(CrossServer::EventUpdateState, [this] { SetMatchState(false); });
}

void CrossMatchCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::CrossServer;
  RegisterProtocol(20, ON(On1v1Open));
  RegisterProtocol(21, [this](MsgReader& in) { SetMatchState(in.UChar() == 1); });
  RegisterProtocol(22, ON(On1v1Info));
  RegisterProtocol(23, [this](MsgReader& in) {
    SetMatchState(false);
    fight_->Ready(in.UChar());
  });
  RegisterProtocol(24, [this](MsgReader& in) { fight_->Fight(in.UChar()); });
  RegisterProtocol(25, [this](MsgReader& in) {
    const int mine = in.UShort();
    fight_->SetScore(mine, in.UShort());
  });
  RegisterProtocol(26, ON(On1v1End));
  RegisterProtocol(27, ON(On1v1FightInfo));
  RegisterProtocol(28, [this](MsgReader& in) { remindCount = in.UChar(); });
}

void CrossMatchCC::On1v1Open(MsgReader& in) {
  match_1v1_open_ = in.UChar() == 1;
  match_1v1_number = in.UInt();
  match_1v1_open_time_ = TimeUtil::GetBigTime(in.UInt());
  FlushOpenByDef("CrossMatch#Match1V1", 0, "open");
  CheckCondType("CrossMatchIconOpen");
  CheckCondType("Cross1V1Open");
}

void CrossMatchCC::SetMatchState(bool waits) {
  match_1v1_ing = waits;
  FlushOpenByDef("CrossMatch#Match1V1", 0, "match");
  mark_->Set(waits);
}

void CrossMatchCC::On1v1Info(MsgReader& in) {
  constexpr int kLeast = 128, kShown = 3;  // places; of the first ones one sees how they look
  Value info{{"myRank", in.UChar()}};
  info.Set("myPoint", in.UInt());
  info.Set("myRate", in.UChar());
  Value list = Value::NewTable();
  const int count = in.UChar();
  for (int rank = 1; rank <= std::max(count, kLeast); ++rank) {
    Value row{{"rank", rank}};
    if (rank <= count) {
      row.Set("name", in.Str());
      row.Set("point", in.UInt());
      row.Set("job", in.UChar());
      in.UShort();  // the server
      if (rank <= kShown) {
        row.Set("body", in.UInt());
        row.Set("weapon", in.UInt());
      }
    } else {
      row.Set("isEmpty", true);
    }
    list.Push(row);
  }
  info.Set("rankList", list);
  match_1v1_info = info;
  FlushOpenByDef("CrossMatch#Match1V1", 0, "info");
}

// --- the fight ---

// What both messages say first of a fighter.
static Value ReadFighter(MsgReader& in, bool has_id) {
  Value row{{"isOur", in.UChar() == 1}};
  row.Set("name", in.Str());
  if (has_id) row.Set("roleID", in.UInt());
  row.Set("job", in.UChar());
  row.Set("isKill", in.UChar() == 1);
  row.Set("killCount", in.UShort());
  row.Set("isCollect", in.UChar() == 1);
  row.Set("collectCount", in.UShort());
  row.Set("point", in.UShort());
  return row;
}

void CrossMatchCC::On1v1End(MsgReader& in) {
  const int result = in.UChar();
  Value rows = Value::NewTable();
  for (int count = in.UChar(); count > 0; --count) {
    Value row = ReadFighter(in, true);
    row.Set("honor", in.UShort());
    row.Set("integral", in.UInt());
    row.Set("addIntegral", in.Int());
    row.Set("isDeserter", in.UChar() == 1);
    rows.Push(row);
  }
  fight_->End(result, rows);
}

void CrossMatchCC::On1v1FightInfo(MsgReader& in) {
  Value rows = Value::NewTable();
  for (int count = in.UChar(); count > 0; --count) {
    Value row = ReadFighter(in, false);
    row.Set("integral", in.UInt());
    rows.Push(row);
  }
  fight_->ShowDetails(rows);
}

// --- what the page shows ---

TimeUtil::Calendar CrossMatchCC::Get1V1AwardYearMonth() const {
  const int now = AwardMonth::Count(TimeUtil::GetCalendar(GetServerTime()));
  const bool is_first = AwardMonth::Count(TimeUtil::GetCalendar(match_1v1_open_time_)) >= now;
  const int month = now + (is_first && AwardMonth::IsTooShort(match_1v1_open_time_) ? 2 : 1);
  return {.year = month / 12, .month = month % 12 + 1};
}

std::string CrossMatchCC::GetStageName() const {
  return Language("CrossMatch")["Tip7"][RoleData::Instance->GetAttr<int>(OBJ_ATTR::ACTOR_1V1_STAGE)].Str();
}

PROVIDE(CrossMatch::GetIsOpen1V1, CrossMatchCC::GetIsOpen1V1);
