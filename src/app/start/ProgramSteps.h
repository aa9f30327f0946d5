#pragma once

#include "shell/state/AppConfiguration.h"

/// The steps of the start in their order. Each room that has something to set up has a line here.
std::vector<TStartStep> ProgramSteps();
