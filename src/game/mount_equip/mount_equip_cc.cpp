/*
 * Keeps the worn pieces as the server last told them, and feeds them to a line that shows them and
 * another that offers what can be made or raised. Requests change nothing here: the list is
 * replaced when `kAll` arrives. Both lines must exist by then, as its handler calls them.
 */
#include "game/mount_equip/mount_equip_cc.h"

#include "game/mount/api.h"
#include "ui/equip/recipe_chain.h"
#include "ui/equip/worn_list.h"

using namespace MountEquip;

namespace {

// Mount equipment is made at its place and never put on from the bag, so this line only shows it.
struct SaddleLine : EquipLine {
  using EquipLine::EquipLine;
  void Press(int slot) override {
    GetWorn(slot) ? EquipLine::Press(slot) : OpenFlushByDef("MountEquip", 0, "param", {{"slot", slot}});
  }
};

}  // namespace

void MountEquipCC::RegisterAllProtocols() {
  RegisterProtocol(MountEquipCmd::kAll, [this](const List<WornPiece>& worn) {
    list_ = ToWorn(worn);
    // The lines read `list_`, so it is replaced before they hear of the change.
    line_->OnChange();
    ups_->OnChange();
    // Without a param the window only checks whether its piece is still there.
    FlushOpenByDef("MountSplit");
  });
}

void MountEquipCC::Init() {
  BaseProtocol::Init();
  line_ = New<SaddleLine>(EquipLine::Config{.kinds = ItemKinds::GetIsMountEquip,
                                            .worn = ON(GetVo),
                                            .whose = EquipTip::FROM_NORMAL,
                                            .name = &GetName,
                                            .page = "Mount#Saddle"});
  ups_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = CountSlots(),
                          .next = ON(GetNext),
                          .send = [](const Upgrade& up, bool) { SendProto(MountEquipCmd::kMake, up.slot); },
                          .name = &GetName,
                          .views = {"Mount#Saddle", "MountEquip"},
                          .remind = "MountSaddle"});
}

// Higher grades count too: pieces of grades 3, 2 and 2 give three for grade 2, but one for grade
// 3.
int MountEquipCC::CountOf(int mount, int grade) const {
  int count = 0;
  for (int place = 1; place <= kPlaces; ++place)
    count += EquipLine::GetStage(list_[SlotOf(mount, place)]) >= grade;
  return count;
}

// Slot 8 is place 2 of mount 2, so that mount's level decides whether anything is offered.
std::vector<Upgrade> MountEquipCC::GetNext(int slot) const {
  if (Mount::GetLv(MountOf(slot)) <= 0) return {};
  return RecipeChain{.recipes = GetCfg()["recipes"][PlaceOf(slot)], .slot = slot, .worn = list_[slot]}
      .GetNext();
}
