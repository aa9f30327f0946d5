#pragma once

class TStartScreen;

/// Builds the controls of the start screen from the section "components" of the portal's data, each under its
/// name in TStartScreen::Components:
///   PANEL TPanel, COMBOBOX TChoiceBox, IMAGE TPicture, LABEL and items of a MENU QLabel,
///   ARTICLESSELECTOR TArticleArea, DEFAULTSITE TBrowserPane, IMAGEBUTTON TImageButton,
///   PRODUCTSSELECTOR and CAUSESSELECTOR TProductSelector.
/// Actions are bound here and must exist before; what the carousels, the combo box and the browser do is
/// connected afterwards by those who fill them.
///
/// Raises EConversionError for what is no colour and EDuplicateName; the controls before it stay.
void SetPortal(TStartScreen& screen);
