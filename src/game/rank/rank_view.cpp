// The window of the rankings: a page for each, with the player's own place, and the title that the first one earns.
#include "game/equipment/api.h"
#include "game/office/api.h"
#include "game/rank/rank_cc.h"
#include "game/shen_wei/api.h"
#include "ui/api.h"
#include "ui/people/person_row.h"
#include "ui/people/rank_place.h"
#include "ui/widget/role_display.h"

class RankView : public BigWindow {
  void InitTabbarData() override {
    tabbarOnScroll = true;
    InitPagesDef();
  }
};
VIEW("Rank", RankView);

// One page for each ranking, told apart by type_. It draws from what RankCC has stored and draws
// again when an event says that newer data is in.
class RankPage : public SubView {
  struct Cell : PersonRow {
    void OnFlush() override {
      PersonRow::OnFlush();
      if (!person) return;
      // The cast relies on RankCC::OnList, which fills the lists with RankVo alone.
      const RankVo& who = static_cast<RankVo&>(*person);
      ShowRankPlace(*this, who.rank, who.IsMe());
      N("richType").ParseRichText(GetValueText(who), 20);
    }

    static std::string GetValueText(const RankVo& who) {
      const int value = int(who.value);
      // The same number means different things by type: a pet's value is an index into the level
      // table, a wing's is turned into its stage, while the level rankings ignore it and write the
      // person's level.
      switch (who.type) {
        case RankCC::Level:
        case RankCC::ZS:
        case RankCC::FS:
        case RankCC::DS:
          return (who.yuanShen
                      ? "{image;" + ResPath::GetScene("ys_zjm_" + std::to_string(who.yuanShen)) + ";33,20}"
                      : "") +
                 who.LevelText();
        case RankCC::Pet: return L("Rank.Tip3", {Cfg("BattlePetCfg")["allLev"][value]["nLevel"].Int(1)});
        case RankCC::Wing: return L("Rank.Tip2", {GlobalFunc::GetStageStar(value).stage});
        case RankCC::ShenWei:
          // Without a module that answers the port, the bare number is shown.
          return ShenWei::GetNameByLevel.HasAnswer() ? ShenWei::GetNameByLevel(value) : std::to_string(value);
        case RankCC::Office: return Office::GetName(value);
        case RankCC::QiangHua: return Qianghua::FormatLevStr(value);
        default: return std::to_string(value);
      }
    }
  };

  void InitSkin() override { config_tab = {{"rank_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), [this](int place) {
      using namespace ROLE_ENUM_TYPE;
      static_cast<Cell*>(list_->GetItemAt(place))
          ->OpenMenu({Equip, Private, AddFriend, DelFriend, AddBlack, DelBlack}, {}, PersonMenu::Four);
    });
    list_->SetItemsInterval(4);
    // Types start at 0 and the rows at 1, so Level (0) reads row 1 and ShenWei (5) row 6.
    const Value row = Cfg("RankTitleConfig")[type_ + 1];
    const int id = int(row["fisrtTitleId"].Int());
    role_ = New<RoleDisplay>(this, "phRole");
    title_ = New<Title>();
    PutAt("ph_title", title_->GetView());
    title_->SetTitleId(id);
    N("grpTitle").SetVisible(id > 0);
    std::string desc = row["desc"].Str();
    if (type_ == RankCC::ShenWei) {
      desc += L("Rank.First3");
      // The first place starts a new line; the second and third follow on it, four spaces apart.
      for (int place = 1; place <= 3; ++place)
        desc += (place > 1 ? "    " : "\n") +
                L("Rank.Tip4", {ResPath::GetRank("sw_icon_2"), GlobalFunc::GetChinese(place),
                                ShenWei::GetWeiShiRate(place)});
    }
    N("richDesc").ParseRichText(desc, 18);
    N("labType").SetText(L("Rank.Column." + std::to_string(type_)));
    Bind(RankCC::EventUpdateMy, ON(FlushPanel));
    // The event doesn't say which ranking has changed, so an open page also flushes for another
    // one's answer. A closed page can skip it, because ShowIndexCallBack flushes when it is shown.
    Bind(RankCC::EventUpdateRank, [this] {
      if (IsOpen()) FlushPanel(), list_->JumpToTop();
    });
  }
  void ShowIndexCallBack(int) override {
    constexpr double kFresh = 10;  // seconds
    // Starts at 0, so the first showing asks. After a query at second 100, showings up to second
    // 110 use the stored answer.
    if (next_query_ < NOW_TIME) {
      next_query_ = NOW_TIME + kFresh;
      cc_->SendQuery(type_);
      cc_->SendQueryMy(type_);
    }
    // Draws the stored data now; the answer to the query above comes later and flushes again
    // through the events.
    FlushPanel();
    list_->JumpToTop();
  }
  void FlushPanel() override {
    const int place = cc_->GetMyRank(type_);
    N("labMy").SetText(place ? std::to_string(place) : L("Rank.Tip1"));
    const auto& all = cc_->GetRank(type_);
    list_->SetDataList(all);
    // With an empty list there is no front entry to read, so a default look and an empty name are
    // shown.
    role_->Show(all.empty() ? RoleLook() : RoleLook::OfClass(all.front()->prof, all.front()->sex));
    N("labFirst").SetText(all.empty() ? "" : all.front()->name);
  }

  RankCC* cc_ = RankCC::Instance;
  const int type_ = view_def->type;
  double next_query_ = 0;
  Own<ListView> list_;
  Own<Title> title_;
  Own<RoleDisplay> role_;
};
VIEW("Rank#ZS Rank#FS Rank#DS Rank#Level Rank#QiangHua Rank#Wing Rank#ShenWei Rank#Office Rank#Pet",
     RankPage);
