/**
 * For a page that bears its name itself, or learns it only once it has loaded: such a page then sets
 * `headerTitle`. With an empty `title` alone, screen readers would find an empty heading.
 */
export const UNTITLED = { title: "", headerTitle: () => null };
