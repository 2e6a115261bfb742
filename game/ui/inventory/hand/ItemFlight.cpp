/*
 * Animates a dropped item that shrinks on its way to its new place. The sizes and positions come
 * from ItemDropFlight; here they are applied to a temporary element on the stage, once per update.
 */
#include "game/ui/inventory/hand/ItemFlight.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Inert.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/ui/inventory/hand/InventoryGestures.hpp"

namespace Quillmere {

// The parameters are taken by value because the coroutine goes on after the caller's statement,
// when references might be dead.
Task<> ItemFlight::FlyAsync(Ui::ElementPtr stage, ItemPictures::Picture picture, Vec2 from, Vec2 to, CancelToken token)
{
    const auto flyer = Ui::Box("item-in-the-air", "drop_flight");
    flyer->Style().BackgroundImage(Ui::Picture(*picture)).BackgroundSize(Ui::Percent(100), Ui::Percent(100));
    stage->Add(flyer);
    const Vec2 full = SpriteDisplay::DisplaySize(*picture);
    const double begin = FrameLoop::Current().Now().seconds;
    co_await Finally(
        [&]() -> Task<> {
            // The step follows from the time passed, not from the number of frames, so slow frames
            // skip steps and the flight still takes about 0.57 seconds. After 0.1 seconds two
            // whole steps are over, and step 12 is shown.
            for (int step = ItemDropFlight::Steps - 1; step >= 0;
                 step = ItemDropFlight::Steps - 1 -
                        static_cast<int>((FrameLoop::Current().Now().seconds - begin) / ItemDropFlight::StepSeconds)) {
                const Vec2 size = ItemDropFlight::SizeAt(full, step);
                const Vec2 corner = ItemDropFlight::CornerAt(from, to, full, step);
                flyer->Style()
                    .Left(Ui::Px(corner.x))
                    .Top(Ui::Px(corner.y))
                    .Width(Ui::Px(size.x))
                    .Height(Ui::Px(size.y));
                co_await NextUpdate(token);
            }
        },
        [&] { flyer->Remove(); });
}

} // namespace Quillmere
