export type ApnsEnvironment = "sandbox" | "production";

/** Apple delivers to a development build through its sandbox only. */
export function selectApnsEnvironment(
  explicit: string | undefined,
  isDev: boolean,
): ApnsEnvironment {
  if (explicit === "sandbox" || explicit === "production") return explicit;
  return isDev ? "sandbox" : "production";
}
