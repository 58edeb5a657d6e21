#include "chat/BroadcastView.h"
#include "chat/Widget.h"
#include "core/CityGate.h"

namespace chat {

void install() {
  cityGate().chatStrip = [] { return create<Widget>(); };
  cityGate().broadcastBanner = [] { return create<BroadcastView>(); };
}

}  // namespace chat
