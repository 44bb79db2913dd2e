// The bosses of a formation, which chapters of god weapons have as a task: the defeated ones, and the next one.
#include "game/boss/api.h"
#include "game/scene/api.h"
#include "game/wake/wake_cc.h"

// Draws itself from the god weapon line on each flush. The tabs choose a formation, ShowFormation
// fills one cell for each of its bosses, and the line's EventList brings both up to date after a
// kill.
class FormationView : public PopupView {
  enum { First = 2 };  // the number of the first tab

  static WakeLine* GetLine() { return WakeLine::Find(ViewKey("GodWeaponWake")); }

  // Formations before the current one count as beaten, the current one only when its kills reach
  // the length of its bossList. With formation 2 current and two bosses in it, done 1 gives false
  // and done 2 gives true.
  static bool IsBroken(int number) {
    const auto now = GetLine()->GetCurrFormation();
    const size_t bosses = GetLine()->GetFormationCfg(number)["bossList"].Count();
    return number < now.number || (number == now.number && now.done >= int64_t(bosses));
  }

  // Cells count from 1, so the first tab is formation 1 + 2 - 1 = 2.
  struct TabCell : BaseRender {
    void OnFlush() override {
      const int number = index + First - 1;
      const bool is_open = number <= GetLine()->GetCurrFormation().number;
      N("labName").SetText(GetLine()->GetFormationName(number));
      // Beaten is asked first because a beaten formation is open as well. Only the first tab waits
      // for quests; a later one names the formation before it.
      N("labState")
          .SetText(IsBroken(number)  ? L("Wake.Beaten")
                   : is_open         ? L("Wake.Open")
                   : number == First ? L("Wake.Quests")
                                     : L("Wake.AfterFormation", {GetLine()->GetFormationName(number - 1)}))
          .SetColor(GlobalFunc::GetColor3B(is_open));
    }
  };

  struct BossCell : BaseRender {
    Own<ModelAnimate> model;

    void CreateChildCallBack() override {
      model = CreateModel("phModel", ResPath::GetMonsterAnimPath);
      N("imgDone").SetLocalZOrder(100);
    }
    void OnFlush() override {
      const Value cfg = Boss::GetMosterCfg(int(data["id"].Int()));
      // With one boss beaten, cell 1 is done, cell 2 is next and cell 3 gets an empty label.
      const bool is_done = index <= data["done"].Int(), is_next = index == data["done"].Int() + 1;
      model->Show(int(cfg["modelid"].Int()));
      N("labName").SetText(L("Wake.BossName", {cfg["name"], cfg["level"]}));
      N("imgDone").SetVisible(is_done);
      N("labState")
          .SetText(is_done   ? L("Wake.Beaten")
                   : is_next ? L("Wake.Next")
                             : "")
          .SetColor(COLOR3B::GREEN);
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"wake_base_skin", 3}}; }
  void LoadCallBack(int, int) override {
    // Cells of an earlier load must go: ShowFormation creates only those that bosses_ lacks, so it
    // would add none to the new layout.
    bosses_.clear();
    tabs_ = CreateListView(
        "phTabList", "phTabCell", ClassOf<TabCell>(), [this](int tab) { ShowFormation(tab + First - 1); },
        ScrollDir::Horizontal);
    // Returning false keeps the selection where it is, so a later formation can't be shown.
    tabs_->SetSelectCheckCallBack([](int tab, const Value&) {
      const bool is_open = tab + First - 1 <= GetLine()->GetCurrFormation().number;
      if (!is_open) ErrorRemind(L("Wake.IsLater"));
      return is_open;
    });
    Click("btnDo", [] { GetLine()->SendChallenge(); });
    Bind(GetLine(), WakeLine::EventList, ON(FlushPanel));
    Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, [this] { CloseHelper(); });
  }
  void FlushPanel() override {
    const int number = GetLine()->GetCurrFormation().number;
    tabs_->SetDataList(GetLine()->GetTable()["allLaws"]);
    // Formation 3 selects tab 2. Without a formation the number is 0 and no tab is selected.
    if (number >= First) tabs_->ChangeToIndex(number - First + 1);
    ShowFormation(number);
  }

  // Cells are added but not removed here: after a formation of three bosses, one of two hides the
  // third cell.
  void ShowFormation(int number) {
    const auto now = GetLine()->GetCurrFormation();
    // If the chapter has no formation, the list stays empty, which hides all cells and shows
    // labNone.
    const Value cfg = now.number ? GetLine()->GetFormationCfg(number) : Value(), list = cfg["bossList"];
    const Placeholder& at = Ph("phPos");
    while (bosses_.size() < list.Count())
      bosses_.push_back(CreateCell<BossCell>("phPos", "phCell", int(bosses_.size()) + 1));
    for (size_t i = 0; i < bosses_.size(); ++i) {
      const int64_t place = int64_t(i) + 1;
      bosses_[i]->SetVisible(i < list.Count());
      if (i >= list.Count()) continue;
      const Value offset = cfg["bossPos"][place];
      bosses_[i]->SetPosition(at.x + float(offset[1].Num()), at.y + float(offset[2].Num()));
      // An earlier formation passes its full count, so that each of its bosses is marked as
      // beaten.
      bosses_[i]->SetData(
          {{"id", list[place]}, {"done", number < now.number ? int64_t(list.Count()) : now.done}});
    }
    N("labNone").SetVisible(list.Empty());
  }

  Own<ListView> tabs_;
  std::vector<Own<BossCell>> bosses_;
};
VIEW("Formation", FormationView);
