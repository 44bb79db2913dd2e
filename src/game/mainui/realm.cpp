#include "realm/answers.h"

// Its buttons belong to features to come.
static const Answers answers = Answers().Empty("MainUiSubIconView");
