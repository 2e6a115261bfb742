#include "game/world/model/scene/BillboardSprite.hpp"

#include "engine/graphics/Material.hpp"
#include "game/options/GameOptions.hpp"

namespace Quillmere {

/// The camera's direction without its slope. All pictures face the same way, wherever they stand: a hair aside, so
/// that those of a row don't lie in one plane, where rounding would choose line by line which of them is seen.
static Vec3 FlatForwardOf(const WorldCamera& camera)
{
    Vec3 right = camera.Lens().Right();
    right.y = 0;
    right = Dot(right, right) > 1e-8f ? Normalized(right) : Vec3{1, 0, 0};
    constexpr float hair = 0.0115f; // between two steps of a view that is turned: those are a quarter of a degree
    return Normalized(Cross(right, {0, 1, 0}) + right * hair);
}

Vec3 BillboardSprite::UpAt(Vec3 place, const Camera& lens)
{
    constexpr Vec3 up{0, 1, 0};
    const Vec3 way = place - lens.position;
    const float away = Dot(way, lens.Forward());
    if (!GameOptions::Enhanced() || away <= 0)
        return up;
    return up + lens.Right() * (Dot(way, lens.Right()) * lens.Forward().y / away);
}

void BillboardSprite::Turn(Vec3 forward)
{
    if (forward == _forward)
        return;
    _forward = forward;
    Object().SetWorldRotation(Quaternion::Looking(forward));
}

void BillboardSprite::Face(const WorldCamera& camera)
{
    Turn(FlatForwardOf(camera));
}

bool BillboardSprite::IsSeenFrom(Vec3 eye) const
{
    static const NameId hide = Name("_OrvSpriteNearHide"), show = Name("_OrvSpriteNearShow");
    const float hidden = Globals::Get(hide).x;
    return Globals::Get(show).x <= hidden || Length(Object().World().place - eye) > hidden;
}

Affine BillboardSprite::DrawnBy(const Camera& lens) const
{
    Affine drawn = Object().World();
    drawn.y = UpAt(drawn.place, lens) * Length(drawn.y);
    return drawn;
}

void BillboardTurner::LateUpdate()
{
    if (!Viewer)
        return;
    const Vec3 forward = FlatForwardOf(*Viewer);
    for (BillboardSprite* const sprite : BillboardSprite::On(Object().In()))
        sprite->Turn(forward);
}

} // namespace Quillmere
