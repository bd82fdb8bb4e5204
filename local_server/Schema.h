#pragma once

#include <string>
#include <string_view>

#include "local_server/Packing.h"

namespace Wire {
struct RecordType;
}

namespace LocalServer {

// The server's code and its data files write records for people: members and enumeration values by name, points in time
// as Unix seconds, and the class of a record that belongs to a family as its member "$type":
//     {"$type": "BallItem", "TemplateId": "spin_1", "Level": 2, "Type": "Ball"}
// What is left out takes the value that the receiver gives it. A name that the record does not have is an error.

/// The families whose classes are known by name alone.
enum class Family { Message, Config };

/// Gives the code of a class of the family. Throws for an unknown name.
int CodeOf(Family family, std::string_view className);
std::string ClassOfCode(Family family, int code);
/// Answers whether a class has a member. The answer is false as well for a class that the family does not have.
bool HasMember(Family family, std::string_view className, std::string_view member);

/// Turns a record from the readable form into the one that travels, and back.
Json ToWire(Family family, std::string_view className, const Json& readable);
Json FromWire(Family family, std::string_view className, const Json& travelling);

/// Puts an empty record in front of each list of shared records, the lists in the lists included.
void AddGaps(Family family, std::string_view className, Json& readable);

// These functions take any record, such as the packed parts of a replay.
void AddGaps(const Wire::RecordType& type, Json& readable);
Json ToWire(const Wire::RecordType& type, const Json& readable);
Json FromWire(const Wire::RecordType& type, const Json& travelling);

} // namespace LocalServer
