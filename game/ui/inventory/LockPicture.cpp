/*
 * Draws a lock as two pieces, latch and body, on a layer of its own. The pictures are loaded once,
 * and each DrawOn builds new elements from them, so an element got from Body is out of date after
 * the next drawing.
 */
#include "game/ui/inventory/LockPicture.hpp"

#include "engine/tasks/Wait.hpp"
#include "engine/ui/Inert.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/ui/inventory/PicklockWorkingSet.hpp"

#include <cmath>

namespace Quillmere {

static ItemPictures::Picture Load(IResourceProviderService& resources, int index)
{
    return resources.Load<const Sprite>(fmt::format("{}#{}", PicklockWorkingSet::LockIconSet, index));
}

LockPicture::LockPicture(IResourceProviderService& resources, int difficulty)
    : _latchPicture(Load(resources, PicklockWorkingSet::LatchImageIndex)),
      _bodyPicture(Load(resources, LockPicking::DifficultyTier(difficulty)))
{
}

void LockPicture::DrawOn(Ui::Element& stage)
{
    Remove();
    _layer = Ui::Layer("OrvPicklockLock");
    stage.Add(_layer);
    using namespace PicklockWorkingSet;
    _latch = AddPiece("lock_latch", _latchPicture, {LatchX, static_cast<float>(LatchY(0))});
    if (_bodyPicture) {
        // The body is centred in the panel on a whole pixel. A room of 31 gives 15.5, which rounds
        // to 16 in the usual rounding mode.
        const float room = PanelWidth - SpriteDisplay::DisplaySize(*_bodyPicture).x;
        _body = AddPiece("lock_body", _bodyPicture, {PanelX + std::nearbyint(room / 2), BodyY});
    }
}

void LockPicture::Remove()
{
    // Without a layer there is nothing to take off, so this can be called before the first drawing
    // or twice in a row.
    if (_layer)
        _layer->Remove();
    _layer = _latch = _body = nullptr;
}

Ui::ElementPtr LockPicture::AddPiece(const char* name, const ItemPictures::Picture& picture, Vec2 corner)
{
    // A missing picture leaves its piece null: without a body no drop hits the lock, and without a
    // latch RaiseLatchAsync ends at once.
    if (!picture)
        return nullptr;
    const auto piece = Ui::Inert(name);
    const Vec2 size = SpriteDisplay::DisplaySize(*picture);
    PlaceAt(*piece, {corner.x, corner.y, size.x, size.y})
        .BackgroundImage(Ui::Picture(*picture))
        .BackgroundSize(Ui::Percent(100), Ui::Percent(100));
    _layer->Add(piece);
    return piece;
}

Task<> LockPicture::RaiseLatchAsync(CancelToken token)
{
    if (!_latch)
        co_return;
    for (const int offset : PicklockWorkingSet::OpeningLatchOffsets) {
        // Each offset is held for one update, so the number of offsets sets how long the rise
        // takes.
        _latch->Style().Top(Ui::Px(static_cast<float>(PicklockWorkingSet::LatchY(offset))));
        co_await NextUpdate(token);
    }
}

} // namespace Quillmere
