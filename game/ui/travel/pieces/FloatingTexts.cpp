/*
 * Floats a text over a place in the world, one pen of its list per frame. FloatAsync projects the
 * place anew each time, so the text follows both camera and target, and CornerFor keeps it inside
 * the picture.
 */
#include "game/ui/travel/pieces/FloatingTexts.hpp"

#include "engine/graphics/WorldCamera.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/records/fights/SpellVisual.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/world/model/scene/WorldEntityRenderContext.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

Vec2 FloatingTexts::CornerFor(Vec2 point, Vec2 picture, float width)
{
    constexpr float side = 2, above = 30, top = 12, bottom = 72;
    // In a picture of 800 x 600, a text 100 wide at the centre gets the corner 350, 270. If the
    // text is wider than the picture, the inner std::max keeps the clamp's limits in order, and
    // the text starts at 2.
    const float left = point.x * picture.x - width / 2;
    const float y = point.y * picture.y - above;
    return {std::clamp(left, side, std::max(side, picture.x - width - side)),
            std::max(top, std::min(y, picture.y - bottom))};
}

Task<> FloatingTexts::FloatAsync(Ui::ElementPtr picture, FloatingText text)
{
    const auto label = _letters->Write(text.Text, "floating-text");
    label->Style().Position(Ui::Position::Absolute);
    picture->Add(label);
    // Captures by reference, which works because this coroutine awaits the run and so keeps label,
    // picture and text alive.
    const auto run = [&]() -> Task<> {
        for (const int pen : text.Pens) {
            const WorldCamera* const camera = _world->Camera();
            if (!camera || !label->Host())
                co_return;
            const auto& pens = _world->Scene()->Context->Palette();
            const Vec3 seen = camera->Lens().ToView(text.Where());
            const Rect box = picture->Layout().box;
            const Vec2 corner = CornerFor({seen.x, 1 - seen.y}, {box.width, box.height}, label->Width(text.Text));
            label->Style()
                .Left(Ui::Px(corner.x))
                .Top(Ui::Px(corner.y))
                .Color(std::cmp_less(pen, pens.size()) ? pens[pen] : White);
            co_await Delay(SpellVisuals::FrameSeconds);
        }
    };
    co_await Finally(run, [&] { label->Remove(); });
}

} // namespace Quillmere
