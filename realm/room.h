// A request that came to nothing because the bag was full: HasRoom marks it, and the player reads so once it was answered.
#pragma once

struct LacksRoom {
  bool is_felt = false;
};
