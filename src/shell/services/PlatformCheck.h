#pragma once

/// False on the one system on which the content library does not run. `reply` then shows the portal's page
/// about it.
bool CheckPlatform(bool reply);
