#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class GameSession;
class IResourceProviderService;
struct FontResource;
struct PaletteResource;

/// The plaque at the top of the screen, with a sign for each active spell.
class SpellEffectCaptionView {
public:
    SpellEffectCaptionView(std::shared_ptr<GameSession> session, std::shared_ptr<IResourceProviderService> resources)
        : _session(std::move(session)), _resources(std::move(resources))
    {
    }
    SpellEffectCaptionView(const SpellEffectCaptionView&) = delete;
    ~SpellEffectCaptionView();

    void Build(Ui::Element& stage);

private:
    void Refresh();

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<IResourceProviderService> _resources;
    Ui::ElementPtr _plaque, _signs;
    std::shared_ptr<const FontResource> _font;
    std::shared_ptr<const PaletteResource> _palette;
    int _shown = 0; // a bit for each spell that shows, see SpellPaletteEvents
};

} // namespace Quillmere
