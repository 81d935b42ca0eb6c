import { accountCalls } from "./account";
import { assistantCalls } from "./assistant";
import { billingCalls } from "./billing";
import { catalogCalls } from "./catalog";
import { configCalls } from "./config";
import { connectorCalls } from "./connector";
import { lifecycleCalls } from "./lifecycle";
import { machineCalls } from "./machine";
import { messagingCalls } from "./messaging";
import { modelquotaCalls } from "./modelquota";
import { notifyCalls } from "./notify";
import type { operationTable, PENDING_OPERATIONS } from "./operationTable";
import { pluginCalls } from "./plugin";
import { previewCalls } from "./preview";
import { projectCalls } from "./project";
import { reportCalls } from "./report";
import { scheduleCalls } from "./schedule";
import { sessionCalls } from "./session";
import { sessionImportCalls } from "./sessionImport";
import { subscriptionLoginCalls } from "./subscriptionLogin";
import { syncCalls } from "./sync";
import { uploadCalls } from "./upload";
import { usageCalls } from "./usage";
import { workspaceCalls } from "./workspace";

/** The entries of all modules. */
export const calls = {
  ...accountCalls,
  ...assistantCalls,
  ...billingCalls,
  ...catalogCalls,
  ...configCalls,
  ...connectorCalls,
  ...lifecycleCalls,
  ...machineCalls,
  ...messagingCalls,
  ...modelquotaCalls,
  ...notifyCalls,
  ...pluginCalls,
  ...previewCalls,
  ...projectCalls,
  ...reportCalls,
  ...scheduleCalls,
  ...sessionCalls,
  ...sessionImportCalls,
  ...uploadCalls,
  ...subscriptionLoginCalls,
  ...syncCalls,
  ...usageCalls,
  ...workspaceCalls,
};

/** An operation without an entry can't be called. */
export type CallableId = keyof typeof calls;

type TypesOf<Id extends CallableId> = NonNullable<(typeof calls)[Id]["types"]>;

export type ReplyOf<Id extends CallableId> = TypesOf<Id>["reply"];

/** The entry's parameters and those of the route's path, which are texts unless the entry says otherwise. */
export type ParamsOf<Id extends CallableId> = Id extends unknown
  ? Joined<
      Record<Exclude<PathNames<RouteOf<Id>>, keyof TypesOf<Id>["params"]>, string> &
        TypesOf<Id>["params"]
    >
  : never;

type RouteOf<Id extends CallableId> = (typeof operationTable & typeof PENDING_OPERATIONS)[Id][0];

type PathNames<Route> = Route extends `${string}{${infer Name}}${infer Rest}`
  ? Name | PathNames<Rest>
  : never;

/** One plain record. A type without any field would accept every field, so that one is spelt out. */
type Joined<Fields> = [keyof Fields] extends [never]
  ? Record<string, never>
  : { [Name in keyof Fields]: Fields[Name] };
