// The window of the sworn: what both wear and share, the ring, and the bosses.
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/dungeon/api.h"
#include "game/friendship/friendship_cc.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/boss/boss_field_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/equip_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/common_action.h"
#include "ui/widget/star_view.h"
#include "ui/window/scene_opt_view.h"

class FriendShipCtrl : public HandlersCtrl<FriendShipCtrl, FriendshipCC> {
  SINGLETON(FriendShipCtrl)
};

VIEW("Friendship", BigWindow);

// Both side by side, and between them what they share.
class FriendshipCommonPage : public LinePage {
  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 1}}; }
  std::vector<EquipView::Slot> GetPlaces() const override {
    std::vector<EquipView::Slot> places;
    for (bool of_friend : {false, true}) {
      for (int slot = 1; slot <= FriendshipCC::EquipCount; ++slot)
        places.push_back({cc->GetLine(of_friend, false), slot});
      places.push_back({cc->GetLine(of_friend, true), 1});
    }
    return places;
  }

  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    ups = New<UpgradePanel>(this, UpgradeLine::OfView("Friendship#Common"));
    stars = New<StarView>(Ph("phStars"), 10, 0.f, 26.f);
    me = CreateModel("phMe", ResPath::GetRoleBigAnimPath);
    other = CreateModel("phOther", ResPath::GetRoleBigAnimPath);
    for (auto* model : {me.get(), other.get()}) model->GetAnimNode()->setLocalZOrder(50);  // below the slots
    Click("btnHelp", [] {
      std::string rules;
      for (const Value& rule : Cfg("SwornConfig")["desc"])
        rules += (rules.empty() ? "" : "\n\n") + rule.Str();
      RuleDescTipApi::Show(rules);
    });
    Click("btnFriend", ON(OnClickFriend));
    Click("btnGive", [] { OpenViewByDef("FriendshipGive"); });
    Click("btnGift", [] { OpenViewByDef("FriendshipGift"); });
  }
  void ShowIndexCallBack(int) override {
    if (cc->HasShip()) cc->SendGetFriendEquip();
    FlushPanel();
  }

  void FlushPanel() override {
    LinePage::FlushPanel();
    ups->Flush();
    const int sex = RoleData::Instance->GetRoleSex();
    const PersonPtr& who = cc->GetFriend();
    const int prof = RoleData::Instance->GetRoleBaseProf();
    me->Show(GetBody(prof, sex));
    other->Show(who ? GetBody(who->prof, who->sex) : GetBody(prof, !sex));
    Node(other->GetAnimNode())  // a shadow, while nobody is
        .SetColor(who ? COLOR3B::WHITE : Color3B{30, 22, 24})
        .SetOpacity(who ? 255 : 150);
    N("labMe").SetText(RoleData::Instance->GetRoleName());
    N("labOther").SetText(who ? who->name : L("Friendship.Nobody"));
    N("btnFriend").SetText(L(who ? "Friendship.Tip10" : "Friendship.Tip9"));
    N("btnGift").SetRemindFlag(cc->GetGifts()->HasAward());

    const auto [stage, star] = GlobalFunc::GetStageStar(cc->GetShipLv());
    const Value now = FriendshipCC::GetFriendCfg(cc->GetShipLv()),
                next = FriendshipCC::GetFriendCfg(cc->GetShipLv() + 1);
    stars->SetStarCount(float(star));
    N("labStage").SetText(L("Friendship.Stage", {GlobalFunc::GetChinese(stage)}));
    N("labRate").SetText(L("Friendship.Tip28", {now["addRate"].Int()}));
    const int64_t mine = cc->GetShipValue(), theirs = cc->GetFriendValue(), need = next["needValue"].Int();
    N("richValue")
        .ParseRichText(L("Friendship.Tip34",
                         {mine, theirs, GlobalFunc::GetColorStr(mine + theirs >= need), mine + theirs, need}),
                       18);
    N("btnDo").SetText(L(next ? "Common.Up" : "Common.MaxLv"));
  }

  // In the dress of the profession.
  static int GetBody(int prof, int sex) {
    constexpr int kFirst = 1400;
    return kFirst + 2 * std::clamp(prof % 10 - 1, 0, 2) + (sex ? 1 : 0);
  }

  void OnClickFriend() {
    if (!cc->HasShip()) return void(OpenViewByDef("FriendshipFriend"));
    const std::string question =
        cc->IsFreeBreak() ? L("Friendship.Tip44") : L("Friendship.Tip12", {Cfg("SwornConfig")["descRate"]});
    ShowCommon(alert, question, [this, asked = cc->IsFreeBreak()] {
      if (asked && !cc->IsFreeBreak()) return OnClickFriend();  // it has become dear meanwhile
      cc->SendBreakOff();
    });
  }

  FriendshipCC* cc = FriendshipCC::Instance;
  Own<UpgradePanel> ups;
  Own<StarView> stars;
  Own<ModelAnimate> me, other;
  Own<Alert> alert;
};
VIEW("Friendship#Common", FriendshipCommonPage);

VIEW("FriendshipChoose", ChooseEquipView);
VIEW("FriendshipRingChoose", ChooseEquipView);
VIEW("FriendshipSuit", CommonSuitView);

class FriendshipRingPage : public CompoundSubPage {
  struct AttrCell : BaseRender {
    void OnFlush() override {
      const bool active = data["needLev"].Int() <= FriendshipCC::Instance->GetRingStage();
      const Value text = RoleApi::FormatRoleAttrStr(data["props"], false)[1];
      N("labAttr")
          .SetText(text["type_str"].Str() + "：" + text["value_str"].Str())
          .SetColor(active ? COLOR3B::WHITE_1 : COLOR3B::GRAY);
      N("labNeed")
          .SetText(L("Friendship.Tip7", {GlobalFunc::GetChinese(int(data["needLev"].Int()))}))
          .SetColor(GlobalFunc::GetColor3B(active));
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    props = CreateListView("phProps", "phPropCell", ClassOf<AttrCell>());
    stars = New<StarView>(Ph("phStars"), 10, 0.f, 26.f);
    ring = CreateModel("phRing", ResPath::GetFriendshipRingAnimPath);
    ring->Show(1);
    CommonAction::ShowJumpAction(ring->GetAnimNode(), 10);
    Click("btnGet", [] { OpenViewByDef("FriendshipGift"); });
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    const int lv = cc->GetRingLv();
    const Value cfg = Cfg("SwornRingCfg"), row = cfg["allLev"][std::max(lv, 1)];
    const auto [stage, star] = GlobalFunc::GetStageStar(lv);
    stars->SetStarCount(float(star));
    Node(ring->GetAnimNode()).SetGrey(!lv);
    N("labStage").SetText(GlobalFunc::GetStageStarStr(stage, star, true));
    N("labSkill").SetText(cfg["skillName"].Str() + " Lv." + std::to_string(std::max(stage, 1)));
    N("richSkill")
        .ParseRichText(Format(cfg["skillDesc"].Str(), {row["addRate"]}), 18,
                       lv ? COLOR3B::TU1 : COLOR3B::GRAY);
    Value shown = Value::NewTable();
    for (const Value& prop : cfg["superProps"])
      if (prop["showLev"].Int() <= cc->GetRingStage()) shown.Push(prop);
    props->SetDataList(shown);
    N("grpNone").SetVisible(!lv);
    if (!lv) N("panelOpt").SetVisible(false);
  }

  FriendshipCC* cc = FriendshipCC::Instance;
  Own<ListView> props;
  Own<StarView> stars;
  Own<ModelAnimate> ring;
};
VIEW("Friendship#Ring", FriendshipRingPage);

// --- bosses ---

// Above those that one fights alone stands the one that both fight.
class FriendshipBossPage : public BossFieldPage {
  static constexpr int kShared = 100;  // its number among the layers

  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 6}}; }

  static bool IsShared(const Value& boss) { return LayerOf(boss) == kShared; }

  Value GetShowList() const override {
    const Value cfg = Cfg("SwornBossCfg"), alone = field->GetLayers()[1];
    Value layers = Value::List(
        {{{"name", L("Friendship.Together")},
          {"trueIndex", kShared},
          {"child",
           Value::List({{{"index", 1}, {"bossId", cfg["nShareBossId"]}, {"showDrop", cfg["showDrops"]}}})}}});
    Value bosses = Value::NewTable();  // the highest that can be fought, and the next
    for (const Value& boss : alone["child"]) {
      if (field->CanEnter(1, BossOf(boss))) bosses = Value::NewTable();
      if (bosses.Count() < 2) bosses.Push(boss);
    }
    layers.Push({{"name", alone["name"]}, {"trueIndex", 1}, {"child", bosses}});
    return layers;
  }
  Value GetTreeChild() const override { return {{"trueIndex", kShared}, {"index", 1}}; }

  double GetBossTime(const Value& boss) const override {
    return IsShared(boss) ? 0 : BossFieldPage::GetBossTime(boss);
  }
  bool CanRemind(const Value& boss) const override { return !IsShared(boss); }
  bool HasDot(const Value& boss) const override {
    return IsShared(boss) ? cc->HasShip() && cc->GetBossTimes() > 0 : BossFieldPage::HasDot(boss);
  }
  bool IsOpenFor(const Value& boss) const override {
    return IsShared(boss) ? cc->GetBossTimes() > 0 : BossFieldPage::IsOpenFor(boss);
  }
  bool CanPress(const Value& boss) const override { return !IsShared(boss) || IsOpenFor(boss); }

  void UpdateCondCost() override {
    if (!IsShared(select_data)) return BossFieldPage::UpdateCondCost();
    N("richCond").ParseRichText(L("Friendship.Tip26", {cc->GetBossTimes()}), 18);
  }
  void OnEnter() override {
    if (!IsShared(select_data)) return BossFieldPage::OnEnter();
    cc->HasShip() ? cc->SendShareBoss() : ErrorRemind(L("Friendship.Tip40"));
  }

  FriendshipCC* cc = FriendshipCC::Instance;
};
VIEW("Friendship#Boss", FriendshipBossPage);

// What stands at the left while one fights them.
class FriendshipFbCom : public SceneOptBaseView {
 protected:
  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 7}}; }
  void OpenCallBack() override { fbId = FubenID::SWORN_PERSONAL_BOSS; }
  virtual int GetBossId() const {
    return int(
        Cfg("SwornBossCfg")["personBoss"][FriendshipCC::Instance->GetBosses()->GetEntered().second]["nBossId"]
            .Int());
  }
  void FlushPanel() override { N("labMonster").SetText(Boss::GetMosterCfg(GetBossId())["name"]); }
  bool GetExitNeedAlert() override { return GlobalFunc::HasMonsterNow(); }
  std::string GetExitDesc() override { return L("Friendship.Tip31"); }
};
VIEW("FriendshipFB", FriendshipFbCom);
static const FubenPanel personal{[](int id) { return id == FubenID::SWORN_PERSONAL_BOSS; }, "FriendshipFB"};

class FriendshipShareFbCom : public FriendshipFbCom {
  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 9}}; }
  void OpenCallBack() override { fbId = FubenID::SWORN_SHARE_BOSS; }
  int GetBossId() const override { return int(Cfg("SwornBossCfg")["nShareBossId"].Int()); }
  std::string GetExitDesc() override { return L("Friendship.Tip32"); }
};
VIEW("FriendshipShareFB", FriendshipShareFbCom);
static const FubenPanel shared{[](int id) { return id == FubenID::SWORN_SHARE_BOSS; }, "FriendshipShareFB"};
