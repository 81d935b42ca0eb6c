// What phones have beside the language itself and what React Native's types tell of.

declare const performance: { now(): number };
declare function atob(base64: string): string;
declare function requestIdleCallback(run: () => void, options?: { timeout: number }): number;
declare function cancelIdleCallback(handle: number): void;

declare class TextEncoder {
  encode(text: string): Uint8Array<ArrayBuffer>;
}
declare class TextDecoder {
  decode(bytes: ArrayBuffer): string;
}

interface WebSocket {
  binaryType: "blob" | "arraybuffer";
}

interface RequestInit {
  /** Only browsers heed it. */
  cache?: "no-store";
  redirect?: "error";
}

// Only browsers have these.
declare var location: { origin: string } | undefined;
declare var frameElement: { getBoundingClientRect(): { left: number; top: number } } | undefined;
