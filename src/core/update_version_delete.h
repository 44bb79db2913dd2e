// Takes rows above a limit out of configuration tables, so that one build can hold more than it offers. The
// rules are rows of delete_cfg_list in "version_level_auto" of Config:
//
//   {cfg_name = "WingCfg.levels", param_name = "stage", param_min_value = 12}
#pragma once

namespace UpdateVersionDelete {
void FilterDelete();
}
