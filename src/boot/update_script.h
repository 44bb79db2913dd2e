// The update script of the init reply: a signed text that names the next start-up task and the process values
// to set.
//
//   {"task": "asset_update", "set": {"force_fetch_version": true}}
//
// It travels as one Base64 text: the 64 bytes of its Ed25519 signature, then the JSON text that was signed.
// The setting "update_key" is the public key, Base64 of its 32 bytes.
#pragma once
#include <string_view>

#include "boot/loader_task.h"

// Returns the task and sets the values; null, with no value set, if anything is broken, unknown or not signed
// with the key.
Own<LoaderTask> ReadUpdateScript(std::string_view base64);
