// Detaches nodes at the end of the run loop: for code that runs in a callback of the node.
#pragma once
#include <vector>

#include "core/object.h"

class XNode;

class NodeCleaner : public Object {
  SINGLETON(NodeCleaner)
  void Init() override;
  void AddNode(XNode* node);
  void Update(double now, double elapsed);

 private:
  std::vector<Weak<XNode>> node_list_;
};
