#pragma once

#include "foundation/core/Exceptions.h"

/// Failures of the automatic layout, by where they arise.
EXCEPTION_CLASS(ELayoutGenerationException, ESystemException);
EXCEPTION_CLASS(ELayoutCreationError, ESystemException);
EXCEPTION_CLASS(EPageLayouterException, ESystemException);
EXCEPTION_CLASS(ELayoutApplierException, ESystemException);
EXCEPTION_CLASS(ELayoutModelError, ESystemException);
