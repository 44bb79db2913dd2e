/*
 * Holds nodes by weak references until Update detaches those that still exist. The list is emptied
 * first, so a node added meanwhile waits for the next run.
 */
#include "core/node_cleaner.h"

#include "core/runner.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/scene/node.h"

MODULE(NodeCleaner);

void NodeCleaner::Init() {
  Object::Init();
  Runner::Instance->AddRunObj(this, 16, "NodeCleaner");
}

void NodeCleaner::AddNode(XNode* node) { node_list_.push_back(node); }

void NodeCleaner::Update(double, double) {
  if (node_list_.empty()) return;
  for (Weak<XNode>& node : std::exchange(node_list_, {}))
    if (node) node->removeFromParent();
  if (Engine::Instance) Engine::Get<Pictures>().Tidy();
}
