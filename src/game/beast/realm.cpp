// Incarnations of the battle pet at the local server.
#include "core/game_math.h"
#include "game/beast/commands.h"
#include "game/beast/levels.h"
#include "game/pet/types.h"
#include "realm/forge.h"

namespace {

struct Beasts {
  List<BeastLayer> layers;
};

// Appends empty layers up to the configured count and leaves existing levels alone. The functions
// below get the layers here, so they can index any configured number.
List<BeastLayer>& LayersOf(Player& player) {
  List<BeastLayer>& layers = player.Get<Beasts>().layers;
  for (int layer = int(layers.Count()) + 1; layer <= BeastLayer::GetCount(); ++layer)
    layers.Push({layer, {}});
  return layers;
}

void TellGains(Player& player) {
  // Summed anew from all layers, with the role's part only; the pet's part is in props.
  Value attrs = Value::NewTable();
  for (const BeastLayer& layer : LayersOf(player))
    for (int place = 1; place <= BeastLayer::kPlaces; ++place)
      AddAttrs(attrs, layer.GetLevel(place, layer.levels[place])["actorProps"]);
  SetLineAttrs(player, "Beast", attrs);
}

void Tell(Player& player) {
  Lot<BeastCmd::Layer> all;
  for (const BeastLayer& layer : LayersOf(player)) {
    BeastCmd::Layer told{UChar(layer.number), {}};
    for (int place = 1; place <= BeastLayer::kPlaces; ++place)
      told.places.Push({UChar(place), UChar(layer.levels[place])});
    all.Push(told);
  }
  player.Send(BeastCmd::kAll, all);
  TellGains(player);
}

void Raise(Player& player, int number) {
  List<BeastLayer>& layers = LayersOf(player);
  // The range is tested before layers[number - 1] is read. Layer 1 needs no layer before it.
  if (number < 1 || number > BeastLayer::GetCount() || (number > 1 && !layers[number - 1].OpensNext()))
    return;
  BeastLayer& layer = layers.At(number);
  const Value price = layer.GetPrice();
  // A full layer has no price and ends here, before payment. This also lets the draw below finish:
  // a total under the maximum leaves at least one beast below the top.
  if (!price || !Pay(player, price)) return;
  int place = 0;
  do place = GameMath::Rand(1, BeastLayer::kPlaces);
  while (layer.levels[place] >= BeastLayer::GetTop());
  layer.levels.Set(place, layer.levels[place] + 1);
  // Carries the new level itself, not the step, as Take stores what it is told.
  player.Send(BeastCmd::kRaised,
              BeastCmd::Layer{UChar(number), {{UChar(place), UChar(layer.levels[place])}}});
  TellGains(player);
  ++player.Get<PetState>().beasts;
  ShowPet(player);
}

const Answers answers = Answers()
                            .Enter(&Tell)
                            .On(BeastCmd::kRaise, &Raise)
                            .Sample("BeastTip", "info", {{"layer", 1}, {"pos", 1}});

}  // namespace
