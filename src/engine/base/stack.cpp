#include "engine/base/stack.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <exception>

namespace {

struct Stack {
  void* frames[40];
  int count = 0;
};
thread_local Stack thrown;

// Takes no memory from the heap, which may be broken after a crash. Returns the length of the text.
size_t Write(const Stack& stack, int first, char* text, size_t size) {
  size_t length = 0;
  for (int i = first; i < stack.count && length + 100 < size; ++i) {
    Dl_info file;
    if (!dladdr(stack.frames[i], &file)) continue;
    const char* name = std::strrchr(file.dli_fname, '/');
    // Frames hold the place after their call, which may belong to the next line.
    length += size_t(std::snprintf(text + length, 100, " %.60s+0x%zx", name ? name + 1 : file.dli_fname,
                                   size_t(stack.frames[i]) - size_t(file.dli_fbase) - 1));
  }
  return length;
}

std::string crash_path;
const int64_t* crash_version;

void OnCrash(int signal) {
  alarm(5);  // ends the client if this gets stuck
  Stack stack;
  stack.count = backtrace(stack.frames, int(std::size(stack.frames)));
  char text[4000];
  size_t length = size_t(std::snprintf(text, 100, "[CRASH] signal %d, version %lld, at", signal,
                                       static_cast<long long>(*crash_version)));
  constexpr int kFault = 2;  // the frames before it are of this function and of the system
  stack.frames[kFault] = static_cast<char*>(stack.frames[kFault]) + 1;  // it is no call
  length += Write(stack, kFault, text + length, sizeof(text) - length - 1);
  text[length++] = '\n';
  for (int file : {STDERR_FILENO, open(crash_path.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600)})
    [[maybe_unused]] const ssize_t written = write(file, text, length);
  raise(signal);  // ends the client as without this handler
}

}  // namespace

// Replaces the function that throws: once an exception is caught, nothing tells any more where it came from.
[[noreturn]] void Throw(void* object, void* type, void (*destroy)(void*)) asm("__cxa_throw");
void Throw(void* object, void* type, void (*destroy)(void*)) {
  thrown.count = backtrace(thrown.frames, int(std::size(thrown.frames)));
  static const auto next = reinterpret_cast<decltype(&Throw)>(dlsym(RTLD_NEXT, "__cxa_throw"));
  next(object, type, destroy);
  __builtin_unreachable();
}

std::string StackOfError() {
  char text[4000];
  return std::current_exception() ? std::string(text, Write(thrown, 1, text, sizeof(text))) : "";
}

void KeepCrashes(const std::string& path, const int64_t& version) {
  struct sigaction action = {};
  sigaction(SIGSEGV, nullptr, &action);
  if (action.sa_handler != SIG_DFL) return;  // the sanitizers report more
  crash_path = path;
  crash_version = &version;
  backtrace(thrown.frames, 1);  // the first call loads a library
  static char stack[64 << 10];  // an endless recursion leaves no room on the usual one
  const stack_t other{.ss_sp = stack, .ss_flags = 0, .ss_size = sizeof(stack)};
  sigaltstack(&other, nullptr);
  action.sa_handler = &OnCrash;
  action.sa_flags = int(SA_ONSTACK | SA_RESETHAND);
  for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
}
