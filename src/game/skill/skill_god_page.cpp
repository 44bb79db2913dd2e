// God skills, with their achievements and awards.
#include "engine/art/art.h"
#include "engine/engine.h"
#include "game/skill/skill_cc.h"

// Lets the player obtain god skills one after another: a skill opens once the one before it has
// been obtained, and the first is open from the start. Picking a tab sets the 1-based selected_
// and runs FlushSkill, which rebuilds what is shown of that skill and ends in FlushTargets.
// FlushTargets redraws only the rows and the button, which progress can change, so the poll
// started in LoadCallBack can call it without rebuilding the rest. What has been obtained is kept
// by SkillCC, not here.
class SkillGodPage : public SubView {
  struct Tab : BaseRender {
    void OnFlush() override {
      const SkillCC& cc = *SkillCC::Instance;
      const bool open = index == 1 || cc.GetGodInfoByIndex(index - 1), got = cc.GetGodInfoByIndex(index);
      N("imgIcon").SetImage(ResPath::GetSkillIcon(int(data["nSkillId"].Int()))).SetGrey(!open);
      N("imgLock").SetVisible(!open);
      N("imgArrow").SetVisible(index > 1);
      N("labName").SetText(data["skillName"]).SetColor(GlobalFunc::GetColor3B(open));
      // The order of the tests matters: obtained wins over obtainable, and that over merely open.
      N("labState").SetText(got ? "已领悟" : cc.CanGetGod(index) ? "可领悟" : open ? "进行中" : "未开启");
      Node(view).SetRemindFlag(cc.CanGetGod(index));
    }
  };

  struct TargetCell : BaseRender {
    void CreateChildCallBack() override {
      Click("btnGo", [this] { SkillCC::HandlerGodTarget(int(data["type"].Int())); });
    }
    void OnFlush() override {
      const SkillCC::Target target = SkillCC::FormatGodTarget(data);
      N("richTarget").ParseRichText(target.text, 18);
      N("imgDone").SetVisible(target.reached);
      N("btnGo").SetVisible(!target.reached);
    }
    bool CanSelect() const override { return false; }
  };

  void InitRes() override { texture_path_list = {"res/xui/skillname.png"}; }
  void InitSkin() override { config_tab = {{"skill_ui_cfg", 3}}; }

  void LoadCallBack(int, int) override {
    tabs_ = CreateListView("phTabs", "phTab", ClassOf<Tab>(), ON(OnSelect), ScrollDir::Horizontal);
    tabs_->SetItemsInterval(12);
    targets_ = CreateListView("phTargets", "phTarget", ClassOf<TargetCell>());
    targets_->SetItemsInterval(4);
    awards_ = CreateItemListView("phAward");
    movie_ = CreateModel("phMovie", ResPath::GetSkillShowAnimPath);
    Click("btnDo", [this] { cc_->SendGetGod(selected_); });
    // Polls the achievements, as other features have no events for them.
    constexpr double kPollInterval = 2;
    AddRunQuest(
        [this] {
          // selected_ is 0 until a tab has been picked, and FlushTargets needs a real position.
          if (!IsOpen() || !selected_) return;
          tabs_->RefreshCurItems();
          FlushTargets();
        },
        kPollInterval);
  }

  void ShowIndexCallBack(int) override {
    const Value skills = SkillCC::GetGodSkillCfg();
    const int count = int(skills.Count());
    // Walks back from the last skill to the one after the latest obtained. With 5 skills and the
    // first 2 obtained, next goes 5, 4, 3 and stops, as 2 is obtained. With all obtained it stays
    // at 5, with none it ends at 1.
    int next = count;
    while (next > 1 && !cc_->GetGodInfoByIndex(next - 1)) --next;
    tabs_->SetDataList(skills);
    tabs_->SelectIndex(next);
    tabs_->SetSelectItemToLeft(next);
  }
  void OnSelect(int index) {
    selected_ = index;
    FlushSkill();
  }
  void FlushPanel() override {
    tabs_->RefreshCurItems();
    FlushSkill();
  }

  void FlushSkill() {
    const Value skill = SkillCC::GetGodSkillCfg()[selected_];
    const bool got = cc_->GetGodInfoByIndex(selected_),
               open = selected_ == 1 || cc_->GetGodInfoByIndex(selected_ - 1);
    Value rows = Value::NewTable();
    // Each row carries a got fixed here, since the row is what TargetCell passes to
    // FormatGodTarget. The poll redraws the rows without rebuilding them, so a new got shows only
    // after another FlushSkill.
    for (const Value& target : skill["conds"])
      rows.Push({{"type", target["type"]}, {"value", target["value"]}, {"got", got}});
    targets_->SetDataList(rows);
    targets_->SetVisible(open);
    N("labLocked").SetVisible(!open);
    awards_->SetData(skill["awards"]);
    const std::string title = ResPath::GetSkillName(Format("cssj_txt_%d", {skill["nSkillId"]}));
    Engine::Get<Art>().Describe(title, skill["skillName"].Str());
    N("imgName").SetImage(title);
    movie_->SetFrameInterval(float(skill["effInterval"].Num(FrameTime::EffectFast)));
    movie_->Show(1000 + int(skill["nSkillId"].Int()));
    N("imgGot").SetVisible(got);
    N("btnDo").SetVisible(!got);
    FlushTargets();
  }

  void FlushTargets() {
    targets_->RefreshCurItems();
    const bool can = cc_->CanGetGod(selected_);
    SetBtn("btnDo", "领 悟", can, can);
    N("btnDo").AddRemindEffect(can);
  }

  SkillCC* cc_ = SkillCC::Instance;
  int selected_ = 0;
  Own<ListView> tabs_, targets_;
  Own<ItemListView> awards_;
  Own<ModelAnimate> movie_;
};
VIEW("Skill#God", SkillGodPage);
