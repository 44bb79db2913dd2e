// The pages of feathers in the window of the god furnace, one for each kind of equipment, and the windows of their nodes.
#include "game/role/api.h"
#include "game/yuhua/yuhua_cc.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/item/base_cell.h"

using State = YuHuaCC::State;

// Registers YuHuaCC as a module without handlers of its own here, as the views below talk to
// YuHuaCC directly.
class YuHuaCtrl : public HandlersCtrl<YuHuaCtrl, YuHuaCC> {
  SINGLETON(YuHuaCtrl)
};
MODULE(YuHuaCtrl);

VIEW("GodFurnace#YuHua", SubTabsAtRedDot);

// One class serves the page of each kind of equipment. A page shows one grade at a time, and its
// cells are reused: turning the page only gives them other node numbers.
class YuHuaBasePage : public CompoundSubPage {
  // {slot, node}
  struct Cell : BaseRender {
    // Draws a node from its slot and number alone and asks YuHuaCC for the state each time, so a
    // flush after an activation is enough to update it.
    void OnFlush() override {
      const int slot = int(data["slot"].Int()), node = int(data["node"].Int());
      const Value row = YuHuaCC::GetActiveCfg(slot, node);
      const State state = YuHuaCC::Instance->GetActiveState(slot, node);
      // A number without a row in the config hides the whole cell, so a grade may have fewer nodes
      // than the page has cells.
      Node(view).SetVisible(bool(row));
      const bool has_piece = row["nPos"].Int() > 0;
      // A node that only lacks its piece still calls for attention once the star level is reached.
      // With needLev 5 and a star level of 5 it gets the effect, but the red dot stays for
      // State::Can.
      const bool calls = state == State::Can || (state == State::NeedsPiece &&
                                                 YuHuaCC::Instance->GetVo(slot).star >= row["needLev"].Int());
      // The effect is taken off before it is added again, because its id follows the state: a node
      // with a piece goes from 235 to 234 when it is activated.
      N("imgNode")
          .SetImage(ResPath::GetYuHua(has_piece ? "yh_big" : "yh_small"))
          .SetScale(has_piece ? 1 : 0.7f)
          .SetGrey(state != State::Done)
          .AddRemindEffect(false)
          .AddRemindEffect(state == State::Done || calls, {.id = calls       ? 235
                                                                 : has_piece ? 234
                                                                             : 233});
      N("labStar").SetText(L("YuHua.Star", {row["needLev"]}));
      const Point dot = has_piece ? Point{14, 26} : Point{22, 34};  // at the edge of the picture
      Node(view).SetRemindFlag(state == State::Can, dot.x, dot.y);
    }
    // A click opens a window for the node, so the cell itself never stays selected.
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"yuhua_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    // The cells come first, since the lines are made from them: line i runs between cell i and
    // cell i + 1.
    nodes_ = CreateCellGroup<Cell>(YuHuaCC::OneGradeCount, "phCell", &YuHuaBasePage::OnClickNode);
    lines_ = CreateStarLine<StarLine>(nodes_, "phLine");
    RenderUnit::CreateEffectNew(int(Cfg("YuHuaCfg")["effect"][slot_]["id"].Int()), N("grpNodes"), 1);
    Click("btnLeft", [this] { SetPage(currPage_ - 1); });
    Click("btnRight", ON(OnClickNext));
    CompoundSubPage::LoadCallBack(index, loaded_times);
  }
  void ShowIndexCallBack(int) override { SetPage(cc_->GetShowPage(slot_)); }
  // Remembers how many nodes were active on opening the grade. FlushPanel compares with this to
  // notice a grade that was completed while it was on display.
  void SetPage(int page) {
    currPage_ = page;
    had_ = cc_->GetVo(slot_).activeNum;
    FlushPanel();
  }
  void OnClickNext() {
    // The next grade opens only when this one is full. With 10 nodes to a grade, say, leaving page
    // 2 would take 20 active nodes. The last page needs no check here, as FlushPanel hides the
    // button there.
    if (cc_->GetVo(slot_).activeNum < currPage_ * YuHuaCC::OneGradeCount) return ErrorRemind(L("YuHua.Tip6"));
    SetPage(currPage_ + 1);
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    N("labTitle").SetText(ups->GetChosen()->name);
    N("labGrade").SetText(YuHuaCC::GetGradeName(currPage_));
    // Nodes are numbered through all grades from 1, so first counts those of the earlier grades
    // and cell i shows node first + i + 1.
    const int first = (currPage_ - 1) * YuHuaCC::OneGradeCount, done = cc_->GetVo(slot_).activeNum;
    for (size_t i = 0; i < nodes_.size(); ++i)
      nodes_[i]->SetData({{"slot", slot_}, {"node", first + int(i) + 1}});
    for (size_t i = 0; i < lines_.size(); ++i) lines_[i]->SetData(first + int(i) + 2 <= done);
    N("btnLeft").SetVisible(currPage_ > 1);
    // Both conditions matter: the count must have grown since SetPage, and it must stand exactly
    // at the end of this grade. Opening a grade that was already full gives no hint.
    const bool is_complete = done > had_ && done == currPage_ * YuHuaCC::OneGradeCount;  // just now
    N("btnRight")
        .SetVisible(currPage_ < YuHuaCC::kGrades)
        .SetRemindFlag(is_complete || cc_->GetActivatePage(slot_) > currPage_);
  }
  // Nodes with a place (nPos above 0) open the window that also shows the piece. The cell's data
  // goes along as param, from which the window reads slot and node.
  static void OnClickNode(int, const Value& data) {
    const bool has_piece =
        YuHuaCC::GetActiveCfg(int(data["slot"].Int()), int(data["node"].Int()))["nPos"].Int() > 0;
    OpenFlushByDef(has_piece ? "YuHuaActive2" : "YuHuaActive", 0, "param", data);
  }

  YuHuaCC* cc_ = YuHuaCC::Instance;
  // The index of the view is the slot, which is how the pages of the wildcard view below differ.
  const int slot_ = view_def->index;
  int currPage_ = 1, had_ = 0;  // had_: activated nodes when the grade was opened
  std::vector<Own<Cell>> nodes_;
  std::vector<Own<StarLine>> lines_;
};
VIEW("GodFurnace#YuHua#*", YuHuaBasePage);

class YuHuaMixPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"yuhua_ui_cfg", 4}}; }
};
VIEW("GodFurnace#YuHua#Mix", YuHuaMixPage);

// --- a node ---

class YuHuaActiveView : public DetailView {
 protected:
  void InitSkin() override { config_tab = {{"yuhua_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    attr = CreateAttrView1("phAttr");
    Click("btnDo", ON(OnClickDo));
  }
  // Only a flush with a param changes the node. Later ones, such as after an activation, keep the
  // slot and node that are already shown.
  void OnFlush(const Value& t, int) override {
    if (const Value param = t["param"]) {
      slot = int(param["slot"].Int());
      node = int(param["node"].Int());
    }
    FlushPanel();
  }
  void FlushPanel() override {
    const Value row = YuHuaCC::GetActiveCfg(slot, node);
    const State state = cc->GetActiveState(slot, node);
    N("richDesc").ParseRichText(L("YuHua.Tip2", {YuHuaCC::GetSlotName(slot), row["needLev"]}), 20);
    Value gain = row["props"];  // the row has the sum of all nodes up to this one
    // Subtracts the sum of the node before, so a sum of 300 after one of 240 shows 60. A node with
    // no such row shows its own sum.
    if (const Value before = YuHuaCC::GetActiveCfg(slot, node - 1)["props"])
      gain = CommonDataManagerApi::AddAttr(gain, CommonDataManagerApi::MulAtt(before, -1), 0);
    attr->SetData(gain);
    // The button stays enabled in every state, since a click on a locked node tells what is
    // missing.
    SetBtn("btnDo", L(state == State::Done ? "YuHua.Close" : "YuHua.Activate"), true, state == State::Can);
  }
  void OnClickDo() {
    // Asks for the state again at the click, so the action follows the current data and not the
    // label drawn earlier.
    switch (cc->GetActiveState(slot, node)) {
      case State::Can: return cc->SendActive(slot, node);
      case State::Done: return CloseHelper();
      case State::NeedsPiece: return ErrorRemind(L("YuHua.Tip3"));
      case State::NeedsOthers: return ErrorRemind(L("YuHua.Tip4"));
      case State::NeedsStar: return ErrorRemind(L("YuHua.Tip5"));
    }
  }

  YuHuaCC* cc = YuHuaCC::Instance;
  int slot = 1, node = 1;
  Own<AttrView> attr;
};
VIEW("YuHuaActive", YuHuaActiveView);

// A node that belongs to a place, with the piece there before and after it.
class YuHuaActiveView2 : public YuHuaActiveView {
  void InitSkin() override { config_tab = {{"yuhua_ui_cfg", 3}}; }
  void LoadCallBack(int index, int loaded_times) override {
    YuHuaActiveView::LoadCallBack(index, loaded_times);
    now_ = CreateItemCell<BaseCell>("phNow");
    next_ = CreateItemCell<BaseCell>("phNext");
    Click("richWay", [this] {
      // The link belongs to the slot. Where it is empty, the click does nothing.
      if (const std::string link = Cfg("YuHuaCfg")["link"][slot].Str(); !link.empty()) OpenViewByDef(link);
    });
    // The worn piece decides what both cells show, so a change of equipment redraws the window,
    // but only while it is open.
    Bind(EquipLine::WORN_CHANGE, [this] {
      if (IsOpen()) Flush();
    });
  }
  void FlushPanel() override {
    YuHuaActiveView::FlushPanel();
    const int pos = int(YuHuaCC::GetActiveCfg(slot, node)["nPos"].Int()), grade = YuHuaCC::GetGrade(node);
    const bool done = cc->GetActiveState(slot, node) == State::Done;
    const ItemPtr worn = YuHuaCC::GetRelatedEquip(slot, pos);
    // With nothing worn at the place, the first piece for it stands in, so that the cells still
    // have something to show.
    const ItemPtr piece = worn ? worn : YuHuaCC::GetFirstEquip(slot, pos);
    // Each cell gets its own copy. Writing yuhua into the worn piece would change it everywhere
    // else, and one shared copy would show the same grade twice.
    auto show = [&](const Own<ItemCell>& cell, int of_grade) {
      auto copy = piece ? std::make_shared<ItemDataWrapper>(*piece) : nullptr;
      if (copy) copy->yuhua = of_grade;
      cell->SetData(copy);
    };
    // A node of grade 3 shows the piece at grade 2 and at grade 3.
    show(now_, grade - 1);
    show(next_, grade);
    now_->MakeGray(!worn);
    N("grpNow").SetVisible(!done);
    // Once done, the left group is hidden and the remaining cell moves to the x of the button. The
    // other branch puts it back, as the same window can be flushed for another node.
    next_->SetPosition(done ? N("btnDo").GetPosition().x : Ph("phNext").x, Ph("phNext").y);
    N("richWay").SetVisible(!worn && !done);
  }

  Own<ItemCell> now_, next_;
};
VIEW("YuHuaActive2", YuHuaActiveView2);
