/*
 * Serves screen templates from an embedded JSON file, which is parsed once, at the first lookup
 * that needs it. Each gets an id made of its name and a fixed ending, by which Find recognizes it.
 */
#include "game/resources/screens/PlainTemplates.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/resources/AspectCorrection.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view Ending = ".PLAIN";

/// What isn't said of a button is that of a button with words.
UiElement ReadButton(const Json& from)
{
    UiElement button{.ElementType = ElementType::TextButton, .Visible = true, .IconBase = UiElement::BlankStone};
    ReadInto(button, from, {.refuseUnknownMembers = true});
    return button;
}

std::map<std::string, UserInterface> Read()
{
    JsonReading how{.refuseUnknownMembers = true};
    how.Form<UiElement>(ReadButton);
    // `whole` is copied once the button form is set, so the buttons inside a screen get the
    // defaults of ReadButton.
    how.Form<UserInterface>([whole = how](const Json& from) {
        UserInterface screen{
            .Width = AspectCorrection::CanonicalWidth,
            .Height = AspectCorrection::CanonicalHeight,
            .Colorset = Colorset::Menu,
            .Frame = AspectCorrection::CanonicalFrame(),
        };
        ReadInto(screen, from, whole);
        return screen;
    });
    auto screens =
        FromJson<std::map<std::string, UserInterface>>(Json::Parse(FindEmbedded("templates.json").value()), how);
    for (auto& [name, screen] : screens)
        screen.Id = name + std::string(Ending);
    return screens;
}

const std::map<std::string, UserInterface>& All()
{
    static const auto all = Read();
    return all;
}

} // namespace

std::string PlainTemplates::NameFor(const std::string& screen)
{
    // The case of the name matters here, unlike in Find.
    const auto found = All().find(screen);
    return found == All().end() ? "" : found->second.Id;
}

std::shared_ptr<UserInterface> PlainTemplates::Find(std::string_view resourceId)
{
    // Other names leave here without loading the templates. Ending is in capitals, so the id is
    // compared in capitals, too.
    if (!Upper(resourceId).ends_with(Ending))
        return nullptr;
    for (const auto& [name, screen] : All()) {
        // The caller gets a copy, so its changes don't reach the shared table.
        if (SameIgnoringCase(screen.Id, resourceId))
            return std::make_shared<UserInterface>(screen);
    }
    return nullptr;
}

} // namespace Quillmere
