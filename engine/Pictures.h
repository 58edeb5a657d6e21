// Finds pictures by name. A name is that of a frame of a loaded sheet, or else of a file. If there is neither, that is
// reported and nothing is drawn. The empty name stands for no picture.
#pragma once
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "base/Life.h"
#include "engine/Geometry.h"

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Texture;
class Workers;

// Pixels on the graphics card. Colours are multiplied by their alpha.
struct Texture {
  Texture(SDL_Texture* sdl, int width, int height) : sdl(sdl), width(width), height(height) {}
  ~Texture();
  Texture(const Texture&) = delete;
  SDL_Texture* sdl;
  int width, height;
  std::shared_ptr<Texture> grey;  // its grey twin, once somebody asked for it
};

// A texture or a part of one. Copies share the texture, which stays loaded as long as any of them exists.
struct Picture {
  std::shared_ptr<Texture> texture;
  Rect part;  // in pixels, from the texture's upper left corner
  std::string file;

  explicit operator bool() const { return texture != nullptr; }
  Size size() const { return {part.width, part.height}; }
};

class Pictures {
 public:
  Pictures(SDL_Renderer* renderer, Workers& workers);
  ~Pictures();

  Picture find(std::string_view name);
  bool has(std::string_view name) const;  // for pictures that may be missing on purpose: find() would report them
  // A sheet is a file NAME.sheet beside its picture: {"picture": "a.png", "frames": {"a_1": [x, y, width, height]}}.
  // Adding a sheet twice loads nothing again, and a single removal takes its frames away, whoever has added it.
  bool addSheet(const std::string& name);
  void removeSheet(const std::string& name);
  bool hasFrame(std::string_view name) const { return frames_.count(std::string(name)) > 0; }

  // Loads a file in the background. While `owner` lives, `ready` is called exactly once, even if the file was loaded
  // already or doesn't exist. You may order any number of files at once: they arrive in that order, only as many in a
  // frame as it can bear. Files without a `ready` come last.
  void load(const std::string& name, const Life& owner, std::function<void()> ready);
  // Loads a sheet and its picture in the background.
  void loadSheet(const std::string& name, const Life& owner, std::function<void()> ready);
  void forget(const std::string& file);  // nodes that still show it keep it
  void forgetAll();
  // Loads a file or a sheet, and keeps it loaded while `owner` lives. A name such as "folder/" loads nothing, but keeps
  // all pictures that lie directly in that folder once they are loaded.
  void keep(const std::string& name, const Life& owner);
  void advance();  // the stage calls it once a frame
  // Frees all pictures that nobody shows or keeps, for a device that is short of memory.
  void giveBack();
  // Reads all pictures again after the graphics card has lost them.
  void loadAnew();

  // Pictures that nobody shows stay loaded, so that a screen opened again appears at once, until all loaded pictures
  // together take more bytes than this.
  size_t shelfBytes = 192u << 20;

  // A grey copy of the picture: each channel becomes 0.4 x (red + green + blue).
  Picture grey(const Picture& picture);

  std::shared_ptr<Texture> upload(SDL_Surface* surface);  // frees the surface, too

 private:
  struct Shelved {
    std::shared_ptr<Texture> texture;
    std::list<std::string>::iterator age;
  };
  struct Frame {
    std::string file, sheet;
    Rect part;
  };
  struct Order;
  void decodeAhead();
  std::shared_ptr<Texture> texture(const std::string& file);
  std::shared_ptr<Texture> fromShelf(const std::string& file);  // null if it isn't loaded; else it counts as just used
  std::shared_ptr<Texture> shelve(const std::string& file, SDL_Surface* decoded);
  void makeRoom(size_t mostBytes);

  SDL_Renderer* renderer_;
  Workers& workers_;
  std::map<std::string, std::set<std::string>> sheets_;  // by name, with the picture files of each
  std::multimap<std::string, Life::Watch> kept_;
  std::map<std::string, Frame> frames_;
  std::map<std::string, Shelved> shelf_;  // by file name
  std::list<std::string> ages_;           // the longest unused first
  size_t bytes_ = 0;
  std::map<std::string, double> failed_;      // files that couldn't be read, and when to try again
  std::list<std::shared_ptr<Order>> orders_;  // what is being loaded, the oldest first
  size_t frameBytes_ = 0;                     // bytes handed to the graphics card in this frame, also by find()
};
