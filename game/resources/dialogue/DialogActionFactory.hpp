#pragma once

#include "engine/base/BinaryReader.hpp"
#include "game/records/dialogue/DialogActions.hpp"

namespace Quillmere::DialogActionFactory {

/// Always takes eight bytes, so that the next action is found also behind an unknown one.
DialogActionPtr Build(int actionType, BinaryReader&);

} // namespace Quillmere::DialogActionFactory
