// Small windows: friends to invite, gifts for recharging, flowers.
#include "game/bag/api.h"
#include "game/friend/api.h"
#include "game/friendship/friendship_cc.h"
#include "game/friendship/types.h"
#include "game/shop/api.h"
#include "ui/cost/cost.h"
#include "ui/people/person_row.h"
#include "ui/people/rank_place.h"
#include "ui/reward/reward_row.h"
#include "ui/window/list_window.h"

// Lists through which a friendship is begun and raised: friends who can be invited, gifts for
// recharging, flowers for diamonds, and the ranking of pairs. Each view gathers its rows in
// FlushPanel, from a data class or the config, and hands them to a ListView whose cells draw one
// row each. Invitations, flowers and queries go out through FriendshipCC. It also keeps the times
// of the last invitations, so the waits go on while the window is closed.
class FriendshipFriendView : public ListWindow {
  struct Cell : PersonRow {
    void CreateChildCallBack() override {
      Click("btnInvite", [this] {
        // The server drops an invitation to an absent player without a word, so the notice has to
        // come from here.
        if (!person->is_online) return ErrorRemind(L("Friendship.Tip21"));
        FriendshipCC::Instance->SendInvite(person->role_id);
        // Shows the wait at once instead of at the next tick of the window's timer.
        FlushButton();
      });
    }
    void OnFlush() override {
      PersonRow::OnFlush();
      // A row may have no person, and the lines below read from it.
      if (!person) return;
      N("labState")
          .SetText(person->is_online ? L("Friendship.Online") : L("Friendship.Offline") + GetAway())
          .SetColor(GlobalFunc::GetColor3B(person->is_online));
      FlushButton();
    }
    // How long the friend has been offline, in the largest unit; at most a week.
    std::string GetAway() const {
      // Without a known time nothing is added after the word for offline.
      if (!person->login_time) return "";
      // Nine days show as 7. Two days and five hours show as 2 days. Twenty seconds have 0 full
      // minutes and show as 1.
      const auto away = TimeUtil::Format2TableDHM(GetServerTime() - double(person->login_time));
      return away.day    ? L("Friendship.Days", {std::min(away.day, 7)})
             : away.hour ? L("Friendship.Hours", {away.hour})
                         : L("Friendship.Minutes", {std::max(away.min, 1)});
    }
    void FlushButton() {
      // Rounded up, so the button doesn't show 0 while it is still locked: 0.2 seconds left show
      // as 1.
      const double gap = FriendshipCC::Instance->GetInviteGap(person->role_id);
      SetBtn("btnInvite", gap > 0 ? L("Friendship.Tip20", {std::ceil(gap)}) : L("Friendship.Tip19"),
             gap <= 0);
    }
  };

  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 4}}; }
  void OpenCallBack() override { FriendApi::SendGetRelationShip(); }  // some may be sworn by now
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetItemsInterval(4);
    Click("btnCall", [this] {
      FriendshipCC::Instance->SendRandomCall();
      FlushPanel();
    });
    Bind(FriendApi::RERATION_INFO_CHANGE, ON(FlushPanel));
    // Counts down the waits on the buttons, once a second. The timer can also fire while the
    // window is closed, and then does nothing.
    AddRunQuest(
        [this] {
          if (IsOpen()) FlushPanel();
        },
        1);
  }
  void FlushPanel() override {
    const Value friends = FriendApi::GetUnsworn();
    const double gap = FriendshipCC::Instance->GetRandomCallGap();
    constexpr size_t kNoteRows = 3;  // rows, room for the note that there are none
    // The 4 is the gap between rows set in LoadCallBack; the two must be changed together. The
    // gift window does the same with 6.
    FitRows(friends.Empty() ? kNoteRows : friends.Count(), 4);
    // The result may be nil and not just empty, and the list still gets a table.
    list_->SetDataList(friends ? friends : Value::NewTable());
    N("phList").SetVisible(!friends.Empty());  // an empty list would cover the button
    N("grpNone").SetVisible(friends.Empty());
    SetBtn("btnCall", gap > 0 ? L("Friendship.Tip20", {std::ceil(gap)}) : L("Friendship.Tip25"), gap <= 0);
  }

  Own<ListView> list_;
};
VIEW("FriendshipFriend", FriendshipFriendView);

class FriendshipGiftView : public ListWindow {
  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<RewardRow>());
    list_->SetItemsInterval(6);
  }
  void FlushPanel() override {
    const Value gifts = FriendshipCC::Instance->GetGifts()->GetInOrder();
    FitRows(gifts.Count(), 6);
    list_->SetDataList(gifts);
  }

  Own<ListView> list_;
};
VIEW("FriendshipGift", FriendshipGiftView);

class FriendshipGiveView : public PopupView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      cell = CreateItemCell("phItem");
      // The price is worked out at the press from the row's present data. The server looks the
      // flower up in the same Flowers table by this index, so the list must keep the order of the
      // table.
      Click("btnGive",
            [this] { GetCost().Send([this] { FriendshipCC::Instance->SendGive(index); }, index); });
    }
    Cost GetCost() const { return Cost::OfDiamonds(data["needZs"]); }
    void OnFlush() override {
      const int item_id = int(data["nItemId"].Int());
      cell->SetData({{"id", item_id}});
      ItemData::SetItemColorName(item_id, N("labName"));
      N("richDesc")
          .ParseRichText(
              L("Friendship.Tip3", {data["addValue"], ShopApi::GetAwardTypeIcon(tagAwardType::qatZS, false),
                                    GlobalFunc::GetColorStr(GetCost().IsEnough()), data["needZs"]}),
              18);
    }
    Node CreateSelectEffect() override { return {}; }

    Own<ItemCell> cell;
  };

  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetItemsInterval(6);
    // The colour of the price depends on what the role can pay, so a change of either kind of
    // diamonds draws the rows again.
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND, OBJ_ATTR::ACTOR_BIND_DIAMOND}, ON(FlushPanel));
  }
  void FlushPanel() override { list_->SetDataList(Cfg("SwornBossCfg")["Flowers"]); }

  Own<ListView> list_;
};
VIEW("FriendshipGive", FriendshipGiveView);

// A page of the rankings: pairs by their value.
class RankSwornPage : public SubView {
  struct Cell : BaseRender {
    void OnFlush() override {
      const int rank = int(data["rank"].Int());
      // The role's own row is known by its rank, not by the names in it.
      ShowRankPlace(*this, rank, rank == FriendshipCC::Instance->GetMyRank());
      N("richNames").ParseRichText(data["names"].Str(), 20, COLOR3B::WHITE_1);
      N("labValue").SetText(data["value"]);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"friendship_ui_cfg", 8}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetItemsInterval(4);
    // The server's Honour reads the same row, so the title shown here is the one that the first
    // pair gets.
    const Value row = GetBestPairTitle();
    title_ = New<Title>();
    PutAt("ph_title", title_->GetView());
    title_->SetTitleId(int(row["fisrtTitleId"].Int()));
    N("richDesc").ParseRichText(row["desc"].Str(), 18);
  }
  void ShowIndexCallBack(int) override {
    constexpr double kFresh = 10;  // seconds
    // Limits the queries to one in ten seconds. Someone who comes back to the page after four
    // seconds sees the list already held.
    if (next_query_ < NOW_TIME) {
      next_query_ = NOW_TIME + kFresh;
      FriendshipCC::Instance->SendQuery();
    }
    FlushPanel();
  }
  void FlushPanel() override {
    const FriendshipCC& cc = *FriendshipCC::Instance;
    Value rows = Value::NewTable();
    for (const auto& pair : cc.GetRank())
      rows.Push({{"rank", pair.rank}, {"names", pair.names}, {"value", pair.value}});
    list_->SetDataList(rows);
    // Lists count from 1, so this is the pair at the top.
    N("richFirst").ParseRichText(rows[1]["names"].Str(), 22, COLOR3B::WHITE_1);
    N("labMy").SetText(cc.GetMyRank() ? std::to_string(cc.GetMyRank()) : L("Rank.Tip1"));
  }

  double next_query_ = 0;
  Own<ListView> list_;
  Own<Title> title_;
};
VIEW("Rank#Sworn", RankSwornPage);
