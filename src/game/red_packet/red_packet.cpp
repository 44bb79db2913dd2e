// Red packets. The server chooses the value of those from a sender, and remembers the opened ones. Plain packets are items with a fixed
// value. Values are hundredths.
#include "core/global_events.h"
#include "game/bag/api.h"
#include "game/bag/bag_ctrl.h"
#include "game/mainui/api.h"
#include "game/red_packet/commands.h"
#include "ui/equip/tip_section.h"
#include "ui/item/item_cell.h"
#include "ui/list/list_view.h"
#include "ui/media/avatar_manager.h"

// The decimals are written one digit at a time, so a leading zero stays: 1205 leaves a rest of 5,
// which gives ".0" and then "5", so 12.05. A rest of 30 stops after the 3, and a rest of 0 adds no
// point.
static std::string InYuan(int64_t amount) {  // 12.34, 12.3 or 12
  std::string text = std::to_string(amount / 100);
  if (const int64_t rest = amount % 100) {
    text += "." + std::to_string(rest / 10);
    if (rest % 10) text += std::to_string(rest % 10);
  }
  return text;
}

class RedPacketCC : public BaseProtocol {
  SINGLETON(RedPacketCC)
  using Opened = RedPacketCmd::Opened;
  void SendOpen(int packet) { SendProto(RedPacketCmd::kOpen, packet); }
  void SendGetInfo() { SendProto(RedPacketCmd::kAsk); }
  void SendGetPacket() { SendProto(RedPacketCmd::kCollect); }

  static Value GetRow(int packet) { return Cfg("Redpacket")["redList"][packet]; }
  static Value GetIndex(int64_t item_id) {  // the row of that item; nil: none
    for (const Value& row : Cfg("Redpacket")["redList"])
      if (row["nItemId"].Int() == item_id) return row;
    return {};
  }
  // The order of the bag decides which packet is next. The result is the row of the table, not the
  // item, and items without a row there are passed over.
  static Value GetPacket() {  // the first one in the bag; nil: none
    for (const ItemPtr& item : BagData::Instance->GetItemDataList())
      if (const Value row = GetIndex(item->item_id)) return row;
    return {};
  }
  int64_t GetTotal() const {
    int64_t sum = 0;
    for (const Opened& packet : list) sum += packet.value;
    return sum;
  }
  int CountLeft() const { return int(Cfg("Redpacket")["redList"].Count()) - int(list.size()); }
  // Decides whether the icon shows. A value that waits to be collected is enough by itself. Before
  // the first opening the bag must hold a packet; after it, packets still to come or a level below
  // 120 suffice, even with an empty bag. With 5 rows and 5 opened, a role of level 119 still gets
  // true and one of level 120 gets false.
  bool HasPacket() const {
    constexpr int kMaxLv = 120;
    if (total > 0) return true;
    if (list.empty()) return bool(GetPacket());
    return CountLeft() > 0 || RoleData::Instance->GetRoleLevel() < kMaxLv;
  }

  int64_t total = 0;  // opened, not collected yet; 0: none
  int toGet = 0;      // the packet of `total`
  std::vector<Opened> list;

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(RedPacketCmd::kOpened, ON(OnResult));
    RegisterProtocol(RedPacketCmd::kAll, ON(OnInfo));
  }

  void OnResult(int packet, int64_t value) {
    toGet = packet;
    total = value;
    const auto had = std::ranges::find(list, toGet, &Opened::index);
    // A packet that is opened again adds to its entry, which keeps one entry for each packet as
    // CountLeft needs: 500 and then 300 make 800 in the list, while `total` holds just the 300
    // that can be collected now.
    had == list.end() ? list.push_back({UChar(toGet), UInt(total)}) : void(had->value += total);
    FlushOpenByDef("RedPacket", 0, "result");
    CheckCondType("ActRedPacket");
  }
  void OnInfo(int64_t value, int packet, const List<Opened>& opened) {
    // The old total is taken before it is overwritten, because a change from a positive total to 0
    // is how the client learns that the value was collected. Having 500 and being told 0 opens the
    // gain window with 500; at login the old total is 0, so nothing opens.
    const int64_t had = std::exchange(total, value);
    toGet = packet;
    list.assign(opened.begin(), opened.end());
    if (had && !total) OpenFlushByDef("RedPacketGain", 0, "param", {{"count", had}});
    FlushOpenByDef("RedPacket");
    CheckCondType("ActRedPacket");
  }
};

static int64_t GetScore(int64_t item_id) {  // of a plain packet
  for (const Value& row : Cfg("RedEnvelopeItemCfg"))
    if (row["itemId"].Int() == item_id) return row["addScore"].Int();
  return 0;
}

class RedPacketCtrl : public BaseController, public CondObject {
  SINGLETON(RedPacketCtrl)
  void Init() override {
    BaseController::Init();
    // Made before the condition is registered, since HasPacket goes through it.
    cc_ = New<RedPacketCC>();
    GameCondMgr::Instance->AddCondType("CondPacket2", "ActRedPacket", Box(this));
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { cc_->SendGetInfo(); });
    Bind(OtherEventType::GAME_COND_CHANGE, [](Name cond) {
      if (cond == "CondPacket2") ShowSender();
    });
    // The sender is refreshed here as well as on a change of the condition: using up one packet
    // can bring another to the front while the condition stays true.
    OnBagChange([this] {
      CheckCondType("ActRedPacket");
      ShowSender();
    });
    // Once a packet has been opened, the level takes part in HasPacket, so reaching 120 can turn
    // the icon off.
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, [this] { CheckCondType("ActRedPacket"); });
    Bind(BagApi::KNAPSACK_ITEM_USE, [](int item_id, bool worked) {
      if (const int64_t score = worked ? GetScore(item_id) : 0)
        OpenFlushByDef("RedPacketGain", 0, "param", {{"count", score}});
    });
  }
  bool HasPacket() override { return cc_->HasPacket(); }

 private:
  static void ShowSender() {  // below the icon
    if (!Mainui::SetIconLab.HasAnswer() || !GameCondMgr::Instance->GetValue("CondPacket2")) return;
    const Value packet = RedPacketCC::GetPacket();
    Mainui::SetIconLab("RedPacket", packet ? packet["name"].Str() : "");
  }
  Own<RedPacketCC> cc_;
};
MODULE(RedPacketCtrl);

// The packet opens after its button has turned over.
class PacketView : public PopupView {
 protected:
  void ShowOpen(bool open) {
    N("grpUnOpen").SetVisible(!open);
    N("grpOpen").SetVisible(open);
  }
  // Scaling to -1 and back mirrors the button and returns it, half a second each way, so the
  // opened group appears after one second. Earlier actions are stopped first, so a second press
  // starts the turn anew instead of running two at once.
  void TurnOver(int64_t amount) {
    constexpr float kHalf = 0.5f;
    N("labGain").SetText(InYuan(amount) + L("RedPacket.Yuan"));
    N("btnDo").StopAllActions().RunAction(
        Sequence({ScaleTo(kHalf, -1, 1), ScaleTo(kHalf, 1, 1), Call(Tie([this] { ShowOpen(true); }))}));
  }
  // A view closed in mid-turn would otherwise keep its button squeezed or mirrored for the next
  // opening.
  void CloseCallBack() override { N("btnDo").StopAllActions().SetScale(1); }
};

class RedPacketView : public PacketView {
  struct Cell : BaseRender {
    void OnFlush() override {
      const Value row = RedPacketCC::GetRow(int(data["index"].Int()));
      N("richLine").ParseRichText(L("RedPacket.Line", {row["name"].Str("-"), data["value"].Int() / 100.}));
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"red_packet_skin", 1}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    const auto& role = *RoleData::Instance;
    N("labName").SetText(role.GetRoleName());
    AvatarManager::Instance->UpdateAvatarImg(N("imgHead"), role.GetAttr(OBJ_ATTR::ENTITY_ID),
                                             role.GetRoleBaseProf(), false, false, role.GetRoleSex());
    Click("btnDo", [this] {
      const Value packet = RedPacketCC::GetPacket();
      if (packet && cc_->total <= 0)
        cc_->SendOpen(int(packet["index"].Int()));  // the last one must be collected first
    });
    Click("btnGet", [this] {
      cc_->SendGetPacket();
      CloseHelper();
    });
  }
  // OnResult passes "result", so a fresh opening plays the turn; a plain flush, or reopening with
  // a value waiting, shows the state at once.
  void OnFlush(const Value& t, int) override { t["result"] ? TurnOver(cc_->total) : FlushPanel(); }
  void FlushPanel() override {
    // A waiting value goes before a packet in the bag, so its own sender is shown until it is
    // collected.
    const Value packet = cc_->total > 0 ? RedPacketCC::GetRow(cc_->toGet) : RedPacketCC::GetPacket();
    const bool has_any = packet || cc_->total > 0;
    ShowOpen(cc_->total > 0);
    if (cc_->total > 0) N("labGain").SetText(InYuan(cc_->total) + L("RedPacket.Yuan"));
    // Must follow ShowOpen, which has just shown this group because nothing is waiting.
    if (!has_any) N("grpUnOpen").SetVisible(false);
    N("grpLast").SetVisible(!has_any);
    has_any ? ShowSender(packet) : ShowAll();
  }
  void ShowSender(const Value& packet) {
    if (!packet) return;
    for (int group : {1, 2}) {
      N({"labSender", group}).SetText(L("RedPacket.Sender", {packet["name"]}));
      N({"imgHead", group}).SetImage(ResPath::GetRedPacket("hb_icon" + packet["icon"].Str()));
    }
  }
  void ShowAll() {
    N("richTotal")
        .ParseRichText(L("RedPacket.Total") + InYuan(cc_->GetTotal()) + L("RedPacket.Yuan"), 24,
                       COLOR3B::YELLOW3);
    std::vector<Value> rows;
    for (const auto& [index, value] : cc_->list) rows.push_back({{"index", index}, {"value", value}});
    list_->SetDataList(rows);
    const int left = cc_->CountLeft();
    N("labDesc").SetText(left > 0 ? L("RedPacket.Left", {left}) : L("RedPacket.None"));
  }

  RedPacketCC* cc_ = RedPacketCC::Instance;
  Own<ListView> list_;
};
VIEW("RedPacket", RedPacketView);

// The value of a plain packet is known from the table, so opening it is only a show: the item is
// used when the player collects, and closing the window before that leaves it in the bag.
class RedPacketNormalView : public PacketView {
  void InitSkin() override {
    config_tab = {{"red_packet_skin", 3}};
    needs_data = true;
  }
  void LoadCallBack(int, int) override {
    cells_.clear();
    for (int group : {1, 2}) cells_.push_back(CreateItemCell({"phItem", group}));
    Click("btnDo", [this] { TurnOver(GetScore(item_->item_id)); });
    Click("btnGet", [this] {
      BagCtrl::SendUseItem(item_->series);
      CloseHelper();
    });
  }
  void ShowIndexCallBack(int) override { ShowOpen(false); }
  void OnFlush(const Value& t, int) override {
    // The opener sends the item under a key "item" inside data that is itself called "item", hence
    // two steps. A flush without it keeps the item of the last one.
    if (const Value news = t["item"]["item"]) item_ = ItemData::ToItem(news);
    if (!item_) return;
    for (const auto& cell : cells_) cell->SetData(item_->item_id);
    for (int group : {1, 2}) N({"labSender", group}).SetText(ItemData::GetItemName(int(item_->item_id)));
  }

  ItemPtr item_;
  std::vector<Own<ItemCell>> cells_;
};
VIEW("RedPacketNormal", RedPacketNormalView);

static const TipUse open_packet{{ItemKinds::itRedpacketNormal}, [](const ItemPtr& item) {
                                  Feature::OpenFlushByDef("RedPacketNormal", 0, "item", {{"item", item}});
                                }};

class RedPacketGainView : public DetailView {
  void InitSkin() override { config_tab = {{"red_packet_skin", 2}}; }
  void OnFlush(const Value& t, int) override {
    constexpr int kSparks = 78;
    const int64_t count = t["param"]["count"].Int();
    for (int line = 1; line <= 3; ++line) {
      const Node text = N({"rich", line});
      // The first two lines give the plain number and the third gives yuan: a count of 500 fills
      // in 500, 500 and 5.
      const std::string amount = line < 3 ? std::to_string(count) : InYuan(count);
      text.ParseRichText(Format(Language("RedPacket")["Gain"][line].Str(), {amount}), 22);
      const Size size = text.GetContentSize();
      PlayEffectOnceNew(kSparks, Point{size.width / 2, size.height / 2}, text.As());
    }
  }
};
VIEW("RedPacketGain", RedPacketGainView);
