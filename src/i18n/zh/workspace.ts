/** Cloud computer, schedules, sync, imports, connectors and the assistant. */
export const workspace: Readonly<Record<string, string>> = {};
