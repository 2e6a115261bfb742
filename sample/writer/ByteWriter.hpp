#pragma once

#include "engine/base/ByteWriter.hpp"

namespace Quillmere::Sample {
using Quillmere::ByteWriter;
}
