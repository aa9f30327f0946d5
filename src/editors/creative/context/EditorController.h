#pragma once

#include "editors/creative/context/EditorContext.h"

#include <QObject>

/// Base of what plugs into the editor. In its constructor a controller hears notices, serves commands, fills
/// its offers and adds its sheets and sources of drops. The window makes it after the context and ends it
/// before; connect widgets' signals to the controller, for the widgets die later.
class TEditorController : public QObject {
 public:
  explicit TEditorController(TEditorContext& context) : Context(context), Document(context.Document) {}

 protected:
  template <class... TArguments>
  void Hear(TMulticastEvent<TArguments...>& notice,
            typename TMulticastEvent<TArguments...>::THandler handler) {
    FSubscriptions.push_back(notice.Add(std::move(handler)));
  }

  TEditorContext& Context;
  TdtpDocument& Document;

 private:
  std::vector<TSubscription> FSubscriptions;
};
