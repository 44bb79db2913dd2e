// The notice of an update, with an award for each version. Its page also shows the notice of a merge.
#include "feature.h"
#include "game/welfare/api.h"
#include "game/welfare/commands.h"
#include "game/welfare/update_notice.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

using enum REWARD_STATE;

// Offers one award for the version in the config and compares it with the version whose award the
// realm says was claimed. The Offer carries the text of the notice too, which the page reads once
// when it loads. Claiming only sends a request; the realm's answer sets version_ and so turns the
// award to claimed. A second message says whether the notice is shown and has the condition for it
// checked again.
class WelfareNoticeCC : public BaseProtocol {
  SINGLETON(WelfareNoticeCC)

  void Init() override {
    BaseProtocol::Init();
    // There is one row whatever the day, and the page relies on that when it shows row 1. With
    // version 5 in the config the award is able after a claim of 4, and got after a claim of 5.
    award_ = New<Offer>(Offer::Config{
        .rows =
            [] {  // also without a notice for today, as the server may have an award
              const Value notice = GetNotice();
              return Value::List({notice ? notice : Value::NewTable()});
            },
        .state = [this](int) { return Cfg("UpdateNoticeCfg")["version"].Int() > version_ ? ABLE : GOT; },
        .claim = [](int) { SendProto(WelfareCmd::kClaimNotice); },
        .desc = [] { return Join(GetNotice()["notice"], "\n"); },
        .views = {"Welfare#Notice"},
        .remind = "NoticeReward"});
  }
  bool IsShowNotice() const { return showNotice_; }
  static Value GetNotice() {
    const int merges = GetCombindCount();
    // Days count from the merge once there was one, else from the opening. ClaimUpdate in the
    // realm chooses in the same way, so the notice shown and the award given belong together.
    return GetUpdateNotice(merges, merges ? GetCombineDays() : GetOpenServerDays());
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WelfareCmd::kNotice, award_, [this](int claimed) { version_ = claimed; });
    RegisterProtocol(WelfareCmd::kNoticeOpen, award_, [this](bool is_open) {
      // Stored before the check, since the condition may ask IsShowNotice.
      showNotice_ = is_open;
      CheckCondType("ShowNotice");
    });
  }

  int64_t version_ = 0;  // whose award was claimed
  bool showNotice_ = false;
  Own<Offer> award_;
};
static const HandlerOf<class WelfareCtrl, WelfareNoticeCC> welfare_notice_handler;
PROVIDE(WelfareNotice::IsShowNotice, WelfareNoticeCC::IsShowNotice);

class WelfareNoticePage : public SubView {
  void InitSkin() override { config_tab = {{"welfare_skin", 6}}; }
  void LoadCallBack(int, int) override {
    offer_ = Offer::OfView(view_def->GetKeys());
    box_ = New<RewardBox>(this);
    ShowText(*N("scrollView").As<XScrollView>(), offer_->GetConfig().desc());
    box_->Show(offer_, 1);
  }
  void FlushPanel() override { box_->ShowButton(); }  // the text stays until the page opens again

  static void ShowText(XScrollView& view, const std::string& text) {
    const Size room = view.getContentSize();
    auto rich = XUI::CreateRichText(0, 0, room.width, 1);
    rich->setAnchorPoint(0, 0);
    view.addChild(rich);
    // The text must be parsed before its height is measured below.
    Node(rich).ParseRichText(text, 20);
    // The inner area is at least as high as the view. In a view 400 high, a text of 300 gives 400
    // and is put at 400 - 300 = 100, as positions count from the bottom; so a short text also
    // begins at the top. A text of 600 gives 605.
    const float height = std::max(rich->getContentSize().height + 5, room.height);
    view.setInnerSize(room.width, height);
    rich->setPosition(0, height - rich->getContentSize().height);
    view.jumpToTop();
  }

  Offer* offer_ = nullptr;
  Own<RewardBox> box_;
};
VIEW("Welfare#Notice Welfare#CombineNotice", WelfareNoticePage);
