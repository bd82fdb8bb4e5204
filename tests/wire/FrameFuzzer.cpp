// Looks for bytes that the frame reader does not survive. Clang only; from the project's root:
//
//     cmake -S . -B build/fuzz -G Ninja -DCMAKE_CXX_COMPILER=clang++ -DCMAKE_DISABLE_PRECOMPILE_HEADERS=ON \
//         -DCMAKE_CXX_FLAGS="-O1 -g -fsanitize=fuzzer-no-link,address,undefined -fno-sanitize-recover=undefined"
//     ninja -C build/fuzz wire_fuzzer
//     mkdir seeds && n=0; while read -r line; do echo "$line" | xxd -r -p > seeds/$((n += 1)); done <
//     tests/wire/corpus/frames.txt build/fuzz/tests/wire/wire_fuzzer -max_len=4096 -jobs=8 seeds
//
// What it finds goes into tests/wire/corpus/frames.txt, one input a line, where the tests read it too:
//
//     build/fuzz/tests/wire/wire_fuzzer -merge=1 small seeds && for f in small/*; do xxd -p "$f" | tr -d '\n'; echo;
//     done

#include <cstddef>
#include <cstdint>

#include "tests/wire/ReadAnything.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    ReadAnything({data, size});
    return 0;
}
