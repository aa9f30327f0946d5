#include "editors/creative/context/ZoomButton.h"

#include "editors/creative/context/EditorButtons.h"
#include "foundation/core/LoggedObject.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "shell/state/UserErrorCodes.h"

QToolButton* NewZoomButton(TThumbnailList& list, TZoom direction, const QString& name, const QString& hint,
                           std::optional<int> userError) {
  const QString way = direction == TZoom::In ? "in" : "out";
  QToolButton* button = NewIconButton(nullptr, name, "zoom-" + way, hint);
  button->setIconSize({20, 20});
  QObject::connect(button, &QToolButton::clicked, &list, [=, &list] {
    try {
      direction == TZoom::In ? list.ZoomIn() : list.ZoomOut();
      emit list.ColumnsChanged(list.Columns());
    } catch (const std::exception& error) {
      if (!userError) throw;
      LogExceptAction("ZoomButton", name, error, eaWrapped, "Error on zoom " + way, llError);
      Raise(EUserException(UserError(*userError)));
    }
  });
  return button;
}
