#pragma once

#include "game/ui/inventory/look/ItemPictures.hpp"
#include "game/ui/inventory/look/PackLayout.hpp"

namespace Quillmere {

class PackView;

/// What stands around the goods: the picture in the window, the party's money, the ring of the active member.
class PackFrame {
public:
    explicit PackFrame(std::shared_ptr<ItemPictures> pictures) : _pictures(std::move(pictures)) {}

    void Draw(const PackView& pack, const PackLayout& layout);
    /// To be called when the selection has changed.
    void DrawWindow(const PackView& pack);
    /// The picture in the window, see ContainerImage.
    static int PictureOf(const PackView& pack);

private:
    void DrawMoney(const PackView& pack, const PackLayout& layout);
    void DrawRing(const PackView& pack);

    const std::shared_ptr<ItemPictures> _pictures;
    Ui::ElementPtr _window, _money, _ring;
};

} // namespace Quillmere
