// What the whole process shares, by its plain name. All of it is back at the values below when the client
// restarts; only the caches survive that.
#pragma once
#include <string>

#include "core/status.h"
#include "core/value.h"

enum class Platform { Linux, Windows, Mac, Android, IPhone, IPad };

// --- time and device ---
inline double HIGH_TIME_NOW =
    0;  // XCommon's clock at the start of this frame: what is sliced by time counts from it
inline double& NOW_TIME = Status::NowTime;  // the game clock, seconds
inline Platform PLATFORM = Platform::Linux;
inline bool IS_IOS_OR_ANDROID = false;
inline int STATUS_BAR_HEIGHT = 0;  // pixels
inline int STATUS_BAR_DIR = 0;     // the side it is on, 0 or 1
inline float OLD_FRAME_W = 0, OLD_FRAME_H = 0;

// --- configuration ---
inline Value SETTINGS;       // what differs between deployments: endpoints, hosts, keys (data/settings.tbl)
inline Value GLOBAL_CONFIG;  // param_list, server_info, version_info, package_info, assets_info,
                             // local_config, share_data
inline std::string SPID;     // channel id
inline std::string OR_SPID;  // the one that the client started with, once another took its place
inline std::string AGENT_PATH;  // folder of the channel adapter
inline int64_t Version = 0;     // of the installed assets

// --- flags ---
inline bool IS_AUDIT_VERSION = false;  // a build under review
inline bool IS_ON_CROSSSERVER = false;
inline bool IS_CHANGING_SERVER = false;
inline bool AUTO_ENTER = false;        // the login asks nobody: the last server, the last role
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

// Asked for anywhere, carried out between two frames.
void ReStart();  // everything is torn down and built again
void EndGame();
