#pragma once

#include <cstdint>
#include <cstdlib>
#include <new>

// This header is for the one source of a program that tells how much memory is asked for.

inline int64_t allocations = 0;

// The operators are not inlined, as they would look to GCC like a `new` that ends in `free`.
[[gnu::noinline]] void* operator new(size_t size)
{
    ++allocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t /*size*/) noexcept { std::free(memory); }
