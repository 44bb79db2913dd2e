/*
 * Checks a script from the outside in: length, signature, task name, then the values. Flags are
 * written and the task is created only after the last check. The two tables are the whole
 * vocabulary, so a new task or flag has to be entered there before a script can name it.
 */
#include "boot/update_script.h"

#include "boot/asset_update.h"
#include "boot/load_script.h"
#include "core/json.h"
#include "core/process.h"
#include "engine/base/log.h"
#include "engine/io/codec.h"

namespace {

const std::map<std::string, Own<LoaderTask> (*)()> kTasks{
    {"asset_update", []() -> Own<LoaderTask> { return New<AssetUpdate>(); }},
    {"load_script", []() -> Own<LoaderTask> { return New<LoadScript>(); }},
};
const std::map<std::string, bool*> kValues{
    {"force_fetch_version", &force_fetch_version},
    {"IS_LOW_RES", &IS_LOW_RES},
    {"IS_LOW_RES_ROLE", &IS_LOW_RES_ROLE},
};

Own<LoaderTask> Refuse(const char* why) {
  LogWarning("the update script is refused: " + std::string(why));
  return nullptr;
}

}  // namespace

Own<LoaderTask> ReadUpdateScript(std::string_view base64) {
  const size_t signature = 64;
  std::string signed_text = Base64Decode(base64).value_or("");
  std::string key = Base64Decode(SETTINGS["update_key"].View()).value_or("");
  // Exactly 64 bytes would be a signature without a text, so they are refused too.
  if (signed_text.size() <= signature) return Refuse("it is no signed text");
  std::string_view text = std::string_view(signed_text).substr(signature);
  if (!IsSignedBy(key, text, std::string_view(signed_text).substr(0, signature)))
    return Refuse("wrong signature");

  Value script = ReadJson(text);
  auto task = kTasks.find(script["task"].Str());
  if (task == kTasks.end()) return Refuse("unknown task");
  // One pass checks and a second one writes; in a single pass, a bad third entry would leave the
  // first two set.
  for (auto& [name, value] : script["set"].Pairs())
    if (!kValues.contains(name.Str()) || value.GetKind() != Value::Kind::Bool)
      return Refuse("unknown process value");
  for (auto& [name, value] : script["set"].Pairs()) *kValues.at(name.Str()) = bool(value);
  return task->second();
}
