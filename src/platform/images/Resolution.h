#pragma once

/// Picture files state their resolution by the inch, the centimetre or the metre.
constexpr double CentimetresPerInch = 2.54;
constexpr double MetresPerInch = 0.0254;
