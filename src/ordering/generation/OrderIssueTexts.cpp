#include "ordering/generation/OrderIssueTexts.h"

#include "foundation/core/Context.h"
#include "platform/files/Paths.h"
#include "projects/model/NonPrintProject.h"
#include "projects/model/PrintProject.h"
#include "shell/state/Translation.h"

namespace {

QStringList RepairedHeading() {
  return {_("Entschuldigen Sie bitte."),
          _("Ihr Auftrag wurde nicht übertragen."),
          "",
          _("Wir mussten einzelne Bildausschnitte zurücksetzen."),
          _("Dadurch zeigen diese Bilder möglicherweise einen anderen Ausschnitt, als von Ihnen gewünscht."),
          "",
          _("Sehen Sie bitte nach und passen Sie bei Bedarf auf folgenden Seiten die Bildausschnitte Ihrer "
            "Fotos an."),
          _("Senden Sie Ihre Bestellung anschließend erneut ab."),
          _("Keine Sorge, für den abgebrochenen Kauf müssen Sie selbstverständlich nichts bezahlen."),
          "",
          _("Liste der betroffenen Projekte und Seiten:")};
}

QStringList FailedHeading() {
  return {_("Ihr Projekt enthält fehlerhafte Bilder. Bitte überprüfen Sie die folgenden Bilder Ihres "
            "Projekts und"),
          _("senden Sie anschließend Ihre Bestellung erneut ab:")};
}

QStringList WhomToAsk(const QString& phone) {
  if (!phone.isEmpty())
    return {Format(_("Unser Kundendienst hilft Ihnen bei Rückfragen unter der Rufnummer %s gerne weiter."),
                   {phone})};
  return {_("Bei Rückfragen kontaktieren Sie bitte unseren Kundendienst."),
          _("Sie finden die Kontaktinformationen unter \"Service\" auf der Startseite der Bestellsoftware.")};
}

}  // namespace

QString FormatIssue(const TOrderIssue& issue) {
  const TBaseProject* project = issue.ProjectReference ? issue.ProjectReference->GetItem() : nullptr;
  if (!project) {
    const QString text = Format(_("Fehlende Projektreferenz in Quelldatei \"%s\""), {issue.ErrorSource});
    TDefaultLogger::GetInstance()->Warn("OrderIssueTexts.FormatIssue", text);
    return text;
  }
  if (const auto* designed = dynamic_cast<const TNonPrintProject*>(project)) {
    const QString page = TContext<IDescriptiveNamesFactory>::GetInstance()
                             ->CreateInstance(project->GetProduct())
                             ->GetName(*project, issue.PageIndex, issue.PageCount);
    return Format(_("Projekt: \"%s\"%s |"), {designed->GetTitle(), page.isEmpty() ? page : " | " + page});
  }
  // What prints are described by is their group.
  return Format("%s: %s", {project->GetDescription(), FileNameOf(issue.ErrorSource)});
}

QStringList GetIssuesAsStrings(const TOrderIssues& issues, TIssueType type) {
  QStringList texts;
  for (const TOrderIssue& issue : issues.GetIssuesByType(type)) texts << FormatIssue(issue);
  return texts;
}

QStringList OrderIssuesMessage(const TOrderIssues& issues, const QString& customerServicePhone) {
  if (issues.GetMaxType() == itNoError) return {};
  const bool isRepaired = issues.GetHasIssuesOfType(itRepaired);
  const QString rule(75, '-');
  QStringList lines = isRepaired ? RepairedHeading() : FailedHeading();
  return lines << "" << rule << GetIssuesAsStrings(issues, isRepaired ? itRepaired : itFailed) << rule << ""
               << WhomToAsk(customerServicePhone);
}
