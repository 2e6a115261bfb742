#pragma once

#include "engine/base/Geometry.hpp"

/// How the inventory behaves under the pointer. Lengths are canonical.
namespace Quillmere {

namespace InventoryDragGesture {

inline constexpr int ThresholdVga = 4;
/// The colours through which a place pulses that would take what is dragged.
inline constexpr int PortraitPulsePens[] = {107, 108, 109, 110, 109, 108};

/// How far apart two clicks may lie that count as a double one: as a layout says, or as usual when it says 0.
float DragThreshold(float authored);
/// Whether a press has moved far enough to drag: more than four old pixels, across and down taken together.
bool StartsDragCanonical(Vec2 moved);

} // namespace InventoryDragGesture

/// An item that was dropped flies into its new owner's portrait and shrinks: steps 14 to 0.
namespace ItemDropFlight {

inline constexpr int Steps = 15;
inline constexpr double StepSeconds = 0.038023537063080065;
inline constexpr int SoundId = 61;
inline constexpr int ShopSoundId = 60; // while the shop's goods are shown

Vec2 SizeAt(Vec2 fullSize, int step);
Vec2 CornerAt(Vec2 cursor, Vec2 portrait, Vec2 fullSize, int step);

} // namespace ItemDropFlight

/// The question how many. 0 is none; steps go round.
class QuantityPickerModel {
public:
    /// Begins with all.
    explicit QuantityPickerModel(int max) : Max(std::max(max, 0)), Value(Max) {}

    const int Max;
    int Value;

    void StepDown();
    void StepUp();
    /// Steps of five stop at the ends before they go round.
    void StepDown5();
    void StepUp5();
    /// "Give 7"
    std::string Label() const;
};

} // namespace Quillmere
