import type { NativeModules, NativeSide } from "../nativeSide";
import { SharedObject } from "./core";

type RequestInit = { method?: string; headers?: [string, string][] };

/** `fetch`, which Expo brings itself. */
export function fetching({ device, work }: NativeSide): NativeModules {
  class NativeResponse extends SharedObject {
    reply = new Response();
    get status() {
      return this.reply.status;
    }
    get statusText() {
      return this.reply.statusText;
    }
    get url() {
      return this.reply.url;
    }
    get redirected() {
      return this.reply.redirected;
    }
    get _rawHeaders() {
      return [...this.reply.headers];
    }
    text() {
      return work(() => this.reply.text());
    }
  }

  class NativeRequest extends SharedObject {
    private readonly abort = new AbortController();
    constructor(private readonly response: NativeResponse) {
      super();
    }
    start(url: string, { method, headers }: RequestInit, body: Uint8Array<ArrayBuffer> | null) {
      const { signal } = this.abort;
      return work(async () => {
        this.response.reply = await device.fetch(url, { method, headers, body, signal });
      });
    }
    cancel() {
      this.abort.abort();
    }
  }

  return { ExpoFetchModule: { NativeRequest, NativeResponse } };
}
