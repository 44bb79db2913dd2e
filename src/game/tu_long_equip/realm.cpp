// Dragon slayers wear their pieces in slots of the equipment of gods, which answers for them.
#include "realm/answers.h"

static const Answers answers =
    Answers().News("TuLongEquipChoose", "param", {{"slot", 22}, {"page", "Role#RoleInfoList#TuLongEquip"}});
