import { type OperationRow, operationTable, PENDING_OPERATIONS } from "./operationTable";

type HttpMethod = "GET" | "POST" | "PUT" | "PATCH" | "DELETE";

/** Whom the service admits to an operation; the resource platform names what it is about instead. */
export type Exposure =
  | "public"
  | "anonymous"
  | "internal"
  | "ops"
  | "runner"
  | "runner_bootstrap"
  | "tenant"
  | "env"
  | "exec"
  | "channel"
  | "volume"
  | "guest";

export type OperationSpec = {
  /** Module and name, as in "session.SendMessage". */
  readonly id: string;
  readonly module: string;
  readonly method: HttpMethod;
  /** `{name}` stands for the parameter of that name; an action is a colon and a verb at the end. */
  readonly path: string;
  readonly exposure: Exposure;
  /** Types of the service's schema; empty on a WebSocket. */
  readonly request: string;
  readonly response: string;
  readonly webSocket: boolean;
  /** Query names that the service declares. */
  readonly query: readonly string[];
};

export type OperationId = keyof typeof operationTable;
export type PendingId = keyof typeof PENDING_OPERATIONS;

export function operationSpec(
  id: string,
  row: OperationRow,
  exposure: Exposure = "public",
): OperationSpec {
  const [route, request, response] = row;
  const [module = "", name = ""] = id.split(".");
  const [method, address = ""] = route.split(" ");
  const [path = "", query] = address.split("?");
  return {
    id,
    module,
    method: method as HttpMethod,
    path,
    exposure,
    request: request ?? `${name}Request`,
    response: response ?? `${name}Response`,
    webSocket: false,
    query: query ? query.split("&") : [],
  };
}

export function socketSpec(id: string, path: string, exposure: Exposure): OperationSpec {
  return { ...operationSpec(id, [`GET /${path}`, "", ""], exposure), webSocket: true };
}

/** Reached by address and never called by name: the live-event socket and the health probe. */
const endpoints: OperationSpec[] = [
  socketSpec("messaging.Connect", "v1/ws", "public"),
  operationSpec("meta.Health", ["GET /healthz", "Empty", "Empty"], "anonymous"),
];

/** Everything that a client may ask of the service, by operation id. `allOperations.ts` has the rest. */
export const clientOperations: ReadonlyMap<string, OperationSpec> = new Map(
  [...Object.entries(operationTable).map(([id, row]) => operationSpec(id, row)), ...endpoints].map(
    (operation) => [operation.id, operation],
  ),
);

export const pendingOperations: ReadonlyMap<string, OperationSpec> = new Map(
  Object.entries(PENDING_OPERATIONS).map(([id, row]) => [id, operationSpec(id, row)]),
);

/** From the catalogue, or else from the operations that it doesn't hold yet. */
export function findOperation(id: string): OperationSpec | undefined {
  return clientOperations.get(id) ?? pendingOperations.get(id);
}
