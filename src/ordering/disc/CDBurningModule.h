#pragma once

#include "ordering/disc/CDBurningHelper.h"

class TMvpRegistry;

/// "CDBURNING": opened with an ICDBurningParams, it writes the order to a disc when the customer says so, and
/// goes back when that is done.
void RegisterCDBurningModule(TMvpRegistry& registry, const TDiscEquipment& equipment = {});
