#pragma once

#include "engine/tasks/Generation.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/Element.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/ui/spells/CastRingSigil.hpp"

namespace Quillmere {

/// Draws the figure of lines that stands for a school of magic.
class SigilView final : public OwnsFlows {
public:
    /// With `glows`, the lines are red light instead of the palette's colours.
    SigilView(Ui::Element& ground, std::shared_ptr<const PaletteResource> palette, bool glows = false);

    /// Shows the figure at once. -1 removes it.
    void Show(int school);
    /// Changes the figure step by step. A later call stops this one.
    Task<> ChangeAsync(int school);

private:
    struct Lines {
        CastRingSigil::Figure Figure;
        Rgba Color;
    };
    void Draw(std::vector<Lines> lines);
    void Rest();
    Rgba InkOf(int pen) const;

    const std::shared_ptr<const PaletteResource> _palette;
    const bool _glows;
    const Ui::ElementPtr _paper = std::make_shared<Ui::Element>("cast_sigil");
    const std::shared_ptr<std::vector<Lines>> _lines = std::make_shared<std::vector<Lines>>();
    int _school = -1;
    Generation _changes;
};

} // namespace Quillmere
