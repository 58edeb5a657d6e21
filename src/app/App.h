// The start of the game, once stage and device are there: features, the server's address, heartbeat and back key, the
// announcements, and the login scene.
#pragma once

namespace App {
void run();
}
