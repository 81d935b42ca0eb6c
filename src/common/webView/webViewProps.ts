import type { Ref } from "react";

/**
 * A page of the web inside the app. It holds no rule of its own: `allows` decides what it may load.
 * Each load reports its start, then a failure if there is one, then its end, maybe twice.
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
  /** The page's process has ended: it shows nothing any more. If nobody listens, it begins anew. */
  onCrash?(): void;
  /** A script that runs before the page's own, each time that it loads. */
  earlyScript?: string;
  /**
   * The page has called `ReactNativeWebView.postMessage`. `from` is its address, of which some systems
   * tell only the origin.
   */
  onMessage?(text: string, from: string): void;
  /** It fills its place like a picture: it neither scrolls nor zooms, and may open the keyboard by itself. */
  fixed?: boolean;
  /** False for a page that is only looked at: in a browser the Tab key leads past it. */
  interactive?: boolean;
  /** Below a page without colours of its own; white, as such a page expects, unless it is given. */
  background?: string;
  onLocation?(location: PageLocation): void;
  ref?: Ref<WebViewHandle>;
};

export type PageLocation = { url: string; canGoBack: boolean; canGoForward: boolean };

export type WebViewHandle = {
  back(): void;
  forward(): void;
  /** Keys go to the page from now on. */
  focus(): void;
  /** Runs a script in the page. */
  run(script: string): void;
};
