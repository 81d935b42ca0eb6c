import { findOperation, type OperationSpec } from "../contract/operations";
import { isRecord } from "../contract/outsideData";

/** Named values in the caller's order. */
export type RequestParams = Readonly<Record<string, unknown>>;

export type RequestPlan = {
  method: OperationSpec["method"];
  /** Relative to the API base. */
  url: string;
  /** JSON text. */
  body?: string;
};

type Route = Pick<OperationSpec, "method" | "path" | "query">;

/** Turns an operation and its parameters into a request, or throws when they don't make one. */
export function planRequest(operationId: string, params: RequestParams = {}): RequestPlan {
  const route = findOperation(operationId);
  if (!route) throw unplannable(`未知操作 ${operationId}`, `Unknown operation ${operationId}`);

  const inPath = new Set<string>();
  const path = route.path.replace(/\{(\w+)\}/g, (_, name: string) => {
    const text = plainText(params[name]);
    if (!text) {
      throw unplannable(`${operationId} 缺少路径参数 ${name}`, `${operationId} lacks ${name}`);
    }
    // Encoding leaves dots alone, and the platform would resolve these against the path.
    if (text === "." || text === "..") {
      throw unplannable(`${operationId} 路径参数 ${name} 不合法`, `${operationId}: bad ${name}`);
    }
    inPath.add(name);
    return encodeURIComponent(text);
  });

  if (route.method !== "GET" && route.method !== "DELETE") {
    return { method: route.method, url: path, body: JSON.stringify(params) };
  }
  const query = queryPairs(route, params, inPath)
    .map(([name, text]) => `${encodeURIComponent(name)}=${encodeURIComponent(text)}`)
    .join("&");
  return { method: route.method, url: query ? `${path}?${query}` : path };
}

/** An id from a link can end here, so a screen may come to show it. */
function unplannable(zh: string, en: string): Error {
  return Object.assign(new Error(zh), { msg: { zh, en } });
}

type QueryPair = [name: string, text: string];

function queryPairs(route: Route, params: RequestParams, inPath: Set<string>): QueryPair[] {
  const pairs: QueryPair[] = [];
  for (const [name, value] of Object.entries(params)) {
    if (inPath.has(name)) continue;
    const text = plainText(value);
    if (text) pairs.push([name, text]);
    else if (name === "page" && isRecord(value)) pairs.push(...pagePairs(route, value, params));
  }
  return pairs;
}

/** A page request goes out flat; the service calls the cursor "page" in some operations. */
function pagePairs(route: Route, page: RequestParams, params: RequestParams): QueryPair[] {
  const pairs: QueryPair[] = [
    [route.query.includes("page") ? "page" : "cursor", plainText(page.cursor)],
    ["limit", plainText(page.limit)],
  ];
  return pairs.filter(([name, text]) => text && (name === "page" || !plainText(params[name])));
}

/** Empty for whatever can't stand in an address: nothing, records and lists. */
function plainText(value: unknown): string {
  return typeof value === "string" || typeof value === "number" || typeof value === "boolean"
    ? String(value)
    : "";
}
