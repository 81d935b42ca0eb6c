/**
 * For a page that bears its name itself, or learns it only once it has loaded: such a page then sets
 * `headerTitle`. With an empty `title` alone, screen readers would find an empty heading. What is drawn
 * in its place, even nothing, would take Android's back arrow away.
 */
export const UNTITLED = { title: "", headerTitle: () => null, headerBackVisible: true };
