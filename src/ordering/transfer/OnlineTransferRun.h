#pragma once

#include "basket/context/TransferParams.h"
#include "foundation/core/Types.h"
#include "ordering/transfer/ITransferView.h"
#include "ordering/upload/KavOrder.h"

/// Places the basket's order online, in eight steps, and writes the order ids into the parameter. Every other
/// end cancels what was created at the shop and the payment, whose id it takes out of the parameter, and is
/// told to the customer; the basket keeps its projects, and notes of what could not be cancelled. It blocks,
/// and its view lets clicks in, which may ask it to stop.
void RunTransferProcess(IOnlineTransferParams& params, ITransferView& view, IAbortable& abortRequest,
                        IUIServices& user, const TOrderPace& pace = {});
