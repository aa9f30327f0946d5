#pragma once

namespace PortalTools {

/// Marks in "Resources.xml" which masks, cliparts, backgrounds, designs and templates are there with all that
/// belongs to them. Deletes nothing. To be called after the updater has brought new files.
void CheckInstalledResources();

}  // namespace PortalTools
