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
  void LoadCallBack(int index, int loaded_times) override {
    PiecePage::LoadCallBack(index, loaded_times);
    const Value cfg = ZZDragonCC::Instance->GetCfg(view_def->index);
    const RoleLook look{.wings = int(cfg["wingId"].Int()),
                        .body = int(cfg["clothesId"].Int()),
                        .weapon = int(cfg["equipId"].Int())};
    parts_.clear();
    for (const auto& [part, pos] : kParts) {
      parts_.push_back(New<RoleDisplay>(this, "phRole", RoleDisplay::Parts{part}));
      parts_.back()->Show(look);
    }
  }
  void FlushPanel() override {
    PiecePage::FlushPanel();
    for (size_t i = 0; i < parts_.size(); ++i)
      parts_[i]->GetView().SetGrey(!ZZDragonCC::Instance->GetLevel(view_def->index, kParts[i].second));
  }

  static constexpr std::pair<RoleDisplay::Part, int> kParts[] = {
      {RoleDisplay::Wings, 8}, {RoleDisplay::Body, 2}, {RoleDisplay::Weapon, 1}};
  std::vector<Own<RoleDisplay>> parts_;
};
VIEW("ZZEquip#Common#*", ZZDragonPage);

template <class Page>
class ZZRolePage : public Page {
  void InitSkin() override { this->config_tab = {{"zz_equip_ui_cfg", 2}}; }
  std::vector<int> GetSlots() const override { return {1, 2, 3, 4, 5, 6, 7, 8}; }
};
VIEW("Role#RoleInfoList#ZZDragon Role#RoleInfoList#ZZTiger Role#RoleInfoList#ZZBird", ZZRolePage<RolePage>);
VIEW("Browse#Equip#ZZDragon Browse#Equip#ZZTiger Browse#Equip#ZZBird", ZZRolePage<BrowsePageOf<ZZDragonCC>>);

VIEW("ZZEquipChoose", ChooseEquipView);
VIEW("ZZDragonSkill", CommonSuitView);

// --- inscriptions ---

static const TipUse inscription{ItemKinds::GetIsInscriptions,
                                [](const ItemPtr&) { Feature::OpenViewByDef("ZZEquip#Inscriptions"); }};

class ZZDragonInscriptionsPage : public LinePage {
  void InitSkin() override { config_tab = {{"zz_equip_ui_cfg", 3}}; }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    suits_ = CreateListView("phAttr", "phAttrCell", ClassOf<SuitCell>());
    Click("btnUp", [this] {
      OpenFlushByDef("ZZInscriptionsUp", 0, "param", {{"page", view_def->GetKeys()}, {"flushTime", 0.01}});
    });
    Click("btnResolve", [] { OpenViewByDef("ZZInscriptionsResolve"); });
    Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(ShowDots));
  }
  void FlushPanel() override {
    LinePage::FlushPanel();
    const ZZInscriptionsCC& cc = *ZZInscriptionsCC::Instance;
    const int of = view_def->index;
    std::vector<Value> rows;
    for (auto type : {ZZInscriptionsCC::Attack, ZZInscriptionsCC::Defence})
      for (SuitRow& row : cc.GetSuit(of, type).GetShown(2)) rows.push_back(SuitCell::Row(std::move(row)));
    suits_->SetDataList(rows);
    const SuitRow whole = cc.GetSuit(of, ZZInscriptionsCC::Whole).GetShown().at(0);
    N("imgSkill").SetImage(whole.skill.icon).SetGrey(!whole.IsDone());
    N("labSkill")
        .SetText(L("ZZInscriptions.Skill", {whole.skill.name, whole.skill.level}))
        .SetColor(whole.IsDone() ? COLOR3B::ORANGE1 : COLOR3B::GRAY);
    N("labRequire").SetText(whole.IsDone() ? "" : L("Equip.SkillFrom", {whole.stage}));
    N("richSkill").ParseRichText(whole.skill.desc, 18);
    ShowDots();
  }
  void ShowDots() {
    const std::string group = "ZZInscriptions" + view_def->def_str;
    for (auto [button, end] : {std::pair{"btnUp", "UpBtn"}, {"btnResolve", "ResolveBtn"}})
      N(button).SetRemindFlag(RemindManager::Instance->GetRemindGroup(group + end) > 0);
  }

  Own<ListView> suits_;
};
VIEW("ZZEquip#Inscriptions#*", ZZDragonInscriptionsPage);

class ZZInscriptionsSkillView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override {
    return CommonSuitView::GetList({{"page", param["page"]}, {"type", ZZInscriptionsCC::Whole + 1}});
  }
};
VIEW("ZZInscriptionsSkill", ZZInscriptionsSkillView);
VIEW("ZZInscriptionsResolve", ResolveGridView);
VIEW("ZZInscriptionsChoose", EquipListView);
VIEW("ZZInscriptionsUp", CommonUpView);
