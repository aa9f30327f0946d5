#pragma once

#include "sampleshop/Service.h"
#include "sampleshop/calendars/Rendering.h"

/// The design whose id is the first bracket of the call's route. Refuses an unknown one with 404.
const Calendars::TDesign& RequestedDesign(const TCall& call);

/// A sheet as it is cut, with one of the shop's photos and no larger than that on either side.
QImage DrawDesignSample(const TShopPortal& portal, const Calendars::TDesign& design, Calendars::TSheet sheet,
                        int year, int side);
