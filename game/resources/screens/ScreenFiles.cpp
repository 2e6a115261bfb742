#include "game/resources/screens/ScreenFiles.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Geometry.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/records/screens/LabelSet.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/IResourceProvider.hpp"
#include "game/resources/screens/PlainTemplates.hpp"
#include "game/resources/screens/ScreenTextExtractors.hpp"

#include <set>

namespace Quillmere {

namespace {

constexpr std::string_view UsualStart = "REQ_", UsualBackground = "OPTIONS0.SCX";

/// What is known about the files of a screen: a row of data/screens.json.
struct Row {
    std::string Screen;
    std::string Template; // its name; when it is known, no other is looked for

    // What tells its template from all others. Buttons are meant by their action ids
    std::vector<int> Buttons; // a screen with a plain template has the same ones as that
    std::optional<int> Main;  // the button without which the screen is of no use
    std::optional<int> Icon;  // the picture of its exit
    Rect Draws;               // what the screen draws on its panel, in pixels of 1600 x 1200
    std::string SharesWith;   // the screen whose template serves for this one, too

    std::string Background;
    std::vector<std::string> Backgrounds; // guesses, the best first: "OPTIONS*.SCX" is OPTIONS1.SCX beside REQ_OPT1.DAT
    std::size_t Labels = 0;               // how many its label set has at least; 0: only a set with a fitting name
    std::size_t Fields = 0;               // how many lines its form has; 0 for no form
};
BOOST_DESCRIBE_STRUCT(Row, (),
                      (Screen, Template, Buttons, Main, Icon, Draws, SharesWith, Background, Backgrounds, Labels,
                       Fields))

std::vector<Row> ReadRows()
{
    JsonReading how;
    how.Form<Rect>([](const Json& from) {
        const auto [x, y, width, height] = FromJson<std::array<float, 4>>(from);
        return Rect(x, y, width, height);
    });
    auto rows = FromJson<std::vector<Row>>(Json::Parse(FindEmbedded("screens.json").value()), how);
    for (Row& row : rows) {
        if (const auto plain = PlainTemplates::Find(PlainTemplates::NameFor(row.Screen)))
            std::ranges::transform(plain->MenuEntries, std::back_inserter(row.Buttons), &UiElement::ActionId);
    }
    return rows;
}

template <class Record>
using Files = std::map<std::string, std::shared_ptr<const Record>>;

/// Templates and forms may have any name that isn't known. A file that is a form holds nothing else.
bool MayHold(const TypeInfo& record, const IResourceProvider& files, const std::string& name)
{
    if (const RecordType* const known = ExtractorFactory::FindByFile(name))
        return known->Record == record;
    if (record != TypeOf<InputForm>())
        return record == TypeOf<UserInterface>();
    Stream file = files.GetResourceStream(name);
    InExtractor::Extract(name, file);
    return file.Position() == file.Length();
}

/// All files with such records, without those that can't be decoded.
template <class Record>
Files<Record> LoadAll(const IResourceProvider& files)
{
    Files<Record> records;
    for (const auto& [name, place] : files.GetDictionary(ResourceExtraction::ResourceType::General)) {
        if (!name.ends_with(".DAT"))
            continue;
        try {
            if (MayHold(TypeOf<Record>(), files, name))
                records[name] = files.GetResource<Record>(name);
        } catch (const Errors::Error&) {
            continue; // loading the file by its name reports the error
        }
    }
    return records;
}

bool Has(const UserInterface& screen, int UiElement::* field, int value)
{
    return std::ranges::find(screen.MenuEntries, value, field) != screen.MenuEntries.end();
}

/// How well a template fits a screen. Less is better, and what stands first counts most.
struct Fit {
    std::size_t Lacks = 0;  // how many of the screen's buttons
    int Doubts = 0;         // whether it looks like another screen's
    std::size_t Others = 0; // how many buttons that the screen doesn't know
    std::string Template;
    const Row* Screen = nullptr;

    auto operator<=>(const Fit&) const = default;
};

/// None when a third of the buttons is missing, or the main one, or when there are two doubts.
std::optional<Fit> FitOf(const Row& row, const std::string& name, const UserInterface& screen)
{
    const auto has = [&](int action) { return Has(screen, &UiElement::ActionId, action); };
    const auto isMain = [&](const UiElement& button) { return button.ActionId == row.Main && button.Disabled == 0; };
    const auto found = static_cast<std::size_t>(std::ranges::count_if(row.Buttons, has));
    const std::size_t lacks = row.Buttons.size() - found;
    if (3 * lacks >= row.Buttons.size() || (row.Main && std::ranges::none_of(screen.MenuEntries, isMain)))
        return {};

    const Rect drawn = row.Draws.Intersect(Rect(screen.XPosition, screen.YPosition, screen.Width, screen.Height));
    const bool isTooSmall = drawn.width < row.Draws.width || drawn.height < row.Draws.height;
    const bool hasOtherExit = row.Icon && !Has(screen, &UiElement::IconBase, *row.Icon);
    const bool isLeftover = screen.Colorset == Colorset::EditorA || screen.Colorset == Colorset::EditorB;
    const int doubts = isTooSmall + hasOtherExit + isLeftover;
    if (doubts > 1)
        return {};
    return Fit{lacks, doubts, screen.MenuEntries.size() - found, name, &row};
}

/// A template for each screen, by the screens' names. Some may have none.
std::map<std::string, std::string> GiveAway(std::span<const Row> rows, const IResourceProvider& files)
{
    std::map<std::string, std::string> given, owners;
    for (const Row& row : rows) {
        if (files.CanProvideResource(row.Template))
            owners[given[row.Screen] = row.Template] = row.Screen;
    }
    std::vector<Fit> fits;
    for (const auto& [name, screen] : LoadAll<UserInterface>(files)) {
        for (const Row& row : rows) {
            if (const auto fit = FitOf(row, name, *screen))
                fits.push_back(*fit);
        }
    }
    std::ranges::sort(fits);
    for (const bool mayShare : {false, true}) {
        for (const Fit& fit : fits) {
            const auto owner = owners.find(fit.Template);
            const bool isFree = owner == owners.end() || (mayShare && owner->second == fit.Screen->SharesWith);
            if (isFree && given.emplace(fit.Screen->Screen, fit.Template).second)
                owners.emplace(fit.Template, fit.Screen->Screen);
        }
    }
    return given;
}

/// "OPT0.DAT" for "REQ_OPT0.DAT": labels and forms may end so, too.
std::string_view EndOf(std::string_view name)
{
    return name.substr(name.starts_with(UsualStart) ? UsualStart.size() : 0);
}

std::string FindLabels(const Row& row, std::string_view templateName, const Files<LabelSet>& sets)
{
    std::string found = fmt::format("LBL_{}", EndOf(templateName));
    if (sets.contains(found))
        return found;
    const auto fits = [&](const auto& set) { return row.Labels > 0 && set.second->Labels.size() >= row.Labels; };
    const auto set = std::ranges::find_if(sets, fits);
    return set == sets.end() ? "" : set->first;
}

/// The form whose name ends like the template's, or else one that covers nothing that the screen draws.
std::string FindForm(const Row& row, std::string_view templateName, const Files<InputForm>& forms)
{
    std::set<std::tuple<bool, std::ptrdiff_t, std::string>> fits; // the best comes first
    for (const auto& [name, form] : forms) {
        if (row.Fields == 0 || form->Fields.size() != row.Fields)
            continue;
        const auto covered = std::ranges::count_if(
            form->Fields, [&](const InputField& field) { return row.Draws.Contains(Vec2(field.X, field.Y)); });
        fits.emplace(name != fmt::format("IN_{}", EndOf(templateName)), covered, name);
    }
    return fits.empty() ? "" : std::get<std::string>(*fits.begin());
}

/// The first guess that the copy has.
std::string FindBackground(const Row& row, std::string_view templateName, const IResourceProvider& files)
{
    constexpr std::string_view options = "REQ_OPT";
    for (std::string name : row.Backgrounds) {
        if (const std::size_t star = name.find('*'); star != name.npos && templateName.starts_with(options))
            name.replace(star, 1, Path(templateName.substr(options.size())).stem().string());
        if (files.CanProvideResource(name))
            return name;
    }
    return {};
}

} // namespace

std::map<std::string, ScreenFiles> FindScreenFiles(const IResourceProvider& files)
{
    const auto rows = ReadRows();
    const auto given = GiveAway(rows, files);
    const auto labels = LoadAll<LabelSet>(files);
    const auto forms = LoadAll<InputForm>(files);

    std::map<std::string, ScreenFiles> screens;
    for (const Row& row : rows) {
        ScreenFiles& screen = screens[row.Screen];
        const auto take = [&screen](std::string name, Choice choice) {
            if (!name.empty())
                screen.Choices[name] = choice;
            return name;
        };
        if (const auto own = given.find(row.Screen); own != given.end()) {
            screen.Template = take(own->second, own->second == row.Template ? Choice::Named : Choice::Found);
            screen.Labels = take(FindLabels(row, screen.Template, labels), Choice::Found);
        } else {
            screen.Template = take(PlainTemplates::NameFor(row.Screen), Choice::StandIn);
        }
        screen.Form = take(FindForm(row, screen.Template, forms), Choice::Found);
        if (files.CanProvideResource(row.Background))
            screen.Background = take(row.Background, Choice::Named);
        else
            screen.Background = take(FindBackground(row, screen.Template, files), Choice::Found);
        if (screen.Background.empty() && !(row.Background.empty() && row.Backgrounds.empty()))
            screen.Background = take(std::string(UsualBackground), Choice::StandIn);
    }
    return screens;
}

std::vector<std::string> DescribeScreenFiles(const std::map<std::string, ScreenFiles>& screens,
                                             const IResourceProvider& files)
{
    std::vector<std::string> lines;
    const auto add = [&](std::string_view what, const std::vector<std::string>& list) {
        if (!list.empty())
            lines.push_back(fmt::format("{} {}", what, fmt::join(list, ", ")));
    };
    for (const Choice choice : {Choice::Named, Choice::Found, Choice::StandIn}) {
        std::vector<std::string> taken;
        for (const auto& [name, screen] : screens) {
            std::string its;
            for (const auto& [file, how] : screen.Choices)
                its += how == choice ? " " + file : "";
            if (!its.empty())
                taken.push_back(name + its);
        }
        add(fmt::format("{}:", ToText(choice)), taken);
    }

    const auto templates = LoadAll<UserInterface>(files);
    std::vector<std::string> doubtful, without;
    for (const Row& row : ReadRows()) {
        const std::string& own = screens.at(row.Screen).Template;
        std::string fitting;
        int count = 0;
        for (const auto& [name, screen] : templates) {
            if (name == row.Template || !FitOf(row, name, *screen))
                continue;
            fitting += fmt::format(" {}{} {}:{}x{}", name, name == own ? "*" : "", screen->MenuEntries.size(),
                                   screen->Width, screen->Height);
            count++;
        }
        if (count > 1)
            doubtful.push_back(row.Screen + fitting);
        if (!templates.contains(own))
            without.push_back(row.Screen);
    }
    add("Several fit, with so many buttons on so much room; * is taken:", doubtful);
    if (without.empty())
        return lines;

    add("No template fits", without);
    lines.back() += ", of these:";
    for (const auto& [name, screen] : templates) {
        std::map<ElementType, std::string> buttons;
        for (const UiElement& button : screen->MenuEntries)
            buttons[button.ElementType] += fmt::format(" {}", button.ActionId);
        std::string& line = lines.emplace_back(name);
        for (const auto& [kind, numbers] : buttons)
            line += fmt::format(", {}{}", ToText(kind), numbers);
    }
    return lines;
}

} // namespace Quillmere
