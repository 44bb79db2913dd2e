// A week of gifts for returning players: daily ones, others for rebirths and VIP levels, and for days with a recharge. They are richer if
// the role had recharged more before.
#include "core/bit.h"
#include "game/back2/api.h"
#include "game/back2/commands.h"
#include "game/chongzhi/api.h"
#include "ui/handlers.h"
#include "ui/item/item_cell_holders.h"
#include "ui/reward/event_pages.h"
#include "ui/runtime/other_data.h"

using enum REWARD_STATE;

// The gift of the day, and also the clock of the whole event: the other pages take their remaining
// time from GetLastTime here. The server sends the start, from which the day and the end are
// worked out.
class Back2BigGiftCC : public BaseProtocol {
  SINGLETON(Back2BigGiftCC)
  void Init() override {
    BaseProtocol::Init();
    // The offer has a single row, whose awards are looked up for the current day at each call, so
    // row 1 becomes the next day's gift without a new offer. A day without awards in the config
    // shows as LATER.
    gift_ = New<Offer>(Offer::Config{.rows =
                                         [this] {
                                           return Value::List({{{"awards", GetCfg()}}});
                                         },
                                     .state = [this](int) { return flag_      ? GOT
                                                                   : GetCfg() ? ABLE
                                                                              : LATER; },
                                     .claim = [this](int) { SendProto(Back2Cmd::kClaimGift); },
                                     .title = [this](int) { return L("Back2.Day", {GetDay()}); },
                                     .desc = [] { return L("Back2.BigGift"); },
                                     .ends = ON(GetLastTime),
                                     .views = {"Back2#BigGift"},
                                     .remind = "Back2BigGift"});
  }

  // Seconds left, cut off at 0; before the start is known endTime_ is 0, which gives 0 as well.
  double GetLastTime() const { return std::max(endTime_ - GetServerTime(), 0.); }
  // Counts as running until the server has told the start, so that IsDone can't be true too early.
  bool IsDuration() const { return !endTime_ || GetDay() <= GetMostDays(); }
  // A claimed gift isn't enough during the week, as the next day brings another.
  bool IsDone() const { return !IsDuration() && flag_; }

 private:
  void RegisterAllProtocols() override {
    // The times and the flag must be stored before the offer and the conditions are told, since
    // those read them. A later message may move the start, and the end is worked out anew each
    // time.
    RegisterProtocol(Back2Cmd::kGift, [this](int64_t begun, bool is_claimed) {
      back2OpenTime_ = double(begun);
      endTime_ = back2OpenTime_ + GetMostDays() * 86400;
      flag_ = is_claimed;
      gift_->OnChange();
      for (const char* type : {"OldPlayer2_Duration", "OldPlayer2_BigGift"}) CheckCondType(type);
      // The end comes by the clock, so something has to look for it while the client stays logged
      // in. The test of watch_ keeps a repeated message from starting a second quest, and a week
      // already over needs none.
      if (!watch_ && endTime_ >= GetServerTime()) watch_ = AddRunQuest(ON(LookForEnd), 5);
    });
  }

  static int GetMostDays() { return int(Cfg("VolverBigGiftsConfig")["persistDay"].Int()); }
  // Days count from 1 and are rounded up: 1 second after the start is day 1, 86400 seconds still
  // are, and 86401 make day 2. At exactly the start it would be 0, for which the server's early
  // start makes up.
  int GetDay() const { return int(std::ceil((GetServerTime() - back2OpenTime_) / 86400)); }
  Value GetCfg() const { return Cfg("VolverBigGiftsConfig")["everyAwards"][GetDay()]; }
  // The second of the end itself still belongs to the event, in line with IsDuration: with 7 days,
  // GetDay is still 7 at 7 * 86400 seconds. After it the quest stops and the conditions are
  // checked again.
  void LookForEnd() {
    if (endTime_ >= GetServerTime()) return;
    CancelQuest(watch_);
    for (const char* type : {"OldPlayer2_Duration", "OldPlayer2_BigGift"}) CheckCondType(type);
  }

  double back2OpenTime_ = 0, endTime_ = 0;  // 0: not known yet
  bool flag_ = false;                       // today's was claimed
  int watch_ = 0;
  Own<Offer> gift_;
};
PROVIDE(Back2BigGift::IsDone, Back2BigGiftCC::IsDone);
PROVIDE(Back2BigGift::IsDuration, Back2BigGiftCC::IsDuration);

// Awards for a level that the role reaches.
class Back2LineCC : public BaseProtocol {
 public:
  // All that tells the subclasses apart: their messages, the names of config fields, the role
  // attribute to watch, and the names of the view, reminder, condition and text.
  struct Line {
    Back2Cmd::LevelCommands commands;
    const char *table, *list, *need;  // lists by recharged diamonds, and a row's level field
    OBJ_ATTR::Key level;
    const char *view, *remind, *done, *title;
  };
  void Init() override {
    BaseProtocol::Init();
    rows_ = New<Offer>(Offer::Config{
        .rows = ON(GetCfg),
        .state =
            [this](int row) {
              const Offer::Progress level = GetProgress(row);
              // The index comes from the config and not from the row's place in the list, because
              // GetCfg may leave rows out. Claims and flags go by this index.
              const int index = int(GetCfg()[row]["index"].Int());
              // HasBit counts bits from 1, hence the + 1: index 1 asks for the second bit. Flags
              // of 0b1110 thus mean that indexes 1, 2 and 3 were claimed.
              return HasBit(flags_, index + 1) ? GOT : level.have >= level.need ? ABLE : LATER;
            },
        .claim = [this](int row) { SendProto(line_.commands.claim, GetCfg()[row]["index"].Int()); },
        .title = [this](int row) { return L(line_.title, {GetProgress(row).need}); },
        .progress = ON(GetProgress),
        .desc = [this] { return L(std::string(line_.title) + "Desc"); },
        .ends = [] { return Back2BigGiftCC::Instance->GetLastTime(); },
        .views = {line_.view},
        .remind = line_.remind});
    // Reaching a level brings no message of this event, so the attribute itself has to trigger the
    // refresh.
    OnRoleAttr({line_.level}, ON(OnChange));
  }
  bool IsDone() const { return rows_->IsDone(); }
  void OnChange() {
    rows_->OnChange();
    CheckCondType(line_.done);
  }

 protected:
  explicit Back2LineCC(Line line) : line_(line) {}
  void RegisterAllProtocols() override {
    // Each message carries the flags of all rows and replaces the old ones.
    RegisterProtocol(line_.commands.claimed, [this](int64_t claimed) {
      flags_ = uint32_t(claimed);
      OnChange();
    });
  }

 private:
  // Defined after Back2LevelCC, as it reads that class's historyCharge and needs the complete
  // type.
  Value GetCfg() const;
  // The needed level is read just as in the realm's ClaimLevel, so both ends agree on when a row
  // is reached.
  Offer::Progress GetProgress(int row) const {
    return {RoleData::Instance->GetAttr(line_.level), GetCfg()[row][line_.need].Int(1)};
  }

  const Line line_;
  uint32_t flags_ = 0;  // bit i: the row with index i was claimed
  Own<Offer> rows_;
};

class Back2VipCC : public Back2LineCC {
  SINGLETON(Back2VipCC)
  Back2VipCC()
      : Back2LineCC({.commands = Back2Cmd::kVips,
                     .table = "VolverVipConfig",
                     .list = "reachVipAwards",
                     .need = "vipLv",
                     .level = OBJ_ATTR::ACTOR_VIP_GRADE,
                     .view = "Back2#Vip",
                     .remind = "Back2Vip",
                     .done = "OldPlayer2_Vip",
                     .title = "Back2.Vip"}) {}
  // Declared again so that PROVIDE names a member of this class; a pointer to the inherited one
  // would have the type of a Back2LineCC member.
  bool IsDone() const { return Back2LineCC::IsDone(); }
};
PROVIDE(Back2Vip::IsDone, Back2VipCC::IsDone);

// Beside its own rows it keeps the amount recharged earlier, by which the lists of both subclasses
// are chosen and a returning player is recognized.
class Back2LevelCC : public Back2LineCC {
  SINGLETON(Back2LevelCC)
  Back2LevelCC()
      : Back2LineCC({.commands = Back2Cmd::kLevels,
                     .table = "LevelVolverConfig",
                     .list = "zsLvAwards",
                     .need = "zsLv",
                     .level = OBJ_ATTR::ACTOR_CIRCLE,
                     .view = "Back2#Level",
                     .remind = "Back2Level",
                     .done = "OldPlayer2_Level",
                     .title = "Back2.Level"}) {}
  int64_t historyCharge = 0;  // before the role came back, in diamonds
  bool IsOldPlayer() const { return historyCharge > 0; }
  bool IsDone() const { return Back2LineCC::IsDone(); }

 protected:
  void RegisterAllProtocols() override {
    // The base registers the message with the claimed flags; without this call they would not
    // arrive.
    Back2LineCC::RegisterAllProtocols();
    // The amount selects the rows of the VIP page too, so that page has to be refreshed along with
    // this one.
    RegisterProtocol(Back2Cmd::kHistory, [this](int64_t diamonds) {
      historyCharge = diamonds;
      CheckCondType("OldPlayerBack_2");
      OnChange();
      Back2VipCC::Instance->OnChange();
    });
  }
};
PROVIDE(Back2Level::IsDone, Back2LevelCC::IsDone);
PROVIDE(Back2Level::IsOldPlayer, Back2LevelCC::IsOldPlayer);

// The rows for what was recharged before, as far as they show at this VIP level.
Value Back2LineCC::GetCfg() const {
  Value reached, shown = Value::NewTable();
  // The last tier within the amount wins, so the table must be in rising order of volverPay. With
  // a tier at 10000, an amount of 9999 still gets the one before it. If none fits, the list stays
  // empty.
  for (const Value& tier : Cfg(line_.table))
    if (tier["volverPay"].Int() <= Back2LevelCC::Instance->historyCharge) reached = tier[line_.list];
  // Rows for high VIP levels stay hidden until the role's own level reaches their showVipLv, which
  // also lets the page be done without them.
  for (const Value& row : reached)
    if (row["showVipLv"].Int() <= RoleData::Instance->GetVipLevel()) shown.Push(row);
  return shown;
}

class Back2ChargeCC : public BaseProtocol {
  SINGLETON(Back2ChargeCC)
  void Init() override {
    BaseProtocol::Init();
    days_ = New<Offer>(
        Offer::Config{.rows = &GetCfg,
                      .state = ON(GetState),
                      .claim = [this](int row) { SendProto(Back2Cmd::kClaimDay, GetDay(row)); },
                      .title = [](int row) { return L("CombineServer.Tip3", {GetDay(row)}); },
                      .desc = [] { return L("Back2.Charge", {GlobalFunc::GetRmbValue(GetNeed())}); },
                      .ends = [] { return Back2BigGiftCC::Instance->GetLastTime(); },
                      .views = {"Back2#Charge"},
                      .remind = "Back2Charge"});
    // GetState depends on today's recharge, which changes without a message of this event.
    Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, [this] { days_->OnChange(); });
  }
  bool IsDone() const { return days_->IsDone(); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(Back2Cmd::kCharged, [this](const List<int>& claimed) {
      flags_ = claimed;
      days_->OnChange();
      CheckCondType("OldPlayer2_Charge");
    });
  }

  static Value GetCfg() {
    const Value row = CombineRow(GlobalTable("VolverLianChongCfg")["awardLists"]);
    return row ? row["allDay"] : Value::NewTable();
  }
  // Turns a row into its day number, which the claim message and flags_ go by.
  static int GetDay(int row) { return int(GetCfg()[row]["nDay"].Int()); }
  static int64_t GetNeed() { return GlobalTable("VolverLianChongCfg")["needZs"].Int(); }
  // Take flags of {1, 0}, so two days counted: day 1 is GOT and day 2 ABLE. Day 3 is NOT while
  // today's recharge is below the need; once it is enough, today is among the counted days and day
  // 3 has to wait, so it is LATER, as day 4 is in either case.
  REWARD_STATE GetState(int row) const {
    const int day = GetDay(row), counted = int(flags_.Count());
    // The day may lie past the end of the list, where the flag reads as 0.
    if (flags_[day]) return GOT;
    if (day <= counted) return ABLE;
    return day == counted + 1 && Chongzhi::GetTodayCharge() < GetNeed() ? NOT : LATER;
  }

  List<int> flags_;  // of each day on which enough was recharged; 1: claimed
  Own<Offer> days_;
};
PROVIDE(Back2Charge::IsDone, Back2ChargeCC::IsDone);

class Back2Ctrl : public HandlersCtrl<Back2Ctrl, Back2BigGiftCC, Back2VipCC, Back2LevelCC, Back2ChargeCC> {
  SINGLETON(Back2Ctrl)
};
MODULE(Back2Ctrl);

VIEW("Back2", EventWindow);
VIEW("Back2#Level Back2#Vip Back2#Charge", RewardPage);

class Back2BigGiftPage : public BoxPage {
  void InitSkin() override { config_tab = {{"back2_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    // The base comes first, so that the page is loaded before the list is put into it.
    BoxPage::LoadCallBack(index, loaded_times);
    gifts_ = CreateItemListView("phGifts", ClassOf<ItemCellName>());
    gifts_->SetCenter(true, 40);
  }
  void FlushPanel() override {
    BoxPage::FlushPanel();
    // Row 1 is the gift's single row, and its awards are those of the current day.
    gifts_->SetData(offer->GetAwards(1));
  }
  Own<ItemListView> gifts_;
};
VIEW("Back2#BigGift", Back2BigGiftPage);
