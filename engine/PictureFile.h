// Reads picture files, also downloaded ones. Only PNG and JPEG are accepted, and nothing larger than any screen needs.
#pragma once
#include <string>

struct SDL_Surface;

// The pixels of a picture, or null if the file holds no such picture or memory is lacking. Colours come multiplied by
// their alpha, so that edges stay clean when the picture is scaled. May be called from any thread.
SDL_Surface* readPicture(const std::string& path);
