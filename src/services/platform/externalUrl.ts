/** Characters that nobody sees, and that can hide what an address really is. */
const INVISIBLE = /[\p{Cc}\p{Cf}\s\ufffd]/gu;

function isOutside(address: string): boolean {
  try {
    return ["http:", "https:", "mailto:"].includes(new URL(address).protocol);
  } catch {
    return false;
  }
}

/** The address when it may be handed to the system: an absolute one of the web or of mail. */
export function externalUrl(address: string | undefined): string | undefined {
  const cleaned = (address ?? "").replace(/[\t\n\r]/g, "").trim();
  // What is seen must name its kind, and what is meant must be of that kind.
  const named = /^(https?|mailto):/i.test(cleaned);
  return named && isOutside(cleaned.replace(INVISIBLE, "")) ? cleaned : undefined;
}
