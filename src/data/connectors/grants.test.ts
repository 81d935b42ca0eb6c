import { expect, test } from "vitest";
import type { ConnectorGrant } from "@/core/contract/connector";
import { connectorNeedingAttention } from "./grants";

const grant = (status: string, provider?: string, type?: string): ConnectorGrant => ({
  connector_ref: "con",
  status,
  provider,
  type,
});

test.each([
  [[grant("active", "github"), grant("needs_reauth", "gmail"), grant("reauth", "slack")], "Gmail"],
  [[grant("needs_reauth", undefined, "github")], "GitHub"],
  [[grant("needs_reauth", "google-calendar")], "Google Calendar"],
  [[grant("needs_reauth")], undefined],
  [undefined, undefined],
])("of %j, %s needs attention", (grants, name) => {
  expect(connectorNeedingAttention(grants)).toBe(name);
});
