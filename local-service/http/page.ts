/*
 * Builds the HTML shell that the console's pages share and picks the language for them. A caller
 * asks for the language of a request, makes its own body markup and hands both over with a title.
 * The title is escaped here and the body goes in as it is, so outside text in a body has to pass
 * through the escaping function first.
 */
import type { Request } from "express";
import type { Language } from "../language";

const ENTITIES: Record<string, string> = {
  "&": "&amp;",
  "<": "&lt;",
  ">": "&gt;",
  '"': "&quot;",
  "'": "&#39;",
};

export function escapeHtml(text: string): string {
  // One pass over the text, so the ampersands it puts in are not escaped again: "<b" becomes
  // "&lt;b", not "&amp;lt;b".
  return text.replace(/[&<>"']/g, (sign) => ENTITIES[sign] ?? sign);
}

/** The app's typeface. */
const FONT = `-apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif`;

/**
 * Canvas and CanvasText are system colours that follow the light or dark scheme. The rule for
 * inputs without a type attribute reaches plain text fields and spares radio buttons and
 * checkboxes.
 */
const STYLE = `
  :root { color-scheme: light dark; font: 16px/1.5 ${FONT}; }
  body { display: grid; place-items: center; min-height: 100vh; margin: 0; background: Canvas; }
  main { width: min(22rem, 100vw - 3rem); padding: 1.5rem 0; }
  h1 { font-size: 1.5rem; margin: 0 0 1rem; }
  fieldset { border: 0; padding: 0; margin: 1rem 0; }
  legend { padding: 0 0 .5rem; opacity: .7; }
  label { display: flex; gap: .75rem; align-items: center; padding: .5rem 1rem; margin: 0 0 .5rem;
    border: 1px solid color-mix(in srgb, CanvasText 18%, Canvas); border-radius: 1rem; cursor: pointer; }
  label:has(:checked) { border-color: #2f5a92; }
  label small { display: block; }
  input:not([type]) { flex: 1; min-width: 0; border: 0; outline: 0; font: inherit; background: none; color: inherit; }
  label:focus-within { border-color: #2f5a92; }
  pre { white-space: pre-wrap; overflow-wrap: anywhere; }
  small { opacity: .7; }
  input { accent-color: #2f5a92; }
  button { width: 100%; height: 3rem; margin: 0 0 .5rem; border: 0; border-radius: 1.5rem;
    font: inherit; font-weight: 600; background: #2f5a92; color: white; cursor: pointer; }
  button.quiet { background: none; color: inherit; }
`;

/** What the reader's browser asks for. */
export const languageOf = (request: Request): Language =>
  request.acceptsLanguages("en", "zh") === "zh" ? "zh" : "en";

/** A page of the console. `body` is HTML: whoever makes it escapes what comes from outside. */
export function page(lang: string, title: string, body: string): string {
  return `<!doctype html>
<html lang="${lang === "zh" ? "zh-CN" : "en"}">
<head><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escapeHtml(title)}</title><style>${STYLE}</style></head>
<body><main><h1>${escapeHtml(title)}</h1>${body}</main></body>
</html>`;
}
