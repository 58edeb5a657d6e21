/*
 * Loads several sheets side by side and counts them down in a record shared by all the callbacks,
 * which also holds the spinner.
 */
#include "ui/LargePictures.h"

#include <optional>

#include "core/BaseModel.h"
#include "core/Spinner.h"
#include "engine/Pictures.h"
#include "engine/Stage.h"

void afterPictures(const std::vector<std::string>& files, std::function<void()> then) {
  if (files.empty()) return then();
  struct Waiting {
    size_t missing;
    std::optional<Spinner> spinner{std::in_place};
  };
  const auto arrived = [then, waiting = std::shared_ptr<Waiting>(new Waiting{files.size()})] {
    if (--waiting->missing > 0) return;
    then();
    // Goes only after `then`, so touches stay blocked while the screen opens.
    waiting->spinner.reset();
  };
  for (const std::string& file : files) Stage::current().pictures->loadSheet(file, login().life, arrived);
}
