#pragma once

class QWidget;

/// What has to be done once in each run, after the start screen has appeared: finish an update of the
/// resources, make sure that projects can be saved, repair those that were damaged, and upgrade those of
/// earlier versions.
void PrepareFirstUse(QWidget& window);
