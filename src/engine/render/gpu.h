// Sends the renderer's batches and texture pages to OpenGL ES 2. The context must be current.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/render/picture.h"
#include "engine/render/renderer.h"
#include "engine/render/viewport.h"

class Pages;

class Gpu {
 public:
  Gpu();  // throws if the shaders can't be compiled
  ~Gpu();
  Gpu(const Gpu&) = delete;
  Gpu& operator=(const Gpu&) = delete;

  // There is no graphics card: the processor draws, and reads all pages of a batch for each pixel.
  static bool IsSoftware();
  void Submit(const Renderer& frame, Pages& pages, const Viewport& to);
  Image Read(const Viewport& from) const;  // the frame's pixels

 private:
  struct Program {
    Program(int pages, bool glows, bool masks);
    uint32_t id;
    int place, alpha_threshold;
  };
  const Program& Use(const Batch& batch);
  void Sync(Pages& pages);
  void Draw(const Batch& batch) const;

  std::unique_ptr<Program> programs_[4 * Batch::kPages + 4];  // by pages, masks and glow
  bool has_compiled_ = false;                                 // since the last frame
  uint32_t vertices_ = 0, indices_ = 0;
  struct Texture {
    uint32_t id = 0;  // 0: none
    int width = 0, height = 0;
  };
  std::vector<Texture> textures_;  // by page
};
