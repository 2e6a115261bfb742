/*
 * Draws a page of interface parts into a picture, either the built-in sample or a page and style
 * sheets from the command line. Reader turns the JSON into elements and hangs embedded pictures on
 * them, and the sheets say where they go and how they look. Touch then puts a few named elements
 * into states that a still picture wouldn't otherwise show. It needs the page inside the panel,
 * with font and sheets in place, because it works out where an element lies before pressing it.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "engine/ui/widgets/DocumentFile.hpp"
#include "engine/ui/widgets/Slider.hpp"
#include "game/assets/BuiltInArt.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/GalleryPicture.hpp"

using namespace Quillmere;
using namespace Quillmere::Ui;

namespace {

constexpr std::string_view Places = R"(
#kit { position: absolute; left: 0; top: 0; right: 0; bottom: 0; font-size: 28px }
#page { position: absolute; left: 60px; top: 60px; width: 740px; height: 760px; padding: 36px 32px }
.row { flex-direction: row; align-items: center; flex-shrink: 0 }
.line { height: 54px; flex-shrink: 0; padding: 0 12px; flex-direction: row; align-items: center }
.gem { width: 32px; height: 32px; margin-right: 18px }
.slider { width: 0; flex-grow: 1; margin-right: 24px }
.note { margin: 16px 0; height: 74px; line-height: 36px; text-overflow: whole-lines; font-size: 26px }
.fill { flex-grow: 1 }
.middle { justify-content: center }
.wide { width: 200px; height: 60px; margin: 0 8px }
#ribbons { position: absolute; left: 800px; top: 150px }
.ribbon { width: 204px; height: 60px; margin-bottom: 16px; padding: 0 0 4px 16px; text-anchor: middle left }
#buttons { position: absolute; left: 1050px; top: 72px; width: 500px; flex-wrap: wrap }
.button { width: 218px; height: 60px; margin: 0 32px 24px 0 }
.coins { position: absolute; left: 1050px; flex-direction: row; align-items: center }
#heads { top: 390px }
#gems { top: 540px }
.coin { width: 92px; height: 92px; margin-right: 14px }
.small { width: 60px; height: 60px }
.jewel { width: 62px; height: 62px; margin-right: 20px }
.tile { width: 220px; height: 150px; background-size: 720px 480px; background-repeat: repeat }
.thing { width: 130px; height: 130px; background-size: contain; background-position: center center }
.ring { width: 250px; height: 250px }
.sample { margin-right: 30px; align-items: center }
.caption { font-size: 24px; color: #b4b0a8; margin-top: 12px }
#below { position: absolute; left: 60px; bottom: 60px; flex-direction: row; align-items: flex-end }
#banner { position: absolute; left: 1050px; top: 660px; padding: 10px 24px 12px; flex-direction: row; align-items: center }
.round { color: #b4b0a8; font-size: 24px; margin-left: 20px }
)";

// The names line, hover, pressed and focus are what Touch looks for, and the other names tie
// elements to the rules in Places, so rename them together. A picture is either mere or the name
// of an embedded stone picture. Reader adds picture and off to elements, buttons and sliders but
// not to labels, so the page gives labels neither.
constexpr std::string_view Page = R"({"name": "kit", "class": "enhanced-backdrop", "picture": "marble", "children": [
  {"name": "page", "class": "enhanced-settings", "picture": "parchment", "children": [
    {"type": "Label", "class": "enhanced-book__title", "text": "Sound"},
    {"type": "Label", "class": "enhanced-book__heading", "text": "Music comes from"},
    {"type": "Button", "class": "enhanced-book__line line", "children": [
      {"class": "gem", "picture": "gem-rest"}, {"type": "Label", "text": "The old sound card"}]},
    {"type": "Button", "name": "line", "class": "enhanced-book__line line", "children": [
      {"class": "gem", "picture": "gem-lit"}, {"type": "Label", "text": "The orchestra"}]},
    {"type": "Button", "class": "enhanced-book__line line", "off": true, "children": [
      {"class": "gem", "picture": "gem-dim"}, {"type": "Label", "text": "Nobody"}]},
    {"type": "Label", "class": "enhanced-book__heading", "text": "How loud"},
    {"class": "row", "children": [
      {"type": "Slider", "class": "enhanced-book__slider slider", "value": 0.7},
      {"type": "Label", "class": "enhanced-book__percent", "text": "70%"}]},
    {"type": "Label", "class": "enhanced-settings__error note",
     "text": "The orchestra needs its sound bank. It comes with the game, so it must have been moved away, and this third line has no room."},
    {"class": "fill"},
    {"class": "row middle", "children": [
      {"type": "Button", "class": "enhanced-book__button wide", "text": "OK"},
      {"type": "Button", "class": "enhanced-book__button wide", "text": "Cancel"}]}]},
  {"name": "ribbons", "children": [
    {"type": "Button", "class": "enhanced-book__bookmark ribbon", "picture": "bookmark", "text": "Picture"},
    {"type": "Button", "class": "enhanced-book__bookmark enhanced-book__bookmark--open ribbon", "picture": "bookmark", "text": "Sound"},
    {"type": "Button", "class": "enhanced-book__bookmark ribbon", "picture": "bookmark", "text": "Play"},
    {"type": "Button", "class": "enhanced-book__bookmark ribbon", "picture": "bookmark", "text": "Keys"}]},
  {"name": "buttons", "class": "row", "children": [
    {"type": "Button", "class": "setup-outline button", "text": "Ready"},
    {"type": "Button", "class": "setup-primary button", "text": "Chosen"},
    {"type": "Button", "name": "hover", "class": "setup-outline button", "text": "Hover"},
    {"type": "Button", "name": "pressed", "class": "setup-outline button", "text": "Pressed"},
    {"type": "Button", "name": "focus", "class": "setup-outline button", "text": "Focus"},
    {"type": "Button", "class": "setup-outline button", "off": true, "text": "Disabled"}]},
  {"name": "heads", "class": "coins", "children": [
    {"class": "enhanced-hud__face coin enhanced-ring--active", "picture": "mere"},
    {"class": "enhanced-hud__face coin", "picture": "mere"},
    {"class": "enhanced-hud__face coin enhanced-ring--acted", "picture": "mere"},
    {"class": "enhanced-hud__face coin enhanced-ring--down", "picture": "mere"},
    {"class": "enhanced-hud__face small", "picture": "mere"}]},
  {"name": "gems", "class": "coins", "children": [
    {"class": "jewel", "picture": "gem-rest"}, {"class": "jewel", "picture": "gem-dim"},
    {"class": "jewel", "picture": "gem-lit"}, {"class": "jewel", "picture": "gem-anchor"},
    {"class": "jewel", "picture": "gem-anchor-dim"}, {"class": "jewel", "picture": "gem-hover"}]},
  {"name": "banner", "class": "ec-desk-banner", "children": [
    {"type": "Label", "text": "Tansy's turn"}, {"type": "Label", "class": "round", "text": "round 3"}]},
  {"name": "below", "children": [
    {"class": "sample", "children": [{"class": "tile", "picture": "slab"}, {"type": "Label", "class": "caption", "text": "slab"}]},
    {"class": "sample", "children": [{"class": "thing", "picture": "disc"}, {"type": "Label", "class": "caption", "text": "disc"}]},
    {"class": "sample", "children": [{"class": "thing", "picture": "socket"}, {"type": "Label", "class": "caption", "text": "socket"}]},
    {"class": "sample", "children": [{"class": "thing", "picture": "sword-cursor"}, {"type": "Label", "class": "caption", "text": "sword-cursor"}]},
    {"class": "sample", "children": [{"class": "thing", "picture": "strap-h"}, {"type": "Label", "class": "caption", "text": "strap-h"}]},
    {"class": "sample", "children": [{"class": "thing", "picture": "quill"}, {"type": "Label", "class": "caption", "text": "quill"}]},
    {"class": "sample", "children": [{"class": "ring", "picture": "ring"}, {"type": "Label", "class": "caption", "text": "ring"}]}]}
]})";

// An unknown name throws in value(), so a misspelt picture stops the command instead of leaving a
// gap. The span copies nothing and only points at the embedded bytes.
std::span<const std::byte> Embedded(std::string_view name)
{
    return std::as_bytes(std::span(FindEmbedded(name).value()));
}

Ui::Picture Find(const std::string& name)
{
    // This one isn't read from the stone pictures but made by the gallery's own code.
    if (name == "mere")
        return Tools::GalleryPicture();
    // For gem-lit the key is Enhanced/Stone/gem-lit and the file art/Enhanced/Stone/gem-lit.png.
    // KindOf gets the key, without the folder art and the ending. Each call decodes the picture
    // anew, so the four ribbons have four textures.
    const std::string key = "Enhanced/Stone/" + name;
    return std::make_shared<Texture>(name, *DecodeImage(Embedded(fmt::format("art/{}.png", key))),
                                     BuiltInArt::KindOf(key));
}

/// Reads documents that also set pictures, values and disabled elements.
DocumentFile Reader()
{
    DocumentFile reader;
    // The unused last parameter only carries the type: a lambda's template argument can be deduced
    // from it, where naming it would need an awkward call to operator(). The attributes come by
    // value, so each kind adds the two common ones to its own map.
    const auto add = [&]<class T>(const char* kind, std::map<std::string, DocumentFile::Attribute> attributes,
                                  std::type_identity<T>) {
        attributes["picture"] = [](Element& e, const Json& value) {
            e.Style().BackgroundImage(Find(value.AsString()));
        };
        // The sense is turned round: off being true disables the element, and false enables it.
        attributes["off"] = [](Element& e, const Json& value) { e.SetEnabled(!value.AsBoolean()); };
        reader.AddKind(kind, [] { return std::make_shared<T>(); }, std::move(attributes));
    };
    // The cast isn't checked when it runs, so this attribute may only be given to kinds that are
    // labels underneath, as Button has to be.
    const DocumentFile::Attribute text = [](Element& e, const Json& value) {
        static_cast<Label&>(e).SetText(value.AsString());
    };
    add("Element", {}, std::type_identity<Element>());
    add("Button", {{"text", text}}, std::type_identity<Button>());
    // The same unchecked cast holds here, since value is registered for sliders alone.
    add("Slider",
        {{"value", [](Element& e,
                      const Json& value) { static_cast<Slider&>(e).SetValue(static_cast<float>(value.AsNumber())); }}},
        std::type_identity<Slider>());
    return reader;
}

/// Brings about the states that need a player's hand, such as hover.
void Touch(Panel& panel, const Element& page)
{
    // Elements have no bounds to aim at until the panel has laid them out, so this comes before
    // the press.
    panel.Update();
    // A page from the command line needn't have this element, and it is dereferenced here.
    if (const ElementPtr pressed = page.Find("pressed")) {
        pressed->OnClick([](Click&) {});
        // The pointer goes down and never up again, so the button is still held when the picture
        // is drawn. The centre is turned into screen coordinates because that is what the panel is
        // fed.
        panel.Feed({.kind = PointerInput::Down, .position = panel.ToScreen(pressed->Bound().Centre())});
    }
    // Sent straight to the elements, since one pointer couldn't rest on both of these and hold
    // down a third.
    panel.SendEnter(page.Find("hover"));
    panel.SendEnter(page.Find("line"));
    panel.Focus(page.Find("focus"));
    // Lets the panel take in the new states before the caller draws it.
    panel.Update();
}

} // namespace

COMMAND(Kit, "kit", "OUT.png WIDTH HEIGHT [PAGE.json SHEET.css ...]",
        "draws what the enhanced screens are made of, or a page of your own in their look")
{
    if (arguments.size() < 3)
        throw Tools::WrongUse();
    // 1048576, the limit handed to ReadText for the page and for each sheet.
    constexpr std::uint64_t most = 1 << 20;
    const int width = ParseInt(arguments[1]), height = ParseInt(arguments[2]);
    // A page from a file replaces only the sample's elements. The sheet Places is still added
    // below, so its classes, such as row and button, also work in that page.
    const std::string page = arguments.size() > 3 ? ReadText(arguments[3], most) : std::string(Page);
    Panel panel;
    panel.SetWindow(width, height);
    const auto file = Embedded("fonts/alegreya.ttf");
    panel.SetDefaultFont(
        std::make_shared<const Font>(Font{FontFace::Load({file.begin(), file.end()}, "alegreya.ttf")}));
    // The sheets go in from the general to the particular: the base, the places of the sample,
    // then those from the command line in the order given.
    panel.AddSheet(StyleSheet::Load("base.css"));
    panel.AddSheet(StyleSheet::Parse(Places, "kit"));
    // Argument 3 is the page, so the sheets start at 4. There may be none.
    for (std::size_t i = 4; i < arguments.size(); i++)
        panel.AddSheet(StyleSheet::Parse(ReadText(arguments[i], most), arguments[i]));
    const ElementPtr shown = Reader().Read(page, arguments.size() > 3 ? arguments[3] : "kit");
    panel.Open("", 0)->Add(shown);
    // Has to follow Add, because the positions and the focus are those of elements in this panel.
    Touch(panel, *shown);

    Renderer renderer(width, height);
    renderer.BeginFrame();
    panel.Draw(renderer);
    WriteFile(arguments[0], EncodePng(renderer.ReadScreen()));
    return 0;
}
