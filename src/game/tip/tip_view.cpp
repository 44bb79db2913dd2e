// The window of a tip: the item, its sections, description and buttons. Its height fits them.
#include "engine/text/rich_text.h"
#include "game/bag/api.h"
#include "game/bag/bag_data.h"
#include "game/equipment/api.h"
#include "game/golden_equip/api.h"
#include "game/tip/tip_body.h"
#include "game/tip/tip_ctrl.h"
#include "ui/equip/tip_section.h"
#include "ui/media/audio_manager.h"

// One class serves three windows, told apart by view_def->def_str; each reads its item from its
// own view_def->view_data. LoadCallBack creates the widgets and handlers once, and FlushPanel
// fills them again for each item. The flush steps depend on each other: later ones read the
// visibility and the sizes that earlier ones have set.
class BaseTip : public BaseView {
  static constexpr size_t kMore = 4;  // buttons in the list
  static constexpr float kCellScale = 1.1f;

  void InitSkin() override {
    config_tab = {{"tip_ui_cfg", 1}};
    zorder = COMMON_CONSTS::SELECT_ITEM_TIPS + 1;
    is_async_load = false;
    view_cache_time = ViewCacheTime::MOST;
    needs_data = true;
    // Returning here leaves the modal state, closing by a click and the dark background at their
    // defaults for the window of the worn piece.
    if (view_def->def_str == "CompareEquipTip") return;  // it closes with the other one
    is_modal = is_any_click_close = true;
    background_opacity = 120;
  }

  void LoadCallBack(int, int) override {
    cell_ = CreateItemPicture("phItem");
    Node(cell_->GetView()).SetScale(kCellScale);
    N("labName").SetFontName("title");
    // The callback ignores its number and returns whatever FlushLook has stored in worn_look_.
    look_ = CreateModel("phLook", [this](int) { return worn_look_; });
    look_->SetFrameInterval(FrameTime::Effect);
    glow_ = AnimateSprite::create();
    PutAt("phGlow", glow_);
    shimmer_ = CreateModel("phShimmer", ResPath::GetTitleAnimPath);
    Click("btnLess", [this] { SetCount(count_ - 1); });
    Click("btnAdd", [this] { SetCount(count_ + 1); });
    // The handlers look into buttons_ only when clicked, so they stay valid when a flush replaces
    // the buttons.
    Click("btnDo", [this] { Run(0); });
    Click("btnOther", [this] {
      // With exactly two buttons this is the second one itself; with more it shows or hides the
      // list.
      if (buttons_.size() == 2) return Run(1);
      N("grpMore").SetVisible(!N("grpMore").IsVisible());
    });
    for (size_t i = 1; i <= kMore; ++i) Click({"btnMore", int(i)}, [this, i] { Run(i); });
    // A button that stays leaves the tip open after its action, so everything is filled again,
    // which also sets the number to buy back to 1. Otherwise the cell alone is refreshed.
    OnBagChange([this] {  // the item's count or state may have changed
      std::ranges::any_of(buttons_, &TipAct::Button::stays) ? FlushPanel()
                                                            : cell_->SetData(view_def->view_data["item"]);
    });
    Bind(BagApi::KNAPSACK_ITEM_DELETE, [this](const ItemPtr& item) {
      // Compared by series and not by pointer, as the deleted item may come as another object.
      const ItemPtr shown = view_def->view_data["item"].As<ItemDataWrapper>();
      if (shown && shown->series == item->series) CloseHelper();
    });
  }
  void OpenCallBack() override { AudioManager::Instance->PlayEffectById(AudioEffect::OpenTip); }
  void CloseCallBack() override {
    AudioManager::Instance->PlayEffectById(AudioEffect::OpenTip);
    for (const auto& clock : clocks_)  // the nodes stay for a long time
      if (clock) clock->StartTime(false);
  }

  void OnFlush(const Value& t, int) override {
    // t["item"] is the whole table with item, from and param, as TipCtrl::Open builds it, not the
    // item alone.
    view_def->view_data = t["item"];
    FlushPanel();
  }
  void FlushPanel() override {
    const Value& shown = view_def->view_data;
    if (!shown) return;
    // SetCount writes "num" into param_; the copy keeps that out of view_data.
    param_ = shown["param"] ? shown["param"].Copy() : Value::NewTable();
    TipItem item(ItemData::ToItem(shown["item"]), EquipTip::FromView(shown["from"].Int()), param_);
    // The same rule chooses the piece for the second window, so the difference in power refers to
    // the piece shown there. It is set before the steps below, which read it.
    item.worn = TipCtrl::GetWorn(item.item, item.from);
    FlushHead(item);
    FlushPower(item);
    FlushLines(item);
    FlushTexts(item);
    FlushLook(item);
    FlushButtons(item);
    price_ = TipCtrl::GetPrice(item);
    N("grpBuy").SetVisible(bool(price_));
    // SetCount reads the price, so it runs only if there is one.
    if (price_) SetCount(1);
    // Needs the visibility and heights set above. FlushGlow comes after it, as it stretches the
    // glow to the background's new size.
    Stack();
    FlushGlow(item);
  }

  // By the colour of the name, which the frame shares.
  static int GetQuality(const ItemCfg& cfg) {
    // The place in ITEM_COLOR.items is added to the first quality, so the third colour gives first
    // + 2. A colour that isn't listed counts as quality 1.
    const auto* found = std::ranges::find(ITEM_COLOR.items, UInt2C3b(cfg.color));
    return found == std::end(ITEM_COLOR.items) ? 1 : ITEM_COLOR.first + int(found - ITEM_COLOR.items);
  }

  void FlushHead(const TipItem& item) {
    std::string name = ItemData::GetItemShowName(item.item, item.cfg);
    const bool is_golden = ItemKinds::GetIsGoldenEquip(item.cfg->type);  // rings have another level there
    int level = is_golden || ItemKinds::IsBaseEquipType(item.cfg->type) ? item.item->strengthen_level : 0;
    // A golden piece without a level of its own shows that of its slot. If this is 0 too, the name
    // gets no level.
    if (!level && item.GetSlot() && is_golden)
      level = GoldenEquip::GetStrength(*item.GetSlot(), item.IsOther());
    if (level) name += " " + Qianghua::FormatLevStr(level);
    const int quality = GetQuality(*item.cfg);
    cell_->SetItemTipFrom(item.from);
    cell_->SetData(item.item);
    N("imgBg").SetImage(ResPath::GetCommonLevel("ty_tip_" + std::to_string(quality)));
    N("imgHead").SetImage(ResPath::GetCommonLevel("ty_dk1_tips" + std::to_string(quality)));
    constexpr int kRoom = 10;  // characters of the large size
    // The length includes the level added above, so a short name can still get the small size.
    N("labName")
        .SetFontSize(GlobalFunc::GetStrLen(name) > kRoom ? 20 : 26)
        .SetText(name)
        .SetColor(ItemData::FormatNameColor(item.cfg->color))
        .EnableOutline();
    // FlushLines reads this visibility to keep the stamp's place free, so the head has to be
    // filled before it.
    N("imgWorn").SetVisible(item.from == EquipTip::FROM_BAG_EQUIP ||
                            item.from == EquipTip::FROM_EQUIP_COMPARE);
  }

  // The battle power of the piece, and its difference from the worn one.
  void FlushPower(const TipItem& item) {
    // Items without an EquipLine count as 0, which hides the whole group.
    const int64_t power = item.GetLine() ? item.GetPower() : 0;
    N("grpPower").SetVisible(power > 0);
    if (power <= 0) return;
    auto& rich = *N("richPower").As<XRichText>();
    rich.removeAllElements();
    auto add = [&](const std::string& words, const char* font, float size, Color3B color) {
      rich.pushBackElement(XRichElementText::create(words, font, size, color));
    };
    auto number = [](int64_t count) { return GameMath::FormatNum(std::to_string(count)); };
    add(L("Tip.Power"), "", 20, COLOR3B::TU1);
    add(number(power), "bold", 30, {255, 224, 130});
    if (!item.worn) return;
    // The worn piece is rated with the origin that its own window uses, so the numbers agree. A
    // power of 1200 against 1500 gives "↓ 300"; equal powers add nothing.
    const int64_t gain = power - TipItem(item.worn, EquipTip::FROM_EQUIP_COMPARE).GetPower();
    if (gain) add((gain > 0 ? "   ↑ " : "   ↓ ") + number(std::abs(gain)), "bold", 22, GetGainColor(gain));
  }

  // The head has room for two lines beside the cell. A third one is beside the power, if it fits.
  void FlushLines(const TipItem& item) {
    constexpr float kGap = 20, kStamp = 86;
    const float stamp = N("imgWorn").IsVisible() ? kStamp : 0;  // it is at the right end of that line
    // The clocks call this after the function has returned, so it holds a copy of the item.
    // "a\nb\nc" gives "a\nb" and "c"; with one or two lines the second half is empty.
    const auto split = [item] {
      const std::string all = TipSection::GetHead(item);
      const size_t second = all.find('\n'),
                   third = second == all.npos ? all.npos : all.find('\n', second + 1);
      return third == all.npos ? std::pair(all, std::string())
                               : std::pair(all.substr(0, third), all.substr(third + 1));
    };
    auto &power = *N("richPower").As<XRichText>(), &beside = *N("richBeside").As<XRichText>();
    N("richBeside").ParseRichText(split().second, 18);
    // The widths compared below are valid only after a layout.
    for (XRichText* rich : {&power, &beside}) rich->layoutNow();
    // The rest goes beside the power only if the power is shown, the rest is a single line, and
    // both with the gap and the stamp fit the width. Otherwise the whole text stays in the head.
    const bool fits = N("grpPower").IsVisible() && split().second.find('\n') == std::string::npos &&
                      power.getLayoutSize().width + kGap + beside.getLayoutSize().width + stamp <=
                          power.getContentSize().width;
    N("richBeside").SetVisible(fits).SetPosition(power.getPosition().x - stamp, beside.getPosition().y);
    // They may contain a countdown.
    clocks_[0] = TimerTxt("richHead", [=] { return fits ? split().first : TipSection::GetHead(item); });
    // The text is built again at each call, but `fits` keeps the value of this flush, so a
    // countdown doesn't move lines between the two places.
    clocks_[1] = TimerTxt("richBeside", [=] { return split().second; });
    // GetSpare reads this height when Stack runs.
    N("richHead").As<XRichText>()->layoutNow();
  }

  void FlushTexts(const TipItem& item) {
    auto& view = *N("scrollText").As<XScrollView>();
    text_height_ = ShowTipText(view, TipSection::Get(item));
    view.setVisible(text_height_ > 0);
    // Write returns 0 for an empty text, so the description and its line disappear together.
    const bool has_desc = Write(N("richDesc"), TipDesc::Get(item), COLOR3B::OLIVE) > 0;
    N("richDesc").SetVisible(has_desc);
    N("imgLine").SetVisible(has_desc);
    constexpr int kShimmer = 79;
    const bool is_usual = ItemKinds::IsBaseEquipType(item.cfg->type);
    N("grpShimmer").SetVisible(is_usual);
    shimmer_->Show(is_usual ? kShimmer : 0);
  }

  void FlushLook(const TipItem& item) {
    // The window of the worn piece shows no look.
    worn_look_ = item.from == EquipTip::FROM_EQUIP_COMPARE ? ResPath::Anim() : TipLook::Get(item);
    N("grpLook").SetVisible(bool(worn_look_));
    // The number is 1 for each look, so a changed path alone would not be noticed; going through 0
    // makes the model load again.
    look_->Show(0);  // else it keeps the last one
    look_->Show(bool(worn_look_));
  }

  // Precious items have a glow around the tip.
  void FlushGlow(const TipItem& item) {
    constexpr int kWhole = 100, kMostReborn = 5;
    const ItemDataWrapper& data = *item.item;
    // Reborn goes before yuhua, and both before the configured effect. A dragonReborn of 7 is
    // limited to 5 and gives 105; a yuhua of 3 gives 103.
    const int effect = data.dragonReborn ? kWhole + std::min(data.dragonReborn, kMostReborn)
                       : data.yuhua      ? kWhole + data.yuhua
                                         : item.cfg->tipEffectId;
    glow_->setVisible(effect > 0);
    if (effect <= 0) return glow_->setStop();
    constexpr float kInterval = 0.1f;
    constexpr Size kPicture{416, 480};
    const ResPath::Anim anim = ResPath::GetItemTipQualityAnim(effect);
    glow_->setAnimate(anim.path, anim.name, AnimateSprite::kEndless, kInterval);
    const Size size = N("imgBg").GetContentSize();
    // The picture is stretched to the tip: at 416 by 600 the scales are 1 and 1.25.
    glow_->setScale(size.width / kPicture.width, size.height / kPicture.height);
    glow_->setPosition(size.width / 2, size.height / 2);
  }

  // Sets how many to buy: at least one, and no more than the role can pay.
  void SetCount(int64_t wanted) {
    const int64_t each = price_["count"].Int(), owned = BagData::GetMyOwnCount(price_);
    // With 950 owned and a price of 300 the limit is 950 / 300 = 3. With 200 owned it would be 0
    // and is raised to 1, and the price of 300 is then shown in red. A price of 0 limits the
    // number to 1 and avoids dividing by zero.
    count_ = std::clamp<int64_t>(wanted, 1, std::max<int64_t>(each ? owned / each : 1, 1));
    param_.Set("num", count_);
    N("labCount").SetText(std::to_string(count_));
    N("richPrice")
        .ParseRichText(L("Tip.Price", {count_ * each <= owned ? COLORSTR::WHITE_1 : COLORSTR::RED,
                                       count_ * each, BagData::GetConsumeName(price_)}),
                       18);
  }

  // Returns the height.
  static float Write(const Node& node, const std::string& words, Color3B color) {
    auto& rich = *node.As<XRichText>();
    node.ParseRichText(words, 18, color);
    rich.layoutNow();
    // An empty text may still have a line's height after the layout, so its height is set to 0
    // here.
    const float height = words.empty() ? 0 : rich.getLayoutSize().height;
    rich.setContentWH(rich.getContentSize().width, height);
    return height;
  }

  void FlushButtons(const TipItem& item) {
    buttons_ = TipAct::Get(item);
    // One main button and up to four in the list: of seven buttons the first five are shown, the
    // others left out.
    const size_t count = std::min(buttons_.size(), kMore + 1);
    N("grpBtns").SetVisible(count > 0);
    N("grpMore").SetVisible(false);
    N("btnOther").SetVisible(count > 1);
    if (count) {
      Show("btnDo", buttons_[0]);
      N("btnDo").SetImage(ResPath::GetCommonBtn(buttons_[0].glows ? "btn_main_216x54" : "btn_blue_216x54"));
    }
    constexpr float kRight = 284;
    // A single button stands in the middle; otherwise it moves aside for btnOther.
    N("btnDo").SetPosition(count == 1 ? N("grpBtns").GetContentSize().width / 2 : kRight,
                           N("btnDo").GetPosition().y);
    if (count == 2) Show("btnOther", buttons_[1]);
    if (count > 2) SetBtn("btnOther", L("Tip.BtnMore"));
    // Index i in the list is also the index in buttons_, which the click handlers rely on. With
    // two buttons the first entry is filled as well, but the list stays closed.
    for (size_t i = 1; i <= kMore; ++i) {
      const NodeName button{"btnMore", int(i)};
      N(button).SetVisible(i < count);
      if (i < count) Show(button, buttons_[i]);
    }
  }
  void Show(const NodeName& node, const TipAct::Button& button) {
    SetBtn(node, button.name, true, button.reminds);
  }

  // Closes the tip first, as the button may open another one.
  void Run(size_t button) {
    // A copy, because the action can cause a flush that replaces buttons_ while it still runs.
    const TipAct::Button pressed = buttons_[button];
    if (!pressed.stays) CloseHelper();
    pressed.run();
  }

  // Height in the head that neither its words nor the cell fill; negative if the words need more.
  float GetSpare() {
    constexpr float kCell = 102, kWords = 54, kBelow = 6;  // to the cell's lower edge, and to the first line
    const float words = N("richHead").As<XRichText>()->getLayoutSize().height;
    // In a head 120 high, words of 40 end at 94, above the cell's edge at 102, which leaves 120 -
    // 102 - 6 = 12. Words of 80 end at 134 and give -20.
    return N("grpHead").GetContentSize().height - std::max(kWords + words, kCell) - kBelow;
  }

  // Stacks the parts from the lowest up. The sections scroll if the tip would be higher than the screen.
  void Stack() {
    constexpr float kGap = 10, kBelow = 14, kMost = 350;
    // Listed from the lowest to the highest. A part added here is both measured and placed by the
    // two loops below.
    constexpr const char* kParts[] = {"grpBtns", "grpShimmer", "richDesc", "imgLine",
                                      "grpBuy",  "scrollText", "grpPower", "grpHead"};
    const float width = N("imgBg").GetContentSize().width, below = buttons_.empty() ? kBelow : 0;
    // The first pass adds up everything but the sections, to learn how much height is left for
    // them.
    float height = below - GetSpare();
    for (const char* part : kParts)
      if (N(part).IsVisible() && part != std::string_view("scrollText"))
        height += N(part).GetContentSize().height + kGap;
    auto& view = *N("scrollText").As<XScrollView>();
    // On a screen 720 high with 300 taken by the other parts, 720 - 300 - 20 = 400 are free, and
    // kMost limits them to 350.
    const float room = std::min(kMost, GlobalData::screen_h - height - 2 * kGap);
    view.setContentWH(view.getContentSize().width, std::min(text_height_, room));
    // The inner size keeps the full height of the text, so whatever the view can't show is reached
    // by scrolling.
    view.setInnerSize(view.getContentSize().width, text_height_);
    view.jumpToTop();

    height = below;
    for (const char* part : kParts) {
      const Node node = N(part);
      if (!node.IsVisible()) continue;
      // The head moves down by its unused height over the part below, or up if its words need
      // more. The first pass has counted the same amount.
      if (part == std::string_view("grpHead")) height -= GetSpare();
      node.SetAnchorPoint(0.5f, 0).SetPosition(width / 2, height);
      height += node.GetContentSize().height + kGap;
    }
    // The last part has no neighbour above it, so its gap is taken off.
    height -= kGap;
    N("grpMore").SetAnchorPoint(0.5f, 0).SetPosition(N("btnOther").GetPosition().x,
                                                     N("grpBtns").GetContentSize().height);
    // Its upper left corner is at the tip's upper right one, so the look stands beside the tip and
    // adds nothing to its size.
    N("grpLook").SetAnchorPoint(0, 1).SetPosition(width, height);
    N("imgBg").SetContentWH(width, height).SetPosition(width / 2, height / 2);
    Node(root_node).SetContentWH(width, height);
  }

  Own<ItemCell> cell_;
  Own<ModelAnimate> shimmer_;
  ResPath::Anim worn_look_;  // how the item looks when it is worn
  Own<ModelAnimate> look_;
  Ref<AnimateSprite> glow_;
  Value param_, price_;
  int64_t count_ = 1;
  // Full height of the sections, set by FlushTexts and read by Stack, which may give the view
  // less.
  float text_height_ = 0;
  std::vector<TipAct::Button> buttons_;
  Weak<TimerTxtControl> clocks_[2];  // of the head
};
VIEW("CompareEquipTip EquipTip ItemTip", BaseTip);
