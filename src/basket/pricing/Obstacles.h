#pragma once

#include "basket/model/Basket.h"

/// Why a project that was read cannot be ordered, or what was taken along with it.
enum TObstacle { obNotOffered, obNoPrice, obBoxNotOffered, obBoxNoPrice };

/// Takes the entry out of reach, with a sentence for the customer that names the project. `box` is the id of
/// the cross-selling entry that is the obstacle, so that it can go alone.
void SetObstacle(TBasketProjectReference& entry, TObstacle obstacle, const QString& box = {});
