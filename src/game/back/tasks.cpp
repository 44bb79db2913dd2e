// Daily tasks with a tab for each type, and goods for the tokens that the role finds.
#include "game/back/back.h"
#include "ui/handlers.h"

using enum REWARD_STATE;

// Daily tasks, with one offer of grades for each type. Server messages fill tasks_, and the
// offers' callbacks read tasks_ and the config anew on each call, so a change in either shows
// without building the offers again.
class BackMissionCC : public BaseProtocol {
  SINGLETON(BackMissionCC)
  void Init() override {
    BaseProtocol::Init();
    types_ = New<OfferTabs>(OfferTabs::Config{.most = int(GetCfg().Count()),
                                              .offer = ON(GetOffer),
                                              .name = [](int type) { return GetCfg()[type]["name"].Str(); },
                                              .view = "Back#Mission",
                                              .remind = "BackMission"});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(BackCmd::kDone, types_, [this](int type, int64_t done) { tasks_.At(type).done = done; });
    // Marks a single grade once the server confirms it. Sending a claim changes nothing here, so a
    // grade stays claimable until this message or a full list arrives.
    RegisterProtocol(BackCmd::kGradeClaimed, types_,
                     [this](int type, int grade) { tasks_.At(type).grades.Set(grade, UChar(1)); });
    // The list replaces the old one as a whole, claimed marks included, so a grade stays claimed
    // only if the server lists it again.
    RegisterProtocol(BackCmd::kTasks, types_, [this](const List<BackCmd::Task>& all) { tasks_ = all; });
  }

  static Value GetCfg() { return Cfg("OldPlayerBackCfg")["TargetCfg"]; }
  // The lambdas outlive this call, so they capture the type and one another by value; a reference
  // to a local would dangle.
  Offer::Config GetOffer(int type) {
    const auto get_grade = [type](int grade) { return GetCfg()[type]["allGrade"][grade]; };
    const auto get_progress = [this, type, get_grade](int grade) {
      return Offer::Progress{tasks_[type].done, get_grade(grade)["needValue"].Int()};
    };
    // The claimed mark is tested first, since progress stays at or above the need after a claim.
    // With a need of 10, 9 done gives NOT, 10 gives ABLE, and the mark turns that into GOT. NOT is
    // also what makes the button offer the way to the task.
    const auto get_state = [this, type, get_progress](int grade) {
      const Offer::Progress done = get_progress(grade);
      return tasks_[type].grades[grade] ? GOT : done.have >= done.need ? ABLE : NOT;
    };
    return {.rows = [type] { return GetCfg()[type]["allGrade"]; },
            .state = get_state,
            .claim = [this, type](int grade) { SendProto(BackCmd::kClaimGrade, type, grade); },
            .awards = [get_grade](int grade) { return CombineRow(get_grade(grade)["awardLists"])["awards"]; },
            .title =
                [type, get_progress](int grade) {
                  return Format(GetCfg()[type]["descTemp"].Str(), {get_progress(grade).need});
                },
            .progress = get_progress,
            .go =
                [type](int) {
                  // A type with "moveto" teleports the role; for the others "win" names the view
                  // to open.
                  const Value cfg = GetCfg()[type];
                  if (cfg["moveto"]) return GlobalFunc::TransferTo(int(cfg["moveto"].Int()), true);
                  OpenViewByDef(cfg["win"].Str());
                },
            .button = [get_state](int grade) { return get_state(grade) == NOT ? L("Common.Go") : ""; },
            .desc = [] { return L("Back.Mission"); }};
  }

  List<BackCmd::Task> tasks_;  // by type
  Own<OfferTabs> types_;
};
static const HandlerOf<class BackCtrl, BackMissionCC> mission_handler;
VIEW("Back#Mission", OfferTabsPage);

class BackTreasureCC : public BaseProtocol {
  SINGLETON(BackTreasureCC)
  void Init() override {
    BaseProtocol::Init();
    // Fills in the row handling from marks_. The fields added below have to be set before the
    // config is moved into the offer.
    Offer::Config config = marks_.Describe(
        &GetShowCfg, [](int row) { SendProto(BackCmd::kTreasure.buy, row); },
        [](uint32_t muted) { SendProto(BackCmd::kTreasure.mute, muted); });
    config.desc = [] { return Cfg("OldPlayerBackCfg")["ReasureCfg"]["desc"].Str(); };
    config.views = {"Back#Treasure"};
    config.remind = "BackTreasure";
    goods_ = New<Offer>(std::move(config));
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(BackCmd::kTreasure.one, goods_,
                     [this](int row, int left) { marks_.left.Set(row, left); });
    RegisterProtocol(BackCmd::kTreasure.all, goods_,
                     [this](int64_t muted, const List<int>& left) { marks_.Set(muted, left); });
  }

  static Value GetShowCfg() {
    // When no row of the config fits, the page gets an empty table and so lists no goods.
    const Value row = CombineRow(Cfg("OldPlayerBackCfg")["ReasureCfg"]["allList"]);
    return row ? row["allGrade"] : Value::NewTable();
  }
  // Declared before goods_, so it is destroyed after the offer whose config it described.
  ExchangeMarks marks_;
  Own<Offer> goods_;
};
static const HandlerOf<class BackCtrl, BackTreasureCC> treasure_handler;
VIEW("Back#Treasure", ExchangePage);
