// Everything that screens are made of, to be looked at by those who make them: frames, alerts, hints, toasts, tabs, the
// spinner, and sample battles. `./run --product develop --gallery` opens it.
#pragma once

void showGallery();
