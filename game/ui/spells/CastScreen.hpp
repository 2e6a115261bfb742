#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/spells/ISpellScreens.hpp"

namespace Quillmere {

class CastTable;
class EnhancedArt;
class EnhancedCastLayout;
class GameFontText;
class GameSession;
class IDialogManager;
class IMenuSoundService;
class IPointer;
class IResourceProviderService;
class IScreenFade;
class ScreenNavigator;
class TravelPieces;
class SpellChoice;
struct CastFiles;

/// The screen on which the player chooses a spell, while travelling or in a fight.
class CastScreen final : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<TravelPieces> Pieces;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IScreenFade> Fade;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<EnhancedArt> Art;
    };
    CastScreen();
    ~CastScreen() override;
    void Construct(Needs needs) { _needs = std::move(needs); }

    /// Carries out the chosen spell while the screen stays open. When the screen closes, the token is cancelled.
    using Work = std::function<Task<>(int caster, CastChoice choice, CancelToken token)>;
    /// Ends when the screen has closed. Unset when the player has chosen no spell, or when the screen was open already.
    Task<std::optional<CastChoice>> ChooseAsync(std::optional<CastVisit> fight, Work work = {});

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;
    bool OnUnmatchedScancode(int key) override;

    void OnDisable() override;

protected:
    void BuildWhileHidden() override;

private:
    struct Request {
        std::optional<CastVisit> Fight;
        Work DoWork;
        std::optional<CastChoice> Chosen;
    };
    void BeginChoice();
    void AddPieces(const Ui::ElementPtr& stage);
    std::shared_ptr<EnhancedCastLayout> MakeEnhanced();
    Rect WipedPart() const;
    void MarkCaster();
    void RenewKeys();
    Task<> ChooseCasterAsync(int slot);
    Task<> TakeAsync(CastChoice choice);
    void Leave();

    std::optional<Needs> _needs;
    const Logger _logger{"CastScreen"};
    std::optional<Request> _request; // unset while the screen is closed
    std::shared_ptr<const CastFiles> _files;

    // Null while the screen is closed
    std::shared_ptr<SpellChoice> _choice;
    std::shared_ptr<CastTable> _table;
    std::shared_ptr<EnhancedCastLayout> _enhanced; // also null in the old look
    std::vector<Connection> _pieces;
    Ui::ElementPtr _casterMark;
    bool _takesInput = false;
};

} // namespace Quillmere
