// The bounty on bosses: each listed boss counts once, and the awards are claimed one after another.
#include "feature.h"
#include "game/boss/api.h"
#include "game/boss/wild/types.h"
#include "game/open_server/api.h"
#include "game/open_server/games/commands.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

// Keeps the client's copy of the bounty. kBounties replaces the whole state, kDead adds one boss
// and kBountyClaimed sets the number of claimed tiers. The Offer works out its states, titles and
// progress from these fields, and the page reads them through the getters.
class OSWantedCC : public BaseProtocol {
  SINGLETON(OSWantedCC)

  void Init() override {
    BaseProtocol::Init();
    awards_ =
        New<Offer>(Offer::Config{.rows = [] { return GetWantedCfg()["allAwards"]; },
                                 .state = ON(GetAwardState),
                                 .claim = [](int) { SendProto(GamesCmd::kClaimBounty); },
                                 .title = [](int tier) { return L("OpenServer.Tip9", {GetNeed(tier)}); },
                                 .progress =
                                     [this](int tier) {
                                       return Offer::Progress{wantedDone_, GetNeed(tier)};
                                     },
                                 .views = {"OpenServer#Wanted"},
                                 .remind = "OpenServerWanted"});
  }

  static Value GetWantedCfg() { return Cfg("SportsActivityCfg")["BossWanted"]; }
  // Gives 0 for a tier past the end; the bar of the last tier relies on that.
  static int64_t GetNeed(int tier) { return GetWantedCfg()["allAwards"][tier]["needCount"].Int(); }

  int GetDone() const { return wantedDone_; }
  // Bosses are numbered from 1 by their place in allBoss, the same numbers that the server sends.
  bool GetState(int boss) const { return wantedList_[boss]; }
  bool HasGetAll() const { return wantedAwardIndex_ >= awards_->GetCount(); }
  // The next award, or the last one once all are claimed.
  int GetOffered() const { return std::min(wantedAwardIndex_ + 1, awards_->GetCount()); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(GamesCmd::kDead, awards_, ON(Mark));
    RegisterProtocol(GamesCmd::kBountyClaimed, ON(SetClaimed));
    RegisterProtocol(GamesCmd::kBounties, [this](int claimed, const List<int>& dead) {
      // The list and the count must be emptied first, because Mark adds to them; otherwise a
      // second full message would count the dead twice.
      wantedDone_ = 0;
      wantedList_.Clear();
      for (int boss : dead) Mark(boss);
      // Comes last, since it announces the change and listeners should find the rebuilt list.
      SetClaimed(claimed);
    });
  }

  // Tiers open strictly in order. With 1 tier claimed and enough kills for tiers 2 and 3, tier 2
  // is ABLE and tier 3 stays LATER until tier 2 has been claimed.
  REWARD_STATE GetAwardState(int tier) const {
    if (tier <= wantedAwardIndex_) return REWARD_STATE::GOT;
    const bool is_next = tier == wantedAwardIndex_ + 1;
    return is_next && wantedDone_ >= GetNeed(tier) ? REWARD_STATE::ABLE : REWARD_STATE::LATER;
  }
  // Does not look whether the boss is marked already. It relies on the server sending a place
  // once, and on the list having been cleared before a full message.
  void Mark(int boss) {
    ++wantedDone_;
    wantedList_.Set(boss, true);
  }
  void SetClaimed(int count) {
    wantedAwardIndex_ = count;
    awards_->OnChange();
    CheckCondType("OpenServer_Wanted");
  }

  int wantedDone_ = 0, wantedAwardIndex_ = 0;  // killed bosses, claimed awards
  List<bool> wantedList_;                      // by boss; true: killed
  Own<Offer> awards_;
};
static const HandlerOf<class OpenServerCtrl, OSWantedCC> wanted_handler;
PROVIDE(OSWanted::HasGetAll, OSWantedCC::HasGetAll);

class OSWantedPage : public SubActView {
  // A monster (nBossId), or any boss in a scene of the wilds, by its land and its place there (nMain, nGrade).
  struct BossCell : BaseRender {
    void CreateChildCallBack() override {
      // A link in the config comes first; without one, the button leads to the wild boss page at
      // the level found from nMain and nGrade.
      Click("btnGo", [this] { GlobalFunc::HandleLink(data["link"] ? data["link"] : GetWildLink()); });
    }
    Value GetWildLink() const {
      return {{"viewLink", "Boss#WildBoss#Wild"},
              {"wildLv", WildBosses::GetNumber(data["nMain"], data["nGrade"])}};
    }
    // Brings both kinds of entry into one shape, with name, modelid and level, so that OnFlush
    // need not tell them apart. For a scene, the lower-level details come from its own row.
    Value GetMonster() const {
      if (data["nBossId"]) return Boss::GetMosterCfg(int(data["nBossId"].Int()));
      const Value scene = WildBosses::GetScene(data["nMain"], data["nGrade"]);
      return {{"name", scene["bossName"]}, {"modelid", scene["bossIcon"]}, {"level", scene["showLv"][1]}};
    }
    void OnFlush() override {
      const Value monster = GetMonster();
      const bool is_dead = OSWantedCC::Instance->GetState(index);
      N("imgHead").SetImage(ResPath::GetBossIcon(int(monster["modelid"].Int()))).SetGrey(is_dead);
      N("labName").SetText(monster["name"]);
      N("labLv").SetText(L("OpenServer.BossLv", {monster["level"]}));
      N("imgDead").SetVisible(is_dead);
      N("btnGo").SetVisible(!is_dead);
    }
    bool CanSelect() const override { return false; }
  };

  // The bar shows the progress towards the next tier.
  struct ProgressCell : BaseRender {
    void CreateChildCallBack() override { bar = CreateProgressBar("bar"); }
    void OnFlush() override {
      const int64_t done = OSWantedCC::Instance->GetDone(), need = data["needCount"].Int();
      // The bar belongs to the stretch between this tier and the next. The last tier has no next
      // one, so its need is 0 and the bar is hidden.
      const int64_t next = OSWantedCC::GetNeed(index + 1);
      const bool is_offered = index == OSWantedCC::Instance->GetOffered();
      N("labCount").SetText(need).SetColor(is_offered ? COLOR3B::GOLD : COLOR3B::GRAY);
      N("imgDone").SetVisible(done >= need);
      N("grpPro").SetVisible(next > 0);
      // With needs of 1 and 3 and 2 bosses done, it shows 100 * (2 - 1) / (3 - 1) = 50. The clamp
      // keeps a tier not yet reached at 0 and one long passed at 100. The test of `next` also
      // prevents a division by 0 at the last tier.
      if (next) bar->SetPercent(std::clamp(100 * float(done - need) / float(next - need), 0.f, 100.f));
    }
    bool CanSelect() const override { return false; }
    Own<ProgressBar> bar;
  };

  void InitSkin() override { config_tab = {{"open_server_games_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    bosses_ = CreateListView("phBosses", "phBoss", ClassOf<BossCell>(), {}, ScrollDir::Horizontal);
    bosses_->SetItemsInterval(8);
    // The arrows move the list by the width of its view, one screen at a time.
    bosses_->ListMove(N("btnLast"), N("btnNext"), bosses_->GetView()->getContentSize().width);
    tiers_ = CreateListView("phTiers", "phTier", ClassOf<ProgressCell>(), {}, ScrollDir::Horizontal);
    box_ = New<RewardBox>(this);
  }
  // Fills the lists first, because the scrolling needs their items. It then moves to the first
  // boss that still lives; if none does, the list stays where it is.
  void ShowIndexCallBack(int) override {
    FlushPanel();
    const Value posted = OSWantedCC::GetWantedCfg()["allBoss"];
    for (int boss = 1; boss <= int(posted.Count()); ++boss)
      if (!OSWantedCC::Instance->GetState(boss)) return bosses_->SetSelectItemToLeft(boss);
  }
  void FlushPanel() override {
    bosses_->SetDataList(OSWantedCC::GetWantedCfg()["allBoss"]);
    tiers_->SetDataList(OSWantedCC::GetWantedCfg()["allAwards"]);
    // The box shows the tier to be claimed next, so it moves on after a claim.
    box_->Show(Offer::OfView("OpenServer#Wanted"), OSWantedCC::Instance->GetOffered());
  }

  Own<ListView> bosses_, tiers_;
  Own<RewardBox> box_;
};
VIEW("OpenServer#Wanted", OSWantedPage);
