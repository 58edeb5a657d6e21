// The escape key of a desk. It closes what lies on top, as a press on its own close button does.
#pragma once

void closeWithEscape();  // where nothing is left to close, it is the phone's back key
