/*
 * Files an article under its own id, after refusing null.
 */
#include "catalogue/model/DefProduct.h"

void TDefProduct::AddArticle(const TArticle& article) {
  if (!article) Raise(EInvalidParamException("Parameter is nil", TParamName("Value")));
  FArticles.Add(article->GetId(), article);
}
