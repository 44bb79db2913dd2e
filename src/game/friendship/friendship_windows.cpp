// Small windows: who may be asked to be sworn, gifts that both recharge for, flowers.
#include "game/bag/api.h"
#include "game/friend/api.h"
#include "game/friendship/friendship_cc.h"
#include "game/shop/api.h"
#include "ui/people/person_row.h"
#include "ui/reward/reward_row.h"

class FriendshipFriendView : public BaseView {
  struct Cell : PersonRow {
    void CreateChildCallBack() override {
      Click("btnInvite", [this] {
        if (!person->is_online) return ErrorRemind(L("Friendship.Tip21"));
        FriendshipCC::Instance->SendInvite(person->role_id);
        FlushButton();
      });
    }
    void OnFlush() override {
      PersonRow::OnFlush();
      if (!person) return;
      N("labState")
          .SetText(L(person->is_online ? "Friendship.Online" : "Friendship.Offline"))
          .SetColor(GlobalFunc::GetColor3B(person->is_online));
      FlushButton();
    }
    void FlushButton() {
      const double gap = FriendshipCC::Instance->GetInviteGap(person->role_id);
      SetBtn("btnInvite", gap > 0 ? L("Friendship.Tip20", {std::ceil(gap)}) : L("Friendship.Tip19"),
             gap <= 0);
    }
  };

  void InitSkin() override {
    config_tab = {{"friendship_ui_cfg", 4}};
    is_modal = is_any_click_close = true;
  }
  void LoadCallBack(int, int) override {
    list = CreateListView("phList", "phCell", ClassOf<Cell>());
    list->SetItemsInterval(4);
    Click("btnCall", [this] {
      FriendshipCC::Instance->SendRandomCall();
      FlushPanel();
    });
    Bind(FriendApi::RERATION_INFO_CHANGE, ON(FlushPanel));
    AddRunQuest(
        [this] {
          if (IsOpen()) FlushPanel();
        },
        1);
  }
  void FlushPanel() override {
    const Value friends = FriendApi::GetUnsworn();
    const double gap = FriendshipCC::Instance->GetRandomCallGap();
    list->SetDataList(friends ? friends : Value::NewTable());
    N("grpNone").SetVisible(friends.Empty());
    SetBtn("btnCall", gap > 0 ? L("Friendship.Tip20", {std::ceil(gap)}) : L("Friendship.Tip25"), gap <= 0);
  }

  Own<ListView> list;
};
VIEW("scripts/game/friendship/win/friendship_friend_view", FriendshipFriendView);

class FriendshipGiftView : public BaseView {
  void InitSkin() override {
    config_tab = {{"friendship_ui_cfg", 3}};
    is_modal = is_any_click_close = true;
  }
  void LoadCallBack(int, int) override {
    list = CreateListView("phList", "phCell", ClassOf<RewardRow>());
    list->SetItemsInterval(6);
  }
  void FlushPanel() override { list->SetDataList(FriendshipCC::Instance->GetGifts()->GetInOrder()); }

  Own<ListView> list;
};
VIEW("scripts/game/friendship/win/friendship_gift_view", FriendshipGiftView);

class FriendshipGiveView : public BaseView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      cell = CreateItemCell("phItem");
      Click("btnGive", [this] {
        if (!IsEnough()) return void(ShowCharge(alert));
        FriendshipCC::Instance->SendGive(index);
      });
    }
    bool IsEnough() const { return RoleData::Instance->GetAllDiamond() >= data["needZs"].Int(); }
    void OnFlush() override {
      const int item_id = int(data["nItemId"].Int());
      cell->SetData({{"id", item_id}});
      ItemData::SetItemColorName(item_id, N("labName"));
      N("richDesc")
          .ParseRichText(
              L("Friendship.Tip3", {data["addValue"], ShopApi::GetAwardTypeIcon(tagAwardType::qatZS, false),
                                    GlobalFunc::GetColorStr(IsEnough()), data["needZs"]}),
              18);
    }
    Node CreateSelectEffect() override { return {}; }

    Own<ItemCell> cell;
    Own<Alert> alert;
  };

  void InitSkin() override {
    config_tab = {{"friendship_ui_cfg", 5}};
    is_modal = is_any_click_close = true;
  }
  void LoadCallBack(int, int) override {
    list = CreateListView("phList", "phCell", ClassOf<Cell>());
    list->SetItemsInterval(6);
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND}, ON(FlushPanel));
  }
  void FlushPanel() override { list->SetDataList(Cfg("SwornBossCfg")["Flowers"]); }

  Own<ListView> list;
};
VIEW("scripts/game/friendship/win/friendship_give_view", FriendshipGiveView);
