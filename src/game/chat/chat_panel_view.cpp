// The panel that inserts phrases, faces, items and the role's place into a text: that of the input which was used last, in any window.
#include "engine/widgets/check_box.h"
#include "game/ancient/api.h"
#include "game/bag/bag_data.h"
#include "game/chat/api.h"
#include "game/equip/api.h"
#include "game/ring/api.h"
#include "game/setting/api.h"
#include "ui/chat/chat_input.h"
#include "ui/item/base_cell.h"
#include "ui/window/habits.h"

class ChatComCtrl : public BaseController {
  SINGLETON(ChatComCtrl)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;

  // Without an input, the chat window is opened and gets the item in the table under "item";
  // ChatView::OnFlush reads it from there and puts it into its own input.
  bool AddItem(const Value& item) {
    if (ChatInput* input = ChatInput::GetLast())
      input->AddItem(item);
    else
      OpenFlushByDef("Chat", 0, "item", {{"item", item}});
    return true;
  }
};
MODULE(ChatComCtrl);
PROVIDE(Chat::AddItem, ChatComCtrl::AddItem);

class ChatPanelView : public OpensWithSound<BaseView> {
  // The numbers are also those of the nodes btnPage and grpPage in the layout, so a new page needs
  // both nodes with its number, and kPages must name the last one.
  enum Page { Phrases = 1, Faces, Items, Options, kPages = Options };

  struct Phrase : BaseRender {
    void OnFlush() override { N("labDesc").SetText(data); }
    Node CreateSelectEffect() override { return {}; }
  };
  struct FaceCell : BaseRender {
    void OnFlush() override { N("imgFace").SetImage(ResPath::GetFace(data)); }
    bool CanSelect() const override { return false; }
  };
  struct Cell : BaseCell {
    // A press on the cell inserts the item into the text, so it must not open the item's tips.
    Cell() { SetIsShowTips(false); }
  };
  struct Option : BaseRender {
    void CreateChildCallBack() override { N("checkOn").SetTouchEnabled(false); }  // the whole row is pressed
    void OnFlush() override {
      N("labName").SetText(data["name"]);
      // Read from the settings at each flush; the box keeps no state of its own that could differ
      // from them.
      N("checkOn").As<XCheckBox>()->setSelected(SettingApi::GetOneGuajiSetting(GetBit(data)));
    }
    bool CanSelect() const override { return false; }
    static GUAJI_SETTING_TYPE GetBit(const Value& row) { return GUAJI_SETTING_TYPE(row["bit"].Int()); }
  };

  void InitRes() override { texture_path_list = {"res/xui/face.png"}; }
  void InitSkin() override {
    is_any_click_close = true;
    config_tab = {{"chat_ui_cfg", 2}};
  }

  void LoadCallBack(int, int) override {
    SetRootNodeOffPos({100, -20});  // beside the chat
    for (int page = Phrases; page <= kPages; ++page)
      Click({"btnPage", page}, [this, page] { ShowPage(page); });
    Click("btnPlace", [] { Tell([](ChatInput& input) { input.AddLocation(); }); });
    // A phrase is inserted before the panel closes. Faces and items leave it open, so that several
    // can be added in a row.
    phrases_ = CreateListView("phPhrases", "phPhrase", ClassOf<Phrase>(), [this](int, const Value& phrase) {
      Tell([&](ChatInput& input) { input.AddStr(phrase.Str()); });
      CloseHelper();
    });
    faces_ = CreateGridScroll("phFaces", "phFace", ClassOf<FaceCell>(), 8, 58,
                              [](int face) { Tell([=](ChatInput& input) { input.AddFace(face); }); });
    items_ = CreateGridScroll("phItems", {}, ClassOf<Cell>(), 5, 90, [](int, const Value& item) {
      // Cells without an item can be pressed, too, and then do nothing.
      if (item) Tell([&](ChatInput& input) { input.AddItem(item); });
    });
    options_ = CreateListView("phOptions", "phOption", ClassOf<Option>(), [this](int, const Value& row) {
      const auto bit = Option::GetBit(row);
      // Writes the opposite of the stored value, then has the rows drawn again, as the check box
      // doesn't change by itself.
      SettingApi::ChangeGuaJiSetting(bit, !SettingApi::GetOneGuajiSetting(bit));
      options_->RefreshCurItems();
    });
    Click("btnBag", [this] { ShowItems(false); });
    Click("btnWorn", [this] { ShowItems(true); });
  }

  // Fills the lists anew at each opening and starts with the phrases, while the choice between bag
  // and worn items is kept from the last time.
  void ShowIndexCallBack(int) override {
    phrases_->SetDataList(Language("Chat")["ChatDefaultStr"]);
    Value numbers = Value::NewTable();
    // Faces are numbered from 1 up to the one before BIGCHATFACE_ID_FIRST, which is itself left
    // out.
    for (int face = 1; face < COMMON_CONSTS::BIGCHATFACE_ID_FIRST; ++face) numbers.Push(face);
    faces_->SetDataList(numbers);
    options_->SetDataList(Language("Chat")["Options"]);
    ShowItems(shows_worn_);
    ShowPage(Phrases);
  }

  void ShowPage(int shown) {
    if (shown == Items) ShowItems(shows_worn_);  // the bag may have changed since the panel opened
    for (int page = Phrases; page <= kPages; ++page) {
      N({"grpPage", page}).SetVisible(page == shown);
      ShowChosen(N({"btnPage", page}), page == shown);
    }
  }

  static void ShowChosen(const Node& tab, bool chosen) {
    tab.SetImage(ResPath::GetCommonBtn(chosen ? "nav5_select" : "nav5_normal"));
  }

  // Remembers the choice, marks its button and fills the grid. It jumps to the top because the new
  // list may be shorter than the one scrolled through before.
  void ShowItems(bool worn) {
    shows_worn_ = worn;
    ShowChosen(N("btnBag"), !worn);
    ShowChosen(N("btnWorn"), worn);
    items_->SetDataList(worn ? GetWorn() : GetBag());
    items_->JumpToTop();
  }

  // Joins three sources in a fixed order: the equipment slots 0 to 27, the slots of gods, and what
  // the ring module offers for the chat. Empty slots are left out, so a place in the grid says
  // nothing about the slot.
  static std::vector<ItemPtr> GetWorn() {
    constexpr int kLastSlot = 27;
    std::vector<ItemPtr> worn;
    for (int slot = 0; slot <= kLastSlot; ++slot)
      if (const ItemPtr item = EquipApi::GetEquipDataBySolt(slot)) worn.push_back(item);
    for (int slot : {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 17, 18})  // equipment of gods
      if (const ItemPtr item = Ancient::GetSlotData(slot)) worn.push_back(item);
    std::ranges::copy(Ring::GetChatShowEquip(), std::back_inserter(worn));
    return worn;
  }
  static std::vector<ItemPtr> GetBag() {
    // The bag's data may not exist yet; the grid is then empty.
    return BagData::Instance ? BagData::Instance->CopyBagListByType(0) : std::vector<ItemPtr>();
  }

  template <class F>
  static void Tell(F call) {
    // The input is looked up at each press and not kept, since the last one used can change while
    // the panel is open. Without one, the press has no effect.
    if (ChatInput* input = ChatInput::GetLast()) call(*input);
  }

  Own<ListView> phrases_, options_;
  Own<GridScroll> faces_, items_;
  bool shows_worn_ = false;
};
VIEW("ChatPanel", ChatPanelView);
