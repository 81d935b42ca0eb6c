const PR_LINK = /https:\/\/github\.com\/[\w.-]+\/[\w.-]+\/pull\/\d+/g;

/** The pull requests that a text links to, each once, in the order in which they first appear. */
export function extractPrLinks(text: string): string[] {
  return [...new Set(text.match(PR_LINK))];
}
