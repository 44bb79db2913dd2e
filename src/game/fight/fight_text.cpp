/*
 * Shows the numbers and words of combat as labels made of pictures. OnChangeHp finds the text for
 * a kind, takes a free label or makes one, has Paint fill it, places it clear of recent texts with
 * GetLift and hands it to Move. When its motion ends, the label hides and returns to the free
 * list, so a label is either in that list or on screen. Looks and motions come from the
 * configuration read in Init.
 */
#include "game/fight/fight_text.h"

#include "core/status.h"
#include "engine/scene/actions.h"
#include "game/fight/api.h"
#include "game/scene/scene.h"

static constexpr float kLine = 38, kBurst = 76;  // heights of texts

void FightTextMgr::Init() {
  Object::Init();
  const Value config = Require("scripts/game/fight/fight_text");
  tweens_ = config["tweens"];
  // Several kinds may share one text. If two texts name the same kind, the later one holds.
  for (const Value& text : config["texts"])
    for (const Value& kind : text["kinds"]) texts_[int(kind.Int())] = text;
}

void FightTextMgr::OnChangeHp(float x, float y, int64_t value, int kind, bool own) {
  constexpr int kBlock = 16, kFlash = 33;  // shown as effects instead of numbers
  if (kind == kBlock) return SetFightEffect(x, y, 13);
  if (kind == kFlash) return SetFightEffect(x, y, 119);
  const auto found = texts_.find(kind);
  if (found == texts_.end()) return;
  const Value& text = found->second;

  Ref<XMosaic> label;
  // A new label is made only when none is free, so there are as many as were ever shown at once.
  if (fight_text_list_.empty()) {
    label = XMosaic::create();
    label->setContentWH(170, 20);
    RenderUnit::Instance->GetCoreScene()->addChildToRenderGroup(label, GRQ_SCENE_OBJ_FIGHT_TEXT);
  } else {
    label = std::move(fight_text_list_.back());
    fight_text_list_.pop_back();
  }
  Paint(*label, text, kind, value);

  // Away from the player's role, whose own texts fly behind its back.
  const MainRole* role = Scene::Instance->GetMainRole();
  // For the role's own texts the side depends on where it faces: directions numbered below DirDown
  // send them left. Other texts go left if they start left of the role, and right if there is no
  // role.
  const bool left = role && (own ? role->GetDirNumber() < GameMath::DirDown : x < role->GetRealPos().x);
  const double back = left ? text["left"].Num(own ? 50 : 120) : 0;
  const Value& tween = tweens_[text["tween"].Int()];
  constexpr float kAside = 75;  // most move about as far
  Point at{x + float(tween["x"].Num() - back), y + float(tween["y"].Num())};
  // Compares places 75 to the side, about where the text is heading, but applies only the height.
  at.y += GetLift(at + Point{left ? -kAside : kAside, 0}, text["bg"] ? kBurst : kLine);
  label->setPosition(at);
  label->setScale(float(tween["scale"].Num(1)));
  Move(*label, tween, left ? -1 : 1);
}

void FightTextMgr::Paint(XMosaic& label, const Value& text, int kind, int64_t value) const {
  auto path = [](const std::string& name) { return "res/xui/fight/" + name + ".png"; };
  // A reused label still holds the pictures of its last text.
  label.clearPictures();
  if (const Value& bg = text["bg"])
    label.addPicture(path(bg[1].Str()), {float(bg[2].Num()), float(bg[3].Num())});
  Point digits_at;
  if (!text["no_word"]) {
    const Size word = label.addPicture(path("scene_word_" + std::to_string(kind)), {}, {0, 0.5f});
    // Digits start at the right end of the word. With a word 40 high and num_y 0 they sit at -20.
    digits_at = {word.width, float(text["num_y"].Num()) - word.height / 2};
  }
  if (!text["num"] || !value) return;
  const std::string& num = text["num"].Str();
  std::vector<std::string> pictures;
  // Values above 0 are damage and get the minus picture: 250 shows as minus 250, and -250 as plus
  // 250.
  if (text["sign"]) pictures.push_back(path(num + (value > 0 ? "minus" : "plus")));
  const uint64_t size = value < 0 ? -uint64_t(value) : uint64_t(value);  // the lowest number has no opposite
  for (char digit : std::to_string(size)) pictures.push_back(path(num + digit));
  label.addRow(pictures, digits_at);
}

// Texts at the same place start above each other, so that all can be read.
float FightTextMgr::GetLift(Point at, float high) {
  constexpr double kFresh = 0.4;
  constexpr float kWide = 110;
  // Forgets starts older than 0.4 seconds, whose texts have moved on. This also keeps the list
  // short.
  std::erase_if(starts_, [](const Start& start) { return start.time + kFresh < Status::NowTime; });
  float lift = 0;
  for (const Start& start : starts_) {
    const float apart = (start.high + high) / 2;
    // Compares with the height raised so far. Three plain texts at one place get lifts of 0, 38
    // and 76. A burst and a plain text keep (76 + 38) / 2 = 57 apart.
    if (std::abs(start.at.x - at.x) < kWide && std::abs(start.at.y - at.y - lift) < apart)
      lift = start.at.y + apart - at.y;
  }
  // Stores the lifted place, so that the next text stacks on this one.
  starts_.push_back({at + Point{0, lift}, high, Status::NowTime});
  return lift;
}

static float Pick(const Value& way) {
  // A table is a range to draw a random whole number from, and a plain number is taken as it is.
  const bool varies = way.GetKind() == Value::Kind::Table;
  return varies ? float(GameMath::Rand(int(way[1].Int()), int(way[2].Int()))) : float(way.Num());
}

void FightTextMgr::Move(XMosaic& label, const Value& tween, float direction) {
  std::vector<Ref<XAction>> steps;
  for (const Value& step : tween) {
    const float time = float(step[1].Num());
    // The wait gives a step its full time even if it changes nothing. Steps run one after another,
    // and the parts of a step together.
    std::vector<Ref<XAction>> parts{Wait(time)};
    if (step["x"]) parts.push_back(MoveBy(time, {direction * Pick(step["x"]), Pick(step["y"])}));
    if (step["scale"]) parts.push_back(ScaleTo(time, float(step["scale"].Num())));
    if (step["opacity"]) parts.push_back(FadeTo(time, int(step["opacity"].Int())));
    steps.push_back(Parallel(std::move(parts)));
  }
  steps.push_back(Hide());
  // Only now may the label be used again; any earlier, a new text would take it over in flight.
  steps.push_back(Call(Tie([this, free = &label] { fight_text_list_.push_back(free); })));
  // The last use may have ended faded out, and it did end hidden.
  label.setOpacity(255);
  label.setVisible(true);
  label.runAction(Sequence(std::move(steps)));
}

void FightTextMgr::SetFightEffect(float x, float y, int effect, float frame_interval) {
  Scene::CreateOnceEffect(ResPath::GetEffectUiNew(effect), {x, y}, GRQ_SCENE_OBJ_FIGHT_TEXT, frame_interval);
}

PROVIDE(FightApi::OnChangeHp, FightTextMgr::OnChangeHp);
PROVIDE(FightApi::SetFightEffect, FightTextMgr::SetFightEffect);
