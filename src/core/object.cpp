/*
 * Carries objects from Init to the freeing of their memory. Each scope of an object has a Life,
 * which Tie puts into callbacks, and ending the scope deletes its children and marks that Life as
 * over. DeleteMe runs Delete, ends the scopes from the innermost outwards and queues the object
 * for FreeDeleted. Calls that end a timer, count-down or binding check first that its singleton
 * still exists, as objects may outlive it.
 */
#include "core/object.h"

#include <cxxabi.h>

#include <unordered_set>

#include "core/count_down.h"
#include "core/debug.h"
#include "core/event_system.h"
#include "core/live_objects.h"
#include "core/timer_quest.h"

namespace {

std::vector<Object*>& Deleted() {
  static std::vector<Object*> list;
  return list;
}
std::unordered_set<const Object*>& Live() {
  static auto& live = *new std::unordered_set<const Object*>;  // static objects may end later
  return live;
}

std::unordered_map<std::string, Module::Maker>& Modules() {
  static std::unordered_map<std::string, Module::Maker> modules;
  return modules;
}

}  // namespace

// Runs while static objects are constructed, in no fixed order between source files; the map
// inside Modules() exists from its first use.
Module::Module(const char* name, Maker make) { Modules()[name] = make; }

Module::Maker Module::Find(const std::string& name) {
  auto found = Modules().find(name);
  return found == Modules().end() ? nullptr : found->second;
}

// True lets New make the object and point Instance at it; false makes New return an empty Own.
bool detail::AllowSecond(const char* name, SecondInstance rule) {
  if (rule == SecondInstance::Error)
    throw ScriptError("[" + std::string(name) + "] attempt to create singleton twice!");
  ErrorLog("[" + std::string(name) + "]:Attempt to create singleton twice!");
  return rule == SecondInstance::TakesOver;
}

Object::Object() {
  Live().insert(this);
  scopes_.push_back(Make<Life>());
}

Object::~Object() { Live().erase(this); }

void Object::RunInit() {
  Init();
  // The exception leaves New, whose Own then deletes the half-initialised object.
  if (!(flags_ & kInit)) throw ScriptError("an Init() does not call its base");
}

void Object::ForChildren(const std::function<void(Object& child)>& call) const {
  // Walks a copy, as the call may change the list, and tests each child twice, as the walk through
  // its own children may delete it. Descendants come before their parent.
  for (const Child& child : std::vector(children_)) {
    if (child.object) child.object->ForChildren(call);
    if (child.object) call(*child.object);
  }
}

void Object::Adopt(Object* child) {
  // Children that ended by themselves leave empty entries, which are dropped here.
  std::erase_if(children_, [](const Child& old) { return !old.object; });
  // The scope is 1 for a child of the object's own life and 2 for one made after OpenScope, which
  // CloseScope then ends.
  children_.push_back({child, scopes_.size()});
}

void Object::OpenScope() { scopes_.push_back(Make<Life>()); }

void Object::CloseScope() {
  // The first scope is the object's own life, which DeleteMe alone ends.
  if (scopes_.size() > 1) EndScope();
}

void Object::EndScope() {
  // Newest first. The list is read anew each time, as deleting a child may change it.
  while (!children_.empty() && children_.back().scope >= scopes_.size()) {
    Weak<Object> child = children_.back().object;
    children_.pop_back();
    if (child) child->DeleteMe();
  }
  scopes_.back()->over = true;
  // The first Life stays in the list though it is over, so that Tie still finds one, and its
  // callback belongs to an ended life.
  if (scopes_.size() > 1) scopes_.pop_back();
}

void Object::DeleteMe() {
  if (deleting_) return;
  deleting_ = true;
  Guard([this] {
    Delete();
    if (!(flags_ & kDeleted)) throw ScriptError("a Delete() does not call its base");
  });
  while (scopes_.size() > 1) EndScope();
  EndScope();
  event_list_ = nullptr;
  if (leave_instance_) leave_instance_(this);
  Forget();
  Deleted().push_back(this);
}

void Object::FreeDeleted() {
  while (!Deleted().empty()) {
    // A destructor can end further objects through an Own member, so the list is taken out before
    // the walk and looked at again after it.
    auto list = std::exchange(Deleted(), {});
    for (Object* object : list) delete object;
  }
}

size_t Object::LiveCount() { return Live().size(); }

std::string GetClassName(const Object& object) {
  const char* mangled = typeid(object).name();
  // The demangler returns memory from malloc, or null if it fails, and then the raw name is used.
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(mangled, nullptr, nullptr, nullptr), &std::free);
  return name ? name.get() : mangled;
}

std::map<std::string, int> CountLiveObjects() {
  std::map<std::string, int> counts;
  for (const Object* object : Live()) ++counts[GetClassName(*object)];
  return counts;
}

// --- time ---

int Object::AddDelayTimer(std::function<void()> call, double delay) {
  return TimerQuest::Instance->AddDelayTimer(Tie(std::move(call)), delay);
}
int Object::AddTimesTimer(std::function<void()> call, double interval, int times) {
  return TimerQuest::Instance->AddTimesTimer(Tie(std::move(call)), interval, times);
}
int Object::AddRunQuest(std::function<void()> call, double interval) {
  return TimerQuest::Instance->AddRunQuest(Tie(std::move(call)), interval);
}
void Object::CancelQuest(int& timer) {
  if (TimerQuest::Instance) TimerQuest::Instance->CancelQuest(timer);
  timer = 0;
}
void Object::EndQuest(int& timer) {
  // The variable is 0 before the call runs, so that the call can store a new timer in it.
  if (TimerQuest::Instance) TimerQuest::Instance->EndQuest(std::exchange(timer, 0));
}
int Object::AddCountDown(double total, double interval, std::function<void(double, double)> call) {
  return CountDown::Instance->AddCountDown(total, interval, Tie(std::move(call)));
}
void Object::RemoveCountDown(int& count_down) {
  if (CountDown::Instance) CountDown::Instance->RemoveCountDown(count_down);
  count_down = 0;
}

// --- events ---

EventHandle Object::BindCall(EventId event, AnyCall call) {
  return EventSystem::Instance->Bind(event, Tie(std::move(call.call)));
}
void Object::UnBind(EventHandle& handle) {
  if (EventSystem::Instance) EventSystem::Instance->UnBind(handle);
  handle = {};
}
void Object::FireArgs(EventId event, Args arguments, bool next_frame) {
  if (next_frame)
    EventSystem::Instance->FireNextFrame(event, std::move(arguments));
  else
    EventSystem::Instance->Fire(event, arguments);
}

void Object::DispatchArgs(EventId event, const Args& arguments) {
  if (!event) throw ScriptError("Try to dispatch a nil event_name");
  if (event_list_)
    if (auto found = event_list_->find(event); found != event_list_->end()) found->second.Fire(arguments);
  if (EventSystem::Instance) EventSystem::Instance->Fire(event, arguments);
}
EventHandle Object::BindTo(Object* source, EventId event, AnyCall call) {
  if (!event) throw ScriptError("Try to bind to a nil event_name");
  if (!source || source->deleting_) return {};
  if (!source->event_list_) source->event_list_ = std::make_unique<std::unordered_map<EventId, EventCalls>>();
  // Stored with the source but tied to this object, so the end of either one stops the calls.
  return source->event_list_->try_emplace(event, event).first->second.Bind(Tie(std::move(call.call)));
}

// --- objects as values ---

Value Box(Object* object) { return object ? Value(std::make_shared<Weak<Object>>(object)) : Value(); }

Object* detail::UnboxObject(const Value& value) {
  auto weak = value.As<Weak<Object>>();
  return weak ? weak->get() : nullptr;
}
