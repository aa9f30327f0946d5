/*
 * Passes the request to process waiting events on to Qt.
 */
#include "foundation/core/PlatformTools.h"

#include <QCoreApplication>

void TVclTools::ProcessMessages() { QCoreApplication::processEvents(); }
