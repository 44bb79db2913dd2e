// The settings window: three pages of options, with sliders and buttons. Options are saved at once, sliders
// when their page closes.
#include "engine/widgets/bars.h"
#include "engine/widgets/check_box.h"
#include "game/misc/api.h"
#include "game/setting/api.h"
#include "game/setting/setting_ctrl.h"
#include "ui/media/audio_manager.h"

VIEW("Setting", BigWindow);

// The common part of the three pages. A page names its slot of options in the constructor, and
// adds its sliders and buttons in LoadCallBack after calling this one. FlushPanel then loads the
// sliders' bytes, dragging changes the copy in `dragged_`, and Save writes it back.
class SettingPage : public SubView {
 protected:
  SettingPage(int layout, HOT_KEY options, const char* names)
      : layout_(layout), options_(options), names_(names) {}
  void InitSkin() override { config_tab = {{"setting_ui_cfg", layout_}}; }

  void LoadCallBack(int, int) override {
    Click("btnRole", [this] {
      // Saves before leaving, as dragged values exist only in this page until then.
      ShowCommon(alert_, "确定返回角色选择界面吗？", [this] { Save(), Misc2::ReturnToRole(); });
    });
    // OR_SPID wins over SPID if it is set.
    const Value channel = OR_SPID.empty() ? SPID : OR_SPID;  // one channel has no login window
    N("btnLogin").SetVisible(!(Cfg("CLIENT_GAME_GLOBAL_CFG")["ID_TO_SPID"][29] == channel));
    Click("btnLogin", [this] {
      ShowCommon(alert_, "确定退出当前账号吗？", [this] { Save(), Misc2::ReturnToLogin(true); });
    });
    const bool is_system = options_ == HOT_KEY::SYS_SETTING;
    list_ = CreateGridScroll(
        "phOptions", "phOption",
        is_system ? ClassOf<Option<HOT_KEY::SYS_SETTING>>() : ClassOf<Option<HOT_KEY::GUAJI_SETTING>>(), 3,
        52, [=, this](int, const Value& row) {
          // The bit comes from the row's data, so the order of the rows is free. A press turns
          // over the stored bit rather than reading the check box.
          const int bit = int(row["bit"].Int());
          const bool on = !data->GetBit(options_, bit);
          is_system ? SettingApi::ChangeSetting(SETTING_TYPE(bit), on)
                    : SettingApi::ChangeGuaJiSetting(GUAJI_SETTING_TYPE(bit), on);
        });
    // Pages add their sliders after this, so a second load doesn't leave doubles.
    sliders_.clear();
    // A press doesn't touch its check box: the change comes back as an event, as do changes made
    // outside this window.
    Bind({SettingEventType::SYSTEM_SETTING_CHANGE, SettingEventType::GUAJI_SETTING_CHANGE},
         [this] { list_->RefreshCurItems(); });
  }
  void FlushPanel() override {
    list_->SetDataList(Language("Setting")[names_]);
    // Without sliders both copies stay zero and equal, so Save doesn't write to `slot_`, which
    // still names SOUND then.
    if (!sliders_.empty()) shown_ = dragged_ = data->GetBytes(slot_);
    for (const Slider& slider : sliders_) {
      N(slider.name).SetPercent(float(dragged_[slider.byte]));
      ShowPercent(slider);
    }
  }
  void CloseCallBack() override { Save(); }
  void Save() {
    // The exchange marks the values as saved, so closing the page after a button has saved them
    // sends nothing more. Bytes without a slider go back as they were loaded.
    if (std::exchange(shown_, dragged_) != dragged_) data->SetBytes(slot_, dragged_);
  }

  struct Slider {
    const char *name, *label;
    size_t byte;
  };
  void ShowPercent(const Slider& slider) {
    N(slider.label).SetText(std::to_string(dragged_[slider.byte]) + "%");
  }

  // A slider sets one byte of the slot that the page's sliders share.
  void Drag(const char* name, const char* label, HOT_KEY slot, size_t byte) {
    // There is one slot for the page, so its sliders must all name the same one.
    slot_ = slot;
    const Slider& slider = sliders_.emplace_back(Slider{name, label, byte});
    auto* widget = N(name).As<XSlider>();
    widget->setMaximum(99);
    // The capture copies the slider's data, though `slider` is a reference, so growth of the
    // vector can't leave it dangling.
    widget->addEventListener([=, this](XSlider*, float percent) {
      dragged_[byte] = int(std::lround(percent));
      ShowPercent(slider);
      OnDrag();
    });
  }
  // Called after `dragged_` has changed, for pages that apply a value before it is saved.
  virtual void OnDrag() {}

  // A button that opens a list, and shows the chosen entry.
  void Choose(const char* button, SettingData::SelectOption byte, const std::vector<std::string>& names,
              std::function<bool(int place)> may_choose = nullptr) {
    // A byte of 0 shows the first entry, and one that is too large the last. There must be at
    // least one name, since clamp needs its bounds in order.
    const int chosen = std::clamp(data->GetBytes(HOT_KEY::SELECT_OPTION)[byte], 1, int(names.size()));
    N(button).SetText(names[size_t(chosen - 1)]);
    Click(button, [=, this] {
      Value entries = Value::NewTable();
      for (const std::string& name : names) entries.Push({{"label", name}});
      auto choose = [=, this](int place) {
        // A refusal leaves both the stored byte and the button's text alone.
        if (may_choose && !may_choose(place)) return;
        // Read again at the moment of choice: the buttons share this slot, and older bytes would
        // undo a choice made with another one.
        auto bytes = data->GetBytes(HOT_KEY::SELECT_OPTION);
        bytes[byte] = place;
        data->SetBytes(HOT_KEY::SELECT_OPTION, bytes);
        N(button).SetText(names[size_t(place - 1)]);
      };
      // One list serves the page's buttons; opening it hands over the entries and the callback of
      // the button pressed.
      if (!combo_) combo_ = New<ComboBox>();
      const XNode* node = N(button).As();
      combo_->SetDataAndOpen(entries, choose, node->convertToWorldSpace({0, node->getContentSize().height}),
                             0, node->getContentSize().width);
    });
  }

  SettingData* data = SettingData::Instance;
  // What was last loaded or saved, and what the sliders show now.
  SettingData::Bytes shown_{}, dragged_{};

 private:
  // The slot is a template argument because the list is given a class, not an object that could
  // carry it.
  template <HOT_KEY slot>
  struct Option : BaseRender {
    void CreateChildCallBack() override { N("checkOn").SetTouchEnabled(false); }  // the row takes the presses
    void OnFlush() override {
      N("labName").SetText(data["name"]);
      N("checkOn").template As<XCheckBox>()->setSelected(
          SettingData::Instance->GetBit(slot, int(data["bit"].Int())));
    }
    bool CanSelect() const override { return false; }
  };

  int layout_;
  HOT_KEY options_;
  const char* names_;  // the options' list in the language table
  HOT_KEY slot_ = HOT_KEY::SOUND;
  std::vector<Slider> sliders_;
  Own<GridScroll> list_;
  Own<ComboBox> combo_;
  Own<Alert> alert_;
};

class SettingAssistPage : public SettingPage {
 public:
  SettingAssistPage() : SettingPage(1, HOT_KEY::SYS_SETTING, "Assist") {}

 private:
  void LoadCallBack(int index, int times) override {
    SettingPage::LoadCallBack(index, times);
    Drag("sliderMusic", "labMusic", HOT_KEY::SOUND, SettingData::MusicPercent);
    Drag("sliderVoice", "labVoice", HOT_KEY::SOUND, SettingData::VoicePercent);
  }
  // Makes a drag audible at once. Both volumes are set, the one not dragged to the value it had.
  void OnDrag() override {
    AudioManager::Instance->SetMusicVolume(dragged_[SettingData::MusicPercent] / 100.0);
    AudioManager::Instance->SetEffectsVolume(dragged_[SettingData::VoicePercent] / 100.0);
  }
};
VIEW("Setting#Assist", SettingAssistPage);

class SettingProtectPage : public SettingPage {
 public:
  SettingProtectPage() : SettingPage(2, HOT_KEY::GUAJI_SETTING, "Protect") {}

 private:
  void LoadCallBack(int index, int times) override {
    SettingPage::LoadCallBack(index, times);
    Drag("sliderHp", "labHp", HOT_KEY::SUPPLY, SettingData::HpPercent);
    Drag("sliderMp", "labMp", HOT_KEY::SUPPLY, SettingData::MpPercent);
    Drag("sliderRun", "labRun", HOT_KEY::SUPPLY, SettingData::RunPercent);
    std::vector<std::string> drugs;
    for (int drug : SettingData::DRUG_T) drugs.push_back(ItemData::GetItemName(drug));
    // Asks before storing whether the role may use the potion. Places count from 1, so place 2 is
    // DRUG_T[1], item 682.
    Choose("btnDrug", SettingData::HpSelect, drugs, [](int place) {
      return !ItemData::CheckItemIsLimitUseByIdAndPlayTip(SettingData::DRUG_T[place - 1]);
    });
  }
};
VIEW("Setting#Protect", SettingProtectPage);

class SettingFightingPage : public SettingPage {
 public:
  SettingFightingPage() : SettingPage(3, HOT_KEY::GUAJI_SETTING, "Fighting") {}

 private:
  void LoadCallBack(int index, int times) override {
    SettingPage::LoadCallBack(index, times);
    std::vector<std::string> levels, counts;
    // Names must keep the order of their tables, as it is the place that gets stored: the second
    // entry, 5, is saved as 2.
    for (int level : SettingData::PICK_EQLV) levels.push_back(std::to_string(level) + "阶以上");
    for (int count : SettingData::DIG_COUNT) counts.push_back(count ? std::to_string(count) + "次" : "不限");
    Choose("btnLevel", SettingData::PickEqSelect, levels);
    Choose("btnDig", SettingData::DigSelect, counts);
  }
  void FlushPanel() override {
    SettingPage::FlushPanel();
    // Looked up again at each flush, so a condition met later shows the group then.
    N("grpDig").SetVisible(GameCondMgr::Instance->GetValue("CondId291"));
  }
};
VIEW("Setting#Fighting", SettingFightingPage);
