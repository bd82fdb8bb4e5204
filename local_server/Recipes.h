#pragma once

#include "local_server/Packing.h"

namespace LocalServer {

/// Writes out what a data file says in short. An object of a list that names variables stands for one object for each
/// of their values:
///     {"$repeat": {"grade": ["common", "epic"], "room": [1, 12]}, "Id": "win_{grade}_chest_room_{room}",
///      "RoomId": "{room}", "MinSilver": ["$rise", "room", 100, 1200], "Epic": ["$from", "room", 4, 1]}
/// Two whole numbers are a first and a last value, anything else is a list of values; a variable of two names,
/// "n rarity", has pairs for values. The values may be one of a variable around it: "$repeat": {"toy": "{toys}"}. The
/// variable that comes last in the alphabet changes fastest. "$rise": numbers rise evenly from the variable's first
/// value to its last, and stay whole when both ends are. "$from": what begins with a value of the variable is 0 before
/// it.
Json Expand(const Json& recipe);
/// Writes out a file as it stands on the disk. A file that says nothing in short stays as it is, whatever it holds.
std::string ExpandText(std::string file);

} // namespace LocalServer
