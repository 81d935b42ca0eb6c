import type { NamesIn, SpecTree } from "../specNames";
import { chat } from "./chat";
import { controls } from "./controls";
import { fields } from "./fields";
import { layers } from "./layers";
import { lists } from "./lists";

const tables = { ...controls, ...fields, ...lists, ...layers, ...chat };

/** Measured in the ios design, unknown to the android skin, and read by no view. */
type Unread =
  | `${"status-bar" | "modal" | "nav-bar/scrolled" | "sheet/medium"}${string}`
  | `nav-bar/page.${"left" | "button" | "edge"}`
  | "icon-button/badge.button"
  | "thread-row/needs.tag";

/** An assignment lets surplus names pass, so they are refused here. The error spells them out. */
type TreeWithout<_Surplus extends never> = SpecTree;

/**
 * Only the design showcase draws this skin. It has what that page shows; for anything else a view
 * falls back on values of its own.
 */
export const ios: TreeWithout<Exclude<NamesIn<typeof tables>, NamesIn<SpecTree> | Unread>> = tables;
