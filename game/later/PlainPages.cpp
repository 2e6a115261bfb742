/*
 * Draws dialogue pages and gives back the player's answer. ShowEntryCore has BuildAsync make a
 * Sheet, the state that clicks and keys share, then waits until it has a pick or its ground has
 * left the screen. AddAnswers wires the buttons and ListenToKeys the keys, both writing
 * Sheet::picked; a text without choices is scrolled on by ReadOn until its end. A page that stays
 * drawn is remembered in _kept, lets clicks through, and goes when the next is built or
 * ClearDialog is called.
 */
#include "game/later/PlainPages.hpp"

#include "engine/base/Text.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Painter.hpp"
#include "engine/ui/ScrollView.hpp"
#include "engine/ui/StyleSheet.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/dialogue/rules/DialogBackdrop.hpp"
#include "game/dialogue/rules/KeywordPrompt.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/framework/letters/DialogTextFormatter.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"

namespace Quillmere {

namespace {

// The answer of a page left without a choice, so no choice should have it as its value.
constexpr int NoPick = -1;
constexpr int PressSound = 83;

std::shared_ptr<Ui::Label> TextOn(Ui::Element& page, std::string_view style, const GameFontText& letters)
{
    const auto label = std::make_shared<Ui::Label>();
    label->SetClass(style);
    // Clicks on the words go through to the ground, whose handler reads on.
    label->SetPicking(Ui::Picking::Ignore);
    letters.Apply(*label);
    page.Add(label);
    return label;
}

/// That one can go on.
void AddMark(Ui::Element& page)
{
    const auto mark = std::make_shared<Ui::Element>();
    mark->SetClass("plain-page-more");
    mark->SetPicking(Ui::Picking::Ignore);
    // A bare pointer, as the element owns this callback; a shared one would keep the element alive
    // for ever.
    mark->OnPaint([mark = mark.get()](Ui::Painter& painter) {
        const Rect box = mark->Content();
        painter.Begin();
        painter.Move({box.x, box.y});
        painter.Line({box.x + box.width, box.y});
        painter.Line({box.x + box.width / 2, box.y + box.height});
        painter.Close();
        painter.Fill(mark->Resolved().color);
    });
    page.Add(mark);
}

} // namespace

/// A page with the player's answer.
struct PlainPages::Sheet {
    Ui::ElementPtr ground; // over the whole screen
    std::shared_ptr<Ui::ScrollView> words;
    // In the order of choices; the keys use one index for both.
    std::vector<Ui::ElementPtr> buttons;
    std::vector<DialogChoice> choices;
    // Empty while the page waits; NoPick counts as an answer too.
    std::optional<int> picked;

    bool IsOver() const { return picked || !ground->Host(); }

    /// Shows the rest of a text that is longer than the page, then leaves it.
    void ReadOn()
    {
        constexpr float overlap = 60; // about a line
        constexpr float smallestRest = 10;
        // On a page 400 high a step is 340. The offset is read back because the view may not go so
        // far; a move of less than 10 means the end was reached.
        const float before = words->Offset();
        words->SetOffset(before + words->Content().height - overlap);
        if (words->Offset() < before + smallestRest)
            picked = NoPick;
    }
};

Task<int> PlainPages::ShowEntryCore(DialogPage page, CancelToken token)
{
    // Read before the page is moved away. A page that doesn't wait always stays drawn, or it would
    // vanish at once.
    const bool waits = page.WaitForInput, stays = page.StaysDrawn || !waits;
    const auto sheet = co_await BuildAsync(std::move(page));
    if (waits) {
        const bool isQuestion = !sheet->choices.empty();
        Connection keys = ListenToKeys(sheet);
        co_await Finally(
            [&]() -> Task<> {
                // A cancelled question ends through the condition and gives NoPick unless
                // something was picked; for a text the token is left to Until.
                co_await Until([&] { return sheet->IsOver() || (isQuestion && token.IsCancelled()); },
                               isQuestion ? CancelToken() : token);
            },
            [&] {
                keys.End();
                // A cancelled page goes even if it was to stay, and having no host it is then not
                // kept below.
                if (!stays || token.IsCancelled())
                    sheet->ground->Remove();
            });
    }
    if (stays && sheet->ground->Host()) {
        _kept = sheet->ground;
        LetClicksThroughPanel();
    }
    co_return sheet->picked.value_or(NoPick);
}

// Yes has the value 1; No, with 0, and NoPick both give false. No stands last, which is what the
// cancel key picks.
Task<bool> PlainPages::AcceptOrCancelAsync(DialogPage page, CancelToken token)
{
    page.WaitForInput = true;
    page.Choices = {{1, UiTemplates::Format(UiTemplates::SettingsYes)},
                    {0, UiTemplates::Format(UiTemplates::SettingsNo)}};
    co_return co_await ShowEntryCore(std::move(page), token) == 1;
}

void PlainPages::ClearDialog()
{
    _kept = nullptr;
    if (_document)
        _document->Clear();
}

Task<std::vector<Rgba>> PlainPages::ResolvePaletteAsync()
{
    if (!_pens.empty())
        co_return _pens;
    const auto palette = co_await _tools.Resources->LoadAssetAsync<const PaletteResource>("OPTIONS.PAL");
    co_return palette ? PaletteColors::ToEngineColors(palette->Colors) : std::vector<Rgba>();
}

void PlainPages::LetClicksThroughPanel()
{
    if (!_kept)
        return;
    // The ground lies over the whole screen; with picking on, a kept page would take the clicks
    // meant for what is below.
    for (const Ui::ElementPtr& element : _kept->FindAll([](const Ui::Element&) { return true; }))
        element->SetPicking(Ui::Picking::Ignore);
}

auto PlainPages::BuildAsync(DialogPage page) -> Task<SheetPtr>
{
    constexpr float aboveScreens = 5000;
    constexpr int bodyPen = 0;
    // These two loads are the only waits here: the old page stands until they are done, and the
    // swap that follows isn't interrupted.
    const std::vector<Rgba> pens = co_await ResolvePaletteAsync();
    const auto parchment =
        co_await _tools.Resources->LoadAssetAsync<const Sprite>(std::string(DialogBackdrop::Resource));
    // Opened with the first page and kept for later ones, so the style sheet is added once.
    if (!_document) {
        _tools.Panel->AddSheet(Ui::StyleSheet::Load("plain-page.css"));
        _document = _tools.Panel->Open("Dialogue", aboveScreens);
    }
    if (const auto before = std::exchange(_kept, nullptr))
        before->Remove();

    const auto sheet = std::make_shared<Sheet>();
    sheet->choices = page.Choices;
    sheet->ground = std::make_shared<Ui::Element>();
    sheet->ground->SetClass("plain-page-ground");
    const auto panel = std::make_shared<Ui::Element>("OrvDialogPanel");
    panel->SetClass("plain-page");
    if (parchment)
        panel->Style().BackgroundImage(Ui::Picture(*parchment));
    sheet->ground->Add(panel);

    const GameFontText& letters = *_tools.Letters;
    const DialogEntry& entry = *page.Entry;
    if (!page.SpeakerName.empty())
        TextOn(*panel, "plain-page-speaker", letters)
            ->SetText(entry.Has(DialogEntryFlags::ChoiceMenu) ? KeywordPrompt::PromptFor(page.SpeakerName)
                                                              : page.SpeakerName);
    sheet->words = std::make_shared<Ui::ScrollView>("OrvDialogBody");
    sheet->words->SetClass("plain-page-words");
    panel->Add(sheet->words);
    const FontGlyph* blank = _tools.Fonts->GameFont().GlyphFor(' ');
    const std::string text =
        DialogTextFormatter::Prepare(entry.Text, entry.Has(DialogEntryFlags::CenterText), blank ? blank->Width : 0);
    if (!text.empty()) {
        const auto words = TextOn(*sheet->words, "plain-page-text", letters);
        words->SetRuns(DialogTextFormatter::Format(text, pens, bodyPen));
        words->SetClass("plain-page-text--centered", entry.Has(DialogEntryFlags::CenterText));
    }

    if (!page.Choices.empty())
        AddAnswers(sheet, page.Choices, panel);
    else if (page.WaitForInput) {
        AddMark(*panel);
        // Weak, since the sheet owns the ground and the ground this handler; a shared pointer
        // would close the circle and neither would be freed.
        sheet->ground->OnClick([weak = std::weak_ptr(sheet)](Ui::Click&) {
            if (const auto sheet = weak.lock())
                sheet->ReadOn();
        });
    }
    _document->Add(sheet->ground);
    // Comes last, so the panel it gets is complete and already in the document.
    if (page.Decorate)
        page.Decorate(panel, {});
    co_return sheet;
}

void PlainPages::AddAnswers(const SheetPtr& sheet, const std::vector<DialogChoice>& choices, const Ui::ElementPtr& page)
{
    const auto answers = std::make_shared<Ui::Element>("OrvDialogConfirmRow");
    answers->SetClass("plain-page-answers");
    for (const DialogChoice& choice : choices) {
        const auto button = std::make_shared<Ui::Button>();
        for (const char* style : {"text-button", "plain-page-answer"})
            button->SetClass(style);
        button->SetClass("keyword-asked", choice.WasAsked);
        _tools.Stone->Lay(button);
        _tools.Letters->Caption(*button, choice.Caption);
        button->OnClick([weak = std::weak_ptr(sheet), sounds = _tools.Sounds, value = choice.Value](Ui::Click&) {
            if (const auto sheet = weak.lock()) {
                sounds->Cue(PressSound);
                sheet->picked = value;
            }
        });
        answers->Add(button);
        sheet->buttons.push_back(button);
    }
    page->Add(answers);
}

Connection PlainPages::ListenToKeys(const SheetPtr& sheet)
{
    if (sheet->choices.empty()) {
        // Cancel reads on as well, so it can't skip text that hasn't been shown yet.
        const auto goOn = [sheet] { sheet->ReadOn(); };
        return _tools.Input->Push(
            {.Id = "dialog-narrative", .OnActivate = goOn, .OnCancel = goOn, .AnyIntentActivates = true});
    }
    constexpr std::size_t columns = 4; // as many as there is room for
    // Shared, as the lambdas below hold copies and must see the same place.
    const auto focused = std::make_shared<std::size_t>(0);
    // The remainder wraps round at both ends; there is at least one button here, so it never
    // divides by 0.
    const auto focus = [=, panel = _tools.Panel](std::size_t place) {
        *focused = place % sheet->buttons.size();
        panel->Focus(sheet->buttons[*focused]);
    };
    focus(0);
    const auto pick = [=, sounds = _tools.Sounds](std::size_t place) {
        sounds->Cue(PressSound);
        sheet->picked = sheet->choices[place].Value;
    };
    // Cancel takes the last choice, and without the press sound.
    return _tools.Input->Push({
        .Id = "dialog-choice",
        .OnActivate = [=] { pick(*focused); },
        .OnCancel = [=] { sheet->picked = sheet->choices.back().Value; },
        .OnMove =
            [=](NavDirection way) {
                using enum NavDirection;
                const std::size_t count = sheet->buttons.size();
                // Up and down move by a row of four when there are more than four buttons, else by
                // one.
                const std::size_t step = (way == Up || way == Down) && count > columns ? columns : 1;
                const bool isBack = way == Previous || way == Left || way == Up;
                // Going back adds count - step, as the unsigned place can't go below 0: from place
                // 1 of 6 buttons, up gives 1 + 2 = 3.
                focus(way == First ? 0 : way == Last ? count - 1 : *focused + (isBack ? count - step : step));
            },
        .OnAccelerator =
            [=](char32_t letter) {
                // A letter picks when exactly one caption starts with it, in either case. With
                // "Ale" and "Axe" an "a" picks nothing and false is returned.
                std::vector<std::size_t> places;
                for (std::size_t i = 0; i < sheet->choices.size(); i++) {
                    const std::u32string caption = CodePoints(sheet->choices[i].Caption);
                    if (!caption.empty() && Upper(caption.front()) == Upper(letter))
                        places.push_back(i);
                }
                if (places.size() == 1)
                    pick(places.front());
                return places.size() == 1;
            },
    });
}

} // namespace Quillmere
