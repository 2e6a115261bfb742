#pragma once

#include "engine/base/Handler.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/content/setup/SetupState.hpp"

namespace Quillmere {

/// What the buttons on the cards do.
struct SetupActions {
    Handler<> FindFiles, Browse, UseFound, PickFolderOnPhone, PickFilesOnPhone, ChooseAgain, Play;
    Handler<const std::string&> OpenPage;
    Handler<> CopyVersion, ShareOrOpenLog; // ShareOrOpenLog is empty without a log
    Handler<> Draw;                        // called after each of the others
};

/// Fills the places of the set-up screen with texts, buttons and links.
class SetupCards {
public:
    struct Places {
        Ui::ElementPtr Top, Body, Buttons, Links;
    };
    /// `version` is shown to players who need help.
    SetupCards(Places places, SetupState& state, SetupActions actions, std::string version);

    /// Draws the current card. `isInPlace`: the old game's files are played where they lie.
    void Draw(bool isInPlace);

private:
    void Welcome();
    void FindOnPhone();
    void Found();
    void Browse();
    void Check(bool isInPlace);
    void Help();
    void Stuck();

    void Title(std::string_view key);
    void Text(std::string_view key, bool isRemark = false);
    void AddLabel(std::string text, std::initializer_list<std::string_view> classes);
    void StatusOrNote();
    void Note(std::string text);
    void Folder(const Path& folder);
    void HelpBody(std::string_view key);
    void FileRow(const std::string& name, bool isOk);
    Ui::ElementPtr AddButton(std::string text, std::string_view look, Ui::ElementPtr to, Handler<> action);
    Ui::ElementPtr Primary(std::string_view key, Handler<> action);
    void Outline(std::string_view key, Handler<> action);
    void Link(std::string_view key, Handler<> action);
    void PageLink(std::string_view key, const std::string& address, std::string_view look);
    void WhereLink();
    void StuckLink();
    void BackLink();
    bool KeepsSideRemark() const;

    const Places _places;
    SetupState& _state;
    const SetupActions _actions;
    const std::string _version;
};

} // namespace Quillmere
