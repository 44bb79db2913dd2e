// Global variables. A restart of the client resets them to the values below; only the caches survive it.
#pragma once
#include <string>

#include "core/status.h"
#include "core/value.h"

enum class Platform { Linux, Windows, Mac, Android, IPhone, IPad };

// --- time and device ---
// XCommon's clock at the start of this frame: work that is spread over frames measures its time from here.
inline double HIGH_TIME_NOW = 0;
inline double& NOW_TIME = Status::NowTime;  // the game clock, seconds
inline Platform PLATFORM = Platform::Linux;
inline bool IS_IOS_OR_ANDROID = false;
inline int STATUS_BAR_HEIGHT = 0;  // pixels
inline int STATUS_BAR_DIR = 0;     // the side it is on: 0 left, 1 right
inline float OLD_FRAME_W = 0, OLD_FRAME_H = 0;

// --- configuration ---
inline Value SETTINGS;          // settings of the deployment: endpoints, hosts, keys (data/settings.tbl)
inline Value GLOBAL_CONFIG;     // param_list, server_info, version_info, package_info, assets_info,
                                // local_config, share_data
inline std::string SPID;        // channel id
inline std::string OR_SPID;     // first channel id, if another has replaced it
inline std::string AGENT_PATH;  // folder of the channel adapter
inline int64_t Version = 0;     // of the installed assets

// --- flags ---
inline bool IS_AUDIT_VERSION = false;  // a build under review
inline bool IS_ON_CROSSSERVER = false;
inline bool IS_CHANGING_SERVER = false;
inline bool AUTO_ENTER = false;        // log in without questions: last server, last role
inline bool IS_BAN_UI_SYSTEM = false;  // every game condition is false
inline bool IS_LOW_RES = false, IS_LOW_RES_ROLE = false;
inline bool IS_PC_CLIENT = false, TEMP_PC_CLIENT = false, IS_QQ_CLIENT = false;
inline bool ALERT_ERROR = false;          // developers: errors are shown in a tip too
inline bool force_fetch_version = false;  // the asset update always asks for the version file
inline int CHARGE_SHOW_TYPE = 0, CHARGE_DIFFERENT_TYPE = 0;
inline bool ChongzhiUseToken = false;  // prices are in tokens, and so is the recharge

void ResetGlobals();

// Files are looked for where updates are installed, then in the package.
void InitSearchPath();

// Texts that survive a restart of the client, not the end of the process; one never set reads as "".
void SetCache(const std::string& key, const std::string& value);
std::string GetCache(const std::string& key);
void ForgetCaches();  // for tests: as in a new process

// Can be called anywhere; take effect between two frames.
void ReStart();  // deletes everything and builds it again
void EndGame();
