#pragma once
#include "core/Http.h"

namespace mobilize::LeMobilizeService {

void get(const Answer& answer);
void create(int64_t id, const Answer& answer);  // `id` is one of the offers
void refresh(const Answer& answer);             // replaces all offers by new ones
void join(const std::string& uid, const Answer& answer);
void getAward(const std::string& uid, const Answer& answer);

}  // namespace mobilize::LeMobilizeService
