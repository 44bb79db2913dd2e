/*
 * Holds what the server tells about a sworn pair (the friend, levels, worn pieces, gifts, fights
 * left) and feeds it to the equipment lines, upgrades, gift offers and boss list. Server messages
 * arrive in the handlers of RegisterAllProtocols, which store values in the fields and then
 * refresh the views, mostly through OnChange. The line, upgrade, gift and boss objects made in
 * Init read those fields through lambdas when asked. Wearing, raising and claiming just send a
 * request; the fields change when the server answers. Handlers use the objects made in Init
 * without a check, so Init has to finish before messages are handled.
 */
#include "game/friendship/friendship_cc.h"

#include "core/game_math.h"
#include "core/list.h"
#include "core/set_first.h"
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/chat/api.h"
#include "game/clientcmd/api.h"
#include "game/friendship/api.h"
#include "game/mainui/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/tip/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/worn_list.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/runtime/line_reminds.h"

namespace {

// The friend's pieces can be looked at but not changed, so a press opens a tip or tells why there
// is none, and the base behaviour of wearing is left out.
struct FriendsLine : EquipLine {
  using EquipLine::EquipLine;
  void Press(int slot) override {
    const ItemPtr worn = GetWorn(slot);
    const PersonPtr& owner = FriendshipCC::Instance->GetFriend();
    // Two cases share this exit: with a friend, the slot is empty; without one, the second text is
    // shown whatever the slot holds.
    if (!worn || !owner) return ErrorRemind(L(owner ? "Friendship.NotWorn" : "Friendship.Tip40"));
    // The tip gets the friend's profession, which can differ from that of the player who looks at
    // it.
    TipApi::OpenWith(worn, GetConfig().whose, {{"job", owner->prof}});
  }
};

// The player's own ring slot. A press tries three things in order: the usual handling if a ring is
// worn or fits, then a ring from the bag that does not fit, then the way to the gifts.
class RingLine : public EquipLine {
 public:
  using EquipLine::EquipLine;
  // Without a ring in the bag it leads to the gifts, which have one.
  void Press(int slot) override {
    if (GetWorn(slot) || !GetFitting(slot).empty()) return EquipLine::Press(slot);
    if (const ItemPtr ring = FindRing()) return Do(Act::Wear, ring, slot);  // tells why it can't be worn yet
    ShowCommon(alert_, L("Friendship.Tip43"), [] { OpenViewByDef("FriendshipGift"); });
  }

 private:
  // Looks at the item kind alone, so it also finds a ring that GetFitting leaves out. The first
  // one in the bag is taken; null if there is none or the bag has no list yet.
  static ItemPtr FindRing() {
    if (const auto* bag = BagApi::GetItemDataList())
      for (const ItemPtr& item : *bag)
        if (ItemKinds::GetIsFriendshipRing(ItemData::GetItemConfig(item->item_id)->type)) return item;
    return nullptr;
  }
  Own<Alert> alert_;
};

}  // namespace

void FriendshipCC::RegisterAllProtocols() {
  using namespace SwornCmd;
  RegisterProtocol(kInvited, ON(OnInvite));
  RegisterProtocol(kFriend, ON(OnFriend));
  RegisterProtocol(kBond, ON(OnShip));
  RegisterProtocol(kBrokenOff, ON(OnBreakOff));
  // Replaces one slot of the player's own side (index 0) and leaves the others as they are.
  RegisterProtocol(kWorn, [this](int slot, int item_id) {
    equip_[0][slot] = MakePiece(item_id);
    OnChange();
  });
  RegisterProtocol(kPieces, [this](const List<int>& items) { SetPieces(false, items); });
  // The ring level has to be stored first, because SetPieces ends in OnChange, which redraws the
  // friend's ring from it.
  RegisterProtocol(kFriendsPieces, [this](int ring, const List<int>& items) {
    friendRingLv_ = ring;
    SetPieces(true, items);
  });
  // Answers both the first wearing and a later raise: the worn ring is built from this level, so
  // going from 0 to 1 makes it appear.
  RegisterProtocol(kRing, [this](int level) {
    ringLv_ = level;
    OnChange();
  });
  RegisterProtocol(kFriendCharged, gifts_, [this](int64_t charged) {
    friendCharge_ = charged;
    FlushOpenByDef("Friendship#Common");  // marks the way to the gifts
  });
  RegisterProtocol(kGifts, gifts_, [this](const List<int>& claimed) {
    SetFirst(shareGift_, claimed);
    FlushOpenByDef("Friendship#Common");
  });
  RegisterProtocol(kSharedLeft, [this](int times) {
    bossTimes_ = times;
    OnChange();
  });
  RegisterProtocol(kCalled, ON(OnTogether));
  RegisterProtocol(kRanks, ON(OnRank));
  RegisterProtocol(kShowFunction, [](const Unread&) { PopupApi::DelayShowSpecial("Friendship"); });
  // Flower 255 would mean (255 - 1) * 50 = 12700 roses, the last starting after 635 seconds, so
  // the number is cut to the count of configured flowers.
  RegisterProtocol(kGiven, [this](int flower) {  // 255 would rain for ten minutes
    FlyRose(std::min(flower, int(Cfg("SwornBossCfg")["Flowers"].Count())));
  });
}

// Takes a whole set, indexed by slot from 1, where 0 means an empty slot. For {5, 0, 7} slots 1
// and 3 are filled; slot 2 of the friend ends up empty, while the player's own slot 2 keeps what
// it had.
void FriendshipCC::SetPieces(bool of_friend, const List<int>& items) {
  if (of_friend) equip_[1].clear();  // pieces that the role takes off have their own message
  for (int slot = 1; slot <= int(items.Count()); ++slot)
    if (items[slot]) equip_[of_friend][slot] = MakePiece(items[slot]);
  OnChange();
}

// Makes every object that OnChange touches; a new one that OnChange refreshes must be made here
// too.
void FriendshipCC::Init() {
  BaseProtocol::Init();
  // The flag doubles as the index: 0 is the player's side, 1 the friend's. Within a side, 0 is the
  // line of pieces and 1 the ring.
  for (bool of_friend : {false, true}) {
    lines_[of_friend][0] = MakeLine(of_friend);
    lines_[of_friend][1] = MakeRingLine(of_friend);
  }
  MakeUpgrades();
  MakeGifts();
  MakeBosses();
  LineReminds::Add(
      this, "FriendshipBoss", "CondId59", [this] { return HasShip() && GetBossTimes() > 0; },
      "Friendship#Boss");
  LineReminds::Add(
      this, "FriendshipUp", "CondId59",
      [this] {
        // Past the last level there is no row, and the reminder stays off. Otherwise both values
        // count together: 60 and 40 are enough for a need of 100.
        const Value next = GetFriendCfg(shipLv_ + 1);
        return next && shipValue_ + friendValue_ >= next["needValue"].Int();
      },
      "Friendship#Common");
}

// Refreshes everything whatever has changed, since the parts depend on each other: the level of
// the pair, for example, decides which pieces may be worn and which bosses can be entered. The
// gifts are not included, so a handler that affects them must refresh them itself.
void FriendshipCC::OnChange() {
  for (auto& of : lines_)
    for (auto& line : of) line->OnChange();
  ship_up_->OnChange();
  ring_up_->OnChange();
  bosses_->OnChange();
  DoRemindDelayTime("FriendshipUp");
}

// --- worn pieces ---

Own<EquipLine> FriendshipCC::MakeLine(bool of_friend) {
  // These first settings serve both sides; they cover showing pieces. What follows the early
  // return for the friend concerns wearing and belongs to the player alone.
  EquipLine::Config line{
      .kinds = ItemKinds::GetIsFriendship,
      .worn = [this, of_friend](int slot) { return equip_[of_friend][slot]; },
      .whose = EquipTip::FROM_NORMAL,
      .name = [](int slot) { return Language("Friendship")["EquipName"][slot].Str(); },
      .first =
          [](int slot) { return ItemData::ToItem(Cfg("SwornConfig")["EquilSuit"][1]["itemList"][slot]); }};
  if (of_friend) return New<FriendsLine>(line);
  // The line is looked up inside the lambda because lines_[0][0] is still unset while this method
  // runs. A dot needs one fitting piece that is both within the stage and better than the worn
  // one.
  line.dots = [this](int slot) {  // for pieces up to the stage of the pair
    const EquipLine* worn = lines_[0][0];
    return std::ranges::any_of(worn->GetFitting(slot), [&](const ItemPtr& item) {
      return EquipLine::GetStage(item) <= GetStage() && worn->IsBetter(item, slot);
    });
  };
  // An empty text means that nothing is lacking. A piece without a friendship limit counts as
  // level 0 and so passes at any level of the pair.
  line.lack = [this](int, const ItemCfg& cfg) {
    const int level = cfg.GetLimit(ItemKinds::ucFriendshipLevel).value_or(0);
    return shipLv_ < level ? L("Friendship.Need", {GlobalFunc::GetStageStarStrByLv(level)}) : "";
  };
  // The slot itself changes later, when kWorn comes back.
  line.wear = [](int slot, const Series& item) { SendProto(SwornCmd::kWear, slot, item); };
  line.suits = {{.rows = [] { return Cfg("SwornConfig")["EquilSuit"]; },
                 .slots = {1, 2, 3, 4, 5},
                 .level = [this](int slot) { return EquipLine::GetStage(equip_[0][slot]); },
                 .name = [](int slot, int) { return Language("Friendship")["EquipName"][slot].Str(); },
                 .title = [](int stage) { return L("Friendship.Suit", {stage}); }}};
  line.page = "Friendship#Common";
  line.choose = "FriendshipChoose";
  line.suit = "FriendshipSuit";
  line.remind = "FriendshipDress";
  line.cond = "CondId59";
  return New<EquipLine>(line);
}

// The item of its stage. A worn ring is only raised, never replaced.
ItemPtr FriendshipCC::GetRing(int level) const {
  // Level 0 stands for no ring, so callers must be ready for null.
  if (!level) return nullptr;
  // The stage picks the item, while fuseLv keeps the exact level, from which the attributes are
  // read. Two levels of the same stage thus share an item but not their attributes.
  const Value id = Cfg("SwornRingCfg")["item"][GlobalFunc::GetStageStar(level).stage];
  ItemPtr ring = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(id.Int())));
  ring->fuseLv = level;
  return ring;
}

// The server sends a level for the ring and no item, so the worn ring is made up from it by
// GetRing. There is a single slot, which is why the slot arguments are ignored.
Own<EquipLine> FriendshipCC::MakeRingLine(bool of_friend) {
  EquipLine::Config line{
      .kinds = ItemKinds::GetIsFriendshipRing,
      .slots = [](const ItemCfg&) { return std::vector{1}; },
      .worn = [this, of_friend](int) { return GetRing(of_friend ? friendRingLv_ : ringLv_); },
      .attrs =
          [](const ItemPtr& ring) {
            // A ring that has no level yet, such as one with fuseLv 0, shows the attributes of
            // level 1.
            return Cfg("SwornRingCfg")["allLev"][std::max<int64_t>(ring->fuseLv, 1)]["props"];
          },
      .whose = EquipTip::FROM_NORMAL,
      .name = [](int) { return L("Friendship.RingName"); },
      .first = [this](int) { return GetRing(1); },
      .never_replaced = true};
  if (of_friend) return New<FriendsLine>(line);
  line.wear = [this](int, const Series&) {
    // Without the second check two quick presses would send two requests: the first puts the ring
    // on, the second raises it and spends its price.
    if (ringLv_ || wearing_.IsOpen()) return;  // the same request would raise a worn ring
    wearing_.Watch([] { SendProto(SwornCmd::kRaiseRing); });
  };
  line.page = "Friendship";
  line.choose = "FriendshipRingChoose";
  line.raise = "Friendship#Ring";
  line.remind = "FriendshipRing";
  line.cond = "CondId59";
  return New<RingLine>(line);
}

// --- levels ---

// Attributes of a level, and of the next.
static Upgrade MakeUpgrade(int level, const Value& now, const Value& next) {
  // With a next row, level 4 leads to 5. At the last level there is none: the level stays and the
  // next attributes are empty.
  Upgrade up{.slot = 1, .level = next ? level + 1 : level};
  up.next_attrs = next["props"];
  // Below the first level there is no current row. The next attributes times 0 give the same list
  // with zeros, so the two can still be compared entry by entry.
  up.attrs = now ? now["props"] : CommonDataManagerApi::MulAtt(up.next_attrs, 0);
  return up;
}

void FriendshipCC::MakeUpgrades() {
  UpgradeLine::Config ship{.views = {"Friendship#Common"}, .cond = "CondId59", .raises = true};
  // Built anew from the fields at each call, so OnChange is enough to bring it up to date.
  ship.next = [this](int) {
    const Value next = GetFriendCfg(shipLv_ + 1);
    Upgrade up = MakeUpgrade(shipLv_, GetFriendCfg(shipLv_), next);
    up.sends_anyway = true;  // the friend's value may have changed since the last message
    up.way = 45;
    // With a needValue of 100 and values of 60 and 40, the price says 100 of 101 while the
    // FriendshipUp reminder is already on. At the last level no price is set.
    if (next)  // the page needs more than that value, the red dot of its tab only as much
      up.price = Value::List({{{"name", L("Friendship.Value")},
                               {"have", shipValue_ + friendValue_},
                               {"count", next["needValue"].Int() + 1}}});
    return std::vector{up};
  };
  ship.send = [](const Upgrade&, bool) { SendProto(SwornCmd::kRaise); };
  ship_up_ = New<UpgradeLine>(std::move(ship));

  UpgradeLine::Config ring{
      .views = {"Friendship#Ring"}, .remind = "FriendshipUpRing", .cond = "CondId59", .raises = true};
  ring.next = [this](int) {
    // Level 0 has no row of its own; MakeUpgrade then fills in zeros.
    const Value rows = Cfg("SwornRingCfg")["allLev"], next = rows[ringLv_ + 1];
    Upgrade up = MakeUpgrade(ringLv_, rows[ringLv_], next);
    // Null while no ring is worn. At the last level `from` and `to` show the same ring, as
    // up.level does not grow.
    up.from = GetRing(ringLv_);
    up.to = GetRing(up.level);
    up.price = next["consume"];
    up.way = 47;
    // The first ring is put on through RingLine with this same message, so the upgrade is held
    // back until one is worn.
    if (!ringLv_) up.lack = L("Friendship.NoRing");
    return std::vector{up};
  };
  ring.send = [](const Upgrade&, bool) { SendProto(SwornCmd::kRaiseRing); };
  ring_up_ = New<UpgradeLine>(std::move(ring));
}

// --- gifts ---

// How many of the two friends have recharged enough for the gift today.
int FriendshipCC::CountCharged(int row) const {
  // Each of the two is measured against the full sum; their amounts are not added up. With a need
  // of 100, 120 and 80 count as one.
  const int64_t need = Cfg("SwornBossCfg")["SharedGift"][row]["needZs"].Int();
  // Adds two yes-or-no results, giving 0 to 2. HasShip is needed for a need of 0, which a missing
  // friend's charge of 0 would otherwise meet.
  return (HasShip() && friendCharge_ >= need) + (OtherData::Instance->GetDayChargeGoldNum() >= need);
}

REWARD_STATE FriendshipCC::GetShareGiftState(int row) const {
  const Value gift = Cfg("SwornBossCfg")["SharedGift"][row];
  // Has to come first: a claimed gift still meets its need and would otherwise be offered again.
  if (shareGift_[row]) return REWARD_STATE::GOT;
  if (CountCharged(row) >= gift["needNum"].Int()) return REWARD_STATE::ABLE;
  // LATER can only come up when both must recharge: for a gift that needs one, the player's own
  // recharge already gives ABLE. If just the friend has recharged, the state is NOT.
  const bool has_done = OtherData::Instance->GetDayChargeGoldNum() >= gift["needZs"].Int();
  return has_done ? REWARD_STATE::LATER : REWARD_STATE::NOT;  // LATER: the friend has yet to recharge
}

void FriendshipCC::MakeGifts() {
  // Static, so that the lambdas below can use it without capturing it.
  static const auto gift = [](int row) { return Cfg("SwornBossCfg")["SharedGift"][row]; };
  Offer::Config gifts{.state = ON(GetShareGiftState),
                      .views = {"FriendshipGift"},
                      .remind = "FriendshipGift",
                      .cond = "CondId59"};
  gifts.rows = [] { return Cfg("SwornBossCfg")["SharedGift"]; };
  gifts.claim = [](int row) { SendProto(SwornCmd::kClaimGift, row); };
  gifts.title = [](int row) {
    // Two choices make up the title: whether one or both must recharge, and whether a sum is
    // named. A need of 1 or less reads as any amount.
    const Value need = gift(row)["needZs"];
    return L(gift(row)["needNum"].Int() > 1 ? "Friendship.GiftBoth" : "Friendship.GiftOne") +
           (need.Int() > 1 ? L("Friendship.GiftSum", {need}) : L("Friendship.GiftAny"));
  };
  gifts.refusal = [this](int) { return L(HasShip() ? "Friendship.Tip35" : "Friendship.Tip40"); };
  gifts.progress = [this](int row) {
    // Capped at the need, so that a gift for one shows 1 of 1 even when both have recharged.
    const int64_t need = gift(row)["needNum"].Int();
    return Offer::Progress{std::min<int64_t>(CountCharged(row), need), need};
  };
  gifts_ = New<Offer>(std::move(gifts));
  // The player's own recharge comes as this event, the friend's as kFriendCharged; either can
  // change a gift's state.
  Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, [this] {
    gifts_->OnChange();
    FlushOpenByDef("Friendship#Common");
  });
}

// --- the pair ---

double FriendshipCC::GetGap(std::optional<double> since) {
  // Seconds to wait before the next try. Something sent 45 seconds ago leaves 15; after 60
  // seconds, or if nothing was sent, it is 0.
  constexpr double kWait = 60;
  return since ? std::max(kWait - (Status::NowTime - *since), 0.) : 0;
}
// Counted for each invited role apart, so inviting one does not hold up another.
double FriendshipCC::GetInviteGap(int64_t role_id) const {
  const auto sent = sendInviteTime_.find(role_id);
  return sent == sendInviteTime_.end() ? 0 : GetGap(sent->second);
}

// Starts the wait but does not look at it: the caller has to ask GetInviteGap first.
void FriendshipCC::SendInvite(int64_t role_id) {
  sendInviteTime_[role_id] = Status::NowTime;
  SendProto(SwornCmd::kInvite, role_id);
  ErrorRemind(L("Friendship.Tip41"));
}

// Checks its own wait, unlike SendInvite, and does nothing while it runs.
void FriendshipCC::SendRandomCall() {
  if (GetRandomCallGap() > 0) return;
  callTime_ = Status::NowTime;
  const Value calls = Language("Friendship")["Call"];
  const Value text = calls[GameMath::Rand(1, int(calls.Count()))];
  // Repeats are allowed because the random pick can bring the same text twice in a row. The role
  // id and name go along so that readers can tell whom to answer.
  Chat::SendChatMsg(CHANNEL_TYPE::WORLD,
                    text.Str() + L("Friendship.Tip24",
                                   {RoleData::Instance->GetRoleID(), RoleData::Instance->GetRoleName()}),
                    {.allow_repeat = true});
}

void FriendshipCC::OnInvite(int64_t role_id, const std::string& name) {
  auto who = std::make_shared<PersonVo>();
  who->role_id = role_id;
  who->name = name;
  // A second invitation from the same role is dropped, so the list holds a role once and the tip's
  // number counts people.
  if (std::ranges::count(inviteList_, who->role_id, [](const PersonPtr& other) { return other->role_id; }))
    return;
  inviteList_.push_back(who);
  CheckInviteTip();
}

// Must follow every change of inviteList_, also when it becomes empty, so that the tip gets the
// new number, 0 included.
void FriendshipCC::CheckInviteTip() {
  Mainui::InvateTip(MAINUI_TIP_TYPE::FRIENDSHIP_INVITE, int(inviteList_.size()), Tie(ON(AskFirst)));
}

void FriendshipCC::AskFirst() {
  // The tip can still be pressed after the list was emptied.
  if (inviteList_.empty()) return;
  // The oldest invitation comes first. Both buttons hold this pointer, so they answer the person
  // shown even if the list changes while the dialog is open.
  const PersonPtr who = inviteList_.front();
  // The text is rich text, in which marks inside a player's name would be taken for formatting.
  Alert* dialog = ShowCommon(
      invite_alert_, L("Friendship.Tip17", {RichTextUtil::WithoutMarks(who->name)}),
      [this, who] { Answer(who->role_id, true); }, {}, "", L("Common.Reject"),
      [this, who] { Answer(who->role_id, false); });
  // ShowCommon may give no dialog.
  if (dialog) dialog->SetAdditionStr(L("Friendship.Tip18"));
}

void FriendshipCC::Answer(int64_t role_id, bool yes) {
  SendProto(SwornCmd::kAnswer, role_id, yes ? SwornCmd::Yes : SwornCmd::No);
  // Removed by id and not from the front, as the list may have changed since the question was
  // asked. The next invitation waits for another press on the tip.
  std::erase_if(inviteList_, [role_id](const PersonPtr& who) { return who->role_id == role_id; });
  CheckInviteTip();
}

void FriendshipCC::OnFriend(const SwornCmd::Friend& news) {
  auto who = std::make_shared<PersonVo>();
  who->role_id = news.role_id;
  who->name = news.name;
  who->prof = news.prof;
  who->sex = news.sex;
  friendValue_ = news.value;
  // A time at or below the offset means unset and becomes 0, which stands for online from here on.
  friendLeft_ = news.left > COMMON_CONSTS::SERVER_TIME_OFFSET ? double(news.left) : 0;
  who->is_online = !friendLeft_;
  // Role id 0 means no friend, and a null friendVo_ is how the rest of the class knows it.
  friendVo_ = who->role_id ? who : nullptr;
  // The open invitations are settled by this message: the tip drops to 0 and a question still on
  // screen is closed.
  if (!inviteList_.empty()) {
    inviteList_.clear();
    CheckInviteTip();
    if (invite_alert_) invite_alert_->CloseHelper();
  }
  // The message holds no pieces of the friend, so they are asked for.
  SendGetFriendEquip();
  CloseViewByDef("FriendshipFriend");
  OnChange();
  // Gift states depend on having a friend, and OnChange leaves them out.
  gifts_->OnChange();
}

// Stores all four values before the one refresh, so that no view mixes old and new ones. The
// friend's value also comes with kFriend; the later message counts.
void FriendshipCC::OnShip(const SwornCmd::Bond& bond) {
  shipLv_ = int(bond.level);
  shipValue_ = bond.mine;
  friendValue_ = bond.friends;
  ringLv_ = bond.ring;
  OnChange();
}

// Clears what belongs to the friend. The player's own pieces, ring and level stay as they are
// until the server says otherwise.
void FriendshipCC::OnBreakOff() {
  friendVo_ = nullptr;
  friendValue_ = friendCharge_ = friendRingLv_ = 0;
  equip_[1].clear();
  // Turns off the notices that are on. Bosses are numbered from 1, and the first number without
  // one ends the loop.
  for (int boss = 1; bosses_->GetBoss(1, boss); ++boss)
    if (bosses_->GetFlag(1, boss)) bosses_->SetFlag(1, boss, false);
  OnChange();
  gifts_->OnChange();
}

bool FriendshipCC::IsFreeBreak() const {
  // An online friend has friendLeft_ 0 and gives false. Four days offline, 345600 seconds, is more
  // than the 259200 of kAway; exactly three days is not enough.
  return friendVo_ && friendLeft_ && GetServerTime() - friendLeft_ > Friendship::kAway;
}

// --- bosses ---

void FriendshipCC::OnTogether() {
  constexpr double kPause = 15;  // after a refusal: calls in a row would cover the screen for good
  // Gives back a function to be used as a button's action, hence the extra brackets where the
  // answer is sent at once.
  auto answer = [](int choice) { return [choice] { SendProto(SwornCmd::kFollow, choice); }; };
  if (NOW_TIME < next_call_) return answer(SwornCmd::No)();
  ShowCommon(
      together_alert_, L("Friendship.Tip29"), [=] { Activity::GoElsewhere(answer(SwornCmd::Yes)); }, {}, "",
      L("Common.Reject"),
      [=, this] {
        // The pause runs from the refusal, not from the call: after one at second 100, calls
        // before second 115 are refused without a dialog.
        next_call_ = NOW_TIME + kPause;
        answer(SwornCmd::No)();
      });
}

// The highest that the pair can fight, and the next.
bool FriendshipCC::IsListed(int boss) const {
  // With needs of 1, 3, 5 and 7 and stage 4, `highest` becomes 2 and bosses 2 and 3 are listed. If
  // no need is met it stays 0, and both conditions name boss 1.
  int highest = 0, place = 0;
  // Runs through all rows and keeps the last that is met, so the rows have to be in rising order
  // of need.
  for (const Value& row : Cfg("SwornBossCfg")["personBoss"])
    if (++place; row["needLevel"].Int() <= GetStage()) highest = place;
  return boss == std::max(highest, 1) || boss == highest + 1;
}

// Personal bosses, in a dungeon.
void FriendshipCC::MakeBosses() {
  static const auto cfg = [] { return Cfg("SwornBossCfg"); };
  // Some lambdas use bosses_ itself, which is set when New returns, so they must not be called
  // before that. There is one layer, so the layer is ignored or given as 1.
  bosses_ = New<BossField>(BossField::Config{
      .list = SwornCmd::kBosses,
      .update = SwornCmd::kBoss,
      .layers =
          [] {
            return Value::List({{{"bossList", cfg()["personBoss"]}, {"nSceneId", cfg()["personSceneId"]}}});
          },
      .name = [](int) { return L("Friendship.Alone"); },
      .level = ON(GetStage),
      .can_enter = [this](int,
                          int boss) { return GetStage() >= cfg()["personBoss"][boss]["needLevel"].Int(); },
      .lack = [](int, int) { return L("Friendship.Tip36"); },
      .price = [](int, int boss) { return cfg()["personBoss"][boss]["consume"][1]; },
      .enter = [](int, int boss) { SendProto(SwornCmd::kFight, boss); },
      .cond =
          [this](int, int boss) {
            // The text colours the level and the ticket apart, so the player sees which of the two
            // is missing.
            const Value row = cfg()["personBoss"][boss], ticket = row["consume"][1];
            return L("Friendship.Tip27", {GlobalFunc::GetColorStr(bosses_->CanEnter(1, boss)),
                                          row["needLevel"], ItemData::GetItemName(int(ticket["id"].Int())),
                                          GlobalFunc::GetColorStr(Cost(ticket).IsEnough()), ticket["count"]});
          },
      .flag = [](int, int boss, bool on) { SendProto(SwornCmd::kSetFlag, boss, on); },
      .flags_at_login = true,
      .notice = [this](int layer, int boss) { return bosses_->GetNotice(layer, boss, true); },
      .pop_up = [](int, int) { return L("Friendship.Tip39"); },
      .notifies = [this](int, int boss) { return IsListed(boss); },
      .dots = [this](int, int boss) { return IsListed(boss); },
      .page = "Friendship#Boss",
      .remind = "FriendshipBoss",
      .open_cond = "CondId59"});
}

void FriendshipCC::OnRank(const List<SwornCmd::Pair>& pairs) {
  const int64_t me = RoleData::Instance->GetRoleID();
  // The message brings the whole ranking, so the old one is dropped. The rank is the place in the
  // message, and myRank_ 0 means that the player is not in it.
  rankList_.clear();
  myRank_ = 0;
  for (const SwornCmd::Pair& pair : pairs) {
    const int rank = int(rankList_.size()) + 1;
    if (pair.id == me || pair.other_id == me) myRank_ = rank;
    // Joins the names that are not empty, so a pair with one name missing shows the other without
    // a separator.
    std::string names;
    for (const auto& [name, role_id] : {std::pair(pair.one, pair.id), {pair.other, pair.other_id}})
      if (!name.empty())
        names += (names.empty() ? "" : "、") +
                 Format("{rolename;d0b58e;%s;0;%d}", {RichTextUtil::WithoutMarks(name), role_id});
    rankList_.push_back({rank, names, pair.value});
  }
  FlushOpenByDef("Rank#Sworn");
}

// --- flowers ---

static float Random() { return float(GameMath::Rand(0, 1000)) / 1000; }

// The rose drifts to a random side, again and again.
static void Drift(XNode* rose, bool turns) {
  constexpr float kAside = 250, kTurn = 180;
  // One number sets both distance and time: 0.5 to the right moves 125 in 1.5 seconds, and turns
  // by 90 degrees in half a second. The added second keeps a round from ending at once when the
  // number is 0.
  const float much = Random(), aside = Random() < 0.5f ? -kAside : kAside;
  std::vector<Ref<XAction>> moves{MoveBy(much + 1, {aside * much, 0}, Ease::SineInOut)};
  if (turns) moves.push_back(RotateBy(much, kTurn * much, Ease::SineInOut));
  // Ends by calling Drift again instead of repeating the action, so that every round draws new
  // numbers.
  rose->runAction(Sequence({Parallel(std::move(moves)), Call([rose, turns] { Drift(rose, turns); })}));
}

// Roses rain over the screen and drift; the small ones turn. `count`: the flower that was given, of which the first brings none.
void FriendshipCC::FlyRose(int count) {
  constexpr double kRest = 6;
  constexpr int kEach = 50, kLarge = 10;  // every tenth
  // A shower within six seconds of the last is dropped, not put off.
  if (Status::NowTime < last_roses_ + kRest) return;
  last_roses_ = Status::NowTime;
  std::vector<RenderUnit::FlyRecord> roses;
  // Flower 3 brings 100 roses, starting 0.05 seconds apart over 5 seconds; flower 1 brings none.
  for (int i = 1; i <= (count - 1) * kEach; ++i) {
    const int kind = i % kLarge == 0 ? 3 : GameMath::Rand(1, 2);
    auto rose = RenderUnit::CreateAnimSprite(ResPath::GetFriendshipFlowerAnimPath(kind));
    // Opacity lies between 127 and 255; about half of the roses get the lowest value.
    rose->setOpacity(int(std::max(Random(), 0.5f) * 255));
    // Two nodes because the fall and the drift both change a position; on a single node they would
    // interfere.
    const Ref<XNode> falling = Make<XNode>();  // falls, with the drifting rose in it
    falling->addChild(rose);
    Drift(rose.get(), kind != 3);
    roses.push_back({.x = GlobalData::screen_w * Random(),
                     .y = GlobalData::screen_h + (kind == 3 ? 75 : 30),
                     .time = 6 + 4 * Random(),
                     .delay = float(i) * 0.05f,
                     .item = falling});
    // Set after the push because x is random: drawing it again would give another number.
    roses.back().offtx = roses.back().x;
  }
  if (!roses.empty()) RenderUnit::flyToTarget(roses, RenderUnit::Fly_Target_Custome);
}

// Fills the ports declared in the API header, through which other modules ask without knowing this
// class.
PROVIDE(Friendship::HasGiftAward, FriendshipCC::HasGiftAward);
PROVIDE(Friendship::GetShipLv, FriendshipCC::GetShipLv);

static const DevWords words{DevWords::At,
                            {{"@flower", "[COUNT] of roses", [](const DevWords::Arguments& a) {
                                // Goes straight to FlyRose, without the cut to the configured
                                // flowers that kGiven makes.
                                FriendshipCC::Instance->FlyRose(int(std::max(1., a.Num(1, 2, 200))));
                              }}}};
