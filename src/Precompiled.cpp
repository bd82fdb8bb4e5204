// The one source behind the precompiled header that every library reuses.
