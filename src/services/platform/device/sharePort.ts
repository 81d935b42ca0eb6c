/** Offers an address to other apps. Ends well also when the user thinks better of it. */
export type SharePort = (link: { url: string; title?: string }) => Promise<void>;
