// The device and the program around the client, asked by name. This class answers for a desktop; other
// platforms and tests override Answer.
#pragma once
#include <functional>
#include <map>
#include <string>

class PlatformBinder {
 public:
  virtual ~PlatformBinder() = default;
  using Callback = std::function<void(const std::string& text)>;

  // "" stands for no answer. With a callback the answer comes to it, in a later frame, and only there.
  std::string JsonCall(const std::string& name, const std::string& a = "", const std::string& b = "",
                       Callback callback = nullptr);
  // One function an event, a later one replaces it.
  void JsonBind(const std::string& event, Callback function) { bound_[event] = std::move(function); }
  // For the host: tells of an event in the next frame.
  void Tell(const std::string& event, const std::string& text);

 protected:
  virtual std::string Answer(const std::string& name, const std::string& a, const std::string& b);

 private:
  std::map<std::string, Callback> bound_;
};
