// The player's mounts, and the page where one of them is chosen. On long ways the role mounts by itself.
#include "core/bit.h"
#include "game/bag/api.h"
#include "game/mount/api.h"
#include "game/mount/commands.h"
#include "game/mount/types.h"
#include "game/role/api.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/widget/model_animate.h"

// A mount is owned in one of two ways: by the role's level, worked out here when asked, or by
// purchase, which the server tells as bits. Has joins the two.
class MountCC : public BaseProtocol {
  SINGLETON(MountCC)
  void RegisterAllProtocols() override {
    RegisterProtocol(MountCmd::kAll, [this](int64_t bought, int ridden) {
      // Replaces all bits at once, so the message must name every bought mount, not just the new
      // one.
      opened_ = uint32_t(bought);
      last_ = ridden;
      FlushOpenByDef("Mount#Mount");
    });
  }

  static Value GetCfg(int mount) { return Cfg("MountCfg")[mount]; }
  static int GetLv(int mount) { return GetMountLevel(mount, RoleApi::GetRoleLevel()); }
  // The position in the bits is the mount's number plus one: mount 1 is looked up at 2, mount 2 at
  // 3.
  bool Has(int mount) const { return GetLv(mount) > 0 || HasBit(opened_, mount + 1); }
  // Of a mount without needLev.
  static Value GetPrice(int mount) { return {{"id", GetCfg(mount)["item"]}, {"count", 1}}; }

  // 0: on foot. May also be a flying sword.
  static int GetRideId() { return int(RoleApi::GetAttr(OBJ_ATTR::ACTOR_MOUNT_APPEARANCE)); }
  bool HasAnyActive() const { return GetUsual() > 0; }

  void SendRide(int mount) { SendProto(MountCmd::kRide, mount); }
  // Without any mount GetUsual gives 0, which is the request to dismount; HasAnyActive tells
  // beforehand.
  void SendRideUsual() { SendRide(GetUsual()); }
  void SendOpen(int mount) { SendProto(MountCmd::kBuy, mount); }

 private:
  // The mount that the player rode last, else the best one.
  int GetUsual() const {
    // The last one counts only if the role has it.
    if (last_ && Has(last_)) return last_;
    // Goes down from the highest number, so the best is the last row that is owned: of 5 mounts
    // with 1 and 3 owned, it is 3. It ends at 0 if there is none. The count of rows serves as the
    // highest number, so the rows must run from 1 without gaps.
    int mount = int(Cfg("MountCfg").Count());
    while (mount > 0 && !Has(mount)) --mount;
    return mount;
  }
  uint32_t opened_ = 0;  // bought mounts, a bit each
  int last_ = 0;
};

PROVIDE(Mount::GetLv, MountCC::GetLv);
PROVIDE(Mount::GetCfg, MountCC::GetCfg);
PROVIDE(Mount::GetRideId, MountCC::GetRideId);
PROVIDE(Mount::HasAnyActive, MountCC::HasAnyActive);
PROVIDE(Mount::SendRide, MountCC::SendRideUsual);

class MountCtrl : public HandlersCtrl<MountCtrl, MountCC> {
  SINGLETON(MountCtrl)
};
MODULE(MountCtrl);

VIEW("Mount", BigWindow);

// `chosen_` is what the whole page follows. FlushPanel fills the list again and then calls
// ShowChosen, which redraws just the details of the chosen mount. A change of the bag needs only
// the latter, as the cells don't depend on what the bag holds.
class MountPage : public SubView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override { item = CreateItemCell("phItem"); }
    // `data` is the mount's number. Riding is tested before owning, so the mount in use shows as
    // ridden and not merely as owned.
    void OnFlush() override {
      const int mount = int(data.Int());
      const bool rides = MountCC::GetRideId() == mount, has = MountCC::Instance->Has(mount);
      item->SetData({{"id", MountCC::GetCfg(mount)["item"]}});
      N("labName").SetText(MountCC::GetCfg(mount)["MountName"]);
      N("labState")
          .SetText(rides ? "骑乘中"
                   : has ? "已拥有"
                         : "未拥有")
          .SetColor(rides ? COLOR3B::GREEN
                    : has ? COLOR3B::OLIVE
                          : COLOR3B::GRAY);
    }
    Own<ItemCell> item;
  };

  void InitSkin() override { config_tab = {{"mount_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), [this](int, const Value& mount) {
      chosen_ = int(mount.Int());
      ShowChosen();
    });
    model_ = CreateModel("phDisplay", ResPath::GetHorseUiAnimPath);
    Click("btnDo", ON(OnDo));
    OnRoleAttr({OBJ_ATTR::ACTOR_MOUNT_APPEARANCE, OBJ_ATTR::CREATURE_LEVEL}, ON(FlushPanel));
    OnBagChange(ON(ShowChosen));
  }
  void ShowIndexCallBack(int) override {
    // On foot the id is 0, and on a flying sword it is no mount's; in both cases the page starts
    // at mount 1.
    chosen_ = IsMountLook(MountCC::GetRideId()) ? MountCC::GetRideId() : 1;
    FlushPanel();
  }
  void OnFlush(const Value& t, int) override {
    // Lets a caller open the page at the mount that belongs to an item. If no row has that item,
    // the choice stays as it was.
    if (const Value item = t["select"]["id"])
      for (const auto& [mount, row] : Cfg("MountCfg").Pairs())
        if (row["item"].Int() == item.Int()) chosen_ = int(mount.Int());
    FlushPanel();
  }
  void FlushPanel() override {
    Value mounts = Value::NewTable();
    for (const auto& [mount, row] : Cfg("MountCfg").Pairs()) mounts.Push(mount);
    list_->SetDataList(mounts);
    // The mount's number is used as the index in the list, which fits as long as the rows come in
    // order from 1.
    list_->ChangeToIndex(chosen_);
    ShowChosen();
  }

  // A mount without `needLev` is had for an item, so its button works before it is owned; one that
  // needs a level has a dead button until the level is reached. The last argument is true just
  // when the mount can be activated now, with the item at hand.
  void ShowChosen() {
    const Value row = MountCC::GetCfg(chosen_);
    const bool has = cc_->Has(chosen_), comes_by_item = !row["needLev"];
    model_->Show(chosen_);
    N("labTitle").SetText(row["MountName"]);
    N("richDesc").ParseRichText(GetDesc());
    SetBtn("btnDo",
           !has         ? "激 活"
           : IsRidden() ? "下 马"
                        : "骑 乘",
           has || comes_by_item, !has && comes_by_item && Cost(MountCC::GetPrice(chosen_)).IsEnough());
  }
  // The order sorts the cases: a level above 0 means that the role's level has brought the mount,
  // a `needLev` after that means that it hasn't yet, and what remains are the mounts had for an
  // item.
  std::string GetDesc() const {
    if (const int level = MountCC::GetLv(chosen_)) return Format("等级：{wordcolor;48eb00;%d级}", {level});
    if (const Value level = MountCC::GetCfg(chosen_)["needLev"])
      return Format("角色达到{wordcolor;%s;%d级}后获得", {COLORSTR::RED, level});
    return cc_->Has(chosen_) ? "庆典或商城所得的珍稀坐骑" : "需要 " + Cost(MountCC::GetPrice(chosen_)).GetText();
  }
  bool IsRidden() const { return MountCC::GetRideId() == chosen_; }

  // One button for three actions. A mount not owned is paid for first, and the request goes out
  // from the callback of Cost. On a flying sword the role can't mount, and a notice says so. Else
  // the button toggles: 0 for the mount being ridden, its number for another.
  void OnDo() {
    if (!cc_->Has(chosen_)) return Cost(MountCC::GetPrice(chosen_)).Send([this] { cc_->SendOpen(chosen_); });
    if (MountCC::GetRideId() && !IsMountLook(MountCC::GetRideId()))
      return ErrorRemind("正在御剑飞行，收起神剑后才能骑乘");
    cc_->SendRide(IsRidden() ? 0 : chosen_);
  }

  MountCC* cc_ = MountCC::Instance;
  int chosen_ = 1;
  Own<ListView> list_;
  Own<ModelAnimate> model_;
};
VIEW("Mount#Mount", MountPage);
