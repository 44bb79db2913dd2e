// Functions of the device and of the host program, called by name. This class implements a desktop; other
// platforms and tests override Answer.
#pragma once
#include <functional>
#include <map>
#include <string>

class PlatformBinder {
 public:
  virtual ~PlatformBinder() = default;
  using Callback = std::function<void(const std::string& text)>;

  // Returns "" if there is no answer. With a callback the answer is only passed to that, in a later frame.
  std::string JsonCall(const std::string& name, const std::string& a = "", const std::string& b = "",
                       Callback callback = nullptr);
  // Replaces the event's old function.
  void JsonBind(const std::string& event, Callback function) { bound_[event] = std::move(function); }
  // For the host: triggers an event in the next frame.
  void Trigger(const std::string& event, const std::string& text);

 protected:
  virtual std::string Answer(const std::string& name, const std::string& a, const std::string& b);
  // For a call with a callback. An SDK whose window stays open meanwhile overrides it, and calls `callback` much later, by Engine::Post.
  virtual void AnswerLater(const std::string& name, const std::string& a, const std::string& b,
                           Callback callback);

 private:
  std::map<std::string, Callback> bound_;
};
