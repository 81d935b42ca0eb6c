/**
 * What a screen reader says by itself in a browser. It must stand in the page before it first speaks, and
 * no open layer closes it off.
 */
export const announcer = document.createElement("div");

announcer.setAttribute("role", "status");
// Else everything in it would be read again with each text that comes.
announcer.setAttribute("aria-atomic", "false");
Object.assign(announcer.style, {
  position: "absolute",
  width: "1px",
  height: "1px",
  overflow: "hidden",
  clipPath: "inset(50%)",
});
document.body.append(announcer);
