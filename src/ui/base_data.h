// A store of data that several features watch: it dispatches events, and they listen to them (ListenTo).
#pragma once
#include "ui/feature.h"

class BaseData : public Feature {};
