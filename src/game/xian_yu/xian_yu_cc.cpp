/*
 * Holds the client's side of the territory: it gives a BossField the layers of the current round
 * and decides whether an entry is free, paid or refused. The server's round number selects the
 * configuration, and the field reads it through GetRoundCfg, so a new number changes layers,
 * conditions and prices together. The measured level of the role is compared with a layer's
 * condition both for the layers shown and for the price. Enter then sends the request at once or
 * after a question.
 */
#include "game/xian_yu/xian_yu_cc.h"

#include "game/role/api.h"
#include "game/xian_yu/measure.h"

using OBJ_ATTR::ACTOR_DOMINION_POWER;

static int64_t GetLevel(const Value& cond) { return ShenWeiQuest::Get(GetXianYuMeasure(cond[1].Int())); }

bool XianYuCC::CheckCond(const Value& cond) { return GetLevel(cond) >= cond[2].Int(); }

// A round that the configuration doesn't have falls back to the layers of the first one.
Value XianYuCC::GetRoundCfg() const {
  const Value rounds = GetCfg()["allType"], round = rounds[roundID_];
  return (round ? round : rounds[1])["allGrade"];
}

// Of all rounds, as the role may stay for the next one.
static Value GetAllScenes() {
  Value scenes = Value::NewTable();
  for (const Value& round : XianYuCC::GetCfg()["allType"])
    for (const Value& layer : round["allGrade"]) scenes.Push(layer["nSceneId"]);
  return scenes;
}

// Up to three layers around the highest one that the role can enter; at the top only the last two.
static BossField::Layers GetShowList(const BossField& field) {
  const int total = field.GetCount();
  BossField::Layers shown;
  // Counts layers whose condition is met. Those that could only be paid for are left out.
  for (int layer = 1; layer <= total; ++layer)
    if (field.CanEnter(layer)) shown.push_back(layer);
  if (shown.empty()) return {1};
  const int last = shown.back(), reached = int(shown.size());
  // Adds the next layer as a goal. With three or more open layers this needs them to be 1 to n
  // without a gap. With 1 to 3 open of 6, the list becomes 1, 2, 3, 4 and is then cut to 2, 3, 4.
  if (last < total && (reached < 3 || last == reached)) shown.push_back(last + 1);
  // "last" is still the highest open layer here, not the one just added. With 5 of 6 open the
  // result is 4, 5, 6, and with all 6 open it is 5, 6.
  const size_t most = last == total && reached >= 3 ? 2 : 3;
  if (shown.size() > most) shown.erase(shown.begin(), shown.end() - int(most));
  return shown;
}

void XianYuCC::Init() {
  BaseProtocol::Init();
  // Several of these functions use field_, which is set only when New returns. So they can't run
  // while the field is being constructed.
  field_ = New<BossField>(BossField::Config{
      .list = XianYuCmd::kBosses,
      .update = XianYuCmd::kBoss,
      .layers = ON(GetRoundCfg),
      .boss_row = [](const Value& layer) { return CombineRow(layer["combineList"]); },
      .name = [](int layer) { return L("XianYu.Tip9", {GlobalFunc::GetChinese(layer)}); },
      .shown = &GetShowList,
      .ask = XianYuCmd::kAskBosses,
      .level = [this] { return GetLevel(GetRoundCfg()[1]["enterCond"]); },
      .can_enter = [this](int layer, int) { return CheckCond(field_->GetLayer(layer)["enterCond"]); },
      .only_alive = false,
      .enter = XianYuCmd::kEnter,
      .cond = [this](int layer, int) { return GetCond(layer); },
      .points = ACTOR_DOMINION_POWER,
      .notice =
          [this](int layer, int boss) {
            return L("XianYu.Tip6", {GetRoundName(), field_->GetMonsterName(layer, boss), layer});
          },
      .notifies = [](int, int) { return GameCondMgr::Instance->GetValue("CondId1009"); },
      .page = "Boss#XianYu",
      .panel = "XianYuOpt",
      .scenes = &GetAllScenes});
}

// --- rounds ---

void XianYuCC::RegisterAllProtocols() { RegisterProtocol(XianYuCmd::kRound, ON(DoRound)); }

// In a new round the same layers have other bosses and prices, so a question about the old ones is closed.
void XianYuCC::DoRound(int round, int64_t left) {
  // A round below 1 becomes 1, as the configuration counts from there. The number is replaced
  // before the loop below, so that the loop covers the layers of the new round.
  const int before = std::exchange(roundID_, std::max(round, 1));
  // Kept as a moment, so the countdown goes on without further messages.
  round_ends_ = Status::NowTime + double(left);
  if (before != roundID_) {
    alert_ = nullptr;
    for (int layer = 1; layer <= field_->GetCount(); ++layer) SendQuery(layer);
  }
  // Also for the same round, since the message can bring a new end time.
  field_->OnChange();
}

std::string XianYuCC::GetRoundName() const { return Language("XianYu")["Tip3"][roundID_].Str(); }

std::string XianYuCC::GetOpenStr() const {
  return TimeUtil::FormatSecond2Str(std::max(round_ends_ - Status::NowTime, 0.), false);
}

// --- the way in ---

std::string XianYuCC::GetCond(int layer) const {
  const Value row = field_->GetLayer(layer), cond = row["enterCond"];
  // The level needed is shown as stage and star, not as the plain number.
  const auto [stage, star] = GlobalFunc::GetStageStar(int(cond[2].Int()));
  return L("XianYu.Tip4",
           {Language("XianYu")["Tip3"][cond[1]], GlobalFunc::GetColorStr(CheckCond(cond)), stage, star}) +
         L("XianYu.Tip8",
           {GlobalFunc::GetColorStr(RoleApi::GetAllDiamond() >= row["enterZs"].Int()), row["enterZs"]});
}

// With "don't ask again" the player agrees to this price, but to no higher one.
void XianYuCC::Enter(int layer) {
  const Value row = field_->GetLayer(layer);
  if (!row) return;
  // Stamina is checked before the price, so that the player isn't asked to pay for an entry that
  // the server would refuse.
  if (RoleApi::GetAttr(ACTOR_DOMINION_POWER) < GetCfg()["minPower"].Int())
    return ErrorRemind(L("XianYu.Tip10"));
  // A role that meets the condition enters free. As agreed_ starts at 0, a price of 0 never raises
  // the question.
  const int64_t price = CheckCond(row["enterCond"]) ? 0 : row["enterZs"].Int();
  // The agreement is to an amount and not to a layer. After a tick at 200, any layer for up to 200
  // is entered without a question, while 300 asks again.
  if (price <= agreed_) return SendEnter(layer);
  // The callback of an earlier dialog holds its own layer and price, so that dialog is dropped
  // first.
  alert_ = nullptr;
  ShowCommon(
      alert_, L("XianYu.Tip11", {price}),
      [=, this](bool ticked) {
        // Without the tick the answer is good for this entry alone.
        if (ticked) agreed_ = price;
        SendEnter(layer);
      },
      Alert::ThisDialog);
}
