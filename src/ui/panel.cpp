/*
 * Finds the named nodes and places of a layout and works on them by name. N and Ph share Find,
 * which logs an unknown name, and return an empty node or place for it, so callers go on without a
 * check. PutAt adds widgets to the same list, which makes them available to N as well.
 */
#include "ui/panel.h"

#include <set>

#include "core/debug.h"
#include "core/live_objects.h"
#include "engine/engine.h"
#include "ui/rich_text/rich_text_util.h"

namespace {

// Faults logged so far. The text contains the panel's name, so the same missing name is logged
// once for each panel name.
struct Missing {
  std::set<std::string> told;
};

// Logs a missing name, but not before the panel has its nodes, or after it has released them.
template <class T>
const T* Find(const Panel& panel, const std::unordered_map<Name, T>& list, const std::string& name) {
  if (auto found = list.find(Name::Known(name)); found != list.end()) return &found->second;
  if (panel.node_t_list.empty()) return nullptr;
  std::string fault = panel.GetPanelName() + " has no " + name;
  if (Engine::Get<Missing>().told.insert(fault).second) ErrorLog(fault);
  return nullptr;
}

}  // namespace

Node Panel::N(const NodeName& name) const {
  const Node* node = Find(*this, node_t_list, name.Str());
  return node ? *node : Node();
}

bool Panel::Has(const NodeName& name) const { return node_t_list.contains(Name::Known(name.Str())); }

const Placeholder& Panel::Ph(const NodeName& name) const {
  // Static, because a reference to it is returned.
  static const Placeholder nowhere{};
  const Placeholder* place = Find(*this, ph_list, name.Str());
  return place ? *place : nowhere;
}

void Panel::Click(const NodeName& name, std::function<void()> call, std::optional<bool> press_scale,
                  double interval) {
  N(name).AddClickEventListener(Tie(std::move(call)), press_scale, interval);
}

void Panel::SetBtn(const NodeName& name, const Value& title, bool enabled, bool red_dot) {
  N(name).SetText(title).SetEnabled(enabled).SetRemindFlag(red_dot);
}

void Panel::PutAt(const NodeName& place, XNode* widget, int z) {
  const Placeholder& at = Ph(place);
  widget->setPosition(at.x, at.y);
  widget->setName(place.Str());
  // From now on N(place) gives the widget, in place of any node that had this name.
  node_t_list[place.Str()] = at.parent.Add(widget, z, z);
}

Node Panel::CreateCommonLink(const Value& text, float x, float y, Node parent, std::function<void()> click,
                             int z, float size) {
  Node link = parent.Add(RichTextUtil::CreateLinkText(text.Str(), size), z).SetPosition(x, y);
  return click ? link.AddClickEventListener(Tie(std::move(click))) : link;
}

// Unlike N, it doesn't log an unknown name.
Node Panel::OnGetUiNode(const std::string& name) {
  auto found = node_t_list.find(Name::Known(name));
  return found == node_t_list.end() ? Node() : found->second;
}

std::string Panel::GetPanelName() const { return GetClassName(*this); }
