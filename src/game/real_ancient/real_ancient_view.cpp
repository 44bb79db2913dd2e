// Real-ancient and athletics equipment: the pages to raise and to show it, and their small windows.
#include "game/real_ancient/real_ancient_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/exchange_view.h"
#include "ui/equip/resolve_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/widget/star_view.h"

// Owns the handler of the first line. Pages don't go through this class: they find the handler by
// the keys of their view.
class RealAncientCtrl : public BaseController {
  SINGLETON(RealAncientCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<RealAncientCC>(RealLine::GetAll()[0]);
  }
  Own<RealAncientCC> cc;
};
MODULE(RealAncientCtrl);

// The same handler class with the second line's configuration, so a change in RealAncientCC
// affects both kinds of equipment.
class AthleticsEquipCtrl : public BaseController {
  SINGLETON(AthleticsEquipCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<RealAncientCC>(RealLine::GetAll()[1]);
  }
  Own<RealAncientCC> cc;
};
MODULE(AthleticsEquipCtrl);

class RealAncientMixPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"real_ancient_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    // Found first, because the rest of the loading and the overrides below use cc_ without a check
    // for null.
    cc_ = RealAncientCC::OfView(view_def->GetKeys());
    CompoundSubPage::LoadCallBack(index, loaded_times);
    model_ = CreateModel("phModel", cc_->cfg.model);
    stars_ = New<StarView>(Ph("phStars"), RealLine::kLevels - 1, 2.f, 28.f);
    suits_ = CreateListView("phSuits", "phCell", ClassOf<SuitCell>());
    // The windows are registered under the line's name plus this word, such as RealAncientSkill or
    // AthleticsEquipResolve. A new word here needs a view for both lines.
    for (const std::string window : {"Exchange", "Resolve", "Skill"})
      Click("btn" + window, [this, window] { OpenViewByDef(cc_->cfg.name + window); });
    Click("imgSkill", [this] { OpenViewByDef(cc_->cfg.name + "Skill"); });
  }
  void ShowIndexCallBack(int index) override {
    CompoundSubPage::ShowIndexCallBack(index);
    // Runs at each showing, so once the mixed slots are open, the first of them replaces the
    // earlier choice.
    if (cc_->HasMixed()) ups->Choose(RealLine::kBase + 1);
  }
  void OnFlush(const Value& t, int index) override {
    CompoundSubPage::OnFlush(t, index);
    // A caller can open the page at a certain slot by passing its number as "select".
    if (const Value slot = t["select"][1]) ups->Choose(int(slot.Int()));
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    N("grpMixed").SetVisible(cc_->HasMixed());
    // Cells of unlisted slots are hidden, not removed, so a cell's number stays equal to its slot.
    for (int slot = 1; slot <= cc_->cfg.CountSlots(); ++slot)
      Node(ups->GetCell(slot)->GetView()).SetVisible(cc_->cfg.IsListed(slot));
    // at() throws on an empty vector, so GetSkill must give at least one row to show.
    const SuitRow row = cc_->GetSkill().GetShown().at(0);
    N("imgSkill").SetImage(row.skill.icon).SetGrey(!row.IsDone());
    N("richSkillName")
        .ParseRichText(L("RealAncient.Skill", {row.skill.name, row.skill.level}) + row.GetCount(), 20);
    N("richSkill").ParseRichText(row.skill.desc, 18, row.IsDone() ? COLOR3B::TU1 : COLOR3B::GRAY);
  }
  // Shows the chosen slot: the name and stage of what it holds now, but the model of what the next
  // raise would bring.
  void OnChoose(const Upgrade& up) override {
    const int level = cc_->GetVo(up.slot),
              stage = RealLine::GetShownStage(up.slot, RealLine::GetStage(level)),
              star = RealLine::GetStar(level);
    // An empty slot has no piece yet, so the one that would activate it lends its name. If both
    // are missing, item 0 is looked up.
    const ItemPtr piece = up.from ? up.from : up.to;
    N("labName").SetText(ItemData::GetItemConfig(piece ? int(piece->item_id) : 0)->name);
    N("labStage")
        .SetText(level ? L("RealAncient.Stage", {stage}) : L("Equip.NotYet"))
        .SetColor(level ? COLOR3B::GREEN : COLOR3B::GRAY);
    stars_->SetVisible(level > 0);
    stars_->SetStarCount(star);
    // At the top there is no further row, so the present level is shown. A slot at level 7
    // previews level 8, an empty one level 1.
    const Value shown = cc_->cfg.GetLevelCfg(up.slot, up.IsTop() ? level : level + 1);
    const Placeholder& at = Ph("phModel");
    model_->Show(int(shown["innerModelId"].Int()));
    // Counted from the placeholder rather than from the node's present position, so offsets don't
    // add up from one choice to the next.
    model_->GetAnimNode()->setPosition(at.x + float(shown["offset"]["x"].Num()),
                                       at.y + float(shown["offset"]["y"].Num()));
    // The numbers are keys of the button texts, so they must match that table. An empty slot gives
    // Activate; after that each raise adds a star until the stage has all of them, and then the
    // next raise is Stage. With six levels a stage, star 4 still gives Star, and star 5 gives
    // Stage.
    enum { Activate = 1, Star, Stage } next = !level ? Activate : star < RealLine::kLevels - 1 ? Star : Stage;
    N("btnDo").SetText(Language("RealAncient")["Button"][next]);
    N("btnExchange").SetRemindFlag(cc_->CanExchange());
    std::vector<Value> rows;
    // Only the sets that include the chosen slot are listed.
    for (const Suit& suit : cc_->GetSuits())
      if (std::ranges::count(suit.slots, up.slot))
        for (SuitRow& row : suit.GetShown()) rows.push_back(SuitCell::Row(std::move(row)));
    suits_->SetDataList(rows);
  }

  RealAncientCC* cc_ = nullptr;
  Own<ModelAnimate> model_;
  Own<StarView> stars_;
  Own<ListView> suits_;
};
VIEW("AncientUp#Ancient", RealAncientMixPage);
VIEW("KillDragon#AthleticsEquip", RealAncientMixPage);

// --- around the role ---

// Beside the ten slots stand those that merged servers open, two of the special rings, and the first weapon against dragons until
// its line has a page of its own.
template <class Page>
class RealAncientPlaces : public Page {
  // The own page and the browsing page share this layout. Only the role's own line has wear, so
  // that tells which rings and dragon equipment to take: the role's or the browsed player's.
  std::vector<EquipView::Slot> GetBeside(bool right) const override {
    const bool mine = bool(this->line->GetConfig().wear);
    EquipLine* rings = EquipLine::Find(mine ? "Role" : "Browse");
    if (right) return {{this->line, 14}, {this->line, 11}, {rings, kPowerRing}};
    EquipLine* dragons = EquipLine::Find(mine ? "Role#RoleInfoList#TuLongEquip" : "Browse#Equip#TuLongEquip");
    return {{this->line, 13}, {this->line, 12}, {rings, kAvoidRing}, {dragons, kDragonWeapon}};
  }
  // Slots of this line open by server merges, the same on both pages. The dragon weapon gives way
  // once CondId303 holds, while the rings wait for CondId310.
  bool Shows(const EquipView::Slot& slot) const override {
    if (slot.line == this->line) return RealAncientCC::IsOpen(slot.slot);
    if (slot.slot == kDragonWeapon) return !GameCondMgr::Instance->GetValue("CondId303");
    return GameCondMgr::Instance->GetValue("CondId310");
  }

  static constexpr int kAvoidRing = 6, kPowerRing = 7, kDragonWeapon = 22;
};

// Sends the request through the handler of the viewed line. The answer comes back to that handler,
// which keeps the pieces apart from the role's own and refreshes the browsed line.
class BrowseRealAncientPage : public BrowsePage {
  void Ask(int64_t role_id, int server_id) override {
    RealAncientCC::OfView(view_def->GetKeys())->BrowsePlayer(role_id, server_id);
  }
};

VIEW("Role#RoleInfoList#RealAncient", RealAncientPlaces<RolePage>);
VIEW("Browse#Equip#Ancient", RealAncientPlaces<BrowseRealAncientPage>);

VIEW("Role#RoleInfoList#AthleticsEquip", RolePage);
VIEW("Browse#Equip#AthleticsEquip", BrowseRealAncientPage);

// --- small windows ---

class RealAncientSkillView : public CommonSuitView {
  // The view's keys lead to the right line, so one class serves both windows.
  std::vector<SuitRow> GetList(const Value&) const override {
    return RealAncientCC::OfView(view_def->GetKeys())->GetSkill().GetShown();
  }
};
VIEW("RealAncientSkill", RealAncientSkillView);
VIEW("AthleticsEquipSkill", RealAncientSkillView);

// The set bonuses of open slots.
class RealAncientSuitView : public CommonSuitView {
  // A set is judged by the last slot in its list and appears with all its rows when that slot is
  // open. Sets without slots are passed over first, since back() must not be called on an empty
  // list.
  std::vector<SuitRow> GetList(const Value&) const override {
    std::vector<SuitRow> rows;
    for (const Suit& suit : EquipLine::OfView(view_def->GetKeys())->GetConfig().suits)
      if (!suit.slots.empty() && RealAncientCC::IsOpen(suit.slots.back()))
        for (SuitRow& row : suit.GetShown()) rows.push_back(std::move(row));
    return rows;
  }
};
VIEW("RealAncientSuit", RealAncientSuitView);
VIEW("RealAncientResolve", ResolveListView);
VIEW("AthleticsEquipResolve", ResolveListView);
VIEW("RealAncientExchange", ExchangeBaseListView);
VIEW("AthleticsEquipExchange", ExchangeBaseListView);
