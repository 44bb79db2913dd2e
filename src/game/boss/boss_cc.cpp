/*
 * Receives the messages that all kinds of bosses share and recognises the dungeons of field
 * bosses. The id of a summoned boss is stored before the event fires, so that listeners already
 * read the new one from GetCallBossId().
 */
#include "game/boss/boss_cc.h"

#include "game/boss/api.h"
#include "game/boss/call/commands.h"
#include "game/dungeon/api.h"
#include "ui/boss/boss_field.h"

// Flags of a kind without a BossField are dropped. For kinds whose flags cover all layers at once,
// the field gets layer 0 instead of the one sent.
void BossCC::RegisterAllProtocols() {
  RegisterProtocol(BossCmd::kFlags, [](int kind, int layer, const List<bool>& flags) {
    if (BossField* field = BossField::OfKind(kind))
      field->TakeFlags(flags, Boss::HasAllLayers(kind) ? 0 : layer);
  });
  RegisterProtocol(CallBossCmd::kCalled, [this](int monster) {
    callBossId_ = monster;
    Fire(EventCallBoss);
  });
}

void BossCC::SendSetRemind(int kind, int boss, int layer, bool on) {
  SendProto(BossCmd::kSetFlag, kind, boss, layer, on);
}

PROVIDE(Boss::SendSetRemind, BossCC::SendSetRemind);

// In dungeons with a field's boss the field's panel opens, so this prevents a second one.
static bool IsOfField(int fuben_id) {
  for (const BossField* field : BossField::All())
    for (int layer = 1; !field->GetConfig().panel.empty() && layer <= field->GetCount(); ++layer)
      for (const Value& boss : field->GetBosses(layer))
        if (boss["nFbId"].Int() == fuben_id) return true;
  return false;
}
static const FubenPanel of_fields{&IsOfField, ""};
