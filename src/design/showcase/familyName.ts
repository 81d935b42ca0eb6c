/*
 * Makes a family's label from its value by raising the first letter, as "iris" becomes "Iris".
 */
import type { Family } from "../theme/families";

export const familyName = (family: Family) => family.charAt(0).toUpperCase() + family.slice(1);
