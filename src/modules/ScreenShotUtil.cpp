/*
 * Takes pictures of the screen by way of a file: the shot is saved, read back through the picture
 * store and, if wanted, kept in a map by name.
 */
#include "modules/ScreenShotUtil.h"

#include "core/Dru.h"
#include "engine/Assets.h"
#include "engine/Stage.h"

namespace {
std::map<std::string, Picture>& potoList() {
  static std::map<std::string, Picture> kept;
  return kept;
}
}  // namespace

void ScreenShotUtil::takePoto(const std::string& name, bool isRetain,
                              const std::function<void(const Picture&)>& captured) {
  const std::string file = name + ".png";
  Stage& stage = Stage::current();
  // On failure a picture kept earlier under this name stays, and `captured` isn't called.
  if (!stage.saveShot(dru.writablePath / file)) return;
  // The folder is searched only during this lookup, which asks for the bare file name.
  assets().addFolder(dru.writablePath);
  stage.pictures->forget(file);  // otherwise the next line would find an earlier picture of that name
  const Picture shot = stage.pictures->find(file);
  assets().removeFolder(dru.writablePath);
  if (isRetain) potoList()[name] = shot;
  if (captured) captured(shot);
}

Picture ScreenShotUtil::getPotoByName(const std::string& name) {
  const auto found = potoList().find(name);
  // An unknown name gives an empty Picture.
  return found == potoList().end() ? Picture() : found->second;
}
void ScreenShotUtil::removePoto(const std::string& name) { potoList().erase(name); }
void ScreenShotUtil::clearAll() { potoList().clear(); }
