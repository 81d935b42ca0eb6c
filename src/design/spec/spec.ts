import type { Skin } from "../theme/families";
import { android } from "./android/android";
import { ios } from "./ios/ios";
import type { ComponentSpec } from "./specBox";

/** The components that have measurements: the android skin knows them all. */
export type GroupName = keyof typeof android;

export type SpecTree = Readonly<Partial<Record<GroupName, ComponentSpec>>>;

export const spec: Record<Skin, SpecTree> = { ios, android };
