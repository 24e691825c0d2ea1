#pragma once
#include <memory>
#include <string>

#include "engine/render/texture.h"
#include "engine/scene/routine.h"

namespace engine {

// Where frames are drawn: a window, or a picture in memory. One at a time; opening one closes the other. Both set
// `screen` and fit the camera. Without any, drawing does nothing. Main thread only.
// A window of 0 x 0 takes a size that suits the screen. The icon is an SVG file. Throws std::runtime_error when there
// can't be a window.
void OpenWindow(const std::string& title, int width, int height, const std::string& icon = {});
void OpenPicture(int width, int height);
void CloseSurface();
void BringWindowToFront();

void PumpWindowEvents();      // passes window events on to input, screen and application
void FitScreenToSurface();    // when its size may have changed

void DrawFrame();    // a frame's drawing phase: all that the draw list holds
void Present();      // shows it, if it differs from what is shown

void SetVerticalSync(bool on);
bool WillPresentWait();    // for the screen: with vertical sync, and if it has something new to show

// The frame that was drawn last.
std::shared_ptr<Texture> ReadFrame();
void SavePng(const std::string& path);
Routine CaptureScreen(std::shared_ptr<Texture> into);    // at the end of the frame, with the interface

}    // namespace engine
