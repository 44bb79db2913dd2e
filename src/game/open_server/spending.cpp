// Two events with daily awards: for killed bosses, and for the stamina spent in the god domain.
#include "feature.h"
#include "game/open_server/api.h"
#include "game/open_server/commands.h"
#include "game/open_server/types.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

using enum REWARD_STATE;

// Holds what both events share: points, claimed tiers and the offer made from them. A subclass
// supplies the rows, the claim message, the place to go and the texts, and has to route its server
// message to OnInfo.
class OSSpendingCC : public BaseProtocol {
 public:
  void Init() override {
    BaseProtocol::Init();
    // The rows are read through a callback instead of being stored, because one of the events
    // changes its table with the day of the server.
    Offer::Config config{.rows = [this] { return GetRows(); },
                         .state = ON(GetState),
                         .claim = [this](int tier) { SendClaim(tier); },
                         .title = [this](int tier) { return L("OpenServer.SpendTier", {GetNeed(tier)}); },
                         .progress =
                             [this](int tier) {
                               return Offer::Progress{res_, GetNeed(tier)};
                             },
                         .go = [this](int) { Go(); },
                         .button = [this](int tier) { return GetState(tier) == NOT ? L("Common.Go") : ""; },
                         .in_order = true};
    // The subclass adds its views and texts now, since the config is moved into the offer on the
    // next line. Init is an ordinary method, not a constructor, so the override of the subclass is
    // reached.
    Describe(config);
    tiers_ = New<Offer>(std::move(config));
  }

 protected:
  virtual Value GetRows() const = 0;
  virtual void SendClaim(int tier) = 0;
  virtual void Go() const = 0;
  virtual void Describe(Offer::Config& config) const = 0;

  // Points and claims are both replaced before the offer is told, so that it computes its states
  // from one message.
  void OnInfo(int points, int64_t claimed) {
    res_ = points;
    state_ = uint32_t(claimed);
    tiers_->OnChange();
  }

 private:
  REWARD_STATE GetState(int tier) const {
    // A claimed tier stays GOT whatever the points are. With `state_` 4, tier 2 gives 4 >> 2 & 1 =
    // 1; an unclaimed tier that needs 50 is ABLE from 50 points on.
    return state_ >> tier & 1 ? GOT : res_ >= GetNeed(tier) ? ABLE : NOT;
  }
  int64_t GetNeed(int tier) const { return GetRows()[tier]["consumeNum"].Int(); }

  int res_ = 0;         // points of today
  uint32_t state_ = 0;  // claimed tiers; bit 0 is unused
  Own<Offer> tiers_;
};

class OSCrusadeCC : public OSSpendingCC {
  SINGLETON(OSCrusadeCC)
 protected:
  void RegisterAllProtocols() override { RegisterProtocol(OpenServerCmd::kCrusade, ON(OnInfo)); }
  Value GetRows() const override { return Cfg("TaoFaYouLiCfg")["consumeReward"]; }
  void SendClaim(int tier) override { SendProto(OpenServerCmd::kClaimCrusade, tier); }
  void Go() const override {
    // The order is the preference: the first of these pages that can be opened wins, and the
    // circle bosses are the fallback.
    for (const char* bosses : {"CrossServer#Boss#ShengYu", "CrossServer#Three"})
      if (ViewManager::CanOpen(bosses)) return void(OpenViewByDef(bosses));
    OpenViewByDef("Boss#CircleBoss");
  }
  void Describe(Offer::Config& config) const override {
    config.desc = [] { return L("OpenServer.Tip38"); };
    config.views = {"OpenServer#Crusade"};
    config.remind = "OpenServerCrusade";
  }
};
static const HandlerOf<class OpenServerCtrl, OSCrusadeCC> crusade_handler;

// The tiers come from the set that belongs to today's server day. The opening of the event arrives
// in a message apart from the points.
class OSConsumeCC : public OSSpendingCC {
  SINGLETON(OSConsumeCC)
  bool IsOpenConsume() const { return consumeOpen_; }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(OpenServerCmd::kConsume, ON(OnInfo));
    RegisterProtocol(OpenServerCmd::kConsumeOpen, [this](bool is_open) {
      // The flag is set before the condition is checked again, since that check may read it
      // through IsOpenConsume.
      consumeOpen_ = is_open;
      CheckCondType("OSConsumeOpen");
    });
  }
  static int GetConsumeRewardIndex() { return GetSpendingSet(GetOpenServerDays()); }
  Value GetRows() const override { return Cfg("XiaoHaoSongLiCfg")["consumeReward"][GetConsumeRewardIndex()]; }
  void SendClaim(int tier) override {
    // Tier numbers repeat in each set, so the claim also names the set that it was taken from.
    SendProto(OpenServerCmd::kClaimConsume, tier, GetConsumeRewardIndex());
  }
  void Go() const override { OpenViewByDef("GodEquipComing#Dominion"); }
  void Describe(Offer::Config& config) const override {
    config.desc = [] { return L("OpenServer.Tip60"); };
    config.views = {"OpenServer#Consume"};
    config.remind = "OpenServerConsume";
  }

  // Closed until the server says otherwise.
  bool consumeOpen_ = false;
};
static const HandlerOf<class OpenServerCtrl, OSConsumeCC> consume_handler;
PROVIDE(OpenServer::IsOpenConsume, OSConsumeCC::IsOpenConsume);

// One page class serves both events; each offer names its own view in Describe, and these names
// have to match.
VIEW("OpenServer#Crusade OpenServer#Consume", RewardPage);
