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

/// What a temple asks for a cure, written on a stage in the words of the old game. The place is the dialogue's own; the
/// dialogue itself doesn't show.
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

    /// In place of the quote before. The newest one wins.
    Task<> DrawAsync(Ui::ElementPtr stage, int character, int groats);
    void Clear();

private:
    const Needs _needs;
    Ui::ElementPtr _box;
    long _drawing = 0; // counts them
};

} // namespace Quillmere
