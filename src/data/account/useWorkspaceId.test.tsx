import { render } from "@testing/render";
import { act } from "react";
import { expect, test } from "vitest";
import type { Services } from "@/services/services";
import { createSignedInScope } from "@/services/signedInScope";
import { ServicesProvider } from "@/services/useServices";
import { useWorkspaceId } from "./useWorkspaceId";

function Page() {
  const { data, error } = useWorkspaceId();
  return `${data ?? error ?? "-"} `;
}

test("all screens of a user share one question; the next user never gets the last one’s answer", async () => {
  const listeners = new Set<(signedIn: boolean) => void>();
  let user = "ada";
  const auth = {
    userId: () => user,
    signedIn: () => true,
    onChange: (listener: (signedIn: boolean) => void) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
  const answers: ((workspace: string | Error) => void)[] = [];
  const api = {
    call: () =>
      new Promise((resolve, reject) => {
        answers.push((answer) =>
          answer instanceof Error ? reject(answer) : resolve({ workspace_id: answer }),
        );
      }),
  };
  const scope = createSignedInScope<Services>(() => services, auth);
  const services = { scope, api } as unknown as Services;
  const pages = (count: number) => (
    <ServicesProvider value={services}>
      {Array.from({ length: count }, (_, key) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: all are alike
        <Page key={key} />
      ))}
    </ServicesProvider>
  );

  const { host, draw } = await render(pages(2));
  await act(async () => answers[0]?.(new Error("gone")));
  expect([answers.length, host.textContent]).toEqual([1, "gone gone "]);
  await draw(pages(3));
  await act(async () => answers[1]?.("w-ada"));
  expect([answers.length, host.textContent]).toEqual([2, "gone gone w-ada "]);

  user = "bob";
  await act(async () => {
    for (const listener of listeners) listener(true);
  });
  expect([answers.length, host.textContent]).toEqual([3, "- - - "]);
  await act(async () => answers[2]?.("w-bob"));
  expect(host.textContent).toBe("w-bob w-bob w-bob ");
});
