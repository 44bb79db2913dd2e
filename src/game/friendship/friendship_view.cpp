// The window of sworn friends: equipment and level of both, the ring, and the bosses.
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "game/dungeon/api.h"
#include "game/friendship/friendship_cc.h"
#include "game/role/api.h"
#include "game/scene/scene.h"
#include "ui/api.h"
#include "ui/boss/boss_field_page.h"
#include "ui/cost/cost.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/equip_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/common_action.h"
#include "ui/widget/star_view.h"
#include "ui/window/scene_opt_view.h"

// Shows a sworn pair in one window, with pages for pieces and shared level, for the ring and for
// bosses, and gives each of the two boss dungeons a panel of its own. The pages keep no friendship
// data: they read FriendshipCC::Instance when they are drawn, take texts and numbers from Cfg, and
// answer a press with a command or another view. The boss page fits the shared boss into the list
// that BossFieldPage draws for personal ones, so most of its overrides first ask IsShared. The
// dungeon panels work from the scene instead.
class FriendShipCtrl : public HandlersCtrl<FriendShipCtrl, FriendshipCC> {
  SINGLETON(FriendShipCtrl)
};
MODULE(FriendShipCtrl);

class FriendshipView : public BigWindow {
  // The value goes on unchanged, under the same key, to the common page. A flush without it does
  // nothing here.
  void OnFlush(const Value& t, int) override {  // for a new ring, whose line has the window as its page
    if (t["fly"]) OpenFlushByDef("Friendship#Common", 0, "fly", t["fly"]);
  }
};
VIEW("Friendship", FriendshipView);

// Both friends side by side, with their level between them.
class FriendshipCommonPage : public LinePage {
  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 1}}; }
  // The order is the role's pieces by slot, then his ring, then the same for the friend: with five
  // pieces each that makes twelve places. A ring is slot 1 of a line of its own, so it can't be
  // reached as a sixth slot of the pieces.
  std::vector<EquipView::Slot> GetPlaces() const override {
    std::vector<EquipView::Slot> places;
    for (bool of_friend : {false, true}) {
      for (int slot = 1; slot <= FriendshipCC::EquipCount; ++slot)
        places.push_back({cc_->GetLine(of_friend, false), slot});
      places.push_back({cc_->GetLine(of_friend, true), 1});
    }
    return places;
  }

  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView("Friendship#Common"));
    stars_ = New<StarView>(Ph("phStars"), 10, 0.f, 26.f);
    me_ = CreateModel("phMe", ResPath::GetRoleBigAnimPath);
    other_ = CreateModel("phOther", ResPath::GetRoleBigAnimPath);
    for (auto* model : {me_.get(), other_.get()})
      model->GetAnimNode()->setLocalZOrder(50);  // below the slots
    Click("btnHelp", [] {
      // The rules are a list in the config. A blank line goes between two of them and none before
      // the first.
      std::string rules;
      for (const Value& rule : Cfg("SwornConfig")["desc"])
        rules += (rules.empty() ? "" : "\n\n") + rule.Str();
      RuleDescTipApi::Show(rules);
    });
    Click("btnFriend", ON(OnClickFriend));
    Click("btnGive", [] { OpenViewByDef("FriendshipGive"); });
    N("richWay").ParseRichText(L("Friendship.Tip8"), 20);
  }
  // The friend's pieces are asked for anew at each showing, as they can change without the role
  // doing anything. The flush draws what the client holds at this moment and doesn't wait for the
  // answer.
  void ShowIndexCallBack(int) override {
    if (cc_->HasShip()) cc_->SendGetFriendEquip();
    FlushPanel();
  }

  void FlushPanel() override {
    LinePage::FlushPanel();
    ups_->Flush();
    const int sex = RoleData::Instance->GetRoleSex();
    const PersonPtr& who = cc_->GetFriend();
    const int prof = RoleData::Instance->GetRoleBaseProf();
    me_->Show(GetBody(prof, sex));
    // Without a friend the second body takes the role's own profession and the opposite sex, so
    // that the place isn't empty.
    other_->Show(who ? GetBody(who->prof, who->sex) : GetBody(prof, !sex));
    Node(other_->GetAnimNode())  // a shadow without a friend
        .SetColor(who ? COLOR3B::WHITE : Color3B{30, 22, 24})
        .SetOpacity(who ? 255 : 150);
    N("labMe").SetText(RoleData::Instance->GetRoleName());
    N("labOther").SetText(who ? who->name : "-");
    N("btnFriend").SetText(L(who ? "Friendship.Tip10" : "Friendship.Tip9"));
    N("richWay").AddRemindEffect(cc_->GetGifts()->HasAward(), {.scale_x = 1.24f, .scale_y = 1.24f, .id = 82});

    const auto [stage, star] = GlobalFunc::GetStageStar(cc_->GetShipLv());
    // At the highest level there is no next row. The text of the button at the end depends on
    // that.
    const Value now = FriendshipCC::GetFriendCfg(cc_->GetShipLv()),
                next = FriendshipCC::GetFriendCfg(cc_->GetShipLv() + 1);
    stars_->SetStarCount(float(star));
    N("labStage").SetText(L("Friendship.Stage", {GlobalFunc::GetChinese(stage)}));
    N("labRate").SetText(L("Friendship.Tip28", {now["addRate"].Int()}));
    const int64_t mine = cc_->GetShipValue(), theirs = cc_->GetFriendValue(), need = next["needValue"].Int();
    auto color = [](int64_t value) { return value ? COLORSTR::WHITE : COLORSTR::RED; };
    N("richValue")
        .ParseRichText(
            L("Friendship.Tip34", {color(mine), mine, color(theirs), theirs,
                                   GlobalFunc::GetColorStr(mine + theirs > need), mine + theirs, need}),
            18);
    N("btnDo").SetText(L(next ? "Common.Up" : "Common.MaxLv"));
  }

  // In the dress of the profession.
  static int GetBody(int prof, int sex) {
    constexpr int kFirst = 1400;
    // Two bodies for each profession, the second for a sex other than 0. Only the last digit of
    // prof counts: 12 with sex 1 gives 12 % 10 - 1 = 1, so 1400 + 2 + 1 = 1403. The clamp keeps
    // the result within 1400 to 1405, and a prof that ends in 0 falls to the first profession.
    return kFirst + 2 * std::clamp(prof % 10 - 1, 0, 2) + (sex ? 1 : 0);
  }

  // One button with two uses: it leads to the list of friends while the role isn't sworn, and to
  // the question about breaking off once he is.
  void OnClickFriend() {
    if (!cc_->HasShip()) return void(OpenViewByDef("FriendshipFriend"));
    const std::string question =
        cc_->IsFreeBreak() ? L("Friendship.Tip44") : L("Friendship.Tip12", {Cfg("SwornConfig")["descRate"]});
    // What was asked is kept by value, because the friend may come online while the question is
    // open. If the break was free then and isn't now, the question is put again with its price.
    // The other way round needs no second question, as the role has agreed to the price already.
    ShowCommon(alert_, question, [this, asked = cc_->IsFreeBreak()] {
      if (asked && !cc_->IsFreeBreak()) return OnClickFriend();  // not free any more
      cc_->SendBreakOff();
    });
  }

  FriendshipCC* cc_ = FriendshipCC::Instance;
  Own<UpgradePanel> ups_;
  Own<StarView> stars_;
  Own<ModelAnimate> me_, other_;
  Own<Alert> alert_;
};
VIEW("Friendship#Common", FriendshipCommonPage);

// One class serves both choices under two names. The parameters carry the slot and the page; for
// the ring that page is the window itself, which is why FriendshipView has an OnFlush.
VIEW("FriendshipChoose", ChooseEquipView);
VIEW("FriendshipRingChoose", ChooseEquipView);
VIEW("FriendshipSuit", CommonSuitView);

// The role's own ring. Level 0 means that he has none yet: the page then shows the first level in
// grey, and btnGet leads to the gifts.
class FriendshipRingPage : public CompoundSubPage {
  struct AttrCell : BaseRender {
    void OnFlush() override {
      // needLev is compared with the stage of the ring, not with its level. TellShip at the server
      // makes the same comparison, so the lit rows are those whose attributes count.
      const bool active = data["needLev"].Int() <= FriendshipCC::Instance->GetRingStage();
      // Only the first formatted attribute of the row is shown; lists here count from 1.
      const Value text = RoleApi::FormatRoleAttrStr(data["props"], false)[1];
      N("labAttr")
          .SetText(text["type_str"].Str() + "：" + text["value_str"].Str())
          .SetColor(active ? COLOR3B::WHITE_1 : COLOR3B::GRAY);
      N("labNeed")
          .SetText(L("Friendship.Tip7", {GlobalFunc::GetChinese(int(data["needLev"].Int()))}))
          .SetColor(active ? COLOR3B::GREEN : COLOR3B::GRAY);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    props_ = CreateListView("phProps", "phPropCell", ClassOf<AttrCell>());
    stars_ = New<StarView>(Ph("phStars"), 10, 0.f, 26.f);
    ring_ = CreateModel("phRing", ResPath::GetFriendshipRingAnimPath);
    ring_->Show(1);
    CommonAction::ShowJumpAction(ring_->GetAnimNode(), 10);
    Click("btnGet", [] { OpenViewByDef("FriendshipGift"); });
  }
  void FlushPanel() override {
    CompoundSubPage::FlushPanel();
    const int lv = cc_->GetRingLv();
    // Level 0 borrows the row of level 1, so the skill text can already show its rate to a role
    // without a ring.
    const Value cfg = Cfg("SwornRingCfg"), row = cfg["allLev"][std::max(lv, 1)];
    const auto [stage, star] = GlobalFunc::GetStageStar(lv);
    stars_->SetStarCount(float(star));
    Node(ring_->GetAnimNode()).SetGrey(!lv);
    N("labStage").SetText(GlobalFunc::GetStageStarStr(stage, star, true));
    N("labSkill").SetText(cfg["skillName"].Str() + " Lv." + std::to_string(std::max(stage, 1)));
    N("richSkill")
        .ParseRichText(Format(cfg["skillDesc"].Str(), {row["addRate"]}), 18,
                       lv ? COLOR3B::TU1 : COLOR3B::GRAY);
    // showLev decides whether a row is listed, needLev whether it is lit. A row can therefore be
    // seen in grey before its stage is reached.
    Value shown = Value::NewTable();
    for (const Value& prop : cfg["superProps"])
      if (prop["showLev"].Int() <= cc_->GetRingStage()) shown.Push(prop);
    props_->SetDataList(shown);
    N("grpNone").SetVisible(!lv);
    // This only hides. With a ring, the panel stays as the base class left it, so the base flush
    // has to run first.
    if (!lv) N("panelOpt").SetVisible(false);
  }

  FriendshipCC* cc_ = FriendshipCC::Instance;
  Own<ListView> props_;
  Own<StarView> stars_;
  Own<ModelAnimate> ring_;
};
VIEW("Friendship#Ring", FriendshipRingPage);

// --- bosses ---

// The shared boss stands above the personal ones.
class FriendshipBossPage : public BossFieldPage {
  static constexpr int kShared = 100;  // its number among the layers

  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 6}}; }

  // The layer number alone tells the two kinds apart, so kShared must stay different from 1, the
  // layer of the personal bosses.
  static bool IsShared(const Value& boss) { return LayerOf(boss) == kShared; }

  // Gives two layers: one with the shared boss as its only child, built here from the config, and
  // one with the personal bosses that the field knows.
  Value GetShowList() const override {
    const Value cfg = Cfg("SwornBossCfg"), alone = field->GetLayers()[1];
    Value layers = Value::List(
        {{{"name", L("Friendship.Together")},
          {"trueIndex", kShared},
          {"child",
           Value::List({{{"index", 1}, {"bossId", cfg["nShareBossId"]}, {"showDrop", cfg["showDrops"]}}})}}});
    // The listed bosses go into a new table, so the field's own layer stays whole for the other
    // methods that use it.
    Value bosses = Value::NewTable();
    for (const Value& boss : alone["child"])
      if (cc_->IsListed(BossOf(boss))) bosses.Push(boss);
    layers.Push({{"name", alone["name"]}, {"trueIndex", 1}, {"child", bosses}});
    return layers;
  }
  // Names the shared boss, which is in the list even when no personal boss is.
  Value GetTreeChild() const override { return {{"trueIndex", kShared}, {"index", 1}}; }
  // An older notice may lead to a boss that has left the page.
  void Select(int layer, int boss) override {
    // In the shared layer the number isn't that of a personal boss, so IsListed isn't asked there.
    // A choice that fails the test is dropped and the selection stays as it was.
    if (layer == kShared || cc_->IsListed(boss)) Choose(layer, boss);
  }

  // The shared boss has no rest between fights, only a number of fights a day, so no time is left
  // to wait for.
  double GetBossTime(const Value& boss) const override {
    return IsShared(boss) ? 0 : BossFieldPage::GetBossTime(boss);
  }
  // A reminder is for the end of a rest, which the shared boss doesn't have.
  bool CanRemind(const Value& boss) const override { return !IsShared(boss); }
  bool HasDot(const Value& boss) const override {
    return IsShared(boss) ? cc_->HasShip() && cc_->GetBossTimes() > 0 : BossFieldPage::HasDot(boss);
  }
  // Unlike HasDot, this doesn't ask for a friend. The button can thus be pressed without one, and
  // OnEnter answers with a notice.
  bool IsAvailable(const Value& boss) const override {
    return IsShared(boss) ? cc_->GetBossTimes() > 0 : BossFieldPage::IsAvailable(boss);
  }
  bool CanPress(const Value& boss) const override { return IsAvailable(boss); }

  void UpdateCondCost() override {
    if (!IsShared(select_data)) return BossFieldPage::UpdateCondCost();
    N("richCond").ParseRichText(L("Friendship.Tip26", {cc_->GetBossTimes()}), 18);
  }
  void OnEnter() override {
    if (!IsShared(select_data)) return FightAlone(BossOf(select_data));
    cc_->HasShip() ? cc_->SendShareBoss() : ErrorRemind(L("Friendship.Tip40"));
  }

  // Offers the gifts only if tickets are the one thing missing. When the boss is resting, the role
  // may not enter or the price can be paid, the base class goes on as for any boss.
  void FightAlone(int boss) {
    const bool lacks_tickets = !Cost(field->GetConfig().price(1, boss)).IsEnough();
    if (!field->IsAlive(1, boss) || !field->CanEnter(1, boss) || !lacks_tickets)
      return BossFieldPage::OnEnter();
    ShowCommon(alert_, L("Friendship.Tip37"), [] { OpenViewByDef("FriendshipGift"); });
  }

  FriendshipCC* cc_ = FriendshipCC::Instance;
  Own<Alert> alert_;
};
VIEW("Friendship#Boss", FriendshipBossPage);

// The panel during the fight with a personal boss.
class FriendshipFbCom : public SceneOptBaseView {
 protected:
  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 7}}; }
  void OpenCallBack() override { fbId = FubenID::SWORN_PERSONAL_BOSS; }
  // UpdateTime only replaces the name and never clears it. Without this line the boss of an
  // earlier fight could stand here until a living monster is found.
  void ShowIndexCallBack(int) override { N("labMonster").SetText(""); }
  // By the scene, as nothing else is known after a lost link. The name stays after the boss's death.
  void UpdateTime() override {
    if (!Scene::Instance) return;
    // With several monsters alive, the last one in the list gives the name.
    for (const Monster* monster : Scene::Instance->GetMonsterList())
      if (monster->IsRealMonster() && !monster->IsRealDead())
        N("labMonster").SetText(Boss::GetMosterCfg(monster->GetMonsterId())["name"]);
  }
  // Once the monsters are dead the role can leave without a question.
  bool GetExitNeedAlert() override { return GlobalFunc::HasMonsterNow(); }
  std::string GetExitDesc() override { return L("Friendship.Tip31"); }
};
VIEW("FriendshipFB", FriendshipFbCom);
// Ties the dungeon to its panel. The string must be the name given to VIEW above.
static const FubenPanel personal{[](int id) { return id == FubenID::SWORN_PERSONAL_BOSS; }, "FriendshipFB"};

// Differs in layout, dungeon and exit text; the name of the monster is found as in the base class.
// OpenCallBack doesn't call the base one, which would set the id of the personal dungeon.
class FriendshipShareFbCom : public FriendshipFbCom {
  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 9}}; }
  void OpenCallBack() override { fbId = FubenID::SWORN_SHARE_BOSS; }
  std::string GetExitDesc() override { return L("Friendship.Tip32"); }
};
VIEW("FriendshipShareFB", FriendshipShareFbCom);
static const FubenPanel shared{[](int id) { return id == FubenID::SWORN_SHARE_BOSS; }, "FriendshipShareFB"};
