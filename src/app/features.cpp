#include "app/features.h"

#include "account/install.h"
#include "achievement/install.h"
#include "arena/install.h"
#include "award/install.h"
#include "battle/install.h"
#include "blacklist/install.h"
#include "campaign/install.h"
#include "card/install.h"
#include "challenge/install.h"
#include "chat/install.h"
#include "city/install.h"
#include "dismantle/install.h"
#include "entrance/install.h"
#include "equip/install.h"
#include "events/install.h"
#include "examine/install.h"
#include "exchange/install.h"
#include "expedition/install.h"
#include "functions/install.h"
#include "games/install.h"
#include "garage/install.h"
#include "gifts/install.h"
#include "groupwar/install.h"
#include "guide/install.h"
#include "legion/install.h"
#include "legionmodes/install.h"
#include "legionwar/install.h"
#include "levelup/install.h"
#include "mail/install.h"
#include "mine/install.h"
#include "mobilize/install.h"
#include "monthcard/install.h"
#include "passenger/install.h"
#include "player/install.h"
#include "race/install.h"
#include "rebate/install.h"
#include "recharge/install.h"
#include "reddot/install.h"
#include "reminder/install.h"
#include "settings/install.h"
#include "shop/install.h"
#include "soul/install.h"
#include "specials/install.h"
#include "storage/install.h"
#include "supply/install.h"
#include "tank/install.h"
#include "task/install.h"
#include "technology/install.h"
#include "training/install.h"

void installFeatures() {
  player::install();
  functions::install();
  reddot::install();
  award::install();
  levelup::install();
  tank::install();
  battle::install();
  garage::install();
  storage::install();
  equip::install();
  technology::install();
  soul::install();
  passenger::install();
  dismantle::install();
  mail::install();
  examine::install();
  achievement::install();
  shop::install();
  campaign::install();
  training::install();
  recharge::install();
  exchange::install();
  account::install();
  blacklist::install();
  events::install();
  arena::install();
  race::install();
  specials::install();
  expedition::install();
  gifts::install();
  games::install();
  monthcard::install();
  rebate::install();
  card::install();
  mine::install();
  challenge::install();
  reminder::install();
  supply::install();
  legion::install();
  mobilize::install();
  legionwar::install();
  groupwar::install();
  legionmodes::install();
  task::install();
  chat::install();
  guide::install();
  city::install();
  entrance::install();
  settings::install();
}
