/*
 * Turns the command line into a StartRequest and carries it out. RunAsync sets up mods, language
 * and words, shows "Loading", and has LoadAsync find the old game's files and load from them; then
 * BeginAsync loads a save or runs a start state. When loading fails with mods, it is tried again
 * without them, and the player is told so once the game has begun. The steps share
 * OrvResourceSettings::GamePath(), which Obey, the setup menu and StartFault can change.
 */
#include "game/core/start/StartSequence.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/Font.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/BuiltInArt.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"
#include "game/assets/overrides/BuiltInFiles.hpp"
#include "game/audio/SoundBank.hpp"
#include "game/content/import/GameFilesSearch.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/content/names/GameFilesCheck.hpp"
#include "game/content/setup/GameFilesText.hpp"
#include "game/content/setup/MetaMenu.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/start/StartChooser.hpp"
#include "game/core/start/StartFault.hpp"
#include "game/core/start/StartStates.hpp"
#include "game/dialogue/OwnWords.hpp"
#include "game/options/GameOptions.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/text/UiStringLoader.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"

namespace Quillmere {

// For the words "-orv-load", "GAMES", "7", three words remain from the option on, so the folder is
// GAMES and the slot 7. A slot of 100 or one that isn't a number gives an empty request, which
// begins as usual.
StartRequest StartRequest::Parse(const std::vector<std::string>& words)
{
    constexpr int mostSlots = 99;
    const auto load = std::ranges::find(words, "-orv-load");
    if (load == words.end())
        return {.State = words.empty() ? "" : words.front()};
    // A state named before an incomplete option is dropped as well.
    if (words.end() - load < 3 || load[1].empty())
        return {};
    try {
        const int slot = ParseInt(load[2]);
        return slot >= 0 && slot <= mostSlots ? StartRequest{.SaveFolder = load[1], .SaveSlot = slot} : StartRequest();
    } catch (const Errors::Error&) {
        return {};
    }
}

StartRequest StartRequest::Obey(std::vector<std::string> words)
{
    // Looks at `words` afresh in each call, so the second test below sees the word after the
    // folder. With a folder and then "MainMenuState", the first test fails, the folder is taken
    // out, and the second test succeeds.
    const auto isPlaceToBegin = [&] {
        return words.empty() || words.front().starts_with('-') || StartStates::Find(words.front());
    };
    Path copy;
    std::error_code unknown;
    // The name of a state wins over a folder with the same name. With the error code, a path that
    // can't be examined counts as no folder instead of throwing.
    if (!isPlaceToBegin() && std::filesystem::is_directory(words.front(), unknown)) {
        const Path named = std::filesystem::absolute(words.front());
        // When the search finds nothing, the named folder itself is checked, so that the message
        // can list what it lacks.
        copy = GameFilesSearch::FindGameFolder(named, GameFilesSearch::UsualDepth).value_or(named);
        if (const GameFilesReport files = GameFilesCheck::Check(copy); !files.AllOk())
            throw Errors::NotFound(fmt::format("{}: {}", copy.string(), GameFilesText::Problems(files, true)));
        words.erase(words.begin());
    }
    if (!isPlaceToBegin())
        throw Errors::NotFound(fmt::format("There is no folder \"{}\".", words.front()));
    // Comes after both tests, so that a refused command line leaves the path as it was.
    if (!copy.empty())
        OrvResourceSettings::BorrowGamePath(copy.string());
    return Parse(words);
}

/// Shows "Loading" until the game is ready. The old game's letters can't be read yet.
static Ui::ElementPtr ShowLoading(Ui::Panel& panel)
{
    const auto letters = std::as_bytes(std::span(FindEmbedded("fonts/alegreya.ttf").value()));
    panel.SetDefaultFont(std::make_shared<const Ui::Font>(
        Ui::Font{.regular = Ui::FontFace::Load({letters.begin(), letters.end()}, "alegreya.ttf")}));
    const Ui::ElementPtr document = panel.Open("BackgroundLoading", 0);
    document->Style().AlignItems(Ui::Align::Center).JustifyContent(Ui::Justify::Center);
    const auto word = std::make_shared<Ui::Label>("Loading");
    word->SetText(UiTemplates::Format(UiTemplates::BootLoading));
    word->Style().Color(White).FontSize(Ui::Px(40));
    document->Add(word);
    return document;
}

/// Lets the player choose a copy of the old game, unless he has one that can be played.
Task<> StartSequence::RequireGameFilesAsync()
{
    // Stays empty when no path is stored. The setup menu thus gets either nothing or the report of
    // a copy that failed the check.
    std::optional<GameFilesReport> files;
    if (const std::string folder = OrvResourceSettings::GamePath(); !folder.empty())
        files = GameFilesCheck::Check(folder);
    if (!files || !files->AllOk()) {
        _logger.LogInformation("Game files not set up or not intact. Loading MetaMenu to prompt user.");
        if (files)
            _logger.LogWarning("{GamePath} can't be played: {Files}", OrvResourceSettings::GamePath(), files->Files);
        _needs.Setup->Show(files);
        co_await Finally([&] { return _needs.Setup->WaitForDialogAsync(); }, [&] { _needs.Setup->Close(); });
        _logger.LogInformation("MetaMenu dialog completed. GamePath attempt: '{GamePath}'",
                               OrvResourceSettings::GamePath());
    }
    _logger.LogInformation("Using GamePath: {GamePath}", OrvResourceSettings::GamePath());
}

Task<> StartSequence::RunAsync(StartRequest request)
{
    _logger.LogInformation("StartAsync() initiated.");
    // The order counts: language packs are read once the mods are known, the catalog is translated
    // by the current pack, and "Loading" takes its text after that.
    ModLayers::Initialize(_needs.Mods, GameOptions::Enhanced() ? ModMode::Enhanced : ModMode::Classic, _needs.Program);
    LanguagePacks::Reload(); // mods may bring the player's language
    UiStrings::SetCatalog(
        std::make_shared<const UiStringCatalog>(UiStringCatalog::Embedded()->TranslatedBy(*LanguagePacks::Current())));
    const Ui::ElementPtr loading = ShowLoading(*_needs.Panel);
    bool isWhole = false;
    try {
        isWhole = co_await Finally([this] { return LoadAsync(); }, [&] { loading->Remove(); });
    } catch (const Errors::Cancelled&) {
        // Both handlers pass the error on to the caller. They differ only in that a stopped game
        // isn't logged as an error.
        _logger.LogInformation("Play stopped before initialization finished; the boot goes no further.");
        throw;
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "Error during initialization");
        throw;
    }
    _logger.LogInformation("Initialization complete. Starting game.");
    co_await BeginAsync(std::move(request));
    constexpr int plainPage = 139;
    // Shown only after BeginAsync has returned, and not awaited, so RunAsync ends while the player
    // may still be reading.
    if (!isWhole)
        Forget(ShowOwnWords(_needs.Dialogs, plainPage, UiTemplates::Format(UiTemplates::StartedWithoutMods)), _logger);
}

/// Switches all mods off for this run. False when there were none.
static bool LeaveModsOut(Assets& files)
{
    ModLayers::Current().Mods.Active.clear();
    // The number removed tells whether there was anything to switch off. After a success, another
    // call finds no such locator and returns false, which keeps LoadAsync from trying forever.
    return std::erase_if(files.locators, [](const auto& one) { return one->Name() == "OverrideResourceLocator"; }) > 0;
}

Task<bool> StartSequence::LoadAsync()
{
    co_await NextUpdate(2); // so that "Loading" is drawn before the window stands still for a moment
    co_await RequireGameFilesAsync();
    // `isWhole` becomes false before any second try. With mods, a first failure leads to a try
    // without them, and a success then returns false. Without mods, the first failure is thrown on
    // at once, as OfCopy words it.
    for (bool isWhole = true;; isWhole = false) {
        std::exception_ptr error;
        try {
            co_await LoadOldGameAsync();
            co_return isWhole;
        } catch (const std::exception&) {
            error = std::current_exception();
        }
        if (!LeaveModsOut(*_needs.Files))
            std::rethrow_exception(StartFault::OfCopy(error));
        _logger.LogError(error, "The game doesn't start with its mods, so it starts without them");
    }
}

Task<> StartSequence::LoadOldGameAsync()
{
    // In classic mode this is an empty task, so that the wait below serves both modes.
    const Task<> art = GameOptions::Enhanced() ? _needs.Art->PreloadAsync() : Task<>();
    _logger.LogInformation("Initializing ResourceManagement.");
    // Must come before the words, letters and sounds, which are looked up in the resources that it
    // sets up.
    ResourceManagementInitializer::InitializeResourceManagement(*_needs.Files);
    UiStringLoader::Install(*_needs.Resources, *LanguagePacks::Current(), _logger); // mods have words, too
    _needs.Letters->Install();                                                      // every first screen needs them
    // The preferred bank has to be named before SoundBank::LoadAsync runs. When none is located,
    // no preference is set.
    if (const auto bank = _needs.Files->Locate(SoundBank::Address, &TypeOf<SoundBankFile>()))
        SoundBank::Prefer(bank->id);
    co_await SoundBank::LoadAsync();
    _needs.Preferences->EnsureLoaded();
    co_await art;
    _needs.Book->Preload();
}

Task<> StartSequence::BeginAsync(StartRequest request)
{
    // A slot of -1 means that no save was asked for.
    if (request.SaveSlot >= 0 && _needs.Program.development) {
        const auto path = _needs.Saves->SlotFullPath(request.SaveFolder, request.SaveSlot);
        std::error_code unknown;
        if (path && std::filesystem::exists(*path, unknown)) {
            _logger.LogInformation("Boot load: {Path}", *path);
            // When the save is missing or LoadSave returns false, the start goes on below as if
            // none had been named. Parse leaves State empty beside a save, so a development build
            // then shows the chooser.
            if (co_await _needs.Flow->LoadSave(path->string()))
                co_return;
        } else {
            _logger.LogError("Boot load: no save at {Path}", path.value_or(request.SaveFolder));
        }
    }
    const StartState* const state = co_await StateFor(request.State);
    // The pointer is never null, since StateFor falls back to the chooser or to the first state.
    co_await _needs.Begin(*state);
}

// A known name wins; otherwise development builds ask, and others begin at the first state. The
// name is taken by value because the coroutine may outlive the caller's string.
Task<const StartState*> StartSequence::StateFor(std::string name)
{
    if (const StartState* const state = StartStates::Find(name)) {
        _logger.LogInformation("Start entry preselected (no menu): {Entry}", state->Id);
        co_return state;
    }
    if (!name.empty()) {
        std::vector<std::string> known;
        for (const StartState& each : StartStates::All())
            known.push_back(each.Id);
        _logger.LogWarning("Unknown start entry '{Name}'. Known: {Known}", name,
                           fmt::format("{}", fmt::join(known, ", ")));
    }
    if (_needs.Program.development)
        co_return co_await StartChooser::AskAsync(_needs.Panel);
    co_return &StartStates::All().front();
}

} // namespace Quillmere
