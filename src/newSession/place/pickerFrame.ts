/** The room that a picker has in the message field. */
export type PickerFrame = { width: number; maxHeight: number };

/** From the field's sides and its bottom. */
export const PICKER_INSET = 8;

const LOWEST = 160;
const HIGHEST = 340;

export function pickerFrame(field: { width: number; height: number }): PickerFrame {
  return {
    width: field.width - 2 * PICKER_INSET,
    maxHeight: Math.min(HIGHEST, Math.max(LOWEST, field.height - 2 * PICKER_INSET)),
  };
}
