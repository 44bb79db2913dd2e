// All that a feature's sources use, precompiled.
#pragma once
#include "core/count_down.h"
#include "core/debug.h"
#include "core/global_events.h"
#include "core/port.h"
#include "core/process.h"
#include "core/status.h"
#include "game/bag/item_data.h"
#include "game/role/role_data.h"
#include "net/common_reader.h"
#include "net/protocol_id.h"
#include "ui/api.h"
#include "ui/base_controller.h"
#include "ui/base_data.h"
#include "ui/base_protocol.h"
#include "ui/list/list_view.h"
#include "ui/list/tabbar.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/other_data.h"
#include "ui/runtime/remind_manager.h"

using namespace CommonReader;
