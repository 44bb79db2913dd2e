// Calls to the device and to the program around the client.
#pragma once
#include "core/fn.h"

namespace PlatformAdapter {

// Files; a missing or broken one reads as an empty table.
Value GetPackageInfo();  // {config = {agent_id, init_url}, vername, version}
Value GetAssetsInfo();   // of the installed assets: {version, file_list}
// The data folder belongs to another release. Each has an init endpoint of its own.
bool IsOfOtherRelease(const Value& local_config);
Value GetLocalConfig();
void SaveLocalConfig(Value config);  // from now on the data folder belongs to this release
Value GetShareDataFromFile();
void SaveShareDataToFile(const Value& data);
Value GetShareValueByKey(const std::string& key);
void SaveShareValue(const std::string& key, const Value& value);
std::string GetCachePath();
bool MoveFile(const std::string& from, const std::string& to);
bool RemoveFile(const std::string& path);

// Dialogs of the device: {title, message, positive, negative, cancelable}; the answer is "positive" for that
// button.
void OpenAlertDialog(const Value& fields, Fn<void(const std::string& answer)> callback);
void OpenExitDialog();

void OpenUrl(const std::string& url);
void CopyStrToClipboard(const std::string& text);
std::string JumpToWeiXin();
void DoQQClientAction(const std::string& action, const std::string& argument = "");

int GetNetState();           // 0 none, 1 mobile, 2 and more wifi
int64_t GetDeviceMemSize();  // bytes

// Both also set STATUS_BAR_DIR.
int GetStatusBarHeight();
int ReadStatusBar(const std::string& answer);  // the device's fields, joined by "_"
// A platform may call these back only once: set them again after each event.
void SetRotateCallBack(Fn<void(const std::string& side)> callback);
void SetRotateCallBackAndroid(Fn<void(const std::string& text)> callback);

}  // namespace PlatformAdapter
