/*
 * Shows the full map either as a picture that passes by itself or as a screen that the player
 * opens and closes. OpenAsync sets the marker and pushes the screen, and _isForPlayer holds
 * meanwhile; the other methods read that flag to decide on the exit button, the town names, the
 * fade and whether closing is allowed. BuildWhileHidden puts the marker and the empty town label
 * on the stage, Update fills the label as the pointer moves, and OnDisable lets go of what only an
 * open map needs.
 */
#include "game/ui/travel/map/FullMapView.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/FontGlyphConverter.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/rules/FullMap.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ScreenDocument.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

FullMapView::~FullMapView() = default;

int FullMapView::Exit() const
{
    // The first menu entry counts as the exit. 0 means that the layout has none, and
    // BuildWhileHidden then offers another way out.
    const auto& entries = OldTemplate().Template().MenuEntries;
    return entries.empty() ? 0 : entries.front().ActionId;
}

Task<> FullMapView::OpenAsync()
{
    if (_isForPlayer) // the map is open already
        co_return;
    co_await Meanwhile(_isForPlayer, [&]() -> Task<> {
        GameSession& session = *_needs->Session;
        const auto positions = _needs->Resources->Load<const FullMapPositions>("FMAP_XY.DAT");
        // The zone number is padded to two digits, so zone 3 loads Z03REF.DAT.
        const auto tiles = _needs->Resources->Load<const ZoneRef>(
            fmt::format("Z{:02}REF.DAT", static_cast<int>(session.Place.CurrentZone)));
        if (positions && tiles)
            session.PlaceMapMarker(*positions, *tiles);
        // The marker has to be copied before the push, because BuildWhileHidden reads it when the
        // screen is built.
        Marker = session.Place.MapMarker;
        co_await _needs->Navigator->PushAndWaitAsync(Self()); // other screens may cover the map meanwhile
    });
}

/// Makes sure that the map shows long enough to be seen.
Task<> FullMapView::ShowAsync(bool fade)
{
    constexpr double longEnough = 1.5;
    // The wait is kept in a field because HideAsync awaits it too: a player who closes the map at
    // once still sees it for a moment.
    _look = fade ? Delay(longEnough) : Task<>();
    co_await ScreenBase::ShowAsync(fade && !_isForPlayer);
    if (!_isForPlayer)
        co_await _look;
    else if (fade) // keys and clicks count while the map comes into sight
        Forget(Object().Find<ScreenDocument>()->FadeAsync(0, 1));
}

Task<> FullMapView::HideAsync(bool fade)
{
    co_await _look;
    co_await ScreenBase::HideAsync(fade);
}

void FullMapView::BuildWhileHidden()
{
    const Logger logger = Logger::For<FullMapView>();
    logger.LogInformation("FullMap show: marker={ShowMarker} icon={Icon} at ({X}%,{Y}%)", Marker.Visible,
                          Marker.IconIndex, Marker.XPercent, Marker.YPercent);
    const Ui::ElementPtr stage = Stage();
    _needs->Table->Show({.Surface = stage}); // a single sheet, no page of a book
    if (Exit() != 0) {
        OldTemplate().SetEntryState(Exit(), _isForPlayer, _isForPlayer);
    } else { // then any press closes the map
        logger.LogError("FullMap: {Layout} has no widget; the map would have no way out.", "REQ_FMAP.DAT");
        // Exit() is 0 here and so matches itself in PrimaryAction. The check of _isForPlayer there
        // still keeps a press from closing the mere picture.
        Root()->On<Ui::PointerDown>([this](Ui::PointerDown&) { PrimaryAction(Exit()); }, Ui::Phase::Down);
    }
    if (Marker.Visible)
        AddMarker(*stage);
    if (_isForPlayer)
        AddTownName(*stage);
}

void FullMapView::OnDisable()
{
    // Update does nothing while these are null, so no label is touched after the screen is
    // disabled.
    _towns = nullptr;
    _letters = nullptr;
    _townName = nullptr;
    _town.reset();
}

void FullMapView::AddMarker(Ui::Element& stage)
{
    const auto icon =
        std::make_shared<ArchiveImage>(_needs->Resources, fmt::format("FMAP_ICN.BMX#{}", Marker.IconIndex));
    icon->SetName("party-marker");
    icon->SetPicking(Ui::Picking::Ignore);
    // The percentages mark the icon's middle: the shift by half its own size moves a 20 pixel wide
    // icon 10 pixels to the left.
    icon->Style()
        .Position(Ui::Position::Absolute)
        .Left(Ui::Percent(Marker.XPercent))
        .Top(Ui::Percent(Marker.YPercent))
        .Translate(Ui::Percent(-50), Ui::Percent(-50));
    stage.Add(icon);
}

void FullMapView::AddTownName(Ui::Element& stage)
{
    constexpr int ink = 0;
    const auto palette = _needs->Resources->Load<const PaletteResource>("FULLMAP.PAL");
    _towns = _needs->Resources->Load<const FullMapTowns>("FMAP_TWN.DAT");
    _letters = _needs->Resources->Load<const FontResource>("GAME.FNT");
    _ink = PaletteColors::ResolvePen(palette.get(), ink, Black);
    _townName = Ui::Inert("TownLabel");
    _townName->Style().Position(Ui::Position::Absolute).FlexDirection(Ui::FlexDirection::Row);
    stage.Add(_townName);
}

void FullMapView::Update()
{
    if (!_townName || !_towns || !_letters)
        return;
    // The label is rebuilt only when the town changes, which includes leaving a town for open
    // land.
    if (const auto town = TownUnderPointer(); town != _town)
        ShowTownName(town);
}

std::optional<int> FullMapView::TownUnderPointer() const
{
    const PointerState pointer = _needs->Pointer->Now();
    if (!pointer.CanPoint || !_townName->Parent())
        return {};
    // The point is taken into the space of the label's parent, the same one in which ShowTownName
    // places the label. Rounding down keeps -0.5 outside at -1, where cutting off the fraction
    // would make it 0.
    const Vec2 place = _townName->Parent()->ToLocal(_needs->Panel->FromScreen(pointer.ScreenPosition));
    return _towns->TownAt(Floor(place.x), Floor(place.y));
}

void FullMapView::ShowTownName(std::optional<int> town)
{
    _town = town;
    _townName->Clear();
    if (!town)
        return;
    // This height serves both the placement and the size of letters from another font, so the two
    // kinds stand in one row alike.
    const int height = RoundEven(_letters->PixelHeight * (_letters->Height + 1));
    int width = 0;
    for (const char32_t letter : CodePoints(_towns->Towns[*town].Name)) {
        const FontGlyph* const glyph = _letters->GlyphFor(static_cast<int>(letter));
        // A glyph that yields no sprite is left out and adds no width; only a letter without any
        // glyph becomes a text label.
        if (const auto sign = glyph ? FontGlyphConverter::ToSprite(*_letters, *glyph, _ink) : std::nullopt) {
            width += sign->texture->Width();
            _townName->Add(SpriteBackground::MakePicture(*sign));
        } else if (!glyph) { // a translation's, which another font has
            const auto other = std::make_shared<Ui::Label>();
            other->SetText(Utf8({&letter, 1}));
            other->Style().Color(_ink).FontSize(Ui::Px(static_cast<float>(height)));
            _townName->Add(other);
            // Rounding up keeps the sum from falling short of the letters: a width of 12.3 counts
            // as 13.
            width += static_cast<int>(std::ceil(other->Width(other->Text())));
        }
    }
    // The placement needs the width of the whole name, so it has to follow the loop.
    const MapMarker place = _towns->LabelPlacement(*town, width, height);
    _townName->Style().Left(Ui::Px(static_cast<float>(place.X))).Top(Ui::Px(static_cast<float>(place.Y)));
}

void FullMapView::PrimaryAction(int actionId)
{
    constexpr int escape = 1;
    // Escape works even if the exit button has another id. Closing the screen also ends the wait
    // in OpenAsync.
    if ((actionId == Exit() || actionId == escape) && _isForPlayer)
        Forget(_needs->Navigator->Close(*this));
}

bool FullMapView::OnUnmatchedScancode(int key)
{
    constexpr int e = 18; // the button's letter
    if (key == e)
        PrimaryAction(Exit());
    // The key counts as handled even when the map is a mere picture and PrimaryAction ignores it.
    return key == e;
}

Task<> FullMapView::SecondaryAction(int actionId)
{
    constexpr int help = 128;
    if (actionId == Exit())
        co_await _needs->Dialogs->ShowById(help);
}

} // namespace Quillmere
