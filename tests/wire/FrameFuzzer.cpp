// Looks for bytes that the frame reader does not survive. Clang only; from the project's root:
//
//     cmake -S . -B build/fuzz -G Ninja -DCMAKE_CXX_COMPILER=clang++ -DCMAKE_DISABLE_PRECOMPILE_HEADERS=ON \
//         -DCMAKE_CXX_FLAGS="-O1 -g -fsanitize=fuzzer-no-link,address,undefined -fno-sanitize-recover=undefined \
//         -fsanitize-coverage-allowlist=$PWD/tests/wire/fuzzed_sources.txt"
//     ninja -C build/fuzz wire_fuzzer
//     mkdir seeds && n=0
//     while read -r line; do echo "$line" | xxd -r -p > seeds/$((n += 1)); done < tests/wire/corpus/frames.txt
//     build/fuzz/tests/wire/wire_fuzzer -entropic=0 -max_len=2048 -jobs=8 seeds
//
// What it finds goes into tests/wire/corpus/frames.txt, one input a line, where the tests read it too. The least that
// leads everywhere it has been:
//
//     mkdir small && build/fuzz/tests/wire/wire_fuzzer -merge=1 -use_counters=0 -max_len=400 small seeds
//     for input in small/*; do xxd -p "$input" | tr -d '\n'; echo; done > tests/wire/corpus/frames.txt

#include <cstddef>
#include <cstdint>

#include "tests/wire/ReadAnything.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    ReadAnything({data, size});
    return 0;
}
