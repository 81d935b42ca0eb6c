import { type OperationRow, operationTable, PENDING_OPERATIONS } from "./operationTable";

export type HttpMethod = "GET" | "POST" | "PUT" | "PATCH" | "DELETE";

export type OperationSpec = {
  /** Module and name, as in "session.SendMessage". */
  readonly id: string;
  readonly module: string;
  readonly method: HttpMethod;
  /** `{name}` stands for the parameter of that name; an action is a colon and a verb at the end. */
  readonly path: string;
  /** Whom the service admits: a signed-in user, or anyone. */
  readonly exposure: "public" | "anonymous";
  /** Types of the service's schema; empty on a WebSocket. */
  readonly request: string;
  readonly response: string;
  readonly webSocket: boolean;
  /** Query names that the service declares. */
  readonly query: readonly string[];
};

export type OperationId = keyof typeof operationTable;
export type PendingId = keyof typeof PENDING_OPERATIONS;

function operationSpec(id: string, row: OperationRow): OperationSpec {
  const [route, request, response] = row;
  const [module = "", name = ""] = id.split(".");
  const [method, address = ""] = route.split(" ");
  const [path = "", query] = address.split("?");
  return {
    id,
    module,
    method: method as HttpMethod,
    path,
    exposure: "public",
    request: request ?? `${name}Request`,
    response: response ?? `${name}Response`,
    webSocket: false,
    query: query ? query.split("&") : [],
  };
}

/** Reached by address and never called by name: the live-event socket and the health probe. */
const endpoints: OperationSpec[] = [
  {
    id: "messaging.Connect",
    module: "messaging",
    method: "GET",
    path: "/v1/ws",
    exposure: "public",
    request: "",
    response: "",
    webSocket: true,
    query: [],
  },
  {
    id: "meta.Health",
    module: "meta",
    method: "GET",
    path: "/healthz",
    exposure: "anonymous",
    request: "Empty",
    response: "Empty",
    webSocket: false,
    query: [],
  },
];

/** Everything that the client asks of the service, by operation id. */
export const workbenchOperations: ReadonlyMap<string, OperationSpec> = new Map(
  [...Object.entries(operationTable).map(([id, row]) => operationSpec(id, row)), ...endpoints].map(
    (operation) => [operation.id, operation],
  ),
);

const pendingOperations: ReadonlyMap<string, OperationSpec> = new Map(
  Object.entries(PENDING_OPERATIONS).map(([id, row]) => [id, operationSpec(id, row)]),
);

/** From the catalogue, or else from the operations that it doesn't hold yet. */
export function findOperation(id: string): OperationSpec | undefined {
  return workbenchOperations.get(id) ?? pendingOperations.get(id);
}
