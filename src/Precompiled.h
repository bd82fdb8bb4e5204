#pragma once

// What nearly every source needs. Headers that cost more than they save (<regex>, <filesystem>, <future>, <iostream>)
// stay in the sources that use them.
#include <algorithm>
#include <array>
#include <atomic>
#include <cassert>
#include <cmath>
#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>
