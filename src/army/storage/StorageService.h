// The requests for the player's items.
#pragma once
#include "core/Http.h"

namespace storage::StorageService {

void getPropList(const Answer& answer = {});  // fills the storage anew
void sell(const Value& id, int64_t num, const Answer& answer = {});
// Whether `use` shows what the item gives, which is credited in any case. With SpentNext it isn't shown, because the
// player spends it on the screen that opens next.
enum class Gains { Shown, SpentNext };
void use(const Value& id, int64_t num, const Answer& answer = {}, Gains gains = Gains::Shown);

}  // namespace storage::StorageService
