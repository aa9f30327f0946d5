#pragma once

/// Registers the picture shapes; whoever opens documents calls it first.
void RegisterPhotoShapes();
