#pragma once

/// Which song plays.
namespace Quillmere::MusicSelection {

/// What comes out of a lute, from a beginner to a master.
constexpr int ForLutePractice(int barding)
{
    if (barding < 46)
        return 1008;
    if (barding < 66)
        return 1040;
    return barding < 81 ? 1039 : 1007;
}

} // namespace Quillmere::MusicSelection
