/*
 * Reads the settings of an effect from text, then throws off, moves and draws its particles.
 * create returns a node only if every line can be read and a picture is named. From then on the
 * node's update calls Step, which ages and moves the present particles before it adds new ones.
 * Draw takes size and colour from the share of a particle's life that has passed.
 */
#include "engine/widgets/particles.h"

#include <numbers>
#include <sstream>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/pictures.h"

namespace {

constexpr size_t kMost = 500;  // at a time, also if the file asks for more

using Settings = XParticles::Settings;

// False for an unknown word or a missing number.
bool ReadLine(const std::string& text, Settings& to) {
  std::istringstream line(text);
  std::string word;
  if (!(line >> word)) return true;
  auto numbers = [&line](auto&... number) { return bool((line >> ... >> number)); };
  if (word == "picture") return bool(line >> to.picture);
  if (word == "rate") return numbers(to.rate);
  if (word == "seconds") return numbers(to.seconds);
  if (word == "life") return numbers(to.life.middle, to.life.spread);
  if (word == "speed") return numbers(to.speed.middle, to.speed.spread);
  if (word == "angle") return numbers(to.angle.middle, to.angle.spread);
  if (word == "area") return numbers(to.area.x, to.area.y);
  if (word == "pull") return numbers(to.pull.x, to.pull.y);
  if (word == "size") return numbers(to.size[0], to.size[1]);
  if (word != "color") return false;
  for (float& part : to.color) line >> part;
  return bool(line);
}

}  // namespace

Ref<XParticles> XParticles::create(const std::string& path) {
  std::istringstream file(UtilEx::readText(path));
  Settings settings;
  for (std::string line; std::getline(file, line);) {
    if (ReadLine(line, settings)) continue;
    LogWarning(path + ": bad line: " + line.substr(0, 80));
    return nullptr;
  }
  if (!settings.picture.empty()) return Make<XParticles>(std::move(settings));
  LogWarning(path + ": no particles");
  return nullptr;
}

// settings_ must stay declared before picture_, which is loaded from it, as the parameter has been
// moved from by then.
XParticles::XParticles(Settings settings)
    : settings_(std::move(settings)), picture_(Engine::Get<Pictures>().Get(settings_.picture)) {
  scheduleUpdate([this](float elapsed) { Step(elapsed); });
}

// Evenly spread: 90 with 30 gives 60 to 120. The generator keeps its default seed, so equal
// settings and frame times give the same particles again.
float XParticles::Pick(Settings::Range range) {
  return range.middle + range.spread * std::uniform_real_distribution<float>(-1, 1)(random_);
}

void XParticles::Step(float elapsed) {
  for (Particle& p : particles_) {
    p.age += elapsed;
    p.speed = p.speed + settings_.pull * elapsed;
    p.at = p.at + p.speed * elapsed;
  }
  std::erase_if(particles_, [](const Particle& p) { return p.age >= p.life; });

  age_ += elapsed;
  // Ends only the supply; particles already in the air live on.
  if (settings_.seconds > 0 && age_ > settings_.seconds) return;
  // due_ carries fractions over: at a rate of 20 and 0.016 s a frame it grows by 0.32, so the
  // fourth frame throws one and leaves 0.28. The limit keeps a long frame from owing more than
  // kMost.
  for (due_ = std::min(due_ + settings_.rate * elapsed, float(kMost)); due_ >= 1; --due_) {
    if (particles_.size() == kMost) break;
    const float angle = Pick(settings_.angle) * std::numbers::pi_v<float> / 180,
                speed = Pick(settings_.speed);
    // The least life of 0.01 keeps Draw from dividing by 0 when the spread is as large as the
    // middle.
    particles_.push_back({.at = {Pick({0, settings_.area.x / 2}), Pick({0, settings_.area.y / 2})},
                          .speed = Point{std::cos(angle), std::sin(angle)} * speed,
                          .age = 0,
                          .life = std::max(Pick(settings_.life), 0.01f)});
  }
}

void XParticles::Draw(Canvas& canvas) {
  for (const Particle& p : particles_) {
    const float t = std::min(p.age / p.life, 1.0f), size = std::lerp(settings_.size[0], settings_.size[1], t);
    auto color = [&](int i) {
      // Clamped first, as converting a float beyond the range of uint8_t is undefined.
      return uint8_t(std::clamp(std::lerp(settings_.color[i], settings_.color[i + 4], t), 0.0f, 255.0f));
    };
    canvas.Draw(*picture_, {p.at.x - size / 2, p.at.y - size / 2, size, size},
                {color(0), color(1), color(2), color(3)});
  }
}
