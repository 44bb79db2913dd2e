// The spending event. After its last day the server gives the awards of the highest tier reached. The window only shows the tiers.
#include "core/time_util.h"
#include "game/activity/api.h"
#include "game/xfsl/commands.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/widget/role_display.h"
#include "ui/window/act_window.h"

class XFSLCC : public BaseProtocol {
  SINGLETON(XFSLCC)
  int64_t zs = 0;     // diamonds spent, at most those of the highest tier
  int showIndex = 0;  // the tier that was reached; 0: none

  // The list counts from 1, so tier 1 is the dearest.
  static Value GetTiers() { return Cfg("ConsumeGiftActivity")["allGrade"]; }  // the highest first
  static double GetLastTime() {
    constexpr int kLastDay = 79;  // of a new server
    const double left = EventTime::Of(SysActivityType::XFSL);
    // A running event has priority. Otherwise, up to and including day 79, the time until the end
    // of that day counts. From day 80 the value of the event stands, and the window shows no time
    // if it isn't positive.
    return left > 0 || GetOpenServerDays() > kLastDay ? left : EventTime::OpenDay(kLastDay);
  }

 protected:
  void RegisterAllProtocols() override {
    RegisterProtocol(XFSLCmd::kSpent, [this](int64_t spent) {
      // Without this a sum below all tiers, as after a new start, would leave the old tier marked.
      showIndex = 0;
      // Goes from the cheapest tier to the dearest, and each one that fits replaces the one
      // before. So 5000 ends at tier 4 although the cheaper tiers 5 and 6 fit too.
      for (int tier = int(GetTiers().Count()); tier >= 1; --tier)
        if (GetTiers()[tier]["needConsume"].Int() <= spent) showIndex = tier;
      // Only the shown sum is limited. The tier was found with the full one.
      zs = std::min(spent, GetTiers()[1]["needConsume"].Int());
    });
  }
};

class XFSLCtrl : public HandlersCtrl<XFSLCtrl, XFSLCC> {
  SINGLETON(XFSLCtrl)
};
MODULE(XFSLCtrl);

class XFSLView : public ActWindow5 {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      awards = CreateItemListView("phAward");
      awards->SetItemsInterval(5);
    }
    void OnFlush() override {
      // Rows count from 1, so a showIndex of 0 marks none of them. Only the highest tier reached
      // is marked, as only that one is paid.
      const bool is_reached = GetIndex() == XFSLCC::Instance->showIndex;
      N("labRank").SetText(GetIndex());
      // In the marked row the picture stands in place of the price, so both texts are emptied.
      // They are set in either case because a later flush can change the mark.
      N("labTitle").SetText(is_reached ? "" : "消耗钻石");
      N("labCount").SetText(is_reached ? "" : data["needConsume"].Str());
      N("imgGet").SetVisible(is_reached);
      awards->SetData(ItemData::GetSexAwards2(data["awards"]));
    }
    bool CanSelect() const override { return false; }
    Own<ItemListView> awards;
  };

  void InitSkin() override {
    ActWindow5::InitSkin();
    InsertSkinTo({"xfsl_ui_cfg", 1});
  }
  void LoadCallBack(int index, int loaded_times) override {
    ActWindow5::LoadCallBack(index, loaded_times);
    const Value cfg = Cfg("ConsumeGiftActivity");
    role_ = New<RoleDisplay>(this, "phRole");
    // The bodies are listed by sex from 1, while the role's sex counts from 0, hence the 1 that is
    // added.
    role_->Show({.wings = int(cfg["wing"].Int(1)),
                 .body = int(cfg["body"][RoleData::Instance->GetRoleSex() + 1].Int()),
                 .weapon = int(cfg["weapon"].Int())});
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetItemsInterval(6);
    N("richDesc")
        .ParseRichText(
            "活动期间累计消耗钻石达到指定档位，可以获得对应档位奖励，只能获得最终参与档位的奖励，"
            "奖励在活动结束后通过邮件发送。每个达到档位的玩家都可获得奖励，奖励不限数量 。",
            18);
    // An empty text hides the line when neither the event nor the first days of the server leave
    // any time.
    TimerTxt("richTime", [] {
      const double left = XFSLCC::GetLastTime();
      return left > 0 ? "活动时间：{color;48eb00;" + TimeUtil::FormatSecond2Str(left) + "}" : "";
    });
  }
  void ShowIndexCallBack(int) override {
    // The sum and the rows are set together, so that the marked row agrees with the sum above it.
    N("richCost").ParseRichText(Format("累计消耗：{color;48eb00;%d}", {XFSLCC::Instance->zs}), 18);
    list_->SetDataList(XFSLCC::GetTiers());
  }

  Own<RoleDisplay> role_;
  Own<ListView> list_;
};
VIEW("XFSL", XFSLView);
