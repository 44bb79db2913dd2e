// A store of data that several features watch: it fires events when the data change.
#pragma once
#include "ui/feature.h"

class BaseData : public Feature {};
