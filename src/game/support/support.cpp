// The support rankings: four rankings by deeds during the event, with titles for the best players. The first one counts donated diamonds.
#include "game/support/commands.h"
#include "game/support/types.h"
#include "ui/buy/buy_count.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/people/rank_place.h"
#include "ui/widget/cell_group.h"
#include "ui/widget/title.h"
#include "ui/window/big_window.h"

// Keeps the latest ranking of each type as the server sent it and turns ranks into the gains shown
// in the second column. Pages ask with SendQuery and read with GetDataByPage once EventUpdate
// fires.
class SupportCC : public BaseProtocol {
  SINGLETON(SupportCC)

  struct Entry {
    int rank = 0;  // 0: not ranked
    std::string name;
    int64_t value1 = 0;
    std::string value2;  // the second column; "": nothing
  };
  struct Ranking {
    std::vector<Entry> list;
    Entry mine;
  };
  static inline const Event<> EventUpdate{"SupportCC.EventUpdate"};

  void SendSupport(int64_t diamonds) { SendProto(SupportCmd::kGive, diamonds); }
  void SendQuery(int type) { SendProto(SupportCmd::kAsk, type); }
  // A type that was never received yields an empty ranking with rank 0, so a page can draw before
  // its answer arrives. The reference stays valid, but its contents change with the next answer.
  const Ranking& GetDataByPage(int type) { return dataList_[type]; }

 private:
  void RegisterAllProtocols() override { RegisterProtocol(SupportCmd::kRanking, ON(OnRanking)); }

  // For diamonds the gain is the extra loot, such as "5%"; for the other types it is the title's
  // name, or empty when the title is not won.
  static std::string GetGain(int type, const Entry& who) {
    if (type == SupportRanking::ZS) return std::to_string(SupportRanking::GetMoreLoot(who.rank)) + "%";
    const bool has_title = SupportRanking::WinsTitle(type, who.value1, who.rank);
    return has_title ? Cfg("SponsorCfg")["titleList"][type][1].Str() : "";
  }
  void OnRanking(int type, int own, const List<SupportCmd::Ranked>& all) {
    const std::string me = RoleData::Instance->GetRoleName();
    // Stands for a role that is not in the list: rank 0 with the amount the server sent apart.
    Ranking ranking{.mine = {.name = me, .value1 = own}};
    for (const auto& [name, value] : all) {
      // The message carries no ranks. They follow from the order, best first, so the first entry
      // gets 0 + 1 = 1.
      Entry who{.rank = int(ranking.list.size()) + 1, .name = name, .value1 = value};
      who.value2 = GetGain(type, who);
      // The gain must be set before this copy, and the copy made before the entry is moved away.
      // Only the first entry with the role's name is taken.
      if (!ranking.mine.rank && who.name == me) ranking.mine = who;
      ranking.list.push_back(std::move(who));
    }
    // Stored before the event, since its listeners read the data at once.
    dataList_[type] = std::move(ranking);
    DispatchEvent(EventUpdate);
  }

  std::map<int, Ranking> dataList_;
};

class SupportCtrl : public HandlersCtrl<SupportCtrl, SupportCC> {
  SINGLETON(SupportCtrl)
};
MODULE(SupportCtrl);

VIEW("Support", BigWindow);

// One class serves all four pages; type_ picks the ranking, the texts and the title.
class SupportBasePage : public SubView {
  // Hides the amounts of other players, except next to the player's own rank.
  struct SupportRender : BaseRender {
    void OnFlush() override {
      const auto who = data["who"].As<SupportCC::Entry>();
      if (!who) return;
      const int mine = int(data["mine"].Int());
      // With the own rank 3, the amounts at ranks 2, 3 and 4 show. An unranked role has no
      // neighbours and sees only its own amount.
      const bool is_near = mine && std::abs(who->rank - mine) <= 1, is_mine = bool(data["is_mine"]);
      ShowRankPlace(*this, who->rank, is_mine);
      if (!who->rank) N("labRank").SetText(L("Support.NoRank")).SetColor(COLOR3B::RED);
      // Sets the colour back, so that a cell once drawn as unranked does not stay red.
      if (who->rank) N("labRank").SetColor(COLOR3B::WHITE_1);
      N("labName").SetText(who->name);
      N("lab1").SetText(is_near || is_mine ? std::to_string(who->value1) : "****");
      N("lab2").SetText(who->value2.empty() ? L("Common.No") : who->value2);
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"support_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    const Value cfg = Cfg("SponsorCfg"), columns = Language("Support")["Columns"][type_];
    list_ = CreateListView("phList", "phCell", ClassOf<SupportRender>());
    list_->SetJumpDirection(ListView::Top);
    mine_ = CreateCell<SupportRender>("phMine", "phCell");
    for (int column : {1, 2}) N({"labTitle", column}).SetText(columns[column]);
    N("richDesc").ParseRichText(cfg["descList"][type_].Str(), 18);
    N("richCond").ParseRichText(cfg["titleList"][type_][2].Str(), 18);
    title_ = New<Title>();
    PutAt("ph_title", title_->GetView());
    title_->SetTitleId(int(cfg["SpoTitleId"][type_].Int()));
    // Only diamonds are donated by hand; the other rankings count deeds.
    N("btnZS").SetVisible(type_ == SupportRanking::ZS);
    Click("btnZS", [] { OpenViewByDef("SupportZS"); });
    Bind(SupportCC::EventUpdate, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    // The page first shows what is already known; the answer then fires EventUpdate, which flushes
    // it again.
    cc_->SendQuery(type_);
    FlushPanel();
  }
  void FlushPanel() override {
    const auto& ranking = cc_->GetDataByPage(type_);
    const auto row = [&](const SupportCC::Entry& who, bool is_mine) {
      // Each row gets its own copy of the entry, because the next answer replaces the ranking it
      // came from.
      return Value{{"who", std::make_shared<SupportCC::Entry>(who)},
                   {"mine", ranking.mine.rank},
                   {"is_mine", is_mine}};
    };
    std::vector<Value> rows;
    // Ranks in the list start at 1, so an unranked role with rank 0 marks no row as its own.
    for (const auto& who : ranking.list) rows.push_back(row(who, who.rank == ranking.mine.rank));
    list_->SetDataList(rows);
    mine_->SetData(row(ranking.mine, true));
  }

  SupportCC* cc_ = SupportCC::Instance;
  const int type_ = view_def->index;
  Own<ListView> list_;
  Own<SupportRender> mine_;
  Own<Title> title_;
};
// The index of a page is used as its SupportRanking::Type, so the pages must keep the order of
// that enum.
VIEW("Support#ZS Support#Back Support#Kill Support#Dream", SupportBasePage);

class SupportZSWin : public PopupView {
  static int64_t GetLeast() { return Cfg("SponsorCfg")["minNum"].Int(); }
  // Never below the minimum, so the range of the counter is not empty: with 3 diamonds and a
  // minimum of 10 it offers 10, and OnSure then refuses.
  static int64_t GetMost() { return std::max(RoleData::Instance->GetAllDiamond(), GetLeast()); }

  void InitSkin() override { config_tab = {{"support_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    N("richDesc").ParseRichText(L("Support.Least", {GetLeast()}), 20);
    // The upper limit is passed as a function because the diamonds can change while the window is
    // open; the minimum is read once.
    count_ = New<BuyCount>(
        this,
        BuyCount::Config{.most = &GetMost, .show = [](int64_t) {}, .buy = ON(OnSure), .least = GetLeast()});
    count_->Set(GetLeast());
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND}, ON(FlushPanel));
  }
  void FlushPanel() override {
    N("richMine")
        .ParseRichText(L("Common.Have", {L("Common.Diamond"), RoleData::Instance->GetAllDiamond()}), 20);
    count_->Step(0);
  }
  void OnSure(int64_t diamonds) {
    // Spares a useless request. The local server checks the minimum and takes the diamonds itself.
    if (RoleData::Instance->GetAllDiamond() < diamonds) return ErrorRemind(L("Common.NotEnoughZS"));
    Cost::OfDiamonds(diamonds).Send([&] {
      SupportCC::Instance->SendSupport(diamonds);
      CloseHelper();
    });
  }

  Own<BuyCount> count_;
};
VIEW("SupportZS", SupportZSWin);
