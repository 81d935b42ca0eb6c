import type { SpecTree } from "../spec";
import { chat } from "./chat";
import { controls } from "./controls";
import { fields } from "./fields";
import { layers } from "./layers";
import { lists } from "./lists";

/**
 * Only the design showcase draws this skin. It has what that page shows; whatever else is asked for
 * has a value of its own in its reader.
 */
export const ios: SpecTree = { ...controls, ...fields, ...lists, ...layers, ...chat };
