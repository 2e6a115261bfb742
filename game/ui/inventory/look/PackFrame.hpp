#pragma once

#include "game/ui/inventory/look/ItemPictures.hpp"
#include "game/ui/inventory/look/PackLayout.hpp"

namespace Quillmere {

class PackView;

/// What stands round the goods: the picture in the window, the party's money, the ring of whoever is meant.
class PackFrame {
public:
    explicit PackFrame(std::shared_ptr<ItemPictures> pictures) : _pictures(std::move(pictures)) {}

    void Draw(const PackView& pack, const PackLayout& layout);
    /// Alone, for the selection changes it.
    void DrawWindow(const PackView& pack);
    /// What the window shows, by number.
    static int PictureOf(const PackView& pack);

private:
    void DrawMoney(const PackView& pack, const PackLayout& layout);
    void DrawRing(const PackView& pack);

    const std::shared_ptr<ItemPictures> _pictures;
    Ui::ElementPtr _window, _money, _ring;
};

} // namespace Quillmere
