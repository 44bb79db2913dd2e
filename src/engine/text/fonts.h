// Fonts: widths of characters, which need no GPU, and glyphs as pictures on the shared texture pages.
#pragma once
#include <cmath>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "engine/render/picture.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;
struct FT_StrokerRec_;

struct Glyph {
  Ref<Picture> picture;      // null: nothing to draw, such as a space
  int left = 0, bottom = 0;  // of the picture, in pixels from the pen on the baseline
};

class Font {
 public:
  // `index`: in a collection. `spare` has the characters that the file lacks.
  Font(FT_LibraryRec_* library, const std::string& file, int index, Font* spare);
  ~Font();
  Font(const Font&) = delete;
  Font& operator=(const Font&) = delete;
  bool IsOpen() const { return face_; }

  float GetAdvance(char32_t c);  // at size 1
  // `shift`: quarters of a pixel to the right. `outline`: its width in pixels, for the wider shape below the
  // glyph.
  const Glyph& GetGlyph(char32_t c, int pixels, int shift = 0, float outline = 0);
  bool HasGlyph(char32_t c, int pixels, int shift, float outline) const;  // false: it isn't rasterized yet

  // For drawing glyphs as paths: the face that has the character, and its index there. Index 0: no font has
  // it.
  std::pair<FT_FaceRec_*, uint32_t> GetShape(char32_t c);

  // Lines of all fonts are 1.2 times as high as the size, with Chinese characters in their middle.
  static float GetLineHeight(float size) { return std::ceil(size * 1.2f); }
  static float GetDescent(float size) { return std::round(size * 0.22f); }

  void ForgetGlyphs() { glyphs_.clear(); }

 private:
  uint32_t Find(char32_t c) const;
  bool Load(uint32_t index, int pixels, int shift);
  Glyph Render(uint32_t index, int pixels, int shift, float outline);

  FT_FaceRec_* face_ = nullptr;
  FT_StrokerRec_* stroker_ = nullptr;
  std::tuple<uint32_t, int, int> loaded_;  // the last shape, which a letter and its outline share
  Font* spare_;
  std::vector<uint16_t> advances_;  // by character, in thousandths plus 1; 0: unknown yet
  std::unordered_map<uint64_t, Glyph> glyphs_;
};

class Fonts {
 public:
  Fonts();
  ~Fonts();
  // For the script thread only.
  // A font of the client; "" is the common one, "res/fonts/FZHTK.TTF". A system font replaces a missing file:
  // a heavy serif for "res/fonts/title.ttf", a bold one for "res/fonts/bold.ttf", the plain one for others.
  Font& Get(const std::string& path);

  // When glyphs take more than 64 MB, all are deleted between two frames, and the generation
  // changes. Pointers to glyphs are only valid in the generation in which they were returned.
  void CountGlyph(int pixels);
  int GetGeneration() const { return generation_; }

 private:
  friend class PainterFont;
  Font& Open(const std::string& path);
  Font& OpenSystem(const std::string& path);

  static thread_local Fonts* of_thread_;  // null: not the script thread
  const std::thread::id thread_ = std::this_thread::get_id();
  FT_LibraryRec_* library_ = nullptr;
  std::unordered_map<std::string, std::unique_ptr<Font>> opened_;  // by file
  std::unordered_map<std::string, Font*> by_path_;                 // valid for the search paths `searched_`
  std::vector<std::string> searched_;
  int glyph_pixels_ = 0, generation_ = 1;
};

// Fonts for painters, which run on any thread. On the script thread it uses those of Fonts, as opening them again would take a whole frame.
// All other threads share a second set, which is locked until the PainterFont ends.
class PainterFont {
 public:
  explicit PainterFont(const std::string& path);  // as in Fonts::Get
  Font* operator->() const { return font_; }
  static void CloseAll();  // frees their memory, which takes long; the next painter opens them again

 private:
  friend class Fonts;
  struct All;
  static All& GetAll();
  static void Found(const std::string& path, const std::string& file);  // called by the script thread

  std::unique_lock<std::mutex> lock_;
  Font* font_;
};
