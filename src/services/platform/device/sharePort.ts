/** Offers an address to other apps. Also resolves when the user cancels. */
export type SharePort = (link: { url: string; title?: string }) => Promise<void>;
