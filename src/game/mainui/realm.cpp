#include "realm/answers.h"

// Tasks, chat and most buttons belong to features to come.
static const Answers answers = Answers().Empty("MainUi").Empty("MainUiBottom").Empty("MainUiSubIconView");
