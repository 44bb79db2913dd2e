// A list of ways to reach a quest's goal, beside the quest panel.
#include "game/quest/quest_hlp.h"
#include "game/scene/api.h"

class QuestWayView : public BaseView {
  struct Cell : BaseRender {
    void OnFlush() override {
      N("lab").SetText(data["label"]);
      Node(view).AddRemindEffect(bool(data["isPig"]), {.scale_x = 1.3f, .scale_y = 1.1f, .y = 2, .id = 82});
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override {
    config_tab = {{"quest_ui_cfg", 1}};
    needs_data = true;
  }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(OnClickWay));
    // Hidden until OnFlush has sized it for its number of ways.
    N("layout").SetVisible(false);
    Bind(SceneEventType::SCENE_CHANGE_COMPLETE, ON(CloseHelper));
  }
  void OnFlush(const Value& t, int) override {
    constexpr float kWidth = 183, kRow = 52, kTitle = 49, kEdges = 65;
    constexpr Point kBesideQuests{410, -430}, kBesideBosses{595, -336};
    if (!t["param"]) return;
    SetRootNodeOffPos(QuestHlp::HasScenePanel() ? kBesideBosses : kBesideQuests, true, {0, 1});
    // Lists count from 1: for the param {9}, entry 1 is the quest id 9.
    const Value ways = QuestHlp::GetLvWay(QuestCC::GetQuestExtById(int(t["param"][1].Int())));
    list_->SetDataList(ways ? ways : Value::NewTable());
    // Each way adds one row: three ways give 3 * 52 + 65 = 221. With none the height is 65, and
    // the list is given an empty table.
    const float top = N("layout").GetContentSize().height, height = kRow * float(ways.Count()) + kEdges;
    // Positions are centres here, so half the height is taken off to keep the upper edge at the
    // top of the layout.
    N("img_bg").SetContentWH(kWidth, height).SetPosition(kWidth / 2, top - height / 2);
    const float rows = kRow * float(ways.Count());
    N("phList").SetContentWH(N("phList").GetContentSize().width, rows);
    // The rows begin 49 below that edge; three of them are 156 high, so their centre lies 127
    // below it.
    N("phList").SetPosition(N("phList").GetPosition().x, top - kTitle - rows / 2);
    N("layout").SetVisible(true);
  }
  void CloseCallBack() override {
    if (list_) list_->SetDataList({});  // null if closed before it has loaded
  }

  void OnClickWay(int, const Value& way) {
    if (!way) return;
    const Value row = way;  // closing empties the list
    CloseHelper();
    GlobalFunc::HandleLink(row);
  }

  Own<ListView> list_;
};
VIEW("QuestWay", QuestWayView);
