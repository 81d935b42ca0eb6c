import { randomUUID } from "node:crypto";
import { WebSocket } from "ws";
import type { Device } from "../device";
import { constants, type NativeModules, type NativeSide, silent } from "../nativeSide";
import { BUNDLER } from "./development";

type BlobData = { blobId: string; offset: number; size: number; type?: string };

type Body = { string?: string; base64?: string; blob?: BlobData };

type Request = {
  id: number;
  method: string;
  url: string;
  headers: Record<string, string>;
  data: Body;
  responseType: "text" | "base64" | "blob";
  /** Whether cookies are sent and kept. */
  withCredentials: boolean;
};

type AndroidRequest = [
  method: string,
  url: string,
  id: number,
  headers: [string, string][],
  data: Body,
  responseType: Request["responseType"],
  inPieces: boolean,
  timeout: number,
  withCredentials: boolean,
];

type IosRequest = Omit<Request, "id">;

/** XMLHttpRequest, blobs and sockets. Requests are real ones to the local service. */
export function network({ device, emit, work, fault }: NativeSide): NativeModules {
  const blobs = new Map<string, Buffer<ArrayBuffer>>();
  const running = new Map<number, AbortController>();
  let lastId = 0;

  const bytesOfBlob = ({ blobId, offset, size }: BlobData) =>
    blobs.get(blobId)?.subarray(offset, offset + size) ?? Buffer.alloc(0);

  const bytesOf = ({ string, base64, blob }: Body): BodyInit | undefined => {
    if (blob) return bytesOfBlob(blob);
    return base64 === undefined ? string : Buffer.from(base64, "base64");
  };

  const read = async (request: Request, signal: AbortSignal) => {
    const { url, method, headers, data, withCredentials } = request;
    if (url.startsWith("file:")) {
      const file = device.files.get(url);
      if (!file) throw new Error(`There is no file ${url}`);
      return new Response(file.bytes);
    }
    const isOurs = !device.stubs.has(new URL(url).host);
    if (
      method === "GET" &&
      isOurs &&
      (withCredentials || headers["cache-control"] !== "no-store")
    ) {
      fault(`${url} would leave something on the phone`);
    }
    const body = /^(GET|HEAD)$/.test(method) ? undefined : bytesOf(data);
    const hasType = Object.keys(headers).some((name) => name.toLowerCase() === "content-type");
    // OkHttp refuses it.
    if (device.system === "android" && body && !hasType) fault(`${method} ${url} has no type`);
    return device.fetch(url, { method, headers, body, signal });
  };

  const send = (request: Request) =>
    work(async () => {
      const { id, url, responseType } = request;
      const abort = new AbortController();
      running.set(id, abort);
      try {
        const response = await read(request, abort.signal);
        const bytes = Buffer.from(await response.arrayBuffer());
        const headers = Object.fromEntries(response.headers);
        emit("didReceiveNetworkResponse", [id, response.status, headers, url]);
        emit("didReceiveNetworkData", [id, received(bytes, responseType)]);
        emit("didCompleteNetworkResponse", [id, null]);
      } catch (error) {
        if (!abort.signal.aborted) emit("didCompleteNetworkResponse", [id, String(error), false]);
      }
      running.delete(id);
    });

  const received = (bytes: Buffer<ArrayBuffer>, type: Request["responseType"]) => {
    if (type !== "blob") return bytes.toString(type === "text" ? "utf8" : "base64");
    const blobId = randomUUID();
    blobs.set(blobId, bytes);
    return { blobId, offset: 0, size: bytes.length };
  };

  const sendRequest = {
    android(...[method, url, id, fields, data, responseType, , , withCredentials]: AndroidRequest) {
      const headers = Object.fromEntries(fields);
      void send({ id, method, url, headers, data, responseType, withCredentials });
    },
    ios(request: IosRequest, tellId: (id: number) => void) {
      lastId += 1;
      tellId(lastId);
      void send({ ...request, id: lastId });
    },
  };

  return {
    Networking: {
      ...silent("addListener", "removeListeners"),
      sendRequest: sendRequest[device.system],
      abortRequest: (id: number) => running.get(id)?.abort(),
    },
    BlobModule: {
      ...constants({ BLOB_URI_SCHEME: null, BLOB_URI_HOST: null }),
      ...silent("addNetworkingHandler"),
      createFromParts(parts: { type: string; data: unknown }[], id: string) {
        const pieces = parts.map(({ type, data }) =>
          type === "blob" ? bytesOfBlob(data as BlobData) : Buffer.from(String(data)),
        );
        blobs.set(id, Buffer.concat(pieces));
      },
      release: (id: string) => blobs.delete(id),
    },
    FileReaderModule: {
      readAsText: async (blob: BlobData) => bytesOfBlob(blob).toString(),
      readAsDataURL: async (blob: BlobData) =>
        `data:${blob.type};base64,${bytesOfBlob(blob).toString("base64")}`,
    },
    WebSocketModule: sockets(device, emit),
  };
}

type SocketOptions = { headers: Record<string, string> };

function sockets(device: Device, emit: NativeSide["emit"]) {
  const open = new Map<number, WebSocket>();
  const arrive = async (event: string, payload: object) => {
    await device.onItsWay();
    emit(event, payload);
  };
  return {
    ...silent("addListener", "removeListeners"),
    connect(url: string, _protocols: unknown, { headers }: SocketOptions, id: number) {
      // A development build looks for its tools there, and would warn of a refusal.
      if (new URL(url).host === BUNDLER) return;
      const fail = (error: unknown) => emit("websocketFailed", { id, message: String(error) });
      let address: string;
      try {
        // An Android socket names OkHttp by itself, an iPhone's names nothing. Many a firewall refuses that.
        if (device.system === "ios" && !headers["User-Agent"]) throw new Error("403 Forbidden");
        address = device.route(url);
      } catch (error) {
        setImmediate(fail, error);
        return;
      }
      const socket = new WebSocket(address, { origin: address.replace("ws", "http"), headers });
      open.set(id, socket);
      let failed = false;
      socket.on("open", () => arrive("websocketOpen", { id, protocol: "" }));
      socket.on("message", (data) =>
        arrive("websocketMessage", { id, type: "text", data: data.toString() }),
      );
      socket.on("error", (error) => {
        failed = true;
        fail(error);
      });
      socket.on("close", (code, reason) => {
        if (!failed) void arrive("websocketClosed", { id, code, reason: reason.toString() });
      });
    },
    async send(text: string, id: number) {
      await device.onItsWay();
      open.get(id)?.send(text);
    },
    async close(code: number, reason: string, id: number) {
      await device.onItsWay();
      open.get(id)?.close(code, reason);
    },
  };
}
