// Welfare by the merges of the server: awards for recharging today and for killed bosses, and goods for the loot of bosses.
#include "core/set_first.h"
#include "core/time_util.h"
#include "game/chongzhi/api.h"
#include "game/xsfl/commands.h"
#include "game/xsfl/rows.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"
#include "ui/reward/recharge_tiers.h"
#include "ui/runtime/line_reminds.h"
#include "ui/runtime/other_data.h"
#include "ui/widget/cell_group.h"

using enum REWARD_STATE;

// The rows on offer for the client's own count of merges and days, found by the same rule as at
// the server.
static Value GetRows(const char* list) {
  const auto& server = *OtherData::Instance;
  return GetXSFLRows(list, server.GetCombindCount(), server.GetCombineDays());
}

class XSFL_CZHL_CC : public BaseProtocol {
  SINGLETON(XSFL_CZHL_CC)
  void Init() override {
    BaseProtocol::Init();
    // `row` is a place among the tiers shown, which can differ from the index in the whole list:
    // if the second tier isn't on offer yet, the third is shown in second place. The claimed marks
    // and the request go by index.
    const auto get_index = [](int row) { return int(GetShown()[row]["index"].Int()); };
    Offer::Config config =
        RechargeTiers{.rows = &GetShown,
                      .need = "needZuanshi",
                      .paid = [] { return Chongzhi::GetTodayCharge(); },
                      .has = [=, this](int row) { return bool(isRecieveList_[get_index(row)]); },
                      .get = [=, this](int row) { SendProto(XSFLCmd::kClaimRecharge, get_index(row)); }}
            .Describe();
    // The title keeps its own copy of `progress`, because `config` is moved into the offer below
    // and ends with this method.
    config.title = [progress = config.progress](int row) { return L("XSFL.Tip12", {progress(row).need}); };
    config.desc = [] { return L("XSFL.Tip3"); };
    config.in_order = true;
    config.views = {"XSFL#CZHL"};
    config.remind = "XSFLczhl";
    tiers_ = New<Offer>(std::move(config));
    // Also for tiers that don't show yet.
    LineReminds::Add(
        this, "XSFLczhl", {},
        [this] {
          for (int tier = 1; tier <= int(GetRows("drawList").Count()); ++tier)
            if (IsReached(tier) && !isRecieveList_[tier]) return true;
          return false;
        },
        "XSFL#CZHL");
    // A recharge can both reach a tier and make another one show, and it comes without a message
    // of this event, so the offer has to be told.
    Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, [this] { tiers_->OnChange(); });
  }

 private:
  void RegisterAllProtocols() override {
    // The message carries the flags for the whole list, so it replaces the old ones.
    RegisterProtocol(XSFLCmd::kRecharges, tiers_,
                     [this](const List<int>& claimed) { isRecieveList_ = claimed; });
  }

  static Value GetShown() {  // a tier shows once toadyCharge diamonds were recharged
    Value shown = Value::NewTable();
    // After a recharge of 100, tiers whose `toadyCharge` is 100 or less are shown. The rows keep
    // the index they got in GetRows.
    for (const Value& row : GetRows("drawList"))
      if (row["toadyCharge"].Int() <= Chongzhi::GetTodayCharge()) shown.Push(row);
    return shown;
  }
  static bool IsReached(int tier) {
    return GetRows("drawList")[tier]["needZuanshi"].Int() <= Chongzhi::GetTodayCharge();
  }

  List<int> isRecieveList_;  // by tier; 1: claimed
  Own<Offer> tiers_;
};

class XSFL_CZHL_Page : public RewardPage {
  void InitSkin() override { config_tab = {{"xsfl_ui_cfg", 1}}; }
  ScrollDir GetDirection() const override { return ScrollDir::Horizontal; }
  void ShowIndexCallBack(int index) override {
    constexpr float kHalfCard = 140;  // shows that there are more
    RewardPage::ShowIndexCallBack(index);
    // Comes after the base class has shown the page, so that this place of the list is the one
    // that stays.
    list->MoveToPos(-kHalfCard);
  }
  void FlushPanel() override {
    RewardPage::FlushPanel();
    N("richTotal").ParseRichText(L("XSFL.Tip1", {GlobalFunc::GetRmbValue(Chongzhi::GetTodayCharge())}), 20);
  }
};
VIEW("XSFL#CZHL", XSFL_CZHL_Page);

// --- bosses ---

class XSFL_LMDR_CC : public BaseProtocol {
  SINGLETON(XSFL_LMDR_CC)
  void Init() override {
    BaseProtocol::Init();
    const auto get_need = [](int tier) { return GetRows("huntingBoss")[tier]["needValue"].Int(); };
    tiers_ = New<Offer>(
        Offer::Config{.rows = [] { return GetRows("huntingBoss"); },
                      .state =
                          [this, get_need](int tier) {
                            // The claimed mark is tested first, since a claimed tier is also
                            // reached. With a need of 5, four bosses give LATER and five give
                            // ABLE, until the claim turns it into GOT.
                            return isRecieveList_[tier] ? GOT : killTimes >= get_need(tier) ? ABLE : LATER;
                          },
                      .claim = [](int tier) { SendProto(XSFLCmd::kClaimBosses, tier); },
                      .title = [get_need](int tier) { return L("XSFL.Tip4", {get_need(tier)}); },
                      .desc = [] { return L("XSFL.Tip5"); },
                      .in_order = true,
                      .views = {"XSFL#LMDR"},
                      .remind = "XSFLlmdr"});
  }
  int killTimes = 0;

 private:
  void RegisterAllProtocols() override {
    // Sent after a kill. It has no flags, so the claimed marks stay as they are.
    RegisterProtocol(XSFLCmd::kKilled, tiers_, [this](int bosses) { killTimes = bosses; });
    RegisterProtocol(XSFLCmd::kBosses, tiers_, [this](int bosses, const List<int>& claimed) {
      killTimes = bosses;
      // Overwrites as many marks as the message has and leaves the rest, so a short list doesn't
      // clear later tiers.
      SetFirst(isRecieveList_, claimed);
    });
  }

  List<int> isRecieveList_;  // by tier; 1: claimed
  Own<Offer> tiers_;
};

class XSFL_LMDR_Page : public SubActView {
  void InitSkin() override { config_tab = {{"xsfl_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    // The offer is made in XSFL_LMDR_CC::Init and found by the view that its config names, so that
    // has to run before the page loads.
    tiers_ = Offer::OfView("XSFL#LMDR");
    SetDesc(tiers_->GetConfig().desc());
    cells_ = CreateCellGroup<RewardRow>(tiers_->GetCount(), "phCell");
    // The lines are made from the cells, which therefore have to exist first.
    lines_ = CreateStarLine<StarLine>(cells_, "phLine");
    Click("btnDo", [this] { GlobalFunc::HandleLink({{"way", 61}}, N("btnDo")); });
  }
  void FlushPanel() override {
    for (auto& cell : cells_) cell->SetData(tiers_->GetData(cell->GetIndex()));
    for (int line = 1; line <= int(lines_.size()); ++line)
      lines_[size_t(line) - 1]->SetData(tiers_->State(line + 1) != LATER);
    N("richKill").ParseRichText(L("XSFL.Tip6", {XSFL_LMDR_CC::Instance->killTimes}), 20);
  }
  double GetLastTime() const override { return EventTime::Today(); }
  std::string FormatTime(const std::string& time) const override { return L("Common.DayLeft", {time}); }

  Offer* tiers_ = nullptr;
  std::vector<Own<RewardRow>> cells_;
  std::vector<Own<StarLine>> lines_;
};
VIEW("XSFL#LMDR", XSFL_LMDR_Page);

// --- goods ---

class XSFL_ZBDH_CC : public BaseProtocol {
  SINGLETON(XSFL_ZBDH_CC)
  void Init() override {
    BaseProtocol::Init();
    // `marks_` describes the goods by the counts left and the muted bits it holds; this class adds
    // the rows and the two requests. The request for muting carries the bits as a whole, not a
    // single row.
    Offer::Config config = marks_.Describe([] { return GetRows("treasureLists"); },
                                           [](int row) { SendProto(XSFLCmd::kGoods.buy, row); },
                                           [](uint32_t muted) { SendProto(XSFLCmd::kGoods.mute, muted); });
    config.desc = [] { return L("XSFL.Tip7"); };
    config.ends = &GetLastTime;
    config.views = {"XSFL#ZBDH"};
    config.remind = "XSFLzbdh";
    goods_ = New<Offer>(std::move(config));
  }

 private:
  void RegisterAllProtocols() override {
    // The full message replaces the muted bits and the counts together, while the one below
    // changes the count of a single row, as after a purchase.
    RegisterProtocol(XSFLCmd::kGoods.all, goods_,
                     [this](int64_t muted, const List<int>& left) { marks_.Set(muted, left); });
    RegisterProtocol(XSFLCmd::kGoods.one, goods_, [this](int row, int left) { marks_.left.Set(row, left); });
  }

  // The rest of today plus the full days that remain of the month. With six merges on day 45 that
  // is 15 days and the rest of today; with fewer merges it is the rest of today.
  static double GetLastTime() {
    const auto& server = *OtherData::Instance;
    return TimeUtil::GetDayLeftTime(GetXSFLDaysLeft(server.GetCombindCount(), server.GetCombineDays()));
  }
  ExchangeMarks marks_;  // by index
  Own<Offer> goods_;
};

class XSFL_ZBDH_Page : public ExchangePage {
  // Limits that last a month use the wording of the base class, and those that end today use the
  // one for a day.
  std::string FormatTime(const std::string& time) const override {
    return AreXSFLGoodsMonthly(OtherData::Instance->GetCombindCount()) ? ExchangePage::FormatTime(time)
                                                                       : L("Common.DayLeft", {time});
  }
};
VIEW("XSFL#ZBDH", XSFL_ZBDH_Page);

class XSFLCtrl : public HandlersCtrl<XSFLCtrl, XSFL_CZHL_CC, XSFL_LMDR_CC, XSFL_ZBDH_CC> {
  SINGLETON(XSFLCtrl)
};
MODULE(XSFLCtrl);
// The window that holds the three pages above; their names begin with its own, before the `#`.
VIEW("XSFL", EventWindow);
