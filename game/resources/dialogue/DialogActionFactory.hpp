#pragma once

#include "engine/base/BinaryReader.hpp"
#include "game/records/dialogue/DialogActions.hpp"

namespace Quillmere::DialogActionFactory {

/// Always reads eight bytes, so that the actions after an unknown one can still be read.
DialogActionPtr Build(int actionType, BinaryReader&);

} // namespace Quillmere::DialogActionFactory
