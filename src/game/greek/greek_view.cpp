// The window of the heavenly book: characters on totems, mixing new ones, and all words.
#include "game/bag/api.h"
#include "game/bag/bag_ctrl.h"
#include "game/greek/greek_cc.h"
#include "game/tip/api.h"
#include "game/totem/api.h"
#include "ui/api.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/suit_view.h"
#include "ui/handlers.h"

class GreekCtrl : public HandlersCtrl<GreekCtrl, GreekCC> {
  SINGLETON(GreekCtrl)
  void InitRemindItem() override {
    using enum OBJ_ATTR::Key;
    // Both reminders look at the characters in the bag, so a change of these items must renew
    // both.
    AddMultiRelatedType(ItemKinds::itGreek, {"GreekInfoRemind", "GreekMixRemind"});
    for (const char* remind : {"GreekInfoRemind", "GreekMixRemind"})
      AddRelatedAttr({CREATURE_LEVEL, ACTOR_CIRCLE}, remind);  // characters may need a level
  }
};
MODULE(GreekCtrl);

VIEW("Greek", BigWindow);
VIEW("Greek#Info", SubTabView);

// The argument is a key of TianShuCfg that holds a list of lines, such as "desc1".
static void ShowRules(const char* rules) {
  std::string text;
  for (const Value& line : Cfg("TianShuCfg")[rules]) text += line.Str() + "\n";
  RuleDescTipApi::Show(text);
}

// The attributes of a word below each other, or side by side if there are more than fit.
static std::string GetGains(const SuitRow& word) {
  constexpr int kLines = 3;
  const std::string gains = word.GetAttrs();
  // Text with 2 line breaks stays as it is; with 3, each break becomes two spaces.
  return std::ranges::count(gains, '\n') < kLines ? gains : ReplaceAll(gains, "\n", "  ");
}

// Lists the worn totems and shows the places and words of the chosen one. Clicks only send
// requests or open other windows; the page is drawn again from GreekCC when the server's answer
// has changed the data there.
class GreekInfoPage : public SubView {
  struct Cell : BaseRender {  // a totem with its characters
    Own<ItemCell> cell;
    void CreateChildCallBack() override { cell = CreateItemPicture("phItem"); }
    void OnFlush() override {
      const int pos = int(data.Int());
      cell->SetData(Totem::GetListData(pos, false));
      N("labName").SetText(Language("Totem")["Name1"][pos]);
      std::string chars;
      // Empty places are left out, so the pictures close up and don't show which slot is which.
      for (int item_id : GreekCC::Instance->GetChars(pos))
        if (item_id)
          chars += "{image;" + ResPath::GetItem(ItemData::GetItemConfig(item_id)->icon) + ";21,24;0.33}";
      N("richChars").ParseRichText(chars);
      Node(view).SetRemindFlag(GreekCC::Instance->GetPosRemind(pos));
    }
  };
  struct CellChar : BaseRender {  // a place; its data is {pos}
    Own<BaseCell> cell;
    void CreateChildCallBack() override {
      cell = CreateItemPicture<BaseCell>("phItem");
      cell->SetSlot("文");
    }
    void OnFlush() override {
      // The cell's index is the slot, counted from 1 as in GetChars and GetIsLock.
      const int pos = int(data["pos"].Int()), item_id = GreekCC::Instance->GetChars(pos)[index];
      // A place with a character is not drawn as locked, even if the totem worn now is of too low
      // a grade for it.
      const bool locked = !item_id && GreekCC::GetIsLock(pos, index);
      cell->SetData(item_id ? Value(item_id) : Value());
      N("labName").SetText(locked ? L("Greek.Tip1", {GreekCC::GetOpenGrade(index)}) : "");
      // With pos 0 there is no totem, so an empty place must not call for a character.
      Node(view).SetRemindFlag(pos && !item_id && !locked && !GreekCC::GetBagItemsByQuality().empty());
    }
    bool CanSelect() const override { return false; }
  };
  struct WordCell : SuitCell {
    void OnFlush() override {
      // The base fills the cell first; the attributes are then written over in the shorter layout.
      SuitCell::OnFlush();
      if (const auto word = data["row"].As<SuitRow>()) N("richAttr").ParseRichText(GetGains(*word), 18);
    }
  };

  void InitSkin() override { config_tab = {{"greek_skin", 1}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), [this](int, const Value& chosen) {
      pos_ = int(chosen.Int());
      ShowTotem();
    });
    slots_ = CreateCellGroup<CellChar>(GreekCC::SlotCount, "phChar", ON(OnClickSlot));
    totem_ = CreateItemCell("phTotem");
    words_ = CreateListView("phWords", "phWord", ClassOf<WordCell>());
    Click("btnOff", [this] {
      // Without a totem there is nothing to ask the server for.
      if (pos_) cc_->SendOneKeyTakeOff(pos_);
    });
    Click("btnHelp", [] { ShowRules("desc1"); });
    // The flags on places depend on whether the bag has characters, so they must follow it.
    OnBagChange(ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    // Forgets the last choice, so that FlushPanel picks a totem anew each time the page is shown.
    pos_ = 0;
    FlushPanel();
    list_->SetSelectItemToTop(list_->GetSelectIndex());
  }

  // Lists the worn totems. At first the one is selected that has room for a character.
  void FlushPanel() override {
    std::vector<int> totems;
    for (int each = 1; each <= cc_->CountTotems(); ++each)
      if (Totem::GetListData(each, false)) totems.push_back(each);
    N("labNone").SetVisible(totems.empty());
    // A chosen totem stays chosen while it is worn, or each bag change would move the selection.
    // Otherwise the first with room is taken, then the first at all, then 0. With totems 1 and 3
    // worn and room only on 3, pos_ becomes 3.
    if (!std::ranges::count(totems, pos_)) {
      const auto room = std::ranges::find_if(totems, [this](int each) { return cc_->GetPosRemind(each); });
      pos_ = room != totems.end() ? *room : totems.empty() ? 0 : totems[0];
    }
    list_->SetDataList(totems);
    // The list counts from 1: for totems {1, 3} and pos_ 3 the offset is 1 and the index 2. The
    // data must be set before, as the index refers to it.
    list_->ChangeToIndex(int(std::ranges::find(totems, pos_) - totems.begin()) + 1);
    // Draws the places even if the selection has not moved, as after an answer that changed only
    // characters.
    ShowTotem();
  }
  // Draws the right side for pos_; at 0 the totem and its name are cleared, and the places get pos
  // 0.
  void ShowTotem() {
    const int item_id = pos_ ? Totem::GetListData(pos_, false) : 0;
    totem_->SetData(item_id ? Value(item_id) : Value());
    N("labName").SetText(pos_ ? Language("Totem")["Name1"][pos_] : Value(""));
    for (auto& slot : slots_) slot->SetData({{"pos", pos_}});
    std::vector<Value> rows;
    for (SuitRow& row : GreekCC::GetSuitByCharList(cc_->GetChars(pos_)))
      rows.push_back(SuitCell::Row(std::move(row)));
    words_->SetDataList(rows);
  }
  void OnClickSlot(int slot) {
    if (!pos_) return;
    // The lock is tested before all else, and the message names the grade that the place needs.
    if (GreekCC::GetIsLock(pos_, slot))
      return FloatingTopRightText(L("Greek.Tip3", {GreekCC::GetOpenGrade(slot)}));
    // The tip or the choosing window gets this place along; GreekChooseView reads the same two
    // keys to send its request.
    const Value place{{"pos", pos_}, {"char", slot}};
    if (const int item_id = cc_->GetChars(pos_)[slot])
      TipApi::OpenWith(ItemData::ToItem(item_id), EquipTip::FROM_NORMAL, place);
    else
      OpenFlushByDef("GreekChoose", 0, "param", place);
  }

  GreekCC* cc_ = GreekCC::Instance;
  int pos_ = 0;  // 0: there is no totem
  Own<ListView> list_, words_;
  std::vector<Own<CellChar>> slots_;
  Own<ItemCell> totem_;
};
VIEW("Greek#Info#Totem", GreekInfoPage);

class GreekChooseView : public ChooseEquipView {
  std::vector<ItemPtr> GetList(const Value&) const override { return GreekCC::GetBagItemsByQuality(); }
  void DoSend(const ItemPtr& item) override {
    // The stack is named by its series, while the place comes from the param that OnClickSlot
    // passed.
    GreekCC::Instance->SendTakeOn(int(param["pos"].Int()), int(param["char"].Int()), item->series);
  }
};
VIEW("GreekChoose", GreekChooseView);

// Three characters of a grade, which may be of one stack, become a new one.
class GreekMixPage : public SubView {
  struct Cell : BaseRender {
    void OnFlush() override {
      N("labName").SetText(data["name"]);
      // Looks only at the number of characters; unlike GreekMixRemind, it doesn't ask for
      // canCompound.
      Node(view).SetRemindFlag(GreekCC::GetQualityRemind(int(data["index"].Int())));
    }
  };

  struct BagCell : ItemCellWrap {
    void OnFlush() override {
      ItemCellWrap::OnFlush();
      // A click here puts the character into the mix, so it must not open a tip as well. An empty
      // cell may have no picture to set.
      if (cell) cell->SetIsShowTips(false);
    }
  };

  void InitSkin() override { config_tab = {{"greek_skin", 2}}; }
  void LoadCallBack(int, int) override {
    grades_ = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(Select));
    grades_->SetDataList(Cfg("TianShuCfg")["allGrade"]);
    // The cells are pushed one by one below, so old ones must go first, or Show would index past
    // the three of chosen_.
    inputs_.clear();
    for (int i = 1; i <= GreekCC::kMixed; ++i) {
      inputs_.push_back(CreateItemCell<BaseCell>({"phInput", i}));
      inputs_.back()->SetSlot("文");
      inputs_.back()->SetIsShowTips(false);
      // The names of the nodes count from 1, the array from 0.
      inputs_.back()->AddClickEventListener([this, i] { TakeBack(size_t(i) - 1); });
    }
    bag_ = CreateGridScroll("phBag", {}, ClassOf<BagCell>(), 7, 90, [this](int, const Value& item) {
      // A click that carries no item gives null here and is ignored.
      if (const ItemPtr chosen = item.As<ItemDataWrapper>()) Put(chosen);
    });
    constexpr double kPause = 1.5;  // seconds between two mixes
    Click(
        "btnDo", [this] { GreekCC::Instance->SendMix(chosen_); }, {}, kPause);
    Click("btnHelp", [] { ShowRules("desc2"); });
    RenderUnit::CreateEffectNew(173, N("grpMix"));
    OnBagChange([this](const std::shared_ptr<BagApi::BagChangeNotice>& notice) {
      // An entry without data doesn't tell its type, so it counts as a possible character and
      // renews the page.
      if (std::ranges::none_of(notice->list, [](const BagApi::BagChangeEntry& change) {
            return !change.data || ItemKinds::GetIsGreek(change.data->type);
          }))
        return;  // other items must not undo the choice
      grades_->RefreshCurItems();
      // The copies in left_ may no longer match the bag, so the choice starts over with new ones.
      Select(grade_);
    });
  }
  void ShowIndexCallBack(int) override {
    grades_->ChangeToIndex(1);
    Select(1);
  }
  void OnFlush(const Value& t, int) override {
    // A flush without a result gives 0 and must leave the choice alone.
    const int made = int(t["result"]["item"].Int());
    if (!made) return;
    Select(grade_);
    const Size size = N("grpMix").GetContentSize();
    // The item id is captured by value, because the callback can run after this method has
    // returned.
    PlayEffectOnceNew(171, Point{size.width / 2, size.height / 2}, N("grpMix").As(), [made] {
      BagCtrl::StartFlyItem(made);
      FloatingTopRightText(L("Greek.Tip9", {ItemData::GetItemNameRich(made)}));
    });
  }

  // Every start of a choice comes through here: a grade clicked, the page shown, the bag changed
  // or a mix done. The three places are emptied and left_ is filled again from the bag.
  void Select(int index) {
    grade_ = index;
    N("labDesc").SetText(L("Greek.Tip2", {Cfg("TianShuCfg")["allGrade"][grade_]["name"]}));
    chosen_ = {};
    left_.clear();
    // Put and TakeBack change the counts, so they work on copies; the stacks in BagData keep their
    // real numbers.
    for (const ItemPtr& item : GreekCC::GetBagItemsByQuality(grade_))
      left_.push_back(std::make_shared<ItemDataWrapper>(*item));
    Show();
  }
  // Moves one character into the first free place. A stack of 3 goes to 2, then 1, and on the
  // third click leaves left_ with its count still at 1, which TakeBack relies on. With all places
  // taken, nothing happens.
  void Put(const ItemPtr& item) {
    const auto place = std::ranges::find(chosen_, ItemPtr());
    if (place == chosen_.end()) return;
    *place = item;
    if (item->num > 1)
      --item->num;
    else
      std::erase(left_, item);
    Show();
  }
  // Of a stack that stands in several places, the first gives its character back.
  void TakeBack(size_t place) {
    // Keeps the stack alive and known while its place is set to null.
    const ItemPtr item = chosen_[place];
    if (!item) return;
    *std::ranges::find(chosen_, item) = nullptr;
    // Stacks are compared by pointer. One still in left_ grows by 1; one that was used up returns
    // with the count of 1 it left with, so a stack of 3 that gets all three back ends at 3 again.
    if (std::ranges::count(left_, item))
      ++item->num;
    else
      left_.push_back(item);
    Show();
  }
  void Show() {
    for (size_t i = 0; i < inputs_.size(); ++i)
      inputs_[i]->SetData(chosen_[i] ? Value(int(chosen_[i]->item_id)) : Value());
    N("labEmpty").SetVisible(left_.empty());
    bag_->SetDataList(left_);
    // SendMix reads the series of all three places, so the button must stay off while one is null.
    N("btnDo").SetEnabled(!std::ranges::count(chosen_, ItemPtr()));
  }

  int grade_ = 1;
  std::array<ItemPtr, GreekCC::kMixed> chosen_;  // null: the place is empty
  std::vector<ItemPtr> left_;                    // copies of the stacks, with what is left of each
  Own<ListView> grades_;
  std::vector<Own<BaseCell>> inputs_;
  Own<GridScroll> bag_;
};
VIEW("Greek#Mix", GreekMixPage);

// Lists all words of all grades from the config, regardless of what the player has.
class GreekPreviewPage : public SubView {
  struct Cell : BaseRender {
    Own<ItemListView> chars;
    void CreateChildCallBack() override { chars = CreateItemListView("phChars"); }
    void OnFlush() override {
      // The row was stored as a shared pointer in the list's data and comes back as one.
      const auto row = data["row"].As<SuitRow>();
      N("labName").SetText(row->title);
      chars->SetData(data["items"]);
      N("richAttr").ParseRichText(GetGains(*row), 18);
    }
    bool CanSelect() const override { return false; }
  };
  void InitSkin() override { config_tab = {{"greek_skin", 3}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 2, 242);
    std::vector<Value> rows;
    for (const Value& grade : Cfg("TianShuCfg")["allGrade"])
      for (const Value& word : grade["wordList"]) {
        // The word's own items are passed as the characters owned, so each member is found.
        SuitRow row = GreekCC::MakeWord(grade, word, word["itemList"]);  // shown as complete
        rows.push_back({{"row", std::make_shared<SuitRow>(std::move(row))}, {"items", word["itemList"]}});
      }
    list_->SetDataList(rows);
  }
  Own<GridScroll> list_;
};
VIEW("Greek#Preview", GreekPreviewPage);
