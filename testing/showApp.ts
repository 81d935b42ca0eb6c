/** The browser's way to say that the app comes to the front or leaves it. */
export function showApp(visibility: DocumentVisibilityState): void {
  Object.defineProperty(document, "visibilityState", { value: visibility, configurable: true });
  document.dispatchEvent(new Event("visibilitychange"));
}

/** The user goes to another app, and comes back. */
export function leaveAndReturn(): void {
  showApp("hidden");
  showApp("visible");
}
