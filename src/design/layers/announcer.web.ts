/**
 * What a screen reader says by itself in a browser. The app puts it into the page when it starts, since
 * readers pass over what an element says that has only just come. No open layer closes it off.
 */
export const announcer = document.createElement("div");

announcer.setAttribute("role", "status");
// Else everything in it would be read again with each text that comes.
announcer.setAttribute("aria-atomic", "false");
Object.assign(announcer.style, {
  position: "absolute",
  // Below the page it would make that a point higher, and let it scroll.
  top: "0",
  width: "1px",
  height: "1px",
  overflow: "hidden",
  clipPath: "inset(50%)",
});
