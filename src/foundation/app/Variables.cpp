#include "foundation/app/Variables.h"

std::shared_ptr<TXmlDocument> xmlPortal;
