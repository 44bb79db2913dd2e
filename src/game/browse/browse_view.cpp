// The windows about another player and about a monster, with a page for each line of equipment. Most of these pages are in the folders of
// their lines, see ui/equip/browse_page.h.
#include "core/bit.h"
#include "game/browse/browse_ctrl.h"
#include "net/role_body.h"
#include "ui/equip/browse_page.h"
#include "ui/people/person.h"
#include "ui/widget/fight_power_view.h"
#include "ui/window/page_groups.h"

using enum OBJ_ATTR::Key;

// OnFlush only sends the request. The answer reaches BrowseCC, which stores the player, fires the
// event that updates the tabs here, and flushes the open pages itself.
class BrowseView : public BigWindow {
  void InitTabbarData() override {
    condType = 2;  // a press on a closed tab shows its condition
    showMoneyBar = false;
    InitPagesDef();
  }
  void LoadCallBack(int, int) override { Bind(BrowseApi::EventBrowse, ON(ShowTabs)); }
  // BrowseCC fires the event before it opens the window, so a window that is only now loaded has
  // missed it and must set its tabs here.
  void ShowIndexCallBack(int) override { ShowTabs(); }
  // Some tabs depend on the player who is shown. The one of totems is hidden, as that page opens from the
  // equipment.
  void ShowTabs() {
    const BrowsedVo& vo = BrowseCC::Instance->GetRoleVo();
    // The circle needed comes from the config of that condition, but it is compared with the shown
    // player's circle. If 3 is needed, a player of circle 2 has no such tab.
    const int64_t circle = Cfg("GameCond")["CondId53"]["RoleCircle"].Int();
    const std::pair<ViewKey, bool> tabs[] = {
        {"Browse#Mount", vo.mount_count > 0},
        {"Browse#Samsara", GetCombindCount() > 0 && vo.GetAttr(ACTOR_CIRCLE) >= circle},
        {"Browse#Totem", false}};
    for (const auto& [page, shows] : tabs)
      for (size_t i = 0; i < tabbar_group.size(); ++i)
        if (tabbar_group[i] == page) tabbar->SetToggleVisible(int(i) + 1, shows);
  }
  // `player`: {name, role_id, server_id} of another player.
  void OnFlush(const Value& t, int) override {
    // A flush without this key leaves the shown player as it is.
    if (const Value who = t["player"])
      BrowseCC::Instance->Show(who["name"].Str(), who["role_id"].Int(), int(who["server_id"].Int()));
  }
};
VIEW("Browse", BrowseView);

// The frame around the pages of equipment, with what doesn't depend on the page: looks, power,
// sex, mounts and wing. It reads everything from the player in BrowseCC at each flush and keeps no
// copy, so a new player needs nothing but a flush.
class BrowseEquipPage : public SubView {
  void Init() override {
    SubView::Init();
    AddPages();
  }
  void InitSkin() override { config_tab = {{"browse_skin", 1}}; }
  void LoadCallBack(int, int) override {
    lines_ = New<PageGroups>(this, view_def);
    const Placeholder& at = Ph("phPower");
    power_ = New<FightPowerView>(at.x, at.y, at.parent, 10, true);
  }
  void ShowIndexCallBack(int) override {
    lines_->SelectOpenPage();
    FlushPanel();
  }
  void OnFlush(const Value& t, int) override {
    // A flush for a new player has no "update" and refreshes just this frame; BrowseCC flushes the
    // pages inside it separately.
    if (t["update"]) FlushOpenByDef("Browse#Equip#Base");  // for seals, which are shown there
    FlushPanel();
  }
  void FlushPanel() override {
    const BrowsedVo& vo = BrowseCC::Instance->GetRoleVo();
    PersonVo::Of(vo).Show(*this);
    power_->SetNumber(vo.GetAttr(ACTOR_BATTLE_POWER));
    N("labSex").SetText(RoleData::GetSexNameByType(vo.GetAttr<int>(ACTOR_SEX)));
    N("labMount").SetText(vo.mount_count ? L("Browse.Mounts", {vo.mount_count}) : L("Common.No"));
    // The attribute is a running level, from which the stage is worked out. Stage 0 shows as no
    // wing.
    const int wing = GlobalFunc::GetStageStar(vo.GetAttr<int>(ACTOR_SWING_LEVEL), true).stage;
    N("labWing").SetText(wing ? L("Browse.Wing", {wing}) : L("Common.No"));
  }

  Own<PageGroups> lines_;
  Own<FightPowerView> power_;
};
VIEW("Browse#Equip", BrowseEquipPage);

// The usual equipment, with slots 0 and 1 of the gods' equipment below it. These come from another
// page's line, which is found by the name of that page.
class BrowseBaseEquipPage : public UsualPage<BrowsePage> {
  std::vector<EquipView::Slot> GetBelow() const override {
    return EquipView::SlotsOf(EquipLine::Find("Browse#Equip#God"), {0, 1});
  }
  void LoadCallBack(int index, int loaded_times) override {
    // Comes first, as the buttons used below belong to what it loads.
    BrowsePage::LoadCallBack(index, loaded_times);
    N("btnCharge").SetVisible(false);  // only for the own role
    // Takes the place of the hidden button, so no gap is left.
    N("btnTotem").SetPosition(N("btnCharge").GetPosition());
    Click("btnTotem", [] { OpenViewByDef("Browse#Totem"); });
  }
  void FlushPanel() override {
    BrowsePage::FlushPanel();
    // Asked at each flush, so the button follows the condition while the page is open.
    N("btnTotem").SetVisible(GameCondMgr::Instance->GetValue("CondId397"));
  }
};
VIEW("Browse#Equip#Base", BrowseBaseEquipPage);

// Wings, and the beasts of destiny.
VIEW("Browse#Advance", SubTabView);

// --- monsters ---

// Its only page needs no tab.
class BrowseMonsterView : public BigWindow {
  void InitTabbarData() override {
    showMoneyBar = false;
    InitPagesDef();
  }
  void LoadCallBack(int, int) override { tabbar->SetToggleVisible(1, false); }
};
VIEW("BrowseMonster", BrowseMonsterView);

// Fills itself only when shown. That is enough, as BrowseCtrl closes and reopens the window for
// each monster.
class BrowseMonsterEquipPage : public SubView {
  void Init() override {
    SubView::Init();
    AddPages();
  }
  void InitSkin() override { config_tab = {{"browse_skin", 2}}; }
  void LoadCallBack(int, int) override {
    lines_ = New<PageGroups>(this, view_def);
    model_ = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
  }
  void ShowIndexCallBack(int) override {
    lines_->SelectOpenPage();
    const MonsterVo& monster = BrowseCtrl::Instance->GetMonster();
    N("labName").SetText(monster.name);
    N("labLv").SetText(monster.GetAttr(CREATURE_LEVEL));
    // Health is split over two attributes of 32 bits. The casts keep a low half with its top bit
    // set from being taken as negative: a high half of 1 and a low half of 0 give 4294967296.
    const int64_t hp = bit::merge64(uint32_t(monster.GetAttr(CREATURE_MAX_HP_L)),
                                    uint32_t(monster.GetAttr(CREATURE_MAX_HP_H)));
    N("labHp").SetText(GlobalFunc::FormatHpVal(double(hp)));
    model_->Show(monster.GetAttr<int>(ENTITY_MODEL_ID));
  }
  Own<PageGroups> lines_;
  Own<ModelAnimate> model_;
};
VIEW("BrowseMonster#Equip", BrowseMonsterEquipPage);

// One class for all lines of a monster's equipment, registered with a wildcard. The last part of
// the page's name, in def_str, decides which slots it shows and where.
class BrowseMonsterLinePage : public RolePage {
  std::vector<int> GetSlots() const override {
    if (view_def->def_str == "YuanShen") return {0, 1, 2, 3, 4, 5, 6, 7, 8, 9};
    // The same ten slots as above, in the order in which the other lines lay them out.
    return {0, 1, 4, 6, 8, 2, 3, 5, 7, 9};
  }
  // Rare pieces.
  std::vector<EquipView::Slot> GetBeside(bool right) const override {
    // Slots from 0 again, so 11 and 13 on the right are places 12 and 14 in the config.
    if (view_def->def_str == "God")
      return EquipView::SlotsOf(line, right ? std::vector{11, 13} : std::vector{10, 12});
    // One piece on each side, with the higher slot on the left.
    if (view_def->def_str == "TuLong") return {{line, right ? 12 : 13}};
    return {};
  }
  // The monster looks like a player of that profession, with its equipment.
  Wearer GetWearer() const override {
    const MonsterVo& monster = BrowseCtrl::Instance->GetMonster();
    RoleLook look = RoleLook::Of(monster);
    // Replaces the monster's own body, as equipment is drawn on a player's.
    look.body = GetRoleBody(BrowseApi::kMonsterProf, BrowseCtrl::Instance->GetMonsterSex());
    // A monster may have no weapon in its looks and still have a piece in place 1 of its base
    // line. It then gets the weapon look with the number of the profession, so that its hands
    // aren't empty. A weapon of its own is kept.
    if (!look.weapon && BrowseCtrl::Instance->GetMonsterEquip("base", 1))
      look.weapon = BrowseApi::kMonsterProf;
    return {monster.name, "", look};
  }
};
VIEW("BrowseMonster#Equip#*", BrowseMonsterLinePage);
