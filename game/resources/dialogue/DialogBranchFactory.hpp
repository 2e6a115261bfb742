#pragma once

#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere::DialogBranchFactory {

/// A branch with the key 56000 can test each of the flags 56001 to 56008, and the chapter. The next such key is 56010.
inline constexpr int FlagBase = 56000;
inline constexpr int FlagStride = 10;
inline constexpr int NoUpperBound = 0xFFFF;

/// Set when a branch leads to a dialogue by its number. Otherwise the target is an offset in the file.
inline constexpr std::uint32_t IdBit = 0x80000000;

/// The condition that three words of a file stand for, in a branch or in a town's room.
ConditionPtr DecodeCondition(int globalKey, int value, int bounds);

/// Makes a branch from its numbers in the file. The caller sets TargetKey.
std::shared_ptr<DialogBranchBase> Build(bool isChoiceMenu, int globalKey, int value, int bounds,
                                        std::uint32_t rawTarget);

} // namespace Quillmere::DialogBranchFactory
