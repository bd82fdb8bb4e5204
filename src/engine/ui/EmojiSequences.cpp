/*
 * Collects the ligatures of a font's GSUB table in a map from glyph numbers in a row to the glyph
 * that replaces them. ReadSequences() goes through all lookups, whatever script or feature they
 * belong to, and hands the ligature parts to ReadJoined(). Offsets count from the part that holds
 * them, so each step makes a new Part.
 */
#include "engine/ui/EmojiSequences.h"

#include <cstdint>
#include <vector>

#include FT_TRUETYPE_TABLES_H
#include FT_TRUETYPE_TAGS_H

namespace Engine {

namespace {

/// A part of the font's table of substitutions. Numbers beyond its end read as 0.
struct Part {
    const std::vector<uint8_t>* Table;
    size_t Start;

    uint32_t Number(size_t place, size_t bytes = 2) const
    {
        uint32_t number = 0;
        // The highest byte comes first: 0x01 and 0x02 give 258.
        for (size_t i = Start + place; i < Start + place + bytes; ++i)
            number = number << 8 | (i < Table->size() ? (*Table)[i] : 0u);
        return number;
    }
    /// Gives the part whose distance from this one, in bytes, is the number at a place.
    Part At(size_t place, size_t bytes = 2) const { return {Table, Start + Number(place, bytes)}; }
};

/// Reads the list of letters that a part is about, in order.
std::vector<uint32_t> ReadCoverage(Part part)
{
    std::vector<uint32_t> letters;
    const uint32_t count = part.Number(2);
    for (size_t i = 0; i < count; ++i) {
        // Format 1 lists single glyphs, and otherwise each record of 6 bytes holds a range: 10 to
        // 12 gives 10, 11 and 12. The order must stay, as a glyph's position here picks its set in
        // ReadJoined().
        const bool isList = part.Number(0) == 1;
        const uint32_t first = part.Number(isList ? 4 + i * 2 : 4 + i * 6);
        const uint32_t last = isList ? first : part.Number(6 + i * 6);
        for (uint32_t letter = first; letter <= last; ++letter)
            letters.push_back(letter);
    }
    return letters;
}

void ReadJoined(Part part, std::map<std::u16string, FT_UInt>& sequences)
{
    const std::vector<uint32_t> firsts = ReadCoverage(part.At(2));
    for (size_t i = 0; i < firsts.size() && i < part.Number(4); ++i) {
        const Part set = part.At(6 + i * 2);
        for (size_t j = 0; j < set.Number(0); ++j) {
            const Part joined = set.At(2 + j * 2);
            std::u16string letters(1, static_cast<char16_t>(firsts[i]));
            // The count includes the first glyph, which only the coverage names, so the stored
            // ones begin with the second, at byte 4.
            for (size_t k = 1; k < joined.Number(2); ++k)
                letters += static_cast<char16_t>(joined.Number(2 + k * 2));
            // If a sequence occurs twice, the one found first stays.
            sequences.emplace(std::move(letters), joined.Number(0));
        }
    }
}

} // namespace

std::map<std::u16string, FT_UInt> ReadSequences(FT_Face face)
{
    std::map<std::u16string, FT_UInt> sequences;
    FT_ULong size = 0;
    // Without a buffer, this call only asks for the table's length.
    if (!face || FT_Load_Sfnt_Table(face, TTAG_GSUB, 0, nullptr, &size))
        return sequences;
    std::vector<uint8_t> table(size);
    if (FT_Load_Sfnt_Table(face, TTAG_GSUB, 0, table.data(), &size))
        return sequences;
    // A lookup of type 7 only points to a part of another type, by a distance of four bytes
    // instead of two.
    constexpr uint32_t JOINED = 4, FAR = 7;
    const Part lookups = Part{&table, 0}.At(8);
    for (size_t i = 0; i < lookups.Number(0); ++i) {
        const Part lookup = lookups.At(2 + i * 2);
        for (size_t j = 0; j < lookup.Number(4); ++j) {
            const Part part = lookup.At(6 + j * 2);
            if (lookup.Number(0) == JOINED)
                ReadJoined(part, sequences);
            else if (lookup.Number(0) == FAR && part.Number(2) == JOINED)
                ReadJoined(part.At(4, 4), sequences);
        }
    }
    return sequences;
}

} // namespace Engine
