#pragma once

#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class GameFontText;
class GameFonts;
class GameSession;
class IDialogManager;
class IResourceProviderService;

/// Writes the price of a cure on the screen. The text and its place come from a dialogue of the old game.
class TempleQuoteView {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<GameFonts> Fonts;
        std::shared_ptr<GameFontText> Letters;
    };
    explicit TempleQuoteView(Needs needs) : _needs(std::move(needs)) {}

    void Draw(Ui::Element& stage, int character, int groats);
    void Clear();

private:
    const Needs _needs;
    Ui::ElementPtr _box;
};

} // namespace Quillmere
