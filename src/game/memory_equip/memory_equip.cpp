// Memory pieces, a page of the window "Active". They can be taken off, and a complete set gives attributes and a skill.
#include "feature.h"
#include "game/memory_equip/commands.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/role_page.h"
#include "ui/equip/suits_page.h"
#include "ui/equip/worn_list.h"
#include "ui/handlers.h"

// The worn pieces arrive as one message into list_, and everything else reads from there: the line
// asks for them by place, and the suit takes its level from them. Wearing and taking off only send
// a request, so list_ changes when the server answers and not before.
class MemoryEquipCC : public BaseProtocol {
  SINGLETON(MemoryEquipCC)
  void Init() override {
    BaseProtocol::Init();
    // The wear callback ignores the place and sends the series alone, because the server looks up
    // the item by it. Taking off sends the place instead.
    line_ = New<EquipLine>(
        EquipLine::Config{.kinds = ItemKinds::GetIsMemoryEquip,
                          .worn = [this](int place) { return list_[place]; },
                          .wear = [](int, const Series& item) { SendProto(MemoryEquipCmd::kWear, item); },
                          .off = [](int place) { SendProto(MemoryEquipCmd::kTakeOff, place); },
                          .name = &GetName,
                          .suits = {GetSuit()},
                          .page = "Active#MemoryEquip",
                          .choose = "MemoryEquipChoose",
                          .remind = "MemoryEquipDress"});
  }

 private:
  void RegisterAllProtocols() override {
    // The whole list is assigned anew, so nothing of the former one is kept.
    RegisterProtocol(MemoryEquipCmd::kAll, line_,
                     [this](const List<WornPiece>& worn) { list_ = ToWorn(worn); });
  }
  static std::string GetName(int place) { return Language("MemoryEquip")["Name"][place].Str(); }
  // The level callback captures this and reads list_ when called, so a Suit stays current after
  // later messages but must not outlive this object. The six slots have to agree with kPlaces at
  // the server.
  Suit GetSuit() const {
    return {
        .rows = [] { return Cfg("MemoryEquipCfg"); },
        .slots = {1, 2, 3, 4, 5, 6},
        .level = [this](int place) { return EquipLine::GetStage(list_[place]); },
        .name = [](int place, int) { return GetName(place); },
        .title = [](int grade) { return L("MemoryEquip.Suit", {Language("MemoryEquip")["Grade"][grade]}); },
        .skill =
            [](const Value& row, int grade) {
              return SuitRow::Skill{L("MemoryEquip.Skill"),
                                    L("MemoryEquip.SkillDesc", {row["rate"], row["percent"]}),
                                    ResPath::GetCommon2("suit_skill_2"), grade};
            },
        .greys = false};
  }

  // Indexed by place, from 1 to 6, without shifting.
  List<ItemPtr> list_;
  Own<EquipLine> line_;
};

class MemoryEquipCtrl : public HandlersCtrl<MemoryEquipCtrl, MemoryEquipCC> {
  SINGLETON(MemoryEquipCtrl)
};
MODULE(MemoryEquipCtrl);

class MemoryEquipPage : public WithSuits<RolePage> {
  void InitSkin() override { config_tab = {{"memory_equip_ui_cfg", 1}}; }
};
VIEW("Active#MemoryEquip", MemoryEquipPage);

VIEW("MemoryEquipChoose", ChooseEquipView);
