// The base of a feature's controllers, protocol handlers, data holders and windows: an Object that can also
// talk to the player, and that follows what the player's own role has. Windows go by their keys:
// OpenViewByDef("Nobility#Baron"); see view_def.h.
#pragma once
#include <optional>

#include "core/object.h"
#include "engine/base/geometry.h"
#include "net/obj_attr.h"
#include "ui/notice/alert_call.h"
#include "ui/view_def.h"

class Alert;
class BaseRender;
class XNode;
namespace BagApi {
struct BagChangeNotice;
}

class Feature : public Object {
 public:
  // For tests, which put a class of their own on a record: AddRequire("test/slots", "Bag"). Else VIEW names the record.
  static void AddRequire(const std::string& path, ViewKey def);

  // False when its condition fails: then the player has been told why.
  static bool OpenViewByDef(ViewKey def);
  static void CloseViewByDef(ViewKey def);
  static bool IsOpenByDef(ViewKey def);

  // News for a window, for its OnFlush: FlushOpenByDef("AncientHoly#WarGod", 0, "slot", {{"pos", slot},
  // {"vo", vo}}). The first is for an open one, the second opens it when need be, the third leaves them for
  // when it opens.
  static void FlushOpenByDef(ViewKey def, const Value& index = 0, Name key = "all", const Value& values = {});
  static void OpenFlushByDef(ViewKey def, const Value& index = 0, Name key = "all", const Value& values = {});
  static void FlushViewByDef(ViewKey def, const Value& index = 0, Name key = "all", const Value& values = {});

 protected:
  // An interface effect by its number, in the middle of the screen or at a place of a node; then it is gone.
  void PlayEffectOnceNew(int effect, std::optional<Point> at = {}, const XNode* parent = nullptr,
                         std::function<void()> done = nullptr);

  // A new item flies into the slot that will show it. The call is that of who knows it, whatever closes
  // meanwhile: FlyItem(cfg, cells[slot], cc->On([slot](QiTianCC& cc) { cc.SendDress(slot); }));
  static void FlyItem(const Value& item, const BaseRender* cell, Fn<void()> done);

  // --- telling the player, see ui/notice/sys_msg_ctrl.h ---
  static void ErrorRemind(const std::string& text);           // why something can't be done
  static void FloatingTopRightText(const std::string& text);  // what has happened

  // --- asking the player, see ui/notice/alert.h; `alert` is a member, made when it is first needed. They
  // answer the dialog, or none when nobody is asked ---
  // Who doesn't want to be asked about that kind of thing any more, such as Alert::Escort, does it at once.
  Alert* ShowCommon(Own<Alert>& alert, const std::string& text, AlertCall ok,
                    std::optional<int> dont_tip = {}, const std::string& ok_text = "",
                    const std::string& cancel_text = "", AlertCall cancel = {});
  Alert* ShowJustSure(Own<Alert>& alert, const std::string& text, AlertCall ok = {},
                      std::optional<int> dont_tip = {});  // only OK, now and whenever that dialog is used
  // There isn't enough of something: shall it be bought? Not in builds that are under review.
  Alert* ShowCharge(Own<Alert>& alert, const std::string& text = "", bool skip_token = true);
  Alert* ShowTokenCharge(Own<Alert>& alert, const std::string& text = "");
  // It can't be done from afar below a VIP level: one button flies to the place, the other shows the levels.
  Alert* ShowSpecialTransfer(Own<Alert>& alert, const std::string& text, int point, int vip_level);

  // After a change of one of these attributes.
  using AttrCall = CallFor<void(int key, const Value& value, const Value& old_value)>;
  void OnRoleAttr(std::initializer_list<OBJ_ATTR::Key> keys, const AttrCall& call);
  using BagCall = CallFor<void(const std::shared_ptr<BagApi::BagChangeNotice>& notice)>;
  void OnBagChange(const BagCall& call);

  // --- red dots, see ui/runtime/remind_manager.h ---
  // For a window or page, "Nobility#Baron": it lights all dots that lead there, and counts while the page can be
  // opened, or as long as another condition holds.
  template <class F>
  requires(!std::is_convertible_v<F, Name>) void RegistRemind(Name remind, const char* view, F check,
                                                              Name cond = {}) {
    RegistRemindOf(remind, view, cond);
    RegisterCheckRemind(std::move(check), remind);
  }
  // For groups of dots.
  void RegistRemind(Name remind, const std::vector<Name>& groups, Name cond = {});
  template <class F>
  void RegistRemind(Name remind, const std::vector<Name>& groups, Name cond, F check) {
    RegistRemind(remind, groups, cond);
    RegisterCheckRemind(std::move(check), remind);
  }
  // The check answers a number or whether there is something to do, and may ask for the reminder's name.
  template <class F>
  void RegisterCheckRemind(F check, Name remind, bool is_auto = false, int period = 5) {
    if constexpr (std::is_invocable_v<F, Name>)
      AddCheckRemind(std::move(check), remind, is_auto, period);
    else
      AddCheckRemind([check = std::move(check)](Name) mutable { return int(check()); }, remind, is_auto,
                     period);
  }
  void DoRemind(Name remind);
  void DoRemindDelayTime(Name remind, std::optional<double> delay = {}, bool extra = false);
  void SetHasReminded(Name remind, bool mark = true, double delay = 1);

  // The state behind a type of game condition changed, see ui/runtime/game_cond_mgr.h.
  void CheckCondType(Name type, bool now = false);

  // How many days ago the server opened and was merged, and how often; see ui/runtime/other_data.h.
  static int GetOpenServerDays();
  static int GetCombineDays();
  static int GetCombindCount();

 private:
  Alert& PrepareAlert(Own<Alert>& alert, const std::string& text, AlertCall ok,
                      std::optional<int> dont_tip = {});
  Alert* ShowGo(Own<Alert>& alert, const std::string& text, AlertCall go);
  static void RegistRemindOf(Name remind, ViewKey view, Name cond);
  void AddCheckRemind(std::function<int(Name)> check, Name remind, bool is_auto, int period);
};

Value CombineRow(const Value& rows);  // for as many merges as the server has seen, see core/growth.h
