#pragma once

/// Registers the effects and masks of this room; whoever opens documents calls it first.
void RegisterEffects();
