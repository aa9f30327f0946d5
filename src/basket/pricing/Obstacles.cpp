#include "basket/pricing/Obstacles.h"

#include "platform/text/Format.h"
#include "projects/model/NonPrintProject.h"
#include "shell/state/Translation.h"

void SetObstacle(TBasketProjectReference& entry, TObstacle obstacle, const QString& box) {
  static constexpr const char* Sentences[] = {
      "Das Projekt \"%s\" wird in dieser Ausführung nicht mehr angeboten.",
      "Für das Projekt \"%s\" gibt es in dieser Menge keinen Preis.",
      "Die Box zum Projekt \"%s\" wird nicht mehr angeboten.",
      "Für die Box zum Projekt \"%s\" gibt es in dieser Menge keinen Preis."};
  const auto* designed = dynamic_cast<const TNonPrintProject*>(entry.GetItem());
  const QString title = designed ? designed->GetTitle() : QString();
  entry.SetObstacle(Format(_(Sentences[obstacle]), {title.isEmpty() ? entry.GetId() : title}), box);
}
