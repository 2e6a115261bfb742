#pragma once

/// Converts heights. The old screen's pixels were taller than wide, so heights are stretched once, when files are read.
namespace Quillmere::WorldUp {

inline constexpr double Aspect = 1.2;

int FromOriginal(int z);
int ToOriginal(int z);
/// The pitch that looks at the same point once heights are stretched. 65536 is a full turn.
int PitchFromOriginal(int pitch16);

} // namespace Quillmere::WorldUp
