#pragma once

/// Registers the shapes of this room and the plain effect; whoever opens documents calls it first.
void RegisterDrawnShapes();
