// The frames that dialogs wear: a background and a border of any size around it, mostly with a close button and a title
// band. They stand behind the dialog's own content, in the middle of the window.
//
//   addView<DialogStyle1>({.size = {560, 540}, .titleUrl = "Resources/...", .onClose = [this] { dismiss(); }});
//
//   DialogStyle1  for most                            DialogStyle4  the same as DialogStyle3
//   DialogStyle2  with a head band beneath the title  DialogStyle5  small: neither title nor close button
//   DialogStyle3  on another background               DialogStyle6  small, with a close button
//
// A dialog may change the nodes of its frame: hide `title_bg`, add content into `bg`.
#pragma once
#include <functional>
#include <string>

#include "engine/Button.h"
#include "engine/Panel.h"
#include "ui/BaseView.h"

struct FrameParams {
  Size size;
  Point offset = {};                        // from the window's middle to the frame's
  std::string titleUrl = {};                // the title's picture; if empty, the title band is empty
  std::function<void()> onClose = nullptr;  // called after a tap on the close button
};

class DialogBaseStyle : public BaseView {
 public:
  using Params = FrameParams;

  Panel& bg = InjectView<Panel>("bg");
  Panel& frame = InjectView<Panel>("frame");

 protected:
  DialogBaseStyle(std::string_view layout, const FrameParams& params);
  const Point middle_;
};

// A frame with a close button on its corner.
class ClosableStyle : public DialogBaseStyle {
 public:
  Button& closeBtn = InjectView<Button>("closeBtn");

 protected:
  ClosableStyle(std::string_view layout, const FrameParams& params);
};

// A frame with a close button on its corner and a title on its upper edge.
class TitledStyle : public ClosableStyle {
 public:
  Sprite& title_bg = InjectView<Sprite>("title_bg");
  Sprite& title = InjectView<Sprite>("title");
  void setTitle(const std::string& titleUrl) { title.setPicture(titleUrl); }

 protected:
  TitledStyle(std::string_view layout, const FrameParams& params);
};

struct DialogStyle1 : TitledStyle {
  explicit DialogStyle1(const FrameParams& params) : TitledStyle("view/style/DialogStyle1", params) {}
};

struct DialogStyle2 : TitledStyle {
  explicit DialogStyle2(const FrameParams& params);
  // Gives the head band another height; it then reaches up to the frame's edge. This is for the screens of modules.
  void changeHeadBgSize(float height);

  Sprite& headBg = InjectView<Sprite>("headBg");
  Sprite& line = InjectView<Sprite>("line");
};

struct DialogStyle3 : TitledStyle {
  explicit DialogStyle3(const FrameParams& params) : TitledStyle("view/style/DialogStyle3", params) {}
};
using DialogStyle4 = DialogStyle3;

struct DialogStyle5 : DialogBaseStyle {
  explicit DialogStyle5(const FrameParams& params);
};

struct DialogStyle6 : ClosableStyle {
  explicit DialogStyle6(const FrameParams& params);
};
