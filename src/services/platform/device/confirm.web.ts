/**
 * Asks in the browser's own dialog, which blocks the page until answered.
 */
export const confirm = async (message: string) => window.confirm(message);
