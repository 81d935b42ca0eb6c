import type { SpecTree } from "../spec";

export const ios: SpecTree = {};
