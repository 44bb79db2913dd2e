/*
 * Records ports as they are constructed and, separately, those called while nothing provides them.
 */
#include "core/port.h"

#include "core/debug.h"

namespace {
// A function's static is built on first use, so ports in any source file can register during
// static initialization.
std::vector<PortBase*>& Ports() {
  static std::vector<PortBase*> ports;
  return ports;
}
std::vector<PortBase*> asked;
}  // namespace

PortBase::PortBase(const char* name) : name_(name) { Ports().push_back(this); }

const std::vector<PortBase*>& PortBase::All() { return Ports(); }

std::vector<std::string> PortBase::GetUnanswered() {
  std::vector<std::string> names;
  for (PortBase* port : asked) names.push_back(port->name_);
  return names;
}

void PortBase::ForgetUnanswered() {
  for (PortBase* port : asked) port->asked_ = false;
  asked.clear();
}

void PortBase::NoteUnanswered() {
  if (std::exchange(asked_, true)) return;
  asked.push_back(this);
}
