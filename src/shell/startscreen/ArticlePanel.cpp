/*
 * Gives three panel methods empty bodies, so calling them changes nothing.
 */
#include "shell/startscreen/ArticlePanel.h"

void TArticlePanel::GetArticles(const QString&) {}
void TArticlePanel::ClearArticles() {}
void TArticlePanel::SetArticlePosition(const QString&) {}
