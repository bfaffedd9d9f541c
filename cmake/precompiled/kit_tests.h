// Precompiled for the tests of modules that draw nothing.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "kit.h"
