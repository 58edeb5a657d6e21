// What a feature adds to a tank: its gear, the technologies, its souls, the tank manual. Client and server both add
// them up here.
#pragma once

struct TankBonus {
  double attack = 0, defense = 0, blood = 0;                    // added before any factor
  double attackFactor = 1, defenseFactor = 1, bloodFactor = 1;  // the factors of several features are multiplied
  double wear = 0, antiWear = 0;                                // penetration, and the resistance to it
  double crit = 0, hit = 0, dodge = 0;                          // per mille
  double critHurt = 0, disarmAnti = 0;                          // per mille: critical damage, resistance to disarming
  double morale = 0;                                            // points at the start of a fight

  TankBonus& operator+=(const TankBonus& more) {
    attack += more.attack, defense += more.defense, blood += more.blood;
    attackFactor *= more.attackFactor, defenseFactor *= more.defenseFactor, bloodFactor *= more.bloodFactor;
    wear += more.wear, antiWear += more.antiWear;
    crit += more.crit, hit += more.hit, dodge += more.dodge;
    critHurt += more.critHurt, disarmAnti += more.disarmAnti, morale += more.morale;
    return *this;
  }
};
