#pragma once

class IUpgradeDisplay;

/// Finds saved projects that no longer load and brings them back from their backups. The customer is told
/// when he opens such a project. What was sound at an earlier start and has not changed since is not loaded
/// again.
void TryLoadAndRepairDamagedDtpProjects(IUpgradeDisplay& display);
