// Awards for the stars of all holy equipment that the role wears.
#include "feature.h"
#include "game/open_server/api.h"
#include "game/open_server/commands.h"
#include "game/shen_wei/api.h"
#include "ui/equip/equip_line.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"

using enum REWARD_STATE;

// The claims come from the server and the stars from ShenWeiQuest. They meet in the state callback
// of the offer, so no result is stored that could grow stale.
class OSWhiteCC : public BaseProtocol {
  SINGLETON(OSWhiteCC)
  void Init() override {
    BaseProtocol::Init();
    tiers_ = New<Offer>(Offer::Config{
        .rows = [] { return Cfg("WhiteOpenActivityCfg")["allGrade"]; },
        .state =
            [this](int tier) {
              // The claim is tested first, so a claimed tier stays GOT when the role takes
              // equipment off. An unclaimed tier that needs 10 stars is ABLE with 12 and falls
              // back to NOT with 9.
              return whiteState_[tier] ? GOT : GetTotalStar() >= GetNeed(tier) ? ABLE : NOT;
            },
        .claim = [this](int tier) { SendProto(OpenServerCmd::kClaimStars, tier); },
        .title = [](int tier) { return L("OpenServer.Tip55", {GetNeed(tier)}); },
        .progress =
            [](int tier) {
              return Offer::Progress{GetTotalStar(), GetNeed(tier)};
            },
        .go = [](int) { OpenViewByDef("Role#HoleEquip#Tiger"); },
        .button = [this](int tier) { return tiers_->State(tier) == NOT ? L("Common.Go") : ""; },
        .desc = [] { return L("OpenServer.Tip54"); },
        .ends = [] { return EventTime::OpenDay(int(Cfg("WhiteOpenActivityCfg")["endDay"].Int())); },
        .views = {"OpenServer#White"},
        .remind = "OpenServerWhite",
        .done = "OSWhite"});
    // Changed equipment changes the stars without a kStars message, so the offer has to be told
    // here.
    Bind(EquipLine::WORN_CHANGE, [this] { tiers_->OnChange(); });
  }
  bool IsCloseWhite() const { return tiers_->IsDone(); }

 private:
  void RegisterAllProtocols() override {
    // Each message replaces the claims of all tiers.
    RegisterProtocol(OpenServerCmd::kStars, tiers_,
                     [this](const List<int>& claimed) { whiteState_ = claimed; });
  }

  // Asked anew on each call, as the sum follows the worn equipment.
  static int64_t GetTotalStar() { return ShenWeiQuest::Get(ShenWeiQuest::HolyStars); }
  static int64_t GetNeed(int tier) { return Cfg("WhiteOpenActivityCfg")["allGrade"][tier]["needStar"].Int(); }

  List<int> whiteState_;  // by tier; 1: claimed
  Own<Offer> tiers_;
};
static const HandlerOf<class OpenServerCtrl, OSWhiteCC> white_handler;
PROVIDE(OpenServer::IsCloseWhite, OSWhiteCC::IsCloseWhite);

class OSWhitePage : public RewardPage {
  void LoadCallBack(int index, int loaded_times) override {
    constexpr int kWays = 38;  // of other_way
    RewardPage::LoadCallBack(index, loaded_times);
    // A click on the description is handled like a link with this way.
    Click("richDesc", [this] { GlobalFunc::HandleLink({{"way", kWays}}, N("richDesc")); });
  }
};
VIEW("OpenServer#White", OSWhitePage);
