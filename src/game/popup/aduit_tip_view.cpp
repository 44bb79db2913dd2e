// The tip of artifacts in builds under review, with fixed texts.
#include "feature.h"

namespace {

class AduitBaseTipView : public DetailView {
  void InitSkin() override { config_tab = {{"popup_ui_cfg", 8}}; }
  // The cell is made once on load; each flush gives it another item.
  void LoadCallBack(int, int) override { cell_ = CreateItemPicture("ph_item"); }
  void OnFlush(const Value& t, int) override {
    // A flush without an item leaves the view as it is.
    if (!t["param"]) return;
    const int item_id = int(t["param"]["item_id"].Int());
    // Only these two items get the base text. The name, artifact and quality texts are the same
    // for any item.
    const bool is_special = item_id == 8295 || item_id == 8297;
    cell_->SetData(item_id);
    ItemData::SetItemColorName(item_id, N("labTitle"));
    N("richName").ParseRichText(L("AduitTip.Name"), 18, COLOR3B::WHITE_1);
    N("richBase").ParseRichText(is_special ? L("AduitTip.Base") : "", 18, COLOR3B::TU1);
    N("richDesc")
        .ParseRichText(L("AduitTip.Artifact", {RoleData::Instance->GetRoleName()}) + "\n\n" +
                           L("AduitTip.Quality", {L("Common.GameName.1")}),
                       18, COLOR3B::YELLOW);
  }
  Own<ItemCell> cell_;
};
VIEW("AduitTip", AduitBaseTipView);

}  // namespace
