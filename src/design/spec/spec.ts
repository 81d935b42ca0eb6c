/*
 * Joins the measurement tables of both skins into one record by skin.
 */
import type { Skin } from "../theme/families";
import { android } from "./android/android";
import { ios } from "./ios/ios";
import type { SpecTree } from "./specNames";

export const spec: Record<Skin, SpecTree> = { ios, android };
