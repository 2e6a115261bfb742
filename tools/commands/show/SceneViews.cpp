/*
 * Writes books, animations, scenes, credits, screens, labels, forms and keyword lists as plain
 * text, with one View overload for each record type. Each builds a string from its record and
 * changes nothing. Most need only the record itself; the view of a GdsScene also asks GameWords to
 * word its conditions. Wrapped and TextOf serve the books, where text is first marked and joined
 * and then broken into lines.
 */
#include "game/records/books/BookDropCaps.hpp"
#include "game/records/books/BookPageNumeral.hpp"
#include "tools/commands/show/Views.hpp"

#include <fmt/ranges.h>

namespace Quillmere::Tools {

namespace {

/// Breaks a text into lines of at most `width` letters.
std::string Wrapped(std::string_view text, std::size_t width)
{
    std::string lines;
    while (!text.empty()) {
        // A space at index `width` still leaves a line of exactly `width` letters, so the search
        // starts there. With a width of 5, "one two" breaks at 3 into "one" and "two".
        std::size_t end = text.size() <= width ? text.size() : text.rfind(' ', width);
        // No usable space within the width means a word that is too long, which is kept whole on a
        // line of its own, or a space at the very start.
        if (end == text.npos || end == 0)
            end = std::min(text.find(' '), text.size());
        lines.append("  ").append(text.substr(0, end)) += '\n';
        // Also drops the space at the break. At least one letter goes each time, even when end is
        // 0, so the loop ends.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return lines;
}

std::string TextOf(const Paragraph& paragraph)
{
    std::string text;
    for (const TextSegment& segment : paragraph.TextSegments) {
        // Text in any style but the normal one is set between asterisks. The marks are part of the
        // text by the time Wrapped counts its letters.
        const char* mark = segment.FontStyle == FontStyle::Normal ? "" : "*";
        text += mark + segment.Text + mark;
    }
    return text;
}

} // namespace

std::string View(const BookResource& book, const GameWords&)
{
    constexpr std::size_t lineWidth = 78;
    std::string text;
    for (const Page& page : book.Pages) {
        text += fmt::format("- {} -\n\n", BookPageNumeral::For(page.PageDisplayNumber));
        // Belongs to one page, so a capital that found no paragraph isn't carried over to the
        // next.
        std::optional<char> capital;
        for (const BookImage& image : page.Images) {
            // Some images stand for the first letter of the text. The first such image on a page
            // is kept for joining, further ones are passed over, and the other images are listed
            // as pictures.
            const auto letter = BookDropCaps::LetterOf(image.ImageNumber);
            if (!letter)
                text += fmt::format("  [picture {} at {}, {}]\n\n", image.ImageNumber, image.X, image.Y);
            else if (!capital)
                capital = letter;
        }
        for (const Paragraph& paragraph : page.Paragraphs) {
            const std::string words = TextOf(paragraph);
            // The capital goes back into the words before wrapping, so that it counts towards the
            // line. It is then cleared, because only the page's first paragraph takes it.
            text += Wrapped(capital ? BookDropCaps::Join(book.Id, *capital, words) : words, lineWidth) + '\n';
            capital.reset();
        }
    }
    return text;
}

std::string View(const AnimationResource& animation, const GameWords&)
{
    std::string text;
    for (std::size_t i = 0; i < animation.Frames.size(); i++) {
        const Frame& frame = animation.Frames[i];
        text += fmt::format("frame {}", i);
        if (frame.Tag) {
            // A tag without an entry in Tags still prints its number, with no name after it.
            const auto name = animation.Tags.find(*frame.Tag);
            text += fmt::format(", scene {} {}", *frame.Tag, name == animation.Tags.end() ? "" : name->second);
        }
        text += '\n';
        for (const FrameCommandPtr& command : frame.Commands)
            text += fmt::format("    {}\n", command->ToText());
    }
    return text;
}

std::string View(const AnimatorResource& animator, const GameWords&)
{
    std::string text;
    for (const auto& [number, file] : animator.ResourceFiles)
        text += fmt::format("file {}: {}\n", number, file);
    // Each heading begins with a line break because the script is added as it is, with nothing put
    // after it.
    for (const AnimatorScript& script : animator.Animations)
        text += fmt::format("\nscript {} {}\n{}", script.Id, script.Tag, script.Script);
    return text;
}

std::string View(const GdsScene& scene, const GameWords& words)
{
    // Scenes are numbered from 1 for A: '@' comes just before 'A', so 1 gives "A" and 3 gives "C".
    // Numbers below 1 mean the world outside.
    const auto letter = [](int number) {
        return number < 1 ? std::string("the world") : std::string(1, static_cast<char>('@' + number));
    };
    std::string text = fmt::format("shows {}, script {}, then {}\nsong {}, dialogue {}, leads out to {}\n",
                                   scene.AnimationResource, scene.EntryAnimationTag, scene.IdleAnimationTag, scene.Song,
                                   scene.SceneDialogId, letter(scene.NextSceneLetter));
    for (std::size_t i = 0; i < scene.Hotspots.size(); i++) {
        const GdsHotspot& spot = scene.Hotspots[i];
        text += fmt::format("\nhotspot {} at {}, {}, {} x {}: action {}", i, spot.XPosition, spot.YPosition, spot.Width,
                            spot.Height, spot.ActionCode);
        // Here 0 means that the hotspot leads nowhere, so it is left out, whereas the scene's own
        // 0 above is printed as the world.
        if (spot.NextSceneLetter != 0)
            text += " to " + letter(spot.NextSceneLetter);
        if (spot.ActionDialogId != 0)
            text += fmt::format(", dialogue {}", spot.ActionDialogId);
        if (spot.ExamineDialogId != 0)
            text += fmt::format(", seen {}", spot.ExamineDialogId);
        // Tested here because Of words an absent condition as "never", while a hotspot without a
        // gate is to be shown without any condition.
        if (spot.VisibilityGate)
            text += fmt::format(", if {}", words.Of(spot.VisibilityGate));
        if (!spot.HiddenInChapters.empty())
            text += fmt::format(", hidden in chapter {}", fmt::join(spot.HiddenInChapters, " and "));
        if (spot.CanBeDefaultTarget)
            text += ", acts on arrival";
    }
    // Each hotspot starts with a line break and leaves its line open, so the last one is closed
    // here.
    return text + '\n';
}

std::string View(const CreditsData& credits, const GameWords&)
{
    constexpr int width = 60;
    std::string text = fmt::format("{:^{}}\n\n", credits.Title, width);
    // A role and a name are joined by dots to fill 60 columns: a name of 10 letters leaves 49 for
    // the role and its dots, then a space, and 49 + 1 + 10 is 60. A role too long for its part
    // isn't cut, so the line grows. A centred line prints its role alone.
    for (const CreditLine& line : credits.Lines) {
        if (line.Centered)
            text += fmt::format("{:^{}}", line.Role, width);
        else
            text +=
                fmt::format("{:.<{}} {}", line.Role + ' ', width - 1 - static_cast<int>(line.Name.size()), line.Name);
        text += fmt::format("{}{}\n", line.RareReveal ? "  (rarely)" : "", line.Sparkle ? "  (sparkles)" : "");
    }
    return text;
}

std::string View(const UserInterface& screen, const GameWords&)
{
    // A screen without a title is headed by its id.
    std::string text = fmt::format("{}\n{} at {}, {}, {} x {}, colours {}\n\n", screen.Title.value_or(screen.Id),
                                   ToText(screen.UserInterfaceType), screen.XPosition, screen.YPosition, screen.Width,
                                   screen.Height, ToText(screen.Colorset));
    for (const UiElement& element : screen.MenuEntries) {
        text += fmt::format("{:>5}  {:<13} {:>5}, {:>4}  {:>4} x {:>3}", element.ActionId, ToText(element.ElementType),
                            element.XPosition, element.YPosition, element.Width, element.Height);
        // A negative IconBase means no icon, so no key is worked out for it.
        if (element.IconBase >= 0)
            text += "  " + UiElement::IconKeyForCombined(element.IconBase);
        if (element.Label)
            text += "  " + *element.Label;
        if (!element.Visible)
            text += "  (hidden)";
        if (element.Disabled)
            text += "  (off)";
        text += '\n';
    }
    return text;
}

std::string View(const LabelSet& set, const GameWords&)
{
    std::string text;
    for (const Label& label : set.Labels)
        text +=
            fmt::format("{:>5}, {:>4}  {:<8} {}\n", label.XPosition, label.YPosition, ToText(label.Role), label.Text);
    return text;
}

std::string View(const InputForm& form, const GameWords&)
{
    std::string text;
    for (const InputField& field : form.Fields)
        text += fmt::format("{:>5}, {:>4}  {} wide  {}\n", field.X, field.Y, field.Width, field.Label);
    return text;
}

std::string View(const KeywordList& list, const GameWords&)
{
    std::string text;
    // The numbers are the keys of the list as stored. GameWords::Topic counts one higher, so the
    // word at 1 here appears as topic 2 in a dialogue. Empty words are skipped without changing
    // the numbers of the rest.
    for (const auto& [number, word] : list.Keywords) {
        if (!word.empty())
            text += fmt::format("{:>4}  {}\n", number, word);
    }
    return text;
}

} // namespace Quillmere::Tools
