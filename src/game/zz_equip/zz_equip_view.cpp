// The window of supreme equipment: a page for each line, one to make and raise its pieces, one for its inscriptions.
#include "game/zz_equip/zz_dragon_cc.h"
#include "game/zz_equip/zz_inscriptions_cc.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/piece_page.h"
#include "ui/equip/resolve_grid_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/tip_section.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class ZZEquipCtrl : public HandlersCtrl<ZZEquipCtrl, ZZDragonCC, ZZInscriptionsCC> {
  SINGLETON(ZZEquipCtrl)
};
MODULE(ZZEquipCtrl);

VIEW("ZZEquip", BigWindow);
VIEW("ZZEquip#Common", SubTabsAtRedDot);
VIEW("ZZEquip#Mix", SubTabsAtRedDot);
VIEW("ZZEquip#Mix#*", CompoundSubPage);
VIEW("ZZEquip#Inscriptions", SubTabsAtRedDot);

// --- the pieces ---

// The pieces around a figure that wears the whole line. Parts that the role lacks are grey.
class ZZDragonPage : public PiecePage {
 public:
  ZZDragonPage() : PiecePage(ZZDragonCC::Instance) {}

 private:
  void InitSkin() override { config_tab = {{"zz_equip_ui_cfg", 1}}; }
  // One figure is put together from three displays in the same node, each drawing a single part of
  // the same look. That lets FlushPanel grey a part without touching the others.
  void LoadCallBack(int index, int loaded_times) override {
    PiecePage::LoadCallBack(index, loaded_times);
    const Value cfg = ZZDragonCC::Instance->GetCfg(view_def->index);
    const RoleLook look{.wings = int(cfg["wingId"].Int()),
                        .body = int(cfg["clothesId"].Int()),
                        .weapon = int(cfg["equipId"].Int())};
    // Displays of an earlier load go first, or loading again would stack figures on top of each
    // other and break the pairing with kParts.
    parts_.clear();
    for (const auto& [part, pos] : kParts) {
      parts_.push_back(New<RoleDisplay>(this, "phRole", RoleDisplay::Parts{part}));
      parts_.back()->Show(look);
    }
  }
  void FlushPanel() override {
    PiecePage::FlushPanel();
    // The i-th display belongs to the i-th entry of kParts. A level of 0 means that the piece is
    // missing, so its part turns grey.
    for (size_t i = 0; i < parts_.size(); ++i)
      parts_[i]->GetView().SetGrey(!ZZDragonCC::Instance->GetLevel(view_def->index, kParts[i].second));
  }

  // The place whose piece decides the colour of each part: wings hang on place 8, the body on 2,
  // the weapon on 1.
  static constexpr std::pair<RoleDisplay::Part, int> kParts[] = {
      {RoleDisplay::Wings, 8}, {RoleDisplay::Body, 2}, {RoleDisplay::Weapon, 1}};
  std::vector<Own<RoleDisplay>> parts_;
};
VIEW("ZZEquip#Common#*", ZZDragonPage);

// In the role's window, and in another player's.
template <class Page>
class ZZRolePage : public Page {
  // The base class depends on a template parameter, so config_tab is found only through this->.
  void InitSkin() override { this->config_tab = {{"zz_equip_ui_cfg", 2}}; }
};
VIEW("Role#RoleInfoList#ZZDragon Role#RoleInfoList#ZZTiger Role#RoleInfoList#ZZBird", ZZRolePage<LinePage>);

// Asks for the other player's levels through ZZDragonCC. The reply doesn't come back here: the
// kBrowsed handler stores it and tells the browsed lines.
class ZZBrowsePage : public ZZRolePage<Browsing<LinePage>> {
  void Ask(int64_t role_id, int server_id) override {
    ZZDragonCC::Instance->BrowsePlayer(role_id, server_id);
  }
};
VIEW("Browse#Equip#ZZDragon Browse#Equip#ZZTiger Browse#Equip#ZZBird", ZZBrowsePage);

VIEW("ZZEquipChoose", ChooseEquipView);
VIEW("ZZDragonSkill", CommonSuitView);

// --- inscriptions ---

static const TipUse inscription{ItemKinds::GetIsInscriptions,
                                [](const ItemPtr&) { Feature::OpenViewByDef("ZZEquip#Inscriptions"); }};

// The piece that it raises, and by how many percent.
static const TipSection raised{71, ItemKinds::GetIsInscriptions, [](TipText& tip) {
                                 // An item that raises nothing gets no text in its tip.
                                 if (!tip.cfg->basePlus) return;
                                 const std::string piece =
                                     ZZInscriptionsCC::GetPlaceName(tip.cfg->fusionid, tip.cfg->suitId);
                                 // Here fusionid serves as the line and suitId as the place, as in
                                 // the resolve table of ZZInscriptionsCC.
                                 tip.Line(piece + " " + L("ZZInscriptions.Plus", {tip.cfg->basePlus}));
                               }};

// Shows the inscriptions of one line, with details of the chosen place and the skill of the whole
// line. chosen_ drives the details: a press, a flush or showing the page sets it, and ShowChosen
// reads it.
class ZZDragonInscriptionsPage : public LinePage {
  void InitSkin() override { config_tab = {{"zz_equip_ui_cfg", 3}}; }
  // The order is that of display, so at(0) is the first place on the page and needn't be place 1.
  std::vector<int> GetSlots() const override { return ZZInscriptionsCC::GetShown(view_def->index); }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    attrs_ = CreateAttrView("phPiece");
    suits_ = CreateListView("phAttr", "phAttrCell", ClassOf<SuitCell>());
    ShowBeast();
    // The windows opened here serve all lines, so the page's keys go along to tell them which line
    // is meant.
    Click("imgSkill", [this] {
      OpenFlushByDef("ZZInscriptionsSkill", 0, "param", {{"page", view_def->GetKeys()}});
    });
    Click("btnUp", [this] {
      OpenFlushByDef("ZZInscriptionsUp", 0, "param", {{"page", view_def->GetKeys()}, {"flushTime", 0.01}});
    });
    Click("btnResolve", [this] {
      OpenFlushByDef("ZZInscriptionsResolve", 0, "param",
                     {{"page", view_def->GetKeys()}, {"flushTime", 0.01}});
    });
    // Red dots can change without a change of the inscriptions, so they have a refresh of their
    // own.
    Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(ShowDots));
  }
  // That of the line, as in its temple (four_temple), but smaller.
  void ShowBeast() {
    constexpr int kFirstBeast = 223;
    constexpr float kSmall = 0.6f;
    const int of = view_def->index;
    N("imgHead").SetImage(ResPath::GetFourTemple("sx_icon_" + std::to_string(of)));
    Node(RenderUnit::CreateEffectNew(kFirstBeast + of - 1, N("imgHead"), -1)).SetScale(kSmall);
  }
  void ShowIndexCallBack(int) override {
    // Coming back to the page starts at its first place, whatever was chosen before.
    chosen_ = GetSlots().at(0);
    FlushPanel();
  }
  void OnFlush(const Value& t, int index) override {
    // InscriptionsLine::Press sends the place as choose.pos. A flush without it selects the first
    // place. It is set before the base class handles the flush, so that whatever gets redrawn
    // there already knows the new choice.
    chosen_ = int(t["choose"]["pos"].Int(GetSlots().at(0)));
    LinePage::OnFlush(t, index);
  }
  void FlushPanel() override {
    LinePage::FlushPanel();
    const ZZInscriptionsCC& cc = *ZZInscriptionsCC::Instance;
    const int of = view_def->index;
    ShowChosen();
    // One worn inscription is enough to enable the button. With none, GetNext has no upgrade to
    // offer for any place.
    N("btnUp").SetEnabled(std::ranges::any_of(GetSlots(), [&](int pos) { return bool(cc.GetVo(of, pos)); }));
    // The first shown row stands for the skill. The suit has to show at least one, since at(0)
    // throws on an empty list.
    const SuitRow whole = cc.GetSuit(of, ZZInscriptionsCC::Whole).GetShown().at(0);
    N("imgSkill").SetImage(whole.skill.icon).SetGrey(!whole.IsDone());
    N("labSkill")
        .SetText(L("ZZInscriptions.Skill", {whole.skill.name, whole.skill.level}))
        .SetColor(whole.IsDone() ? COLOR3B::ORANGE1 : COLOR3B::GRAY);
    // The condition disappears once the skill is active.
    N("labRequire").SetText(whole.IsDone() ? "" : L("Equip.SkillFrom", {whole.stage}));
    N("richSkill").ParseRichText(whole.skill.desc, 18);
    ShowDots();
  }
  // The chosen inscription, or the first one for its place, and the suit that it belongs to.
  void ShowChosen() {
    const ZZInscriptionsCC& cc = *ZZInscriptionsCC::Instance;
    const int of = view_def->index;
    for (int pos : GetSlots()) equip->GetCell(line, pos)->N("imgSelect").SetVisible(pos == chosen_);
    // With nothing worn, the details preview the configured firstEquip of the place, with its name
    // in grey.
    const ItemPtr worn = cc.GetVo(of, chosen_);
    const int first = int(ZZInscriptionsCC::GetSlotCfg(of)["firstEquip"][chosen_].Int());
    const ItemCfgPtr cfg = ItemData::GetItemConfig(worn ? int(worn->item_id) : first);
    N("labPiece").SetText(cfg->name).SetColor(worn ? UInt2C3b(cfg->color) : COLOR3B::GRAY2);
    N("labPlus").SetText(cfg->basePlus ? L("ZZInscriptions.Plus", {cfg->basePlus}) : "");
    attrs_->SetData(ItemData::GetStaitcAttrs(cfg));
    std::vector<Value> rows;
    // The suit is looked up by the chosen place, so moving from an attack place to a defence one
    // swaps the whole list.
    for (SuitRow& row : cc.GetSuit(of, ZZInscriptionsCC::GetSuitType(of, chosen_)).GetShown())
      rows.push_back(SuitCell::Row(std::move(row)));
    suits_->SetDataList(rows);
  }
  void ShowDots() {
    // With a def_str of Dragon, the groups read are ZZInscriptionsDragonUpBtn and
    // ZZInscriptionsDragonResolveBtn.
    const std::string group = "ZZInscriptions" + view_def->def_str;
    for (auto [button, end] : {std::pair{"btnUp", "UpBtn"}, {"btnResolve", "ResolveBtn"}})
      N(button).SetRemindFlag(RemindManager::Instance->GetRemindGroup(group + end) > 0);
  }

  // A place number, not an index into GetSlots.
  int chosen_ = 1;
  Own<AttrAlignView> attrs_;
  Own<ListView> suits_;
};
VIEW("ZZEquip#Inscriptions#*", ZZDragonInscriptionsPage);

class ZZInscriptionsSkillView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override {
    const ViewDef* page = GetDefByStr(param["page"].Str());
    return ZZInscriptionsCC::Instance->GetSuit(page ? page->index : 1, ZZInscriptionsCC::Whole).GetShown();
  }
};
VIEW("ZZInscriptionsSkill", ZZInscriptionsSkillView);

// Those of one line.
class ZZInscriptionsResolveView : public ResolveGridView {
  void OnFlush(const Value& t, int) override {
    // A flush that brings no page keeps the last one, so a plain refresh stays on the same line.
    page_ = t["param"]["page"].Str(page_);
    FlushPanel();
  }
  std::vector<ItemPtr> GetResolveList() const override {
    std::vector<ItemPtr> list = ResolveGridView::GetResolveList();
    // The base class lists items of all lines. Those whose line has another page are removed,
    // which relies on EquipLine::Of finding a line for every item listed.
    std::erase_if(list, [this](const ItemPtr& item) { return !EquipLine::Of(item)->IsIn(page_); });
    return list;
  }
  Value GetMaterials() const override {
    // Materials are configured per line, and the index of the page is the line.
    return ZZEquip::GetInscriptions(GetDefByStr(page_)->index)["resolveItem"];
  }
  std::string page_ = "ZZEquip#Inscriptions#Dragon";
};
VIEW("ZZInscriptionsResolve", ZZInscriptionsResolveView);
VIEW("ZZInscriptionsChoose", EquipListView);
VIEW("ZZInscriptionsUp", CommonUpView);
