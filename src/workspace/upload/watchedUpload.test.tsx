import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { act } from "react";
import { Text } from "react-native";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { RouteParams, ScreenProps } from "@/common/navigation/routeNames";
import type { UploadRecord } from "@/core/contract/upload";
import { UploadScreen } from "./UploadScreen";

// It reaches for the phone's files, and this device sends none.
vi.mock("./useLocalUpload", () => ({ useLocalUpload: () => ({ stage: "pick", name: "" }) }));

silenceResizeObserver();
beforeEach(() => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
});
afterEach(() => {
  vi.useRealTimers();
});

const Stack = createNativeStackNavigator<RouteParams>();

/** The sheet that follows an upload from another device. */
async function watch(change: Partial<UploadRecord>) {
  const record: UploadRecord = { status: "uploading", project_id: "prj_seeds" };
  const page = await renderWithService(
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name="Upload" initialParams={{ uploadId: "upl_desk" }}>
        {({ route }) => <UploadScreen route={route as ScreenProps<"Upload">["route"]} />}
      </Stack.Screen>
      <Stack.Screen name="Project">
        {({ route }) => <Text>{JSON.stringify(route.params)}</Text>}
      </Stack.Screen>
    </Stack.Navigator>,
    {
      scenario: "busy",
      prepare: ({ service }) => {
        vi.spyOn(service.uploads, "get").mockReturnValue({ record } as never);
        Object.assign(record, change);
      },
    },
  );
  return {
    ...page,
    /** The service's news, which the next question brings. */
    async learn(news: Partial<UploadRecord>) {
      Object.assign(record, news);
      act(() => vi.advanceTimersByTime(2000));
      await page.settle();
    },
  };
}

test("an upload from another device is followed to its project, and can't be cancelled", async () => {
  const { host, learn, calls } = await watch({ dest_dir: "seed-library" });
  expect(host.textContent).toMatch(/^Uploading(seed-library){2}.*respects .gitignore/);
  expect(host.textContent).not.toContain("Cancel upload");
  await learn({ status: "importing", report: { included_files: 1234, included_bytes: 2048 } });
  expect(host.textContent).toMatch(/1,234 files.*2 KB.*checksums match.*Checking and importing/);
  await learn({ status: "imported" });
  const asked = calls().length;
  await learn({});
  expect(calls()).toHaveLength(asked);
  await press(byRole("button", "Set up environment"));
  expect(host.textContent).toBe('{"projectId":"prj_seeds"}');
});

test.each<[Partial<UploadRecord>, RegExp]>([
  [{ status: "expired" }, /stopped.*The network connection was lost.*Close.*To try again/],
  [{ status: "failed", error: "The disk is full" }, /stopped.*The disk is full.*Close/],
  [
    { status: "rejected", report: { violation: "file_size" } },
    /over the limit.*A single file is too large.*Close/,
  ],
])("an upload that ended as %o says why", async (end, texts) => {
  const { host } = await watch(end);
  expect(host.textContent).toMatch(/^Upload failed/);
  expect(host.textContent).toMatch(texts);
});
