#include "game/cross_match/knockout/knockout_cc.h"

#include "game/cross_match/race/race_cc.h"
#include "game/scene/api.h"
#include "ui/common/main_btn.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"

static const HandlerOf<class CrossMatchCtrl, CrossMatchKnockoutCC> knockout;

static Value RaceCfg() { return Cfg("Cross3V3BattleCfg"); }

void CrossMatchKnockoutCC::Init() {
  fight_ = New<ArenaFight>(ArenaFight::Config{.scene_id = [] { return int(RaceCfg()["nSceneId"].Int()); },
                                              .strip = "Cross3V3RaceOpt2",
                                              .side = "Cross3V3RaceOpt1",
                                              .result = "Cross3V3Result",
                                              .rules = &RaceCfg,
                                              .ask_details = Tie(ON(SendQueryCurRace))});
  BaseProtocol::Init();
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int scene_id, SceneType, int) {
    if (scene_id != RaceCfg()["nSceneId"].Int() && is_watching_) SetWatching(false);
  });
}

void CrossMatchKnockoutCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::CrossServer;
  RegisterProtocol(39, ON(OnReceiveRace));
  RegisterProtocol(40, [this](MsgReader& in) {
    CrossMatch3V3CC::Instance->StopPointRace();  // on the same ground
    fight_->Ready(in.UChar());
  });
  RegisterProtocol(41, [this](MsgReader& in) {
    CrossMatch3V3CC::Instance->StopPointRace();
    fight_->Fight(in.UChar());
  });
  RegisterProtocol(42, [this](MsgReader& in) {
    const int result = in.UChar(), mine = in.Int();
    fight_->SetScore(mine, in.Int());
    fight_->End(result, ReadFighters(in, true));
  });
  RegisterProtocol(43, [this](MsgReader& in) {
    const int mine = in.UShort();
    fight_->SetScore(mine, in.UShort());
  });
  RegisterProtocol(44, [this](MsgReader& in) {
    const int mine = in.Int();
    fight_->SetScore(mine, in.Int());
    fight_->ShowDetails(ReadFighters(in, false));
  });
  RegisterProtocol(47, ON(OnRaceStageInfo));
  RegisterProtocol(48, [this](MsgReader& in) {
    race_cur.stage = in.Char();
    race_cur.round = in.Char();
    DoRemindDelayTime("Match3V3");  // nobody is challenged meanwhile
  });
  RegisterProtocol(60, [this](MsgReader&) { SetWatching(true); });
  RegisterProtocol(61, [](MsgReader& in) { SceneApi::SetMainRoleAttr(OBJ_ATTR::ACTOR_CAMP, in.UChar()); });
  RegisterProtocol(67, [this](MsgReader& in) {
    zan_count_ = in.UChar();
    zan_today_count = in.UChar();
    zan_total_count = in.UChar();
    zan_next_ = Status::NowTime + in.UShort();
    FlushOpenByDef("Cross3V3RankZan");
  });
  RegisterProtocol(68, ON(OnZanRank));
  RegisterProtocol(70, [this](MsgReader&) {
    if (IsOpenByDef("Cross3V3RankZan")) SendQueryZanRank();
  });
  RegisterProtocol(71, [this](MsgReader& in) {
    for (int count = in.UChar(); count > 0; --count) {
      const int64_t team = in.UInt();
      praised_[team] = in.UInt();
    }
    FlushOpenByDef("CrossMatch3V3#Match3V3");
  });
}

void CrossMatchKnockoutCC::SetWatching(bool watching) {
  is_watching_ = watching;
  SceneApi::SetIsWatching(watching);
}

// --- the own match ---

void CrossMatchKnockoutCC::OnReceiveRace(MsgReader& in) {
  constexpr int kLeast = 2;
  const int seconds = std::max(int(in.UChar()), kLeast);
  auto read = [&in] {
    Value side = Value::NewTable();
    for (int count = in.UChar(); count > 0; --count) {
      const int job = in.UChar(), sex = in.UChar();
      side.Push({{"job", job}, {"sex", sex}, {"name", in.Str()}});
    }
    return side;
  };
  const Value mine = read();
  OpenFlushByDef("Cross3V3RaceStartView", 0, "info", {{"my", mine}, {"other", read()}, {"time", seconds}});
}

Value CrossMatchKnockoutCC::ReadFighters(MsgReader& in, bool has_ended) {
  Value rows = Value::NewTable();
  for (int count = in.UChar(); count > 0; --count) {
    Value row{{"isOur", in.UChar() == 1}};
    row.Set("name", in.Str());
    row.Set("job", in.UChar());
    row.Set("killCount", in.UShort());
    row.Set("collectCount", in.UShort());
    row.Set("point", in.UInt());
    if (has_ended) row.Set("honor", in.UShort());
    row.Set("isDeserter", in.UChar() == 0);
    row.Set("isKill", in.UChar() == 1);
    row.Set("isCollect", in.UChar() == 1);
    rows.Push(row);
  }
  return rows;
}

// --- the bracket ---

Value CrossMatchKnockoutCC::GetRaceInfoByStage(int stage) const {
  const auto found = stages_.find(stage);
  return found == stages_.end() ? Value::NewTable() : found->second;
}

void CrossMatchKnockoutCC::OnRaceStageInfo(MsgReader& in) {
  const int stage = in.UChar(), count = in.UChar();
  if (stage < Top1 || stage > Top64) return;
  const int matches = 1 << (stage - 1), half = std::max(matches / 2, 1);
  Value left = Value::NewTable(), right = Value::NewTable();
  for (int i = 0; i < matches; ++i) {
    Value match{{"stage", stage}};
    const bool is_told = i < count;
    match.Set("left", is_told ? in.Str() : "");
    match.Set("right", is_told ? in.Str() : "");
    match.Set("result", is_told ? in.Char() : 0);
    match.Set("leftId", is_told ? in.UInt() : 0);
    match.Set("rightId", is_told ? in.UInt() : 0);
    (i < half ? left : right).Push(match);
  }
  stages_[stage] = {{"left", left}, {"right", right}};
  FlushOpenByDef("CrossMatch3V3#Match3V3");
}

void CrossMatchKnockoutCC::Watch(const Value& match, int index) {
  if (match["left"].Str().empty() || match["right"].Str().empty())
    return FloatingTopRightText("本场不可观战");
  const Value price = RaceCfg()["watchNeedZs"];
  ShowCommon(watch_alert_, "进入战场需花费" + price.Str() + "钻石，是否前往？", [this, price, index] {
    const Cost cost({{"type", tagAwardType::qatBindZS}, {"count", price}});
    if (!cost.IsEnough()) return cost.Get();
    Activity::GoElsewhere([=, this] { cost.Send([this, index] { SendProto(39, UChar(index)); }); });
  });
}

// --- praise ---

int64_t CrossMatchKnockoutCC::GetZanByTeam(int64_t team_id) const {
  const auto found = praised_.find(team_id);
  return found == praised_.end() ? 0 : found->second;
}

void CrossMatchKnockoutCC::SendZan(int64_t team_id, const Node& button) {
  if (team_id <= 0) return;
  if (zan_count_ <= 0) return FloatingTopRightText(L("CrossMatch3V3.Tip32"));
  if (zan_after_ > Status::NowTime) return;
  zan_after_ = Status::NowTime + 1;
  GlobalFunc::FloatingLabelByNode(button, L("CrossMatch3V3.Tip31"));
  SendProto(44, UInt(team_id));
}

void CrossMatchKnockoutCC::OnZanRank(MsgReader& in) {
  zan_my_rank = in.UChar();
  in.UInt();  // how often the own team was praised
  zan_rank_list = Value::NewTable();
  const int count = in.UShort();
  for (int rank = 1; rank <= count; ++rank) {
    const int64_t id = in.UInt();
    const std::string name = in.Str();
    zan_rank_list.Push({{"rank", rank}, {"id", id}, {"name", name}, {"count", in.UInt()}});
  }
  FlushOpenByDef("Cross3V3RankZan");
}
