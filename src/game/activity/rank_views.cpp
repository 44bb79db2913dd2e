// Two windows that activities share: a ranking, and the awards of its places.
#include "core/growth.h"
#include "game/activity/api.h"
#include "ui/people/rank_place.h"

// Shows two list windows that activities share: players with their points, and the awards for
// places. A static Show packs its arguments into one table and hands it over under the key
// "param"; OnFlush takes the same table apart to fill list and labels, so a key has to change in
// both places. Other modules reach the windows through the Activity functions provided at the end,
// without knowing the classes.
class ActivityBaseRankView : public DetailView {
 public:
  static void Show(const Value& list, int my_rank, int64_t my_point) {
    OpenFlushByDef("ActRankPoint", 0, "param", {{"list", list}, {"rank", my_rank}, {"point", my_point}});
  }

 private:
  struct Cell : BaseRender {
    void OnFlush() override {
      // The role's own row is found by comparing names.
      ShowRankPlace(*this, int(data["rank"].Int()), data["name"].Str() == RoleData::Instance->GetRoleName());
      N("labName").SetText(data["name"]);
      N("labPoint").SetText(data["point"]);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"activity_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetJumpDirection(ListView::Top);
  }
  void OnFlush(const Value& t, int) override {
    const Value param = t["param"];
    // A flush without "param" changes nothing, so the window keeps the rows and labels it has.
    if (!param) return;
    list_->SetDataList(param["list"]);
    // A rank of 0 or less stands for having no place and gives a tip instead of a number.
    N("labMyRank").SetText(param["rank"].Int() > 0 ? param["rank"].Str() : L("Rank.Tip1"));
    N("labMyPoint").SetText(param["point"]);
  }

  Own<ListView> list_;
};
VIEW("ActRankPoint", ActivityBaseRankView);

class ActivityBaseRankAwardView : public DetailView {
 public:
  static void Show(const std::string& title, const Value& list, const std::string& desc) {
    OpenFlushByDef("ActRankAward", 0, "param", {{"title", title}, {"list", list}, {"desc", desc}});
  }

 private:
  struct Cell : BaseRender {
    void CreateChildCallBack() override { awards = CreateItemListView("phAward"); }
    void OnFlush() override {
      constexpr int kMedals = 3;
      // Of a range only the first place counts: a row for places 4 to 10 lies beyond the three
      // medals, so the next lines give it the text for taking part.
      const int rank = RankRange::Of(data).first;
      ShowRankPlace(*this, rank);
      if (rank < 1 || rank > kMedals) N("labRank").SetText(L("Common.ActivityJoinAward"));
      awards->SetData(data["awards"]);
    }
    Node CreateSelectEffect() override { return {}; }

    Own<ItemListView> awards;
  };

  void InitSkin() override { config_tab = {{"activity_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetJumpDirection(ListView::Top);
  }
  void OnFlush(const Value& t, int) override {
    const Value param = t["param"];
    if (!param) return;
    N("labHead").SetText(param["title"]);
    // Without a list the window gets an empty table, and so no rows.
    list_->SetDataList(param["list"] ? param["list"] : Value::NewTable());
    N("richDesc").ParseRichText(param["desc"], 18);
  }

  Own<ListView> list_;
};
VIEW("ActRankAward", ActivityBaseRankAwardView);

PROVIDE(Activity::ShowRankPoints, ActivityBaseRankView::Show);
PROVIDE(Activity::ShowRankAwards, ActivityBaseRankAwardView::Show);
