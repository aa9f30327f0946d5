#pragma once

#include "shell/state/ErrorHandler.h"

/// Which of the numbered errors the customer sees when the panels fail.

class TCreativeEditor_GetDataContainer_ErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TCreativeEditor_GetDataContainer_ErrorHandler)
 public:
  TCreativeEditor_GetDataContainer_ErrorHandler() { AddTranslation<EInitializationMissing>(11); }
};

/// For a catalogue, or a part of it, that is not there.
class TCreativeEditor_IsVeririZadudeEnabled_ErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TCreativeEditor_IsVeririZadudeEnabled_ErrorHandler)
 public:
  TCreativeEditor_IsVeririZadudeEnabled_ErrorHandler() {
    AddTranslation<EParamNotAssignedException>(15);
    AddTranslation<EKeyNotFoundException>(15);
  }
};

template <int Code>
class TFixedErrorHandler : public TDefaultErrorHandler {
  LOGGED_CLASS(TFixedErrorHandler)
 protected:
  int GetDefaultUserErrorCode() const override { return Code; }
};
using TCreativeEditor_TemplateFile_ErrorHandler = TFixedErrorHandler<18>;
using TfraLayoutFavorites_DeleteFile_ErrorHandler = TFixedErrorHandler<24>;
using TfraVeririZadude_AddItem_ErrorHandler = TFixedErrorHandler<25>;
using TfraLayoutFavorites_AddItem_ErrorHandler = TFixedErrorHandler<26>;

constexpr int SuggestionsNotMadeError = 16, SuggestionsNotRenewedError = 17, SuggestionNotDrawnError = 19;
constexpr int SuggestionsNotZoomedError = 27, FavoritesNotZoomedError = 28;
