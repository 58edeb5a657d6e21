// What only GCC's libraries on Linux know how to do, so that another platform needs one other file.
#pragma once
#include <exception>
#include <string>

// The calls that led to an error, a line for each, as long as nothing else was thrown since; else "".
std::string traceOf(const std::exception_ptr& error);

// Pictures get memory of their own, which goes back when they do. In the heap they would leave holes of 200 MB.
void keepPicturesOutOfHeap();
