#pragma once

/// Registers the shapes of this room; whoever opens documents calls it first.
void RegisterDrawnShapes();
