/*
 * Turns the server's messages about the match, the fight and the awards into state that the views
 * read, and sends the player's requests back. Init builds the fight, the mark and two offers, and
 * the handlers then feed them. A change of the match state runs through OnMatchState, which
 * updates the page and the mark and ends in a question or a direct entry. The fight's messages go
 * on to ArenaFight, which opens its panels by the names given in Init. Award messages change the
 * two lists from which the offers work out what can be claimed.
 */
#include "game/cross_match/five/five_cc.h"

#include "core/open_time.h"
#include "game/ad/api.h"
#include "game/cross_match/api.h"
#include "game/cross_match/team/teams_cc.h"
#include "game/dungeon/api.h"
#include "ui/handlers.h"

static constexpr const char* kPage = "Cross5V5#Match5V5";
// ArenaFight opens its own panels.
static const FubenPanel none{[](int id) { return id == Cfg("Cross5V5BattleCfg")["nFbId"].Int(); }, ""};

class Cross5V5Ctrl : public HandlersCtrl<Cross5V5Ctrl, Cross5V5CC> {
  SINGLETON(Cross5V5Ctrl)
};
MODULE(Cross5V5Ctrl);

void Cross5V5CC::Init() {
  fight_ = New<ArenaFight>(
      ArenaFight::Config{.scene_id = [] { return int(Cfg("Cross5V5BattleCfg")["nSceneId"].Int()); },
                         .strip = "Cross5V5Opt2",
                         .side = "Cross5V5Opt1",
                         .result = "Cross5V5WinView",
                         .lost = "Cross5V5FailView",
                         .digits = ResPath::GetCrossMatch5V5("ry5v5_shz1_"),
                         .counts_end = false,
                         .waits_there = true});
  mark_ = New<MatchingMark>(std::vector<std::string>{"Cross5V5", "CrossMatch"});
  // Both offers must exist before RegisterAllProtocols runs, since it passes them on with the
  // award messages.
  stage_offer_ = New<Offer>(DescribeStages());
  day_offer_ = New<Offer>(DescribeDays());
  BaseProtocol::Init();
}

void Cross5V5CC::RegisterAllProtocols() {
  using namespace BattleCmd;
  RegisterProtocol(kOpen, [this](bool is_open) {
    is_open_ = is_open;
    CheckCondType("CrossMatchIconOpen");
    CheckCondType("Cross5V5Open");
  });
  RegisterProtocol(kCalled, [](const Unread&) {});
  RegisterProtocol(kState, ON(OnMatchState));

  RegisterProtocol(kReady, [this](int seconds) {
    // Forgets the leader of the previous fight, who would otherwise stand in the side panel until
    // the first score.
    fight_first_name = "";
    fight_first_count = 0;
    fight_->Ready(seconds);
  });
  RegisterProtocol(kFight, [this](int seconds) {
    if (fight_->IsThere()) fight_->Fight(seconds);
  });
  RegisterProtocol(kFightBegins, [this] { fight_->Fight(0); });
  RegisterProtocol(kScore, [this](int mine, int other, const std::string& first, int kills) {
    // Stored before the flush, because the side panel reads both fields in its FlushPanel.
    fight_first_name = first;
    fight_first_count = kills;
    fight_->SetScore(mine, other);
    FlushOpenByDef("Cross5V5Opt1");
  });
  RegisterProtocol(kEnd, [this](int result, const std::string& first, int level) {
    constexpr double kLooks = 9;  // seconds, then the role goes home
    fight_first_name = first;
    // The level goes in before End, as the result views read it from Cross5V5TeamCC to show stage
    // and stars.
    Cross5V5TeamCC::Instance->SetLevel(level);
    fight_->End(result, {}, kLooks);
  });

  RegisterProtocol(kStages, stage_offer_, [this](const List<StageAward>& all) { stage_awards_ = all; });
  RegisterProtocol(kStageClaimed, stage_offer_, [this](int stage, int stock) {
    stage_awards_.Set(stage, {true, UChar(stock)});
  });
  RegisterProtocol(kDays, day_offer_, [this](const List<DayAward>& all) { day_awards_ = all; });
  // Changes the progress alone and keeps is_claimed, unlike a new kDays list, which replaces both.
  RegisterProtocol(kDone, day_offer_, [this](int target, int done) { day_awards_.At(target).done = done; });
  RegisterProtocol(kDayClaimed, day_offer_, [this](int target) { day_awards_.At(target).is_claimed = true; });
}

// --- the match ---

void Cross5V5CC::OnMatchState(int state) {
  constexpr double kSoon = 2;  // many matches are found sooner
  match_state_ = state;
  FlushOpenByDef(kPage);
  // Any new state clears the mark at once. If the team is waiting, the timer below brings it back.
  mark_->Set(false);
  if (CanMatch()) Ad::Show(Ad::Cross5V5, {});
  // A running timer isn't started again, and it asks for the state anew when it fires. If Matching
  // comes at second 0 and CanEnter at second 1, the timer at second 2 finds no wait and the mark
  // never appears.
  if (IsMatching() && !mark_timer_)
    mark_timer_ = AddDelayTimer(
        [this] {
          mark_timer_ = 0;
          mark_->Set(IsMatching());
        },
        kSoon);
  // The question makes sense only while the team is called, so any other state closes it.
  if (!CanEnter()) {
    if (alert_) alert_->Close();
    return;
  }
  if (RoleData::Instance->GetRoleCircle() < GetNeedCircle()) return;
  // With the page open the role enters without being asked. Otherwise the state is tested again on
  // confirmation, since the call may have ended while the question was open.
  if (IsOpenByDef(kPage)) return SendEnter();
  ShowCommon(alert_, L("CrossMatch5V5.Tip13"), [this] {
    if (CanEnter()) SendEnter();
  });
}

void Cross5V5CC::SendEnter() {
  mark_->Set(false);
  SendProto(BattleCmd::kEnter);
}

std::string Cross5V5CC::GetCurStageDesc() {
  const Value info = Cfg("Cross5V5BattleCfg")["openInfo"];
  // If hours overlap, the first entry of the list wins.
  for (const Value& hours : info["stage"])
    if (OpenTime::IsWithin(hours, GetServerTime())) return info["desc"][hours["desc"]].Str();
  return "";
}

// --- awards ---

Value Cross5V5CC::GetAwards(const char* list, int row) {
  // Has to merge awards as GetAwards of the local server does, or the views would show something
  // other than what a claim gives.
  return GetMergeAwards(Cfg("Cross5V5BattleCfg")[list][row]["awardList"], GetCombindCount());
}

Offer::Config Cross5V5CC::DescribeStages() {
  return {.rows = [] { return Cfg("Cross5V5BattleCfg")["duanAwards"]; },
          .state =
              [this](int stage) {
                // A claimed stage stays GOT even when the stock is used up, so this test comes
                // first.
                if (stage_awards_[stage].is_claimed) return REWARD_STATE::GOT;
                const bool is_reached = FiveLevel::Of(Cross5V5TeamCC::Instance->level).HasReached(stage);
                return is_reached && stage_awards_[stage].stock > 0 ? REWARD_STATE::ABLE
                                                                    : REWARD_STATE::LATER;
              },
          .claim = [this](int stage) { SendProto(BattleCmd::kClaimStage, stage); },
          .awards = [](int stage) { return GetAwards("duanAwards", stage); },
          .title = [](int stage) { return Language("CrossMatch5V5")["StageDesc"][stage].Str(); },
          .button =
              [this](int stage) {
                return L(stage_awards_[stage].is_claimed ? "Common.YiLingQu" : "Common.LingQu");
              },
          .refusal =
              [this](int stage) {
                // Stock left means that the stage isn't reached yet (Tip18). Without stock the
                // refusal is Tip19, whether or not the stage is reached.
                return L(stage_awards_[stage].stock > 0 ? "CrossMatch5V5.Tip18" : "CrossMatch5V5.Tip19");
              },
          .in_order = true,
          .views = {kPage, "Cross5V5AwardStage"},
          .remind = "Match5V5"};
}

Offer::Config Cross5V5CC::DescribeDays() {
  // Static, so that the lambdas below, which outlive this call, can use it without a capture.
  static auto get_value = [](int target) {
    return Cfg("Cross5V5BattleCfg")["tagetLists"][target]["value"].Int();
  };
  return {.rows = [] { return Cfg("Cross5V5BattleCfg")["tagetLists"]; },
          .state =
              [this](int target) {
                const BattleCmd::DayAward& award = day_awards_[target];
                // For a target of 5, a progress of 3 gives LATER and 5 gives ABLE, until the claim
                // turns it into GOT.
                return award.is_claimed                  ? REWARD_STATE::GOT
                       : award.done >= get_value(target) ? REWARD_STATE::ABLE
                                                         : REWARD_STATE::LATER;
              },
          .claim = [this](int target) { SendProto(BattleCmd::kClaimDay, target); },
          .awards = [](int target) { return GetAwards("tagetLists", target); },
          .title =
              [this](int target) {
                const Value type = Cfg("Cross5V5BattleCfg")["tagetLists"][target]["type"];
                const int64_t value = get_value(target), count = day_awards_[target].done;
                // With 3 of 5 done the text receives 5, the colour for an unmet target, 3 and 5,
                // so the order must fit the placeholders in AwardDayDesc.
                return Format(Language("CrossMatch5V5")["AwardDayDesc"][type].Str(),
                              {value, GlobalFunc::GetColorStr(count >= value), count, value});
              },
          .in_order = true,
          .views = {kPage, "Cross5V5AwardDay"},
          .remind = "Match5V5"};
}

PROVIDE(Cross5V5::GetIsOpen, Cross5V5CC::GetIsOpen);
