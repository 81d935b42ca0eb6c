type Ports = {
  /** False if the user has been asked and didn't want it. */
  open(address: string): Promise<boolean>;
  /** Whether the user looks at something else than the app. */
  isBehind(): boolean;
  now(): number;
};

/** After the user has pressed "Cancel", requests of pages are ignored for so long. */
const REFUSED_MS = 5000;

/**
 * Opens what a web page within the app leads to. A page can ask for that by itself and without limit,
 * so whatever would pile up is dropped.
 */
export function createPageExit({ open, isBehind, now }: Ports) {
  let asking = false;
  let deafUntil = 0;
  return async (address: string): Promise<void> => {
    if (asking || isBehind() || now() < deafUntil) return;
    asking = true;
    const opened = await open(address);
    asking = false;
    if (!opened) deafUntil = now() + REFUSED_MS;
  };
}
