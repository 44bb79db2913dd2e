// The window of companions, with the page of the battle pet.
#include "game/pet/cute_cc.h"
#include "game/pet/pet_cc.h"
#include "game/pet_gift/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/star_view.h"

using enum OBJ_ATTR::Key;

class PetCtrl : public HandlersCtrl<PetCtrl, CuteCC, PetCC> {
  SINGLETON(PetCtrl)
  void InitRemindItem() override {
    AddRelatedAttr({ACTOR_COIN_L, ACTOR_COIN_H, ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H}, "PetUpgrade");
  }
};

class PetView : public BigWindow {
  void InitTabbarData() override {
    condType = 2;
    if (IS_AUDIT_VERSION) return InitPagesDef({"Pet#Pet"});
    InitPagesDef();
  }
  void LoadCallBack(int, int) override {
    tabbar->SetClickItemValidFunc([](int) {
      if (IS_ON_CROSSSERVER) FloatingTopRightText(L("Common.OnCrossServerTip"));
      return !IS_ON_CROSSSERVER;
    });
  }
  int GetDefaultSelect() override { return IS_ON_CROSSSERVER ? 1 : GetFirstToDo(); }
};
VIEW("Pet", PetView);

class PetPage : public SubView {
  // What a kind of gifts gives it.
  struct SkillCell : BaseRender {
    void OnFlush() override {
      N("imgIcon").SetImage(ResPath::GetPet("pet_icon" + std::to_string(index)));
      N("imgIcon").SetGrey(!PetGift::HasActive(index));
      N("labName").SetText(Cfg("BattlePetGift")[index]["name"]);
    }
  };

  void InitSkin() override { config_tab = {{"pet_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    using enum RoleDisplay::Part;
    pet = New<RoleDisplay>(this, "phPet", RoleDisplay::Parts{Wings, Body, Weapon});
    stars = New<StarView>(Ph("phStars"), PetCC::kStars, 0, 30);
    attrs = CreateAttrView1("phPetAttr");
    attrs->SetSpecialName({{11, L("Pet.AttackName")}, {5, L("Pet.HpName")}});
    skills = CreateCellGroup<SkillCell>(int(Cfg("BattlePetGift").Count()), "phCell", [](int gift) {
      OpenFlushByDef("PetSkillGift", 0, "param", Value::List({gift}));
    });
    for (auto& cell : skills) cell->SetIgnoreDataToSelect(true);
    ups = New<UpgradePanel>(this, UpgradeLine::OfView("Pet#Pet"));
    Click("btnLeft", [this] { Browse(-1); });
    Click("btnRight", [this] { Browse(1); });
    Click("btnState", [this] { cc->SendChangeStateReq(); });
    for (const char* mode : {"btnFight", "btnFollow"}) Click(mode, [this] { cc->SendChangeAttackReq(); });
    Click("btnSkill",
          [this] { OpenFlushByDef("PetSkill", 0, "param", Value::List({cc->GetPetSkillDefault()})); });
    OnRoleAttr({ACTOR_COIN_L, ACTOR_COIN_H, ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H}, [this] { ups->Flush(); });
    OnBagChange(ON(FlushSkills));
  }
  void ShowIndexCallBack(int) override {
    stage = 0;
    FlushPanel();
  }

  void FlushPanel() override {
    const int level = cc->GetPetLv(), now = std::max(cc->GetCurStage(), 1);
    if (std::exchange(stage, now) != now) ShowStage(now);
    stars->SetStarCount(GlobalFunc::GetStageStar(level).star);
    attrs->SetData(cc->GetAttrs());
    ups->Flush();
    N("btnDo").SetText(L(level ? "Pet.Raise" : "Pet.Activate"));
    FlushSkills();
    FlushState();
  }
  void FlushSkills() {
    for (auto& cell : skills) cell->Flush();
    N("btnSkill").SetRemindFlag(cc->GetSkillUpgrade(cc->GetPetSkillDefault()).CanDo());
  }
  void FlushState() {
    const bool plays = cc->GetPetIsPlay();
    N("btnState")
        .SetText(L(plays ? "Pet.Rest" : "Pet.Play"))
        .AddRemindEffect(!plays && cc->GetPetLv() > 0, {.scale_x = 1.6f, .scale_y = 0.8f});
    for (auto [button, mode] : {std::pair{"btnFight", PetCC::Positive}, {"btnFollow", PetCC::Follow}})
      N(button).SetEnabled(plays).SetColor(plays && cc->GetAttackState() == mode ? COLOR3B::GREEN
                                                                                 : COLOR3B::WHITE_1);
  }

  // Up to the one that comes next.
  void Browse(int step) { ShowStage(std::clamp(show_stage + step, 1, GetLast())); }
  int GetLast() const { return std::min(stage + 1, PetCC::GetMaxStage()); }
  void ShowStage(int shown) {
    show_stage = shown;
    if (const Value look = PetCC::GetLookByStage(shown)) pet->Show(PetCC::ToLook(look));
    const std::string name = PetCC::GetStageName(shown);
    N("labStage").SetText(name.empty() ? "-" : L("Pet.Stage", {GlobalFunc::GetChinese(shown), name}));
    N("btnLeft").SetVisible(shown > 1);
    N("btnRight").SetVisible(shown < GetLast());
  }

  PetCC* cc = PetCC::Instance;
  int stage = 0, show_stage = 1;  // 0: it shows the pet's own
  Own<RoleDisplay> pet;
  Own<StarView> stars;
  Own<AttrView> attrs;
  std::vector<Own<SkillCell>> skills;
  Own<UpgradePanel> ups;
};
VIEW("Pet#Pet", PetPage);

// What a kind of gifts gives the pet so far, and where they are sold.
class PetSkillGiftView : public DetailView {
  void InitSkin() override { config_tab = {{"pet_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    Click("btnGo", [this] {
      OpenViewByDef(gift == 1 ? "PetGift#Palsy" : gift == 2 ? "PetGift#Speed" : "PetGift#Attack");
      CloseHelper();
    });
  }
  void ShowIndexCallBack(int) override { N("btnGo").SetEnabled(!IS_ON_CROSSSERVER); }
  void OnFlush(const Value& t, int) override {
    if (!t["param"]) return;
    gift = int(t["param"][1].Int());
    const Value cfg = Cfg("BattlePetGift")[gift];
    const bool done = PetGift::HasBoughtAll(gift);
    N("labName").SetText(cfg["name"]);
    N("imgIcon").SetImage(ResPath::GetPet("pet_icon" + std::to_string(gift)));
    N("richDesc").ParseRichText(Format(cfg["desc"].Str(), {PetGift::GetAddPercent(gift)}), 20);
    N("btnGo").SetVisible(!done);
    N("labDone").SetText(done ? L("Pet.AllBought") : "");
  }
  int gift = 1;
};
VIEW("PetSkillGift", PetSkillGiftView);

// A beast soul: what it does now and at its next level, and its price.
class PetSkillView : public DetailView {
  void InitSkin() override { config_tab = {{"pet_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    Click("btnDo", ON(OnClickDo));
    Click("btnNext", [this] { Show(skill % int(Cfg("BattlePetSkill").Count()) + 1); });
  }
  void OnFlush(const Value& t, int) override {
    if (t["param"]) Show(int(t["param"][1].Int()));
  }
  void Show(int shown) {
    const Value cfg = Cfg("BattlePetSkill")[shown];
    if (!cfg) return;
    skill = shown;
    const int level = PetCC::Instance->GetPetSkillLv(skill);
    const Upgrade up = PetCC::Instance->GetSkillUpgrade(skill);
    N("imgIcon").SetImage(ResPath::GetPet("pet_icon" + cfg["icon"].Str()));
    N("labName").SetText(cfg["name"]);
    N("labState").SetText(level ? L("Pet.Active") : cfg["active_desc"].Str());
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
    const Upgrade up = PetCC::Instance->GetSkillUpgrade(skill);
    if (!up.lack.empty()) return ErrorRemind(up.lack);
    Cost(up.price).Send([this] {
      PetCC::Instance->SendUpgradeSkillReq(skill);
      CloseHelper();
    });
  }
  int skill = 1;
};
VIEW("PetSkill", PetSkillView);
