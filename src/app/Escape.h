// The escape key of a computer's keyboard. It closes the topmost screen or dialog, as a press on its close button does.
// Unlike the phone's back key it never leaves the game.
#pragma once

void closeWithEscape();
