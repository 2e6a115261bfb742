/*
 * Feeds arbitrary bytes to the readers of the old game's containers and program: zip archives,
 * installers and the executable. Installers have two targets, one for a whole file and one for its
 * separate parts, which are put together again before both go through ExtractAll.
 */
#include "engine/base/BinaryReader.hpp"
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Signal.hpp"
#include "engine/base/Zip.hpp"
#include "game/content/import/GogInstaller.hpp"
#include "game/resources/creatures/CombatAffinityReader.hpp"
#include "game/text/ExeStringManifest.hpp"
#include "sample/sold/Installer.hpp"
#include "sample/sold/OldProgram.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/TestFolder.hpp"
#include "tools/fuzz/Fuzz.hpp"

#include <sys/mman.h>
#include <unistd.h>

using namespace Quillmere;

namespace {

const std::vector<Sample::InstalledFile>& Files()
{
    static const std::vector<Sample::InstalledFile> files{{"{app}\\A", Data(300, std::byte{1})},
                                                          {"{app}\\B", Bytes("something else")}};
    return files;
}

void ExtractAll(Data program)
{
    Stream stream(std::move(program));
    const GogInstaller installer = GogInstaller::Open(stream);
    for (const InstallerFile& file : installer.Files()) {
        // Every file may unpack to 1 MiB, counted down block by block. Exactly 1048576 bytes still
        // pass; one more ends the extraction with an exception, so a small input can't unpack
        // without end.
        std::int64_t left = 1 << 20;
        installer.Extract(file, [&](std::span<const std::byte> block) {
            left -= std::ssize(block);
            if (left < 0)
                throw Errors::InvalidData("That is enough.");
        });
    }
}

/// The installer's parts one behind the other, each with its length.
Data Apart(const Sample::InstallerParts& parts)
{
    ByteWriter all;
    // The order and the 16-bit lengths must match the loop in the InstallerParts target, which
    // reads the parts back.
    for (const Data* part : {&parts.Header, &parts.Entries, &parts.Chunk})
        all.U16(std::ssize(*part)).Bytes(*part);
    return all.Take();
}

Data SmallZip()
{
    const TestFolder folder;
    WriteFile(folder / "file", std::string(5000, 'a'));
    WriteZip(folder / "zip", {{"Games/ZAZ.IR", folder / "file"}, {"STARTUP.GAM", folder / "file"}});
    return ReadFile(folder / "zip", 1 << 20);
}

} // namespace

FUZZ(Zips, "zips", {SmallZip()})
{
    // ZipReader wants a path, so the bytes go into a file in memory, which can be opened through
    // its descriptor's entry under /proc/self/fd.
    const int file = memfd_create("zip", MFD_CLOEXEC);
    // Declared before the reader, so it closes the descriptor only after the reader is destroyed.
    const auto closed = GiveBack([file] { close(file); });
    if (write(file, data.data(), data.size()) != std::ssize(data))
        throw std::runtime_error("There is no memory for a file.");
    const ZipReader zip(fmt::format("/proc/self/fd/{}", file));
    for (std::size_t i = 0; i < zip.Entries().size(); i++)
        zip.Read(i, 1 << 20);
}

FUZZ(Installers, "installers", {Sample::EncodeInstaller(Files())})
{
    ExtractAll({data.begin(), data.end()});
}

/// The checksums are made right afterwards, so that the decoders behind them are tested, too.
FUZZ(InstallerParts, "parts of installers", {Apart(Sample::PartsOf(Files()))})
{
    Stream stream = Stream::Over(data);
    BinaryReader reader(stream);
    Sample::InstallerParts parts;
    for (Data* part : {&parts.Header, &parts.Entries, &parts.Chunk})
        *part = reader.Bytes(reader.U16());
    // Assemble builds a complete installer around the changed parts.
    ExtractAll(Sample::Assemble(parts));
}

FUZZ(OldPrograms, "old programs", {Sample::EncodeOldProgram(CombatAffinityTables::CreateShipped())})
{
    ExeStringManifest::Problems(data);
    CombatAffinityReader::Read(data, "OLD.EXE");
}
