// The page of cute pets in the window of companions, and the small windows around it.
#include "game/pet/cute_cc.h"
#include "game/pet/levels.h"
#include "game/role/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/window/list_window.h"

namespace {

std::string SkillText(const CuteCC::Skill& skill) {
  return L("Cute.Skill", {skill.name, skill.works ? skill.row["nLevel"].Int() : 0, skill.row["sDes"]});
}
std::string SkillIcon(int id) { return ResPath::GetCommon2("cute_skill_" + std::to_string(id)); }

}  // namespace

class CutePage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"cute_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    pet = CreateModel("phPet", ResPath::GetPetUiAnimPath);
    attrs = CreateAttrView1("phPetAttr");
    attrs->SetSpecialName({{11, L("Pet.AttackName")}, {5, L("Pet.HpName")}});
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnUse", [this] { cc->SendUse(id, cc->GetUse() != id); });
    Click("imgSkill", [this] { OpenFlushByDef("CuteSkill", 0, "param", {{"index", id}}); });
    Click("btnBreak", [this] { OpenFlushByDef("CuteTuPo", 0, "param", Value::List({id})); });
  }
  void OnChoose(const Upgrade& up) override {
    id = up.slot;
    const int level = cc->GetLevelById(id);
    const Value now = GetCuteLevel(id, std::max(level, 1))["props"],
                next = GetCuteLevel(id, level + 1)["props"];
    pet->Show(int(CuteCC::GetCfgById(id)["nModleId"].Int()));
    Node(pet->GetAnimNode()).SetGrey(!level);
    N("labPet").SetText(L("Cute.Level", {up.name, level}));
    attrs->SetData(level ? now : CommonDataManagerApi::MulAtt(now, 0), next);
    const CuteCC::Skill skill = cc->GetSkill(id);
    N("imgSkill").SetImage(SkillIcon(id)).SetGrey(!skill.works);
    N("richSkill").ParseRichText(SkillText(skill), 18, skill.works ? COLOR3B::GREEN : COLOR3B::GRAY2);
    N("btnDo").SetText(L(level ? "Pet.Raise" : "Pet.Activate"));
    N("btnBreak").SetVisible(level && cc->IsBreak(id));
    N("btnUse").SetVisible(level > 0).SetText(L(cc->GetUse() == id ? "Pet.Rest" : "Pet.Play"));
  }

  CuteCC* cc = CuteCC::Instance;
  int id = 1;
  Own<ModelAnimate> pet;
  Own<AttrView> attrs;
};
VIEW("Pet#Cute", CutePage);

// What its skill does, and from which level on it does more.
class CuteSkillView : public ListWindow {
  struct Cell : BaseRender {
    void OnFlush() override { N("richDesc").ParseRichText(data, 20); }
    bool CanSelect() const override { return false; }
  };
  void InitSkin() override {
    config_tab = {{"cute_ui_cfg", 2}};
    needs_news = true;
  }
  void LoadCallBack(int, int) override { list = CreateListView("phList", "phCell", ClassOf<Cell>()); }
  void OnFlush(const Value& t, int) override {
    if (!t["param"]) return;
    const CuteCC::Skill skill = CuteCC::Instance->GetSkill(int(t["param"]["index"].Int()));
    std::vector<Value> texts;
    auto add = [&](const Value& row, bool works) {
      if (row)
        texts.push_back(
            L("Cute.SkillLine", {skill.name, row["nLevel"], L(works ? "Pet.Active" : "Cute.NotYet"),
                                 row["needPetLev"], row["sDes"]}));
    };
    add(skill.row, skill.works);
    add(skill.next, false);
    FitRows(texts.size());
    list->SetDataList(texts);
  }
  Own<ListView> list;
};
VIEW("CuteSkill", CuteSkillView);

// The next level is one that its skill grows with.
class CuteTuPoView : public DetailView {
  void InitSkin() override { config_tab = {{"cute_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    pet_attrs = CreateAttrView1("phPetAttr");
    pet_attrs->SetSpecialName({{11, L("Pet.AttackName")}, {5, L("Pet.HpName")}});
    attrs = CreateAttrView("phAttr");
    Click("btnDo", [this] {
      Cost(CuteCC::Instance->GetUpgrade(id).price).Send([this] {
        CuteCC::Instance->SendLevelup(id);
        CloseHelper();
      });
    });
    Click("btnCancel", ON(CloseHelper));
  }
  void OnFlush(const Value& t, int) override {
    if (!t["param"]) return;
    const CuteCC& cc = *CuteCC::Instance;
    id = int(t["param"][1].Int());
    const Value next = GetCuteLevel(id, cc.GetLevelById(id) + 1);
    N("imgSkill").SetImage(SkillIcon(id));
    N("richSkill").ParseRichText(SkillText(cc.GetSkill(id, 1)), 18, COLOR3B::GREEN);
    N("richCost").ParseRichText(Cost(cc.GetUpgrade(id).price).GetText());
    pet_attrs->SetData(next["props"]);
    attrs->SetData(next["actorProps"]);
  }
  int id = 1;
  Own<AttrView> pet_attrs;
  Own<AttrAlignView> attrs;
};
VIEW("CuteTuPo", CuteTuPoView);
