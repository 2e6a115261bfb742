#pragma once

#include "engine/tasks/Task.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere {

class GameFontText;
class IInputLayerStack;
class IPointer;
class IResourceProviderService;

/// Shows the game's version over an old menu, in the menu's colours.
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
    /// Shows the version if the key is V. False for other keys.
    bool OnKey(int scancode, const Ui::ElementPtr& documentRoot) const;

private:
    Ui::ElementPtr Make() const;

    const Needs _needs;
};

} // namespace Quillmere
