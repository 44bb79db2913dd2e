// Red packets that the server hands out one after the other: the page lists those of the day, and a window opens the current one.
#include "feature.h"
#include "game/anniversary/commands.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/rich_text/rich_text_util.h"

// Holds what the server last said about the current packet, for both views below. kPacket replaces
// the number and the flag; kPacketOpened sets the flag and brings the result.
class AnniversaryPacketCC : public BaseProtocol, public CondObject {
  SINGLETON(AnniversaryPacketCC)

  void Init() override {
    BaseProtocol::Init();
    // The reminder and the condition both rest on HasPacket, so a change of systemPacket_ or
    // systemGot_ has to be followed by FlushRemindCond.
    RegistRemind("AnniversaryPacket", "Anniversary#Packet", ON(HasPacket));
    GameCondMgr::Instance->AddCondType("HasAnniversaryPacket", "ActRedPacket", Box(this));
  }

  struct Receiver {
    std::string receiver;
    int64_t money = 0;
  };
  struct Result {
    int64_t gotMoney = 0;
    std::vector<Receiver> receivers;
  };

  int GetPacketIndex() const { return systemPacket_; }  // 0: there is none
  // False for a packet before the current one, even if it was opened; Cell::IsOpened therefore
  // compares the numbers first.
  bool HasGotSystemPacket(int packet) const { return packet == systemPacket_ && systemGot_; }
  bool HasPacket() override { return systemPacket_ && !systemGot_; }
  const Result& GetResult() const { return systemPacketVo_; }
  void SendGetSystemPacket() { SendProto(AnniversaryCmd::kOpenPacket); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(AnniversaryCmd::kPacket, [this](int packet, bool is_open) {
      systemPacket_ = packet;
      systemGot_ = is_open;
      FlushRemindCond();
    });
    RegisterProtocol(AnniversaryCmd::kPacketOpened, ON(OnSystemResult));
  }

  void OnSystemResult(int money, const List<AnniversaryCmd::Receiver>& all) {
    systemGot_ = true;
    // Replaces the whole result, so that no receivers of the previous packet stay in the list.
    systemPacketVo_ = {.gotMoney = money};
    for (const auto& who : all) systemPacketVo_.receivers.push_back({who.name, who.money});
    FlushRemindCond();
    // The key "result" is what makes the window's OnFlush turn to its opened side.
    FlushOpenByDef("AnniversaryPacketShou", 0, "result");
  }
  void FlushRemindCond() {
    CheckCondType("ActRedPacket");
    DoRemindDelayTime("AnniversaryPacket");
    FlushOpenByDef("Anniversary#Packet");
  }

  int systemPacket_ = 0;
  bool systemGot_ = false;
  Result systemPacketVo_;
};
static const HandlerOf<class AnniversaryCtrl, AnniversaryPacketCC> packet_handler;

class AnniversaryPacketPage : public SubActView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      Click("btnDo", ON(OnDo));
      Node(view).AddClickEventListener(Tie([this] {
        if (IsOpened()) ErrorRemind(L("AnniversaryDraw.PacketGot"));
      }));
    }
    void OnFlush() override {
      const bool is_now = index == cc->GetPacketIndex();
      N("labDesc").SetText(L("AnniversaryDraw.PacketName", {index}));
      N("labTime").SetText(data["desc"]);
      // With packet 3 current and taken, rows 1 and 2 read as ended and row 3 as received, while
      // row 4 still says "open", which OnDo refuses until its turn comes.
      const char* const state = !IsOpened() ? "打 开" : is_now ? "已领取" : "已结束";
      SetBtn("btnDo", state, !IsOpened(), is_now && !IsOpened());
    }
    bool CanSelect() const override { return false; }

    // Packets before the current one count as opened whether or not they were taken, since the
    // server opens just the current one.
    bool IsOpened() const { return index < cc->GetPacketIndex() || cc->HasGotSystemPacket(index); }
    void OnDo() {
      if (index != cc->GetPacketIndex()) return ErrorRemind(L("AnniversaryDraw.PacketLater"));
      OpenViewByDef("AnniversaryPacketShou");
    }
    AnniversaryPacketCC* cc = AnniversaryPacketCC::Instance;
  };

  void InitSkin() override { config_tab = {{"anniversary_draw_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetItemsInterval(6);
  }
  void ShowIndexCallBack(int) override {
    FlushPanel();
    // Before the first packet the number is 0, while the rows count from 1. FlushPanel goes first
    // because the list needs its rows before it can scroll to one.
    list_->SetSelectItemToTop(std::max(AnniversaryPacketCC::Instance->GetPacketIndex(), 1));
  }
  void FlushPanel() override { list_->SetDataList(Cfg("AnniversaryPacketCfg")); }
  double GetLastTime() const override { return EventTime::Of(SysActivityType::Anniversary); }

  Own<ListView> list_;
};
VIEW("Anniversary#Packet", AnniversaryPacketPage);

// Has an unopened and an opened side. OnDo sends the request, OnSystemResult stores the answer and
// flushes this window, and OnFlush then shows the opened side.
class AnniversaryPacketShouView : public PopupView {
  struct Cell : BaseRender {
    void OnFlush() override {
      // The name becomes part of a rich text, where marks typed into it would be read as
      // formatting.
      N("richLine")
          .ParseRichText(L("AnniversaryDraw.PacketOf",
                           {RichTextUtil::WithoutMarks(data["receiver"].Str()), data["money"]}));
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"anniversary_draw_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    Click("btnDo", ON(OnDo), true, 1);
  }
  void ShowIndexCallBack(int) override { Show(!cc_->HasPacket()); }
  void OnFlush(const Value& t, int) override {
    if (t["result"]) Show(true);
  }
  // Stopping the actions also drops the pending request if the window closes during the turn. The
  // scale is put back because the turn may have stopped halfway.
  void CloseCallBack() override { N("btnDo").StopAllActions().SetScale(1); }

  void Show(bool opened) {
    const auto& result = cc_->GetResult();
    N("grpUnOpen").SetVisible(!opened);
    N("grpOpen").SetVisible(opened);
    N("labDesc").SetText(!opened               ? L("AnniversaryDraw.PacketWish")
                         : result.gotMoney > 0 ? L("AnniversaryDraw.PacketWon", {result.gotMoney})
                                               : L("AnniversaryDraw.PacketEmpty"));
    // Stays empty on the unopened side, which clears names left from an earlier packet.
    std::vector<Value> rows;
    if (opened)
      for (const auto& one : result.receivers)
        rows.push_back({{"receiver", one.receiver}, {"money", one.money}});
    list_->SetDataList(rows);
  }
  // Opens the packet after it has turned over.
  void OnDo() {
    constexpr float kHalf = 0.5f;
    // Two halves of 0.5 s, to scale -1 and back to 1, put the request one second after the press.
    // A press during the turn starts it again, so one request leaves, not two.
    N("btnDo").StopAllActions().RunAction(
        Sequence({ScaleTo(kHalf, -1, 1), ScaleTo(kHalf, 1, 1), Call(Tie([this] {
                    if (cc_->HasPacket()) cc_->SendGetSystemPacket();
                  }))}));
  }

  AnniversaryPacketCC* cc_ = AnniversaryPacketCC::Instance;
  Own<ListView> list_;
};
VIEW("AnniversaryPacketShou", AnniversaryPacketShouView);
