#include "sample/writer/GameFiles.hpp"

using namespace Quillmere;

/// Writes the made-up copy of the old game into a folder.
int main(int, char** words)
{
    Sample::MakeGame(Sample::SampleSources()).WriteTo(words[1]);
}
