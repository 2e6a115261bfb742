/*
 * Builds one page with samples of what the interface library can style, lay out and paint, to be
 * judged by eye. Each section makes a card out of the small helpers Make, Text, Sample and Card.
 * The sheet gives the common look, and inline styles add the property on show. OpenGallery puts
 * the cards into four columns, gives the panel the sheet and the extra font, and then opens the
 * page. Parents own their children, so callbacks inside the page can hold plain pointers to
 * elements that live as long as they do.
 */
#include "tools/dev/Gallery.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/ui/drawing/Font.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "engine/ui/widgets/ScrollView.hpp"
#include "engine/ui/widgets/Slider.hpp"
#include "tools/dev/GalleryPicture.hpp"

#include <numbers>

namespace Quillmere::Tools {

using namespace Ui;

namespace {

// The names share the prefix "gallery", to keep these rules off other elements of the panel.
// Columns start at width 0 and grow equally, so that they come out equally wide whatever they
// hold. The wells hide what sticks out, which several samples below rely on.
constexpr std::string_view Sheet = R"(
.gallery { background-color: #12152e; color: #ece4d2; font-size: 22px }

.gallery-header {
    height: 176px; flex-shrink: 0; padding: 0 56px 16px 40px; flex-direction: row; align-items: flex-end;
    background-size: cover; background-position: 50% 18%
}
.gallery-title { font-size: 76px; color: #ffe3a3; text-shadow: 0 4px 12px #000000 }
.gallery-motto { flex-grow: 1; width: 0; text-anchor: bottom right; text-shadow: 0 2px 5px #000000; margin-bottom: 12px }

.gallery-columns { flex-direction: row; flex-grow: 1; padding: 18px 20px 2px 36px }
.gallery-column { width: 0; flex-grow: 1; margin-right: 16px }
.gallery-card {
    background-color: #1c2142; border-width: 2px; border-color: #343b6a; border-radius: 14px;
    padding: 10px 16px 6px; margin-bottom: 16px; flex-grow: 1; flex-shrink: 0; justify-content: space-between
}
.gallery-heading { color: #ffcf7d; font-size: 27px; margin-bottom: 6px }
.gallery-row { flex-direction: row; justify-content: space-between; flex-shrink: 0 }
.gallery-sample { margin-bottom: 7px; flex-shrink: 0 }
.gallery-caption { color: #98a0cf; font-size: 17px; white-space: nowrap }
.gallery-well { background-color: #0d1026; border-radius: 6px; overflow: hidden }

.gallery-block { background-color: #6a7fd0; border-radius: 4px; width: 36px; height: 24px }
.gallery-swatch { width: 62px; height: 62px; background-color: #3a4479 }
.gallery-place { background-color: #4a57a0; border-radius: 5px; padding: 4px 8px; text-anchor: middle center; font-size: 18px }

.gallery-buttons { flex-direction: row; flex-wrap: wrap; justify-content: space-between; flex-shrink: 0 }
.gallery-button {
    width: 48%; padding: 9px; margin-bottom: 10px; text-anchor: middle center; white-space: nowrap;
    border-width: 2px; border-color: #626ca6; border-radius: 10px; background-color: #2b3262
}
.gallery-button:hover { background-color: #45509a; border-color: #ffcf7d; color: #ffffff }
.gallery-button:focus { border-color: #8ab8ff; text-shadow: 0 0 8px #8ab8ff }
.gallery-button:disabled { opacity: 0.4 }

.gallery-slider {
    height: 30px; padding: 4px; border-width: 2px; border-radius: 15px; border-color: #434b80;
    background-color: #0d1026; color: #ffcf7d
}
.gallery-list { height: 176px; background-color: #0d1026; border-radius: 6px; padding: 6px 20px 6px 6px; color: #626ca6 }
.gallery-item { color: #ece4d2; padding: 5px 10px; border-radius: 5px; flex-shrink: 0 }
.gallery-item:hover { background-color: #2b3262 }
)";

using Elements = std::vector<ElementPtr>;

// Gold and Blue are colours of the sheet as fractions: #ffcf7d is 255, 207 and 125 of 255, or 1,
// 0.81 and 0.49, and Blue is #6a7fd0. Change them together.
constexpr Rgba Gold{1, 0.81f, 0.49f, 1}, Blue{0.42f, 0.5f, 0.82f, 1}, Red{0.84f, 0.43f, 0.36f, 1},
    Plum{0.59f, 0.31f, 0.42f, 1};

// Children are added in the order given, which is also the order in which they are laid out and
// painted. An empty class name gives an element with just its inline styles.
template <class T = Element>
std::shared_ptr<T> Make(std::string_view className, const Elements& children = {})
{
    auto element = std::make_shared<T>();
    element->SetClass(className);
    for (const ElementPtr& child : children)
        element->Add(child);
    return element;
}

// T can be any element with SetText, such as the Button in Widgets.
template <class T = Label>
std::shared_ptr<T> Text(std::string_view className, std::string text)
{
    auto label = Make<T>(className);
    label->SetText(std::move(text));
    return label;
}

/// An example, with its caption below.
ElementPtr Sample(std::string caption, ElementPtr shown)
{
    return Make("gallery-sample", {std::move(shown), Text("gallery-caption", std::move(caption))});
}

// Takes the samples by value, because the heading is put in front of them.
ElementPtr Card(std::string heading, Elements samples)
{
    samples.insert(samples.begin(), Text("gallery-heading", std::move(heading)));
    return Make("gallery-card", samples);
}

// ---- Letters

ElementPtr Letters()
{
    const auto sizes = Make("gallery-row");
    // Lets the letters of different sizes stand on a common bottom edge.
    sizes->Style().AlignItems(Align::FlexEnd);
    for (const float size : {16, 26, 42, 72}) {
        sizes->Add(Text("", "Aa"));
        sizes->Children().back()->Style().FontSize(Px(size));
    }
    sizes->Add(Text("", "family"));
    // OpenGallery adds this font to the panel under the same name.
    sizes->Children().back()->Style().FontFamily("gallery-wide");

    const auto runs = std::make_shared<Label>();
    runs->SetRuns({{.text = "plain, "},
                   {.text = "bold", .bold = true},
                   {.text = ", "},
                   {.text = "italic", .italic = true},
                   {.text = ", "},
                   {.text = "underlined", .underline = true},
                   {.text = " and "},
                   {.text = "coloured", .color = Gold},
                   {.text = " in one text"}});

    const auto shadow = Text("", "Shadow"), glow = Text("", "Glow");
    // An offset without blur gives a hard shadow. The glow below is the reverse: no offset, but a
    // blur of 12.
    shadow->Style().FontWeight(FontWeight::Bold).TextShadow(Vec2{3, 3}, 0.f, Black);
    glow->Style().FontStyle(FontStyle::Italic).TextShadow(Vec2{}, 12.f, Gold);
    const auto shadows = Make("gallery-row", {shadow, glow});
    // Relative to the inherited size: 210% of the sheet's 22px are 46.2px.
    shadows->Style().FontSize(Percent(210));
    return Card("Letters", {sizes, runs, shadows});
}

ElementPtr Anchors()
{
    using enum TextAnchor::Down;
    using enum TextAnchor::Across;
    const auto well = Make("gallery-well");
    // The texts are absolute and give the well no height of their own.
    well->Style().Height(Px(126));
    for (const auto& [anchor, name] : std::initializer_list<std::pair<TextAnchor, const char*>>{
             {{Top, Left}, "top left"},
             {{Top, Right}, "top right"},
             {{Middle, Center}, "middle center"},
             {{Bottom, Left}, "bottom left"},
             {{Bottom, Right}, "bottom right"},
         }) {
        const auto text = Text("gallery-caption", name); // each as large as the well
        text->Style().Position(Position::Absolute).Inset(Px(6)).TextAnchor(anchor);
        well->Add(text);
    }
    return Sample("text-anchor", well);
}

ElementPtr Blanks()
{
    const auto row = Make("gallery-row");
    // The first pair sets the type of the list, so the others can be plain braces.
    for (const auto& [space, name] : {std::pair(WhiteSpace::Normal, "normal"),
                                      {WhiteSpace::NoWrap, "nowrap"},
                                      {WhiteSpace::Pre, "pre"},
                                      {WhiteSpace::PreWrap, "pre-wrap"}}) {
        // The run of blanks, the line break and the long second line tell the four modes apart:
        // normal and nowrap merge the blanks and the break, pre keeps both but doesn't wrap, and
        // pre-wrap keeps both and wraps.
        const auto text = Text("", "a   b\nc d e f g");
        text->Style().WhiteSpace(space).FontSize(Px(17)).FlexShrink(0);
        const auto well = Make("gallery-well", {text});
        well->Style().Height(Px(78)).Padding(Px(5));
        const auto sample = Sample(name, well);
        // Four samples take 94% of the row, and the rest becomes the gaps between them.
        sample->Style().Width(Percent(23.5f));
        row->Add(sample);
    }
    return row;
}

ElementPtr Lines()
{
    const auto justified =
        Text("", "The ferry leaves at dusk and waits for nobody, whatever the boatman may have said.");
    // The narrow width forces several lines, without which neither the justified edges nor the
    // line height would show.
    justified->Style().TextAnchor(TextAnchor::Down::Top, TextAnchor::Across::Justify).LineHeight(Px(30)).Width(Px(334));

    const auto path = Text("", "/home/ferryman/games/quillmere/original");
    // An ellipsis needs a text that stays on one line and is cut off. At the start, it leaves the
    // end of the path readable.
    path->Style().WhiteSpace(WhiteSpace::NoWrap).Overflow(Overflow::Hidden).TextOverflow(TextOverflow::EllipsisStart);
    return Card("Lines", {Anchors(), Sample("justify, with a line-height", justified), Blanks(),
                          Sample("text-overflow: ellipsis-start", path)});
}

// ---- Boxes and pictures

ElementPtr Boxes()
{
    const auto row = Make("gallery-row");
    // The reference stays valid after the call, because the row owns the new swatch.
    const auto add = [&]() -> InlineStyle& {
        row->Add(Make("gallery-swatch"));
        return row->Children().back()->Style();
    };
    add().BorderWidth(Px(2)).BorderColor(Gold);
    // Wide sides in four colours show how the colours meet at the corners.
    add().BorderWidth(Px(9)).BorderLeftColor(Blue).BorderTopColor(Gold).BorderRightColor(Red).BorderBottomColor(Plum);
    add().BorderWidth(Px(4)).BorderColor(Blue).BorderRadius(Px(18));
    // Two opposite corners give a leaf. Each side has one radius of 80% and one of 0, so they fit
    // without being scaled down.
    add().BorderTopLeftRadius(Percent(80)).BorderBottomRightRadius(Percent(80)).BackgroundColor(Plum);
    // The transparent middle turns the disc into a ring.
    add().BorderWidth(Px(13)).BorderColor(Gold).BorderRadius(Percent(50)).BackgroundColor(Transparent);
    return Card("Boxes", {Sample("border-width, -color and -radius", row)});
}

ElementPtr Pictures(const TexturePtr& texture)
{
    // The part of the texture from 60% to 88% of its width, in full height.
    const Picture moon(Sprite{texture, {0.6f, 0, 0.28f, 1}});
    const auto row = Make("gallery-row");
    // Three samples of 31.5% fill 94.5% of a row and a fourth doesn't fit, so the six of them make
    // two rows.
    row->Style().FlexWrap(FlexWrap::Wrap);
    // Returns the well and not the sample around it, so that callers style the picture and not its
    // caption.
    const auto add = [&](std::string caption) {
        const auto shown = Make("gallery-well");
        shown->Style().Height(Px(104)).BackgroundImage(moon);
        row->Add(Sample(std::move(caption), shown));
        row->Children().back()->Style().Width(Percent(31.5f));
        return shown;
    };
    // Keeps the default size, and is kept in a variable because the window below shows its picture
    // again.
    const auto whole = add("100% 100%");
    add("contain")->Style().BackgroundSize(BackgroundSize::Contain).BackgroundPosition(Percent(50), Percent(50));
    add("cover")->Style().BackgroundSize(BackgroundSize::Cover).BackgroundPosition(Percent(50), Percent(100));
    add("repeat")->Style().BackgroundSize(Px(35), Px(28)).BackgroundRepeat(BackgroundRepeat::Repeat);
    // A width equal to the well's height of 104px makes it a square, which the radius of 50%
    // rounds to a circle.
    add("in a coin")
        ->Style()
        .BackgroundTint(Rgba{1, 0.6f, 0.45f, 1})
        .BackgroundSize(BackgroundSize::Cover)
        .Width(Px(104))
        .BorderRadius(Percent(50))
        .BorderWidth(Percent(6))
        .BorderColor(Gold);

    // A window onto a larger picture is a clip with a shifted child. This one shows what another element shows.
    const auto large = std::make_shared<Element>();
    // The well is 104px high, so it shows the large picture from 95px on across and from 12px to
    // 116px down. The rest is cut off by the well's hidden overflow.
    large->Style().Position(Position::Absolute).Left(Px(-95)).Top(Px(-12)).Width(Px(280)).Height(Px(250));
    large->Style().BackgroundImage(Picture::Of(whole));
    const auto window = add("a window");
    // Takes away the background that add has set, or it would show a second picture behind the
    // child.
    window->Style().BackgroundImage(Unset);
    window->Add(large);
    return Card("Pictures", {row});
}

// ---- Layout

ElementPtr Blocks(int count)
{
    // Callers restyle single blocks by their index, so the count must be larger than the highest
    // index they use.
    const auto row = Make("gallery-well");
    row->Style().FlexDirection(FlexDirection::Row).Padding(Px(5));
    for (int i = 0; i < count; ++i)
        row->Add(Make("gallery-block"));
    return row;
}

ElementPtr Arrangement()
{
    Elements samples;
    for (const auto& [justify, name] : {std::pair(Justify::FlexStart, "flex-start"),
                                        {Justify::Center, "center"},
                                        {Justify::FlexEnd, "flex-end"},
                                        {Justify::SpaceBetween, "space-between"},
                                        {Justify::SpaceAround, "space-around"}}) {
        const auto row = Blocks(3);
        // Wider than the three blocks with their 108px needs to be, because without free room all
        // the ways to distribute it would look alike.
        row->Style().JustifyContent(justify).Width(Percent(59));
        samples.push_back(Make("gallery-row", {row, Text("gallery-caption", name)}));
        samples.back()->Style().AlignItems(Align::Center).MarginBottom(Px(6));
    }

    const auto aligned = Make("gallery-row");
    for (const auto& [align, name] : {std::pair(Align::Stretch, "stretch"),
                                      {Align::FlexStart, "flex-start"},
                                      {Align::Center, "center"},
                                      {Align::FlexEnd, "flex-end"}}) {
        const auto box = Blocks(2);
        box->Style().AlignItems(align).Height(Px(72)).JustifyContent(Justify::SpaceAround);
        // The sheet's fixed height would keep the block from stretching, so it is set back to
        // Auto. Where it isn't stretched, the minimum of 14px keeps it visible beside the gold
        // one.
        box->Children()[0]->Style().Height(Auto).MinHeight(Px(14)).Width(Px(24));
        box->Children()[1]->Style().Height(Px(40)).Width(Px(24)).BackgroundColor(Gold);
        aligned->Add(Sample(name, box));
        aligned->Children().back()->Style().Width(Percent(23.5f));
    }
    samples.push_back(aligned);

    const auto growing = Blocks(3);
    // From a width of 0, the whole room is shared out by the growth factors and not just what the
    // blocks leave over.
    for (const ElementPtr& block : growing->Children())
        block->Style().Width(Px(0)).MinWidth(Px(20)).FlexGrow(1).Margin(Px(2));
    // Two of four parts are half of the room, which stays below the maximum of 60%.
    growing->Children()[1]->Style().FlexGrow(2).MaxWidth(Percent(60)).BackgroundColor(Gold);
    samples.push_back(Sample("flex-grow: 1, 2, 1", growing));

    const auto wrapping = Blocks(13);
    // Thirteen blocks of 36px with margins of 3px on both sides need 546px, so in a narrower well
    // they wrap.
    wrapping->Style().FlexWrap(FlexWrap::Wrap).AlignContent(Align::Center).Height(Px(78));
    for (const ElementPtr& block : wrapping->Children())
        block->Style().FlexShrink(0).Margin(Px(3));
    // Lower than its neighbours, so that its place at the end of its line can be seen.
    wrapping->Children()[5]->Style().MaxHeight(Px(8)).AlignSelf(Align::FlexEnd).BackgroundColor(Gold);
    // Without a width of its own, the ratio of 1 takes it from the sheet's height of 24px.
    wrapping->Children()[9]->Style().Width(Auto).AspectRatio(1).BackgroundColor(Red);
    samples.push_back(Sample("flex-wrap, align-self, aspect-ratio", wrapping));
    return Card("Layout", samples);
}

ElementPtr Places()
{
    const auto well = Make("gallery-well");
    well->Style().Height(Px(140));
    // The new text belongs to the well, so its style can be returned by reference and the caller
    // can go on with the insets.
    const auto add = [&](const char* text) -> InlineStyle& {
        well->Add(Text("gallery-place", text));
        return well->Children().back()->Style().Position(Position::Absolute);
    };
    add("8px").Left(Px(8)).Top(Px(8)).Width(Px(60)).Height(Px(38));
    // Has no width: the insets on both sides give it. The left one is the first box's 8px and 60px
    // plus a gap of 8px.
    add("between two insets").Left(Px(76)).Right(Px(8)).Top(Px(8)).Height(Px(38)).BackgroundColor(Plum);
    add("50%").Left(Px(8)).Bottom(Px(8)).Width(Percent(50)).Height(Percent(45));
    // Without a size, it is as large as its text and padding.
    add("at the end").Right(Px(8)).Bottom(Px(8)).BackgroundColor(Red);
    return Card("Places", {Sample("position: absolute", well)});
}

// ---- Whole subtrees

ElementPtr Clips()
{
    const auto row = Make("gallery-row");
    for (const auto& [overflow, angle, name] : {std::tuple(Overflow::Visible, 0.f, "visible"),
                                                {Overflow::Hidden, 0.f, "hidden"},
                                                {Overflow::Hidden, 45.f, "nested"}}) {
        const auto disc = std::make_shared<Element>(), box = Make("gallery-swatch", {disc});
        // The disc reaches 10px above the box and, with 26 + 66 = 92px against 76px, 16px past its
        // right edge, so that there is something to clip.
        disc->Style().Position(Position::Absolute).Left(Px(26)).Top(Px(-10)).Width(Px(66)).Height(Px(66));
        disc->Style().BorderRadius(Percent(50)).BackgroundColor(Gold);
        box->Style().Width(Px(76)).Height(Px(66)).Overflow(overflow);
        // An angle marks the nested case: a turned bar inside a second clip, which takes 60% of
        // the box. The bar is longer than both, so it shows whether the inner clip holds for
        // turned content too.
        if (angle > 0) {
            const auto inner = std::make_shared<Element>(), bar = std::make_shared<Element>();
            inner->Style().Height(Percent(100)).Width(Percent(60)).Overflow(Overflow::Hidden);
            bar->Style().Position(Position::Absolute).Left(Px(-20)).Top(Px(26)).Width(Px(120)).Height(Px(12));
            bar->Style().Rotate(angle).BackgroundColor(Red);
            inner->Add(bar);
            box->Add(inner);
        }
        row->Add(Sample(name, box));
    }
    return Card("Clips", {row});
}

ElementPtr Opacity()
{
    const auto row = Make("gallery-row");
    for (const float opacity : {1.f, 0.55f, 0.2f}) {
        const auto group = std::make_shared<Element>();
        // The opacity belongs to the group and not to the discs, so they shouldn't shine through
        // each other where they overlap. The last disc begins at 34px and is 72px wide, which
        // gives the width of 106px.
        group->Style().Width(Px(106)).Height(Px(80)).Opacity(opacity);
        for (const auto& [left, color] : {std::pair(0.f, Red), {17.f, Gold}, {34.f, Blue}}) {
            const auto disc = std::make_shared<Element>();
            disc->Style().Position(Position::Absolute).Left(Px(left)).Width(Px(72)).Height(Px(72));
            disc->Style().BorderRadius(Percent(50)).BackgroundColor(color);
            group->Add(disc);
        }
        row->Add(group);
    }

    // The same row twice with its second block taken away: hidden leaves a gap, while display none
    // lets the others close up.
    const auto hidden = Blocks(4), gone = Blocks(4);
    hidden->Children()[1]->Style().Visibility(Visibility::Hidden);
    gone->Children()[1]->Style().Display(Display::None);
    return Card("Opacity and visibility",
                {Sample("a group fades as one", row),
                 Make("gallery-row", {Sample("hidden", hidden), Sample("display: none", gone)})});
}

/// A square that is moved out of its frame.
ElementPtr Moved(std::string caption, const std::function<void(InlineStyle&)>& move)
{
    const auto arrow = Text("", "▶");
    // The arrow fills its frame, so that the frame shows where it would be without the transform.
    // Its shape makes a turn or a mirroring visible, which a plain square wouldn't.
    arrow->Style().Width(Percent(100)).Height(Percent(100)).BackgroundColor(Blue);
    arrow->Style().TextAnchor(TextAnchor::Down::Middle, TextAnchor::Across::Center);
    // Comes after the common styles, so that a sample could override them.
    move(arrow->Style());
    const auto frame = Make("", {arrow}), room = Make("", {frame});
    frame->Style().Width(Px(46)).Height(Px(46)).BorderWidth(Px(1)).BorderColor(Blue);
    room->Style().Height(Px(78)).AlignItems(Align::Center).JustifyContent(Justify::Center);
    return Sample(std::move(caption), room);
}

ElementPtr Transforms()
{
    return Card("Transforms",
                {Make("gallery-row",
                      {Moved("translate", [](InlineStyle& s) { s.Translate(Px(6), Percent(-20)); }),
                       Moved("scale", [](InlineStyle& s) { s.Scale(0.6f, 0.6f); }),
                       Moved("mirror", [](InlineStyle& s) { s.Scale(-1.f, 1.f); }),
                       Moved("rotate", [](InlineStyle& s) { s.Rotate(30); }),
                       Moved("origin", [](InlineStyle& s) { s.Rotate(-20).TransformOrigin(Px(0), Percent(100)); })})});
}

// ---- Widgets and painting

ElementPtr Widgets()
{
    const auto buttons = Make("gallery-buttons");
    // OpenGallery finds two of these buttons by the names made here, "gallery-Hover" and
    // "gallery-Focus", so a change has to be made in both places.
    for (const char* name : {"Ready", "Hover", "Focus", "Disabled"}) {
        buttons->Add(Text<Button>("gallery-button", name));
        buttons->Children().back()->SetName(fmt::format("gallery-{}", name));
    }
    // Means "Disabled", which therefore must stay last in the list.
    buttons->Children().back()->SetEnabled(false);

    const auto slider = Make<Slider>("gallery-slider");
    const auto percent = Text("", "");
    // The slider takes the room that the label's fixed 76px leave, and doesn't change its length
    // when the number gets another digit.
    slider->Style().FlexGrow(1).Width(Px(0));
    percent->Style().Width(Px(76)).TextAnchor(TextAnchor::Down::Middle, TextAnchor::Across::Right);
    // A plain pointer is enough here, since label and slider end up in the same row.
    slider->OnChange([label = percent.get()](float value) { // the label follows the slider
        label->SetText(fmt::format("{}%", RoundEven(value * 100)));
    });
    // Comes after OnChange, because the label starts empty and gets its first text, "65%", through
    // that handler.
    slider->SetValue(0.65f);

    const auto list = Make<ScrollView>("gallery-list");
    // Seven items of the sheet's 22px letters and 10px of padding need some 224px, more than the
    // list's 176px, so there is something to scroll. The sheet keeps them from shrinking to fit.
    for (const char* thing : {"A lantern", "Two bits of flint", "Rope, damp", "A letter without a seal",
                              "Bread for a day", "The ferryman's coin", "A quill"})
        list->Add(Text<Button>("gallery-item", thing));
    return Card("Widgets", {buttons, Make("gallery-row", {slider, percent}), Make("gallery-sample", {list})});
}

/// A point on a circle around the middle of a dial; 0 degrees is to the right.
Vec2 OnDial(const Rect& room, float degrees, float part)
{
    // A part of 1 is half of the room's height, and the width plays no role. In a room 150px high,
    // 0.68 at 0 degrees lies 75 * 0.68 = 51px to the right of the middle.
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return room.Centre() + Vec2{std::cos(angle), std::sin(angle)} * (part * room.height / 2);
}

void PaintDial(Painter& painter, const Element& dial, const Picture& white)
{
    const Rect room = dial.Content();
    // Vertex 0 is the middle. The 48 corners follow as 1 to 48, in another colour, so that the
    // colour changes from the middle to the rim.
    std::vector<Vertex> sky{{room.Centre(), {}, {1, 0.81f, 0.49f, 0.7f}}};
    std::vector<std::uint16_t> triangles;
    constexpr std::uint16_t Corners = 48;
    for (std::uint16_t i = 0; i < Corners; ++i) {
        sky.push_back({OnDial(room, static_cast<float>(i) * 360 / Corners, 0.95f), {}, {0.42f, 0.25f, 0.6f, 0.3f}});
        // Each triangle joins the middle with two neighbouring corners. The remainder closes the
        // circle: for i = 47 the corners are 48 and 48 % 48 + 1 = 1.
        triangles.insert(triangles.end(),
                         {0, static_cast<std::uint16_t>(i + 1), static_cast<std::uint16_t>((i + 1) % Corners + 1)});
    }
    painter.Mesh(sky, triangles, white);

    painter.Begin();
    // Has the radius of the mesh, so that the stroke covers its angular edge.
    painter.Arc(room.Centre(), room.height / 2 * 0.95f, 0, 360);
    painter.Close();
    painter.Stroke(Gold, 3);
    for (int hour = 0; hour < 12; ++hour) {
        // Twelve marks stand 30 degrees apart, and every third is longer and thicker. Their colour
        // is the element's resolved one, so they follow the style sheet.
        const float degrees = static_cast<float>(hour) * 30;
        painter.Begin();
        painter.Move(OnDial(room, degrees, 0.82f));
        painter.Line(OnDial(room, degrees, hour % 3 == 0 ? 0.68f : 0.76f));
        painter.Stroke(dial.Resolved().color, hour % 3 == 0 ? 4 : 2, Cap::Round);
    }
}

void PaintNeedle(Painter& painter, const Element& needle)
{
    // A long kite that points to the right: the tip at 0.7, the tail at 0.25 and the two sides
    // close to the middle at 0.09. The element's own rotation turns it, so these points stay
    // fixed.
    const Rect room = needle.Content();
    painter.Begin();
    painter.Move(OnDial(room, 0, 0.7f));
    painter.Line(OnDial(room, 90, 0.09f));
    painter.Line(OnDial(room, 180, 0.25f));
    painter.Line(OnDial(room, 270, 0.09f));
    painter.Close();
    painter.Fill(Red);
}

ElementPtr Paintings(const TexturePtr& texture)
{
    const auto dial = std::make_shared<Element>(), needle = std::make_shared<Element>();
    // The mesh has colours but no picture to show, so a single white pixel will do.
    const Picture white(std::make_shared<Texture>("gallery white", Image{1, 1, {Pixel{255, 255, 255, 255}}}));
    dial->Style().Width(Px(150)).Height(Px(150));
    // The callback belongs to the element, so a shared pointer to it would keep the element alive
    // forever. The same holds for the needle's callbacks.
    dial->OnPaint([element = dial.get(), white](Painter& painter) { PaintDial(painter, *element, white); });
    // This first angle is also needed by the timer below, which reads the inline rotation back.
    needle->Style().Height(Percent(100)).Rotate(-58);
    needle->OnPaint([element = needle.get()](Painter& painter) { PaintNeedle(painter, *element); });
    needle->Every(std::chrono::milliseconds(50), [element = needle.get()] {
        // Half a degree every 50 milliseconds makes 10 degrees a second, or a full turn in 36
        // seconds. The remainder keeps the angle from growing without end.
        element->Style().Rotate(std::fmod(*element->Style().Rotate() + 0.5f, 360.f));
    });
    dial->Add(needle);

    const auto spread = std::make_shared<Element>();
    spread->Style().Width(Px(164)).Height(Px(150));
    // Holds the texture itself, since painting happens long after this function has returned.
    spread->OnPaint([texture](Painter& painter) {
        painter.Image({0, 10, 80, 130}, texture, {0.62f, 0, 0.15f, 1});
        // The same strip as on the left, read backwards: it begins at 0.62 + 0.15 = 0.77 and has a
        // negative width. A bluish tint tells the two apart.
        painter.Image({84, 10, 80, 130}, texture, {0.77f, 0, -0.15f, 1}, {0.75f, 0.85f, 1, 1}); // mirrored
    });
    return Card("Painting", {Make("gallery-row", {dial, spread})});
}

/// The default face with more room between its letters.
std::shared_ptr<const Font> WideFont()
{
    // Throws if the font isn't built into the program.
    const std::string_view file = FindEmbedded("DejaVuSans.ttf").value();
    const auto bytes = std::as_bytes(std::span(file));
    const auto face = FontFace::Load({bytes.begin(), bytes.end()}, "gallery-wide");
    // Just the small letters get more room, which is enough for the sample's word "family".
    for (char32_t letter = 'a'; letter <= 'z'; ++letter)
        face->SetAdvance(letter, face->Advance(letter) + 0.12f);
    return std::make_shared<const Font>(Font{.regular = face});
}

} // namespace

ElementPtr OpenGallery(Panel& panel)
{
    // The header, the pictures and the paintings share this one texture.
    const TexturePtr texture = GalleryPicture();
    const auto header =
        Make("gallery-header", {Text("gallery-title", "Quillmere"), Text("gallery-motto", "One of everything")});
    header->Style().BackgroundImage(Picture(texture));
    const auto columns =
        Make("gallery-columns", {Make("gallery-column", {Letters(), Lines()}),
                                 Make("gallery-column", {Boxes(), Pictures(texture), Clips(), Transforms()}),
                                 Make("gallery-column", {Arrangement(), Opacity()}),
                                 Make("gallery-column", {Widgets(), Places(), Paintings(texture)})});
    const auto page = Make("gallery", {header, columns});
    // Fills the whole document, so that the columns can grow to its full size.
    page->Style().Position(Position::Absolute).Inset(Px(0));

    // The sheet and the font are given to the panel before the page is, since the page refers to
    // both by name.
    panel.AddSheet(StyleSheet::Parse(Sheet, "gallery"));
    panel.AddFont("gallery-wide", WideFont());
    const ElementPtr document = panel.Open("gallery", 0);
    document->Add(page);
    // Shows the hover state without a mouse, and the next line does the same for the focus. Both
    // look for buttons by name, so the page must already be in the document.
    panel.SendEnter(document->Find("gallery-Hover"));
    panel.Focus(document->Find("gallery-Focus"));
    return document;
}

} // namespace Quillmere::Tools
