/*
 * Checks the templates of the screens against a list of the entries the program needs. One check
 * looks for missing files and entries and for entries that leave their panel or cover each other,
 * the other whether icons and words fit their buttons. Both go through AllScreens, which leaves
 * out absent files, so a missing one is reported once and doesn't stop the rest.
 */
#include "game/records/ImageSet.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/writer/Check.hpp"
#include "sample/writer/Templates.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

// Joins the two steps into one function, which can then be registered as the encoder for this
// type.
Data Encode(const UserInterface& screen)
{
    return EncodeTemplate(AsInFile(screen));
}

const EncoderAdded encoder = Encodes<UserInterface>(Encode);

/// "REQ_OPT0.DAT: entry 49"
std::string NameOf(const UserInterface& screen, const UiElement& element)
{
    return fmt::format("{}: entry {}", screen.Id, element.ActionId);
}

// Rectangles that only share an edge don't overlap: one from 10 with a width of 5 and one that
// starts at 15 are apart.
bool Overlap(const UiElement& a, const UiElement& b)
{
    return a.XPosition < b.XPosition + b.Width && b.XPosition < a.XPosition + a.Width &&
           a.YPosition < b.YPosition + b.Height && b.YPosition < a.YPosition + a.Height;
}

/// The entries of each screen that the program needs, by their numbers.
const std::map<std::string_view, std::vector<int>> Screens = {
    {"REQ_CAST", {1, 2, 3, 4, 5, 6, 7, 128, 129, 130}},
    {"REQ_CHET", {1, 49, 129, 130}},
    {"REQ_CMAP", {18}},
    {"REQ_FMAP", {1}},
    {"REQ_GDS", {}},
    {"REQ_HEAL", {1, 2, 3, 4, 35, 49, 57}},
    {"REQ_INV", {1, 2, 3, 4, 22, 32, 34, 57, 128}},
    {"REQ_INV2", {31, 34, 73, 74, 78, 81}},
    {"REQ_KNOC", {1, 129, 130, 131, 132, 133, 134, 135}},
    {"REQ_MAIN", {2, 3, 4, 18, 19, 24, 46, 48, 50, 72, 75, 77, 80, 192}},
    {"REQ_MAP", {2, 3, 4, 18, 19, 33, 50, 72, 73, 75, 77, 80, 81, 192}},
    {"REQ_OPT0", {192, 193, 194}},
    {"REQ_OPT1", {18, 19, 25, 31, 32, 46, 49}},
    {"REQ_SMP1", {18, 19, 25, 31, 32, 46, 49}},
    {"REQ_SMP2",
     {24, 32, 46, 192, 193, 194, 195, 196, 197, 198, 199, 200, 201, 202, 203, 204, 205, 206, 207, 208, 209}},
    {"REQ_SMP3", {192, 193, 196, 197}},
    {"REQ_SMP4", {192, 193, 194, 195, 196, 197}},
    {"REQ_SMP5", {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}},
    {"REQ_SMP6", {192, 193, 194}},
    {"REQ_SMP8", {14, 19, 30, 31, 32, 33, 46, 47}},
    {"REQ_SMP9", {2, 3, 4, 5, 6, 7, 8, 9, 33, 50}},
    {"REQ_TELE", {1, 129, 130, 131, 132, 133, 134, 135, 136, 137, 138, 139, 140}},
    {"RIDDLE",
     {18, 128, 129, 130, 131, 132, 133, 134, 135, 136, 137, 138, 139, 140, 141, 142, 143, 144, 145, 146, 147}},
    {"SHEET", {1, 31, 49, 57, 128, 129, 130, 131, 132, 133, 134, 135, 136, 137, 138, 139}},
    {"SPELL", {1, 2, 3, 4, 5, 6, 7, 128, 129, 130}},
};

/// In these screens, entries are shown by turns in the same places.
const std::set<std::string_view> SharedPlaces = {"REQ_SMP8.DAT", "REQ_SMP9.DAT", "RIDDLE.DAT"};

/// The screens whose files are there.
std::vector<std::shared_ptr<const UserInterface>> AllScreens(const CheckedFolder& folder)
{
    std::vector<std::shared_ptr<const UserInterface>> screens;
    for (const auto& [name, entries] : Screens)
        if (const std::string file = std::string(name) + ".DAT"; folder.files->CanProvideResource(file))
            screens.push_back(folder.files->GetResource<UserInterface>(file));
    return screens;
}

} // namespace

// Each screen is there with all its entries, and they lie on its panel and beside each other
CHECKS(Screens)
{
    for (const auto& [name, wanted] : Screens)
        if (!folder.files->CanProvideResource(std::string(name) + ".DAT"))
            found.faults.push_back(std::string(name) + ".DAT: it is missing");

    for (const auto& screen : AllScreens(folder)) {
        const std::vector<UiElement>& entries = screen->MenuEntries;
        // The Id without its ending is the key, so "REQ_MAP.DAT" looks up "REQ_MAP". An Id that
        // isn't in the list would make at() throw.
        for (const int number : Screens.at(std::string_view(screen->Id).substr(0, screen->Id.find('.'))))
            if (std::ranges::count(entries, number, &UiElement::ActionId) == 0)
                found.faults.push_back(fmt::format("{}: entry {} is missing", screen->Id, number));
        for (std::size_t i = 0; i < entries.size(); i++) {
            const UiElement& e = entries[i];
            // Entries count from the panel's own corner, hence the 0 and the panel's size. One
            // that ends exactly at the edge is still inside.
            if (e.XPosition < 0 || e.YPosition < 0 || e.XPosition + e.Width > screen->Width ||
                e.YPosition + e.Height > screen->Height)
                found.faults.push_back(NameOf(*screen, e) + " reaches out of the panel");
            // Compares with earlier entries only, so each pair is seen once and no entry meets
            // itself. For a screen with shared places, the condition fails at once and nothing is
            // compared.
            for (std::size_t other = 0; other < i && !SharedPlaces.contains(screen->Id); other++)
                if (Overlap(e, entries[other]))
                    found.faults.push_back(fmt::format("{} covers {}", NameOf(*screen, e), entries[other].ActionId));
        }
    }
}

// What stands on a button fits it
CHECKS(Buttons)
{
    constexpr int edge = 2; // old pixels, as letters have them

    // Both icon sets are loaded once here and stay in the map, as fits takes references into them.
    std::map<std::string_view, std::shared_ptr<ImageSet>> icons;
    for (const std::string_view file : {UiElement::IconFileEven, UiElement::IconFileOdd})
        icons[file] = folder.files->GetResource<ImageSet>(std::string(file));
    // An icon's key is a file and a number with "#" between them, and it is split there. A number
    // beyond the end of the set counts as not fitting, so icons that don't exist are reported as
    // well. That test must come first, since it guards the access to the picture.
    const auto fits = [&](const UiElement& element, int icon) {
        const std::string key = UiElement::IconKeyForCombined(icon);
        const std::size_t mark = key.find('#');
        const auto& images = icons.at(std::string_view(key).substr(0, mark))->Images;
        const std::size_t number = std::stoul(key.substr(mark + 1));
        return number < images.size() && images[number].Width <= element.Width &&
               images[number].Height <= element.Height;
    };

    for (const auto& screen : AllScreens(folder)) {
        for (const UiElement& e : screen->MenuEntries) {
            const bool isToggle = e.ElementType == ElementType::Toggle;
            // A toggle needs four pictures in a row and an image button two. From base 16 these
            // are 16 to 19, or 16 and 17. Other kinds have none, and the loop doesn't run.
            const int pictures = isToggle ? 4 : e.ElementType == ElementType::ImageButton ? 2 : 0;
            for (int i = 0; i < pictures; i++)
                if (!fits(e, e.IconBase + i))
                    found.faults.push_back(
                        fmt::format("{} has no room for icon {}", NameOf(*screen, e), e.IconBase + i));
            // Sizes are divided by the scale to compare them in old pixels. Of a width of 40, the
            // words may take 36, with an edge on both sides; of a height of 21, letters may take
            // 19. The height comes from one fixed word, so it is the same for each label. A
            // missing label must be tested before it is read.
            if (e.ElementType == ElementType::TextButton &&
                (!e.Label || e.Label->empty() ||
                 TextWidth(*e.Label) > e.Width / AspectCorrection::VgaScaleX - 2 * edge ||
                 Letters("GAME").Height > e.Height / AspectCorrection::VgaScaleY - edge))
                found.faults.push_back(
                    fmt::format("{} has no room for \"{}\"", NameOf(*screen, e), e.Label.value_or("")));
        }
    }
}

} // namespace Quillmere::Sample
