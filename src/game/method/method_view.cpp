// Methods in the windows of wings and mounts: a page to wear them, and one to combine and raise them.
#include "game/method/method_cc.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/suits_page.h"
#include "ui/equip/tip_section.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/window/sub_tab_view.h"

class MethodCtrl : public HandlersCtrl<MethodCtrl, MethodCC> {
  SINGLETON(MethodCtrl)
};
MODULE(MethodCtrl);

// The bonus of a set of that stage on wings or mount equipment.
static std::string GetRateText(int line, int stage, bool counts) {
  // Gold means that the bonus is in effect, gray that it is only a prospect.
  return WordColor(counts ? COLORSTR::GOLD : COLORSTR::GRAY,
                   Format(Language("Method")["Tip7"][line].Str(), {MethodCC::GetRate(line, stage)}));
}

// One page class serves both windows and tells them apart by the start of the view's key.
class MethodPage : public WithSuits<LinePage> {
  void InitSkin() override { config_tab = {{"method_ui_cfg", 1}}; }
  void FlushPanel() override {
    // The base fills the panel first; the bonus line is added to it.
    WithSuits::FlushPanel();
    const int of = view_def->GetKeys().starts_with("Wing") ? Method::Wing : Method::Mount;
    const int stage = line->GetConfig().suits[0].GetStage();
    // Without a complete set the stage is 0. The text then shows the rate of stage 1 in gray, as
    // what a first set would give.
    N("richRate").ParseRichText(GetRateText(of, std::max(stage, 1), stage > 0), 20);
  }
};
VIEW("Wing#Method", SubTabView);
VIEW("Mount#Method", SubTabView);
VIEW("Wing#Method#Wing", MethodPage);
VIEW("Mount#Method#Info", MethodPage);
VIEW("Wing#Method#Compound", CompoundSubPage);
VIEW("Mount#Method#Compound", CompoundSubPage);
VIEW("MethodChoose", ChooseEquipView);

// --- tips ---

constexpr ItemKinds::Set kMethods{ItemKinds::itMethod, ItemKinds::itMethodMount};

static const TipSection next{5, kMethods, [](TipText& tip) {
                               // Title and attributes appear together or not at all: a piece with
                               // no further step gets no section.
                               if (const Value attrs = MethodCC::GetNextAttrs(tip.item))
                                 tip.Title(L("Tip.NextAttr")).Attrs(attrs);
                             }};

static const TipSection rate{100, kMethods, [](TipText& tip) {
                               const int line = MethodCC::LineOf(tip.cfg->type);
                               // The same sum as the stage of a worn piece: grade plus raises.
                               const int stage = tip.cfg->stype + tip.item->stage.value_or(0);
                               // Compares the set now worn with this piece's stage. With a set of
                               // stage 2, tips of stages 1 and 2 are gold and one of stage 3 is
                               // gray.
                               const bool counts = MethodCC::Instance->GetSuit(line).GetStage() >= stage;
                               tip.Line(GetRateText(line, stage, counts));
                             }};

static const TipAct mix{
    {.place = 30, .name = "Method.BtnMix", .kinds = kMethods, .run = [](const TipItem& tip) {
       // LineOf takes everything that isn't a mount method for one of wings, so the kinds above
       // must stay limited to methods.
       const bool of_wings = MethodCC::LineOf(tip.cfg->type) == Method::Wing;
       Feature::OpenViewByDef(of_wings ? "Wing#Method#Compound" : "Mount#Method#Compound");
     }}};
