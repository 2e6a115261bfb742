#pragma once

#include "game/records/FullMapIcon.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class GameSession;
class IBookSpreadBackdrop;
class IDialogManager;
class IResourceProviderService;
class ScreenNavigator;
struct FontResource;
struct FullMapTowns;

namespace Ui {
class Panel;
}

/// The map of the whole land, with the party's mark and the name of the town under the pointer.
class FullMapView final : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IBookSpreadBackdrop> Table;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<Ui::Panel> Panel;
    };
    ~FullMapView() override;
    void Construct(Needs needs) { _needs = std::move(needs); }

    /// Opens the map, and ends when the player has closed it. When a chapter begins or a save is loaded, the map shows
    /// without this call, as a mere picture.
    Task<> OpenAsync();
    FullMapIcon Marker; // the party's mark, for the next time the map opens

    Task<> ShowAsync(bool fade) override;
    Task<> HideAsync(bool fade) override;
    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;
    bool OnUnmatchedScancode(int key) override;

    void OnDisable() override;
    void Update() override;

protected:
    void BuildWhileHidden() override;

private:
    /// The action id of the exit button.
    int Exit() const;
    void AddMarker(Ui::Element& stage);
    void AddTownName(Ui::Element& stage);
    std::optional<int> TownUnderPointer() const;
    void ShowTownName(std::optional<int> town);

    std::optional<Needs> _needs;
    bool _isForPlayer = false;
    Task<> _look;
    // Only while the map is open for the player
    std::shared_ptr<const FullMapTowns> _towns;
    std::shared_ptr<const FontResource> _letters;
    Rgba _ink;
    Ui::ElementPtr _townName;
    std::optional<int> _town;
};

} // namespace Quillmere
