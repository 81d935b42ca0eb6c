import { byRole, press, render } from "@testing/render";
import { watchToast } from "@testing/watchToast";
import { act } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { NetworkError } from "@/core/api/errors";
import { LayerOverlays } from "@/design";
import { pickFiles, pickPhotos, takePhoto } from "./pickers";

const device = vi.hoisted(() => ({ permission: vi.fn(), picker: vi.fn() }));

vi.mock("expo-document-picker", () => ({ getDocumentAsync: device.picker }));
vi.mock("expo-image-picker", () => ({
  launchCameraAsync: device.picker,
  launchImageLibraryAsync: device.picker,
  requestCameraPermissionsAsync: device.permission,
  UIImagePickerPreferredAssetRepresentationMode: {},
}));

const told = watchToast();

beforeEach(() => {
  device.permission.mockResolvedValue({ granted: true });
  device.picker.mockResolvedValue({ assets: [{ uri: "a", type: "image", fileName: "a.png" }] });
});

test.each([
  ["Couldn’t open your photos. Try again.", pickPhotos],
  ["Couldn’t open the camera", takePhoto],
  ["Couldn’t open Files. Try again.", pickFiles],
])("“%s” is said of a failure, unless the caller hears of it", async (text, pick) => {
  device.picker.mockResolvedValue({ canceled: true, assets: null });
  expect([await pick(), told()]).toEqual([[], undefined]);

  const failure = new Error("busy");
  device.picker.mockRejectedValue(failure);
  const heard: unknown[] = [];
  const picked = await pick({ onError: (error) => heard.push(error) });
  expect([picked, heard, told()]).toEqual([[], [failure], undefined]);
  expect([await pick(), told()]).toEqual([[], text]);
});

test("a caller who hears of failures learns that a photo in the cloud takes a connection", async () => {
  const failure = Object.assign(new Error(), { code: "ERR_FAILED_TO_READ_IMAGE" });
  device.picker.mockRejectedValue(failure);
  const onError = vi.fn();
  await pickPhotos({ onError });
  expect(onError).toHaveBeenCalledWith(expect.any(NetworkError));
  expect([await pickPhotos(), told()]).toEqual([[], "Couldn’t open your photos. Try again."]);
});

test("a refused camera takes no photo: a toast at first, then the way to the settings", async () => {
  device.permission.mockResolvedValue({ granted: false, canAskAgain: true });
  expect([await takePhoto(), told()]).toEqual([[], "Camera access is off"]);

  await render(<LayerOverlays layerKey={null} />);
  device.permission.mockResolvedValue({ granted: false, canAskAgain: false });
  let photo: Promise<unknown> | undefined;
  await act(async () => {
    photo = takePhoto();
  });
  expect(document.body.textContent).toContain("Allow camera access in Settings");
  await press(byRole("button", "Not now"));
  expect(await photo).toEqual([]);
});

test("the library gives nothing without room, and videos only when they are wanted", async () => {
  expect(await pickPhotos({ limit: 0 })).toEqual([]);
  device.picker.mockResolvedValue({ assets: [{ uri: "b", type: "video", fileName: "b.mp4" }] });
  expect(await pickPhotos()).toEqual([]);
  expect(await pickPhotos({ video: true })).toMatchObject([{ name: "b.mp4" }]);
});
