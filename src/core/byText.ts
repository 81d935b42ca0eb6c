/**
 * For sorting by a text as people read it. On phones `localeCompare` makes a new collator for each
 * comparison.
 */
export const byText = new Intl.Collator().compare;
