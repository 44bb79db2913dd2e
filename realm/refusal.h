// Why a request came to nothing: HasRoom marks that the bag was full, which the player reads once it was answered, and Notice that it
// has read something.
#pragma once

struct Refusal {
  bool lacks_room = false, is_told = false;
};
