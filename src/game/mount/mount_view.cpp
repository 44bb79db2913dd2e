// What mounts there are, and their levels: as much as refining needs. Its page is the only one of their window.
#include "game/mount/api.h"
#include "game/mount/types.h"
#include "game/role/api.h"

class MountCtrl : public BaseController {
  SINGLETON(MountCtrl)

 public:
  int GetLv(int mount) const { return GetMountLevel(mount, RoleApi::GetRoleLevel()); }
  Value GetCfg(int mount) const { return Cfg("MountCfg")[mount]; }
};

VIEW("Mount", BigWindow);

PROVIDE(Mount::GetLv, MountCtrl::GetLv);
PROVIDE(Mount::GetCfg, MountCtrl::GetCfg);
