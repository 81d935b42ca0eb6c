import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { act } from "react";
import { Pressable, Text } from "react-native";
import { expect, test } from "vitest";
import { ZhEnError } from "@/core/api/errors";
import { setLocale } from "@/i18n/locale";
import { useLoad } from "./useLoad";

/** A loader whose answers the test gives, in any order. */
function scriptedLoader() {
  const calls: { resolve(data: string): void; reject(error: Error): void }[] = [];
  const loader = () =>
    new Promise<string>((resolve, reject) => {
      calls.push({ resolve, reject });
    });
  const settle = (at: number, answer: string | Error) =>
    act(async () => {
      if (typeof answer === "string") calls[at]?.resolve(answer);
      else calls[at]?.reject(answer);
    });
  return { calls, loader, settle };
}

function Page({ loader, dep }: { loader: (dep: number) => Promise<string>; dep: number }) {
  const { data, error, loading, reload, set } = useLoad(() => loader(dep), [loader, dep]);
  return (
    <>
      <Text>{`${data ?? "-"}|${error ?? "-"}|${loading ? "loading" : "still"}`}</Text>
      <Pressable role="button" aria-label="reload" onPress={reload} />
      <Pressable role="button" aria-label="edit" onPress={() => set((held) => `${held}!`)} />
    </>
  );
}

test("once there are data only the last run counts, they survive failures, and their text follows the language", async () => {
  const { calls, loader, settle } = scriptedLoader();
  const { host, draw } = await renderWithService(<Page loader={loader} dep={0} />);
  await draw(<Page loader={loader} dep={1} />);
  await settle(0, "for the input before");
  expect(host.textContent).toBe("-|-|loading");

  const reload = () => press(byRole("button", "reload"));
  await reload();
  await settle(1, "first");
  expect(host.textContent).toBe("first|-|loading");
  await reload();
  await settle(2, "late");
  expect(host.textContent).toBe("first|-|loading");
  await settle(3, "second");
  expect(host.textContent).toBe("second|-|still");

  await draw(<Page loader={loader} dep={2} />);
  expect([calls.length, host.textContent]).toEqual([5, "second|-|loading"]);
  await settle(4, new ZhEnError({ zh: "坏了", en: "Broken" }));
  expect(host.textContent).toBe("second|Broken|still");
  await act(async () => setLocale("zh-CN"));
  expect(host.textContent).toBe("second|坏了|still");
  await act(async () => setLocale("en"));

  await press(byRole("button", "edit"));
  expect(host.textContent).toBe("second!|Broken|still");
  await reload();
  expect(host.textContent).toBe("second!|-|loading");
});
