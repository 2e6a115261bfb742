#pragma once

#include "engine/base/Geometry.hpp"

namespace Quillmere {

namespace InventoryDragGesture {

inline constexpr int ThresholdVga = 4; // how far a press moves before a drag begins, in pixels of 320 x 200
/// Colours of the border that pulses around a drop target, as palette indices.
inline constexpr int PortraitPulsePens[] = {107, 108, 109, 110, 109, 108};

/// How far apart the two clicks of a double click may be, in pixels of 1600 x 1200. `authored` is the layout's value,
/// or 0 for the usual one. StartsDragCanonical decides when a drag begins.
float DragThreshold(float authored);
/// `moved` is in pixels of 1600 x 1200.
bool StartsDragCanonical(Vec2 moved);

} // namespace InventoryDragGesture

/// A dropped item shrinks while it flies to its new place, from step 14 down to 0. It takes as long as in the old game.
namespace ItemDropFlight {

inline constexpr int Steps = 15;
inline constexpr double StepSeconds = 0.038023537063080065;
inline constexpr int SoundId = 61;
inline constexpr int ShopSoundId = 60; // the sound of an item that is bought or sold

Vec2 SizeAt(Vec2 fullSize, int step);
Vec2 CornerAt(Vec2 cursor, Vec2 portrait, Vec2 fullSize, int step);

} // namespace ItemDropFlight

/// How many items of a stack the player chooses to move. Steps go round beyond 0 and Max.
class QuantityPickerModel {
public:
    explicit QuantityPickerModel(int max) : Max(std::max(max, 0)), Value(Max) {}

    const int Max;
    int Value;

    void StepDown();
    void StepUp();
    /// Steps of five stop at 0 and Max before they go round.
    void StepDown5();
    void StepUp5();
    /// Such as "Give 7".
    std::string Label() const;
};

} // namespace Quillmere
