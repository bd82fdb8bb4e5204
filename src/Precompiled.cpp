// The one source behind the precompiled header that every room reuses.
