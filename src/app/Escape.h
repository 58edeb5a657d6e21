// The escape key of a computer's keyboard. It closes the topmost screen or dialog, as a press on its close button does.
#pragma once

// If nothing is left to close, the key acts as the phone's back key, which leaves the game. In a fight and while a
// screen loads it does nothing.
void closeWithEscape();
