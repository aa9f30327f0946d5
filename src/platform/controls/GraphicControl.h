#pragma once

class QWidget;

/// Pictures, labels and image buttons once were painted by their parent, so they lay below all siblings that
/// were windows of their own, whatever the order in which they were made. Puts such a control there; among
/// themselves the later one is on top.
void PlaceAsGraphic(QWidget& control);
