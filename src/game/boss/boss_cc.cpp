#include "game/boss/boss_cc.h"

#include "game/boss/api.h"
#include "game/dungeon/api.h"
#include "ui/boss/boss_field.h"

void BossCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc2;
  RegisterProtocol(67, ON(OnFlags));
  RegisterProtocol(112, [this](MsgReader& in) {
    callBossId = in.UShort();
    Fire(EventCallBoss);
  });
}

void BossCC::SendSetRemind(int kind, int boss, int layer, bool on) {
  SendProto(62, UChar(kind), UChar(boss), UChar(layer), UChar(on));
}

void BossCC::OnFlags(MsgReader& in) {
  const int kind = in.UChar(), layer = in.UChar();
  if (BossField* field = BossField::OfKind(kind))
    field->ReadFlags(in, Boss::HasAllLayers(kind) ? 0 : layer);
  else
    while (in.Left()) in.UChar();  // of a later version
}

PROVIDE(Boss::SendSetRemind, BossCC::SendSetRemind);

// Some stand in dungeons. The panel of their field opens there, and no second one over it.
static bool IsOfField(int fuben_id) {
  for (const BossField* field : BossField::All())
    for (int layer = 1; !field->GetConfig().panel.empty() && layer <= field->GetCount(); ++layer)
      for (const Value& boss : field->GetBosses(layer))
        if (boss["nFbId"].Int() == fuben_id) return true;
  return false;
}
static const FubenPanel of_fields{&IsOfField, ""};
