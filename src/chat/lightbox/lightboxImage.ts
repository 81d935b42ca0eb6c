export type LightboxImage = {
  readonly key: string;
  readonly label?: string;
  readonly uri?: string;
  /** Asked when there is no `uri`, and only once the picture's page is near. */
  readonly resolve?: () => Promise<string>;
};
