// Reads the files of pictures, also downloaded ones: nothing but PNG and JPEG, and no larger than any screen needs.
#pragma once
#include <string>

struct SDL_Surface;

// The picture's colours come out multiplied by alpha, so that edges stay clean when it is scaled. Gives nothing when
// the file isn't such a picture, or when memory is lacking. May be called from any thread.
SDL_Surface* readPicture(const std::string& path);
