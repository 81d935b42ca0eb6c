import { afterAll, beforeAll, vi } from "vitest";

class SilentObserver {
  observe() {}
  unobserve() {}
  disconnect() {}
}

/** For the tests of a file that render a stack: it measures its window, which a page without a layout can't. */
export function silenceResizeObserver(): void {
  beforeAll(() => void vi.stubGlobal("ResizeObserver", SilentObserver));
  afterAll(() => void vi.unstubAllGlobals());
}
