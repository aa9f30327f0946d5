#pragma once

/// Gives the program its own typeface, and light colours for what its style sheet leaves to the style: ticks,
/// frames, selections. Both stay, whatever the desktop has, and also when that changes while the program
/// runs.
void UseOwnLook();

/// Dresses the program, which keeps its typeface.
void UseStyleSheet(const QString& sheet);
