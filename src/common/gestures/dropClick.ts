/** On phones a drag is never a press as well. Returns the end of it. */
export const dropClick = () => () => {};
