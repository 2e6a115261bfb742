/*
 * Computes the outline, lighting and shadow of a page that bends while it turns. It walks from the
 * spine to the free edge, adding one short straight strip at a time, so the page keeps its length
 * however it bends.
 */
#include "game/cutscenes/book/TurningPage.hpp"

#include <algorithm>
#include <numbers>

namespace Quillmere {

TurningPage TurningPage::At(float part, const Rect& page, bool isSpineLeft, float drop)
{
    constexpr float pi = std::numbers::pi_v<float>;
    constexpr float mostLead = 1.5f; // angle by which the free edge is ahead
    constexpr float lift = 0.35f;    // what is nearer to the eye is larger
    constexpr float edgeOn = 0.3f;
    constexpr float shadowWidth = 0.15f, shadowDark = 0.6f;

    const float spine = isSpineLeft ? page.x : page.Right();
    const float outwards = isSpineLeft ? 1.f : -1.f;
    // Starts and ends slowly: a part of 0.25 gives about 0.16 of the half circle, and 0.5 gives
    // half.
    const float turn = pi * part * part * (3 - 2 * part);
    const float swing = std::sin(pi * part);
    // The lead vanishes at both ends of the turn, where the page lies flat. The clamp keeps the
    // free edge from passing through the book.
    const auto angleAt = [&](float along) { return std::clamp(turn + mostLead * swing * along, 0.f, pi); };

    TurningPage shape;
    Vec2 place; // away from the spine, and up from the book
    float reach = 0;
    for (int i = 0; i <= Segments; i++) {
        constexpr float step = 1.f / Segments;
        const float along = static_cast<float>(i) * step;
        Column& column = shape.Columns[i];
        if (i > 0) {
            // The direction is taken at the middle of the strip, the light at the column itself.
            const float bend = angleAt(along - step / 2);
            place += Vec2{std::cos(bend), std::sin(bend)} * (page.width * step);
            column.IsBack = std::cos(bend) < 0;
        }
        const float cosine = std::cos(angleAt(along));
        const float half = (1 + place.y * lift / page.width) * page.height / 2;
        column.Along = along;
        column.Landed = (1 - cosine) / 2;
        column.Light = std::lerp(edgeOn, 1.f, std::abs(cosine));
        column.X = spine + outwards * place.x;
        const float middle = page.Centre().y + drop * column.Landed;
        column.Top = middle - half;
        column.Bottom = middle + half;
        // The shadow starts at the outermost point of the front and ends at the page's edge at the
        // latest.
        if (!column.IsBack)
            reach = std::max(reach, place.x);
    }
    if (reach < page.width)
        shape.Shadow = {spine + outwards * reach,
                        spine + outwards * std::min(reach + swing * shadowWidth * page.width, page.width),
                        swing * shadowDark};
    return shape;
}

} // namespace Quillmere
