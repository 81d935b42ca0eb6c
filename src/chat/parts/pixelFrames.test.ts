import { describe, expect, it } from "vitest";
import { PIXEL_DOTS, pixelFrames, pixelOpacity } from "./pixelFrames";

describe("the pixel loader", () => {
  it("rises fast, falls slowly and closes its loop", () => {
    const { input, output } = pixelFrames(0);
    expect(input).toHaveLength(25);
    expect([output[0], output[5], output[10], output[24]]).toEqual([0.2, 0.633, 0.999, 0.2]);
    expect(pixelOpacity(-0.25)).toBe(pixelOpacity(0.75));
  });

  it("runs from the middle of the left side", () => {
    expect(PIXEL_DOTS.map((dot) => dot.delay)).toEqual([90, 180, 270, 0, 90, 180, 90, 180, 270]);
    const late = pixelFrames(90).output;
    expect(late[0]).toBe(late[24]);
    expect(late[0]).toBeGreaterThan(0.2);
  });
});
