// Precompiled for the tests of modules that draw.
#pragma once

#include "display.h"
#include "kit_tests.h"
