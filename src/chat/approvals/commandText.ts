/** Unicode's invisible marks that change the order in which the text around them is shown. */
const DIRECTION_MARKS = /[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g;
const LEFT_TO_RIGHT = "\u200E";

/**
 * A command in the order in which it runs. With those marks, or letters that are written from right to
 * left, a part that deletes something could pass for a comment.
 */
export const commandText = (command: string): string =>
  command.replace(DIRECTION_MARKS, "\uFFFD").replace(/^/gm, LEFT_TO_RIGHT);
