#pragma once

#include "shell/state/AppConfiguration.h"

/// The steps of the start that need no other rooms than the foundation and the catalogue's readers, in the
/// order in which they run.
namespace FoundationSteps {

/// Says who reads and writes the settings.
void SettingsBroker(TServiceSlots& services);
/// Opens the log file, which also takes what was logged before.
void Logging(TServiceSlots& services);
/// Loads the settings and gives a new user a folder for projects. A folder that cannot be found stays set: it
/// may lie on a stick or a network drive.
void Settings(TServiceSlots& services);
void ReferenceData(TServiceSlots& services);
void Services(TServiceSlots& services);
/// Registers the readers of the catalogue.
void Catalogue(TServiceSlots& services);
void PageTypeLayerPositions(TServiceSlots& services);

}  // namespace FoundationSteps
