import type { Ref } from "react";

/**
 * A page of the web inside the app. It holds no rule of its own: `allows` decides what it may load.
 * Each load reports its start, then a failure if there is one, then its end.
 */
export type WebViewProps = {
  /** Another address begins a new page with a new history. */
  url: string;
  /** What a screen reader calls it. */
  label: string;
  /** Asked before the page, or with `topFrame` false a frame inside it, goes elsewhere. */
  allows(url: string, topFrame: boolean): boolean;
  onStart?(): void;
  /** From 0 to 1. */
  onProgress?(share: number): void;
  /** A status of 400 or more; of which address is not always known. */
  onHttpError?(status: number, url: string | undefined): void;
  /** Nothing came at all. */
  onLoadError?(): void;
  onEnd?(): void;
  onLocation?(location: PageLocation): void;
  ref?: Ref<WebViewHandle>;
};

export type PageLocation = { url: string; canGoBack: boolean; canGoForward: boolean };

export type WebViewHandle = { back(): void; forward(): void };
