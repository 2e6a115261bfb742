#pragma once

#include "game/ui/inventory/look/ItemPictures.hpp"
#include "game/ui/inventory/look/PackLayout.hpp"

namespace Quillmere {

class PackView;

/// Draws what stands around the goods: the container's picture, the party's money, and a ring around the active member.
class PackFrame {
public:
    explicit PackFrame(std::shared_ptr<ItemPictures> pictures) : _pictures(std::move(pictures)) {}

    void Draw(const PackView& pack, const PackLayout& layout);
    /// Draws only the container's picture. It shows a member's bag open while one of its items is selected.
    void DrawWindow(const PackView& pack);
    /// The number of the container's picture, see ContainerImage.
    static int PictureOf(const PackView& pack);

private:
    void DrawMoney(const PackView& pack, const PackLayout& layout);
    void DrawRing(const PackView& pack);

    const std::shared_ptr<ItemPictures> _pictures;
    Ui::ElementPtr _window, _money, _ring;
};

} // namespace Quillmere
