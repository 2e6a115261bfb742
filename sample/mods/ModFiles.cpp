/*
 * Turns each `mod` block into a folder with a manifest, creature packages and, where the block
 * asks for them, prices and aliases. The lines of a block are gone through once. Creature files
 * are handed to files.Mod as their line is met, while the other documents grow in memory and are
 * handed over after the last line. Each file is given as a function that returns its bytes.
 */
#include "engine/base/Json.hpp"
#include "sample/mods/CreaturePackage.hpp"
#include "sample/writer/GameFiles.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes example mods, each in a folder of its own. Languages and pictures come from languages/ and art/.

namespace {

Json Words(const Field& line)
{
    return Json::Array({line.words.begin(), line.words.end()});
}

// The text is made at once and kept inside the function, so the document may change or go away
// before the function is called.
std::function<Data(const GameFiles&)> Written(const Json& document)
{
    return [text = document.Write() + "\n"](const GameFiles&) {
        const auto bytes = std::as_bytes(std::span(text));
        return Data(bytes.begin(), bytes.end());
    };
}

// The mod's folder must end with a slash: Larder/ and CRA give Larder/Creatures/CRA/CRA.png. The
// picture is drawn only when its function is called, so that function holds its own copy of the
// package.
void AddCreature(GameFiles& files, const std::string& mod, const CreaturePackage& creature)
{
    const std::string folder = fmt::format("{}Creatures/{}/", mod, creature.name);
    files.Mod(folder + "creature.json", Written(creature.Creature()));
    files.Mod(folder + creature.name + ".json", Written(creature.Sheet()));
    files.Mod(folder + creature.name + ".png", [creature](const GameFiles&) { return creature.Png(); });
}

} // namespace

/// `creature CRA` makes a new sheet in twice the size; `copied NEW` only refers to the game's own pictures.
MAKES(Mods, "mod")
{
    for (const Block* block : sources.Of("mod")) {
        const std::string folder = block->number + "/";
        Json manifest = Json::Object();
        manifest.Set("schema", 1);
        manifest.Set("id", block->number);
        manifest.Set("name", block->title);
        manifest.Set("version", "1.0.0");
        Json items = Json::Array();
        Json aliases = Json::Object();
        for (const Field& line : block->fields) {
            if (line.name == "about") {
                manifest.Set("description", line.text);
            } else if (line.name == "kinds" || line.name == "modes") {
                manifest.Set(line.name, Words(line));
            } else if (line.name == "price") {
                Json& item = items.Items().emplace_back(Json::Object());
                item.Set("Number", line.Number(0));
                item.Set("Price", line.Number(1));
            } else if (line.name == "alias") {
                aliases.Set(line.Word(0), line.Word(1));
            } else if (line.name == "creature" || line.name == "copied") {
                AddCreature(files, folder, {line.Word(0), line.name == "creature" ? 2 : 1, line.name == "copied"});
            } else {
                throw line.Unknown();
            }
        }
        files.Mod(folder + "mod.json", Written(manifest));
        // A list without entries gets no file. A line `price 5 120` adds an item with Number 5 and
        // Price 120.
        if (!items.Items().empty())
            files.Mod(folder + "ObjectInfo/prices.json", Written(items));
        if (!aliases.Members().empty())
            files.Mod(folder + "aliases.json", Written(aliases));
    }
}
