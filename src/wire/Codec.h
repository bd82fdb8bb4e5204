#pragma once

#include <memory>

#include "wire/Reader.h"
#include "wire/RecordType.h"
#include "wire/Writer.h"

namespace Wire {

/// Writes a record as one value, and a null record as nil. The root of a family stands for whatever class of it the
/// record is.
void WriteRecord(Writer& writer, const RecordType& type, const void* record);

/// Reads one value as a record. The answer is null for nil and, in a family, for a class that has no code here. The
/// pointer is one to the type that was asked for.
std::shared_ptr<void> ReadRecord(Reader& reader, const RecordType& type);

} // namespace Wire
