#pragma once

#include "engine/ui/Element.hpp"
#include "game/ui/spells/CastFiles.hpp"

namespace Quillmere {

/// Draws the signs of spells on the casting screen, inside the ring of RingView.
class SignsView {
public:
    SignsView(Ui::Element& ground, std::shared_ptr<const CastFiles> files);

    /// `dull` are the signs of spells that can't be cast now.
    void Show(std::span<const SpellSymbolNode> signs, std::span<const SpellSymbolNode> dull = {});
    /// The elements of all signs but the dull ones.
    const std::vector<Ui::ElementPtr>& Places() const { return _places; }
    void SetOpacity(float opacity) { _layer->Style().Opacity(opacity); }

private:
    Ui::ElementPtr Add(const SpellSymbolNode& node);

    const std::shared_ptr<const CastFiles> _files;
    const Ui::ElementPtr _layer = std::make_shared<Ui::Element>("cast_signs");
    std::vector<Ui::ElementPtr> _places;
};

} // namespace Quillmere
