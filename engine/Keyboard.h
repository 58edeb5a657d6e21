// The keys of a keyboard, and the text box that gets what is typed.
#pragma once
#include <string_view>

// Back is a phone's button. Erase removes the character before the caret, Delete the one behind it.
enum class Key { Back, Escape, Enter, Tab, Erase, Delete, Left, Right, Up, Down, Home, End, All, Copy, Cut, Paste };

// A text box that has the keyboard.
class Typist {
 public:
  virtual ~Typist() = default;
  virtual void type(std::string_view text) = 0;
  // Shows letters that aren't typed yet, such as those from which the system will make a Chinese character.
  virtual void compose(std::string_view text) = 0;
  virtual void press(Key key, bool isShift) = 0;
  virtual void stopTyping() = 0;  // called when the box loses the keyboard
};
