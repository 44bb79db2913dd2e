// The window of skills, and the pages that raise the skills of the profession and the strikes of its combo.
#include "game/setting/api.h"
#include "game/skill/api.h"
#include "game/skill/skill_cc.h"
#include "game/skill/skill_data.h"
#include "game/tip/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/input/ui_drag.h"
#include "ui/list/slide_switch.h"
#include "ui/media/audio_manager.h"

// Holds the tabs of the skill window and two pages built on one base, SkillView for the profession
// and SkillConnectPage for the combo. Picking a row sets skill, and FlushSkill then fills the
// details from SkillData. Raising a skill and activating an attribute are sent through SkillCC,
// and the page redraws on INIT_SKILL_LIST or a change of the bag. The combo page supplies its own
// rows through the virtual GetList and adds cells for the order of the strikes.
class SkillMainView : public BigWindow {
  void InitTabbarData() override {
    condType = 2;
    InitPagesDef();
  }
  void LoadCallBack(int, int) override { tabbar->SetClickItemValidFunc(ON(MayPress)); }
  int GetDefaultSelect() override { return GetFirstToDo(); }

  bool MayPress(int tab) {
    // Tabs count from 1, tabbar_group from 0. On a cross server every press is refused, whatever
    // CanOpen would say.
    const ViewKey page = tabbar_group[size_t(tab) - 1];
    if (!IS_ON_CROSSSERVER) return ViewManager::CanOpen(page) || OpenViewByDef(page);  // which says why not
    FloatingTopRightText(L("Common.OnCrossServerTip"));
    return false;
  }
};
VIEW("Skill", SkillMainView);

class SkillView : public SubView {
 protected:
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      const Placeholder& at = Ph("phSwitch");
      auto_switch = New<SlideSwitchView>(at.x, at.y, at.parent);
      auto_switch->SetTxt("手动", "自动");
      auto_switch->SetCallBack([this] {
        // The setting is kept by client index, not by skill id. Left means manual, so the side is
        // negated both here and in OnFlush.
        const int place = SkillData::GetSkillClientIndex(int(data["id"].Int()));
        SettingApi::ChangeAutoSkillSetting(place, !auto_switch->isLeft());
      });
    }
    void OnFlush() override {
      const SkillData& skills = *SkillData::Instance;
      const int id = int(data["id"].Int()), level = skills.GetSkillLevel(id),
                open_level = int(data["openLev"].Int(1));
      N("labName").SetText(skills.GetSkillName(id));
      N("imgIcon").SetImage(ResPath::GetSkillIcon(skills.GetSkillIconId(id))).SetGrey(!level);
      const bool is_strike = data["skillClass"].Int() == SkillData::SUPER_SKILL;
      N("labLevel")
          .SetText(level       ? std::to_string(level) + "级"
                   : is_strike ? "1级"
                               : std::to_string(open_level) + "级领悟")
          .SetColor(level ? COLOR3B::WHITE_1 : COLOR3B::RED);
      // GetSkill gives null for a skill not learnt, so its exp may be read only behind this test.
      // A skill not learnt shows the role's way to openLev instead, say 12/20, and such a strike
      // shows 0/1.
      if (level)
        ShowBar(skills.GetSkill(id)->skill_exp, skills.GetSkillNeedExp(id).exp);
      else if (is_strike)
        ShowBar(0, 1);
      else
        ShowBar(RoleData::Instance->GetRoleLevel(), open_level);
      Node(view).SetRemindFlag(skills.CanLevelUpSkill(id, true));
      auto_switch->SetVisible(level && SettingApi::ShowSkillAutoSetting(id));
      auto_switch->SetState(!SettingApi::GetAutoSkillSetting(SkillData::GetSkillClientIndex(id)));
      // A cell can be given another skill, so a higher level alone proves nothing. The sound plays
      // if this cell showed the same skill at its last redraw, say at level 3, and it is now at 4.
      // The first redraw is silent, as shown is still 0.
      if (shown == id && level > last_level) AudioManager::Instance->PlayEffectById(AudioEffect::SkillLevel);
      shown = id;
      last_level = level;
    }
    // A need of 0 stands for the highest level: the bar is full and nothing is divided by zero.
    // 150 of 200 gives 75, and 30 of 20 is cut to 100.
    void ShowBar(int64_t have, int64_t need) {
      N("labExp").SetText(need ? std::to_string(have) + "/" + std::to_string(need) : "已满级");
      N("barExp").SetPercent(need ? std::min(100 * float(have) / float(need), 100.f) : 100);
    }

    Own<SlideSwitchView> auto_switch;
    int shown = 0, last_level = 0;
  };

  struct AttrCell : BaseRender {
    void CreateChildCallBack() override {
      Click("btnActive", [this] { SkillCC::Instance->SendActiveAttr(int(data["skill"].Int()), index); });
    }
    void OnFlush() override {
      const SkillData& skills = *SkillData::Instance;
      const int id = int(data["skill"].Int());
      // index is both the row and the number of the attribute, which SendActiveAttr also gets, so
      // FlushAttrs must list attributes from the first one without gaps.
      const bool active = skills.IsAttrActive(id, index), can = skills.CanActiveAttr(id, index);
      const std::string need = data["needLev"].Str();
      UiInstanceMgr::FlushAttr(N("richAttr"), data["props"]);
      N("imgAttr").SetImage(ResPath::GetSkill("skill_attr" + std::to_string(index)));
      N("imgActive").SetVisible(active);
      N("btnActive").SetVisible(!active);
      SetBtn("btnActive", can ? "激 活" : need + "级", can, can);
    }
  };

  void InitSkin() override { config_tab = {{"skill_ui_cfg", 1}}; }

  void LoadCallBack(int, int) override {
    list = CreateListView("phList", "phCell", ClassOf<Cell>(), [this](int, const Value& cfg) {
      skill = int(cfg["id"].Int());
      FlushSkill();
    });
    list->SetItemsInterval(4);
    attrs = CreateListView("phAttrList", "phAttrCell", ClassOf<AttrCell>());
    attrs->SetItemsInterval(4);
    cost = New<CostView>(this, "phCost");
    Click("btnDo", ON(OnClickDo));
    N("btnDo").ClickWhileHeld(Tie([this] {  // stops before the god levels, which need other books
      const SkillData& skills = *SkillData::Instance;
      const bool becomes_god = skills.GetSkillLevel(skill) == SkillData::SKILL_NORMAL_MAX_LEVEL;
      // Gives the skill to go on raising, or 0 to stop. Only level 31 itself ends the hold: a
      // skill already at 32 goes on while it can be raised.
      return skills.CanLevelUpSkill(skill) && !becomes_god ? skill : 0;
    }));
    Click("richBook", [this] { TipApi::OpenWayTipById(GetBook()); });
    Bind(OtherEventType::INIT_SKILL_LIST, ON(FlushPanel));
    OnBagChange(ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    const Value skills = GetList();
    // 0 means that no skill can be raised, and then the first row is picked. The rows are set
    // before a position in them is selected.
    const int place = std::max(SkillData::Instance->HasCanLevelUpSkill(skills), 1);
    list->SetDataList(skills);
    list->SelectIndex(place);
    list->SetSelectItemToTop(place);
  }
  virtual Value GetList() const { return SkillData::Instance->GetShowSkillList(); }

  void FlushPanel() override {
    list->RefreshCurItems();
    FlushSkill();
  }

  void FlushSkill() {
    const SkillData& skills = *SkillData::Instance;
    const int level = skills.GetSkillLevel(skill);
    const SkillData::Need need = skills.GetSkillNeedExp(skill);
    const std::string now = SkillData::FormatSkillDesc(skill, level),
                      next = SkillData::FormatSkillDesc(skill, level + 1);
    N("labTitle").SetText(skills.GetSkillName(skill) + " Lv." + std::to_string(level));
    N("labMaxDesc").SetText(Format("最高%d级", {skills.GetMaxLevel(skill)}));
    N("richCurr").ParseRichText("当前效果：" + (level ? now : "无"), 18);
    // Level 0 shows the effect of level 1 as the next one, whatever need says. At the highest
    // level the text is emptied.
    N("richNext").ParseRichText(need || !level ? "下级效果：" + next : "", 18);
    FlushAttrs();

    // An empty need marks the highest level only for a learnt skill, so level is tested too. After
    // the return below, the nodes of the hidden panel keep their old content.
    const bool top = level && !need, can = skills.CanLevelUpSkill(skill);
    N("panelMax").SetVisible(top);
    N("panelOpt").SetVisible(!top);
    if (top) return;
    const int have = level ? int(skills.GetSkill(skill)->skill_exp) : 0;
    N("richNeed")
        .ParseRichText(level ? Format("熟练度 {color;%s;%d}/%d",
                                      {GlobalFunc::GetColorStr(have >= need.exp), have, need.exp})
                             : SkillData::GetWhenLearnt(skill),
                       18);
    cost->SetData(Cost(GetPrice(need)));
    FlushBook();
    const bool becomes_god = level == SkillData::SKILL_NORMAL_MAX_LEVEL;
    N("btnDo").SetVisible(level > 0);
    // The button stays enabled when the skill cannot be raised yet, so that a click with too
    // little exp reaches OnClickDo, which tells the player.
    SetBtn("btnDo", becomes_god ? "突 破" : "升 级", true, can);
    N("btnDo").AddRemindEffect(can);
  }

  // The book of the skill, or the one that the next god level needs.
  int GetBook() const {
    const SkillData& skills = *SkillData::Instance;
    // With a maximum above 31 the book is the item that the next level costs. This is 0 if that
    // level takes none, and FlushBook then hides the link.
    if (skills.GetMaxLevel(skill) > SkillData::SKILL_NORMAL_MAX_LEVEL)
      return skills.GetSkillNeedExp(skill).item_id;
    return int(SkillData::GetSkillCfg(skill)["skillBook"].Int());
  }
  void FlushBook() {
    const int book = GetBook();
    N("richBook")
        .SetVisible(book > 0)
        .ParseRichText(book ? "{wordcolor;48eb00;" + ItemData::GetItemName(book) + ">>}" : "", 18);
  }

  // Attributes after the third one are only for god skills.
  virtual bool ShowsAllAttrs() const {
    return SkillData::Instance->GetSkillGodState(skill) == SkillData::IsGod;
  }
  void FlushAttrs() {
    constexpr size_t kForAll = 3;
    Value rows = Value::NewTable();
    for (const Value& attr : SkillData::GetSkillCfg(skill)["allProps"]) {
      // Of 5 attributes, a skill that is not god gets 3 rows. Dropping them only from the end
      // keeps the positions that AttrCell relies on.
      if (rows.Count() == kForAll && !ShowsAllAttrs()) break;
      rows.Push({{"skill", skill}, {"needLev", attr["needLev"]}, {"props", attr["props"]}});
    }
    attrs->SetDataList(rows);
  }

  static Value GetPrice(const SkillData::Need& need) {
    if (!need.item_id) return {};
    return {{"type", 0}, {"id", need.item_id}, {"count", need.item_count}};
  }
  void OnClickDo() {
    const SkillData::Need need = SkillData::Instance->GetSkillNeedExp(skill);
    const auto* learnt = SkillData::Instance->GetSkill(skill);
    if (!learnt || learnt->skill_exp < need.exp) return ErrorRemind("熟练度不足，多使用这个技能就会提高");
    // Copies the skill, so that picking another row before Cost calls this does not change which
    // one is raised.
    auto send = [skill = skill] { SkillCC::Instance->SendLevelupSkill(skill); };
    need.item_id ? Cost(GetPrice(need)).Send(send) : send();
  }

  int skill = 0;
  Own<ListView> list, attrs;
  Own<CostView> cost;
};
VIEW("Skill#Skill", SkillView);

// Raises the strikes of the combo. The player drags them into their order.
class SkillConnectPage : public SkillView {
  struct OrderCell : BaseRender {
    void CreateChildCallBack() override {
      drag = New<UiDrag>();
      drag->BindOnHit([this](const UiDrag::Drop& from) {
        // Drops from other areas or onto an empty cell are ignored. The cells are not redrawn here
        // but on SKILL_CONNECT_ORDER.
        if (from.area == "order_connect" && data)
          SkillData::Instance->SetConnectSkillSubOrder(int(data.Int()), int(from.source.Int()));
      });
    }
    void OnFlush() override {
      N("imgIcon").SetVisible(bool(data));
      if (data)
        N("imgIcon").SetImage(ResPath::GetSkillIcon(SkillData::Instance->GetSkillIconId(int(data.Int()))));
      drag->SetUi(N("imgIcon"), data, "order_connect");
    }
    Own<UiDrag> drag;
  };

  void InitSkin() override { config_tab = {{"skill_ui_cfg", 1}, {"skill_ui_cfg", 2}}; }
  void LoadCallBack(int index, int times) override {
    SkillView::LoadCallBack(index, times);
    order_ = CreateCellGroup<OrderCell>(4, "phOrderCell");
    Bind(SettingEventType::SKILL_CONNECT_ORDER, ON(FlushOrder));
  }
  void ShowIndexCallBack(int index) override {
    SkillView::ShowIndexCallBack(index);
    FlushOrder();
  }
  Value GetList() const override { return SkillData::Instance->GetConnectSkillList(); }
  bool ShowsAllAttrs() const override { return true; }

  void FlushOrder() {
    const std::vector<int> skills = SkillData::GetConnectSkillSubSort();
    // Cells beyond the last strike get nil, which hides their icon and makes them refuse drops.
    for (size_t i = 0; i < order_.size(); ++i)
      order_[i]->SetData(i < skills.size() ? Value(skills[i]) : Value());
  }
  std::vector<Own<OrderCell>> order_;
};
VIEW("Skill#Connect", SkillConnectPage);
