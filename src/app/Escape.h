// The escape key of a computer's keyboard. It closes the topmost screen or dialog, as a press on its close button does.
#pragma once

void closeWithEscape();  // if nothing is left to close, the key acts as the phone's back key
