#pragma once

#include "basket/context/TransferParams.h"
#include "foundation/core/Types.h"
#include "foundation/tools/WaitingTools.h"
#include "ordering/transfer/ITransferView.h"

/// Places the basket's order online, in eight steps, and writes the order ids into the parameter. Every other
/// end cancels the payment, whose id it takes out of the parameter, and what was created at the shop, and is
/// told to the customer; the basket keeps its projects. It blocks, and its view lets clicks in, which may ask
/// it to stop.
void RunTransferProcess(IOnlineTransferParams& params, ITransferView& view, IAbortable& abortRequest,
                        IUIServices& user,
                        std::shared_ptr<IWaitingTools> waitingTools = std::make_shared<TWaitingTools>());
