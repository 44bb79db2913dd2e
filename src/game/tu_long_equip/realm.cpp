// An example for pictures. The server handles these pieces with the equipment of gods.
#include "realm/answers.h"

static const Answers answers =
    Answers().Sample("TuLongEquipChoose", "param", {{"slot", 22}, {"page", "Role#RoleInfoList#TuLongEquip"}});
