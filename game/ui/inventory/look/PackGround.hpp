#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"
#include "game/ui/inventory/look/PackLayout.hpp"

namespace Quillmere {

/// The dark boxes in which goods lie. Shadows show where a member wears things; what he wears covers them.
class PackGround {
public:
    explicit PackGround(std::shared_ptr<ItemPictures> pictures) : _pictures(std::move(pictures)) {}

    enum class Wearer { Nobody, Fighter, Caster };
    void Clear();
    /// `isWide`: one box for all.
    void Draw(Ui::Element& on, const PackLayout& layout, bool isWide, Wearer wearer);

    /// Where a member wears things; null while nobody's pack shows.
    const Ui::ElementPtr& Worn() const { return _worn; }

private:
    Ui::ElementPtr AddBox(Ui::Element& on, const Rect& place);
    void AddShadow(Ui::Element& on, const PackLayout& layout, const LayoutHint& authored, ObjectType type,
                   std::string picture);

    const std::shared_ptr<ItemPictures> _pictures;
    std::vector<Ui::ElementPtr> _drawn;
    Ui::ElementPtr _worn;
};

} // namespace Quillmere
