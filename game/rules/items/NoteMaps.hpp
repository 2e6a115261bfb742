#pragma once

/// Notes with a numbered map. Only the map RiftMapId has a picture; any other opens a dialogue.
namespace Quillmere::NoteMaps {

inline constexpr int MapNoteItemId = 120;
inline constexpr int RiftMapId = 32;
inline constexpr int MapViewedFlagBase = 6500;
inline constexpr int PrefaceDialogId = 1800019;
inline constexpr int MapShownDialogId = 1800050;

} // namespace Quillmere::NoteMaps
