// The window of companions, with the page of the battle pet.
#include "game/pet/cute_cc.h"
#include "game/pet/pet_cc.h"
#include "game/pet_gift/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/star_view.h"
#include "ui/window/habits.h"

using enum OBJ_ATTR::Key;

// Joins the two protocols of the window and ties its reminder to the role's coins.
class PetCtrl : public HandlersCtrl<PetCtrl, CuteCC, PetCC> {
  SINGLETON(PetCtrl)
  void InitRemindItem() override {
    // Coins pay for the pet's levels, so a change in either kind can make the next level
    // affordable or put it out of reach.
    AddRelatedAttr({ACTOR_COIN_L, ACTOR_COIN_H, ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H}, "PetUpgrade");
  }
};
MODULE(PetCtrl);

class PetView : public BigWindow {
  void InitTabbarData() override {
    condType = 2;
    if (IS_AUDIT_VERSION) return InitPagesDef({"Pet#Pet"});
    InitPagesDef();
  }
  void LoadCallBack(int, int) override {
    // On a cross server a tap on a tab shows the reason and is refused, so the window stays on the
    // page it opened with.
    tabbar->SetClickItemValidFunc([](int) {
      if (IS_ON_CROSSSERVER) FloatingTopRightText(L("Common.OnCrossServerTip"));
      return !IS_ON_CROSSSERVER;
    });
  }
  // The tabs can't be changed on a cross server, so the first page is fixed there. Elsewhere the
  // window opens where there is something to do.
  int GetDefaultSelect() override { return IS_ON_CROSSSERVER ? 1 : GetFirstToDo(); }
};
VIEW("Pet", PetView);

class PetPage : public SubView {
  // The skill from a kind of gifts.
  struct SkillCell : BaseRender {
    // A cell draws itself from its index alone, which is the number of the kind of gifts.
    void OnFlush() override {
      N("imgIcon").SetImage(ResPath::GetPet("pet_icon" + std::to_string(index)));
      N("imgIcon").SetGrey(!PetGift::HasActive(index));
      N("labName").SetText(Cfg("BattlePetGift")[index]["name"]);
    }
  };

  void InitSkin() override { config_tab = {{"pet_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    using enum RoleDisplay::Part;
    pet_ = New<RoleDisplay>(this, "phPet", RoleDisplay::Parts{Wings, Body, Weapon});
    stars_ = New<StarView>(Ph("phStars"), PetCC::kStars, 0, 30);
    attrs_ = CreateAttrView1("phPetAttr");
    attrs_->SetSpecialName({{11, L("Pet.AttackName")}, {5, L("Pet.HpName")}});
    skills_ = CreateCellGroup<SkillCell>(int(Cfg("BattlePetGift").Count()), "phCell", [](int gift) {
      OpenFlushByDef("PetSkillGift", 0, "param", Value::List({gift}));
    });
    for (auto& cell : skills_) cell->SetIgnoreDataToSelect(true);
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView("Pet#Pet"));
    Click("btnLeft", [this] { Browse(-1); });
    Click("btnRight", [this] { Browse(1); });
    Click("btnState", [this] { cc_->SendChangeStateReq(); });
    for (const char* mode : {"btnFight", "btnFollow"}) Click(mode, [this] { cc_->SendChangeAttackReq(); });
    Click("btnSkill",
          [this] { OpenFlushByDef("PetSkill", 0, "param", Value::List({cc_->GetPetSkillDefault()})); });
    // Coins affect only the price of a level, so that panel alone is redrawn. Beast souls lie in
    // the bag, so a change there refreshes the skills instead.
    OnRoleAttr({ACTOR_COIN_L, ACTOR_COIN_H, ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H}, [this] { ups_->Flush(); });
    OnBagChange(ON(FlushSkills));
  }
  void ShowIndexCallBack(int) override {
    // No real stage is 0 here, since FlushPanel uses at least 1. So the exchange there sees a
    // change and returns to the pet's own stage, even if the player had browsed to another before.
    stage_ = 0;
    FlushPanel();
  }

  void FlushPanel() override {
    const int level = cc_->GetPetLv(), now = std::max(cc_->GetCurStage(), 1);
    // Shows the pet's stage only when it differs from the last one. With the pet at stage 3 and
    // stage 4 on view, a flush leaves the view alone; once the pet reaches stage 4, exchange
    // returns 3 and ShowStage runs. Level 0 counts as stage 1.
    if (std::exchange(stage_, now) != now) ShowStage(now);
    stars_->SetStarCount(int(GetPetLevel(level)["nStar"].Int()));
    attrs_->SetData(cc_->GetAttrs());
    ups_->Flush();
    N("btnDo").SetText(L(level ? "Pet.Raise" : "Pet.Activate"));
    FlushSkills();
    FlushState();
  }
  void FlushSkills() {
    for (auto& cell : skills_) cell->Flush();
    // The default skill is the first that can be raised, or skill 1 if none can. Checking that one
    // is therefore enough to know whether any skill can be raised.
    N("btnSkill").SetRemindFlag(cc_->GetSkillUpgrade(cc_->GetPetSkillDefault()).CanDo());
  }
  void FlushState() {
    // The button stands out only for a pet that exists and rests. While the pet isn't out, both
    // mode buttons are disabled and white; once it is out, the mode in use is green.
    const bool plays = cc_->GetPetIsPlay();
    N("btnState")
        .SetText(L(plays ? "Pet.Rest" : "Pet.Play"))
        .AddRemindEffect(!plays && cc_->GetPetLv() > 0, {.scale_x = 1.6f, .scale_y = 0.8f});
    for (auto [button, mode] : {std::pair{"btnFight", PetCC::Positive}, {"btnFollow", PetCC::Follow}})
      N(button).SetEnabled(plays).SetColor(plays && cc_->GetAttackState() == mode ? COLOR3B::GREEN
                                                                                  : COLOR3B::WHITE_1);
  }

  // Shows other stages, up to the next one.
  void Browse(int step) { ShowStage(std::clamp(show_stage_ + step, 1, GetLast())); }
  // One stage beyond the pet's own can be seen as a preview. At stage 3 this is 4, and at the
  // highest stage it stays there.
  int GetLast() const { return std::min(stage_ + 1, PetCC::GetMaxStage()); }
  // Uses stage_ through GetLast, so FlushPanel has to store the new stage before it calls this.
  void ShowStage(int shown) {
    show_stage_ = shown;
    // A stage without a look leaves the former model in place, while the name and the arrows still
    // change.
    if (const Value look = PetCC::GetLookByStage(shown)) pet_->Show(PetCC::ToLook(look));
    const std::string name = PetCC::GetStageName(shown);
    N("labStage").SetText(name.empty() ? "-" : L("Pet.Stage", {GlobalFunc::GetChinese(shown), name}));
    N("btnLeft").SetVisible(shown > 1);
    N("btnRight").SetVisible(shown < GetLast());
  }

  PetCC* cc_ = PetCC::Instance;
  int stage_ = 0, show_stage_ = 1;  // `stage_` 0: FlushPanel shows the pet's own stage
  Own<RoleDisplay> pet_;
  Own<StarView> stars_;
  Own<AttrView> attrs_;
  std::vector<Own<SkillCell>> skills_;
  Own<UpgradePanel> ups_;
};
VIEW("Pet#Pet", PetPage);

// The skill from a kind of gifts, with a button to the page that sells them.
class PetSkillGiftView : public OpensWithSound<DetailView> {
  void InitSkin() override { config_tab = {{"pet_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    Click("btnGo", [this] {
      OpenViewByDef(gift_ == 1 ? "PetGift#Palsy" : gift_ == 2 ? "PetGift#Speed" : "PetGift#Attack");
      CloseHelper();
    });
  }
  // Checked at each showing and not once at loading, because the role can move to or from a cross
  // server while the window exists.
  void ShowIndexCallBack(int) override { N("btnGo").SetEnabled(!IS_ON_CROSSSERVER); }
  void OnFlush(const Value& t, int) override {
    // A flush without `param` keeps the gift that is shown, and with it the target of btnGo.
    if (!t["param"]) return;
    gift_ = int(t["param"][1].Int());
    const Value cfg = Cfg("BattlePetGift")[gift_];
    const bool done = PetGift::HasBoughtAll(gift_);
    N("labName").SetText(cfg["name"]);
    N("imgIcon").SetImage(ResPath::GetPet("pet_icon" + std::to_string(gift_)));
    // The percentage that the bought gifts add now is put into the text of the table.
    N("richDesc").ParseRichText(Format(cfg["desc"].Str(), {PetGift::GetAddPercent(gift_)}), 20);
    N("btnGo").SetVisible(!done);
    N("labDone").SetText(done ? L("Pet.AllBought") : "");
  }
  int gift_ = 1;
};
VIEW("PetSkillGift", PetSkillGiftView);

// A skill from beast souls: its effect now and at the next level, and its price.
class PetSkillView : public OpensWithSound<DetailView> {
  void InitSkin() override { config_tab = {{"pet_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    Click("btnDo", ON(OnClickDo));
    // Goes round the skills, which count from 1. With three of them, 1 leads to 2, 2 to 3, and 3 %
    // 3 + 1 back to 1. The lower limit of 1 keeps the remainder from dividing by zero when the
    // table is empty.
    Click("btnNext", [this] { Show(skill_ % std::max(int(Cfg("BattlePetSkill").Count()), 1) + 1); });
  }
  void OnFlush(const Value& t, int) override {
    if (t["param"]) Show(int(t["param"][1].Int()));
  }
  void Show(int shown) {
    const Value cfg = Cfg("BattlePetSkill")[shown];
    // An unknown number changes neither the view nor skill_, so btnDo keeps acting on the skill
    // that is shown.
    if (!cfg) return;
    skill_ = shown;
    const int level = PetCC::Instance->GetPetSkillLv(skill_);
    const Upgrade up = PetCC::Instance->GetSkillUpgrade(skill_);
    N("imgIcon").SetImage(ResPath::GetPet("pet_icon" + cfg["icon"].Str()));
    N("labName").SetText(cfg["name"]);
    // Until the skill is learnt, the table's text on how to activate it stands here.
    N("labState").SetText(level ? L("Pet.Active") : cfg["active_desc"].Str());
    // Before the skill is learnt this describes its first level. For the same reason the line
    // about the next level below needs a level: at 0 it would repeat this text.
    N("richDesc").ParseRichText(cfg["allLev"][std::max(level, 1)]["desc"], 20);
    N("richNext")
        .ParseRichText(level && !up.IsTop() ? L("Pet.NextSkill", {cfg["allLev"][level + 1]["desc"]}) : "");
    N("richCost").ParseRichText(up.IsTop() ? L("Common.AlreadyTopLv") : Cost(up.price).GetText());
    N("btnDo")
        .SetText(L(level ? "Pet.Raise" : "Pet.Activate"))
        .SetVisible(!up.IsTop())
        .SetRemindFlag(up.CanDo());
  }
  void OnClickDo() {
    // Built anew at the press. A missing condition is reported before the price is looked at, and
    // the request is sent and the window closed only when Cost lets the payment go on.
    const Upgrade up = PetCC::Instance->GetSkillUpgrade(skill_);
    if (!up.lack.empty()) return ErrorRemind(up.lack);
    Cost(up.price).Send([this] {
      PetCC::Instance->SendUpgradeSkillReq(skill_);
      CloseHelper();
    });
  }
  int skill_ = 1;
};
VIEW("PetSkill", PetSkillView);
