#pragma once

#include "products/lookups/ProjectPrice.h"

#include <QString>

/// "27,95 €"
QString PriceText(qint64 hundredths);
