/** The same in every theme: pictures are seen best on the dark. */
export const LIGHTBOX = {
  backdrop: "rgba(4,6,5,0.92)",
  ink: "#ffffff",
  /** The opacity of secondary text. */
  quiet: 0.7,
  textSize: 13,
  /** From the edges of the screen. */
  inset: 14,
  /** The height that a picture leaves to both bars. */
  bars: 128,
  imageRadius: 12,
  button: { size: 40, icon: 18, fill: "rgba(255,255,255,0.12)", ripple: "rgba(255,255,255,0.24)" },
} as const;
