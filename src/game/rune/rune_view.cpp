// The page of runes in the window of companions, and the small windows around it.
#include "game/role/api.h"
#include "game/rune/rune_cc.h"
#include "game/skill/api.h"
#include "game/tip/api.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/cell_group.h"

class RuneCtrl : public HandlersCtrl<RuneCtrl, RuneCC> {
  SINGLETON(RuneCtrl)
};
MODULE(RuneCtrl);

// A click on a cell goes to ups_, which reports the choice to OnChoose, and only there are the
// cells marked. The cells and the panel read the state from RuneCC at each flush, so a redraw
// needs no data passed in.
class RunePage : public SubView {
  // The rune of a slot. An empty slot shows the one that fits, in grey.
  struct EquipCell : BaseRender {
    void CreateChildCallBack() override { cell = CreateItemPicture<BaseCell>("phItem"); }
    void OnFlush() override {
      const RuneCC& cc = *RuneCC::Instance;
      // The upgrade of an empty slot has the first rune of that slot as its target, so there is
      // something to draw in grey.
      const ItemPtr worn = cc.GetVo(index), shown = worn ? worn : cc.ups->GetNext(index)[0].to;
      cell->SetData(shown);
      cell->MakeGray(!worn);
      ItemData::SetItemColorName(int(shown->item_id), N("labName"));
      Node(view).SetRemindFlag(cc.ups->CanDo(index));
    }
    Own<BaseCell> cell;
  };

  struct AttrCell : BaseRender {
    void OnFlush() override {
      const int stage = int(data["stage"].Int());
      N("richTitle").ParseRichText(RuneCC::Instance->GetSuitTitle(stage), 20, COLOR3B::GOLD);
      N("richDesc").ParseRichText(RuneCC::Instance->GetSuitDesc(stage), 18);
    }
    // The rows only inform, so a click must not mark them.
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"heji_ui_cfg", 1}}; }

  void LoadCallBack(int, int) override {
    // The callback uses ups_, which is made a few lines below. That works because it is read on a
    // click and not while the cells are built.
    cells_ = CreateCellGroup<EquipCell>(RuneCC::MaxCount, "phCell", [this](int slot) { ups_->Choose(slot); });
    for (auto& cell : cells_) cell->SetIgnoreDataToSelect(true);
    suits_ = CreateListView("phSuit", "phSuitCell", ClassOf<AttrCell>());
    total_ = CreateAttrView("phTotal");
    ups_ = New<UpgradePanel>(this, cc_->ups, ON(OnChoose));
    ups_->GetPiece().SetClickCallBack(ON(OnClickPiece));
    Click("btnResolve", [] { OpenViewByDef("RuneResolve"); });
    Bind(OtherEventType::REMIND_CAHANGE, [this] { FlushResolve(); });
    Bind(OtherEventType::INIT_SKILL_LIST, ON(FlushSkill));
    OnBagChange(ON(FlushPanel));
    // Level and circle decide whether the next rune is allowed, so a change in either redraws the
    // panel.
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_CIRCLE}, ON(FlushPanel));
  }
  void OnFlush(const Value& t, int) override {
    // The item to fly comes with the flush that opens or refreshes the page; the panel is redrawn
    // either way.
    if (t["fly"]) Fly(t["fly"]["vo"].As<ItemDataWrapper>());
    FlushPanel();
  }

  // The rune is worn once it has landed, even if the page has closed.
  void Fly(const ItemPtr& item) {
    // No slot means that the rune improves nothing, and it doesn't fly.
    const auto slot = cc_->line->Better(item);
    if (!slot) return;
    // Slots count from 1 and cells_ from 0, so slot 3 flies to cells_[2]. The callback is tied to
    // RuneCC and holds copies, not the page. It asks Better again on landing, because the worn
    // runes may have changed meanwhile, and sends only if the answer is still the same slot.
    FlyItem(item, cells_[size_t(*slot) - 1], cc_->Tie([cc = cc_, item, slot = *slot] {
      if (cc->line->Better(item) == slot) cc->SendDress(item->series, slot);
    }));
  }

  void FlushPanel() override {
    for (auto& cell : cells_) cell->Flush();
    ups_->Flush();
    FlushSuits();
    FlushSkill();
  }

  // The tip of a worn rune has buttons that take it off or change it.
  void OnClickPiece() {
    // Nothing may be chosen yet, and an empty slot has no worn rune to take off. For such a slot
    // OnChoose lets the piece show its own tip instead.
    if (const Upgrade* up = ups_->GetChosen(); up && up->from) TipApi::OpenWorn(up->from, up->slot);
  }

  void OnChoose(const Upgrade& up) {
    ups_->GetPiece().SetIsShowTips(!up.from);
    for (auto& cell : cells_) cell->SetSelect(cell->GetIndex() == up.slot);
    // Stays nil for an empty slot and for a rune at the top, and then no level is asked for.
    const Value next = up.from ? RuneCC::GetEquipNextCfg(up.slot, int(up.from->item_id)) : Value();
    const Value need = next["needHeroLev"];
    // An empty slot gets its hint in red. Otherwise need[1] picks the wording and need[2] is the
    // number in it: a need of 2 and 5 asks for circle 5, and any other kind uses the first
    // wording.
    N("richNeed")
        .ParseRichText(!up.from ? L("Rune.Tip9")
                       : need   ? L(need[1].Int() == 2 ? "Rune.Tip8.2" : "Rune.Tip8.1",
                                  {GlobalFunc::GetColorStr(RuneCC::CheckCond(need)), need[2]})
                              : "",
                       20, up.from ? COLOR3B::TU1 : COLOR3B::RED);
    FlushResolve();
  }

  // Lit while there is at least one spare rune to melt. It follows both a choice and a change of
  // reminders.
  void FlushResolve() { N("btnResolve").SetRemindFlag(!cc_->line->GetSpare().empty()); }

  void FlushSuits() {
    std::vector<Value> rows;
    const int stage = cc_->GetSuitLv();
    // Shows the stage that all eight have reached and the one after it: at stage 2 these are 2 and
    // 3. A stage without rows in the tables, such as one above the top, is left out.
    for (int shown : {stage, stage + 1})
      if (!RuneCC::GetSuitCfg(shown).empty()) rows.push_back({{"stage", shown}});
    suits_->SetDataList(rows);

    Value attrs = Value::NewTable();
    for (int slot = 1; slot <= RuneCC::MaxCount; ++slot)
      if (const ItemPtr worn = cc_->GetVo(slot))
        attrs = CommonDataManagerApi::AddAttr(
            attrs, ItemData::GetStaitcAttrs(ItemData::GetItemConfig(worn->item_id)), 0);
    // With no rune worn the default attributes are listed with the value 0, so the panel isn't
    // blank.
    if (attrs.Empty()) {  // only the names
      const Value props = Cfg("SpeItemAttr")[Cfg("RuneConfig")["DefaultPropId"].Int()]["props"];
      attrs = CommonDataManagerApi::MulAtt(props, 0);
    }
    total_->SetData(attrs);
  }

  void FlushSkill() {
    const std::vector<int> skills = SkillApi::GetConnectSkillSubSort();
    const bool learnt = SkillApi::GetIsLearnConnectSkill();
    N("imgSkill").SetGrey(!learnt);
    // Without a combo only the grey state of the picture is set; the icon and text stay as they
    // were.
    if (skills.empty()) return;
    N("imgSkill").SetImage(ResPath::GetSkillIcon(SkillApi::GetSkillIconId(skills[0])));
    N("richSkill")
        .ParseRichText(L("Rune.Tip5", {SkillApi::GetSkillCfg(skills[0])["name"],
                                       Language("Rune")["LearnState"][learnt ? 2 : 1]}) +
                           "\n" + SkillApi::FormatSkillDesc(skills[0], 1),
                       18, COLOR3B::WHITE_1);
  }

  RuneCC* cc_ = RuneCC::Instance;
  std::vector<Own<EquipCell>> cells_;
  Own<ListView> suits_;
  Own<AttrAlignView> total_;
  Own<UpgradePanel> ups_;
};
VIEW("Pet#Rune", RunePage);

// Reuses the common upgrade window and adds the circle that a mix needs, a halo on the chosen cell
// and a button to the preview.
class RuneMixView : public CommonUpView {
  void InitSkin() override { config_tab = {{"heji_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CommonUpView::LoadCallBack(index, loaded_times);
    Click("btnWatch", [] { OpenViewByDef("RunePreview"); });
    OnRoleAttr({OBJ_ATTR::ACTOR_CIRCLE}, ON(FlushPanel));
  }
  void OnChoose(const Upgrade& up) override {
    // Without a rune or a further mix the step is nil and the text is blank, whatever has_circle
    // says.
    const Value step = up.from ? RuneCC::GetMixCfg(up.slot, int(up.from->item_id)) : Value();
    const bool has_circle = RoleData::Instance->GetRoleCircle() >= step["needCircle"].Int();
    N("richNeed")
        .ParseRichText(
            step ? L("Rune.Tip8.2", {GlobalFunc::GetColorStr(has_circle), step["needCircle"]}) : "", 20,
            COLOR3B::TU1);
    ShowHalo(up);
  }
  // The chosen rune shines in the colour of its stage.
  void ShowHalo(const Upgrade& up) {
    constexpr float kInterval = 0.15f;
    // A node can have only one parent, so the halo leaves its old cell before it joins another.
    // This comes before the check for a rune, so that choosing an empty slot also removes it.
    halo_->removeFromParent();
    if (!up.from) return;
    const Value effect = Cfg("RuneConfig")["EffectId"][RuneCC::Instance->line->GetLevel(up.from)];
    const ResPath::Anim anim = ResPath::GetRuneQualityAnim(int(effect.Int()));
    halo_->setAnimate(anim.path, anim.name, AnimateSprite::kEndless, kInterval);
    const Node cell = ups->GetCell(up.slot)->GetView();
    constexpr float kItem = 64;  // the middle of the item from below
    halo_->setPosition(cell.GetContentSize().width / 2, kItem);
    cell.Add(halo_.get(), 100);
  }

  // One sprite serves all the cells. This reference keeps it alive while it has no parent.
  Ref<AnimateSprite> halo_ = AnimateSprite::create();
};
VIEW("RuneMix", RuneMixView);

VIEW("RuneChoose", ChooseEquipView);

// Fills the common melting window with the same spare runes that light the button on the page.
class RuneResolveView : public ResolveGridView {
  std::vector<ItemPtr> GetResolveList() const override { return RuneCC::Instance->line->GetSpare(); }
  Value GetMaterials() const override { return Cfg("RuneConfig")["resolveItem"]; }
};
VIEW("RuneResolve", RuneResolveView);

// The description of a combo.
class RuneTipView : public DetailView {
  void InitSkin() override { config_tab = {{"heji_ui_cfg", 3}}; }
  void OnFlush(const Value& t, int) override {
    // The first parameter is the skill to describe. If it has no config, the name and the
    // description are left blank.
    const int skill = int(t["param"][1].Int());
    const Value cfg = SkillApi::GetSkillCfg(skill);
    const bool learnt = SkillApi::GetIsLearnConnectSkill();
    N("imgSkill").SetImage(ResPath::GetSkillIcon(SkillApi::GetSkillIconId(skill))).SetGrey(!learnt);
    N("richName")
        .ParseRichText(
            cfg ? L("Rune.Tip5", {cfg["name"], Language("Rune")["LearnState"][learnt ? 2 : 1]}) : "", 20,
            COLOR3B::GOLD);
    N("richDesc").ParseRichText(cfg ? SkillApi::FormatSkillDesc(skill, 1) : "", 18, COLOR3B::WHITE_1);
  }
};
VIEW("RuneTip", RuneTipView);

// The strikes of the profession's combo, one after another.
class RunePreviewView : public PopupView {
  void InitSkin() override { config_tab = {{"heji_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    movie_ = CreateModel("phMovie", ResPath::GetSkillShowAnimPath);
    movie_->SetLoops(1);
    movie_->GetAnimNode()->addEventListener([this](AnimateSprite*, AnimateEventType event, int) {
      // The end of one strike starts the next, which makes the chain. A stop that arrives after
      // the window has closed starts nothing.
      if (event == AnimateEventType::Stop && IsOpen()) ShowNext();
    });
  }
  void ShowIndexCallBack(int) override {
    // Each showing begins again with the first strike.
    place_ = 0;
    ShowNext();
  }
  void ShowNext() {
    static const std::vector<int> kStrikes[] = {{10, 11}, {20, 21}, {30, 31, 32}};
    // A profession outside 1 to 3 takes the nearest: 0 plays the first row and 5 the third.
    const auto& strikes = kStrikes[std::clamp(RoleData::Instance->GetRoleBaseProf(), 1, 3) - 1];
    // The place only grows and the remainder wraps it, so the third profession plays 30, 31, 32
    // and then 30 again.
    movie_->Show(strikes[place_++ % strikes.size()]);
  }
  void CloseCallBack() override {
    // The model is made on loading, so it may not exist yet when the window closes.
    if (movie_) movie_->Show(0);
  }

  size_t place_ = 0;
  Own<ModelAnimate> movie_;
};
VIEW("RunePreview", RunePreviewView);
