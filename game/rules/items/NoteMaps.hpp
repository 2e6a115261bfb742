#pragma once

/// Notes that show a map. Each map has its number; one of them has a picture.
namespace Quillmere::NoteMaps {

inline constexpr int MapNoteItemId = 120;
inline constexpr int RiftMapId = 32;
inline constexpr int MapViewedFlagBase = 6500;
inline constexpr int PrefaceDialogId = 1800019;
inline constexpr int MapShownDialogId = 1800050;

} // namespace Quillmere::NoteMaps
