/*
 * Opens fonts with FreeType, and measures and draws their glyphs, keeping the results. A character
 * that a font lacks is passed on to its spare, a system font. Fonts belongs to one thread and
 * finds fonts by path, then by file; drawn glyphs become pictures, and are all forgotten once
 * their pixels exceed a limit. Other threads use PainterFont, which has its own library and faces
 * behind a lock and learns from Fonts which file belongs to a path.
 */
#include "engine/text/fonts.h"

#include <fcntl.h>
#include <ft2build.h>
#include <unistd.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/pictures.h"

namespace {

constexpr int kSimplifiedChinese = 2;  // index in each font collection of the system

std::string SystemFile(const std::string& path) {
  struct StandIn {
    const char *part, *file;  // part of the requested name
  };
  static const StandIn kStandIns[] = {
      {"title", "NotoSerifCJK-Black.ttc"}, {"bold", "NotoSansCJK-Bold.ttc"}, {"", "NotoSansCJK-Regular.ttc"}};
  // Ends at the latest at the last entry, as its empty part is found in every path. That entry
  // must stay last.
  auto* found = kStandIns;
  while (path.find(found->part) == path.npos) ++found;
  return std::string("/usr/share/fonts/opentype/noto/") + found->file;
}

// Reads single glyphs: with a mapped file, all data around each of them would stay in memory.
unsigned long ReadFont(FT_Stream file, unsigned long offset, unsigned char* to, unsigned long count) {
  // With a count of 0 FreeType only seeks, and expects nonzero for a failure. Otherwise it expects
  // the number of bytes read, so an error of pread becomes 0.
  if (count == 0) return offset > file->size;
  return (unsigned long)std::max<ssize_t>(pread(int(file->descriptor.value), to, count, off_t(offset)), 0);
}

void CloseFace(FT_Face face) {
  if (!face) return;
  // FT_Done_Face still closes the file through this record, so it is freed only afterwards, at the
  // end of the scope.
  const std::unique_ptr<FT_StreamRec> file(face->stream);
  FT_Done_Face(face);
}

FT_Face OpenFace(FT_Library library, const std::string& path, int index) {
  const int descriptor = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (descriptor < 0) return nullptr;
  auto file = std::make_unique<FT_StreamRec>();
  file->descriptor.value = descriptor;
  file->size = (unsigned long)lseek(descriptor, 0, SEEK_END);
  file->read = ReadFont;
  file->close = [](FT_Stream stream) { close(int(stream->descriptor.value)); };
  FT_Open_Args arguments{.flags = FT_OPEN_STREAM, .stream = file.get()};
  FT_Face face = nullptr;
  if (FT_Open_Face(library, &arguments, index, &face)) return nullptr;  // FreeType has closed the file
  // The open face needs the record from now on; CloseFace takes it back from `face->stream`.
  file.release();
  if (FT_IS_SCALABLE(face)) return face;
  CloseFace(face);
  return nullptr;
}

// Packs the values side by side: pixels must stay below 65536, the shift below 16 and the outline
// below 256. The outline counts in sixteenths, so 1.5 is stored as 24.
uint64_t KeyOf(char32_t c, int pixels, int shift, float outline) {
  return uint64_t(c) << 32 | uint64_t(pixels) << 16 | uint64_t(shift) << 12 | uint64_t(outline * 16);
}

}  // namespace

Font::Font(FT_LibraryRec_* library, const std::string& file, int index, Font* spare)
    : face_(OpenFace(library, file, index)), spare_(spare) {}

Font::~Font() {
  FT_Stroker_Done(stroker_);
  CloseFace(face_);
}

uint32_t Font::Find(char32_t c) const { return face_ ? FT_Get_Char_Index(face_, c) : 0; }

std::pair<FT_FaceRec_*, uint32_t> Font::GetShape(char32_t c) {
  const uint32_t index = Find(c);
  if (!index && spare_) return spare_->GetShape(c);
  // The caller may load another glyph into the face, so Load must not rely on the last one.
  loaded_ = {};
  return {face_, index};
}

// The width in ems. It is kept in thousandths plus 1, so that 0 can mean "not known yet": 512
// units of 1024 are stored as 501 and returned as 0.5. Characters above 0xFFFF have no place in
// the table and count as 1 em.
float Font::GetAdvance(char32_t c) {
  if (c > 0xFFFF) return 1;
  if (advances_.empty()) advances_.resize(0x10000);
  uint16_t& known = advances_[c];
  if (!known) {
    uint32_t index = Find(c);
    FT_Fixed units = 0;
    loaded_ = {};
    if (!index && spare_) {
      // Adds the 1 and a half for rounding.
      known = uint16_t(spare_->GetAdvance(c) * 1000 + 1.5f);
    } else if (face_ && !FT_Get_Advance(face_, index, FT_LOAD_NO_SCALE, &units)) {
      known = uint16_t(units * 1000 / face_->units_per_EM + 1);
    } else {
      known = 1001;
    }
  }
  return (known - 1) / 1000.0f;
}

bool Font::HasGlyph(char32_t c, int pixels, int shift, float outline) const {
  return glyphs_.contains(KeyOf(c, pixels, shift, outline));
}

// The entry is made before drawing, so a glyph that fails stays there empty and isn't tried again.
// A glyph of the spare is stored here too, under the same key.
const Glyph& Font::GetGlyph(char32_t c, int pixels, int shift, float outline) {
  auto [found, is_new] = glyphs_.try_emplace(KeyOf(c, pixels, shift, outline));
  if (is_new) {
    uint32_t index = Find(c);
    if (!index && spare_) {
      found->second = spare_->GetGlyph(c, pixels, shift, outline);
    } else if (face_) {
      found->second = Render(index, pixels, shift, outline);
    }
  }
  return found->second;
}

bool Font::Load(uint32_t index, int pixels, int shift) {
  // The face holds one glyph at a time. Drawing the same one with and without an outline loads it
  // once; after a failure nothing counts as loaded.
  const std::tuple wanted(index, pixels, shift);
  if (loaded_ == wanted) return true;
  loaded_ = {};
  FT_Set_Pixel_Sizes(face_, 0, pixels);
  if (FT_Load_Glyph(face_, index, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return false;
  // FreeType counts in 1/64 pixel, so a shift is a quarter of a pixel: 2 moves the glyph by half a
  // pixel.
  FT_Outline_Translate(&face_->glyph->outline, shift * 16, 0);
  loaded_ = wanted;
  return true;
}

Glyph Font::Render(uint32_t index, int pixels, int shift, float outline) {
  FT_Glyph shape = nullptr;
  if (!Load(index, pixels, shift) || FT_Get_Glyph(face_->glyph, &shape)) return {};
  if (outline > 0) {
    if (!stroker_) FT_Stroker_New(face_->glyph->library, &stroker_);
    FT_Stroker_Set(stroker_, FT_Fixed(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    // Takes the outer border, so the result is the letter grown on all sides, not a hollow line.
    FT_Glyph_StrokeBorder(&shape, stroker_, false, true);
  }
  Glyph glyph;
  // On success this frees the old shape and puts the bitmap in its place, so the one FT_Done_Glyph
  // below fits both cases.
  if (!FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true)) {
    auto drawn = reinterpret_cast<FT_BitmapGlyph>(shape);
    const FT_Bitmap& bitmap = drawn->bitmap;
    Image image{int(bitmap.width), int(bitmap.rows), {}};
    // White throughout; the coverage goes into the alpha alone.
    image.pixels.resize(size_t(bitmap.width) * bitmap.rows * 4, 255);
    for (unsigned y = 0; y < bitmap.rows; ++y)
      for (unsigned x = 0; x < bitmap.width; ++x)
        image.pixels[(y * bitmap.width + x) * 4 + 3] = bitmap.buffer[int(y) * bitmap.pitch + int(x)];
    if (!image.Empty()) {
      Engine::Get<Fonts>().CountGlyph(image.width * image.height);
      // FreeType gives the top edge above the baseline, the glyph keeps the bottom one: a top of
      // 15 and a height of 20 give -5.
      glyph = {Engine::Get<Pictures>().Add("", image), drawn->left, drawn->top - image.height};
    }
  }
  FT_Done_Glyph(shape);
  return glyph;
}

thread_local Fonts* Fonts::of_thread_ = nullptr;

Fonts::Fonts() {
  if (FT_Init_FreeType(&library_)) throw std::runtime_error("no font library");
  of_thread_ = this;
}

Fonts::~Fonts() {
  if (of_thread_ == this) of_thread_ = nullptr;
  // The faces must be closed before their library, which would else destroy them first.
  opened_.clear();
  FT_Done_FreeType(library_);
}

Font& Fonts::Get(const std::string& path) {
  if (std::this_thread::get_id() != thread_) throw std::logic_error("fonts are for the script thread only");
  const auto& search_paths = Engine::Get<FileUtils>().getSearchPaths();
  // With other search paths the same path may lead to another file. Opened fonts are kept, as they
  // are stored by file.
  if (searched_ != search_paths) {
    searched_ = search_paths;
    by_path_.clear();
  }
  Font*& font = by_path_[path];
  if (!font) font = &Open(path);
  return *font;
}

void Fonts::CountGlyph(int pixels) {
  constexpr int kMost = 4096 * 4096;
  // Only the glyph that crosses the limit posts the clearing; later ones find it exceeded already.
  // Clearing right here would destroy the entry that GetGlyph is just filling.
  bool was_full = glyph_pixels_ > kMost;
  glyph_pixels_ += pixels;
  if (was_full || glyph_pixels_ <= kMost) return;
  Engine::Instance->Post([this] {
    for (auto& [file, font] : opened_) font->ForgetGlyphs();
    glyph_pixels_ = 0;
    ++generation_;
  });
}

Font& Fonts::Open(const std::string& path) {
  Font& stand_in = OpenSystem(path);
  std::string file = Engine::Get<FileUtils>().getFullPath(path.empty() ? "res/fonts/FZHTK.TTF" : path);
  PainterFont::Found(path, file);
  if (file.empty()) return stand_in;
  auto& font = opened_[file];
  if (!font) font = std::make_unique<Font>(library_, file, 0, &stand_in);
  if (font->IsOpen()) return *font;
  LogWarning("not a font: " + file);
  return stand_in;
}

Font& Fonts::OpenSystem(const std::string& path) {
  const std::string file = SystemFile(path);
  auto& font = opened_[file];
  if (font) return *font;
  font = std::make_unique<Font>(library_, file, kSimplifiedChinese, nullptr);
  if (!font->IsOpen()) LogWarning("no font " + file + ": install fonts-noto-cjk and fonts-noto-cjk-extra");
  // Returned even if it didn't open: it then finds no glyphs, and each character is 1 em wide.
  return *font;
}

struct PainterFont::All {
  std::mutex lock;
  std::unordered_map<std::string, std::string> files;  // the client's own fonts by path
  FT_LibraryRec_* library = nullptr;
  std::unordered_map<std::string, std::unique_ptr<Font>> opened;  // by file

  All() {
    if (FT_Init_FreeType(&library)) throw std::runtime_error("no font library");
  }
  ~All() {
    opened.clear();
    FT_Done_FreeType(library);
  }
  Font& Open(const std::string& file, int index, Font* spare) {
    auto& font = opened[file];
    if (!font) font = std::make_unique<Font>(library, file, index, spare);
    return *font;
  }
};

// Belongs to the process, as workers can't use parts of the engine.
PainterFont::All& PainterFont::GetAll() {
  static All all;
  return all;
}

// On the thread of Fonts this needs no lock. Elsewhere it keeps the lock beyond the constructor,
// as a face can't serve two threads at once, so a worker must not create a second one while it
// holds the first.
PainterFont::PainterFont(const std::string& path) {
  if (Fonts::of_thread_) {
    font_ = &Fonts::of_thread_->Get(path);
    return;
  }
  All& all = GetAll();
  lock_ = std::unique_lock(all.lock);
  font_ = &all.Open(SystemFile(path), kSimplifiedChinese, nullptr);
  // Empty if Fonts hasn't looked up this path or found no file; the system font is used then.
  const std::string& file = all.files[path];
  if (file.empty()) return;
  if (Font& own = all.Open(file, 0, font_); own.IsOpen()) font_ = &own;
}

void PainterFont::CloseAll() {
  All& all = GetAll();
  // Waits for workers that still hold a font, as closing it would leave them a dangling pointer.
  std::lock_guard guard(all.lock);
  all.opened.clear();
}

void PainterFont::Found(const std::string& path, const std::string& file) {
  std::lock_guard guard(GetAll().lock);
  GetAll().files[path] = file;
}
