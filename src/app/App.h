// Starts the game on the stage and the device that main.cpp has opened: installs the features, finds the server's
// address, starts the heartbeat (an event each second), listens to the back key, fetches the announcements, and shows
// the login scene.
#pragma once

namespace App {
void run();
}
