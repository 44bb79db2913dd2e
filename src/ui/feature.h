// Base of a feature's controllers, protocol handlers, data holders and windows: an Object that can also open
// windows, notify the player, and listen to changes of the role. Windows go by their keys:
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
  // For tests, which give a record a class of their own: AddRequire("test/slots", "Bag"). Other classes use VIEW.
  static void AddRequire(const std::string& path, ViewKey def);

  // False if its condition fails; the player is told why.
  static bool OpenViewByDef(ViewKey def);
  static void CloseViewByDef(ViewKey def);
  static bool IsOpenByDef(ViewKey def);

  // Pass data to a window's OnFlush: FlushOpenByDef("AncientHoly#WarGod", 0, "slot", {{"pos", slot}, {"vo", vo}}).
  // FlushOpenByDef ignores a closed window, and OpenFlushByDef opens it. FlushViewByDef keeps the data for a window that
  // was open before, until it opens again or its nodes are released.
  static void FlushOpenByDef(ViewKey def, const Value& index = 0, Name key = "all", const Value& values = {});
  static void OpenFlushByDef(ViewKey def, const Value& index = 0, Name key = "all", const Value& values = {});
  static void FlushViewByDef(ViewKey def, const Value& index = 0, Name key = "all", const Value& values = {});

 protected:
  // Plays an interface effect once, in the middle of the screen or at a place of `parent`.
  void PlayEffectOnceNew(int effect, std::optional<Point> at = {}, const XNode* parent = nullptr,
                         std::function<void()> done = nullptr);

  // A new item flies into its slot. `done` should belong to the handler, as the window may close before:
  // FlyItem(cfg, cells[slot], cc->On([slot](QiTianCC& cc) { cc.SendDress(slot); }));
  static void FlyItem(const Value& item, const BaseRender* cell, Fn<void()> done);

  // --- telling the player, see ui/notice/sys_msg_ctrl.h ---
  static void ErrorRemind(const std::string& text);           // why something can't be done
  static void FloatingTopRightText(const std::string& text);  // what has happened

  // --- dialogs, see ui/notice/alert.h; `alert` is a member, created when it is first needed. They return the
  // dialog, or null if none opens ---
  // `dont_tip`: the kind of question, such as Alert::Escort. If the player has ticked "don't ask again", `ok`
  // is called at once.
  Alert* ShowCommon(Own<Alert>& alert, const std::string& text, AlertCall ok,
                    std::optional<int> dont_tip = {}, const std::string& ok_text = "",
                    const std::string& cancel_text = "", AlertCall cancel = {});
  Alert* ShowJustSure(Own<Alert>& alert, const std::string& text, AlertCall ok = {},
                      std::optional<int> dont_tip = {});  // the dialog keeps a single button from then on
  // Offers to recharge, as something can't be paid. Not in builds under review. `skip_token`: shows the packs of diamonds, even where they cost tokens.
  Alert* ShowCharge(Own<Alert>& alert, const std::string& text = "", bool skip_token = true);
  Alert* ShowTokenCharge(Own<Alert>& alert, const std::string& text = "");
  // For teleports that need a VIP level: one button teleports to the point, the other shows the VIP levels.
  Alert* ShowSpecialTransfer(Own<Alert>& alert, const std::string& text, int point, int vip_level);

  // After a change of one of these attributes.
  using AttrCall = CallFor<void(int key, const Value& value, const Value& old_value)>;
  void OnRoleAttr(std::initializer_list<OBJ_ATTR::Key> keys, const AttrCall& call);
  using BagCall = CallFor<void(const std::shared_ptr<BagApi::BagChangeNotice>& notice)>;
  void OnBagChange(const BagCall& call);

  // --- red dots, see ui/runtime/remind_manager.h ---
  // For a window or page, "Nobility#Baron": it lights all dots that lead there, while the page can be opened, or while `cond` holds.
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
  // The check returns a number or a bool, and may take the reminder's name.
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

  // Checks the game conditions of that type again, see ui/runtime/game_cond_mgr.h.
  void CheckCondType(Name type, bool now = false);

  // Days since the server opened, days since its last merge, and the number of merges; see
  // ui/runtime/other_data.h.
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

Value CombineRow(const Value& rows);  // the row for the server's number of merges, see core/growth.h
