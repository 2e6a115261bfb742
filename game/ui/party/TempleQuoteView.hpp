#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class GameFontText;
class GameFonts;
class GameSession;
class IDialogManager;
class IResourceCache;

/// Writes on a stage what a temple asks for a cure, with the words and the place of the old dialogue.
class TempleQuoteView final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IResourceCache> Resources;
        std::shared_ptr<GameFonts> Fonts;
        std::shared_ptr<GameFontText> Letters;
    };
    explicit TempleQuoteView(Needs needs) : _needs(std::move(needs)) {}

    /// Takes the place of the quote before. The newest one wins.
    Task<> DrawAsync(Ui::ElementPtr stage, int character, int groats);
    void Clear();

private:
    const Needs _needs;
    Ui::ElementPtr _box;
    long _drawing = 0; // the newest one's number
};

} // namespace Quillmere
