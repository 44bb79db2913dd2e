// Why a request was refused. HasRoom sets lacks_room, and the player is told after the answer. Notice sets is_told.
#pragma once

struct Refusal {
  bool lacks_room = false, is_told = false;
};
