import { renderWithService } from "@testing/renderWithService";
import { useLayoutEffect } from "react";
import { Text } from "react-native";
import { expect, test } from "vitest";
import { useStore } from "zustand";
import { NEW_SESSION } from "@/services/remembered/draftKeeper";
import { drafts } from "@/services/remembered/drafts";
import { useFirstText } from "./useFirstDraft";

const Sheet = ({ given }: { given?: string }) => <Text>{useStore(useFirstText(given).store)}</Text>;

test("an open sheet shows the text of its link and of its user only", async () => {
  const { host, draw, settle, services, signIn } = await renderWithService(<Sheet />);
  await settle(() => services.scope.get(drafts).set(NEW_SESSION, "mine"));
  expect(host.textContent).toBe("mine");
  await draw(<Sheet given="from a link" />);
  expect(host.textContent).toBe("from a link");
  await draw(<Sheet />);
  expect(host.textContent).toBe("mine");
  await signIn("usr_jonas");
  expect(host.textContent).toBe("");
});

function Hasty() {
  const { store } = useFirstText(undefined);
  useLayoutEffect(() => store.setState("at once", true), [store]);
  return <Text>{useStore(store)}</Text>;
}

test("what is written as soon as the sheet is there stays", async () => {
  const { host, settle } = await renderWithService(<Hasty />);
  await settle();
  expect(host.textContent).toBe("at once");
});
