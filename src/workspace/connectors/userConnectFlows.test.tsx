import { startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { connectFlows } from "./userConnectFlows";

test("the next user to sign in sees no attempt of the last", async () => {
  const { services, signIn, clock } = await startApp();
  await signIn("usr_mara");
  const flows = () => services.scope.get(connectFlows);
  const marasFlows = flows();
  await marasFlows.start({ provider: "linear", name: "Linear" });
  expect(flows().flow("linear")).toMatchObject({ step: "wait" });

  void marasFlows.start({ provider: "slack", name: "Slack" });
  await signIn("usr_jonas");
  await clock.settle();
  expect([flows().flow("linear"), flows().flow("slack")]).toEqual([undefined, undefined]);
});
