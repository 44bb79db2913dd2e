#include "game/cross_match/five/five_cc.h"

#include "core/open_time.h"
#include "game/activity/api.h"
#include "game/ad/api.h"
#include "game/cross_match/api.h"
#include "game/cross_match/team/teams_cc.h"
#include "game/dungeon/api.h"
#include "ui/handlers.h"

static constexpr const char* kPage = "Cross5V5#Match5V5";
static const FubenPanel none{[](int id) { return id == Cfg("Cross5V5BattleCfg")["nFbId"].Int(); },
                             ""};  // ArenaFight opens its own

class Cross5V5Ctrl : public HandlersCtrl<Cross5V5Ctrl, Cross5V5CC> {
  SINGLETON(Cross5V5Ctrl)
};

void Cross5V5CC::Init() {
  fight_ = New<ArenaFight>(
      ArenaFight::Config{.scene_id = [] { return int(Cfg("Cross5V5BattleCfg")["nSceneId"].Int()); },
                         .strip = "Cross5V5Opt2",
                         .side = "Cross5V5Opt1",
                         .result = "Cross5V5WinView",
                         .lost = "Cross5V5FailView",
                         .counts_end = false,
                         .waits_there = true});
  mark_ = New<MatchingMark>(std::vector<std::string>{"Cross5V5", "CrossMatch"});
  stage_offer_ = New<Offer>(DescribeStages());
  day_offer_ = New<Offer>(DescribeDays());
  BaseProtocol::Init();
}

void Cross5V5CC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::CrossServer;
  RegisterProtocol(100, [this](MsgReader& in) {
    is_open_ = in.UChar() == 1;
    CheckCondType("CrossMatchIconOpen");
    CheckCondType("Cross5V5Open");
  });
  RegisterProtocol(107, [](MsgReader& in) { in.UChar(); });  // 108 says it, too
  RegisterProtocol(108, ON(OnMatchState));

  RegisterProtocol(109, [this](MsgReader& in) {
    fight_first_name = "";
    fight_first_count = 0;
    fight_->Ready(in.Int());
  });
  RegisterProtocol(110, [this](MsgReader& in) {
    const double seconds = in.Int();
    if (fight_->IsThere()) fight_->Fight(seconds);
  });
  RegisterProtocol(118, [this](MsgReader&) { fight_->Fight(0); });
  RegisterProtocol(111, ON(OnFightInfo));
  RegisterProtocol(112, ON(OnFightEnd));

  RegisterProtocol(113, stage_offer_, [this](MsgReader& in) {
    const int stage = in.UChar();
    stage_awards_[stage] = {true, in.UChar()};
  });
  RegisterProtocol(114, stage_offer_, [this](MsgReader& in) {
    stage_awards_.clear();
    for (int stage = 1, count = in.UChar(); stage <= count; ++stage) {
      Award& award = stage_awards_[stage];
      award.isGet = in.UChar() == 1;
      award.count = in.UChar();
    }
  });
  RegisterProtocol(115, day_offer_, [this](MsgReader& in) { day_awards_[in.UChar()].isGet = true; });
  RegisterProtocol(116, day_offer_, [this](MsgReader& in) {
    Award& award = day_awards_[in.UChar()];
    award.count = in.UChar();
  });
  RegisterProtocol(117, day_offer_, [this](MsgReader& in) {
    day_awards_.clear();
    for (int target = 1, count = in.UChar(); target <= count; ++target) {
      Award& award = day_awards_[target];
      award.count = in.UChar();
      award.isGet = in.UChar() == 1;
    }
  });
}

// --- the match ---

void Cross5V5CC::OnMatchState(MsgReader& in) {
  constexpr double kSoon = 2;  // many matches are found before that
  match_state_ = in.UChar();
  FlushOpenByDef(kPage);
  mark_->Set(false);
  if (CanMatch()) Ad::Show(Ad::Cross5V5, {});
  if (IsMatching() && !mark_timer_)
    mark_timer_ = AddDelayTimer(
        [this] {
          mark_timer_ = 0;
          mark_->Set(IsMatching());
        },
        kSoon);
  if (!CanEnter()) {
    if (alert_) alert_->Close();
    return;
  }
  if (RoleData::Instance->GetRoleCircle() < GetNeedCircle()) return;
  if (IsOpenByDef(kPage)) return SendEnter();
  ShowCommon(alert_, L("CrossMatch5V5.Tip13"), [this] {
    if (CanEnter()) SendEnter();
  });
}

void Cross5V5CC::SendEnter() {
  mark_->Set(false);
  Activity::GoElsewhere([this] { SendBaseProto(76); });
}

std::string Cross5V5CC::GetCurStageDesc() {
  const Value info = Cfg("Cross5V5BattleCfg")["openInfo"];
  for (const Value& hours : info["stage"])
    if (OpenTime::IsWithin(hours, GetServerTime())) return info["desc"][hours["desc"]].Str();
  return "";
}

// --- the fight ---

void Cross5V5CC::OnFightInfo(MsgReader& in) {
  const int mine = in.Int(), other = in.Int();
  fight_first_name = in.Str();
  fight_first_count = in.Int();
  fight_->SetScore(mine, other);
  FlushOpenByDef("Cross5V5Opt1");
}

void Cross5V5CC::OnFightEnd(MsgReader& in) {
  constexpr double kLooks = 9;  // seconds, then the role goes home
  const int result = in.UChar();
  fight_first_name = in.Str();
  Cross5V5TeamCC::Instance->SetLevel(in.UChar());
  fight_->End(result, {}, kLooks);
}

// --- awards ---

static Cross5V5CC::Award Find(const std::map<int, Cross5V5CC::Award>& awards, int row) {
  const auto found = awards.find(row);
  return found == awards.end() ? Cross5V5CC::Award() : found->second;
}
Cross5V5CC::Award Cross5V5CC::GetStageAward(int stage) const { return Find(stage_awards_, stage); }
Cross5V5CC::Award Cross5V5CC::GetDayAward(int target) const { return Find(day_awards_, target); }

static Value GetAwards(const char* list, int row) {
  return CombineRow(Cfg("Cross5V5BattleCfg")[list][row]["awardList"])["awards"];
}

Offer::Config Cross5V5CC::DescribeStages() {
  return {
      .rows = [] { return Cfg("Cross5V5BattleCfg")["duanAwards"]; },
      .state =
          [this](int stage) {
            const auto at = Cross5V5TeamCC::FormatLevel(Cross5V5TeamCC::Instance->level);
            const Award award = GetStageAward(stage);
            if (award.isGet) return REWARD_STATE::GOT;
            return stage <= at.stage && at.stars > 0 && award.count > 0 ? REWARD_STATE::ABLE
                                                                        : REWARD_STATE::LATER;
          },
      .claim = [this](int stage) { SendProto(77, UChar(stage)); },
      .awards = [](int stage) { return GetAwards("duanAwards", stage); },
      .title = [](int stage) { return Language("CrossMatch5V5")["StageDesc"][stage].Str(); },
      .button =
          [this](int stage) { return L(GetStageAward(stage).isGet ? "Common.YiLingQu" : "Common.LingQu"); },
      .refusal =
          [this](int stage) {
            return L(GetStageAward(stage).count > 0 ? "CrossMatch5V5.Tip18" : "CrossMatch5V5.Tip19");
          },
      .in_order = true,
      .views = {kPage, "Cross5V5AwardStage"},
      .remind = "Match5V5"};
}

Offer::Config Cross5V5CC::DescribeDays() {
  static auto get_value = [](int target) {
    return Cfg("Cross5V5BattleCfg")["tagetLists"][target]["value"].Int();
  };
  return {.rows = [] { return Cfg("Cross5V5BattleCfg")["tagetLists"]; },
          .state =
              [this](int target) {
                const Award award = GetDayAward(target);
                return award.isGet                        ? REWARD_STATE::GOT
                       : award.count >= get_value(target) ? REWARD_STATE::ABLE
                                                          : REWARD_STATE::LATER;
              },
          .claim = [this](int target) { SendProto(78, UChar(target)); },
          .awards = [](int target) { return GetAwards("tagetLists", target); },
          .title =
              [this](int target) {
                const Value type = Cfg("Cross5V5BattleCfg")["tagetLists"][target]["type"];
                const int64_t value = get_value(target), count = GetDayAward(target).count;
                return Format(Language("CrossMatch5V5")["AwardDayDesc"][type].Str(),
                              {value, GlobalFunc::GetColorStr(count >= value), count, value});
              },
          .in_order = true,
          .views = {kPage, "Cross5V5AwardDay"},
          .remind = "Match5V5"};
}

PROVIDE(Cross5V5::GetIsOpen, Cross5V5CC::GetIsOpen);
