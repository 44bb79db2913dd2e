// The halls of swords: four zones of bosses. A layer shows while the role's progress is in its range.
#include "game/ancient_jd/commands.h"
#include "game/bag/api.h"
#include "game/login/api.h"
#include "game/zhenfa/api.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"

namespace {

// Zones count from 1, in step with the config, the messages and kInfo, whose entry 0 is an unused
// blank.
enum Zone { ZX = 1, JM, CN, LW };
using AncientJDCmd::kZones;
struct ZoneInfo {
  const char *page, *remind, *cond, *notice;
};
constexpr ZoneInfo kInfo[] = {{},
                              {"AncientBattle#JD#ZX", "AncientSGJDZX", "CondId366", "AncientJD.Tip3"},
                              {"AncientBattle#JD#JM", "AncientSGJDJM", "CondId379", "AncientJD.Tip5"},
                              {"AncientBattle#JD#CN", "AncientSGJDCN", "CondId391", "AncientJD.Tip6"},
                              {"AncientBattle#JD#LW", "AncientSGJDLW", "CondId601", "AncientJD.Tip7"}};

// {kind, value}: 0 are rebirths, others the suit stage of that formation.
int64_t GetReached(const Value& cond) {
  // For example, {0, 12} compares the role's rebirths with 12, and {1, 1} asks for stage 1 of
  // formation 1.
  return cond[1] == 0 ? RoleData::Instance->GetRoleCircle() : ZhenFa::GetSuitStage(int(cond[1].Int()));
}
// A nil condition counts as unmet, so a layer without endCond has no upper end.
bool IsMet(const Value& cond) { return cond && GetReached(cond) >= cond[2].Int(); }

// The range includes its start and excludes its end: reaching endCond closes the layer, however
// far the role is past the start.
bool IsOpen(const Value& layer, const Value& cond) { return IsMet(cond) && !IsMet(layer["endCond"]); }
bool IsShown(const Value& layer) {
  // showCond can reveal a layer before needLevel lets the role in; without it, showing and
  // entering begin together.
  return IsOpen(layer, layer["showCond"] ? layer["showCond"] : layer["needLevel"]);
}

}  // namespace

// Keeps one BossField for each zone. The fields share the two server messages and differ by their
// zone number, their texts and their part of the config. What the realm reports goes to the
// fields, while entering and asking for bosses go out from here.
class AncientJDCC : public BaseProtocol {
  SINGLETON(AncientJDCC)
  void Init() override {
    BaseProtocol::Init();
    for (int zone = ZX; zone <= kZones; ++zone) fields_[zone] = New<BossField>(Describe(zone));
    // The lists are requested once the main role's data has arrived, one message for each zone.
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
      for (int zone = ZX; zone <= kZones; ++zone) SendProto(AncientJDCmd::kAskBosses, zone);
    });
  }

 private:
  static Value GetCfg(int zone) { return Cfg("ForbiddenAreaBossConfig")["alllist"][zone]; }

  BossField::Config Describe(int zone) {
    // Captures the zone by value and is itself copied into the callbacks, because they run long
    // after this method has returned.
    auto layer_of = [zone](int layer) { return GetCfg(zone)["allGrade"][layer]; };
    // The callbacks read the config and fields_[zone] when they are called. That matters for the
    // field: it is assigned only after this description has been returned and used to build it.
    return {.list = AncientJDCmd::kBosses,
            .update = AncientJDCmd::kBoss,
            .zone = zone,
            .layers = [zone] { return GetCfg(zone)["allGrade"]; },
            .shown =
                [](const BossField& field) {
                  BossField::Layers layers;
                  for (int layer = 1; layer <= field.GetCount(); ++layer)
                    if (IsShown(field.GetLayer(layer))) layers.push_back(layer);
                  return layers;
                },
            .missing = BossField::Missing::Alive,
            .can_enter = [layer_of](int layer,
                                    int) { return IsOpen(layer_of(layer), layer_of(layer)["needLevel"]); },
            .only_alive = false,
            .lack = [layer_of](int layer, int) { return GetLack(layer_of(layer)["needLevel"]); },
            .enter = [zone](int layer, int boss) { SendProto(AncientJDCmd::kEnter, zone, layer, boss); },
            .cond = [this, zone](int layer, int boss) { return GetCond(zone, layer, boss); },
            .notice =
                [this, zone](int layer, int boss) {
                  // The text takes the name, layer and boss in this order, such as 剑主25512, 1, 2.
                  return L(kInfo[zone].notice, {fields_[zone]->GetMonsterName(layer, boss), layer, boss});
                },
            .notifies = [zone](int, int) { return GameCondMgr::Instance->GetValue(kInfo[zone].cond); },
            .page = kInfo[zone].page,
            .panel = "AncientZXFB",
            .scenes = [zone] { return GetCfg(zone)["showScene"]; },
            .remind = kInfo[zone].remind,
            .about = [this, zone](int layer, int boss) { return GetTickets(GetPrice(zone, layer, boss)); },
            .shows_time = false};
  }

  // The item is the same for the whole zone, the count belongs to the boss. The local realm builds
  // its price from the same two config fields, so the shown price and the charged one must change
  // together.
  Value GetPrice(int zone, int layer, int boss) const {
    return {{"type", tagAwardType::qatEquipment},
            {"id", GetCfg(zone)["needItem"]},
            {"count", fields_[zone]->GetBoss(layer, boss)["needCount"]}};
  }
  static std::string GetTickets(const Value& price) {
    const int count = BagApi::GetItemNumInBagById(int(price["id"].Int()));
    // The colour depends on having at least one ticket in the bag.
    return L("AncientJD.Tip4", {price["id"], GlobalFunc::GetColorStr(count > 0), count});
  }
  static std::string GetLack(const Value& cond) {
    // The kind selects the text: a condition on formation 1 uses AncientJD.CondTip1, one on
    // rebirths AncientJD.CondTip0.
    return L("AncientJD.CondTip" + std::to_string(cond[1].Int()), {cond[2]});
  }
  std::string GetCond(int zone, int layer, int boss) const {
    const Value cond = GetCfg(zone)["allGrade"][layer]["needLevel"];
    // A required value of 0 asks for nothing, so its line is left out. Otherwise the text receives
    // the colour, the needed value, the reached one, and the needed one again.
    const std::string needs =
        cond[2].Int() ? L("AncientJD.Cond" + std::to_string(cond[1].Int()),
                          {GlobalFunc::GetColorStr(IsMet(cond)), cond[2], GetReached(cond), cond[2]}) +
                            "\n"
                      : "";
    return needs + BossField::GetPriceText(GetPrice(zone, layer, boss)) + "\n十倍爆率";
  }

  // One element more than there are zones, so that a zone's number is its index; element 0 stays
  // empty.
  Own<BossField> fields_[kZones + 1];
};

class AncientJDCtrl : public HandlersCtrl<AncientJDCtrl, AncientJDCC> {
  SINGLETON(AncientJDCtrl)
};
MODULE(AncientJDCtrl);

VIEW("AncientBattle#JD", SubTabView);

class AncientBasePage : public BossFieldPage {
  std::string FormatLeft(double seconds) const override {
    // Rounds up, so 0.4 seconds left still shows as 1 and zero appears only when the time is over.
    return TimeUtil::FormatSecond2HMS(std::ceil(seconds));
  }
};
// These names must match the pages in kInfo, which tie each page to the field of its zone.
VIEW("AncientBattle#JD#ZX AncientBattle#JD#JM AncientBattle#JD#CN AncientBattle#JD#LW", AncientBasePage);
// All zones share this panel; the scene the player stands in, matched against showScene, decides
// whose bosses it lists.
VIEW("AncientZXFB", BossFieldPanel);
