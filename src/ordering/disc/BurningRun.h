#pragma once

#include "basket/context/TransferParams.h"
#include "ordering/disc/CDBurningHelper.h"
#include "ordering/transfer/ITransferView.h"

class TSettings;

/// One attempt to bring the basket's order onto a disc, in nine steps. Every end is told to the customer. It
/// blocks, and its view lets clicks in, which may ask it to stop.
class TBurningRun : public TLoggedObject {
  LOGGED_CLASS(TBurningRun)
 public:
  TBurningRun(ICDBurningParams& params, TCDBurningHelper& burner, ITransferView& view,
              IAbortable& abortRequest, IUIServices& user);

  /// True when the disc is written, which the parameter says too. Only EArchiveValidationError leaves it, for
  /// the error report.
  bool RunBurningProcess(int device);

 private:
  bool GenerateAndBurn(int device);
  void ClearWorkspace() const;
  TBurnResult ExecuteBurn(int device);
  bool EvaluateBurnResult(TBurnResult result, const QStringList& identifiers);
  void HandleExceptionByBurningProcess(const std::exception& error);
  void ShowOrderFailedMessage();

  ICDBurningParams& FParams;
  TCDBurningHelper& FBurner;
  ITransferView& FView;
  IAbortable& FAbortRequest;
  IUIServices& FUser;
  const TSettings& FSettings;
};
