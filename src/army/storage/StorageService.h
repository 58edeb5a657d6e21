// What the player does with his items.
#pragma once
#include "core/Http.h"

namespace storage::StorageService {

void getPropList(const Answer& answer = {});  // fills the storage anew
void sell(const Value& id, int64_t num, const Answer& answer = {});
// Credits what the item gives, and shows it, unless the screen that opens next spends it.
enum class Gains { Shown, SpentNext };
void use(const Value& id, int64_t num, const Answer& answer = {}, Gains gains = Gains::Shown);

}  // namespace storage::StorageService
