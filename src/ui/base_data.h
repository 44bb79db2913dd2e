// A store of data that several features watch: it dispatches events when it changes (DispatchEvent,
// ListenTo).
#pragma once
#include "ui/feature.h"

class BaseData : public Feature {};
