#pragma once

#include "layout/designservice/DesignServiceManager.h"
#include "layout/designservice/DesignServiceMessages.h"
#include "shell/dialogs/PleaseWait.h"

#include <functional>
#include <optional>

/// Calls of the design service as the customer meets them: a window that shows how far they are, the question
/// for the connection as often as they wish, and the message about a service that cannot work.
class TDesignCalls : public IDesignServiceUI {
 public:
  enum TSubject { Catalogue, Layers };

  explicit TDesignCalls(QWidget& editor) : FEditor(editor) {}

  /// False when the customer has been told, or has given up; LastFailure then names class and message. Any
  /// other failure raises user error 71 for the catalogue, 76 for layers.
  bool Run(TSubject subject, const std::function<void()>& call);
  const std::pair<QString, QString>& LastFailure() const { return FLastFailure; }

  /// For layers the wait window stays, for the saving that follows, until this is called.
  void ShowWaitWindow();
  void CloseWaitWindow() { FWait.reset(); }

  static TDesignServiceMessages GetDesignServiceMessages();

  void IncrementProgressbar() override;
  void SetProgressbarMax(int value) override;
  void SetProgressbarPosition(int value) override;

 private:
  QWidget& FEditor;
  std::optional<TPleaseWait> FWait;
  std::pair<QString, QString> FLastFailure;
};
