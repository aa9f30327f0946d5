#pragma once

#include "basket/context/ShoppingBasketModel.h"
#include "basket/pricing/PricingErrors.h"
#include "shell/state/ErrorHandler.h"

/// What the customer is told when something fails in the basket's window.

class TBasketErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TBasketErrorHandler)

 public:
  TBasketErrorHandler() {
    AddTranslation<EInitializationMissing>(2);
    AddTranslation<EPickpointsMissing>(20);
    AddTranslation<EPickpointsInvalid>(21);
  }
};

class TBasketOrderGenerationErrorHandler : public TBasketErrorHandler {
  LOGGED_CLASS(TBasketOrderGenerationErrorHandler)

 public:
  TBasketOrderGenerationErrorHandler() { AddTranslation<EArchiveValidationError>(53); }
};

class TPrepareBasketErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TPrepareBasketErrorHandler)

 public:
  TPrepareBasketErrorHandler() {
    AddTranslation<EProductMissing>(3);
    AddTranslation<EProcessingException>(4);
    AddTranslation<EWriteException>(8);
    AddTranslation<EInconsistentState>(68);
  }

 protected:
  int GetDefaultUserErrorCode() const override { return 5; }
};

class TBasketItemQuantityChangeErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TBasketItemQuantityChangeErrorHandler)

 public:
  TBasketItemQuantityChangeErrorHandler() { AddTranslation<EInvalidParamException>(10); }

 protected:
  int GetDefaultUserErrorCode() const override { return 5; }
};

class TLoginErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TLoginErrorHandler)

 protected:
  int GetDefaultUserErrorCode() const override { return 60; }
};

class TRegisterErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TRegisterErrorHandler)

 protected:
  int GetDefaultUserErrorCode() const override { return 61; }
};

/// What the work raises leaves as an error for the user.
template <class H>
void HandledBy(const std::function<void()>& work) {
  try {
    work();
  } catch (const std::exception& error) {
    THandler<H>::Process(error);
  }
}
