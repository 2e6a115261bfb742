#pragma once

#include "engine/tasks/Cancel.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"

namespace Quillmere {

/// A lock and its latch. The harder the lock is to open, the larger it is.
class LockPicture : public OwnsFlows {
public:
    Task<> LoadAsync(std::shared_ptr<IResourceProviderService> resources, int difficulty);

    /// Draws what has been loaded, in place of an earlier drawing.
    void DrawOn(Ui::Element& stage);
    void Remove();
    /// Where tools are tried. Null without a picture of the lock.
    const Ui::ElementPtr& Body() const { return _body; }
    Task<> RaiseLatchAsync(CancelToken token);

private:
    Ui::ElementPtr AddPiece(const char* name, const ItemPictures::Picture& picture, Vec2 corner);

    ItemPictures::Picture _latchPicture, _bodyPicture;
    Ui::ElementPtr _layer, _latch, _body;
};

} // namespace Quillmere
