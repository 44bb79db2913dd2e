/*
 * Draws a finished frame with OpenGL ES 2. Submit brings the textures up to date through Sync,
 * clears the frame, sends all vertices in one buffer and then draws batch by batch, each with the
 * program that Use picks for its pages, glow and masks. Nested masks are counted in the stencil
 * buffer. The constructor sets up blending and leaves both buffers bound; later calls rely on that
 * state.
 */
#include "engine/render/gpu.h"

#include <GLES2/gl2.h>

#include <cstddef>
#include <stdexcept>
#include <string>

#include "engine/render/driver_memory.h"
#include "engine/render/pages.h"

namespace {

// The numbers 1 and 3 that `kind.y` is compared with match DrawMode::Grey and DrawMode::Review, so
// that enum's order matters here. The colour is multiplied with its alpha because the pages are
// premultiplied too.
const char* const kVertexShader = R"(
attribute vec2 at;
attribute vec2 uv;
attribute vec4 color;
attribute vec2 kind;  // slot of the page, drawing mode
uniform vec4 place;   // scale and offset into the frame
varying vec2 on_page;
varying vec4 tint;
varying vec3 slot_and_look;  // which page; how grey and how blue it is
void main() {
  gl_Position = vec4(at * place.xy + place.zw, 0.0, 1.0);
  on_page = uv;
  tint = vec4(color.rgb * color.a, color.a);
  slot_and_look = vec3(kind.x, kind.y == 1.0, kind.y == 3.0);
})";

// Pages and colours are premultiplied with their alpha. Some GPUs execute all branches, and so read each
// texture that is named for every pixel. So there are programs for 1 to 4 and for 8 pages, with and without
// glow and masks.
const char* const kFragmentShader = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D pages[PAGES];
uniform float alpha_threshold;
varying vec2 on_page;
varying vec4 tint;
varying vec3 slot_and_look;
vec4 look(vec2 uv) {
  float slot = slot_and_look.x;
  vec4 c = vec4(1.0);
  if (slot < 0.5) c = texture2D(pages[0], uv);
#if PAGES > 1
  else if (slot < 1.5) c = texture2D(pages[1], uv);
#endif
#if PAGES > 2
  else if (slot < 2.5) c = texture2D(pages[2], uv);
#endif
#if PAGES > 3
  else if (slot < 3.5) c = texture2D(pages[3], uv);
#endif
#if PAGES > 4
  else if (slot < 4.5) c = texture2D(pages[4], uv);
  else if (slot < 5.5) c = texture2D(pages[5], uv);
  else if (slot < 6.5) c = texture2D(pages[6], uv);
  else if (slot < 7.5) c = texture2D(pages[7], uv);
#endif
  return c;
}
void main() {
  vec4 c = look(on_page);
#if GLOWS
  const vec2 pixel = vec2(0.0005);
  float around = look(on_page + pixel).a + look(on_page - pixel).a +
                 look(on_page + vec2(pixel.x, -pixel.y)).a + look(on_page + vec2(-pixel.x, pixel.y)).a;
  float glow = around * (1.0 - c.a) * 0.6;
  c += vec4(glow, glow, 0.0, glow);
#endif
  c *= tint;
  c = mix(c, vec4(vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), c.a), slot_and_look.y);
  c *= mix(vec4(1.0), vec4(0.81, 0.81, 1.44, 0.9), slot_and_look.z);
#if MASKS
  if (c.a <= alpha_threshold) discard;
#endif
  gl_FragColor = vec4(min(c.rgb, c.a), c.a);
})";

// Returns the shader's id, or throws with the driver's message, cut to what fits into the buffer.
uint32_t Compile(GLenum kind, const std::string& source) {
  uint32_t shader = glCreateShader(kind);
  const char* text = source.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  int compiled = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  if (compiled) return shader;
  char log[1000] = "";
  glGetShaderInfoLog(shader, sizeof log, nullptr, log);
  throw std::runtime_error(std::string("shader: ") + log);
}

// The order must match `names` in Program's constructor, which binds each name to its index.
enum Attribute { kAt, kUv, kColor, kKind };

}  // namespace

Gpu::Program::Program(int pages, bool glows, bool masks) {
  // These lines precede the shader's source, so its #if parts and the size of `pages` are fixed
  // when it is compiled.
  const std::string settings = "#define PAGES " + std::to_string(pages) + "\n#define GLOWS " +
                               std::to_string(glows) + "\n#define MASKS " + std::to_string(masks) + "\n";
  id = glCreateProgram();
  for (uint32_t shader :
       {Compile(GL_VERTEX_SHADER, kVertexShader), Compile(GL_FRAGMENT_SHADER, settings + kFragmentShader)}) {
    glAttachShader(id, shader);
    glDeleteShader(shader);  // takes effect with the program's end
  }
  const char* const names[] = {"at", "uv", "color", "kind"};
  // Locations take effect only in the linking that follows. Being equal in all programs, they let
  // Draw set attributes without asking which program is in use.
  for (int i = 0; i < 4; ++i) glBindAttribLocation(id, i, names[i]);
  glLinkProgram(id);
  int linked = 0;
  glGetProgramiv(id, GL_LINK_STATUS, &linked);
  if (!linked) throw std::runtime_error("the shaders don't fit together");
  // glUniform1iv below writes to the program in use.
  glUseProgram(id);
  place = glGetUniformLocation(id, "place");
  // GL may drop this uniform from a program without masks; the location is then -1, which
  // glUniform1f ignores.
  alpha_threshold = glGetUniformLocation(id, "alpha_threshold");
  const int slots[] = {0, 1, 2, 3, 4, 5, 6, 7};
  // Entry i of `pages` reads texture unit i, to which Submit binds the batch's page i.
  glUniform1iv(glGetUniformLocation(id, "pages"), pages, slots);
}

// The program for a batch, made when it is first needed.
const Gpu::Program& Gpu::Use(const Batch& batch) {
  // 5 pages use the program for 8, and a batch without pages that for 1, as the shader's array
  // can't be empty.
  const int pages = batch.page_count > 4 ? Batch::kPages : std::max<int>(batch.page_count, 1);
  const bool masks = batch.effect != Batch::Show;
  // 3 pages with masks and glow give 3 * 4 + 2 + 1 = 15.
  auto& program = programs_[pages * 4 + masks * 2 + batch.glows];
  if (!program) {
    program = std::make_unique<Program>(pages, batch.glows, masks);
    has_compiled_ = true;
  }
  glUseProgram(program->id);
  return *program;
}

Gpu::Gpu() {
  DriverMemory unchecked;
  // Fails now rather than in the first frame. These are needed in each game, and the compiler would take 10 ms to start again.
  for (uint8_t pages : {1, 2, 3}) Use({.page_count = pages});
  Use({.effect = Batch::CountUp});
  std::vector<uint16_t> indices;
  // Indices of 16 bits reach 65536 vertices, which are 16384 quads of two triangles each. The
  // second quad gets 4, 5, 6, 4, 6, 7. The buffer never changes, as every batch counts its
  // vertices from 0.
  for (int quad = 0; quad < 65536; quad += 4)
    for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(uint16_t(quad + corner));
  glGenBuffers(1, &indices_);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
  glGenBuffers(1, &vertices_);
  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
  for (int i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
  glEnable(GL_BLEND);
  // For premultiplied colours: the source is added as it is, and what lies below is dimmed by the
  // source's alpha.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
}

Gpu::~Gpu() {
  for (const Texture& texture : textures_) glDeleteTextures(1, &texture.id);  // 0 is none
  glDeleteBuffers(1, &vertices_);
  glDeleteBuffers(1, &indices_);
  for (auto& program : programs_)
    if (program) glDeleteProgram(program->id);
}

bool Gpu::IsSoftware() {
  // glGetString returns null on an error.
  const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return name && std::string_view(name).starts_with("llvmpipe");
}

void Gpu::Sync(Pages& pages) {
  textures_.resize(pages.Count());
  for (size_t i = 0; i < textures_.size(); ++i) {
    Texture& texture = textures_[i];
    // A page that was given up or reused with another size loses its texture here; the loop below
    // makes a new one at its first upload.
    if (texture.width == pages.GetWidth(i) && texture.height == pages.GetHeight(i)) continue;
    glDeleteTextures(1, &texture.id);
    texture = {};
  }
  for (const auto& [slot, pixels] : pages.uploads) {
    Texture& texture = textures_[slot.page];
    if (texture.id) {
      glBindTexture(GL_TEXTURE_2D, texture.id);
    } else {
      texture = {0, pages.GetWidth(slot.page), pages.GetHeight(slot.page)};
      glGenTextures(1, &texture.id);
      glBindTexture(GL_TEXTURE_2D, texture.id);
      // Allocates without pixels: only the slots that are uploaded have defined content.
      glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, texture.width, texture.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                   nullptr);
      // The default filter needs mipmaps, which these textures don't have, and they couldn't be
      // sampled with it. ES 2 also demands clamping for sizes that aren't powers of two.
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, slot.x, slot.y, slot.width, slot.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    pixels.data());
  }
  // Otherwise the same pixels would be sent again in the next frame.
  pages.uploads.clear();
}

void Gpu::Submit(const Renderer& frame, Pages& pages, const Viewport& to) {
  DriverMemory unchecked;
  // Use may still compile a program further down; the flag is then set again and the compiler is
  // released in the next frame.
  if (std::exchange(has_compiled_, false)) glReleaseShaderCompiler();  // it keeps 6 MB
  glActiveTexture(GL_TEXTURE0);
  Sync(pages);
  glViewport(0, 0, int(to.frame.width), int(to.frame.height));
  // glClear obeys the colour mask, the stencil mask and the scissor. The previous frame may have
  // ended with a mask batch, which switches colours off, and it left the scissor on.
  glColorMask(true, true, true, true);
  glStencilMask(0xFF);
  glDisable(GL_SCISSOR_TEST);
  glClearColor(0, 0, 0, 1);
  glClearStencil(0);
  glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
  glEnable(GL_SCISSOR_TEST);  // nothing shows beside the view
  // The 0.01 absorbs rounding errors: 1080.004 pixels give 1080 rather than 1081.
  glScissor(int(to.corner.x), int(to.corner.y), int(std::ceil(to.view.width * to.pixels - 0.01f)),
            int(std::ceil(to.view.height * to.pixels - 0.01f)));
  const auto& vertices = frame.GetVertices();
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(),
               GL_STREAM_DRAW);
  for (const Batch& batch : frame.GetBatches()) {
    for (int slot = 0; slot < batch.page_count; ++slot) {
      glActiveTexture(GL_TEXTURE0 + slot);
      glBindTexture(GL_TEXTURE_2D, textures_[batch.pages[slot]].id);
    }
    const Program& program = Use(batch);
    // Maps the world to GL's range of -1 to 1. With a frame 1920 wide, 1.5 pixels per unit and the
    // corner at 0, x = 640 gives 640 * 3 / 1920 - 1 = 0, the middle.
    glUniform4f(program.place, 2 * to.pixels / to.frame.width, 2 * to.pixels / to.frame.height,
                2 * to.corner.x / to.frame.width - 1, 2 * to.corner.y / to.frame.height - 1);
    glUniform1f(program.alpha_threshold, batch.alpha_threshold);
    Draw(batch);
  }
}

void Gpu::Draw(const Batch& batch) const {
  const bool shows = batch.effect == Batch::Show;
  // Batches that change the stencil must not be visible themselves.
  glColorMask(shows, shows, shows, shows);
  if (shows && batch.level == 0) {
    glDisable(GL_STENCIL_TEST);
  } else {
    glEnable(GL_STENCIL_TEST);
    // Only pixels whose count equals the batch's level are touched. A CountUp at level 1 raises
    // them to 2, so a batch of level 2 shows just there. Overlapping quads of one mask count once,
    // since a raised pixel no longer matches.
    glStencilFunc(GL_EQUAL, batch.level, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, shows ? GL_KEEP : batch.effect == Batch::CountUp ? GL_INCR : GL_DECR);
  }

  // ES 2 can't add a base to the indices, so the attributes start at the batch's first vertex
  // instead. A batch may thus have up to 65536 vertices, wherever it lies in the buffer.
  const size_t start = batch.first * sizeof(Vertex);
  auto attribute = [&](int index, int size, GLenum type, bool normalized, size_t offset) {
    glVertexAttribPointer(index, size, type, normalized, sizeof(Vertex),
                          reinterpret_cast<void*>(start + offset));
  };
  attribute(kAt, 2, GL_FLOAT, false, offsetof(Vertex, at));
  attribute(kUv, 2, GL_FLOAT, false, offsetof(Vertex, uv));
  attribute(kColor, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
  // Reads two bytes, the slot and the one after it. They aren't normalized, as the shader compares
  // them with whole numbers, while the colour's bytes become 0 to 1.
  attribute(kKind, 2, GL_UNSIGNED_BYTE, false, offsetof(Vertex, slot));
  // 12 vertices are 3 quads, and so 18 indices.
  glDrawElements(GL_TRIANGLES, int(batch.count / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
}

// Call it after Submit and before the buffers are swapped, as the content is undefined afterwards.
Image Gpu::Read(const Viewport& from) const {
  const int width = int(from.frame.width), height = int(from.frame.height);
  const size_t row = size_t(width) * 4;
  Image image{width, height, std::vector<uint8_t>(row * height)};
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  // With 5 rows it swaps 0 with 4 and 1 with 3; the middle one stays.
  for (int y = 0; y < height / 2; ++y)  // the lowest row comes first
    std::swap_ranges(&image.pixels[y * row], &image.pixels[y * row] + row,
                     &image.pixels[(height - 1 - y) * row]);
  return image;
}
