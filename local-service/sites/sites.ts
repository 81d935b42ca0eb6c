/** How one of the two sites answers those who ask which to use. */
export type SiteSettings = {
  /** Nothing of the site answers at all. */
  down: boolean;
  delayMs: number;
  /** Status of the health probe. */
  status: number;
  /** Sends the health probe elsewhere. */
  redirect: string | undefined;
  /** The caller's country as the header of the health probe tells it; none leaves the header out. */
  country: string | undefined;
  /** The country that "/v1/geo" gives. */
  geo: string;
};

export type SiteName = "primary" | "fallback";

export const siteSettings = (): SiteSettings => ({
  down: false,
  delayMs: 0,
  status: 200,
  redirect: undefined,
  country: undefined,
  geo: "US",
});
