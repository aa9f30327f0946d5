/*
 * Holds designs, their layers and the layers' parameters as nested containers that are filled by
 * adding and read by index or name. Both index getters go through one checked helper, and both
 * pointer lists refuse null on adding, so a getter that returns gives a usable object.
 */
#include "catalogue/types/Design.h"

#include "platform/text/Format.h"

namespace {

// The default argument is evaluated at the call, so the exception names the getter that asked and
// not this helper.
template <class T>
const T& ItemAt(const QList<T>& items, int index,
                std::source_location place = std::source_location::current()) {
  if (index < 0 || index >= items.size())
    Raise(ERangeCheckException(Format("Index %d is out of range", {qint64(index)}), TSource("")), place);
  return items[index];
}

}  // namespace

QString TDesignLayer::GetParameter(const QString& name) const {
  const QString* value = FParameters.Find(name);
  if (!value)
    Raise(EKeyNotFoundException(Format("Parameter with name \"%s\" does not exist", {name}), TKeyName(name)));
  return *value;
}

void TDesignLayer::AddParameter(const QString& name, const QString& value) {
  // A second value for a name is refused rather than replacing the first, which stays as it was.
  if (FParameters.Contains(name))
    Raise(EKeyDuplicatedException(Format("Parameter with name \"%s\" does already exist", {name}),
                                  TKeyName(name)));
  FParameters.Add(name, value);
}

std::shared_ptr<const TDesignLayer> TDesign::GetLayer(int index) const { return ItemAt(FLayers, index); }

void TDesign::AddLayer(std::shared_ptr<const TDesignLayer> layer) {
  if (!layer) Raise(EParamNotAssignedException("Layer"));
  FLayers.append(std::move(layer));
}

std::shared_ptr<const TDesign> TDesigns::GetItem(int index) const { return ItemAt(FItems, index); }

void TDesigns::AddItem(std::shared_ptr<const TDesign> design) {
  if (!design) Raise(EParamNotAssignedException("Design"));
  FItems.append(std::move(design));
}
