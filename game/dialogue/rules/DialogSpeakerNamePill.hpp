#pragma once

#include "game/records/dialogue/Dialog.hpp"

/// The plate with the speaker's name, above the lower panel. Places and sizes are in pixels of 1600 x 1200.
namespace Quillmere::DialogSpeakerNamePill {

inline constexpr int MaxPartySpeakerId = 6;
inline constexpr int FirstKeywordSpeakerId = 7;

inline constexpr int CapRadius = 35; // the plate has round ends
inline constexpr int CentreX = 790;
inline constexpr int Top = 630;
inline constexpr int Bottom = 714;
inline constexpr int ShadowOffsetX = 5;
inline constexpr int ShadowOffsetY = 6;
inline constexpr int FillPen = 11;
inline constexpr int EdgePen = 15;
inline constexpr int ShadowPen = 1;
inline constexpr int LabelPen = 10;

constexpr bool IsPartySpeaker(int speakerId)
{
    return speakerId >= 1 && speakerId <= MaxPartySpeakerId;
}
/// The index of a speaker's name in KEYWORD.DAT. Party members have none there.
constexpr int KeywordIndexOf(int speakerId)
{
    constexpr int keywordTableOffset = 292;
    return speakerId + keywordTableOffset;
}
constexpr bool ShowsFor(int speakerId, DialogEntryFlags flags)
{
    constexpr int maxSpeakerId = 70;
    const bool wantsName = (flags & DialogEntryFlags::PreserveKeyword) != DialogEntryFlags::None;
    return wantsName && speakerId >= 1 && speakerId < maxSpeakerId;
}

/// The width of the plate without its round ends.
constexpr int BarWidth(float labelWidth)
{
    constexpr int minWidth = 275, labelPadding = 50;
    return std::max(static_cast<int>(labelWidth) + labelPadding, minWidth);
}
constexpr int OuterWidth(float labelWidth)
{
    return BarWidth(labelWidth) + 2 * CapRadius;
}
constexpr int Left(float labelWidth) // unused
{
    return CentreX - OuterWidth(labelWidth) / 2;
}
constexpr int LabelLeft(float labelWidth) // unused
{
    constexpr int labelCentreX = 800;
    return labelCentreX - static_cast<int>(labelWidth / 2);
}

} // namespace Quillmere::DialogSpeakerNamePill
