/** A text in both of the client's languages; `i18n` picks the one to show. */
export type ZhEnMsg = { readonly zh: string; readonly en: string };
