// The window of the cross server. Its pages of activities are in their own folders.
#include "game/activity/api.h"
#include "game/cross_server/cross_server_cc.h"
#include "game/escort_camp/api.h"

VIEW("CrossServer", BigWindow);

// Closed tabs stay visible, and a press tells why they are closed.
class CrossServerBossPage : public SubTabView {
 public:
  CrossServerBossPage() { condType = 2; }
};
VIEW("CrossServer#Boss", CrossServerBossPage);

// Destinations other than bosses: cards in two rows that scroll sideways.
class CrossServerFuncPage : public SubView {
  // Go compares the position of the pressed cell with these, so they must follow the order of the
  // config.
  enum { City = 3, Escort = 6, Top = 7 };  // rows of CrossServerFuncCfg

  struct Cell : BaseRender {
    void OnFlush() override {
      N("imgIcon").SetImage(ResPath::GetCrossServer("func_" + std::to_string(index)));
      N("labName").SetText(data["name"]);
      N("labDesc").SetText(data["desc"]);
      Node(view).SetImgsGrey(!IsBuilt(data));
    }
    Node CreateSelectEffect() override { return {}; }
  };

  // Whether the window of the destination, or of its NPC, exists.
  static bool IsBuilt(const Value& row) {
    // `window` goes before `view`. A row with neither counts as built, while a named window needs
    // both a definition and a registered class, or its cell turns grey.
    const Value window = row["window"] ? row["window"] : row["view"];
    const ViewDef* def = window ? GetDefByStr(window.Str()) : nullptr;
    return !window || (def && ViewClass::Has(def->mod_path));
  }

  void InitSkin() override { config_tab = {{"cross_server_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    cells_ = CreateGridScroll("phFunc", "phCell", ClassOf<Cell>(), 2, 217, ON(Go), ScrollDir::Horizontal);
    cells_->SetDataList(Cfg("CrossServerFuncCfg"));
    Click("btnLeft", [this] { Turn(1); });
    Click("btnRight", [this] { Turn(-1); });
    Click("btnEnter", [this] { destination_ == Escort ? GoEscort() : CrossServerCC::Instance->SendEnter(); });
    cells_->GetView()->addScrollEventListener([this](XScrollView*, ScrollEvent) { FlushArrows(); });
  }
  void ShowIndexCallBack(int) override {
    // Showing the page points the button at the city again; a link that arrives in OnFlush can
    // then point it at the escort.
    LeadTo(City);
    FlushArrows();
  }
  void OnFlush(const Value& t, int) override {
    const Value link = t["viewLink"];
    if (!link["isEscort"] && !link["isCrossTop"]) return;
    LeadTo(link["isEscort"] ? Escort : Top);
    cells_->GetView()->jumpToPercentHorizontal(100);
  }

  void LeadTo(int index) {
    destination_ = index;
    N("btnEnter").SetText(L(index == Escort ? "CrossServer.ToEscort" : "CrossServer.ToCity"));
  }
  void Turn(int way) {
    XScrollView& view = *cells_->GetView();
    // The inner position is 0 at the left end and falls towards the right: with a width of 400,
    // Turn(-1) leads from 0 to -400.
    view.scrollToX(view.getInnerPosition().x + float(way) * view.getContentSize().width, 0.3f);
  }
  void FlushArrows() {
    XScrollView& view = *cells_->GetView();
    const float x = view.getInnerPosition().x,
                hidden = view.getInnerSize().width - view.getContentSize().width;
    // Content of 1000 in a view of 400 hides 600. At 0 only the right arrow shows, at -600 only
    // the left one, in between both. The margin of 1 absorbs small deviations at the ends.
    N("btnLeft").SetVisible(x < -1);
    N("btnRight").SetVisible(x > 1 - hidden);
  }

  void Go(int index, const Value& row) {
    if (!IsBuilt(row)) return FloatingTopRightText(L("Common.NotOpen"));
    // Leaves before the conditions of the row are read, as GoEscort has its own checks.
    if (index == Escort) return GoEscort();
    if (row["home"] && IS_ON_CROSSSERVER) return FloatingTopRightText(L("Common.OnCrossServerTip"));
    if (row["cond"] && !GameCondMgr::Instance->GetValue(row["cond"].Str()))
      return FloatingTopRightText(L("CrossServer.Tip3"));
    // A row without a view sends the role to the city, with its move type as the plan for the
    // arrival.
    row["view"] ? void(OpenViewByDef(row["view"].Str()))
                : CrossServerCC::Instance->SendEnter(int(row["moveType"].Int()));
  }

  void GoEscort() {
    if (!GameCondMgr::Instance->GetValue("CondId289")) return FloatingTopRightText(L("CrossServer.Tip3"));
    // While the activity is closed, the window to accept escorts opens instead. The circle is
    // checked only after this, so it doesn't keep a role from that window.
    if (!Activity::GetActivityIsOpen(DAILY_ACTIVITY_TYPE::ESCORT_CAMP))
      return OpenFlushByDef("EscortCampAccept", 0, "tip", {{"flushTime", 0.01}});
    const int64_t circle = Cfg("CrossDartActCfg")["needCircle"].Int();
    if (RoleData::Instance->GetRoleCircle() < circle)
      return FloatingTopRightText(L("CrossServer.Tip8", {circle}));
    EscortCamp::SendEnter();
  }

  int destination_ = City;  // of btnEnter
  Own<GridScroll> cells_;
};
VIEW("CrossServer#Func", CrossServerFuncPage);
