#pragma once

#include "tools/content_builder/ContentSource.h"
#include "tools/content_builder/MadeMedia.h"

/// Makes what stands in for pictures and sounds. A ".png" or ".jpg" that is no picture yet describes one as an
/// `Engine::Painting`; the world must know that class. Other paintings get their picture beside them.
///
/// Data with "Tones" is a sound. Each tone has a pitch in Hertz, or several, and the seconds until the next one; a
/// third number says how long it rings, and a fourth how often it sounds meanwhile, at random, as the hands of a crowd
/// do. 0 rustles, and a pitch below 0 rumbles up to that pitch. "Transposed" is a factor of all pitches, "Loudness" one
/// of the highest peak, up to 2.2; what "Loops" has no gap at its end.
void MakeMedia(ContentSource& source, MadeMedia& made);
inline void MakeMedia(ContentSource& source)
{
    MadeMedia made;
    MakeMedia(source, made);
}
