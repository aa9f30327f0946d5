#pragma once

#include "basket/model/Basket.h"

/// Why a project that was read cannot be ordered, or what was taken along with it.
enum TObstacle { obNotOffered, obNoPrice, obBoxNotOffered, obBoxNoPrice };

/// Takes the entry out of reach, with a sentence for the customer that names the project.
void SetObstacle(TBasketProjectReference& entry, TObstacle obstacle);
