#pragma once

#include "tools/content_builder/ContentSource.h"

/// Makes what stands in for pictures and sounds. A ".png" or ".jpg" that is no picture yet describes one as an
/// `Engine::Painting`; the world must know that class. Data with "Tones" is a sound: each tone has a pitch in Hertz and
/// a length in seconds, or rustles instead when its pitch is 0. Other paintings get their picture beside them.
void MakeMedia(ContentSource& source);
