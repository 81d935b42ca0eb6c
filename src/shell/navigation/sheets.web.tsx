import { SheetFrame } from "./SheetFrame";
import type { Sheets } from "./sheetsPort";

/**
 * The browser's stack would show a form sheet as a page of its own, without what lies beneath. So it is
 * given a transparent page, in which the sheet is drawn here.
 */
export const sheets: Sheets = {
  present: (options) =>
    options.presentation === "formSheet"
      ? { ...options, presentation: "transparentModal", sheetInitialDetentIndex: 0 }
      : options,
  aboveModal: {},
  // Other transparent pages, such as the drawer, have no detent.
  isSheet: (options) => options.sheetInitialDetentIndex !== undefined,
  layout({ options, navigation, children }) {
    if (!sheets.isSheet(options)) return children;
    return (
      <SheetFrame
        title={options.title}
        detents={options.sheetAllowedDetents}
        navigation={navigation}
      >
        {children}
      </SheetFrame>
    );
  },
};
