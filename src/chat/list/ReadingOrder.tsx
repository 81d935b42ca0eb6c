import type { ComponentType } from "react";

/** An iPhone reads by what stands where. React Native can't give Android another order. */
export const ReadingOrder: ComponentType | undefined = undefined;
