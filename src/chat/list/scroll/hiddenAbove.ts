import type { FlatList, TextInput, View } from "react-native";

type Measurable = Pick<View, "measureInWindow">;

const placeOf = (view: Measurable) =>
  new Promise<{ top: number; middle: number }>((resolve) =>
    view.measureInWindow((_x, top, _width, height) => resolve({ top, middle: top + height / 2 })),
  );

/**
 * How far a field that is above the list's edge has to come down to stand in its middle, with its
 * question above and its buttons below; 0 for one that isn't.
 */
export async function hiddenAbove<Item>(
  list: FlatList<Item> | null,
  field: TextInput,
): Promise<number> {
  const frame = list?.getNativeScrollRef() as Measurable | null | undefined;
  if (!frame) return 0;
  const [outer, inner] = await Promise.all([placeOf(frame), placeOf(field)]);
  return inner.top < outer.top ? outer.middle - inner.middle : 0;
}
