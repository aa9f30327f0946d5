#pragma once

class TStartScreen;

/// What the carousels "PRODUCTSSELECTOR" and "CAUSESSELECTOR" have to do with their arrows.
namespace Carousels {

/// Hides the arrows of a row that is shown whole, and switches off the one at whose end it has arrived. Once,
/// when the controls are built.
void ConnectArrows(TStartScreen& screen);

/// Gives both the room that their arrows leave. To be called whenever the window has changed its size, and
/// when the occasions have come to stand among the articles, whose scroll bar takes some of it.
void Fit(const TStartScreen& screen);

}  // namespace Carousels
