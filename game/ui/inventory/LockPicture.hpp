#pragma once

#include "engine/tasks/Cancel.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"

namespace Quillmere {

/// A lock and its latch, as large as the lock is hard to open.
class LockPicture : public OwnsFlows {
public:
    /// The rest needs what this loads.
    Task<> LoadAsync(std::shared_ptr<IResourceProviderService> resources, int difficulty);

    /// In place of where it was before.
    void DrawOn(Ui::Element& stage);
    void Remove();
    /// Where tools are tried. Null when there is no picture of it.
    const Ui::ElementPtr& Body() const { return _body; }
    Task<> RaiseLatchAsync(CancelToken token);

private:
    Ui::ElementPtr AddPiece(const char* name, const ItemPictures::Picture& picture, Vec2 corner);

    ItemPictures::Picture _latchPicture, _bodyPicture;
    Ui::ElementPtr _layer, _latch, _body;
};

} // namespace Quillmere
