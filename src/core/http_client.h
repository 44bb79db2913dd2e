// HTTP for features. An answer does nothing if the owner of its callback is deleted by then.
#pragma once
#include <string>

#include "core/fn.h"

namespace HttpClient {

// A GET, or a POST when there is a body. The answer's size is below 0 when it failed.
void Request(const std::string& url, const std::string& body = "",
             Fn<void(const std::string& body, int64_t size)> callback = {});

// The callback comes exactly once, with a size below 0 for a failure, unless the download is cancelled
// before.
using FileCallback = Fn<void(const std::string& url, const std::string& path, int64_t size)>;
int Download(const std::string& url, const std::string& path, FileCallback callback,
             int64_t most = 0);  // bytes; 0: the usual limit
void CancelDownload(int& download);
bool Upload(const std::string& url, const std::string& path,
            FileCallback callback);  // false: the file is missing or empty

}  // namespace HttpClient
