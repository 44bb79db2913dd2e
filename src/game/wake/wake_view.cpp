// The window of each line: its chapters, and the tasks of the current one, or its award once they are done.
#include "game/popup/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/tip/api.h"
#include "game/wake/wake_cc.h"
#include "ui/widget/common_action.h"
#include "ui/widget/stage_place.h"

// One class serves the windows of all three lines; which line it shows follows from the view it
// was opened as. FlushPanel rebuilds tabs, rows and target from the line, and OnUpdate delays that
// only for the slide at the end of a chapter.
class WakeView : public ActWindow5 {
  // A row of the task list. Its data names only the line; the task is found by the row's index,
  // which is also the number sent with a claim.
  struct Cell : BaseRender {
    WakeLine* line = nullptr;
    WakeLine::Task task;
    Own<ItemCell> item;

    void CreateChildCallBack() override {
      item = CreateItemCell("phItem");
      Click("btnDo", ON(Do));
    }
    void OnFlush() override {
      line = WakeLine::Find(ViewKey(data["line"].Str()));
      const auto tasks = line->GetTasks();
      // A row without a task, as when the list got shorter, keeps what it showed.
      if (size_t(index) > tasks.size()) return;
      task = tasks[size_t(index - 1)];
      const bool is_open = line->IsChapterOpen(line->GetChapter());
      N("richDesc").ParseRichText(line->GetDesc(task), 20);
      item->SetData(ItemData::GetSexAwards2(task.cfg["awards"])[1]);
      N("imgDone").SetVisible(task.got);
      // Of the mark, the label and the button just one is visible: claimed, chapter still closed,
      // or something to do.
      N("labNo").SetVisible(!task.got && !is_open);
      N("btnDo").SetVisible(!task.got && is_open);
      SetBtn("btnDo", L(task.IsEnough() ? "Wake.Take" : "Wake.Go"), true, task.IsEnough());
    }
    // Uses the task as of the last flush, so the click does what the button says.
    void Do() {
      if (task.IsEnough()) return line->SendGetAward(index);
      GlobalFunc::HandleLink(line->GetLink(task), N("btnDo"));
    }
    Node CreateSelectEffect() override { return {}; }
  };

  struct TabCell : BaseRender {
    void OnFlush() override {
      const WakeLine& line = *WakeLine::Find(ViewKey(data["line"].Str()));
      const int chapter = int(data["chapter"].Int()), now = line.GetChapter();
      // Chapters before the current one are done, later ones are closed, and the current one
      // depends on the quests.
      const bool is_open = chapter < now || (chapter == now && line.IsChapterOpen(now));
      N("labName").SetText(L("Wake.Chapter", {GlobalFunc::GetChinese(chapter)}));
      // With chapter 2 current, tab 1 reads as done and tab 3 waits for chapter 2. Tab 2 is open
      // or shows the finished and the needed quests.
      N("labState")
          .SetText(is_open ? L(chapter < now ? "Wake.Done" : "Wake.Open")
                   : chapter > now
                       ? L("Wake.After", {GlobalFunc::GetChinese(chapter - 1)})
                       : L("Wake.AfterQuests", {Quest::finishCount(), data["cfg"]["finishCount"]}))
          .SetColor(GlobalFunc::GetColor3B(is_open));
      // Has to stay behind the texts, which every line needs; only the icon is left out.
      if (!line.GetKind().shows_awards) return;
      const Value award = ItemData::GetSexAwards2(data["cfg"]["awards"])[1];
      N("imgIcon").SetImage(ResPath::GetItem(ItemData::GetItemConfig(int(award["id"].Int()))->icon));
    }
  };

  void InitSkin() override {
    ActWindow5::InitSkin();
    // Goes before the last skin, which must remain last. The base class has to fill the list
    // first, as end() - 1 needs an entry.
    config_tab.insert(config_tab.end() - 1, Skin{"wake_base_skin", 1});
  }

  void LoadCallBack(int index, int loaded_times) override {
    ActWindow5::LoadCallBack(index, loaded_times);
    // Needed by everything below, including the callbacks.
    line_ = WakeLine::Find(GetViewDef());
    tabs_ = CreateListView("phTabList", "phTabCell", ClassOf<TabCell>(), {}, ScrollDir::Horizontal);
    // Refusing each click keeps the current chapter selected; the click only gives a reason.
    tabs_->SetSelectCheckCallBack([this](int, const Value& tab) {
      OnClickTab(tab);
      return false;
    });
    const float width = float(line_->GetTabs().Count()) * Ph("phTabCell").w;
    // A row of tabs narrower than the list is centred. Lines that show awards in their tabs keep
    // it at the left.
    if (!line_->GetKind().shows_awards && width < Ph("phTabList").w) tabs_->SetCenter(true);
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    target_ = CreateItemCell("phTarget");
    constexpr float kIcon = 144;
    StagePlace(N("imgDisplay").As()).Light({0, -kIcon / 2, 0, kIcon});
    CommonAction::ShowJumpAction(N("imgDisplay"), 8);
    // The award is looked up at the click, because the chapter can change while the window is
    // open.
    Click("imgDisplay",
          [this] { TipApi::OpenWith(ItemData::ToItem(GetAward()["id"]), EquipTip::FROM_NORMAL, {}); });
    Click("btnDo", [this] { line_->SendGetAward(0); });
    Click("grpSkill", [this] {
      const Value weapon = line_->GetChapterCfg(line_->GetChapter())["weaponId"];
      OpenFlushByDef(line_->GetKind().suit, 0, "param", {{"index", weapon}, {"justShow", true}});
    });
    Bind(line_, WakeLine::EventList, ON(OnUpdate));
    Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, [this] { CloseHelper(); });
  }
  void ShowIndexCallBack(int) override {
    // Without this the exchange in FlushPanel would find the same task as before and not scroll.
    first_ready_ = 0;  // scrolls to it again
    FlushPanel();
    // Comes after FlushPanel, which fills the tabs and selects the current one.
    tabs_->SetSelectItemToLeft(tabs_->GetSelectIndex());
  }

  Value GetAward() const {  // of the current chapter
    return ItemData::GetSexAwards2(line_->GetChapterCfg(line_->GetChapter())["awards"])[1];
  }
  // All three are needed: IsChapterDone is also true for an empty list, and past the last chapter
  // there is no row to take an award from.
  bool IsFinished() const {
    return line_->GetChapterCfg(line_->GetChapter()) && line_->IsChapterOpen(line_->GetChapter()) &&
           line_->IsChapterDone();
  }

  // After the last task was claimed, the list slides away before the panel is updated.
  void OnUpdate() {
    constexpr float kSeconds = 0.5f;
    // The slide runs only on the change from tasks to award. If the award is shown already, an
    // update takes effect at once.
    if (!IsFinished() || N("grpFinish").IsVisible()) return FlushPanel();
    for (const auto& row : list_->GetAllItems()) {
      // Rows 1 and 2 leave to the left and the others to the right, each by its own width: at 300
      // wide, row 2 moves by -300 and row 3 by 300.
      const float way = row->GetView()->getContentSize().width * (row->GetIndex() <= 2 ? -1 : 1);
      const Node root = Node(row->GetView())["root"];
      root.RunAction(Parallel({MoveBy(kSeconds, {way, 0}), FadeTo(kSeconds, 0)}));
      // Runs beside the slide and, when that has ended, puts the row back in place and opaque. The
      // cells are used again for the next chapter and would otherwise stay shifted and invisible.
      root.RunAction(Sequence({Wait(kSeconds), MoveBy(0, {-way, 0}), FadeTo(0, 255)}));
    }
    // A little longer than the slide, so that the rows are reset before the list is hidden.
    AddDelayTimer(ON(FlushPanel), kSeconds + 0.1);
  }

  void FlushPanel() override {
    const int chapter = line_->GetChapter();
    const bool is_finished = IsFinished();
    Value rows = Value::NewTable(), heads = Value::NewTable();
    const auto tasks = line_->GetTasks();
    // A row carries no task, only the line, since the cell reads the rest itself. Equal rows are
    // therefore normal.
    for (size_t i = 0; i < tasks.size(); ++i) rows.Push({{"line", line_->GetKind().view}});
    for (const Value& tab : line_->GetTabs())
      heads.Push({{"line", line_->GetKind().view}, {"chapter", tab["chapter"]}, {"cfg", tab["cfg"]}});
    tabs_->SetDataList(heads);
    // The tabs may start at a later chapter: if the first is 8 and the current 10, tab 3 is
    // selected.
    tabs_->ChangeToIndex(chapter - int(heads[1]["chapter"].Int()) + 1);
    list_->SetDataList(rows);
    const auto ready =
        std::ranges::find_if(tasks, [](const auto& task) { return task.IsEnough() && !task.got; });
    // Counts from 1 like the rows, which leaves 0 for no task to claim.
    const int first = ready == tasks.end() ? 0 : int(ready - tasks.begin()) + 1;
    // Scrolls only when another task has become the first to claim, so other updates leave the
    // player's own scrolling alone.
    if (std::exchange(first_ready_, first) != first) list_->SetSelectItemToTop(first);
    N("grpTask").SetVisible(!is_finished);
    N("grpFinish").SetVisible(is_finished);
    const Value cfg = line_->GetChapterCfg(chapter), award = GetAward(), weapon = cfg["weaponId"];
    const WakeLine::Kind& kind = line_->GetKind();
    // The skill of the chapter's weapon, or of the whole line.
    const std::string skill = weapon ? PopupApi::GetGodWeaponCfg(int(weapon.Int()))["skillName"].Str()
                                     : Cfg(kind.skill_of ? kind.skill_of : kind.table)["skillName"].Str();
    N("labSkill").SetText(skill);
    N("imgSkill")
        .SetImage(weapon ? ResPath::GetCommon2("sb_skill_" + weapon.Str()) : ResPath::GetWakeBase(skill));
    target_->SetData(award);
    // Chapters without a name use that of their award. The picture is found by the same name.
    const std::string name = cfg["name"].Str(award ? ItemData::GetItemName(int(award["id"].Int())) : "");
    N("imgDisplay").SetImage(ResPath::GetGodWeaponWake(name));
    N("labTarget").SetText(name);
    N("btnDo").SetImage(ResPath::GetCommonBtn(is_finished ? "btn_main_190x54" : "btn_blue_190x54"));
    // Whether it can be pressed follows the server's open state, and its highlight whether the
    // chapter is finished.
    SetBtn("btnDo", L("Wake.Take"), line_->IsOpen(), is_finished);
  }

  // Only the current chapter has tasks: the other tabs tell why they don't open.
  void OnClickTab(const Value& tab) {
    const int chapter = int(tab["chapter"].Int()), now = line_->GetChapter();
    // An open current chapter needs no message, as its tasks are on show.
    if (!tab || (chapter == now && line_->IsChapterOpen(now))) return;
    // The last case is the current chapter while its quests are missing.
    ErrorRemind(L(chapter < now ? "Wake.IsDone" : chapter > now ? "Wake.IsLater" : "Wake.IsClosed"));
  }

  // Null until LoadCallBack has run.
  WakeLine* line_ = nullptr;
  int first_ready_ = 0;  // task to claim; 0: none
  Own<ListView> tabs_, list_;
  Own<ItemCell> target_;
};
VIEW("EpicWake GodWeaponWake PrayWake", WakeView);

// --- the notice at the left side of the screen ---

class WakeNoticeView : public BaseView {
 public:
  // There is one notice for all lines: the first that wants it gets it, and the next only when
  // that one no longer does.
  static WakeLine* FindLine() {
    for (WakeLine* line : WakeLine::All())
      if (line->CheckWakeOpen()) return line;
    return nullptr;
  }

 private:
  void InitSkin() override {
    config_tab = {{"wake_base_skin", 2}};
    zorder = -1;
  }
  void LoadCallBack(int, int) override {
    constexpr Point kBelowHead{145, -241};
    SetRootNodeOffPos(kBelowHead, true, {0, 1});
    constexpr int kLight = 62, kBright = 63;
    bar_ = CreateProgressBar("bar");
    bar_->SetFillEffect(kLight);
    bar_->SetTailEffect(kBright, 1, false, true);
    // Asks for the line again at the click, since another may be due by then.
    Node(GetRootNode()).AddClickEventListener(Tie([] {
      if (const WakeLine* line = FindLine()) OpenViewByDef(line->GetKind().view);
    }));
    Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(FlushPanel));
  }
  void FlushPanel() override {
    const WakeLine* line = FindLine();
    // The line may have ended its notice since the view was opened; the old content then stays.
    if (!line) return;
    const auto [now, all, in_tasks] = line->GetProgress();
    const WakeLine::Kind& kind = line->GetKind();
    N("labName").SetText(ViewKey(kind.view)->name).AddRemindEffect(true, {.id = kind.shine});
    N("imgIcon").SetImage(ResPath::GetWakeNotice(kind.view));
    N("labTip").SetText(L(in_tasks ? "Wake.InTasks" : "Wake.InQuests"));
    N("labBar").SetText(std::to_string(now) + "/" + std::to_string(all));
    // 1 of 3 fills a third. More than the goal stays at 100, and a goal of 0 gives an empty bar
    // instead of a division by zero.
    bar_->SetPercent(all ? std::min(100.f, 100.f * float(now) / float(all)) : 0);
    // Must match the group under which WakeLine::Init registers the reminder, or the flag would
    // not follow it.
    const std::string group = std::string(kind.view) + "View";
    constexpr float kBesideCount = -7;
    Node(GetRootNode())
        .SetRemindFlag(RemindManager::Instance->GetRemindGroup(group) > 0, kBesideCount, kBesideCount);
  }
  Own<ProgressBar> bar_;
};
VIEW("WakeNotice", WakeNoticeView);

// Uses the same search as the view, so the notice is wanted just when there is a line to fill it.
static const LeftNotice wake_notice{2, "WakeNotice", [] { return WakeNoticeView::FindLine() != nullptr; }};
