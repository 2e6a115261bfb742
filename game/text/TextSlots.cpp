/*
 * Finds the translatable texts in a record and hands each to a callback as a slot: key, current
 * text, sometimes a room, and a function that puts another text in its place. ForEach picks the
 * overload of Walk::Of for the record's type, and that one names the fields and their keys. Empty
 * texts give no slot. The setters write straight into the record through references, so it must
 * outlive them, and its lists must not be rebuilt in between.
 */
#include "game/text/TextSlots.hpp"

#include "engine/base/Text.hpp"
#include "game/records/KeywordList.hpp"
#include "game/records/books/BookDropCaps.hpp"
#include "game/records/books/BookResource.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/cutscenes/CreditsData.hpp"
#include "game/records/dialogue/CipherPuzzle.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/records/rules/FullMap.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/records/screens/LabelSet.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/text/TextKey.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view ItalicOpen = "<i>", ItalicClose = "</i>";

// Plain "Go " and italic "now" become "Go <i>now</i>". Empty segments are left out, so no empty
// pair of tags appears.
std::string BookMarkup(const std::vector<TextSegment>& segments)
{
    std::string markup;
    for (const TextSegment& segment : segments) {
        const bool isItalic = Has(segment.FontStyle, FontStyle::Italic);
        if (!segment.Text.empty())
            markup += isItalic ? fmt::format("{}{}{}", ItalicOpen, segment.Text, ItalicClose) : segment.Text;
    }
    return markup;
}

/// Makes segments that look like the given one, except for italics.
std::vector<TextSegment> FromBookMarkup(std::string_view markup, const TextSegment& like)
{
    std::vector<TextSegment> segments;
    bool isItalic = false;
    // Looks for the opening and the closing tag in turn. "a<i>b</i>" gives a plain "a" and an
    // italic "b"; then from is 9, the size, and one more round without text ends the loop. Without
    // a closing tag the rest stays italic, and a closing tag outside italics stays in the text as
    // it is.
    for (std::size_t from = 0; from <= markup.size();) {
        const std::string_view next = isItalic ? ItalicClose : ItalicOpen;
        const std::size_t to = std::min(markup.find(next, from), markup.size());
        if (to > from) {
            TextSegment segment = like;
            segment.FontStyle = (like.FontStyle & ~FontStyle::Italic) | (isItalic ? FontStyle::Italic : FontStyle{});
            segment.Text = markup.substr(from, to - from);
            segments.push_back(std::move(segment));
        }
        from = to + next.size();
        isItalic = !isItalic;
    }
    return segments;
}

/// Shows the text's first letter as a picture, as in the old text. Without a picture for it, the old one's room is
/// freed.
std::string WithCapital(std::string text, Page& page, std::size_t image, const TextSlots::Capitals& capitals)
{
    const std::u32string letters = CodePoints(text);
    std::optional<int> picture;
    if (!letters.empty()) {
        picture = BookDropCaps::ImageFor(letters[0]);
        // The language's own pictures count only for letters that BookDropCaps has no picture for.
        if (const auto own = capitals.find(letters[0]); !picture && own != capitals.end())
            picture = own->second;
    }
    if (picture) {
        page.Images[image].ImageNumber = *picture;
        // The picture stands for the letter, so the letter leaves the text, together with the
        // blanks behind it: "A tree" leaves "tree". A text of one letter leaves nothing.
        const std::size_t rest = std::min(letters.find_first_not_of(U' ', 1), letters.size());
        return Utf8(std::u32string_view(letters).substr(rest));
    }
    // A copy, because the areas are compared after the image is gone from the list. The areas to
    // drop are those that contain the image's X and Y, edges included.
    const BookImage capital = page.Images[image];
    page.Images.erase(page.Images.begin() + static_cast<std::ptrdiff_t>(image));
    std::erase_if(page.ReservedAreas, [&capital](const ReservedArea& area) {
        return area.X <= capital.X && capital.X <= area.X2 && area.Y <= capital.Y && capital.Y <= area.Y2;
    });
    return text;
}

class Walk {
public:
    Walk(std::string_view id, const TextSlots::Capitals& capitals, const std::function<void(const TextSlot&)>& see)
        : _id(id), _capitals(capitals), _see(see)
    {
    }

    void Of(Dialog& dialog) const
    {
        // Entries bring their own keys, so the resource's name plays no part here.
        for (DialogEntry& entry : dialog.Entries) {
            if (!entry.Text.empty())
                _see({entry.Key, entry.Text, {}, [&entry](const std::string& text) {
                          // A translation that breaks a riddle is ignored, since nobody could solve it.
                          if (!CipherPuzzle::LooksLikeTable(entry.Text) || CipherPuzzle::ProblemWith(text).empty())
                              entry.Text = text;
                      }});
        }
    }

    void Of(BookResource& book) const
    {
        for (int p = 0; p < std::ssize(book.Pages); p++) {
            Page& page = book.Pages[p];
            // Only the first paragraph of a page can own its drop capital.
            for (int q = 0; q < std::ssize(page.Paragraphs); q++)
                See(page, page.Paragraphs[q], TextKey::BookParagraph(_id, p, q), q == 0);
        }
    }

    void Of(UserInterface& screen) const
    {
        constexpr std::string_view howMany = "REQ_INV2"; // the only one whose title is shown
        if (TextKey::Stem(_id) == howMany)
            See(fmt::format("base:req:{}:title", howMany), screen.Title);
        constexpr int oldWidth = 320;
        // Counts elements without a label too, so that a key names the element's place in the
        // file.
        for (int i = 0; auto& element : screen.MenuEntries) {
            std::optional<int> room;
            // Only visible text buttons have a limit. Their width is brought to a screen 320 wide:
            // 120 in a frame of 640 gives 120 * 320 / 640 = 60. A frame without a width would mean
            // dividing by 0, so there the element's width is taken as it is.
            if (element.ElementType == ElementType::TextButton && element.Visible)
                room = screen.Frame.Width < 1 ? element.Width
                                              : static_cast<int>(element.Width * oldWidth / screen.Frame.Width);
            See(TextKey::UiLabel(_id, i), element.Label, room);
            See(TextKey::UiLabelAlt(_id, i), element.LabelAlt);
            i++;
        }
    }

    void Of(InputForm& form) const
    {
        SeeAll(std::bind_front(TextKey::InputFieldLabel, _id), form.Fields, &InputField::Label);
    }

    void Of(LabelSet& labels) const { SeeAll(std::bind_front(TextKey::MenuLabel, _id), labels.Labels, &Label::Text); }

    void Of(FullMapTowns& towns) const { SeeAll(TextKey::TownName, towns.Towns, &FullMapTown::Name); }
    void Of(ObjectInfoSet& items) const { SeeAll(TextKey::ItemName, items.Items, &ObjectInfo::Name); }

    // The key takes the number stored with the word and not its place in the list. Spells and
    // creature names do the same.
    void Of(KeywordList& list) const
    {
        for (auto& [number, word] : list.Keywords)
            See(TextKey::Keyword(number), word);
    }

    void Of(CreditsData& credits) const
    {
        See(std::string(TextKey::CreditsTitle), credits.Title);
        for (int i = 0; auto& line : credits.Lines) {
            See(TextKey::CreditRole(i), line.Role);
            See(TextKey::CreditName(i), line.Name);
            i++;
        }
    }

    void Of(SpellList& list) const
    {
        for (auto& [number, spell] : list.Spells)
            See(TextKey::SpellName(number), spell.Name);
    }

    void Of(SpellDescriptions& all) const
    {
        using enum TextKey::SpellDocField;
        for (SpellDescription& spell : all.Spells) {
            // The text's type is left open because See takes plain and optional strings alike.
            const auto see = [&](TextKey::SpellDocField field, auto& text) {
                See(TextKey::SpellDoc(spell.SpellKey, field), text);
            };
            see(Name, spell.Name);
            see(Cost, spell.Cost);
            see(Damage, spell.Damage);
            see(Duration, spell.Duration);
            see(LineOfSight, spell.LineOfSight);
            see(Effect, spell.Effect);
            see(EffectLine2, spell.EffectLine2);
        }
    }

    void Of(CreatureNames& names) const
    {
        for (CreatureName& creature : names.Creatures)
            See(TextKey::MonsterName(creature.Number), creature.Name);
    }

private:
    /// The field is a string, or an optional one.
    template <class Field>
    void See(const std::string& key, Field& field, std::optional<int> room = {}) const
    {
        // An optional field that isn't set is treated like an empty one: it gives no slot, so a
        // translation can't fill it.
        std::string text;
        if constexpr (std::is_same_v<Field, std::string>)
            text = field;
        else
            text = field.value_or("");
        if (!text.empty())
            _see({key, std::move(text), room, [&field](const std::string& other) { field = other; }});
    }

    template <class Key, class List, class Item>
    void SeeAll(const Key& keyOf, List& list, std::string Item::* field) const
    {
        // The number rises for empty items as well; otherwise one empty name would shift the keys
        // of those after it.
        for (int i = 0; auto& item : list)
            See(keyOf(i++), item.*field);
    }

    void See(Page& page, Paragraph& paragraph, const std::string& key, bool isFirst) const
    {
        if (std::ranges::all_of(paragraph.TextSegments, [](const TextSegment& one) { return one.Text.empty(); }))
            return;
        const auto capital = std::ranges::find_if(
            page.Images, [](const BookImage& image) { return BookDropCaps::LetterOf(image.ImageNumber).has_value(); });
        const bool hasCapital = isFirst && capital != page.Images.end();
        // Without a capital image this is the number of images, and nothing uses it then.
        const auto image = static_cast<std::size_t>(capital - page.Images.begin());
        std::string text = BookMarkup(paragraph.TextSegments);
        // The letter exists only as a picture, so it is joined to the text for the translator.
        // WithCapital takes it off again when the new text comes in.
        if (hasCapital)
            text = BookDropCaps::Join(_id, *BookDropCaps::LetterOf(capital->ImageNumber), text);
        // Reaches the capitals through this Walk, which lives only as long as the call of ForEach.
        // The setter of a paragraph with a capital must therefore be called from within the
        // callback and not kept for later.
        _see({key, std::move(text), {}, [&, hasCapital, image](const std::string& other) {
                  // The first segment lends its look to the whole new text. Where later segments
                  // looked different, only italics can come back, through the tags.
                  const TextSegment like = paragraph.TextSegments.front();
                  paragraph.TextSegments =
                      FromBookMarkup(hasCapital ? WithCapital(other, page, image, _capitals) : other, like);
              }});
    }

    const std::string_view _id;
    const TextSlots::Capitals& _capitals;
    const std::function<void(const TextSlot&)>& _see;
};

template <class... Records>
void WalkAny(const Asset& record, const Walk& walk)
{
    // As gives a null pointer when the record is of another type. The chain of || stops at the
    // first type that fits, and a record of none of them passes without a slot or an error.
    const auto tryOne = [&]<class Record>(std::shared_ptr<Record> one) {
        if (one)
            walk.Of(*one);
        return one != nullptr;
    };
    (void)(tryOne(record.As<Records>()) || ...);
}

} // namespace

void TextSlots::ForEach(const Asset& record, std::string_view resourceId, const Capitals& capitals,
                        const std::function<void(const TextSlot&)>& see)
{
    // A new type of record needs its place in this list and an overload of Walk::Of; with the
    // overload alone it would be passed over silently.
    WalkAny<Dialog, BookResource, UserInterface, InputForm, LabelSet, KeywordList, FullMapTowns, CreditsData,
            ObjectInfoSet, SpellList, SpellDescriptions, CreatureNames>(record, Walk(resourceId, capitals, see));
}

} // namespace Quillmere
