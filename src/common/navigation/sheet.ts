/**
 * What the options of every sheet begin with. Sheets draw their own header; the navigator gives them
 * their panel and its height.
 */
export const SHEET = { headerShown: false, presentation: "formSheet" } as const;

/** How a sheet moves in the browser, as options of the Web Animations API. */
export const SLIDE = { duration: 300, easing: "cubic-bezier(0.2, 0, 0, 1)" };
