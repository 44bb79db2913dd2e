// The renderer's other half: sends batches and texture pages to OpenGL ES 2. The context must be current.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/render/picture.h"
#include "engine/render/renderer.h"
#include "engine/render/viewport.h"

class Pages;

class Gpu {
 public:
  Gpu();  // throws when the context can't do it
  ~Gpu();
  Gpu(const Gpu&) = delete;
  Gpu& operator=(const Gpu&) = delete;

  void Submit(const Renderer& frame, Pages& pages, const Viewport& to);
  Image Read(const Viewport& from) const;  // what stands in the frame

 private:
  void Sync(Pages& pages);
  void Draw(const Batch& batch) const;

  uint32_t program_ = 0, vertices_ = 0, indices_ = 0;
  int place_ = 0, alpha_threshold_ = 0;
  std::vector<uint32_t> textures_;  // by page; 0: none
};
