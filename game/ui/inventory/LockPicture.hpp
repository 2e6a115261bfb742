#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"

namespace Quillmere {

/// Draws a lock and its latch. Harder locks have larger pictures.
class LockPicture : public OwnsFlows {
public:
    LockPicture(IResourceProviderService& resources, int difficulty);

    /// Replaces an earlier drawing.
    void DrawOn(Ui::Element& stage);
    void Remove();
    /// The lock without its latch: drop keys and picks here. Null while no lock is drawn.
    const Ui::ElementPtr& Body() const { return _body; }
    Task<> RaiseLatchAsync(CancelToken token);

private:
    Ui::ElementPtr AddPiece(const char* name, const ItemPictures::Picture& picture, Vec2 corner);

    const ItemPictures::Picture _latchPicture, _bodyPicture;
    Ui::ElementPtr _layer, _latch, _body;
};

} // namespace Quillmere
