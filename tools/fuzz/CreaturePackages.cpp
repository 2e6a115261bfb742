/*
 * Feeds arbitrary text to the reader of creature packages, and composes a package when its
 * FromOriginal isn't empty. The seeds are two exports of the same creature, one by reference and
 * one with indexed pixels, each with its two documents joined by a zero.
 */
#include "engine/base/Errors.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/creatures/CreatureExporter.hpp"
#include "game/resources/creatures/CreaturePackageComposer.hpp"
#include "game/resources/creatures/CreaturePackageReader.hpp"
#include "tests/support/SampleGame.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

namespace {

/// Both documents of a small package, with a zero between them.
Data Documents(CreatureExporter::Pixels pixels)
{
    // Made at the first call and shared by both seeds.
    static const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    const auto package = CreatureExporter::Take(*files, 25, pixels);
    const std::string both = package.Creature + '\0' + package.Sheet;
    const auto bytes = std::as_bytes(std::span(both));
    return {bytes.begin(), bytes.end()};
}

} // namespace

FUZZ(CreaturePackages, "creature packages",
     {Documents(CreatureExporter::Pixels::ByReference), Documents(CreatureExporter::Pixels::Indexed)})
{
    // One byte for each pixel: 50 by 60 is 3000, as 300 by 400 is 120000 for the sheet below.
    static const ImageSet images{.Images = {{{.Width = 50, .Height = 60, .BitMapData = Data(3000)}}}};
    const std::string_view text(reinterpret_cast<const char*>(data.data()), data.size());
    // "ab", a zero and "cd" give "ab" and "cd". Without a zero the whole text is the creature's
    // document and the sheet's is empty; the second min keeps substr from throwing past the end.
    const std::size_t middle = std::min(text.find('\0'), text.size());
    const auto sheet =
        std::make_shared<IndexedImage>(IndexedImage{.Width = 300, .Height = 400, .Indices = Data(120000)});
    const CreaturePackage package = CreaturePackageReader::Read(
        "5", text.substr(0, middle), text.substr(std::min(middle + 1, text.size())), sheet, {});
    if (!package.FromOriginal.empty())
        CreaturePackageComposer::Compose(
            package, {.Images = [](const std::string&) { return &images; }, .Colors = [](int) { return nullptr; }});
}
