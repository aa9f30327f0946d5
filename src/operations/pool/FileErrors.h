#pragma once

#include "foundation/core/Dictionary.h"

/// What went wrong with which file: reasons, for the log, by the files' paths.
using TFileErrors = TDictionary<QString, QString>;
