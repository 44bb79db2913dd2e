// An example for pictures. The server handles these pieces with the equipment of gods.
#include "realm/answers.h"

static const Answers answers =
    Answers().News("TuLongEquipChoose", "param", {{"slot", 22}, {"page", "Role#RoleInfoList#TuLongEquip"}});
