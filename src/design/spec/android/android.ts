/*
 * Merges the Android specs of the separate areas into one object keyed by component name.
 */
import { composer } from "./composer";
import { controls } from "./controls";
import { fields } from "./fields";
import { home } from "./home";
import { layers } from "./layers";
import { lists } from "./lists";
import { messages } from "./messages";
import { runs } from "./runs";
import { settings } from "./settings";

/**
 * With spreads, a later key silently replaces an earlier one of the same name, so component names
 * must stay unique across the areas.
 */
export const android = {
  ...controls,
  ...fields,
  ...lists,
  ...layers,
  ...home,
  ...composer,
  ...messages,
  ...runs,
  ...settings,
};
