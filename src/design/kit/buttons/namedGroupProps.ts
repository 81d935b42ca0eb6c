import { createContext, type ReactElement } from "react";
import type { ViewProps } from "react-native";

export type NamedGroupProps = ViewProps & {
  /** Said, never shown. Without one the group is a mere view. */
  name: string | undefined;
};

/**
 * What belongs together, such as a question and its buttons. Whoever hears only "Deny" learns by the
 * name what is denied.
 */
export type NamedGroupView = (props: NamedGroupProps) => ReactElement;

/** Phones only: the name of the group that a button or field stands in. */
export const GroupName = createContext<string | undefined>(undefined);
