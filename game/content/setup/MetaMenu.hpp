#pragma once

#include "engine/platform/System.hpp"
#include "engine/tasks/Completion.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/ui/Panel.hpp"
#include "game/content/setup/SetupCards.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class EnhancedArt;
class FileDialog;
struct Folders;
class IAndroidSetupPicker;
class IInputLayerStack;
class IWindow;
class SetupPicks;
class StoneFrame;
enum class NavDirection;

/// The set-up screen, which asks for the player's copy of the old game when there is none. Uses no file of that game.
class MetaMenu final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<IWindow> Window;
        std::shared_ptr<EnhancedArt> Art;
        std::shared_ptr<FileDialog> Dialog;
        std::shared_ptr<IInputLayerStack> Layers;
        std::shared_ptr<Quillmere::Folders> Folders;
        std::function<IAndroidSetupPicker*()> Phone; // gives null on a computer
        ProgramInfo Program;
    };
    explicit MetaMenu(Needs needs);
    ~MetaMenu();

    /// `existing` tells what is wrong with the copy that was played until now. None at the first start.
    void Show(std::optional<GameFilesReport> existing);
    /// Ends when the player presses "Play". OrvResourceSettings::GamePath then has his choice.
    Task<> WaitForDialogAsync();
    bool IsOpen() const { return _document != nullptr; }
    void Close();

    /// Lets a test see the texts of another platform.
    static std::optional<SetupPlatform>& PlatformForTest();

private:
    void Build();
    void Render();
    void TakeKeys();
    std::vector<Ui::ElementPtr> Buttons() const;
    void Lead(NavDirection way) const;
    void Press(Ui::ElementPtr button) const;
    void Play();
    void OpenPage(const std::string& address) const;
    void CopyVersion();
    void ShareOrOpenLog() const;
    void KeepTouchSizeOnSmallPhones() const;
    std::string StepLine() const;
    std::string Version() const;
    bool IsInPlace() const;

    const Needs _needs;
    const std::shared_ptr<SetupState> _state = std::make_shared<SetupState>();
    std::shared_ptr<SetupPicks> _picks;
    std::unique_ptr<SetupCards> _cards;
    SetupCards::Places _places;
    SetupStep _drawn = SetupStep::Welcome;
    Ui::ElementPtr _document;
    std::shared_ptr<StoneFrame> _frame;
    Connection _keys;
    Completion<> _played;
    bool _done = false;
    const Logger _logger = Logger::For<MetaMenu>();
};

} // namespace Quillmere
