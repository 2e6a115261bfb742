#pragma once

#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere::DialogBranchFactory {

/// Ten keys share a byte of flags from here on. The first of them asks for several flags at once, and for chapters.
inline constexpr int FlagBase = 56000;
inline constexpr int FlagStride = 10;
inline constexpr int NoUpperBound = 0xFFFF;

/// The target's top bit tells a dialogue's number from a place in the file.
inline constexpr std::uint32_t IdBit = 0x80000000;

/// Turns the words of a branch into what it means. The keys of targets are left to the file's reader.
std::shared_ptr<DialogBranchBase> Build(bool isChoiceMenu, int globalKey, int value, int bounds,
                                        std::uint32_t rawTarget);

} // namespace Quillmere::DialogBranchFactory
