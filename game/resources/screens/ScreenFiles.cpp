#include "game/resources/screens/ScreenFiles.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere {

namespace {

// Used when this copy lacks a screen's own files
constexpr std::string_view UsualTemplate = "REQ_OPT0.DAT", UsualBackground = "OPTIONS0.SCX";

/// Buttons that a template must have. Without `Kind`, they may be of any kind.
struct HeldButtons {
    std::optional<ElementType> Kind;
    std::vector<int> Actions;
};
BOOST_DESCRIBE_STRUCT(HeldButtons, (), (Kind, Actions))

struct Row {
    std::string Screen;
    std::string Template;   // empty: always found by its buttons
    std::string Background; // empty: the screen has none
    std::vector<HeldButtons> Holds;
    std::size_t FormFields = 0; // 0 for no form
};
BOOST_DESCRIBE_STRUCT(Row, (), (Screen, Template, Background, Holds, FormFields))

bool HasAll(const UserInterface& screen, const std::vector<HeldButtons>& wanted)
{
    return std::ranges::all_of(wanted, [&](const HeldButtons& held) {
        return std::ranges::all_of(held.Actions, [&](int action) {
            return std::ranges::any_of(screen.MenuEntries, [&](const UiElement& element) {
                return element.ActionId == action && (!held.Kind || element.ElementType == *held.Kind);
            });
        });
    });
}

/// All files whose names begin with `start`, without those that can't be decoded.
template <class Record>
std::map<std::string, std::shared_ptr<const Record>> LoadAll(const IResourceProvider& files, std::string_view start)
{
    std::map<std::string, std::shared_ptr<const Record>> records;
    for (const auto& [name, place] : files.GetDictionary(ResourceExtraction::ResourceType::General)) {
        if (!name.starts_with(start) || !name.ends_with(".DAT"))
            continue;
        try {
            records[name] = files.GetResource<Record>(name);
        } catch (const Errors::Error&) {
            continue; // loading the file by its name reports the error
        }
    }
    return records;
}

/// The template with all these buttons and the fewest others. Empty when there is none.
std::string FindTemplate(const std::vector<HeldButtons>& wanted, const IResourceProvider& files)
{
    std::string found;
    std::size_t fewest = std::numeric_limits<std::size_t>::max();
    for (const auto& [name, screen] : LoadAll<UserInterface>(files, "REQ_")) {
        if (screen->MenuEntries.size() < fewest && HasAll(*screen, wanted)) {
            found = name;
            fewest = screen->MenuEntries.size();
        }
    }
    return found;
}

std::string FindForm(std::size_t fields, const IResourceProvider& files)
{
    for (const auto& [name, form] : LoadAll<InputForm>(files, "IN_"))
        if (form->Fields.size() == fields)
            return name;
    return {};
}

/// "LBL_OPT0.DAT" for "REQ_OPT0.DAT", when it is there.
std::string FindLabels(std::string_view templateName, const IResourceProvider& files)
{
    if (!templateName.starts_with("REQ_"))
        return {};
    const std::string labels = fmt::format("LBL_{}", templateName.substr(4));
    return files.CanProvideResource(labels) ? labels : "";
}

} // namespace

std::map<std::string, ScreenFiles> FindScreenFiles(const IResourceProvider& files)
{
    std::map<std::string, ScreenFiles> screens;
    for (const Row& row : FromJson<std::vector<Row>>(Json::Parse(FindEmbedded("screens.json").value()))) {
        ScreenFiles& screen = screens[row.Screen];
        screen.Template = row.Template;
        if (!row.Holds.empty() && !files.CanProvideResource(row.Template))
            screen.Template = FindTemplate(row.Holds, files);
        if (screen.Template.empty() && row.Template.empty())
            screen.Template = UsualTemplate;
        screen.Labels = FindLabels(screen.Template, files);
        if (row.FormFields > 0)
            screen.Form = FindForm(row.FormFields, files);
        if (!row.Background.empty())
            screen.Background = files.CanProvideResource(row.Background) ? row.Background : UsualBackground;
    }
    return screens;
}

} // namespace Quillmere
