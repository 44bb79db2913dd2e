// The page of cute pets in the window of companions, and the small windows around it.
#include "game/pet/cute_cc.h"
#include "game/pet/levels.h"
#include "game/role/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/window/list_window.h"

namespace {

// A skill that doesn't work yet is shown as level 0, but with the text of its first row, which
// GetSkill returns in that case.
std::string SkillText(const CuteCC::Skill& skill) {
  return L("Cute.Skill", {skill.name, skill.works ? skill.row["nLevel"].Int() : 0, skill.row["sDes"]});
}
std::string SkillIcon(int id) { return ResPath::GetCommon2("cute_skill_" + std::to_string(id)); }

}  // namespace

class CutePage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"cute_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    pet_ = CreateModel("phPet", ResPath::GetPetUiAnimPath);
    attrs_ = CreateAttrView1("phPetAttr");
    attrs_->SetSpecialName({{11, L("Pet.AttackName")}, {5, L("Pet.HpName")}});
    CompoundSubPage::LoadCallBack(index, loaded_times);
    // One button calls the pet and sends it back: it asks for use unless this pet is the one in
    // use. The page changes when the server's answer reaches CuteCC::SetUse, which flushes it.
    Click("btnUse", [this] { cc_->SendUse(id_, cc_->GetUse() != id_); });
    Click("imgSkill", [this] { OpenFlushByDef("CuteSkill", 0, "param", {{"index", id_}}); });
    Click("btnBreak", [this] { OpenFlushByDef("CuteTuPo", 0, "param", Value::List({id_})); });
  }
  // Without a pet that can be raised it shows the same one as before.
  void ShowIndexCallBack(int index) override {
    // The slot is remembered before the base call, because choosing another pet there would
    // overwrite id_ through OnChoose.
    const int before = id_;
    CompoundSubPage::ShowIndexCallBack(index);
    if (const Upgrade* up = ups->GetChosen(); up && !up->HasDot()) ups->Choose(before);
  }
  // Redraws the whole page for the chosen pet. It also sets id_, which the buttons use later, so
  // the handlers act on the pet that is shown now.
  void OnChoose(const Upgrade& up) override {
    id_ = up.slot;
    const int level = cc_->GetLevelById(id_);
    // For a pet that isn't activated the row of level 1 is taken, so that there are attributes to
    // list. They are multiplied by 0 below, and the page shows a growth from zero to the values of
    // level 1.
    const Value row = GetCuteLevel(id_, std::max(level, 1)), now = row["props"],
                next = GetCuteLevel(id_, level + 1)["props"];
    pet_->Show(int(GetCuteCfg(id_)["nModleId"].Int()));
    Node(pet_->GetAnimNode()).SetGrey(!level);
    N("labPet").SetText(L("Cute.Level", {up.name, level ? row["nLevel"].Int(level) : 0}));
    attrs_->SetData(level ? now : CommonDataManagerApi::MulAtt(now, 0), next);
    const CuteCC::Skill skill = cc_->GetSkill(id_);
    N("imgSkill").SetImage(SkillIcon(id_)).SetGrey(!skill.works);
    N("richSkill").ParseRichText(SkillText(skill), 18, COLOR3B::GREEN);
    N("btnDo").SetText(L(level ? "Pet.Raise" : "Pet.Activate"));
    // Needs a level, since IsBreak is also true for a pet at level 0 whose first skill row works
    // from level 1.
    N("btnBreak").SetVisible(level && cc_->IsBreak(id_));
    N("btnUse").SetVisible(level > 0).SetText(L(cc_->GetUse() == id_ ? "Pet.Rest" : "Pet.Play"));
  }

  CuteCC* cc_ = CuteCC::Instance;
  int id_ = 1;
  Own<ModelAnimate> pet_;
  Own<AttrView> attrs_;
};
VIEW("Pet#Cute", CutePage);

// The skill of a cute pet, and its next level.
class CuteSkillView : public ListWindow {
  struct Cell : BaseRender {
    void OnFlush() override { N("richDesc").ParseRichText(data, 20); }
    bool CanSelect() const override { return false; }
  };
  void InitSkin() override {
    config_tab = {{"cute_ui_cfg", 2}};
    needs_data = true;
  }
  void LoadCallBack(int, int) override { list_ = CreateListView("phList", "phCell", ClassOf<Cell>()); }
  void OnFlush(const Value& t, int) override {
    // A flush without `param` names no pet, so the window keeps the lines it has.
    if (!t["param"]) return;
    const CuteCC::Skill skill = CuteCC::Instance->GetSkill(int(t["param"]["index"].Int()));
    std::vector<Value> texts;
    auto add = [&](const Value& row, bool works) {
      if (row)
        texts.push_back(
            L("Cute.SkillLine", {skill.name, row["nLevel"], L(works ? "Pet.Active" : "Cute.NotYet"),
                                 row["needPetLev"], row["sDes"]}));
    };
    // Gives one or two lines. `next` is nil at the top row and while the skill doesn't work yet,
    // and `add` leaves out a nil row. In the second case the single line is the first row, marked
    // as not yet active.
    add(skill.row, skill.works);
    add(skill.next, false);
    FitRows(texts.size());
    list_->SetDataList(texts);
  }
  Own<ListView> list_;
};
VIEW("CuteSkill", CuteSkillView);

// Offers a level that also raises the pet's skill.
class CuteTuPoView : public DetailView {
  void InitSkin() override { config_tab = {{"cute_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    pet_attrs_ = CreateAttrView1("phPetAttr");
    pet_attrs_->SetSpecialName({{11, L("Pet.AttackName")}, {5, L("Pet.HpName")}});
    attrs_ = CreateAttrView("phAttr");
    Click("btnDo", [this] {
      // The price is read at the press and the upgrade is built again once Cost goes on, so both
      // follow the pet's level at that moment and not the one at which the window opened.
      Cost(CuteCC::Instance->GetUpgrade(id_).price).Send([this] {
        // Does nothing if the page's own button has just asked for this level.
        UpgradeLine::OfView("Pet#Cute")->Do(CuteCC::Instance->GetUpgrade(id_), false);
        CloseHelper();
      });
    });
    Click("btnCancel", ON(CloseHelper));
  }
  void OnFlush(const Value& t, int) override {
    const CuteCC& cc = *CuteCC::Instance;
    // CuteCC::OnLevel flushes this window with a `result` and no `param`. If a skill row needs
    // level 10, the window is offered at level 9. After the raise to 10, level 11 gives the same
    // row, IsBreak is false and the window closes.
    if (!t["param"]) {  // a pet has been raised
      if (!cc.IsBreak(id_)) CloseHelper();
      return;
    }
    id_ = int(t["param"][1].Int());
    const Value next = GetCuteLevel(id_, cc.GetLevelById(id_) + 1);
    N("imgSkill").SetImage(SkillIcon(id_));
    // Asks for the skill one level ahead, so the text describes what the offered level brings and
    // not what the pet has now.
    N("richSkill").ParseRichText(SkillText(cc.GetSkill(id_, 1)), 18, COLOR3B::GREEN);
    N("richCost").ParseRichText(Cost(cc.GetUpgrade(id_).price).GetText());
    pet_attrs_->SetData(next["props"]);
    attrs_->SetData(next["actorProps"]);
  }
  int id_ = 1;
  Own<AttrView> pet_attrs_;
  Own<AttrAlignView> attrs_;
};
VIEW("CuteTuPo", CuteTuPoView);
