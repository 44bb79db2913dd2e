/*
 * Moves a potion on the bar, blanks the client's copy with an empty message and enters again, to
 * check that the bar comes back from the local server.
 */
#include "game/misc/api.h"
#include "net/misc_commands.h"
#include "tests/game.h"

TEST(Misc, TheServerKeepsTheMedicineBar) {
  Game g{{"Misc2CC"}};
  Player& player = g.UseRealm();
  EXPECT_EQ(Misc2::GetMedicineByIndex(1), 270) << "new roles have potions on it";
  Misc2::SetOneShowMedicine(3, 270);
  g.Advance(0.5);
  g.Recv(MiscCmd::kMedicines, MiscCmd::Medicines());
  player.Enter();
  EXPECT_EQ(Misc2::GetMedicineByIndex(1), 0);
  EXPECT_EQ(Misc2::GetMedicineByIndex(3), 270);
}
