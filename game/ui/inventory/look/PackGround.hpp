#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/ui/inventory/look/ItemPictures.hpp"
#include "game/ui/inventory/look/PackLayout.hpp"

namespace Quillmere {

/// Draws the dark boxes behind the goods, and outlines where a member's crossbow and armour would lie.
class PackGround {
public:
    explicit PackGround(std::shared_ptr<ItemPictures> pictures) : _pictures(std::move(pictures)) {}

    enum class Wearer { Nobody, Fighter, Caster };
    void Clear();
    /// `isWide` draws a single box, without a part for worn items.
    void Draw(Ui::Element& on, const PackLayout& layout, bool isWide, Wearer wearer);

    /// The box for worn items. Null when no member's pack is drawn.
    const Ui::ElementPtr& Worn() const { return _worn; }

private:
    Ui::ElementPtr AddBox(Ui::Element& on, const Rect& place);
    void AddShadow(Ui::Element& on, const PackLayout& layout, const LayoutHint& authored, ObjectType type,
                   const std::string& picture);

    const std::shared_ptr<ItemPictures> _pictures;
    std::vector<Ui::ElementPtr> _drawn;
    Ui::ElementPtr _worn;
};

} // namespace Quillmere
