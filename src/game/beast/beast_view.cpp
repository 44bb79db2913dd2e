// The page of incarnations in the window of companions: one layer at a time, its beasts in a circle.
#include "engine/scene/on_screen.h"
#include "game/beast/beast_cc.h"
#include "game/role/api.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/rich_text/write_marks.h"

class BeastCtrl : public HandlersCtrl<BeastCtrl, BeastCC> {
  SINGLETON(BeastCtrl)
  void InitRemindItem() override {
    using enum OBJ_ATTR::Key;
    // The price is in coins, so a change of these attributes must recheck the reminder.
    AddRelatedAttr({ACTOR_COIN_L, ACTOR_COIN_H, ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H}, "BeastUpgrade");
  }
};
MODULE(BeastCtrl);

static std::string GetPicture(int place) { return ResPath::GetBeast("zodiac_" + std::to_string(place)); }

// Shows one layer at a time. layer_ is written only in Show, so opening, paging and refreshing all
// pass through its clamp and redraw the same parts.
class PetBeastPage : public SubView {
  struct IconCell : BaseRender {
    void OnFlush() override {
      const int level = int(data.Int());
      N("imgIcon").SetImage(GetPicture(index)).SetGrey(!level);
      N("labName").SetText(Language("Beast")["Name"][index]);
      N("labLevel").SetText(level ? L("Beast.Level", {level}) : "");
    }
    // A click opens the tip below; no cell stays marked.
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"beast_skin", 1}}; }
  void LoadCallBack(int, int) override {
    constexpr float kRadius = 190;
    cells_ = CreateCircleCellGroup<IconCell>("grpCircle", kRadius, BeastLayer::kPlaces, "phCell");
    for (auto& cell : cells_)
      cell->AddClickEventListener([this](int place) {
        // layer_ is read at the click and not when the cells are made, so the tip follows the
        // layer on show.
        OpenFlushByDef("BeastTip", 0, "info", {{"layer", layer_}, {"pos", place}});
      });
    spirit_ = CreateModel("phSpirit", ResPath::GetViewMonsterAnimPath);
    constexpr float kSmall = 0.66f;  // within the circle
    spirit_->GetAnimNode()->setScale(kSmall);
    pet_attrs_ = CreateAttrView1("phPetAttr");
    // For the pet, types 11 and 5 go by names of their own. BeastTipView makes the same exchange
    // by hand, so the two must agree.
    pet_attrs_->SetSpecialName({{11, L("Pet.AttackName")}, {5, L("Pet.HpName")}});
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()));
    Click("btnLeft", [this] { Show(layer_ - 1); });
    Click("btnRight", ON(OnClickRight));
  }
  // Prefers a layer that can still grow: with layer 1 at level 5 of 10 throughout and layer 2
  // open, the page starts on 1.
  void ShowIndexCallBack(int) override { Show(std::min(cc_->GetCurLayer(), cc_->GetMaxShowLayer())); }
  void OnFlush(const Value& t, int) override {
    // A place of 0 means that no level changed, so nothing flies; the panel is refreshed in either
    // case.
    if (const int place = int(t["update"]["pos"].Int())) Fly(place);
    FlushPanel();
  }
  void FlushPanel() override { Show(layer_); }

  // The beast's picture flies from the button to its cell.
  void Fly(int place) {
    // Places count from 1 and the vector from 0: place 3 is cells_[2]. The caller has ruled out 0.
    XNode* cell = cells_[size_t(place) - 1]->GetView();
    const Point from = MiddleOnScreen(*N("btnDo").As());
    RenderUnit::flyToTarget({{.x = from.x, .y = from.y, .time = 0.4f, .res = GetPicture(place)}},
                            RenderUnit::Fly_Target_Custome,
                            Tie([this, cell] { PlayEffectOnceNew(87, {}, cell); }), MiddleOnScreen(*cell));
  }
  void Show(int chosen) {
    // Keeps steps in range: 0 becomes 1, and 3 becomes 2 while only two layers are open.
    layer_ = std::clamp(chosen, 1, cc_->GetMaxShowLayer());
    N("labTitle")
        .SetText(L("Beast.Layer", {GlobalFunc::GetChinese(layer_), Language("Beast")["LayerName"][layer_]}));
    // The sum of levels over the most there can be: with a top level of 10 that is 10 * 8 = 80.
    N("labTotal")
        .SetText(std::to_string(cc_->GetLayerInfo(layer_).GetTotal()) + "/" +
                 std::to_string(BeastLayer::GetTop() * BeastLayer::kPlaces));
    spirit_->Show(layer_);
    for (auto& cell : cells_) cell->SetData(cc_->GetLayerInfo(layer_).levels[cell->GetIndex()]);
    // The dot tells of a raise waiting on the neighbouring layer. The bound is tested first, so
    // layer 0 is never asked for.
    N("btnLeft").SetVisible(layer_ > 1).SetRemindFlag(layer_ > 1 && cc_->CanLevelUpByLayer(layer_ - 1));
    const bool is_last = layer_ == BeastLayer::GetCount();
    // Hidden only on the last configured layer. It stays visible before a locked one, so that a
    // press can tell what is needed to open it.
    N("btnRight").SetVisible(!is_last).SetRemindFlag(!is_last && cc_->CanLevelUpByLayer(layer_ + 1));
    pet_attrs_->SetData(cc_->GetTotalAttr(layer_).pet);
    ups_->Flush();
    ups_->Choose(layer_);
  }
  void OnClickRight() {
    // Show would clamp a locked layer back to the current one without a word, so the notice has to
    // be given here.
    if (layer_ < cc_->GetMaxShowLayer()) return Show(layer_ + 1);
    FloatingTopRightText(L("Beast.Locked", {Cfg("ShouYuanHuaShenCfg")["nextOpenLimit"]}));
  }

  BeastCC* cc_ = BeastCC::Instance;
  int layer_ = 1;
  std::vector<Own<IconCell>> cells_;
  Own<ModelAnimate> spirit_;
  Own<AttrView> pet_attrs_;
  Own<UpgradePanel> ups_;
};
VIEW("Pet#Beast", PetBeastPage);

// The attributes of a beast, now and at its next level.
class BeastTipView : public DetailView {
  void InitSkin() override { config_tab = {{"beast_skin", 2}}; }
  void OnFlush(const Value& t, int) override {
    // A flush without a chosen beast has nothing to draw.
    if (!t["info"]) return;
    const int layer = int(t["info"]["layer"].Int()), place = int(t["info"]["pos"].Int());
    const int level = BeastCC::Instance->GetLayerInfo(layer).levels[place];
    const bool is_top = level >= BeastLayer::GetTop();
    N("imgIcon").SetImage(GetPicture(place)).SetGrey(!level);
    N("labName").SetText(Language("Beast")["Name"][place]);
    N("labLevel")
        .SetText(level ? L("Beast.Level", {level}) : L("Equip.NotYet"))
        .SetColor(level ? COLOR3B::GREEN : COLOR3B::GRAY);
    auto write = [&](const NodeName& node, bool next) {
      const BeastCC::Attrs attrs = BeastCC::Instance->GetAttrByPos(layer, place, next);
      // At level 0 GetAttrByPos returns the values of level 1, which aren't gained yet, so the
      // current text is grey. The next level always has the normal colour.
      const std::string_view color = next || level ? COLORSTR::TU1 : COLORSTR::GRAY;
      std::string text = WordColor(color, L("Beast.OfRole"));
      for (const Value& row : RoleApi::FormatRoleAttrStr(attrs.role, false))
        text += "\n   " + WordColor(color, row["type_str"].Str() + ": " + row["value_str"].Str());
      text += "\n" + WordColor(color, L("Beast.OfPet"));
      for (const Value& row : RoleApi::FormatRoleAttrStr(attrs.pet, false)) {
        const int64_t type = row["type"].Int();
        const std::string name = type == 11  ? L("Pet.AttackName")
                                 : type == 5 ? L("Pet.HpName")
                                             : row["type_str"].Str();
        text += "\n   " + WordColor(color, name + ": " + row["value_str"].Str());
      }
      N(node).ParseRichText(text);
    };
    write("richNow", false);
    // There is no row past the top. The text is emptied, so the next level of a beast shown
    // earlier can't remain; the cast gives both branches the type void.
    is_top ? void(N("richNext").ParseRichText("")) : write("richNext", true);
    N("labTop").SetVisible(is_top);
  }
};
VIEW("BeastTip", BeastTipView);
