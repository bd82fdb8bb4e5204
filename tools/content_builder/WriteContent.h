#pragma once

#include <string>

#include "tools/content_builder/ContentSource.h"

/// Writes all content in the form that the game reads, in place of what the folder held. The same source gives the same
/// bytes. A plan that cannot be carried out is an exception.
void WriteContent(const ContentSource& source, const std::string& folder);

/// A zip archive of these files.
std::string Zip(const Files& files);
