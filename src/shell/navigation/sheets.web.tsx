import { SheetFrame } from "./SheetFrame";
import type { Sheets } from "./sheetsPort";

/**
 * The browser's stack would show a form sheet as a page of its own, without what lies beneath. So it is
 * given a see-through page, in which the sheet is drawn here.
 */
export const sheets: Sheets = {
  present: (options) =>
    options.presentation === "formSheet"
      ? { ...options, presentation: "transparentModal", sheetInitialDetentIndex: 0 }
      : options,
  layout({ options, navigation, children }) {
    // Other see-through pages, such as the drawer, have no detent.
    if (options.sheetInitialDetentIndex === undefined) return children;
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
