#include "home/startscreen/ArticleArea.h"

#include "platform/controls/Panel.h"
#include "platform/forms/ControlLayout.h"

#include <QScrollBar>

#include <algorithm>

namespace {
constexpr int WheelStep = 32;
}

TArticleArea::TArticleArea(QWidget* parent) : QScrollArea(parent), FContent(new TPanel) {
  setFrameShape(QFrame::NoFrame);
  setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  verticalScrollBar()->setSingleStep(WheelStep);
  setWidget(FContent);
}

void TArticleArea::SetColor(TColor color) { FContent->SetColor(color); }

void TArticleArea::UpdateRange() {
  int tiles = 0, bottom = 0;
  for (const auto* object : FContent->children()) {
    const auto* control = qobject_cast<const QWidget*>(object);
    if (!control || control->isHidden()) continue;
    if (ControlLayout::Alignment(*control) == TAlign::Bottom)
      bottom += control->height();
    else
      tiles = std::max(tiles, control->geometry().bottom() + 1);
  }
  FContent->resize(viewport()->width(), std::max(tiles + bottom, viewport()->height()));
}

bool TArticleArea::IsScrollBarVisible() const { return verticalScrollBar()->isVisible(); }

void TArticleArea::resizeEvent(QResizeEvent* event) {
  QScrollArea::resizeEvent(event);
  UpdateRange();
}
