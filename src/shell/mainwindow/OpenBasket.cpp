#include "shell/mainwindow/OpenBasket.h"

// The program has no basket yet, so nothing lies in it.
bool OpenBasket::HasProjects() { return false; }
bool OpenBasket::HasProject(const QString&) { return false; }
void OpenBasket::Clear() {}
