import { render } from "@testing/render";
import { scriptedAuth } from "@testing/scriptedAuth";
import { act, useState } from "react";
import { expect, test } from "vitest";
import { SignedInServices } from "./SignedInServices";
import { type Services, signedInService } from "./services";
import { bindScopeToAuth, createSignedInScope, type SignedInService } from "./signedInScope";
import { ServicesProvider, useServices, useSignedInService } from "./useServices";

type Feed = SignedInService<Services, { name: string }>;

const Home = ({ feed, round }: { feed: Feed; round: number }) =>
  `${useSignedInService(feed).name} ${round}`;

test("each user has an own instance, also when a view draws between sign-out and login screen", async () => {
  const auth = scriptedAuth("ada");
  const made: string[] = [];
  const released: string[] = [];
  const feed = signedInService({
    create: () => {
      const name = `${auth.userId()}${made.length}`;
      made.push(name);
      return { name };
    },
    clear: ({ name }) => released.push(name),
  });
  const scope = createSignedInScope<Services>(() => services, auth);
  bindScopeToAuth(scope, auth);
  const services = { scope } as Services;
  const cleared: string[] = [];
  scope.onClear(() => {
    throw new Error("a broken hook");
  });
  scope.onClear(() => cleared.push(auth.userId() ?? "nobody"));

  const view = (round: number) => (
    <ServicesProvider value={services}>
      <Home feed={feed} round={round} />
    </ServicesProvider>
  );

  const { host, draw } = await render(view(1));
  act(() => auth.change("ada"));
  expect([host.textContent, released]).toEqual(["ada0 1", []]);
  act(() => auth.change("bob"));
  expect([host.textContent, released]).toEqual(["bob1 1", ["ada0"]]);
  act(() => auth.change(null));
  await draw(view(2));
  expect([host.textContent, made, released]).toEqual([
    "bob1 2",
    ["ada0", "bob1"],
    ["ada0", "bob1"],
  ]);
  act(() => auth.change("eve"));
  expect([host.textContent, released]).toEqual(["eve2 2", ["ada0", "bob1"]]);
  expect(cleared).toEqual(["bob", "nobody"]);
});

function FirstUser() {
  const { auth } = useServices().platform;
  const [user] = useState(() => auth.userId());
  return user;
}

test("views begin anew for a user who takes over without a sign-out, and only then", async () => {
  const auth = scriptedAuth("ada");
  const scope = createSignedInScope(() => ({ ...services }), auth);
  const services = { scope, platform: { auth } } as unknown as Services;
  bindScopeToAuth(scope, auth);
  const { host } = await render(
    <ServicesProvider value={services}>
      <SignedInServices>
        <FirstUser />
      </SignedInServices>
    </ServicesProvider>,
  );
  act(() => auth.change("bob"));
  expect(host.textContent).toBe("bob");
  act(() => auth.change(null));
  act(() => auth.change("eve"));
  expect(host.textContent).toBe("bob");
});
