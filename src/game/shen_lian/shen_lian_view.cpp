// The pages and windows of refining, each for both lines.
#include "engine/engine.h"
#include "engine/scene/on_screen.h"
#include "engine/scene/presses.h"
#include "game/browse/api.h"
#include "game/mount/api.h"
#include "game/mount/types.h"
#include "game/role/api.h"
#include "game/shen_lian/shen_lian_cc.h"
#include "game/shop/api.h"
#include "game/supreme/api.h"
#include "ui/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/tip_section.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/rich_text/write_marks.h"
#include "ui/widget/stage_place.h"

// One controller for both handlers: ShenLianCC keeps the refining of worn pieces, MountShenLianCC
// that of mounts. The views below reach them through Instance.
class ShenLianCtrl : public HandlersCtrl<ShenLianCtrl, ShenLianCC, MountShenLianCC> {
  SINGLETON(ShenLianCtrl)
};
MODULE(ShenLianCtrl);

VIEW("ShenLian", BigWindow);

namespace {

// {type, type_str, value_str}; nil: none is set. `job`: the profession; 0: the role's own.
Value FormatAttr(const ShenLianLine& line, int pos, const ShenLianBaseCC::Attr& attr, int job = 0) {
  // The level and the index of the attribute pick its row for this position. Formatting gives a
  // list that counts from 1, so [1] is the entry of this single attribute, or nil if there was
  // nothing to format.
  return RoleApi::FormatAttrOfJob(line.GetAttrCfg(pos, attr.lv, attr.index), job)[1];
}

// "生命 +1200" in the attribute's colour; "": none is set.
std::string TextOf(const ShenLianLine& line, int pos, const ShenLianBaseCC::Attr& attr, int job = 0,
                   const char* between = " ") {
  // The colour depends on the type in the formatted text, so nil must be ruled out before the type
  // is read. The page passes a wide colon as the separator for its summary; the cards keep the
  // space.
  const Value text = FormatAttr(line, pos, attr, job);
  return text ? WordColor(line.GetColor(int(text["type"].Int())),
                          text["type_str"].Str() + between + text["value_str"].Str())
              : "";
}

// The icon of the attribute's type; type 0: none is set.
std::string PictureOf(const ShenLianLine& line, int pos, const ShenLianBaseCC::Attr& attr) {
  // Reading the type of nil gives 0, so an unset attribute leads to attr_0.png and callers need no
  // test of their own.
  return Format("res/xui/shen_lian/attr_%d.png", {FormatAttr(line, pos, attr)["type"].Int()});
}

// Choose sets the position and calls FlushPanel, which draws everything from slot_ and pos_; the
// cells then ask the handler for their own details. While slot_ is 0, only the list and the label
// for an empty list are drawn.
template <class Handler>
class ShenLianPage : public SubView {
  struct SlotCell : BaseRender {
    void CreateChildCallBack() override { cell = CreateItemPicture("phItem"); }
    void OnFlush() override {
      const int slot = int(data["slot"].Int());
      const ItemPtr piece = data["item"].template As<ItemDataWrapper>();
      cell->SetData(piece);
      N("labName").SetText(data["name"]);
      // kPositions is the fallback for a config without maxSlot.
      N("labState")
          .SetText(L("ShenLian.Tip12",
                     {Handler::Instance->CountSet(slot),
                      Handler::Instance->line.GetCfg()["maxSlot"].Int(ShenLianLine::kPositions)}));
      // Without a position the question is about the whole slot; PosCell asks it for a single
      // position.
      Node(view).SetRemindFlag(Handler::Instance->CanRefine(slot));
    }
    Own<ItemCell> cell;
  };
  // The cell's own index is the position and its data is just the slot, so showing another slot
  // takes no more than SetData with the new number.
  struct PosCell : BaseRender {
    void OnFlush() override {
      const int slot = int(data.Int());
      Handler& cc = *Handler::Instance;
      const auto vo = cc.GetPosVo(slot, index);
      const bool is_open = cc.IsOpen(slot, index);
      const std::string set = TextOf(cc.line, index, vo.attr);
      N("labLv").SetText(is_open && vo.attr ? L("ShenLian.Lv", {vo.attr.lv}) : "");
      const int needed = cc.line.GetUnlockLv(index);
      // A mount's position opens with the level of that mount, so the hint names the mount too;
      // for a piece the needed level is enough.
      const std::string closed = kMounts
                                     ? L("ShenLian.TipMountLv", {Mount::GetCfg(slot)["MountName"], needed})
                                     : L("ShenLian.Tip6", {needed});
      // Closed comes first, so an attribute set on a closed position is not shown in its cell. An
      // open position shows its attribute, or a hint that none is set.
      N("richAttr").ParseRichText(!is_open ? closed : vo.attr ? set : L("ShenLian.Tip5"), 20);
      Node(view).SetRemindFlag(cc.CanRefine(slot, index));
    }
  };

  void InitSkin() override { config_tab = {{"shen_lian_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    // Another slot starts again at position 1. For mounts this is quiet: picking a mount whose
    // first position is still closed brings up no notice.
    list_ = CreateListView("phList", "phCell", ClassOf<SlotCell>(), [this](int, const Value& row) {
      slot_ = int(row["slot"].Int());
      Choose(1, kMounts);
    });
    // A press on a position is not quiet, so a closed one explains itself.
    places_ = CreateCellGroup<PosCell>(ShenLianLine::kPositions, "phPosCell",
                                       [this](int pos) { Choose(pos, false); });
    attr_ = CreateAttrView1("phAttr");
    PutAt("phDisplay", display_);
    constexpr float kFeet = 105, kScale = 0.66f, kPiece = 150;
    if (kMounts)  // mounts stand on the ground, pieces float
      Node(display_).SetPosition(Ph("phDisplay").x, Ph("phDisplay").y - kFeet).SetScale(kScale);
    // The lit area of a mount starts at its feet and is 330 * 0.66 = 217.8 high. A piece is placed
    // by its middle, so its area starts at -75 and is 150 high.
    StagePlace(display_).Light(kMounts ? Rect{0, 0, 0, 330 * kScale} : Rect{0, -kPiece / 2, 0, kPiece});
    // The slot and position are read at the moment of the press. They travel under "open", the key
    // from which the window's OnFlush takes them.
    Click("btnDo", [this] { OpenFlushByDef(cc_->line.window, 0, "open", {{"slot", slot_}, {"pos", pos_}}); });
    Click("btnHelp", [this] { RuleDescTipApi::Show(Join(cc_->line.GetCfg()["desc"], "\n")); });
    OnBagChange(ON(FlushPanel));
    // Money decides whether a step can be paid for. The role's level matters as well, since the
    // level of a mount depends on that of its rider.
    OnRoleAttr({cc_->line.GetMoney(), OBJ_ATTR::CREATURE_LEVEL}, ON(FlushPanel));
    Bind(SupremeApi::EventEquip, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    const std::vector<int> slots = cc_->GetShowList();
    // For mounts the test holds at once, so the first one is taken. For pieces it is the first
    // that can be refined: with slots 3 and 10, of which only 10 is ready, the page opens on 10.
    // If none is ready the first slot is taken, and 0 if the list is empty.
    const auto ready =
        std::ranges::find_if(slots, [this](int each) { return kMounts || cc_->CanRefine(each); });
    slot_ = ready != slots.end() ? *ready : slots.empty() ? 0 : slots[0];
    Choose(1, kMounts);
    // Has to follow Choose, because FlushPanel selects the row that is scrolled to here.
    list_->SetSelectItemToTop(list_->GetSelectIndex());
  }

  // A closed position has no button, and a notice explains it.
  void Choose(int place, bool quiet) {
    pos_ = place;
    FlushPanel();
    for (auto& cell : places_) cell->SetSelect(cell->GetIndex() == pos_);
    // slot_ is tested after FlushPanel, which may have moved it to another slot or set it to 0.
    if (slot_ && !cc_->IsOpen(slot_, pos_) && !quiet) ErrorRemind(L("ShenLian.Tip10"));
  }

  void FlushPanel() override {
    // The bag, attribute and equipment events call this too, also while the page isn't shown.
    if (!IsOpen()) return;
    const std::vector<int> slots = cc_->GetShowList();
    std::vector<Value> rows;
    for (int each : slots)
      rows.push_back({{"slot", each},
                      {"item", GetPiece(each)},
                      {"name", kMounts ? GetName(each) : Language("Supreme")["SlotName"][each].Str()}});
    list_->SetDataList(rows);
    N("labNone").SetVisible(slots.empty());
    N("panelSlot").SetVisible(!slots.empty());
    // The chosen slot may have left the list, for example when its piece was taken off. This must
    // come before the lines below, which look slot_ up in the list and read its piece.
    if (std::ranges::find(slots, slot_) == slots.end()) slot_ = slots.empty() ? 0 : slots[0];
    if (!slot_) return;
    // The list counts its rows from 1: with slots 3 and 10, slot 10 is found at offset 1 and
    // becomes row 2.
    list_->ChangeToIndex(int(std::ranges::find(slots, slot_) - slots.begin()) + 1);
    N("labTitle").SetText(GetName(slot_));
    N("btnDo").SetVisible(cc_->IsOpen(slot_, pos_));
    RenderUnit::UpdateAnimate(display_.get(), GetAnim());
    Value lines = Value::NewTable();
    for (auto& cell : places_) {
      cell->SetData(slot_);
      const int place = cell->GetIndex();
      const std::string set = TextOf(cc_->line, place, cc_->GetPosVo(slot_, place).attr, 0, "：");
      // For pieces an attribute counts only while its position is open; for mounts it is listed
      // either way.
      if (!set.empty() && (kMounts || cc_->IsOpen(slot_, place))) lines.Push(set);
    }
    attr_->SetData({}, {}, lines);
    N("labNoAttr").SetVisible(lines.Empty());
  }

  // Known at compile time, but tested with plain conditions, so both branches must compile for
  // either handler.
  static constexpr bool kMounts = std::is_same_v<Handler, MountShenLianCC>;
  // A mount is shown by the item in its config, a piece by the data of what is worn in the slot.
  static ItemPtr GetPiece(int slot) {
    return ItemData::ToItem(kMounts ? Mount::GetCfg(slot)["item"] : Value(SupremeApi::GetSlotData(slot)));
  }
  std::string GetName(int slot) const {
    if (kMounts)
      return Mount::GetCfg(slot)["MountName"].Str() + " " + L("ShenLian.Lv", {cc_->GetSlotLv(slot)});
    // The item is read without a test, so the slot must hold a piece. FlushPanel ensures it by
    // asking just for slots from GetShowList.
    return ItemData::GetItemConfig(GetPiece(slot)->item_id)->name;
  }
  ResPath::Anim GetAnim() const {
    return kMounts ? ResPath::GetHorseUiAnimPath(slot_)
                   : TipLook::Get(TipItem(GetPiece(slot_), EquipTip::FROM_NORMAL));
  }

  // Taken when the page is built, so the handler must exist by then.
  Handler* cc_ = Handler::Instance.get();
  // Slots and positions count from 1; slot 0 stands for none.
  int slot_ = 0, pos_ = 1;
  Own<ListView> list_;
  std::vector<Own<PosCell>> places_;
  Own<AttrView> attr_;
  Ref<AnimateSprite> display_ = AnimateSprite::create();
};
VIEW("ShenLian#ShenLian", ShenLianPage<ShenLianCC>);
VIEW("Mount#ShenLian", ShenLianPage<MountShenLianCC>);

// The mounts of the browsed player.
class BrowseMountPage : public SubView {
  struct MountCell : BaseRender {
    void CreateChildCallBack() override { cell = CreateItemPicture("phItem"); }
    void OnFlush() override {
      const int mount = int(data["mount"].Int());
      cell->SetData(Mount::GetCfg(mount)["item"]);
      N("labName").SetText(Mount::GetCfg(mount)["MountName"]);
      N("labLv").SetText("lv." + data["lv"].Str());
    }
    Own<ItemCell> cell;
  };
  struct AttrCell : BaseRender {
    void OnFlush() override {
      // GetOther reads the attributes of the browsed player, where GetPosVo would give the role's
      // own. The profession goes along for the same reason: without it the text would be formatted
      // for the role that is looking.
      const auto attr = MountShenLianCC::Instance->GetOther(int(data.Int()), index);
      const std::string text =
          TextOf(MountShenLianCC::Instance->line, index, attr, int(BrowseApi::GetAttr(OBJ_ATTR::ACTOR_PROF)));
      N("richAttr").ParseRichText(text.empty() ? L("ShenLian.Tip5") : text, 20);
      N("labLv").SetText(text.empty() ? "" : "lv." + std::to_string(attr.lv));
    }
    // The cells only show something, so a press doesn't select them.
    bool CanSelect() const override { return false; }
  };
  void InitSkin() override { config_tab = {{"shen_lian_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<MountCell>(),
                           [this](int, const Value& row) { shown_ = int(row["mount"].Int()), FlushPanel(); });
    attrs_ = CreateCellGroup<AttrCell>(ShenLianLine::kPositions, "phPosCell");
    PutAt("phDisplay", display_);
    constexpr float kScale = 0.7f;
    display_->setScale(kScale);
    // The same ground light as on the refining page, at this scale 330 * 0.7 = 231 high.
    StagePlace(display_).Light({0, 0, 0, 330 * kScale});
  }
  void ShowIndexCallBack(int) override {
    shown_ = 1;
    FlushPanel();
  }
  void OnFlush(const Value&, int) override { FlushPanel(); }
  void FlushPanel() override {
    std::vector<Value> rows;
    const int rider = int(BrowseApi::GetAttr(OBJ_ATTR::CREATURE_LEVEL));
    // Mounts at level 0 are left out. The level is worked out from the browsed rider's level, not
    // from the role's own.
    for (int mount = 1; mount <= MountShenLianCC::Instance->line.CountSlots(); ++mount)
      if (const int level = GetMountLevel(mount, rider)) rows.push_back({{"mount", mount}, {"lv", level}});
    list_->SetDataList(rows);
    // The mount's number serves as its row number, which relies on the listed mounts running from
    // 1 without a gap.
    list_->ChangeToIndex(shown_);
    N("labNone").SetVisible(rows.empty());
    N("panelSlot").SetVisible(!rows.empty());
    RenderUnit::UpdateAnimate(display_.get(), ResPath::GetHorseUiAnimPath(shown_));
    for (auto& cell : attrs_) cell->SetData(shown_);
  }

  int shown_ = 1;
  Own<ListView> list_;
  std::vector<Own<AttrCell>> attrs_;
  Ref<AnimateSprite> display_ = AnimateSprite::create();
};
VIEW("Browse#Mount", BrowseMountPage);

// --- refining one position ---

template <class Handler>
class ShenLianBaseWin : public DetailView {
  // A card for one found attribute. FlushPanel puts all it needs into the row, including the level
  // now in use, so the card needn't ask the handler until a button is pressed.
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      Click("btnReplace", [this] {
        if (Engine::Get<Presses>().IsTappingOn()) return;  // it would discard the attribute that was just set
        const auto send = Request(&Handler::SendReplace);
        // Asks first only if the new level is lower: 3 against 5 asks, 5 against 5 is sent at
        // once. With nothing set, now is 0 and no question comes up.
        const bool is_worse = data["lv"].Int() < data["now"].Int();
        is_worse ? void(ShowCommon(alert, L("ShenLian.Tip1"), send, Alert::ShenLianReplace)) : send();
      });
      Click("btnDel", [this] { Request (&Handler::SendDel)(); });
    }
    // Its index may change while the player answers a question.
    auto Request(void (Handler::*send)(int slot, int pos, int index)) const {
      // The values are copied, so the request doesn't depend on the card, which may show another
      // attribute by the time of the answer. With ids 7, 8 and 9, once 7 is gone, 9 is found at
      // offset 1 and sent as index 2. If the id is no longer there, nothing is sent.
      return [send, slot = int(data["slot"].Int()), pos = int(data["pos"].Int()), id = data["id"].Int()] {
        const auto found = Handler::Instance->GetPosVo(slot, pos).found;
        for (size_t i = 0; i < found.size(); ++i)
          if (found[i].id == id) return (*Handler::Instance.*send)(slot, pos, int(i) + 1);
      };
    }
    void OnFlush() override {
      N("labLv").SetText(L("ShenLian.Lv", {data["lv"]}));
      N("imgType").SetImage(data["picture"].Str());
      N("richAttr").ParseRichText(data["text"], 20);
      N("btnReplace").SetText(L(data["now"].Int() ? "ShenLian.Tip16" : "ShenLian.Tip15"));
      // Only a newly found attribute is revealed with an effect. Its contents, the buttons
      // included, stay hidden until the effect ends, so it can't be pressed before it is seen.
      if (!data["add"]) return;
      ShowContent(false);
      PlayEffectOnceNew(data["crit"].Int() == 1   ? 254
                        : data["crit"].Int() == 2 ? 253
                                                  : 252,
                        {}, view.get(), [this] { ShowContent(true); });
    }
    void ShowContent(bool shown) {
      for (const char* part : {"labLv", "imgType", "richAttr", "btnReplace", "btnDel"})
        N(part).SetVisible(shown);
    }
    // An empty node: a card is used through its buttons and needs no selection mark.
    Node CreateSelectEffect() override { return {}; }
    Own<Alert> alert;
  };

  void InitSkin() override { config_tab = {{"shen_lian_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    bar_ = CreateProgressBar("bar");
    bar_->SetTailEffect(249, 1, false, true);
    cost_ = New<CostView>(this, "phCost");
    list_ = CreateListView("phFound", "phFoundCell", ClassOf<Cell>(), {}, ScrollDir::Horizontal);
    list_->SetItemsInterval(8);
    // One press on an arrow moves the cards by the width of the visible frame.
    list_->ListMove(N("btnLeft"), N("btnRight"), Ph("phFound").w);
    Click("btnDo", ON(OnClickDo));
    Click("btnClear", [this] {
      // With nothing to clear there is no question and no request.
      if (GetVo().found.empty()) return;
      ShowCommon(
          alert_, L("ShenLian.Tip2"), [this] { cc_->SendClear(slot_, pos_); },
          kMounts ? Alert::MountSLClear : Alert::ShenLianClear);
    });
    Click("richLook", [this] {
      // kind is 0 for pieces and 1 for mounts and picks the line in ShenLianLookWin. An unset
      // attribute has level 0, so the preview starts from at least 1.
      OpenFlushByDef("ShenLianLookWin", 0, "open",
                     {{"kind", int(kMounts)}, {"pos", pos_}, {"lv", std::max(GetVo().attr.lv, 1)}});
    });
    Click("richWay", [this] {
      GlobalFunc::HandleLinkByList(kMounts ? Value::List({35, 44, 187}) : Value::List({169, 35, 160}),
                                   N("richWay"));
    });
    OnBagChange(ON(FlushPanel));
    OnRoleAttr({cc_->line.GetMoney()}, ON(FlushPanel));
  }
  void OnFlush(const Value& t, int) override {
    if (const Value open = t["open"]) {
      slot_ = int(open["slot"].Int());
      pos_ = int(open["pos"].Int());
    }
    // Must follow the lines above, so that GetVo reads the position that was just opened. set_
    // takes the new attribute and before keeps the last one for the comparison below.
    const ShenLianBaseCC::Attr before = std::exchange(set_, GetVo().attr);
    // The bursts need the places of the old cards, so they start before FlushPanel replaces the
    // list.
    if (t["cleared"]) BurstCards();
    FlushPanel();
    // Plays only when an answer changed the attribute in use: level 2 turning into 3 with the same
    // index does. Finding or deleting a candidate leaves set_ as it was, and opening the window
    // carries no result.
    if (t["result"] && set_ && (before.lv != set_.lv || before.index != set_.index))
      PlayEffectOnceNew(250, {}, N("richCur").As());
  }

  // The cards are still shown after the server has cleared them.
  void BurstCards() {
    const Rect shown = OnScreen(*list_->GetView());
    for (const auto& card : list_->GetAllItems()) {
      const Point middle = MiddleOnScreen(*card->GetView());
      // Cards scrolled out of the frame get no burst, as it would appear beside the list.
      if (shown.Contains(middle)) PlayEffectOnceNew(251, middle);
    }
  }

  void OnClickDo() {
    if (!slot_) return;
    // A full list is checked before the price, so the player is told to make room instead of being
    // sent to buy material.
    if (int(GetVo().found.size()) >= cc_->line.GetMaxAttr()) return ErrorRemind(L("ShenLian.Tip7"));
    if (Cost(cc_->GetPrice(slot_, pos_)).IsEnough()) return cc_->SendShenLian(slot_, pos_);
    // Material for pieces can be bought, so its window opens; mounts are paid with an attribute of
    // the role and get just a notice.
    kMounts ? ErrorRemind(L("ShenLian.Tip20")) : void(OpenViewByDef("ShenLianBuyWin"));
  }

  void FlushPanel() override {
    // Events may arrive before the first OnFlush has set slot_.
    if (!slot_ || !IsOpen()) return;
    const ShenLianBaseCC::Pos vo = GetVo();
    // A position that was never refined has level 0 and is shown as level 1. A need of 0 marks the
    // last level: the bar is full and the text reads 0/0.
    const int level = std::max(vo.lv, 1), need = cc_->line.GetNeedExp(level);
    N("labLv").SetText(L("ShenLian.Tip19", {level}));
    N("labNext").SetText(need ? L("ShenLian.Next", {level + 1}) : L("ShenLian.Tip13"));
    N("labExp").SetText(need ? std::to_string(vo.exp) + "/" + std::to_string(need) : "0/0");
    // With 30 of 120 the bar stands at 25.
    bar_->SetPercent(need ? float(vo.exp) * 100 / float(need) : 100, false);
    N("bar").AddRemindEffect(need && vo.exp >= need, {.id = 255});
    cost_->SetData(Cost(cc_->GetPrice(slot_, pos_)));
    N("btnDo").SetRemindFlag(cc_->CanRefine(slot_, pos_));

    const std::string set = TextOf(cc_->line, pos_, vo.attr);
    N("labCurLv").SetText(vo.attr ? L("ShenLian.Lv", {vo.attr.lv}) : "");
    N("imgType").SetImage(PictureOf(cc_->line, pos_, vo.attr));
    N("richCur").ParseRichText(set.empty() ? L("ShenLian.Tip9") : set, 20);
    std::vector<Value> rows;
    for (const auto& found : vo.found)
      rows.push_back({{"id", found.id},
                      {"slot", slot_},
                      {"pos", pos_},
                      {"lv", found.lv},
                      {"now", vo.attr.lv},
                      {"picture", PictureOf(cc_->line, pos_, found)},
                      {"text", TextOf(cc_->line, pos_, found)},
                      {"crit", found.crit},
                      {"add", found.add ? Value(true) : Value()}});
    const bool has_more = !vo.found.empty() && vo.found.back().add;
    list_->SetDataList(rows);
    // Three cards fit into the frame. With a fourth, the list slides to the last card, where a new
    // attribute is added, so that its effect can be seen.
    if (constexpr size_t kFit = 3; has_more && rows.size() > kFit)
      list_->MoveItemToLeft(int(rows.size()), 0.35f);
    // Comes after the add flags have gone into the rows and has_more, which still need them.
    cc_->OnSeen(slot_, pos_);
    N("labCount").SetText(L("ShenLian.Tip14", {rows.size(), cc_->line.GetMaxAttr()}));
    N("labNone").SetVisible(rows.empty());
  }

  ShenLianBaseCC::Pos GetVo() const { return cc_->GetPosVo(slot_, pos_); }
  static constexpr bool kMounts = std::is_same_v<Handler, MountShenLianCC>;
  Handler* cc_ = Handler::Instance.get();
  int slot_ = 0, pos_ = 0;
  // The attribute in use at the last OnFlush.
  ShenLianBaseCC::Attr set_;
  Own<ProgressBar> bar_;
  Own<CostView> cost_;
  Own<ListView> list_;
  Own<Alert> alert_;
};
VIEW("ShenLianWin", ShenLianBaseWin<ShenLianCC>);
VIEW("MountShenLianWin", ShenLianBaseWin<MountShenLianCC>);

// --- buying the material ---

class ShenLianBuyWin : public PopupView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      cell = CreateItemCell("phItem");
      Click("btnBuy", [this] {
        // The purchase is passed on as a call, so that Cost can deal with a price the role can't
        // pay before anything is bought.
        Cost(data["price"])
            .Send([this] { ShopApi::BuyItemFromStore(data["id"].Int(), 1); }, data["id"].Int());
      });
    }
    void OnFlush() override {
      const int item_id = int(data["item"].Int());
      // Goods without a limit have no count; 1 then keeps the button enabled. A dayLimit of 0 also
      // leaves the limit text empty.
      const int64_t limit = data["dayLimit"].Int(),
                    left = ShopApi::GetLimitCount(data["id"].Int()).value_or(1);
      cell->SetData(item_id);
      N("richName").ParseRichText(ItemData::GetItemNameRich(item_id) + "x" + data["count"].Str(), 20);
      N("richPrice").ParseRichText(Cost(data["price"]).GetPrice());
      N("richLimit")
          .ParseRichText(limit ? L("ShenLian.Tip18", {GlobalFunc::GetColorStr(left > 0), left, limit}) : "",
                         18);
      N("btnBuy").SetEnabled(left > 0);
    }
    bool CanSelect() const override { return false; }
    Own<ItemCell> cell;
  };
  void InitSkin() override { config_tab = {{"shen_lian_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    Bind(ShopApi::EventLimitChange, ON(FlushPanel));
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND}, ON(FlushPanel));
  }
  void FlushPanel() override {
    std::vector<Value> goods;
    // Only the line of pieces has a shop list here. Ids that the shop doesn't know are skipped.
    for (const Value& id : ShenLianLine::Of(ShenLianLine::Supreme).GetCfg()["shopList"])
      if (const Value sold = ShopApi::GetGoodsById(id.Int())) goods.push_back(sold);
    list_->SetDataList(goods);
  }
  Own<ListView> list_;
};
VIEW("ShenLianBuyWin", ShenLianBuyWin);

// --- attributes that can be found, at the current level and later ---

class ShenLianLookWin : public DetailView {
  struct Cell : BaseRender {
    void OnFlush() override { N("richLine").ParseRichText(data, 20); }
    bool CanSelect() const override { return false; }
  };
  void InitSkin() override { config_tab = {{"shen_lian_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override { list_ = CreateListView("phList", "phCell", ClassOf<Cell>()); }
  void OnFlush(const Value& t, int) override {
    const Value open = t["open"];
    if (!open) return;
    const int level = int(open["lv"].Int());
    // Two groups with the heading of the first already in place. At level 3 an attribute with
    // showLev 2 goes to now, one with showLev 5 to later.
    std::vector<std::string> now{L("ShenLian.Tip3", {level})}, later;
    const ShenLianLine& line = ShenLianLine::Of(int(open["kind"].Int()));
    const Value attrs = line.GetPreviewAttr(int(open["pos"].Int()));
    // Runs backwards, so the last attributes of the config head each group.
    for (int place = int(attrs.Count()); place > 0; --place) {
      const Value attr = attrs[place], text = RoleApi::FormatRoleAttrStr(Value::List({attr}), true)[1];
      if (text)  // else it is for another profession
        (attr["showLev"].Int() <= level ? now : later)
            .push_back(WordColor(line.GetColor(int(attr["type"].Int())), text["type_str"].Str()));
    }
    // The blank line and the second heading appear only if something follows them.
    if (!later.empty()) now.insert(now.end(), {"", L("ShenLian.Tip4")});
    now.insert(now.end(), later.begin(), later.end());
    list_->SetDataList(now);
    list_->JumpToTop();
  }
  Own<ListView> list_;
};
VIEW("ShenLianLookWin", ShenLianLookWin);

}  // namespace
