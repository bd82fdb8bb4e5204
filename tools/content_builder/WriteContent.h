#pragma once

#include <string>

#include "tools/content_builder/ContentSource.h"

/// Writes all content in the form that the game reads, and replaces everything that the folder held. The same source
/// gives the same bytes. Throws when a plan cannot be carried out.
void WriteContent(const ContentSource& source, const std::string& folder);

/// Makes a zip archive of these files.
std::string Zip(const Files& files);
