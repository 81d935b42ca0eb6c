/**
 * What a screen reader says by itself in a browser. The app puts it into the page when it starts, since
 * readers pass over what an element says that has only just come. No open layer closes it off.
 */
export const announcer = document.createElement("div");

announcer.setAttribute("role", "status");
// With each text that comes, the earlier ones would else be read again.
announcer.setAttribute("aria-atomic", "false");
Object.assign(announcer.style, {
  position: "absolute",
  // At the end of the page this element would make it a point higher, and let it scroll.
  top: "0",
  width: "1px",
  height: "1px",
  overflow: "hidden",
  clipPath: "inset(50%)",
});
