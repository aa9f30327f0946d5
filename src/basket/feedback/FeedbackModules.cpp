/*
 * Registers the feedback form under the name "FEEDBACK", so that the registry can build it through
 * an adapter.
 */
#include "basket/feedback/FeedbackModules.h"

#include "basket/feedback/frmFeedback.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/modules/PresenterAdapter.h"

void RegisterFeedbackModules(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TAdapterBuilder>("FEEDBACK", FormClass<TfrmFeedback>(), mvmDesigned));
}
