import { backendOperationTable } from "./backendOperationTable";
import {
  clientOperations,
  type Exposure,
  type OperationSpec,
  operationSpec,
  socketSpec,
} from "./operations";
import type { OperationRow } from "./operationTable";
import { resourcePlatformTable } from "./resourcePlatformTable";

/** Every operation of the service, also those that are for no client. No screen loads them. */
export const workbenchOperations: ReadonlyMap<string, OperationSpec> = new Map([
  ...clientOperations,
  ...specsOf(backendOperationTable),
]);

/** Every operation of the backend that cloud computers come from. */
export const resourcePlatformOperations: ReadonlyMap<string, OperationSpec> = new Map([
  ...specsOf(resourcePlatformTable),
  ["rpguest.Tunnel", socketSpec("rpguest.Tunnel", "rp-guest/v1/tunnels/{conn_id}", "guest")],
]);

function specsOf(table: Partial<Record<Exposure, Record<string, OperationRow>>>) {
  return Object.entries(table).flatMap(([exposure, rows]) =>
    Object.entries(rows).map(
      ([id, row]) => [id, operationSpec(id, row, exposure as Exposure)] as const,
    ),
  );
}
