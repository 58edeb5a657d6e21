// Reads the files of pictures, also downloaded ones: nothing but PNG and JPEG, and no larger than any screen needs.
#pragma once
#include <string>

struct SDL_Surface;

// Its colours come out multiplied by alpha, so that edges stay clean when it is scaled. Nothing when the file isn't
// such a picture, or when the memory for it is lacking. From any thread.
SDL_Surface* readPicture(const std::string& path);
