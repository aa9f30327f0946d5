#pragma once

class TEditorContext;

/// After the opening of a card, a calendar and their like: tells that more designs can be had, and leads
/// there. With `askAgain` the customer can switch it off, and may have done so.
void ShowLightbox(TEditorContext& context, bool askAgain);
