#pragma once

#include "ordering/disc/CDBurningHelper.h"

class IMvpRegistry;

/// "CDBURNING": opened with an ICDBurningParams, it writes the order to a disc when the customer says so, and
/// goes back when that is done.
void RegisterCDBurningModule(IMvpRegistry& registry, const TDiscEquipment& equipment = {});
