#pragma once

#include "engine/tasks/Task.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere {

class GameFontText;
class IInputLayerStack;
class IPointer;
class IResourceProviderService;

/// Shows the game's version over a menu, in the colours of the old options.
class VersionBannerView final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IInputLayerStack> Layers;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<GameFontText> Letters;
        std::string Version;
    };
    explicit VersionBannerView(Needs needs) : _needs(std::move(needs)) {}

    /// Shows the version until the next click or tap. Keys do nothing meanwhile.
    Task<> ShowAsync(Ui::ElementPtr documentRoot) const;
    /// Shows the version when the player has typed V. False for another key.
    bool OnKey(int scancode, const Ui::ElementPtr& documentRoot) const;

private:
    Task<Ui::ElementPtr> MakeAsync() const;

    const Needs _needs;
};

} // namespace Quillmere
