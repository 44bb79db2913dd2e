// The dialog of an NPC: his text, the quest's rewards and a button to answer.
#include "engine/engine.h"
#include "engine/scene/on_screen.h"
#include "game/bag/bag_ctrl.h"
#include "game/clientcmd/api.h"
#include "game/quest/quest_cc.h"
#include "game/scene/scene.h"
#include "ui/window/habits.h"

namespace {

// Parses "So tired...<@QuestAwardDesc,12><#BN完成任务/@quest,12>": the text, then tags. The last button counts.
struct Speech {
  std::string text, label, function;
  TaskPtr quest;  // whose rewards are shown

  // Reads at most ten tags and stops at the first '<' that has no '>' behind it. Speech without
  // tags is all text, as find then yields npos and substr takes the whole string.
  explicit Speech(const std::string& said) : text(said.substr(0, said.find('<'))) {
    constexpr int kMostTags = 10;
    size_t end = 0;
    for (int i = 0; i < kMostTags; ++i) {
      const size_t begin = said.find('<', end);
      end = said.find('>', begin);
      if (begin == said.npos || end == said.npos) return;
      ReadTag(said.substr(begin + 1, end - begin - 1));
    }
  }

 private:
  void ReadTag(const std::string& tag) {
    // What follows the first such mark, or nothing: for "@QuestAwardDesc,12" the comma yields
    // "12".
    const auto behind = [&](char mark) {
      const size_t at = tag.find(mark);
      return at == tag.npos ? "" : tag.substr(at + 1);
    };
    if (tag.starts_with("@QuestAwardDesc")) {
      const TaskPtr known = QuestCC::Instance->GetQuestInfo(int(Value(behind(',')).Int()));
      if (known && !known->reward_list.empty()) quest = known;
    } else if (tag.starts_with("#BN")) {
      // From "#BN完成任务/@quest,12" this takes the label "完成任务" and the function "quest,12", which
      // Answer sends unchanged.
      label = tag.substr(3, tag.find('/') - 3);
      function = behind('@');
    }
  }
};

}  // namespace

struct QuickTalk {
  bool is_on = false;  // dev option: dialogs answer themselves
};

// OnFlush stores the talk, FlushPanel parses it into the fields below, and Answer sends the
// button's function. The button answers any talk that has a function; a tap on the dialog, closing
// it and the countdown do so only for quests.
class NpcDialogView : public ClosesWithScene<DetailView> {
  void InitSkin() override {
    config_tab = {{"npc_dialog_ui_cfg", 1}};
    background_opacity = 0;
    close_mode = CloseMode::CloseVisible;
  }

  void LoadCallBack(int, int) override {
    constexpr float kHeight = 218;
    SetRootNodeOffPos({0, kHeight / 2}, true, {0.5f, 0});
    awards_ = CreateItemListView("ph_award");
    awards_->SetItemsInterval(20);
    Click("btnOpt", ON(Answer));
    // A tap anywhere on the dialog answers it, but only if it is about a quest.
    Click(
        "layout",
        [this] {
          if (is_quest_) Answer();
        },
        false);
    Bind(RenderUnit::EventResize, ON(Stretch));
    Stretch();
  }
  void Stretch() { N("imgBg").SetContentWH(GlobalData::screen_w, N("imgBg").GetContentSize().height); }

  // Other features pass the NPC's text as "talk".
  void OnFlush(const Value& t, int) override {
    // Kept in the view's definition, so a later flush without a talk fills the panel from the last
    // one.
    if (t["talk"]) GetViewDef()->view_data = t["talk"];
    FlushPanel();
  }
  void FlushPanel() override {
    const Value data = GetViewDef()->view_data;
    if (!data) return;
    npc_obj_id_ = data["obj_id"].Int();
    const std::string said = data["talk_str"].Str();
    const Speech talk(said);
    // Looks for the tag itself, not for talk.quest, which stays null if the quest is unknown or
    // gives nothing. ShowNpc must come later, since it may still set this to true.
    is_quest_ = said.find("<@QuestAwardDesc") != said.npos;
    N("imgNpc").SetVisible(false);
    ShowNpc();
    N("rich_content").ParseRichText(talk.text, 20, COLOR3B::CURRENCY);
    Value list = Value::NewTable();
    if (talk.quest)
      for (const auto& award : talk.quest->reward_list)
        list.Push(Value{{"type", int(award.type)}, {"id", int(award.id)}, {"count", int(award.count)}});
    quest_ = talk.quest;
    awards_->SetData(list);
    N("grpAward").SetVisible(bool(talk.quest));
    button_function_ = talk.function;
    is_complete_ = talk.label == L("Task.Tip11");
    N("btnOpt").SetText(talk.label).SetVisible(!talk.function.empty()).AddClickGuide(is_complete_);
    StartCountDown();
    if (Engine::Get<QuickTalk>().is_on) AddDelayTimer(ON(LeaveItAtOnce), 0.2);
  }
  void LeaveItAtOnce() {
    if (!IsOpen()) return;
    Answer();
    BaseView::CloseHelper();
  }

  // Tries again until the NPC is in view.
  void ShowNpc() {
    constexpr int kUsualFace = 3;
    const Npc* npc = Scene::Instance->GetObj<Npc>(npc_obj_id_);
    if (!npc) {
      if (IsOpen() || IsLoading()) AddDelayTimer(ON(ShowNpc), 0.1);
      return;
    }
    // Taken and cleared at once, so it marks one dialog at most, even if that turns out to be
    // another NPC's.
    const int sent_to = std::exchange(QuestCC::Instance->sent_to_npc, 0);
    if (sent_to && sent_to == npc->GetNpcId()) is_quest_ = true;
    N("text_title").SetText(npc->GetName());
    const int face =
        int(QuestCfg("npc_dialog_res")[npc->GetAttr<int>(OBJ_ATTR::ENTITY_MODEL_ID)].Int(kUsualFace));
    N("imgNpc").SetImage(ResPath::GetNpcPic(face)).SetVisible(true);
  }

  // Tick runs at once and shows "7S"; seven more ticks bring 0. The old timer has to go first, or
  // after a second flush two timers would count down together.
  void StartCountDown() {
    constexpr int kSeconds = 8;
    lastTime_ = kSeconds;
    CancelQuest(timer_);
    timer_ = AddRunQuest(ON(Tick), 1);
    Tick();
  }
  void Tick() {
    --lastTime_;
    N("labTime").SetText(lastTime_ > 0 ? std::to_string(lastTime_) + "S" : "");
    if (lastTime_ <= 0) LeaveIt();
  }

  // After the countdown only quests are answered: other answers may cost something.
  void LeaveIt() {
    // Answer leaves the dialog open, so a running timer would answer again each second.
    CancelQuest(timer_);
    if (is_quest_ && !button_function_.empty()) return Answer();
    BaseView::CloseHelper();
  }
  // Closing a quest's dialog also answers it. LeaveItAtOnce has answered already and calls the
  // base's method, or the request would go out twice.
  void CloseHelper() override {
    BaseView::CloseHelper();
    if (is_quest_) Answer();
  }

  void Answer() {
    if (button_function_.empty()) return;
    if (is_complete_) FlyAward();
    // Before the request, so that the free bag cells are counted before rewards can arrive.
    if (quest_) QuestCC::Instance->OnAnswer(quest_);
    Quest::SendNpcTalkReq(npc_obj_id_, button_function_);
  }

  // Only for the first money among the rewards.
  void FlyAward() {
    using namespace tagAwardType;
    // Ends at the first cell that holds money; for coins the flight starts at that cell's middle.
    for (const auto& cell : awards_->GetAllItems()) {
      const int type = int(cell->GetData()["type"].Int(-1));
      if (type == qatZS || type == qatBindZS) return BagCtrl::ZSFlyTopBagBtn();
      if (type != qatCoin && type != qatBindCoin) continue;
      const Point at = MiddleOnScreen(*cell->GetView());
      return BagCtrl::QuestCoinFlyTopBagBtn(at.x, at.y);
    }
  }

  void CloseCallBack() override {
    // Otherwise the countdown would go on and could answer a dialog that is already closed.
    CancelQuest(timer_);
    N("btnOpt").AddClickGuide(false);
  }

  int64_t npc_obj_id_ = 0;
  std::string button_function_;
  // Null unless the talk names a known quest with rewards.
  TaskPtr quest_;
  bool is_quest_ = false, is_complete_ = false;
  int lastTime_ = 0, timer_ = 0;
  Own<ItemListView> awards_;
};
VIEW("NpcDialog", NpcDialogView);

static const DevWords words{
    DevWords::Buttons,
    {{"Task", "NPCs get their answer at once", [] { Engine::Get<QuickTalk>().is_on = true; },
      [] { return Engine::Get<QuickTalk>().is_on; }}}};
