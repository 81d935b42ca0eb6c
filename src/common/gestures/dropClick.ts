/** Does nothing: on phones a drag never also counts as a press. */
export const dropClick = () => () => {};
