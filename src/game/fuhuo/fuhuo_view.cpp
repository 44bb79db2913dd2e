// The windows of a dead role: the usual one has two ways to revive, the other only leads home.
#include "game/bag/api.h"
#include "game/fuhuo/fuhuo_ctrl.h"
#include "game/scene/api.h"

class FuhuoView : public BaseView {
  void InitSkin() override {
    config_tab = {{"fuhuo_ui_cfg", 1}};
    zorder = COMMON_CONSTS::ZORDER_FUHUO;
    is_modal = true;
    background_opacity = 90;  // the place of the death stays visible
  }

  void LoadCallBack(int, int) override {
    Click("btn_manhuo", ON(OnGoldFuHuoHandler));
    Click("btn_fuhuodian", [] { FuhuoCtrl::SendFuhuoReq(REALIVE_TYPE::BACK_HOME); });
    // Remembered once, as FlushPanel moves the group and later calls must start from the original
    // place.
    home_pos_ = N("grpHome").GetPosition();
    here_pos_ = N("grpHere").GetPosition();
    OnBagChange(ON(UpdateFuhuoStuff));
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND}, ON(UpdateFuhuoStuff));
  }

  void FlushPanel() override {
    const bool has_here = !IsIn("NoImmediateBtnScene");
    // Where reviving on the spot is hidden, the other button takes the middle. With x at 100 and
    // 300 it goes to 200, and keeps its own height.
    const Point middle = (home_pos_ + here_pos_) * 0.5f;
    N("rich_tips").ParseRichText(FuhuoCtrl::Instance->GetKillerText(), 24);
    N("labAdvice").SetText(FuhuoCtrl::Instance->GetAdvice());
    N("grpHere").SetVisible(has_here);
    N("rich_manhuo").SetVisible(has_here);
    N("grpHome").SetPosition(has_here ? home_pos_ : Point{middle.x, home_pos_.y});
    N("btn_manhuo").SetText(L(IsIn("ImmediateScene") ? "Fuhuo.ReviveNow" : "Fuhuo.ReviveHere"));
    SetBtn("btn_fuhuodian", L(IsIn("AutoScene") ? "Fuhuo.ReviveAuto" : "Fuhuo.ReviveSafe"),
           !IsIn("NoSafeBtnScene"));
    UpdateFuhuoStuff();

    const bool on_top = IsIn("TimeTopScene");
    N("labFree").SetText(on_top ? "" : L("Fuhuo.Free"));
    const std::string format = !on_top                 ? "Fuhuo.TimeHome"
                               : IsIn("TimeTopScene2") ? "Fuhuo.TimeFuHuo3"
                                                       : "Fuhuo.TimeFuHuo";
    // Both labels get a timer, and the one not in use returns an empty text, which clears what an
    // earlier scene left there. The lambda copies its values, because it runs on after this method
    // has returned.
    for (const bool top : {false, true})
      TimerTxt(top ? "labTimeTop" : "labTime", [=] {
        const int left = top == on_top ? FuhuoCtrl::Instance->GetFreeTime() : 0;
        return left ? L(format, {left}) : "";
      });
    TimerTxt("labTimeNow", [this] {
      const int left = FuhuoCtrl::Instance->GetLockTime();
      // The notice is checked too, since without one the lock time is also 0 and the button would
      // be enabled too early.
      N("btn_manhuo").SetEnabled(FuhuoCtrl::Instance->HasNotice() && !left);
      return left ? L("Fuhuo.TimeFuHuo2", {left}) : "";
    });
  }

  static bool IsIn(Name list) { return IsInTable(SceneApi::GetSceneId(), Cfg("ReliveConfig")[list]); }

  // Runs on each flush and whenever the bag or the diamonds change, so can_ matches what the role
  // owns.
  void UpdateFuhuoStuff() {
    const Value config = Cfg("ReliveConfig");
    const int item_id = int(config["item"]["id"].Int());
    const ItemCfgPtr item = ItemData::GetItemConfig(item_id);
    // Without a valid item the line about the price stays empty.
    const bool is_known = item_id && item->id == item_id;
    const int64_t has = BagApi::GetItemNumInBagById(item_id), price = config["yuanbao"].Int();
    const bool is_rich = RoleData::Instance->GetAllDiamond() >= price;
    auto color = [](bool ok) { return ok ? COLORSTR::GREEN : COLORSTR::RED; };
    // Either the item or the diamonds will do. With no item, 50 diamonds and a price of 30, the
    // item is shown in red, the price in green, and the role can revive.
    can_ = has > 0 || is_rich;
    N("rich_manhuo")
        .ParseRichText(is_known ? L("Fuhuo.Tip1", {item->name, color(has > 0), has, color(is_rich), price})
                                : "");
  }

  // Sends the same request whether the item or diamonds will pay. If neither suffices, nothing is
  // sent and a hint appears.
  void OnGoldFuHuoHandler() {
    if (can_)
      FuhuoCtrl::SendFuhuoReq(REALIVE_TYPE::HERE_GOLD);
    else
      FloatingTopRightText(L("Fuhuo.Tip2"));
  }

  Point home_pos_, here_pos_;
  bool can_ = false;  // the role can pay for reviving on the spot
};
VIEW("Fuhuo", FuhuoView);

// Has neither a price nor a timer, so it needs just the killer's text, and a request to go home.
class FuhuoMDView : public BaseView {
  void InitSkin() override {
    config_tab = {{"fuhuo_ui_cfg", 2}};
    zorder = COMMON_CONSTS::ZORDER_FUHUO;
    is_modal = true;
    background_opacity = 90;
  }
  void LoadCallBack(int, int) override {
    Click("btn_fuhuodian", [] { FuhuoCtrl::SendFuhuoReq(REALIVE_TYPE::BACK_HOME); });
  }
  void FlushPanel() override {
    const bool is_tower = SceneApi::GetSceneType() == SceneType::LunHuiTower;
    N("rich_tips").ParseRichText(FuhuoCtrl::Instance->GetKillerText(), 24);
    // The hint about equipment belongs to the other scene that uses this window, so the tower
    // clears it.
    N("labDesc").SetText(is_tower ? "" : "建议您提升朱雀圣装后前来挑战");
  }
};
VIEW("FuhuoMD", FuhuoMDView);
