// The news of an update, with an award for each version; and the page that shows them, as it does those of a merge.
#include "feature.h"
#include "game/welfare/api.h"
#include "game/welfare/commands.h"
#include "game/welfare/update_notice.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

using enum REWARD_STATE;

class WelfareNoticeCC : public BaseProtocol {
  SINGLETON(WelfareNoticeCC)

  void Init() override {
    BaseProtocol::Init();
    award = New<Offer>(Offer::Config{
        .rows =
            [] {
              const Value notice = GetNotice();
              return notice ? Value::List({notice}) : Value::NewTable();
            },
        .state = [this](int) { return Cfg("UpdateNoticeCfg")["version"].Int() > version ? ABLE : GOT; },
        .claim = [](int) { SendProto(WelfareCmd::kClaimNotice); },
        .desc = [] { return Join(GetNotice()["notice"], "\n"); },
        .views = {"Welfare#Notice"},
        .remind = "NoticeReward"});
  }
  bool IsShowNotice() const { return showNotice; }
  static Value GetNotice() {
    const int merges = GetCombindCount();
    return GetUpdateNotice(merges, merges ? GetCombineDays() : GetOpenServerDays());
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WelfareCmd::kNotice, award, [this](int claimed) { version = claimed; });
    RegisterProtocol(WelfareCmd::kNoticeOpen, award, [this](bool is_open) {
      showNotice = is_open;
      CheckCondType("ShowNotice");
    });
  }

  int64_t version = 0;  // whose award was claimed
  bool showNotice = false;
  Own<Offer> award;
};
static const HandlerOf<class WelfareCtrl, WelfareNoticeCC> welfare_notice_handler;
PROVIDE(WelfareNotice::IsShowNotice, WelfareNoticeCC::IsShowNotice);

class WelfareNoticePage : public SubView {
  void InitSkin() override { config_tab = {{"welfare_skin", 6}}; }
  void LoadCallBack(int, int) override {
    offer = Offer::OfView(view_def->GetKeys());
    box = New<RewardBox>(this);
    shown = "";
  }
  void FlushPanel() override {
    if (!offer->GetCount()) return;
    box->Show(offer, 1);
    const std::string text = offer->GetConfig().desc();
    if (std::exchange(shown, text) != text) ShowText(*N("scrollView").As<XScrollView>(), text);
  }

  static void ShowText(XScrollView& view, const std::string& text) {
    const Size room = view.getContentSize();
    auto rich = XUI::CreateRichText(0, 0, room.width, 1);
    rich->setAnchorPoint(0, 0);
    Node(&view).RemoveAllChildren().Add(rich).ParseRichText(text, 20);
    const float height = std::max(rich->getContentSize().height + 5, room.height);
    view.setInnerSize(room.width, height);
    rich->setPosition(0, height - rich->getContentSize().height);
    view.jumpToTop();
  }

  Offer* offer = nullptr;
  Own<RewardBox> box;
  std::string shown;
};
VIEW("Welfare#Notice Welfare#CombineNotice", WelfareNoticePage);
