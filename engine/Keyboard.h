// The keys of a keyboard, and the text box that gets what is typed.
#pragma once
#include <string_view>

enum class Key { Back, Escape, Enter, Tab, Erase, Delete, Left, Right, Up, Down, Home, End, All, Copy, Cut, Paste };

// A text box that has the keyboard.
class Typist {
 public:
  virtual ~Typist() = default;
  virtual void type(std::string_view text) = 0;
  virtual void compose(std::string_view text) = 0;  // letters that aren't typed yet, but will become a character
  virtual void press(Key key, bool isShift) = 0;
  virtual void stopTyping() = 0;  // called when the box loses the keyboard
};
