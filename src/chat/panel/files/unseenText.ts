/** The style of a text that is out of sight at first. A phone’s list renders none of those. */
export const unseenText = {};
