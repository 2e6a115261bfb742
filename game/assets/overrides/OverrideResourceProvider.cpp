/*
 * Loads a replacement file as the type asked for and falls back when that fails. Provide answers
 * from _known while the file is unchanged and its asset still alive, and otherwise calls Load,
 * which tries pictures first, then creature packages and text, then records read from JSON. The
 * Check functions throw for records the game couldn't run with. Provide's catch logs the failure,
 * skips the file and asks _assets for the same key again. _known holds weak references, and
 * _newest is what keeps recent pictures alive.
 */
#include "game/assets/overrides/OverrideResourceProvider.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/ui/drawing/Font.hpp"
#include "game/assets/BuiltInArt.hpp"
#include "game/assets/Canonical.hpp"
#include "game/assets/FntTrueType.hpp"
#include "game/assets/ImageConverter.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/ResourceFilename.hpp"
#include "game/assets/RuntimeRecords.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/assets/overrides/HdFrame.hpp"
#include "game/assets/overrides/ImageDisplay.hpp"
#include "game/assets/overrides/OverrideJsonMerge.hpp"
#include "game/assets/overrides/OverrideResourceLocator.hpp"
#include "game/records/ChapterData.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"
#include "game/records/rules/FightTables.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/BuiltInResources.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/PaletteMapping.hpp"
#include "game/resources/creatures/CreaturePackageReader.hpp"
#include "game/resources/screens/ScreenFiles.hpp"

namespace Quillmere {

namespace {

constexpr std::uint64_t LongestText = 64 << 20, LargestPicture = 128 << 20;

/// A picture that is shown smaller than it is gets mipmaps. Otherwise its pixels stay sharp, as old ones are.
TexturePtr LoadTexture(const Path& file, const std::string& key, float displayWidth)
{
    auto image = DecodeImage(ReadFile(file, LargestPicture));
    if (!image)
        throw Errors::InvalidData(
            fmt::format("Override image '{}' is not a decodable PNG/JPG (LoadImage failed).", file.string()));
    if (ResourceFilename::IsBuiltInAddress(key))
        return std::make_shared<Texture>(key, std::move(*image), BuiltInArt::KindOf(key));
    // The half pixel absorbs rounding: 640 pixels shown at 639.6 stay sharp, shown at 320 they get
    // mipmaps. A displayWidth of 0 means that no size is given, and keeps them sharp too.
    const bool isShrunk = displayWidth > 0 && displayWidth + 0.5f < static_cast<float>(image->width);
    return std::make_shared<Texture>(key, std::move(*image),
                                     TextureKind{.filter = isShrunk ? Filter::Mipmaps : Filter::Point});
}

/// The size of the screen on which a picture of a set lies. None for other pictures, which fill theirs.
std::optional<Vec2> ScreenOf(std::string_view key)
{
    if (key.find('#') == key.npos)
        return {};
    return AspectCorrection::IsOfBook(key) ? Vec2(Canonical::BookWidth, Canonical::BookHeight)
                                           : Vec2(Canonical::Width, Canonical::Height);
}

/// Null when `wanted` is no type of picture.
Asset LoadPicture(const Path& file, const std::string& key, const TypeInfo& wanted)
{
    if (wanted == TypeOf<Texture>())
        return LoadTexture(file, key, 0);
    if (wanted == TypeOf<HdFrame>())
        return std::make_shared<HdFrame>(HdFrame::Load(file));
    const bool isSprite = wanted == TypeOf<Sprite>();
    if (!isSprite && wanted != TypeOf<IndexedTexture>())
        return {};
    const ImageDisplay display = ImageDisplay::Read(file).value_or(ImageDisplay());
    const float width = display.WidthFor(file);
    // An IndexedTexture passes 0 here, so its pixels stay sharp whatever its width, unless the key
    // is a built-in address.
    const Sprite sprite = ImageConverter::CreateSprite(LoadTexture(file, key, isSprite ? width : 0), width);
    if (isSprite)
        return std::make_shared<Sprite>(sprite);
    // The part of the screen that the picture covers, (1, 1) when it fills it. Half the screen's
    // width and a quarter of its height give (0.5, 0.25). A scale above 0 from the ImageDisplay
    // then replaces the share of its own axis and leaves the other as computed.
    Vec2 share{1, 1};
    if (const auto screen = ScreenOf(key)) {
        const Vec2 size = SpriteDisplay::DisplaySize(sprite);
        share = {size.x / screen->x, size.y / screen->y};
    }
    if (display.ScaleX > 0)
        share.x = display.ScaleX;
    if (display.ScaleY > 0)
        share.y = display.ScaleY;
    return std::make_shared<IndexedTexture>(sprite.texture, share);
}

/// 0 for what is no picture of a screen.
long PixelsOf(const Asset& asset)
{
    // An HdFrame, a plain Texture and records have neither form and count as 0, so Keep passes
    // them over.
    const auto sprite = asset.As<Sprite>();
    const auto ofScene = asset.As<IndexedTexture>();
    const TexturePtr texture = sprite ? sprite->texture : ofScene ? ofScene->Texture : nullptr;
    return texture ? long{texture->Width()} * texture->Height() : 0;
}

/// The game can't even start when these fonts have no letters.
void Check(const FontResource& font, const std::string& id)
{
    constexpr std::string_view ofTexts[] = {"GAME.FNT", "BOOK.FNT"};
    if (std::ranges::none_of(ofTexts, [&id](std::string_view name) { return SameIgnoringCase(name, id); }))
        return;
    // 'a' stands as a sample for the letters. The font is then built and loaded as a trial, since
    // a glyph with a width doesn't yet prove that a usable face comes out.
    const FontGlyph* const letter = font.GlyphFor('a');
    if (!letter || letter->Width < 1 || !Ui::FontFace::Load(FntTrueType::Build(font, id), id))
        throw Errors::InvalidData(fmt::format("{} has no letters.", id));
}

void Check(const ZoneDefinition& zone)
{
    if (zone.FocalLength < 1)
        throw Errors::InvalidData("A zone needs a FocalLength above 0.");
}

void Check(const StartData& start)
{
    if (start.FocalLength < 1 || start.ViewportWidth < 1 || start.ViewportHeight < 1)
        throw Errors::InvalidData("The view needs a ViewportWidth, a ViewportHeight and a FocalLength above 0.");
}

void Check(const ChapterStartData& chapter, const Assets& assets)
{
    // Zone 3 gives "Z03.TBL". It is loaded by way of assets, so a table that a mod brings counts
    // as well.
    const std::string zone = fmt::format("Z{:02}.TBL", chapter.StartLocation.ZoneNumber);
    if (!assets.Load<ZoneTable>(zone).Result())
        throw Errors::InvalidData(fmt::format("The chapter's StartLocation has no {}.", zone));
}

void Check(const SaveGame& start)
{
    if (!start.Data || start.TempGameData.size() != SaveGameOffsets::BodySize)
        throw Errors::InvalidData("A game needs Data, and a whole TempGameData to be saved.");
}

/// Mods are switched off in the settings' book. The title leads to the preferences, and they lead to it by a button
/// that stands among these of theirs.
void Check(const UserInterface& screen, std::string_view id, const IResourceProvider& game)
{
    const std::pair<const char*, std::vector<int>> way[] = {{"MainMenu", {25}},
                                                            {"PreferencesMenu", {24, 195, 197, 198}}};
    const auto screens = FindScreenFiles(game);
    // Screens whose template is neither of these pass unchecked. For one of these, the first
    // action without a button that is visible, enabled and wider than 0 refuses the file.
    for (const auto& [name, buttons] : way) {
        for (const int action : buttons) {
            const auto leadsOn = [action](const UiElement& button) {
                return button.ActionId == action && button.Visible && button.Disabled == 0 && button.Width > 0;
            };
            if (SameIgnoringCase(screens.at(name).Template, id) && std::ranges::none_of(screen.MenuEntries, leadsOn))
                throw Errors::InvalidData(fmt::format("It takes the place of the whole screen, but has no button with "
                                                      "ActionId {} to click. Without it, mods can't be switched off.",
                                                      action));
        }
    }
}

void Check(const ZoneMap& map, std::string_view id, const Assets& assets)
{
    for (int x = 0; x < ZoneMap::Width; x++) {
        for (int y = 0; y < ZoneMap::Height; y++) {
            // For an id that starts with "Z01", x = 5 and y = 12 give "T010512.WLD". Tiles outside
            // the zone aren't loaded, so they may be missing.
            const std::string tile = fmt::format("T{}{:02}{:02}.WLD", id.substr(1, 2), x, y);
            if (map.IsTileInZone(x, y) && !assets.Load<WorldTile>(tile).Result())
                throw Errors::InvalidData(fmt::format("The zone has no {}.", tile));
        }
    }
}

} // namespace

OverrideResourceProvider::OverrideResourceProvider(const Assets& assets, std::shared_ptr<OverrideFiles> files,
                                                   std::shared_ptr<const IResourceProvider> game)
    : _assets(assets), _files(std::move(files)), _game(std::move(game))
{
}

Asset OverrideResourceProvider::Provide(const AssetLocation& location)
{
    const float screen = ScreenOf(location.key).value_or(Vec2()).x; // one file may stand for pictures of several
    // The width of the screen belongs to the key because an IndexedTexture's share depends on it.
    // The reference stays valid while Load runs, even when loading through _assets adds entries,
    // as std::map doesn't move its elements.
    Known& known = _known[{location.id, location.wanted, screen}];
    // Read before the file is loaded, so an edit made during the load doesn't pass as already
    // known.
    const auto changed = OverrideFiles::ChangesOf(location.id);
    if (auto same = known.Changed == changed ? known.Made.lock() : nullptr)
        return {*location.wanted, std::move(same)};
    _logger.LogInformation("{ProviderName}: Loading override {ResourceType} '{Path}'", ProviderId,
                           location.wanted->name, location.id);
    try {
        const Asset asset = Load(location);
        known = {asset.As(*location.wanted), changed};
        Keep(asset);
        return asset;
    } catch (const std::exception& error) {
        Report(location, error.what());
    }
    // Must come before the Load below: with the file still on offer, the same key would lead back
    // to it and fail again without end. The failed load left known as it was, so nothing half made
    // is handed out later.
    _files->Skip(location.id);
    const AssetHandle<void> next = _assets.Load(location.key, *location.wanted);
    if (next.Error())
        std::rethrow_exception(next.Error());
    return {*location.wanted, next.Result()};
}

void OverrideResourceProvider::Keep(const Asset& picture)
{
    if (PixelsOf(picture) == 0)
        return;
    _newest.push_front(picture);
    long pixels = 0;
    // Walks from the newest on and adds up pixels; the first picture that takes the sum above
    // MostPixels is dropped with all older ones. Of pictures of 4000 x 4000, which are 16,000,000
    // pixels each, four stay and the fifth goes. A single picture above the limit isn't kept at
    // all, and lives as long as its user holds it.
    const auto isTooMuch = [&pixels](const Asset& kept) { return (pixels += PixelsOf(kept)) > MostPixels; };
    _newest.erase(std::ranges::find_if(_newest, isTooMuch), _newest.end());
}

void OverrideResourceProvider::Report(const AssetLocation& location, std::string_view reason) const
{
    std::error_code unknown;
    if (!std::filesystem::exists(location.id, unknown))
        _logger.LogWarning("Override image '{Path}' not found.", location.id);
    else if (*location.wanted == TypeOf<CreaturePackage>())
        _logger.LogError("Creature package folder {Folder} not loaded, the creature draws as the original: {Reason}",
                         Path(location.id).parent_path().string(), reason);
    else if (*location.wanted == TypeOf<HdFrame>())
        _logger.LogError("HD frame for {Key} skipped: {Reason}", location.key, reason);
    else
        _logger.LogError("Override {Path} skipped: {Reason}", location.id, reason);
}

Asset OverrideResourceProvider::Load(const AssetLocation& location) const
{
    const TypeInfo& wanted = *location.wanted;
    const Path file = location.id;
    const std::string id = PaletteMapping::StripHostPalette(location.key);
    // Pictures get the key as asked for, records the id without its host palette. A null result
    // means that the type is no picture; a picture that can't be decoded throws instead.
    if (Asset picture = LoadPicture(file, location.key, wanted))
        return picture;
    if (wanted == TypeOf<CreaturePackage>())
        return std::make_shared<CreaturePackage>(
            CreaturePackageReader::ReadFolder(Path(id).stem().string(), file.parent_path()));
    if (wanted == TypeOf<std::string>())
        return std::make_shared<std::string>(ReadText(file, LongestText));
    auto shipped = BuiltInResources::Build(wanted, id, *_game);
    // These two gather the changes of several files on top of the shipped record. Other records
    // take the one file that was located.
    if (wanted == TypeOf<DialogStyleTable>() || wanted == TypeOf<CreatureAnimationRules>())
        return LoadMerged(location, std::move(shipped));

    const Asset record(wanted, shipped ? std::move(shipped) : ExtractorFactory::GetExtractor(wanted).Make(id));
    wanted.Read(record.As(wanted).get(), Json::Parse(ReadText(file, LongestText)), OverrideJsonMerge::Reading());
    // Must come before the checks, which judge the completed record and throw to make Provide skip
    // the file. As gives null for other types, so a record meets just the check for its own type.
    RuntimeRecords::CompleteDocument(record, id, *_game);
    if (const auto font = record.As<FontResource>())
        Check(*font, id);
    if (const auto zone = record.As<ZoneDefinition>())
        Check(*zone);
    if (const auto start = record.As<StartData>())
        Check(*start);
    if (const auto chapter = record.As<ChapterStartData>())
        Check(*chapter, _assets);
    if (const auto game = record.As<SaveGame>())
        Check(*game);
    if (const auto screen = record.As<UserInterface>())
        Check(*screen, id, *_game);
    if (const auto map = record.As<ZoneMap>())
        Check(*map, id, _assets);
    return record;
}

// Applies the files one after another, each onto the result of those before it, so where two
// change the same field, the later one in FindAll's order wins. When a file throws Error it is
// left out, and shipped still holds the last good state.
Asset OverrideResourceProvider::LoadMerged(const AssetLocation& location, std::shared_ptr<void> shipped) const
{
    const TypeInfo& wanted = *location.wanted;
    for (const std::string& name : OverrideResourceLocator::TryMapKey(location.key, wanted)) {
        for (const Path& file : _files->FindAll(name)) {
            try {
                const Json merged =
                    OverrideJsonMerge::OntoBaseline(ReadText(file, LongestText), wanted.Write(shipped.get()), wanted);
                auto changed = BuiltInResources::Build(wanted, location.key, *_game); // so a failure spoils nothing
                wanted.Read(changed.get(), merged, OverrideJsonMerge::Reading());
                shipped = std::move(changed);
            } catch (const Error& error) {
                _logger.LogError("Override {Path} skipped: {Reason}", file.string(), error.what());
            }
        }
    }
    return {wanted, std::move(shipped)};
}

} // namespace Quillmere
